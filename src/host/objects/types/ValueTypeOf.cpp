/*
 * Holds the compiled `ValueTypeOf` functions for common types. Each `extern template` line in the
 * header needs its counterpart here, or linking can fail.
 */
#include "host/objects/types/ValueTypeOf.h"

namespace Host {

template const ValueType& ValueTypeOf<bool>();
template const ValueType& ValueTypeOf<int>();
template const ValueType& ValueTypeOf<float>();
template const ValueType& ValueTypeOf<std::string>();
template const ValueType& ValueTypeOf<glm::vec3>();
template const ValueType& ValueTypeOf<glm::quat>();
template const ValueType& ValueTypeOf<Color>();

const ValueType& FloatValueType() {
    return ValueTypeOf<float>();
}

}  // namespace Host
