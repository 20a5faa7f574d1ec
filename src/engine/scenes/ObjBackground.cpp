/*
 * Ties a background's visibility to the current scene. After a frame's delay it registers with the
 * scene controller, and only if that succeeds does it set its first state and subscribe to scene
 * changes. Each change goes through InitializeBackground, which shows or hides the object, applies
 * the clip planes when showing, and then reports it as the current background.
 */
#include "engine/scenes/ObjBackground.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/scenes/TransitionManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {

void ObjBackground::OnComponentAwake() {
    for (const Prop& prop : m_sceneProps) {
        // The reaction holds a bare pointer to the prop, so the subscription is bound to that prop
        // and ends with it. Empty entries are skipped below, as there would be nothing to bind to.
        const auto follow = [&](const Host::Observable<Host::Unit>& event, void (BaseVelinObject::*reaction)()) {
            event.Subscribe([target = prop.Get(), reaction] { (target->*reaction)(); }).AddTo(prop.Get());
        };
        if (prop) {
            follow(OnObjectEnableAsObservable(), &BaseVelinObject::ActivateFromSleep);
            follow(OnObjectDisableAsObservable(), &BaseVelinObject::DisableToSleep);
            follow(OnResetAsObservable(), &BaseVelinObject::ResetToInitial);
        }
    }
}

void ObjBackground::LateInitialize() {
    FollowCurrentSceneAsync().Forget();
}

Host::Task<> ObjBackground::FollowCurrentSceneAsync() {
    co_await Host::NextFrame(Lifetime());
    if (!RegisterToManager()) {
        co_return;
    }
    // The first call is forced because the active flag may already match. An unforced call would
    // then return before the clip planes and the current background are set. The subscription
    // skips the present value, which this call has just handled.
    InitializeBackground(true);
    TransitionManager::Instance()
        .ReactiveCurrentScene()
        .SkipCurrent()
        .Subscribe([this] { InitializeBackground(false); })
        .AddTo(this);
}

bool ObjBackground::RegisterToManager() {
    m_isManaged = VelinManager::Scenes()->RegisterBackground(Self()->InScene().Name(), this);
    if (m_isManaged) {
        m_subjectOnRegistered.Publish();
    }
    return m_isManaged;
}

bool ObjBackground::IsCurrentScene() const {
    return Self()->InScene() == TransitionManager::Instance().CurrentScene();
}

void ObjBackground::InitializeBackground(bool force) {
    const bool isCurrent = IsCurrentScene();
    // When the current scene changes from A to B, a hidden background in C compares false with
    // false and stops here, so only A and B do any work.
    if (!force && IsObjectActive() == isCurrent) {
        return;
    }
    SetBackgroundActiveWithoutScene(isCurrent);
    if (isCurrent && m_isManaged) {
        VelinManager::Objects()->SetCurrentBackground(this);
    }
}

void ObjBackground::SetBackgroundActiveWithoutScene(bool flag) {
    SetIsObjectActive(flag);
    ForceRecalculateObjectActive();  // the scene may have switched it off, and no frame shall show two backgrounds
    if (flag) {
        SetupCameraPlane();
    }
}

void ObjBackground::SetupCameraPlane() const {
    if (m_isChangeCameraPlane) {
        VelinManager::Scenes()->SetCameraNearClip(m_cameraNear);
        VelinManager::Scenes()->SetCameraFarClip(m_cameraFar);
    }
}

Host::Ref<BaseEntityProp> ObjBackground::GetProp(int index) const {
    // A negative index or one equal to the size gives an empty result; with one prop, only 0 reads
    // the list.
    return index >= 0 && index < std::ssize(m_sceneProps) ? m_sceneProps[index] : nullptr;
}

}  // namespace Fennic::Velin
