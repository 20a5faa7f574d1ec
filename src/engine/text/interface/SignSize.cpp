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
    if (m_lineHeight <= 0 || !Platform::VRPlatformManager::HasInstance()) {
        return;
    }
    const auto parent = Place()->Parent();
    const float ownHeight = m_lineHeight * m_ownScale.y * (parent ? parent->WorldScale().y : 1);
    const glm::vec3 way = Place()->Position() - TrackingSpace::Head().Position();
    const bool isSeenFromBehind = glm::dot(way, Place()->Forward()) < 0;
    const float wanted = isSeenFromBehind ? 0 : HeightPerMetre * std::min(glm::length(way), m_readableFrom);
    const float growth = std::max(wanted / ownHeight, 1.0f);
    if (growth != 1 || m_growth != 1) {
        Place()->SetLocalScale(m_ownScale * growth);
    }
    m_growth = growth;
}

}  // namespace Fennic::Velin
