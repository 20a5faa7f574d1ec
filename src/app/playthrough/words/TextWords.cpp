// Reading the lines of the story.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/text/windows/TextMessageController.h"
#include "engine/text/windows/UITextWindow.h"
#include "host/base/FindFiles.h"
#include "host/base/ReadText.h"
#include "host/objects/SceneObject.h"
#include "host/services/Application.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace Fennic::Solvane {
namespace {

/// The texts of the windows that have arrived, are not on their way out, and are not hidden with the subtitles.
Truths StandingLines() {
    Truths lines;
    for (const auto& window : Host::SceneObject::FindAll<Velin::UITextWindow>()) {
        if (window->IsActivePoolable() && !window->IsInAppear() && !window->IsDisappearing() &&
            window->IsSubtitleVisible()) {
            lines.insert(window->TextBody());
        }
    }
    return lines;
}

/// Whether a line stands anywhere in the content.
bool IsWritten(Arguments line) {
    // Dumping the line as JSON adds the quotes and escapes it has in a file: He said "no" is
    // sought as "He said \"no\"". Because the outer quotes belong to the search, a mere part of a
    // longer line does not count.
    const std::string written = nlohmann::json(line).dump();
    return std::ranges::any_of(Host::FindFiles(Host::Application::ContentFolder(), "*.json"),
                               [&](const auto& file) { return Host::ReadText(file).contains(written); });
}

// Succeeds as soon as the line no longer stands. A window that has begun to disappear is already
// left out by `StandingLines`, so the end of its fading is not waited for.
Host::Task<> ClickAwayAsync(std::string text) {
    constexpr int MostClicks = 2;  // the first one may only complete the text
    constexpr double SecondsAfterClick = 0.1;
    co_await ExpectAsync(StandingLines, text);
    for (int click = 0; click < MostClicks; ++click) {
        co_await SimulatedPlayer::ClickAsync();
        co_await SimulatedPlayer::WaitAsync(SecondsAfterClick);
        // Checked after each click, since a second click after the line has gone would fall on
        // whatever comes next.
        if (!StandingLines().contains(text)) {
            co_return;
        }
    }
    // Two failures look alike from outside: a line that waits for input but did not go, and one
    // that takes none. Whether the controller waits for input tells them apart.
    throw Host::InvalidOperationException(Velin::VelinManager::TextMessage()->WaitingForInput()
                                              ? "The line is still there after two clicks."
                                              : "The line takes no clicks. It passes by itself, as those of parallel "
                                                "sequences do: \"sees line\" waits for it.");
}

// Names one line even if several stand, namely the first in the order of the set, and gives an
// empty text if there is none.
std::string RemarkOnLines() {
    const Truths lines = StandingLines();
    return lines.empty() ? "" : fmt::format("The line \"{}\" is shown.", *lines.begin());
}

}  // namespace

void AddTextWords(Words& words) {
    words.AddDeed("line", ClickAwayAsync);
    // The finding leaves its argument unused and returns every standing line. `IsWritten`, under
    // the same name, looks in the content instead, so it can tell a misspelt line from one that is
    // just not shown.
    words.AddFinding("sees line", [](Arguments) { return StandingLines(); });
    words.AddKnown("sees line", IsWritten);
    words.AddRemark(RemarkOnLines);
}

}  // namespace Fennic::Solvane
