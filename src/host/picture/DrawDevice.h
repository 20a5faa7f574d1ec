// The interface to the graphics hardware. The picture module decides what is drawn and in which order; the device
// executes each call immediately. Without a device the game runs the same, but produces no pixels.
//
// The calls of a frame: BeginFrame; for each camera BeginCamera, Draw ..., EndCamera; Show. For a headset the whole
// sequence runs once for each eye.
#pragma once

#include "host/objects/types/Enum.h"
#include "host/picture/EyeView.h"
#include "host/picture/SceneValues.h"
#include "host/picture/materials/Image.h"
#include "host/picture/materials/Shader.h"
#include "host/picture/materials/ShaderValues.h"
#include "host/picture/meshes/Geometry.h"

#include <glm/mat4x4.hpp>
#include <glm/matrix.hpp>
#include <glm/vec2.hpp>

#include <span>

namespace Host {

class TargetTexture;

HOST_ENUM(ClearKind, Color, Depth, Nothing)

/// The image that draws go to: the camera's own, or the overlay that screen effects lay over it.
enum class DrawLayer { Image, Overlay };

/// How a draw uses the mask: not at all, visible only inside or only outside of it, or writing the mask instead of a
/// colour.
enum class MaskUse { None, Inside, Outside, Leave };

/// How a draw treats the pixels in which the player sees his hands: it draws over them like over all others, it marks
/// its own pixels as those of a hand, or it leaves out the marked ones.
enum class HandPixels { Ignore, Mark, Spare };

struct DrawCall {
    const Geometry* geometry = nullptr;  // null for a quad that covers the whole target
    Geometry::Part part{};
    const Shader* shader = nullptr;
    int pass = 0;

    ValueSources values{};

    /// The matrices from the geometry's space to the world, one for each instance. All of them mirror the shape, or
    /// none does.
    std::span<const glm::mat4> places;

    bool isBlended = false;
    bool isInFront = false;  // drawn over everything before it, whatever its depth
    bool isOutline = false;  // draws the inverted hull of the shape, as its outline
    MaskUse mask = MaskUse::None;
    HandPixels hands = HandPixels::Ignore;
};

/// Whether a place mirrors shapes, which then show their triangles the other way round.
inline bool IsMirrored(const glm::mat4& place) {
    return glm::determinant(glm::mat3(place)) < 0;
}

class DrawDevice {
public:
    virtual ~DrawDevice() = default;

    /// `size` is the size in pixels at which cameras draw. The result is scaled to `ShownSize`. `samples` is the number
    /// of samples per pixel for anti-aliasing.
    virtual void BeginFrame(glm::ivec2 size, int samples) = 0;

    virtual void BeginCamera(ClearKind clear, const Color& color, const SceneValues& scene) = 0;
    virtual void Draw(const DrawCall& call) = 0;

    /// Selects the image for the following draws. Selecting the overlay clears it.
    virtual void SetLayer(DrawLayer layer) = 0;

    /// Redirects the following draws into a texture. Null returns to the camera's image.
    virtual void SetTarget(TargetTexture* target) = 0;

    /// Finishes the camera's image. Unless `finalValues` is null, the program "Final" processes the image with them.
    virtual void EndCamera(const ShaderValues* finalValues) = 0;

    virtual void Show() = 0;

    /// Returns the picture that was shown last.
    virtual Image Capture() = 0;

    /// Compiles the next shader program that the story is known to need. Returns false if all are ready.
    virtual bool PrepareProgram() = 0;

    /// The number of programs that were compiled while something had to be drawn.
    virtual int UnpreparedCount() const = 0;

    /// Adapts a projection for drawing into a texture, so that the result matches texture coordinates.
    virtual glm::mat4 TextureProjection(const glm::mat4& projection) const = 0;

    /// The size of the shown picture, in pixels.
    virtual glm::ivec2 ShownSize() const = 0;

    /// The eyes of a headset, each of which needs its own picture. Empty for a single flat picture.
    virtual std::span<const EyeView> Eyes() const { return {}; }
};

}  // namespace Host
