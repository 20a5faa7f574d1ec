/*
 * Plays the part of an OpenXR runtime that the loader opens as a library. The loader enters
 * through the exported function near the end, receives GetInstanceProcAddr, and finds the other
 * calls in its table. What a test sets or reads is in the one TestRuntime object, while `s` holds
 * what belongs to the current instance and starts anew with each. Session states travel through a
 * queue and take effect when the game polls them. Calls that break the checked rules return an
 * error and are noted in `refusals`, while failures that a test has ordered return an error
 * without a note.
 */
#include "TestRuntime.h"

#include <X11/Xutil.h>
#include <epoxy/glx.h>

#define XR_USE_PLATFORM_XLIB
#define XR_USE_GRAPHICS_API_OPENGL
#include <openxr/openxr_platform.h>
#include <glm/gtc/quaternion.hpp>

#include <algorithm>
#include <cstring>
#include <deque>
#include <set>
#include <sstream>
#include <utility>

namespace {

// This makes 72 frames a second, as 1'000'000'000 / 13'888'889 is about 72.
constexpr XrTime FramePeriod = 13'888'889;  // nanoseconds
// How far the origin of the local space lies above that of the stage. A head at 1.2 on the stage
// is therefore at -0.4 in the local space.
constexpr float LocalHeight = 1.6f;
constexpr float HalfEyeDistance = 0.032f;

/// The inputs that the standard gives each controller. "L:" and "R:" mark those of one hand.
const std::map<std::string, std::string> ProfileInputs{
    {"khr/simple_controller", "select/click menu/click"},
    {"oculus/touch_controller",
     "L:x/click L:x/touch L:y/click L:y/touch L:menu/click R:a/click R:a/touch R:b/click R:b/touch R:system/click "
     "squeeze/value trigger/value trigger/touch thumbstick thumbstick/click thumbstick/touch thumbrest/touch"},
    {"valve/index_controller",
     "system/click system/touch a/click a/touch b/click b/touch squeeze/value squeeze/force trigger/click "
     "trigger/value trigger/touch thumbstick thumbstick/click thumbstick/touch trackpad trackpad/force trackpad/touch"},
};
// The place in this list is also the index of the hand in `test.hands`.
const std::array<std::string, 2> HandPaths{"/user/hand/left", "/user/hand/right"};

// A reference space has a type and no action. The space of a hand has an action and a hand, and
// LocateSpace tells the two apart by the action.
struct Space {
    XrReferenceSpaceType type = XR_REFERENCE_SPACE_TYPE_STAGE;
    XrAction action = XR_NULL_HANDLE;  // for the space of a hand
    XrPath hand = XR_NULL_PATH;
};

// An image goes from Free to Acquired to Waited and back to Free. The chain keeps one step for all
// three textures, so only one image can be in use at a time.
struct Swapchain {
    enum class Step { Free, Acquired, Waited } step = Step::Free;
    int size = 0;
    std::array<GLuint, 3> textures{};
    std::uint32_t acquiredCount = 0;
    // The texture that was given back last, or 0 before the first one, since OpenGL gives no
    // texture the name 0.
    GLuint released = 0;
};

struct State {
    std::uintptr_t lastHandle = 0;
    // A path is its index in this list. The empty text takes index 0, which is XR_NULL_PATH, so a
    // real path gets 1 or more.
    std::vector<std::string> paths{""};
    std::deque<XrEventDataBuffer> events;
    XrSession session = XR_NULL_HANDLE;
    XrGraphicsBindingOpenGLXlibKHR binding{};
    // The last state that the game has polled, not the last one queued.
    XrSessionState sessionState = XR_SESSION_STATE_UNKNOWN;
    bool wereRequirementsAsked = false;
    bool isRunning = false;
    bool isExiting = false;
    bool isLost = false;
    bool isAttached = false;
    bool hasWaited = false;
    bool isFrameOpen = false;
    XrTime displayTime = 0;
    std::map<XrSpace, Space> spaces;
    std::map<XrSwapchain, Swapchain> swapchains;
    // The swapchains of the layer shown last, by eye, from which PictureOf reads.
    std::array<XrSwapchain, 2> shown{};
    std::map<std::string, std::vector<XrActionSuggestedBinding>> bindings;  // by profile
} s;

TestRuntime& test = TestRuntime::Current();

template <class Handle>
Handle NewHandle() {
    // Counts before it is used, so the first handle is 1 and none equals XR_NULL_HANDLE.
    return reinterpret_cast<Handle>(++s.lastHandle);
}

// For mistakes of the game. The fixture expects this list to be empty at the end of a test, so an
// error that a test has asked for must not go through here.
XrResult Refuse(XrResult result, std::string why) {
    test.refusals.push_back(std::move(why));
    return result;
}

// Once a session is lost it stays so: after the named call has failed, the other calls that ask
// here fail too. Calls that destroy something do not ask, so the game can still clean up.
bool IsLostAt(std::string_view call) {
    return s.isLost = s.isLost || test.lostAt == call;
}

template <class Item, class Fill>
XrResult List(std::size_t length, std::uint32_t capacity, std::uint32_t* count, Item* items, Fill fill) {
    *count = static_cast<std::uint32_t>(length);
    // OpenXR lists are asked for twice, first with a capacity of 0 to learn the length and then
    // with room for the items. For three textures, 0 only sets the count to 3, 2 is refused, and 5
    // fills three items.
    if (capacity > 0 && capacity < length) {
        return Refuse(XR_ERROR_SIZE_INSUFFICIENT, "a list that is too short");
    }
    for (std::size_t i = 0; capacity > 0 && i < length; ++i) {
        fill(items[i], i);
    }
    return XR_SUCCESS;
}

template <class Event>
void Queue(const Event& event) {
    // The new buffer is larger than the event and starts out empty. Event and buffer both begin
    // with their type, so the type can be read from the buffer after the copy.
    std::memcpy(&s.events.emplace_back(), &event, sizeof event);
}

// Answers calls that have nothing to do or to check. The table fixes the arguments through the
// type to which it casts.
template <class... Arguments>
XrResult Succeed(Arguments...) {
    return XR_SUCCESS;
}

// ---- The instance ----

XrResult EnumerateInstanceExtensionProperties(const char*, std::uint32_t capacity, std::uint32_t* count,
                                              XrExtensionProperties* items) {
    std::vector<std::pair<const char*, std::uint32_t>> extensions;
    // The loader reads this list before there is an instance, so a test has to set both flags
    // before it opens its world.
    if (test.hasPerformanceLevels) {
        extensions.emplace_back(XR_EXT_PERFORMANCE_SETTINGS_EXTENSION_NAME, XR_EXT_performance_settings_SPEC_VERSION);
    }
    if (test.hasOpenGl) {
        extensions.emplace_back(XR_KHR_OPENGL_ENABLE_EXTENSION_NAME, XR_KHR_opengl_enable_SPEC_VERSION);
    }
    return List(extensions.size(), capacity, count, items, [&](auto& item, std::size_t i) {
        std::strcpy(item.extensionName, extensions[i].first);
        item.extensionVersion = extensions[i].second;
    });
}

XrResult CreateInstance(const XrInstanceCreateInfo*, XrInstance* instance) {
    // Forgets the handles, events and bindings of the instance before. The fields of `test` stay,
    // as the test has set them for this very instance.
    s = {};
    test.hasInstance = true;
    *instance = NewHandle<XrInstance>();
    return XR_SUCCESS;
}

XrResult DestroyInstance(XrInstance) {
    test.hasInstance = false;
    return XR_SUCCESS;
}

XrResult GetSystem(XrInstance, const XrSystemGetInfo*, XrSystemId* system) {
    *system = 1;
    return test.hasHeadset ? XR_SUCCESS : XR_ERROR_FORM_FACTOR_UNAVAILABLE;
}

XrResult GetSystemProperties(XrInstance, XrSystemId, XrSystemProperties* properties) {
    std::strcpy(properties->systemName, "Test headset");
    return XR_SUCCESS;
}

XrResult GetOpenGLGraphicsRequirementsKHR(XrInstance, XrSystemId, XrGraphicsRequirementsOpenGLKHR* needs) {
    // CreateSession refuses to work until this has been asked, as OpenXR demands.
    s.wereRequirementsAsked = true;
    needs->minApiVersionSupported = XR_MAKE_VERSION(3, 3, 0);
    needs->maxApiVersionSupported = XR_MAKE_VERSION(4, 6, 0);
    return XR_SUCCESS;
}

// Gives the same number for the same text. A new text gets the old length of the list, which is
// its own index once it has been appended.
XrResult StringToPath(XrInstance, const char* text, XrPath* path) {
    *path = static_cast<XrPath>(std::ranges::find(s.paths, text) - s.paths.begin());
    if (*path == s.paths.size()) {
        s.paths.emplace_back(text);
    }
    return XR_SUCCESS;
}

XrResult PollEvent(XrInstance, XrEventDataBuffer* event) {
    if (s.events.empty()) {
        return XR_EVENT_UNAVAILABLE;
    }
    *event = s.events.front();
    s.events.pop_front();
    // The state changes only here, when the game learns of it. So a session cannot begin while its
    // READY still waits in the queue.
    if (event->type == XR_TYPE_EVENT_DATA_SESSION_STATE_CHANGED) {
        s.sessionState = reinterpret_cast<XrEventDataSessionStateChanged*>(event)->state;
    }
    return XR_SUCCESS;
}

// ---- The session and its frames ----

/// Some runtimes use OpenGL themselves during a call, and leave the game without its context.
class OwnDrawing {
public:
    // Needs `s.binding`, so it can only be used once CreateSession has stored it. Afterwards no
    // context is current, and a game that goes on drawing without making its own current again is
    // found out.
    OwnDrawing() { glXMakeCurrent(s.binding.xDisplay, s.binding.glxDrawable, s.binding.glxContext); }
    OwnDrawing(const OwnDrawing&) = delete;
    OwnDrawing& operator=(const OwnDrawing&) = delete;
    ~OwnDrawing() { glXMakeCurrent(s.binding.xDisplay, None, nullptr); }
};

XrResult CreateSession(XrInstance, const XrSessionCreateInfo* wish, XrSession* session) {
    // Reads the first structure in the chain as the OpenGL binding without a look at its type, so
    // the game has to put it there.
    const auto* const binding = static_cast<const XrGraphicsBindingOpenGLXlibKHR*>(wish->next);
    if (!s.wereRequirementsAsked) {
        return Refuse(XR_ERROR_GRAPHICS_REQUIREMENTS_CALL_MISSING, "a session without the graphics requirements");
    }
    if (!binding || !binding->xDisplay || !binding->glxDrawable || !binding->glxFBConfig ||
        binding->glxContext != glXGetCurrentContext()) {
        return Refuse(XR_ERROR_GRAPHICS_DEVICE_INVALID, "a session without the current context");
    }
    s.binding = *binding;
    const OwnDrawing drawing;
    test.hasSession = true;
    *session = s.session = NewHandle<XrSession>();
    // The game has to poll these and then begin the session itself. Nothing moves the state on to
    // FOCUSED before that.
    test.Enter({XR_SESSION_STATE_IDLE, XR_SESSION_STATE_READY});
    return XR_SUCCESS;
}

XrResult DestroySession(XrSession) {
    const OwnDrawing drawing;
    test.hasSession = false;
    return XR_SUCCESS;
}

XrResult BeginSession(XrSession, const XrSessionBeginInfo*) {
    // The flag is only touched when the state is right. A second start without an end in between
    // finds it already set and is refused.
    if (s.sessionState != XR_SESSION_STATE_READY || std::exchange(s.isRunning, true)) {
        return Refuse(XR_ERROR_SESSION_NOT_READY, "a session begun before it was ready");
    }
    test.Enter({XR_SESSION_STATE_SYNCHRONIZED, XR_SESSION_STATE_VISIBLE, XR_SESSION_STATE_FOCUSED});
    return XR_SUCCESS;
}

XrResult RequestExitSession(XrSession) {
    test.AskToExit();
    return XR_SUCCESS;
}

XrResult EndSession(XrSession) {
    // The counterpart of BeginSession: it needs STOPPING and a session that runs, and clears the
    // flag only then.
    if (s.sessionState != XR_SESSION_STATE_STOPPING || !std::exchange(s.isRunning, false)) {
        return Refuse(XR_ERROR_SESSION_NOT_STOPPING, "a session ended before it was stopping");
    }
    test.Enter({XR_SESSION_STATE_IDLE});
    // EXITING follows only when an exit was asked for. Otherwise the session rests in IDLE until
    // the test queues READY, as when the headset is put on again.
    if (s.isExiting) {
        test.Enter({XR_SESSION_STATE_EXITING});
    }
    return XR_SUCCESS;
}

XrResult WaitFrame(XrSession, const XrFrameWaitInfo*, XrFrameState* frame) {
    if (IsLostAt("xrWaitFrame")) {
        return XR_ERROR_SESSION_LOST;
    }
    // Each wait must be followed by the begin of its frame, which clears the flag. A second wait
    // before that is refused, and so is a wait without a running session.
    if (!s.isRunning || std::exchange(s.hasWaited, true)) {
        return Refuse(XR_ERROR_SESSION_NOT_RUNNING, "a wait out of order");
    }
    const OwnDrawing drawing;
    // The time moves on and is handed out in one step. LocateSpace and EndFrame compare with this
    // value, so the game must end a frame before it waits for the next one, or its time no longer
    // fits.
    frame->predictedDisplayTime = s.displayTime += test.periodsPerFrame * FramePeriod;
    frame->predictedDisplayPeriod = FramePeriod;
    frame->shouldRender = test.shouldRender;
    return XR_SUCCESS;
}

XrResult BeginFrame(XrSession, const XrFrameBeginInfo*) {
    const OwnDrawing drawing;
    // A begin uses up the wait before it, and it is refused while another frame is open.
    if (!std::exchange(s.hasWaited, false) || std::exchange(s.isFrameOpen, true)) {
        return Refuse(XR_ERROR_CALL_ORDER_INVALID, "a frame begun out of order");
    }
    ++test.begunFrames;
    return XR_SUCCESS;
}

XrResult EndFrame(XrSession, const XrFrameEndInfo* frame) {
    const OwnDrawing drawing;
    if (IsLostAt("xrEndFrame")) {
        return XR_ERROR_SESSION_LOST;
    }
    // The frame must be open and carry the time that WaitFrame gave for it.
    if (!std::exchange(s.isFrameOpen, false) || frame->displayTime != s.displayTime) {
        return Refuse(XR_ERROR_CALL_ORDER_INVALID, "a frame ended out of order");
    }
    // Counted before the layers are looked at, so a frame without a picture counts as ended but
    // not as shown.
    ++test.endedFrames;
    for (std::uint32_t i = 0; i < frame->layerCount; ++i) {
        const auto& layer = *reinterpret_cast<const XrCompositionLayerProjection*>(frame->layers[i]);
        for (std::size_t eye = 0; eye < s.shown.size(); ++eye) {
            const XrSwapchainSubImage& image = layer.views[eye].subImage;
            // Remembers the swapchain for PictureOf while looking it up.
            const Swapchain& swapchain = s.swapchains.at(s.shown[eye] = image.swapchain);
            // The chain must have released an image at some time, must not be holding one now, and
            // must be shown in its full width.
            if (swapchain.released == 0 || swapchain.step != Swapchain::Step::Free ||
                image.imageRect.extent.width != swapchain.size) {
                return Refuse(XR_ERROR_LAYER_INVALID, "a layer without a released image");
            }
        }
        ++test.shownFrames;
    }
    return XR_SUCCESS;
}

// ---- Images ----

XrResult EnumerateViewConfigurationViews(XrInstance, XrSystemId, XrViewConfigurationType, std::uint32_t capacity,
                                         std::uint32_t* count, XrViewConfigurationView* items) {
    return List(2, capacity, count, items, [](auto& view, std::size_t) {
        // The game may go up to twice the recommended size: with 64 pixels a scale of 2 gives 128,
        // which is just the maximum.
        view.recommendedImageRectWidth = view.recommendedImageRectHeight = test.eyeSize;
        view.maxImageRectWidth = view.maxImageRectHeight = 2 * test.eyeSize;
        view.recommendedSwapchainSampleCount = view.maxSwapchainSampleCount = 1;
    });
}

XrResult EnumerateSwapchainFormats(XrSession, std::uint32_t capacity, std::uint32_t* count, std::int64_t* items) {
    // The sRGB format comes second on purpose of the order here: a game that takes the first
    // format gets GL_RGBA8. Without sRGB the list ends after that one.
    return List(test.hasSrgb ? 2 : 1, capacity, count, items,
                [](auto& format, std::size_t i) { format = i == 0 ? GL_RGBA8 : GL_SRGB8_ALPHA8; });
}

XrResult CreateSwapchain(XrSession, const XrSwapchainCreateInfo* wish, XrSwapchain* handle) {
    const OwnDrawing drawing;
    // Fails before it has made anything, and without a refusal, since the game is not at fault.
    if (!TestRuntime::Current().hasMemory) {
        return XR_ERROR_OUT_OF_MEMORY;
    }
    Swapchain& swapchain = s.swapchains[*handle = NewHandle<XrSwapchain>()];
    // Only the width counts, and the textures become squares of it.
    swapchain.size = static_cast<int>(wish->width);
    glGenTextures(swapchain.textures.size(), swapchain.textures.data());
    for (const GLuint texture : swapchain.textures) {
        // This happens in the game's own context, where the last of the textures stays bound.
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(wish->format), swapchain.size, swapchain.size, 0, GL_RGBA,
                     GL_UNSIGNED_BYTE, nullptr);
    }
    return XR_SUCCESS;
}

