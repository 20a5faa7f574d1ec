#include "host/objects/Layers.h"

#include "host/base/Errors.h"

#include <algorithm>

namespace Host::Layers {
namespace {

std::vector<std::string>& All() {
    static std::vector<std::string> names{"Default"};
    return names;
}

}  // namespace

int Index(std::string_view name) {
    const auto found = std::ranges::find(All(), name);
    return name.empty() || found == All().end() ? -1 : static_cast<int>(found - All().begin());
}

const std::string& Name(int index) {
    static const std::string none;
    return index >= 0 && index < static_cast<int>(All().size()) ? All()[index] : none;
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

std::vector<std::string_view> Names() {
    std::vector<std::string_view> names(All().begin(), All().end());
    std::erase(names, "");
    return names;
}

void SetNames(std::vector<std::string> names) {
    if (names.size() > Count) {
        throw ArgumentException("There are 32 layers at most.", "names");
    }
    All() = std::move(names);
}

}  // namespace Host::Layers
