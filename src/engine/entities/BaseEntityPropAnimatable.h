// Props with an animator. Game features derive their own from `BaseEntityPropAnimatable`; all others are
// `EntityAnimProp`s.
#pragma once

#include "engine/entities/BaseEntityProp.h"

namespace Host {
class StateAnimator;
}

namespace Fennic::Velin {

class PropStateAnimController;

class BaseEntityPropAnimatable : public BaseEntityProp {
    HOST_TYPE(BaseEntityPropAnimatable, BaseEntityProp, HOST_FIELD(m_animator), HOST_FIELD(m_propAnimController))

public:
    /// The animator of the prop. May be empty.
    const Host::Ref<Host::StateAnimator>& EditorAnimator() const { return m_animator; }
    void SetEditorAnimator(const Host::Ref<Host::StateAnimator>& animator) { m_animator = animator; }

    /// Plays the animations of the prop. May be empty. Its animation graph is built when the prop is created.
    const Host::Ref<PropStateAnimController>& PropAnimController() const { return m_propAnimController; }
    const Host::Ref<PropStateAnimController>& EditorPropAnimController() const { return m_propAnimController; }
    void SetEditorPropAnimController(const Host::Ref<PropStateAnimController>& anim) { m_propAnimController = anim; }

protected:
    BaseEntityPropAnimatable() = default;

    void OnEntityPropAwake() override;

private:
    Host::Ref<Host::StateAnimator> m_animator;
    Host::Ref<PropStateAnimController> m_propAnimController;
};

class EntityAnimProp : public BaseEntityPropAnimatable {
    HOST_TYPE(EntityAnimProp, BaseEntityPropAnimatable)
};

}  // namespace Fennic::Velin
