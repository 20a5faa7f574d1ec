/*
 * Turns a pooled popup to the player's head in each frame and runs its opening and closing.
 * `_isOpenFlag` changes when a tween begins, not when it ends, so a repeated request does not
 * restart it. Derived classes supply the content and the tweens.
 */
#include "engine/player/examine/BaseObjPoolablePopup.h"

#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Velin {

void BaseObjPoolablePopup::OnCreated() {
    // Comes before `SetVisible`, which already calls the derived class's `OnSetVisible`.
    OnPopupAwake();
    SetVisible(false);
    OnSleepAsObservable()
        .Subscribe([this] {
            // A tween left running could go on changing the hidden content.
            StopTween();
            SetVisible(false);
        })
        .AddTo(this);
}

void BaseObjPoolablePopup::OnFrame() {
    if (const auto head = HeadPosition()) {
        Place()->LookAt(*head);
    }
}

std::optional<glm::vec3> BaseObjPoolablePopup::HeadPosition() {
    const auto& platform = Platform::VRPlatformManager::Instance();
    if (!platform || !platform->HeadObject()) {
        return std::nullopt;
    }
    return platform->HeadObject()->Place()->Position();
}

void BaseObjPoolablePopup::UpdatePositionByTransform(const Host::Ref<Host::Transform>& target,
                                                     const glm::vec3& offsetLocal) {
    Place()->SetPosition(target->PointToWorld(offsetLocal));
}

void BaseObjPoolablePopup::SetVisible(bool flag) {
    _isOpenFlag = flag;
    OnSetVisible(flag);
}

void BaseObjPoolablePopup::StartTweenOpen() {
    if (!_isOpenFlag) {
        SetVisible(true);
        Play(GetTweenSequenceOpen());
    }
}

void BaseObjPoolablePopup::StartTweenClose() {
    // Only the flag changes here. `SetVisible(false)` would hide the content at once, before the
    // closing tween could be seen.
    if (std::exchange(_isOpenFlag, false)) {
        Play(GetTweenSequenceClose());
    }
}

void BaseObjPoolablePopup::Play(Host::Sequence sequence) {
    StopTween();
    _sequence = sequence.LinkTo(this);
    _sequence.Play();
}

}  // namespace Fennic::Velin
