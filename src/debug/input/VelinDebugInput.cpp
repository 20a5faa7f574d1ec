/*
 * Holds the key bindings of the developers as JSON and builds the action maps from it. The
 * constructor parses the text into one sheet, takes three maps out of it by name, and wraps each
 * in a structure that looks up its actions. Effects are attached elsewhere, so a key can be
 * changed here alone.
 */
#include "debug/input/VelinDebugInput.h"

namespace Fennic::Velin::VelinDebug {
namespace {

// Map and action names must match the strings in the constructor and in the header's `Find` calls.
// The order of `Select0` to `Select9` under "actions" also counts, because `DebugInputResolver`
// numbers them by position. An action may have several keys, as `Select3` has 3 and keypad 3, and
// a key several actions, as Space has. The delimiter `json` is needed: a plain raw string would
// end at the `)"` of `Hold(duration=3)"`.
constexpr std::string_view Sheet = R"json(
{"name": "VelinDebugInput",
 "maps": [
  {"name": "DebugMain",
   "actions": [
    {"name": "DebugScreen", "type": "Button", "control": "Button"},
    {"name": "Recenter", "type": "Button", "control": "Button"},
    {"name": "ForceTitle", "type": "Button", "control": "Button"}],
   "bindings": [
    {"action": "ForceTitle", "path": "<Keyboard>/escape", "interaction": "Hold(duration=3)"},
    {"action": "DebugScreen", "path": "<Keyboard>/f4"},
    {"action": "Recenter", "path": "<Keyboard>/r", "interaction": "Hold(duration=1)"}]
  },
  {"name": "DebugSequence",
   "actions": [
    {"name": "MainAction", "type": "Button", "control": "Button"},
    {"name": "HardSkip", "type": "Button", "control": "Button"},
    {"name": "FastForward", "type": "Button", "control": "Button"},
    {"name": "SkipOneWait", "type": "Button", "control": "Button"}],
   "bindings": [
    {"action": "HardSkip", "path": "<Keyboard>/q", "interaction": "Hold(duration=1)"},
    {"action": "SkipOneWait", "path": "<Keyboard>/v"},
    {"action": "SkipOneWait", "path": "<Keyboard>/space"},
    {"action": "MainAction", "path": "<Keyboard>/space"},
    {"action": "MainAction", "path": "<Mouse>/leftButton"},
    {"action": "MainAction", "path": "<Keyboard>/z"},
    {"action": "FastForward", "path": "<Keyboard>/c"},
    {"action": "FastForward", "path": "<Keyboard>/enter"}]
  },
  {"name": "DebugInteraction",
   "actions": [
    {"name": "Select0", "type": "Button", "control": "Button"},
    {"name": "Select1", "type": "Button", "control": "Button"},
    {"name": "Select2", "type": "Button", "control": "Button"},
    {"name": "Select3", "type": "Button", "control": "Button"},
    {"name": "Select4", "type": "Button", "control": "Button"},
    {"name": "Select5", "type": "Button", "control": "Button"},
    {"name": "Select6", "type": "Button", "control": "Button"},
    {"name": "Select7", "type": "Button", "control": "Button"},
    {"name": "Select8", "type": "Button", "control": "Button"},
    {"name": "Select9", "type": "Button", "control": "Button"}],
   "bindings": [
    {"action": "Select0", "path": "<Keyboard>/0"}, {"action": "Select0", "path": "<Keyboard>/numpad0"},
    {"action": "Select1", "path": "<Keyboard>/1"}, {"action": "Select1", "path": "<Keyboard>/numpad1"},
    {"action": "Select2", "path": "<Keyboard>/2"}, {"action": "Select2", "path": "<Keyboard>/numpad2"},
    {"action": "Select3", "path": "<Keyboard>/3"}, {"action": "Select3", "path": "<Keyboard>/numpad3"},
    {"action": "Select4", "path": "<Keyboard>/4"}, {"action": "Select4", "path": "<Keyboard>/numpad4"},
    {"action": "Select5", "path": "<Keyboard>/5"}, {"action": "Select5", "path": "<Keyboard>/numpad5"},
    {"action": "Select6", "path": "<Keyboard>/6"}, {"action": "Select6", "path": "<Keyboard>/numpad6"},
    {"action": "Select7", "path": "<Keyboard>/7"}, {"action": "Select7", "path": "<Keyboard>/numpad7"},
    {"action": "Select8", "path": "<Keyboard>/8"}, {"action": "Select8", "path": "<Keyboard>/numpad8"},
    {"action": "Select9", "path": "<Keyboard>/9"}, {"action": "Select9", "path": "<Keyboard>/numpad9"}]
  }],
 "schemes": [{"name": "KeyboardMouse", "devices": ["<Keyboard>"], "optional": ["<Mouse>"]}]}
)json";

}  // namespace

// Members are initialised in the order of their declaration, so `m_asset` must stay declared
// before the three maps, which read it. Within each map, the base class stores the map first; only
// then do the action members run `Find`, which uses it and records each listener method.
VelinDebugInput::VelinDebugInput()
    : m_asset(Host::ActionSheet::Parse(Sheet)),
      DebugMain(m_asset->FindMap("DebugMain", true)),
      DebugSequence(m_asset->FindMap("DebugSequence", true)),
      DebugInteraction(m_asset->FindMap("DebugInteraction", true)) {}

}  // namespace Fennic::Velin::VelinDebug
