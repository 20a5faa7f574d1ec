/*
 * One counter serves all groups, so a caller that remembers its value can tell whether any was
 * switched since.
 */
#include "host/picture/visuals/SortGroup.h"

#include "host/objects/SceneObject.h"
#include "host/objects/Transform.h"

namespace Host {
namespace {

std::uint32_t s_version = 1;

}  // namespace

Ref<SortGroup> SortGroup::Above(Ref<Transform> place) {
    while (place) {
        const auto group = place->Self()->GetAbove<SortGroup>();
        if (!group || group->IsEnabled()) {
            return group;
        }
        // Searching on from the disabled group's own object would find the same group again.
        place = group->Place()->Parent();
    }
    return {};
}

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
