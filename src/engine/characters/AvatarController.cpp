/*
 * Switches the avatar that the player wears, and lets the system menu put its own in place of it.
 * Both ways of changing end in `Wear`, which swaps the reference, spawns the new avatar and
 * publishes the index. A change raises `m_switchCount`, so an asynchronous one that resumes to a
 * different count knows that it was overtaken. While `m_eyeInGame` is set, `Wear` hides what it
 * puts on and `SetPlayerEye` stores its values for later. `Initialize` subscribes to the preload
 * controller and the storyline, so both must exist by then.
 */
#include "engine/characters/AvatarController.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/loading/EntityContainerCharacter.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/state/StorylineController.h"
#include "host/frame/Waits.h"
#include "host/objects/Layers.h"

namespace Fennic::Velin {

// The header only forward-declares this class and holds it through a shared pointer. The pointer
// to member selects `RefAvatar` as the reference that the container uses from a row of the
// character table.
class EntityContainerAvatar final
    : public BaseEntityContainerOfCharacterTable<EntityAvatarParent, &DataCharacters::Param::RefAvatar> {};

namespace {

using Avatar = AvatarController::Avatar;

// Fetched anew at each call, so no reference to the table is kept. The database must be available
// by then.
const auto& Rows() {
    return *VelinManager::Database()->Characters->DictParams;
}

// Sets the object itself first and then descends through its children, so the whole hierarchy ends
// up on one layer, whatever layers the parts had before.
void SetLayerRecursively(Host::SceneObject& object, int layer) {
    object.SetLayer(layer);
    for (const Host::Transform* child : object.Place()->Children()) {
        SetLayerRecursively(*child->Self(), layer);
    }
}

void PutOnAvatarLayer(EntityAvatarParent& avatar) {
    // Layer 0 is valid; a negative index leaves the layers as they are.
    if (const int layer = Host::Layers::Index("Avatar"); layer >= 0) {
        SetLayerRecursively(*avatar.Self(), layer);
    }
}

/// A preload that did not list the avatar may have put it to sleep.
void WakeAndSpawn(EntityAvatarParent& avatar) {
    avatar.ActivateFromSleep();
    avatar.Spawn();
}

// A null avatar is ignored. Visibility is forced before spawning or despawning, so the change does
// not wait for a fade.
void ShowAtOnce(const Avatar& avatar, bool isShown) {
    if (avatar) {
        avatar->ForceSetVisible(isShown);
        isShown ? WakeAndSpawn(*avatar) : avatar->Despawn();
    }
}

/// Whether it is worth waiting for the end of a fade-out. An avatar that is inactive, or was spawned again, would never
/// reach it.
bool IsFadingOut(const Avatar& avatar) {
    // The wait normally ends when the renderer is no longer visible. A null avatar counts as not
    // fading.
    return avatar && avatar->IsRendererVisible() && !avatar->IsSpawned() && avatar->IsActiveAndEnabled();
}

}  // namespace

// ---- Its life ----

AvatarController::AvatarController() : m_avatars(std::make_shared<EntityContainerAvatar>()) {}

// The callbacks capture `this` and live in `m_following` until `Dispose` clears it. A second call
// would subscribe them twice.
void AvatarController::Initialize() {
    VelinManager::Preloads()
        ->PreloadRequestedAsObservable(PreloadDefine::IntType::Avatar)
        .Subscribe([this](const PreloadKeys<int>& indices) {
            // The list is copied into the coroutine's parameter, so the load does not depend on
            // the request's own list while it is suspended.
            VelinManager::Busy()->ProcessBusyForget(PreloadAsync(*indices), BusyPriorityType::MinorRoutine, this);
        })
        .AddTo(m_following);
    const StorylineController& story = *VelinManager::Storyline();
    // This change happens within the event and loads nothing, so the avatar must have been loaded
    // before the sequence begins.
    story.OnBeforeAdvSequenceAsObservable()
        .Subscribe([this] { ChangeAvatar(VelinManager::Sequence()->StartingAvatarIndex()); })
        .AddTo(m_following);
    story.OnResetTemporaryChangesRequestedAsObservable().Subscribe([this] { ChangeAvatar(-1); }).AddTo(m_following);
}

// The worn reference and the index are left alone here.
void AvatarController::Reset() {
    m_avatars->ResetEntities();
}

void AvatarController::Dispose() {
    m_following.Clear();
    // A load that is still pending then resumes to a different count, and neither its success nor
    // its failure puts an avatar on after the teardown.
    ++m_switchCount;
    m_avatars->Dispose();
    m_currentAvatar = nullptr;
    m_systemMenuAvatar = nullptr;
    m_reactiveCurrentIndex.Dispose();
    ReleaseSystemMenuPreload();
}

// ---- The avatar that the player wears ----

bool AvatarController::HasAvatar() const {
    return static_cast<bool>(m_currentAvatar);
}

Host::Task<Avatar> AvatarController::ChangeAvatarAsync(int index, Host::CancellationToken token) {
    // Going through `ChangeAvatar` also raises the count. Asking for the worn index while another
    // avatar loads thus cancels that change and spawns the worn one again.
    if (IsWorn(index)) {
        co_return ChangeAvatar(index);
    }
    const int thisSwitch = ++m_switchCount;
    const Avatar previous = m_currentAvatar;
    if (previous) {
        // The fade-out runs while the next avatar loads. `m_currentAvatar` and the index keep
        // their old values until `Wear`.
        previous->Despawn();
    }
    Avatar next;
    try {
        // A negative index skips the load, and `next` stays empty, which takes the avatar off.
        if (index >= 0) {
            next = co_await m_avatars->GetOrLoadEntityAsync(index, token);
        }
    } catch (...) {
        // `Wear` alone sets the index, so `CurrentIndex` still belongs to `previous`. If a later
        // change has begun, it decides what is worn.
        if (thisSwitch == m_switchCount && previous) {
            Wear(previous, CurrentIndex());  // without an avatar the player would have no hands
        }
        throw;
    }
    // Example: a change to 100 gets count 5, then one to 200 gets count 6. When the load of 100
    // ends, 5 differs from 6, so 100 is not put on and the caller gets null.
    if (thisSwitch != m_switchCount) {
        co_return next == m_currentAvatar ? next : nullptr;
    }
    if (next) {
        // `ChangeAvatar` leaves this step out.
        next->ResetAvatarParameters(false);
    }
    Wear(next, index);
    // The new avatar is worn by now, so cancelling this wait does not undo the change.
    if (IsFadingOut(previous)) {
        co_await Host::WaitWhile([previous] { return IsFadingOut(previous); }, token);
    }
    co_return m_currentAvatar;
}

Avatar AvatarController::ChangeAvatar(int index) {
    // Makes a pending `ChangeAvatarAsync` give way.
    ++m_switchCount;
    Wear(m_avatars->GetEntity(index), index);
    return m_currentAvatar;
}

void AvatarController::Wear(const Avatar& avatar, int index) {
    const WorldScaler& scaler = VelinManager::Objects()->Scaler();
    scaler.SetToDefault();  // for the old avatar: without a new one there is no default scale any more
    // A new choice of avatar overrides an earlier despawn by the story, so closing the menu will
    // show it.
    m_isHiddenInGame = false;
    const Avatar previous = std::exchange(m_currentAvatar, avatar);
    // Wearing the same avatar again must not despawn it, since it is spawned just below.
    if (previous && previous != avatar) {
        previous->Despawn();
    }
    if (avatar) {
        WakeAndSpawn(*avatar);
    }
    if (avatar && avatar != previous) {  // an avatar that is worn already may carry things that need their own layers
        PutOnAvatarLayer(*avatar);
    }
    // One avatar may serve both game and menu. Hiding it here would then remove the one that the
    // menu is showing.
    if (m_eyeInGame && avatar != m_systemMenuAvatar) {
        ShowAtOnce(avatar, false);  // until the system menu closes
    }
    // Set after `m_currentAvatar`, so a subscriber that reacts to the index finds the matching
    // avatar.
    m_reactiveCurrentIndex.Set(index);
    scaler.SetToDefault();
}

void AvatarController::SetPlayerEye(float height, float scale) {
    if (m_eyeInGame) {
        m_eyeInGame = Eye{height, scale};
    } else if (const auto& player = VelinManager::Objects()->Player()) {
        player->SetEyePosition(height, scale);
    }
}

// ---- The system menu's avatar ----

bool AvatarController::HasSystemMenuAvatar() const {
    return static_cast<bool>(m_systemMenuAvatar);
}

Host::Task<> AvatarController::LoadSystemMenuAvatar(int avatarIndex, Host::CancellationToken token) {
    m_systemAvatarIndex = avatarIndex;
    if (avatarIndex < 0) {
        co_return;
    }
    m_systemMenuAvatar = co_await m_avatars->GetOrLoadEntityAsync(avatarIndex, token);
    if (m_systemMenuAvatar) {
        // The old registration goes first, so the controller holds one at a time.
        ReleaseSystemMenuPreload();
        m_preloadSet = std::make_shared<Velin::PreloadSet>();
        m_preloadSet->AddPreload(PreloadDefine::IntType::Avatar, {avatarIndex, ReferenceFlag::LoadRequested});
        // Without this registration, a later preload that does not list the avatar would
        // deactivate or destroy it.
        m_preloadRegisterToken = VelinManager::Preloads()->RegisterPreload(m_preloadSet, this);
        PutOnAvatarLayer(*m_systemMenuAvatar);
    }
}

void AvatarController::ReleaseSystemMenuPreload() {
    if (const auto registration = std::exchange(m_preloadRegisterToken, nullptr)) {
        registration->Dispose();
    }
}

void AvatarController::ChangeSystemMenuAvatar(bool isActiveSystemMenuAvatar) {
    // Emptied before the call, because `SetPlayerEye` would otherwise just store the values again.
    // If the menu opens twice in a row, this brings back the game's eye first, so that the code
    // below does not save the menu's.
    if (const auto eye = std::exchange(m_eyeInGame, std::nullopt)) {
        SetPlayerEye(eye->height, eye->scale);
    }
    if (!m_systemMenuAvatar) {
        return;
    }
    // Recorded on the first opening only. On a repeated one the menu itself has despawned the worn
    // avatar, which would look like the story's doing.
    if (isActiveSystemMenuAvatar && !m_systemMenuAvatar->IsSpawned()) {
        m_isHiddenInGame = m_currentAvatar && !m_currentAvatar->IsSpawned();
    }
    ShowAtOnce(isActiveSystemMenuAvatar ? m_currentAvatar : m_systemMenuAvatar, false);
    // On opening, the short circuit leaves the flag untouched. On closing, the exchange reads and
    // clears it, and a worn avatar that the story had despawned is not shown.
    if (isActiveSystemMenuAvatar || !std::exchange(m_isHiddenInGame, false)) {
        ShowAtOnce(isActiveSystemMenuAvatar ? m_systemMenuAvatar : m_currentAvatar, true);
    }
    const auto& player = VelinManager::Objects()->Player();
    // Without a table row or a player, `m_eyeInGame` stays empty, and closing has no eye to
    // restore.
    if (const auto row = Rows().Find(m_systemAvatarIndex); isActiveSystemMenuAvatar && row && player) {
        m_eyeInGame = {player->EyeOffset().y, player->PlayerScale()};
        player->SetEyePosition(row->AvatarEyeHeight, row->AvatarPlayScale);
    }
}

// ---- Loading ----

Host::ScratchList<Avatar> AvatarController::LoadedAvatars() const {
    return m_avatars->GetAllEntities();
}

Host::Task<> AvatarController::PreloadAsync(std::vector<int> indices) {
    if (HasAvatar()) {
        // The container would otherwise put the worn avatar to sleep or destroy it. The index may
        // then be in the list twice.
        indices.push_back(CurrentIndex());
    }
    co_await m_avatars->PreloadEntityAsync(std::make_shared<const std::vector<int>>(std::move(indices)));
    if (HasAvatar()) {
        m_currentAvatar->ActivateFromSleep();  // he may have put it on meanwhile
    }
}

Host::Task<> AvatarController::PreloadPernamentAsync(std::vector<int> indices) {
    return m_avatars->PreloadPernamentAsync(std::move(indices));
}

Host::Task<> AvatarController::MakePernaments() {
    std::vector<int> indices;
    for (const auto& row : Rows().Rows()) {
        // Rows without an avatar reference have nothing to load.
        if (row->IsPernament && !row->RefAvatar.IsEmpty()) {
            indices.push_back(row->Index);
        }
    }
    return PreloadPernamentAsync(std::move(indices));
}

}  // namespace Fennic::Velin
