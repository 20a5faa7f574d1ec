// Finding a line, and showing one.
#include "Bench.h"
#include "CountAllocations.h"
#include "TestGame.h"
#include "engine/text/tables/DataText.h"

namespace {

using namespace Fennic::Velin;

std::shared_ptr<DataScenarioText> MakeTable(int rows) {
    const auto table = std::make_shared<DataScenarioText>();
    for (int index = 0; index < rows; ++index) {
        table->Params.emplace_back(std::make_shared<ParamTextScenario>())->SetIndex(index);
    }
    table->MakeDictionary();
    return table;
}

/// Looks up a hundred rows that are spread over the whole table.
void FindRows(const DataScenarioText& table) {
    const int rows = static_cast<int>(table.Params.size());
    for (int index = 0; index < rows; index += rows / 100) {
        Bench::Keep(table.GetData(index));
    }
}

}  // namespace

MEASURE(RowAmongTenThousandByOneAmongAHundred, "at most 2") {
    const auto large = MakeTable(10'000);
    const auto small = MakeTable(100);
    return Bench::Ratio([&] { FindRows(*large); }, [&] { FindRows(*small); });
}

MEASURE(AllocationsOfAFrameWithALineBeyondAQuietOne, "aim 0") {
    constexpr int Frames = 500;
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomLines"});
    const auto count = [&] { return AllocationsOf([&] { game.Wait(Frames * TestGame::ExactFrame); }); };
    game.Play("wait: 3");
    const int quiet = count();
    game.Play("click: Play\nsees line: CommandText shows a line, and waits for a click.\nwait: 3");
    return (count() - quiet) / double{Frames};
}
