/*
 * Gives the game a view for each eye and passes its finished pictures to the OpenXR runtime. The
 * constructor makes one swapchain for each eye at the recommended size. In each frame Prepare may
 * resize them and locates the eyes, Submit copies one framebuffer per call, left eye first, and
 * TakeLayer hands over the layer when both copies are there. Two counts steer this: m_viewCount
 * says how many eyes may be drawn, m_submittedCount which swapchain is next. The layer points at
 * m_layerViews inside the object, so the object has to stay where it is.
 */
#include "host/headset/openxr/Eyes.h"

#include "host/base/Log.h"
#include "host/headset/openxr/GlBinding.h"
#include "host/headset/openxr/Instance.h"
#include "host/headset/openxr/Session.h"

#include <algorithm>

namespace Host::OpenXr {
namespace {

constexpr auto Stereo = XR_VIEW_CONFIGURATION_TYPE_PRIMARY_STEREO;
constexpr std::int64_t ImageFormat = GL_SRGB8_ALPHA8;

}  // namespace

Eyes::Eyes(const Instance& instance, const Session& session) : m_session(session) {
    const auto formats = ListOf<std::int64_t>(
        [&](auto... list) { return xrEnumerateSwapchainFormats(session.Handle(), list...); }, "list its image formats");
    if (std::ranges::count(formats, ImageFormat) == 0) {
        throw RuntimeException("The OpenXR runtime has no sRGB images.");
    }
    const auto enumerate = [&](auto... list) {
        return xrEnumerateViewConfigurationViews(instance.Handle(), instance.System(), Stereo, list...);
    };
    const auto display =
        ListOf(enumerate, "describe the displays", Tagged<XrViewConfigurationView>(XR_TYPE_VIEW_CONFIGURATION_VIEW))
            .at(0);
    m_recommendedSize = {display.recommendedImageRectWidth, display.recommendedImageRectHeight};
    m_largestSize = {display.maxImageRectWidth, display.maxImageRectHeight};
    Resize(m_recommendedSize);

    m_layer.space = session.Room();
    m_layer.viewCount = Count;
    m_layer.views = m_layerViews.data();
}

void Eyes::Resize(glm::ivec2 size) {
    auto wish = Tagged<XrSwapchainCreateInfo>(XR_TYPE_SWAPCHAIN_CREATE_INFO);
    wish.usageFlags = XR_SWAPCHAIN_USAGE_COLOR_ATTACHMENT_BIT | XR_SWAPCHAIN_USAGE_TRANSFER_DST_BIT;
    wish.format = ImageFormat;
    wish.width = static_cast<std::uint32_t>(size.x);
    wish.height = static_cast<std::uint32_t>(size.y);
    wish.sampleCount = wish.faceCount = wish.arraySize = wish.mipCount = 1;
    const GlContext& context = m_session.Context();
    std::array<Swapchain, Count> made;
    // Both swapchains are finished before m_swapchains changes, so an exception here leaves the
    // old images, layer views and m_size as they were.
    for (Swapchain& swapchain : made) {
        XrSwapchain handle = XR_NULL_HANDLE;
        Check(context.After(xrCreateSwapchain(m_session.Handle(), &wish, &handle)), "make its images");
        swapchain.handle.reset(handle);
        swapchain.textures = TexturesOf(handle);
    }

    context.MakeCurrent();
    glFinish();  // nothing may still be drawing into the images that go
    m_swapchains = std::move(made);
    // The layer views hold raw handles, so they have to be pointed at the new swapchains.
    for (std::size_t eye = 0; eye < Count; ++eye) {
        m_layerViews[eye].type = XR_TYPE_COMPOSITION_LAYER_PROJECTION_VIEW;
        m_layerViews[eye].subImage = {
            .swapchain = m_swapchains[eye].handle.get(), .imageRect = {{0, 0}, {size.x, size.y}}, .imageArrayIndex = 0};
    }
    m_size = size;
}

void Eyes::Prepare(const Pose& headInRoom, float scale) {
    const glm::ivec2 size =
        glm::clamp(glm::ivec2(glm::round(glm::vec2(m_recommendedSize) * scale)), {1, 1}, m_largestSize);
    // The exchange runs on every call. A refused size equals m_wantedSize next time and is
    // skipped; asking for another size in between lets it be tried again.
    if (size != std::exchange(m_wantedSize, size) && size != m_size) {
        try {
            Resize(size);
        } catch (const RuntimeException& failure) {
            Log::Warning(failure.Message() + " The pictures keep their size.");
        }
        m_session.Context().MakeCurrent();  // the runtime has destroyed images
    }
    // Both stay zero until Locate succeeds, so a frame without a picture or with lost tracking
    // offers no views and makes Submit do nothing.
    m_viewCount = m_submittedCount = 0;
    if (m_session.WantsPicture()) {
        Locate(headInRoom);
    }
}

void Eyes::Locate(const Pose& headInRoom) {
    constexpr XrViewStateFlags Valid = XR_VIEW_STATE_POSITION_VALID_BIT | XR_VIEW_STATE_ORIENTATION_VALID_BIT;
    auto question = Tagged<XrViewLocateInfo>(XR_TYPE_VIEW_LOCATE_INFO);
    question.viewConfigurationType = Stereo;
    question.displayTime = m_session.DisplayTime();
    question.space = m_session.Room();
    auto state = Tagged<XrViewState>(XR_TYPE_VIEW_STATE);
    std::array<XrView, Count> found;
    found.fill(Tagged<XrView>(XR_TYPE_VIEW));
    std::uint32_t count = 0;
    Check(xrLocateViews(m_session.Handle(), &question, &state, Count, &count, found.data()), "locate the eyes");
    if ((state.viewStateFlags & Valid) != Valid) {
        return;
    }

    // For a unit quaternion the conjugate is the inverse. With the head unturned at x = 1 and an
    // eye at x = 0.97, the eye's pose gets x = -0.03.
    const glm::quat toHead = glm::conjugate(headInRoom.rotation);
    for (std::size_t eye = 0; eye < Count; ++eye) {
        const Pose inRoom = m_session.InRoom(found[eye].pose);
        const XrFovf& angles = found[eye].fov;
        // The bounds low and high are the picture's edges at distance 1: an angleLeft of -45
        // degrees gives -1.
        m_views[eye] = {.pose = {toHead * (inRoom.position - headInRoom.position), toHead * inRoom.rotation},
                        .low = glm::tan(glm::vec2(angles.angleLeft, angles.angleDown)),
                        .high = glm::tan(glm::vec2(angles.angleRight, angles.angleUp))};
        // Stays as the runtime gave it, since m_layer.space is the same room space that was asked
        // for.
        m_layerViews[eye].pose = found[eye].pose;
        m_layerViews[eye].fov = angles;
    }
    m_viewCount = Count;
}

void Eyes::Submit(GLuint framebuffer) {
    if (m_submittedCount >= m_viewCount) {
        return;
    }
    const Swapchain& swapchain = m_swapchains[m_submittedCount++];
    std::uint32_t index = 0;
    const GlContext& context = m_session.Context();
    // OpenXR wants this order for each image: acquire, wait until the runtime has finished reading
    // it, write, release.
    Check(context.After(xrAcquireSwapchainImage(swapchain.handle.get(), nullptr, &index)), "hand out an image");
    auto patience = Tagged<XrSwapchainImageWaitInfo>(XR_TYPE_SWAPCHAIN_IMAGE_WAIT_INFO);
    patience.timeout = XR_INFINITE_DURATION;
    Check(context.After(xrWaitSwapchainImage(swapchain.handle.get(), &patience)), "finish with an image");

    // GL_FRAMEBUFFER_SRGB is off, so the bytes are copied as they are.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_copyTarget);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, swapchain.textures.at(index), 0);
    glBlitFramebuffer(0, 0, m_size.x, m_size.y, 0, 0, m_size.x, m_size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, 0, 0);

    Check(context.After(xrReleaseSwapchainImage(swapchain.handle.get(), nullptr)), "take an image back");
}

const XrCompositionLayerProjection* Eyes::TakeLayer() {
    m_viewCount = 0;
    // The count is reset whatever the result, so one eye's picture is not carried into the next
    // frame.
    return std::exchange(m_submittedCount, 0) == Count ? &m_layer : nullptr;
}

}  // namespace Host::OpenXr
