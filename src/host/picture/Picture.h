// The picture as a whole: its moments, its last frame, and things drawn once.
//
//     Host::Picture::BeforeCameraAsObservable().Subscribe([this](const auto& eye) { Face(eye); }).AddTo(this);
//     Host::Picture::DrawMany(m_mesh, 0, m_material, m_places, m_colours);
//
// A frame's last step: the news that it begins; volumes are mixed; each camera, in the order of enabling: its news,
// passes, visuals, screen effects; then the news of what is seen. All of it happens without a device, too: only pixels
// are missing.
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
class TargetTexture;
class Texture;
class Visual;

/// Meshes drawn once, with all that belongs to them.
struct ManyDrawn {
    Ref<Mesh> mesh;
    int part = 0;
    Ref<Material> material;
    std::vector<glm::mat4> places;
    Overrides overrides;
};

struct DrawnThing {
    Ref<Visual> visual;  // empty for meshes drawn by `DrawMany`, which stand in `many`
    int slot = 0;
    Ref<Material> material;
    std::shared_ptr<const ManyDrawn> many;
};

/// What one camera has drawn, in this order.
struct DrawnView {
    Ref<Camera> camera;
    std::vector<DrawnThing> things;
    std::vector<std::shared_ptr<PicturePass>> passes;
};

class Picture {
public:
    // ---- Moments of a frame ----

    /// Before anything is laid out, mixed or drawn: the last chance to move what hangs on the player.
    static Observable<Unit> BeforeFrameAsObservable();

    /// Before each camera draws. Listeners may move objects and write materials.
    static Observable<Ref<Camera>> BeforeCameraAsObservable();

    // ---- Things drawn in this frame only, by every camera ----

    static constexpr std::size_t MostAtOnce = 1023;

    /// Draws one part of a mesh up to 1023 times; more are an error. Arrays in `overrides` give each one its own value.
    /// Places and overrides are copied inside the call, into the memory of earlier frames.
    static void DrawMany(const Ref<Mesh>& mesh, int part, const Ref<Material>& material,
                         std::span<const glm::mat4> places, const Overrides& overrides = {});

    // ---- What became of it ----

    static const std::vector<DrawnView>& LastFrame();

    /// What a shader gets for a property of a visual; null for zero. Valid until something is written.
    static const ShaderValue* Resolve(const Visual& visual, int slot, Property property);

    /// The pixels as shown last; an error without a device.
    static Image Capture();
    static void SavePng(const std::filesystem::path& path);

    /// While false, frames pass as if there were no device, which is much faster. It starts out true.
    static void SetDrawing(bool isDrawing);

    /// In pixels; 1280 x 720 without a window.
    static glm::ivec2 Size();

    // ---- For passes and screen effects ----

    /// The material of the last step of each camera, which puts the screen effects over its image.
    static Ref<Material> FinalMaterial();

    /// A projection as the device needs it for drawing into a texture.
    static glm::mat4 DeviceProjection(const glm::mat4& projection);

    /// Fills `target` with what the material's shader makes of `source`, on all cores. Shaders that cannot are an
    /// error: most of them only draw on a device.
    static void Blit(const Ref<Texture>& source, const Ref<TargetTexture>& target, const Ref<Material>& material);
};

}  // namespace Host
