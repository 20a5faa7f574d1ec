// Adds passes of the game's own to what each camera draws:
//
//     void ProjectionMappingFeature::AddPasses(const Host::Ref<Host::Camera>& camera) {
//         m_pass->Setup(m_material);
//         Enqueue(m_pass);
//     }
//
// The picture settings list the features of each renderer index.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"
#include "host/picture/materials/ShaderValues.h"
#include "host/picture/materials/Texture.h"

#include <memory>
#include <vector>

namespace Host {

class Camera;
class Material;
class PictureModule;

/// When a pass runs among the draws of its camera.
HOST_ENUM(PassMoment, BeforeSurfaces, AfterSurfaces, AfterAll)

/// What a pass can do. All of it takes effect at once, in the order of the calls, also without a device.
class DrawCommands {
public:
    explicit DrawCommands(PictureModule& picture) : m_picture(picture) {}

    /// A texture for this camera alone. Others may get the same one later.
    Ref<TargetTexture> MakeTarget(Property name, int width, int height, TextureFormat format, int mipLevels = 1);
    void ReleaseTarget(Property name);

    /// Where quads are drawn from here on: into a target, or into the camera's picture.
    void SetTarget(Property name);
    void SetCameraTarget();

    /// Covers the target with what one pass of the material's shader makes.
    void DrawQuad(const Ref<Material>& material, int pass = 0);

    /// Values and keywords for everything that is drawn afterwards.
    ShaderValues& Globals() { return ShaderGlobals(); }

private:
    PictureModule& m_picture;
};

class PicturePass {
public:
    explicit PicturePass(PassMoment moment = PassMoment::AfterAll) : moment(moment) {}
    virtual ~PicturePass() = default;

    virtual void Execute(DrawCommands& commands) = 0;

    /// When the camera has drawn everything.
    virtual void AfterCamera([[maybe_unused]] DrawCommands& commands) {}

    PassMoment moment;
};

class PictureFeature : public Object {
    HOST_TYPE(PictureFeature, Object)

public:
    /// Once, before the first camera.
    virtual void OnCreate() {}

    /// For each camera: hands the passes of this picture to `Enqueue`.
    virtual void AddPasses(const Ref<Camera>& camera) = 0;

protected:
    void Enqueue(std::shared_ptr<PicturePass> pass);

private:
    friend class CameraPainter;
    void AddPassesTo(std::vector<std::shared_ptr<PicturePass>>& passes, const Ref<Camera>& camera);

    bool m_isCreated = false;
    std::vector<std::shared_ptr<PicturePass>>* m_passes = nullptr;  // of the camera that is being drawn
};

}  // namespace Host
