// Noises, and the listeners that hear them. A noise reaches every listener within its range, also through walls:
//
//     m_clatter->PlayListenable();
//     m_ears->OnSoundListenedAsObservable().Subscribe([this](const auto& noise) { GoTo(noise->Position()); });
//
// A listener needs a collider on the noise's `m_hearLayerMask`, and hears it once for each collider.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Layers.h"
#include "host/objects/Transform.h"

namespace Host {
class ClipSource;
}

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane::Stealth {

class StealthSound final : public Host::Component {
    HOST_TYPE(StealthSound, Host::Component, HOST_FIELD(m_fnsSource), HOST_FIELD(m_audioSource),
              HOST_FIELD(m_audioHearRange), HOST_FIELD(m_ignoreOnAttack), HOST_FIELD(m_hearLayerMask),
              HOST_OPERATION(PlaySound), HOST_OPERATION(PlayListenable))

public:
    /// Plays the sound for the player only.
    void PlaySound();

    /// Plays the sound, and informs all listeners in range. At most 32 colliders are examined.
    void PlayListenable();

    glm::vec3 Position() const { return Place()->Position(); }

    /// Whether a guard who attacks or is distracted takes no notice of it.
    bool IgnoreOnAttack() const { return m_ignoreOnAttack; }

    /// The distance in metres within which listeners hear it.
    float AudioHearRange() const { return m_audioHearRange; }
    void SetAudioHearRange(float range) { m_audioHearRange = range; }

    /// The volume of the `FNSSource`, from 0 to 1. Without one it is 0 and cannot be set.
    float Volume() const;
    void SetVolume(float volume);

private:
    void OnCreated() override;

    // Either may be missing. One that is not set is taken from the same object.
    Host::Ref<FNSound::FNSSource> m_fnsSource;
    Host::Ref<Host::ClipSource> m_audioSource;

    float m_audioHearRange = 5;
    bool m_ignoreOnAttack = false;
    Host::LayerMask m_hearLayerMask{0};
};

/// Goes on the object of a collider or of its body, or below it.
class StealthSoundListener final : public Host::Component {
    HOST_TYPE(StealthSoundListener, Host::Component)

public:
    void RequestSoundListened(const Host::Ref<StealthSound>& source) { m_subjectListened.Publish(source); }
    Host::Observable<Host::Ref<StealthSound>> OnSoundListenedAsObservable() const { return m_subjectListened; }

private:
    Host::Subject<Host::Ref<StealthSound>> m_subjectListened;
};

/// Plays the steps of a guard, which other guards do not hear. His walking clip calls it.
class AnimationFootSoundReciever final : public Host::Component {
    HOST_TYPE(AnimationFootSoundReciever, Host::Component, HOST_FIELD(m_soundFootstep), HOST_FIELD(IsSoundActive),
              HOST_OPERATION(EmitSoundFootstep), HOST_OPERATION(SetIsSoundActive))

public:
    void EmitSoundFootstep();
    void SetIsSoundActive(bool isActive) { IsSoundActive = isActive; }

    bool IsSoundActive = true;

private:
    Host::Ref<StealthSound> m_soundFootstep;  // optional
};

}  // namespace Fennic::Solvane::Stealth
