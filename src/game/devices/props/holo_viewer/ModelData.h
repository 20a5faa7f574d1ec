// The model that the holo viewer shows, and its hologram. The hologram is a copy of the model's visuals and of the
// transforms that carry them, bones included, and of nothing else. It wears the model's own materials, so it fades and
// changes its look with the model: keep that spawned, if need be out of sight.
#pragma once

#include "host/objects/SceneObject.h"

namespace Fennic::Velin {
class BaseEntity;
class BaseEntityAddonRenderer;
class BaseLoadComponent;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::SphereHoloViewer {

class ModelData {
public:
    /// Replaces the hologram by one of the placeholder's entity, centred on the pivot, and scales the pivot so that the
    /// diagonal of its bounds is `defaultScale` metres. Does nothing for the model that is shown already.
    void SetData(Host::SceneObject& pivot, float defaultScale, const Velin::BaseLoadComponent& model);

    Host::Ref<Host::SceneObject> Model;        // the placeholder's object
    Host::Ref<Host::SceneObject> ClonedModel;  // the hologram; empty for an entity without a renderer addon
    Host::Ref<Velin::BaseEntity> Entity;
    Host::Ref<Velin::BaseEntityAddonRenderer> Renderer;
};

}  // namespace Fennic::Solvane::SphereHoloViewer
