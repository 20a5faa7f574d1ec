#include "engine/commands/entity/PlacementCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"

namespace Fennic::Velin {

ObjectAttachModeType CommandEntityTransform::GetActualAttachMode() const {
    if (AttachMode != ObjectAttachModeType::Unknown) {
        return AttachMode;
    }
    return IsAttach ? ObjectAttachModeType::Parentize : ObjectAttachModeType::Detach;
}

void CommandEntityTransform::InternalOnVersionChanged(int oldVersion) {
    if (oldVersion == 0) {
        AttachMode = GetActualAttachMode();
    }
}

Host::Task<> CommandEntityTransform::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    const bool isSkip = VelinManager::Sequence()->IsAnySkip();
    const auto ease = IsSmoothMove && !isSkip ? std::optional(EaseParameter) : std::nullopt;
    for (const auto& entity : GetTargetedEntities(processor)) {
        entity->MoveToAsync(DestinationEntity, DestinationCoodinate, ease, AttachMode, IsDither && !isSkip, &processor)
            .Forget();
    }
    return {};
}

Host::Task<> CommandEntityScale::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        entity->Place()->SetLocalScale(Scale);
    }
    return {};
}

Host::Task<> CommandEntitySpawn::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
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
