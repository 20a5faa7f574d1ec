/*
 * Turns the words for a change of body into a new head pose, and places idle hands from that pose.
 * HeadAfter asks EyesOf first, so a change that EyesOf knows sets the height outright, and only
 * then tries the movements.
 */
#include "app/playthrough/Body.h"

#include "foundation/math/Flat.h"
#include "host/base/Math.h"

namespace Fennic::Solvane {
namespace {

constexpr float SeatedEyes = 1.2f;

/// Where he faces along the floor.
glm::quat Heading(const Host::Pose& head) {
    return Host::LookRotation(Flat(head.rotation * Host::Axis::Forward));
}

}  // namespace

std::optional<float> EyesOf(Arguments change) {
    const auto [what, value] = SplitFirst(change);
    return what == "eyes"       ? std::optional(ReadArgument<float>(value))
           : change == "seated" ? std::optional(SeatedEyes)
                                : std::nullopt;
}

Host::Pose HeadAfter(Arguments change, Host::Pose head) {
    const auto [what, value] = SplitFirst(change);
    if (const auto eyes = EyesOf(change)) {
        head.position.y = *eyes;
    } else if (change == "sits down") {
        head.position.y = SeatedEyes;
    } else if (what == "aside") {
        // The way goes along the floor heading, so his height stays the same however far he looks
        // up or down; a negative number goes left.
        head.position += Heading(head) * Host::Axis::Right * ReadArgument<float>(value);
    } else if (what == "turned") {
        // Multiplied from the left, the turn goes round the vertical axis of the room even while
        // his head is tilted.
        head.rotation = Host::AxisRotation(ReadArgument<float>(value), Host::Axis::Up) * head.rotation;
    } else {
        throw Host::FormatException(
            "A body is \"aside METRES\", \"turned DEGREES\", \"eyes METRES\" or \"seated\", or \"sits down\".");
    }
    return head;
}

Host::Pose HandAtRest(Host::Hand hand, const Host::Pose& head) {
    const glm::vec3 fromEyes{hand == Host::Hand::Left ? -0.2f : 0.2f, -0.4f, 0.3f};
    return {head.position + Heading(head) * fromEyes, Heading(head)};
}

}  // namespace Fennic::Solvane
