// One player of a sound channel. All sounds of the game are played by these: at a fixed position, on a moving object,
// or fixed to the listener's head.
//
//     if (const auto player = SoundManager::Music()->GetPlayingOrNextFNSound3D("Neutral")) {
//         player->FNSoundFadeAisac().AISAC("Stem4Vol", 1, 2);
//     }
#pragma once

#include "sound/library/FNSPositionUtil.h"
#include "sound/library/channels/FNSoundFade.h"
#include "sound/library/channels/FNSoundFadeAisac.h"
#include "sound/library/channels/FNSoundPlayer.h"

#include <optional>

namespace Host {
class Transform;
}

namespace FNSound {

class FNSound3D final : public FNSoundPlayer {
    HOST_TYPE(FNSound3D, FNSoundPlayer)

public:
    using FNSoundPlayer::Init;

    /// Plays a cue at `pos`. Without it, the sound follows `fnsTransform`, or else the listener's head.
    void Play(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos,
              const Host::Ref<Host::Transform>& fnsTransform, float occlusion);

    /// Makes the sound follow an object; empty for the listener's head. An object within 0.2 m of the head counts as
    /// the head.
    void SetTransform(const Host::Ref<Host::Transform>& fnsTransform);

    /// Moves a sound that follows no object.
    void SetPos(const glm::vec3& pos);

    /// Whether the sound is at the listener's head because it was given neither a position nor an object.
    bool IsVirtual2D() const { return m_isVirtual2D; }

    /// Fades out over `fadeTimeSec` and stops. With a time of 0, the cue's release time is used.
    void FadeOut(float fadeTimeSec, FadeType fadeOutType);

    FNSoundFade& FnSoundFade() { return m_fade; }
    FNSound::FNSoundFadeAisac& FNSoundFadeAisac() { return m_aisac; }

    /// Called by its channel once per frame.
    void UpdatePlayer();

private:
    Host::Ref<Host::Transform> m_lastTransform;
    bool m_isVirtual2D = false;
    FNSPositionGenerator m_fnsPositionGenerator;
    FNSoundFade m_fade{*this};
    FNSound::FNSoundFadeAisac m_aisac{*this};
};

}  // namespace FNSound
