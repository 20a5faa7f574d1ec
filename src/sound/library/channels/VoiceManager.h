// Speaks the lines of the story. Each character has a player for as long as it speaks:
//
//     SoundManager::Voice()->Play3D("VO_sample_001", mouth, characterId);
//
// A new line does not stop the character's earlier one; call `StopWithoutReleaseTime` first for that. `Stop` keeps the
// player until the line has faded out, and if none is free for another line, all lines are cut off.
#pragma once

#include "sound/library/channels/BaseSoundChannel.h"

#include <map>

namespace FNSound {

class VoiceManager final : public BaseSoundChannel {
    HOST_TYPE(VoiceManager, BaseSoundChannel)

public:
    /// While false, no new line starts.
    bool UseVoicePlayback() const { return m_useVoicePlayback; }
    void SetUseVoicePlayback(bool use) { m_useVoicePlayback = use; }

    // ---- Speaking: returns false if nothing starts. A cue without a recording is replaced by the dummy cue ----

    bool Play2D(const std::string& cueName, int characterId) { return PlayCore({}, cueName, {}, {}, characterId); }
    bool Play3D(const std::string& cueName, const Host::Ref<Host::Transform>& fnsTransform, int characterId) {
        return PlayCore({}, cueName, {}, fnsTransform, characterId);
    }

    /// Plays a cue from the sheet `acb`; if that is empty, from the sheet that the cue tables name. The voice is at
    /// `pos`; without it, it follows `fnsTransform`, or else the listener's head.
    bool PlayCore(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos,
                  const Host::Ref<Host::Transform>& fnsTransform, int characterId, float occlusion = 0);

    /// Sets where the character's next line begins, in milliseconds.
    void SetStartTime(std::int64_t startTimeMs, int characterId);

    /// Returns the cue's name, or that of the dummy cue if there is no recording in the current language.
    std::string CheckVoice(const std::string& cueName) const;

    // ---- Controlling the characters that speak ----

    /// Whether the character is speaking. For 0 and -1: whether anybody is.
    bool IsPlaying(int characterId) const;
    void SetPos(const glm::vec3& pos, int characterId);

    /// Returns the character's player. Empty if it has not spoken lately.
    Host::Ref<FNSound3D> PlayerOf(int characterId) const;

    /// Fades out over the cue's release time.
    void Stop();
    void Stop(int characterId);

    /// Stops all characters. The release time is skipped only if `forceWithoutRelease` is true.
    void StopWithoutReleaseTime(bool forceWithoutRelease);
    void StopWithoutReleaseTime(int characterId);

private:
    /// Gives the character a player if it has none.
    Host::Ref<FNSound3D> FindOrMakePlayerOf(int characterId);

    std::map<int, int> m_playerIds;  // by character
    int m_lastPlay3DNo = 0;
    bool m_useVoicePlayback = true;
};

}  // namespace FNSound
