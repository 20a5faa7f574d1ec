#include "host/objects/Component.h"

#include "host/base/Guarded.h"
#include "host/objects/EndedMemory.h"
#include "host/objects/Lifecycle.h"
#include "host/objects/SceneObject.h"

namespace Host {

Component::Component() = default;
Component::~Component() = default;

void Component::SetEnabled(bool isEnabled) {
    if (std::exchange(m_isEnabled, isEnabled) != isEnabled && m_self) {
        Lifecycle::Update(*this);
    }
}

bool Component::IsActiveAndEnabled() const {
    return m_isEnabled && !m_isEnding && m_self && m_self->IsActiveInHierarchy();
}

const std::string& Component::ObjectName() const {
    return m_self ? m_self->ObjectName() : Object::ObjectName();
}

void Component::SetObjectName(std::string name) {
    m_self->SetObjectName(std::move(name));
}

void Component::Run(Hook hook) {
    using Method = void (Component::*)();
    static constexpr Method methods[] = {&Component::OnCreated,   &Component::OnEnabled,   &Component::OnStarted,
                                         &Component::OnFixedStep, &Component::OnFrame,     &Component::OnLateFrame,
                                         &Component::OnDisabled,  &Component::OnDestroyed, &Component::OnParentChanged};
    if (!m_type->Overrides(hook)) {
        return;
    }
    const EndedMemory memory;  // the hook may destroy this component
    Guarded([&] { (this->*methods[static_cast<int>(hook)])(); }, this);
}

}  // namespace Host
