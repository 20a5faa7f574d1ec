/*
 * Plays whole visits through simulated devices, and compares what the scene, the sound and the
 * saves then report. The helpers are steps of one path, from the terrace to the cradle, and each
 * starts from the place, the view and the held button that the step before has left. The folder of
 * saves is what one visit hands to the next, so a visitor has to be gone before the following one
 * begins. Moon and Cradle search the scene at each call, so they also work after a new visit has
 * replaced the objects.
 */
#include "engine/core/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/visit/Visitor.h"
#include "host/content/Scenes.h"
#include "host/interaction/CarryInteractable.h"
#include "host/interaction/SocketInteractor.h"
#include "host/panel/Toggle.h"
#include "sound/library/MusicManager.h"
#include "sound/library/SEManager.h"
#include "sound/library/SoundManager.h"
#include "sound/library/SoundTracking.h"

namespace Fennic::Solvane::Visit {
namespace {

using Host::MouseButton;
using Velin::VelinManager;

// These have to be the whole text as shown, since Reads does not accept a part of it.
constexpr std::string_view Asks = "My little moon fell from the window. Would you put it back?";
constexpr std::string_view Thanks = "There it shines again. Thank you!";
constexpr std::string_view Welcomes = "Welcome back. It has been a long evening.";

// Found by type and not by name: the first thing that can be carried counts as the moon.
Host::Ref<Host::CarryInteractable> Moon() {
    return Host::SceneObject::FindFirst<Host::CarryInteractable>();
}

Host::Ref<Host::SocketInteractor> Cradle() {
    return Host::SceneObject::FindFirst<Host::SocketInteractor>();
}

/// From the wooden terrace into the room, where music plays and the floor sounds like stone.
void WalkIn(Visitor& visitor) {
    EXPECT_FALSE(FNSound::SoundManager::Music()->IsPlaying("BGM_sample"));
    EXPECT_EQ(FNSound::SoundManager::Instance()->CurrentGlobalLabel("FootStepsFloor"), "Light");
    int steps = 0;
    // Declared after the counter that the lambda refers to, so it is destroyed before it.
    const auto listening =
        FNSound::SoundManager::Tracking()->FootStepAsObservable().Subscribe([&](Host::Unit) { ++steps; });
    // The point is at the height of his eyes, so he looks level and walks straight in.
    visitor.LookAt({0.3f, 1.6f, 3});
    visitor.Wait(2);
    visitor.Walk(2.2);
    EXPECT_GE(steps, 1);
    EXPECT_TRUE(FNSound::SoundManager::Music()->IsPlaying("BGM_sample"));
    EXPECT_EQ(FNSound::SoundManager::Instance()->SnapShotName(), "Room");
    EXPECT_EQ(FNSound::SoundManager::Instance()->CurrentGlobalLabel("FootStepsFloor"), "Stone");
    const glm::vec3 heardAt = FNSound::SoundManager::Instance()->Place()->Child("Rig")->Position();
    EXPECT_NEAR(heardAt.z, Visitor::Head().Position().z, 0.05);
}

void SwitchOffTheLamp(Visitor& visitor) {
    const auto lamp = Host::SceneObject::FindFirst<Host::Toggle>();
    visitor.PointAt(lamp->Place()->Position());
    visitor.Press(MouseButton::Left);
    visitor.Release(MouseButton::Left);
    EXPECT_FALSE(lamp->IsOn());
    EXPECT_TRUE(FNSound::SoundManager::SE()->FindPlaying("SE_cmn_UIevidence_ok"));
}

// Leaves the right button down. Whoever calls this has to let go later, as ThrowTheMoon and
// PutTheMoonBack do.
void TakeTheMoon(Visitor& visitor) {
    visitor.PointAt(Moon()->Place()->Position());
    visitor.Press(MouseButton::Right);
    visitor.Wait(0.5);
    ASSERT_TRUE(Moon()->IsSelected());
}

/// He turns to the sofa while he lets go.
void ThrowTheMoon(Visitor& visitor) {
    const glm::vec3 before = Moon()->Place()->Position();
    // The swing takes 12 frames of 7.5 degrees, and the button is released right after the last,
    // while the moon still has its speed.
    visitor.Turn(90, 0.2);
    visitor.Release(MouseButton::Right);
    visitor.Wait(1);
    EXPECT_GT(glm::distance(Moon()->Place()->Position(), before), 1);
}

// Expects the moon in his hand, with the right button still down from TakeTheMoon.
void PutTheMoonBack(Visitor& visitor) {
    visitor.LookAt(Cradle()->Place()->Position());
    visitor.Walk(1);
    visitor.Release(MouseButton::Right);
    visitor.Wait(1);
    EXPECT_TRUE(Cradle()->HasSelection());
}

TEST(Visit, IsRememberedTheNextTime) {
    const TestContent saves{};
    {
        // He leaves after the one second that the constructor waits. The next visitor must still
        // be asked for help, so such a short visit may not count as done.
        const Visitor inAHurry(saves.Folder());
    }
    {
        Visitor visitor(saves.Folder());
        EXPECT_TRUE(visitor.Reads(Asks));
        WalkIn(visitor);
        SwitchOffTheLamp(visitor);
        TakeTheMoon(visitor);
        ThrowTheMoon(visitor);
        TakeTheMoon(visitor);
        PutTheMoonBack(visitor);
        EXPECT_TRUE(visitor.Reads(Thanks));
        // Checked before he leaves, because the next visit relies on what this one has saved.
        EXPECT_TRUE(visitor.IsOver());
    }
    Visitor visitor(saves.Folder());
    EXPECT_TRUE(visitor.Reads(Welcomes));
    // Nobody has touched the moon in this visit, so it can only lie there because the save says
    // so.
    EXPECT_TRUE(Cradle()->HasSelection());
    EXPECT_EQ(VelinManager::States()->GetFileVariable(1), 3);
}

TEST(Visit, HandsTakeThingsInAHeadset) {
    const TestContent saves{};
    Visitor visitor(saves.Folder(), true);
    visitor.Wait(2);  // until the moon lies still
    const auto rig = Platform::VRPlatformManager::Instance()->Place();
    const glm::vec3 moon = Moon()->Place()->Position();
    rig->SetPosition({moon.x, 0, moon.z - 0.5f});
    // The grip is given relative to the rig, so the moon's place in the world is converted after
    // the rig has moved.
    visitor.headset->right.grip.position = rig->PointToLocal(moon);
    // The open hand has to arrive at the moon before it closes.
    visitor.Wait(0.2);
    visitor.headset->right.gripValue = 1;
    visitor.Wait(0.3);
    EXPECT_TRUE(Moon()->IsSelected());
}

TEST(Visit, NobodyFallsWhileThereIsNoRoom) {
    const TestContent saves{};
    Visitor visitor(saves.Folder());
    Host::Scenes::UnloadAsync(Host::Scenes::Active()).Forget();
    // Lets the unloading finish, and leaves enough time for a fall to show in the height of the
    // head.
    visitor.Wait(1);
    EXPECT_NEAR(Visitor::Head().Position().y, 1.6, 0.01);
}

}  // namespace
}  // namespace Fennic::Solvane::Visit
