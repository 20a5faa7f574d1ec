// Components that move or scale their object between two poses, by a weight from 0 to 1. Their owner can set the weight
// of many at once:
//
//     for (const auto& part : m_lid) { part->SetWeight(opening); }
//
// The object follows in the next frame, once, however often its weight was set.
#pragma once

#include "host/objects/Component.h"
#include "host/streams/Stream.h"

#include <glm/vec3.hpp>

namespace Fennic {

class BaseTweenHelper : public Host::Component {
    HOST_TYPE(BaseTweenHelper, Host::Component, HOST_FIELD(_reactiveWeight))

public:
    float Weight() const { return _reactiveWeight; }

    /// Can also be called for an object that was never active, which shows the weight once it is activated.
    void SetWeight(float weight);

protected:
    void OnCreated() final;

    /// Called once, to store the two poses.
    virtual void OnAwakeTweener() = 0;

    /// Applies the pose for a weight.
    virtual void Tween(float f) = 0;

private:
    float _reactiveWeight = 0;
    Host::ReactiveValue<float> m_weight;  // tells the changes of the weight
};

/// Moves the object from its own position at weight 0 by an offset at weight 1. `_isInvert` swaps the two.
class OffsetTweenHelper final : public BaseTweenHelper {
    HOST_TYPE(OffsetTweenHelper, BaseTweenHelper, HOST_FIELD(_isInvert), HOST_FIELD(_offset))

protected:
    void OnAwakeTweener() override;
    void Tween(float f) override;

private:
    bool _isInvert = false;
    glm::vec3 _offset{0};
    glm::vec3 _originalPosition{0};
    glm::vec3 _targetPosition{0};
};

/// Scales the object from its own scale at weight 0 by a factor at weight 1. `_isInvert` swaps the two.
class ScaleTweenHelper final : public BaseTweenHelper {
    HOST_TYPE(ScaleTweenHelper, BaseTweenHelper, HOST_FIELD(_isInvert), HOST_FIELD(_scaleParameter))

protected:
    void OnAwakeTweener() override;
    void Tween(float f) override;

private:
    bool _isInvert = false;
    float _scaleParameter = 1;
    glm::vec3 _originalScale{1};
    glm::vec3 _targetScale{1};
};

}  // namespace Fennic
