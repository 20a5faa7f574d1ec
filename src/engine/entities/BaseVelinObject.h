// The root of all scripted scene objects: entities and backgrounds. It waits for the engine, decides in every frame
// whether its scene object is active, can be reset, and is disposed of exactly once.
//
//     class Signpost : public BaseVelinObject {
//         HOST_TYPE(Signpost, BaseVelinObject)
//     protected:
//         void OnComponentAwake() override { ... }    // the engine may not be ready yet
//         void LateInitialize() override { ... }      // now it is
//
// Author its scene object active: one that was never active has had no hook, and never comes on by itself.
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

    /// Whether it was disposed of. Its scene object is there until the end of that frame.
    bool IsDisposed() const { return m_isDisposed; }

    // ---- Being active. The scene object follows in the next update step ----

    /// The caller's wish that the object be active. True at first.
    bool IsObjectActive() const { return m_isObjectActive; }
    void SetIsObjectActive(bool isObjectActive) { m_isObjectActive = isObjectActive; }

    /// An object that sleeps is inactive, whatever else asks for it.
    bool IsSleep() const { return m_isSleep; }
    void DisableToSleep() { m_isSleep = true; }
    void ActivateFromSleep() { m_isSleep = false; }

    /// Whether the scene object should be active: it is awake, wished for, and its own kind agrees. Only changes of
    /// this are applied, so whoever switches the scene object by hand has his way until the next one.
    bool TargetFlagObjectActive() const { return !m_isSleep && m_isObjectActive && TargetFlagObjectActiveOverride(); }

    /// Applies `TargetFlagObjectActive()` inside the call.
    void ForceRecalculateObjectActive();

    // ---- Reset and disposal ----

    /// Tells all who follow `OnResetAsObservable()` to return to their initial state. Does nothing after disposal.
    void ResetToInitial();

    /// Ends the object, and destroys its scene object at the end of the frame. A second call does nothing. Any other
    /// destruction leads here too.
    virtual void Dispose();

    // ---- Streams ----

    /// One item after `LateInitialize`, also for those who ask later. Ends empty when the object is disposed of before.
    Host::Observable<Host::Unit> OnLaterInitializeAsObservable() const { return m_subjectOnLaterInitialize; }

    /// One item for each reset. Ends at disposal.
    Host::Observable<Host::Unit> OnResetAsObservable() const { return m_subjectOnReset; }

    /// One item each time this component has switched its scene object on, or off.
    Host::Observable<Host::Unit> OnObjectEnableAsObservable() const { return m_subjectOnObjectEnable; }
    Host::Observable<Host::Unit> OnObjectDisableAsObservable() const { return m_subjectOnObjectDisable; }

    /// One item at disposal, also for those who ask later.
    Host::Observable<Host::Unit> OnDisposeAsObservable() const { return m_subjectOnDispose; }

protected:
    BaseVelinObject() = default;

    /// Lets a subclass keep the scene object inactive.
    virtual bool TargetFlagObjectActiveOverride() const { return true; }

    /// Called once, when the component is created.
    virtual void OnComponentAwake() = 0;

    /// Called once, when the engine is ready: right after `OnComponentAwake` if it is ready by then.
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
