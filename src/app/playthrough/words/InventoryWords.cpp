// The buttons that open and close the info menu and the inventory box, with either device.
#include "app/playthrough/Visitor.h"
#include "app/playthrough/Words.h"

namespace Fennic::Solvane {
namespace {

Host::Task<> PressMenuButtonAsync(Host::Hand hand, char key) {
    constexpr double PressSeconds = 0.1;
    if (!Host::SimulatedHeadset::Current()) {
        co_await Visitor::SetKeyAsync(key, true);
        co_return co_await Visitor::SetKeyAsync(key, false);
    }
    Visitor::ControllerOf(hand).Press(Host::HandControl::SecondaryButton);
    co_await Visitor::WaitAsync(PressSeconds);
    Visitor::ControllerOf(hand).Release(Host::HandControl::SecondaryButton);
    co_await Visitor::WaitAsync(PressSeconds);
}

}  // namespace

void AddInventoryWords(Words& words) {
    words.AddDeed("info menu", [](Arguments) { return PressMenuButtonAsync(Host::Hand::Left, 'i'); });
    words.AddDeed("box", [](Arguments) { return PressMenuButtonAsync(Host::Hand::Right, 'x'); });
}

}  // namespace Fennic::Solvane
