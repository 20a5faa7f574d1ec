// The entrance to rendering: notifications during a frame, instanced drawing, screenshots, and what the last frame
// drew.
//
//     Host::Picture::BeforeCameraAsObservable().Subscribe([this](const auto& eye) { Face(eye); }).AddTo(this);
//     Host::Picture::DrawMany(m_mesh, 0, m_material, m_places, m_colours);
//
// Rendering is the last step of a frame. `BeforeFrameAsObservable` publishes, panels and texts are laid out, and screen
// volumes are mixed. Then each camera, in the order of enabling, publishes `BeforeCameraAsObservable` and draws its
// passes, visuals and screen effects. At the end, visuals learn whether they are seen. Without a device all of this
// happens too, only without pixels.
//
// This folder draws the scene. Most game code uses visuals/Visual.h (what can be seen), materials/Material.h (how it
// looks) and Camera.h. CameraPainter.h shows how an image is drawn.
#pragma once

#include "host/picture/materials/Image.h"
#include "host/picture/materials/ShaderValues.h"
#include "host/streams/Stream.h"

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>

#include <filesystem>
#include <memory>
#include <span>
#include <vector>

namespace Host {

class Camera;
class Material;
class Mesh;
class PicturePass;
class SceneObject;
class TargetTexture;
class Texture;
class Visual;

/// The data of one call of `DrawMany`.
struct ManyDrawn {
    Ref<Mesh> mesh;
    int part = 0;
    Ref<Material> material;
    std::vector<glm::mat4> places;
    Overrides overrides;
};

/// One draw of a camera.
struct DrawnThing {
    Ref<Visual> visual;  // empty for a `DrawMany`, whose data is in `many`
    int slot = 0;
    Ref<Material> material;
    std::shared_ptr<const ManyDrawn> many;
};

/// What one camera has drawn, in drawing order.
struct DrawnView {
    Ref<Camera> camera;
    std::vector<DrawnThing> things;
    std::vector<std::shared_ptr<PicturePass>> passes;
};

class Picture {
public:
    // ---- Notifications during a frame ----

    /// Publishes before layout, mixing and drawing begin: the last chance to move objects that follow the player.
    static Observable<Unit> BeforeFrameAsObservable();

    /// Publishes before each camera draws. Listeners may move objects and change materials.
    static Observable<Ref<Camera>> BeforeCameraAsObservable();

    // ---- Instanced drawing: for this frame only, by every camera that draws the first layer, "Default" ----

    static constexpr std::size_t MostAtOnce = 1023;

    /// Draws one part of a mesh once for each matrix in `places`, which lead to the world. Throws for more than 1023.
    /// Arrays in `overrides` give each instance its own value. Both are copied, into memory that earlier frames have
    /// used.
    static void DrawMany(const Ref<Mesh>& mesh, int part, const Ref<Material>& material,
                         std::span<const glm::mat4> places, const Overrides& overrides = {});

    // ---- Hands ----

    /// For this frame only, a headset shows the solid visuals at and below the object before all that is drawn in front
    /// (`Material::IsInFront`). The player's eyes tell him that his hand is nearer than a text, so the text must not
    /// cover it. On a flat picture it does, so that he can read on.
    static void KeepInSight(const Ref<SceneObject>& object);

    // ---- Results ----

    /// What each camera has drawn in the last frame.
    static const std::vector<DrawnView>& LastFrame();

    /// Returns the value that a shader reads for a property of a visual. Null means zero. Valid until the next change
    /// of a material, override or global value.
    static const ShaderValue* Resolve(const Visual& visual, int slot, Property property);

    /// Returns the picture that was shown last. Throws without a device.
    static Image Capture();
    static void SavePng(const std::filesystem::path& path);

    /// Switches drawing on or off. While it is off, frames run as if there were no device, which is much faster. On by
    /// default.
    static void SetDrawing(bool isDrawing);

    /// Compiles the next shader program that the story is known to need, which can take longer than a frame. Returns
    /// false if all are ready. Call it in each frame behind a loading screen.
    static bool PrepareProgram();

    /// The number of programs that were not prepared, and have held up a frame.
    static int UnpreparedCount();

    /// The size of the picture in pixels; 1280 x 720 without a device.
    static glm::ivec2 Size();

    // ---- For passes and screen effects ----

    /// The material that applies the screen effects to each camera's image.
    static Ref<Material> FinalMaterial();

    /// Adapts a projection for drawing into a texture on the current device.
    static glm::mat4 DeviceProjection(const glm::mat4& projection);

    /// Fills `target` by running the material's shader over `source`: on the device, or if there is none on all cores
    /// of the processor. What a device has drawn cannot be read from the target's pixels. Throws if the shader has no
    /// `PixelFunction`.
    static void Blit(const Ref<Texture>& source, const Ref<TargetTexture>& target, const Ref<Material>& material);
};

}  // namespace Host
