// Drives a fixed list of emitters, and draws all their particles with one mesh and one material:
//
//     { "$type": "ParticleEmittorManager", "m_Mesh": "Street/Spark", "m_Material": "Street/SparkGlow",
//       "m_Emittors": ["#sparks"], "m_useVoiceLevel": true, "m_VoiceBusName": "VOICE_Head" }
//
// The material's shader gets each particle's colour and fade as "_BaseColor". While one of the emitters is disabled,
// none of them is drawn.
#pragma once

#include "effects/instancing/InstanceBatcher.h"
#include "host/objects/Component.h"

#include <string>
#include <vector>

namespace Fennic {

class ParticleEmittor;

class ParticleEmittorManager final : public Host::Component {
    HOST_TYPE(ParticleEmittorManager, Host::Component, HOST_FIELD(m_Mesh), HOST_FIELD(m_Material),
              HOST_FIELD(m_CullingDegree), HOST_FIELD(m_CullingDistance), HOST_FIELD(m_IsNoCulling),
              HOST_FIELD(m_Emittors), HOST_FIELD(m_VoiceBusName), HOST_FIELD(m_MaxVoiceLevel),
              HOST_FIELD(m_VoiceLevelCoeff), HOST_FIELD(m_VoiceLevelScale), HOST_FIELD(m_useVoiceLevel))

public:
    /// The emitters that it updates. The entry of a destroyed emitter is empty, and is skipped.
    const std::vector<Host::Ref<ParticleEmittor>>& Emitters() const { return m_Emittors; }

private:
    void OnEnabled() override;
    void OnStarted() override;
    void OnLateFrame() override;
    void OnDisabled() override { m_scheduling.End(); }

    void OnSchedule();
    float FollowVoice();
    void Draw();

    Host::Ref<Host::Mesh> m_Mesh;
    Host::Ref<Host::Material> m_Material;
    std::vector<Host::Ref<ParticleEmittor>> m_Emittors;

    // The view test; see `CullingContext`. Particles fade out over the last tenth of the distance.
    float m_CullingDegree = 23;
    float m_CullingDistance = 100;
    bool m_IsNoCulling = false;

    // Particles brighten with the change of a sound bus's level, so speech lights them up and a steady tone does not.
    bool m_useVoiceLevel = false;
    std::string m_VoiceBusName = "Zodurivivi";
    float m_MaxVoiceLevel = 0.15f;   // the change in a sixtieth of a second that counts as full; at 0 nothing brightens
    float m_VoiceLevelCoeff = 0.5f;  // how much of a new change counts in that time, from 0 to 1
    float m_VoiceLevelScale = 2;     // the brightness that a full change adds

    float m_PrevVoiceRawLevel = 0;
    float m_PrevVoiceAdjustLevel = 0;
    InstanceBatcher m_batcher;
    Host::Subscription m_scheduling;
};

}  // namespace Fennic
