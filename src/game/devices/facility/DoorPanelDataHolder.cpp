/*
 * Switches between the looks of a door panel and tracks which animation is requested and which is
 * running. PlayAnimation stores a request and starts the animator; UpdateState later turns the
 * request into the current state. The controller reads IsLoop and IsMotionEnd to learn when it may
 * choose again, so both must describe the current state and not one that is still pending.
 */
#include "game/devices/facility/DoorPanelDataHolder.h"

#include "foundation/core/IfThere.h"
#include "host/picture/materials/Material.h"

namespace Fennic::Solvane {
namespace {

using AnimationType = DoorPanelDataHolder::AnimationType;

std::string StateNameOf(AnimationType type) {
    switch (type) {
        case AnimationType::None:
            return "";
        case AnimationType::HoverToWait:
            return "Hover_to_Wait";
        case AnimationType::UnlockedToWait:
            return "Unlocked_to_Wait";
        case AnimationType::WaitToHover:
            return "Wait_to_Hover";
        default:
            return Host::EnumText(type);
    }
}

}  // namespace

void DoorPanelDataHolder::OnCreated() {
    // A look without a gauge, or a gauge without a material, is skipped, so the list can be
    // shorter than three or empty.
    for (const auto& gauge : {m_references.NormalGauge, m_references.ARGauge, m_references.HotelGauge}) {
        if (const auto material = gauge ? gauge->OwnMaterial() : nullptr) {
            m_gaugeMaterials.push_back(material);
        }
    }
}

const DoorPanelDataHolder::Sounds& DoorPanelDataHolder::GetSound(DoorPanelSkin skin) const {
    if (skin == DoorPanelSkin::AR) {
        return m_references.ARSounds;
    }
    return skin == DoorPanelSkin::Hotel ? m_references.HotelSounds : m_references.NormalSounds;
}

void DoorPanelDataHolder::DisableCollision() const {
    SetActiveIfThere(m_references.Collision, false);
}

void DoorPanelDataHolder::SetIndicatorGaugeRate(float rate) const {
    static const int FillAmount = Host::PropertyId("_FillAmount");
    // Every collected gauge gets the rate, also those of hidden looks, so a change of skin shows
    // the right fill at once.
    for (const auto& material : m_gaugeMaterials) {
        material->SetFloat(FillAmount, rate);
    }
}

// ---- Animation ----

std::string DoorPanelDataHolder::CreateAnimationName(DoorPanelSkin skin, AnimationType type) {
    return fmt::format("DHP_{}_{}", StateNameOf(type), skin == DoorPanelSkin::None ? "" : Host::EnumText(skin));
}

void DoorPanelDataHolder::PlayAnimation(DoorPanelSkin skin, AnimationType type) {
    SetActiveIfThere(m_references.Normal, skin == DoorPanelSkin::Normal);
    SetActiveIfThere(m_references.AR, skin == DoorPanelSkin::AR);
    SetActiveIfThere(m_references.Hotel, skin == DoorPanelSkin::Hotel);

    const std::string state = CreateAnimationName(skin, type);
    m_requested = {skin, type, Host::IdOf(state)};
    m_references.Animator->Self()->SetActive(type != AnimationType::None);
    // The animator's object is off now and has no state to start, so the request is made current
    // without waiting for the late update.
    if (type == AnimationType::None) {
        UpdateState();
    } else {
        m_references.Animator->Play(state);
    }
}

void DoorPanelDataHolder::UpdateState() {
    // Taking the request also clears it. Without one, the current state stays as it is.
    m_current = std::exchange(m_requested, std::nullopt).value_or(m_current);
}

bool DoorPanelDataHolder::IsLoop() const {
    // The activity test comes first, so a hidden animator is not asked for its state.
    return !m_references.Animator->Self()->IsActiveInHierarchy() || m_references.Animator->Current().loops;
}

bool DoorPanelDataHolder::IsMotionEnd() const {
    // Until the request is taken over, the animator may still report the old animation, whose end
    // must not count. After that the state has to match too. A time of 0.98 is still running, and
    // 1 or more has ended.
    return !IsLoop() && !m_requested && IsTransition() && m_references.Animator->Current().time >= 1;
}

std::string DoorPanelDataHolder::CurrentMotionName() const {
    return fmt::format("{} {}", CreateAnimationName(m_current.skin, m_current.type),
                       m_references.Animator->Current().time);
}

}  // namespace Fennic::Solvane
