// The button that opens and closes the info menu, with either device.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"

namespace Fennic::Solvane {
namespace {

Host::Task<> PressInfoMenuButtonAsync() {
    if (!Host::SimulatedHeadset::Current()) {
        co_await SimulatedPlayer::SetKeyAsync("i", true);
        co_return co_await SimulatedPlayer::SetKeyAsync("i", false);
    }
    co_await SimulatedPlayer::PressControlAsync(Host::Hand::Left, Host::HandControl::SecondaryButton);
}

}  // namespace

void AddInventoryWords(Words& words) {
    words.AddDeed("info menu", [](Arguments) { return PressInfoMenuButtonAsync(); });
}

}  // namespace Fennic::Solvane
