// Plays motions of the animation database on a prop, like `CharaAnimController` does for a character:
//
//     prop->PropAnimController()->BlendNextMotion(MotionConst::MotionType::Motion, "Open");
//
// Two layers lie on top of the motion: an additive idle clip, and an additional clip that replaces what is below it.
// Without an idle clip there is no additional layer either.
#pragma once

#include "engine/characters/MotionConst.h"
#include "engine/characters/graph/ClipCrossFade.h"
#include "engine/characters/graph/ClipLayer.h"
#include "engine/entities/EntityType.h"
#include "host/objects/Component.h"

#include <optional>
#include <string>

namespace Fennic::Velin {

class PropStateAnimController final : public Host::Component {
    HOST_TYPE(PropStateAnimController, Host::Component, HOST_FIELD(m_transitionTime), HOST_FIELD(m_charaId),
              HOST_FIELD(m_entityType), HOST_FIELD(m_propAnimator), HOST_FIELD(m_idleMotionAvatarMask),
              HOST_FIELD(m_isLoadIdleMotion), HOST_FIELD(m_isLoadAdditionalMotion))

public:
    static constexpr int ANIMATION_SWITCH_WAIT_FRAMES = ClipCrossFade::ANIMATION_SWITCH_WAIT_FRAMES;

    /// Builds and plays the animation graph. The entity calls this when it wakes.
    void InitialiedCharaAnimcontroller();
    void DestroyAnimationGraph() { m_animGraph.Destroy(); }

    /// The animation id under which clips are looked up.
    int CharaID() const { return m_charaId; }

    /// Switches the motion after two frames. `type` selects the motion set in which the clip is looked up. `isInstant`
    /// switches without a cross-fade. `isSkipMotion` also jumps to the clip's end, or holds a looping clip at its
    /// beginning.
    void BlendNextMotion(MotionConst::MotionType type, const std::string& clipName, bool isInstant = false,
                         bool isSkipMotion = false);

    /// Fade the weight of a layer over the transition time, or set it at once with `isInstant`. They do nothing for a
    /// layer that the prop does not have.
    void SetIdleMotionWeight(float weight, bool isInstant);
    void SetAdditinalMotionWeight(float weight, bool isInstant);

protected:
    void OnDestroyed() override { DestroyAnimationGraph(); }

private:
    std::optional<float> FadeTime(bool isInstant) const;

    float m_transitionTime = 0.3f;  // seconds for each cross-fade and each fade of a layer
    int m_charaId = 100;
    EntityType m_entityType = EntityType::GlobalProp;  // only for authors
    Host::Ref<Host::StateAnimator> m_propAnimator;
    Host::Ref<Host::BoneMask> m_idleMotionAvatarMask;  // limits the bones that the idle clip moves
    bool m_isLoadIdleMotion = false;
    bool m_isLoadAdditionalMotion = false;

    Host::AnimationGraph m_animGraph;
    ClipCrossFade m_currentMotionMixer;
    ClipLayer m_idleMotionLayer;
    ClipLayer m_additionalMotionLayer;
};

}  // namespace Fennic::Velin
