#pragma once

#include <cstdint>
#include <vector>

namespace Host {

/// The raw content of a file or message.
using Bytes = std::vector<std::uint8_t>;

}  // namespace Host
