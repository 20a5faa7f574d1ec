// A thing that the story can show, move and attach: the player, a character, a prop, a window. Entities come and go by
// fading, and their scene object is switched off while they are neither spawned nor visible.
//
//     entity->SetIsShowRequested(true);
//     entity->Spawn();                                // fades in; `Spawn` alone shows nothing
//     entity->AddDitherAction([=] { ... });           // fades out, does this unseen, and fades in again
//     co_await entity->MoveToAsync(hand, {}, ParamEntityEasing(), ObjectAttachModeType::Constraint);
//
// The entity comes first among the components of its scene object, its addons after it. The fade is drawn by a renderer
// addon: without one, the entity stays as it is until it vanishes half a second later.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/contracts/IInitialSpawn.h"
#include "engine/entities/BaseVelinObject.h"
#include "engine/entities/EntityType.h"
#include "engine/entities/IEntityTargetable.h"
#include "engine/entities/ParamCoodinate.h"
#include "engine/entities/ParamEntityEasing.h"
#include "engine/entities/ParamEntityTarget.h"
#include "foundation/animation/FloatMultiplyBlendContainer.h"
#include "host/frame/Task.h"
#include "host/objects/SceneObject.h"
#include "host/streams/ReactiveList.h"
#include "host/tweens/Sequence.h"

#include <functional>
#include <memory>
#include <optional>

namespace Host {
class FollowConstraint;
}

namespace Fennic::Velin {

class SequenceProcessor;

class BaseEntity : public BaseVelinObject, public IEntityTargetable, public IInitialSpawnEntity {
    HOST_TYPE(BaseEntity, BaseVelinObject, HOST_FIELD(m_pivotVoice), HOST_FIELD(m_pivotEmotionPopup),
              HOST_OPERATION(Spawn), HOST_OPERATION(Despawn), HOST_OPERATION(SetIsShowRequested),
              HOST_OPERATION(ForceSetVisible), HOST_OPERATION(SetIsPernament), HOST_OPERATION(SetLocalAlpha),
              HOST_OPERATION(SetMaxAlpha), HOST_OPERATION(SkipDitherActions), HOST_OPERATION(ClearDitherActions),
              HOST_OPERATION(SetPivotVoiceEditable), HOST_OPERATION(AddOverridePivotVoice),
              HOST_OPERATION(RemoveOverridePivotVoice), HOST_OPERATION(SetPivotEmotionPopupEditable),
              HOST_OPERATION(SetCurrentAsRespawn), HOST_OPERATION(SetRespawn), HOST_OPERATION(Respawn),
              HOST_OPERATION(MoveToTransform), HOST_OPERATION(Detach), HOST_OPERATION(ForceDetachChilds),
              HOST_OPERATION(RecalculateConstraintOffset))

public:
    using EntityType = Velin::EntityType;

    /// The pivot index that means the entity's own transform.
    static constexpr int INDEX_BASE_PIVOT = -1;

    /// The seconds that a fade between 0 and 1 takes.
    static constexpr float DEFAULT_EASING_DURATION = 0.5f;

    /// A permanent entity stays in its container when a preload leaves it out, and only sleeps.
    bool IsPernament() const { return m_isPernament; }
    void SetIsPernament(bool isPernament) { m_isPernament = isPernament; }

    // ---- Coming and going ----

    /// A spawned entity keeps its scene object active. Both calls do nothing when it is so already.
    bool IsSpawned() const { return m_isSpawned; }
    void Spawn();
    void Despawn();

    /// Whether the entity is asked to be shown. It fades in while it is also spawned.
    bool IsShowRequested() const { return m_isShowRequested; }
    void SetIsShowRequested(bool isShowRequested) { m_isShowRequested = isShowRequested; }

    /// Sets the show request and skips the fade. The spawn state stays.
    void ForceSetVisible(bool visible);

    /// Says whether the entity begins spawned. With `changeImmediately` it also comes or goes now, without a fade.
    void SetInitialSpawnFlag(bool targetFlag, bool changeImmediately) final;

    /// Whether it fades in rather than out: it is spawned and shown, and no dither action waits.
    bool CurrentTargetFlagVisible() const { return m_isSpawned && m_isShowRequested && !m_hasDitherActions; }
    bool IsRendererVisible() const { return m_localAlpha > 0; }

    Host::Observable<Host::Unit> OnSpawnedAsObservable() const { return m_subjectOnSpawned; }
    Host::Observable<Host::Unit> OnDespawnedAsObservable() const { return m_subjectOnDespawned; }

