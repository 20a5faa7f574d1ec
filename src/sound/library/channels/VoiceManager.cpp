/*
 * Keeps the map from characters to players, and plays, moves and stops lines through it. PlayCore
 * and SetStartTime get their player from FindOrMakePlayerOf, which assigns one where needed; the
 * other calls for a single character use PlayerOf and do nothing if it has none. An entry ends
 * with a stop, or when FindOrMakePlayerOf finds its player idle while serving another character. A
 * free player is picked after that cleanup, so no two characters share one.
 */
#include "sound/library/channels/VoiceManager.h"

#include "sound/library/SoundManager.h"
#include "sound/library/data/FNSoundDataManager.h"

#include <algorithm>

namespace FNSound {

// The player is sought last, because the search can cut off other lines: a switched-off channel or
// a cue without a sheet must not cause that.
bool VoiceManager::PlayCore(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos,
                            const Host::Ref<Host::Transform>& fnsTransform, int characterId, float occlusion) {
    const std::string spoken = CheckVoice(cueName);
    const FNSoundAcb sheet = acb ? acb : GetFNSoundAcb(spoken);
    const auto player = m_useVoicePlayback && sheet ? FindOrMakePlayerOf(characterId) : nullptr;
    if (!player) {
        if (const auto own = PlayerOf(characterId)) {
            own->SetStartTime(0);  // it was meant for this line
        }
        return false;
    }
    player->Play(sheet, spoken, pos, fnsTransform, occlusion);
    return true;
}

std::string VoiceManager::CheckVoice(const std::string& cueName) const {
    constexpr const char* DummyVoiceCueName = "dummy";
    const auto data = SoundManager::Data();
    return data && data->GetCueSheetName(cueName).empty() ? DummyVoiceCueName : cueName;
}

// This can take a player before there is a line. Call it right before PlayCore for the same
// character, since another character's request releases a player that is still idle.
void VoiceManager::SetStartTime(std::int64_t startTimeMs, int characterId) {
    if (const auto player = FindOrMakePlayerOf(characterId)) {
        player->SetStartTime(static_cast<float>(startTimeMs));
    }
}

// ---- Those who speak ----

Host::Ref<FNSound3D> VoiceManager::PlayerOf(int characterId) const {
    const auto found = m_playerIds.find(characterId);
    return found == m_playerIds.end() ? nullptr : At(found->second);
}

Host::Ref<FNSound3D> VoiceManager::FindOrMakePlayerOf(int characterId) {
    const auto own = PlayerOf(characterId);
    std::erase_if(m_playerIds,
                  [&](const auto& each) { return At(each.second) != own && !At(each.second)->IsPlaying(); });
    if (own || Count() == 0) {
        return own;
    }
    // Without this check the loop below would not end when all players are busy. The stop empties
    // the map too, so the current index can be given out again.
    if (std::ranges::all_of(FNSound3DList(), [](const auto& player) { return player->IsPlaying(); })) {
        StopWithoutReleaseTime(true);
    } else {
        // Goes round from the player after the last one: with 4 players and index 3, (3 + 1) % 4
        // tries 0 first.
        do {
            m_lastPlay3DNo = (m_lastPlay3DNo + 1) % Count();
        } while (At(m_lastPlay3DNo)->IsPlaying());
    }
    m_playerIds[characterId] = m_lastPlay3DNo;
    return At(m_lastPlay3DNo);
}

bool VoiceManager::IsPlaying(int characterId) const {
    if (characterId == 0 || characterId == -1) {
        return std::ranges::any_of(FNSound3DList(), [](const auto& player) { return player->IsPlaying(); });
    }
    const auto player = PlayerOf(characterId);
    return player && player->IsPlaying();
}

void VoiceManager::SetPos(const glm::vec3& pos, int characterId) {
    if (const auto player = PlayerOf(characterId)) {
        player->SetPos(pos);
    }
}

void VoiceManager::Stop() {
    StopWithoutReleaseTime(false);
}

void VoiceManager::Stop(int characterId) {
    if (const auto player = PlayerOf(characterId)) {
        player->StopPlayback();
        m_playerIds.erase(characterId);
    }
}

void VoiceManager::StopWithoutReleaseTime(bool forceWithoutRelease) {
    for (const auto& player : FNSound3DList()) {
        if (forceWithoutRelease) {
            player->StopWithoutReleaseTime();
        } else {
            player->StopPlayback();
        }
    }
    m_playerIds.clear();
}

// The argument's type picks the overload: true stops everybody, 1 stops character 1.
void VoiceManager::StopWithoutReleaseTime(int characterId) {
    if (const auto player = PlayerOf(characterId)) {
        player->StopWithoutReleaseTime();
        m_playerIds.erase(characterId);
    }
}

}  // namespace FNSound
