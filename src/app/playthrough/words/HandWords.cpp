// The two hands of a player in a headset.
#include "app/playthrough/Visitor.h"
#include "app/playthrough/Words.h"

namespace Fennic::Solvane {
namespace {

Host::Hand Hands(Arguments name) {
    if (name != "left" && name != "right" && name != "both") {
        throw Host::FormatException("The hands are \"left\", \"right\" and \"both\".");
    }
    return name == "left" ? Host::Hand::Left : name == "right" ? Host::Hand::Right : Host::Hand::Both;
}

Host::Task<> ReachAsync(std::string arguments) {
    const auto [hands, name] = SplitFirst(arguments);
    const Host::Hand which = Hands(hands);
    co_await Visitor::ReachAsync(which, co_await PositionOfAsync(name));
}

Host::Task<> MoveAsync(Arguments arguments) {
    const auto [hands, right, up, ahead] = ReadArguments<std::string, float, float, float>(arguments);
    return Visitor::MoveHandsAsync(Hands(hands), {right, up, ahead});
}

Host::Task<> TriggerAsync(std::string hands) {
    co_await Visitor::SetTriggerAsync(Hands(hands), true);
    co_await Visitor::SetTriggerAsync(Hands(hands), false);
}

Host::Task<> HoldDecideAsync(Arguments arguments) {
    const auto [seconds] = ReadArguments<float>(arguments);
    Visitor::ControllerOf(Host::Hand::Right).Press(Host::HandControl::PrimaryButton);
    return Visitor::WaitAsync(seconds);
}

Host::Task<> ReleaseDecideAsync(Arguments) {
    Visitor::ControllerOf(Host::Hand::Right).Release(Host::HandControl::PrimaryButton);
    return {};
}

Host::Task<> ButtonBAsync() {
    Visitor::ControllerOf(Host::Hand::Right).Press(Host::HandControl::SecondaryButton);
    co_await Visitor::WaitAsync(0.1f);
    Visitor::ControllerOf(Host::Hand::Right).Release(Host::HandControl::SecondaryButton);
}

}  // namespace

void AddHandWords(Words& words) {
    words.AddDeed("reach", ReachAsync);
    words.AddDeed("move", MoveAsync);
    words.AddDeed("grip", [](Arguments hands) { return Visitor::SetGripAsync(Hands(hands), true); });
    words.AddDeed("trigger", TriggerAsync);
    words.AddDeed("hold trigger", [](Arguments hands) { return Visitor::SetTriggerAsync(Hands(hands), true); });
    words.AddDeed("release trigger", [](Arguments hands) { return Visitor::SetTriggerAsync(Hands(hands), false); });
    words.AddDeed("hold decide", HoldDecideAsync);
    words.AddDeed("release decide", ReleaseDecideAsync);
    words.AddDeed("button B", [](Arguments) { return ButtonBAsync(); });
    words.AddDeed("let go", [](Arguments hands) { return Visitor::SetGripAsync(Hands(hands), false); });
}

}  // namespace Fennic::Solvane
