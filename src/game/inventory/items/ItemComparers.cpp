/*
 * Orders items with a three-way comparison, and matches and hashes groups by label, with defined
 * results for empty references.
 */
#include "game/inventory/items/ItemComparers.h"

#include "host/base/ClampToInt.h"

namespace Fennic::Solvane::Item {

int ItemComparer::operator()(const Host::Ref<IItem>& x, const Host::Ref<IItem>& y) const {
    if (!x || !y) {
        // An absent `x` and a present `y` give 0 - 1 = -1.
        return (x ? 1 : 0) - (y ? 1 : 0);
    }
    if (x->Priority() != y->Priority()) {
        // Subtracts in 64 bits: 2000000000 and -2000000000 differ by 4000000000, which would
        // overflow an `int`. Clamping keeps the sign.
        return Host::ClampToInt(std::int64_t{x->Priority()} - y->Priority());
    }
    return x->Id().compare(y->Id());
}

bool ItemGroupEqualityComparer::operator()(const Host::Ref<IItemGroup>& x, const Host::Ref<IItemGroup>& y) const {
    return x && y ? x->Label() == y->Label() : !x && !y;
}

std::size_t ItemGroupEqualityComparer::operator()(const Host::Ref<IItemGroup>& group) const {
    return group ? std::hash<std::string>()(group->Label()) : 0;
}

}  // namespace Fennic::Solvane::Item
