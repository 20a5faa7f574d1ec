#include "host/panel/PanelElement.h"

#include "host/objects/SceneObject.h"
#include "host/panel/PanelRect.h"

namespace Host {

std::optional<glm::vec4> PanelElement::RectFrame() const {
    const auto rect = Self()->Get<PanelRect>();
    return rect ? std::optional(rect->Frame()) : std::nullopt;
}

}  // namespace Host
