// Components through which clips and authored events set a parameter of an animator, or the state that it plays.
//
//     { "$type": "AnimatorBoolParameterProxy", "m_animator": "#door", "m_parameter": "IsOpen" }
//     { "to": "#door", "call": "SetValue", "with": true }
//
// Without an animator, setting a value does nothing at all.
#pragma once

#include "host/animation/states/StateAnimator.h"

#include <string>

namespace Fennic::Solvane::AnimatorProxy {

template <class T>
class BaseAnimatorParameterProxy : public Host::Component {
    HOST_TYPE(BaseAnimatorParameterProxy, Host::Component, HOST_FIELD(m_animator), HOST_FIELD(m_parameter),
              HOST_OPERATION(SetValue))

public:
    /// The value that was set last. Before that, the parameter's initial value.
    T Value() const { return m_valueCache; }

    void SetValue(T value) {
        if (m_animator) {
            m_valueCache = value;
            m_animator->Set(m_parameter, value);
        }
    }

private:
    void OnCreated() final {
        if (m_animator) {
            m_valueCache = m_animator->Get<T>(m_parameter);
        }
    }

    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_parameter;
    T m_valueCache{};
};

class AnimatorBoolParameterProxy final : public BaseAnimatorParameterProxy<bool> {
    HOST_TYPE(AnimatorBoolParameterProxy, BaseAnimatorParameterProxy<bool>)
};

class AnimatorFloatParameterProxy final : public BaseAnimatorParameterProxy<float> {
    HOST_TYPE(AnimatorFloatParameterProxy, BaseAnimatorParameterProxy<float>)
};

class AnimatorStateProxy final : public Host::Component {
    HOST_TYPE(AnimatorStateProxy, Host::Component, HOST_FIELD(m_animator), HOST_FIELD(m_layer),
              HOST_OPERATION(SetValue))

public:
    /// The name of the state that was set last. Empty before that.
    const std::string& Value() const { return m_valueCache; }

    /// Plays the state. If the layer already plays it, it simply continues.
    void SetValue(const std::string& state);

private:
    Host::Ref<Host::StateAnimator> m_animator;
    int m_layer = 0;
    std::string m_valueCache;
};

}  // namespace Fennic::Solvane::AnimatorProxy
