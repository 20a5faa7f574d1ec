/*
 * Tests the interactable object together with its prop: who may touch and take it, what its
 * modules answer, how it is held and thrown, how it returns home and how it ends. Prop, Socket and
 * Says write the scene as JSON, an ObjectRig runs it, and hands, grips and triggers are then
 * simulated over a number of frames. Sequences and sounds leave their names as notes, which Notes
 * hands out and forgets, so a test reads them step by step and an unexpected answer shows up at
 * the next reading. FullRig adds an object with its modules switched on, for the tests in which
 * they must work side by side.
 */
#include "engine/characters/SubQuestManager.h"
#include "engine/entities/BaseEntityProp.h"
#include "game/interaction/object/ObjectCompanions.h"
#include "game/interaction/object/ObjectRig.h"
#include "game/inventory/items/InventoryItemChecker.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/PlayTime.h"
#include "host/interaction/ControllerInteractor.h"
#include "sound/library/FNSound3D.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane::Interaction {
namespace {

using Platform::VRDefine::HandType;

// Ends in a comma because further fields must follow; tests that need no others write the field
// out without it.
const std::string Grab = R"("m_Behaviours": "Grab", )";

Host::Ref<Velin::BaseEntityProp> PropOf(std::string_view name) {
    return ObjectRig::Object(name).m_EntityProp;
}

// ---- The gates ----

/// "LRS" when the left hand, the right hand and the socket may all touch and take the object.
std::string Admitted(const WorldObject& object) {
    const std::pair<char, Host::Ref<Host::Interactor>> all[] = {{'L', ObjectRig::PalmOf(Hand::Left)},
                                                                {'R', ObjectRig::PalmOf(Hand::Right)},
                                                                {'S', ObjectRig::The<Host::Interactor>("Socket")}};
    std::string admitted;
    for (const auto& [letter, interactor] : all) {
        // Hovering and selecting must agree for each of the three, so a gate that closes only one
        // of them fails here, whatever letters come out.
        EXPECT_EQ(object.IsHoverableBy(interactor), object.IsSelectableBy(interactor));
        admitted += object.IsHoverableBy(interactor) ? std::string(1, letter) : "";
    }
    return admitted;
}

TEST(InteractableObject, AdmitsOnlyThoseWhoPassItsGates) {
    ObjectRig rig(
        Prop("Cup", Front, R"("m_InteractableDistance": 0.4, "m_IsSuppressInteractWhenPlayingVelinSequence": true)",
             R"({"$type": "InteractionCanceller", "$enabled": false, "m_Interactable": "#Cup"},
                {"$type": "InteractionCanceller", "$enabled": false, "m_Interactable": "#Cup"})"),
        Socket(Side), Says("talk", 1000, false));
    // Puts the left hand 0.3 m from the cup, within its limit of 0.4 m. The right hand and the
    // socket are farther away, which is why the distance gate lets only L through.
    rig.PutHand(Front + glm::vec3(-0.3f, 0, 0), Hand::Left);
    WorldObject& cup = rig.Object("Cup");
    const auto talk = rig.The<Velin::BaseSequenceComponent>("talk");
    const auto handType = [&](HandType type) {
        return [&, type](bool on) { cup.SetHandType(on ? type : HandType::Both); };
    };

    // Each function closes its gate when called with true and opens it with false. A playing
    // sequence keeps out the hands but not the socket, so that a thing can still lie in its place
    // meanwhile.
    const std::tuple<const char*, std::function<void(bool)>, const char*> gates[] = {
        {"left", handType(HandType::Left), "L"},
        {"right", handType(HandType::Right), "R"},
        {"nobody", handType(HandType::None), ""},
        {"distance", [&](bool on) { rig.SetField(cup, "m_IsInteractableByDistance", on); }, "L"},
        {"forbidden", [&](bool on) { cup.SetAllowInteractable(!on); }, ""},
        {"hidden", [&](bool on) { PropOf("Cup")->SetIsShowRequested(!on); }, ""},
        {"sequence", [&](bool on) { on ? talk->Play() : talk->StopPlaying(); }, "S"},
        {"sub quest", [&](bool on) { SubQuest::SubQuestManager::Instance()->SetSubQuestPlaying(on); }, ""},
        {"canceller",
         [&](bool on) {
             // Two cancellers name the same cup, and the loop switches them one after the other.
             // The cup must be shut with both on and free again once the second is off too.
             for (const auto& each : Host::SceneObject::FindAll<InteractableObject::InteractionCanceller>()) {
                 each->SetEnabled(on);
             }
         },
         ""},
    };
    for (const auto& [name, set, admitted] : gates) {
        set(true);
        rig.Frames(3);
        EXPECT_EQ(Admitted(cup), admitted) << name;
        // Of these gates, hiding is the one that also switches the collider off. The others refuse
        // the interactor while the cup stays solid.
        EXPECT_EQ(cup.Colliders()[0]->IsEnabled(), name != std::string("hidden")) << name;
        set(false);
        rig.Frames(3);
        // Opening a gate must restore all three, which also gives the next gate a clean start.
        EXPECT_EQ(Admitted(cup), "LRS") << "after " << name;
    }
}

TEST(InteractableObject, OfOverlappingOnesAHandTouchesTheFirstThatAcceptsIt) {
    const glm::vec3 step{0.03f, 0, 0};
    // The objects stand 0.078, 0.09 and 0.102 m from the hand, close enough to overlap.
    ObjectRig rig(Prop("A", Front + step * 2.6f), Prop("B", Front + step * 3.0f), Prop("C", Front + step * 3.4f));
    const auto touched = [&] {
        rig.Frames(3);
        std::string names;
        // The names are strung together, so a hand that touched two at once would give AB instead
        // of A.
        for (const auto& each : rig.Palm().Hovered()) {
            names += each->ObjectName();
        }
        return names;
    };
    rig.PutHand(Front);
    EXPECT_EQ(touched(), "A");
    rig.Object("A").SetAllowInteractable(false);
    EXPECT_EQ(touched(), "B");
    // The hand has not moved, yet the choice must go back to A: it is made anew and does not stick
    // to what was touched last.
    rig.Object("A").SetAllowInteractable(true);
    EXPECT_EQ(touched(), "A");
}

TEST(InteractableObject, IsTouchedByAFullHandUnlessItCanBeTaken) {
    const glm::vec3 step{0.03f, 0, 0};
    ObjectRig rig(Prop("Key", Front, R"("m_Behaviours": "Grab")"), Prop("Cup", Side, R"("m_Behaviours": "Grab")"),
                  Prop("Lid", Side + step, R"("m_Behaviours": "Touch")"));
    // The right hand keeps the key while it moves to the side. There it reports the lid, which can
    // only be touched, but not the cup, although the cup lies exactly at the hand.
    rig.Take(Front);
    rig.PutHand(Side, Hand::Right, 15);
    EXPECT_TRUE(rig.Palm().IsHovering(Host::Ref(&rig.Object("Lid"))));
    EXPECT_FALSE(rig.Palm().IsHovering(Host::Ref(&rig.Object("Cup"))));
}

// ---- The modules, one after the other ----

constexpr std::pair<const char*, const char*> Sounds[] = {{"Enter", "SE_cmn_infomenu_ok"},
                                                          {"Exit", "SE_cmn_inventory_close"},
                                                          {"Grab", "SE_cmn_inventory_ng"},
                                                          {"Release", "SE_cmn_UIevidence_on"},
                                                          {"Throw", "SE_cmn_UIoperation_1"}};

/// An object "All" with every module on. Each of its `Sounds` is noted by its name when it begins.
struct FullRig : ObjectRig {
    FullRig() : ObjectRig(WithAllModules(), Says("touched"), Says("taken"), Says("letGo"), Socket(Side)) {
        for (const auto& checker : Host::SceneObject::FindAll<Item::InventoryItemChecker>()) {
            Host::DestroyNow(checker);  // it would put the item into the inventory at its first release
        }
        // Looks at the players once per frame; a sound that began and ended between two looks
        // would go unnoticed.
        m_hearing = Host::FrameLoop::Running().AddBefore(Host::FrameSlot::LateHooks, [this] { Listen(); });
    }

