// The components of a sound test room, where a developer listens to cues of the game at random: voices from all round
// him, effects in three placements, music, and snapshots of the mix. There are two drivers of the same name:
//
//     { "$type": "FNSound.FnSoundVRTest", "AutoPlaybackVoice": true }     plays what its fields ask for
//     { "$type": "FnSoundVRTest" }                                        plays everything, on a fixed plan
//
// Both switch on the sound manager's displays. Their timers run from their start until they are destroyed. A kind of
// sound of which there is no cue stays silent.
#pragma once

#include "host/objects/Component.h"
#include "sound/library/SoundDefine.h"

#include <glm/vec3.hpp>

#include <functional>

namespace FNSound {

/// The steps that the components of a sound test room share.
class BaseSoundTest : public Host::Component {
    HOST_TYPE(BaseSoundTest, Host::Component)

protected:
    BaseSoundTest() = default;

    /// `After` runs `step` once, `Every` repeats it with a period. A run is left out while there is no sound data.
    void After(double seconds, std::function<void()> step);
    void Every(double firstSeconds, double periodSeconds, std::function<void()> step);

    /// Switches the displays on, and applies the snapshot "Lounge" after `snapshotSeconds`.
    void PrepareRoom(double snapshotSeconds);

    /// Returns a random cue of the type, or an empty string when there is none.
    static std::string RandomCue(SoundDataType type);

    /// The child object from which voices are heard. It is made at first use.
    const Host::Ref<Host::Transform>& Emitter();

    /// Moves the emitter to one of 24 places, `distance` metres away along each axis.
    void MoveEmitter(int turn, const glm::vec3& distance);

    /// Plays an effect. Its place changes after every four effects: first `playOnHead` plays them, then they are heard
    /// ahead and above, then behind and below.
    void PlayEffectInTurn(const std::string& cueName, const std::function<void()>& playOnHead);

private:
    Host::Ref<Host::Transform> m_sEObject;
    int m_sePlaybackCount = 0;
};

/// The driver that can be configured.
class FnSoundVRTest final : public BaseSoundTest {
    HOST_TYPE(FnSoundVRTest, BaseSoundTest, HOST_FIELD(ContainCommentWord), HOST_FIELD(AutoPlaybackVoice),
              HOST_FIELD(StartIndex), HOST_FIELD(RndomizeCueRequest), HOST_FIELD(AutoPlaybackSe),
              HOST_FIELD(AutoPlaybackBgm), HOST_FIELD(AutoChangeSnapshot), HOST_FIELD(VoiceInterval),
              HOST_FIELD(VoiceDistance), HOST_OPERATION(PlayVoiceIndex), HOST_OPERATION(ResetStartIndex))

public:
    /// Plays the next voice in the order of their names, from where the last one came.
    void PlayVoiceIndex();

    /// Goes back to the voice at `StartIndex`.
    void ResetStartIndex() { voicePlaybackCount = StartIndex; }

    std::string ContainCommentWord;   // if set, voices are drawn until one has this in its comment, at most 100 times
    bool AutoPlaybackVoice = false;   // a voice in each `VoiceInterval`
    int StartIndex = 0;               // the first voice, in the order of their names
    bool RndomizeCueRequest = true;   // draws the timer's voices, instead of taking them in order
    bool AutoPlaybackSe = false;      // an effect every second
    bool AutoPlaybackBgm = false;     // after 10 s, another piece every 2 s
    bool AutoChangeSnapshot = false;  // another snapshot every 20 s
    float VoiceInterval = 3;          // seconds; read once, at the start
    float VoiceDistance = 3;          // metres along each axis

protected:
    void OnStarted() override;

private:
    void PlayVoiceStep();
    void PlayEffectStep();
    std::string NextVoiceInOrder();
    void PlayVoice(const std::string& cueName);

    std::vector<std::string> VoiceNames;  // sorted; filled at first use
    int voicePlaybackCount = 0;
};

/// Only prepares the room: displays and snapshot.
class FnSoundRoomAudio final : public BaseSoundTest {
    HOST_TYPE(FnSoundRoomAudio, BaseSoundTest)

protected:
    void OnStarted() override { PrepareRoom(0.5); }
};

}  // namespace FNSound

/// The driver with the fixed plan: the piece "Neutral" and an effect every second, from 10 s on another piece every 2
/// s, and from 20 s on a voice every 5 s.
class FnSoundVRTest final : public FNSound::BaseSoundTest {
    HOST_TYPE(FnSoundVRTest, FNSound::BaseSoundTest)

protected:
    void OnStarted() override;

private:
    void PlayVoiceStep();
    void PlayEffectStep();

    int m_voicePlaybackCount = 0;
};
