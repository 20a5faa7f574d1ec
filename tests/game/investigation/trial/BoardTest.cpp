// The board with its cards, played by a hand against a sequence, and the hand-over after it.
#include "engine/player/interaction/InteractionTrigger.h"
#include "game/investigation/trial/TrialRig.h"
#include "game/investigation/trial/board/TrialHoloModelController.h"
#include "game/investigation/trial/board/TrialSelectionItem.h"
#include "game/investigation/trial/board/TrialSelectionProp.h"
#include "game/investigation/trial/board/TrialSelectionTarget.h"
#include "game/investigation/trial/hud/TrialHudArrangerInAdv.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

// Plays a board by hand and reads the outcome from two sides: the interaction indices that reach
// the sequence, and the states of cards and targets put into one line of text. BoardRig starts the
// sequence in its constructor, so a test begins with phase 0 open and 200 already waiting in
// Codes(). A wrong card reports its own Card number, a right one 100 plus its target, and an
// opened phase 200 plus its number. Codes() empties the list, so the place of each call decides
// which indices an expectation sees.
enum Card { Fur, Wick, Shard, Dust };
using Codes = std::vector<int>;

// Phase 0 wants the wick on target 0 and the shard on target 1. Phase 1 wants the dust on target 2.
constexpr std::string_view Preset = R"({
    "m_itemDataList": [{"FactId": "fur"}, {"FactId": "wick"}, {"FactId": "shard", "Sprite": "Case/Pictures/Shard"}, {"FactId": "dust"}],
    "m_itemDataOverrides": [{"TargetFactId": "shard", "ItemData": {"FactId": "lamp_shard", "Sprite": "Hearing/Pictures/LampShard"},
        "m_evaluateCondition": {"Comparisons": [
            {"ConditionLeft": {"StateType": "Switch", "SourceType": "StateFile", "Index": 5}, "ConditionRight": {"Index": 1}}]}}],
    "m_targetDataList": [
        {"EnableFactSets": [{"FactId": "fur"}, {"FactId": "wick", "PositionIndex": 1}, {"FactId": "shard", "PositionIndex": 2}],
         "Anchors": [{"CorrectFactId": "wick", "HoloModelIds": ["window"]}, {"CorrectFactId": "shard", "PositionIndex": 1}]},
        {"EnableFactSets": [{"FactId": "dust"}], "Anchors": [{"CorrectFactId": "dust", "PositionIndex": 2}]}]})";

// An edit with an empty search text supplies a whole file, so the three presets start out equal
// and the last two edits spoil one each. Those must come after the loop, because they search the
// text it supplies. The opening bracket before the dust entry picks the card set of phase 1, since
// in m_itemDataList the same entry follows a comma. Position 3 is one past the last target, 2.
std::vector<Edit> Presets() {
    std::vector<Edit> edits{{"presets/catalogue.json", "", R"([
        {"address": "Good", "file": "good.json", "type": "TrialSelectPreset"},
        {"address": "NoCard", "file": "no_card.json", "type": "TrialSelectPreset"},
        {"address": "NoPlace", "file": "no_place.json", "type": "TrialSelectPreset"}])"}};
    for (const char* name : {"good", "no_card", "no_place"}) {
        edits.push_back({fmt::format("presets/{}.json", name), "", std::string(Preset)});
    }
    edits.push_back({"presets/no_card.json", R"([{"FactId": "dust"}])", R"([{"FactId": "moon"}])"});
    edits.push_back({"presets/no_place.json", R"("dust", "PositionIndex": 2)", R"("dust", "PositionIndex": 3)"});
    return edits;
}