XrResult DestroySwapchain(XrSwapchain handle) {
    const OwnDrawing drawing;
    const auto& textures = s.swapchains.at(handle).textures;
    glDeleteTextures(textures.size(), textures.data());
    // `s.shown` may still name this chain. PictureOf would then find nothing and throw, until a
    // frame with another chain has been shown.
    s.swapchains.erase(handle);
    return XR_SUCCESS;
}

XrResult EnumerateSwapchainImages(XrSwapchain handle, std::uint32_t capacity, std::uint32_t* count,
                                  XrSwapchainImageBaseHeader* items) {
    const auto& textures = s.swapchains.at(handle).textures;
    return List(textures.size(), capacity, count, reinterpret_cast<XrSwapchainImageOpenGLKHR*>(items),
                [&](auto& item, std::size_t i) { item.image = textures[i]; });
}

XrResult Advance(Swapchain& swapchain, Swapchain::Step from, Swapchain::Step to) {
    // The step moves on even when the order was wrong, so a single mistake does not by itself make
    // the following calls fail.
    return std::exchange(swapchain.step, to) == from
               ? XR_SUCCESS
               : Refuse(XR_ERROR_CALL_ORDER_INVALID, "an image used out of order");
}

XrResult AcquireSwapchainImage(XrSwapchain handle, const XrSwapchainImageAcquireInfo*, std::uint32_t* index) {
    const OwnDrawing drawing;
    // The count rises before it is used, so the indices run 1, 2, 0, 1. A game that draws into
    // image 0 without a look at the index would be noticed.
    Swapchain& swapchain = s.swapchains.at(handle);
    *index = ++swapchain.acquiredCount % swapchain.textures.size();
    return Advance(swapchain, Swapchain::Step::Free, Swapchain::Step::Acquired);
}

