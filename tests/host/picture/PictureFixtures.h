// Simple objects for tests of the picture.
#pragma once

#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/picture/Camera.h"
#include "host/picture/meshes/MeshReader.h"
#include "host/picture/visuals/MeshVisual.h"

namespace Host {

inline Ref<Mesh> BoxMesh() {
    static const auto box = MakeMesh(ReadMesh(R"({"shapes": [{"shape": "box"}]})"));
    return box;
}

inline Ref<MeshVisual> AddBox(const glm::vec3& place, Ref<Material> material, float size = 1) {
    const auto object = SceneObject::Create("Box");
    object->Place()->SetPosition(place);
    object->Place()->SetLocalScale(glm::vec3(size));
    const auto visual = object->Add<MeshVisual>();
    visual->SetMesh(BoxMesh());
    visual->SetSharedMaterials({std::move(material)});
    return visual;
}

/// Adds a camera at the origin that looks along z.
inline Ref<Camera> AddCamera() {
    const auto object = SceneObject::Create("Eye");
    object->SetTag("MainCamera");
    return object->Add<Camera>();
}

}  // namespace Host
