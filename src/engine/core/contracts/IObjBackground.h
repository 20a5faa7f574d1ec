// The background that a scene shows.
#pragma once

#include "host/base/Color.h"

namespace Fennic::Velin {

class IObjBackground {
public:
    virtual ~IObjBackground() = default;

    /// Does its colour become that of everything the camera leaves empty?
    virtual bool IsForceSetClearColor() const = 0;
    virtual Host::Color ClearColor() const = 0;
};

}  // namespace Fennic::Velin
