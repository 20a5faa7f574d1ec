/*
 * Keeps the place of puzzle pieces in the engine's file states, which saving and restoring share.
 * When a socket takes a piece, `Set` finds the listed piece with the same item id and writes the
 * socket's id to that piece's file variable. At the next start, `OnStarted` hands the listed
 * pieces to `Restore`, which reads the switches and the variable and either seats a piece for
 * good, attaches it to its saved socket or leaves it alone. `HiddenItem` works apart from the file
 * states and fixes a piece that is in a socket now.
 */
#include "game/devices/puzzle/stages/PuzzlePropDeployer.h"

#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/interaction/object/InteractableObject.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/interaction/InteractionManager.h"
#include "host/physics/Body.h"

#include <charconv>

namespace Fennic::Solvane::Puzzle {
namespace {

using Fennic::InteractableObject::InteractableObject;
using Velin::VelinManager;

// `OnStarted` and `Set` check this before they reach `VelinManager::States()`, so without a
// manager, a database or either table nothing is restored or saved.
bool HasFileStates() {
    const auto database = VelinManager::HasInstance() ? VelinManager::Database() : nullptr;
    return database && database->FileSwitches && database->FileVariables;
}

/// The item's id as a number. None without a holder or an item, and for an id that is no number.
std::optional<int> IdOf(const Host::Ref<Item::IItemHolder>& holder) {
    const auto item = holder ? holder->Value() : nullptr;
    if (!item) {
        return {};
    }
    const std::string& id = item->Id();
    int number = 0;
    // `from_chars` also succeeds on a leading number, so the end is compared as well: "12a" parses
    // as 12 but stops at the "a" and gives none. A number too large for an int sets the error.
    const auto [end, error] = std::from_chars(id.data(), id.data() + id.size(), number);
    return error == std::errc() && end == id.data() + id.size() ? std::optional(number) : std::nullopt;
}

/// Keeps a piece where it is, below `parent`. A socket that lets go would give it its old parent and body back.
void Fasten(Host::SceneObject& piece, const Host::Ref<Host::Transform>& parent) {
    piece.Place()->SetParent(parent);
    if (const auto body = piece.Get<Host::Body>()) {
        body->SetIsKinematic(true);
    }
}

void SeatForGood(Host::SceneObject& piece, const PuzzlePropDeployer::Socket& socket) {
    PuzzlePropDeployer::Attach(&piece, socket);
    if (const auto object = piece.Get<InteractableObject>()) {
        object->SetEnabled(false);
    }
    // Without a socket, `Attach` has done nothing either: the piece is disabled but keeps its
    // place and parent.
    if (!socket) {
        return;
    }
    if (const auto animator = socket->Self()->Get<Host::StateAnimator>()) {
        animator->SetEnabled(true);
        animator->Set("IsSolved", true);
    }
    // The socket is disabled before the piece is fastened, so that the parent and body it may
    // restore on letting go are overridden.
    socket->SetEnabled(false);
    Fasten(piece, socket->Place());
}

}  // namespace

// ---- Restoring ----

void PuzzlePropDeployer::OnStarted() {
    if (!HasFileStates()) {
        return;
    }
    for (const PlacementInfo& piece : m_placementInfos) {
        Restore(piece);
    }
}

void PuzzlePropDeployer::Restore(const PlacementInfo& piece) const {
    const std::optional<int> carriedSwitch = IdOf(piece.itemHolder);
    // A number proves that there is a holder, which the code below dereferences. A piece without
    // one is skipped even if its puzzle is solved.
    if (!carriedSwitch) {
        return;
    }
    const auto& states = VelinManager::States();
    // The solved switch goes first and overrides the saved socket. Say the item's id is "40": with
    // the solved switch off, the pick-up switch on and switch 40 off, the piece was put down and
    // returns to its saved socket. With switch 40 on it is being carried, and it is left alone.
    if (states->GetFileSwitch(piece.clearFlagId)) {
        SeatForGood(*piece.itemHolder->Self(), piece.clearSocket);
    } else if (states->GetFileSwitch(piece.isAlreadyGetFlagId) && !states->GetFileSwitch(*carriedSwitch)) {
        Attach(piece.itemHolder->Self(), SocketWithId(states->GetFileVariable(piece.socketPlacementVariableId)));
    }
}

PuzzlePropDeployer::Socket PuzzlePropDeployer::SocketWithId(int socketId) const {
    if (const auto found = std::ranges::find(m_socketInfos, socketId, &SocketInfo::socketId);
        found != m_socketInfos.end()) {
        return found->socket;
    }
    // The -1 that `Set` stores for an unlisted socket also ends here, unless an entry has that id.
    return m_socketInfos.empty() ? nullptr : m_socketInfos.front().socket;
}

void PuzzlePropDeployer::Attach(const Host::Ref<Host::SceneObject>& object, const Socket& socket) {
    if (!socket) {
        return;
    }
    object->SetActive(true);
    object->Place()->SetLocalPosition({0, 0, 0});
    object->Place()->SetRotation(Host::NoRotation);
    // `false` gives up the world position that the call in `Fasten` keeps, so the zeroed local
    // position counts from the socket.
    object->Place()->SetParent(socket->Place(), false);

    if (const auto interactable = object->Get<Host::Interactable>(); interactable && socket->Manager()) {
        socket->Manager()->Select(socket, interactable);
    }
    if (const auto worldObject = object->Get<InteractableObject>()) {
        worldObject->ForceSkipNextAttachEase();
    }
}

// ---- Saving ----

void PuzzlePropDeploymentSave::Set(const Host::SelectEnterArgs& args) {
    // Other interactors, such as hands, can select a piece too, but that says nothing about a
    // socket and must not overwrite the variable.
    if (!HasFileStates() || !args.interactor.As<Host::SocketInteractor>() || !args.interactable) {
        return;
    }
    const std::optional<int> id = IdOf(args.interactable->Self()->Get<Item::IItemHolder>());
    const auto& pieces = m_placementDataHolder->PlacementInfos();
    // Pieces match by item id, not by object. The test of `id` is needed because two empty
    // optionals compare equal: an object without an id would otherwise match a listed piece
    // without one.
    const auto piece =
        std::ranges::find_if(pieces, [&](const auto& each) { return id && IdOf(each.itemHolder) == id; });
    if (piece == pieces.end() || piece->socketPlacementVariableId < 0) {
        return;
    }
    // The loop runs to the end, so for a socket listed under ids 1 and 2 the stored id is 2.
    int socketId = -1;
    for (const auto& info : m_placementDataHolder->SocketInfos()) {
        if (info.socket && info.socket->Self() == args.interactor->Self()) {
            socketId = info.socketId;
        }
    }
    VelinManager::States()->SetFileVariable(piece->socketPlacementVariableId, socketId);
}

// ---- Taking out of play ----

void PuzzleChangeParentItem::HiddenItem() {
    const auto piece = m_targetSocketInteractor->FirstSelected();
    if (!piece) {
        return;
    }
    piece->SetInteractionLayers(m_solveMask);
    // Fastened now and once more when the selection ends, because a socket that lets go later
    // would undo the first call. `AddTo` drops the wait together with this component.
    Fasten(*piece->Self(), Place());
    piece->SelectExited()
        .AsObservable()
        .Take(1)
        .Subscribe([this, piece] { Fasten(*piece->Self(), Place()); })
        .AddTo(this);
}

}  // namespace Fennic::Solvane::Puzzle
