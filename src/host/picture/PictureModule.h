// The renderer of a running world: holds the state of the current frame and draws it. Only the host's own sources use
// it; game code uses `Picture`.
#pragma once

#include "host/base/FrameGuard.h"
#include "host/base/HostPart.h"
#include "host/frame/Subscription.h"
#include "host/picture/DrawDevice.h"
#include "host/picture/FinalPass.h"
#include "host/picture/Picture.h"
#include "host/picture/Scenery.h"

#include <memory>
#include <vector>

namespace Host {

class CameraPainter;
class PictureSettings;

class PictureModule : public HostPart<PictureModule> {
public:
    /// Without a device, frames run the same but produce no pixels.
    explicit PictureModule(std::unique_ptr<DrawDevice> device = nullptr);
    ~PictureModule();

    void DrawFrame();
    glm::ivec2 Size() const;
    PictureSettings& Settings();

    std::unique_ptr<DrawDevice> device;         // null without a device, or while drawing is off
    std::unique_ptr<DrawDevice> restingDevice;  // keeps the device while drawing is off
    std::optional<EyeView> eye;                 // the eye of a headset whose picture is being drawn
    Scenery scenery;
    std::vector<std::shared_ptr<const ManyDrawn>> many;   // the `DrawMany` calls of this frame
    std::vector<std::shared_ptr<ManyDrawn>> manyRecords;  // all records ever created, for reuse
    std::vector<Ref<SceneObject>> inSight;                // what `KeepInSight` was told in this frame
    std::vector<const Visual*> hands;                     // its visuals, by address; none on a flat picture
    std::vector<DrawnView> lastFrame;
    MixedEffects effects;
    FrameGuard guard;  // one fault leaves out only what has it
    Subject<Unit> onBeforeFrame;
    Subject<Ref<Camera>> onBeforeCamera;
    std::shared_ptr<Material> finalMaterial;
    std::map<int, std::shared_ptr<TargetTexture>> targets;  // render targets of passes, by `PropertyId`

    /// Call this for each visual that a camera sees.
    void NoteSeen(Visual& visual);

private:
    void Simulate();
    void Arrange();
    void FindHands();
    void DrawPicture();
    void DrawCameras();
    void TellWhatIsSeen();

    Ref<PictureSettings> m_settings;
    std::unique_ptr<CameraPainter> m_painter;
    std::vector<Ref<Visual>> m_visible;
    std::vector<Ref<Visual>> m_comingIntoView;  // seen in this frame, but not in the one before
    int m_frameNumber = 0;
    Subscription m_simulating;
    Subscription m_drawing;
};

}  // namespace Host
