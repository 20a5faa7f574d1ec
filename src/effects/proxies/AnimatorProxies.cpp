/*
 * Plays an animator state by name, remembering the name even when the layer is already in that
 * state.
 */
#include "effects/proxies/AnimatorProxies.h"

namespace Fennic::Solvane::AnimatorProxy {

void AnimatorStateProxy::SetValue(const std::string& state) {
    if (!m_animator) {
        return;
    }
    m_valueCache = state;
    if (!m_animator->Current(m_layer).Is(state)) {
        m_animator->Play(state, m_layer, 0);
    }
}

}  // namespace Fennic::Solvane::AnimatorProxy
