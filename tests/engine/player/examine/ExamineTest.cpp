/*
 * Plays examinations, in which a player looks at things until his power is spent. Things are
 * registered with their costs, `Begin` sets the limit and starts, and clicks by laser, touch or
 * call raise a thing's count and lower what remains. The mode tells whether clicks are taken:
 * Focused takes them, PausedForSequence waits for `Continue`, and Disabled is the end. Counts live
 * in the saved states and outlast an examination, and popups go back to pools, so several tests
 * run a second round on purpose. The last test shows an examination text in a whole game instead.
 */
#include "TestGame.h"
#include "engine/player/InteractionRig.h"
#include "engine/player/examine/EntityTempExamine.h"
#include "engine/player/examine/ObjExamineBox.h"
#include "engine/player/examine/ObjExamineReticle.h"
#include "engine/player/examine/UIExamineController.h"
#include "engine/text/windows/UISkins.h"
#include "host/animation/Constraints.h"
#include "host/objects/Destruction.h"
#include "host/panel/PanelGroup.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {
namespace {

using enum InteractionProcessMode;

// Builds the smallest popups and gauge that will run: nearly every reference points to the same
// few objects, so one object plays many parts.
WalkingOptions WithPopups() {
    WalkingOptions options{.hub =
                               R"("_prefabs": {"Player": "Body", "ExamineReticle": "Reticle", "ExamineBox": "Box"})"};
    Platform::RigOptions& rig = options.rig;
    // The red of SelectableFocused is the one colour set here, which lets a test tell by colour
    // that a box has the focus.
    AddAsset(rig, "Skin", "DataExamineSkinSet", R"({"ParamsStatusSet": [{"Status": "Selectable"},
        {"Status": "SelectableFocused", "StatusColor": "#FF0000"}, {"Status": "UnSelectable", "isVisible": false},
        {"Status": "Completed"}]})");
    // The name labels have the object "b" to themselves, because the other labels write their
    // texts to "a" and would overwrite the name. The second collider lies 1 m above the reticle,
    // so that the laser can hit it without hitting the thing.
    AddAsset(rig, "Reticle", "SceneObject", R"({"$components": [{"$type": "ObjExamineReticle", "m_skinSet": "Skin",
        "m_circle": "#a", "m_openedWrapper": "#a", "m_openedContentWrapper": "#a", "m_iconFrame": "#a",
        "m_iconInnerFrame": "#a", "m_thumbnailIcon": "#a", "m_openedThumbnailIcon": "#a", "m_typeIcon": "#a",
        "m_typeLabel": "#a", "m_nameWrapper": "#b", "m_nameLabel": "#b", "m_openedNameLabel": "#b",
        "m_openedDescriptionLabel": "#a", "m_colliderSecondary": "#target"}], "$children": [
        {"$id": "a", "$components": [{"$type": "PanelRect"}, {"$type": "PanelGroup"}, {"$type": "PanelImage"}, {"$type": "TextVisual"}]},
        {"$id": "b", "$components": [{"$type": "PanelRect"}, {"$type": "TextVisual"}]},
        {"$id": "target", "$layer": "Prop", "$position": [0, 1, 0], "$components": [{"$type": "Collider", "m_isTrigger": true}]}]})");
    AddAsset(rig, "Box", "SceneObject", R"({"$components": [{"$type": "ObjExamineBox", "_skinSet": "Skin",
        "_content": "#a", "_contentTransform": "#a", "_skinFrames": "#a"}],
        "$children": [{"$id": "a", "$components": [{"$type": "UISkinColorSetter"}]}]})");
    for (const std::string language : {"English", "Korean"}) {
        AddAsset(rig, "Velin/Text/Window/" + language, "DataWindowText",
                 R"({"Params": [{"m_index": 1, "m_text": "Bowl"}, {"m_index": 2, "m_text": "Shelf"}]})");
    }
    // The FollowConstraint has the head as its first source and an empty second one; a test checks
    // that the second gets the weight when the gauge moves to the arm.
    rig.objects = R"(, {"$id": "ui", "$components": [
        {"$type": "UIExamineController", "_textController": "#ui", "_powerBar": "#ui", "_skinSet": "Skin"},
        {"$type": "UIExamineTextController", "m_windowReserves": 0},
        {"$type": "FollowConstraint", "m_sources": [{"transform": "#head"}, {}]},
        {"$type": "SizeConstraint", "m_sources": [{}, {}]},
        {"$type": "UIExaminePowerBar", "_constraintParent": "#ui", "_constraintScale": "#ui", "_parentObject": "#bar",
         "_parentTransform": "#bar", "_rendererBar": "#bar"}],
        "$children": [{"$id": "bar", "$components": [{"$type": "SpriteVisual"}]}]})";
    return options;
}

