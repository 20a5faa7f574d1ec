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
    const float distance = glm::distance(TrackingSpace::Head().Position(), Place()->Position());
    const float wanted = HeightPerMetre * std::min(distance, m_readableFrom);
    Place()->SetLocalScale(m_ownScale * std::max(wanted / ownHeight, 1.0f));
}

}  // namespace Fennic::Velin