    // ---- Alpha, from 0 (unseen) to 1 (opaque) ----

    /// The entity's own fade value.
    float LocalAlpha() const { return m_localAlpha; }
    void SetLocalAlpha(float alpha) { m_localAlpha = alpha; }

    /// What the local alpha moves to while the entity is shown. 1 at first.
    float MaxAlpha() const { return m_maxAlpha; }
    void SetMaxAlpha(float alpha) { m_maxAlpha = alpha; }

    /// The final alpha: the local one, times the object controller's global one, times all overrides. It is worked out
    /// in each frame in which the entity is active.
    Host::ReadOnlyValue<float> ReactiveDitherAlpha() const { return m_reactiveAlpha.ReadOnly(); }

    /// Adds a factor to the final alpha. The caller sets its value, and disposes of it to take it away.
    std::shared_ptr<FloatMultiplyBlendElement> CreateAlphaOverrideElement(int priority, float defaultValue);

    // ---- Dither actions: work that must not be seen. The entity fades out for it, and in again afterwards ----

    /// Runs `action` once: when the alpha reaches 0, or the entity is reset, switched off or disposed of. Runs it
    /// inside the call when the entity should be inactive. An empty action is ignored.
    void AddDitherAction(std::function<void()> action);

    /// The same for an action that takes `state`.
    template <class TState, class Action>
    void AddDitherActionWithState(TState state, Action action) {
        AddDitherAction([state = std::move(state), action = std::move(action)] { action(state); });
    }

    /// Fades the entity out, and ends in the frame in which it is unseen; at once when it should be inactive.
    Host::Task<> DoDitherActionAsync(Host::CancellationToken token = {});

    /// Ends in a later frame, when no dither action waits any more or the entity should be inactive.
    Host::Task<> WaitDitherActionAsync(Host::CancellationToken token = {});

    /// Fades the entity out. The stream gives one item when the dither actions run.
    Host::Observable<Host::Unit> DoDitherActionAsObservable();

    /// Runs the waiting actions now. A failure of one is logged.
    void ClearDitherActions();

    /// The same, and an entity that is shown is back at `MaxAlpha()` at once.
    void SkipDitherActions();

    // ---- Pivots ----

    /// The transform of a pivot, which each kind numbers in its own way. `INDEX_BASE_PIVOT` is the entity's own.
    Host::Ref<Host::Transform> GetPivotTransform(int index) const;

    /// Returns false when the look-up fails or finds nothing.
    bool TryGetPivotTransform(int index, Host::Ref<Host::Transform>& transform) const;

    /// Where the entity's voice comes from: the override, else the authored pivot, else its own transform.
    Host::Ref<Host::Transform> PivotVoice() const;
    const Host::Ref<Host::Transform>& PivotVoiceEditable() const { return m_pivotVoice; }
    void SetPivotVoiceEditable(const Host::Ref<Host::Transform>& pivot) { m_pivotVoice = pivot; }

    /// There is one override: a second replaces the first, and a reset removes it.
    void AddOverridePivotVoice(const Host::Ref<Host::Transform>& pivot);
    void RemoveOverridePivotVoice();

    /// Where emotion icons pop up: the authored pivot, else the entity's own transform.
    Host::Ref<Host::Transform> PivotEmotionPopup() const { return OrOwnTransform(m_pivotEmotionPopup); }
    const Host::Ref<Host::Transform>& PivotEmotionPopupEditable() const { return m_pivotEmotionPopup; }
    void SetPivotEmotionPopupEditable(const Host::Ref<Host::Transform>& pivot) { m_pivotEmotionPopup = pivot; }

    // ---- The respawn pose. At first it is the world pose at creation: for a loaded entity, that of its template ----

    void SetCurrentAsRespawn() { SetRespawn(Place()); }
    void SetRespawn(const Host::Ref<Host::Transform>& transform);

    /// Detaches the entity and puts it at its respawn pose. A reset despawns it, and then does this.
    void Respawn();
    Host::Observable<Host::Unit> OnRespawnedAsObservable() const { return m_subjectOnRespawned; }

    // ---- Addons: components of the entity's own scene object, never of its children ----

    /// The first one of the type; empty when there is none.
    template <class TAddon>
    Host::Ref<TAddon> GetAddon() const {
        return Self()->template Get<TAddon>();
    }

    template <class TAddon>
    Host::ScratchList<Host::Ref<TAddon>> GetAddons() const {
        return Self()->template GetAll<TAddon>();
    }

    template <class TAddon>
    bool TryGetAddon(Host::Ref<TAddon>& addon) const {
        addon = GetAddon<TAddon>();
        return static_cast<bool>(addon);
    }

