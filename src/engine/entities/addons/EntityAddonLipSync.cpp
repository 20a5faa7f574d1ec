/*
 * Plays a line's lip movements by putting its clip into a named slot of the animator and
 * restarting the state that uses it. The chart's own clip is remembered on awake and put back on
 * stop or reset.
 */
#include "engine/entities/addons/EntityAddonLipSync.h"

#include "engine/characters/CharacterAnimationContainer.h"
#include "engine/characters/graph/AnimatorPause.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Log.h"

namespace Fennic::Velin {

void EntityAddonLipSync::OnAwake() {
    if (m_animator) {
        // This has to be read before the first `PlayLipSync`, which replaces the clip in this
        // slot.
        m_originalClip = m_animator->Slots().Clip(m_clipName);
        AnimatorPause::Hold(m_animator).AddTo(this);  // a menu holds the voice, too
    }
}

void EntityAddonLipSync::StopLipSync() {
    if (m_animator) {
        m_animator->Slots().SetClip(m_clipName, m_originalClip);
    }
}

void EntityAddonLipSync::PlayLipSync(const ScenarioTextKey& key) {
    const auto clip = VelinManager::Objects()->CharacterAnimations()->GetLipSyncClip(key);
    // The slot then keeps the clip it has.
    if (!clip) {
        return;
    }
    // A missing animator is treated like a missing layer: both give -1 and end in the report
    // below.
    if (const int layer = m_animator ? m_animator->LayerNamed(m_layerName) : -1; layer >= 0) {
        m_animator->Slots().SetClip(m_clipName, clip);
        m_animator->Play(m_stateName, layer, 0);
    } else if (!std::exchange(m_hasReportedLayer, true)) {
        Host::Log::Error(fmt::format("Lip sync needs an animator with the layer \"{}\".", m_layerName), this);
    }
}

}  // namespace Fennic::Velin