XrResult WaitSwapchainImage(XrSwapchain handle, const XrSwapchainImageWaitInfo*) {
    const OwnDrawing drawing;
    return IsLostAt("xrWaitSwapchainImage")
               ? XR_ERROR_SESSION_LOST
               : Advance(s.swapchains.at(handle), Swapchain::Step::Acquired, Swapchain::Step::Waited);
}

XrResult ReleaseSwapchainImage(XrSwapchain handle, const XrSwapchainImageReleaseInfo*) {
    const OwnDrawing drawing;
    Swapchain& swapchain = s.swapchains.at(handle);
    // Finds the texture by the same count as the acquiring call, which works because no other
    // image can be acquired properly in between.
    swapchain.released = swapchain.textures[swapchain.acquiredCount % swapchain.textures.size()];
    return Advance(swapchain, Swapchain::Step::Waited, Swapchain::Step::Free);
}

// ---- Actions ----

int SideOf(XrPath hand) {
    // Whatever is not the right hand counts as the left one, the empty path included.
    return s.paths.at(hand) == HandPaths[1] ? 1 : 0;
}

std::set<std::string> PathsOf(const std::string& profile) {
    std::set<std::string> paths;
    // The poses are added for every profile, as the table leaves them out.
    std::istringstream inputs(ProfileInputs.at(profile) + " grip/pose aim/pose");
    for (std::string input; inputs >> input;) {
        for (std::size_t side = 0; side < HandPaths.size(); ++side) {
            // A mark such as "R:" limits an input to one side: "R:a/click" gives only
            // "/user/hand/right/input/a/click". An input without a mark is given to both hands.
            if (input[1] != ':' || input[0] == "LR"[side]) {
                paths.insert(HandPaths[side] + "/input/" + input.substr(input[1] == ':' ? 2 : 0));
            }
            // Comes up once for each input, but the set keeps a single copy.
            paths.insert(HandPaths[side] + "/output/haptic");
        }
    }
    return paths;
}

