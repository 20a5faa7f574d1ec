// How entities move, and how they hang on each other.
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/BaseEntity.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "foundation/data/GameObjectExtension.h"
#include "host/animation/Constraints.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "host/frame/Finally.h"
#include "host/tweens/TransformTweens.h"

#include <utility>

namespace Fennic::Velin {

// ---- Moving ----

Host::Task<> BaseEntity::MoveToAsync(ParamEntityTarget target, ParamCoodinate coord,
                                     std::optional<ParamEntityEasing> ease, ObjectAttachModeType attachMode,
                                     bool isDither, Host::Ref<SequenceProcessor> processor,
                                     Host::CancellationToken token) {
    const auto walk = coord.IsKeepPosition ? std::nullopt : std::optional(StartWalking());
    const auto turn = coord.IsKeepRotation ? std::nullopt : std::optional(StartTurning());
    const auto move = m_placing.Start(Host::CancellationSource::Linked(token, Lifetime()).Token());
    if (isDither) {
        co_await DoDitherActionAsync(token);
    }
    if (IsDisposed() || !move.IsNewest()) {
        co_return;
    }
    // A walk or a turn that began during the fade is the later order.
    coord.IsKeepPosition = !walk || !walk->IsNewest();
    coord.IsKeepRotation = !turn || !turn->IsNewest();
    if (ease && ease->IsEasing()) {
        CheckAttach(target, attachMode, processor.Get());
        const Host::Tween tween =
            InternalCreateMoveTweenSequence(coord, GetTargetTransform(target, processor.Get()), *ease);
        m_smoothMove = tween;
        co_await tween.Async(move.Token(), Host::OnCancel::StopAndGoOn);
    } else {
        MoveTo(target, coord, attachMode, processor.Get());
    }
    if (!IsDisposed() && move.IsNewest()) {
        OnEntityMoved();
    }
}

void BaseEntity::StopMoving() {
    m_walking.Cancel();
    m_turning.Cancel();
    m_placing.Cancel();
}

void BaseEntity::MoveTo(const ParamEntityTarget& target, const ParamCoodinate& coord, ObjectAttachModeType attachMode,
                        const SequenceProcessor* processor) {
    CheckAttach(target, attachMode, processor);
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
    return pivot == Place() ? pivot->LocalRotation() * coord.CalculateRotation() : coord.RotationFromPivot(*pivot);
}

// ---- Move tweens ----

Host::Sequence BaseEntity::InternalCreateMoveTweenSequence(const ParamCoodinate& coord,
                                                           const Host::Ref<Host::Transform>& pivot,
                                                           const ParamEntityEasing& ease) {
    Host::Sequence tween = CreateGeneralMoveTween(coord, pivot, ease);
    if (m_targetAttachMode == ObjectAttachModeType::Constraint) {
        SuspendConstraint();  // not only at the tween's start: its old offsets would make the entity jump before that
        tween.OnKill([self = Host::Ref(this)] {
            if (self) {
                self->ResumeConstraint();
            }
        });
    }
    return tween;
}

Host::Sequence BaseEntity::CreateGeneralMoveTween(const ParamCoodinate& coord, const Host::Ref<Host::Transform>& pivot,
                                                  const ParamEntityEasing& ease) {
    const Host::Ref place = Place();
    const float seconds = ease.Duration;
    const bool isOffset = pivot == place;
    Host::Sequence tween;
    tween.Interval(seconds);
    const auto join = [&](auto part) { tween.Insert(0, part.Ease(ease.EaseType)); };

    if (!coord.IsKeepPosition) {
        join((isOffset ? Host::TweenLocalPosition(place, place->LocalPosition() + coord.Position(), seconds)
                       : Host::TweenPosition(place, coord.CalculateWorldPosition(*place, pivot), seconds))
                 .LinkTo(StartWalking().Token()));
    }
    if (!coord.IsKeepRotation) {
        join((isOffset ? Host::TweenLocalRotation(place, place->LocalRotation() * coord.CalculateRotation(), seconds)
                       : Host::TweenRotation(place, coord.CalculateWorldRotation(*place, pivot), seconds))
                 .LinkTo(StartTurning().Token()));
    }
    if (!coord.IsKeepScale) {
        join(Host::TweenScale(place, coord.CalculateLocalScale(*place, pivot), seconds));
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

void BaseEntity::AttachParentizeTo(const Host::Ref<BaseEntity>& targetEntity,
                                   Host::Ref<Host::Transform> targetTransform, bool stayPosition) {
    Detach(stayPosition);
    if (targetTransform) {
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
    if (constraint->SourceCount() > 0) {
        constraint->SetSource(0, source);
    } else {
        constraint->AddSource(source);
    }
    constraint->SetIsActive(true);
    RememberTarget(ObjectAttachModeType::Constraint, targetEntity, source.transform);
}

void BaseEntity::Detach(bool stayPosition) {
    SuspendConstraint();
    if (std::exchange(m_targetAttachMode, ObjectAttachModeType::Detach) == ObjectAttachModeType::Parentize) {
        Place()->SetParent(nullptr, stayPosition);
        if (!Place()->Parent()) {  // what is being destroyed with its parent cannot leave it
            ReturnToHomeScene();
        }
    }
    ForgetTarget();
}

void BaseEntity::RememberHomeScene() {
    m_homeScene = Self()->InScene();
    if (m_homeScene.IsValid()) {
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
    for (const auto& entity : Host::Scratch(m_attachedEntities.Items())) {
        if (entity) {
            entity->Detach(true);
        }
    }
}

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

void BaseEntity::RecalculateConstraintOffset() {
    if (m_targetAttachMode != ObjectAttachModeType::Constraint || !m_targetAttachTransform) {
        return;
    }
    const Host::Transform& target = *m_targetAttachTransform;
    const auto constraint = AttachParentConstraint();
    constraint->SetPositionOffset(0, target.PointToLocal(Place()->Position()));
    constraint->SetRotationOffset(0, Host::EulerAngles(glm::inverse(target.Rotation()) * Place()->Rotation()));
}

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
        RecalculateConstraintOffset();
        m_attachParentConstraint->SetIsActive(true);
    } else {
        Detach(true);
    }
}

}  // namespace Fennic::Velin
