// The base of commands that act on plain scene objects. They address them by their place in the `m_objectReferences` of
// the sequence component that plays them:
//
//     "TargetIndexes": [0, 3]
//
//     for (const auto& object : GetTargetedGameObjects(processor)) { object->SetActive(false); }
//
// A sequence of the storyline has no such list, so there these commands do nothing. A load placeholder stands for the
// object that it has loaded.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "host/base/Scratch.h"
#include "host/objects/SceneObject.h"

#include <vector>

namespace Fennic::Velin {

class BaseCommandGameObject : public BaseCommand {
    HOST_TYPE(BaseCommandGameObject, BaseCommand, HOST_FIELD(TargetIndexes))

public:
    using GameObject = Host::Ref<Host::SceneObject>;

    /// Returns the targeted objects that exist, in the order of the list.
    Host::ScratchList<GameObject> GetTargetedGameObjects(const SequenceProcessor& processor) const;

    /// Returns the object of entry `listIndex` of `TargetIndexes`, or an empty reference when there is none. The object
    /// found at the preload is used while it exists; otherwise the entry is resolved anew. Throws
    /// `ArgumentOutOfRangeException` for a `listIndex` outside the list.
    GameObject GetTargetObjectWithCached(int listIndex, const SequenceProcessor& processor) const;

    /// Returns the first index, or -1 when the list is empty.
    int GetFirstTarget() const { return TargetIndexes.empty() ? -1 : TargetIndexes.front(); }

    std::vector<int> TargetIndexes{0};

protected:
    void InternalOnAfterPreload(SequenceProcessor& processor) final;

private:
    // Several processors may play one command, each with other objects. The cache serves only the one that filled it.
    Host::Ref<SequenceProcessor> m_cachedFor;
    std::vector<GameObject> m_cachedTargetObjects;
};

}  // namespace Fennic::Velin