    static std::string WithAllModules() {
        std::string fields, sources;
        // Makes two pieces for each sound: a field that switches the source on and points to it,
        // and an object with that id which plays the cue. For Enter these are m_EnterSource with
        // #Enter and an object called Enter. The comma is left out before the first piece, as JSON
        // allows none there.
        for (const auto& [name, cue] : Sounds) {
            fields += fmt::format(R"({}"m_{}Source": {{"m_HasSource": true, "m_Source": "#{}"}})",
                                  fields.empty() ? "" : ",", name, name);
            sources += fmt::format(R"({}{{"$id": "{}", "$components": [{{"$type": "FNSSource", "PlayCue": "{}"}}]}})",
                                   sources.empty() ? "" : ",", name, cue);
        }
        // The text behind Grab continues the same list of fields, and the sources go in as objects
        // of their own beside the prop. The three flags get different source and target indices,
        // so that Flags can tell which of them was written.
        return Prop("All", Front, Grab + R"("m_SoundModule": {)" + fields + R"(},
            "m_HasTouch": true, "m_TouchModule": {"m_Sequence": {"m_FixedSequence": "#touched"}},
            "m_CanPickupSequence": true, "m_PickupReactionModule": {"m_UseReaction": true, "m_reactionID": 146100,
                                                                    "m_Sequence": {"m_FixedSequence": "#taken"}},
            "m_HasReleaseSequence": true, "m_ReleaseSequenceModule": {"m_Sequence": {"m_FixedSequence": "#letGo"}},
            "m_HasGrabbedFlag": true, "m_GrabbedFlag": {"m_TargetHand": 5,
                "Source": {"Index": 1}, "Target": {"SourceType": "StateLocal", "Index": 20007},
                "RightSource": {"Index": 2}, "RightTarget": {"SourceType": "StateLocal", "Index": 20008},
                "LeftSource": {"Index": 3}, "LeftTarget": {"SourceType": "StateLocal", "Index": 20009}},
            "m_IsRespawanable": true, "m_CanInventory": true, "m_CanInformation": true, "m_CanMemoryDive": true,
            "m_HasGuideInteraction": true)",
                    R"({"$type": "HandGuideProcessor"}, {"$type": "AssetItemHolder", "m_itemInfo": "Case/Items/Wick"},
                       {"$type": "InventoryItemStateComponent", "m_itemHolder": "#All"})",
                    sources);
    }

    // In the order of the targets above: the flag for either hand, then the right one, then the
    // left one.
    static std::array<int, 3> Flags() {
        return {Locals().GetVariable(20007), Locals().GetVariable(20008), Locals().GetVariable(20009)};
    }

