// The two displays of the headset: the pose and field of view of each eye, and the images that the runtime shows to it.
//
//     eyes.Prepare(head, scale);
//     for (const EyeView& eye : eyes.Views()) { ...draw...; eyes.Submit(framebuffer); }
//     session.EndFrame(eyes.TakeLayer());
#pragma once

#include "host/device/GlNames.h"
#include "host/headset/openxr/OpenXr.h"
#include "host/picture/EyeView.h"

#include <array>
#include <span>

namespace Host::OpenXr {

class Instance;
class Session;

class Eyes {
public:
    /// Throws `RuntimeException` when the runtime has no sRGB images.
    Eyes(const Instance& instance, const Session& session);

    /// The size of each eye's picture, in pixels.
    glm::ivec2 Size() const { return m_size; }

    /// Locates the eyes for the open frame, and sizes the images to `scale` times what the runtime recommends.
    void Prepare(const Pose& headInRoom, float scale);

    /// Returns the left and the right eye. Empty while the runtime needs no picture, or the head is not tracked.
    std::span<const EyeView> Views() const { return std::span(m_views).first(m_viewCount); }

    /// Copies a finished picture of `Size()`, encoded as sRGB, to the next eye. Does nothing if both eyes have one.
    void Submit(GLuint framebuffer);

    /// Returns the layer to show in this frame, or null unless both eyes have a picture. `Views` is empty afterwards.
    const XrCompositionLayerProjection* TakeLayer();

private:
    static constexpr std::size_t Count = 2;

    struct Swapchain {
        Owned<XrSwapchain, xrDestroySwapchain> handle;
        std::vector<GLuint> textures;
    };

    /// Creates images of another size. Keeps the old ones if that fails.
    void Resize(glm::ivec2 size);
    void Locate(const Pose& headInRoom);

    const Session& m_session;
    glm::ivec2 m_recommendedSize{0};
    glm::ivec2 m_largestSize{0};
    glm::ivec2 m_wantedSize{0};  // the last requested size, so that one which the runtime refuses is tried only once
    glm::ivec2 m_size{0};
    std::array<Swapchain, Count> m_swapchains;
    GlFramebuffer m_copyTarget = GlFramebuffer::Make();

    std::array<EyeView, Count> m_views;
    std::size_t m_viewCount = 0;
    std::size_t m_submittedCount = 0;
    std::array<XrCompositionLayerProjectionView, Count> m_layerViews{};
    XrCompositionLayerProjection m_layer = Tagged<XrCompositionLayerProjection>(XR_TYPE_COMPOSITION_LAYER_PROJECTION);
};

}  // namespace Host::OpenXr
