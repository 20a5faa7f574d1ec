/*
 * Builds the hologram of a loaded entity and fits it to the pivot. `SetData` destroys the previous
 * hologram, finds the entity and its renderer addon on the parent of the placeholder's transform,
 * and lets `HoloClone` rebuild that tree under the pivot with its visuals. The bounds of the
 * original then decide where the copy sits and how the pivot is scaled. The model must be loaded
 * and have a parent transform before the call.
 */
#include "game/devices/props/holo_viewer/ModelData.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/scenes/placed/BaseLoadComponent.h"
#include "host/objects/Destruction.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::SphereHoloViewer {
namespace {

/// Copies a tree of transforms with their visuals. What a visual names inside the tree, its copy names in the copy.
class HoloClone final : private Host::CopyLinks {
public:
    static Host::Ref<Host::SceneObject> Of(const Host::SceneObject& source, const Host::Ref<Host::Transform>& parent) {
        const auto root = Host::SceneObject::Create("Hologram", parent);
        root->SetActive(false);  // no visual is enabled before it has its fields
        HoloClone clone;
        clone.CopyStructure(source, *root);
        // Fields are copied in a second pass, when the whole tree is in the map. A visual may name
        // a transform that the walk creates later, such as a bone, and would otherwise keep
        // pointing into the original.
        for (const auto& [original, copy] : clone.m_visuals) {
            Host::TypeOf(*original).CopyFields(dynamic_cast<const void*>(original), dynamic_cast<void*>(copy), &clone);
        }
        root->SetActive(true);
        return root;
    }

private:
    void CopyStructure(const Host::SceneObject& source, Host::SceneObject& copy) {
        copy.SetLayer(source.Layer());
        m_copies.emplace(source.Place(), copy.Place());
        for (const auto& visual : source.GetAll<Host::Visual>()) {
            Host::Component* const added = copy.Add(Host::TypeOf(*visual)).Get();
            m_copies.emplace(visual.Get(), added);
            m_visuals.emplace_back(visual.Get(), added);
        }
        for (const Host::Transform* const child : source.Place()->Children()) {
            const auto childCopy = Host::SceneObject::Create(child->ObjectName(), copy.Place());
            childCopy->SetActive(child->Self()->IsActiveSelf());
            childCopy->Place()->SetLocalPose(child->LocalPose());
            childCopy->Place()->SetLocalScale(child->LocalScale());
            CopyStructure(*child->Self(), *childCopy);
        }
    }

    Host::Object* Follow(Host::Object* original) const override {
        const auto found = m_copies.find(original);
        return found != m_copies.end() ? found->second : original;
    }

    std::unordered_map<const Host::Object*, Host::Object*> m_copies;
    std::vector<std::pair<const Host::Component*, Host::Component*>> m_visuals;
};

}  // namespace

void ModelData::SetData(Host::SceneObject& pivot, float defaultScale, const Velin::BaseLoadComponent& model) {
    if (Model == model.Self()) {
        return;
    }
    Host::Destroy(std::exchange(ClonedModel, nullptr));
    const Host::Transform& instance = *model.Place()->Parent();
    Model = model.Self();
    Entity = instance.Self()->Get<Velin::BaseEntity>();
    Renderer = instance.Self()->Get<Velin::BaseEntityAddonRenderer>();
    if (!Renderer) {
        return;
    }

    const Host::Bounds bounds = Renderer->GetCombinedBounds();
    ClonedModel = HoloClone::Of(*instance.Self(), pivot.Place());
    // Puts the centre of the bounds, not the entity's origin, on the pivot. With the entity at (5,
    // 0, 2) and the centre at (5, 1, 2), the copy's origin lands at (0, -1, 0).
    ClonedModel->Place()->SetLocalPose({instance.Position() - bounds.Centre(), instance.Rotation()});
    ClonedModel->Place()->SetLocalScale(instance.WorldScale());

    const float diagonal = glm::length(bounds.Size());
    // Bounds of 2 x 3 x 6 have a diagonal of 7, so a `defaultScale` of 0.7 gives 0.1. Empty bounds
    // leave the scale at 1 instead of dividing by zero.
    pivot.Place()->SetLocalScale(glm::vec3(diagonal > 0 ? defaultScale / diagonal : 1));
}

}  // namespace Fennic::Solvane::SphereHoloViewer
