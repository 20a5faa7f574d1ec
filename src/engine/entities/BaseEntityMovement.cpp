// How entities move, and how they hang on each other.
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/BaseEntity.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "foundation/data/GameObjectExtension.h"
#include "host/animation/Constraints.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/Finally.h"
#include "host/tweens/TransformTweens.h"

#include <algorithm>
#include <array>
#include <utility>

namespace Fennic::Velin {

// ---- Moving ----

/// The parts of the place that a move sets. Later orders may take over some of them, or all.
class BaseEntity::MovedParts {
public:
    // An order on each part that the move sets outdates the earlier orders there. Kept parts get
    // none, so a move that keeps the scale leaves a running scale change alone.
    MovedParts(BaseEntity& entity, const ParamCoodinate& coord, ObjectAttachModeType attachMode)
        : m_entity(entity),
          m_orders{Take(entity.m_position, !coord.IsKeepPosition), Take(entity.m_rotation, !coord.IsKeepRotation),
                   Take(entity.m_scale, !coord.IsKeepScale),
                   Take(entity.m_attachment,
                        attachMode != ObjectAttachModeType::Keep && attachMode != ObjectAttachModeType::Unknown)} {}

    // A move that sets nothing has no orders and does not count as taken over. With position and
    // rotation ordered, a later order for the position alone gives false, and later orders for
    // both give true.
    bool AreTakenOver() const {
        return std::ranges::any_of(m_orders, &Order::has_value) && std::ranges::none_of(m_orders, IsLast);
    }

    /// Makes a move keep what later orders have taken over.
    void LeaveToOthers(ParamCoodinate& coord, ObjectAttachModeType& attachMode) const {
        const auto& [position, rotation, scale, attachment] = m_orders;
        coord.IsKeepPosition = !IsLast(position);
        coord.IsKeepRotation = !IsLast(rotation);
        coord.IsKeepScale = !IsLast(scale);
        attachMode = IsLast(attachment) ? attachMode : ObjectAttachModeType::Keep;
    }

    /// Sets how the position and the rotation arrive at once, or null when they have arrived.
    void SetArrival(const std::function<void()>& arrive) const {
        const auto& [position, rotation, scale, attachment] = m_orders;
        // A part that a later order owns may have that order's arrival by now, which must not be
        // replaced.
        if (IsLast(position)) {
            m_entity.m_position.arrive = arrive;
        }
        if (IsLast(rotation)) {
            m_entity.m_rotation.arrive = arrive;
        }
    }

    /// Cancels `move` when nothing is left. Keep the parts for as long as the subscriptions.
    Host::SubscriptionGroup EndWhenTakenOver(const Host::CancellationSource& move) const {
        Host::SubscriptionGroup takeovers;
        for (const Order& order : m_orders) {
            if (order) {
                // Losing one part is not enough to cancel: the move goes on for the parts it still
                // holds.
                takeovers.Add(order->Token().Register([this, move] {
                    if (AreTakenOver()) {
                        move.Cancel();
                    }
                }));
            }
        }
        return takeovers;
    }

private:
    using Order = std::optional<Host::RunSlot::Run>;

    static Order Take(Part& part, bool isMoved) { return isMoved ? Order(part.Start()) : Order(); }
    static bool IsLast(const Order& order) { return order && order->IsNewest(); }

