/*
 * Checks what surrounds the guards on a stage: the icons, beacon and voice that follow a guard's
 * level, the stage music, the exit panel, the throwable items, the signal lamp and a timer. The
 * tests call a component directly or play a short script of player input, let time pass and
 * compare the events heard since the last check. Heard empties its record, so a bare call to it
 * discards what came before. Many tests go through a table of steps on one scene, where a step's
 * result depends on those before it and their order matters.
 */
#include "StealthRig.h"
#include "game/devices/scene/gauges/TweenFillableIndicator.h"
#include "game/stealth_npc/stealth/stages/StealthCyllinder.h"
#include "game/stealth_npc/stealth/stages/StealthTimerEvent.h"
#include "game/stealth_npc/stealth/stages/guarded/St01BGMManager.h"
#include "game/stealth_npc/stealth/stages/guarded/St01Emitters.h"
#include "host/animation/states/StateAnimator.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "sound/placed/FNSMusicSource.h"

namespace Fennic::Solvane::Stealth {
namespace {

using enum LevelAwarenessType;

TEST(StatusDisplays, AndTheGuardsVoiceFollowHisLevels) {
    StealthRig rig(Listed(
        Watchman({0, 0, 12}, 0, R"({"$type": "St01EnemyEventEmitter", "m_reactSoundCount": 2, "m_noticedCount": 2},
        {"$type": "EnemyStatusUIAnimation", "m_animator": "#beacon", "m_triggerNameMissed": "Missed",
         "m_triggerNameNoticed": "Noticed", "m_triggerNameAttack": "Attack"}, {"$type": "EnemyStatusUITextMessage"})"),
        R"({"$name": "Beacon", "$id": "beacon",
                              "$components": [{"$type": "StateAnimator", "m_chart": "Showroom/Lures/SignalStates"}]})"));
    const auto voice = rig.The<St01EnemyEventEmitter>();
    // These events carry the number of the line to be spoken, hence the int; those below carry
    // nothing.
    rig.Watch<int>(*voice, {"m_eventOnIdle", "m_eventOnReactSound", "m_eventOnPlayerNoticed"});
    rig.Watch(*voice, {"m_eventOnMissed", "m_eventOnFirstPlayerNoticed", "m_eventOnDamaged"});
    const auto mark = rig.The<Host::SpriteVisual>("Mark");
    const auto sprite = [](const char* address) {
        return address ? Host::Assets::BuiltIn<Host::Sprite>(address) : nullptr;
    };
    const char* const question = "Effects/Emotions/Question";
    const char* const surprise = "Effects/Emotions/Surprise";
    // The same level can give different results by what preceded it. Missed is silent at first,
    // but brings the shrug and "eventOnMissed" once he has been alarmed. The first Attack tells of
    // a first notice and the later one of an ordinary notice. Forced shows no icon and leaves the
    // beacon on "Attack".
    const std::tuple<LevelAwarenessType, const char*, const char*, const char*> steps[] = {
        {Wander, nullptr, "Calm", ""},
        {Missed, nullptr, "Calm", ""},
        {Look, question, "Noticed", "eventOnReactSound"},
        {Attack, surprise, "Attack", "eventOnFirstPlayerNoticed"},
        {Distract, question, "Noticed", "eventOnReactSound"},
        {Missed, "Stealth/Shrug", "Calm", "eventOnMissed"},
        {Attack, surprise, "Attack", "eventOnPlayerNoticed"},
        {Forced, nullptr, "Attack", ""},
        {Missed, "Stealth/Shrug", "Calm", "eventOnMissed"},
    };
    rig.Start();
    StealthEnemy& guard = rig.Guard();
    for (const auto& [level, icon, state, events] : steps) {
        // The icon is cleared first, so a null afterwards means that this step set none, not that
        // an old one went unnoticed.
        mark->SetSprite(nullptr);
        // Both branches of a conditional must be void if one is, so the result of SetTargetAware
        // is cast away.
        level == Missed ? guard.RemoveTargetAware() : void(guard.SetTargetAware({0, 0, 12.5f}, level, true));
        rig.Frames(2);
        SCOPED_TRACE(Host::Format("{0}", level));
        EXPECT_EQ(mark->GetSprite(), sprite(icon));
        EXPECT_TRUE(rig.The<Host::StateAnimator>("Beacon")->Current().Is(state));
        EXPECT_EQ(rig.Heard(), events);
    }
    rig.Wait(2.1);
    // After 2.1 s without a change the last icon has faded out: it is squeezed to 0.3 in height
    // and fully transparent.
    EXPECT_EQ(std::pair(mark->Place()->LocalScale().y, mark->GetColor().a), std::pair(0.3f, 0.0f));

    std::vector<int> lines;
    // The field is read as const, but a listener has to be added to it to collect the line numbers
    // themselves.
    auto& reaction = const_cast<Host::AuthoredEvent<int>&>(
        ContentCheck::FieldOf<Host::AuthoredEvent<int>>(*voice, "m_eventOnReactSound"));
    const auto listening = reaction.Add([&](int line) { lines.push_back(line); });
    for (int i = 0; i < 20; ++i) {
        guard.SetTargetAware({0, 0, 12.5f}, Look, true);
    }
    // With two lines to choose from and no immediate repeat allowed, the twenty reactions must
    // alternate strictly.
    EXPECT_TRUE(lines.size() == 20 && std::ranges::adjacent_find(lines) == lines.end());
    // Drops the twenty reactions, so that the next check hears the damage alone.
    rig.Heard();
    guard.Damage(1);
    EXPECT_EQ(rig.Heard(), "eventOnDamaged");
    // 9 is no valid level, and the voice must refuse it rather than pass over it.
    EXPECT_THROW(voice->OnEnemyTargetChanged(LevelAwarenessType{9}, {}), Host::ArgumentOutOfRangeException);
}

TEST(GuardsVoice, ChattersOnlyDuringARunAndOtherwiseOnceHeHasSeenThePlayer) {
    // With a count of 1 there is a single line, which must still be allowed to repeat.
    StealthRig rig(Watchman({0, 0, 12}, 0, R"({"$type": "St01EnemyEventEmitter", "m_idleCount": 1, "m_idleInterval": 1,
                                               "m_wanderCount": 1, "m_wanderInterval": 1})"));
    rig.Watch<int>(*rig.The<St01EnemyEventEmitter>(), {"m_eventOnIdle", "m_eventOnWander"});
    // In 1.5 s with an interval of 1 s he speaks twice, at the start and one second later. He is
    // silent before the run, during Attack and after death. Once he has seen the player,
    // "eventOnWander" takes the place of "eventOnIdle".
    const std::pair<std::function<void()>, const char*> steps[] = {
        {[] {}, ""},
        {[&] { rig.Start(); }, "eventOnIdle eventOnIdle"},
        {[&] { rig.Guard().SetTargetAware({0, 0, 12.5f}, Attack, false); }, ""},
        {[&] { rig.Guard().RemoveTargetAware(); }, "eventOnWander eventOnWander"},
        {[&] { rig.Guard().Die(); }, ""},
    };
    for (const auto& [deed, events] : steps) {
        deed();
        rig.Wait(1.5);
        EXPECT_EQ(rig.Heard(), events);
    }
}

TEST(GuardsVoice, KeepsItsMusingsWhileAnotherGuardIsHeard) {
    std::string other = Watchman({6, 0, 12}, 0, R"({"$type": "St01EnemyEventEmitter"})");
    // Gives the second guard his own id and name, so that "#guard" and "Watchman" still mean the
    // first one. The 7 is the length of "guard" with its quotes.
    other.replace(other.find(R"("guard")"), 7, R"("other", "$name": "Other")");
    StealthRig rig(
        Listed(Watchman({0, 0, 12}, 0, R"({"$type": "St01EnemyEventEmitter", "m_idleCount": 1, "m_idleInterval": 1})"),
               other));
    rig.Watch<int>(*rig.The<St01EnemyEventEmitter>("Watchman"), {"m_eventOnIdle"});
    rig.Start();
    rig.Wait(0.1);
    // Drops the musing that comes right at the start.
    rig.Heard();
    const auto shouter = rig.The<StealthEnemy>("Other");
    // The first shout comes about 0.9 s into the run, just before the next musing is due, and the
    // others follow 0.8 s apart. The musing is thus put off for some 2.5 s in spite of its
    // interval of 1 s.
    for (int shout = 0; shout < 3; ++shout) {
        rig.Wait(0.8);
        // The level must fall first, or setting Attack again would be no change and no shout.
        shouter->RemoveTargetAware();
        shouter->SetTargetAware({6, 0, 12.5f}, Attack, false);
    }
    EXPECT_EQ(rig.Heard(), "");
    // With the other guard dead the musings resume, and 1.1 s leave room for exactly one.
    shouter->Die();
    rig.Wait(1.1);
    EXPECT_EQ(rig.Heard(), "eventOnIdle");
}

TEST(StatusDisplays, SayWhenThereIsNoGuard) {
    StealthRig rig(R"({"$components": [{"$type": "EnemyStatusUITextMessage"}]})");
    EXPECT_TRUE(std::exchange(rig.errors, "").contains("StealthEnemy is not found"));
}

TEST(StageMusic, NeverStepsBackOnceDangerHasPlayed) {
    StealthRig rig(R"({"$id": "calm", "$components": [{"$type": "FNSMusicSource", "PlayCue": "BGM_title"}]},
        {"$id": "lever", "$components": [{"$type": "FNSMusicSource", "PlayCue": "BGM_evening"}]},
        {"$id": "danger", "$components": [{"$type": "FNSMusicSource", "PlayCue": "BGM_investigation"}]},
        {"$components": [{"$type": "St01BGMManager", "m_standSound": "#calm", "m_missSound": "#calm", "m_throwSound": "#calm",
            "m_noticedSound": "#lever", "m_secondLeverStartSound": "#lever", "m_secondLeverCancelSound": "#calm",
            "m_secondLeverEndSound": "#danger", "m_damageSound": ["#calm", "#lever", "#danger"]}]})");
    St01BGMManager& music = *rig.The<St01BGMManager>();
    // A throw doesn't replace the lever's music, and the first lever has no effect after a miss.
    // The second lever brings danger from 0.999 on, not at 0.998, and not at 1 if it was cancelled
    // before. After danger, a miss and the hits 0 and 3 change nothing, whereas hit 1 does switch
    // to the evening piece. After the exit sound, hit 1 leaves the investigation piece playing.
    const std::pair<std::function<void()>, const char*> steps[] = {
        {[&] { music.PlayThrowSound(), music.PlayVisibleSound(); }, "title"},  // the second is not set
        {[&] { music.PlayFirstLeverSound(), music.PlayThrowSound(); }, "evening"},
        {[&] { music.PlayMissedSound(), music.PlayFirstLeverSound(); }, "title"},
        {[&] { music.PlaySecondLeverStartSound(), music.PlaySecondLeverEndSound(0.998f); }, "evening"},
        {[&] { music.PlaySecondLeverCancelSound(), music.PlaySecondLeverEndSound(1); }, "title"},
        {[&] { music.PlaySecondLeverStartSound(), music.PlaySecondLeverEndSound(0.999f); }, "investigation"},
        {[&] { music.PlayMissedSound(), music.PlayDamageSound(0), music.PlayDamageSound(3); }, "investigation"},
        {[&] { music.PlayDamageSound(1); }, "evening"},
        {[&] { music.PlayExitSound(), music.PlayDamageSound(1); }, "investigation"},
        {[&] { music.PlayStandSound(), music.PlayExitSound(); }, "title"},
    };
    for (const auto& [calls, piece] : steps) {
        calls();
        rig.Play(fmt::format("wait: 2\nhears: BGM_{}", piece));
    }
}

TEST(ExitPanel, FiresHalfAndFullOnceAndCannotBeCancelledPastHalf) {
    // Panel and gauge refer to each other: the panel drives the gauge, which reports its progress
    // back through EasedUpdate. With a linear second, half is reached at 0.5 s.
    StealthRig rig(R"({"$id": "exit", "$components": [{"$type": "St01ExitPanel", "m_indicator": "#gauge"}]},
        {"$id": "gauge", "$components": [{"$type": "TweenFillableIndicator", "m_duration": 1, "m_ease": "Linear",
                                          "m_onEasedUpdate": [{"to": "#exit", "call": "EasedUpdate", "pass": true}]}]})");
    const auto panel = rig.The<St01ExitPanel>();
    rig.Watch(*panel, {"m_eventOnHalfPosition", "m_eventOnFullPosition"});
    // Cancelled at 0.4 s, before half, nothing fires. At 0.7 s the cancel comes too late and the
    // gauge runs on to full. The third round runs through undisturbed, but both events have
    // already been used up. The first pair is spelled out because the type is deduced from it.
    for (const auto [seconds, events] :
         {std::pair(0.4, ""), {0.7, "eventOnHalfPosition eventOnFullPosition"}, {2, ""}}) {
        panel->Play();
        rig.Wait(seconds);
        panel->Cancel();
        // Leaves time for the gauge to run to its end or back before the events are read.
        rig.Wait(2);
        EXPECT_EQ(rig.Heard(), events) << seconds;
    }
}

TEST(ItemEmitter, TellsOnlyOfTheFirstGrabAndRelease) {
    StealthRig rig(R"({"$template": "Stealth/Tin", "$id": "tin", "$position": [0, 0.07, 1]},
                      {"$components": [{"$type": "St01ItemEventEmitter", "m_throwables": ["#tin"]}]})");
    rig.Watch(*rig.The<St01ItemEventEmitter>(), {"m_eventOnGetThrowable", "m_eventOnThrowThrowable"});
    // The second round repeats the same grab and throw and must stay silent.
    for (const char* events : {"eventOnGetThrowable eventOnThrowThrowable", ""}) {
        rig.Play("point at: Tin\npress: right\nholds: RightHand Tin\nrelease: right\nwait: 1.5");
        EXPECT_EQ(rig.Heard(), events);
    }
}

/// A lamp of this mode, and a guard within earshot.
struct Lamp : StealthRig {
    explicit Lamp(std::string_view mode)
        : StealthRig(
              Listed(Watchman({3, 0, 6}, 0), fmt::format(R"({{"$template": "Stealth/SignalLamp", "$position": [0, 0, 2],
              "$components": [{{"$type": "StealthCyllinder", "$part": true, "m_operationMode": "{}"}},
                              {{"$type": "ObjectReferenceResolverSceneProp", "$part": true, "m_targetBackground": "Test"}}],
              "$children": [{{"$part": "Light", "$id": "entity"}}]}})",
                                                         mode)),
              Device::Mouse, R"("#entity")") {
        // Tells whether the guard's ears caught the lamp, which is how the tests check that
        // switching makes a sound.
        Note(The<StealthSoundListener>()->OnSoundListenedAsObservable(), "heard");
    }

    // The brightness is read from the material's alpha, so a fade can be measured midway.
    static float Alpha() { return The<Host::Visual>("SignalLamp/Light")->SharedMaterial()->MainColor().a; }
};

