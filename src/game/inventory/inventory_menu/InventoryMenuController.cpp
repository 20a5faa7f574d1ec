/*
 * Decides whether and where the inventory box opens, and leaves the movement of the box to its own
 * controller. A press of the button leads through `Open` and `TryOpen` to `CalcInventoryPosition`,
 * whose result goes to the box. The box reports back through a stream, and only that report
 * changes `IsOpen` and locks or frees the player's locomotion.
 */
#include "game/inventory/inventory_menu/InventoryMenuController.h"

#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/wiring/BaseFetcherWithOffset.h"
#include "game/inventory/inventory_menu/InventoryMenuObjectController.h"
#include "game/menus/MenuFeedback.h"
#include "game/menus/MenuStopper.h"
#include "game/menus/RoomForMenu.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Queries.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Solvane::Inventory {

using Velin::VelinInput;
using Velin::VelinManager;

Host::Task<> InventoryMenuController::InitializeAsync() {
    const auto box = m_menuAnimationController;
    box->SetInitializedMenuControllerEvent();
    // Subscribed before the forced close below, so that no report of that close is missed.
    box->OnChangeOpenCloseInventory().Subscribe([this](bool isOpen) { OnBoxOpenChanged(isOpen); }).AddTo(this);
    UpdateOpenability(true);
    ForceClose();
    // The button is wired only after this wait, so a press cannot open a box that is not
    // initialized.
    co_await Velin::CommandUtility::WaitWhileAsync([box] { return !box->InitializedMenu(); }, Lifetime());

    MenuInputSubscribe();
    // `TryOpen` asks the same question, but only at the press. This watch closes a box that is
    // already open when the answer turns to true.
    Host::Watch([this] { return m_menuStopper->CheckIsInventoryMenuNotAvailable(); })
        .Where([](bool isRefused) { return isRefused; })
        .Subscribe([this] { ForceClose(); })
        .AddTo(this);
}

void InventoryMenuController::MenuInputSubscribe() {
    VelinManager::Inputs()
        ->ButtonStatus(VelinInput::TargetHandType::Right, VelinInput::ButtonType::OpenInGameMenu)
        .ActivatedAsObservable()
        .Subscribe([this] { IsOpen() ? Close() : Open(); })
        .AddTo(this);
}

void InventoryMenuController::OnBoxOpenChanged(bool isOpen) {
    m_isOpenMenu = isOpen;
    const auto& locomotion = VelinManager::Locomotion();
    if (locomotion && isOpen) {
        locomotion->ReserveLocomotionMode(Velin::LocomotionController::ModeReserveType::DisableBySystem, this);
    } else if (locomotion) {
        // Passes the same `this` as the reservation did, which names the owner whose lock is
        // released.
        locomotion->DisposeLocomotionMode(this);
    }
}

void InventoryMenuController::Open() {
    // A box that is open already counts as success, so neither the sign nor the sound follows.
    if (IsOpen() || TryOpen()) {
        return;
    }
    m_menuStopper->TellWhetherHandIsFull();
    if (!m_menuStopper->CheckIsInGameMenuSilentScenes()) {
        PlayMenuCue(m_menuCanceledOpenMenuSeName);
    }
}

bool InventoryMenuController::TryOpen() {
    if (!m_isOpenable || m_menuStopper->CheckIsInventoryMenuNotAvailable()) {
        return false;
    }
    if (const auto& infoMenu = VelinManager::MainMenuController(); infoMenu && infoMenu->IsOpen()) {
        infoMenu->ForceClose();
    }
    MakeRoomForMenu();
    // The places lie below `m_root`, and that lies below the anchor. The anchor must therefore be
    // fetched before the places are measured, or the test would run where the player looked
    // earlier.
    if (const auto anchor = m_root->Self()->GetAbove<Velin::BaseFetcherWithOffset>()) {
        anchor->FetchAnew();
    }
    if (const std::optional<Placement> placement = CalcInventoryPosition()) {
        m_menuAnimationController->Open(placement->isEase, placement->orig, placement->to);
    }
    // Without a free place the box was never asked to open, so this is false and `Open` gives the
    // sign of refusal.
    return IsOpen();
}

auto InventoryMenuController::CalcInventoryPosition() const -> std::optional<Placement> {
    // An empty list is only logged here. The loop then has nothing to try, and the result is
    // empty.
    if (m_attachList.empty()) {
        Host::Log::Error("The inventory menu lists no places, so its box stays closed.", this);
    }
    const Host::Physics::Filter solid{n_layerMask, Host::Physics::Triggers::Ignore};
    for (const AttachInfo& place : m_attachList) {
        const Host::Pose space = place.m_boxCheckPivot->GetPose();
        // A place needs a clear line from `m_root` to its pivot and a free space around its check
        // pivot. The half size grows with the pivot's world scale: 0.2 m at a scale of 1.5 tests
        // 0.3 m to each side.
        if (!Host::Physics::IsBlocked(m_root->Position(), place.m_pivot->Position(), solid) &&
            !Host::Physics::TouchesBox(space.position, place.m_raycastBoxHalfSize * place.m_boxCheckPivot->WorldScale(),
                                       space.rotation, solid)) {
            // The slide starts at the first place of the list even if that one was blocked. If the
            // first place itself is chosen, start and end are the same.
            return Placement{place.m_isEase, m_attachList.front().m_pivot, place.m_pivot};
        }
    }
    return std::nullopt;
}

void InventoryMenuController::Close() {
    m_menuAnimationController->Close();
}

void InventoryMenuController::ForceClose() {
    m_menuAnimationController->ForceClose();
}

Host::Ref<Host::Transform> InventoryMenuController::MenuParent() const {
    return m_content->Place();
}

}  // namespace Fennic::Solvane::Inventory
