// The scenery of a background scene. It is visible only while its scene is the current one, and then also sets the
// camera's clip planes and the look of the characters. Its props sleep, wake and reset together with it.
//
//     {"$name": "Harbour", "$components": [{"$type": "ObjBackground", "m_cameraFar": 300, "m_sceneProps": ["#boat"]}]}
//
// The sub-scenes of an event scene are never the current scene, so a background in one of them stays hidden.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/contracts/IObjBackground.h"
#include "engine/entities/BaseVelinObject.h"
#include "foundation/data/ColorDefine.h"
#include "host/objects/SceneObject.h"

#include <vector>

namespace Fennic::Velin {

class BaseEntityProp;

class ObjBackground : public BaseVelinObject, public IObjBackground {
    HOST_TYPE(ObjBackground, BaseVelinObject, HOST_FIELD(m_forceSetClearColor), HOST_FIELD(m_clearColor),
              HOST_FIELD(m_isChangeTexture), HOST_FIELD(m_charaTextureType), HOST_FIELD(m_isChangeCharaColor),
              HOST_FIELD(m_charaColor), HOST_FIELD(m_sceneProps), HOST_FIELD(m_isChangeCameraPlane),
              HOST_FIELD(m_cameraNear), HOST_FIELD(m_cameraFar), HOST_OPERATION(SetBackgroundActiveWithoutScene),
              HOST_OPERATION(SetupOnContinueSequence))

    using Prop = Host::Ref<BaseEntityProp>;

public:
    /// Whether its scene is the current one.
    bool IsCurrentScene() const;

    /// Publishes one item when the scene controller has registered the background, one frame after the engine and the
    /// scene are ready.
    Host::Observable<Host::Unit> OnRegisteredAsObservable() const { return m_subjectOnRegistered; }

    /// Shows or hides the background, whichever scene is current. Showing it also applies its clip planes.
    void SetBackgroundActiveWithoutScene(bool flag);

    /// Applies the clip planes again. Called after a scene change in which the background's scene stayed loaded.
    void SetupOnContinueSequence() { SetupCameraPlane(); }

    // ---- Settings that apply while this is the current background ----

    bool IsForceSetClearColor() const override { return m_forceSetClearColor; }
    Host::Color ClearColor() const override { return m_clearColor; }

    /// Whether characters use their textures of `DefaultTextureType()` instead of the normal ones.
    bool IsChangeTexture() const { return m_isChangeTexture; }
    ObjectTextureType DefaultTextureType() const { return m_charaTextureType; }

    /// Whether characters are tinted with `CharaColor()` instead of white.
    bool IsChangeCharaColor() const { return m_isChangeCharaColor; }
    Host::Color CharaColor() const { return m_charaColor; }

    /// Whether the background sets the camera's clip planes.
    bool IsChangeCameraPlane() const { return m_isChangeCameraPlane; }

    // ---- Scene props, which sequences address by their index. Entries may be empty ----

    const std::vector<Prop>& Props() const { return m_sceneProps; }
    const std::vector<Prop>& GetAllProp() const { return m_sceneProps; }
    void AddProp(Prop prop) { m_sceneProps.push_back(std::move(prop)); }

    /// Returns the prop at this index. Empty for an index outside the list.
    Prop GetProp(int index) const;

    // ---- Addons: further components on its own object ----

    template <class TAddon>
    Host::Ref<TAddon> GetAddon() const {
        return Self()->Get<TAddon>();
    }
    template <class TAddon>
    bool TryGetAddon(Host::Ref<TAddon>& addon) const {
        addon = GetAddon<TAddon>();
        return addon != nullptr;
    }

protected:
    void OnComponentAwake() override;
    void LateInitialize() override;

    /// Returns false if the scene controller does not manage the background's scene.
    bool RegisterToManager();

    /// Shows the background if its scene is the current one, and hides it otherwise. Without `force`, does nothing if
    /// it is in that state already.
    void InitializeBackground(bool force);
    void SetupCameraPlane() const;

private:
    Host::Task<> FollowCurrentSceneAsync();

    bool m_forceSetClearColor = false;
    Host::Color m_clearColor = ColorDefine::Black;
    bool m_isChangeTexture = true;
    ObjectTextureType m_charaTextureType = ObjectTextureType::Normal;
    bool m_isChangeCharaColor = false;
    Host::Color m_charaColor = ColorDefine::White;
    std::vector<Prop> m_sceneProps;
    bool m_isChangeCameraPlane = true;
    float m_cameraNear = 0.01f;  // metres
    float m_cameraFar = 2000;    // metres

    bool m_isManaged = false;
    Host::Subject<Host::Unit> m_subjectOnRegistered;
};

}  // namespace Fennic::Velin
