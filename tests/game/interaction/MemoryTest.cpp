/*
 * Plays a hand against the memory dive controller and the particles that hint at a memory, and
 * checks what the player would meet. A rig builds the props from JSON text, the hand touches,
 * grips and pulls the trigger, and simulated time runs on. A scripted manager stands in for the
 * real transition, so its middle and end come at known times. What happens on the way is written
 * down as notes, and reading the notes also empties them, so an expectation covers what came since
 * the last reading. Steps within a test build on the state that the step before has left.
 */
#include "engine/entities/BaseEntityProp.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/interaction/memory/MemoryDiveAnimationController.h"
#include "game/interaction/object/ObjectRig.h"
#include "host/picture/particles/Particles.h"

namespace Fennic::Solvane::Interaction {
namespace {

using Controller = InteractableObject::MemoryDiveAnimationController;
using MemoryDive::MemoryDiveManager;

/// Its transition comes to its middle after 0.2 s, and ends after 0.4 s.
class ScriptedDives final : public MemoryDiveManager {
    HOST_TYPE(ScriptedDives, MemoryDiveManager)

public:
    Host::Task<> MemoryDiveRurAsync(bool, Callback, Callback preComplete, Callback) override {
        // Noted before the first wait, so "dive" appears even when the transition fails later on.
        Note("dive");
        co_await Host::Delay(0.2, Lifetime());
        // Checked ahead of `preComplete`, which is what sets the memory playing. A failed
        // transition therefore leaves "dive" in the notes without "memory".
        if (fails) {
            throw Host::InvalidOperationException("The transition has failed.");
        }
        preComplete();
        co_await Host::Delay(0.2, Lifetime());
    }

    // Ends at once and notes nothing, so a call to it would not show in the notes.
    Host::Task<> MemoryDiveDadeAsync(bool, Callback, Callback, Callback) override { co_return; }
    bool IsMemoryDiveMode() const override { return false; }
    void RequestState(MemoryDive::MemoryDiveState) override {}
    bool CanEmitIndicateEffect() const override { return m_canEmit; }
    void SetCanEmitIndicateEffect(bool canEmit) override { m_canEmit = canEmit; }
    void SetMemoryDiveStartForward() override {}
    bool IsExtendedDreamIsBusy() const override { return false; }
    bool IsMemoryDiveBusy() const override { return m_isBusy; }
    void SetMemoryDiveBusyState(bool state) override { m_isBusy = state; }

