/*
 * Plays the commands that grant or withdraw diagrams, subjects and their infos, and compares the
 * file switches, the notice and the logged warnings with what is expected. ClueRig supplies three
 * small tables and a displayer that notes notices instead of drawing them. A case sets the
 * switches with Own(), plays one command, and reads them back with Owned(). The later tests cover
 * cancelling, a missing displayer and a hard skip.
 */
#include "game/commands/ClueCommands.h"

#include "engine/commands/CommandRig.h"
#include "game/commands/GameCommandTypes.h"

namespace Fennic::Velin {
namespace {

/// Notes each notice as "type, first key, second key", and shows it for a second.
class NotedDisplayer final : public BaseNotificationDisplayer {
    HOST_TYPE(NotedDisplayer, BaseNotificationDisplayer)
public:
    Host::Task<> DisplayAsync(NotificationType type, Host::TextRef first, Host::TextRef second,
                              NotificationPresentation, Host::CancellationToken token) override {
        EXPECT_EQ(first.table + " " + second.table, "SystemText Ch01_ProbeLog");
        // Notices are joined without a separator, so a second one for the same command makes the
        // text differ from the expected one. The note is taken at once, and only then does the
        // second of showing begin, which the token can cut short.
        notices += fmt::format("{} {} {}", Host::EnumText(type), first.key, second.key);
        return Host::Delay(1, token);
    }

    std::string notices;
};

/// Each row's text id is its switch plus 100. "hen" and "egg" are each other's parent, in a diagram that is missing.
struct ClueRig : CommandRig {
    // The subjects form a chain, leaf to branch to root, in the diagram "case". Only "man" has a
    // second form, with switch 12 and text 112. "stray" belongs to a subject that has no row.
    ClueRig()
        : CommandRig({.assets = {{"Velin/Data/Diagram", R"({"Data": [
              {"Id": "case", "SaveIndex": 10, "TextId": 110, "Type": "Case"},
              {"Id": "man", "SaveIndex": 11, "TextId": 111, "SaveIndex2": 12, "TextId2": 112}]})",
                                  "DataDiagram"},
                                 {"Velin/Data/Subject", R"({"Data": [
              {"Id": "root", "DiagramId": "case", "ObtainSaveIndex": 20, "TextId": 120},
              {"Id": "branch", "Parent": "root", "DiagramId": "case", "ObtainSaveIndex": 21, "TextId": 121},
              {"Id": "leaf", "Parent": "branch", "DiagramId": "case", "ObtainSaveIndex": 22, "TextId": 122},
              {"Id": "face", "DiagramId": "man", "ObtainSaveIndex": 23, "TextId": 123},
              {"Id": "hen", "Parent": "egg", "DiagramId": "farm", "ObtainSaveIndex": 24, "TextId": 124},
              {"Id": "egg", "Parent": "hen", "DiagramId": "farm", "ObtainSaveIndex": 25, "TextId": 125}]})",
                                  "DataSubject"},
                                 {"Velin/Data/SubjectInfo", R"({"Data": [
              {"Id": "vein", "SubjectId": "leaf", "ObtainSaveIndex": 30},
              {"Id": "stray", "SubjectId": "nobody", "ObtainSaveIndex": 31}]})",
                                  "DataSubjectInfo"}},
                      .types = [](Host::TypeRegistry& types) {
                          Solvane::RegisterGameCommandTypes(types);
                          types.Add<NotedDisplayer>();
                      }}) {}

    // Gives the switches in ascending order, so expected lists must be sorted too. The range
    // covers the tables, whose switches run from 10 to 31.
    static std::vector<int> Owned() {
        std::vector<int> owned;
        for (int index = 10; index < 40; ++index) {
            if (VelinManager::States()->GetFileSwitch(index)) {
                owned.push_back(index);
            }
        }
        return owned;
    }

    // Writes the whole range, also the switches that are to be off, so nothing is left from an
    // earlier case.
    static void Own(const std::vector<int>& switches) {
        for (int index = 10; index < 40; ++index) {
            VelinManager::States()->SetFileSwitch(index, std::ranges::count(switches, index) > 0);
        }
    }

    // Members are initialized after the base class, so the rig is already built and the type
    // registered when this object is created.
    Host::Ref<NotedDisplayer> displayer = Host::SceneObject::Create("Visor")->Add<NotedDisplayer>();
};

// `more` is pasted directly behind the last field and so has to begin with a comma, as the
// constants in the first test do.
std::string Diagram(std::string_view id, std::string_view more = "") {
    return Command("CommandSetDiagramItem", fmt::format(R"("DiagramId": "{}"{})", id, more));
}
std::string Subject(std::string_view id, std::string_view more = "") {
    return Command("CommandSetSubjectItem", fmt::format(R"("SubjectId": "{}"{})", id, more));
}
std::string Info(std::string_view diagram, std::string_view subject, std::string_view id, std::string_view more = "") {
    return Command(
        "CommandSetSubjectInfoItem",
        fmt::format(R"("DiagramId": "{}", "SubjectId": "{}", "SubjectInfoId": "{}"{})", diagram, subject, id, more));
}

