/*
 * Drives the dive manager through its states and its transitions and looks at the effects: sounds,
 * animator flags, tint, camera renderer, pause and the player's freedom to move. States are
 * requested and take effect in later frames, while a transition is a task that the rig runs to its
 * end. The helpers read the effects from the scene rather than from the manager. Several tests
 * interrupt or overlap transitions, because a transition holds the pause and the movement and has
 * to give both back however it ends.
 */
#include "game/exploration/VisorRig.h"

#include "effects/shading/MonochromeController.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/exploration/dive/MemoryDiveTransitionAnimEventReciver.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/Destruction.h"
#include "host/picture/Camera.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::MemoryDive {
namespace {

using enum MemoryDiveState;

// Needs a living manager, so nothing calls it after the test that destroys the manager has done
// so.
MemoryDiveManager& Dive() {
    return *MemoryDiveManager::Instance();
}

bool IsPaused() {
    return Pause::PauseSystem::Instance()->CurrentPauseType() != Pause::PauseType::None;
}

// The index on the head's camera is 0 normally and 1 in the part of a transition that uses the
// other renderer.
int Renderer() {
    return Find("Head")->Get<Host::CameraOptions>()->RendererIndex();
}

/// The animator's four flags, as a letter or a dash each.
std::string Flags() {
    const auto animator = Dive().Self()->Get<Host::StateAnimator>();
    std::string flags;
    for (const auto& [name, letter] :
         {std::pair{"MemoryDiving", 'D'}, {"Actionable", 'A'}, {"LockActionable", 'L'}, {"ActionExecuted", 'E'}}) {
        flags += animator->Get<bool>(name) ? letter : '-';
    }
    return flags;
}

TEST(MemoryDive, EachChangeOfStateHasItsSoundFlagsAndTint) {
    // The rows build on each other, as one rig goes through them in order. A sound marks just the
    // step into or out of the dive, also when the dive begins directly with Playing. Invalid
    // changes nothing: flags and tint stay as in the row before.
    const struct {
        MemoryDiveState next;
        std::string sound;
        std::string flags;
        bool isTinted;
    } steps[] = {
        {NoMemoryDive, "", "----", false},
        {MemoryDiveActionable, "on", "DA--", false},
        {MemoryDivePlaying, "", "D---", true},
        {MemoryDiveLockedActionable, "", "D-L-", true},
        {Invalid, "", "D-L-", true},
        {MemoryDiveAfterAction, "", "DA-E", true},
        {MemoryDivePlaying, "", "D---", true},
        {NoMemoryDive, "off", "----", false},
        {MemoryDivePlaying, "on", "D---", true},
    };
    VisorRig rig("ShowroomMemory");
    for (const auto& [next, sound, flags, isTinted] : steps) {
        SCOPED_TRACE(Host::EnumText(next));
        Dive().RequestState(MemoryDiveAfterAction);  // only the last request of a frame counts
        Dive().RequestState(next);
        rig.Wait(0.1);
        // The sound is checked soon after the request, the flags and the tint 1.2 seconds later.
        EXPECT_EQ(IsHeard("SE_dive_on") ? "on" : IsHeard("SE_dive_off") ? "off" : "", sound);
        rig.Wait(1.2);
        EXPECT_EQ(Flags(), flags);
        EXPECT_EQ(Dive().IsMemoryDiveMode(), flags[0] == 'D');
        const auto tint = MonochromeController::Instance()->Find(MonochromeMode::MemoryDive);
        // No tint at all counts the same as one with an intensity of 0.
        EXPECT_EQ(tint && tint->Intensity > 0, isTinted);
    }
}

TEST(MemoryDive, TheNextGameBeginsAwake) {
    VisorRig rig("ShowroomMemory");
    Find("Playing")->Get<Velin::BaseSequenceComponent>()->Play();
    rig.RunUntil([] { return Dive().IsMemoryDiveMode(); });
    EXPECT_FALSE(Dive().CanEmitIndicateEffect());
    // The end of a game has to reset the manager even though the dive was never ended by a
    // request.
    Velin::VelinManager::Events()->EndGameLifetime();
    rig.Wait(0.1);
    EXPECT_FALSE(Dive().IsMemoryDiveMode());
    EXPECT_TRUE(Dive().CanEmitIndicateEffect());
}

TEST(MemoryDive, ATransitionCallsBackAfterItsOwnChangesOfTheRenderer) {
    VisorRig rig("ShowroomMemory");
    std::string trace;
    // Makes a callback that writes its name and the renderer at that moment, so "fade1 pre0" says
    // that the renderer was already 1 at the fade and back at 0 before "pre".
    const auto note = [&](const char* event) {
        return [&trace, event] { trace += fmt::format("{}{} ", event, Renderer()); };
    };
    const auto transition = Dive().MemoryDiveRurAsync(true, note("finish"), note("pre"), note("fade"));
    EXPECT_FALSE(IsShown("Sinking"));
    rig.Wait(0.5);
    EXPECT_TRUE(IsShown("Sinking") && IsPaused() && !rig.CanMove());
    rig.Finish(transition);
    EXPECT_EQ(trace, "fade1 pre0 finish0 ");
    EXPECT_FALSE(IsShown("Sinking") || IsPaused());
}

TEST(MemoryDive, OfTwoTransitionsTheLastToEndGivesThePlayerBack) {
    VisorRig rig("ShowroomMemory");
    const auto first = Dive().MemoryDiveRurAsync(false);
    rig.Wait(0.6);
    const auto second = Dive().MemoryDiveDadeAsync(false);
    rig.Finish(first);
    // The first transition is over, but the second, begun 0.6 seconds later, still holds the
    // player, so the end of one must not release what the other needs.
    EXPECT_TRUE(IsPaused() && !rig.CanMove());
    rig.Finish(second);
    EXPECT_TRUE(!IsPaused() && rig.CanMove());
}

TEST(MemoryDive, AManagerThatIsDestroyedInATransitionReleasesEverything) {
    VisorRig rig("ShowroomMemory");
    Dive().RequestState(MemoryDivePlaying);
    const auto transition = Dive().MemoryDiveRurAsync(false);
    // Waits for the moment when the renderer is switched, so that pause, movement, effect,
    // renderer and tint all have something to undo.
    rig.RunUntil([] { return Renderer() == 1; });
    Host::DestroyNow(MemoryDiveManager::Instance());
    EXPECT_THROW(rig.Finish(transition), Host::CancelledException);
    EXPECT_TRUE(!IsPaused() && rig.CanMove() && !IsShown("Sinking"));
    EXPECT_EQ(Renderer(), 0);
    EXPECT_FALSE(MonochromeController::Instance()->Find(MonochromeMode::MemoryDive));
}

TEST(MemoryDive, ATransitionWithoutARelayFailsBeforeItHoldsAnything) {
    VisorRig rig("ShowroomMemory");
    Host::DestroyNow(Find("Sinking")->Get<InteractableObject::MemoryDiveTransitionAnimEventReciver>());
    // The result is read without letting a frame pass, so the failure has to be there as soon as
    // the call returns.
    EXPECT_THROW(Dive().MemoryDiveRurAsync(true).Result(), Host::InvalidOperationException);
    EXPECT_TRUE(!IsPaused() && rig.CanMove());
}

TEST(MemoryDive, ATransitionFacesTheRigsFrontUnlessThePlayerStillLooksAside) {
    // With 20 at the start, or 90 at the start and 10 now, the effect faces the front at 0. With
    // 90 and 60 the player looks aside both times, and it takes the direction of the start, not
    // the present one.
    const struct {
        float yawAtStart, yawNow, yawOfEffect;
    } cases[] = {{20, 90, 0}, {90, 10, 0}, {90, 60, 90}};
    VisorRig rig("ShowroomMemory");
    const auto turnHead = [](float yaw) { Find("Head")->Place()->SetEulerAngles({0, yaw, 0}); };
    for (const auto& [yawAtStart, yawNow, yawOfEffect] : cases) {
        turnHead(yawAtStart);
        Dive().SetMemoryDiveStartForward();
        turnHead(yawNow);
        rig.Finish(Dive().MemoryDiveRurAsync(false));
        // Compares by the difference of the angles, so that a yaw just below 360 counts as close
        // to 0.
        EXPECT_NEAR(Host::AngleDifference(Find("Sinking")->Place()->EulerAngles().y, yawOfEffect), 0, 0.1f)
            << yawAtStart;
    }
}

}  // namespace
}  // namespace Fennic::Solvane::MemoryDive
