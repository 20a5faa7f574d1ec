// Adds custom render passes to cameras:
//
//     void ProjectionMappingFeature::AddPasses(const Host::Ref<Host::Camera>& camera) {
//         m_pass->Setup(m_material);
//         Enqueue(m_pass);
//     }
//
// `PictureSettings` lists the features for each renderer index, which `CameraOptions` selects.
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

/// When a pass runs: before the solid surfaces, between solid and blended ones, or after both.
HOST_ENUM(PassMoment, BeforeSurfaces, AfterSurfaces, AfterAll)

/// The operations of a pass. They execute immediately, in the order of the calls. Without a device they do everything
/// but draw.
class DrawCommands {
public:
    explicit DrawCommands(PictureModule& picture) : m_picture(picture) {}

    /// Returns a temporary texture with this name, for use while this camera draws. Later calls with equal arguments
    /// reuse it.
    Ref<TargetTexture> MakeTarget(Property name, int width, int height, TextureFormat format, int mipLevels = 1);
    void ReleaseTarget(Property name);

    /// Selects where the following quads are drawn: a target of `MakeTarget`, or the camera's image.
    void SetTarget(Property name);
    void SetCameraTarget();

    /// Fills the selected target by one pass of the material's shader.
    void DrawQuad(const Ref<Material>& material, int pass = 0);

    /// The shader values and keywords for everything that is drawn afterwards.
    ShaderValues& Globals() { return ShaderGlobals(); }

private:
    PictureModule& m_picture;
};

class PicturePass {
public:
    explicit PicturePass(PassMoment moment = PassMoment::AfterAll) : moment(moment) {}
    virtual ~PicturePass() = default;

    virtual void Execute(DrawCommands& commands) = 0;

    /// Called when the camera's image is complete.
    virtual void AfterCamera([[maybe_unused]] DrawCommands& commands) {}

    PassMoment moment;
};

class PictureFeature : public Object {
    HOST_TYPE(PictureFeature, Object)

public:
    /// Called once, before the first camera draws.
    virtual void OnCreate() {}

    /// Called for each camera in each frame. Passes that the camera shall run are given to `Enqueue`.
    virtual void AddPasses(const Ref<Camera>& camera) = 0;

protected:
    void Enqueue(std::shared_ptr<PicturePass> pass);

private:
    friend class CameraPainter;
    void AddPassesTo(std::vector<std::shared_ptr<PicturePass>>& passes, const Ref<Camera>& camera);

    bool m_isCreated = false;
    std::vector<std::shared_ptr<PicturePass>>* m_passes = nullptr;  // the passes of the camera that is being drawn
};

}  // namespace Host
