// The panel of a lift. When it starts, it gives each floor button its state, from the layout whose condition holds.
// After that it lets the player use one button at a time, and lights the arrow towards the chosen floor:
//
//     {"$type": "ElevatorController", "m_elevatorButtons": ["#up", "#ground"],
//      "m_defaultButtonEntities": ["Lighthouse/Lift/AtGround", "Lighthouse/Lift/ToLanding"]}
//
// The trips are the buttons' sequences. A panel reads its conditions once and never changes its current floor, so each
// landing has a panel of its own.
#pragma once

#include "engine/core/values/StateWatcher.h"
#include "game/devices/facility/ElevatorButton.h"

namespace Fennic::Solvane::Elevator {

/// One floor's entry in a layout. The indices choose among the trips and the refusals that its button lists.
class ElevatorButtonEntity final : public Host::Object {
    HOST_TYPE(ElevatorButtonEntity, Host::Object, HOST_FIELD(m_floorNumber), HOST_FIELD(m_buttonState),
              HOST_FIELD(m_movableSequenceIndex), HOST_FIELD(m_notMovableSequenceIndex))

public:
    int FloorNumber() const { return m_floorNumber; }
    ElevatorButtonState ButtonState() const { return m_buttonState; }
    int MovableSequenceIndex() const { return m_movableSequenceIndex; }
    int NotMovableSequenceIndex() const { return m_notMovableSequenceIndex; }

private:
    int m_floorNumber = 0;
    ElevatorButtonState m_buttonState = ElevatorButtonState::NotAvailable;
    int m_movableSequenceIndex = 0;
    int m_notMovableSequenceIndex = 0;
};

/// The entries of a panel's buttons. They are applied in order, up to the first floor that has no button. Buttons
/// without an entry never react.
using ElevatorLayout = std::vector<Host::Ref<ElevatorButtonEntity>>;

/// A layout and its condition. Among the layouts whose condition holds, the one with the highest priority is used, and
/// the first of these if several share it.
class ElevatorButtonConditionSet {
    HOST_TYPE(ElevatorButtonConditionSet, void, HOST_FIELD(m_watcherCondition), HOST_FIELD(m_elevatorButtonEntities),
              HOST_FIELD(m_priority))

public:
    const Host::Ref<Velin::StateWatcherCondition>& Condition() const { return m_watcherCondition; }
    const ElevatorLayout& ButtonEntities() const { return m_elevatorButtonEntities; }
    int Priority() const { return m_priority; }

private:
    Host::Ref<Velin::StateWatcherCondition> m_watcherCondition;  // the panel waits for its first result
    ElevatorLayout m_elevatorButtonEntities;
    int m_priority = 0;
};

class ElevatorControllerSkinSet final : public Host::Object {
    HOST_TYPE(ElevatorControllerSkinSet, Host::Object, HOST_FIELD(m_guideImage), HOST_FIELD(m_frameColor),
              HOST_FIELD(m_normalArrowColor), HOST_FIELD(m_activatedArrowColor))

public:
    const Host::Ref<Host::Sprite>& GuideImage() const { return m_guideImage; }
    Host::Color FrameColor() const { return m_frameColor; }
    Host::Color NormalArrowColor() const { return m_normalArrowColor; }
    Host::Color ActivatedArrowColor() const { return m_activatedArrowColor; }

private:
    Host::Ref<Host::Sprite> m_guideImage;
    Host::Color m_frameColor;
    Host::Color m_normalArrowColor;
    Host::Color m_activatedArrowColor;
};

class ElevatorController final : public Host::Component {
    HOST_TYPE(ElevatorController, Host::Component, HOST_FIELD(m_buttonConditionSets),
              HOST_FIELD(m_defaultButtonEntities), HOST_FIELD(m_elevatorButtons), HOST_FIELD(m_guideRenderer),
              HOST_FIELD(m_frameRenderers), HOST_FIELD(m_topArrow), HOST_FIELD(m_bottomArrow),
              HOST_FIELD(m_controllerSkinSet), HOST_FIELD(m_activateArrowDuration))

protected:
    void OnStarted() override { StartAsync(Lifetime()).Forget(); }

private:
    using Button = Host::Ref<ElevatorButton>;

    Host::Task<> StartAsync(Host::CancellationToken token);
    void InitializeElevatorSkin() const;
    Host::Task<ElevatorLayout> ChooseLayoutAsync(Host::CancellationToken token) const;
    void ApplyLayout(const ElevatorLayout& layout) const;
    void Bind();

    bool CheckSomeButtonInteracting() const;
    bool CheckSomeButtonActivating() const;
    void OnInteractingChanged(bool isInteracting) const;
    void UpdateAvailableButtonsInteractability(bool isInteractable) const;

    Host::Task<> HighlightDestinationArrowAsync(int nextFloorNumber, Host::CancellationToken token) const;
    /// Lights the upper arrow for a positive direction, the lower one for a negative, and neither for 0.
    void ShowDirection(int direction) const;

    std::vector<ElevatorButtonConditionSet> m_buttonConditionSets;
    ElevatorLayout m_defaultButtonEntities;  // used when no condition holds
    std::vector<Button> m_elevatorButtons;   // in any order
    Host::Ref<Host::SpriteVisual> m_guideRenderer;
    std::vector<Host::Ref<Host::SpriteVisual>> m_frameRenderers;
    Host::Ref<Host::SpriteVisual> m_topArrow;
    Host::Ref<Host::SpriteVisual> m_bottomArrow;
    Host::Ref<ElevatorControllerSkinSet> m_controllerSkinSet;  // if not set, nothing is tinted
    float m_activateArrowDuration = 0;                         // seconds

    std::vector<Button> m_orderedButtons;  // by floor, from the lowest
    Host::RunSlot m_highlighting;
};

}  // namespace Fennic::Solvane::Elevator
