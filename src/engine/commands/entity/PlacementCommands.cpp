/*
 * Places, scales, spawns and resets entities by calling each target directly, without waiting for
 * what the calls set in motion. The transform command alone may wait beforehand, until a pending
 * placement is over. It then settles destination, attach mode, easing and fade once, and gives the
 * same choice to all its targets.
 */
#include "engine/commands/entity/PlacementCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/ParamEntityTargetHelper.h"

namespace Fennic::Velin {

namespace {

/// Whether the target names something that is not there.
bool IsMissing(const ParamEntityTarget& target, const SequenceProcessor& processor) {
    // World and self need no lookup, so they never count as missing.
    return !target.IsWorld() && !target.IsSelf() && !ParamEntityTargetHelper::FindTransform(target, &processor);
}

}  // namespace

ObjectAttachModeType CommandEntityTransform::GetActualAttachMode() const {
    if (AttachMode != ObjectAttachModeType::Unknown) {
        return AttachMode;
    }
    return IsAttach ? ObjectAttachModeType::Parentize : ObjectAttachModeType::Detach;
}

// Settles the mode when data of version 0 is brought up to date, because `PlayAsync` reads
// `AttachMode` alone.
void CommandEntityTransform::InternalOnVersionChanged(int oldVersion) {
    if (oldVersion == 0) {
        AttachMode = GetActualAttachMode();
    }
}

Host::Task<> CommandEntityTransform::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    // Relative to itself, an entity's new pose depends on its own place, so the targets must be
    // settled first. Otherwise it is the destination entity whose place matters.
    if (DestinationEntity.IsSelf()) {
        co_await UntilInPlaceAsync(processor, ParamEntityTarget::InvalidTarget, token);
    } else {
        co_await UntilInPlaceAsync(ParamEntityTargetHelper::GetEntity(DestinationEntity, &processor), token);
    }
    // Asked after the waiting, so that a skip which began in the meantime still counts.
    const bool isSkip = VelinManager::Sequence()->IsAnySkip();
    const auto ease = IsSmoothMove && !isSkip ? std::optional(EaseParameter) : std::nullopt;
    const bool isAttaching =
        AttachMode == ObjectAttachModeType::Parentize || AttachMode == ObjectAttachModeType::Constraint;
    // A missing destination is replaced by the world, and attaching by detaching, as there is
    // nothing to attach to. With `Parentize` and the coordinate (0, 1, 2), the entity ends up
    // detached at that point in world space. Modes that do not attach are kept.
    const bool isMissing = IsMissing(DestinationEntity, processor);
    const auto destination = isMissing ? ParamEntityTarget{EntityTargetType::World} : DestinationEntity;
    const auto mode = isMissing && isAttaching ? ObjectAttachModeType::Detach : AttachMode;
    for (const auto& entity : GetTargetedEntities(processor)) {
        // Each move runs on by itself, so all targets start together and the command ends at once.
        entity->MoveToAsync(destination, DestinationCoodinate, ease, mode, IsDither && !isSkip, &processor).Forget();
    }
}

Host::Task<> CommandEntityScale::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        entity->SetScale(Scale);
    }
    return {};
}

Host::Task<> CommandEntitySpawn::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        // Visibility is set before the entity is spawned or despawned: as a request that may fade,
        // or by force without a fade. The same flag drives both steps, so false hides and then
        // despawns.
        if (IsDither) {
            entity->SetIsShowRequested(TargetFlagSpawn);
        } else {
            entity->ForceSetVisible(TargetFlagSpawn);
        }
        if (TargetFlagSpawn) {
            entity->Spawn();
        } else {
            entity->Despawn();
        }
    }
    return {};
}

Host::Task<> CommandEntityReset::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        entity->ResetToInitial();
    }
    return {};
}

}  // namespace Fennic::Velin
