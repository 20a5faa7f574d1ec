/*
 * Turns a hand's grab into writes from source to target. The first select since the last exit runs
 * `Execute`, which leaves out holders without a side and writes the shared pair, then the pair of
 * the hand's side, where enabled.
 */
#include "game/interaction/object/GrabFlagModule.h"

#include "foundation/core/EnumExtension.h"
#include "game/interaction/hands/PlayerHands.h"

namespace Fennic::InteractableObject {

void GrabFlagModule::OnSelectEntering(const Host::SelectEnterArgs& args) {
    if (!std::exchange(m_IsSelectEntered, true)) {
        Execute(args.interactor);
    }
}

void GrabFlagModule::Execute(const Host::Ref<Host::Interactor>& interactor) const {
    using Platform::VRDefine::HandType;
    const auto write = [this](TargetHands bit, const auto& source, const auto& target) {
        if (EnumExtension::HasFlagBit(m_TargetHand, bit)) {
            target.SetValue(nullptr, source.GetValue(nullptr));
        }
    };

    const HandType side = Solvane::Interaction::PlayerHands::SideOf(interactor);
    if (side == HandType::None) {
        return;
    }
    // With `m_TargetHand` at 5 (`Both` and `Left`), a left grab writes two pairs and a right grab
    // one.
    write(TargetHands::Both, Source, Target);
    if (side == HandType::Right) {
        write(TargetHands::Right, RightSource, RightTarget);
    } else {
        write(TargetHands::Left, LeftSource, LeftTarget);
    }
}

}  // namespace Fennic::InteractableObject
