// The meaning of all words that a playthrough can use. Words.h shows how a feature adds its own.
//
// NAME stands for the name of an active object. If several objects have the same name, add those of their parents:
// "Shelf/Crate".
//
// | the script                     | means                                                                            |
// |--------------------------------|----------------------------------------------------------------------------------|
// | start: empty saves             | a new player sees the logo and is asked his language, as without "start" lines   |
// | start: node INDEX              | without logo and title: a game begins at this node of the storyline              |
// | start: scene NAME              | without logo and title: in this scene instead of the story                       |
// | start: headset                 | with the simulated headset instead of mouse and keyboard                         |
// | start: language CODE           | on a device in this language instead of "en"                                     |
// | start: debug                   | with the debug screen and the debug keys, as with the option --debug             |
// | body: aside METRES             | the player in the headset stands to the right of the middle of his room          |
// | body: turned DEGREES           | he faces to the right in his room                                                |
// | body: eyes METRES              | his eyes are that high above his floor, instead of 1.6 m                         |
// | body: seated                   | he sits: his eyes are at 1.2 m                                                   |
// | restart:                       | closes the game and opens it on the same saves; may name a node or a scene       |
// | play: FILE                     | plays another script, named from the content folder, without its "start" lines   |
// | unless: SWITCH                 | leaves out the lines down to "end unless:" if that file switch is on             |
// | error: TEXT                    | announces an error in the log that contains this text; any other one fails       |
// | picture: NAME                  | saves what the player sees as NAME.png, in a run that takes pictures             |
//
// | the player does                | means                                                                            |
// |--------------------------------|----------------------------------------------------------------------------------|
// | look at: NAME                  | turns his eyes to its origin, which need not be in its middle                    |
// | point at: NAME                 | turns his laser to its origin, even if something is in front of it               |
// | turn: DEGREES SECONDS          | turns to the right                                                               |
// | walk: METRES                   | walks straight ahead, until something stops him                                  |
// | walk to: NAME                  | faces it and walks there in a straight line; nothing may be in the way           |
// | aim at: NAME                   | holds T, or the right stick, and brings the arc of a teleport down on it         |
// | teleport:                      | releases what "aim at" holds, and waits until he has arrived                     |
// | teleport to: NAME              | aims there and teleports; it must be within about 5 m                            |
// | crouch:                        | crouches, or stands up again                                                     |
// | wait: SECONDS                  | does nothing for this time                                                       |
// | press: BUTTON                  | holds "left" or "right" of the mouse; in a headset the right trigger or grip     |
// | release: BUTTON                | releases that button                                                             |
// | click: NAME                    | waits until he has his hands, points at it, and clicks the left button           |
// | info menu:                     | opens or closes the info menu, by I or the left upper button, once it is ready   |
// | key: KEY                       | presses that key and releases it: "M", "0", "F4", "Space"                        |
// | keep key: KEY SECONDS          | holds that key down for this time, and releases it                               |
// | push: NAME                     | clicks a touch button or push button; in a headset his hand pushes it            |
// | paper: INDEX                   | turns the archive's pages to that paper, and pushes it                           |
// | keep pushed: NAME SECONDS      | pushes the button and holds it down for this time                                |
// | choose: PLACE                  | waits for a choice, and holds its panel down; the top one is 1                   |
// | circle: NAME DEGREES           | moves his hand clockwise by this angle round the dial or crank that he holds     |
// | line: TEXT                     | waits for this line of the story, and clicks it away                             |
// | talk to: NAME                  | clicks the talk mark of that townsperson; in a headset his hand stays in it      |
// | hear out:                      | clicks away whatever is said, until the talk is over                             |
// | stroke: NAME COUNT             | strokes that head to and fro, a second for each stroke, and takes his hand away  |
//
// | in a headset he also does      | means, with HANDS as "left", "right" or "both"                                   |
// |--------------------------------|----------------------------------------------------------------------------------|
// | reach: HANDS NAME              | moves the hand to it at 1.5 m/s, in a straight line; it must be within reach     |
// | move: HANDS RIGHT UP AHEAD     | moves the hand by these distances in metres                                      |
// | rest: HANDS                    | lets the hand sink to where it hangs while it does nothing                       |
// | body: sits down                | he does so within a second; the changes above can come during the play, too      |
// | stick: HANDS RIGHT AHEAD       | pushes the stick, from -1 to 1 each way, and keeps it so; "0 0" lets it go       |
// | recentre:                      | recentres his view by the headset's own button                                   |
// | grip: HANDS                    | closes the hand                                                                  |
// | trigger: HANDS                 | pulls the trigger and releases it                                                |
// | hold trigger: HANDS            | pulls the trigger and keeps it so, until "release trigger: HANDS"                |
// | let go: HANDS                  | opens the hand                                                                   |
// | hold decide: SECONDS           | holds button A of the right hand for this time, and does not release it          |
// | release decide:                | releases that button                                                             |
// | button B:                      | presses button B of the right hand and releases it: his box opens or closes      |
// | menu button:                   | presses that button and releases it: the system menu opens or closes             |
// | hide: HANDS                    | the headset no longer sees the hand; after 5 s, both count as switched off       |
// | show: HANDS                    | the headset sees the hand again                                                  |
//
// Each of the following lines waits up to ten seconds until it is true. With "not" before the word, it waits until it
// is false; a name, number or line that is nowhere in the game fails at once.
//
// | he finds                       | is true when                                                                     |
// |--------------------------------|----------------------------------------------------------------------------------|
// | finds: NAME                    | there is such an object                                                          |
// | sees: NAME                     | the object is drawn in his view, even if something is in front of it             |
// | shown at: NAME NAME            | the entity has faded in, and is where the other object is                        |
// | lies at: NAME NAME             | the object is within 3 cm of the other, or passes it so near                     |
// | fades: NAME                    | the entity is half transparent, because it is fading in or out                   |
// | looks like: NAME MODE          | the entity is in that render mode: "Holo"                                        |
// | glows: NAME                    | the thing pulses in its highlight colour                                         |
// | sparkles: NAME                 | particles come from the thing, as from one that holds a memory                   |
// | ghost hand: HAND               | the "left" or "right" ghost hand shows how to hold something                     |
// | search wave:                   | a search wave runs through the scene                                             |
// | reads: TEXT                    | a text that is shown is exactly this                                             |
// | sees line: TEXT                | this line of the story is shown in its window                                    |
// | answers: COUNT                 | a choice has opened, with this number of panels                                  |
// | holds: NAME NAME               | the hand or socket holds the thing                                               |
// | faces: NAME NAME               | the character has turned its head to the thing, to within 30 degrees             |
// | wears: NAME SHAPE              | the person's face shows that blend shape by more than half: "Smile"              |
// | sees hand: HAND                | his avatar shows its "left" or "right" hand; "left gloved" with the second mesh  |
// | fingers: HAND POSE             | that pose has the greatest weight in the hand: "right GrabGun"                   |
// | hears: CUE                     | that music, effect or voice plays                                                |
// | hears: CUE block INDEX         | that piece of music plays this block                                             |
// | hears: CUE layer INDEX         | that piece plays, with this layer more than half up                              |
// | guard: NAME LEVEL              | the guard has this level of alarm: "Look"                                        |
// | guard: NAME beside NAME        | the guard is within 1.5 m of it, along the floor                                 |
// | companion: STATE               | the cat is in that state: "WaitPatted"                                           |
// | companion: beside NAME         | she is within 1.5 m of it, along the floor                                       |
// | crouches:                      | his view is lowered                                                              |
// | play scale: FACTOR             | the player has this scale; 1 is his usual size                                   |
// | stands at: NAME                | his feet are within 0.6 m of it, or of one of its solid colliders                |
// | stands on: LABEL               | his steps sound like that floor                                                  |
// | view is: LOOK                  | all he sees is "faded", "foggy", "monochrome", "projected on" or "hologram"      |
// |                                | or "in thin fog", "covered", "overlaid", "narrowed" (a vignette) or "flaring"    |
// | node: INDEX                    | the story has gone on to this node, with no other one since the last "node" line |
// | scene: NAME                    | that scene is the active one                                                     |
// | title:                         | he is at the title                                                               |
// | achievement: ID                | that achievement is unlocked                                                     |
// | switch: INDEX                  | that file switch is on                                                           |
// | variable: INDEX = VALUE        | that file variable has this value                                                |
#pragma once

namespace Fennic::Solvane {

class Words;

/// Adds the words of all source files in this folder, by calling a function such as `AddSoundWords` for each. The build
/// generates this function.
void AddAllWords(Words& words);

}  // namespace Fennic::Solvane
