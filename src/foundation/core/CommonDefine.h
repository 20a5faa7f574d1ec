/*
 * Compile-time constants that including files share without a separate definition.
 */
#pragma once

#include <string_view>

namespace Fennic::CommonDefine {

inline constexpr int InvalidValue = -1;
inline constexpr std::string_view CommonPath = "Common/";

}  // namespace Fennic::CommonDefine
