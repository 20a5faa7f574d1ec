/*
 * Drives gauges through requests such as Play and Cancel, lets time pass, and checks their state,
 * fill and events. A request is not served on the spot but in a later frame, where a mediator
 * shared by the gauges settles which may start, fill or complete, and holds some back during a
 * sequence or sub quest. The tests work on clones made by GaugeRig, apart from the click test,
 * which works a mark with the mouse.
 */
#include "engine/characters/SubQuestManager.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/devices/scene/gauges/IndicatorMediator.h"
#include "game/devices/scene/gauges/TweenFillableIndicator.h"
#include "game/interaction/ControlRig.h"
#include "host/objects/Clone.h"

namespace Fennic::Solvane::Indicator {
namespace {

using State = IndicatorBase::State;
using Gauge = Host::Ref<TweenFillableIndicator>;

/// Its gauges fill in a second, and retract in half a second.
struct GaugeRig : Interaction::ControlRig {
    // Story's one command outlasts the tests, so its sequence plays until SetBusy stops it.
    GaugeRig()
        : ControlRig(R"(
            {"$name": "Plain", "$components": [{"$type": "TweenFillableIndicator"}]},
            {"$name": "Parallel", "$components": [{"$type": "TweenFillableIndicator", "m_parallelable": true}]},
            {"$name": "Delayed", "$components": [{"$type": "TweenFillableIndicator", "m_delayTime": 0.5,
                                                  "m_onUpdate": [{"to": "#bar", "call": "SetRate", "pass": true}]}]},
            {"$name": "Bar", "$id": "bar", "$components": [{"$type": "UITimerGauge", "m_targetTransform": "#bar"}]},
            {"$name": "Story", "$components": [{"$type": "SequenceComponentEmbed",
                                                "m_commands": [{"$type": "CommandWaitFrame", "FrameCount": 9999}]}]})",
                     Interaction::Device::Mouse) {}

    Gauge Make(std::string_view kind = "Plain") {
        // The authored gauges serve as patterns and are not played themselves, so a clone starts
        // Idle whatever was done to earlier ones.
        const Gauge gauge = Host::Clone(The<TweenFillableIndicator>(kind));
        Watch<>(*gauge, {"m_onStart", "m_onCancel", "m_onComplete", "m_onResetCompletion"});
        return gauge;
    }

    static Host::AuthoredEvent<>& EventOf(const Gauge& gauge, const char* field) {
        // The field is handed out as const; the cast is allowed because the gauge itself isn't
        // const, and the tests need it to add handlers.
        return const_cast<Host::AuthoredEvent<>&>(ContentCheck::FieldOf<Host::AuthoredEvent<>>(*gauge, field));
    }

    /// Begins or ends what may hold gauges back.
    void SetBusy(std::string_view what, bool isBusy) {
        if (what == "sequence") {
            const auto story = The<Velin::BaseSequenceComponent>("Story");
            isBusy ? story->Play() : story->StopPlaying();
        } else {
            SubQuest::SubQuestManager::Instance()->SetSubQuestPlaying(isBusy);
        }
    }
};

TEST(Gauge, ServesEachRequestByItsState) {
    const std::map<char, void (IndicatorBase::*)()> requests{{'p', &IndicatorBase::Play},
                                                             {'c', &IndicatorBase::Cancel},
                                                             {'f', &IndicatorBase::ForceCancel},
                                                             {'r', &IndicatorBase::ResetCompletion},
                                                             {'x', &IndicatorBase::CancelPlayRequest}};
    // Requests made between two frames are settled together: "cp" raises the start before the
    // cancel, though asked the other way round, and ends Idle, while "px" withdraws the play
    // unheard. A complete gauge ignores Play and Cancel, and goes back to Idle through ForceCancel
    // or ResetCompletion.
    const struct {
        State before;
        std::string asked;
        State after;
        std::string raised;
    } cases[] = {
        {State::Idle, "p", State::Playing, "onStart"},        {State::Idle, "c", State::Idle, "onCancel"},
        {State::Idle, "cp", State::Idle, "onStart onCancel"}, {State::Idle, "px", State::Idle, ""},
        {State::Playing, "p", State::Playing, "onStart"},     {State::Playing, "c", State::Idle, "onCancel"},
        {State::Playing, "f", State::Idle, "onCancel"},       {State::Playing, "r", State::Idle, "onResetCompletion"},
        {State::Complete, "p", State::Complete, ""},          {State::Complete, "pc", State::Complete, ""},
        {State::Complete, "f", State::Idle, "onCancel"},      {State::Complete, "r", State::Idle, "onResetCompletion"},
    };
    GaugeRig rig;
    for (const auto& [before, asked, after, raised] : cases) {
        SCOPED_TRACE(Host::EnumText(before) + " " + asked);
        const Gauge gauge = rig.Make();
        if (before != State::Idle) {
            gauge->Play();
            rig.RunUntil([&] { return gauge->CurrentState() == before; });
        }
        // Throws away the notices from reaching the starting state.
        rig.Heard();
        for (const char request : asked) {
            std::invoke(requests.at(request), *gauge);
        }
        rig.Frames(2);
        EXPECT_EQ(gauge->CurrentState(), after);
        EXPECT_EQ(rig.Heard(), raised);
        // A complete gauge still counts as playing for the mediator, so this one has to be
        // destroyed before the next case or it would count there too.
        EXPECT_EQ(IndicatorMediator::Instance()->IsAnyPlaying(), after != State::Idle);
        Host::DestroyNow(gauge->Self());
    }
}

TEST(Gauge, WaitsForItsDelayAndGoesOnFromThePresentFill) {
    GaugeRig rig;
    const Gauge gauge = rig.Make("Delayed");
    const auto fillAfter = [&](double seconds) { return rig.Wait(seconds), gauge->ElapsedDuration(); };
    gauge->Play();
    EXPECT_EQ(fillAfter(0.45), 0);
    // The 1.3 seconds so far, less the delay of 0.5, leave 0.8. As a fill takes one second, the
    // elapsed time equals the rate that m_onUpdate passes to the bar.
    EXPECT_NEAR(fillAfter(0.85), 0.8, 0.05);
    EXPECT_EQ(rig.Named("Bar").LocalScale().x, gauge->ElapsedDuration());
    gauge->Cancel();
    // Retracting is twice as fast as filling: 0.2 seconds take 0.4 off the 0.8.
    EXPECT_NEAR(fillAfter(0.2), 0.4, 0.08);
    gauge->Play();  // the cancel has made the delay begin anew, so the gauge empties meanwhile
    EXPECT_EQ(fillAfter(0.45), 0);
    EXPECT_NEAR(fillAfter(0.55), 0.5, 0.05);
    // A Play during the fill restarts nothing: 0.5 and 0.6 pass the full second, which a new delay
    // would prevent.
    gauge->Play();
    rig.Wait(0.6);
    EXPECT_TRUE(gauge->IsCompleted());
}

TEST(Gauge, DropsWhatItsOwnEventAsksForAgain) {
    GaugeRig rig;
    const Gauge gauge = rig.Make();
    // If such requests were kept, a cancel would bring on the next one and the inner Play a second
    // onStart; the five frames leave time for that to show.
    const auto cancelling = rig.EventOf(gauge, "m_onCancel").Add([&] { gauge->Cancel(); });
    const auto starting = rig.EventOf(gauge, "m_onStart").Add([&] { gauge->Play(); });
    gauge->Cancel();
    rig.Frames(5);
    gauge->Play();
    rig.Wait(1.2);
    EXPECT_EQ(rig.Heard(), "onCancel onStart onComplete");
}

TEST(Gauge, StartsOnceAfterItsDelayThoughHeClicksAgainWhileItFills) {
    Interaction::ControlRig rig(R"({"$template": "Controls/HoldMark", "$position": [0, 1.4, 0.6],
                                    "$components": [{"$type": "TweenFillableIndicator", "$part": true, "m_delayTime": 0.2}]})",
                                Interaction::Device::Mouse);
    rig.Watch<>(*rig.The<TweenFillableIndicator>("HoldMark"), {"m_onStart", "m_onComplete"});
    // The delay of 0.2 is over by the second press, 0.4 seconds after the first, so that click
    // falls into the fill. The gauge completes with the button up, so it need not be held.
    rig.Play(R"(
        point at: HoldMark
        press: left
        wait: 0.1
        release: left
        wait: 0.3
        press: left
        wait: 0.1
        release: left
        wait: 1
    )");
    EXPECT_EQ(rig.Heard(), "onStart onComplete");
}

