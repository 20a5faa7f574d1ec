#include "host/picture/PictureModule.h"

#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/picture/Camera.h"
#include "host/picture/CameraPainter.h"
#include "host/picture/Material.h"
#include "host/picture/PictureLoaders.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/Visual.h"

namespace Host {

Scenery& Scenery::Running() {
    return PictureModule::Running().scenery;
}

PictureModule::PictureModule(std::unique_ptr<DrawDevice> device_)
    : device(std::move(device_)),
      finalMaterial(std::make_shared<Material>(Shader::Find("Final"))),
      m_simulating(FrameLoop::Current().Add(FrameSlot::BeforeRender, [this] { Simulate(); })),
      m_drawing(FrameLoop::Current().Add(FrameSlot::Render, [this] { DrawFrame(); })) {
    finalMaterial->SetObjectName("Final");
    RegisterPictureLoaders();
}

PictureModule::~PictureModule() = default;

glm::ivec2 PictureModule::Size() const {
    return device ? device->ShownSize() : glm::ivec2(1280, 720);
}

void PictureModule::Simulate() {
    for (Simulated* const each : scenery.simulated) {
        each->Advance(Clock::FrameTime());
    }
}

void PictureModule::DrawFrame() {
    onBeforeFrame.Publish();
    effects.Mix(scenery.volumes);
    if (device) {
        const glm::vec2 size = glm::vec2(Size()) * PictureSettings::Current().RenderScale();
        device->BeginFrame(glm::max(glm::ivec2(size), 1), PictureSettings::Current().Samples());
    }

    lastFrame.clear();
    std::vector<Ref<Visual>> seen;
    const std::vector<Ref<Camera>> cameras(scenery.cameras.begin(), scenery.cameras.end());
    for (const Ref<Camera>& camera : cameras) {
        if (camera) {
            onBeforeCamera.Publish(camera);
        }
        if (camera && camera->IsActiveAndEnabled()) {
            CameraPainter painter(*this, *camera, lastFrame.emplace_back(camera));
            painter.Draw();
            seen.insert(seen.end(), painter.Seen().begin(), painter.Seen().end());
        }
    }
    many.clear();
    TellWhatIsSeen(std::move(seen));
    if (device) {
        device->Show();
    }
}

void PictureModule::TellWhatIsSeen(std::vector<Ref<Visual>> seen) {
    std::swap(m_seen, seen);
    ++m_frameNumber;
    for (const Ref<Visual>& visual : m_seen) {
        visual->m_seenInFrame = m_frameNumber;
    }
    for (const Ref<Visual>& visual : std::exchange(seen, {})) {
        if (visual && visual->m_seenInFrame != m_frameNumber) {
            visual->SetVisible(false);
        }
    }
    for (const Ref<Visual>& visual : std::vector(m_seen)) {
        if (visual) {
            visual->SetVisible(true);
        }
    }
}

}  // namespace Host