private:
    void Listen() {
        const auto& players = FNSound::SoundManager::SE()->FNSound3DList();
        for (const auto& [name, cue] : Sounds) {
            const auto count = std::ranges::count_if(
                players, [&](const auto& player) { return player->IsPlaying() && player->GetCueName() == cue; });
            // Compares the number of players of a cue with that of the last look and notes the
            // name once for each new one: from 0 to 2 gives two notes, from 1 to 0 none. If one
            // ends just as another begins, the number stays the same and nothing is noted. Names
            // found in the same look come in the order of Sounds.
            for (auto before = std::exchange(m_playing[name], count); before < count; ++before) {
                Note(name);
            }
        }
    }

    std::map<std::string, std::ptrdiff_t> m_playing;
    // Declared last and thus destroyed first, so that Listen is not called any more when m_playing
    // is gone.
    Host::Subscription m_hearing;
};

TEST(InteractableObject, AnswersEachStepOfAHandOnce) {
    FullRig rig;
    rig.PutHand(Front);
    // After one second there is just the sound; the touch sequence needs the hand to rest there
    // longer.
    rig.Wait(1);
    EXPECT_EQ(rig.Notes(), "Enter");
    rig.Wait(2);
    EXPECT_EQ(rig.Notes(), "touched");

    rig.Named("All").SetLocalScale(glm::vec3(0.8f));  // as in a slot of the inventory
    // The thirty frames leave time for the sequence, the sound and the return to full size, which
    // are all checked afterwards.
    rig.SetGrip(true, Hand::Right, 30);
    EXPECT_EQ(rig.Notes(), "taken Grab");
    EXPECT_TRUE(rig.Object("All").IsGrabbed());
    EXPECT_EQ(rig.Flags(), (std::array{1, 0, 0}));
    EXPECT_EQ(
        (std::array{rig.Locals().GetVariable(10001), rig.Locals().GetVariable(10002), rig.Locals().GetVariable(20000)}),
        (std::array{1, 146, 146101}));
    EXPECT_EQ(rig.Named("All").LocalScale(), glm::vec3(1));

    rig.SetGrip(false, Hand::Right, 30);
    EXPECT_EQ(rig.Notes(), "letGo Release Throw");
    rig.PutHand(rig.Away);
    EXPECT_EQ(rig.Notes(), "Exit");

    // The object has come home by itself, so the other hand finds it at the same place. The left
    // hand writes its own flag in addition to the common one, which still has its value from the
    // first grab.
    rig.Take(Front, Hand::Left);
    EXPECT_EQ(rig.Flags(), (std::array{1, 0, 3}));
}

TEST(InteractableObject, IsTouchedForAsLongAsOneHandRestsOnIt) {
    FullRig rig;
    rig.PutHand(Front, Hand::Left);
    rig.Wait(0.5);
    // The second hand comes and goes while the first stays. That must neither sound again nor
    // count as an exit, and the touch sequence still plays once.
    rig.PutHand(Front);
    rig.PutHand(rig.Away);
    rig.Play("glows: All");
    rig.Wait(1);
    EXPECT_EQ(rig.Notes(), "Enter touched");
}

