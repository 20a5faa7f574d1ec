/*
 * Plays sound effects on a set of players chosen by id. GetNextFnSound3D turns an id into a
 * player: two special ids have a player of their own at the end of the list, ids from 0 wrap round
 * the dynamic players, and PLAYER_ID_DYNAMIC takes a free one in turn. StartFade either changes
 * the fade of a sound that already plays, if the request is monophonic, or starts it through
 * PlayCore. The functions for places around the head work out a point from the listener and hand
 * it to StartFade. Choosing a dynamic player advances a counter, so even a lookup with that id has
 * an effect.
 */
#include "sound/library/channels/SEManager.h"

#include "host/objects/Transform.h"
#include "sound/library/FNSoundListener.h"
#include "sound/library/SoundManager.h"
#include "sound/library/SoundTracking.h"
#include "sound/library/data/FNSoundDataManager.h"

namespace FNSound {
namespace {

/// A place seen from the head, in turns a little to the right and to the left. None without a listener.
std::optional<glm::vec3> PlaceAroundHead(glm::vec3 offset, FNSPositionGenerator& sides) {
    constexpr float Width = 0.15f;
    const auto listener = FNSoundListener::CurrentListener();
    if (!listener) {
        return std::nullopt;
    }
    // Replaces the x of the caller, so only y and z of the offset count.
    offset.x = sides.GetAlternateFluctuationPos(Width);
    // The offset is turned with the listener before the position is added; the other way round,
    // the position itself would be turned too.
    return listener->Place()->Position() + FNSPositionUtil::RotationCurrentListenerY(offset);
}

bool IsPlaying(const FNSound3D& player) {
    return player.IsPlaying();
}

}  // namespace

// ---- Playing ----

bool SEManager::PlayCore(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos,
                         const Host::Ref<Host::Transform>& fnsTransform, int playerId, float occlusion) {
    const FNSoundAcb sheet = acb ? acb : GetFNSoundAcb(cueName);
    // The player is chosen last, so a request that cannot play does not use up a turn of the
    // dynamic players.
    const auto player = m_useSePlayback && sheet ? GetNextFnSound3D(playerId) : nullptr;
    if (!player) {
        // Otherwise the start time would shift the next sound on this player.
        ForgetStartTime(playerId);
        return false;
    }
    PlayOn(player, sheet, cueName, pos, fnsTransform, occlusion);
    return true;
}

bool SEManager::StartFade(const std::string& cueName, const std::optional<glm::vec3>& pos,
                          const Host::Ref<Host::Transform>& fnsTransform, int playerId, float fadeTimeSec,
                          FadeType fadeType, float endFadeValue, bool retrigger, float occlusion, bool monophonic) {
    // Without monophonic the search is skipped, and the sound starts once more even if it is
    // already playing.
    if (const auto playing = monophonic ? FindToFade(cueName, playerId, fadeTimeSec) : nullptr) {
        playing->SetStartTime(0);  // it was meant for this request
        playing->FnSoundFade().FadeStart(endFadeValue, fadeTimeSec, fadeType);
        // A negative occlusion leaves the current value as it is.
        if (occlusion >= 0) {
            playing->SetOcclusion(occlusion);
        }
        if (fnsTransform) {
            playing->SetTransform(fnsTransform);
        }
        return true;
    }
    if (cueName.empty() || !retrigger) {
        ForgetStartTime(playerId);
        return false;
    }
    if (!PlayCore({}, cueName, pos, fnsTransform, playerId, occlusion)) {
        return false;
    }
    // A one-shot shorter than its fade would end before reaching its volume, so it plays without
    // one. The request still counts as successful.
    if (CanFade(cueName, fadeTimeSec)) {
        const auto player = CurrentFNSound3D();
        player->FnSoundFade().FadeStart(endFadeValue, fadeTimeSec, fadeType, 0);
    }
    return true;
}

bool SEManager::CanFade(const std::string& cueName, float fadeTimeSec) const {
    const auto data = SoundManager::Data();
    const auto* const cue = data ? data->Find(cueName) : nullptr;
    // A loop has no end to run into. For others, a cue of 1500 ms allows a fade of 1 second but
    // not one of 2. A cue missing from the table never fades in.
    return cue && (cue->isLoop || static_cast<float>(cue->LengthMs) * 0.001f >= fadeTimeSec);
}

bool SEManager::PlayUp3DPos(const std::string& cueName, int playerId, float fadeTimeSec, FadeType fadeType,
                            float endFadeValue, bool retrigger, float occlusion) {
    // The point is worked out once, and no transform is passed along with it. Without a listener
    // nothing is played.
    const auto pos = PlaceAroundHead({0, 0.9f, 3}, m_sides);
    return pos &&
           StartFade(cueName, pos, {}, playerId, fadeTimeSec, fadeType, endFadeValue, retrigger, occlusion, false);
}

bool SEManager::PlayAmbient3DPos(const std::string& cueName, int playerId, float fadeTimeSec, FadeType fadeType,
                                 float endFadeValue, bool retrigger, float occlusion) {
    // Shares m_sides with PlayUp3DPos, so sounds of both kinds take turns between right and left.
    const auto pos = PlaceAroundHead({0, -0.5f, -5}, m_sides);
    return pos &&
           StartFade(cueName, pos, {}, playerId, fadeTimeSec, fadeType, endFadeValue, retrigger, occlusion, false);
}

bool SEManager::PlayFoot3DPos(const std::string& cueName, int playerId, float fadeTimeSec, FadeType fadeType,
                              float endFadeValue, bool retrigger, float occlusion) {
    constexpr float Stride = 0.15f;  // seconds: the foot is behind the head
    const auto tracking = SoundManager::Tracking();
    // Steps have a generator of their own, so other sounds between two steps do not upset the
    // change of feet.
    auto pos = PlaceAroundHead({0, -1.5f, 0}, m_feet);
    if (pos && tracking) {
        *pos -= Stride * tracking->HeadVelocity();
    }
    return pos &&
           StartFade(cueName, pos, {}, playerId, fadeTimeSec, fadeType, endFadeValue, retrigger, occlusion, false);
}

// ---- Players ----

Host::Ref<FNSound3D> SEManager::GetNextFnSound3D(int playerId) {
    // Also keeps the modulo below from dividing by 0 when there are no dynamic players.
    if (DynamicCount() < 1 || playerId < PLAYER_ID_SYSTEM) {
        return {};
    }
    switch (playerId) {
        case PLAYER_ID_DYNAMIC:
            return GetDynamicFNSound3D();
        case PLAYER_ID_SASFootSteps:
            return At(Count() - 1);
        case PLAYER_ID_SYSTEM:
            return At(Count() - 2);
        default:
            // With 8 dynamic players, id 10 leads to player 2, the same as id 2.
            return At(playerId % DynamicCount());
    }
}

/// With every player busy the sound joins what one of them plays.
Host::Ref<FNSound3D> SEManager::GetDynamicFNSound3D() {
    // Each search begins one further on, so idle players are used in turn. With 4 dynamic players
    // and a counter of 6, the order is 2, 3, 0, 1.
    const int idle = FindFree(++m_lastPlay3DNo, IsPlaying);
    if (idle >= 0) {
        return At(idle);
    }
    // Prefers a player without a running loop. If all have one, the counter alone decides.
    const int shared = FindFree(++m_lastPlay3DNo, [](const FNSound3D& player) { return player.IsLoopPlaying(); });
    return At(shared >= 0 ? shared : m_lastPlay3DNo % DynamicCount());
}

int SEManager::GetUsablePlayerId() {
    // Has its own counter and does not share busy players: the result is -1 when none is idle. Any
    // other result, used as an id, leads to exactly that player.
    return FindFree(++m_lastUsablePlayerId, IsPlaying);
}

int SEManager::FindFree(int first, bool (*isBusy)(const FNSound3D& player)) const {
    // Without dynamic players the loop does not run, and the result is -1.
    for (int i = 0; i < DynamicCount(); ++i) {
        const int index = (first + i) % DynamicCount();
        if (!isBusy(*At(index))) {
            return index;
        }
    }
    return -1;
}

Host::Ref<FNSound3D> SEManager::GetPlayingFnSound3D(const std::string& cueName, int playerId, bool forceSearch) {
    // Handled first, since GetNextFnSound3D would pick a player for a new sound instead of finding
    // the one that plays.
    if (playerId == PLAYER_ID_DYNAMIC) {
        return FindPlaying(cueName);
    }
    const auto player = GetNextFnSound3D(playerId);
    const bool isFixed = playerId >= 0;
    // For ids from 0 on, an empty name accepts whatever the player is playing.
    if (player && (player->IsPlaying(cueName) || (isFixed && cueName.empty() && player->IsPlaying()))) {
        return player;
    }
    return isFixed && forceSearch ? FindPlaying(cueName) : nullptr;
}

Host::Ref<FNSound3D> SEManager::FindToFade(const std::string& cueName, int playerId, float fadeTimeSec) {
    const auto playing = GetPlayingFnSound3D(cueName, playerId, false);
    // A request without a fade cannot bring back a sound that is fading out, so none is returned
    // and StartFade goes on to start it anew.
    return playing && fadeTimeSec < 0 && playing->FnSoundFade().IsFadingOut() ? nullptr : playing;
}

// ---- Controlling what plays ----

BaseSoundChannel::Players SEManager::PlayersFor(int playerId) {
    if (playerId == PLAYER_ID_DYNAMIC) {
        // For this id the request reaches the whole list, including the players with special ids.
        return FNSound3DList();
    }
    const auto player = GetNextFnSound3D(playerId);
    return player ? Players{player} : Players();
}

void SEManager::Stop() {
    for (const auto& player : FNSound3DList()) {
        player->StopPlayback();
    }
}

void SEManager::Stop(int playerId) {
    if (const auto player = GetNextFnSound3D(playerId)) {
        player->StopPlayback();
    }
}

void SEManager::Stop(int playerId, float fadeTimeSec, FadeType fadeOutType) {
    if (const auto player = GetPlayingFnSound3D("", playerId, false)) {
        player->FadeOut(fadeTimeSec, fadeOutType);
    } else if (fadeOutType == FadeType::Tobashi) {
        // With nothing to fade out, the white-out is still switched off.
        FNSoundFade::SwitchWhiteOut(false);
    }
}

void SEManager::StopWithoutReleaseTime(int playerId) {
    for (const auto& player : PlayersFor(playerId)) {
        player->StopWithoutReleaseTime();
    }
}

void SEManager::SetPos(const glm::vec3& pos, int playerId) {
    for (const auto& player : PlayersFor(playerId)) {
        player->SetPos(pos);
    }
}

/// A start time is meant for the next request, whether that plays or not.
void SEManager::ForgetStartTime(int playerId) {
    // The dynamic id has no player of its own. Looking one up would advance the counter and reset
    // a player unrelated to the request.
    if (playerId != PLAYER_ID_DYNAMIC) {
        SetTime(playerId, 0);
    }
}

void SEManager::SetTime(int playerId, float startTimeMs) {
    if (const auto player = GetNextFnSound3D(playerId)) {
        player->SetStartTime(startTimeMs);
    }
}

float SEManager::GetTime(int playerId) {
    const auto player = GetNextFnSound3D(playerId);
    return player ? player->GetTime() : 0;
}

void SEManager::Pause(int playerId, bool sw) {
    if (const auto player = GetNextFnSound3D(playerId)) {
        // Ids that wrap to the same player are paused together, such as 2 and 10 with 8 dynamic
        // players.
        player->Pause(sw);
    }
}

}  // namespace FNSound
