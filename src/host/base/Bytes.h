#pragma once

#include <cstdint>
#include <vector>

namespace Host {

/// What files and messages are made of.
using Bytes = std::vector<std::uint8_t>;

}  // namespace Host
