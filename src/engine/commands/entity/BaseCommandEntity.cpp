/*
 * Takes the targets of a command from loading to playing. Loading adds them to the preload set;
 * after the preload they are resolved into a cache that belongs to one processor; while playing,
 * the target loops go through `GetEntityWithCached`, which uses that cache or resolves again. The
 * cache runs parallel to `TargetEntities`, so an index means the same in both. The waiting methods
 * and `ApplyChange` keep commands in step with entities that are fading out to change unseen.
 */
#include "engine/commands/entity/BaseCommandEntity.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/SequenceReader.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "host/base/TypeText.h"

#include <fmt/format.h>

#include <utility>

namespace Fennic::Velin {

// ---- Its life ----

void BaseCommandEntity::InternalInitializeParameters(int initializeMode) {
    BaseCommand::InternalInitializeParameters(initializeMode);
    TargetEntities = {
        {initializeMode == 0 ? EntityTargetType::Character : static_cast<EntityTargetType>(initializeMode)}};
}

void BaseCommandEntity::InternalOnSequenceLoaded(SequenceReader& reader) {
    for (const ParamEntityTarget& target : TargetEntities) {
        reader.PreloadSet()->AddPreloadFromEntityTarget(target, InternalEntityReferenceLevel());
    }
    InternalOnSequenceLoadedEntity(reader);
}

void BaseCommandEntity::InternalOnAfterPreload(SequenceProcessor& processor) {
    m_cachedFor = &processor;
    m_cachedTargetEntities.clear();
    for (const ParamEntityTarget& target : TargetEntities) {
        // Empty results are stored too, because leaving them out would shift the later ones. If
        // the second of three targets is missing, index 2 must still find the third.
        m_cachedTargetEntities.push_back(ParamEntityTargetHelper::GetEntity(target, &processor));
    }
    InternalOnAfterPreloadEntity(processor);
}

// ---- Targets ----

const ParamEntityTarget& BaseCommandEntity::TargetAt(int index) const {
    if (index < 0 || std::cmp_greater_equal(index, TargetEntities.size())) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    return TargetEntities[index];
}

const ParamEntityTarget& BaseCommandEntity::GetFirstTarget() const {
    // A reference into the list lasts only until the list is changed, so copy the target if it has
    // to be kept.
    return TargetEntities.empty() ? ParamEntityTarget::InvalidTarget : TargetEntities.front();
}

Host::Ref<BaseEntity> BaseCommandEntity::GetEntityWithCached(int index, const SequenceProcessor& processor) const {
    const ParamEntityTarget& target = TargetAt(index);
    // The size test covers targets added after the preload: with two cached entities, index 2 is
    // resolved anew. The last test fails when nothing was found at the preload or the entity has
    // been destroyed since, which gives the target another chance.
    const bool isCached = target.Type != EntityTargetType::PropScene && m_cachedFor.Get() == &processor &&
                          std::cmp_less(index, m_cachedTargetEntities.size()) && m_cachedTargetEntities[index];
    return isCached ? m_cachedTargetEntities[index] : ParamEntityTargetHelper::GetEntity(target, &processor);
}

Host::ScratchList<Host::Ref<BaseEntity>> BaseCommandEntity::GetTargetedEntities(
    const SequenceProcessor& processor) const {
    Host::ScratchList<Host::Ref<BaseEntity>> entities;
    for (int index = 0; index < std::ssize(TargetEntities); ++index) {
        // Missing targets are left out, so a position in the result need not match the index in
        // `TargetEntities`.
        if (const auto entity = GetEntityWithCached(index, processor)) {
            entities.push_back(entity);
        }
    }
    return entities;
}

// As a coroutine it keeps its own copy of `step`, but only refers to the command and to
// `processor`: both must outlive the task.
Host::Task<> BaseCommandEntity::ForEachTargetAsync(const SequenceProcessor& processor,
                                                   std::function<Host::Task<>(Host::Ref<BaseEntity>)> step) const {
    for (int index = 0; index < std::ssize(TargetEntities); ++index) {
        if (const auto entity = GetEntityWithCached(index, processor)) {
            co_await step(entity);
        }
    }
}

Host::Task<> BaseCommandEntity::UntilInPlaceAsync(const SequenceProcessor& processor,
                                                  const ParamEntityTarget& destination,
                                                  Host::CancellationToken token) const {
    auto entities = GetTargetedEntities(processor);
    // This may be empty when the destination is no entity. The overload below accepts that and has
    // nothing to wait for.
    entities.push_back(ParamEntityTargetHelper::GetEntity(destination, &processor));
    for (const auto& entity : entities) {
        co_await UntilInPlaceAsync(entity, token);
    }
}

Host::Task<> BaseCommandEntity::UntilInPlaceAsync(Host::Ref<BaseEntity> entity, Host::CancellationToken token) {
    // Checked once, before the wait begins; a skip that starts later does not make the entity
    // arrive here.
    if (entity && VelinManager::Sequence()->IsAnySkip()) {
        entity->Arrive();
    }
    // The lambda holds its own reference and tests it each time, so an entity destroyed during its
    // fade ends the wait.
    return CommandUtility::WaitWhileAsync([entity] { return entity && entity->IsChangingUnseen(); }, std::move(token));
}

void ThrowMissingAddon(const BaseEntity& entity, const std::type_info& addon) {
    throw Host::MissingComponentException(
        fmt::format("Entity '{}' has no {}.", entity.ObjectName(), Host::ShortTypeText(addon)));
}

void ApplyChange(BaseEntity& entity, bool isDither, std::function<void()> change) {
    // Suppose motion A is queued with a dither and B follows without one. Made at once, B would be
    // replaced by A when the fade ends; queued as well, B comes after A and stays.
    if (isDither || entity.IsChangingUnseen()) {
        entity.AddDitherAction(std::move(change));
    } else {
        change();
    }
}

}  // namespace Fennic::Velin
