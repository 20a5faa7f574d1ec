#include "game/interaction/indication/InformationModule.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/interaction/indication/MaterialValues.h"
#include "game/interaction/object/GameState.h"

namespace Fennic::InteractableObject {

using Platform::VRDefine::HandType;

void InformationModule::Initialize(const Host::Ref<Velin::BaseEntityAddonRenderer>& addOn,
                                   const Host::Ref<Solvane::Item::IItem>& itemData) {
    m_AddonRenderer = addOn;
    m_IsEnabled = static_cast<bool>(itemData);
}

void InformationModule::SetIsHeld(const Host::InteractionArgs& args, bool isHeld) {
    if (Solvane::Interaction::PlayerHands::SideOf(args.interactor) == HandType::Right) {
        m_IsSelectEntered = isHeld;
    }
}

void InformationModule::Update() {
    if (!m_IsEnabled || !(m_IsSelectEntered || m_IsActive)) {
        return;
    }
    const bool isAskedFor = GameState::IsTriggerPressed(HandType::Right) && GameState::HasOwnRightHand();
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
