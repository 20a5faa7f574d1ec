// The timelines and films of an entity, by index. They stop when the entity becomes inactive, is reset or is disposed
// of.
//
//     {"$type": "EntityAddonTimeline", "m_playables": ["#dance"], "m_videos": ["#screen"]}
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"
#include "engine/entities/addons/DirectorList.h"

namespace Fennic::Velin {

class EntityAddonTimeline final : public BaseEntityAddon, public DirectorList {
    HOST_TYPE(EntityAddonTimeline, BaseEntityAddon, HOST_FIELD(m_playables), HOST_FIELD(m_videos),
              HOST_OPERATION(StopAll))

public:
    EntityAddonTimeline() : DirectorList(static_cast<Object&>(*this)) {}

    /// Returns the timeline at this index. Empty for an index outside the list, and if the timeline was destroyed.
    Director GetPlayable(int index) const { return FindDirector(index); }

    /// Sets the section to which the timeline's loop jumps at its end: see `TimeControlTrack`.
    void SetJumpParameter(int index, const std::string& branchName) { SetBranchName(GetPlayable(index), branchName); }

protected:
    void OnAwake() override;
    void OnEntityReset() override { StopAll(); }
    void OnEntityDestroyed() override { StopAll(); }
};

}  // namespace Fennic::Velin
