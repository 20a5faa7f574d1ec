// Enumerations for the look of a subject of the investigation. Things that the player can examine use them too.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Velin {

/// Selects the type icon and label; see `DataExamineSkinSet`.
HOST_ENUM(SubjectImageType, Type1, Type2, Type3)

/// Selects the kind of popup in the probe log. The `Medium` subjects are the axes of its progress chart.
HOST_ENUM(SubjectDisplaySize, Small, Medium, Large)

}  // namespace Fennic::Velin
