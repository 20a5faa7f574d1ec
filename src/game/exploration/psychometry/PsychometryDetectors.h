// Components that turn the touches and grabs of one interactor or interactable into lists and events for content:
//
//     { "$type": "PsychometryHandHoverDetector", "m_interactable": "#thing",
//       "m_onHoverEntered": [ { "to": "#glow", "call": "Play" } ], "m_onHoverExited": [ { "to": "#glow", "call": "Stop" } ] }
//
// They listen from their creation on, also while they are disabled.
#pragma once

#include "game/exploration/psychometry/InteractionProcessor.h"
#include "game/exploration/psychometry/PsychometryBases.h"

namespace Host {
class Interactable;
class Interactor;
}  // namespace Host

namespace Fennic::Solvane::Psychometry::Impl {

/// Lists the psychometry hands that touch one interactable. Without an interactable it lists none.
class PsychometryHandHoverDetector final : public PsychometryHandHoverDetectorBase {
    HOST_TYPE(PsychometryHandHoverDetector, PsychometryHandHoverDetectorBase, HOST_FIELD(m_interactable),
              HOST_FIELD(m_onHoverEntered), HOST_FIELD(m_onHoverExited))

public:
    const std::vector<Host::Ref<IPsychometryHand>>& Hovers() const override { return m_processor.Hovers(); }

protected:
    void OnCreated() override;
    void OnFrame() override { m_processor.DropDestroyed(); }

private:
    Host::Ref<Host::Interactable> m_interactable;
    Host::AuthoredEvent<> m_onHoverEntered;  // the first hand has come
    Host::AuthoredEvent<> m_onHoverExited;   // the last one has gone
    InteractionProcessor<IPsychometryHand> m_processor{m_onHoverEntered, m_onHoverExited};
};

/// Lists the psychometry objects that one interactor touches, available or not.
class PsychometryObjectHoverDetector final : public PsychometryObjectHoverDetectorBase {
    HOST_TYPE(PsychometryObjectHoverDetector, PsychometryObjectHoverDetectorBase, HOST_FIELD(m_interactor),
              HOST_FIELD(m_onHoverEntered), HOST_FIELD(m_onHoverExited))

public:
    const std::vector<Host::Ref<IPsychometryObject>>& Hovers() const override { return m_processor.Hovers(); }

protected:
    void OnCreated() override;
    void OnFrame() override { m_processor.DropDestroyed(); }

private:
    Host::Ref<Host::Interactor> m_interactor;  // required
    Host::AuthoredEvent<> m_onHoverEntered;
    Host::AuthoredEvent<> m_onHoverExited;
    InteractionProcessor<IPsychometryObject> m_processor{m_onHoverEntered, m_onHoverExited};
};

/// Tells when one interactor takes an available psychometry object, and when it lets one go.
class PsychometryObjectSelectDetector final : public Host::Component {
    HOST_TYPE(PsychometryObjectSelectDetector, Host::Component, HOST_FIELD(m_interactor), HOST_FIELD(m_onSelectEntered),
              HOST_FIELD(m_onSelectExited))

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::Interactor> m_interactor;  // required
    Host::AuthoredEvent<Host::Ref<IPsychometryObject>> m_onSelectEntered;
    Host::AuthoredEvent<Host::Ref<IPsychometryObject>> m_onSelectExited;
};

/// Tells when anybody takes one interactable, and lets it go. Without an interactable it does nothing.
class SimpleSelectDetector final : public Host::Component {
    HOST_TYPE(SimpleSelectDetector, Host::Component, HOST_FIELD(m_interactable), HOST_FIELD(m_onSelectEntered),
              HOST_FIELD(m_onSelectExited))

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::Interactable> m_interactable;
    Host::AuthoredEvent<> m_onSelectEntered;
    Host::AuthoredEvent<> m_onSelectExited;
};

}  // namespace Fennic::Solvane::Psychometry::Impl