TEST(InteractableObject, AnswersASocketWithNothing) {
    FullRig rig;
    // A socket selects the object without grabbing it: being grabbed means being in a hand. No
    // sound, sequence or flag may answer, neither when the socket takes it nor when it lets go and
    // the object returns home.
    rig.Named("All").SetPosition(Side);
    rig.Wait(2);
    EXPECT_TRUE(rig.Object("All").IsSelected());
    EXPECT_FALSE(rig.Object("All").IsGrabbed());
    rig.Named("Socket").Self()->SetActive(false);
    rig.Wait(0.5);
    EXPECT_TRUE(rig.IsAt("All", Front));
    EXPECT_EQ(rig.Notes(), "");
    EXPECT_EQ(rig.Flags(), (std::array{0, 0, 0}));
}

TEST(InteractableObject, ShowsItsInformationToTheTriggerOfTheHandThatTookIt) {
    FullRig rig;
    const auto shows = [&] {
        // Reads from the material what the player would see and compares it with what the object
        // says of itself, so that the two cannot drift apart.
        const bool isDrawn = rig.MaterialOf("All").GetVector("_InformationIndicateParam").y == 30;
        EXPECT_EQ(rig.Object("All").IsInfomationActive(), isDrawn);
        return isDrawn;
    };
    rig.Take(Front, Hand::Left);
    // The wrong hand pulls its trigger and keeps it pulled. When that hand later takes the object,
    // the information is there at once, without a new pull.
    rig.SetTrigger(true, Hand::Right);
    EXPECT_FALSE(shows());
    rig.SetTrigger(true, Hand::Left);
    EXPECT_TRUE(shows());
    rig.SetTrigger(false, Hand::Left);
    rig.Leave(Hand::Left);
    rig.Wait(0.2);
    rig.Take(Front);
    EXPECT_TRUE(shows());
    // Letting go does not hide the information; it stays until the trigger itself is released.
    rig.Leave();
    EXPECT_TRUE(shows());
    rig.SetTrigger(false, Hand::Right);
    EXPECT_FALSE(shows());
}

