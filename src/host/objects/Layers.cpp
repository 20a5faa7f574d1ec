#include "host/objects/Layers.h"

#include "host/base/Errors.h"

#include <algorithm>

namespace Host::Layers {
namespace {

std::vector<std::string>& Names() {
    static std::vector<std::string> names{"Default"};
    return names;
}

}  // namespace

int Index(std::string_view name) {
    const auto found = std::ranges::find(Names(), name);
    return name.empty() || found == Names().end() ? -1 : static_cast<int>(found - Names().begin());
}

const std::string& Name(int index) {
    static const std::string none;
    return index >= 0 && index < static_cast<int>(Names().size()) ? Names()[index] : none;
}

std::uint32_t Mask(std::initializer_list<std::string_view> names) {
    std::uint32_t mask = 0;
    for (const std::string_view name : names) {
        if (const int index = Index(name); index >= 0) {
            mask |= 1u << index;
        }
    }
    return mask;
}

void SetNames(std::vector<std::string> names) {
    if (names.size() > Count) {
        throw ArgumentException("There are 32 layers at most.", "names");
    }
    Names() = std::move(names);
}

}  // namespace Host::Layers
