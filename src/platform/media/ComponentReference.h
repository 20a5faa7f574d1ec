// A reference to a template whose object must have a component of type `T`. The template is loaded only on request:
//
//     Fennic::ComponentReference<Door> m_door;        // in content: "m_door": "Sample/Door"
//     const auto handle = m_door.LoadAssetAsync();
#pragma once

#include "host/content/Assets.h"
#include "host/objects/SceneObject.h"

namespace Fennic {

template <class T>
struct ComponentReference : Host::AssetRef<T> {
    /// Loads the whole template.
    Host::AssetHandle<Host::Ref<Host::SceneObject>> LoadAssetAsync() const {
        return Host::Assets::LoadAsync<Host::SceneObject>(this->key);
    }

    /// Whether the asset is a scene object with such a component.
    static bool ValidateAsset(const Host::Ref<Host::Object>& obj) {
        const auto object = obj.As<Host::SceneObject>();
        return object && object->Get<T>();
    }
};

}  // namespace Fennic
