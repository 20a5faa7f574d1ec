// The trial, in which the player argues a case by carrying fact cards to their targets. Begin with
// board/TrialSelectionProp.h, which runs the board of cards. hud/ has the topics and the result, props/ the other
// things that a trial uses, and stage/ the surroundings, which show the mood of the trial.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the components and assets of the trial, so that content can use them.
void RegisterTrialTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
