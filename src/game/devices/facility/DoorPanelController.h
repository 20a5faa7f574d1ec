// The panel beside a door, which the player unlocks by keeping a hand on it until its gauge is full. The controller
// chooses the panel's animation, and feeds its gauge and sounds. The scene decides what the door does:
//
//     {"$template": "Doors/Panel", "$children": [{"$part": "Done", "$components": [
//         {"$type": "SimpleEvent", "$part": true, "m_event": [{"to": "#opening", "call": "Play"}]}]}]}
//
// That template wires the hover to the gauge, and the gauge to the operations below. "Done" also runs when a panel of
// the type `Block` is full: wire to it what tells the player that the door stays shut. A panel's forward axis points
// into the wall.
#pragma once

#include "game/devices/facility/DoorPanelDataHolder.h"
#include "game/interaction/parts/SceneParts.h"

namespace Fennic::Solvane {

class DoorPanelController final : public Host::Component {
    HOST_TYPE(DoorPanelController, Host::Component, HOST_FIELD(m_panelType), HOST_FIELD(m_requestPanelSkin),
              HOST_FIELD(m_panelEnableDistance), HOST_FIELD(m_dataHolder), HOST_OPERATION(OnPlay),
              HOST_OPERATION(OnSetRate), HOST_OPERATION(OnCancel), HOST_OPERATION(OnComplete),
              HOST_OPERATION(ResetIndicator), HOST_OPERATION(RequestCancelComplete))

public:
    using DoorPanelSkin = DoorPanelDataHolder::DoorPanelSkin;
    using AnimationType = DoorPanelDataHolder::AnimationType;

    HOST_INNER_ENUM(PanelType, Normal,
                    Block,         // the gauge fills, but the panel does not unlock
                    NotTouchable)  // the panel is only shown

    // ---- Called by the gauge's events: start, linear update, cancel, completion and reset ----

    void OnPlay();
    /// While a hand is on the panel, the shown fill never falls.
    void OnSetRate(float value);
    void OnCancel();
    /// Completes the panel. If the panel that was completed last still exists (even if it is this one), the completion
    /// is undone as soon as no normal sequence plays. Otherwise it lasts until the hand leaves.
    void OnComplete();
    void ResetIndicator();

    /// Undoes the completion as soon as no normal sequence plays, so that the panel can be used again.
    void RequestCancelComplete() { m_completeRequest = m_completeRequest || m_isComplete; }

    bool IsHover() const { return m_isHovered; }
    bool IsComplete() const { return m_isComplete && m_panelType != PanelType::Block; }
    /// Returns the requested skin, with `AR` in place of `Normal` if a scene with "AR" in its name was loaded when the
    /// panel started. This can be the panel's own scene or an earlier one; scenes that its own scene adds are loaded
    /// too late.
    DoorPanelSkin GetCurrentSkin() const;

    /// Returns the animation that follows `current` once that loops or has ended, or `current` if the panel stays in
    /// it.
    static AnimationType NextAnimation(AnimationType current, bool isComplete, bool isHovered, bool isShown);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    bool CheckShowable() const;
    void UndoCompletion();
    void AdvanceAnimation() const;
    float CalcIndicatorGauge() const;

    static inline Host::Ref<DoorPanelController> m_lastController;  // the panel that completed last

    PanelType m_panelType = PanelType::Normal;
    DoorPanelSkin m_requestPanelSkin = DoorPanelSkin::Normal;
    float m_panelEnableDistance = 20;  // metres along the floor, from the head, within which the panel is shown
    Host::Ref<DoorPanelDataHolder> m_dataHolder;

    bool m_isHovered = false;
    bool m_isComplete = false;
    bool m_completeRequest = false;  // the completion will be undone when no normal sequence plays
    float m_requestRate = 0;         // the gauge's linear fill
    bool m_isAROffice = false;
};

namespace DoorPanel {

/// The part that the hand touches. It can be hovered only while the player stands in front of the panel, not behind its
/// wall.
class DoorPanelInteractable final : public HandPanel::DeruVedHandPanelInteractable {
    HOST_TYPE(DoorPanelInteractable, HandPanel::DeruVedHandPanelInteractable)
};

}  // namespace DoorPanel
}  // namespace Fennic::Solvane