template <class Parent, class Wish, class Handle>
XrResult Create(Parent, const Wish*, Handle* handle) {
    *handle = NewHandle<Handle>();
    // Serves both for action sets and for actions. Neither can be made any more once the sets are
    // attached to the session.
    return s.isAttached ? Refuse(XR_ERROR_ACTIONSETS_ALREADY_ATTACHED, "an action made too late") : XR_SUCCESS;
}

XrResult SuggestInteractionProfileBindings(XrInstance, const XrInteractionProfileSuggestedBinding* suggestion) {
    const std::string profile =
        s.paths.at(suggestion->interactionProfile).substr(std::strlen("/interaction_profiles/"));
    // Bindings have to arrive before the action sets are attached, and only for a profile that the
    // table knows.
    if (s.isAttached || !ProfileInputs.contains(profile)) {
        return Refuse(XR_ERROR_PATH_UNSUPPORTED, "bindings for " + profile);
    }
    const std::set<std::string> known = PathsOf(profile);
    // A later suggestion for the same profile replaces the earlier one instead of adding to it.
    s.bindings[profile].assign(suggestion->suggestedBindings,
                               suggestion->suggestedBindings + suggestion->countSuggestedBindings);
    for (const auto& [action, path] : s.bindings[profile]) {
        if (!known.contains(s.paths.at(path))) {
            return Refuse(XR_ERROR_PATH_UNSUPPORTED, profile + " has no " + s.paths.at(path));
        }
    }
    return XR_SUCCESS;
}

