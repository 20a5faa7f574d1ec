/*
 * Turns the inputs of two controllers into HeadsetDevice::Controller values, and sends vibrations
 * back, through OpenXR actions. The constructor makes one action for each row of a table, suggests
 * bindings for each profile, makes the pose spaces and attaches the set to the session, in that
 * order. After that, Sync fetches a snapshot of the inputs, and Read, called after it, picks one
 * hand's values out of it. Array positions tie this together: Action indexes the table and
 * m_actions, ControllerKind indexes the profiles, and 0 and 1 are left and right. Between frames a
 * side remembers whether it is gripping and its endless vibration.
 */
#include "host/headset/openxr/Controls.h"

#include "host/base/Log.h"
#include "host/headset/openxr/Instance.h"
#include "host/headset/openxr/Session.h"

#include <fmt/format.h>

#include <cmath>

namespace Host::OpenXr {
namespace {

// The position is also the side's index in m_sides and in Inputs::ofHand, so left has to stay
// first, as in SideOf.
constexpr std::array HandPaths{"/user/hand/left", "/user/hand/right"};

/// In the order of `ControllerKind`.
constexpr std::array Profiles{"/interaction_profiles/oculus/touch_controller",
                              "/interaction_profiles/valve/index_controller",
                              "/interaction_profiles/khr/simple_controller"};

/// The input that works an action, for the left hand and the right one. Empty where a controller has none.
struct Inputs {
    constexpr Inputs() = default;
    constexpr Inputs(const char* both) : ofHand{both, both} {}
    constexpr Inputs(const char* left, const char* right) : ofHand{left, right} {}

