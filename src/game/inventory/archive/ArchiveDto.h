// A paper at run time: what never changes about it (`ArchiveEntity`), and how it stands in this game (`ArchiveDto`).
// The archive's manager makes the records, and the window shows the very same ones.
#pragma once

#include "game/inventory/archive/DataArchive.h"
#include "host/objects/Ref.h"

#include <memory>

namespace Host {
class Texture;
}

namespace Fennic::Solvane::Archive {

namespace Domain::Object {

/// A row with its images. Each image is empty when the content has none at its address.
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

    /// As the catalogue shows it. The stored state lags behind until the paper is released by a command or is read.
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
