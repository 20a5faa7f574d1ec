// A line beside a centred name. It begins at its own object, and ends a little before the name's first letter, however
// long that is. Its sprite needs its pivot at the left edge; the line on the right is turned by 180 degrees.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec2.hpp>

namespace Host {
class SpriteVisual;
class TextVisual;
}  // namespace Host

namespace Fennic::Velin {

class UITextNameFrame final : public Host::Component {
    HOST_TYPE(UITextNameFrame, Host::Component, HOST_FIELD(_sprite), HOST_FIELD(_textTarget), HOST_FIELD(_spacing),
              HOST_OPERATION(DebugChangeText))

public:
    /// Measures the frame's place and height again, and fits it to the name.
    void DebugChangeText();

private:
    void OnCreated() override;
    void Measure();
    void FitToName();

    Host::Ref<Host::SpriteVisual> _sprite;
    Host::Ref<Host::TextVisual> _textTarget;
    float _spacing = 0.1f;  // the gap before the name, in local units

    float _minX = 0;  // the distance from the name's centre
    glm::vec2 _originalSize{0};
};

}  // namespace Fennic::Velin