    BaseEntity& m_entity;
    std::array<Order, 4> m_orders;  // for the position, the rotation, the scale and the attachment
};

Host::Task<> BaseEntity::MoveToAsync(ParamEntityTarget target, ParamCoodinate coord,
                                     std::optional<ParamEntityEasing> ease, ObjectAttachModeType attachMode,
                                     bool isDither, Host::Ref<SequenceProcessor> processor,
                                     Host::CancellationToken token) {
    // The orders start before the dither is awaited, so an order given during the dither counts as
    // later and wins.
    const MovedParts parts(*this, coord, attachMode);
    if (isDither) {
        co_await DoDitherActionAsync(token);
    }
    if (IsDisposed() || parts.AreTakenOver()) {
        co_return;
    }
    parts.LeaveToOthers(coord, attachMode);
    if (ease && ease->IsEasing()) {
        const auto move = Host::CancellationSource::Linked(token, Lifetime(), m_switchingOff.Token());
        // Declared after `parts` and therefore destroyed before it, as the callbacks use `parts`.
        const auto takeovers = parts.EndWhenTakenOver(move);
        // Attaching comes first, because the tween depends on the attach mode, and its goals on
        // the parent the entity then has.
        CheckAttach(target, attachMode, processor.Get());
        const Host::Sequence tween =
            InternalCreateMoveTweenSequence(coord, GetTargetTransform(target, processor.Get()), *ease);
        parts.SetArrival([tween] { tween.Complete(); });
        co_await tween.Async(move.Token(), Host::OnCancel::StopAndGoOn);
        // Otherwise a later `Arrive` would complete this finished tween again.
        parts.SetArrival(nullptr);
    } else {
        MoveTo(target, coord, attachMode, processor.Get());
    }
    if (!IsDisposed() && !parts.AreTakenOver()) {
        OnEntityMoved();
    }
}

// Forgets the arrival of the previous order, which would lead to a goal that no longer counts.
// `last` keeps the new order's token for tweens to link to.
Host::RunSlot::Run BaseEntity::Part::Start(const Host::CancellationToken& token, std::function<void()> arrival) {
    arrive = std::move(arrival);
    const auto run = orders.Start(token);
    last = run.Token();
    return run;
}

// Starts orders that nobody carries out, just to outdate the running ones. An existing attachment
// stays.
void BaseEntity::StopMoving() {
    for (Part* const part : {&m_position, &m_rotation, &m_scale, &m_attachment}) {
        part->Start();
    }
}

void BaseEntity::SetScale(const glm::vec3& scale) {
    m_scale.Start();
    Place()->SetLocalScale(scale);
}

// Shows a timed change as an order on `part`. The frames and the arrival both work only while the
// run is the newest, so a later order silences them. The arrival is `show(1)`, the end of the
// change.
Host::Task<> BaseEntity::ChangeAsync(Part& part, float seconds, std::function<void(float)> show) {
    const auto run = part.Start(Lifetime());
    part.arrive = run.WhileNewest([show] { show(1); });
    co_await Host::EachFrameFor(seconds, run.WhileNewest(show), Lifetime());
    // After a takeover, `arrive` belongs to the later order and must stay.
    if (run.IsNewest()) {
        part.arrive = nullptr;
    }
}

// Brings the position and the rotation to their goals at once. A move that sets only the scale has
// no arrival here and goes on.
void BaseEntity::Arrive() {
    for (Part* const part : {&m_position, &m_rotation}) {
        // The arrival is taken out before it runs, so a nested call does not find it again. The
        // new order then keeps the old one from moving the part in later frames.
        if (const auto arrive = std::exchange(part->arrive, nullptr)) {
            arrive();
            part->Start();
        }
    }
}

void BaseEntity::MoveTo(const ParamEntityTarget& target, const ParamCoodinate& coord, ObjectAttachModeType attachMode,
                        const SequenceProcessor* processor) {
    if (m_localAlpha == 0) {
        m_reactiveAlpha.Set(0);  // one that was hidden in this frame is not drawn at its new place
    }
    CheckAttach(target, attachMode, processor);
    // Comes after `CheckAttach`, which may have switched the constraint on. An active one would
    // pull the entity to its old offsets; `resume` takes new ones from the final pose, even after
    // an exception.
    SuspendConstraint();
    const Host::Finally resume([this] { ResumeConstraint(); });
    InternalApplyCoodinate(coord, GetTargetTransform(target, processor));
}

void BaseEntity::MoveToTransform(const Host::Ref<Host::Transform>& transform) {
    const Host::Pose pose = transform->GetPose();
    SuspendConstraint();
    const Host::Finally resume([this] { ResumeConstraint(); });
    MoveToPositionRotation(pose.position, pose.rotation);
}

void BaseEntity::MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation) {
    // A tween still running would otherwise carry the entity off again.
    StopMoving();
    Place()->SetPose({position, rotation});
}

void BaseEntity::InternalApplyCoodinate(const ParamCoodinate& coord, const Host::Ref<Host::Transform>& pivot) {
    coord.ApplyToTransform(*Place(), pivot);
}

// ---- Where a move ends ----

Host::Ref<Host::Transform> BaseEntity::GetTargetTransform(const ParamEntityTarget& target,
                                                          const SequenceProcessor* processor) const {
    return target.IsSelf() ? Place() : ParamEntityTargetHelper::GetTransform(target, processor);
}

// With the entity itself as pivot, the coordinate is an offset in the parent's space: at local (1,
// 0, 0), a coordinate of (0, 2, 0) gives (1, 2, 0). Without a pivot, the coordinate's own position
// is the result.
glm::vec3 BaseEntity::GetTargetPosition(const ParamEntityTarget& destination, const ParamCoodinate& coord,
                                        const SequenceProcessor* processor) const {
    const auto pivot = destination.IsSelf() ? Place() : ParamEntityTargetHelper::FindTransform(destination, processor);
    if (!pivot) {
        return coord.Position();
    }
    return pivot == Place() ? pivot->LocalPosition() + coord.Position() : coord.PositionFromPivot(*pivot);
}

