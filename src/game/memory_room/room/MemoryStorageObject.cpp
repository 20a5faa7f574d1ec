/*
 * Loads the listed exhibit templates, makes the copies that stand in the room, and keeps the part
 * that the player grasps tied to its exhibit. The loader first gathers the templates of all lists
 * and copies them only at the end. Each exhibit notes the local pose of its part on creation, and
 * uses it both as the respawn pose and to bring the part home.
 */
#include "game/memory_room/room/MemoryStorageObject.h"

#include "game/interaction/object/InteractableObject.h"
#include "game/memory_room/progress/LoadAssets.h"
#include "host/objects/Clone.h"

namespace Fennic::Solvane::MemoryStorage {
namespace {

using Exhibits = IMemoryStorageObjectLoader::Exhibits;

/// Loads the templates one after the other, and appends those that carry a `T`.
template <class T>
Host::Task<> LoadTemplatesAsync(std::vector<ComponentReference<T>> references, Exhibits& templates) {
    for (const ComponentReference<T>& reference : references) {
        const Host::Ref<Host::SceneObject> root = co_await MemoryRoom::TakeAsync(reference.LoadAssetAsync());
        if (const Host::Ref<T> exhibit = root->Get<T>()) {
            templates.push_back(exhibit);
        }
    }
}

}  // namespace

void MemoryStorageObject::OnCreated() {
    m_interactableObjectInitialPose = m_interactableObject->Place()->LocalPose();
    m_interactableObject->SelectExited().Add([this] { FollowWhenHidden(); }).AddTo(this);
}

// In a hand it has no parent, so it stays visible when the room changes to another episode.
void MemoryStorageObject::FollowWhenHidden() const {
    // A part let go while its exhibit is inactive goes back under it, so it vanishes with the
    // exhibit and is in place at the next showing.
    if (!Self()->IsActiveInHierarchy()) {
        m_interactableObject->Place()->SetParent(Place());
        m_interactableObject->Place()->SetLocalPose(m_interactableObjectInitialPose);
    }
}

void MemoryStorageObject::SettleDown() {
    const auto& [position, rotation] = m_interactableObjectInitialPose;
    m_interactableObject->Initialize();
    m_interactableObject->UpdateRespawnPositionAndRotation(position, rotation, true);
    m_interactableObject->ResetRespawnPosition();
}

Host::Task<Exhibits> MemoryStorageObjectLoader::LoadStorageObjectsAsync(Host::CancellationToken token) const {
    const auto lists = co_await MemoryRoom::LoadLabelledAsync<DataMemoryStorage>(std::string(TAG_NAME));
    if (!lists) {
        co_return {};
    }
    Exhibits exhibits;
    for (const Host::Ref<DataMemoryStorage>& list : *lists) {
        co_await LoadTemplatesAsync(list->RefNormalStorages, exhibits);
        co_await LoadTemplatesAsync(list->RefImportantStorages, exhibits);
    }

    // The check stands before the first copy, and the loop after it does not wait, so a cancel
    // cannot leave half of the copies behind.
    token.ThrowIfCancelled();
    for (Host::Ref<MemoryStorageObject>& exhibit : exhibits) {
        exhibit = Host::Clone(exhibit);
    }
    co_return exhibits;
}

}  // namespace Fennic::Solvane::MemoryStorage
