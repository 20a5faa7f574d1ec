// What follows the numbers and switches of a trial: topics, mission line, stage and result board.
#include "engine/core/sequences/SequenceProcessor.h"
#include "game/commands/TrialCommands.h"
#include "game/investigation/trial/TrialRig.h"
#include "game/investigation/trial/hud/TrialGuideHUD.h"
#include "game/investigation/trial/hud/TrialResultProp.h"
#include "host/frame/PlayTime.h"
#include "host/objects/Clone.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"
#include "host/picture/Light.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/streams/Messages.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

// Sets numbers and switches in the state file, or publishes messages, and checks what the trial's
// displays make of them. The stage and the result board are brought in after the state is set, so
// they have to read stored values at their start, while the topics are changed as they stand. The
// rigs get an empty object and no commands, and their sequence is never started. The last test
// goes the other way and checks which numbers the commands write.
constexpr int Rate = 20000, Mental = 20020, Mission = 20040;
constexpr const char* Nothing = R"({"$id": "prop"})";

void Bring(const std::string& address) {
    Host::Clone(Host::Assets::BuiltIn<Host::SceneObject>(address));
}

// The steps build on one another, so their order matters: a topic solved in one step stays solved
// in the later ones.
TEST(TrialTopics, FollowVariableSwitchAndMessage) {
    using Args = TrialTopicArgs;
    // Static, because the steps are plain function pointers, and a lambda that captures something
    // could not become one.
    static const auto Send = [](const Args& message) { Host::GlobalMessages<Args>().Publish(message); };
    static const auto Set = [](int mission) { TrialRig::States().SetFileVariable(Mission, mission); };
    // The mission line follows the variable and the activating message, but solving a topic leaves
    // it alone. Mission 7 has no topic, so no board is current and the line stays, whereas -1
    // clears it.
    const struct {
        void (*change)();
        const char* boards;  // '.' for an open topic and 's' for a solved one; 'O' and 'S' when it is the current one
        const char* mission;
    } steps[] = {{[] {}, "...", ""},
                 {[] { Set(1); }, ".O.", "Lay down the card that shows why"},
                 {[] { Send(Args::CreateActivate(2)); }, "..O", "Lay down the card that shows where"},
                 {[] { TrialRig::States().SetFileSwitch(120310, true); }, "S..", "Lay down the card that shows where"},
                 {[] { Send(Args::CreateComplete(1, "lamp_solved")); }, "sS.", "Lay down the card that shows where"},
                 {[] { Set(7); }, "ss.", "Lay down the card that shows where"},
                 {[] { Set(-1); }, "ss.", ""}};
    TrialRig rig(Nothing, "");
    rig.Play("restart: scene TrialHearingOffice\nreads: Why take a light?");
    for (const auto& [change, boards, mission] : steps) {
        change();
        rig.Frames(2);
        std::string shown;
        for (const char* name : {"Topic0", "Topic1", "Topic2"}) {
            const auto board = rig.The<TrialGuideHUD>(name);
            const bool isActive = board->GetState() == TrialGuideHUD::State::Active;
            // The flag picks the character: a solved topic gives s at index 0 and S at index 1,
            // when it is the current one.
            shown += board->IsCompleted() ? "sS"[isActive] : ".O"[isActive];
            EXPECT_TRUE(!isActive ||
                        glm::distance(board->Place()->Position(), rig.Named("Topics").Position()) < 0.001f);
        }
        EXPECT_EQ(shown, boards);
        const std::string& line = rig.The<Host::TextVisual>("Mission")->Text();
        // An empty prefix would match any line, so the cleared line is checked on its own.
        EXPECT_TRUE(*mission ? line.starts_with(mission) : line.empty()) << boards << ": " << line;
    }
    rig.Play("reads: The great lamp was broken");

    // A message for a topic without a board is an error, while a mission variable without one
    // passed silently above.
    Send(Args::CreateComplete(3, "lamp_solved"));
    rig.ExpectError("The topic 3 has no board.");
}

