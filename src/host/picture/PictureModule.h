// The picture module of a running world: keeps what belongs to the frame under way, and draws it. Only the host's own
// sources use it; everybody else goes through `Picture`.
#pragma once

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
    /// Without a device everything but the pixels is the same.
    explicit PictureModule(std::unique_ptr<DrawDevice> device = nullptr);
    ~PictureModule();

    void DrawFrame();
    glm::ivec2 Size() const;
    PictureSettings& Settings();

    std::unique_ptr<DrawDevice> device;         // null for none
    std::unique_ptr<DrawDevice> restingDevice;  // holds it while nothing is to be drawn
    std::optional<EyeView> eye;                 // the one whose picture is being drawn
    Scenery scenery;
    std::vector<std::shared_ptr<const ManyDrawn>> many;   // of this frame
    std::vector<std::shared_ptr<ManyDrawn>> manyRecords;  // all that were ever made, for reuse
    std::vector<DrawnView> lastFrame;
    MixedEffects effects;
    Subject<Unit> onBeforeFrame;
    Subject<Ref<Camera>> onBeforeCamera;
    std::shared_ptr<Material> finalMaterial;
    std::map<int, std::shared_ptr<TargetTexture>> targets;  // of passes, by the number of their name

private:
    void Simulate();
    void Arrange();
    void DrawPicture();
    void DrawCameras();
    void TellWhatIsSeen();

    Ref<PictureSettings> m_settings;
    std::unique_ptr<CameraPainter> m_painter;
    std::vector<Ref<Visual>> m_seen;  // in this frame, perhaps several times
    std::vector<Ref<Visual>> m_seenBefore;
    int m_frameNumber = 0;
    Subscription m_simulating;
    Subscription m_drawing;
};

}  // namespace Host
