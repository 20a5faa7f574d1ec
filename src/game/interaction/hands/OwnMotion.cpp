#include "game/interaction/hands/OwnMotion.h"

#include "engine/player/TrackingSpace.h"
#include "foundation/math/Flat.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane::Interaction {

using Host::Axis::Up;

void OwnMotion::OnFrame() {
    constexpr double Lately = 0.5;  // seconds
    const auto& hub = Platform::VRPlatformManager::Instance();
    if (!hub) {
        return;
    }
    const Host::Transform& room = Velin::TrackingSpace::Root();
    const glm::vec3 aside = Flat(room.DirectionToLocal(hub->HeadObject()->Place()->Right()));
    const Start now{.frame = Host::Clock::FrameCount(),
                    .time = Host::Clock::UnscaledTime(),
                    .neck = room.PointToLocal(hub->HeadObject()->NeckAnchor()->Position()),
                    .hand = room.PointToLocal(Place()->Position()),
                    .heading = Host::SignedAngle(Host::Axis::Right, aside, Up)};
    std::erase_if(m_starts, [&](const Start& start) { return start.time < now.time - Lately; });
    m_starts.push_back(now);

    float widestTurn = 0;
    for (const Start& start : m_starts) {
        widestTurn = std::max(widestTurn, std::abs(Host::AngleDifference(start.heading, now.heading)));
    }
    const glm::vec3 spoke = now.hand - now.neck;
    for (Start& start : m_starts) {
        const glm::vec3 before = start.hand - start.neck;
        const float turn = Host::SignedAngle(Flat(before), Flat(spoke), Up);
        start.inRoom = room.DirectionToWorld(now.hand - start.hand);
        start.fromBody = room.DirectionToWorld(spoke - Host::AxisRotation(turn, Up) * before);
        start.aboutBody = glm::radians(std::max(std::abs(turn) - widestTurn, 0.0f)) * glm::length(Flat(spoke));
        start.ofBody = glm::distance(start.neck, now.neck);
    }
}

/// A hand that does nothing stays either where it is in his room, or where it is as seen from his body. So the shorter
/// of the two ways counts. While he walks his arms swing, so it also has to be clearly longer than the way of his body.
template <class Measure>
float OwnMotion::LongestWay(std::int64_t firstFrame, Measure measure) const {
    constexpr float Clearly = 2;  // times as long
    float longest = 0;
    for (const Start& start : m_starts) {
        if (const float way = measure(start); start.frame >= firstFrame && way > Clearly * start.ofBody) {
            longest = std::max(longest, way);
        }
    }
    return longest;
}

float OwnMotion::Way(std::int64_t firstFrame) const {
    return LongestWay(firstFrame, [](const Start& start) {
        return std::min(glm::length(start.inRoom), std::hypot(glm::length(start.fromBody), start.aboutBody));
    });
}

float OwnMotion::WayTowards(const glm::vec3& direction, std::int64_t firstFrame) const {
    return LongestWay(firstFrame, [&](const Start& start) {
        return std::min(glm::dot(start.inRoom, direction), glm::dot(start.fromBody, direction));
    });
}

glm::vec3 OwnMotion::Velocity() const {
    constexpr double Shortly = 0.03;  // seconds; in a single frame, a hand also trembles
    for (const Start& start : m_starts | std::views::reverse) {
        if (const double seconds = m_starts.back().time - start.time; seconds >= Shortly) {
            return start.inRoom / static_cast<float>(seconds);
        }
    }
    return glm::vec3(0);
}

}  // namespace Fennic::Solvane::Interaction
