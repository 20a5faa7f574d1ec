// An entity with an animated body: a character, or a part of the player's avatar. The animator sits on the body, which
// motions may carry away from the entity's own transform.
#pragma once

#include "engine/entities/BaseEntity.h"
#include "host/base/Pose.h"

namespace Host {
class StateAnimator;
}

namespace Fennic::Velin {

class CharaAnimController;

class BaseEntityAnimatable : public BaseEntity {
    HOST_TYPE(BaseEntityAnimatable, BaseEntity, HOST_FIELD(_animator), HOST_FIELD(_charaAnimController),
              HOST_OPERATION(ResetLocalCharaTransform))

public:
    /// The animator of the body. May be empty.
    const Host::Ref<Host::StateAnimator>& EditorAnimator() const { return _animator; }
    void SetEditorAnimator(const Host::Ref<Host::StateAnimator>& animator) { _animator = animator; }

    /// Plays the motions of the body. May be empty. Its animation graph is built when the entity is created.
    const Host::Ref<Velin::CharaAnimController>& CharaAnimController() const { return _charaAnimController; }
    const Host::Ref<Velin::CharaAnimController>& EditorCharaAnimController() const { return _charaAnimController; }
    void SetEditorCharaAnimController(const Host::Ref<Velin::CharaAnimController>& anim) {
        _charaAnimController = anim;
    }

    /// Restores the local pose and scale that the animator's scene object had at creation.
    void ResetLocalCharaTransform();

protected:
    BaseEntityAnimatable() = default;

    void OnEntityAwake() override;

private:
    Host::Ref<Host::StateAnimator> _animator;
    Host::Ref<Velin::CharaAnimController> _charaAnimController;
    Host::ScaledPose _localCharaPose;
};

}  // namespace Fennic::Velin