glm::quat BaseEntity::GetTargetRotation(const ParamEntityTarget& destination, const ParamCoodinate& coord,
                                        const SequenceProcessor* processor) const {
    const auto pivot = destination.IsSelf() ? Place() : ParamEntityTargetHelper::FindTransform(destination, processor);
    if (!pivot) {
        return coord.CalculateRotation();
    }
    // Multiplied on the right, the turn goes around the entity's own axes: a local yaw of 90
    // degrees and a coordinate yaw of 30 give 120.
    return pivot == Place() ? pivot->LocalRotation() * coord.CalculateRotation() : coord.RotationFromPivot(*pivot);
}

// ---- Move tweens ----

Host::Sequence BaseEntity::InternalCreateMoveTweenSequence(const ParamCoodinate& coord,
                                                           const Host::Ref<Host::Transform>& pivot,
                                                           const ParamEntityEasing& ease) {
    Host::Sequence tween = CreateGeneralMoveTween(coord, pivot, ease);
    if (m_targetAttachMode == ObjectAttachModeType::Constraint) {
        SuspendConstraint();  // not only at the tween's start: its old offsets would make the entity jump before that
        tween.OnStep([this] { SuspendConstraint(); });  // another move may have ended and resumed it
        // The tween may outlive the entity, hence the checked reference. Resuming takes new
        // offsets from wherever the tween left the entity.
        tween.OnKill([self = Host::Ref(this)] {
            if (self) {
                self->ResumeConstraint();
            }
        });
    }
    return tween;
}

// The goals are computed once, here, so a pivot that moves during the tween is not followed. The
// parts all start at time 0 and run side by side.
Host::Sequence BaseEntity::CreateGeneralMoveTween(const ParamCoodinate& coord, const Host::Ref<Host::Transform>& pivot,
                                                  const ParamEntityEasing& ease) {
    const Host::Ref place = Place();
    const float seconds = ease.Duration;
    const bool isOffset = pivot == place;
    Host::Sequence tween;
    // Gives the sequence its full length even if the move keeps every part.
    tween.Interval(seconds);
    const auto join = [&](auto part) { tween.Insert(0, part.Ease(ease.EaseType)); };

    // Each part is linked to the token of its own order, so a later order for the position can end
    // that part while the rotation goes on.
    if (!coord.IsKeepPosition) {
        join((isOffset ? Host::TweenLocalPosition(place, place->LocalPosition() + coord.Position(), seconds)
                       : Host::TweenPosition(place, coord.CalculateWorldPosition(*place, pivot), seconds))
                 .LinkTo(m_position.last));
    }
    if (!coord.IsKeepRotation) {
        join((isOffset ? Host::TweenLocalRotation(place, place->LocalRotation() * coord.CalculateRotation(), seconds)
                       : Host::TweenRotation(place, coord.CalculateWorldRotation(*place, pivot), seconds))
                 .LinkTo(m_rotation.last));
    }
    if (!coord.IsKeepScale) {
        join(Host::TweenScale(place, coord.CalculateLocalScale(*place, pivot), seconds).LinkTo(m_scale.last));
    }
    return tween;
}

// ---- Attaching ----

void BaseEntity::CheckAttach(const ParamEntityTarget& target, ObjectAttachModeType attachMode,
                             const SequenceProcessor* processor) {
    using namespace ParamEntityTargetHelper;
    switch (attachMode) {
        case ObjectAttachModeType::Detach:
            Detach(true);
            break;
        case ObjectAttachModeType::Parentize:
            AttachParentizeTo(GetEntity(target, processor), GetTransform(target, processor), true);
            break;
        case ObjectAttachModeType::Constraint:
            AttachConstraintTo(GetEntity(target, processor), GetTransform(target, processor));
            break;
        case ObjectAttachModeType::Keep:
        case ObjectAttachModeType::Unknown:
            break;
    }
}

// Takes the transform by value, because `Detach` clears `m_targetAttachTransform`, to which a
// reference might lead. Without a transform, the entity just ends up detached.
void BaseEntity::AttachParentizeTo(const Host::Ref<BaseEntity>& targetEntity,
                                   Host::Ref<Host::Transform> targetTransform, bool stayPosition) {
    Detach(stayPosition);
    if (targetTransform) {
        // Belongs between the two: `Detach` forgets the home scene, and a new parent can bring the
        // object into another scene.
        RememberHomeScene();
        Place()->SetParent(targetTransform, stayPosition);
        RememberTarget(ObjectAttachModeType::Parentize, targetEntity, targetTransform);
    }
}