class BoardRig : public TrialRig {
public:
    // The two Step commands stand for the two phases of the preset, so a further Step has nowhere
    // to go. The hand-over object has a single slot, which is fewer than the two cards solved in
    // phase 0.
    BoardRig()
        : TrialRig(R"({"$template": "Hearing/Board", "$id": "prop"},
                      {"$name": "HandOver", "$id": "handOver", "$position": [1, 2, 2], "$components": [
                           {"$type": "TrialHudArrangerInAdv", "m_hudArranger": "#handOver", "m_guideParent": ["#slot"]},
                           {"$type": "TrialHudArranger", "m_hudContainer": "#column"}],
                       "$children": [{"$id": "column", "$children": [{"$name": "OnlySlot", "$id": "slot"}]}]})",
                   FactTable("Load", "Good") + FactTable("Step") + FactTable("Step") + FactTable("Start"), Presets()) {
        StartStory();
    }

    static TrialSelectionProp& Board() { return *The<TrialSelectionProp>(); }

    // The plus turns the enum into its number, so the order of the Card values has to match the
    // names Card0 to Card3. Click alone leaves the hand where it is, which lets a test pick a
    // second card while the hand is still on a target.
    void Take(Card card) {
        MoveTo(Named(fmt::format("Card{}", +card)).Position());
        Click(card);
    }
    void Click(Card card) {
        The<InteractionTrigger>(fmt::format("Card{}", +card))->DebugInteract();
        Frames(2);
    }
    void MoveTo(const glm::vec3& point) { PutHand(point); }
    // The offset is in the target's own space, downwards along its y axis. With 0.12 the hand is
    // near enough for the target to hover, but the card is not yet laid on it.
    void MoveTo(int target, float beside = 0) {
        MoveTo(Named(fmt::format("Target{}", target)).PointToWorld({0, -beside, 0}));
    }

    // Approaches from beside the target, so that it hovers before the card lies on it. The wait is
    // long enough for the judgement and its report: 0.7 seconds are too short for that, 2 are
    // enough.
    void Lay(Card card, int target) {
        Take(card);
        MoveTo(target, 0.12f);
        MoveTo(target);
        Wait(2.5);
    }

    // The address has to be set before the mode changes, as the load reads it from there. The
    // finished task is returned rather than its result, so that a failed load throws in the
    // caller, at Result().
    Host::Task<> Load(const std::string& address) {
        Board().SetArgumentString(address);
        const auto loading = Board().ChangeModeAsync(FactTableMode::Load);
        RunUntil([&] { return loading.IsDone(); });
        return loading;
    }

    /// The states of the four cards, and then of the three targets.
    static std::string Look() {
        std::string look;
        for (int card = 0; card < 4; ++card) {
            const auto item = The<TrialSelectionItem>(fmt::format("Card{}", card));
            // A card in the hand or on its way counts as Carried, whatever its state says, so a
            // state name appears just for a card that is neither.
            look += (item->IsSelectOrMoving() ? "Carried" : Host::EnumText(item->GetState())) + " ";
        }
        look += "|";
        for (int target = 0; target < 3; ++target) {
            look += " " + Host::EnumText(The<TrialSelectionTarget>(fmt::format("Target{}", target))->GetState());
        }
        return look;
    }
};

// Both orders must give the same phase change, and the second round also shows that a restarted
// sequence resets everything the first one solved.
TEST(TrialBoard, ReportsEachCardAndPhaseInEitherOrderOfPlacing) {
    BoardRig rig;
    for (const auto& [first, second] : {std::pair{Wick, Shard}, std::pair{Shard, Wick}}) {
        EXPECT_EQ(rig.Codes(), Codes{200});
        EXPECT_EQ(rig.Look(), "CanTouch CanTouch CanTouch Hide | Normal Normal Disable");
        EXPECT_FALSE(rig.The<Host::MeshVisual>("LitWindowModel")->IsEnabled());
        rig.Lay(Fur, 0);
        // The shard is a card of this phase but belongs on target 1, so here it reports 2, its own
        // number, and can still be laid correctly afterwards.
        rig.Lay(Shard, 0);
        // Subtracting Wick turns a card into its target: the wick gives 0 and the shard 1. With
        // the wick first, the codes are therefore 0, 2, 100, 101 and then 201.
        rig.Lay(first, first - Wick);
        rig.Lay(second, second - Wick);
        EXPECT_EQ(rig.Codes(), (Codes{Fur, Shard, 100 + first - Wick, 100 + second - Wick, 201}));
        EXPECT_TRUE(rig.Look().starts_with("Disable Fixed Fixed CanTouch |")) << rig.Look();
        EXPECT_TRUE(rig.The<Host::MeshVisual>("LitWindowModel")->IsEnabled());
        // The dust has no position in the preset and so takes slot 0, where the fur lay in phase
        // 0. The fur's text must be gone by then.
        rig.Play("lies at: Card3 Slot0\nnot reads: Tuft of fur");

        rig.Lay(Dust, 2);
        EXPECT_EQ(rig.Codes(), Codes{102});
        // Solved items are kept in the order of solving, and the hand-over relies on that when
        // slots are short.
        EXPECT_EQ(rig.Board().CompleteItems().front()->Id(), first == Wick ? "wick" : "shard");
        // The task is not awaited and no frame runs before the next check, so the change of states
        // has to happen at once.
        rig.Board().ChangeModeAsync(FactTableMode::Complete).Forget();
        EXPECT_EQ(rig.Look(), "Disable Fixed Fixed Fixed | Completed Completed Completed");
        rig.StartStory();
    }
}

