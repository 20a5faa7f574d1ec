// Small components that serve `InteractableObject`s: beside one, below one, or in the permanent scene for all of them.
#pragma once

#include "game/interaction/sockets/InteractionEventRelays.h"
#include "platform/VRDefine.h"

#include <optional>

namespace Fennic::InteractableObject {

class InteractableObject;

/// Keeps everybody away from an object for as long as this component is enabled.
class InteractionCanceller final : public Host::Component {
    HOST_TYPE(InteractionCanceller, Host::Component, HOST_FIELD(m_Interactable), HOST_OPERATION(Set))

public:
    /// Gives the object back the hand type that it had at the first enabling, or sets `None`. Does nothing before that.
    void Set(bool canInteract);

protected:
    void OnEnabled() override;
    void OnDisabled() override { Set(true); }

private:
    Host::Ref<InteractableObject> m_Interactable;

    std::optional<Platform::VRDefine::HandType> m_ownHandType;
};

/// Raises the hover and select events of the `InteractableObject` on its own scene object again.
class InteractionEventAddon final : public Solvane::Interaction::Event::BaseInteractionRelay {
    HOST_TYPE(InteractionEventAddon, BaseInteractionRelay)

protected:
    void OnStarted() override;
};

/// Holds the templates that all objects copy. Without it they show neither icons nor the particles of a memory.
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

/// Is put on the prop by an object with `m_HasFollowEntityParent`. When the prop is attached to something, the object
/// goes there in its place, and takes the prop back below itself. Both keep their poses in the world.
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
