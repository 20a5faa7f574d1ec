/*
 * Interpolates an object's local position or scale between two poses that are read once at
 * creation, so a weight change overwrites what others have set there since.
 */
#include "foundation/animation/BaseTweenHelper.h"

#include "host/base/Math.h"
#include "host/objects/Transform.h"

namespace Fennic {

void BaseTweenHelper::SetWeight(float weight) {
    _reactiveWeight = weight;
    m_weight.Set(weight);
}

void BaseTweenHelper::OnCreated() {
    OnAwakeTweener();
    // The poses are stored before this, as `Tween` reads them. The field may hold a weight that
    // the stream has not seen yet.
    m_weight.Set(_reactiveWeight);
    m_weight.DebounceFrame().Subscribe([this](float weight) { Tween(weight); }).AddTo(this);
}

void OffsetTweenHelper::OnAwakeTweener() {
    _originalPosition = Place()->LocalPosition();
    _targetPosition = _originalPosition + _offset;
    if (_isInvert) {
        std::swap(_originalPosition, _targetPosition);
    }
}

void OffsetTweenHelper::Tween(float f) {
    Place()->SetLocalPosition(Host::Lerp(_originalPosition, _targetPosition, f));
}

void ScaleTweenHelper::OnAwakeTweener() {
    _originalScale = Place()->LocalScale();
    // From a scale of 3 with a factor of 2, weight 0.5 gives 4.5.
    _targetScale = _originalScale * _scaleParameter;
    if (_isInvert) {
        std::swap(_originalScale, _targetScale);
    }
}

void ScaleTweenHelper::Tween(float f) {
    Place()->SetLocalScale(Host::Lerp(_originalScale, _targetScale, f));
}

}  // namespace Fennic
