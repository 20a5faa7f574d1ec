// Building the debug screen's list of switches.
#include "Bench.h"
#include "debug/DebugGame.h"
#include "debug/menu/states/VDSwitchList.h"
#include "engine/core/data/DataVelin.h"
#include "host/frame/FrameBudget.h"
#include "host/frame/Stopwatch.h"
#include "host/objects/Destruction.h"

namespace {

using namespace Fennic::Velin;
using VelinDebug::VDSwitchList;

struct Build {
    double milliseconds = 0;
    double longestStretch = 0;  // milliseconds from one frame to the next
};

void DeclareSwitches(int count) {
    auto& rows = VelinManager::Database()->GlobalSwitches->Params;
    rows.clear();
    for (int index = 0; index < count; ++index) {
        const auto& row = rows.emplace_back(std::make_shared<ParamGameStateBoolData>());
        row->Index = index;
        row->DisplayName = "The player has seen something";
    }
}

/// Copies the panel, and runs frames until it has all its entries. The frames are those of an empty room.
Build BuildList(Fennic::Solvane::DebugGame& game, int switches) {
    DeclareSwitches(switches);
    Host::FrameBudget::SetFactor(1);  // a game lifts the budgets
    const auto prefab = Host::Assets::BuiltIn<Host::SceneObject>("Debug/SwitchList");
    Build build;
    const auto timed = [&](const auto& work) {
        const Host::Stopwatch watch;
        work();
        build.milliseconds += watch.Milliseconds();
        build.longestStretch = std::max(build.longestStretch, watch.Milliseconds());
    };

    Host::Ref<Host::SceneObject> panel;
    timed([&] { panel = Host::Clone(prefab); });
    while (std::ssize(panel->GetAllBelow<VelinDebug::VDSwitchToggleButton>(Host::Inactive::Include)) < switches) {
        timed([&] { game.RunFrame(); });
    }
    Host::DestroyNow(panel);
    return build;
}

/// The quickest of a few builds.
Build BestBuild(Fennic::Solvane::DebugGame& game, int switches) {
    const std::array builds{BuildList(game, switches), BuildList(game, switches), BuildList(game, switches)};
    return std::ranges::min(builds, {}, &Build::milliseconds);
}

MEASURE(SwitchListLongestStretchOfItsBudget, "no aim") {
    Fennic::Solvane::DebugGame game;
    return BestBuild(game, 5000).longestStretch / VDSwitchList::BudgetMilliseconds;
}

MEASURE(SwitchListEntryAmong5000AgainstAmong500, "at most 1.5") {
    Fennic::Solvane::DebugGame game;
    return (BestBuild(game, 5000).milliseconds / 5000) / (BestBuild(game, 500).milliseconds / 500);
}

}  // namespace
