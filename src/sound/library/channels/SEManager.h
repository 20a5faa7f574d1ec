// Plays sound effects by cue name:
//
//     SoundManager::SE()->Play2D("SE_cmn_UIevidence_ok");             // on the head
//     SoundManager::SE()->Play3D("SE_hall_door", door->Place());      // where the door is, and goes
//
// Who asks for a sound may say which player plays it: any idle one (-1), the one for footsteps (-2), the one for system
// cues (-3), or a fixed one (0 or more). Fixed ones are counted round those that play whatever comes.
#pragma once

#include "sound/library/channels/BaseSoundChannel.h"

namespace FNSound {

class SEManager final : public BaseSoundChannel {
    HOST_TYPE(SEManager, BaseSoundChannel)

public:
    static constexpr int PLAYER_ID_DYNAMIC = -1;
    static constexpr int PLAYER_ID_SASFootSteps = -2;
    static constexpr int PLAYER_ID_SYSTEM = -3;

    /// These are kept out of the players that play whatever comes. With no others there is no sound.
    static constexpr int ReservedPlayers = 3;

    /// While false, nothing begins.
    bool UseSePlayback() const { return m_useSePlayback; }
    void SetUseSePlayback(bool use) { m_useSePlayback = use; }

    // ---- Playing: false when nothing begins, because there is no such cue or effects are off ----

    bool Play2D(const std::string& cueName) { return PlayCore({}, cueName); }
    bool Play3D(const std::string& cueName, const Host::Ref<Host::Transform>& fnsTransform) {
        return PlayCore({}, cueName, {}, fnsTransform);
    }

    /// From `acb`, or else from the sheet that the tables name. At `pos`, else on `fnsTransform`, else on the head. It
    /// sounds as recorded, whatever its player did before.
    bool PlayCore(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos = {},
                  const Host::Ref<Host::Transform>& fnsTransform = {}, int playerId = PLAYER_ID_DYNAMIC,
                  float occlusion = 0);

    /// The same, fading in from silence if it lasts long enough. When `monophonic`, a player that plays the cue already
    /// only fades to the new value. Without `retrigger` nothing else begins. A negative occlusion leaves it as it is.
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

    /// Above and ahead of the listener, low behind, and at the feet; a little to the right and left in turns.
    bool PlayUp3DPos(const std::string& cueName, int playerId, float fadeTimeSec, FadeType fadeType, float endFadeValue,
                     bool retrigger, float occlusion);
    bool PlayAmbient3DPos(const std::string& cueName, int playerId, float fadeTimeSec, FadeType fadeType,
                          float endFadeValue, bool retrigger, float occlusion);
    bool PlayFoot3DPos(const std::string& cueName, int playerId, float fadeTimeSec, FadeType fadeType,
                       float endFadeValue, bool retrigger, float occlusion);

    /// Loops can, others when they last at least as long.
    bool CanFade(const std::string& cueName, float fadeTimeSec) const;

    // ---- Players: empty when there is none ----

    /// The one for an id. Of -1 the next one that is idle, or the next of all when none is.
    Host::Ref<FNSound3D> GetNextFnSound3D(int playerId);

    /// The one for the id if it plays the cue; of -1 any that does. An empty name stands for all cues of a fixed
    /// player, and `forceSearch` goes on to look at all players.
    Host::Ref<FNSound3D> GetPlayingFnSound3D(const std::string& cueName, int playerId, bool forceSearch);

    /// The one that plays the cue for the id, when a request has nothing to do but to fade it. One that fades out can
    /// only be brought back by a fade.
    Host::Ref<FNSound3D> FindToFade(const std::string& cueName, int playerId, float fadeTimeSec);

    /// The id of a player that is idle, for those who keep one; -1 when all play.
    int GetUsablePlayerId();

    // ---- Controlling what plays: all, or the player for an id ----

    /// With the cue's release time.
    void Stop();
    void Stop(int playerId);

    /// Fades a fixed player out. The white-out is switched off in any case.
    void Stop(int playerId, float fadeTimeSec, FadeType fadeOutType);

    void StopWithoutReleaseTime();

    /// Of -1: all of them.
    void StopWithoutReleaseTime(int playerId);
    void SetPos(const glm::vec3& pos, int playerId);

    /// For the next request to the player only.
    void SetTime(int playerId, float startTimeMs);
    float GetTime(int playerId);
    void Pause(int playerId, bool sw);

private:
    int DynamicCount() const { return Count() - ReservedPlayers; }
    Host::Ref<FNSound3D> GetDynamicFNSound3D();

    /// The first from there on; -1 when all play.
    int FindIdle(int first) const;
    Players PlayersFor(int playerId);

    int m_lastPlay3DNo = 0;
    int m_lastUsablePlayerId = 0;
    FNSPositionGenerator m_sides;
    FNSPositionGenerator m_feet;
    bool m_useSePlayback = true;
};

}  // namespace FNSound
