// What nearly every source needs. It is compiled once and read before each source, so none has to include it again.
#pragma once

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <concepts>
#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <deque>
#include <exception>
#include <filesystem>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <numbers>
#include <numeric>
#include <optional>
#include <ranges>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

#include <fmt/format.h>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

// The heart of the host, which all storeys stand on. A change in it rebuilds the house either way.
#include "host/base/Errors.h"
#include "host/base/Guarded.h"
#include "host/base/Log.h"
#include "host/base/Text.h"
#include "host/frame/Finally.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Waits.h"
#include "host/objects/Identity.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/streams/Stream.h"
