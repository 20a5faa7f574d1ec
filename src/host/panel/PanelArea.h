// Takes hits on its rectangle and draws nothing.
#pragma once

#include "host/panel/PanelElement.h"

namespace Host {

class PanelArea : public PanelElement {
    HOST_TYPE(PanelArea, PanelElement)

protected:
    const Geometry* UpdateShape(const glm::vec3&) override { return nullptr; }
};

}  // namespace Host
