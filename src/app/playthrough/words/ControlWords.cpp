// Buttons, dials, cranks and the panels of a choice, worked with the mouse or by the right hand in a headset.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/interaction/hands/LongArm.h"
#include "game/investigation/choice/InFrontOfWalls.h"
#include "game/investigation/choice/UISelectionAnswerPanel.h"
#include "game/investigation/choice/UISelectionView.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane {
namespace {

using Interaction::Reach;
using Interaction::ReachKind;

/// Waits for the named object, and returns how the first interactable on it or below it is worked.
Host::Task<Reach> ControlAsync(std::string name, ReachKind kind, std::string what) {
    co_await PositionOfAsync(name);
    const auto interactable = FindNamed(name)->Self()->GetBelow<Host::Interactable>();
    const Reach reach = interactable ? Interaction::ReachOf(interactable) : Reach();
    if (reach.kind != kind) {
        throw Host::InvalidOperationException(fmt::format("That is nothing to {}.", what));
    }
    co_return reach;
}

/// Points at the button until the mouse's hand has come to it. Throws if it does not come.
Host::Task<> PointAtButtonAsync(std::string name) {
    constexpr int Looks = 2;        // at the first one, a panel that has just opened may still move
    constexpr double Patience = 1;  // seconds
    const auto button = FindNamed(name)->Self()->GetBelow<Host::Interactable>();
    const auto arm = Host::SceneObject::FindFirst<Interaction::LongArm>();
    const auto isReached = [&] { return !arm || !button || arm->IsAt(*button); };
    for (int look = 0; look < Looks; ++look) {
        co_await SimulatedPlayer::PointAtAsync((co_await ControlAsync(name, ReachKind::Push, "push")).centre);
        if (co_await ComesTrueAsync(isReached, Patience)) {
            co_return;
        }
    }
    if (!button->IsEnabled()) {
        throw Host::InvalidOperationException(fmt::format("{} is locked, and feels no hand.", name));
    }
    throw Host::TimeoutException(
        fmt::format("His hand does not get there: {} is {}.", name, WhereIs(*FindNamed(name))));
}

/// Pushes the button and comes back at once, with the mouse by a click. With a time in seconds, keeps it pushed for so
/// long, counted from when `hasBegun` returns true, as somebody does who watches a gauge.
Host::Task<> PushAsync(std::string name, float seconds, std::function<bool()> hasBegun = [] { return true; }) {
    const Reach button = co_await ControlAsync(name, ReachKind::Push, "push");
    if (!Host::SimulatedHeadset::Current()) {
        co_await PointAtButtonAsync(name);
        if (seconds == 0) {
            co_return co_await SimulatedPlayer::ClickAsync();
        }
        co_await SimulatedPlayer::PressAsync(Host::MouseButton::Left);
        co_await ComesTrueAsync(hasBegun);
        co_await SimulatedPlayer::WaitAsync(seconds);
        co_return co_await SimulatedPlayer::ReleaseAsync(Host::MouseButton::Left);
    }
    constexpr float Before = 0.15f;    // metres from the face at which the hand touches nothing any more
    constexpr float Hovering = 0.08f;  // metres at which it nearly touches the face
    co_await SimulatedPlayer::RestHandsAsync(Host::Hand::Right);  // from where it comes past whatever is on the way
    co_await SimulatedPlayer::ReachAsync(Host::Hand::Right, button.centre - button.axis * Hovering);
    co_await SimulatedPlayer::ReachAsync(Host::Hand::Right, button.centre + button.axis * button.depth);
    co_await ComesTrueAsync(hasBegun);
    co_await SimulatedPlayer::WaitAsync(seconds);
    co_await SimulatedPlayer::ReachAsync(Host::Hand::Right, button.centre - button.axis * Before);
}

Host::Task<> CircleAsync(std::string name, float degrees) {
    constexpr float LeastRadius = 0.04f;  // metres
    const Reach dial = co_await ControlAsync(name, ReachKind::Turn, "turn");
    const auto& hub = *Platform::VRPlatformManager::Instance();
    const glm::vec3 palm = hub.RightHandGrabInteractor()->Place()->Position();
    const glm::vec3 spoke = Host::ProjectOnPlane(palm - dial.centre, dial.axis);
    const glm::vec3 hubOfArc = palm - spoke;

    // A positive turn about an axis that points at him is clockwise.
    const bool pointsAtHim = glm::dot(dial.axis, hub.HeadObject()->Place()->Position() - hubOfArc) > 0;
    co_await SimulatedPlayer::CircleAsync(hubOfArc, pointsAtHim ? dial.axis : -dial.axis,
                                          Host::Normalised(spoke) * std::max(glm::length(spoke), LeastRadius), degrees);
}

/// The panels that take touches now; none while a choice opens or closes.
std::vector<Host::Ref<UI::Selection::UISelectionAnswerPanel>> OpenAnswers() {
    const auto view = Host::SceneObject::FindFirst<UI::Selection::UISelectionView>();
    if (!view || !view->IsOpened()) {
        return {};
    }
    return view->TargetPanels();
}

/// Returns the name of what hides the answer from him. Empty if he can read it.
std::string WhatHides(const Host::Transform& panel) {
    const auto label = panel.Self()->GetBelow<Host::TextVisual>();
    const auto group = panel.Self()->GetAbove<UI::Selection::InFrontOfWalls>();
    const auto wall = group ? group->WallBefore(label->Place()->Position()) : std::nullopt;
    return wall ? wall->collider->ObjectName() : "";
}

Host::Task<> ChooseAsync(std::size_t place) {
    using Interaction::CustomDirect::CustomDirectInteractable;
    constexpr float HoldSeconds = 0.9f;
    if (!co_await ComesTrueAsync([=] { return place >= 1 && place <= OpenAnswers().size(); })) {
        throw Host::InvalidOperationException(fmt::format("He is offered {} answers.", OpenAnswers().size()));
    }
    // The panels swing after his gaze.
    const auto panel = OpenAnswers()[place - 1]->Place();
    co_await ComesTrueAsync([panel, last = glm::vec3()]() mutable {
        return glm::distance(std::exchange(last, panel->Position()), panel->Position()) < 0.0005f;
    });
    if (const std::string hiding = WhatHides(*panel); !hiding.empty()) {
        throw Host::InvalidOperationException(fmt::format("He cannot see the answer: {} is in front of it.", hiding));
    }
    co_await PushAsync(fmt::format("{}/{}", panel->Parent()->ObjectName(), panel->ObjectName()), HoldSeconds,
                       [button = panel->Self()->Get<CustomDirectInteractable>()] {
                           return OpenAnswers().empty() || button->ReactiveLongHoldProgress().Value() > 0;
                       });
    if (!co_await ComesTrueAsync([] { return OpenAnswers().empty(); })) {
        const auto held = Platform::VRPlatformManager::Instance()->RightHandGrabInteractor()->FirstSelected();
        const bool isHandFull = held && !Host::SimulatedHeadset::Current();
        throw Host::InvalidOperationException(
            "The choice is still open." +
            (isHandFull ? fmt::format(" His only hand holds {}, and cannot press.", held->ObjectName()) : ""));
    }
}

/// Compares the places of two things. However long the frames, it also finds one thing that passes the other.
class Meeting {
public:
    Truths Find(Arguments both) {
        constexpr float Near = 0.03f;  // metres
        const auto [name, otherName] = ReadArguments<std::string, std::string>(both);
        const auto place = FindNamed(name);
        const auto other = FindNamed(otherName);
        if (!place || !other) {
            return {};
        }
        const float distance = NearestSinceLastFrame(both, place->Position() - other->Position());
        return {distance <= Near ? std::string(both) : fmt::format("{} is {:.2f} m from it", name, distance)};
    }

private:
    float NearestSinceLastFrame(Arguments both, const glm::vec3& offset) {
        const Look last = std::exchange(m_last, {both, Host::Clock::FrameCount(), offset});
        const bool wasAsked = last.both == both && last.frame == m_last.frame - 1;
        const glm::vec3 way = wasAsked ? last.offset - offset : glm::vec3(0);
        const float share = way == glm::vec3(0) ? 0 : Host::Clamp(-glm::dot(offset, way) / glm::dot(way, way), 0, 1);
        return glm::length(offset + way * share);
    }

    struct Look {
        std::string both;
        std::int64_t frame = 0;
        glm::vec3 offset{0};  // from the other thing
    };
    Look m_last;
};

}  // namespace

void AddControlWords(Words& words) {
    words.AddDeed("push", [](Arguments name) { return PushAsync(name, 0); });
    words.AddDeed("keep pushed", [](Arguments both) {
        const auto [name, seconds] = ReadArguments<std::string, float>(both);
        return PushAsync(name, seconds);
    });
    words.AddDeed("circle",
                  [](Arguments both) { return std::apply(CircleAsync, ReadArguments<std::string, float>(both)); });
    words.AddDeed("choose", [](Arguments place) { return std::apply(ChooseAsync, ReadArguments<int>(place)); });
    words.AddFinding("answers", [](Arguments) { return Truths{std::to_string(OpenAnswers().size())}; });
    words.AddRemark([] { return OpenAnswers().empty() ? "" : "A choice is open."; });
    const auto meeting = std::make_shared<Meeting>();
    words.AddFinding("lies at", [meeting](Arguments both) { return meeting->Find(both); });
}

}  // namespace Fennic::Solvane