XrResult AttachSessionActionSets(XrSession, const XrSessionActionSetsAttachInfo*) {
    // From now on actions and bindings are fixed, and the calls that read them are allowed.
    s.isAttached = true;
    return XR_SUCCESS;
}

XrResult GetCurrentInteractionProfile(XrSession, XrPath, XrInteractionProfileState* state) {
    // The answer is the same for both hands. It is read anew each time, so a test can change the
    // controllers while the session runs.
    StringToPath({}, ("/interaction_profiles/" + test.profile).c_str(), &state->interactionProfile);
    return s.isAttached ? XR_SUCCESS : Refuse(XR_ERROR_ACTIONSET_NOT_ATTACHED, "a profile without actions");
}

XrResult SyncActions(XrSession, const XrActionsSyncInfo*) {
    if (!s.isAttached) {
        return Refuse(XR_ERROR_ACTIONSET_NOT_ATTACHED, "actions that were not attached");
    }
    // XR_SESSION_NOT_FOCUSED is one of OpenXR's success codes, so this is no refusal. The game
    // simply gets no input.
    return s.sessionState == XR_SESSION_STATE_FOCUSED ? XR_SUCCESS : XR_SESSION_NOT_FOCUSED;
}

/// Such as "trigger/value". Empty when the action is not bound for that hand, or cannot be used now.
std::string InputOf(XrAction action, XrPath hand) {
    const std::string& start = s.paths.at(hand);
    // The first binding that fits the action and the hand decides. Further inputs bound to the
    // same action on that hand are not looked at.
    for (const auto& binding : s.bindings[test.profile]) {
        const std::string& path = s.paths[binding.binding];
        if (binding.action == action && path.starts_with(start) && s.sessionState == XR_SESSION_STATE_FOCUSED &&
            test.hands[SideOf(hand)].isTracked) {
            // Cuts off the hand and the word after it. "/user/hand/left/input/trigger/value"
            // becomes "trigger/value", and an output path becomes "haptic".
            return path.substr(path.find('/', start.size() + 1) + 1);
        }
    }
    return {};
}

