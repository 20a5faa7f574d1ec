// The two hands of a player in a headset.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"

namespace Fennic::Solvane {
namespace {

// Turns words of a script into acts of the player's hands and controllers. Each deed reads its
// arguments, has Hands translate the name of the hand where one is given, and leaves the rest to
// SimulatedPlayer. Several deeds leave a control held down, and the script must play the
// counterpart to free it: "let go" after "grip", "release trigger" after "hold trigger", "release
// decide" after "hold decide".
Host::Hand Hands(Arguments name) {
    if (name != "left" && name != "right" && name != "both") {
        throw Host::FormatException("The hands are \"left\", \"right\" and \"both\".");
    }
    // Both is what remains after the two comparisons, so the check above has to reject other names
    // first. Without it a misspelt "lefft" would move both hands.
    return name == "left" ? Host::Hand::Left : name == "right" ? Host::Hand::Right : Host::Hand::Both;
}

// The coroutine takes its text by value, so that it keeps a copy of its own while it is suspended.
Host::Task<> ReachAsync(std::string arguments) {
    const auto [hands, name] = SplitFirst(arguments);
    // The hand is checked before the position is awaited, so a wrong hand fails at once and not
    // after a wait.
    const Host::Hand which = Hands(hands);
    co_await SimulatedPlayer::ReachAsync(which, co_await PositionOfAsync(name));
}

// This is a plain function that returns a task, not a coroutine: a wrong hand throws at the call
// itself, before there is a task to await.
Host::Task<> MoveAsync(Arguments arguments) {
    const auto [hands, right, up, ahead] = ReadArguments<std::string, float, float, float>(arguments);
    return SimulatedPlayer::MoveHandsAsync(Hands(hands), {right, up, ahead});
}

Host::Task<> StickAsync(Arguments arguments) {
    const auto [hands, right, ahead] = ReadArguments<std::string, float, float>(arguments);
    return SimulatedPlayer::SetStickAsync(Hands(hands), {right, ahead});
}

Host::Task<> TriggerAsync(std::string hands) {
    // The press is awaited to its end before the release begins; both in one step could pass
    // unnoticed by the game.
    co_await SimulatedPlayer::SetTriggerAsync(Hands(hands), true);
    co_await SimulatedPlayer::SetTriggerAsync(Hands(hands), false);
}

Host::Task<> HoldDecideAsync(Arguments arguments) {
    const auto [seconds] = ReadArguments<float>(arguments);
    // The button stays down when the wait is over. "hold decide 2" presses, lets two seconds pass
    // and ends with the button still pressed, so that further lines can run meanwhile.
    SimulatedPlayer::ControllerOf(Host::Hand::Right).Press(Host::HandControl::PrimaryButton);
    return SimulatedPlayer::WaitAsync(seconds);
}

Host::Task<> ReleaseDecideAsync(Arguments) {
    SimulatedPlayer::ControllerOf(Host::Hand::Right).Release(Host::HandControl::PrimaryButton);
    return {};
}

}  // namespace

void AddHandWords(Words& words) {
    words.AddDeed("reach", ReachAsync);
    words.AddDeed("move", MoveAsync);
    words.AddDeed("rest", [](Arguments hands) { return SimulatedPlayer::RestHandsAsync(Hands(hands)); });
    words.AddDeed("stick", StickAsync);
    words.AddDeed("grip", [](Arguments hands) { return SimulatedPlayer::SetGripAsync(Hands(hands), true); });
    words.AddDeed("trigger", TriggerAsync);
    words.AddDeed("hold trigger", [](Arguments hands) { return SimulatedPlayer::SetTriggerAsync(Hands(hands), true); });
    words.AddDeed("release trigger",
                  [](Arguments hands) { return SimulatedPlayer::SetTriggerAsync(Hands(hands), false); });
    words.AddDeed("hold decide", HoldDecideAsync);
    words.AddDeed("release decide", ReleaseDecideAsync);
    words.AddDeed("button B", [](Arguments) {
        return SimulatedPlayer::PressControlAsync(Host::Hand::Right, Host::HandControl::SecondaryButton);
    });
    words.AddDeed("menu button", [](Arguments) {
        return SimulatedPlayer::PressControlAsync(Host::Hand::Left, Host::HandControl::Menu);
    });
    words.AddDeed("hide", [](Arguments hands) { return SimulatedPlayer::SetTrackedAsync(Hands(hands), false); });
    words.AddDeed("show", [](Arguments hands) { return SimulatedPlayer::SetTrackedAsync(Hands(hands), true); });
    words.AddDeed("let go", [](Arguments hands) { return SimulatedPlayer::SetGripAsync(Hands(hands), false); });
}

}  // namespace Fennic::Solvane
