/*
 * Drives the hinge from one openness value and switches two sets of interactables against each
 * other. A swing ends in the same SetDefaultState that makes the immediate change, so both finish
 * with the lid exactly at one end.
 */
#include "game/devices/facility/OreBox.h"

#include "host/objects/SceneObject.h"
#include "host/tweens/Tween.h"

namespace Fennic::Solvane::OreBox {
namespace {

// An item that the player has taken may be gone.
void SetAllEnabled(const std::vector<Host::Ref<Host::Interactable>>& interactables, bool isEnabled) {
    for (const auto& interactable : interactables) {
        if (interactable) {
            interactable->SetEnabled(isEnabled);
        }
    }
}

}  // namespace

void OreBox::SetDefaultState(bool isOpened) {
    SetLid(isOpened ? 1 : 0);
    SetAllEnabled(m_references.OreBox, !isOpened);
    SetAllEnabled(m_references.OreItem, isOpened);
}

Host::Task<> OreBox::SwingAsync(bool isOpening, Host::CancellationToken token) {
    if (m_params.OpenTime > 0) {
        // The tween starts at the opposite end, not at the lid's present angle: opening runs from
        // 0 to 1, closing from 1 to 0.
        const float from = isOpening ? 0 : 1;
        co_await Host::Tween::To([from] { return from; }, [this](float openness) { SetLid(openness); }, 1 - from,
                                 m_params.OpenTime)
            .Ease(Host::Ease::InOutCubic)
            .LinkTo(this)
            .Async(token, Host::OnCancel::StopAndThrow);
    }
    // A cancelled swing throws before this line, so the interactables stay as they were.
    SetDefaultState(isOpening);
}

void OreBox::SetLid(float openness) const {
    m_references.Rotater->Place()->SetLocalEulerAngles({openness * m_params.OpenDegree, 0, 0});
}

}  // namespace Fennic::Solvane::OreBox