float ValueOf(const XrActionStateGetInfo& question, const std::string& part = {}) {
    const auto& inputs = test.hands[SideOf(question.subactionPath)].inputs;
    // The part is for sticks: an action bound to "thumbstick" looks up "thumbstick/x" and
    // "thumbstick/y". An input that the test has not set reads as 0.
    const auto found = inputs.find(InputOf(question.action, question.subactionPath) + part);
    return found == inputs.end() ? 0 : found->second;
}

XrResult GetActionStateBoolean(XrSession, const XrActionStateGetInfo* question, XrActionStateBoolean* state) {
    state->currentState = ValueOf(*question) > 0.5f;
    return XR_SUCCESS;
}

XrResult GetActionStateFloat(XrSession, const XrActionStateGetInfo* question, XrActionStateFloat* state) {
    state->currentState = ValueOf(*question);
    // Only this call says whether an action is active. It is not when the controller is lost, the
    // session has no focus, or the action has no binding for the hand.
    state->isActive = !InputOf(question->action, question->subactionPath).empty();
    return XR_SUCCESS;
}

XrResult GetActionStateVector2f(XrSession, const XrActionStateGetInfo* question, XrActionStateVector2f* state) {
    state->currentState = {ValueOf(*question, "/x"), ValueOf(*question, "/y")};
    return XR_SUCCESS;
}

XrResult ApplyHapticFeedback(XrSession, const XrHapticActionInfo* motor, const XrHapticBaseHeader* wave) {
    if (!test.hasMotors) {
        return XR_ERROR_RUNTIME_FAILURE;
    }
    // Without focus, binding or a tracked hand the vibration is dropped, but the call still
    // succeeds. The record stays until the next vibration or a stop, since nothing here lets its
    // duration run out.
    if (InputOf(motor->action, motor->subactionPath) == "haptic") {
        test.hands[SideOf(motor->subactionPath)].vibration = *reinterpret_cast<const XrHapticVibration*>(wave);
    }
    return XR_SUCCESS;
}

XrResult StopHapticFeedback(XrSession, const XrHapticActionInfo* motor) {
    // Unlike the start of a vibration, a stop works without focus as well.
    test.hands[SideOf(motor->subactionPath)].vibration = {};
    return XR_SUCCESS;
}

// ---- Spaces ----

XrResult EnumerateReferenceSpaces(XrSession, std::uint32_t capacity, std::uint32_t* count,
                                  XrReferenceSpaceType* items) {
    // The stage is last, so that a shorter length is enough to leave it out.
    constexpr std::array Kinds{XR_REFERENCE_SPACE_TYPE_VIEW, XR_REFERENCE_SPACE_TYPE_LOCAL,
                               XR_REFERENCE_SPACE_TYPE_STAGE};
    return List(test.hasStage ? 3 : 2, capacity, count, items, [&](auto& kind, std::size_t i) { kind = Kinds[i]; });
}

XrResult CreateReferenceSpace(XrSession, const XrReferenceSpaceCreateInfo* wish, XrSpace* space) {
    if (wish->referenceSpaceType == XR_REFERENCE_SPACE_TYPE_STAGE && !test.hasStage) {
        return Refuse(XR_ERROR_REFERENCE_SPACE_UNSUPPORTED, "a stage that is not there");
    }
    s.spaces[*space = NewHandle<XrSpace>()] = {.type = wish->referenceSpaceType};
    return XR_SUCCESS;
}

XrResult CreateActionSpace(XrSession, const XrActionSpaceCreateInfo* wish, XrSpace* space) {
    s.spaces[*space = NewHandle<XrSpace>()] = {.action = wish->action, .hand = wish->subactionPath};
    return XR_SUCCESS;
}

XrPosef SeenFrom(XrSpace base, XrPosef onStage) {
    // The poses of the test are measured on the stage. Only a local base changes them, and only in
    // height: a hand at 1.9 is then at 0.3.
    onStage.position.y -= s.spaces.at(base).type == XR_REFERENCE_SPACE_TYPE_LOCAL ? LocalHeight : 0;
    return onStage;
}

