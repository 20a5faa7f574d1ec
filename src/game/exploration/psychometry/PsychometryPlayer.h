// Lets one hand read objects: the hand grabs a psychometry object, and the trigger input fills that object's indicator.
//
//     { "$type": "PsychometryPlayer", "m_interactor": "#palm",
//       "m_inputTrigger": "Platform/RightTrigger", "m_inputUntrigger": "Reading/RightReleased",
//       "m_onComplete": [ { "to": "#show", "call": "OnComplete" } ] }
//
// PsychometryPlayerProcessor.h explains when each event is invoked. A player that is disabled stops reading without an
// event, and ignores its hand until it is enabled again.
#pragma once

#include "game/exploration/psychometry/PsychometryPlayerProcessor.h"
#include "host/interaction/InteractionArgs.h"
#include "host/objects/AuthoredEvent.h"

#include <optional>

namespace Fennic::Platform {
class BooleanInputBase;
}

namespace Fennic::Solvane::Psychometry::Impl {

class BasePsychometryPlayer : public Host::Component {
    HOST_TYPE(BasePsychometryPlayer, Host::Component, HOST_FIELD(m_interactor), HOST_FIELD(m_inputTrigger),
              HOST_FIELD(m_inputUntrigger), HOST_FIELD(m_onHoverEnterdEvent), HOST_FIELD(m_onHoverExitedEvent),
              HOST_FIELD(m_onSelectEnteredEvent), HOST_FIELD(m_onSelectExitedEvent), HOST_FIELD(m_onResume),
              HOST_FIELD(m_onCancel), HOST_FIELD(m_onUpdate), HOST_FIELD(m_onComplete),
              HOST_OPERATION(RequestSelectCancel))

public:
    /// Makes the hand release the object that it is reading. Does nothing if there is none.
    void RequestSelectCancel();

    /// Returns the object that is being read, or an empty reference if there is none.
    Host::Ref<IPsychometryObject> GetSelectedPsychometryObject() const;
    bool IsStaticObjectSelected() const { return m_processor && m_processor->IsStaticObjectSelected(); }

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

    /// Whether this player can read the object.
    virtual bool Accepts(const IPsychometryObject& target) const = 0;

    /// Ends the grab that started the reading. All references in `selection` are valid.
    virtual void CancelSelection(const Host::InteractionArgs& selection) const;

private:
    PsychometryPlayerProcessor::Parts MakeParts();
    void ListenToInteractor();

    Host::Ref<Host::Interactor> m_interactor;  // required, like the two inputs
    Host::Ref<Platform::BooleanInputBase> m_inputTrigger;
    Host::Ref<Platform::BooleanInputBase> m_inputUntrigger;
    Host::AuthoredEvent<> m_onHoverEnterdEvent;
    Host::AuthoredEvent<> m_onHoverExitedEvent;
    Host::AuthoredEvent<> m_onSelectEnteredEvent;
    Host::AuthoredEvent<> m_onSelectExitedEvent;
    Host::AuthoredEvent<> m_onResume;
    Host::AuthoredEvent<> m_onCancel;
    Host::AuthoredEvent<float> m_onUpdate;
    Host::AuthoredEvent<> m_onComplete;

    std::optional<PsychometryPlayerProcessor> m_processor;  // empty until the player is created
    Host::InteractionArgs m_selection;                      // the last grab that started a reading
};

/// Can read every available object.
class PsychometryPlayer final : public BasePsychometryPlayer {
    HOST_TYPE(PsychometryPlayer, BasePsychometryPlayer)

protected:
    bool Accepts(const IPsychometryObject& target) const override { return target.Available(); }
};

/// Can only read static objects. `RequestSelectCancel` makes all hands release the object, and its own hand release
/// everything.
class PsychometryHoverPlayer final : public BasePsychometryPlayer {
    HOST_TYPE(PsychometryHoverPlayer, BasePsychometryPlayer)

protected:
    bool Accepts(const IPsychometryObject& target) const override { return target.IsStatic() && target.Available(); }
    void CancelSelection(const Host::InteractionArgs& selection) const override;
};

}  // namespace Fennic::Solvane::Psychometry::Impl
