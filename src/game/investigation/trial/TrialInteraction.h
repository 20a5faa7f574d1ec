// Lets the props of a trial report to its sequence, which plays a looping `CommandInteractionGeneral` meanwhile:
//
//     co_await TrialInteraction::ReportAsync(200, token);     // the block plays, with 200 as its value `Interaction`
//     co_await TrialInteraction::WaitForPlayersTurnAsync(token);
#pragma once

#include "host/frame/Task.h"

namespace Fennic::Velin::Props::Inspection::TrialInteraction {

/// Whether the general interaction holds the sequence, and waits for the player.
bool IsPlayersTurn();

/// Completes as soon as `IsPlayersTurn()` is true, at once if it already is.
Host::Task<> WaitForPlayersTurnAsync(Host::CancellationToken token);

/// Lets the interaction's block play with this code. It waits for the player's turn first, so that no code replaces one
/// that the block is still reading.
Host::Task<> ReportAsync(int code, Host::CancellationToken token);

/// Ends the interaction with this code. Does nothing once the engine has closed.
void End(int code);

}  // namespace Fennic::Velin::Props::Inspection::TrialInteraction