// A grant also brings what the item hangs on: "leaf" sets 22, its parents 21 and 20, and the
// diagram's 10. If 22 is already set, nothing happens, and missing parents stay missing. A
// withdrawal takes only the item itself, so without "branch" 10, 20 and 22 remain. "hen" and "egg"
// are granted once each, although their parents form a circle.
TEST(ClueCommands, GrantAndWithdrawWithWhatHangsOnThemAndSayWhatChanged) {
    constexpr auto Withdraw = R"(, "ShouldAdd": false)";
    constexpr auto Quietly = R"(, "ShowHUDMessage": false)";
    constexpr auto SecondForm = R"(, "UseExtraIcon": true)";
    constexpr auto AsDiagram = R"(, "Unit": "DiagramSet")";
    // With the unit DiagramSet the notice for "face" carries the text of "man": 111, or 112 if the
    // second form is already owned. An info is granted under the wrong diagram, but without a
    // notice; under the wrong subject it is refused with a warning. Rows may leave out notice and
    // warning, which then are expected to be empty.
    const struct {
        std::vector<int> before;
        std::string command;
        std::vector<int> after;
        std::string notice{}, warning{};
    } cases[] = {{{}, Diagram("case"), {10}, "Diagram ProbeLog_Case_Get 110"},
                 {{10}, Diagram("case"), {10}},
                 {{10, 20}, Diagram("case", Withdraw), {20}, "Diagram ProbeLog_Case_Get 110"},
                 {{}, Diagram("man", SecondForm), {12}, "Diagram ProbeLog_Chr_Get 112"},
                 {{}, Diagram("man", Quietly), {11}},
                 {{}, Subject("leaf"), {10, 20, 21, 22}, "Subject ProbeLog_Subject_Get 122"},
                 {{22}, Subject("leaf"), {22}},
                 {{10, 20, 21, 22}, Subject("branch", Withdraw), {10, 20, 22}, "Subject ProbeLog_Subject_Get 121"},
                 {{}, Subject("face", AsDiagram), {11, 23}, "Subject ProbeLog_Koushin 111"},
                 {{12}, Subject("face", AsDiagram), {11, 12, 23}, "Subject ProbeLog_Koushin 112"},
                 {{}, Subject("root", Quietly), {10, 20}},
                 {{}, Info("case", "leaf", "vein"), {10, 20, 21, 22, 30}, "SubjectInfo ProbeLog_Subject_Koushin 122"},
                 {{30}, Info("case", "leaf", "vein", Withdraw), {}, "SubjectInfo ProbeLog_Subject_Koushin 122"},
                 {{},
                  Info("case", "leaf", "vein", R"(, "Unit": "SubjectSet")"),
                  {10, 20, 21, 22, 30},
                  "SubjectInfo ProbeLog_Koushin 122"},
                 {{}, Info("man", "leaf", "vein"), {10, 20, 21, 22, 30}},

                 // Tables with faults, and ids that they lack.
                 {{}, Subject("hen", AsDiagram), {24, 25}, "Subject ProbeLog_Koushin 124"},
                 {{}, Info("case", "nobody", "stray"), {31}},
                 {{}, Diagram("case", SecondForm), {}, "", R"("case" has no second form)"},
                 {{}, Diagram("farm"), {}, "", R"(no diagram "farm")"},
                 {{}, Subject("twig"), {}, "", R"(no subject "twig")"},
                 {{}, Info("case", "root", "vein"), {}, "", R"(no info "vein")"}};
    ClueRig rig;
    for (const auto& [before, command, after, notice, warning] : cases) {
        SCOPED_TRACE(command);
        rig.Own(before);
        rig.log.clear();
        rig.Finish(rig.Play({command}));
        EXPECT_EQ(rig.Owned(), after);
        // Switch 0 lies outside the range that Owned() reads, so a grant that strayed there would
        // go unseen.
        EXPECT_FALSE(VelinManager::States()->GetFileSwitch(0));
        // Takes the notices and empties them for the next case in one step.
        EXPECT_EQ(std::exchange(rig.displayer->notices, ""), notice);
        // A case that names no warning requires an empty log, not just the absence of a certain
        // message.
        EXPECT_TRUE(warning.empty() ? rig.log.empty() : rig.HasLogged(warning));
    }
}

TEST(ClueCommands, WaitForTheirNoticeButNeedNone) {
    ClueRig rig;
    Host::CancellationSource cancel;
    const auto playing = rig.Play({Subject("root"), Subject("face")}, {}, cancel.Token());
    // The notice for "root" lasts a second, so the cancellation at 0.5 meets it halfway. Its
    // switches were set before the notice began.
    rig.Wait(0.5);
    cancel.Cancel();
    rig.Wait(1);
    EXPECT_TRUE(playing.IsDone());
    EXPECT_EQ(rig.Owned(), (std::vector{10, 20})) << "the first stays granted, and the second never came";

    // Without a displayer the command must still finish and grant 11 and 23, beside the 10 and 20
    // from above.
    Host::DestroyNow(rig.displayer.Get());
    rig.Finish(rig.Play({Subject("face")}));
    EXPECT_EQ(rig.Owned(), (std::vector{10, 11, 20, 23}));
}

TEST(ClueCommands, AHardSkipGrantsSubjectsAndInfosButNoDiagram) {
    ClueRig rig;
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
    // The diagram "farm" has no row, so "egg" brings only its parent. Switch 11 could come only
    // from the diagram command, and its absence shows that this one was skipped.
    rig.Finish(rig.Play({Diagram("man"), Subject("egg"), Info("case", "nobody", "stray")}));
    EXPECT_EQ(rig.Owned(), (std::vector{24, 25, 31}));
}

}  // namespace

}  // namespace Fennic::Velin
