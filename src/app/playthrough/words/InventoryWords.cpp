// The button that opens and closes the info menu, with either device, and the papers in its archive.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"
#include "game/inventory/archive/window/ArchiveElement.h"
#include "game/inventory/archive/window/ArchiveWindow.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane {
namespace {

Host::Task<> PressInfoMenuButtonAsync() {
    constexpr double Reaction = 0.1;  // seconds
    const auto menu = Host::SceneObject::FindFirst<UI::InfoMenu::MainMenuController>();
    if (!co_await ComesTrueAsync([&] { return !menu || !menu->IsSwitching(); })) {
        throw Host::TimeoutException("The info menu still opens a window.");
    }
    co_await SimulatedPlayer::WaitAsync(Reaction);
    if (!Host::SimulatedHeadset::Current()) {
        co_await SimulatedPlayer::SetKeyAsync("i", true);
        co_return co_await SimulatedPlayer::SetKeyAsync("i", false);
    }
    co_await SimulatedPlayer::PressControlAsync(Host::Hand::Left, Host::HandControl::SecondaryButton);
}

using Archive::Presentation::UIView::Infra::ArchiveElement;
using Archive::Presentation::UIView::Infra::ArchiveWindow;

/// Returns the place of the paper, on whichever page it is.
Host::Ref<ArchiveElement> FindPaper(int index) {
    for (const auto& element : Host::SceneObject::FindAll<ArchiveElement>(Host::Inactive::Include)) {
        if (element->GetArchiveDto() && element->GetArchiveDto()->Entity.Index() == index) {
            return element;
        }
    }
    return {};
}

/// Turns the pages to the paper, and pushes it. Where it stands changes with each new paper.
Host::Task<> PushPaperAsync(const Words& words, int index) {
    constexpr double SecondsToTurn = 0.4;
    const auto push = [&words](std::string name) {
        return words.PlayAsync({.word = "push", .arguments = std::move(name)});
    };
    if (!co_await ComesTrueAsync([index] { return static_cast<bool>(FindPaper(index)); })) {
        throw Host::MissingKeyException("The archive has no such paper.");
    }
    const auto paper = FindPaper(index);
    const auto window = Host::SceneObject::FindFirst<ArchiveWindow>();
    while (window->CurrentPageNumber() != paper->PageNumber()) {
        co_await push(window->CurrentPageNumber() < paper->PageNumber() ? "NextPage" : "PreviousPage");
        co_await SimulatedPlayer::WaitAsync(SecondsToTurn);
    }
    co_await push(paper->ObjectName());
}

}  // namespace

void AddInventoryWords(Words& words) {
    words.AddDeed("info menu", [](Arguments) { return PressInfoMenuButtonAsync(); });
    words.AddDeed("paper", [&words](Arguments index) { return PushPaperAsync(words, ReadArgument<int>(index)); });
}

}  // namespace Fennic::Solvane