    // ---- An entity stands for itself ----

    bool TryGetReferencedObject(Host::Ref<Host::Object>& object) override;
    bool TryGetEntity(Host::Ref<BaseEntity>& entity) override;

    // ==== Moving and attaching: BaseEntityMovement.cpp ====

    /// Attaches the entity to `target` as `attachMode` says, and brings it to `coord`, which counts from the target:
    /// inside the call, or along `ease`. With `isDither` the entity fades out first.
    ///
    /// An eased move stops where it is, without an error, when the token fires, another eased move begins, or the
    /// entity is reset, switched off or disposed of. A missing target fails with `EntityTargetNotExistException`.
    virtual Host::Task<> MoveToAsync(ParamEntityTarget target, ParamCoodinate coord,
                                     std::optional<ParamEntityEasing> ease = {},
                                     ObjectAttachModeType attachMode = ObjectAttachModeType::Keep,
                                     bool isDither = false, Host::Ref<SequenceProcessor> processor = {},
                                     Host::CancellationToken token = {});

    /// Puts the entity at the world pose of `transform`. It stays attached.
    void MoveToTransform(const Host::Ref<Host::Transform>& transform);
    virtual void MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation);

    /// The pose that `coord` means at `destination`: in the world, but for `Self` in the space of the entity's parent.
    glm::vec3 GetTargetPosition(const ParamEntityTarget& destination, const ParamCoodinate& coord,
                                const SequenceProcessor* processor) const;
    glm::quat GetTargetRotation(const ParamEntityTarget& destination, const ParamCoodinate& coord,
                                const SequenceProcessor* processor) const;

    /// The tween of an eased move of this entity. It runs once it is played or awaited.
    Host::Sequence CreateMoveTweenSequence(const ParamCoodinate& coord, const Host::Ref<Host::Transform>& pivot,
                                           const ParamEntityEasing& ease);

    /// A tween that moves all that `coord` does not keep, and lasts `ease.Duration` even if that is nothing. Its end is
    /// worked out now, and does not follow the pivot.
    static Host::Sequence CreateGeneralMoveTween(const Host::Ref<Host::Transform>& transform,
                                                 const ParamCoodinate& coord, const Host::Ref<Host::Transform>& pivot,
                                                 const ParamEntityEasing& ease);

    /// The entity's transform, in each frame in which its world pose has changed. Ends at disposal.
    Host::Observable<Host::Ref<Host::Transform>> TransformChangedAsObservable() const {
        return m_subjectTransformChanged;
    }

    // ---- Attaching. An entity hangs on at most one target. `targetEntity` owns that transform, and may be empty ----

    /// Makes the entity a child of the target. An empty target only detaches it; so does one below the entity itself,
    /// which throws `ArgumentException`.
    void AttachParentizeTo(const Host::Ref<BaseEntity>& targetEntity, const Host::Ref<Host::Transform>& targetTransform,
                           bool stayPosition);

    /// Lets the entity follow the target without becoming its child. The constraint keeps its old offsets: call
    /// `RecalculateConstraintOffset()` to hold the present pose.
    void AttachConstraintTo(const Host::Ref<BaseEntity>& targetEntity,
                            const Host::Ref<Host::Transform>& targetTransform);

    /// An entity that was a child of its target becomes a root of its home scene. Without one it survives scene
    /// changes. `stayPosition` keeps its world pose rather than its local one.
    void Detach(bool stayPosition);

    /// Detaches all entities that hang on this one. They stay where they are.
    void ForceDetachChilds();

    /// Makes the constraint hold the entity's present pose relative to its target.
    void RecalculateConstraintOffset();

    /// `Unknown` until the entity is first attached or detached, which counts as attached.
    ObjectAttachModeType TargetAttachMode() const { return m_targetAttachMode; }
    bool IsAttached() const { return m_targetAttachMode != ObjectAttachModeType::Detach; }

    /// What the entity hangs on; empty when there is nothing.
    const Host::Ref<Host::Transform>& TargetAttachTransform() const { return m_targetAttachTransform; }

    /// The scene from which the entity was taken when it became a child of its target. It ends with that scene, whoever
    /// carries it then.
    const Host::Scene& HomeScene() const { return m_homeScene; }

    /// The entities that hang on this one.
    const Host::ReactiveList<Host::Ref<BaseEntity>>& AttachedEntities() const { return m_attachedEntities; }

    /// The constraint of the entity's scene object. One is added when there is none.
    Host::Ref<Host::FollowConstraint> AttachParentConstraint();

protected:
    BaseEntity() = default;