TEST(InteractableObject, ChoosesItsSequenceWhenItPlaysAndSurvivesItsFailure) {
    ObjectRig rig(Prop("Cup", Front,
                       R"("m_HasReleaseSequence": true, "m_ReleaseSequenceModule": {"m_Sequence": {
                       "m_IsFixed": false, "m_FixedSequence": "#usual", "m_ConditionalSequenceList": [
                           {"m_Sequence": "#fails", "m_EvaluateCondition": )" +
                           WhileSwitchIsOn + "}]}}"),
                  Says("fails", 30), Says("usual"));
    const auto takeAndLetGo = [&] {
        // Gripping and letting go once plays the release sequence, which is chosen at that moment
        // by the switch: the conditional one if it is on, otherwise the fixed one.
        rig.SetGrip(true);
        rig.SetGrip(false);
        return rig.Notes();
    };
    rig.PutHand(Front);
    rig.SetSwitch(true);
    EXPECT_EQ(takeAndLetGo(), "fails");
    // The choice would now be the usual sequence, but the failing one is still being processed, so
    // this release plays nothing.
    rig.SetSwitch(false);
    EXPECT_EQ(takeAndLetGo(), "");
    EXPECT_TRUE(rig.Object("Cup").IsSequenceProcessing());
    rig.Wait(1);
    // The failure is reported once and must also end the processing, or the object would stay
    // silent at each later release.
    rig.ExpectOneError("The sequence has failed.");
    EXPECT_EQ(takeAndLetGo(), "usual");
}

TEST(InteractableObject, CanKeepTheControllerStillWhileItHasNothingToPlay) {
    ObjectRig rig(Prop("Cup", Front,
                       R"("m_IsEvaluateCanHaptics": true, "m_HasTouch": true, "m_TouchModule": {"m_Sequence": {
                       "m_IsFixed": false, "m_ConditionalSequenceList": [
                           {"m_Sequence": "#touched", "m_EvaluateCondition": )" +
                           WhileSwitchIsOn + "}]}}"),
                  Says("touched"));
    // No fixed sequence is given here, so with the switch off there is nothing to play and the
    // answer must be false.
    for (const bool hasSequence : {false, true}) {
        rig.SetSwitch(hasSequence);
        EXPECT_EQ(rig.Object("Cup").CanHaptics({}, {}, nullptr), hasSequence);
    }
}

TEST(InteractableObject, IsFeltWhenItIsTaken) {
    ObjectRig rig(Prop("Cup", Front, R"("m_Behaviours": "Grab")"));
    rig.PutHand(Front, Hand::Left);
    const auto& vibrations = Host::SimulatedHeadset::Current()->VibrationLog();
    // Touching may already have made the controller vibrate, so only entries after this point
    // belong to the grip.
    const std::size_t before = vibrations.size();
    rig.SetGrip(true, Hand::Left);
    // Stops the test if nothing was added, because the next line reads the entry at that index.
    ASSERT_GT(vibrations.size(), before);
    EXPECT_EQ(vibrations[before].hand, Hand::Left);
}

// ---- Grabbing ----

TEST(GrabModule, HasAnAttachPointForEachKindOfHolder) {
    const std::string points = R"("m_AttachTransform": "#common", "m_LeftAttachTransform": "#left")";
    ObjectRig rig(
        Prop("Bare", {0, 1, 2}, R"("m_Behaviours": "Grab")"),
        Prop("Common", {1, 1, 2}, Grab + R"("m_GrabModule": {)" + points + "}"),
        Prop("Apart", {2, 1, 2},
             Grab + R"("m_GrabModule": {"m_IsAttachTransformSepalated": true,
                                                   "m_SocketAttachTransform": "#tip", )" +
                 points + "}"),
        R"({"$name": "common", "$id": "common"}, {"$name": "left", "$id": "left"}, {"$name": "tip", "$id": "tip"})",
        Socket(Side));
    // Each word is the attach point for the left hand, the right hand and the socket in turn.
    // Without separate points the common one serves everybody, and the left one is ignored
    // although it is set. With separate points the right hand has none of its own and gets the
    // object itself, not the common point.
    const std::pair<const char*, const char*> cases[] = {
        {"Bare", "Bare Bare Bare"}, {"Common", "common common common"}, {"Apart", "left Apart tip"}};
    for (const auto& [name, expected] : cases) {
        for (const auto& holder :
             {rig.PalmOf(Hand::Left), rig.PalmOf(Hand::Right), rig.The<Host::Interactor>("Socket")}) {
            Note(rig.Object(name).GetAttachTransform(holder)->ObjectName());
        }
        EXPECT_EQ(rig.Notes(), expected);
    }
}

TEST(GrabModule, GlidesOrJumpsToTheHandAndFliesAlthoughItWasKinematic) {
    ObjectRig rig(Prop("Ball", Front, R"("m_Behaviours": "Grab")"));
    const glm::vec3 hand = Front + glm::vec3(0.1f, 0, 0);
    rig.PutHand(hand);
    // The hand is 0.1 m away from the ball. With the easing skipped, the ball must be in the hand
    // as soon as the grip is done.
    rig.Object("Ball").ForceSkipNextAttachEase();
    rig.SetGrip(true);
    EXPECT_TRUE(rig.IsAt("Ball", hand));

    // Moves the hand forward by 1/60 m in each frame, 0.5 m in all. The even motion gives the
    // throw a steady speed, and the release follows within a single frame so that the hand has no
    // time to come to rest.
    for (int frame = 1; frame <= 30; ++frame) {
        rig.PutHand(hand + glm::vec3(0, 0, frame / 60.0f), Hand::Right, 1);
    }
    rig.SetGrip(false, Hand::Right, 1);
    EXPECT_NEAR(rig.Object("Ball").Rigidbody()->Velocity().z, 3.5, 0.3);
}

TEST(GrabModule, RestsInASocketForAsLongAsItLiesThere) {
    ObjectRig rig(Prop("Ball", Front, Grab + R"("m_GrabModule": {"m_ForceGravityOnDetach": true})",
                       R"({"$type": "Body", "$part": true, "m_isKinematic": false, "m_usesGravity": false})"),
                  Socket(Side));
    WorldObject& ball = rig.Object("Ball");
    // Laying the ball into a socket is a release as well, but must not count as a throw.
    const auto throws = ball.GetGrabModule().OnThrow().Subscribe([] { Note("thrown"); });
    rig.Take(Front);
    rig.PutHand(Side);
    rig.Leave();
    // The module turns gravity on when the ball is let go. If that pull added up while the socket
    // holds the ball, a minute would give it about 9.81 * 60 = 589 m/s, and it would shoot away
    // once it is free.
    rig.Wait(60);
    EXPECT_EQ(rig.Notes(), "");
    EXPECT_TRUE(rig.IsAt("Ball", Side));
    EXPECT_LT(glm::length(ball.Rigidbody()->Velocity()), 0.5);
    rig.Take(Side);
    EXPECT_TRUE(ball.IsGrabbed());
}

TEST(GrabModule, FollowsHandAndSocketInEachMovementType) {
    const std::string types[] = {"Instantaneous", "Kinematic", "VelocityTracking"};
    std::string objects = Socket(Side);
    // The objects wait one above the other at heights 1, 2 and 3, away from the hand and the
    // socket, until their turn comes.
    for (float height = 1; const std::string& type : types) {
        objects += ", " + Prop(type, {0, height++, 3}, Grab + R"("m_GrabModule": {"m_MovementType": ")" + type + "\"}",
                               R"({"$type": "Body", "$part": true, "m_isKinematic": false, "m_usesGravity": false})");
    }
    ObjectRig rig(objects);
    for (const std::string& type : types) {
        rig.Named(type).SetPosition(Front);
        rig.Take(Front);
        // Stops 3 cm beside the socket, so following the hand and being drawn into the socket give
        // different positions.
        rig.PutHand(Side + glm::vec3(0.03f, 0, 0), Hand::Right, 30);
        EXPECT_TRUE(rig.IsAt(type, Side + glm::vec3(0.03f, 0, 0))) << type;
        rig.Leave();
        // From here on the body would fall if nothing held it.
        rig.Object(type).Rigidbody()->SetUsesGravity(true);
        rig.Wait(2);
        // With the manager off, the socket no longer moves the object. It must stay in place while
        // the bodies are held and also for the second after that, in which a free fall would take
        // it almost 5 m down.
        rig.The<Host::InteractionManager>()->SetEnabled(false);  // a pause, in which a scene loads
        Host::Subscription load = Host::HoldBodies();
        rig.Wait(1);
        load.End();
        rig.Wait(1);
        EXPECT_LT(glm::distance(rig.Named(type).Position(), Side), 0.01) << type;
        rig.The<Host::InteractionManager>()->SetEnabled(true);
        // Empties the socket for the next type.
        rig.Named(type).Self()->SetActive(false);
    }
}

