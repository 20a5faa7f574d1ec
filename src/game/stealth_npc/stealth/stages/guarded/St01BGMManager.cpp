/*
 * Decides for each call from the scene whether its piece may play, from the highest danger index
 * so far and two flags. All pieces start through `Play`, which also ends a delayed miss piece that
 * is still waiting.
 */
#include "game/stealth_npc/stealth/stages/guarded/St01BGMManager.h"

#include "host/frame/Waits.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/placed/FNSMusicSource.h"

namespace Fennic::Solvane::Stealth {

void St01BGMManager::Play(const Music& music) {
    // Done even if the source is not set, so a chosen but empty piece still calls off the waiting
    // one.
    m_calmingDown.Start();
    if (music) {
        music->PlaySound();
    }
}

void St01BGMManager::PlayVisibleSound() {
    if (IsCalm()) {
        Play(m_visibleSound);
    }
}

void St01BGMManager::PlayMissedSound() {
    if (IsCalm()) {
        CalmDownAsync().Forget();
    }
}

Host::Task<> St01BGMManager::CalmDownAsync() {
    if (m_missDelay > 0) {
        const auto run = m_calmingDown.Start(Lifetime());
        co_await Host::Delay(m_missDelay, run.Token());
        const auto music = FNSound::SoundManager::Music();
        // If the music was stopped during the delay, the miss piece must not start it again.
        if (!music || !music->CurrentFNSound3D() || !music->CurrentFNSound3D()->IsPlaying()) {
            co_return;
        }
    }
    Play(m_missSound);
}

void St01BGMManager::PlayNoticedSound() {
    if (IsCalm()) {
        m_playNoticedSound = true;
        Play(m_noticedSound);
    }
}

void St01BGMManager::PlayThrowSound() {
    if (IsCalm() && !m_playNoticedSound) {
        Play(m_throwSound);
    }
}

void St01BGMManager::PlayFirstLeverSound() {
    if (!m_playNoticedSound) {
        PlayNoticedSound();
    }
}

void St01BGMManager::PlaySecondLeverStartSound() {
    // `IsCalm` is tested before the exchange, so in danger the flag stays untouched.
    if (IsCalm() && !std::exchange(m_playSecondLeverStartSound, true)) {
        Play(m_secondLeverStartSound);
    }
}

void St01BGMManager::PlaySecondLeverCancelSound() {
    if (IsCalm() && std::exchange(m_playSecondLeverStartSound, false)) {
        Play(m_secondLeverCancelSound);
    }
}

void St01BGMManager::PlaySecondLeverEndSound(float progress) {
    if (progress >= 0.999f && IsCalm() && std::exchange(m_playSecondLeverStartSound, false)) {
        // Index 0 now counts as played: `IsCalm` turns false, and the next danger piece must have
        // index 1 or higher.
        m_lastPlayedDamageSound = 0;
        Play(m_secondLeverEndSound);
    }
}

void St01BGMManager::PlayDamageSound(int index) {
    // After index 1, another 1 or a 0 is ignored and 2 plays. The last index is never below -1, so
    // a negative one fails as well.
    if (index > m_lastPlayedDamageSound && index < std::ssize(m_damageSound)) {
        m_lastPlayedDamageSound = index;
        Play(m_damageSound[static_cast<std::size_t>(index)]);
    }
}

}  // namespace Fennic::Solvane::Stealth
