// The base of all commands that act on entities. It preloads their targets, and resolves them when they play:
//
//     "TargetEntities": [ { "Type": "Character", "PrimaryIndex": 1 }, { "Type": "PropScene", "PrimaryIndex": 0 } ]
//
//     for (const auto& entity : GetTargetedEntities(processor)) { entity->Spawn(); }
#pragma once

#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/sequences/BaseCommand.h"
#include "engine/entities/BaseEntity.h"
#include "engine/entities/ParamEntityTarget.h"
#include "host/base/Scratch.h"

#include <functional>
#include <typeinfo>
#include <vector>

namespace Fennic::Velin {

/// Lets editors see and change the targets of any command that has some.
class ICommandEntity {
public:
    virtual ~ICommandEntity() = default;
    virtual std::vector<ParamEntityTarget>& InterfaceTargetEntities() = 0;
};

class BaseCommandEntity : public BaseCommand, public ICommandEntity {
    HOST_TYPE(BaseCommandEntity, BaseCommand, HOST_FIELD(TargetEntities))

public:
    std::vector<ParamEntityTarget>& InterfaceTargetEntities() override { return TargetEntities; }

    /// Returns the targeted entities that exist, in the order of the list.
    Host::ScratchList<Host::Ref<BaseEntity>> GetTargetedEntities(const SequenceProcessor& processor) const;

    /// Returns the `TAddon` of each targeted entity that has one.
    template <class TAddon>
    Host::ScratchList<Host::Ref<TAddon>> GetTargetedAddons(const SequenceProcessor& processor) const {
        Host::ScratchList<Host::Ref<TAddon>> addons;
        for (const auto& entity : GetTargetedEntities(processor)) {
            if (const auto addon = entity->template GetAddon<TAddon>()) {
                addons.push_back(addon);
            }
        }
        return addons;
    }

    /// Returns the first target, or `ParamEntityTarget::InvalidTarget` when the list is empty.
    const ParamEntityTarget& GetFirstTarget() const;

    /// Returns the first target. Throws `ArgumentOutOfRangeException` when the list is empty.
    const ParamEntityTarget& GetParamEntityTarget() const { return TargetAt(0); }

    std::vector<ParamEntityTarget> TargetEntities{{EntityTargetType::Character}};

protected:
    /// Returns the entity of one target, or an empty reference when there is none. The entity found at the preload is
    /// used while it exists; otherwise, and always for a scene's prop, the target is resolved anew. Throws
    /// `ArgumentOutOfRangeException` for an index outside the list.
    Host::Ref<BaseEntity> GetEntityWithCached(int index, const SequenceProcessor& processor) const;

    /// Runs `step` for each target in turn, and waits for it before the next target is resolved.
    Host::Task<> ForEachTargetAsync(const SequenceProcessor& processor,
                                    std::function<Host::Task<>(Host::Ref<BaseEntity>)> step) const;

    /// Call this before whatever counts from where an entity is, for all targets and the destination, or for one
    /// entity. It waits while one fades out to be placed unseen. While the player skips, it lets those that are moving
    /// arrive. Usually it ends at once.
    Host::Task<> UntilInPlaceAsync(const SequenceProcessor& processor, const ParamEntityTarget& destination,
                                   Host::CancellationToken token) const;
    static Host::Task<> UntilInPlaceAsync(Host::Ref<BaseEntity> entity, Host::CancellationToken token);

    /// The flags with which the targets are preloaded.
    virtual ReferenceFlag InternalEntityReferenceLevel() const { return ReferenceFlag::Referenced; }

    /// The first is called when the targets have been added to the reader's preload set, the second when the preloaded
    /// targets have been resolved.
    virtual void InternalOnSequenceLoadedEntity(SequenceReader& /*reader*/) {}
    virtual void InternalOnAfterPreloadEntity(SequenceProcessor& /*processor*/) {}

    /// Gives a new command one target, whose type is `initializeMode`; 0 means a character.
    void InternalInitializeParameters(int initializeMode) final;
    void InternalOnSequenceLoaded(SequenceReader& reader) final;
    void InternalOnAfterPreload(SequenceProcessor& processor) final;

private:
    const ParamEntityTarget& TargetAt(int index) const;

    // Several processors may play one command, each with other objects. The cache serves only the one that filled it.
    Host::Ref<SequenceProcessor> m_cachedFor;
    std::vector<Host::Ref<BaseEntity>> m_cachedTargetEntities;
};

[[noreturn]] void ThrowMissingAddon(const BaseEntity& entity, const std::type_info& addon);

/// The entity's addon, for commands that cannot do without it. Throws `MissingComponentException` when there is none.
template <class TAddon>
Host::Ref<TAddon> RequireAddon(const BaseEntity& entity) {
    const auto addon = entity.GetAddon<TAddon>();
    if (!addon) {
        ThrowMissingAddon(entity, typeid(TAddon));
    }
    return addon;
}

/// Makes the change now, or with `isDither` once the entity has faded out for it. While it fades out for an earlier
/// change, every change waits, so that the last one counts.
void ApplyChange(BaseEntity& entity, bool isDither, std::function<void()> change);

/// Does the same for a change to an addon of the entity.
template <class TAddon, class Change>
void ChangeAddon(const Host::Ref<TAddon>& addon, bool isDither, Change change) {
    ApplyChange(*addon->Entity(), isDither, [addon, change] {
        if (addon) {  // dither actions also run when their entity is destroyed
            change(*addon);
        }
    });
}

}  // namespace Fennic::Velin
