// Loads the player's avatars by their index in the character table, and controls which one he wears. The worn avatar
// also sets the player's eye height and scale, from its row in the table:
//
//     const auto& avatars = VelinManager::Objects()->Avatars();
//     co_await avatars->ChangeAvatarAsync(100, token);
//     if (avatars->HasAvatar()) { avatars->CurrentAvatar()->ChangeHandActiveMode(HandMode::arm, true); }
//
// The player wears no avatar when a node of the storyline begins. A sequence then sets its `DefaultAvatarIndex`; a node
// with a scene needs a `LoadAvatarComponent`. The system menu has its own avatar, which replaces the worn one while the
// menu is open.
#pragma once

#include "host/base/Scratch.h"
#include "host/frame/Task.h"
#include "host/objects/Object.h"
#include "host/streams/Stream.h"

#include <memory>
#include <optional>
#include <vector>

namespace Fennic::Velin {

class EntityAvatarParent;
class EntityContainerAvatar;
class PreloadRegisterToken;
class PreloadSet;

class AvatarController final : public Host::Object {
public:
    using Avatar = Host::Ref<EntityAvatarParent>;

    AvatarController();

    // ---- Lifetime. The object controller calls these ----

    /// Begins to follow the preload requests and the storyline.
    void Initialize();

    /// Resets every loaded avatar to its initial state, in which it is despawned.
    void Reset();

    /// Destroys all avatars. The controller cannot be used afterwards.
    void Dispose();

    // ---- The avatar that the player wears ----

    /// The index that was set last; -1 for none. An avatar with this index may not exist.
    int CurrentIndex() const { return m_reactiveCurrentIndex.Value(); }
    Host::ReadOnlyValue<int> ReactiveCurrentIndex() const { return m_reactiveCurrentIndex.ReadOnly(); }

    const Avatar& CurrentAvatar() const { return m_currentAvatar; }
    bool HasAvatar() const;

    /// Despawns the worn avatar, loads and spawns the avatar with `index`, and completes when the old one has faded
    /// out. With a negative index the player wears no avatar. If the avatar is worn already, it is only spawned again.
    ///
    /// If loading fails, the old avatar comes back and the index does not change. If another change begins during
    /// the load, this one has no further effect, and returns an empty reference unless both load the same avatar.
    Host::Task<Avatar> ChangeAvatarAsync(int index, Host::CancellationToken token = {});

    /// Changes to an avatar that is already loaded, within the call. The new avatar keeps its hand mode and alpha
    /// limits.
    Avatar ChangeAvatar(int index);

    // ---- The system menu's avatar ----

    int SystemMenuAvatarIndex() const { return m_systemAvatarIndex; }
    const Avatar& SystemMenuAvatar() const { return m_systemMenuAvatar; }
    bool HasSystemMenuAvatar() const;

    /// Loads the avatar, and keeps it loaded whatever the preload requests list.
    Host::Task<> LoadSystemMenuAvatar(int avatarIndex, Host::CancellationToken token = {});

    /// Replaces the worn avatar by the menu's avatar, or the reverse, without a fade. A worn one that was despawned
    /// stays so. The player then has the eye height and scale of the menu's avatar, or again those from before. Does
    /// nothing when the menu has no avatar.
    void ChangeSystemMenuAvatar(bool isActiveSystemMenuAvatar);

    /// Sets the player's eye height and scale in the game. The story goes on behind the system menu: while that shows
    /// its avatar, they wait until it is replaced.
    void SetPlayerEye(float height, float scale);

    /// The preload set that keeps the menu's avatar loaded. Null while there is none.
    const std::shared_ptr<Velin::PreloadSet>& PreloadSet() const { return m_preloadSet; }

    // ---- Loading ----

    Host::ScratchList<Avatar> LoadedAvatars() const;

    /// Loads and activates the listed avatars and the worn one. All others are deactivated if they are permanent, or
    /// else destroyed.
    Host::Task<> PreloadAsync(std::vector<int> indices);
    Host::Task<> PreloadPernamentAsync(std::vector<int> indices);

    /// Loads the avatars of all rows with `IsPernament`.
    Host::Task<> MakePernaments();

private:
    struct Eye {
        float height;
        float scale;
    };

    bool IsWorn(int index) const { return index == CurrentIndex() && (index < 0 || HasAvatar()); }
    void Wear(const Avatar& avatar, int index);
    void ReleaseSystemMenuPreload();

    std::shared_ptr<EntityContainerAvatar> m_avatars;
    Host::ReactiveValue<int> m_reactiveCurrentIndex{-1};
    Avatar m_currentAvatar;
    int m_switchCount = 0;  // lets a change detect that a later one has begun

    int m_systemAvatarIndex = -1;
    Avatar m_systemMenuAvatar;
    std::optional<Eye> m_eyeInGame;  // set while the menu's avatar replaces the worn one
    std::shared_ptr<Velin::PreloadSet> m_preloadSet;
    std::shared_ptr<PreloadRegisterToken> m_preloadRegisterToken;

    Host::SubscriptionGroup m_following;
    bool m_isHiddenInGame = false;  // the story had despawned the worn avatar before the menu replaced it
};

}  // namespace Fennic::Velin