TEST(TrialBoard, JudgesOnlyACardThatStaysOnAnOpenTarget) {
    // Each case begins with the wick in the hand. The look and the codes are taken two seconds
    // after its last move, so a card still resting on an open target would have been judged by
    // then.
    const struct {
        const char* name;
        void (*play)(BoardRig&);
        const char* look;
        Codes codes;
    } cases[] = {{"out of the box",
                  [](BoardRig& rig) { rig.MoveTo(0), rig.MoveTo({-1.2f, 1, 0.8f}); },
                  "CanTouch CanTouch CanTouch Hide | Normal Normal Disable",
                  {}},
                 {"near a target",
                  [](BoardRig& rig) { rig.MoveTo(1, 0.12f); },
                  "CanTouch Carried CanTouch Hide | Normal Hovering Disable",
                  {}},
                 {"pulled off early",
                  [](BoardRig& rig) { rig.MoveTo(0), rig.Wait(0.7), rig.MoveTo(0, 0.12f); },
                  "CanTouch Holding CanTouch Hide | Hovering Normal Disable",
                  {}},
                 {"straight from one target onto another",
                  [](BoardRig& rig) { rig.MoveTo(1), rig.Wait(0.7), rig.MoveTo(0); },
                  "CanTouch Fixed CanTouch Hide | Holding Normal Disable",
                  {100}},
                 {"onto a target of a later phase",
                  [](BoardRig& rig) { rig.MoveTo(2); },
                  "CanTouch Carried CanTouch Hide | Normal Normal Disable",
                  {}},
                 {"onto a solved one",
                  [](BoardRig& rig) { rig.MoveTo(0), rig.Wait(2), rig.Take(Fur), rig.MoveTo(0); },
                  "Carried Fixed CanTouch Hide | Normal Normal Disable",
                  {100}},
                 {"a second card meanwhile",
                  [](BoardRig& rig) { rig.MoveTo(0), rig.Wait(0.7), rig.Click(Fur), rig.Wait(0.7), rig.MoveTo(2); },
                  "Holding CanTouch CanTouch Hide | Normal Normal Disable",
                  {}}};
    BoardRig rig;
    for (const auto& [name, play, look, codes] : cases) {
        rig.StartStory();
        // Drops the 200 of the restart, so that the expected codes hold nothing but judgements.
        rig.Codes();
        rig.Take(Wick);
        play(rig);
        rig.Wait(2);
        EXPECT_EQ(rig.Look(), look) << name;
        EXPECT_EQ(rig.Codes(), codes) << name;
    }
}

// The override is chosen when the preset loads: after the switch is set, the old text still shows
// until the sequence starts again.
TEST(TrialBoard, OverrideChangesTextsAndPictureButNotTheJudgement) {
    BoardRig rig;
    const auto picture = rig.The<Host::SpriteVisual>("Card2/Look/Picture");
    const auto ownPicture = picture->GetSprite();
    rig.States().SetFileSwitch(5, true);
    rig.Play("reads: Shard of glass");
    rig.StartStory();
    rig.Play("reads: Shard of the lamp");
    EXPECT_NE(picture->GetSprite(), ownPicture);
    rig.Take(Shard);
    rig.Wait(2);  // its description opens
    rig.Play("reads: It fits the lighthouse lamp, which cracked at dusk, while the boats were out.");
    rig.Click(Shard);
    rig.Wait(1);

    rig.Codes();
    rig.Lay(Shard, 0);
    rig.Lay(Shard, 1);
    // The override names the item lamp_shard, yet target 1 asks for shard. The code 101 shows that
    // the judgement goes by the card's original id.
    EXPECT_EQ(rig.Codes(), (Codes{Shard, 101}));
}