TEST(GaugeMediator, HoldsGaugesBackWhileTheGameIsBusy) {
    // A sequence halts even a gauge that is already filling, whereas a sub quest just keeps new
    // ones from starting. Parallelable gauges ignore both.
    const struct {
        const char* gauge;
        const char* busy;
        bool starts, completes;
    } cases[] = {
        {"Plain", "sequence", false, false},
        {"Parallel", "sequence", true, true},
        {"Plain", "sub quest", false, true},
        {"Parallel", "sub quest", true, true},
    };
    GaugeRig rig;
    for (const auto& [kind, busy, starts, completes] : cases) {
        SCOPED_TRACE(fmt::format("{} during a {}", kind, busy));
        const Gauge early = rig.Make(kind);
        const Gauge late = rig.Make(kind);
        early->Play();
        rig.Frames(2);
        rig.SetBusy(busy, true);
        late->Play();
        rig.Wait(1.2);
        EXPECT_EQ(late->CurrentState() != State::Idle, starts);
        EXPECT_EQ(early->IsCompleted(), completes);
        rig.SetBusy(busy, false);
        // The late gauge was asked once, during the busy time, so its completion here shows that a
        // held request is kept.
        rig.RunUntil([&] { return early->IsCompleted() && late->IsCompleted(); });
    }
}

TEST(GaugeMediator, CompletesOneGaugeInAFrameWhateverTheirEventsDo) {
    GaugeRig rig;
    const Gauge first = rig.Make(), second = rig.Make(), doomed = rig.Make(), hidden = rig.Make(), shown = rig.Make();
    shown->Self()->SetActive(false);
    // The two handlers destroy, hide and show gauges while the mediator is at work on them.
    const auto atStart = rig.EventOf(doomed, "m_onStart").Add([&] {
        Host::DestroyNow(doomed->Self());
        hidden->Self()->SetActive(false);
    });
    const auto atEnd = rig.EventOf(first, "m_onComplete").Add([&] {
        first->Self()->SetActive(false);
        shown->Self()->SetActive(true);
    });
    for (const Gauge& gauge : {first, second, doomed, hidden, shown}) {
        gauge->Play();
    }
    // First and second were asked together and fill at the same pace, yet second completes a frame
    // later. The request to shown, made while it was off, has waited and starts it in that frame,
    // while hidden, switched off after its request, stays Idle.
    rig.RunUntil([&] { return first->IsCompleted(); });
    EXPECT_FALSE(second->IsCompleted());
    EXPECT_EQ(shown->CurrentState(), State::Idle);
    rig.Frames(1);
    EXPECT_TRUE(second->IsCompleted());
    EXPECT_EQ(shown->CurrentState(), State::Playing);
    EXPECT_EQ(hidden->CurrentState(), State::Idle);
}

}  // namespace
}  // namespace Fennic::Solvane::Indicator
