/*
 * Plays the pattern game from the first talk to the last and checks what it tells, shows, stores
 * and cleans up. Each test builds a PatternRig from rows of NPC data, starts a talk with Begin,
 * and then moves the game on by phases, with answers or single presses. The outcome is read from
 * the string that Told() gathers, from the game's phase, from the buttons and panel that are
 * active, and from the saved state. Begin has to come first, as it chooses the NPC that the other
 * calls work on. Several tests play more than one round with the same rig, so a round that leaves
 * something behind disturbs those after it.
 */
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "game/inventory/archive/IArchiveDtoManager.h"
#include "game/minigames/pattern/PatternRig.h"
#include "host/content/Assets.h"
#include "host/physics/Collider.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::SubQuest {
namespace {

// Reads the global record, which outlasts a change of save file, whereas ClearedCount() reads the
// current file.
bool IsRemembered(int id) {
    return VelinManager::States()->GetGlobalClearedSubQuestIndices(id);
}

// Counts NPCs and not wins: a second win against the same one leaves the number as it is.
int ClearedCount() {
    return VelinManager::States()->GetFileVariable(9100);
}

/// How many of the NPC's buttons, guide and panel are switched on.
std::ptrdiff_t CountShown(const SubQuest001Behaviour& npc) {
    return std::ranges::count_if(npc.Place()->Children(), [](auto* part) { return part->Self()->IsActiveSelf(); });
}

// All games are played with one NPC, so each after the first also shows that nothing is left of the one before it. The
// first question comes long before the start banner has ended, and an answer before its own banner has.
TEST(PatternGame, PlaysWholeGamesWithTheirBannersAndHooksInOrder) {
    // The pieces are in the notation of Told(). Each piece after the first begins with its own
    // space, so they can be joined as they are. A word inside brackets came while that banner was
    // still running: "[Play_Start Success]" is an answer given before the banner's end, while in
    // the late case the banner closes first.
    const std::string start = "Before cat6 GameStart_Pre GameStart [GameStart open]";
    const std::string ask = " [Memory_Start] [Play_Start";
    const std::string right = ask + " Success] [Play_Clear]";
    const std::string rightAgain = ask + " SuccessTwice] [Play_Clear]";
    const std::string wrong = ask + " Failed Failed LifeLost] [Miss] cat3";
    const std::string wrongAgain = ask + " FailedTwice Failed LifeLost] [Miss] cat3";
    const std::string late = ask + "] Failed Failed LifeLost [TimeUp] cat2";
    const std::string flawless = " GameEnd_Perfect [Perfect fade] cat4 Cleanup CleanupAfter Won cat9";
    const std::string won = " GameEnd_Success [GameClear fade] cat4 Cleanup CleanupAfter Won cat9";
    const std::string lost = " GameEnd_Failed [GameOver close] cat5 Cleanup CleanupAfter Lost cat8";
    // There are three lives, and the patterns are 0 then 1, and 2 alone. In the first case {0, 1}
    // is right and {0}, {1} and {1} are wrong for the second pattern, which costs all three lives.
    // The first miss tells "Failed Failed" and a miss right after it "FailedTwice Failed". Success
    // works likewise, and a miss in between starts it afresh. Surplus presses after a complete
    // right answer do no harm.
    const struct {
        const char* name;
        std::vector<std::vector<int>> answers;
        std::string told;
    } cases[] = {
        {"all lives lost", {{0, 1}, {0}, {1}, {1}}, right + " cat1" + wrong + wrongAgain + wrongAgain + lost},
        {"flawless", {{0, 1}, {2}}, right + " cat1" + rightAgain + flawless},
        {"one miss", {{0, 1}, {1}, {2}}, right + " cat1" + wrong + right + won},
        {"half an answer in time", {{0}, {0, 1}, {2}}, late + right + " cat1" + rightAgain + won},
        {"too many presses", {{0, 1, 2, 2}, {2, 0}}, right + " cat1" + rightAgain + flawless},
        {"the wrong order", {{1, 0}, {0, 1}, {2}}, wrong + right + " cat1" + rightAgain + won},
    };
    PatternRig rig({{.id = 1}});
    for (const auto& [name, answers, told] : cases) {
        SCOPED_TRACE(name);
        rig.Begin(1);
        for (const std::vector<int>& answer : answers) {
            // The parts are counted here because Answer() comes back only when the phase has
            // passed.
            rig.RunTo(Phase::Answer);
            EXPECT_EQ(CountShown(*rig.npc), 4) << "three buttons and the panel";
            rig.Answer(answer);
        }
        rig.Finish();
        EXPECT_EQ(rig.Told(), start + told);
        EXPECT_EQ(CountShown(*rig.npc), 0);
        // A win stays on record, so the lost game has to be the first case. After any won game
        // this would be true even for a loss.
        EXPECT_EQ(IsRemembered(1), !told.ends_with(lost));
        EXPECT_EQ(ClearedCount(), told.ends_with(lost) ? 0 : 1);
    }
}

TEST(PatternGame, JudgesAtTheLastReleaseOrWhenTimeIsUpAndTakesNoPressWhileThePatternIsShown) {
    PatternRig rig({{.id = 1}});
    rig.Begin(1);
    rig.RunTo(Phase::Question);
    rig.npc->PreTalk();  // a second request changes nothing
    // This press falls into the showing of the pattern and its release into the answering. Neither
    // may count, or the answer would begin with 2 and be wrong.
    rig.Press(2);
    rig.RunTo(Phase::Answer);
    rig.Release(2);
    rig.Press(0);
    rig.Release(0);
    rig.Press(1);
    // Both right buttons have been pressed by now, but the last is still held, so nothing is
    // judged during these frames.
    rig.Frames(10);
    EXPECT_TRUE(rig.IsIn(Phase::Answer));
    rig.Release(1);
    rig.Frames(1);
    EXPECT_TRUE(rig.IsIn(Phase::Result_Success));

    rig.RunTo(Phase::Answer);
    rig.Press(2);  // and the hand stays there until the time is up
    // The time to answer is 1 second. The right button is still down when it ends, and the answer
    // counts as right. Two phases are accepted because the result lasts so briefly that the next
    // phase may have begun.
    rig.Wait(1.1);
    EXPECT_TRUE(rig.IsIn(Phase::Result_Success) || rig.IsIn(Phase::Result_Complete));
}

TEST(PatternGame, EachLampOfThePatternIsSeenToFlashBeforeThePlayerMayAnswer) {
    PatternRig rig({{.id = 1}});
    rig.Begin(1);
    rig.RunTo(Phase::Question);
    // Counts, for each lamp of the first pattern, the frames in which its glow is bright. With the
    // rig's very short times a flash could fall between two frames and never be seen, so at least
    // three are asked for.
    int brightPictures[] = {0, 0};
    while (rig.IsIn(Phase::Question)) {
        for (const int lamp : {0, 1}) {
            const auto face = rig.npc->Buttons[lamp]->ButtonSurfaceRender->OwnMaterial();
            brightPictures[lamp] += face->GetColor("_EmissionColor").r > 0.85f;
        }
        rig.Frames(1);
    }
    EXPECT_GE(brightPictures[0], 3);
    EXPECT_GE(brightPictures[1], 3);
}

TEST(PatternGame, WaitsBehindTheSystemMenuAndEndsWithAReturnToTheTitle) {
    PatternRig rig({{.id = 1}});
    rig.Begin(1);
    rig.RunTo(Phase::Answer);
    // Two seconds are more than the 1 second allowed for the answer, so the phase can last only if
    // the menu stops that clock.
    rig.Play("key: M\nfinds: ToTitle\nwait: 2");
    EXPECT_TRUE(rig.IsIn(Phase::Answer));
    EXPECT_FALSE(rig.Told().contains("TimeUp"));
    rig.Play("key: M\nnot finds: ToTitle");
    // Once the menu is closed the clock goes on, and the missing answer becomes a miss.
    rig.RunTo(Phase::Result_Miss);

    rig.RunTo(Phase::Question);
    rig.Play("key: M\nclick: ToTitle\nclick: Yes\ntitle:");
    // The scene is gone, and the reference to the NPC has become empty with it. The manager's
    // flags must be cleared all the same, or no further game could be told from this one.
    EXPECT_FALSE(rig.npc);
    EXPECT_FALSE(SubQuestManager::Instance()->IsSubQuestPlaying());
    EXPECT_FALSE(SubQuestManager::Instance()->IsNPCTalking());
}

// The pattern gives 0 both as its answer time and as the delay of its lamp. Taken literally, the
// question would be over well before 0.9 seconds and the answer would time out at once. Instead
// the answer is still open 10.8 seconds after the question began, and runs out later.
TEST(PatternGame, TimesOfZeroAreReplacedWhenThePatternsLoad) {
    PatternRig rig({{.patterns = "Timeless"}});
    rig.Begin(1);
    rig.RunTo(Phase::Question);
    rig.Wait(0.9);
    EXPECT_TRUE(rig.IsIn(Phase::Question));
    rig.Wait(9.9);
    EXPECT_TRUE(rig.IsIn(Phase::Answer));
    rig.RunTo(Phase::Result_Miss);
}

TEST(PatternGame, FansTheButtonsOutOfARingAroundThePlayer) {
    PatternRig rig({{.buttons = "SixLamps", .positions = "TwoRows"}});
    // The NPC stands at (0, 0, 2), so from here he is straight to the player's right, and the game
    // must turn that way.
    VelinManager::Objects()->Player()->MoveToPositionRotation({-2, 0, 2}, Host::NoRotation);
    rig.Begin(1);
    const auto at = [&](int index) { return rig.npc->Buttons[index]->Place()->Position(); };
    // Stops when the first button appears, while the buttons are still on their small ring.
    rig.RunUntil([&] { return rig.npc->Buttons[0]->Self()->IsActiveSelf(); });
    for (int other = 1; other < 6; ++other) {
        // Six slots on a circle of 0.15 m lie 0.15, 0.26 or 0.30 m from the first one. The
        // tolerance covers 0.149 to 0.301, so it takes in each of these and refuses two buttons in
        // the same slot.
        EXPECT_NEAR(glm::distance(at(0), at(other)), 0.225, 0.076) << "another slot of a ring of 0.15 m";
    }
    // Compares directions as seen from the head, since the ring and the heart may lie at different
    // depths.
    const auto fromHead = [](const Host::Transform& part) {
        return part.Position() - Velin::TrackingSpace::Head().Position();
    };
    EXPECT_LT(Host::Angle(fromHead(*rig.npc->BackPanel()->DynamicDecoration()->Place()),
                          fromHead(*rig.npc->Processor->Place()->Child("Heart/Glow"))),
              0.1)
        << "The panel's ring is round the glowing heart.";
    rig.RunTo(Phase::Answer);
    const glm::vec3 middle(-2, 1.5f, 2);
    // 1.5 m is the PlayerOffsetZ of the rig's settings, and 0.6 m below is its
    // ButtonPositionBasicDistance.
    EXPECT_LT(glm::distance(rig.npc->Place()->Position(), middle + Host::Axis::Right * 1.5f), 0.03);
    EXPECT_NEAR(glm::distance(at(5), middle), 0.6, 0.02);
    EXPECT_NEAR(Host::SignedAngle(Host::Axis::Right, at(2) - middle, Host::Axis::Up), 24, 2);
    // 104 degrees from straight up is 14 degrees below the horizontal.
    EXPECT_NEAR(Host::Angle(Host::Axis::Up, at(4) - middle), 104, 2);
}

TEST(PatternGame, IsSetUpAlongItsOwnForwardAxisForAPlayerWhoStandsOnTheNpc) {
    PatternRig rig({{.id = 1}});
    // He is about to stand on the very spot of the player, so his colliders are switched off
    // first.
    for (const auto& collider :
         PatternRig::Named("NPC1").Self()->GetAllBelow<Host::Collider>(Host::Inactive::Include)) {
        collider->SetEnabled(false);
    }
    const glm::vec3 feet = VelinManager::Objects()->Player()->Place()->Position();
    PatternRig::Named("NPC1").SetPosition(feet);
    rig.Begin(1);
    rig.RunTo(Phase::Answer);
    // With both on one spot there is no direction from one to the other. The NPC is turned by 180
    // degrees, so his own forward is -Z, and the middle button hangs 0.6 m that way.
    EXPECT_LT(glm::distance(rig.npc->Buttons[1]->Place()->Position(), feet + glm::vec3(0, 1.45f, -0.6f)), 0.03);
}

TEST(PatternGame, TalksBetweenPatternsPlayAtTheirNumbersAndNotAfterTheLast) {
    // With two patterns there is one gap between them, and it has the number 2. The talks numbered
    // 1 and 3 would fail if they were played, so any error shows that one was. Two talks share the
    // number 2 and must play in the order of the list.
    PatternRig rig(
        {{.more = R"("IntervalTalks": [{"Timing": 1, "TalkData": "Stumble"}, {"Timing": 2, "TalkData": "Talk"},
                                                  {"Timing": 3, "TalkData": "Stumble"}, {"Timing": 2, "TalkData": "Talk"}])"}});
    // Both would have the same name in Told(), so they are renamed to show their order.
    const auto& talks = PatternRig::Npc(1)->IntervalSequences;
    talks.at(1).Sequence->SetObjectName("First");
    talks.at(3).Sequence->SetObjectName("Second");
    rig.Win(1);
    EXPECT_TRUE(rig.Told().contains("[Play_Clear] cat1 First Second [Memory_Start]"));
}

TEST(PatternGame, GoesOnAfterTalksThatSomebodyStops) {
    PatternRig rig({{.more = R"("IntervalTalks": [{"Timing": 2, "TalkData": "Talk"}])"}});
    rig.Begin(1);
    rig.Answer({0, 1});
    // The companion's line comes before the talk between the patterns, so they are awaited and
    // stopped in this order. The game must take a stopped talk for a finished one, or it would not
    // reach the next question.
    for (const auto& talk : {rig.npc->RurVoiceSequence, rig.npc->IntervalSequences.at(0).Sequence}) {
        rig.RunUntil([&] { return talk->IsProcessing(); });
        talk->StopPlaying();
    }
    rig.RunTo(Phase::Question);
}

TEST(PatternGame, AWinOutlastsARestartAndDecidesWhatTheNpcOffers) {
    constexpr int Endless = 1, Once = 2, Vanishing = 3;
    PatternRig rig({{.id = Endless},
                    {.id = Once, .more = R"("IsInfinity": false)"},
                    {.id = Vanishing, .more = R"("IsVanish": true, "SkipFish": true, "ArchiveID": 110295)"}});
    for (const int id : {Endless, Once, Vanishing}) {
        rig.Win(id);
    }
    // The last win was against the vanishing NPC, so the rig still refers to him.
    EXPECT_FALSE(rig.npc->Self()->IsActiveInHierarchy());
    VelinManager::States()->InitializeFileState();  // another save file, which has yet to learn of the wins
    // Both saves must be complete before the restart, which reads them back.
    const Host::AnyTask saving =
        Host::WhenAll(VelinManager::States()->SaveGlobalAsync(), VelinManager::States()->SaveFileAsync(0, true));
    rig.RunUntil([&] { return saving.IsDone(); });

    rig.Play("restart: scene Test\nfinds: NPC1\nwait: 2\nnot finds: NPC3/Player");
    // The file was saved without any win, so the three can only have come from the global record.
    EXPECT_EQ(ClearedCount(), 3);
    rig.Play("switch: 110295");
    rig.Begin(Once);
    rig.Finish();
    // An NPC who plays once has nothing but his closing talk to offer after a win, even in a new
    // run.
    EXPECT_EQ(rig.Told(), "Cleared");
    rig.Win(Endless);
    EXPECT_EQ(ClearedCount(), 3);
}

TEST(PatternGame, OnlyNpc500AndAVanishingOneReleaseTheirArchiveCondition) {
    const struct {
        int id;
        const char* more;
        bool hasArchive, isReleased;
    } cases[] = {
        {1, R"("ArchiveID": 110295)", true, false},
        {1, R"("ArchiveID": 110295, "IsVanish": true)", true, true},
        {500, R"("ArchiveID": 110295)", false, false},
    };
    for (const auto& [id, more, hasArchive, isReleased] : cases) {
        SCOPED_TRACE(more);
        PatternRig rig({{.id = id, .more = more}});
        if (!hasArchive) {
            // The third case plays without the archive manager. The round must still reach its
            // end, and the switch stays off.
            Host::DestroyNow(Archive::Domain::Service::BaseArchiveDtoManager::Instance());
        }
        rig.Begin(id);
        rig.Answer({0, 1});
        rig.Answer({2});
        // "cat9" is the last word of a won round, so the wait that follows begins when the talk is
        // over.
        rig.RunUntil([&] { return rig.Told().contains("cat9"); });
        rig.Wait(5);
        rig.Finish();
        EXPECT_EQ(VelinManager::States()->GetFileSwitch(110295), isReleased);
    }
}

TEST(PatternGame, AnNpcWhoGoesAtAnyMomentLeavesNothingBehind) {
    using enum Phase;
    const struct {
        std::vector<std::vector<int>> answers;
        std::optional<Phase> phase;  // none for the talks before and after the game
    } cases[] = {
        {{}, std::nullopt},
        {{}, PreStart},
        {{}, QuestionReady},
        {{}, Question},
        {{}, Answer},
        {{{0, 1}}, Result_Success},
        {{{1, 1}}, Result_Miss},
        {{{0, 1}, {2}}, Result_Complete},
        {{{1, 1}, {1, 1}, {1, 1}}, Result_Failed},
        {{{1, 1}, {1, 1}, {1, 1}}, std::nullopt},
    };
    std::vector<Row> rows;
    // Makes 21 rows with the IDs 0 to 20: two NPCs for each of the ten cases, and number 0 as a
    // bystander.
    while (rows.size() <= 2 * std::size(cases)) {
        rows.push_back({.id = static_cast<int>(rows.size())});
    }
    PatternRig rig(rows);
    const auto material = Host::Assets::BuiltIn<Host::Material>("PatternGame/Hancho");
    const Host::Color authored = material->GetColor("_BaseColor");
    for (int id = 1; id <= 2 * std::ssize(cases); ++id) {
        SCOPED_TRACE(id);
        // The IDs 1 and 2 give case 0, and 19 and 20 give case 9. The odd one is destroyed in
        // mid-game, the even one is switched off first.
        const auto& [answers, phase] = cases[(id - 1) / 2];
        const bool isSwitchedOff = id % 2 == 0;
        rig.Begin(id);
        for (const std::vector<int>& answer : answers) {
            rig.Answer(answer);
        }
        rig.RunUntil([&] {
            // Without a phase, this waits for a moment when the round counts as playing but has no
            // game object. With no answers that is the talk before the game, and after three
            // misses the talk that follows it.
            return phase ? rig.IsIn(*phase) : !rig.npc->Game() && SubQuestManager::Instance()->IsSubQuestPlaying();
        });
        rig.Frames(1);
        if (phase == Answer && !isSwitchedOff) {
            Host::DestroyNow(PatternRig::Npc(0));
            EXPECT_TRUE(SubQuestManager::Instance()->IsSubQuestPlaying()) << "The flag is not a bystander's to clear.";
        }
        // The game recolours a material that all the NPCs share, so each way of leaving has to put
        // the authored colour back.
        EXPECT_TRUE(!phase || material->GetColor("_BaseColor") != authored);
        const Host::Ref npc = rig.npc->Processor->Self();
        if (isSwitchedOff) {
            npc->SetActive(false);
            // Switching him off must end the round by itself, before he is destroyed.
            rig.Finish();
        }
        Host::DestroyNow(npc);
        rig.Finish();
        rig.Wait(0.5);
        EXPECT_EQ(material->GetColor("_BaseColor"), authored);
        // Even the case that stops at Result_Complete adds no win.
        EXPECT_EQ(ClearedCount(), 0);
    }
}

TEST(PatternGame, AnNpcCanBeDestroyedInsideHisOwnHook) {
    PatternRig rig({{.id = 1}});
    rig.Begin(1);
    const auto root = Host::Ref(rig.npc->Processor->Self());
    // The reference is captured by value. The subscription is kept in a variable so that it lasts
    // until the hook is called.
    const auto listening = rig.npc->Sound()->Game.OnSuccess.Add([root] { Host::DestroyNow(root); });
    rig.RunTo(Phase::Answer);
    // Answer() is not used here, because it asks the NPC for his phase afterwards, and by then he
    // is gone.
    for (const int button : {0, 1}) {
        rig.Press(button);
        rig.Release(button);
    }
    rig.Finish();
    EXPECT_FALSE(root);
}

TEST(PatternGame, BadDataOrAFailingTalkEndsTheRoundWithOneError) {
    // The first seven rows have data that cannot be played, and the last three a talk that fails
    // before, during or after the game. The answers bring a round as far as its failing talk.
    const struct {
        Row row;
        std::string error;
        std::vector<std::vector<int>> answers{};
    } cases[] = {
        {{.id = 1, .patterns = "two"}, "ID 1 cannot play. The PatternData that he names is not in the bank."},
        {{.id = 2, .buttons = "Seven"}, "ID 2 cannot play. 7 buttons take part, but at most 6 can."},
        {{.id = 3, .buttons = "SixLamps"}, "ID 3 cannot play. 6 buttons take part, but only 3 have a position."},
        {{.id = 4}, "ID 4 cannot play. 3 buttons take part, but he has only 2."},
        {{.id = 5, .patterns = "AllSix"}, "ID 5 cannot play. Pattern 1 has the ButtonIndex 4, which takes no part."},
        {{.id = 6, .patterns = "None"}, "ID 6 cannot play. There are no patterns."},
        {{.id = 7, .patterns = "Gap"}, "ID 7 cannot play. Pattern 2 is empty."},
        {{.id = 8, .before = "Stumble"}, "Stumbled"},
        {{.id = 9, .more = R"("IntervalTalks": [{"Timing": 2, "TalkData": "Stumble"}])"}, "Stumbled", {{0, 1}}},
        {{.id = 10, .won = "Stumble"}, "Stumbled", {{0, 1}, {2}}},
    };
    std::vector<Row> rows;
    for (const auto& each : cases) {
        rows.push_back(each.row);
    }
    PatternRig rig(rows);
    // His data is in order, but he is left with two buttons where three take part.
    PatternRig::Npc(4)->Buttons.resize(2);
    for (const auto& [row, error, answers] : cases) {
        SCOPED_TRACE(row.id);
        rig.Begin(row.id);
        for (const std::vector<int>& answer : answers) {
            rig.Answer(answer);
        }
        rig.Finish();
        // Takes the errors out, so that the next round is judged by its own alone.
        const std::string errors = std::exchange(rig.errors, "");
        EXPECT_TRUE(errors.contains(error) && std::ranges::count(errors, '\n') == 1) << errors;
        // The rounds without answers must fail before the game starts.
        EXPECT_EQ(rig.Told().contains("GameStart"), !answers.empty());
        EXPECT_EQ(rig.npc->GameState(), BaseSubQuestGame::State::None);
        EXPECT_EQ(CountShown(*rig.npc), 0);
        // A win is on record before the talk that follows it, so only the NPC whose winning talk
        // fails is remembered.
        EXPECT_EQ(IsRemembered(row.id), row.won == "Stumble");
    }
}

}  // namespace
}  // namespace Fennic::Solvane::SubQuest
