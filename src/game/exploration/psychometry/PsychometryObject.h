// The hand that reads, and the object that is read. Each must be on the same object as its interactor or interactable.
// If it is elsewhere, a proxy must take its place there. `Run` is not called automatically, so let the indicator's
// event call it:
//
//     { "$type": "PsychometryObject", "m_isStatic": true, "m_indicator": "#thing",
//       "m_triggerEvent": [ { "to": "#memory", "call": "Play" } ] },
//     { "$type": "PsychometryIndicator", "m_onCompletion": [ { "to": "#thing", "call": "Run" } ] }
#pragma once

#include "game/exploration/psychometry/PsychometryBases.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/SceneObject.h"

#include <typeinfo>

namespace Fennic::Solvane::Psychometry::Impl {

/// A component that stands in for a hand or an object elsewhere. Its target may be another proxy.
class IPsychometryProxy {
public:
    virtual ~IPsychometryProxy() = default;
    virtual Host::Ref<Host::Component> Target() const = 0;
};

namespace PsychometryProxyExtensions {

/// Throws `PsychometryException` unless `target` leads to a real hand or object, directly or through other proxies.
/// `role` is the base class that both have in common.
void CheckProxyTarget(const Host::Component& proxy, const Host::Ref<Host::Component>& target,
                      const std::type_info& role);

/// Calls `CheckProxyTarget`, and destroys the proxy if that fails. Otherwise the proxy is destroyed together with its
/// target. A proxy that still exists can therefore always be used.
void TieToTarget(Host::Component& proxy, const Host::Ref<Host::Component>& target, const std::type_info& role);

}  // namespace PsychometryProxyExtensions

class PsychometryHand final : public PsychometryHandBase {
    HOST_TYPE(PsychometryHand, PsychometryHandBase)

public:
    glm::vec3 Position() const override { return Place()->Position(); }
};

class PsychometryHandProxy final : public PsychometryHandBase, public IPsychometryProxy {
    HOST_TYPE(PsychometryHandProxy, PsychometryHandBase, HOST_FIELD(m_target))

public:
    Host::Ref<Host::Component> Target() const override { return m_target; }
    glm::vec3 Position() const override { return m_target->Position(); }

protected:
    void OnCreated() override { PsychometryProxyExtensions::TieToTarget(*this, m_target, typeid(PsychometryHandBase)); }

private:
    Host::Ref<PsychometryHandBase> m_target;
};

class PsychometryObject final : public PsychometryObjectBase {
    HOST_TYPE(PsychometryObject, PsychometryObjectBase, HOST_FIELD(m_available), HOST_FIELD(m_isStatic),
              HOST_FIELD(m_indicator), HOST_FIELD(m_triggerEvent), HOST_FIELD(m_attachTransform),
              HOST_OPERATION(SetAvailable))

public:
    bool Available() const override { return m_available; }

    /// Takes effect at the next touch or grab.
    void SetAvailable(bool value) { m_available = value; }

    bool IsStatic() const override { return m_isStatic; }
    glm::vec3 Position() const override { return Place()->Position(); }
    Host::Ref<Host::Transform> AttachTransform() const override { return m_attachTransform; }
    void Run() override { m_triggerEvent.Invoke(); }
    Host::Ref<IPsychometryIndicator> Indicator() const override { return m_indicator; }

private:
    bool m_available = true;
    bool m_isStatic = false;
    Host::Ref<PsychometryIndicatorBase> m_indicator;  // if empty, the object cannot be read
    Host::AuthoredEvent<> m_triggerEvent;
    Host::Ref<Host::Transform> m_attachTransform;
};

class PsychometryObjectProxy final : public PsychometryObjectBase, public IPsychometryProxy {
    HOST_TYPE(PsychometryObjectProxy, PsychometryObjectBase, HOST_FIELD(m_target))

public:
    Host::Ref<Host::Component> Target() const override { return m_target; }
    bool Available() const override { return m_target->Available(); }
    bool IsStatic() const override { return m_target->IsStatic(); }
    glm::vec3 Position() const override { return m_target->Position(); }
    Host::Ref<Host::Transform> AttachTransform() const override { return m_target->AttachTransform(); }
    void Run() override { m_target->Run(); }
    Host::Ref<IPsychometryIndicator> Indicator() const override { return m_target->Indicator(); }

protected:
    void OnCreated() override {
        PsychometryProxyExtensions::TieToTarget(*this, m_target, typeid(PsychometryObjectBase));
    }

private:
    Host::Ref<PsychometryObjectBase> m_target;
};

}  // namespace Fennic::Solvane::Psychometry::Impl

namespace Fennic::Solvane::Psychometry::Impl::Second {

/// Shows one of two versions of an object: the second if the file switch is on, otherwise the first. The switch is read
/// only once, at creation.
class PsychometryObjectSwitcher final : public Host::Component {
    HOST_TYPE(PsychometryObjectSwitcher, Host::Component, HOST_FIELD(m_firstObject), HOST_FIELD(m_secondObject),
              HOST_FIELD(m_fileFlagIndex))

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::SceneObject> m_firstObject;
    Host::Ref<Host::SceneObject> m_secondObject;
    int m_fileFlagIndex = 0;
};

}  // namespace Fennic::Solvane::Psychometry::Impl::Second
