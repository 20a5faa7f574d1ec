/*
 * Passes what is asked of a channel on to its players, which Init creates on the objects of the
 * given sources. A cue is started by looking up its sheet with GetFNSoundAcb and handing the
 * result to PlayOn, which makes the chosen player the current one. OnFrame then updates the
 * players in each frame. Before Init the list is empty: the loops do nothing, and there is no
 * current player.
 */
#include "sound/library/channels/BaseSoundChannel.h"

#include "host/objects/SceneObject.h"
#include "host/sound/SoundSystem.h"
#include "sound/library/SoundManager.h"
#include "sound/library/data/FNSoundDataManager.h"

#include <algorithm>

namespace FNSound {

void BaseSoundChannel::Init(const std::vector<Host::Ref<FNSoundSource>>& fnSoundSources) {
    for (const auto& source : fnSoundSources) {
        const auto player = source->Self()->Add<FNSound3D>();
        // Count() is read before the player is added, so the numbers start at 0 and equal the
        // index for At().
        player->Init(source, Count());
        m_players.push_back(player);
    }
    // Without sources the current player stays as it was, since front() needs a list that is not
    // empty.
    if (!m_players.empty()) {
        m_currentFNSound3D = m_players.front();
    }
}

FNSoundAcb BaseSoundChannel::GetFNSoundAcb(const std::string& cueName) {
    const auto data = SoundManager::Data();
    const std::string sheet = data ? data->GetCueSheetName(cueName) : "";
    return {Host::SoundSystem::Running().FindSheet(sheet), sheet};
}

Host::Ref<FNSound3D> BaseSoundChannel::FindPlaying(std::string_view cueName) const {
    // If several players have the cue, the first in the list is returned.
    const auto found = std::ranges::find_if(m_players, [&](const auto& player) { return player->IsPlaying(cueName); });
    return found == m_players.end() ? nullptr : *found;
}

void BaseSoundChannel::PlayOn(const Host::Ref<FNSound3D>& player, const FNSoundAcb& acb, const std::string& cueName,
                              const std::optional<glm::vec3>& pos, const Host::Ref<Host::Transform>& fnsTransform,
                              float occlusion) {
    player->FnSoundFade().Reset();  // may play the cue that ends a white-out, which changes the current player
    SetCurrentFNSound3D(player);
    player->Play(acb, cueName, pos, fnsTransform, occlusion);
}

void BaseSoundChannel::StopAtOnce() {
    for (const auto& player : m_players) {
        // The player is stopped before its fade is dropped. A white-out stays marked as running,
        // and the next UpdateFade ends it because its player is silent.
        player->StopWithoutReleaseTime();
        player->FnSoundFade().Drop();
    }
}

void BaseSoundChannel::OnFrame() {
    for (const auto& player : m_players) {
        player->UpdatePlayer();
    }
}

void BaseSoundChannel::SetSpeedMultiplier(float speed) {
    for (const auto& player : m_players) {
        player->SetSpeedMultiplier(speed);
    }
}

void BaseSoundChannel::SetMinMaxDistance(float minDistance, float maxDistance) {
    for (const auto& player : m_players) {
        player->SetMinMaxDistance(minDistance, maxDistance);
    }
}

void BaseSoundChannel::SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance) {
    for (const auto& player : m_players) {
        player->SetSourceRadiusInteriorDistance(sourceRadius, interiorDistance);
    }
}

void BaseSoundChannel::Reset3DParametersAllPlayers() {
    for (const auto& player : m_players) {
        player->Reset3DParameters();
    }
}

}  // namespace FNSound