TEST(TrialStage, ShowsAStoredMoodAndLeadsItsLightsThroughThoseBetween) {
    TrialRig rig(Nothing, "");
    // Set before the stage exists, so the mood must come from the stored value and not from a
    // change. It lies below -2, the lowest mood a relative change can reach, and is shown as that
    // one.
    rig.States().SetFileVariable(Mental, -7);
    Bring("Hearing/Stage");  // whose dispatcher starts before the controllers do
    rig.Wait(6);
    const auto face = rig.The<Host::SkinVisual>("LeftFace");
    const auto light = rig.The<Host::Light>("LeftLight");
    EXPECT_NEAR(rig.The<Host::MeshVisual>("Hall")->SharedMaterial()->MainColor().r, 0x6A / 255.0, 0.001);
    EXPECT_NEAR(face->SharedMaterial()->GetColor("_SecondRimColor").g, 0x50 / 255.0, 0.001);
    EXPECT_NEAR(face->ShapeWeight(4), 90, 1);
    EXPECT_LT(glm::distance(face->Place()->Position(), rig.Named("LeftNear").Position()), 0.7);
    EXPECT_NEAR(rig.The<Host::SkinVisual>("Wall")->ShapeWeight(0), 95, 15);

    rig.States().SetFileVariable(Mental, 2);
    rig.Wait(0.5);
    // From -2 to 2 the lights pass through -1, 0 and 1 in about a second, so mood 0 falls at half
    // a second. A direct blend between the two ends would not have to meet its colour.
    EXPECT_NEAR(light->GetColor().b, 0xE0 / 255.0, 0.02) << "half way it has the colour of mood 0";
    rig.Wait(0.6);
    EXPECT_NEAR(light->GetColor().b, 0x80 / 255.0, 0.001);

    // Play time stands still as long as this object lives, so it has to stay in scope until the
    // last check.
    const Host::Subscription pause = Host::HoldPlayTime();
    const auto look = [&] {
        return std::pair(face->Place()->Position(), rig.The<Host::SkinVisual>("Wall")->ShapeWeight(0));
    };
    const auto before = look();
    rig.Wait(0.5);
    // Compared exactly: face and wall keep moving in normal play, and even a tiny step during the
    // pause would show.
    EXPECT_TRUE(look() == before) << "in a pause";
}

TEST(TrialResult, ShowsItsMarksAndCountsUpAtItsMarker) {
    // Takes the last entry from one list of marks, so row 2 is incomplete. It must be reported
    // without keeping rows 0 and 1 from showing theirs.
    TrialRig rig(Nothing, "", {{"chapters/hearing/hud/result.json", R"(, "#ng2"])", "]"}});
    rig.States().SetFileSwitch(120316, true);
    Bring("Hearing/Result");
    rig.ExpectError("The result row 2 has no marks.");
    const auto isShown = [&](const char* mark) { return rig.The<Host::PanelImage>(mark)->IsEnabled(); };
    EXPECT_TRUE(!isShown("Ok0") && isShown("Ng0") && isShown("Ok1") && !isShown("Ng1"));

    // The rate counts in thousandths, so 735 reads as 73.5, and 4000 is held at 100.0.
    for (const auto& [rate, text] : {std::pair{735, "73.5"}, std::pair{4000, "100.0"}}) {
        const std::string before = rig.The<Host::TextVisual>("Percentage")->Text();
        rig.States().SetFileVariable(Rate, rate);
        rig.The<Host::TimelinePlayer>("Result")->Play();
        rig.Wait(0.4);
        // The marker has not been reached after 0.4 seconds, so the old text still stands. In the
        // second round that is 73.5.
        EXPECT_EQ(rig.The<Host::TextVisual>("Percentage")->Text(), before);
        rig.Play(fmt::format("reads: {}\nwait: 1", text));
    }
    EXPECT_EQ(rig.The<Host::PanelImage>("Shine")->FillAmount(), 1);
}

TEST(TrialCommands, KeepRateAndRelativeMoodWithinTheirLimits) {
    constexpr int Most = std::numeric_limits<int>::max();
    // Each step starts from the numbers the last one left. Adding the largest int must stop at
    // 1000 and 2 instead of overflowing, and 1000 - 1030 stops at 0. An absolute mood is stored as
    // given, even 5, and the next relative change brings 5 - 9 = -4 up to -2.
    const struct {
        int rateChange;
        MentalType type;
        int mentalChange, rate, mental;
    } steps[] = {{990, MentalType::Relative, 1, 990, 1},
                 {Most, MentalType::Relative, Most, 1000, 2},
                 {-1030, MentalType::Absolute, 5, 0, 5},
                 {10, MentalType::Relative, -9, 10, -2}};
    TrialRig rig(Nothing, "");
    const auto processor = std::make_shared<SequenceProcessor>();
    const auto numbers = [&] {
        return std::pair(rig.States().GetFileVariable(Rate), rig.States().GetFileVariable(Mental));
    };
    for (const auto& [rateChange, type, mentalChange, rate, mental] : steps) {
        CommandChangeTrialParameter change;
        change.RetryRateChangeAmount = rateChange;
        change.MentalType = type;
        change.MentalChangeAmount = mentalChange;
        change.PlayAsync(*processor, {}).Result();
        EXPECT_EQ(numbers(), std::pair(rate, mental));
    }
    // With its default fields the command finds no row, and must then leave both numbers as they
    // were.
    CommandUpdateTrialParamInReplay().PlayAsync(*processor, {}).Result();
    EXPECT_EQ(numbers(), std::pair(10, -2)) << "there is no such row";
}

}  // namespace
}  // namespace Fennic::Velin::Props::Inspection
