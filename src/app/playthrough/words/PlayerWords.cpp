// Looking, walking and clicking.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "host/frame/Waits.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane {
namespace {

// Lets a script look, point, walk, click and type. Words that name a thing await its position and
// pass it to SimulatedPlayer. "point at" and "click" also store the name in one shared string,
// from which a remark later tells where that thing is; a second remark tells what the right hand
// holds.
Host::MouseButton Button(Arguments name) {
    if (name != "left" && name != "right") {
        throw Host::FormatException("The buttons are \"left\" and \"right\".");
    }
    return name == "left" ? Host::MouseButton::Left : Host::MouseButton::Right;
}

// The name is taken by value, as the coroutine needs it beyond the call that started it.
Host::Task<> LookAtAsync(std::string name) {
    co_await SimulatedPlayer::LookAtAsync(co_await PositionOfAsync(name));
}

Host::Task<> PointAtAsync(std::string name) {
    co_await SimulatedPlayer::PointAtAsync(co_await PositionOfAsync(name));
}

Host::Task<> WalkToAsync(std::string name) {
    co_await SimulatedPlayer::WalkToAsync(co_await PositionOfAsync(name));
}

/// While a scene loads he sees nothing to click, and a fade takes his hands away, and a menu that moves his laser.
bool CanClick() {
    const auto& hand = Platform::VRPlatformManager::Instance()->RightHandObject();
    // All three must hold: nothing as urgent as a loading screen keeps the game busy, the right
    // hand is active, and its laser can be seen.
    return !Velin::VelinManager::Busy()->IsBusyPriorityGreaterOrEqual(Velin::BusyPriorityType::LoadingScreen) &&
           hand->IsActiveAndEnabled() && hand->Laser()->IsVisibleLaser();
}

Host::Task<> ClickAsync(std::string name) {
    if (!FindNamed(name)) {
        // The position is dropped, for only the wait matters here. PointAtAsync asks for it anew,
        // after the menu has moved to its place.
        co_await PositionOfAsync(name);
        co_await Host::NextFrame();  // a menu takes its place before his eyes at the end of its first frame
    }
    // Pointing takes time, in which a load may begin or the laser may go. So CanClick is asked
    // again afterwards, and if it fails, both the wait and the aiming are repeated before he
    // clicks.
    do {
        if (!co_await ComesTrueAsync(CanClick)) {
            throw Host::TimeoutException("He cannot click: the game is loading, or has taken his hands or his laser.");
        }
        co_await PointAtAsync(name);
    } while (!CanClick());
    co_await SimulatedPlayer::ClickAsync();
}

/// Scripts write a key's name with a capital: "M", "F4", "Space".
Host::Task<> TypeAsync(std::string key, float heldSeconds) {
    // Only the first letter is lowered: "M" becomes "m", "F4" becomes "f4", "Space" becomes
    // "space". The key must not be empty, since front needs a character, and tolower needs the
    // cast because it does not accept negative values.
    key.front() = static_cast<char>(std::tolower(static_cast<unsigned char>(key.front())));
    co_await SimulatedPlayer::SetKeyAsync(key, true);
    // "key" passes 0 and goes from press to release without a wait, while "keep key" gives the
    // seconds between them.
    if (heldSeconds > 0) {
        co_await SimulatedPlayer::WaitAsync(heldSeconds);
    }
    co_await SimulatedPlayer::SetKeyAsync(key, false);
}

/// `name` is that of the thing at which he has pointed last.
std::string RemarkOnAim(const std::string& name) {
    // The name is empty until he first points or clicks. Then, and when the thing can no longer be
    // found, the remark is empty.
    const auto thing = name.empty() ? nullptr : FindNamed(name);
    return thing ? fmt::format("He has pointed at {}, which is {}.", name, WhereIs(*thing)) : "";
}

std::string RemarkOnHand() {
    const auto held = Platform::VRPlatformManager::Instance()->RightHandGrabInteractor()->FirstSelected();
    return held ? fmt::format("His right hand holds {}.", held->ObjectName()) : "";
}

}  // namespace

void AddPlayerWords(Words& words) {
    words.AddDeed("look at", LookAtAsync);
    // The string is shared by the two deeds and the remark, and lives as long as one of them does.
    const auto aim = std::make_shared<std::string>();
    // The name is stored before the pointing starts, so the remark can speak of it even if the
    // pointing fails.
    words.AddDeed("point at", [aim](Arguments name) { return PointAtAsync(*aim = name); });
    words.AddRemark([aim] { return RemarkOnAim(*aim); });
    words.AddRemark(RemarkOnHand);
    words.AddDeed("turn", [](Arguments both) {
        return std::apply(SimulatedPlayer::TurnAsync, ReadArguments<float, float>(both));
    });
    words.AddDeed("walk", [](Arguments way) { return SimulatedPlayer::WalkAsync(ReadArgument<float>(way)); });
    words.AddDeed("walk to", WalkToAsync);
    words.AddDeed("wait", [](Arguments time) { return SimulatedPlayer::WaitAsync(ReadArgument<float>(time)); });
    words.AddDeed("press", [](Arguments name) { return SimulatedPlayer::PressAsync(Button(name)); });
    words.AddDeed("release", [](Arguments name) { return SimulatedPlayer::ReleaseAsync(Button(name)); });
    words.AddDeed("click", [aim](Arguments name) { return ClickAsync(*aim = name); });
    words.AddDeed("key", [](Arguments name) { return TypeAsync(ReadArgument<std::string>(name), 0); });
    words.AddDeed("keep key",
                  [](Arguments both) { return std::apply(TypeAsync, ReadArguments<std::string, float>(both)); });
}

}  // namespace Fennic::Solvane
