// A paper at run time: `ArchiveEntity` has its fixed data, and `ArchiveDto` its state in the current save slot. The
// archive's manager creates the records, and the window shares them.
#pragma once

#include "game/inventory/archive/DataArchive.h"
#include "host/objects/Ref.h"

#include <memory>

namespace Host {
class Texture;
}

namespace Fennic::Solvane::Archive {

namespace Domain::Object {

/// A row of a paper table with its images. An image is empty if the content has none at its address.
struct ArchiveEntity : ParamArchive {
    Host::Ref<Host::Texture> DetailImage{};
    Host::Ref<Host::Texture> NormalElementImage{};
    Host::Ref<Host::Texture> GrayOutElementImage{};
};

struct ArchiveDto {
    bool FirstReleaseConditionFlag() const { return ReleaseConditionFlags[0]; }
    bool SecondReleaseConditionFlag() const { return ReleaseConditionFlags[1]; }
    bool ThirdReleaseConditionFlag() const { return ReleaseConditionFlags[2]; }
    bool AreAllConditionsMet() const { return std::ranges::all_of(ReleaseConditionFlags, std::identity()); }

    const ArchiveEntity Entity;

    /// The state that the catalogue shows. The save slot gets it only when a command releases the paper, or when the
    /// player reads it.
    Enumerate::ArchiveState ArchiveState = Enumerate::ArchiveState::Unknown;

    /// For each slot, whether its condition is met.
    std::array<bool, ConditionSlots> ReleaseConditionFlags{};
};

}  // namespace Domain::Object

using Domain::Object::ArchiveDto;
using Domain::Object::ArchiveEntity;
using Domain::Object::DataArchive;
using Domain::Object::ParamArchive;

using ArchiveDtoPtr = std::shared_ptr<ArchiveDto>;
using ArchiveDtos = std::vector<ArchiveDtoPtr>;
using ArchiveTables = std::vector<Host::Ref<DataArchive>>;

}  // namespace Fennic::Solvane::Archive
