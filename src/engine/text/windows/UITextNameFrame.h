// A decorative line beside a centred name. It begins at its own object, and its length adapts so that it ends shortly
// before the name. The pivot of its sprite must be at the left edge; for the line on the right, rotate the object by
// 180 degrees.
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
    /// Measures the position and size of the line again, and adapts it to the name.
    void DebugChangeText();

private:
    void OnCreated() override;
    void Measure();
    void FitToName();

    Host::Ref<Host::SpriteVisual> _sprite;
    Host::Ref<Host::TextVisual> _textTarget;
    float _spacing = 0.1f;  // gap between line and name, in local units

    float _minX = 0;  // distance from the centre of the name
    glm::vec2 _originalSize{0};
};

}  // namespace Fennic::Velin
