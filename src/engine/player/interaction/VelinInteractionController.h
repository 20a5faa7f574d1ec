// The entry point to the player's interactions with the story. It owns the three controllers that turn clicks into
// answers, and decides whether the player may interact with the scene at all:
//
//     const int answer = VelinManager::Interaction()->General()->LastInteractedIndex();
//     VelinManager::Interaction()->ReserveInteractionMode(ModeReserveType::FalseBySequence, this);
//
// The reservation with the highest priority decides. From high to low: a busy engine forbids interaction; a controller
// that has been focused once allows it, to the end of the game; a normal sequence forbids it; without any of these it
// is allowed.
#pragma once

#include "engine/core/contracts/IVelinInteractionController.h"
#include "engine/core/hub/BaseVelinController.h"
#include "foundation/core/ReservePriorityList.h"

#include <memory>

namespace Fennic::Velin {

class BaseInteractionSelectionController;
class InteractionExamineController;
class InteractionGeneralController;

class VelinInteractionController final : public BaseVelinInGameController, public IVelinInteractionController {
public:
    explicit VelinInteractionController(Host::Ref<BaseInteractionSelectionController> selection);

    /// The three controllers. They are empty once the engine has closed.
    const Host::Ref<InteractionGeneralController>& General() const { return m_general; }
    const Host::Ref<InteractionExamineController>& Examine() const { return m_examine; }
    const Host::Ref<BaseInteractionSelectionController>& Selection() const { return m_selection; }

    /// Whether the player may interact with the scene. While he may not, the lasers ignore its colliders.
    bool GlobalInteractable() const { return m_globalInteractable; }

    /// Whether the engine exists, is ready, and is not busy. Otherwise triggers accept no input.
    static bool IsEngineIdle();

    /// Adds a reservation for `owner`, or replaces its earlier one. An empty owner is ignored.
    void ReserveInteractionMode(ModeReserveType type, const Host::Identity& owner);
    void DisposeInteractionMode(const Host::Identity& owner) { m_reservesInteraction.RemoveReserve(owner); }

    /// Adds a reservation that lasts until the returned token is disposed.
    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveTokenInteractionMode(ModeReserveType type) override;

    /// Returns whether a reservation of this type allows interaction. Throws `ArgumentOutOfRangeException` for `MAX`
    /// and other numbers.
    static bool ReserveTypeToFlag(ModeReserveType type);

    void OnVelinStart() override;
    void OnVelinClose() override;

private:
    Host::Ref<IInteractionController> GeneralAsContract() const override;
    Host::Ref<IInteractionController> SelectionAsContract() const override;
    Host::Ref<IInteractionExamineController> ExamineAsContract() const override;

    template <class T>
    Host::Ref<T> Make();
    void SetGlobalInteractable(bool isInteractable);
    void SetIsBusy(bool isBusy);

    bool m_globalInteractable = false;
    ReservePriorityList m_reservesInteraction{static_cast<int>(ModeReserveType::MAX)};
    Host::Ref<InteractionGeneralController> m_general;
    Host::Ref<InteractionExamineController> m_examine;
    Host::Ref<BaseInteractionSelectionController> m_selection;
};

}  // namespace Fennic::Velin