// ---- Returning home ----

TEST(RespawnModule, BringsItHomeUnlessItIsTakenAgainInTime) {
    ObjectRig rig(Prop("Cup", Front, Grab + R"("m_IsRespawanable": true, "m_Respawn": {"m_Delay": 0.1})"));
    rig.Take(Front);
    rig.PutHand(Side, Hand::Right, 40);
    rig.SetGrip(false);
    // The second grip comes before the delay of 0.1 s is over and must call the return off.
    // Otherwise the cup would leave the hand during these thirty frames.
    rig.SetGrip(true, Hand::Right, 30);
    EXPECT_TRUE(rig.IsAt("Cup", Side));
    rig.SetGrip(false);
    {
        // The delay runs on play time. Although 0.3 s pass, three times the delay, the cup waits
        // until the pause ends with this block.
        const Host::Subscription pause = Host::HoldPlayTime();
        rig.Wait(0.3);
        EXPECT_FALSE(rig.IsAt("Cup", Front));
    }
    rig.Frames(30);
    EXPECT_TRUE(rig.IsAt("Cup", Front));
    // Back home it must be kinematic again, or it would start to fall from there.
    EXPECT_TRUE(rig.Object("Cup").Rigidbody()->IsKinematic());
}

TEST(RespawnModule, TakesItOutOfAHandThatGoesTooFarAndDoesNotThrowIt) {
    ObjectRig rig(
        Prop("Cup", Front, Grab + R"("m_IsRespawanable": true, "m_isForceSelectCancellableFromDistance": true)"));
    rig.Take(Front);
    // The limit lies between this distance of 0.29 m and the next one of 0.31 m.
    rig.PutHand(Front + glm::vec3(0.29f, 0, 0));
    EXPECT_TRUE(rig.Object("Cup").IsGrabbed());
    rig.PutHand(Front + glm::vec3(0.31f, 0, 0), Hand::Right, 1);
    // Looks at each frame by itself, because a throw could carry the cup off for a moment before
    // it comes back.
    for (int frame = 0; frame < 20; ++frame) {
        ASSERT_TRUE(rig.IsAt("Cup", Front)) << frame;
        rig.Frames(1);
    }
    EXPECT_FALSE(rig.Object("Cup").IsGrabbed());
}

TEST(RespawnModule, ALocalHomeIsWhereItWasTakenOnItsParent) {
    ObjectRig rig(R"({"$name": "Tray", "$position": [0, 1, 0], "$children": [)" +
                  Prop("Cup", {0, 0, 2}, Grab + R"("m_IsRespawanable": true,
                       "m_IsRespawnLastSelectPosition": true, "m_Respawn": {"m_IsLocalRespawn": true})") +
                  "]}");
    // The cup is moved before it is taken, so its first place and the place where it was taken
    // differ. Home is the latter, kept relative to the tray: when the tray moves by 1 in z, home
    // moves along.
    rig.Named("Cup").SetPosition(Front);
    rig.Take(Front);
    rig.PutHand(Side);
    rig.Named("Tray").Translate({0, 0, 1});
    rig.SetGrip(false, Hand::Right, 10);
    EXPECT_TRUE(rig.IsAt("Cup", Front + glm::vec3(0, 0, 1)));
}

