// Keeps a sign readable from afar. Its object grows with the player's distance, so that a line of its text looks at
// least 1.25 degrees high. Beyond `m_readableFrom` it grows no further, and it is gone where its text is too small to
// read, and from behind. Near by, the sign has its own size, and clips may scale it:
//
//     { "$type": "TextVisual", "m_text": "Lighthouse", "m_fontSize": 0.072 }, { "$type": "SignSize", "m_readableFrom": 10 }
#pragma once

#include "host/objects/Component.h"

#include <glm/vec3.hpp>

namespace Fennic::Velin {

class SignSize final : public Host::Component {
    HOST_TYPE(SignSize, Host::Component, HOST_FIELD(m_lineHeight), HOST_FIELD(m_readableFrom))

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    float m_lineHeight = 0;  // the font size of its smallest text, in the object's units; 0: that of the object's text
    float m_readableFrom = 5;  // metres

    glm::vec3 m_ownScale{1};
    float m_growth = 1;  // in the last frame
};

}  // namespace Fennic::Velin
