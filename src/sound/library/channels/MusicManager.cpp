/*
 * Plays music by moving from player to player: a new piece goes to the one after the current
 * player, and whatever else plays fades out. StartFade first looks for a player that already has
 * the piece and only changes its fade; otherwise PlayCore starts it and the fade begins from
 * silence. A start time or first block has to be set before the request, since it is stored on the
 * players until a start uses it. For interactive pieces, SetBlockIndex remembers the requested
 * block in m_nextBlockIndex, and SeqCallback later compares the tags of the music with it.
 */
#include "sound/library/channels/MusicManager.h"

#include "host/base/Scratch.h"
#include "host/frame/Finally.h"
#include "host/objects/Transform.h"
#include "sound/library/SoundManager.h"
#include "sound/library/data/FNSoundDataManager.h"

#include <algorithm>
#include <charconv>
#include <ranges>

namespace FNSound {
namespace {

/// Without empty parts.
Host::ScratchList<std::string_view> Split(std::string_view text, char separator) {
    // The parts are views into the text, so they are valid only as long as the text is.
    // "@0-Calm@@1-Rise" split at '@' gives "0-Calm" and "1-Rise".
    Host::ScratchList<std::string_view> parts;
    for (const auto part : std::views::split(text, separator)) {
        if (!part.empty()) {
            parts.emplace_back(part.begin(), part.end());
        }
    }
    return parts;
}

/// Leading zeros do not count. None for a text that is no number.
std::optional<int> NumberIn(std::string_view text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be used up: "12" gives 12, while "12a", an empty text and a number too
    // large for an int give none.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

// ---- Playing ----

void MusicManager::StartFade(const std::string& cueName, const std::optional<glm::vec3>& pos,
                             const Host::Ref<Host::Transform>& fnsTransform, float fadeTimeSec, FadeType fadeType,
                             float endFadeValue, bool retrigger, float occlusion) {
    // Has to come before the search. Otherwise the piece that is fading out would be found and
    // treated as playing, and would not be started again.
    EndIfItBeginsAnew(cueName, fadeTimeSec);
    if (const auto playing = GetFirstPlayingFNSound3d(cueName)) {
        SetStartTime(0);  // it was meant for this request
        SetCurrentFNSound3D(playing);
        playing->FnSoundFade().FadeStart(endFadeValue, fadeTimeSec, fadeType);
        StopOtherMusic(playing);
    } else if (!cueName.empty() && retrigger && PlayCore({}, cueName, pos, fnsTransform, occlusion)) {
        // PlayCore starts at full volume, so the last argument makes the fade begin at 0.
        CurrentFNSound3D()->FnSoundFade().FadeStart(endFadeValue, fadeTimeSec, fadeType, 0);
    }
}

bool MusicManager::WouldBeginAnew(const std::string& cueName, float fadeTimeSec) const {
    const auto playing = GetFirstPlayingFNSound3d(cueName);
    // Only a negative time counts. With 0 or more, StartFade turns the running fade round on the
    // same player.
    return playing && fadeTimeSec < 0 && playing->FnSoundFade().IsFadingOut();
}

void MusicManager::EndIfItBeginsAnew(const std::string& cueName, float fadeTimeSec) {
    if (WouldBeginAnew(cueName, fadeTimeSec)) {
        GetFirstPlayingFNSound3d(cueName)->FnSoundFade().Complete();
    }
}

bool MusicManager::PlayCore(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos,
                            const Host::Ref<Host::Transform>& fnsTransform, float occlusion) {
    // Runs on each way out, after PlayOn has used the start time. A refused request therefore
    // leaves no start time behind for the next piece.
    const Host::Finally forgetStartTime([this] { SetStartTime(0); });
    // A piece that is still fading out also counts as playing here, which is why StartFade calls
    // EndIfItBeginsAnew first.
    if (!m_useMusicPlayback || IsPlaying(cueName)) {
        return false;
    }
    // A sheet given by the caller takes precedence over the lookup by cue name.
    const FNSoundAcb sheet = acb ? acb : GetFNSoundAcb(cueName);
    const auto player = sheet ? NextPlayer() : nullptr;
    if (!player) {
        return false;
    }
    // Comes after all checks, so a request that fails leaves the old music alone, and before
    // PlayOn, so the new piece is not faded out with the rest.
    StopOtherMusic(nullptr);
    PlayOn(player, sheet, cueName, pos, fnsTransform, occlusion);  // cuts what still fades out there
    return true;
}

void MusicManager::Stop(float fadeTimeSec, FadeType fadeOutType) {
    if (const auto& player = CurrentFNSound3D()) {
        player->FnSoundFade().FadeStart(0, fadeTimeSec, fadeOutType);
    }
}

/// What fades already gets no more time than it had left: a fade-out keeps its end, a fade-in turns round.
void MusicManager::StopOtherMusic(const Host::Ref<FNSound3D>& skipFNSound3D) {
    for (const auto& player : FNSound3DList()) {
        if (player == skipFNSound3D || !player->IsPlaying()) {
            continue;
        }
        FNSoundFade& fade = player->FnSoundFade();
        if (fade.IsFading()) {
            // A fade-in with 0.4 seconds left goes down to 0 in 0.4 seconds. A fade-out of 3
            // seconds that has run for 2 still ends after 1 more, however often this is called.
            fade.FadeStart(0, fade.RemainingTime(), fade.Type());
        } else {
            fade.FadeStart(0, 1, FadeType::Volume);
        }
    }
}

void MusicManager::Pause(bool sw) {
    for (const auto& player : FNSound3DList()) {
        player->Pause(sw);
    }
}

void MusicManager::SetStartTime(float startTimeMs) {
    // Set on all players, because the one that takes the next piece follows from which is current
    // at that time.
    for (const auto& player : FNSound3DList()) {
        player->SetStartTime(startTimeMs);
    }
}

// ---- What plays ----

Host::Ref<FNSound3D> MusicManager::NextPlayer() const {
    // Goes round in a circle: with 3 players, number 2 is followed by (2 + 1) % 3 = 0. A single
    // player follows itself.
    return Count() == 0 ? nullptr : At((CurrentFNSound3D()->PlayerId() + 1) % Count());
}

Host::Ref<FNSound3D> MusicManager::GetFirstPlayingFNSound3d(const std::string& cueName) const {
    if (!cueName.empty()) {
        return FindPlaying(cueName);
    }
    if (const auto& current = CurrentFNSound3D(); current && current->IsPlaying()) {
        return current;  // others may still be fading out
    }
    const auto found = std::ranges::find_if(FNSound3DList(), [](const auto& player) { return player->IsPlaying(); });
    return found == FNSound3DList().end() ? nullptr : *found;
}

Host::Ref<FNSound3D> MusicManager::GetPlayingOrNextFNSound3D(const std::string& cueName) const {
    const auto playing = GetFirstPlayingFNSound3d(cueName);
    return playing ? playing : NextPlayer();
}

const ADXAcbData::CueData* MusicManager::GetCurrentCueData() const {
    const auto& player = CurrentFNSound3D();
    return player ? SoundManager::GetCueData(SoundDataType::BGM, player->GetCueName()) : nullptr;
}

float MusicManager::GetTime(const std::string& cueName) const {
    const auto player = FindPlaying(cueName);
    return player ? player->GetTime() : 0;
}

std::optional<BeatSyncInfo> MusicManager::PlayingBeat() const {
    const auto& player = CurrentFNSound3D();
    // The beat is copied, so later updates inside the player do not change what the caller holds.
    return player && player->IsPlaying() ? std::optional(player->GetBeatSyncInfo()) : std::nullopt;
}

// ---- Interactive music ----

void MusicManager::SetBlockIndex(const std::string& cueName, int blockIndex) {
    m_nextBlockIndex = blockIndex;
    if (const auto playing = GetFirstPlayingFNSound3d(cueName)) {
        // The piece is already in that block. If it is in block 2 and 3 was requested before, a
        // request for 2 becomes -1 and so withdraws the 3.
        if (playing->GetCueName() == cueName && playing->GetCurrentBlockIndex() == blockIndex) {
            m_nextBlockIndex = -1;
        }
        playing->SetNextBlockIndex(m_nextBlockIndex);
    } else if (const auto next = NextPlayer()) {
        // This is the player PlayCore will choose, provided the current player does not change in
        // between.
        next->SetFirstBlockIndex(blockIndex);
    }
}

void MusicManager::SeqCallback(const std::string& v) {
    for (const std::string_view piece : Split(v, '@')) {
        const auto parts = Split(piece, '-');
        // With block 1 requested, "0-Calm@1-Rise" skips "0-Calm" and selects "Rise". A piece
        // without a label or a valid number is passed over. As '-' separates, no number here is
        // negative, so nothing matches while the request is -1.
        if (parts.size() >= 2 && NumberIn(parts[0]) == m_nextBlockIndex) {
            CurrentFNSound3D()->SetSelectorLabel("Seni", std::string(parts[1]));
        }
    }
}

// ---- Of the current player only ----

void MusicManager::SetMinMaxDistance(float minDistance, float maxDistance) {
    if (const auto& player = CurrentFNSound3D()) {
        // Earlier pieces that are still fading out on other players keep their distances.
        player->SetMinMaxDistance(minDistance, maxDistance);
    }
}

void MusicManager::SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance) {
    if (const auto& player = CurrentFNSound3D()) {
        player->SetSourceRadiusInteriorDistance(sourceRadius, interiorDistance);
    }
}

void MusicManager::Reset3DParametersAllPlayers() {
    if (const auto& player = CurrentFNSound3D()) {
        player->Reset3DParameters();
    }
}

}  // namespace FNSound
