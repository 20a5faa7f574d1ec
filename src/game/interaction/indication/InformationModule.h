// Shows moving lines and a glowing rim on an item while a hand holds it and presses the trigger. Once visible, they
// stay until that trigger is released. It works only for an `InteractableObject` with an item holder beside it, and
// only while the player wears avatar 100.
#pragma once

#include "host/base/Color.h"
#include "host/interaction/InteractionArgs.h"
#include "platform/VRDefine.h"

namespace Fennic::Velin {
class BaseEntityAddonRenderer;
}

namespace Fennic::Solvane::Item {
class IItem;
}

namespace Fennic::InteractableObject {

class InformationModule {
    HOST_TYPE(InformationModule, void, HOST_FIELD(m_Color), HOST_FIELD(m_LineParamWidth), HOST_FIELD(m_LineParamSpeed),
              HOST_FIELD(m_LineTiling), HOST_FIELD(m_LineDivisionZ), HOST_FIELD(m_RimColor),
              HOST_FIELD(m_RimParamWidth), HOST_FIELD(m_RimPower))

public:
    /// Without `itemData` the module never shows anything.
    void Initialize(const Host::Ref<Velin::BaseEntityAddonRenderer>& addOn,
                    const Host::Ref<Solvane::Item::IItem>& itemData);
    void Update();

    void OnSelectEntering(const Host::SelectEnterArgs& args);
    void OnSelectExiting(const Host::SelectExitArgs& args);

    /// Whether the effect shows.
    bool Active() const { return m_IsActive; }

private:
    void Show(bool isActive);

    static constexpr Host::Color Blue{0.2458025f, 0.4642937f, 1.304119f};

    Host::Color m_Color = Blue;      // of the lines
    float m_LineParamWidth = 0.05f;  // the share of their spacing that the lines cover
    float m_LineParamSpeed = 0.03f;  // metres per second
    float m_LineTiling = 30;         // lines per metre
    bool m_LineDivisionZ = false;    // the lines run along the world's z axis instead of upwards
    Host::Color m_RimColor = Blue;
    float m_RimParamWidth = 2.3f;  // the exponent of the rim's falloff: a higher one makes it thinner
    float m_RimPower = 1;          // its brightness

    Host::Ref<Velin::BaseEntityAddonRenderer> m_AddonRenderer;
    bool m_IsEnabled = false;
    Platform::VRDefine::HandType m_hand{};  // the last that took it
    bool m_IsSelectEntered = false;         // that hand still holds it
    bool m_IsActive = false;
};

}  // namespace Fennic::InteractableObject