// A bad preset has to be refused before anything on the board changes. The wick stays fixed and
// the shard stays in the hand through both failures, which the later move onto target 1 depends
// on.
TEST(TrialBoard, LoadSilencesTheOldBoardUnlessThePresetIsBad) {
    BoardRig rig;
    rig.Lay(Wick, 0);
    rig.Take(Shard);
    const std::string before = rig.Look();
    for (const auto& [address, fault] :
         {std::pair{"NoCard", R"("NoCard", m_targetDataList[1].EnableFactSets[0]: There is no card "moon".)"},
          std::pair{"NoPlace", R"("NoPlace", m_targetDataList[1].Anchors[0]: There is no position 3.)"}}) {
        try {
            rig.Load(address).Result();
            ADD_FAILURE() << address;
        } catch (const Host::InvalidOperationException& failure) {
            EXPECT_STREQ(failure.what(), fault);
        }
        EXPECT_EQ(rig.Look(), before);
    }
    // Both phases have been stepped to already, so this asks for phase 2. That the error names it
    // shows the old preset is still in place.
    rig.Board().ChangeModeAsync(FactTableMode::Step).Forget();
    rig.ExpectError("The board has no phase 2 to step to.");

    // The shard is judged, and its success is still to be reported.
    rig.Codes();
    rig.MoveTo(1);
    // Stops at the moment when the shard counts as solved but 101 has not been reported. Waiting
    // for a fixed time could miss this gap.
    rig.RunUntil([&] { return rig.Board().CompleteItems().size() == 2; });
    rig.Load("Good").Result();
    rig.Wait(2);
    EXPECT_EQ(rig.Codes(), Codes{});
    // A load alone shows nothing: without Step and Start, the cards and targets of the new preset
    // stay hidden.
    EXPECT_EQ(rig.Look(), "Hide Hide Hide Hide | Hide Hide Hide");
}

// Uses TrialRig directly, because BoardRig fixes both the address in its Load command and its
// edits. The catalogue entry Good gets the subject address, and the model stairs gets the id that
// is to be moved for it.
TEST(TrialHoloModels, SkipAnUnknownIdAndOneOfThemMakesRoomForTheSubjectPreset) {
    const std::string address = "Velin/Data/TrialSelectPreset_Ch01_subject";
    auto edits = Presets();
    edits.push_back({"presets/catalogue.json", "Good", address});
    edits.push_back({"chapters/hearing/board/board.json", R"("Id": "stairs")", R"("Id": "DoctorHouseBasement")"});
    TrialRig rig(R"({"$template": "Hearing/Board", "$id": "prop"})", FactTable("Load", address), edits);
    rig.StartStory();
    const auto models = rig.The<TrialHoloModelController>();
    EXPECT_FLOAT_EQ(models->GetDataSets("DoctorHouseBasement")->Highlight.Parent->Place()->LocalPosition().x, -5);

    const auto isLit = [&](const char* id) { return models->GetDataSets(id)->Highlight.Renderers[0]->IsEnabled(); };
    models->SwitchToActive({"moon", "lamp"});
    // The unknown id is logged and passed over, and the lamp after it in the list is still lit.
    // The longer wait leaves time for the change of look.
    rig.ExpectError(R"(There is no holo model "moon".)", 0.5);
    EXPECT_TRUE(isLit("lamp") && !isLit("window"));
    models->GetDataSets("window")->Normal.Renderers.clear();
    models->SwitchToActive({"window"});
    rig.Wait(1);
    EXPECT_FALSE(isLit("window")) << "It has no plain look from which it could change.";
    // Unlike SwitchToActive, this lights the window at once and does not need its plain renderers.
    models->SetActiveAll();
    EXPECT_TRUE(isLit("window"));
}

// The sequence waits in its loop of interactions until the hand-over ends it, so too few slots, an
// early despawn and a lost board must each still lead to that end.
TEST(TrialHandOver, LetsTheSequenceGoOnWhateverHappens) {
    BoardRig rig;
    const auto handOver = rig.The<TrialHudArrangerInAdv>();
    // The shard is solved first, so it gets the only slot and the wick is left over.
    rig.Lay(Shard, 1);
    rig.Lay(Wick, 0);
    handOver->Spawn();
    rig.ExpectError("2 cards are too many for 1 slots.");
    rig.RunUntil([&] { return rig.HasStoryEnded(); });
    rig.Play("lies at: Card2 OnlySlot\nnot finds: Card1/Look\nnot finds: Card2/Look");
    EXPECT_FALSE(rig.Named("OnlySlot").Child("Card2")) << "The board keeps its cards for another round.";
    EXPECT_TRUE(FindNamed("Card2/Popup/Window"));

    handOver->Despawn();
    rig.StartStory();
    rig.Lay(Wick, 0);
    handOver->Spawn();
    rig.Wait(0.7);
    // At 0.7 seconds the card is still under way, so the despawn itself has to let the sequence go
    // on.
    handOver->Despawn();
    rig.Frames(5);
    EXPECT_TRUE(rig.HasStoryEnded()) << "despawned during a flight";

    rig.StartStory();
    // From here on the rig must not be asked for its board, as none is left to find.
    Host::DestroyNow(rig.Board().Self());
    handOver->Spawn();
    rig.ExpectError("There is no board whose cards could be handed over.");
    EXPECT_TRUE(rig.HasStoryEnded());
}

}  // namespace
}  // namespace Fennic::Velin::Props::Inspection
