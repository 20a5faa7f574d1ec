/*
 * Splits each step in two: a callback of the update loop starts the emitters' jobs, and the
 * late-frame hook waits for them before it copies their results into one batch. The camera is
 * handed out once, at the start, because an emitter without one schedules nothing. `Living` leaves
 * destroyed emitters out of each pass.
 */
#include "effects/particles/ParticleEmittorManager.h"

#include "effects/instancing/UpdateLoops.h"
#include "effects/particles/ParticleEmittor.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/picture/Camera.h"
#include "host/picture/materials/Material.h"
#include "host/picture/meshes/Mesh.h"
#include "platform/VRPlatformManager.h"
#include "sound/game/VoiceVfx.h"

#include <ranges>

namespace Fennic {
namespace {

auto Living(const std::vector<Host::Ref<ParticleEmittor>>& emitters) {
    return emitters | std::views::filter([](const auto& emitter) { return static_cast<bool>(emitter); });
}

}  // namespace

void ParticleEmittorManager::OnEnabled() {
    m_scheduling = ParticleEmittorUpdateLoop::Register([this] { OnSchedule(); });
}

void ParticleEmittorManager::OnStarted() {
    const auto& rig = Platform::VRPlatformManager::Instance();
    const Host::Ref<Host::Camera> camera = rig ? rig->EyeCamera() : Host::Camera::Main();
    for (const auto& emitter : Living(m_Emittors)) {
        emitter->Setup(camera);
    }
}

void ParticleEmittorManager::OnSchedule() {
    // Read once for all emitters: `FollowVoice` stores the level that it reads, so a second call
    // in the same step would measure the change from that reading.
    const float level = m_useVoiceLevel ? FollowVoice() : 0;
    for (const auto& emitter : Living(m_Emittors)) {
        emitter->Schedule(m_CullingDegree, m_CullingDistance, m_IsNoCulling, level * m_VoiceLevelScale);
    }
}

/// Returns how much the bus's level has changed lately, where 1 is a full change in each sixtieth of a second.
float ParticleEmittorManager::FollowVoice() {
    const float raw = FNSound::VoiceVfx::GetBusLevel(m_VoiceBusName);
    // The limit grows with the frame: at the default 0.15 it is 0.15 for 1/60 s and 0.3 for 1/30
    // s, so the frame rate does not alter the result. A limit of 0 counts as no change.
    const float fullChange = m_MaxVoiceLevel * 60 * Host::Clock::FrameTime();
    const float change = fullChange > 0 ? std::abs(raw - m_PrevVoiceRawLevel) / fullChange : 0;
    m_PrevVoiceRawLevel = raw;
    m_PrevVoiceAdjustLevel = Host::Lerp(m_PrevVoiceAdjustLevel, change, Host::Clock::FrameShare(m_VoiceLevelCoeff));
    return m_PrevVoiceAdjustLevel;
}

void ParticleEmittorManager::OnLateFrame() {
    bool areAllReady = true;
    for (const auto& emitter : Living(m_Emittors)) {
        // `&=` does not short-circuit, so later emitters are still waited for after one has
        // returned false.
        areAllReady &= emitter->Complete();
    }
    if (areAllReady) {
        Draw();
    }
}

void ParticleEmittorManager::Draw() {
    m_batcher.Begin(m_Mesh, m_Material);
    for (const auto& emitter : Living(m_Emittors)) {
        m_batcher.Add(emitter->GetDrawCount(), [&](std::size_t from, std::size_t to, std::size_t length) {
            emitter->RetrieveMatrixList(from, m_batcher.Places(), to, length);
            emitter->RetrieveColorList(from, m_batcher.Colors(), to, length);
        });
    }
    m_batcher.Flush();
}

}  // namespace Fennic
