// The hub of the player's interactions with the story. It has the three controllers that turn his clicks into answers,
// and decides whether he may interact with the scene at all:
//
//     const int answer = VelinManager::Interaction()->General()->LastInteractedIndex();
//     VelinManager::Interaction()->ReserveInteractionMode(ModeReserveType::FalseBySequence, this);
//
// The highest reservation wins. From the top: a busy engine forbids interaction; a controller that has ever been
// focused allows it, also in all later sequences; a normal sequence forbids it; and otherwise it is allowed.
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

    /// All three are empty once the engine has closed.
    const Host::Ref<InteractionGeneralController>& General() const { return m_general; }
    const Host::Ref<InteractionExamineController>& Examine() const { return m_examine; }
    const Host::Ref<BaseInteractionSelectionController>& Selection() const { return m_selection; }

    /// Whether the player may interact with the scene. While he may not, the lasers ignore its colliders.
    bool GlobalInteractable() const { return m_globalInteractable; }

    /// Whether the engine exists, is ready, and is not busy. Triggers accept nothing otherwise.
    static bool IsEngineIdle();

    /// Replaces the owner's earlier reservation. An empty owner is ignored.
    void ReserveInteractionMode(ModeReserveType type, const Host::Identity& owner);
    void DisposeInteractionMode(const Host::Identity& owner) { m_reservesInteraction.RemoveReserve(owner); }

    /// Holds a reservation until the token is disposed.
    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveTokenInteractionMode(ModeReserveType type) override;

    /// Whether such a reservation allows interaction. Throws `ArgumentOutOfRangeException` for `MAX` and other numbers.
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
