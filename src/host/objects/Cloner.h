// Copies trees of scene objects. `Clone.h` is for everybody else.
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
    /// A copy that stands below `parent`, or else among the roots of `record`, and has not come to life.
    SceneObject& Copy(const SceneObject& original, Transform* parent, SceneRecord* record);

    /// The copy of an object, or the object itself when it was not copied.
    Object* Follow(Object* original) const override;

private:
    SceneObject& CopyStructure(const SceneObject& original);
    void CopyFields() const;

    std::unordered_map<const Object*, Object*> m_copies;
    std::vector<std::pair<const Component*, Component*>> m_components;
};

}  // namespace Host
