// The panel beside a door, which the player unlocks by keeping a hand on it until its gauge is full. The controller
// chooses the panel's animation, and feeds its gauge and sounds. What the door does is the scene's business:
//
//     {"$template": "Doors/Panel", "$children": [{"$part": "Done", "$components": [
//         {"$type": "SimpleEvent", "$part": true, "m_event": [{"to": "#opening", "call": "Play"}]}]}]}
//
// That template wires the hover to the gauge, and the gauge to the operations below. A panel's forward axis points into
// the wall.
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
                    Block,         // the gauge fills, but the panel never unlocks
                    NotTouchable)  // it is only shown

    // ---- For the gauge's start, linear update, cancel, completion and reset ----

    void OnPlay();
    /// While a hand is on the panel, the shown fill never falls.
    void OnSetRate(float value);
    void OnCancel();
    /// The first completion of all lasts until the hand leaves. While the panel that completed last still exists, a
    /// completion asks for its own undo.
    void OnComplete();
    void ResetIndicator();

    /// Undoes the completion as soon as no normal sequence plays, so that the panel can be used again.
    void RequestCancelComplete() { m_completeRequest = m_completeRequest || m_isComplete; }

    bool IsHover() const { return m_isHovered; }
    bool IsComplete() const { return m_isComplete && m_panelType != PanelType::Block; }
    /// The requested skin; but `AR` in place of `Normal` when a scene with "AR" in its name was loaded at the start.
    /// That is the panel's own scene or an earlier one: those that its scene adds come too late.
    DoorPanelSkin GetCurrentSkin() const;

    /// What follows `current` once that loops or has ended; `current` itself when the panel stays in it.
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
    bool m_completeRequest = false;  // the completion is to be undone
    float m_requestRate = 0;         // the gauge's linear fill
    bool m_isAROffice = false;
};

namespace DoorPanel {

/// What the hand touches. It accepts a hover only while the player stands before the panel, not behind its wall.
class DoorPanelInteractable final : public HandPanel::DeruVedHandPanelInteractable {
    HOST_TYPE(DoorPanelInteractable, HandPanel::DeruVedHandPanelInteractable)
};

}  // namespace DoorPanel
}  // namespace Fennic::Solvane