/// A thing whose text row has its index. `costs` are by the number of the examination; number 0 is the default.
ParamEntityInteractionExamine Clue(int index, const std::map<int, int>& costs = {}) {
    ParamEntityInteractionExamine parameter;
    parameter.Index = index;
    parameter.ColliderType = InteractionColliderType::Laser;
    parameter.Selectable = true;
    parameter.SetTextIndex(index);
    for (const auto [number, cost] : costs) {
        // Numbers count from 1, so 0 is free to stand for the default here. An examination that
        // has neither its own option nor a default costs nothing.
        number == 0 ? parameter.SetrDefaultOption({{cost}}) : parameter.AddOption(number, {cost});
    }
    return parameter;
}

struct Examining : testing::Test, InteractionRig {
    Examining() : InteractionRig(WithPopups()) {
        // The node has to run and the popup controller has to be initialised before the tests
        // register things, since registering takes a reticle and a box from it.
        StartNode();
        Finish(The<UIExamineController>()->InitializeAsync());
        bowl = Thing(-1);
        shelf =
            Thing(1, [](InteractionTrigger& trigger) { trigger.SetIsEnableLaser(true); });  // tells each click twice
        // Drops what the setup has logged, so that the destructor judges the test alone.
        log.clear();
    }
    // Every test of this fixture also checks, by ending, that nothing was logged.
    ~Examining() override { EXPECT_EQ(log, std::vector<std::string>()); }

    static void Begin(int limit) {
        Examine().SetExaminePowerLimit(limit);
        Examine().Continue();
    }

    static Host::Ref<ObjExamineReticle> ReticleOf(const Trigger& thing) {
        return thing->Self()->Get<EntityTempExamine>()->Reticle();
    }
    static bool IsBodyOpen(const Trigger& thing) {
        // The alpha must be exactly 1: a body that is still fading in or out does not count as
        // open.
        return ReticleOf(thing)->Self()->GetBelow<Host::PanelGroup>()->Alpha() == 1;
    }

    /// How many popups are out of their pools, and how many there are.
    static std::pair<int, int> Popups() {
        // Includes inactive objects, since popups that are back in their pool would otherwise be
        // missing from the total.
        const auto all = Host::SceneObject::FindAll<BaseObjPoolablePopup>(Host::Inactive::Include);
        return {std::ranges::count_if(all, [](const auto& popup) { return popup->IsActivePoolable(); }), all.size()};
    }

    // Initialised after the base has built the scene and before the constructor's body runs, so
    // the gauge exists already.
    const Host::Ref<Host::SpriteVisual> bar = The<UIExamineController>()->Self()->GetBelow<Host::SpriteVisual>();
    Trigger bowl;
    Trigger shelf;
};

TEST_F(Examining, GoesOnUntilThePowerIsSpent) {
    Examine().RegisterEntity(bowl, Clue(1, {{1, 1}, {3, 2}}));
    Examine().RegisterEntity(shelf, Clue(2, {{0, 1}}));
    Begin(4);
    const struct {
        Trigger thing;
        int index, count, remaining;
    } clicks[] = {{bowl, 1, 1, 3}, {bowl, 1, 2, 3}, {shelf, 2, 1, 2}, {shelf, 2, 2, 1}, {bowl, 1, 3, -1}};
    // The limit is 4. The bowl's first look costs 1 and leaves 3, its second has no option and is
    // free, the shelf costs its default of 1 twice, and the bowl's third costs 2 with 1 left. That
    // look is still granted, leaves -1 and ends the examination; the gauge stops at 0. The shelf
    // reports a click twice, yet it counts once.
    for (const auto& each : clicks) {
        EXPECT_EQ(Examine().Mode(), Focused);
        ClickWithLaser(each.thing);
        EXPECT_EQ(Examine().LastInteractedIndex(), each.index);
        EXPECT_EQ(Examine().LastExaminedCount(), each.count);
        EXPECT_EQ(Examine().RemainingExamine(), each.remaining);
        EXPECT_FLOAT_EQ(bar->Size().y, std::max(each.remaining, 0) / 4.0f);
    }
    EXPECT_EQ(Examine().Mode(), Disabled);
    Wait(0.5);
    EXPECT_FALSE(bar->Self()->IsActiveSelf());
}