// ---- The object and its prop ----

TEST(InteractableObject, AndItsPropEndTogetherAlsoInAHandAndDuringTheirSequence) {
    const std::string fields = Grab + R"("m_CanPickupSequence": true,
                                         "m_PickupReactionModule": {"m_Sequence": {"m_FixedSequence": "#taken"}})";
    ObjectRig rig(Prop("ByProp", Front, fields), Prop("ByObject", Side, fields), Says("taken", 30));
    // Once the prop is disposed of and once the object is destroyed, each time while the hand
    // holds it and its long sequence is still running. Either way the other half must go too and
    // the hand must be empty.
    for (const auto& [name, place] : {std::pair{"ByProp", Front}, {"ByObject", Side}}) {
        const Host::Ref object(&rig.Object(name));
        const auto prop = PropOf(name);
        rig.Take(place);
        EXPECT_EQ(rig.Notes(), "taken");
        place == Front ? prop->Dispose() : Host::DestroyNow(object);
        rig.Wait(1);
        EXPECT_FALSE(object || prop || rig.Palm().HasSelection()) << name;
        rig.Leave();
    }
}

TEST(InteractableObject, ThatTheStoryTakesAwayAtTheGrabIsNotLeftHalfHeld) {
    ObjectRig rig(Prop("Cup", Front, Grab + R"("m_GrabModule": {"m_ThrowOnDetach": false}, "m_HasGrabbedFlag": true,
        "m_GrabbedFlag": {"Source": {"Index": 1}, "Target": {"SourceType": "StateLocal", "Index": 20007}})"));
    // The grab writes its flag, and this handler answers at once by cancelling the selection, that
    // is, while the grab is still under way. The steps that follow in the grab must not mark the
    // object as held again.
    const auto story = rig.Locals().VariableAsObservable().Subscribe([&] { rig.Object("Cup").ForceSelectCancel(); });
    rig.Take(Front);
    EXPECT_FALSE(rig.Object("Cup").IsSelected() || rig.Object("Cup").IsGrabbed());
    // The hand can still touch it, so nothing of the cancelled grab has stuck.
    rig.Play("glows: Cup");
}

TEST(InteractableObject, IsNotDraggedOutOfTheHandThatTakesItOnItsWay) {
    ObjectRig rig(Prop("Cup", Front, Grab + R"("m_HasTouch": false)"));
    const auto prop = PropOf("Cup");
    // Lifts the prop by up to 1 m as the walk goes on. Since it writes the position itself, it has
    // to stop when the hand takes the cup, or the two would pull against each other.
    const auto slide = [&](float progress) { prop->Place()->SetPosition(Front + progress * Host::Axis::Up); };
    prop->WalkAsync(3, slide).Forget();
    rig.Take(Front);
    // Compares the local position, as the place in the world may change with whatever holds the
    // prop.
    const glm::vec3 held = prop->Place()->LocalPosition();
    rig.Wait(1);
    EXPECT_EQ(prop->Place()->LocalPosition(), held);
}

TEST(InteractableObject, DecidesWhetherItsPropBeginsShownAndFollowsItToANewParent) {
    ObjectRig rig(
        Prop("Absent", Side, R"("m_IsOverrideSpawnOnLoad": true, "m_SpawnOnLoadCondition": )" + WhileSwitchIsOn),
        Prop("Unnamed", {0, 1, 3}, R"("m_FixBugOverrideSpawnOnLoad": true)"),
        Prop("Cup", Front, R"("m_HasFollowEntityParent": true)"), R"({"$name": "Tray"})");
    // Absent has a condition that does not hold while the switch is off, Unnamed only the override
    // without a condition. Both begin hidden and without a solid collider, and both can be shown
    // later on request.
    for (const char* const name : {"Absent", "Unnamed"}) {
        const auto isSolid = [&] { return rig.Object(name).Colliders()[0]->IsEnabled(); };
        EXPECT_FALSE(PropOf(name)->IsShowRequested()) << name;
        EXPECT_FALSE(isSolid()) << name;
        PropOf(name)->SetIsShowRequested(true);
        rig.Frames(2);
        EXPECT_TRUE(isSolid()) << name;
    }
    // The object follows its prop to the tray, so the model is now found below the tray's own
    // name.
    PropOf("Cup")->AttachParentizeTo(nullptr, &rig.Named("Tray"), true);
    EXPECT_TRUE(FindNamed("Tray/Cup/Model"));
}

TEST(InteractableObject, StaysWhereItWasHiddenUntilItIsShownAgain) {
    const glm::vec3 floor{0.6f, 0.07f, 0.5f};
    ObjectRig rig(
        Prop("Lying", floor, R"("m_HasTouch": false)", R"({"$type": "Body", "$part": true, "m_isKinematic": false})"),
        Prop("Held", Front, R"("m_Behaviours": "Grab")"));
    rig.Take(Front);
    // First hides both for sixty frames, then shows them again. A hidden object has no collider,
    // so the lying one would sink through the floor if its body went on moving, and the held one
    // would travel up to 0.98 m with the hand.
    for (const bool isShown : {false, true}) {
        for (const char* const name : {"Lying", "Held"}) {
            PropOf(name)->SetIsShowRequested(isShown);
        }
        // The hand, which still moves, lets go of what it holds.
        for (int frame = 0; frame < (isShown ? 3 : 60); ++frame) {
            rig.PutHand(Front + glm::vec3(0, 0, frame / 60.0f), Hand::Right, 1);
        }
        EXPECT_LT(glm::distance(rig.Named("Lying").Position(), floor), 0.01);
        EXPECT_LT(glm::distance(rig.Named("Held").Position(), Front), 0.1);
    }
    EXPECT_TRUE(rig.Object("Held").Colliders()[0]->IsEnabled());
}

TEST(InteractableObject, CanSwitchItsPropOffAndOnWithItself) {
    ObjectRig rig(Prop("Cup", Front, R"("m_LinkedChangeEnableProp": true)"));
    // Begins with off, so that the second round proves that the model comes back and the cup can
    // be touched again afterwards.
    for (const bool isOn : {false, true}) {
        rig.Object("Cup").SetEnabled(isOn);
        rig.Frames(3);
        EXPECT_EQ(static_cast<bool>(FindNamed("Cup/Model")), isOn);
    }
    rig.PutHand(Front);
    rig.Play("glows: Cup");
}

TEST(InteractableObject, ThatLacksAComponentSaysSoOnceAndStaysOff) {
    // Both begin disabled, so the check for what they need happens when the test switches them on.
    // Hollow is a plain thing without a prop, NoItem has a prop but no item for the inventory.
    ObjectRig rig(
        Thing("Hollow", Front, R"({"$type": "InteractableObject", "$enabled": false, "m_IsRespawanable": true})"),
        Prop("NoItem", Side, R"("$enabled": false, "m_CanInventory": true)"));
    for (const auto& [name, place] : {std::pair{"Hollow", Front}, {"NoItem", Side}}) {
        rig.Object(name).SetEnabled(true);
        rig.Frames(3);
        EXPECT_FALSE(rig.Object(name).IsEnabled());
        // The second try must fail as quietly as it fails surely: the error expected below may
        // appear just once for each name.
        rig.Object(name).SetEnabled(true);
        rig.Take(place);
        EXPECT_FALSE(rig.Palm().HasSelection());
        rig.Leave();
        rig.ExpectOneError(fmt::format("\"{}\" needs", name));
    }
}

TEST(PickupReactionData, KeepsTheFirstOfTwoWithOneIdAndAllOthers) {
    ObjectRig rig(R"({"$components": [{"$type": "ItemPickupReactionSequence", "m_reactionID": 2}]})");
    const auto table = std::make_shared<DataPickupReactionText>();
    // The id 1 is given twice with different scenarios, so the result of Find shows which of them
    // was kept. The entry with id 2 comes after the duplicate and must not be lost because of it.
    table->AddParam(1, 11, "", {});
    table->AddParam(1, 12, "", {});
    table->AddParam(2, 13, "", {7, 8});
    const auto reaction = rig.The<PickupReaction::ItemPickupReactionSequence>();
    const auto plays = reaction->OnPlay().Add([] { Note("plays"); });
    // The data has not been set up, so there is no reaction with this id and playing does nothing.
    reaction->Play();
    EXPECT_EQ(rig.Notes(), "");

    auto& data = PickupReaction::PickupReactionData::Instance();
    // One of the tables is null, which Setup must pass over to reach the other.
    data.Setup(std::array<Host::Ref<DataPickupReactionText>, 2>{nullptr, table});
    rig.ExpectOneError("listed twice");
    EXPECT_EQ(data.Find(1)->ScenarioID(), 11);
    reaction->Play();
    EXPECT_EQ(rig.Notes(), "plays");
    // The second value of the list {7, 8} arrives in this local variable when the reaction plays.
    EXPECT_EQ(rig.Locals().GetVariable(20001), 8);
}

}  // namespace
}  // namespace Fennic::Solvane::Interaction
