/*
 * Plays whole stealth runs in a StealthRig to check how a run fails, how step sounds reach a
 * listener, how the stealth clock pauses, and what ends the wait for a crouch. Where events
 * matter, Watch or Note is hooked up before the deed, and Heard or Told then gives the names in
 * the order they came. Told also empties its record, so an expectation on it covers what happened
 * since the previous read. The clock cases go through the static StealthTimeManager, whose answers
 * depend on a live manager in the scene.
 */
#include "StealthRig.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/stealth_npc/stealth/run/StealthStartCrouchWaiter.h"
#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "game/stealth_npc/stealth/senses/EnemyAttack.h"
#include "host/animation/states/StateAnimator.h"
#include "host/physics/Body.h"
#include "host/picture/particles/Particles.h"
#include "host/tweens/Tween.h"

namespace Fennic::Solvane::Stealth {
namespace {

TEST(StealthRun, FailsAtTheThirdHitAndBeginsAgainInHealth) {
    StealthRig rig(Listed(Watchman({0, 0, 4}, 180), R"({"$components": [{"$type": "EndStealthEvent"},
                                                        {"$type": "PlayerEventEmitter", "m_stealthPlayer": "#sneak"}]})"));
    const auto emitter = rig.The<PlayerEventEmitter>();
    rig.Watch<int>(*emitter, {"m_eventsOnDamage"});
    rig.Watch(*emitter, {"m_eventsOnDied", "m_eventOnCrouch", "m_eventOnStand"});
    rig.Watch(*rig.The<EndStealthEvent>(), {"m_event"});
    rig.Watch(rig.Run(), {"m_eventOnStartStealth"});
    // The second pass shows that a new run starts with full health: it again takes two damage
    // events and then the death. Health carried over from the first run would shorten the list.
    for (int run = 0; run < 2; ++run) {
        rig.Start();
        // A second start during a run must do nothing, so eventOnStartStealth is heard once per
        // pass.
        rig.Start();
        rig.RunUntil([&] { return !rig.Run().IsInProgress(); });
        EXPECT_EQ(rig.Heard(), "eventOnStartStealth eventsOnDamage eventsOnDamage eventsOnDied event");
        // A failed run stays failed. If the forced success raised m_event, the extra name would
        // turn up at the next Heard.
        rig.Run().ForceSuccessStealth();
        EXPECT_EQ(rig.Run().Result(), ResultType::Failed);
    }
    // The first crouch lowers him and the second lets him stand again, and the emitter still
    // reports both after the run has ended.
    rig.Play("view is: narrowed\ncrouch:\nwait: 0.5\ncrouch:\nwait: 0.5");
    EXPECT_EQ(rig.Heard(), "eventOnCrouch eventOnStand");

    rig.Start();
    rig.The<StealthPlayer>()->Damage(1);
    rig.Frames(2);
    // The run is torn down midway, with the player already hurt. The narrowed and faded view must
    // go away with it, since nothing else is left to clear it.
    Host::DestroyNow(rig.Named("Run").Self());
    rig.Play("not view is: narrowed\nnot view is: faded");
}

TEST(StealthRun, StepsCarryFartherTheFasterHeGoes) {
    // The listener is a flat trigger of 30 by 30 m on the layer Watchman, as large as the ground,
    // so where he walks does not decide whether a step is heard.
    StealthRig rig(R"({"$layer": "Watchman", "$components": [{"$type": "StealthSoundListener"},
                                                            {"$type": "Collider", "m_isTrigger": true, "m_size": [30, 1, 30]}]})");
    rig.Note(rig.The<StealthSoundListener>()->OnSoundListenedAsObservable(), "step");
    const auto steps = rig.The<StealthSound>("Feet");
    rig.Play("walk: 1\nturn: 180 0.1");
    rig.Start();
    rig.Wait(1.5);
    EXPECT_EQ(rig.Told(), "") << "Neither before the run, nor while he stands.";
    rig.Play("walk: 1.5");
    // The values are copied while those of the upright walk still hold. The crouched walk below
    // changes them on the same component.
    const std::pair upright(steps->AudioHearRange(), steps->Volume());
    rig.Play("turn: 180 0.1\ncrouch:\nwait: 0.5\nwalk: 2");
    // Told was last read before the upright walk, so the steps of both walks count here. The
    // prefix leaves their exact number open.
    EXPECT_TRUE(rig.Told().starts_with("step step step"));
    EXPECT_LT(steps->AudioHearRange(), upright.first);
    EXPECT_LT(steps->Volume(), upright.second);
}

