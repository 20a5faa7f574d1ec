/*
 * Turns the numbers in `TargetIndexes` into scene objects, with the help of a cache that is filled
 * after the preload. `GetTargetedGameObjects` asks `GetTargetObjectWithCached` for each entry, so
 * both follow the same rule for when the cache counts.
 */
#include "engine/commands/scene/BaseCommandGameObject.h"

#include "engine/core/sequences/SequenceProcessor.h"

#include <utility>

namespace Fennic::Velin {

void BaseCommandGameObject::InternalOnAfterPreload(SequenceProcessor& processor) {
    m_cachedFor = &processor;
    m_cachedTargetObjects.clear();
    for (const int index : TargetIndexes) {
        // An empty result is stored too, which keeps both lists in step: with `TargetIndexes` {0,
        // 3}, cache entry 1 belongs to reference 3 even if reference 0 is missing.
        m_cachedTargetObjects.push_back(processor.GetReferencedGameObject(index));
    }
}

BaseCommandGameObject::GameObject BaseCommandGameObject::GetTargetObjectWithCached(
    int listIndex, const SequenceProcessor& processor) const {
    // `std::cmp_greater_equal` compares the signed index with the unsigned size by value, without
    // converting either.
    if (listIndex < 0 || std::cmp_greater_equal(listIndex, TargetIndexes.size())) {
        throw Host::ArgumentOutOfRangeException("listIndex", listIndex);
    }
    // The size is checked because `TargetIndexes` is public and may have grown since the preload.
    const bool isCached = m_cachedFor.Get() == &processor && std::cmp_less(listIndex, m_cachedTargetObjects.size()) &&
                          m_cachedTargetObjects[listIndex];
    return isCached ? m_cachedTargetObjects[listIndex] : processor.GetReferencedGameObject(TargetIndexes[listIndex]);
}

Host::ScratchList<BaseCommandGameObject::GameObject> BaseCommandGameObject::GetTargetedGameObjects(
    const SequenceProcessor& processor) const {
    Host::ScratchList<GameObject> objects;
    for (int listIndex = 0; listIndex < std::ssize(TargetIndexes); ++listIndex) {
        if (const auto object = GetTargetObjectWithCached(listIndex, processor)) {
            objects.push_back(object);
        }
    }
    return objects;
}

}  // namespace Fennic::Velin
