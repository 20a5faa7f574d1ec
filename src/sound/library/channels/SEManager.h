// Plays sound effects by cue name:
//
//     SoundManager::SE()->Play2D("SE_cmn_UIevidence_ok");             // at the listener's head
//     SoundManager::SE()->Play3D("SE_hall_door", door->Place());      // follows the door
//
// Most functions take a player id, which chooses the player for the sound: any idle one (-1), the one for footsteps
// (-2), the one for system cues (-3), or a fixed one (0 or more). Fixed ids share the players that -1 uses; ids beyond
// their number start again at the first.
#pragma once

#include "sound/library/channels/BaseSoundChannel.h"

namespace FNSound {

class SEManager final : public BaseSoundChannel {
    HOST_TYPE(SEManager, BaseSoundChannel)

public:
    static constexpr int PLAYER_ID_DYNAMIC = -1;
    static constexpr int PLAYER_ID_SASFootSteps = -2;
    static constexpr int PLAYER_ID_SYSTEM = -3;

    /// The number of players at the end of the list that the ids -1 and above never use. A channel without further
    /// players stays silent.
    static constexpr int ReservedPlayers = 3;

    /// While false, no new effect starts.
    bool UseSePlayback() const { return m_useSePlayback; }
    void SetUseSePlayback(bool use) { m_useSePlayback = use; }

    // ---- Playing: returns false if nothing starts, because the cue is unknown or effects are switched off ----

    bool Play2D(const std::string& cueName) { return PlayCore({}, cueName); }
    bool Play3D(const std::string& cueName, const Host::Ref<Host::Transform>& fnsTransform) {
        return PlayCore({}, cueName, {}, fnsTransform);
    }

    /// Plays a cue from the sheet `acb`; if that is empty, from the sheet that the cue tables name. The sound is at
    /// `pos`; without it, it follows `fnsTransform`, or else the listener's head.
    bool PlayCore(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos = {},
                  const Host::Ref<Host::Transform>& fnsTransform = {}, int playerId = PLAYER_ID_DYNAMIC,
                  float occlusion = 0);

    /// Plays a cue and fades it in from silence, if `CanFade`. With `monophonic`, a cue that is already playing is not
    /// started again, but only fades to `endFadeValue`. With `retrigger` false, that is all that can happen: no cue
    /// starts. A negative occlusion leaves that of a playing cue unchanged.
    bool StartFade(const std::string& cueName, const std::optional<glm::vec3>& pos,
                   const Host::Ref<Host::Transform>& fnsTransform, int playerId, float fadeTimeSec, FadeType fadeType,
                   float endFadeValue, bool retrigger, float occlusion, bool monophonic);
    bool Start3D(const std::string& cueName, const std::optional<glm::vec3>& pos,
                 const Host::Ref<Host::Transform>& fnsTransform, int playerId, float fadeTimeSec, FadeType fadeType,
                 float endFadeValue, bool retrigger, float occlusion, bool monophonic) {
        return StartFade(cueName, pos, fnsTransform, playerId, fadeTimeSec, fadeType, endFadeValue, retrigger,
                         occlusion, monophonic);
    }
    void Start2D(const std::string& cueName, int playerId, float fadeTimeSec, FadeType fadeType, float endFadeValue,
                 bool retrigger, float occlusion, bool monophonic) {
        StartFade(cueName, {}, {}, playerId, fadeTimeSec, fadeType, endFadeValue, retrigger, occlusion, monophonic);
    }

    /// These play a cue above and ahead of the listener, behind the listener, and at the feet. Successive sounds
    /// alternate slightly between right and left.
    bool PlayUp3DPos(const std::string& cueName, int playerId, float fadeTimeSec, FadeType fadeType, float endFadeValue,
                     bool retrigger, float occlusion);
    bool PlayAmbient3DPos(const std::string& cueName, int playerId, float fadeTimeSec, FadeType fadeType,
                          float endFadeValue, bool retrigger, float occlusion);
    bool PlayFoot3DPos(const std::string& cueName, int playerId, float fadeTimeSec, FadeType fadeType,
                       float endFadeValue, bool retrigger, float occlusion);

    /// Whether the cue can fade in over `fadeTimeSec`: it loops, or lasts at least that long.
    bool CanFade(const std::string& cueName, float fadeTimeSec) const;

    // ---- Finding players: empty if there is none ----

    /// Returns the player with this id. For -1: the next idle player. If all are busy: the next in turn, but rather one
    /// that plays no loop, because all sounds of a player share its place and volume.
    Host::Ref<FNSound3D> GetNextFnSound3D(int playerId);

    /// Returns the player with this id if it is playing the cue. For -1: any player that is playing it. For a fixed
    /// player, an empty name means any cue, and `forceSearch` also searches the other players.
    Host::Ref<FNSound3D> GetPlayingFnSound3D(const std::string& cueName, int playerId, bool forceSearch);

    /// Returns the player with this id if it is already playing the cue, so that a request only has to fade it. Empty
    /// if the cue is fading out and `fadeTimeSec` is negative: without a fade it cannot be brought back.
    Host::Ref<FNSound3D> FindToFade(const std::string& cueName, int playerId, float fadeTimeSec);

    /// Returns the id of an idle player, for callers that want to use the same one repeatedly; -1 if all are busy.
    int GetUsablePlayerId();

    // ---- Controlling all players, or the one with this id ----

    /// Fades out over the cue's release time.
    void Stop();
    void Stop(int playerId);

    /// Fades out a fixed player. If it is not playing, `FadeType::Tobashi` still switches off the white-out effect.
    void Stop(int playerId, float fadeTimeSec, FadeType fadeOutType);

    void StopWithoutReleaseTime() { StopAtOnce(); }

    /// For -1: stops all players.
    void StopWithoutReleaseTime(int playerId);
    void SetPos(const glm::vec3& pos, int playerId);

    /// Sets where the player's next sound begins, in milliseconds. Later ones begin at 0 again.
    void SetTime(int playerId, float startTimeMs);
    float GetTime(int playerId);
    void Pause(int playerId, bool sw);

private:
    int DynamicCount() const { return Count() - ReservedPlayers; }
    Host::Ref<FNSound3D> GetDynamicFNSound3D();

    /// Returns the index of the first player from `first` on for which `isBusy` is false, or -1 if all are.
    int FindFree(int first, bool (*isBusy)(const FNSound3D& player)) const;
    Players PlayersFor(int playerId);
    void ForgetStartTime(int playerId);

    int m_lastPlay3DNo = 0;
    int m_lastUsablePlayerId = 0;
    FNSPositionGenerator m_sides;
    FNSPositionGenerator m_feet;
    bool m_useSePlayback = true;
};

}  // namespace FNSound
