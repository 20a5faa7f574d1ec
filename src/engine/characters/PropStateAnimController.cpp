/*
 * Builds a prop's animation graph and steers it afterwards. Initialisation creates the mixer for
 * the main motion and puts the optional layers above it, so it has to come before the calls that
 * switch motions or fade layers. Those calls share the graph's parts and take their fade time from
 * one helper.
 */
#include "engine/characters/PropStateAnimController.h"

#include "engine/characters/CharacterAnimationContainer.h"
#include "engine/characters/graph/AnimatorPause.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "host/animation/graphs/BoneMask.h"
#include "host/animation/states/StateAnimator.h"

#include <fmt/format.h>

namespace Fennic::Velin {

void PropStateAnimController::InitialiedCharaAnimcontroller() {
    const auto& animations = VelinManager::Objects()->CharacterAnimations();
    // Destroys the graph of an earlier call first, so that initialising again does not leave two
    // graphs on the animator.
    DestroyAnimationGraph();
    m_animGraph = Host::AnimationGraph(fmt::format("{}Prop", m_charaId));
    m_animGraph.SetOutput(m_propAnimator);
    m_currentMotionMixer =
        ClipCrossFade(m_animGraph, animations->GetAnimationClip(m_charaId, MotionConst::MotionType::Motion));

    // A pause stops the graph's root, and a skipped loop stops the mixer. So the two must be different nodes.
    Host::LayerNode base(m_animGraph, 0);
    base.Append(m_currentMotionMixer.Node(), 1);
    m_animGraph.SetSource(base);

    if (const auto idle = m_isLoadIdleMotion ? animations->GetIdleMotionClip(m_charaId) : nullptr) {
        m_idleMotionLayer = ClipLayer::OnTopOf(m_animGraph, idle, ClipLayer::Mode::Add, 1, m_idleMotionAvatarMask);
        if (const auto clip = m_isLoadAdditionalMotion ? animations->GetAdditionalMotionClip(m_charaId) : nullptr) {
            // Starts at weight 0, so the clip stays hidden until its weight is raised, while the
            // idle layer above starts at full weight.
            m_additionalMotionLayer = ClipLayer::OnTopOf(m_animGraph, clip, ClipLayer::Mode::Replace, 0);
        }
    }
    m_animGraph.Play();
    AnimatorPause::Hold(m_animGraph).AddTo(this);
}

void PropStateAnimController::BlendNextMotion(MotionConst::MotionType type, const std::string& clipName, bool isInstant,
                                              bool isSkipMotion) {
    // The owner depends on the clip name as well as on the prop's id, so the key's first part can
    // differ from `m_charaId`.
    const AnimationKey key{MotionConst::GetMotionOwnerID(m_charaId, clipName), type, clipName};
    const auto clip = VelinManager::Objects()->CharacterAnimations()->GetClipToPlay(key, this);
    const auto skip = isSkipMotion ? ClipCrossFade::Skip::ToEndOrHoldLoop : ClipCrossFade::Skip::No;
    m_currentMotionMixer.SwitchAsync({clip, FadeTime(isInstant), skip}, Lifetime()).Forget();
}

void PropStateAnimController::SetIdleMotionWeight(float weight, bool isInstant) {
    m_idleMotionLayer.FadeWeight(weight, FadeTime(isInstant), Lifetime());
}

void PropStateAnimController::SetAdditinalMotionWeight(float weight, bool isInstant) {
    m_additionalMotionLayer.FadeWeight(weight, FadeTime(isInstant), Lifetime());
}

std::optional<float> PropStateAnimController::FadeTime(bool isInstant) const {
    // Empty means no fade at all; otherwise the fade takes `m_transitionTime`, 0.3 seconds by
    // default.
    return isInstant ? std::nullopt : std::optional(m_transitionTime);
}

}  // namespace Fennic::Velin
