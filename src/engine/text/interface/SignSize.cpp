/*
 * Compares the height of a text line in the world with the height that it needs at the viewer's
 * distance, and scales the object by the ratio in each late frame. It starts from the scale stored
 * at creation, so growth does not build up from frame to frame.
 */
#include "engine/text/interface/SignSize.h"

#include "engine/player/TrackingSpace.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {

void SignSize::OnCreated() {
    m_ownScale = Place()->LocalScale();
    if (const auto text = Self()->Get<Host::TextVisual>(); text && m_lineHeight == 0) {
        m_lineHeight = text->FontSize();
    }
}

void SignSize::OnLateFrame() {
    constexpr float HeightPerMetre = 0.0218f;  // of a line that looks 1.25 degrees high
    constexpr float LeastPerMetre = 0.0065f;   // of one that looks 0.37 degrees high, and can just be read
    if (m_lineHeight <= 0 || !Platform::VRPlatformManager::HasInstance()) {
        return;
    }
    const auto parent = Place()->Parent();
    const float ownHeight = m_lineHeight * m_ownScale.y * (parent ? parent->WorldScale().y : 1);
    if (ownHeight == 0) {
        return;  // its parent is scaled to nothing
    }
    const glm::vec3 way = Place()->Position() - TrackingSpace::Head().Position();
    const bool isSeenFromBehind = glm::dot(way, Place()->Forward()) < 0;
    const float distance = glm::length(way);
    const float height = std::max(HeightPerMetre * std::min(distance, m_readableFrom), ownHeight);
    const float growth = isSeenFromBehind || height < LeastPerMetre * distance ? 0 : height / ownHeight;
    // While the growth stays 1 the scale is not written, which leaves it to clips. The second test
    // restores the own scale once when the growth returns to 1.
    if (growth != 1 || m_growth != 1) {
        Place()->SetLocalScale(m_ownScale * growth);
    }
    m_growth = growth;
}

}  // namespace Fennic::Velin
