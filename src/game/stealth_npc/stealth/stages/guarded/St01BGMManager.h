// Chooses the music of a guarded stage. The scene's events call it. Once a piece for danger has played, calm situations
// no longer change the music, and only pieces for greater danger follow. A source that is not set is skipped.
#pragma once

#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace FNSound {
class FNSMusicSource;
}

namespace Fennic::Solvane::Stealth {

class St01BGMManager final : public Host::Component {
    HOST_TYPE(St01BGMManager, Host::Component, HOST_FIELD(m_damageSound), HOST_FIELD(m_standSound),
              HOST_FIELD(m_sitSound), HOST_FIELD(m_visibleSound), HOST_FIELD(m_missSound), HOST_FIELD(m_missDelay),
              HOST_FIELD(m_noticedSound), HOST_FIELD(m_throwSound), HOST_FIELD(m_successSound), HOST_FIELD(m_deadSound),
              HOST_FIELD(m_secondLeverStartSound), HOST_FIELD(m_secondLeverCancelSound),
              HOST_FIELD(m_secondLeverEndSound), HOST_OPERATION(PlayStandSound), HOST_OPERATION(PlaySitSound),
              HOST_OPERATION(PlaySuccessSound), HOST_OPERATION(PlayDeadSound), HOST_OPERATION(PlayVisibleSound),
              HOST_OPERATION(PlayMissedSound), HOST_OPERATION(PlayNoticedSound), HOST_OPERATION(PlayThrowSound),
              HOST_OPERATION(PlayFirstLeverSound), HOST_OPERATION(PlaySecondLeverStartSound),
              HOST_OPERATION(PlaySecondLeverCancelSound), HOST_OPERATION(PlaySecondLeverEndSound),
              HOST_OPERATION(PlayDamageSound), HOST_OPERATION(PlayExitSound))

public:
    // ---- These always play ----

    void PlayStandSound() { Play(m_standSound); }
    void PlaySitSound() { Play(m_sitSound); }
    void PlaySuccessSound() { Play(m_successSound); }
    void PlayDeadSound() { Play(m_deadSound); }

    // ---- These play only before any danger ----

    void PlayVisibleSound();

    /// Plays its piece after `m_missDelay`, unless another one is chosen or the music is stopped meanwhile.
    void PlayMissedSound();
    void PlayNoticedSound();

    /// Both play only if the noticed music has not played yet. The first lever then plays that very piece.
    void PlayThrowSound();
    void PlayFirstLeverSound();

    /// The second lever's music runs from its start to its cancel, or to its end at a progress of 0.999. That end
    /// counts as the first piece of danger.
    void PlaySecondLeverStartSound();
    void PlaySecondLeverCancelSound();
    void PlaySecondLeverEndSound(float progress);

    // ---- Danger ----

    /// Plays the piece at this index, if there is one and it lies above all that have played.
    void PlayDamageSound(int index);
    void PlayExitSound() { PlayDamageSound(2); }

private:
    using Music = Host::Ref<FNSound::FNSMusicSource>;

    void Play(const Music& music);
    Host::Task<> CalmDownAsync();
    bool IsCalm() const { return m_lastPlayedDamageSound < 0; }

    std::vector<Music> m_damageSound;  // the pieces for danger, from the least to the greatest
    Music m_standSound;
    Music m_sitSound;
    Music m_visibleSound;
    Music m_missSound;
    float m_missDelay = 0;  // seconds; with some, a short look does not change the music twice
    Music m_noticedSound;
    Music m_throwSound;
    Music m_successSound;
    Music m_deadSound;
    Music m_secondLeverStartSound;
    Music m_secondLeverCancelSound;
    Music m_secondLeverEndSound;

    Host::RunSlot m_calmingDown;
    int m_lastPlayedDamageSound = -1;
    bool m_playNoticedSound = false;           // whether that piece has played
    bool m_playSecondLeverStartSound = false;  // whether that piece is playing
};

}  // namespace Fennic::Solvane::Stealth
