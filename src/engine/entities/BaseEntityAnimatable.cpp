/*
 * Remembers the animator's local pose and scale when the entity awakes and puts them back on
 * request, so that a body which motions have carried away returns to its place; without an
 * animator, neither step does anything.
 */
#include "engine/entities/BaseEntityAnimatable.h"

#include "engine/characters/CharaAnimController.h"
#include "host/animation/states/StateAnimator.h"

namespace Fennic::Velin {

void BaseEntityAnimatable::OnEntityAwake() {
    if (_animator) {
        const Host::Transform& body = *_animator->Place();
        _localCharaPose = {body.LocalPosition(), body.LocalRotation(), body.LocalScale()};
    }
    if (_charaAnimController) {
        _charaAnimController->InitialiedCharaAnimcontroller();
    }
}

void BaseEntityAnimatable::ResetLocalCharaTransform() {
    if (_animator) {
        _animator->Place()->SetLocalPose({_localCharaPose.position, _localCharaPose.rotation});
        _animator->Place()->SetLocalScale(_localCharaPose.scale);
    }
}

}  // namespace Fennic::Velin
