#include "game/stealth_npc/stealth/senses/StealthSound.h"

#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"
#include "host/sound/SoundClip.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Stealth {

void StealthSound::PlaySound() {
    if (m_audioSource) {
        m_audioSource->PlayOnce(m_audioSource->Clip());
    }
    if (m_fnsSource) {
        m_fnsSource->PlaySound();
    }
}

void StealthSound::PlayListenable() {
    PlaySound();
    std::array<Host::Ref<Host::Collider>, 32> colliders;
    Host::Physics::OverlapSphere(Position(), m_audioHearRange, colliders, {m_hearLayerMask});
    for (const auto& collider : colliders) {
        if (!collider) {
            continue;
        }
        const auto body = collider->AttachedBody();
        if (const auto listener = (body ? body->Self() : collider->Self())->GetBelow<StealthSoundListener>()) {
            listener->RequestSoundListened(this);
        }
    }
}

float StealthSound::Volume() const {
    return m_fnsSource ? m_fnsSource->EndFadeValue : 0;
}

void StealthSound::SetVolume(float volume) {
    if (m_fnsSource) {
        m_fnsSource->EndFadeValue = volume;
    }
}

void StealthSound::OnCreated() {
    if (!m_fnsSource) {
        m_fnsSource = Self()->Get<FNSound::FNSSource>();
    }
    if (!m_audioSource) {
        m_audioSource = Self()->Get<Host::ClipSource>();
    }
}

void AnimationFootSoundReciever::EmitSoundFootstep() {
    if (IsSoundActive && m_soundFootstep) {
        m_soundFootstep->PlaySound();
    }
}

}  // namespace Fennic::Solvane::Stealth
