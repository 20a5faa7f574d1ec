// Props with an animator of their own. `EntityAnimProp` is the plain one.
#pragma once

#include "engine/entities/BaseEntityProp.h"

namespace Host {
class StateAnimator;
}

namespace Fennic::Velin {

class BaseEntityPropAnimatable : public BaseEntityProp {
    HOST_TYPE(BaseEntityPropAnimatable, BaseEntityProp, HOST_FIELD(m_animator))

public:
    /// May be empty.
    const Host::Ref<Host::StateAnimator>& EditorAnimator() const { return m_animator; }
    void SetEditorAnimator(const Host::Ref<Host::StateAnimator>& animator) { m_animator = animator; }

protected:
    BaseEntityPropAnimatable() = default;

private:
    Host::Ref<Host::StateAnimator> m_animator;
};

class EntityAnimProp : public BaseEntityPropAnimatable {
    HOST_TYPE(EntityAnimProp, BaseEntityPropAnimatable)
};

}  // namespace Fennic::Velin
