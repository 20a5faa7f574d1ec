/*
 * Drives one animator through a graph whose source is a cross-fade node, so a switch of clips goes
 * through that node and leaves the graph as it is. Awake builds the graph on which later switches
 * work. Requests by index check and record the index, then pass through `PlayAnimationsAsync`,
 * which takes a clip directly and leaves the index alone.
 */
#include "engine/entities/addons/EntityPropAnimationAddon.h"

#include "engine/entities/BaseEntityProp.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Errors.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {
namespace {

/// A wait for a clip ends earlier by one frame of the headset, so that the next clip follows without a gap.
constexpr double EarlySeconds = 1.0 / 72;

}  // namespace

void EntityPropAnimationAddon::OnAwake() {
    // The index is checked before the graph is made. With an empty list even index 0 throws here.
    const auto& first = ClipAt(_isUseDefaultIndex ? _defaultIndex : 0);
    _playable = Host::AnimationGraph(ObjectName() + "_propAnim");
    _playable.SetOutput(_animator);
    m_motion = ClipCrossFade(_playable, first);
    _playable.SetSource(m_motion.Node());
    _playable.Play();
}

void EntityPropAnimationAddon::OnDestroyed() {
    // Awake may have thrown before it made a graph, so there may be nothing to destroy.
    if (_playable.IsValid()) {
        _playable.Destroy();
    }
}

Host::Ref<EntityProp> EntityPropAnimationAddon::EntityPropCom() const {
    return Entity().As<EntityProp>();
}

const Host::Ref<Host::MotionClip>& EntityPropAnimationAddon::ClipAt(int index) const {
    if (index < 0 || index >= std::ssize(_animationClips)) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    return _animationClips[index];
}

void EntityPropAnimationAddon::BlendNextMotion(int nextIndex, bool isInstant, bool isSkipAnimation) {
    const auto& clip = ClipAt(nextIndex);
    // Set before the switch, so `CurrentIndex` already names the new clip while the old one still
    // fades out.
    m_currentIndex = nextIndex;
    PlayAnimationsAsync(clip, _transitionTime, isInstant, isSkipAnimation).Forget();
}

Host::Task<> EntityPropAnimationAddon::PlayMotionAsync(int nextIndex, bool isInstant, float transitionTime,
                                                       Host::CancellationToken token) {
    // Held by value, because the length is read after a wait, when the list may have changed.
    const auto clip = ClipAt(nextIndex);
    m_currentIndex = nextIndex;
    const auto wanted = Host::CancellationSource::Linked(token, Lifetime());
    co_await PlayAnimationsAsync(clip, transitionTime < 0 ? _transitionTime : transitionTime, isInstant, false);
    // A clip of 2 s gives a delay of about 1.986 s. An empty clip, or one shorter than 1/72 s,
    // gives 0 instead of a negative delay.
    co_await Host::Delay(clip ? std::max(clip->Length() - EarlySeconds, 0.0) : 0, wanted.Token());
}

Host::Task<> EntityPropAnimationAddon::PlayAnimationsAsync(Host::Ref<Host::MotionClip> nextClip, float transitionTime,
                                                           bool isInstant, bool isSkipAnimation,
                                                           Host::CancellationToken token) {
    // An instant switch passes an empty blend time, so `transitionTime` is ignored.
    const ClipCrossFade::Switch next{
        .clip = nextClip,
        .blendTime = isInstant ? std::nullopt : std::optional(transitionTime),
        .skip = isSkipAnimation ? ClipCrossFade::Skip::ToEnd : ClipCrossFade::Skip::No,
        .waitFrames = IsNoWait2Frame ? 0 : ClipCrossFade::ANIMATION_SWITCH_WAIT_FRAMES,
    };
    const auto wanted = Host::CancellationSource::Linked(token, Lifetime());
    co_await m_motion.SwitchAsync(next, wanted.Token());
}

}  // namespace Fennic::Velin
