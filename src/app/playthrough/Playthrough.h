// Plays the running game by a script, which says what the player does and what he must find. Those that come with the
// story lie in content/playthroughs:
//
//     reads: My little moon fell from the window. Would you put it back?
//     point at: Moon
//     press: right
//     holds: RightHand Moon
//
// | he does                        | means                                                         |
// |--------------------------------|---------------------------------------------------------------|
// | look at: NAME, point at: NAME  | turns his eyes, or his laser, to the active object so named   |
// | turn: DEGREES SECONDS          | to the right                                                  |
// | walk: SECONDS, wait: SECONDS   |                                                               |
// | press: left, release: right    | a button of the mouse                                         |
//
// | he finds                       | comes true when                                               |
// |--------------------------------|---------------------------------------------------------------|
// | finds: NAME                    | an active object has that name                                |
// | reads: TEXT                    | a text shows exactly that                                     |
// | hears: CUE                     | that music or effect plays                                    |
// | stands on: LABEL               | steps sound like that floor                                   |
// | holds: NAME NAME               | the hand or socket holds the thing                            |
// | variable: INDEX = VALUE        | the running game has that                                     |
//
// He waits ten seconds for each thing that he must find. "not" before such a word asks for the opposite.
#pragma once

#include "host/base/Errors.h"
#include "host/frame/Task.h"

#include <string>

namespace Fennic::Solvane {

/// Its text names the line, and what was wrong with it.
class PlaythroughException : public Host::Exception {
public:
    using Exception::Exception;
};

/// Begins once the scenario engine is ready. Fails at the first line that cannot be done or does not come true.
Host::Task<> PlayThroughAsync(std::string script);

}  // namespace Fennic::Solvane
