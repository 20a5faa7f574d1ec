// Looking, walking and clicking.
#include "app/playthrough/Visitor.h"
#include "app/playthrough/Words.h"

namespace Fennic::Solvane {
namespace {

Host::MouseButton Button(Arguments name) {
    if (name != "left" && name != "right") {
        throw Host::FormatException("The buttons are \"left\" and \"right\".");
    }
    return name == "left" ? Host::MouseButton::Left : Host::MouseButton::Right;
}

Host::Task<> LookAtAsync(std::string name) {
    co_await Visitor::LookAtAsync(co_await PositionOfAsync(name));
}

Host::Task<> PointAtAsync(std::string name) {
    co_await Visitor::PointAtAsync(co_await PositionOfAsync(name));
}

Host::Task<> ClickAsync(std::string name) {
    co_await PointAtAsync(name);
    co_await Visitor::ClickAsync();
}

}  // namespace

void AddPlayerWords(Words& words) {
    words.AddDeed("look at", LookAtAsync);
    words.AddDeed("point at", PointAtAsync);
    words.AddDeed("turn",
                  [](Arguments both) { return std::apply(Visitor::TurnAsync, ReadArguments<float, float>(both)); });
    words.AddDeed("walk", [](Arguments time) { return Visitor::WalkAsync(ReadArgument<float>(time)); });
    words.AddDeed("wait", [](Arguments time) { return Visitor::WaitAsync(ReadArgument<float>(time)); });
    words.AddDeed("press", [](Arguments name) { return Visitor::PressAsync(Button(name)); });
    words.AddDeed("release", [](Arguments name) { return Visitor::ReleaseAsync(Button(name)); });
    words.AddDeed("click", ClickAsync);
}

}  // namespace Fennic::Solvane
