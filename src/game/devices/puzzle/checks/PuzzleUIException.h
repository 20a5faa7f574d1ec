#pragma once

#include "host/base/Errors.h"

namespace Fennic::Solvane::Puzzle {

/// Thrown when a component that displays a puzzle is set up in a way that cannot work.
class PuzzleUIException : public Host::Exception {
public:
    using Exception::Exception;
};

}  // namespace Fennic::Solvane::Puzzle
