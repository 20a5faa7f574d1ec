// Components that report to content what one interactor or interactable touches and grabs:
//
//     { "$type": "PsychometryHandHoverDetector", "m_interactable": "#thing",
//       "m_onHoverEntered": [ { "to": "#glow", "call": "Play" } ], "m_onHoverExited": [ { "to": "#glow", "call": "Stop" } ] }
//
// They work from their creation on, even while they are disabled.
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
    Host::AuthoredEvent<> m_onHoverEntered;  // invoked when the first hand touches it
    Host::AuthoredEvent<> m_onHoverExited;   // invoked when the last hand has left
    InteractionProcessor<IPsychometryHand> m_processor{m_onHoverEntered, m_onHoverExited};
};

/// Lists the psychometry objects that one interactor touches, including those that cannot be read now.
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

/// Reports when an interactor grabs a psychometry object that can be read, and when it releases one.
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

/// Reports when an interactable is grabbed, and when nothing holds it any more. Without an interactable it does
/// nothing.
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
