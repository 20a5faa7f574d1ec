// Plays a prop's clips, one at a time and by index, and cross-fades from each to the next:
//
//     {"$type": "EntityPropAnimationAddon", "_animator": "#box", "_animationClips": ["Box/Closed", "Box/Open"]}
//
//     animation->BlendNextMotion(1, false, false);
//     co_await animation->PlayMotionAsync(0, false, -1, token);       // until the lid is shut
//
// Switches are not queued: a later one takes over. An index outside the list is an `ArgumentOutOfRangeException`, and
// changes nothing. The addon's end cancels all waits.
#pragma once

#include "engine/characters/graph/ClipCrossFade.h"
#include "engine/entities/addons/BaseEntityAddon.h"

#include <vector>

namespace Fennic::Velin {

class EntityProp;

class EntityPropAnimationAddon final : public BaseEntityAddon {
    HOST_TYPE(EntityPropAnimationAddon, BaseEntityAddon, HOST_FIELD(_animator), HOST_FIELD(_animationClips),
              HOST_FIELD(_isUseDefaultIndex), HOST_FIELD(_defaultIndex), HOST_FIELD(_transitionTime),
              HOST_FIELD(IsNoWait2Frame))

public:
    /// The prop beside the addon. Empty when the entity is of another kind.
    Host::Ref<EntityProp> EntityPropCom() const;

    /// The index of the clip that was asked for last. 0 at first, whichever clip the prop begins with.
    int CurrentIndex() const { return m_currentIndex; }
    void SetCurrentIndex(int index) { m_currentIndex = index; }

    /// Switches to a clip, and does not wait. With `isSkipAnimation` the clip shows its last moment at once.
    void BlendNextMotion(int nextIndex, bool isInstant, bool isSkipAnimation);

    /// Switches to a clip, then waits for as long as the clip lasts, less one frame. A negative `transitionTime` means
    /// the authored one. The token ends only that wait, never the cross-fade.
    Host::Task<> PlayMotionAsync(int nextIndex, bool isInstant, float transitionTime,
                                 Host::CancellationToken token = {});

    /// Switches to any clip, and ends when that shows alone. `transitionTime` is in seconds.
    Host::Task<> PlayAnimationsAsync(Host::Ref<Host::MotionClip> nextClip, float transitionTime, bool isInstant,
                                     bool isSkipAnimation, Host::CancellationToken token = {});

    /// Whether a switch begins inside the call instead of two frames later.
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
