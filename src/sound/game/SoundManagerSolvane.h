// The sound manager of this game: it follows the headset's sound output, and hands on what cues tell.
#pragma once

#include "sound/library/SoundManager.h"

namespace FNSound {

class SoundManagerSolvane : public SoundManager {
    HOST_TYPE(SoundManagerSolvane, SoundManager)

public:
    /// One that the sound project does not know stands for "Opening".
    void SnapShot(const std::string& snapshotName, int changeMsTime) override;
    void Vibrate(HandType hand, float duration, float amplitude, float frequency) override;

protected:
    void SequencerEventCallback(const Host::SequencerTag& info) override;
    void StartAudioOutChange() override;

private:
    void FnSoundManagerAudioOutChanged();
};

}  // namespace FNSound
