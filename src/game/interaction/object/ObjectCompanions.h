// Small components that serve `InteractableObject`s: beside one, below one, or in the permanent scene for all of them.
#pragma once

#include "game/interaction/sockets/InteractionEventRelays.h"

namespace Fennic::InteractableObject {

class InteractableObject;

/// Blocks all interaction with an `InteractableObject` while this component is enabled. The object can be used again
/// once no canceller blocks it.
class InteractionCanceller final : public Host::Component {
    HOST_TYPE(InteractionCanceller, Host::Component, HOST_FIELD(m_Interactable), HOST_OPERATION(Set))

public:
    void Set(bool canInteract);

protected:
    void OnCreated() override;
    void OnEnabled() override { Set(false); }
    void OnDisabled() override { Set(true); }

private:
    Host::Ref<InteractableObject> m_Interactable;
};

/// Forwards the hover and select events of the `InteractableObject` on the same scene object.
class InteractionEventAddon final : public Solvane::Interaction::Event::BaseInteractionRelay {
    HOST_TYPE(InteractionEventAddon, BaseInteractionRelay)

protected:
    void OnStarted() override;
};

/// Holds the templates of the icons and memory particles that all `InteractableObject`s copy. Without it neither
/// appears.
class InteractableObjectResourceHolder final : public Host::Component {
    HOST_TYPE(InteractableObjectResourceHolder, Host::Component, HOST_FIELD(ZaruParticlePrefab),
              HOST_FIELD(ZaruParticleSecondPrefab), HOST_FIELD(IndicateIconPrefab))

public:
    /// The holder that was created last. Empty when there is none.
    static const Host::Ref<InteractableObjectResourceHolder>& Instance() { return s_instance; }

    Host::Ref<Host::SceneObject> ZaruParticlePrefab;        // has `Host::Particles` at or below its root
    Host::Ref<Host::SceneObject> ZaruParticleSecondPrefab;  // the same for the second look
    Host::Ref<Host::SceneObject> IndicateIconPrefab;        // has an `IndicateIcon` on its root

protected:
    void OnCreated() override { s_instance = this; }

private:
    static inline Host::Ref<InteractableObjectResourceHolder> s_instance;
};

/// An `InteractableObject` with `m_HasFollowEntityParent` adds this to its prop. When the prop gets a new parent, the
/// object is attached there instead, and the prop becomes the object's child again. Both keep their world poses.
class PropParentWatcher final : public Host::Component {
    HOST_TYPE(PropParentWatcher, Host::Component)

public:
    void KeepBelow(const Host::Ref<Host::Transform>& object) { m_object = object; }

protected:
    void OnParentChanged() override;

private:
    Host::Ref<Host::Transform> m_object;
};

}  // namespace Fennic::InteractableObject
