// A thing that the story can show, move and attach: the player, a character, a prop, a window. Entities fade in and
// out, and their scene object is inactive while they are neither spawned nor visible.
//
//     entity->SetIsShowRequested(true);
//     entity->Spawn();                                // fades in; `Spawn` alone shows nothing
//     entity->AddDitherAction([=] { ... });           // fades out, does this unseen, and fades in again
//     co_await entity->MoveToAsync(hand, {}, ParamEntityEasing(), ObjectAttachModeType::Constraint);
//
// List the entity first among the components of its scene object, and its addons after it. A renderer addon draws the
// fade: without one, a despawned entity stays opaque for half a second and then disappears.
//
// Begin here to read this folder. `looks/` draws the entities, `addons/` and `events/` give them optional behaviour,
// `loading/` holds the containers that load them, and `pictures/` the sprites and icons. `VelinObjectController` finds
// every entity.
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
#include "host/frame/RunSlot.h"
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

    /// The duration of a fade between alpha 0 and 1, in seconds.
    static constexpr float DEFAULT_EASING_DURATION = 0.5f;

    /// Whether a character or avatar stays loaded, asleep, when a preload does not list it. By default it is destroyed.
    bool IsPernament() const { return m_isPernament; }
    void SetIsPernament(bool isPernament) { m_isPernament = isPernament; }

    // ---- Coming and going ----

    /// Whether the entity is spawned, which keeps its scene object active. `Spawn` and `Despawn` do nothing if the
    /// entity is in that state already.
    bool IsSpawned() const { return m_isSpawned; }
    void Spawn();
    void Despawn();

    /// Whether the entity should be visible while it is spawned. Default: false.
    bool IsShowRequested() const { return m_isShowRequested; }
    void SetIsShowRequested(bool isShowRequested) { m_isShowRequested = isShowRequested; }

    /// Sets `IsShowRequested()` and applies it without a fade. Neither spawns nor despawns the entity.
    void ForceSetVisible(bool visible);

    /// Sets whether the entity starts spawned. With `changeImmediately` it also spawns or despawns now, without a fade.
    void SetInitialSpawnFlag(bool targetFlag, bool changeImmediately) final;

    /// Whether the entity is fading in or fully visible: it is spawned, it should be shown, and no dither action is
    /// waiting.
    bool CurrentTargetFlagVisible() const { return m_isSpawned && m_isShowRequested && !m_hasDitherActions; }
    bool IsRendererVisible() const { return m_localAlpha > 0; }

    Host::Observable<Host::Unit> OnSpawnedAsObservable() const { return m_subjectOnSpawned; }
    Host::Observable<Host::Unit> OnDespawnedAsObservable() const { return m_subjectOnDespawned; }

    // ---- Alpha, from 0 (unseen) to 1 (opaque) ----

    /// The entity's own fade value.
    float LocalAlpha() const { return m_localAlpha; }
    void SetLocalAlpha(float alpha) { m_localAlpha = alpha; }

    /// The local alpha at which the entity is fully faded in. Default: 1.
    float MaxAlpha() const { return m_maxAlpha; }
    void SetMaxAlpha(float alpha) { m_maxAlpha = alpha; }

    /// The final alpha: the local alpha times the object controller's global alpha times all overrides. Updated in each
    /// frame in which the entity's scene object is active, and when `MoveToAsync` places a hidden one.
    Host::ReadOnlyValue<float> ReactiveDitherAlpha() const { return m_reactiveAlpha.ReadOnly(); }

    /// Adds a factor to the final alpha and returns it. Change its value at any time, and dispose of it to remove the
    /// factor.
    std::shared_ptr<FloatMultiplyBlendElement> CreateAlphaOverrideElement(int priority, float defaultValue);

    // ---- Dither actions: changes that must not be seen. The entity fades out, runs them, and fades in again ----

    /// Fades the entity out and runs `action` once its alpha is 0, or as soon as the entity is reset, switched off or
    /// disposed of. Runs `action` immediately if `TargetFlagObjectActive()` is false. Ignores an empty `action`.
    void AddDitherAction(std::function<void()> action);

    /// Like `AddDitherAction`, for an action that takes `state`.
    template <class TState, class Action>
    void AddDitherActionWithState(TState state, Action action) {
        AddDitherAction([state = std::move(state), action = std::move(action)] { action(state); });
    }

    /// Fades the entity out. Completes when it is invisible, or immediately if `TargetFlagObjectActive()` is false.
    Host::Task<> DoDitherActionAsync(Host::CancellationToken token = {});

    /// Completes in a later frame, when no dither action is waiting any more or `TargetFlagObjectActive()` is false.
    Host::Task<> WaitDitherActionAsync(Host::CancellationToken token = {});

    /// Fades the entity out. The stream publishes one item when the dither actions run.
    Host::Observable<Host::Unit> DoDitherActionAsObservable();

    /// Whether the entity is fading out for such a change.
    bool IsChangingUnseen() const { return m_hasDitherActions && CanWaitForDither(); }

    /// Runs the waiting dither actions now. Failures are logged.
    void ClearDitherActions();

    /// Runs the waiting dither actions now. An entity that should be visible returns to `MaxAlpha()` without a fade.
    void SkipDitherActions();

    // ---- Pivots ----

    /// Returns the transform of a pivot. Each kind of entity numbers its own pivots; `INDEX_BASE_PIVOT` is the entity's
    /// own transform.
    Host::Ref<Host::Transform> GetPivotTransform(int index) const;

    /// Gets the transform of a pivot. Returns false if there is none.
    bool TryGetPivotTransform(int index, Host::Ref<Host::Transform>& transform) const;

    /// Where the entity's voice comes from: the override, else the authored pivot, else its own transform.
    Host::Ref<Host::Transform> PivotVoice() const;
    const Host::Ref<Host::Transform>& PivotVoiceEditable() const { return m_pivotVoice; }
    void SetPivotVoiceEditable(const Host::Ref<Host::Transform>& pivot) { m_pivotVoice = pivot; }

    /// Overrides `PivotVoice()` until the entity is reset. A second override replaces the first.
    void AddOverridePivotVoice(const Host::Ref<Host::Transform>& pivot);
    void RemoveOverridePivotVoice();

    /// Where emotion icons pop up: the authored pivot, else the entity's own transform.
    Host::Ref<Host::Transform> PivotEmotionPopup() const { return OrOwnTransform(m_pivotEmotionPopup); }
    const Host::Ref<Host::Transform>& PivotEmotionPopupEditable() const { return m_pivotEmotionPopup; }
    void SetPivotEmotionPopupEditable(const Host::Ref<Host::Transform>& pivot) { m_pivotEmotionPopup = pivot; }

    // ---- The respawn pose. At first it is the world pose at creation: for a loaded entity, that of its template ----

    void SetCurrentAsRespawn() { SetRespawn(Place()); }
    void SetRespawn(const Host::Ref<Host::Transform>& transform);

    /// Detaches the entity and moves it to its respawn pose. A reset of the entity does this too.
    void Respawn();
    Host::Observable<Host::Unit> OnRespawnedAsObservable() const { return m_subjectOnRespawned; }

    // ---- Addons: components of the entity's own scene object, never of its children ----

    /// Returns the first addon of this type, or an empty reference if there is none.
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

    // ---- `IEntityTargetable`: an entity stands for itself ----

    bool TryGetReferencedObject(Host::Ref<Host::Object>& object) override;
    bool TryGetEntity(Host::Ref<BaseEntity>& entity) override;

    // ==== Moving and attaching: BaseEntityMovement.cpp ====

    /// Attaches the entity to `target` as `attachMode` says, and moves it to `coord`, which is relative to the target.
    /// The move is instant unless `ease` gives it a duration. With `isDither` the entity fades out first.
    ///
    /// The last order counts: each move replaces one that still waits for its fade or is under way, and so do the
    /// functions below and a reset. What it keeps, the earlier one still sets. An eased move also stops halfway when
    /// the token is cancelled, or the entity is switched off or disposed of. None of this is an error. Throws
    /// `EntityTargetNotExistException` if the target is missing.
    Host::Task<> MoveToAsync(ParamEntityTarget target, ParamCoodinate coord, std::optional<ParamEntityEasing> ease = {},
                             ObjectAttachModeType attachMode = ObjectAttachModeType::Keep, bool isDither = false,
                             Host::Ref<SequenceProcessor> processor = {}, Host::CancellationToken token = {});

    /// Change the entity's position or rotation over time: `show` gets the progress from 0 to 1. Whatever moves or
    /// turns the entity later takes over, and the task then only lets its time pass. Cancelled when the entity is
    /// destroyed.
    Host::Task<> WalkAsync(float seconds, std::function<void(float progress)> show) {
        return ChangeAsync(m_position, seconds, std::move(show));
    }
    Host::Task<> TurnAsync(float seconds, std::function<void(float progress)> show) {
        return ChangeAsync(m_rotation, seconds, std::move(show));
    }

    /// Ends both at their goals now.
    void Arrive();

    /// For changes whose length is not known. Call these before one, and write only while the run lasts. `arrive` ends
    /// the change at its goal. Whoever passes it starts another run without one once the entity is there.
    Host::RunSlot::Run StartWalking(std::function<void()> arrive = {}) {
        return m_position.Start(Lifetime(), std::move(arrive));
    }
    Host::RunSlot::Run StartTurning(std::function<void()> arrive = {}) {
        return m_rotation.Start(Lifetime(), std::move(arrive));
    }

    /// Ends whatever moves or turns the entity, or is about to. For all that gives it a new place at once, and for
    /// hands that take it.
    void StopMoving();

    /// Sets the local scale.
    void SetScale(const glm::vec3& scale);

    /// Moves the entity to the world pose of `transform`. It stays attached.
    void MoveToTransform(const Host::Ref<Host::Transform>& transform);
    virtual void MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation);

    /// Return the position and rotation of `coord` relative to `destination`: in world space, or in the space of the
    /// entity's parent if the destination is `Self`. Relative to the world if the destination is not there.
    glm::vec3 GetTargetPosition(const ParamEntityTarget& destination, const ParamCoodinate& coord,
                                const SequenceProcessor* processor) const;
    glm::quat GetTargetRotation(const ParamEntityTarget& destination, const ParamCoodinate& coord,
                                const SequenceProcessor* processor) const;

    /// Publishes the entity's transform in each frame in which its world pose has changed. Completes at disposal.
    Host::Observable<Host::Ref<Host::Transform>> TransformChangedAsObservable() const {
        return m_subjectTransformChanged;
    }

    // ---- Attaching, to one target at a time. `targetEntity` is the owner of `targetTransform`, and may be empty ----

    /// Makes the entity a child of the target. An empty target only detaches the entity. Throws `ArgumentException` if
    /// the target lies below the entity, which is detached all the same.
    void AttachParentizeTo(const Host::Ref<BaseEntity>& targetEntity, Host::Ref<Host::Transform> targetTransform,
                           bool stayPosition);

    /// Makes the entity follow the target without becoming its child. The constraint keeps its old offsets: call
    /// `RecalculateConstraintOffset()` to keep the current pose.
    void AttachConstraintTo(const Host::Ref<BaseEntity>& targetEntity,
                            const Host::Ref<Host::Transform>& targetTransform);

    /// Detaches the entity from its target. If it was a child of the target, it becomes a root object of its
    /// `HomeScene()`, or survives scene changes if it has none. With `stayPosition` it keeps its world pose instead of
    /// its local pose.
    void Detach(bool stayPosition);

    /// Detaches all entities that are attached to this one. They keep their world poses.
    void ForceDetachChilds();

    /// Makes the constraint keep the entity's current pose relative to its target.
    void RecalculateConstraintOffset();

    /// How the entity is attached. `Unknown` until it is first attached or detached; `IsAttached()` returns true until
    /// then.
    ObjectAttachModeType TargetAttachMode() const { return m_targetAttachMode; }
    bool IsAttached() const { return m_targetAttachMode != ObjectAttachModeType::Detach; }

    /// The transform that the entity is attached to, or an empty reference.
    const Host::Ref<Host::Transform>& TargetAttachTransform() const { return m_targetAttachTransform; }

    /// The scene that the entity belonged to before it became a child of its target. When that scene unloads, the
    /// entity returns to it and is destroyed with it.
    const Host::Scene& HomeScene() const { return m_homeScene; }

    /// The entities that are attached to this one.
    const Host::ReactiveList<Host::Ref<BaseEntity>>& AttachedEntities() const { return m_attachedEntities; }

    /// Returns the constraint on the entity's scene object, and adds one if there is none.
    Host::Ref<Host::FollowConstraint> AttachParentConstraint();

