// The button that opens and closes the info menu, with either device.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"

namespace Fennic::Solvane {
namespace {

Host::Task<> PressInfoMenuButtonAsync() {
    constexpr double PressSeconds = 0.1;
    if (!Host::SimulatedHeadset::Current()) {
        co_await SimulatedPlayer::SetKeyAsync("i", true);
        co_return co_await SimulatedPlayer::SetKeyAsync("i", false);
    }
    SimulatedPlayer::ControllerOf(Host::Hand::Left).Press(Host::HandControl::SecondaryButton);
    co_await SimulatedPlayer::WaitAsync(PressSeconds);
    SimulatedPlayer::ControllerOf(Host::Hand::Left).Release(Host::HandControl::SecondaryButton);
    co_await SimulatedPlayer::WaitAsync(PressSeconds);
}

}  // namespace

void AddInventoryWords(Words& words) {
    words.AddDeed("info menu", [](Arguments) { return PressInfoMenuButtonAsync(); });
}

}  // namespace Fennic::Solvane