void BaseEntity::AttachConstraintTo(const Host::Ref<BaseEntity>& targetEntity,
                                    const Host::Ref<Host::Transform>& targetTransform) {
    const Host::ConstraintSource source{targetTransform, 1};
    Detach(true);
    if (!source.transform) {
        return;
    }
    const auto constraint = AttachParentConstraint();
    // The component is reused after a detach and still has its former source, which must be
    // replaced for the entity to follow one target.
    if (constraint->SourceCount() > 0) {
        constraint->SetSource(0, source);
    } else {
        constraint->AddSource(source);
    }
    constraint->SetIsActive(true);
    RememberTarget(ObjectAttachModeType::Constraint, targetEntity, source.transform);
}

void BaseEntity::Detach(bool stayPosition) {
    // Works by the old mode, so it must run before the exchange. The component stays, inactive,
    // for the next use.
    SuspendConstraint();
    if (std::exchange(m_targetAttachMode, ObjectAttachModeType::Detach) == ObjectAttachModeType::Parentize) {
        Place()->SetParent(nullptr, stayPosition);
        if (!Place()->Parent()) {  // what is being destroyed with its parent cannot leave it
            ReturnToHomeScene();
        }
    }
    // Last, because `ReturnToHomeScene` needs the scene that this clears.
    ForgetTarget();
}

void BaseEntity::RememberHomeScene() {
    m_homeScene = Self()->InScene();
    if (m_homeScene.IsValid()) {
        // A parented entity may be in another scene than its home. It leaves its parent when the
        // home scene unloads, instead of staying behind there.
        m_homeUnloading = Host::Scenes::UnloadingAsObservable()
                              .Where([this](const Host::Scene& scene) { return scene == m_homeScene; })
                              .Subscribe([this] { Detach(true); });
    }
}

void BaseEntity::ReturnToHomeScene() {
    if (m_homeScene.IsValid()) {
        Self()->MoveTo(m_homeScene);
    } else {
        Self()->Survive();
    }
}

void BaseEntity::ForceDetachChilds() {
    // Each `Detach` removes its entity from `m_attachedEntities`, so the loop must not run over
    // the list itself.
    for (const auto& entity : Host::Scratch(m_attachedEntities.Items())) {
        if (entity) {
            entity->Detach(true);
        }
    }
}

// Callers detach first, or the former target would keep this entity in its list. A target without
// an entity gets no such entry.
void BaseEntity::RememberTarget(ObjectAttachModeType mode, const Host::Ref<BaseEntity>& entity,
                                const Host::Ref<Host::Transform>& transform) {
    m_targetAttachMode = mode;
    m_targetAttachTransform = transform;
    m_targetAttachEntity = entity;
    if (entity) {
        entity->m_attachedEntities.Add(this);
    }
}

void BaseEntity::ForgetTarget() {
    m_targetAttachTransform = nullptr;
    m_homeScene = {};
    m_homeUnloading = {};
    if (const auto entity = std::exchange(m_targetAttachEntity, nullptr)) {
        entity->m_attachedEntities.Remove(this);
    }
}

// ---- The constraint ----

Host::Ref<Host::FollowConstraint> BaseEntity::AttachParentConstraint() {
    if (!m_attachParentConstraint) {
        m_attachParentConstraint = GameObjectExtension::GetOrAddComponent<Host::FollowConstraint>(Self());
    }
    return m_attachParentConstraint;
}

// Expresses the entity's present pose in the target's space, so that the constraint holds it
// there. With an unrotated, unscaled target at (10, 0, 0) and the entity at (12, 0, 0), the offset
// is (2, 0, 0).
void BaseEntity::RecalculateConstraintOffset() {
    if (m_targetAttachMode != ObjectAttachModeType::Constraint || !m_targetAttachTransform) {
        return;
    }
    const Host::Transform& target = *m_targetAttachTransform;
    const auto constraint = AttachParentConstraint();
    constraint->SetPositionOffset(0, target.PointToLocal(Place()->Position()));
    constraint->SetRotationOffset(0, Host::EulerAngles(glm::inverse(target.Rotation()) * Place()->Rotation()));
}

// Keeps the attach mode, which tells `ResumeConstraint` that there is something to resume. Calls
// are not counted: one resume ends several suspensions.
void BaseEntity::SuspendConstraint() {
    if (m_targetAttachMode == ObjectAttachModeType::Constraint && m_attachParentConstraint) {
        m_attachParentConstraint->SetIsActive(false);
    }
}

void BaseEntity::ResumeConstraint() {
    if (m_targetAttachMode != ObjectAttachModeType::Constraint) {
        return;
    }
    if (m_targetAttachTransform && m_attachParentConstraint) {
        // Must precede the activation, or the constraint could apply the old offsets.
        RecalculateConstraintOffset();
        m_attachParentConstraint->SetIsActive(true);
    } else {
        // With the target or the component gone, there is nothing left to follow.
        Detach(true);
    }
}

}  // namespace Fennic::Velin