TEST(Cylinder, InToggleModeIsHeardOnlyGoingOnAndTurnsRoundWhereItStands) {
    Lamp rig("ToggleMode");
    const auto lamp = rig.The<StealthCyllinder>();
    rig.Play("keep pushed: SignalButton 1\nwait: 0.5");
    EXPECT_EQ(std::tuple(lamp->IsOn(), rig.Alpha(), rig.Told()), std::tuple(true, 1.0f, "heard"));
    lamp->ChangeState();
    rig.Wait(0.7);
    EXPECT_EQ(rig.Told(), "");
    // Halfway down after 0.7 s, and going off wasn't heard.
    EXPECT_NEAR(rig.Alpha(), 0.5f, 0.05f);
    lamp->ChangeState();
    rig.Wait(0.2);
    // Switched on again at 0.5, it climbs from there to 0.75 in 0.2 s. Had it begun from dark or
    // from full, the value would be off by far more than 0.05.
    EXPECT_NEAR(rig.Alpha(), 0.75f, 0.05f);
    lamp->HideImmediately();
    // The wait shows that the fade which was under way doesn't raise the lamp again.
    rig.Wait(0.2);
    EXPECT_EQ(rig.Alpha(), 0);
}

TEST(Cylinder, InAutomaticModeGoesOffByItsTimerWhichAPauseHolds) {
    Lamp rig("AutoMode");
    const auto lamp = rig.The<StealthCyllinder>();
    rig.Play("keep pushed: SignalButton 1");
    // While the timer runs, the lamp can't be switched by hand.
    EXPECT_FALSE(lamp->CanChangeState());
    rig.SetPaused(true);
    rig.Wait(3);
    rig.SetPaused(false);
    // 3 s of pause and 7 s of play make 10 s, yet the lamp is still on, and it goes off within the
    // next 1.1 s. If the pause counted, it would have gone off before the first check.
    rig.Wait(7);
    EXPECT_TRUE(lamp->IsOn());
    rig.Wait(1.1);
    EXPECT_FALSE(lamp->IsOn());
}

TEST(TimerEvent, FiresForACancelledRunButNotAtItsOwnEnd) {
    StealthRig rig(
        R"({"$components": [{"$type": "StealthTimerEvent", "m_elapsedSeconds": 1, "m_invokeOnCancel": true}]})");
    const auto timer = rig.The<StealthTimerEvent>();
    rig.Watch(*timer, {"m_targetEvent"});
    timer->Play();
    // Playing again cancels the first run, which fires because of m_invokeOnCancel, and the second
    // run fires after its full second: two events in all.
    timer->Play();
    rig.Wait(1.1);
    EXPECT_EQ(rig.Heard(), "target target");
    timer->Play();
    // Destroying the timer also ends its run, but this must not count as a cancel, nor may the
    // event come later.
    Host::DestroyNow(timer);
    rig.Wait(1.1);
    EXPECT_EQ(rig.Heard(), "");
}

}  // namespace

}  // namespace Fennic::Solvane::Stealth
