// The actions with which debug keys and controls affect the running story. All of them need a ready engine.
//
//     VelinDebugProcessor::ForceEndInteractions(2);   // as if the player had chosen answer 2
#pragma once

#include <string>

namespace Fennic::Velin {
class InteractionTrigger;
}

namespace Fennic::Velin::VelinDebug::VelinDebugProcessor {

/// Ends the current waits of all playing sequences.
void PerformSkipOneWait();

/// Sets the forward mode to fast-forward, or back to normal from any mode.
void PerformSequenceFastForward(bool isOn);

/// Sets the forward mode to hard skip, which lasts until the mode is changed again.
void PerformSequenceHardSkip();

/// Whether the general or the examine controller keeps a sequence waiting for the player.
bool IsAnyInteractionStopSequence();

/// Interacts with the triggers that are registered under `index`. If a general or examine interaction still waits
/// after that, it ends with `index` as its answer. Does nothing when no interaction waits.
void ForceEndInteractions(int index);

/// Presses or releases the right hand's trigger, as the engine sees it.
void SetMainActionActive(bool isOn);

/// Returns the name of the entity that owns the trigger, or else the trigger's own.
std::string GetTriggerName(const InteractionTrigger& trigger);

}  // namespace Fennic::Velin::VelinDebug::VelinDebugProcessor
