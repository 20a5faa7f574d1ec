/*
 * Subscribes each detector, at its creation, to the events of one interactor or interactable. The
 * hover detectors pass the current hovers to their processor, which keeps the list and invokes the
 * authored events, whereas the select detectors keep no list and pass on grabs and releases
 * directly.
 */
#include "game/exploration/psychometry/PsychometryDetectors.h"

#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"

namespace Fennic::Solvane::Psychometry::Impl {

void PsychometryHandHoverDetector::OnCreated() {
    if (!m_interactable) {
        return;
    }
    // The list is rebuilt from all current hovers at each event, so entering and leaving can share
    // one handler.
    const auto process = [this] { m_processor.Process(m_interactable->Hovering()); };
    m_interactable->HoverEntered().Add(process).AddTo(this);
    m_interactable->HoverExited().Add(process).AddTo(this);
}

void PsychometryObjectHoverDetector::OnCreated() {
    const auto process = [this] { m_processor.Process(m_interactor->Hovered()); };
    m_interactor->HoverEntered().Add(process).AddTo(this);
    m_interactor->HoverExited().Add(process).AddTo(this);
}

void PsychometryObjectSelectDetector::OnCreated() {
    const auto tell = [](Host::AuthoredEvent<Host::Ref<IPsychometryObject>>& event) {
        return [&event](const Host::InteractionArgs& args) {
            if (const auto object = FindBeside<IPsychometryObject>(args.interactable); object && object->Available()) {
                event.Invoke(object);
            }
        };
    };
    m_interactor->SelectEntered().Add(tell(m_onSelectEntered)).AddTo(this);
    m_interactor->SelectExited().Add(tell(m_onSelectExited)).AddTo(this);
}

void SimpleSelectDetector::OnCreated() {
    if (m_interactable) {
        m_interactable->SelectEntered().Add([this] { m_onSelectEntered.Invoke(); }).AddTo(this);
        m_interactable->SelectExited()
            .AsObservable()
            .Where([this] { return !m_interactable->IsSelected(); })
            .Subscribe([this] { m_onSelectExited.Invoke(); })
            .AddTo(this);
    }
}

}  // namespace Fennic::Solvane::Psychometry::Impl