// Guard, shot, particles, tween and delay are all under way when the menu opens. They must stand
// still for its two seconds and then go on from where they were.
TEST(StealthClock, FreezesAllUnderTheMenuAndLetsItGoOnAsItWas) {
    StealthRig rig(Listed(Watchman({0, 0, 9}, 0), R"({"$name": "Vane", "$components": [
        {"$type": "EntityProp", "m_spawnOnStart": true}, {"$type": "StateAnimator"}]})"));
    rig.Start();
    StealthEnemy& guard = rig.Guard();
    guard.SetTargetAware({-1, 0, 14}, LevelAwarenessType::Wander, false);
    rig.Wait(1.5);
    rig.Note(rig.The<StealthPlayer>()->OnDamagedAsObservable(), "hit");
    const auto shot = rig.The<EnemyAttack>()->MakeAttack(rig.The<StealthPlayer>()->TransformCenter()->Position(), {});
    const auto drops = shot->Self()->GetBelow<Host::Particles>();
    const auto delay = StealthTimeManager::Delay(1000);
    // The lambdas share ownership of the value. Locals are destroyed in reverse order, so a plain
    // float would be gone before the rig, which may still hold the tween.
    const auto value = std::make_shared<float>(0);
    Host::Tween::To([value] { return *value; }, [value](float now) { *value = now; }, 1, 1).Ease(Host::Ease::Linear);
    rig.Wait(0.5);

    rig.SetPaused(true);
    // The tuple is compared exactly, without a tolerance, so even a slight drift during the pause
    // fails.
    const auto state = [&] {
        return std::tuple(guard.Position(), shot->Place()->Position(), drops->WorldBounds().Centre(), *value,
                          StealthTimeManager::Time());
    };
    const auto frozen = state();
    // Two seconds would be enough to finish both the tween and the delay if either still ran.
    rig.Wait(2);
    EXPECT_EQ(state(), frozen);
    EXPECT_FALSE(delay.IsDone());

    rig.SetPaused(false);
    rig.Wait(0.3);
    EXPECT_EQ(rig.The<Host::StateAnimator>("Vane")->Speed(), 1) << "The pause stops props as well.";
    EXPECT_NEAR(glm::distance(guard.Position(), std::get<0>(frozen)), 0.3f, 0.05f);
    // The tween ran 0.5 s before the pause and 0.3 s after it, and being linear it stands near
    // 0.8. The tolerance leaves room for the frame that each SetPaused runs.
    EXPECT_NEAR(*value, 0.8f, 0.05f);
    EXPECT_EQ(rig.Told(), "");
    EXPECT_FALSE(delay.IsDone());
    // This brings the running time to about 1.1 s, past the end of the delay of 1000, which was
    // still open at 0.8 s.
    rig.Wait(0.3);
    EXPECT_EQ(rig.Told(), "hit");
    EXPECT_TRUE(delay.IsDone());

    // Losing the manager must not leave anyone waiting: an open delay ends, a new one is done at
    // once, and the clock reads as paused.
    const auto orphan = StealthTimeManager::Delay(9000);
    Host::DestroyNow(rig.The<StealthTimeManager>());
    rig.Frames(1);
    EXPECT_TRUE(orphan.IsDone() && StealthTimeManager::IsPaused() && StealthTimeManager::Delay(9000).IsDone());
}

TEST(StealthClock, LeavesABodyFreeThatAHandHasLetGoUnderTheMenu) {
    StealthRig rig(
        R"({"$name": "Tin", "$components": [{"$type": "Collider"}, {"$type": "Body", "m_isKinematic": true}]})");
    const auto tin = rig.The<Host::Body>("Tin");
    rig.SetPaused(true);
    rig.Wait(0.2);
    EXPECT_TRUE(tin->IsKinematic());
    // The body was kinematic when the pause began. Resuming must keep this later change and not
    // put the earlier state back.
    tin->SetIsKinematic(false);
    rig.SetPaused(false);
    rig.Wait(0.2);
    EXPECT_FALSE(tin->IsKinematic());
}

TEST(StealthClock, APauseOfItsOwnLastsOneFrameAndHoldsTweensIfAsked) {
    StealthRig rig(R"({"$name": "Clock", "$active": false,
                       "$components": [{"$type": "StealthTimeManager", "m_pauseTweens": true}]})");
    // The rig's own manager goes first, so that the search below can find only the inactive one,
    // which holds tweens.
    Host::DestroyNow(rig.The<StealthTimeManager>("Run"));
    Host::SceneObject::FindFirst<StealthTimeManager>(Host::Inactive::Include)->Self()->SetActive(true);
    const auto value = std::make_shared<float>(0);
    Host::Tween::To([value] { return *value; }, [value](float now) { *value = now; }, 1, 1).Ease(Host::Ease::Linear);
    rig.Wait(0.5);
    StealthTimeManager::Pause();
    // The pause begins with the next frame and lasts for one. The linear tween therefore gains
    // 1/60, then 0, then 1/60 again.
    for (const bool isHeld : {false, true, false}) {
        const float before = *value;
        EXPECT_EQ(StealthTimeManager::IsPaused(), isHeld);
        rig.Frames(1);
        EXPECT_NEAR(*value - before, isHeld ? 0 : 1 / 60.0f, 0.001f);
    }
}

TEST(CrouchWaiter, GoesOnAtACrouchOrACancelButNotAtItsOwnEnd) {
    StealthRig rig(R"({"$id": "waiter", "$components": [
        {"$type": "StealthStartCrouchWaiter", "m_player": "#sneak", "m_invokeOnCancel": true, "m_sequenceOnCrouch": "#waiter"},
        {"$type": "SequenceComponentEmbed", "m_commands": [{"$type": "CommandWaitFrame", "FrameCount": 1}]}]})");
    const auto waiter = rig.The<StealthStartCrouchWaiter>();
    rig.Watch(*waiter, {"m_eventOnCrouch"});
    rig.Watch<int>(*rig.The<Velin::BaseSequenceComponent>(), {"m_eventOnEnd"});
    // The first case crouches and stands up again, so that the next one starts upright. The
    // destroyed waiter has to come last, because the loop calls Play on it for every case.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { rig.Play("crouch:\nwait: 0.5\ncrouch:"); }, "eventOnCrouch eventOnEnd"},
        {[&] { waiter->Cancel(); }, "eventOnCrouch eventOnEnd"},
        {[&] { Host::DestroyNow(waiter); }, ""},
    };
    for (const auto& [deed, events] : cases) {
        waiter->Play();
        rig.Wait(0.2);
        EXPECT_EQ(rig.Heard(), "");
        deed();
        rig.Wait(0.6);
        EXPECT_EQ(rig.Heard(), events);
    }
}

}  // namespace

}  // namespace Fennic::Solvane::Stealth