protected:
    BaseEntity() = default;

    /// The final alpha.
    float Alpha() const { return m_reactiveAlpha.Value(); }

    /// Returns `pivot`, or the entity's own transform if `pivot` is empty.
    Host::Ref<Host::Transform> OrOwnTransform(const Host::Ref<Host::Transform>& pivot) const;

    /// Call these before and after moving an entity that may be attached by a constraint. `ResumeConstraint` keeps the
    /// entity at its new pose, or detaches it if the target no longer exists.
    void SuspendConstraint();
    void ResumeConstraint();

    /// Creates a tween to `coord`, relative to `pivot`. It leaves out whatever `coord` keeps, and always lasts
    /// `ease.Duration`. The end pose is calculated now and does not follow the pivot.
    Host::Sequence CreateGeneralMoveTween(const ParamCoodinate& coord, const Host::Ref<Host::Transform>& pivot,
                                          const ParamEntityEasing& ease);

    // ---- For subclasses to override ----

    /// Called at creation, after the respawn pose was recorded.
    virtual void OnEntityAwake() {}

    /// Called when the engine is ready.
    virtual void OnEntityLateInitialize() {}

    /// Called in each frame in which the entity is active, after its alpha was updated.
    virtual void OnEntityUpdate() {}

    /// Called at the end of each `MoveToAsync` that no later move has replaced.
    virtual void OnEntityMoved() {}

    /// Called at disposal, but only if `OnEntityLateInitialize` was called before.
    virtual void OnEntityDispose() {}

    virtual void InteranlSetInitialSpawnFlag(bool /*targetFlag*/, bool /*changeImmediately*/) {}

    /// Returns the transform of a pivot other than `INDEX_BASE_PIVOT`.
    virtual Host::Ref<Host::Transform> InternalGetPivotTransform(int /*index*/) const { return Place(); }

    /// Moves the entity to `coord`, relative to `pivot`, without easing.
    virtual void InternalApplyCoodinate(const ParamCoodinate& coord, const Host::Ref<Host::Transform>& pivot);

    /// Creates the tween of an eased move. The entity's constraint is suspended from now until the tween ends.
    virtual Host::Sequence InternalCreateMoveTweenSequence(const ParamCoodinate& coord,
                                                           const Host::Ref<Host::Transform>& pivot,
                                                           const ParamEntityEasing& ease);

    /// Whether a slow move or turn is changing the entity's rotation.
    bool IsTurningSlowly() const { return m_rotation.arrive != nullptr; }

    bool TargetFlagObjectActiveOverride() const override { return m_localAlpha > 0 || m_isSpawned; }
    void OnComponentAwake() override;
    void LateInitialize() override;
    void OnFrame() final;

