// Plays a prop's clips, one at a time and by index, and cross-fades from each to the next:
//
//     {"$type": "EntityPropAnimationAddon", "_animator": "#box", "_animationClips": ["Box/Closed", "Box/Open"]}
//
//     animation->BlendNextMotion(1, false, false);
//     co_await animation->PlayMotionAsync(0, false, -1, token);       // until the lid is shut
//
// Switches are not queued: a later one replaces the current one. An index outside the list throws
// `ArgumentOutOfRangeException`, and changes nothing. Destroying the addon cancels all waits.
#pragma once

#include "engine/characters/graph/ClipCrossFade.h"
#include "engine/entities/addons/BaseEntityAddon.h"

#include <vector>

namespace Fennic::Velin {

class EntityProp;

class EntityPropAnimationAddon final : public BaseEntityAddon {
    HOST_TYPE(EntityPropAnimationAddon, BaseEntityAddon, HOST_FIELD(_animator), HOST_FIELD(_animationClips),
              HOST_FIELD(_isUseDefaultIndex), HOST_FIELD(_defaultIndex), HOST_FIELD(_transitionTime),
              HOST_FIELD(IsNoWait2Frame), HOST_OPERATION(SetCurrentIndex))

public:
    /// The addon's entity as a prop. Empty if it is not an `EntityProp`.
    Host::Ref<EntityProp> EntityPropCom() const;

    /// The index of the last requested clip. It is 0 at first, even if the prop starts with another clip.
    int CurrentIndex() const { return m_currentIndex; }
    void SetCurrentIndex(int index) { m_currentIndex = index; }

    /// Switches to a clip without waiting. With `isSkipAnimation` the clip starts at its end.
    void BlendNextMotion(int nextIndex, bool isInstant, bool isSkipAnimation);

    /// Switches to a clip, then waits for as long as the clip lasts, less one frame. A negative `transitionTime` means
    /// the authored one. The token cancels only that wait, never the cross-fade.
    Host::Task<> PlayMotionAsync(int nextIndex, bool isInstant, float transitionTime,
                                 Host::CancellationToken token = {});

    /// Switches to any clip, and completes when the cross-fade is over. `transitionTime` is in seconds.
    Host::Task<> PlayAnimationsAsync(Host::Ref<Host::MotionClip> nextClip, float transitionTime, bool isInstant,
                                     bool isSkipAnimation, Host::CancellationToken token = {});

    /// Whether a switch starts immediately instead of two frames later.
    bool IsNoWait2Frame = false;

protected:
    void OnAwake() override;
    void OnEntityReset() override {}
    void OnEntityDestroyed() override {}
    void OnDestroyed() override;

private:
    const Host::Ref<Host::MotionClip>& ClipAt(int index) const;

    Host::Ref<Host::StateAnimator> _animator;
    std::vector<Host::Ref<Host::MotionClip>> _animationClips;
    bool _isUseDefaultIndex = false;  // whether the prop begins with the clip `_defaultIndex` instead of the first
    int _defaultIndex = 0;
    float _transitionTime = 0.3f;  // seconds

    int m_currentIndex = 0;
    Host::AnimationGraph _playable;
    ClipCrossFade m_motion;
};

}  // namespace Fennic::Velin
