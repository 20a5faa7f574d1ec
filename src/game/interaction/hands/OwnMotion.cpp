#include "game/interaction/hands/OwnMotion.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane::Interaction {
namespace {

/// The part of a step that the hand has made by itself. While he turns his head or his body, a hand that does nothing
/// stays where it was, or goes `withHead`, or does something between the two.
glm::vec3 OwnPart(const glm::vec3& step, const glm::vec3& withHead) {
    const float length = glm::dot(withHead, withHead);
    return length > 0 ? step - withHead * Host::Clamp(glm::dot(step, withHead) / length, 0, 1) : step;
}

}  // namespace

void OwnMotion::OnFrame() {
    if (const auto& hub = Platform::VRPlatformManager::Instance()) {
        const Host::Transform& head = *hub->HeadObject()->Place();
        const glm::vec3 place = Place()->Position();
        m_way += OwnPart(place - m_place, head.PointToWorld(m_fromHead) - m_place);
        m_place = place;
        m_fromHead = head.PointToLocal(place);
    }
    m_frames[Host::Clock::FrameCount() % m_frames.size()] = {Host::Clock::UnscaledTime(), m_way};
}

glm::vec3 OwnMotion::WaySince(std::int64_t frame) const {
    constexpr double Lately = 0.5;  // seconds
    const std::int64_t now = Host::Clock::FrameCount();
    frame = std::max(frame, now + 1 - std::ssize(m_frames));
    while (frame < now - 1 && At(now).time - At(frame).time > Lately) {
        ++frame;
    }
    return m_way - At(frame).way;
}

glm::vec3 OwnMotion::Velocity() const {
    const std::int64_t now = Host::Clock::FrameCount();
    const auto seconds = static_cast<float>(At(now).time - At(now - 1).time);
    return seconds > 0 ? (At(now).way - At(now - 1).way) / seconds : glm::vec3(0);
}

}  // namespace Fennic::Solvane::Interaction
