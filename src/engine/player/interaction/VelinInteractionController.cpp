/*
 * Holds the controllers for interactions, examining and selections, and decides whether the player
 * may interact at all. Callers reserve a mode under an owner, and the reservations' current
 * priority becomes the global flag, which also decides whether lasers are told to ignore objects.
 * The engine's busy state takes part as one more reservation. All this works through the
 * subscriptions that `OnVelinStart` makes.
 */
#include "engine/player/interaction/VelinInteractionController.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/BaseInteractionSelectionController.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/scenes/VelinSceneController.h"
#include "host/base/Errors.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {

// The controller lives for as long as the hub does.
template <class T>
Host::Ref<T> VelinInteractionController::Make() {
    const auto controller = std::make_shared<T>();
    // The captured pointer keeps the controller alive after `OnVelinClose` has cleared the member,
    // until it is destroyed here.
    WhenDestroyed([controller] { Host::DestroyNow(controller.get()); });
    return controller;
}

VelinInteractionController::VelinInteractionController(Host::Ref<BaseInteractionSelectionController> selection)
    : m_general(Make<InteractionGeneralController>()),
      m_examine(Make<InteractionExamineController>()),
      m_selection(std::move(selection)) {}

void VelinInteractionController::OnVelinStart() {
    // The default value is filtered out, so the flag keeps its last state while that is the
    // current priority.
    m_reservesInteraction.ReactiveCurrentPriority()
        .Where([](int priority) { return priority != ReservePriorityList::DEFAULT_PRIORITY_VALUE; })
        .Subscribe([this](int priority) { SetGlobalInteractable(ReserveTypeToFlag(ModeReserveType{priority})); })
        .AddTo(this);
    ReserveInteractionMode(ModeReserveType::TrueDefault, this);
    // All busy levels count the same, so a change from one to another makes no new reservation.
    VelinManager::Busy()
        ->BusyPriorityChangedAsObservable()
        .Select([](BusyPriorityType level) { return level != BusyPriorityType::Nothing; })
        .Changes()
        .Subscribe([this](bool isBusy) { SetIsBusy(isBusy); })
        .AddTo(this);
}

void VelinInteractionController::OnVelinClose() {
    m_general = nullptr;
    m_examine = nullptr;
    m_selection = nullptr;
}

// ---- Whether the player may interact ----

bool VelinInteractionController::IsEngineIdle() {
    return VelinManager::IsExistAndInitialized() && !VelinManager::Busy()->IsAnyBusy();
}

void VelinInteractionController::SetGlobalInteractable(bool isInteractable) {
    m_globalInteractable = isInteractable;
    // The laser mode is reserved and disposed under the same owner, `this`; with another one the
    // lasers would keep ignoring objects.
    if (isInteractable) {
        VelinManager::Scenes()->DisposeLaserLayerMode(this);
    } else {
        VelinManager::Scenes()->ReserveLaserLayerMode(Platform::VRDefine::LaserLayerMode::IgnoreObject, this);
    }
}

void VelinInteractionController::SetIsBusy(bool isBusy) {
    if (isBusy) {
        // The owner differs from `this`, which holds the default reservation, so that the end of
        // the busy state removes the system's reservation and leaves the default.
        ReserveInteractionMode(ModeReserveType::FalseBySystem, VelinManager::Events());
    } else {
        DisposeInteractionMode(VelinManager::Events());
    }
}

void VelinInteractionController::ReserveInteractionMode(ModeReserveType type, const Host::Identity& owner) {
    m_reservesInteraction.AddReserve(std::to_underlying(type), owner);
}

std::shared_ptr<ReserveContainer::ScopeToken> VelinInteractionController::CreateReserveTokenInteractionMode(
    ModeReserveType type) {
    return m_reservesInteraction.CreateReserveToken(std::to_underlying(type));
}

bool VelinInteractionController::ReserveTypeToFlag(ModeReserveType type) {
    if (type < ModeReserveType::TrueDefault || type >= ModeReserveType::MAX) {
        throw Host::ArgumentOutOfRangeException("type", Host::EnumText(type), "input is out of range");
    }
    // The in-range types besides these two forbid interaction, so a newly added type does so too.
    return type == ModeReserveType::TrueDefault || type == ModeReserveType::TrueByCommand;
}

// ---- For the engine's core ----

Host::Ref<IInteractionController> VelinInteractionController::GeneralAsContract() const {
    return m_general;
}

Host::Ref<IInteractionController> VelinInteractionController::SelectionAsContract() const {
    return m_selection;
}

Host::Ref<IInteractionExamineController> VelinInteractionController::ExamineAsContract() const {
    return m_examine;
}

}  // namespace Fennic::Velin
