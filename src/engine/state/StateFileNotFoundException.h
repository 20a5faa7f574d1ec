// A saved game could not be read; the cause says why.
#pragma once

#include "engine/core/VelinException.h"

namespace Fennic::Velin {

class StateFileNotFoundException : public VelinException {
public:
    using VelinException::VelinException;
};

}  // namespace Fennic::Velin
