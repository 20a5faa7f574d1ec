/*
 * Drives an entity's spawning, fade, unseen changes and respawn. Calls such as `Spawn` set flags,
 * which `UpdateAlpha` combines in each frame into a goal for the local alpha. A waiting dither
 * action forces that goal to 0; once the alpha gets there, `ClearDitherActions` runs what waits
 * and lowers the flag, so the next frame can fade in again. Reset, switching off and disposal run
 * the waiting actions early instead of leaving them to a fade that may not finish.
 */
#include "engine/entities/BaseEntity.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "host/base/Errors.h"
#include "host/base/Guarded.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

#include <algorithm>
#include <utility>

namespace Fennic::Velin {

// ---- Its life ----

void BaseEntity::OnComponentAwake() {
    SetCurrentAsRespawn();
    // An entity that is destroyed before the engine is ready still has to run its dither actions, and to release what
    // is attached to it.
    OnDisposeAsObservable()
        .Where([this] { return !IsInitialized(); })
        .Subscribe([this] { LetGoOfEverything(); })
        .AddTo(this);
    OnEntityAwake();
}

void BaseEntity::LateInitialize() {
    OnResetAsObservable().Subscribe([this] { ReturnToInitialState(); }).AddTo(this);
    OnObjectDisableAsObservable()
        .Subscribe([this] {
            SkipDitherActions();
            // A fresh source takes its place before the old one is cancelled, so a move begun from
            // then on is not cancelled with it.
            std::exchange(m_switchingOff, {}).Cancel();
        })
        .AddTo(this);
    OnDisposeAsObservable()
        .Subscribe([this] {
            Host::Guarded([this] { Despawn(); }, this);
            Host::Guarded([this] { OnEntityDispose(); }, this);
            LetGoOfEverything();
        })
        .AddTo(this);
    OnEntityLateInitialize();
}

void BaseEntity::OnFrame() {
    // `TakeChanged()` stands first so that it runs in each of these frames; with the operands
    // swapped, it would be skipped while nobody subscribes.
    if (Place()->TakeChanged() && m_subjectTransformChanged.HasSubscribers()) {
        m_subjectTransformChanged.Publish(Place());
    }
    UpdateAlpha();
    OnEntityUpdate();
}

// Waiting actions may move the entity, so they run before `Respawn` sets the final pose. Children
// are let go before it too, or they would be carried along.
void BaseEntity::ReturnToInitialState() {
    StopMoving();
    Despawn();
    RemoveOverridePivotVoice();
    ClearDitherActions();
    ForceDetachChilds();
    Respawn();
}

// Waiting actions run before their subject completes, because a completed stream would no longer
// call them.
void BaseEntity::LetGoOfEverything() {
    StopMoving();
    ForceDetachChilds();
    m_subjectTransformChanged.Complete();
    ClearDitherActions();
    m_subjectOnEmitDitherAction.Complete();
    ForgetTarget();
    m_attachedEntities.Dispose();
}

// ---- Coming and going ----

void BaseEntity::Spawn() {
    if (!std::exchange(m_isSpawned, true)) {
        m_subjectOnSpawned.Publish();
    }
}

void BaseEntity::Despawn() {
    if (std::exchange(m_isSpawned, false)) {
        m_subjectOnDespawned.Publish();
    }
}

// Lasts only if the other flags agree: an entity shown while not spawned starts at its maximum and
// fades back to 0 from the next frame.
void BaseEntity::ForceSetVisible(bool visible) {
    m_isShowRequested = visible;
    m_localAlpha = visible ? m_maxAlpha : 0;
}

void BaseEntity::SetInitialSpawnFlag(bool targetFlag, bool changeImmediately) {
    InteranlSetInitialSpawnFlag(targetFlag, changeImmediately);
    if (changeImmediately) {
        ForceSetVisible(targetFlag);
        targetFlag ? Spawn() : Despawn();
    }
}

// ---- Alpha ----

void BaseEntity::UpdateAlpha() {
    // A frame of 0.02 s gives 0.02 / 0.5 = 0.04, so 25 such frames lead from 0 to 1.
    const float step = Host::Clock::FrameTime() / DEFAULT_EASING_DURATION;
    const float goal = CurrentTargetFlagVisible() ? m_maxAlpha : 0;
    m_localAlpha = std::clamp(Host::MoveTowards(m_localAlpha, goal, step), 0.0f, 1.0f);
    // Tests the local alpha, not the product below: a global alpha of 0 does not set off the
    // actions.
    if (m_localAlpha == 0) {
        ClearDitherActions();
    }

    float alpha = m_localAlpha;
    if (VelinManager::IsExistAndInitialized()) {
        alpha *= VelinManager::Objects()->GlobalAlpha();
    }
    if (m_alphaContainer) {
        m_alphaContainer->CheckUpdate();
        alpha *= m_alphaContainer->Value();
    }
    m_reactiveAlpha.Set(alpha);
}

std::shared_ptr<FloatMultiplyBlendElement> BaseEntity::CreateAlphaOverrideElement(int priority, float defaultValue) {
    if (!m_alphaContainer) {
        m_alphaContainer = std::make_unique<FloatMultiplyBlendContainer>();
    }
    const auto element = m_alphaContainer->CreateElement(priority, defaultValue);
    // Without this, a disposed layer would still count until another layer changes.
    element->OnDisposedAsObservable()
        .TakeUntil(element->OnSleepRequestedAsObservable())
        .Subscribe([this] { m_alphaContainer->RequestUpdate(); })
        .AddTo(this);
    return element;
}

// ---- Dither actions ----

// Only an entity that is active fades. One that hangs below something inactive would wait for ever.
bool BaseEntity::CanWaitForDither() const {
    return TargetFlagObjectActive() && !IsDisposed() && Self()->IsActiveInHierarchy();
}

void BaseEntity::AddDitherAction(std::function<void()> action) {
    if (!action) {
        return;
    }
    if (CanWaitForDither()) {
        DoDitherActionAsObservable().Subscribe(std::move(action)).AddTo(this);
    } else {
        action();
    }
}

Host::Task<> BaseEntity::DoDitherActionAsync(Host::CancellationToken token) {
    if (CanWaitForDither()) {
        // Cancelling the token ends only the wait. The flag stays up, and the fade goes on.
        m_hasDitherActions = true;
        co_await WaitDitherActionAsync(std::move(token));
    }
}

Host::Task<> BaseEntity::WaitDitherActionAsync(Host::CancellationToken token) {
    co_await Host::WaitWhile([this] { return IsChangingUnseen(); }, std::move(token));
}

// The call itself raises the flag, so the fade starts even if nobody subscribes. Without
// `Take(1)`, a subscriber would run again at each later fade.
Host::Observable<Host::Unit> BaseEntity::DoDitherActionAsObservable() {
    m_hasDitherActions = true;
    return m_subjectOnEmitDitherAction.Take(1);
}

void BaseEntity::ClearDitherActions() {
    // Lowered before publishing, so an action that asks for another unseen change raises it anew
    // and it stays up.
    if (std::exchange(m_hasDitherActions, false)) {
        const Host::Pin pin = Host::PinOf(*this);
        Host::Guarded([this] { m_subjectOnEmitDitherAction.Publish(); }, this);
    }
}

void BaseEntity::SkipDitherActions() {
    const Host::Pin pin = Host::PinOf(*this);
    ClearDitherActions();
    // Asked only after the actions have run, since the flag of a waiting one would make this
    // false.
    if (CurrentTargetFlagVisible()) {
        m_localAlpha = m_maxAlpha;
    }
}

// ---- Pivots ----

Host::Ref<Host::Transform> BaseEntity::GetPivotTransform(int index) const {
    return index == INDEX_BASE_PIVOT ? Place() : InternalGetPivotTransform(index);
}

bool BaseEntity::TryGetPivotTransform(int index, Host::Ref<Host::Transform>& transform) const {
    // A subclass may throw for an index it does not know, or return an empty reference; both give
    // false.
    try {
        transform = GetPivotTransform(index);
    } catch (const std::exception&) {
        transform = nullptr;  // the caller only asks whether there is one
    }
    return static_cast<bool>(transform);
}

Host::Ref<Host::Transform> BaseEntity::OrOwnTransform(const Host::Ref<Host::Transform>& pivot) const {
    return pivot ? pivot : Place();
}

Host::Ref<Host::Transform> BaseEntity::PivotVoice() const {
    return m_overridePivotVoice ? m_overridePivotVoice : OrOwnTransform(m_pivotVoice);
}

void BaseEntity::AddOverridePivotVoice(const Host::Ref<Host::Transform>& pivot) {
    m_overridePivotVoice = pivot;
}

void BaseEntity::RemoveOverridePivotVoice() {
    m_overridePivotVoice = nullptr;
}

// ---- The respawn pose ----

void BaseEntity::SetRespawn(const Host::Ref<Host::Transform>& transform) {
    // The `false` has to match the one in `Respawn`, so that the pose is taken and applied in the
    // same space.
    m_initialiCoodinate = ParamCoodinate(*transform, false);
}

// A move under way or an attachment could override the new pose, so both end before it is applied.
// Subscribers are told last and find the entity in place.
void BaseEntity::Respawn() {
    StopMoving();
    Detach(true);
    m_initialiCoodinate.ApplyToTransform(*Place(), false);
    m_subjectOnRespawned.Publish();
}

// ---- An entity stands for itself ----

bool BaseEntity::TryGetReferencedObject(Host::Ref<Host::Object>& object) {
    object = this;
    return true;
}

bool BaseEntity::TryGetEntity(Host::Ref<BaseEntity>& entity) {
    entity = this;
    return true;
}

}  // namespace Fennic::Velin
