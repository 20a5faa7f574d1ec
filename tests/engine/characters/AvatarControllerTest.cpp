/*
 * Checks which avatar is worn, spawned and kept in memory while switches, preloads, the story and
 * the system menu act on the engine's AvatarController. Each test builds an AvatarRig, changes the
 * avatar directly or through the storyline, and steps the rig until loads and fades are over. The
 * results are read from the spawned avatars, the current index and the player's eye height and
 * scale. A switch takes time, since the old avatar fades out before it leaves, hence the waits
 * between a change and its checks.
 */
#include "engine/characters/CharacterController.h"
#include "engine/core/EntityException.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/player/avatar/AvatarRig.h"
#include "engine/state/StorylineController.h"

namespace Fennic::Velin {
namespace {

using Avatar = AvatarController::Avatar;

AvatarController& Avatars() {
    return AvatarRig::Avatars();
}

float EyeHeight() {
    return AvatarRig::Player().EyeOffset().y;
}

std::vector<Avatar> Spawned() {
    std::vector<Avatar> spawned;
    std::ranges::copy_if(Avatars().LoadedAvatars(), std::back_inserter(spawned), &BaseEntity::IsSpawned);
    return spawned;
}

// An empty request releases what nothing holds on to, and the two frames let the objects vanish.
// Tests use it to see which avatars survive.
void PreloadNothing(AvatarRig& rig) {
    rig.Finish(VelinManager::Preloads()->RequestPreloadAsync({}));
    rig.Frames(2);
}

TEST(AvatarController, DressesThePlayerForEachNodeOfTheStory) {
    AvatarRig rig;
    std::vector<int> indices;
    const auto following = Avatars().ReactiveCurrentIndex().Subscribe([&](int index) { indices.push_back(index); });
    VelinManager::Instance()->StartVelinGame({ParamStartGame::GameLoadType::LoadSequence, 1});

    for (const auto& [index, height] : {std::pair(1, 1.1f), {2, 1.2f}, {1, 1.1f}}) {
        ASSERT_TRUE(
            rig.WaitFor([&] { return Avatars().CurrentIndex() == index && !VelinManager::Busy()->IsAnyBusy(); }));
        // Longer than the fade of an old avatar, which ends between 0.25 and 0.55 seconds after
        // the change.
        rig.Wait(0.6);
        const Avatar worn = Avatars().CurrentAvatar();
        EXPECT_EQ(Spawned(), std::vector{worn});
        EXPECT_EQ(Avatars().LoadedAvatars().size(), 1);
        EXPECT_EQ(EyeHeight(), height);
        EXPECT_EQ(rig.Player().PlayerScale(), index == 2 ? 0.5f : 1);
        EXPECT_FALSE(worn->Arms()->IsSpawned());
        EXPECT_TRUE(worn->HandLeft()->IsActiveAndEnabled());
        EXPECT_EQ(worn->HandLeft()->Place()->Child("Skin")->Self()->Layer(), Host::Layers::Index("Avatar"));
        // While an avatar is worn, number 4 of the entity type Avatar is its left hand. At the
        // end, with none worn, asking for number 0 throws.
        EXPECT_EQ(VelinManager::Objects()->GetEntity(EntityType::Avatar, 4), worn->HandLeft());
        VelinManager::Storyline()->EndCurrentStoryline(0);
    }
    rig.Wait(2);
    // -1 stands for no avatar; the index goes back to it between two nodes and after the last one.
    EXPECT_EQ(indices, (std::vector{-1, 1, -1, 2, -1, 1, -1}));
    EXPECT_TRUE(Spawned().empty());
    EXPECT_THROW(VelinManager::Objects()->GetEntity(EntityType::Avatar, 0), EntityTargetNotExistException);
}

TEST(AvatarController, KeepsTheWornAvatarThroughPreloadsAndSceneChanges) {
    AvatarRig rig;
    rig.Finish(Avatars().MakePernaments());
    const Avatar first = rig.Wear(1);
    const Avatar second = rig.Wear(2);
    PreloadNothing(rig);
    EXPECT_FALSE(first);
    EXPECT_EQ(Spawned(), std::vector{second});

    second->SetHandMaxAlpha(AlphaType::Type_Grab, AvatarRig::HandType::Right, 0.5f, false);
    Avatars().Reset();
    EXPECT_TRUE(Spawned().empty());
    EXPECT_EQ(rig.Wear(2), second);
    EXPECT_EQ(second->HandRight()->LocalAlpha(), 0.5f);  // wearing it again resets nothing

    // The permanent one has slept meanwhile. Its character speaks from the player now.
    const Avatar permanent = Avatars().ChangeAvatar(3);
    rig.Frames(2);
    EXPECT_TRUE(permanent->IsActiveAndEnabled());
    Host::Ref<BaseEntity> speaker;
    Host::Ref<Host::Transform> pivot;
    EXPECT_TRUE(VelinManager::Objects()->Characters()->TryGetVoiceSource(3, speaker, pivot));
    EXPECT_EQ(speaker, VelinManager::Objects()->Player());
}

TEST(AvatarController, KeepsAnAvatarAwakeThatWasPutOnDuringAPreload) {
    AvatarRig rig;
    const auto change = Avatars().ChangeAvatarAsync(1);
    // The preload lists 2 alone, while 1 is still being put on. It must not put 1 to sleep because
    // its list lacks it.
    const auto preload = Avatars().PreloadAsync({2});
    const Avatar worn = rig.Finish(change);
    rig.Finish(preload);
    rig.Frames(2);
    EXPECT_TRUE(worn->IsActiveAndEnabled());
}

TEST(AvatarController, EndsASwitchWhenTheOldAvatarHasFadedOrNeverWill) {
    // The switch to -1 ends once the old avatar has faded. Each of the last three entries stops
    // that fade in its own way, and a switch that went on waiting for it would never be over.
    const std::map<std::string, std::function<void(const Avatar&)>> interruptions{
        {"none", [](const Avatar&) {}},
        {"switched off", [](const Avatar& old) { old->Self()->SetActive(false); }},
        {"disposed of", [](const Avatar& old) { old->Dispose(); }},
        {"worn again", [](const Avatar&) { Avatars().ChangeAvatar(1); }}};
    for (const auto& [name, interrupt] : interruptions) {
        AvatarRig rig;
        const Avatar old = rig.Wear(1);
        const auto change = Avatars().ChangeAvatarAsync(-1);
        interrupt(old);
        rig.Wait(0.25);
        // After 0.25 seconds the undisturbed fade is still running; at 0.55 it is over as well.
        EXPECT_EQ(change.IsDone(), name != "none") << name;
        rig.Wait(0.3);
        EXPECT_TRUE(change.IsDone()) << name;
        EXPECT_EQ(EyeHeight(), 1.1f);
    }
}

TEST(AvatarController, WearsOnlyTheLaterOfTwoOverlappingSwitches) {
    for (const int later : {2, 1, -1}) {
        AvatarRig rig;
        const auto first = Avatars().ChangeAvatarAsync(1);
        // If the first avatar were there at once, the two switches would not overlap and the rest
        // would prove nothing.
        ASSERT_FALSE(first.IsDone());
        const Avatar worn = rig.Finish(Avatars().ChangeAvatarAsync(later));
        // The overtaken switch yields an empty avatar, unless the later one asks for the same
        // index; then both give the same object.
        EXPECT_EQ(rig.Finish(first), later == 1 ? worn : Avatar()) << later;
        rig.Wait(0.6);
        EXPECT_EQ(Avatars().CurrentIndex(), later);
        EXPECT_EQ(Spawned(), later < 0 ? std::vector<Avatar>() : std::vector{worn}) << later;
    }
}

TEST(AvatarController, LoadsAnAvatarThatWasMissedAndReportsOneThatCannotBeLoaded) {
    AvatarRig rig;
    // An avatar that is not loaded cannot be put on at once, but the index is taken over all the
    // same. Wear must then load it although the index is already 1.
    EXPECT_FALSE(Avatars().ChangeAvatar(1));
    EXPECT_EQ(Avatars().CurrentIndex(), 1);
    const Avatar worn = rig.Wear(1);
    EXPECT_TRUE(worn);

    EXPECT_THROW(rig.Wear(4), FailedToLoadVelinObjectException);
    EXPECT_EQ(Avatars().CurrentIndex(), 1);
    EXPECT_EQ(Spawned(), std::vector{worn});
    EXPECT_FALSE(VelinManager::Busy()->IsAnyBusy());
}

TEST(AvatarController, SwapsTheMenusAvatarInAndOutOnceItHasOne) {
    AvatarRig rig;
    const Avatar worn = rig.Wear(1);
    // Avatar 4 fails to load, so the menu has no avatar, and opening it must leave the worn one
    // alone.
    EXPECT_THROW(rig.Finish(Avatars().LoadSystemMenuAvatar(4)), FailedToLoadVelinObjectException);
    Avatars().ChangeSystemMenuAvatar(true);
    EXPECT_EQ(Spawned(), std::vector{worn});
    EXPECT_EQ(EyeHeight(), 1.1f);

    rig.Finish(Avatars().LoadSystemMenuAvatar(28));
    const Avatar menu = Avatars().SystemMenuAvatar();
    PreloadNothing(rig);
    ASSERT_TRUE(menu);
    EXPECT_EQ(menu->Self()->Layer(), Host::Layers::Index("Avatar"));
    // This scale belongs to the story: the open menu shows a scale of 1, and closing it brings 1.7
    // back.
    rig.Player().SetEyeScale(1.7f);
    for (const bool isOpen : {true, false}) {
        Avatars().ChangeSystemMenuAvatar(isOpen);
        rig.Frames(1);
        EXPECT_EQ(menu->IsActiveAndEnabled(), isOpen);
        EXPECT_EQ(worn->IsActiveAndEnabled(), !isOpen);
        EXPECT_EQ((isOpen ? menu : worn)->LocalAlpha(), 1);
        EXPECT_EQ((isOpen ? menu : worn)->HandLeft()->Place()->Position(),
                  Platform::VRPlatformManager::Instance()->LeftHandObject()->Place()->Position());
        EXPECT_EQ(EyeHeight(), isOpen ? 1.8f : 1.1f);
        EXPECT_EQ(rig.Player().PlayerScale(), isOpen ? 1 : 1.7f);
    }
    EXPECT_EQ(Avatars().CurrentAvatar(), worn);

    // The story goes on behind the menu.
    Avatars().ChangeSystemMenuAvatar(true);
    // Avatar 2 and the scale of 1.3 are taken in while the menu is open, but they show only after
    // it has closed.
    const Avatar next = rig.Wear(2);
    VelinManager::Objects()->Scaler().SetWorldScale(1.3f, false);
    EXPECT_EQ(Spawned(), std::vector{menu});
    EXPECT_EQ(rig.Player().PlayerScale(), 1);
    Avatars().ChangeSystemMenuAvatar(false);
    EXPECT_EQ(Spawned(), std::vector{next});
    EXPECT_EQ(rig.Player().PlayerScale(), 1.3f);

    next->ChangeAvatarActiveMode(false);
    Avatars().ChangeSystemMenuAvatar(true);
    Avatars().ChangeSystemMenuAvatar(false);
    EXPECT_EQ(Spawned(), std::vector<Avatar>()) << "what the story has hidden stays hidden";
}

}  // namespace
}  // namespace Fennic::Velin
