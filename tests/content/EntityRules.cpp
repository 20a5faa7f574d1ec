// Entities, their addons, and the global props of sequences.
#include "content/Content.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/entities/addons/BaseEntityAddon.h"
#include "host/objects/Stage.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

// Searches from the roots with Inactive::Include. Without it the search would pass over the very
// entities that this rule is to report.
CONTENT_RULE(EntitiesAreAuthoredActive) {
    for (const Tree& tree : content.Trees()) {
        for (const Host::Transform* const root : tree.objects->roots) {
            for (const auto& entity : root->Self()->GetAllBelow<BaseEntity>(Host::Inactive::Include)) {
                if (!entity->Self()->IsActiveSelf()) {
                    content.Report(tree.place, fmt::format("The entity \"{}\" is inactive, and so never appears.",
                                                           entity->ObjectName()));
                }
            }
        }
    }
}

// Looks at the components in the order in which the object lists them. With [entity, addon] the
// addon's position is 1 and the entity before it is found. With [addon, entity] the position is 0,
// none_of gets an empty range and returns true, and the addon is reported.
CONTENT_RULE(AddonsComeAfterTheirEntity) {
    for (const auto& [addon, place] : content.All<BaseEntityAddon>()) {
        const auto components = addon.Self()->GetAll<Host::Component>();
        // Compares addresses, not classes, so that two addons of one class on the same object are
        // each judged by their own position.
        const auto position = std::ranges::find(components, &addon, &Host::Ref<Host::Component>::Get);
        if (std::none_of(components.begin(), position,
                         [](const auto& each) { return bool(each.template As<BaseEntity>()); })) {
            content.Report(place, "An addon needs an entity before it among the components of its object.");
        }
    }
}

CONTENT_RULE(GlobalPropsHaveTemplates) {
    for (const auto& [sequence, place] : content.All<DataSequence>()) {
        for (std::size_t index = 0; index < sequence.GlobalProps.size(); ++index) {
            const std::string& name = sequence.GlobalProps[index];
            const std::string address = VelinAddress::GetAddressProp(name);
            // An empty entry is let through. The index is part of the reported place, so the loop
            // counts instead of walking over the names.
            if (!name.empty() && !content.HasAsset(address)) {
                content.Report(place / "GlobalProps" / index, fmt::format("There is no template \"{}\".", address));
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