private:
    /// A part of the entity's place. The last order for it counts.
    struct Part {
        Host::RunSlot::Run Start(const Host::CancellationToken& token = {}, std::function<void()> arrival = {});

        Host::RunSlot orders;
        Host::CancellationToken last;  // of the last order
        std::function<void()> arrive;  // during a slow change: brings it to its end at once
    };
    class MovedParts;
    Host::Task<> ChangeAsync(Part& part, float seconds, std::function<void(float)> show);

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

    // The members that are read in every frame come first, so that they lie together in memory.
    bool m_isSpawned = false;
    bool m_isShowRequested = false;
    bool m_hasDitherActions = false;
    bool m_isPernament = false;
    float m_localAlpha = 0;
    float m_maxAlpha = 1;
    Host::ReactiveValue<float> m_reactiveAlpha;
    std::unique_ptr<FloatMultiplyBlendContainer> m_alphaContainer;  // created with the first override

    Host::Ref<Host::Transform> m_pivotVoice;
    Host::Ref<Host::Transform> m_pivotEmotionPopup;
    Host::Ref<Host::Transform> m_overridePivotVoice;
    ParamCoodinate m_initialiCoodinate;  // the respawn pose, in the world

    Host::Subject<Host::Unit> m_subjectOnEmitDitherAction;
    Host::Subject<Host::Ref<Host::Transform>> m_subjectTransformChanged;
    Host::Subject<Host::Unit> m_subjectOnSpawned;
    Host::Subject<Host::Unit> m_subjectOnDespawned;
    Host::Subject<Host::Unit> m_subjectOnRespawned;

    Part m_position;
    Part m_rotation;
    Part m_scale;
    Part m_attachment;
    Host::CancellationSource m_switchingOff;  // ends eased moves
    ObjectAttachModeType m_targetAttachMode = ObjectAttachModeType::Unknown;
    Host::Ref<Host::Transform> m_targetAttachTransform;
    Host::Ref<BaseEntity> m_targetAttachEntity;
    Host::Scene m_homeScene;
    Host::Subscription m_homeUnloading;
    Host::ReactiveList<Host::Ref<BaseEntity>> m_attachedEntities;
    Host::Ref<Host::FollowConstraint> m_attachParentConstraint;
};

}  // namespace Fennic::Velin
