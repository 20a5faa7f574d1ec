/*
 * Limits a panel to one hand, spins an object, passes an animated colour to a material each frame,
 * and delays the culling of texts; the four components share no state.
 */
#include "game/minigames/steps/CaseCompanions.h"

#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::StateSequence {

bool ActivationPanelInteractable100100::IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const {
    using Platform::VRDefine::HandType;
    const auto& hub = Platform::VRPlatformManager::Instance();
    // `None` is refused before the comparison below, where an interactor whose hand is also `None`
    // would otherwise match.
    if (!hub || TargetHandType == HandType::None || !SimpleInteractable::IsHoverableBy(interactor)) {
        return false;
    }
    return TargetHandType == HandType::Both || hub->CheckInteractorHandType(interactor) == TargetHandType;
}

void CasebarrierRotation::OnFrame() {
    Place()->Turn({0, RotationSpeed * RotationSpeedRate * Host::Clock::FrameTime(), 0});
}

void ColorParamaters::OnCreated() {
    m_Material = Self()->Get<Host::Visual>()->OwnMaterial();
}

void ColorParamaters::OnFrame() {
    static const int baseColor = Host::PropertyId("_BaseColor");
    if (m_Material) {
        m_Material->SetColor(baseColor, Host::ToLinear(m_BaseColor));
    }
}

Host::Task<> TutorialTextCulling::CullAsync(Host::Ref<Host::TextVisual> text) {
    co_await Host::Frames(2, Lifetime());
    // The text is tested after the wait, since it may be unset or may have gone within those two
    // frames.
    if (text) {
        text->SetIsCulled(true);
    }
}

}  // namespace Fennic::Solvane::StateSequence
