#include "engine/entities/BaseVelinObject.h"

#include "engine/core/hub/VelinManager.h"
#include "host/base/Guarded.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/streams/TimeStreams.h"

#include <utility>

namespace Fennic::Velin {

// ---- Starting ----

void BaseVelinObject::OnCreated() {
    OnComponentAwake();
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { OnVelinReady(); }).AddTo(this);
}

void BaseVelinObject::OnVelinReady() {
    if (m_isDisposed) {
        return;
    }
    // One object's failure must not fail the start of the engine.
    Host::Guarded(
        [this] {
            LateInitialize();
            m_isInitialized = true;
            Host::EveryLateUpdate().Take(1).Subscribe([this] { LateStart(); }).AddTo(this);
            m_subjectOnLaterInitialize.Fire();
        },
        this);
}

// ---- Being active ----

// The shared stream goes on while the scene object is inactive, which is how it comes back.
void BaseVelinObject::LateStart() {
    Host::EveryUpdate().Subscribe([this] { RecalculateObjectActive(); }).AddTo(this);
    RecalculateObjectActive();
}

void BaseVelinObject::RecalculateObjectActive() {
    if (m_appliedFlag != TargetFlagObjectActive()) {
        ForceRecalculateObjectActive();
    }
}

void BaseVelinObject::ForceRecalculateObjectActive() {
    const bool flag = TargetFlagObjectActive();
    const bool wasActive = Self()->IsActiveSelf();
    // A new value is published even if other code has switched the scene object before.
    if (std::exchange(m_appliedFlag, flag).value_or(wasActive) != flag || wasActive != flag) {
        InternalSetObjectActive(flag);
    }
}

void BaseVelinObject::InternalSetObjectActive(bool flag) {
    const Host::Pin pin = Host::PinOf(*this);
    Self()->SetActive(flag);
    (flag ? m_subjectOnObjectEnable : m_subjectOnObjectDisable).Publish();
}

// ---- Reset and disposal ----

void BaseVelinObject::ResetToInitial() {
    m_subjectOnReset.Publish();
}

void BaseVelinObject::Dispose() {
    if (std::exchange(m_isDisposed, true)) {
        return;
    }
    const Host::Pin pin = Host::PinOf(*this);
    if (!m_isBeingDestroyed) {
        Host::Destroy(Self());
    }
    Host::Guarded([this] { m_subjectOnLaterInitialize.Complete(); }, this);
    Host::Guarded([this] { m_subjectOnReset.Complete(); }, this);
    Host::Guarded([this] { m_subjectOnDispose.Fire(); }, this);
}

void BaseVelinObject::OnDestroyed() {
    m_isBeingDestroyed = true;  // perhaps alone: then the scene object stays
    Dispose();
}

}  // namespace Fennic::Velin