    bool fails = false;

private:
    bool m_canEmit = true;
    // No test sets this itself. What `IsMemoryDiveBusy` returns in the state test is therefore
    // what the controller has asked for.
    bool m_isBusy = false;
};

/// "Shell" at `Front` plays "memory" while the switch is on, and then has the second look.
struct MemoryRig : ObjectRig {
    MemoryRig()
        : ObjectRig(Prop("Shell", Front,
                         R"("m_CanMemoryDive": true, "m_PsychometryModule": {
                        "m_IsParticleEmissionControlByDistance": true, "m_Sequence": {"m_IsFixed": false,
                        "m_ConditionalSequenceList": [{"m_Sequence": "#memory", "m_EffectType": "Second",
                                                       "m_EvaluateCondition": )" +
                             WhileSwitchIsOn + "}]}}"),
                    Says("memory"), Says("talk", 10000)) {
        // The rig already comes with a manager, which has to go before the scripted one takes its
        // place.
        Host::DestroyNow(MemoryDiveManager::Instance());
        Host::Types().Add<ScriptedDives>();
        dives = Host::SceneObject::Create("Dives")->Add<ScriptedDives>();
        // The condition of "memory" holds from the start, so a test that wants no memory must turn
        // the switch off.
        SetSwitch(true);
    }

    // Static, so that a test with a plain `ObjectRig` can ask for the state too.
    static std::string State() { return Host::EnumText(The<Controller>()->Status()); }

    // Returns with the grip and the trigger still held. The caller has to let go before the next
    // charge can start afresh.
    void Charge(double seconds) {
        Take(Front, Hand::Left);
        SetTrigger(true, Hand::Left);
        Wait(seconds);
    }

    Host::Ref<ScriptedDives> dives;
};

// With `m_TransitionTime` at 2.5 s, this passes the end of the charge by 0.1 s, while the 2.3 s
// used below falls short of it.
constexpr double FullCharge = 2.6;  // seconds
// The scripted transition takes 0.4 s of this. The rest leaves room for the wait before it and for
// the return to "Idle".
constexpr double WholeDive = 1.2;   // seconds from there

TEST(MemoryDive, GoesThroughItsStates) {
    MemoryRig rig;
    // A step without `notes` expects that nothing was noted, not that the notes don't matter.
    struct Step {
        const char* what;
        std::function<void()> act;
        const char* state;
        const char* notes = "";
    };
    // The trigger goes first and the hand after it, undoing `Charge` in reverse.
    const auto leave = [&] {
        rig.SetTrigger(false, Hand::Left);
        rig.Leave(Hand::Left);
    };
    // Lasts far longer than the test, so it ends when `StopPlaying` is called and not by itself.
    const auto talk = rig.The<Velin::BaseSequenceComponent>("talk");
    // The order matters, as a step starts in the state the last one reached. While "talk" plays,
    // even 4 s of holding stays "Triggered", though 2.6 s would do otherwise. Once it stops, a few
    // frames lead to "WaitEffectComplete", and from there letting go no longer calls the dive off.
    // At 0.4 s after that the notes hold "dive", and 0.5 s later "memory" has followed. Turning
    // the switch off, during a charge or before one, leads back to "Idle" without a dive.
    const Step steps[] = {
        {"the right hand", [&] { rig.Take(Front); }, "Idle"},
        {"a touch", [&] { rig.Leave(), rig.PutHand(Front, Hand::Left); }, "Touched"},
        {"the right hand passes", [&] { rig.PutHand(Front), rig.PutHand(rig.Away); }, "Touched"},
        {"nearly a charge", [&] { rig.Charge(2.3); }, "Triggered"},
        {"the trigger is let go", [&] { rig.SetTrigger(false, Hand::Left, 120); }, "Grabed"},
        {"a second object", [&] { EXPECT_FALSE(Controller::Grab()); }, "Grabed"},
        {"the hand opens", [&] { rig.SetGrip(false, Hand::Left); }, "Touched"},
        {"it opens in a charge", [&] { rig.Charge(1), rig.SetGrip(false, Hand::Left, 200); }, "Idle"},
        {"held through a sequence", [&] { talk->Play(), rig.Charge(4); }, "Triggered", "talk"},
        {"which ends", [&] { talk->StopPlaying(), rig.Frames(4); }, "WaitEffectComplete"},
        {"too late to let go", [&] { leave(), rig.Wait(0.4); }, "Transition", "dive"},
        {"the dive ends", [&] { rig.Wait(0.5); }, "Idle", "memory"},
        {"the memory goes under the hand", [&] { rig.Charge(1), rig.SetSwitch(false), leave(); }, "Idle"},
        {"no memory", [&] { rig.Charge(FullCharge), leave(); }, "Idle"},
        {"it is back", [&] { rig.SetSwitch(true), rig.Charge(FullCharge + WholeDive); }, "Idle", "dive memory"},
    };
    for (const Step& step : steps) {
        step.act();
        EXPECT_EQ(rig.State(), step.state) << step.what;
        EXPECT_EQ(rig.Notes(), step.notes) << step.what;
        // The manager must be busy from the grab to the end of the dive, but a mere touch must not
        // block it.
        EXPECT_EQ(rig.dives->IsMemoryDiveBusy(), rig.State() != "Idle" && rig.State() != "Touched") << step.what;
    }
}

TEST(MemoryDive, VibratesWithItsChargeAndHidesItsClockAfterwards) {
    MemoryRig rig;
    const auto vibration = [] { return Host::SimulatedHeadset::Current()->VibrationNow(Hand::Left).amplitude; };
    rig.Charge(0.5);
    // The strength does not grow evenly: 0.5 s of charge gives 0.05, and four times as long gives
    // about ten times as much.
    EXPECT_NEAR(vibration(), 0.05, 0.001);
    rig.Wait(1.5);
    EXPECT_NEAR(vibration(), 0.51, 0.03);
    rig.Leave(Hand::Left);
    // The clock outlives the release for a moment. It is still there right after the hand has
    // left, and gone 1.1 s later.
    EXPECT_TRUE(FindNamed("HandEffect"));
    rig.Wait(1.1);
    EXPECT_EQ(vibration(), 0);
    EXPECT_FALSE(FindNamed("HandEffect"));
}

TEST(MemoryDive, CanPinItsClockToATargetForAsLongAsThatExists) {
    MemoryRig rig;
    // The field is read by its name, so renaming `m_clockParent` in the controller breaks this
    // test when it runs, not when it compiles.
    const auto clock = ContentCheck::FieldOf<Host::Ref<Host::SceneObject>>(*rig.The<Controller>(), "m_clockParent");
    Controller::SetConstParent(&rig.Named("Shell"));
    rig.Frames(1);
    EXPECT_LT(glm::distance(clock->Place()->Position(), Front), 0.001);
    Host::DestroyNow(rig.Named("Shell").Self());
    rig.Frames(1);
    // With its target gone, the clock must be back at the origin of its parent instead of staying
    // where the target was.
    EXPECT_EQ(clock->Place()->LocalPosition(), glm::vec3(0));
}

TEST(MemoryDive, PlaysNothingAndRecoversWhenSomethingIsLostOnTheWay) {
    MemoryRig rig;
    // The mishap strikes after the charge is complete but before the manager is asked to dive.
    // That is why destroying the manager leaves no notes, whereas a failing transition still
    // leaves "dive".
    const auto dive = [&](const std::function<void()>& mishap) {
        rig.Charge(FullCharge);
        mishap();
        rig.Wait(WholeDive);
        EXPECT_EQ(rig.State(), "Idle");
        rig.Leave(Hand::Left);
        return rig.Notes();
    };
    EXPECT_EQ(dive([&] { rig.dives->fails = true; }), "dive");
    rig.ExpectOneError("The transition has failed.");
    EXPECT_EQ(dive([&] { Host::DestroyNow(rig.dives); }), "");

    // A new manager also starts with `fails` off, so this dive can succeed and show that the
    // controller has recovered.
    rig.dives = Host::SceneObject::Create("Dives")->Add<ScriptedDives>();
    // Without a charge to sit through, 1.2 s is enough for the whole dive, instead of 3.8 s.
    rig.SetField(*rig.The<Controller>(), "m_TransitionTime", 0.0f);
    rig.Charge(WholeDive);
    EXPECT_EQ(rig.Notes(), "dive memory");
    rig.Leave(Hand::Left);

    // The charge has to take time again. At zero, the memory would have played within `Charge`,
    // before the shell is destroyed.
    rig.SetField(*rig.The<Controller>(), "m_TransitionTime", 2.5f);
    EXPECT_EQ(dive([&] { Host::DestroyNow(rig.Named("Shell").Self()); }), "dive");
}

TEST(MemoryDive, AGrabDuringANormalSequenceWaitsForItsEnd) {
    ObjectRig rig(Prop("Shell", Front, R"("m_CanMemoryDive": true,
                       "m_PsychometryModule": {"m_Sequence": {"m_FixedSequence": "#talk"}})"),
                  Says("talk", 60, false));
    rig.PlaySequence("talk");
    rig.Take(Front, Hand::Left);
    // The grip is closed, yet the state stays at "Touched" while "talk" plays. The same grip
    // counts once the sequence is over, without a second grab.
    EXPECT_EQ(MemoryRig::State(), "Touched");
    rig.Wait(1);
    EXPECT_EQ(MemoryRig::State(), "Grabed");
}

TEST(Psychometry, ShowsTheLookOfItsConditionByDistance) {
    MemoryRig rig;
    WorldObject& shell = rig.Object("Shell");
    // Gives the name and rate of what is playing, such as "MemorySparks 20", or an empty string if
    // nothing is. Two emitters at once would run together in the text and fail the comparison.
    const auto emitting = [&] {
        rig.Frames(2);
        std::string looks;
        for (const auto& particles : shell.Self()->GetAllBelow<Host::Particles>()) {
            looks += particles->IsPlaying() ? fmt::format("{} {:.0f}", particles->ObjectName(), particles->Rate()) : "";
        }
        return looks;
    };
    // `metres` is captured by value because the returned function runs after this call has ended.
    const auto at = [&](float metres) { return [&, metres] { shell.Place()->SetPosition({0, 1.6f, metres}); }; };
    // Changes add up from step to step. The rate halves from 20 at 1 m to 10 at 2 m, and nothing
    // is left at 2.6 m. The switch is still off when `m_IsParticleOnly` is set, so the motes
    // appear without the condition that the sparks need.
    const std::pair<std::function<void()>, const char*> steps[] = {
        {at(1), "MemorySparks 20"},
        {at(2), "MemorySparks 10"},
        {at(2.6f), ""},
        {[&] { at(1)(), rig.SetField(shell, "m_PsychometryModule.m_FarDistance", 1.5f); }, "MemorySparks 20"},
        {[&] { rig.SetSwitch(false); }, ""},
        {[&] { rig.SetField(shell, "m_PsychometryModule.m_IsParticleOnly", true); }, "MemoryMotes 20"},
        {[&] { rig.dives->SetCanEmitIndicateEffect(false); }, ""},
        {[&] { rig.dives->SetCanEmitIndicateEffect(true); }, "MemoryMotes 20"},
        {[&] { shell.m_EntityProp->SetIsShowRequested(false); }, ""},
    };
    for (int step = 0; const auto& [act, expected] : steps) {
        act();
        EXPECT_EQ(emitting(), expected) << "step " << step;
        ++step;
    }
}

TEST(Psychometry, EmitsFromASkinOrASpriteWhileTheChosenHandIsNear) {
    const auto memory = [](const char* name, const char* fields) {
        // Doubled braces come out of `fmt::format` as single ones, and the lone pair near the end
        // takes `fields`.
        return Prop(name, Front,
                    fmt::format(R"("m_CanMemoryDive": true, "m_PsychometryModule": {{
            "m_SkinnedMeshRenderer": "#skin", "m_SpriteRenderer": "#sprite", "m_NearDistance": 0.4, {}}})",
                                fields));
    };
    ObjectRig rig(memory("Mask", R"("m_ParticleShapeType": "SkinnedMesh", "m_ActivateTarget": "LeftHand")"),
                  memory("Poster", R"("m_ParticleShapeType": "SpriteMesh", "m_ActivateTarget": "RightHand")"),
                  R"({"$id": "skin", "$position": [-5, 0, 0], "$components": [
                         {"$type": "SkinVisual", "m_mesh": "People/Meshes/Face", "m_materials": ["People/Paint"]}]},
                     {"$id": "sprite", "$position": [5, 1, 0], "$components": [
                         {"$type": "SpriteVisual", "m_sprite": "Controls/MarkRing"}]})");
    const auto motes = [&](const char* name) { return rig.Object(name).Self()->GetBelow<Host::Particles>(); };
    for (const auto& [hand, name, other, x] :
         {std::tuple{Hand::Left, "Mask", "Poster", -5}, {Hand::Right, "Poster", "Mask", 5}}) {
        // The hand is 0.3 m from the prop, inside the near distance of 0.4 m.
        rig.PutHand(Front + glm::vec3(0.3f, 0, 0), hand, 30);
        EXPECT_GT(motes(name)->AliveCount(), 0) << name;
        // Both props are at `Front`, but the skin is at x = -5 and the sprite at x = 5. The bounds
        // therefore tell whether the motes come from the chosen mesh or from the prop.
        EXPECT_NEAR(motes(name)->WorldBounds().Centre().x, x, 0.5) << name;
        EXPECT_FALSE(motes(other)->IsPlaying()) << name;
        // Left here, the hand would keep its own prop emitting, and that prop is the one that must
        // be silent in the next round.
        rig.PutHand(rig.Away, hand);
    }
}

}  // namespace
}  // namespace Fennic::Solvane::Interaction
