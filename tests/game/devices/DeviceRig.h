// Functions that the tests of the devices need in addition to `ControlRig`.
#pragma once

#include "engine/core/hub/VelinManager.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/VelinStateController.h"
#include "game/interaction/ControlRig.h"

namespace Fennic::Solvane {

using Interaction::Control;
using Interaction::ControlRig;
using Interaction::Device;
using Interaction::Listed;
using Interaction::Thing;

inline Velin::InteractionGeneralController& General() {
    return *Velin::VelinManager::Interaction()->General();
}

inline Velin::VelinStateController& States() {
    return *Velin::VelinManager::States();
}

/// Returns a field of a component by its name, for reading and writing.
template <class Value, class T>
Value& Field(const Host::Ref<T>& object, std::string_view name) {
    return const_cast<Value&>(ContentCheck::FieldOf<Value>(*object, name));
}

/// Returns an object with components as JSON. Its name is also its id.
inline std::string Object(std::string_view name, std::string_view components, const glm::vec3& place = {0, 0, 0}) {
    return fmt::format(R"({{"$name": "{0}", "$id": "{0}", "$position": [{1}, {2}, {3}], "$components": [{4}]}})", name,
                       place.x, place.y, place.z, components);
}

/// Loads the test's scene again, or another scene in its place, and waits until it is ready.
inline void Reload(ControlRig& rig, const std::string& scene = "Test") {
    const auto loading = Velin::VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync(scene, {});
    rig.RunUntil([&] { return loading.IsDone(); });
    rig.Wait(1);
}

}  // namespace Fennic::Solvane
