// How the props of a trial talk with its sequence, which holds a looping `CommandInteractionGeneral` meanwhile:
//
//     co_await TrialInteraction::ReportAsync(200, token);     // the block plays, with 200 as its value `Interaction`
//     co_await TrialInteraction::WaitForPlayersTurnAsync(token);
#pragma once

#include "host/frame/Task.h"

namespace Fennic::Velin::Props::Inspection::TrialInteraction {

/// Whether the general interaction holds the sequence, and waits for the player.
bool IsPlayersTurn();

/// Ends as soon as that is so; inside the call if it is.
Host::Task<> WaitForPlayersTurnAsync(Host::CancellationToken token);

/// Lets the interaction's block play with this code. It waits for the player's turn first, so that no code replaces one
/// that the block is still reading.
Host::Task<> ReportAsync(int code, Host::CancellationToken token);

/// Ends the interaction with this code. Does nothing once the engine has closed.
void End(int code);

}  // namespace Fennic::Velin::Props::Inspection::TrialInteraction
