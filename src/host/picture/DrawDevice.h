// What turns a frame into pixels. The picture module decides what is drawn, and in which order; a device draws each
// call at once. Without a device everything but the pixels stays the same.
//
// A frame: BeginFrame; for each camera BeginCamera, Draw ..., EndCamera; Show. A device with eyes gets all that once
// for each.
#pragma once

#include "host/objects/types/Enum.h"
#include "host/picture/EyeView.h"
#include "host/picture/materials/Image.h"
#include "host/picture/materials/Shader.h"
#include "host/picture/materials/ShaderValues.h"
#include "host/picture/meshes/Geometry.h"

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>

#include <span>

namespace Host {

class TargetTexture;

HOST_ENUM(ClearKind, Color, Depth, Nothing)

/// Where draws go until something else is said.
enum class DrawLayer { Image, Overlay };

/// Some things only show inside or outside a mask, which others leave behind instead of a colour.
enum class MaskUse { None, Inside, Outside, Leave };

struct DrawCall {
    const Geometry* geometry = nullptr;  // null: one quad over all that is drawn into
    Geometry::Part part{};
    const Shader* shader = nullptr;
    int pass = 0;

    ValueSources values{};

    /// One for each instance.
    std::span<const glm::mat4> places;

    bool isBlended = false;
    bool isInFront = false;  // of all that is drawn already, however near that is
    bool isOutline = false;  // the shape once more, inside out
    MaskUse mask = MaskUse::None;
};

class DrawDevice {
public:
    virtual ~DrawDevice() = default;

    /// `size` is what cameras draw, in pixels; it is scaled to what is shown.
    virtual void BeginFrame(glm::ivec2 size, int samples) = 0;

    /// `scene` holds what every shader may ask about camera, time, light and air. It stays until `EndCamera`.
    virtual void BeginCamera(ClearKind clear, const Color& color, const ShaderValues& scene) = 0;
    virtual void Draw(const DrawCall& call) = 0;

    /// The overlay is empty whenever it begins.
    virtual void SetLayer(DrawLayer layer) = 0;

    /// Draws into a texture, or for null into the camera's image again.
    virtual void SetTarget(TargetTexture* target) = 0;

    /// Draws the camera's image anew through the program "Final", with these values; null leaves it as it is.
    virtual void EndCamera(const ShaderValues* finalValues) = 0;

    virtual void Show() = 0;

    /// What was shown last.
    virtual Image Capture() = 0;

    /// A projection as it has to be for drawing into a texture that is read by its coordinates afterwards.
    virtual glm::mat4 TextureProjection(const glm::mat4& projection) const = 0;

    /// Of the picture as it is shown, in pixels.
    virtual glm::ivec2 ShownSize() const = 0;

    /// The eyes of a headset, each of which wants its own picture of this frame. Empty for one plain picture.
    virtual std::span<const EyeView> Eyes() const { return {}; }
};

}  // namespace Host
