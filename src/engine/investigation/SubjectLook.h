// How a subject of the investigation is presented. Things to examine use the same words.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Velin {

/// Chooses the type icon and label; see `DataExamineSkinSet`.
HOST_ENUM(SubjectImageType, Type1, Type2, Type3)

/// Chooses the kind of popup in the probe log. The `Medium` subjects are the axes of its progress chart.
HOST_ENUM(SubjectDisplaySize, Small, Medium, Large)

}  // namespace Fennic::Velin
