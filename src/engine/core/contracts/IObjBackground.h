// The background that a scene shows.
#pragma once

#include "host/base/Color.h"

namespace Fennic::Velin {

class IObjBackground {
public:
    virtual ~IObjBackground() = default;

    /// Whether `ClearColor` becomes the clear colour of the camera.
    virtual bool IsForceSetClearColor() const = 0;
    virtual Host::Color ClearColor() const = 0;
};

}  // namespace Fennic::Velin
