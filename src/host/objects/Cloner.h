// Copies trees of scene objects. Only the host's own sources use it; everybody else calls `Clone` from Clone.h.
#pragma once

#include "host/objects/types/Type.h"

#include <unordered_map>

namespace Host {

class Object;
class SceneObject;
class Transform;
struct SceneRecord;

class Cloner final : public CopyLinks {
public:
    /// Returns a copy below `parent`, or without one among the roots of `record`. None of its hooks has run yet.
    SceneObject& Copy(const SceneObject& original, Transform* parent, SceneRecord* record);

    /// Returns the copy of an object, or the object itself if it was not copied.
    Object* Follow(Object* original) const override;

private:
    SceneObject& CopyStructure(const SceneObject& original);
    void CopyFields() const;

    std::unordered_map<const Object*, Object*> m_copies;
    std::vector<std::pair<const Component*, Component*>> m_components;
};

}  // namespace Host
