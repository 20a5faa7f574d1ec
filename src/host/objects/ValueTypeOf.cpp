/*
 * Hands out the float type to callers without the templates.
 */
#include "host/objects/ValueTypeOf.h"

namespace Host {

const ValueType& FloatValueType() {
    return ValueTypeOf<float>();
}

}  // namespace Host
