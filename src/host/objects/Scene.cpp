/*
 * Answers questions about a scene from its shared record and the running stage, and copes with a
 * value that names no scene.
 */
#include "host/objects/Scene.h"

#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"

#include <algorithm>

namespace Host {

const std::string& Scene::Name() const {
    static const std::string none;
    return m_record ? m_record->name : none;
}

bool Scene::IsValid() const {
    // This value keeps the record in memory even after unloading, so only the stage's list tells
    // whether it is loaded.
    return m_record && std::ranges::count(Stage::Running().scenes, m_record) > 0;
}

std::vector<Ref<SceneObject>> Scene::Roots() const {
    std::vector<Ref<SceneObject>> roots;
    if (m_record) {
        std::ranges::transform(m_record->roots, std::back_inserter(roots), &Transform::Self);
    }
    return roots;
}

Container* Scene::Services() const {
    const bool hasOwn = m_record && m_record->services;
    return hasOwn ? m_record->services.get() : Stage::Running().survivors.services.get();
}

}  // namespace Host
