/*
 * Finds the facts in the player's hands, decides who may take one, and carries its select events
 * to a receiver below the main menu. The sender looks for that receiver only after the engine's
 * initialization, and then hooks into the interactable.
 */
#include "game/investigation/probe_log/facts/FactItemInteractable.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/inventory/items/ItemQueries.h"
#include "host/interaction/TouchInteractor.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

std::vector<Host::Ref<FactItemInteractable>> FactItemInteractable::InHands() {
    std::vector<Host::Ref<FactItemInteractable>> facts;
    for (const auto& palm : Interaction::PlayerHands::BothPalms()) {
        // A palm may be missing, and what it selected first may be no fact. Both are skipped, so
        // the result can be empty.
        if (const auto fact = palm ? palm->FirstSelected().As<FactItemInteractable>() : nullptr) {
            facts.push_back(fact);
        }
    }
    return facts;
}

bool FactItemInteractable::IsSelectableBy(const Host::Ref<Host::Interactor>& interactor) const {
    // The flag turns away touching interactors only. Others go straight to the base check, which
    // has to agree in either case.
    return (m_isSelectable || !interactor.As<Host::ITouchableInteractor>()) &&
           GrabInteractable::IsSelectableBy(interactor);
}

void FactItemEventSender::OnCreated() {
    Velin::VelinManager::InitializeCompletedAsObservable().Subscribe([this] { Connect(); }).AddTo(this);
}

void FactItemEventSender::Connect() {
    const auto& menu = Velin::VelinManager::MainMenuController();
    const auto receiver = menu ? menu->Self()->GetBelow<FactItemEventReceiver>(Host::Inactive::Include) : nullptr;
    if (!receiver) {
        return;
    }
    // The model may outlive the menu by a moment when the program ends.
    const auto relay = [this, receiver](void (FactItemEventReceiver::*report)()) {
        return [this, receiver, report] {
            if (receiver) {
                const auto item = Item::ItemOf(Self());
                // The id is set before the event is raised, so that listeners can read it. It is
                // looked up anew at each event, and is empty if there is no item.
                receiver->FactItemId = item ? item->Id() : std::string();
                std::invoke(report, *receiver);
            }
        };
    };
    m_interactable->SelectEntered().Add(relay(&FactItemEventReceiver::OnSelectEntered)).AddTo(this);
    m_interactable->SelectExited().Add(relay(&FactItemEventReceiver::OnSelectExited)).AddTo(this);
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
