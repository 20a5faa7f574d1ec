// The base class of all scripted scene objects: entities and backgrounds. It waits for the engine, decides in every
// frame whether its scene object is active, can be reset, and is disposed of exactly once.
//
//     class Signpost : public BaseVelinObject {
//         HOST_TYPE(Signpost, BaseVelinObject)
//     protected:
//         void OnComponentAwake() override { ... }    // the engine may not be ready yet
//         void LateInitialize() override { ... }      // now it is
//
// Its scene object must be active in content: an object that has never been active runs no hooks, and so cannot
// activate itself.
#pragma once

#include "foundation/core/UpdateableComponent.h"
#include "host/streams/Stream.h"

#include <optional>

namespace Fennic::Velin {

class BaseVelinObject : public UpdateableComponent {
    HOST_TYPE(BaseVelinObject, UpdateableComponent, HOST_OPERATION(SetIsObjectActive), HOST_OPERATION(DisableToSleep),
              HOST_OPERATION(ActivateFromSleep), HOST_OPERATION(ForceRecalculateObjectActive),
              HOST_OPERATION(ResetToInitial), HOST_OPERATION(Dispose))

public:
    Host::Transform* MyTransform() const { return Place(); }
    Host::SceneObject* MyGameObject() const { return Self(); }

    /// Whether `LateInitialize` has run.
    bool IsInitialized() const { return m_isInitialized; }

    /// Whether the object was disposed of. Its scene object is destroyed at the end of that frame.
    bool IsDisposed() const { return m_isDisposed; }

    // ---- Being active. Changes reach the scene object in the next update step ----

    /// Whether the object should be active. Default: true.
    bool IsObjectActive() const { return m_isObjectActive; }
    void SetIsObjectActive(bool isObjectActive) { m_isObjectActive = isObjectActive; }

    /// Whether the object sleeps. A sleeping object is always inactive.
    bool IsSleep() const { return m_isSleep; }
    void DisableToSleep() { m_isSleep = true; }
    void ActivateFromSleep() { m_isSleep = false; }

    /// Whether the scene object should be active: it does not sleep, `IsObjectActive()` is true, and its class agrees.
    /// Only changes of this value are applied, so a scene object that other code has switched stays as it is until the
    /// next change.
    bool TargetFlagObjectActive() const { return !m_isSleep && m_isObjectActive && TargetFlagObjectActiveOverride(); }

    /// Applies `TargetFlagObjectActive()` immediately if it has changed since it was applied last.
    void RecalculateObjectActive();

    /// Applies `TargetFlagObjectActive()` immediately, even if other code has switched the scene object since.
    void ForceRecalculateObjectActive();

    // ---- Reset and disposal ----

    /// Publishes `OnResetAsObservable()`. The object and its addons then return to their initial state. Does nothing
    /// after disposal.
    void ResetToInitial();

    /// Disposes of the object, and destroys its scene object at the end of the frame. Also called when the component is
    /// destroyed in any other way. Later calls do nothing.
    virtual void Dispose();

    // ---- Streams ----

    /// Publishes one item after `LateInitialize`, also to later subscribers. Completes without an item if the object is
    /// disposed of before.
    Host::Observable<Host::Unit> OnLaterInitializeAsObservable() const { return m_subjectOnLaterInitialize; }

    /// Publishes one item at each reset. Completes at disposal.
    Host::Observable<Host::Unit> OnResetAsObservable() const { return m_subjectOnReset; }

    /// Publish one item each time this component has activated or deactivated its scene object.
    Host::Observable<Host::Unit> OnObjectEnableAsObservable() const { return m_subjectOnObjectEnable; }
    Host::Observable<Host::Unit> OnObjectDisableAsObservable() const { return m_subjectOnObjectDisable; }

    /// Publishes one item at disposal, also to later subscribers.
    Host::Observable<Host::Unit> OnDisposeAsObservable() const { return m_subjectOnDispose; }

protected:
    BaseVelinObject() = default;

    /// Lets a subclass keep the scene object inactive.
    virtual bool TargetFlagObjectActiveOverride() const { return true; }

    /// Called once, when the component is created.
    virtual void OnComponentAwake() = 0;

    /// Called once, when the engine is ready. If it is ready already, that is right after `OnComponentAwake`.
    virtual void LateInitialize() = 0;

    void OnCreated() final;
    void OnDestroyed() final;

private:
    void OnVelinReady();
    void LateStart();
    void InternalSetObjectActive(bool flag);

    bool m_isInitialized = false;
    bool m_isDisposed = false;
    bool m_isBeingDestroyed = false;
    bool m_isSleep = false;
    bool m_isObjectActive = true;
    std::optional<bool> m_appliedFlag;  // the value of `TargetFlagObjectActive()` that was applied last

    Host::OneShot<Host::Unit> m_subjectOnLaterInitialize;
    Host::Subject<Host::Unit> m_subjectOnReset;
    Host::Subject<Host::Unit> m_subjectOnObjectEnable;
    Host::Subject<Host::Unit> m_subjectOnObjectDisable;
    Host::OneShot<Host::Unit> m_subjectOnDispose;
};

}  // namespace Fennic::Velin
