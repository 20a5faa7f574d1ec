/*
 * Decides whether a set of settings can be played, and repairs numbers that have a plain
 * substitute. The `OnLoaded` hooks overwrite such numbers inside the asset itself, so every NPC
 * that shares it sees the repaired value. `FindFault` looks for what has no substitute and returns
 * the first fault it meets. `SubQuest001Game` indexes its lists on the strength of these checks.
 */
#include "game/minigames/pattern/SubQuest001Data.h"

#include "game/minigames/pattern/SubQuest001Game.h"

#include <fmt/format.h>

namespace Fennic::Solvane::SubQuest {
namespace {

using Fault = std::optional<std::string>;

Fault FindMissingSetting(const SubQuest001Data& data) {
    const char* const missing = !data.CommonData       ? "CommonData"
                                : !data.DifficultyData ? "DifficultyData"
                                : !data.ButtonData     ? "ButtonData"
                                : !data.PositionData   ? "PositionData"
                                : !data.PatternData    ? "PatternData"
                                                       : nullptr;
    return missing ? Fault(fmt::format("The {} that he names is not in the bank.", missing)) : std::nullopt;
}

Fault FindPatternFault(const SubQuest001PatternData& data, std::ptrdiff_t takingPart) {
    if (data.Patterns.empty()) {
        return "There are no patterns.";
    }
    for (int number = 1; const auto& pattern : data.Patterns) {
        if (pattern.Patterns.empty()) {
            return fmt::format("Pattern {} is empty.", number);
        }
        for (const auto& command : pattern.Patterns) {
            // The limit is the number of buttons that take part, not the number the NPC has. With
            // 3 taking part, 0 to 2 pass and 3 is a fault even if he has 6.
            if (command.ButtonIndex < 0 || command.ButtonIndex >= takingPart) {
                return fmt::format("Pattern {} has the ButtonIndex {}, which takes no part.", number,
                                   command.ButtonIndex);
            }
        }
        ++number;
    }
    return {};
}

}  // namespace

void SubQuest001ButtonData::OnLoaded() {
    for (ButtonType& button : EnableButtons) {
        button.ButtonColor.a = 1;
    }
}

void SubQuest001PatternData::OnLoaded() {
    for (Pattern& pattern : Patterns) {
        // A time of 0 would run out in the first frame of the answer.
        if (pattern.AnswerTime <= 0) {
            pattern.AnswerTime = 10;
        }
        for (Pattern::ButtonCommand& command : pattern.Patterns) {
            if (command.DelaySeconds <= 0) {
                command.DelaySeconds = 1;
            }
        }
    }
}

Fault SubQuest001Data::FindFault(int buttonCount) const {
    // This comes first because the checks below dereference `ButtonData`, `PositionData` and
    // `PatternData`.
    if (Fault fault = FindMissingSetting(*this)) {
        return fault;
    }
    const std::ptrdiff_t takingPart = std::ssize(ButtonData->EnableButtons);
    // `PlaceButtons` reads one entry per button from an array of `MostButtons` places without a
    // bounds check.
    if (takingPart > MostButtons) {
        return fmt::format("{} buttons take part, but at most {} can.", takingPart, MostButtons);
    }
    if (takingPart > buttonCount) {
        return fmt::format("{} buttons take part, but he has only {}.", takingPart, buttonCount);
    }
    // Spare positions are ignored: 4 buttons with 6 positions pass.
    if (const std::ptrdiff_t positions = std::ssize(PositionData->Buttons); takingPart > positions) {
        return fmt::format("{} buttons take part, but only {} have a position.", takingPart, positions);
    }
    return FindPatternFault(*PatternData, takingPart);
}

std::shared_ptr<BaseSubQuestGame> SubQuest001Data::CreateGameInstance() const {
    return std::make_shared<SubQuest001Game>();
}

}  // namespace Fennic::Solvane::SubQuest
