#include "sound/game/SoundManagerSolvane.h"

#include "host/headset/Headset.h"
#include "host/sound/SoundSystem.h"
#include "platform/BaseVRPlatform.h"
#include "platform/VRPlatformManager.h"
#include "sound/library/ADXEventHandler.h"

namespace FNSound {
namespace {

using PlatformHand = Fennic::Platform::VRDefine::HandType;

/// Numbers without a meaning stand for both hands.
PlatformHand ConvHandType(HandType hand) {
    return hand >= HandType::Left && hand <= HandType::None ? static_cast<PlatformHand>(hand) : PlatformHand::Both;
}

}  // namespace

void SoundManagerSolvane::SequencerEventCallback(const Host::SequencerTag& info) {
    SetLastCallbackStringName(info.tag);
    if (const auto events = Events()) {
        events->Process(info.tag);
    }
}

void SoundManagerSolvane::SnapShot(const std::string& snapshotName, int changeMsTime) {
    const std::string name = CheckEnvironmentName(snapshotName) ? snapshotName : "Opening";
    if (!snapshotName.empty() && name != SnapShotName()) {
        ApplyDspBusSnapshot(name, changeMsTime);
    }
}

void SoundManagerSolvane::Vibrate(HandType hand, float duration, float amplitude, float frequency) {
    const auto platform = Fennic::Platform::VRPlatformManager::Platform();
    if (platform && UseVibrate() && VibrateGain() > 0 && hand != HandType::None) {
        platform->Vibrate(ConvHandType(hand), duration, VibrateGain() * amplitude, frequency);
    }
}

void SoundManagerSolvane::StartAudioOutChange() {
    FnSoundManagerAudioOutChanged();
    Host::Headset::SoundOutputChangedAsObservable().Subscribe([this] { FnSoundManagerAudioOutChanged(); }).AddTo(this);
}

void SoundManagerSolvane::FnSoundManagerAudioOutChanged() {
    Host::SoundSystem::Running().SelectOutput(Host::Headset::SoundOutput());
}

}  // namespace FNSound