TEST_F(Examining, AThingThatGoesKeepsItsCost) {
    Examine().RegisterEntity(bowl, Clue(1, {{1, 1}}));
    Begin(1);
    // The bowl is destroyed in the middle of its own click. The click must still be paid for: 1 -
    // 1 leaves 0, which ends the examination.
    bowl->OnInteractorClickAsObservable().Subscribe([this] { Host::Destroy(bowl->Self()); }).AddTo(bowl.Get());
    ClickWithLaser(bowl);
    EXPECT_EQ(Examine().Mode(), Disabled);
}

TEST_F(Examining, BeginsWithWhatTheSavedCountsLeave) {
    const struct {
        int savedCount, cost, limit, remaining;
    } cases[] = {{2, 1, 5, 2},
                 {-7, 1, 5, 5},
                 {2, 1, 0, 1},
                 {2'000'000'000, 0, 5, 3},
                 {2'000'000'000, 1000, 5, 5 - INT_MAX},
                 {INT_MAX, -1000, 5, INT_MAX}};
    // The first look costs 2 and later ones the default. Two saved looks at a default of 1 cost 3
    // and leave 2 of 5; a negative count costs nothing; a limit of 0 leaves 1, so there is always
    // something to go on with. Two billion looks at 1000 exceed an int, so the cost stops at
    // INT_MAX, and with -1000 the remainder does.
    for (const auto& each : cases) {
        VelinManager::States()->SetCurrentSequenceExamineCount(1, each.savedCount);
        Examine().RegisterEntity(bowl, Clue(1, {{0, each.cost}, {1, 2}}));
        Begin(each.limit);
        EXPECT_EQ(Examine().RemainingExamine(), each.remaining) << each.savedCount;
        EXPECT_EQ(Examine().IsInFocus(), each.remaining > 0);
    }
    // Option numbers start at 1, so asking for 0 is an error and does not yield the default.
    EXPECT_THROW(Clue(1).GetOption(0), Host::ArgumentOutOfRangeException);
}

TEST_F(Examining, UsesUpAThingWithItsLastOptionOrFirstFreeLook) {
    const std::pair<ParamEntityInteractionExamine, int> cases[] = {
        {Clue(1), 1}, {Clue(1, {{1, 1}}), 1}, {Clue(1, {{1, 1}, {3, 2}}), 3}, {Clue(1, {{0, 1}, {1, 2}}), INT_MAX}};
    for (int count = 0; count < 5; ++count) {
        VelinManager::States()->SetCurrentSequenceExamineCount(1, count);
        // Without options the first look is free and uses the thing up. With options at 1 and 3 it
        // takes three looks, although the second is free. A default gives every later look a
        // price, so such a thing is never used up.
        for (const auto& [clue, last] : cases) {
            EXPECT_EQ(clue.IsUsedUp(), count >= last) << count;
        }
    }
}

TEST_F(Examining, PausesForABlockWithTheReticleOpen) {
    auto clue = Clue(1);
    clue.IsProcessInternalSequenceOnInteract = true;
    Examine().RegisterEntity(bowl, clue);
    Begin(0);
    // Pointing alone must open the box in the focus colour and bring the gauge to the right hand;
    // nothing has been clicked yet.
    PointAt(bowl);
    Wait(1.5);
    EXPECT_EQ(The<UISkinColorSetter>()->SkinColor(), Host::Color(1, 0, 0, 1));
    EXPECT_TRUE(IsNear(The<UIExamineController>()->Place()->Position(), Player().PivotUIHandRight()->Position()));
    EXPECT_EQ(The<Host::FollowConstraint>()->Source(1).weight, 1) << "the gauge has moved to his arm";

    PullTrigger();
    // The first pull has paused the examination for the block, so this one must not be counted.
    PullTrigger();
    EXPECT_EQ(Examine().Mode(), PausedForSequence);
    EXPECT_EQ(Examine().LastExaminedCount(), 1);
    // During the pause the reticle stays open without a pointer, so that its text can be read,
    // while the box closes.
    PointAway();
    Wait(1.5);
    EXPECT_TRUE(IsBodyOpen(bowl));
    EXPECT_FALSE(The<UISkinColorSetter>()->Self()->IsActiveSelf()) << "the box has closed";

    Examine().Continue();
    Wait(0.5);
    EXPECT_FALSE(IsBodyOpen(bowl));
}

TEST_F(Examining, TakesNoClickTooManyFromAPointerThatRestsOnTheThing) {
    auto clue = Clue(1);
    clue.IsProcessInternalSequenceOnInteract = true;
    Examine().RegisterEntity(bowl, clue);
    Begin(0);
    ClickWithLaser(bowl);
    PointAway();  // for as long as a menu is open
    PointAt(bowl);
    Examine().Continue();  // the block's texts have been clicked away
    // The pointer came back during the pause and has not left since, so this pull belongs to the
    // texts and the count stays at 1. Once he has pointed away and back, a click is taken again.
    PullTrigger();
    EXPECT_EQ(Examine().LastExaminedCount(), 1);
    PointAway();
    ClickWithLaser(bowl);
    EXPECT_EQ(Examine().LastExaminedCount(), 2);

    // The second click has paused the examination too, so it has to go on before another one can
    // count.
    Examine().Continue();
    // A call is not a pull of the trigger and counts although the pointer still rests on the bowl.
    bowl->ForceInteract();  // he has laid something into it
    EXPECT_EQ(Examine().LastExaminedCount(), 3);
}

TEST_F(Examining, TakesNoClickTooManyFromAHandThatDrawsBack) {
    const auto cup = Thing(0.5f, [](InteractionTrigger& trigger) { trigger.SetIsEnableTouch(true); });
    auto clue = Clue(1);
    clue.IsProcessInternalSequenceOnInteract = true;
    Examine().RegisterEntity(cup, clue);
    Begin(0);
    const auto hand = Touch(cup);
    // The first look, taken by touch; it pauses for the block.
    PullTrigger();
    Examine().Continue();
    PointAt(cup);  // the laser comes before the hand has left
    hand->SetPosition({0, 0, -3});
    Frames(3);
    // The laser took over before the hand was gone, so the cup was pointed at without a gap, and
    // the next pull is held back as if the hand had never left.
    EXPECT_TRUE(cup->IsPointered());
    PullTrigger();
    EXPECT_EQ(Examine().LastExaminedCount(), 1);
}

TEST_F(Examining, StaysEndedWhenEndedRightAfterAClick) {
    Examine().RegisterEntity(bowl, Clue(1));
    Begin(0);
    bowl->ForceInteract();
    Examine().ForceEnd();
    // Gives whatever the click has left running time to finish; it must not set the mode back from
    // Disabled.
    Frames(2);
    EXPECT_EQ(Examine().Mode(), Disabled);

    // Begins again without registering the bowl anew. The click is taken and counts on from the
    // saved 1.
    Begin(0);
    bowl->ForceInteract();
    EXPECT_EQ(Examine().LastExaminedCount(), 2);
}

TEST_F(Examining, ACompletedThingTakesNoClickAndAnUnselectableOneStaysClosed) {
    auto completed = Clue(1);
    completed.Completed = true;
    auto unselectable = Clue(2);
    unselectable.Selectable = false;
    Examine().RegisterEntity(bowl, completed);
    Examine().RegisterEntity(shelf, unselectable);
    Begin(0);
    ClickWithLaser(bowl);
    // -1 means that no click has been taken since the beginning.
    EXPECT_EQ(Examine().LastExaminedCount(), -1);
    PointAt(shelf);
    Wait(0.5);
    EXPECT_FALSE(IsBodyOpen(shelf));
}

TEST_F(Examining, ASecondSceneReusesThePopupsUnderTheirNewNames) {
    Examine().SetStyleIndex(1);
    Examine().RegisterEntity(bowl, Clue(1));
    Begin(0);
    const auto reticle = ReticleOf(bowl);
    EXPECT_EQ(reticle->ShownName(), "Bowl");
    Examine().ForceEnd();
    Frames(2);
    // The bowl had one reticle and one box; both are back in their pools and still exist.
    EXPECT_EQ(Popups(), std::pair(0, 2));

    Examine().RegisterEntity(shelf, Clue(2));
    Begin(0);
    ASSERT_EQ(ReticleOf(shelf), reticle);
    EXPECT_EQ(reticle->ShownName(), "Shelf");
    Wait(0.25);
    // Aims at the reticle's own collider and not at the shelf. The click has to reach the shelf,
    // and not the bowl to which this reticle belonged before.
    PointAt(reticle->SecondaryCollider()->Place()->Position());
    PullTrigger();
    EXPECT_EQ(Examine().LastInteractedIndex(), 2) << "the reticle clicks its present thing alone";

    // Has neither a collider to measure nor a text row, and must still get a reticle, with an
    // empty name.
    const auto bare = Host::SceneObject::Create("Without collider and text")->Add<InteractionTrigger>();
    Examine().RegisterEntity(bare, Clue(-1));
    Examine().RegisterEntity(bowl, Clue(1));
    EXPECT_EQ(ReticleOf(bare)->ShownName(), "");
    EXPECT_EQ(ReticleOf(bowl)->ShownName(), "Bowl");
    Frames(1);
    Host::DestroyNow(bare->Self());
    // Three things made six popups. Destroying one of them sends its two back to the pools instead
    // of taking them along, so four are out.
    EXPECT_EQ(Popups(), std::pair(4, 6));
    Examine().ForceEnd();
    Frames(2);
    EXPECT_EQ(Popups(), std::pair(0, 6));
}

TEST_F(Examining, TheTextStepWaitsForItsTimeAndThenForTheButton) {
    Examine().RegisterEntity(bowl, Clue(1));
    Begin(0);
    const auto reading = bowl->Self()->Get<EntityTempExamine>()->ProcessTextAsync({});
    Wait(3);
    // Comes before the text's time is up and is lost: the step does not remember it, and a second
    // later it still waits for a new pull.
    PullTrigger();
    Wait(1);
    EXPECT_TRUE(IsBodyOpen(bowl));
    EXPECT_FALSE(reading.IsDone());
    PullTrigger();
    EXPECT_TRUE(reading.IsDone());
}

TEST_F(Examining, ATextWaitsUntilItIsReleased) {
    SequenceController& sequences = *VelinManager::Sequence();
    Host::CancellationSource source;
    const auto forward = [&](PlayerForwardType mode) {
        return [&sequences, mode] { sequences.SetPlayerForwardMode(mode); };
    };
    // The cancellation has to come last, because a cancelled source stays cancelled and would
    // release each wait after it at once.
    const std::pair<std::string, std::function<void()>> cases[] = {
        {"a press", [&] { PullTrigger(); }},
        {"auto mode", forward(PlayerForwardType::Auto)},
        {"a skip", forward(PlayerForwardType::HardSkip)},
        {"a cancellation", [&] { source.Cancel(); }},
    };
    int closes = 0;
    const auto counting = Examine().TextWindowCloseRequestedAsObservable().Subscribe([&] { ++closes; });
    for (const auto& [name, release] : cases) {
        SCOPED_TRACE(name);
        // The case before may have left auto mode or a skip switched on, which would release this
        // text without any help.
        sequences.SetPlayerForwardMode(PlayerForwardType::Normal);
        const auto waiting = Examine().WaitTextAsync(source.Token());
        Wait(0.6);
        EXPECT_FALSE(waiting.IsDone());
        release();
        Wait(0.6);
        EXPECT_TRUE(waiting.IsDone());
        // However the wait ends, even by cancellation, the window is asked to close exactly once.
        // The exchange sets the counter back for the next case.
        EXPECT_EQ(std::exchange(closes, 0), 1);
    }

    sequences.SetPlayerForwardMode(PlayerForwardType::FastForward);
    // Takes an empty token, since the source above is cancelled by now. Fast forward releases the
    // text by itself, but not within the call: it takes a few frames.
    const auto hurrying = Examine().WaitTextAsync({});
    EXPECT_FALSE(hurrying.IsDone());
    Frames(3);
    EXPECT_TRUE(hurrying.IsDone());
    EXPECT_EQ(closes, 1);
}

TEST(ExamineTexts, ShowInTheWindowsOfTheShippedRig) {
    // Declared before the game, so the folder with its saves outlasts it.
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomFloor"});
    game.Play("scene: ShowroomFloor");
    const auto row = std::make_shared<ParamTextDescriptions>();
    row->SetTextSub("No, my books are all there.");
    // Goes straight to the window without registering a thing or beginning an examination, so this
    // checks the rig's windows alone.
    InteractionRig::Examine().RequestExamineTextWindow(row);
    game.Play("sees line: No, my books are all there.");
    InteractionRig::Examine().RequestExamineTextClose();
    game.Play("not sees line: No, my books are all there.");
}

}  // namespace
}  // namespace Fennic::Velin
