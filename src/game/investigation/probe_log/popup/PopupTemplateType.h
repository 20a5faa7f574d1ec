#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

/// The four templates of a subject's popup: large, medium, medium with a slot for facts, and small.
HOST_ENUM(PopupTemplateType, L, M, MF, S)

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
