/*
 * Runs the picture's part of each frame from two places in the frame loop: clouds are simulated
 * before rendering, then `DrawFrame` does the rest. It notifies, arranges, mixes effects, draws
 * the cameras once for a flat picture or once per eye, and finally tells visuals whether they were
 * seen. `NoteSeen` stamps visuals with the frame number during drawing, and `TellWhatIsSeen`
 * compares these stamps afterwards.
 */
#include "host/picture/PictureModule.h"

#include "host/base/Guarded.h"
#include "host/base/Scratch.h"
#include "host/content/Assets.h"
#include "host/frame/Finally.h"
#include "host/frame/FrameLoop.h"
#include "host/objects/EndedMemory.h"
#include "host/objects/SceneObject.h"
#include "host/picture/Camera.h"
#include "host/picture/CameraPainter.h"
#include "host/picture/PictureLoaders.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/materials/Material.h"
#include "host/picture/particles/CloudVisual.h"
#include "host/picture/visuals/Visual.h"

#include <ranges>

namespace Host {

Scenery& Scenery::Running() {
    return PictureModule::Running().scenery;
}

// The subscriptions are the last members, so they are destroyed first, before the painter and the
// device that their callbacks use.
PictureModule::PictureModule(std::unique_ptr<DrawDevice> device_)
    : device(std::move(device_)),
      finalMaterial(std::make_shared<Material>(Shader::Find("Final"))),
      m_simulating(FrameLoop::Running().Add(FrameSlot::BeforeRender, [this] { Simulate(); })),
      m_drawing(FrameLoop::Running().Add(FrameSlot::Render, [this] { DrawFrame(); })) {
    finalMaterial->SetObjectName("Final");
    m_painter = std::make_unique<CameraPainter>(*this);
    RegisterPictureLoaders();
}

PictureModule::~PictureModule() = default;

glm::ivec2 PictureModule::Size() const {
    return device ? device->ShownSize() : glm::ivec2(1280, 720);
}

PictureSettings& PictureModule::Settings() {
    static const std::string name = "PictureSettings";
    if (!m_settings) {
        m_settings = Assets::BuiltIn<PictureSettings>(name);
    }
    if (!m_settings) {
        m_settings = Assets::Create<PictureSettings>(name);
    }
    return *m_settings;
}

void PictureModule::Simulate() {
    for (CloudVisual* const each : scenery.clouds) {
        guard([&] { each->Simulate(); }, each);
    }
}

void PictureModule::Arrange() {
    // Others hear of it, and may add or remove some.
    for (std::size_t i = 0; i < scenery.arranged.size(); ++i) {
        guard([&] { scenery.arranged[i]->Arrange(); });
    }
}

void PictureModule::FindHands() {
    for (const Ref<SceneObject>& object : inSight | std::views::filter(&Ref<SceneObject>::Get)) {
        for (const Ref<Visual>& visual : object->GetAllBelow<Visual>()) {
            hands.push_back(visual.Get());
        }
    }
    std::ranges::sort(hands);
}

void PictureModule::DrawFrame() {
    const EndedMemory memory;  // whoever hears of a frame, a camera or a new text layout may end what is being drawn
    guard([&] { onBeforeFrame.Publish(); });
    Arrange();
    effects.Mix(scenery.volumes);
    ++m_frameNumber;
    const std::span<const EyeView> eyes = device ? device->Eyes() : std::span<const EyeView>();
    if (!eyes.empty()) {
        FindHands();
    }
    // Each eye goes through all cameras: with two eyes and one camera, `onBeforeCamera` publishes
    // twice in a frame, and `lastFrame` ends up with the view of the second eye.
    for (const EyeView& each : eyes) {
        const Finally drawn([this] { eye.reset(); });
        eye = each;
        guard([this] { DrawPicture(); });
    }
    if (eyes.empty()) {
        guard([this] { DrawPicture(); });
    }
    many.clear();
    inSight.clear();
    hands.clear();
    TellWhatIsSeen();
}

void PictureModule::DrawPicture() {
    if (device) {
        // A shown size of 1280 x 720 at a scale of 0.5 gives 640 x 360. Fractions are cut off, and
        // the limit of 1 keeps a tiny scale from giving an empty image.
        const glm::vec2 size = glm::vec2(Size()) * PictureSettings::Current().RenderScale();
        device->BeginFrame(glm::max(glm::ivec2(size), 1), PictureSettings::Current().Samples());
    }
    DrawCameras();
    if (device) {
        device->Show();
    }
}

void PictureModule::DrawCameras() {
    ScratchList<Ref<Camera>> cameras;  // listeners may switch them
    cameras.assign(scenery.cameras.begin(), scenery.cameras.end());
    std::size_t drawn = 0;
    for (const Ref<Camera>& camera : cameras) {
        if (camera) {
            guard([&] { onBeforeCamera.Publish(camera); });
        }
        // Tested after publishing, as a listener may have ended the camera or switched it off or
        // on. A camera that is not in the copy has to wait for the next round.
        if (!camera || !camera->IsActiveAndEnabled()) {
            continue;
        }
        // Earlier views are reused. After three cameras in the last frame and two in this one, the
        // first two views are overwritten and the third is cut off below.
        lastFrame.resize(std::max(lastFrame.size(), drawn + 1));
        DrawnView& view = lastFrame[drawn++];
        view.camera = camera;
        view.passes.clear();
        guard([&] { m_painter->Draw(*camera, view); }, camera.Get());
    }
    lastFrame.resize(drawn);
}

void PictureModule::NoteSeen(Visual& visual) {
    // The stamp is written for visible visuals too, or they would count as lost. With a stamp of
    // 41 in frame 42, the first call gets 41 and may queue the visual; a second camera's call gets
    // 42 and does not.
    if (std::exchange(visual.m_seenInFrame, m_frameNumber) != m_frameNumber && !visual.IsVisible()) {
        m_comingIntoView.push_back(&visual);
    }
}

void PictureModule::TellWhatIsSeen() {
    for (const Ref<Visual>& visual : m_visible) {
        if (visual && visual->m_seenInFrame != m_frameNumber) {
            Guarded([&] { visual->SetVisible(false); });
        }
    }
    std::erase_if(m_visible, [](const Ref<Visual>& visual) { return !visual || !visual->IsVisible(); });
    for (const Ref<Visual>& visual : m_comingIntoView) {
        if (visual) {
            Guarded([&] { visual->SetVisible(true); });
        }
    }
    // Visuals that ended in the meantime may be among these; `erase_if` drops them in the next
    // frame.
    m_visible.insert(m_visible.end(), m_comingIntoView.begin(), m_comingIntoView.end());
    m_comingIntoView.clear();
}

}  // namespace Host
