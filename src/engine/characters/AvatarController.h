// The registry of the player's avatars. It loads them by their index in the character table, and knows which one he
// wears. Wearing one also gives him the eye height and play scale of its row:
//
//     const auto& avatars = VelinManager::Objects()->Avatars();
//     co_await avatars->ChangeAvatarAsync(100, token);
//     if (avatars->HasAvatar()) { avatars->CurrentAvatar()->ChangeHandActiveMode(HandMode::arm, true); }
//
// He wears none when a node of the storyline begins. A sequence gives him its `DefaultAvatarIndex`; a node with a scene
// needs a `LoadAvatarComponent`. The system menu has an avatar of its own, which stands in while the menu is open.
#pragma once

#include "host/base/Scratch.h"
#include "host/frame/Task.h"
#include "host/objects/Object.h"
#include "host/streams/Stream.h"

#include <memory>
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

    // ---- Its life, which the object controller leads ----

    /// Follows the preload requests and the storyline from now on.
    void Initialize();

    /// Puts every loaded avatar back to its initial state, which despawns it until it is asked for again.
    void Reset();

    /// Destroys all avatars. The registry stays empty.
    void Dispose();

    // ---- The avatar that the player wears ----

    /// The index that was last changed to, or -1. There may be no avatar for it.
    int CurrentIndex() const { return m_reactiveCurrentIndex.Value(); }
    Host::ReadOnlyValue<int> ReactiveCurrentIndex() const { return m_reactiveCurrentIndex.ReadOnly(); }

    const Avatar& CurrentAvatar() const { return m_currentAvatar; }
    bool HasAvatar() const;

    /// Despawns the worn avatar, loads and spawns that of `index`, and ends when the old one has faded. A negative
    /// index wears nothing. The avatar that is worn already is only spawned again.
    ///
    /// A load that fails leaves the old avatar despawned and the index as it was. A switch that a later one overtakes
    /// during its load changes nothing more, and gives no avatar unless the later one wears the same.
    Host::Task<Avatar> ChangeAvatarAsync(int index, Host::CancellationToken token = {});

    /// The same inside the call, among the avatars that are loaded. The new one keeps its hand mode and alpha caps.
    Avatar ChangeAvatar(int index);

    // ---- The system menu's avatar ----

    int SystemMenuAvatarIndex() const { return m_systemAvatarIndex; }
    const Avatar& SystemMenuAvatar() const { return m_systemMenuAvatar; }
    bool HasSystemMenuAvatar() const;

    /// Loads the avatar, and keeps it loaded through all preloads.
    Host::Task<> LoadSystemMenuAvatar(int avatarIndex, Host::CancellationToken token = {});

    /// Shows the menu's avatar in place of the worn one, or the reverse, without a fade. Does nothing when the menu has
    /// no avatar.
    void ChangeSystemMenuAvatar(bool isActiveSystemMenuAvatar);

    /// What keeps the menu's avatar loaded. Null while there is none.
    const std::shared_ptr<Velin::PreloadSet>& PreloadSet() const { return m_preloadSet; }

    // ---- Loading ----

    Host::ScratchList<Avatar> LoadedAvatars() const;

    /// Loads and wakes the listed avatars and the worn one. Of the others, the permanent ones sleep and the rest are
    /// destroyed.
    Host::Task<> PreloadAsync(std::vector<int> indices);
    Host::Task<> PreloadPernamentAsync(std::vector<int> indices);

    /// Loads the avatars of all rows that say `IsPernament`.
    Host::Task<> MakePernaments();

private:
    bool IsWorn(int index) const { return index == CurrentIndex() && (index < 0 || HasAvatar()); }
    void Wear(const Avatar& avatar, int index);
    void ReleaseSystemMenuPreload();

    std::shared_ptr<EntityContainerAvatar> m_avatars;
    Host::ReactiveValue<int> m_reactiveCurrentIndex{-1};
    Avatar m_currentAvatar;
    int m_switchCount = 0;  // tells a switch whether a later one has begun

    int m_systemAvatarIndex = -1;
    Avatar m_systemMenuAvatar;
    std::shared_ptr<Velin::PreloadSet> m_preloadSet;
    std::shared_ptr<PreloadRegisterToken> m_preloadRegisterToken;

    Host::SubscriptionGroup m_following;
};

}  // namespace Fennic::Velin