XrResult LocateSpace(XrSpace handle, XrSpace base, XrTime time, XrSpaceLocation* location) {
    // Poses can only be asked for the time of the current frame, so one that is kept from an
    // earlier frame is refused.
    if (time != s.displayTime) {
        return Refuse(XR_ERROR_TIME_INVALID, "a pose of another time than the frame's");
    }
    const Space& space = s.spaces.at(handle);
    // A space without an action is answered with the head, whatever its type is.
    XrPosef pose = test.head;
    location->locationFlags = XR_SPACE_LOCATION_POSITION_VALID_BIT | XR_SPACE_LOCATION_ORIENTATION_VALID_BIT;
    if (space.action) {
        const TestRuntime::Hand& hand = test.hands[SideOf(space.hand)];
        const std::string input = InputOf(space.action, space.hand);
        const auto [x, y, z] = hand.grip.position;
        // The aim lies 0.1 farther along -z than the grip, so a test can tell which of the two the
        // game has used.
        pose = input == "aim/pose" ? XrPosef{hand.aim, {x, y, z - 0.1f}} : hand.grip;
        // The pose is filled in even when nothing is tracked. Only the flags tell the game that it
        // must not use it.
        location->locationFlags = input.empty() ? 0 : location->locationFlags;
    } else if (!test.isHeadTracked) {
        location->locationFlags = 0;
    }
    location->pose = SeenFrom(base, pose);
    return XR_SUCCESS;
}

/// Each eye sees farther outwards than inwards, and farther down than up.
XrResult LocateViews(XrSession, const XrViewLocateInfo* question, XrViewState* state, std::uint32_t capacity,
                     std::uint32_t* count, XrView* items) {
    state->viewStateFlags =
        test.isHeadTracked ? XR_VIEW_STATE_POSITION_VALID_BIT | XR_VIEW_STATE_ORIENTATION_VALID_BIT : 0;
    return List(2, capacity, count, items, [&](XrView& view, std::size_t eye) {
        const auto& [turn, place] = test.head;
        // Turns the offset of the eye with the head. If the head looks to the right, the left eye
        // is not at x = -0.032 but at z = -0.032.
        const glm::vec3 side =
            glm::quat(turn.w, turn.x, turn.y, turn.z) * glm::vec3(eye == 0 ? -HalfEyeDistance : HalfEyeDistance, 0, 0);
        view.pose = SeenFrom(question->space, {turn, {place.x + side.x, place.y + side.y, place.z + side.z}});
        // OpenXR wants angles, but the numbers are slopes, which are easier to reckon with. At an
        // `eyeHeight` of 2 the view goes from -1.25 to 0.75 upwards, which is what the tests use
        // to turn pixels into directions.
        const float wide = std::atan(1.25f);
        const float narrow = std::atan(0.75f);
        const float up = std::atan(0.375f * test.eyeHeight);
        const float down = std::atan(-0.625f * test.eyeHeight);
        view.fov = eye == 0 ? XrFovf{-wide, narrow, up, down} : XrFovf{-narrow, wide, up, down};
    });
}

XrResult PerfSettingsSetPerformanceLevelEXT(XrSession, XrPerfSettingsDomainEXT domain, XrPerfSettingsLevelEXT level) {
    // Keeps a line for each call, such as "CPU 75", so that a test also sees calls that were not
    // needed.
    test.performanceLevels.push_back((domain == XR_PERF_SETTINGS_DOMAIN_CPU_EXT ? "CPU " : "GPU ") +
                                     std::to_string(level));
    return XR_SUCCESS;
}

// ---- What the loader asks for ----

XrResult GetInstanceProcAddr(XrInstance, const char* name, PFN_xrVoidFunction* function) {
// The inner cast checks that the function has the signature OpenXR expects, and picks the right
// instance of a template. The outer one only gives the table a common type.
#define CALL_AS(call, answer) {"xr" #call, reinterpret_cast<PFN_xrVoidFunction>(static_cast<PFN_xr##call>(answer))}
#define CALL(call) CALL_AS(call, call)
    // clang-format off
    static const std::map<std::string_view, PFN_xrVoidFunction> calls{
        CALL(GetInstanceProcAddr), CALL(EnumerateInstanceExtensionProperties), CALL(CreateInstance),
        CALL(DestroyInstance), CALL(GetSystem), CALL(GetSystemProperties), CALL(GetOpenGLGraphicsRequirementsKHR),
        CALL(StringToPath), CALL(PollEvent),
        CALL(CreateSession), CALL(DestroySession), CALL(BeginSession), CALL(RequestExitSession), CALL(EndSession),
        CALL(WaitFrame), CALL(BeginFrame), CALL(EndFrame),
        CALL(EnumerateViewConfigurationViews), CALL(EnumerateSwapchainFormats), CALL(CreateSwapchain),
        CALL(DestroySwapchain), CALL(EnumerateSwapchainImages), CALL(AcquireSwapchainImage), CALL(WaitSwapchainImage),
        CALL(ReleaseSwapchainImage),
        CALL_AS(CreateActionSet, Create), CALL_AS(CreateAction, Create), CALL_AS(DestroyActionSet, Succeed),
        CALL(SuggestInteractionProfileBindings), CALL(AttachSessionActionSets), CALL(SyncActions),
        CALL(GetCurrentInteractionProfile),
        CALL(GetActionStateBoolean), CALL(GetActionStateFloat), CALL(GetActionStateVector2f),
        CALL(ApplyHapticFeedback), CALL(StopHapticFeedback),
        CALL(EnumerateReferenceSpaces), CALL(CreateReferenceSpace), CALL(CreateActionSpace),
        CALL_AS(DestroySpace, Succeed), CALL(LocateSpace), CALL(LocateViews), CALL(PerfSettingsSetPerformanceLevelEXT),
    };
    // clang-format on
#undef CALL
#undef CALL_AS
    // A call that is not in the table gets a null pointer along with the error, so the game cannot
    // keep an old value.
    const auto found = calls.find(name);
    *function = found == calls.end() ? nullptr : found->second;
    return *function ? XR_SUCCESS : XR_ERROR_FUNCTION_UNSUPPORTED;
}

