// The model that the holo viewer shows, and its hologram. The hologram is a copy of the model's visuals and of the
// transforms that carry them, bones included, and of nothing else. It shares the model's materials, so it fades and
// changes its look with the model. Keep the model spawned, out of sight if necessary.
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
    /// Replaces the hologram with one of the entity that `model` has loaded, centred on the pivot. Scales the pivot so
    /// that the diagonal of the hologram's bounds is `defaultScale` metres. Does nothing if this model is shown
    /// already.
    void SetData(Host::SceneObject& pivot, float defaultScale, const Velin::BaseLoadComponent& model);

    Host::Ref<Host::SceneObject> Model;        // the placeholder's object
    Host::Ref<Host::SceneObject> ClonedModel;  // the hologram; empty for an entity without a renderer addon
    Host::Ref<Velin::BaseEntity> Entity;
    Host::Ref<Velin::BaseEntityAddonRenderer> Renderer;
};

}  // namespace Fennic::Solvane::SphereHoloViewer
