// One player of a channel, which every request for a sound ends in. It decides where the sound is heard: at a place, on
// something that moves, or locked to the listener's head.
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

    /// At `pos`, else on `fnsTransform`, which it follows, else on the head. A start time that was set counts for it.
    void Play(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos,
              const Host::Ref<Host::Transform>& fnsTransform, float occlusion);

    /// Follows something else from here on; empty for the head. Whatever is as near as the head is taken for it.
    void SetTransform(const Host::Ref<Host::Transform>& fnsTransform);

    /// For a sound that follows nothing.
    void SetPos(const glm::vec3& pos);

    /// Does it sound on the head for want of a place?
    bool IsVirtual2D() const { return m_isVirtual2D; }

    /// Stops; with the cue's release time when there is none of its own.
    void FadeOut(float fadeTimeSec, FadeType fadeOutType);

    FNSoundFade& FnSoundFade() { return m_fade; }
    FNSound::FNSoundFadeAisac& FNSoundFadeAisac() { return m_aisac; }

    /// The step of each frame, for its channel.
    void UpdatePlayer();

private:
    Host::Ref<Host::Transform> m_lastTransform;
    bool m_isVirtual2D = false;
    FNSPositionGenerator m_fnsPositionGenerator;
    FNSoundFade m_fade{*this};
    FNSound::FNSoundFadeAisac m_aisac{*this};
};

}  // namespace FNSound
