/*
 * Raises one shared number whenever a group is enabled or disabled, so comparing versions reveals
 * a change.
 */
#include "host/picture/SortGroup.h"

namespace Host {
namespace {

std::uint32_t s_version = 1;

}  // namespace

std::uint32_t SortGroup::Version() {
    return s_version;
}

void SortGroup::OnEnabled() {
    ++s_version;
}

void SortGroup::OnDisabled() {
    ++s_version;
}

}  // namespace Host
