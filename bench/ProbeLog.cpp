#include "Bench.h"
#include "CountAllocations.h"
#include "TestContent.h"
#include "app/program/Program.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "game/investigation/probe_log/popup/ObjSubjectPopup.h"
#include "game/investigation/probe_log/window/ProbeLogWindow.h"
#include "host/base/ReadText.h"
#include "host/objects/SceneObject.h"

#include <chrono>

namespace {

using namespace Fennic::Solvane;
using Host::SceneObject;

constexpr int Obtained = 120340;  // the file switch of all subjects

struct Entry {
    double seconds = 0;
    double clones = 0;
    double quietAllocations = 0;  // in a frame, beyond those with the menu closed
};

/// The case "moon" with 40 subjects: its root, three that take facts, and twelve small ones below each of those.
std::string Subjects() {
    const auto row = [](std::string_view id, std::string_view parent, std::string_view size) {
        return fmt::format(R"({{"Id": "{}", "Parent": "{}", "DisplaySize": "{}", "DiagramId": "moon",
                                "ObtainSaveIndex": {}, "TextId": 120341}})",
                           id, parent, size, Obtained);
    };
    std::string rows = R"({"Id": "lamplighter", "DiagramId": "lamplighter", "DisplaySize": "Medium"}, )";
    rows += row("moon", "", "Large");
    for (const std::string middle : {"window", "lamp", "night"}) {
        rows += ", " + row(middle, "moon", "Medium");
        for (int small = 0; small < 12; ++small) {
            rows += ", " + row(middle + std::to_string(small), middle, "Small");
        }
    }
    return R"({"Data": [)" + rows + "]}";
}

/// The first entry of a game whose pools each hold `reserve` popups.
Entry EnterWith(int reserve) {
    const TestContent content{};
    std::filesystem::copy(ShippedContent(), content.Folder(), std::filesystem::copy_options::recursive);
    content.Write("case/subjects.json", Subjects());
    std::string window = Host::ReadText(content.Folder() + "/probe_log/window.json");
    const std::string_view field = R"("m_reserveCount": )";
    for (auto at = window.find(field); at != std::string::npos; at = window.find(field, at + 1)) {
        window.replace(at + field.size(), 1, std::to_string(reserve));
    }
    content.Write("probe_log/window.json", window);

    Program game({.application = {.userFolder = content.Folder() + "/user", .contentFolder = content.Folder()},
                  .isExact = true});
    game.Open({.scene = "ShowroomFinds"});
    const auto runFrames = [&] {
        for (int frame = 0; frame < 200; ++frame) {
            game.RunFrame();
        }
    };
    const auto popups = [] {
        return std::ssize(SceneObject::FindAll<UI::CorrelationDiagram::ObjSubjectPopup>(Host::Inactive::Include));
    };
    runFrames();
    runFrames();
    const double closed = AllocationsOf(runFrames);
    Fennic::Velin::VelinManager::States()->SetFileSwitch(Obtained, true);

    // Once the map has given way to a small diagram, the next one is entered inside the call.
    const auto log = SceneObject::FindFirst<UI::InfoMenu::ProbeLogWindow>(Host::Inactive::Include);
    log->SetOpenTarget("lamplighter", "lamplighter");
    SceneObject::FindFirst<UI::InfoMenu::MainMenuController>()->Open();
    runFrames();
    log->SetOpenTarget("moon", "moon");
    const auto before = popups();
    const auto begin = std::chrono::steady_clock::now();
    log->OpenAsync(true, {}).Forget();
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;

    runFrames();
    runFrames();
    return {time.count(), static_cast<double>(popups() - before), (AllocationsOf(runFrames) - closed) / 200};
}

MEASURE(DiagramEntryFromReserveAgainstEmptyPools, "below 1") {
    // A game has only one first entry, so the best of three games counts.
    const auto best = [](int reserve) {
        return std::min({EnterWith(reserve).seconds, EnterWith(reserve).seconds, EnterWith(reserve).seconds});
    };
    return best(36) / best(0);
}

MEASURE(DiagramEntryClonesWithReserve, "aim 0") {
    return EnterWith(36).clones;
}

MEASURE(DiagramAllocationsOfAQuietFrame, "aim 0") {
    return EnterWith(36).quietAllocations;
}

}  // namespace
