// The enumerations and addresses of the archive, the player's collection of papers. Paper n keeps its state in file
// variable n, and release condition n is met while file switch n is on. Its texts and images are found by a prefix and
// that number.
#pragma once

#include "host/objects/types/Enum.h"

#include <string_view>

namespace Fennic::Solvane::Archive {

namespace Domain::Const::ArchiveConst {

/// The label of all archive tables in the catalogues of the content.
inline constexpr std::string_view ADDRESSABLE_LABEL = "DataArchive";

// Keys of string tables.
inline constexpr std::string_view TITLE_PREFIX = "ARC_TITLE_";
inline constexpr std::string_view BODY_PREFIX = "ARC_BODY_";
inline constexpr std::string_view RELEASE_CONDITION_PREFIX = "ARC_RELEASE_CONDITION_";

// Addresses of textures: the large image, the thumbnail, and the thumbnail of a locked paper.
inline constexpr std::string_view DETAIL_IMAGE_PREFIX = "ARC_IMG_";
inline constexpr std::string_view NORMAL_ELEMENT_IMAGE_PREFIX = "ARC_IMG_SMALL_";
inline constexpr std::string_view GRAY_OUT_ELEMENT_IMAGE_PREFIX = "ARC_IMG_SMALL_G_";

}  // namespace Domain::Const::ArchiveConst

namespace Domain::Enumerate {

/// The state of a paper. Save files store the numbers.
HOST_ENUM(ArchiveState,
          Unknown,  // an event paper that the story has not released; stored, it means "never written"
          Opened,   // read at least once
          Locked,   // a normal paper that waits for its conditions
          CanOpen)  // released, and not read yet

/// A normal paper is released by its conditions, an event paper only by a command.
HOST_ENUM(ArchiveType, NormalArchive, EventArchive)

/// How valuable a paper is, shown as a badge. `Zero` has none.
HOST_ENUM(ArchiveRank, Zero, One, Two, Three)

/// The classes of papers, in the order of the catalogue.
HOST_ENUM(MaterialClassificationType, Important, General, Report, Announcement, Research, Intelligence, Survey,
          Brochure, Gossip)

}  // namespace Domain::Enumerate

namespace ArchiveConst = Domain::Const::ArchiveConst;
using Domain::Enumerate::ArchiveRank;
using Domain::Enumerate::ArchiveState;
using Domain::Enumerate::ArchiveType;
using Domain::Enumerate::MaterialClassificationType;

/// How many release conditions a paper has room for.
inline constexpr std::size_t ConditionSlots = 3;

/// Whether the player can read a paper in this state.
constexpr bool IsReleased(ArchiveState state) {
    return state == ArchiveState::Opened || state == ArchiveState::CanOpen;
}

}  // namespace Fennic::Solvane::Archive
