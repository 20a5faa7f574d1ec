/*
 * Ranks a fixed list of schools by distance from the player's head and keeps the sounds of the
 * nearest active ones playing. The list is filled once at the start, from the group or from the
 * whole scene. Each frame sorts it and then walks it from the near end, starting and stopping
 * sounds as schools cross the limit. `Playing` remembers what was started, so a sound is started
 * or stopped just when that changes.
 */
#include "effects/boids/BoidSoundSource.h"

#include "effects/boids/BoidSchool.h"
#include "host/base/SortByInsertion.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Boids {
namespace {

/// Plays the sound on an idle effect player. False when all of them are busy.
bool TryPlay(FNSound::FNSSource& sound) {
    if (const auto effects = FNSound::SoundManager::SE()) {
        const int playerId = effects->GetUsablePlayerId();
        // A negative id means that no player is free. The caller then leaves `Playing` false and
        // tries again next frame.
        if (playerId < 0) {
            return false;
        }
        sound.PlayerId = playerId;
    }
    sound.PlaySound();
    return true;
}

}  // namespace

Host::Ref<FNSound::FNSSource> BoidSoundSource::BoidSounds::Sound() const {
    return School ? School->SoundSource : nullptr;
}

void BoidSoundSource::OnStarted() {
    if (RuntimeApplyToScene) {
        AdoptSilentSchools();
    } else if (const auto group = Self()->Get<BoidGroup>()) {
        for (const Host::Ref<BoidSchool>& school : group->Boids()) {
            m_sortedBoids.push_back({school});
        }
    }
}

void BoidSoundSource::AdoptSilentSchools() {
    for (const Host::Ref<BoidSchool>& school : Host::SceneObject::FindAll<BoidSchool>(Host::Inactive::Include)) {
        if (school->SoundSource) {
            continue;
        }
        school->RequestAddBoidSound(m_soundTemplate);
        // The request can be refused, for instance through `DisableBoidSound`, so the source is
        // checked again before the school is listed.
        if (school->SoundSource) {
            m_sortedBoids.push_back({school});
        }
    }
}

void BoidSoundSource::OnFrame() {
    SortByDistance();
    int rank = 0;
    int starts = 0;
    for (BoidSounds& entry : m_sortedBoids) {
        const auto sound = entry.Sound();
        if (!sound) {
            continue;
        }
        // The rank rises just for active schools with a sound, so the others use up no place. With
        // `SoundMaxCount` 5, ranks 0 to 4 may sound and rank 5 must stop.
        const bool isNear = entry.School->IsActiveAndEnabled() && rank++ < SoundMaxCount;
        if (isNear && !entry.Playing && starts < MostStartsPerFrame && TryPlay(*sound)) {
            entry.Playing = true;
            ++starts;
        } else if (!isNear && entry.Playing) {
            entry.Playing = false;
            sound->StopSound();
        }
    }
}

void BoidSoundSource::SortByDistance() {
    // Without a head position the list keeps its last order.
    if (!Platform::VRPlatformManager::HasInstance()) {
        return;
    }
    const glm::vec3 head = Platform::VRPlatformManager::Instance()->HeadObject()->Place()->Position();
    for (BoidSounds& entry : m_sortedBoids) {
        // A destroyed school counts as far away, which moves it towards the end of the list.
        entry.Distance = glm::distance(head, entry.School ? entry.School->Center() : BoidSchool::NoCenter);
    }
    Host::SortByInsertion(m_sortedBoids, &BoidSounds::Distance);
}

}  // namespace Fennic::Solvane::Boids
