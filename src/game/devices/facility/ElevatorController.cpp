/*
 * Gives the floor buttons their states once at start, then reacts to their signals. The buttons
 * are put in floor order and the conditions awaited before the chosen layout is applied, and only
 * then are the subscriptions made. ApplyLayout and Bind read m_orderedButtons, so it has to be
 * filled before them. From then on the buttons' own state decides which of them react, and a press
 * also lights an arrow for a while.
 */
#include "game/devices/facility/ElevatorController.h"

#include "host/picture/visuals/SpriteVisual.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Solvane::Elevator {
namespace {

int FloorOf(const Host::Ref<ElevatorButton>& button) {
    return button->FloorNumber();
}

// True for both available states, so a button that plays the refusal is switched on and off like
// one that plays a trip.
bool IsAvailable(const Host::Ref<ElevatorButton>& button) {
    return button->ButtonState() != ElevatorButtonState::NotAvailable;
}

}  // namespace

// ---- Starting ----

Host::Task<> ElevatorController::StartAsync(Host::CancellationToken token) {
    InitializeElevatorSkin();
    m_orderedButtons = m_elevatorButtons;
    // The search for the current floor relies on the lowest floor being in front. Buttons with the
    // same floor number keep their authored order, and a layout entry reaches the first of them.
    std::ranges::stable_sort(m_orderedButtons, {}, FloorOf);
    ApplyLayout(co_await ChooseLayoutAsync(token));
    Bind();
}

void ElevatorController::InitializeElevatorSkin() const {
    if (!m_controllerSkinSet) {
        return;
    }
    if (m_guideRenderer) {
        m_guideRenderer->SetSprite(m_controllerSkinSet->GuideImage());
    }
    for (const auto& frame : m_frameRenderers) {
        frame->SetColor(m_controllerSkinSet->FrameColor());
    }
}

Host::Task<ElevatorLayout> ElevatorController::ChooseLayoutAsync(Host::CancellationToken token) const {
    const ElevatorButtonConditionSet* best = nullptr;
    for (const ElevatorButtonConditionSet& set : m_buttonConditionSets) {
        // One condition without a result holds back the layout and the binding. `best` points into
        // m_buttonConditionSets across these waits, so that list must not change meanwhile.
        co_await Host::WaitUntil([&set] { return set.Condition()->IsEvaluatedOnce(); }, token);
        // If layouts with priorities 1, 3 and 3 all hold, the second one wins, because an equal
        // priority does not replace it.
        if (set.Condition()->Value() && (!best || set.Priority() > best->Priority())) {
            best = &set;
        }
    }
    co_return best ? best->ButtonEntities() : m_defaultButtonEntities;
}

void ElevatorController::ApplyLayout(const ElevatorLayout& layout) const {
    for (const auto& entry : layout) {
        const auto button = std::ranges::find(m_orderedButtons, entry->FloorNumber(), FloorOf);
        if (button == m_orderedButtons.end()) {
            return;
        }
        (*button)->Initialize(entry->ButtonState(), entry->MovableSequenceIndex(), entry->NotMovableSequenceIndex());
    }
}

void ElevatorController::Bind() {
    Host::Watch([this] {
        return CheckSomeButtonInteracting();
    }).Subscribe([this](bool isInteracting) {
          OnInteractingChanged(isInteracting);
      }).AddTo(this);
    Host::Watch([this] {
        return CheckSomeButtonActivating();
    }).Subscribe([this](bool isActivating) {
          UpdateAvailableButtonsInteractability(!isActivating);
      }).AddTo(this);
    for (const Button& button : m_orderedButtons) {
        button->OnActivatedAsObservable()
            .Subscribe([this](int floor) {
                HighlightDestinationArrowAsync(floor, m_highlighting.Start(Lifetime()).Token()).Forget();
            })
            .AddTo(this);
    }
}

// ---- One button at a time ----

bool ElevatorController::CheckSomeButtonInteracting() const {
    return std::ranges::any_of(m_orderedButtons, [](const Button& button) { return button->IsInteracting(); });
}

bool ElevatorController::CheckSomeButtonActivating() const {
    return std::ranges::any_of(m_orderedButtons, [](const Button& button) { return button->IsActivated(); });
}

void ElevatorController::OnInteractingChanged(bool isInteracting) const {
    // An activated button takes precedence, so a hand that comes or goes during a press cannot
    // switch the others on again.
    if (CheckSomeButtonActivating()) {
        return UpdateAvailableButtonsInteractability(false);
    }
    for (const Button& button : m_orderedButtons | std::views::filter(IsAvailable)) {
        // With floors 1, 2 and 3 available and a hand on 2, only 2 stays on. Once no button is in
        // use, all three are on.
        button->UpdateInteractability(!isInteracting || button->IsInteracting());
    }
}

void ElevatorController::UpdateAvailableButtonsInteractability(bool isInteractable) const {
    for (const Button& button : m_orderedButtons | std::views::filter(IsAvailable)) {
        button->UpdateInteractability(isInteractable);
    }
}

// ---- The arrows ----

Host::Task<> ElevatorController::HighlightDestinationArrowAsync(int nextFloorNumber,
                                                                Host::CancellationToken token) const {
    // In floor order, the first unavailable button is the current floor. If that is 1 and floor 3
    // is chosen, the direction is 2 and the upper arrow lights. Without such a button it is 0.
    const auto current = std::ranges::find_if_not(m_orderedButtons, IsAvailable);
    ShowDirection(current == m_orderedButtons.end() ? 0 : nextFloorNumber - FloorOf(*current));
    co_await Host::Delay(m_activateArrowDuration, token);
    ShowDirection(0);
}

void ElevatorController::ShowDirection(int direction) const {
    for (const auto& [arrow, isLit] : {std::pair(m_topArrow, direction > 0), {m_bottomArrow, direction < 0}}) {
        if (arrow && m_controllerSkinSet) {
            arrow->SetColor(isLit ? m_controllerSkinSet->ActivatedArrowColor()
                                  : m_controllerSkinSet->NormalArrowColor());
        }
    }
}

}  // namespace Fennic::Solvane::Elevator