    std::array<std::string_view, 2> ofHand;
};

// The type has to match the function that reads the action: asking for the float state of a
// boolean action is an error in OpenXR.
struct ActionRow {
    std::string_view name;
    XrActionType type;
    std::array<Inputs, Profiles.size()> inputs;
};

constexpr auto Button = XR_ACTION_TYPE_BOOLEAN_INPUT;
constexpr auto Value = XR_ACTION_TYPE_FLOAT_INPUT;
constexpr auto Place = XR_ACTION_TYPE_POSE_INPUT;

// In the order of `Controls::Action`. The simple controller has two buttons, so its right menu button takes things.
// clang-format off
constexpr std::array<ActionRow, Controls::ActionCount> Actions{{
    // name                     Touch                          Index                       simple
    {"trigger",         Value,  {{"trigger/value",             "trigger/value",            "select/click"}}},
    {"trigger_touch",   Button, {{"trigger/touch",             "trigger/touch",            {}}}},
    {"grip",            Value,  {{"squeeze/value",             "squeeze/value",            {"", "menu/click"}}}},
    {"grip_force",      Value,  {{{},                          "squeeze/force",            {}}}},
    {"primary",         Button, {{{"x/click", "a/click"},      "a/click",                  {}}}},
    {"primary_touch",   Button, {{{"x/touch", "a/touch"},      "a/touch",                  {}}}},
    {"secondary",       Button, {{{"y/click", "b/click"},      "b/click",                  {}}}},
    {"secondary_touch", Button, {{{"y/touch", "b/touch"},      "b/touch",                  {}}}},
    {"menu",            Button, {{{"menu/click", ""},          {"trackpad/force", ""},     {"menu/click", ""}}}},
    {"stick", XR_ACTION_TYPE_VECTOR2F_INPUT, {{"thumbstick",   "thumbstick",               {}}}},
    {"stick_click",     Button, {{"thumbstick/click",          "thumbstick/click",         {}}}},
    {"stick_touch",     Button, {{"thumbstick/touch",          "thumbstick/touch",         {}}}},
    {"grip_pose",       Place,  {{"grip/pose",                 "grip/pose",                "grip/pose"}}},
    {"aim_pose",        Place,  {{"aim/pose",                  "aim/pose",                 "aim/pose"}}},
    {"haptic", XR_ACTION_TYPE_VIBRATION_OUTPUT, {{"haptic",    "haptic",                   "haptic"}}},
}};
// clang-format on

constexpr float HighestVibrationHertz = 320;

/// In seconds. Some runtimes cannot count further. Whoever wants a longer one repeats the command.
constexpr double LongestVibration = 3;

}  // namespace

// ---- Setting up ----

Controls::Controls(const Instance& instance, const Session& session) : m_session(session) {
    for (std::size_t side = 0; side < m_sides.size(); ++side) {
        m_sides[side].path = instance.PathOf(HandPaths[side]);
    }
    CreateActions(instance);
    SuggestBindings(instance);
    for (Side& side : m_sides) {
        side.grip = CreateSpace(GripPose, side.path);
        side.aim = CreateSpace(AimPose, side.path);
    }
    // OpenXR fixes the actions and bindings of a set once it is attached, so this comes last. Only
    // attached sets can be synced.
    const XrActionSet set = m_set.get();
    auto attached = Tagged<XrSessionActionSetsAttachInfo>(XR_TYPE_SESSION_ACTION_SETS_ATTACH_INFO);
    attached.countActionSets = 1;
    attached.actionSets = &set;
    Check(xrAttachSessionActionSets(session.Handle(), &attached), "take the game's actions");
}

void Controls::CreateActions(const Instance& instance) {
    constexpr std::string_view SetName = "hands";
    auto setWish = Tagged<XrActionSetCreateInfo>(XR_TYPE_ACTION_SET_CREATE_INFO);
    // The copy writes no closing null, so the name relies on the rest of the array being zero.
    SetName.copy(setWish.actionSetName, SetName.size());
    SetName.copy(setWish.localizedActionSetName, SetName.size());
    XrActionSet set = XR_NULL_HANDLE;
    Check(xrCreateActionSet(instance.Handle(), &setWish, &set), "make a set of actions");
    m_set.reset(set);

    // With both hands as subaction paths, one action can be addressed for each hand separately,
    // which StateOf, CreateSpace and Vibrate do.
    const std::array hands{m_sides[0].path, m_sides[1].path};
    for (std::size_t action = 0; action < Actions.size(); ++action) {
        const auto& [name, type, inputs] = Actions[action];
        auto wish = Tagged<XrActionCreateInfo>(XR_TYPE_ACTION_CREATE_INFO);
        name.copy(wish.actionName, name.size());
        name.copy(wish.localizedActionName, name.size());
        wish.actionType = type;
        wish.countSubactionPaths = hands.size();
        wish.subactionPaths = hands.data();
        Check(xrCreateAction(set, &wish, &m_actions[action]), "make an action");
    }
}

void Controls::SuggestBindings(const Instance& instance) {
    for (std::size_t profile = 0; profile < Profiles.size(); ++profile) {
        std::vector<XrActionSuggestedBinding> bindings;
        for (std::size_t action = 0; action < Actions.size(); ++action) {
            for (std::size_t side = 0; side < HandPaths.size(); ++side) {
                // For Primary on the Touch profile, the left side gives
                // /user/hand/left/input/x/click and the right one /user/hand/right/input/a/click.
                // Haptic is the one action under output. An entry without an input gets no
                // binding, so its action stays inactive on that controller.
                if (const auto input = Actions[action].inputs[profile].ofHand[side]; !input.empty()) {
                    const auto path =
                        fmt::format("{}/{}/{}", HandPaths[side], action == Haptic ? "output" : "input", input);
                    bindings.push_back({m_actions[action], instance.PathOf(path)});
                }
            }
        }
        auto suggestion = Tagged<XrInteractionProfileSuggestedBinding>(XR_TYPE_INTERACTION_PROFILE_SUGGESTED_BINDING);
        // Kind turns a position in m_profiles back into a ControllerKind, so the paths have to be
        // added in the order of Profiles.
        suggestion.interactionProfile = m_profiles.emplace_back(instance.PathOf(Profiles[profile]));
        suggestion.countSuggestedBindings = static_cast<std::uint32_t>(bindings.size());
        suggestion.suggestedBindings = bindings.data();
        Check(xrSuggestInteractionProfileBindings(instance.Handle(), &suggestion), "bind the controllers");
    }
}

OwnedSpace Controls::CreateSpace(Action action, XrPath hand) const {
    auto wish = Tagged<XrActionSpaceCreateInfo>(XR_TYPE_ACTION_SPACE_CREATE_INFO);
    wish.action = m_actions[action];
    wish.subactionPath = hand;
    wish.poseInActionSpace = NoOffset;
    XrSpace space = XR_NULL_HANDLE;
    Check(xrCreateActionSpace(m_session.Handle(), &wish, &space), "track a hand");
    return OwnedSpace(space);
}

// ---- Each frame ----

void Controls::Sync() {
    // The null path means no restriction to one hand, so a single call updates both.
    const XrActiveActionSet active{m_set.get(), XR_NULL_PATH};
    auto wish = Tagged<XrActionsSyncInfo>(XR_TYPE_ACTIONS_SYNC_INFO);
    wish.countActiveActionSets = 1;
    wish.activeActionSets = &active;
    Check(xrSyncActions(m_session.Handle(), &wish), "read the controllers");
}

// Asks the left hand first and returns the first profile that is in m_profiles. A hand without a
// controller reports the null path, which is not in the list, so the right hand is asked next.
// With two different kinds, the left one decides.
std::optional<ControllerKind> Controls::Kind() const {
    for (const Side& side : m_sides) {
        auto profile = Tagged<XrInteractionProfileState>(XR_TYPE_INTERACTION_PROFILE_STATE);
        Check(xrGetCurrentInteractionProfile(m_session.Handle(), side.path, &profile), "recognise the controllers");
        const auto found = std::ranges::find(m_profiles, profile.interactionProfile);
        if (found != m_profiles.end()) {
            return static_cast<ControllerKind>(found - m_profiles.begin());
        }
    }
    return {};
}

/// An action that is not active reads as zero.
template <class State, class Get>
State Controls::StateOf(Action action, Hand hand, XrStructureType type, Get get) const {
    // `get` is the OpenXR function that fills a State, and `type` has to be the tag of that same
    // structure, or the runtime rejects the call.
    auto question = Tagged<XrActionStateGetInfo>(XR_TYPE_ACTION_STATE_GET_INFO);
    question.action = m_actions[action];
    question.subactionPath = SideOf(hand).path;
    auto state = Tagged<State>(type);
    Check(get(m_session.Handle(), &question, &state), "read a control");
    return state;
}

// Gives the whole state, as ReadGrip needs isActive too. A click bound to a float action, as on
// the simple controller, arrives as 0 or 1.
XrActionStateFloat Controls::ValueOf(Action action, Hand hand) const {
    return StateOf<XrActionStateFloat>(action, hand, XR_TYPE_ACTION_STATE_FLOAT, xrGetActionStateFloat);
}

bool Controls::IsOn(Action action, Hand hand) const {
    return StateOf<XrActionStateBoolean>(action, hand, XR_TYPE_ACTION_STATE_BOOLEAN, xrGetActionStateBoolean)
        .currentState;
}

/// The Index controller is strapped to the hand: its value is 1 as soon as the fingers lie on it, and only its force
/// tells a squeeze. So a grip begins with a squeeze, and lasts until the hand opens.
float Controls::ReadGrip(Hand hand) {
    // All from 0 to 1.
    constexpr float Squeeze = 0.2f;   // the least force
    constexpr float Closed = 0.5f;    // the value from which a control counts as held
    constexpr float Resting = 0.49f;  // just below that
    const float value = ValueOf(Grip, hand).currentState;
    const XrActionStateFloat force = ValueOf(GripForce, hand);
    bool& isGripping = SideOf(hand).isGripping;
    // On the Index, value 1 with force 0 is no grip and gives 0.49; force 0.25 starts one and
    // gives 1; it lasts when the force falls back to 0, until the value drops below 0.5. Without a
    // force input GripForce is inactive, so the value alone decides.
    isGripping = value >= Closed && (isGripping || !force.isActive || force.currentState >= Squeeze);
    // Values under 0.49 pass unchanged, so the movement below the limit is still reported.
    return isGripping ? value : std::min(value, Resting);
}

HeadsetDevice::Controller Controls::Read(Hand hand) {
    const auto bit = [&](Action action, HandControl control) {
        return IsOn(action, hand) ? HeadsetDevice::Controller::Bit(control) : 0;
    };
    const XrVector2f stick =
        StateOf<XrActionStateVector2f>(Stick, hand, XR_TYPE_ACTION_STATE_VECTOR2F, xrGetActionStateVector2f)
            .currentState;
    const auto grip = m_session.Locate(SideOf(hand).grip.get());
    const auto aim = m_session.Locate(SideOf(hand).aim.get());

    HeadsetDevice::Controller controller;
    // Position and direction come from different spaces, so the hand counts as tracked only when
    // both are located; otherwise the pose is the default one.
    controller.isTracked = grip && aim;
    controller.grip = controller.isTracked ? Pose{grip->position, aim->rotation} : Pose{};
    controller.trigger = ValueOf(Trigger, hand).currentState;
    controller.gripValue = ReadGrip(hand);
    controller.stick = {stick.x, stick.y};
    // Trigger and grip are absent here because they are passed on as values, not as buttons.
    controller.pressed = bit(Primary, HandControl::PrimaryButton) | bit(Secondary, HandControl::SecondaryButton) |
                         bit(Menu, HandControl::Menu) | bit(StickClick, HandControl::Stick);
    controller.touched = bit(PrimaryTouch, HandControl::PrimaryButton) |
                         bit(SecondaryTouch, HandControl::SecondaryButton) | bit(TriggerTouch, HandControl::Trigger) |
                         bit(StickTouch, HandControl::Stick);
    // A resting hand with 0.49 thus touches the grip without holding it.
    if (controller.gripValue > 0) {  // no controller has a sensor for that
        controller.Touch(HandControl::Grip);
    }
    return controller;
}

void Controls::ResumeVibrations() {
    for (const Side& side : m_sides) {
        if (const auto vibration = side.endlessVibration) {
            Vibrate(*vibration, std::numeric_limits<double>::infinity());
        }
    }
}

void Controls::Vibrate(const HeadsetDevice::Vibration& vibration, double seconds) {
    // A command with an end wipes the remembered endless one, so ResumeVibrations cannot bring
    // back a vibration that has been replaced.
    SideOf(vibration.hand).endlessVibration = std::isinf(seconds) ? std::optional(vibration) : std::nullopt;

    auto motor = Tagged<XrHapticActionInfo>(XR_TYPE_HAPTIC_ACTION_INFO);
    motor.action = m_actions[Haptic];
    motor.subactionPath = SideOf(vibration.hand).path;
    auto wave = Tagged<XrHapticVibration>(XR_TYPE_HAPTIC_VIBRATION);
    // In nanoseconds: 0.5 seconds become 500,000,000. Infinity is cut to 3 seconds first, as
    // llround has no usable result for it.
    wave.duration = std::llround(std::min(seconds, LongestVibration) * 1e9);
    // The frequency is a share of the highest one: 0.5 gives 160 Hz. At 0 the runtime picks the
    // frequency, since OpenXR reads 0 as unspecified.
    wave.frequency = vibration.frequency * HighestVibrationHertz;
    wave.amplitude = vibration.amplitude;
    const auto* const start = reinterpret_cast<const XrHapticBaseHeader*>(&wave);
    // Amplitude 0 stops the motor, so a vibration that is still running ends before its time.
    const XrResult result = vibration.amplitude > 0 ? xrApplyHapticFeedback(m_session.Handle(), &motor, start)
                                                    : xrStopHapticFeedback(m_session.Handle(), &motor);
    if (XR_FAILED(result) && !std::exchange(m_isRefusalLogged, true)) {
        Log::Warning("The OpenXR runtime refuses to let a controller vibrate.");  // the game goes on without
    }
}

}  // namespace Host::OpenXr