    /// The final alpha.
    float Alpha() const { return m_reactiveAlpha.Value(); }

    /// `pivot`, or the entity's own transform when that is unset.
    Host::Ref<Host::Transform> OrOwnTransform(const Host::Ref<Host::Transform>& pivot) const;

    /// For code that moves the entity while its mode may be `Constraint`. The first lets go of it; the second holds it
    /// at its new pose, or detaches it when the target has gone meanwhile.
    void SuspendConstraint();
    void ResumeConstraint();

    // ---- What a kind of entity overrides ----

    /// Called at creation, after the respawn pose was recorded.
    virtual void OnEntityAwake() {}

    /// Called when the engine is ready.
    virtual void OnEntityLateInitialize() {}

    /// Called in each frame in which the entity is active, after its alpha was worked out.
    virtual void OnEntityUpdate() {}

    /// Called at disposal, if `OnEntityLateInitialize` was.
    virtual void OnEntityDispose() {}

    virtual void InteranlSetInitialSpawnFlag(bool /*targetFlag*/, bool /*changeImmediately*/) {}

    /// Never asked for `INDEX_BASE_PIVOT`.
    virtual Host::Ref<Host::Transform> InternalGetPivotTransform(int /*index*/) const { return Place(); }

    /// The instant move.
    virtual void InternalApplyCoodinate(const ParamCoodinate& coord, const Host::Ref<Host::Transform>& pivot);

    /// The eased move: the general tween, with the constraint suspended from now to its end.
    virtual Host::Sequence InternalCreateMoveTweenSequence(const ParamCoodinate& coord,
                                                           const Host::Ref<Host::Transform>& pivot,
                                                           const ParamEntityEasing& ease);

    bool TargetFlagObjectActiveOverride() const override { return m_localAlpha > 0 || m_isSpawned; }
    void OnComponentAwake() override;
    void LateInitialize() override;
    void OnFrame() final;

private:
    void UpdateAlpha();
    bool CanWaitForDither() const;
    void ReturnToInitialState();
    void LetGoOfEverything();

    void MoveTo(const ParamEntityTarget& target, const ParamCoodinate& coord, ObjectAttachModeType attachMode,
                const SequenceProcessor* processor);
    Host::Ref<Host::Transform> GetTargetTransform(const ParamEntityTarget& target,
                                                  const SequenceProcessor* processor) const;
    void CheckAttach(const ParamEntityTarget& target, ObjectAttachModeType attachMode,
                     const SequenceProcessor* processor);
    void RememberTarget(ObjectAttachModeType mode, const Host::Ref<BaseEntity>& entity,
                        const Host::Ref<Host::Transform>& transform);
    void ForgetTarget();
    void RememberHomeScene();
    void ReturnToHomeScene();
    void CancelSmoothTween();

    // What each frame reads comes first, and lies together.
    bool m_isSpawned = false;
    bool m_isShowRequested = false;
    bool m_hasDitherActions = false;
    bool m_isPernament = false;
    float m_localAlpha = 0;
    float m_maxAlpha = 1;
    Host::ReactiveValue<float> m_reactiveAlpha;
    std::unique_ptr<FloatMultiplyBlendContainer> m_alphaContainer;  // made for the first override

    Host::Ref<Host::Transform> m_pivotVoice;
    Host::Ref<Host::Transform> m_pivotEmotionPopup;
    Host::Ref<Host::Transform> m_overridePivotVoice;
    ParamCoodinate m_initialiCoodinate;  // the respawn pose, in the world

    Host::Subject<Host::Unit> m_subjectOnEmitDitherAction;
    Host::Subject<Host::Ref<Host::Transform>> m_subjectTransformChanged;
    Host::Subject<Host::Unit> m_subjectOnSpawned;
    Host::Subject<Host::Unit> m_subjectOnDespawned;
    Host::Subject<Host::Unit> m_subjectOnRespawned;

    std::optional<Host::CancellationSource> m_ctsSmoothTween;
    ObjectAttachModeType m_targetAttachMode = ObjectAttachModeType::Unknown;
    Host::Ref<Host::Transform> m_targetAttachTransform;
    Host::Ref<BaseEntity> m_targetAttachEntity;
    Host::Scene m_homeScene;
    Host::Subscription m_homeUnloading;
    Host::ReactiveList<Host::Ref<BaseEntity>> m_attachedEntities;
    Host::Ref<Host::FollowConstraint> m_attachParentConstraint;
};

}  // namespace Fennic::Velin
