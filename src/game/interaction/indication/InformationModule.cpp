/*
 * Records which hand holds the item and switches an effect in its materials by that hand's
 * trigger. The select events only keep the hand and the hold; `Update` compares what is asked for
 * with what shows and calls `Show` on a difference, so the materials are written once per change
 * rather than in every frame.
 */
#include "game/interaction/indication/InformationModule.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/interaction/indication/MaterialValues.h"
#include "game/interaction/object/GameState.h"

namespace Fennic::InteractableObject {

using Platform::VRDefine::HandType;
using Solvane::Interaction::PlayerHands::SideOf;

void InformationModule::Initialize(const Host::Ref<Velin::BaseEntityAddonRenderer>& addOn,
                                   const Host::Ref<Solvane::Item::IItem>& itemData) {
    m_AddonRenderer = addOn;
    m_IsEnabled = static_cast<bool>(itemData);
}

void InformationModule::OnSelectEntering(const Host::SelectEnterArgs& args) {
    const HandType hand = SideOf(args.interactor);
    m_IsSelectEntered = hand != HandType::None;
    m_hand = m_IsSelectEntered ? hand : m_hand;  // a socket presses no trigger
}

void InformationModule::OnSelectExiting(const Host::SelectExitArgs& args) {
    // Only the last hand to take it counts: if the right hand takes it from the left, the left's
    // release changes nothing, and the right's ends the hold.
    m_IsSelectEntered &= SideOf(args.interactor) != m_hand;
}

void InformationModule::Update() {
    // An effect that shows is still watched after the item is let go, or releasing the trigger
    // later would not hide it.
    if (!m_IsEnabled || !(m_IsSelectEntered || m_IsActive)) {
        return;
    }
    const bool isAskedFor = GameState::IsTriggerPressed(m_hand) && GameState::HasOwnRightHand();
    if (isAskedFor != m_IsActive) {
        Show(isAskedFor);
    }
}

void InformationModule::Show(bool isActive) {
    m_IsActive = isActive;
    if (!m_AddonRenderer) {
        return;
    }
    const auto set = [&](const char* property, const glm::vec4& value) {
        SetWhereDeclared(m_AddonRenderer->ManagedMaterials(), property, isActive ? value : glm::vec4(0));
    };
    set("_InformationIndicateParam", {m_LineParamSpeed, m_LineTiling, m_LineParamWidth, m_LineDivisionZ ? 1 : 0});
    set("_InformationIndicateLineColor", glm::vec4(m_Color));
    set("_InformationIndicateRimColor", glm::vec4(m_RimColor));
    set("_InformationIndicateRimParam", {m_RimParamWidth, m_RimPower, 0, 0});
}

}  // namespace Fennic::InteractableObject