/// The record in which the loader expects a runtime to introduce itself.
struct Introduction {
    // The loader owns this record and hands it over as a plain pointer, so the order and the types
    // of the fields must match its own.
    std::int32_t structType;
    std::uint32_t structVersion;
    std::size_t structSize;
    std::uint32_t interfaceVersion;
    XrVersion apiVersion;
    PFN_xrGetInstanceProcAddr getInstanceProcAddr;
};

}  // namespace

// The loader looks for this name in the library, which is why it has C linkage and stands outside
// the unnamed namespace.
extern "C" XrResult xrNegotiateLoaderRuntimeInterface(const void* /*loader*/, void* request) {
    auto& introduction = *static_cast<Introduction*>(request);
    introduction.interfaceVersion = 1;
    introduction.apiVersion = XR_CURRENT_API_VERSION;
    introduction.getInstanceProcAddr = GetInstanceProcAddr;
    return XR_SUCCESS;
}

// ---- What the test does ----

TestRuntime& TestRuntime::Current() {
    // Made at the first use and kept until the library ends, so its values outlast a single test
    // and have to be reset by the next one.
    static TestRuntime runtime;
    return runtime;
}

// Only queues the states, and the game takes them up in this order as it polls. They belong to the
// current session, and a new instance throws away those that are left.
void TestRuntime::Enter(std::initializer_list<XrSessionState> states) {
    for (const XrSessionState state : states) {
        Queue(XrEventDataSessionStateChanged{XR_TYPE_EVENT_DATA_SESSION_STATE_CHANGED, nullptr, s.session, state,
                                             s.displayTime});
    }
}

void TestRuntime::AskToExit() {
    // This makes EndSession add EXITING, once the game has answered STOPPING by ending the
    // session.
    s.isExiting = true;
    Enter({XR_SESSION_STATE_VISIBLE, XR_SESSION_STATE_SYNCHRONIZED, XR_SESSION_STATE_STOPPING});
}

void TestRuntime::Recentre() {
    // Only announces the change, due two periods after the current frame, and gives no valid pose
    // for the new origin. The poses themselves go on in the old axes, so the game has to work out
    // the shift from the head.
    for (const auto kind : {XR_REFERENCE_SPACE_TYPE_LOCAL, XR_REFERENCE_SPACE_TYPE_STAGE}) {
        Queue(XrEventDataReferenceSpaceChangePending{XR_TYPE_EVENT_DATA_REFERENCE_SPACE_CHANGE_PENDING,
                                                     nullptr,
                                                     s.session,
                                                     kind,
                                                     s.displayTime + 2 * FramePeriod,
                                                     XR_FALSE,
                                                     {}});
    }
}

TestRuntime::Picture TestRuntime::PictureOf(int eye) const {
    // A frame must have been shown before, and its swapchain must still exist, or the lookup
    // throws.
    const Swapchain& swapchain = s.swapchains.at(s.shown.at(static_cast<std::size_t>(eye)));
    Picture picture{swapchain.size,
                    std::vector<std::uint32_t>(static_cast<std::size_t>(swapchain.size * swapchain.size))};
    // Reads in the context that is current, which has to be one that knows the texture. The rows
    // come from the bottom upwards.
    glBindTexture(GL_TEXTURE_2D, swapchain.released);
    glGetTexImage(GL_TEXTURE_2D, 0, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    return picture;
}

TestRuntime::Picture TestRuntime::PictureOfWindow() {
    Display* const display = s.binding.xDisplay;
    XWindowAttributes window{};
    XGetWindowAttributes(display, s.binding.glxDrawable, &window);
    // Takes the window to be square and uses its width for the height too.
    const auto size = static_cast<unsigned>(window.width);
    XImage* const image = XGetImage(display, s.binding.glxDrawable, 0, 0, size, size, AllPlanes, ZPixmap);
    Picture picture{window.width, {}};
    // X counts the rows from the top. Going backwards gives the same order as PictureOf, with the
    // lower left corner first.
    for (int row = window.width - 1; row >= 0; --row) {
        for (int column = 0; column < window.width; ++column) {
            const auto pixel = static_cast<std::uint32_t>(XGetPixel(image, column, row));  // blue in the lowest byte
            // Swaps red and blue and makes the pixel opaque: red is 0xFF0000 in the window and
            // becomes 0xFF0000FF, the order of the eye pictures.
            picture.pixels.push_back(0xFF000000 | (pixel & 0xFF) << 16 | (pixel & 0xFF00) | (pixel >> 16 & 0xFF));
        }
    }
    XDestroyImage(image);
    return picture;
}
