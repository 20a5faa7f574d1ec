// Speaks the lines of the story. Each character has a player for as long as it speaks:
//
//     SoundManager::Voice()->Play3D("VO_sample_001", mouth, characterId);
//
// A new line does not stop the character's earlier one: whoever wants that stops it. When a character finds no free
// player, all who speak are cut short.
#pragma once

#include "sound/library/channels/BaseSoundChannel.h"

#include <map>

namespace FNSound {

class VoiceManager final : public BaseSoundChannel {
    HOST_TYPE(VoiceManager, BaseSoundChannel)

public:
    /// While false, nothing begins.
    bool UseVoicePlayback() const { return m_useVoicePlayback; }
    void SetUseVoicePlayback(bool use) { m_useVoicePlayback = use; }

    // ---- Speaking: false when nothing begins. A cue without a recording is replaced by the dummy cue ----

    bool Play2D(const std::string& cueName, int characterId) { return PlayCore({}, cueName, {}, {}, characterId); }
    bool Play3D(const std::string& cueName, const Host::Ref<Host::Transform>& fnsTransform, int characterId) {
        return PlayCore({}, cueName, {}, fnsTransform, characterId);
    }

    /// From `acb`, or else from the sheet that the tables name. At `pos`, else on `fnsTransform`, else on the head.
    bool PlayCore(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos,
                  const Host::Ref<Host::Transform>& fnsTransform, int characterId, float occlusion = 0);

    /// For the character's next line.
    void SetStartTime(std::int64_t startTimeMs, int characterId);

    /// The cue itself, or the dummy cue when it is not spoken in the present language.
    std::string CheckVoice(const std::string& cueName) const;

    // ---- Those who speak ----

    /// Of 0 and -1: does anybody speak?
    bool IsPlaying(int characterId) const;
    void SetPos(const glm::vec3& pos, int characterId);

    /// With the cue's release time.
    void Stop();
    void Stop(int characterId);

    /// At once only when forced.
    void StopWithoutReleaseTime(bool forceWithoutRelease);
    void StopWithoutReleaseTime(int characterId);

private:
    Host::Ref<FNSound3D> PlayerOf(int characterId) const;

    /// Gives the character a player if it has none.
    Host::Ref<FNSound3D> FindOrMakePlayerOf(int characterId);

    std::map<int, int> m_playerIds;  // by character
    int m_lastPlay3DNo = 0;
    bool m_useVoicePlayback = true;
};

}  // namespace FNSound
