// The engine with a player and small text windows. It plays lines of text:
//
//     TextRig rig;
//     const auto playing = rig.Play({Line(1), Line(2)});
//     rig.Wait(2);
//     EXPECT_EQ(rig.Standing(), "One.");
//     rig.Click();
//
// Text table 7 has row 1, "One.", which the guide says; row 2, "Two.", without a speaker; row 3, with the voice of
// another line; row 4, a long one; and a bonus row.
#pragma once

#include "engine/commands/text/CommandText.h"
#include "engine/core/SequenceRig.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/player/WalkingRig.h"
#include "engine/text/TextTables.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/windows/TextMessageController.h"
#include "engine/text/windows/UITextController.h"
#include "host/panel/TextVisual.h"
#include "host/picture/Picture.h"

namespace Fennic::Velin {

inline constexpr int LongRow = 4;
// Must equal the m_index of the last row in the scenario table below, where the number is written
// out as text.
inline constexpr int BonusRow = 320'000'000;

// With isSkipInputWait the command ends without a click while its window stays open, which is what
// Show relies on. Without it, a test has to call Click to get past the line.
inline std::shared_ptr<CommandText> Line(int row, bool isSkipInputWait = false) {
    const auto command = std::make_shared<CommandText>();
    command->ParamIndex = row;
    command->IsSkipInputWait = isSkipInputWait;
    return command;
}

/// Each text has JSON members that are added to those of its component, or replace them.
struct TextOptions {
    bool hasHeadset = true;
    // The three strings are written without a leading comma, as in "m_maxBelowView": 28 with its
    // key in quotes, because WithInterface puts the comma in front. An empty string adds nothing.
    std::string interface{};
    std::string controller{};
    std::string window{};
    // WithInterface starts from a copy of these and appends its own objects and catalogue entries,
    // so objects and catalogue given here must themselves begin with a comma.
    Platform::RigOptions rig{};
};

struct TextRig : WalkingRig {
    // WithInterface has to be static, since it makes the content before the base class exists. The
    // language is set before any line can be played, because the rig adds its scenario table under
    // the English address alone.
    explicit TextRig(const TextOptions& options = {}) : WalkingRig(WithInterface(options)) {
        PlayerOptions().LanguageText = Language::English;
        Finish(Host::Frames(4));
    }

    // Both accessors look the objects up through the hub at each call and dereference them
    // unchecked, so they may be used only while a rig is alive.
    static VelinInterface& Interface() { return *VelinManager::Interface(); }
    static UITextController& Windows() { return *Interface().TextWindows(); }

    /// Plays the commands as a normal sequence, or as a parallel one.
    Host::Task<int> Play(ListOfCommands commands, bool isParallel = false, const Host::CancellationToken& token = {}) {
        Script script("");
        // The commands are finished objects, so they replace the script's list instead of being
        // parsed. This has to happen before Load makes the processor from the script.
        script.list = std::move(commands);
        const auto processor = script.Load(*this);
        // The mark on the processor and the call that plays it come from the same flag, so the two
        // cannot disagree.
        processor->SetIsMarkedAsPararell(isParallel);
        return isParallel ? VelinManager::Sequence()->PlayPararellSequenceAsync(processor, token)
                          : VelinManager::Sequence()->PlaySequenceAsync(processor, token);
    }

    /// Plays one line that stays open, and returns its window in the frame in which it opens.
    Host::Ref<UITextWindow> Show(int row) {
        // Finish returns although nobody clicks, because the line skips its wait for input. The
        // first standing window is taken, so call this while no other window stands; at() throws
        // if none has opened.
        Finish(Play({Line(row, true)}));
        return StandingWindows().at(0);
    }

    /// Presses the advance button and releases it.
    static void Click() {
        // Press and release follow each other without a frame in between, so a listener sees both
        // changes within one call of Click.
        VelinManager::Inputs()->SetButtonActive(UInput::TargetHandType::Any, UInput::ButtonType::Decide, true);
        VelinManager::Inputs()->SetButtonActive(UInput::TargetHandType::Any, UInput::ButtonType::Decide, false);
    }

    /// Returns the windows that are open and not closing.
    static std::vector<Host::Ref<UITextWindow>> StandingWindows() {
        std::vector<Host::Ref<UITextWindow>> windows;
        // The search below the controller can also find windows that are not in use or are just
        // closing, so both states are filtered out here.
        for (const auto& window : Windows().Self()->GetAllBelow<UITextWindow>()) {
            if (window->IsActivePoolable() && !window->IsDisappearing()) {
                windows.push_back(window);
            }
        }
        return windows;
    }

    /// Returns the texts of those windows, one after the other.
    static std::string Standing() {
        // The texts are joined without a separator: with rows 1 and 2 standing the result is
        // "One.Two.", and with no window it is empty.
        std::string texts;
        for (const auto& window : StandingWindows()) {
            texts += window->TextBody();
        }
        return texts;
    }

    /// Returns the names of the objects that were drawn in text windows in the last frame.
    static std::set<std::string> Drawn() {
        // A set, so that an object drawn in several views, such as one for each eye, counts once,
        // and the order of drawing does not matter to a test.
        std::set<std::string> names;
        for (const Host::DrawnView& view : Host::Picture::LastFrame()) {
            for (const Host::DrawnThing& thing : view.things) {
                // A drawn thing may have no visual, hence the check before its place is read.
                // Whatever is not below the text controller, such as the rest of the scene, is
                // left out.
                if (thing.visual && thing.visual->Place()->IsBelow(*Windows().Place())) {
                    names.insert(thing.visual->ObjectName());
                }
            }
        }
        return names;
    }

private:
    // Builds the content from the inside out: the rotator turns, the adjuster below it holds the
    // text 0.3 m down and 1.5 m ahead, and the windows hang below that. The tests derive their
    // expected angles and positions from these two distances.
    static WalkingOptions WithInterface(const TextOptions& text) {
        // The extra members go last in their component, after the defaults, which is how a test
        // can replace a default by naming the same key again.
        const auto more = [](const std::string& members) { return members.empty() ? "" : ", " + members; };
        Platform::RigOptions options = text.rig;
        options.objects += R"(, {"$name": "Interface", "$id": "interface", "$components": [
            {"$type": "VelinInterface", "_textWindows": "#windows", "_transformRotator": "#rotator",
             "m_transformAdjuster": "#adjuster", "m_layerCollisionAdjustment": ["Default"],
             "m_adjustmentRayExtents": [0.2, 0, 0], "_interfacePresets": [{}, {"MainPivotYawRotatable": false}])" +
                           more(text.interface) + R"(}],
            "$children": [{"$id": "rotator", "$children": [{"$id": "adjuster", "$position": [0, -0.3, 1.5], "$children": [
                {"$id": "windows", "$components": [
                    {"$type": "UITextController", "m_prefabWindow": "Window",
                     "m_interfacePresets": [{}, {"Position": [0, -0.1, 0], "IsFadeText": false}],
                     "m_windowPresets": [{}, {"HasBack": false}])" +
                           more(text.controller) + "}]}]}]}]}";
        // These addresses are referred to by name elsewhere: "Window" by m_prefabWindow, "Dot" by
        // the sprites of the window, and "Guide" by both characters.
        options.catalogue += R"(, {"address": "Window", "file": "window.json", "type": "SceneObject"},
                                  {"address": "Dot", "file": "dot.json", "type": "Sprite"},
                                  {"address": "Guide", "file": "guide.json", "type": "SceneObject"})";
        // Characters 1 and 2 load the same prefab and differ in their settings: the first colours
        // its name, and the second has the full text window switched off. The rows of the table
        // choose between them by Index, with -1 for no speaker.
        options.files.insert(options.files.begin(),
                             {{"dot.json", R"({"recipe": "disc", "size": 4})"},
                              {"window.json", Window(more(text.window))},
                              {"guide.json", R"({"$components": [{"$type": "EntityCharacter"}]})"},
                              {"engine/characters.json", R"({"Params": [
                {"Index": 1, "DisplayNames": {"_translations": ["案内人", "Guide"]}, "RefCharacter": "Guide",
                 "IsApplyColorName": true, "ColorName": "#00FF00"},
                {"Index": 2, "DisplayNames": {"_translations": ["猫", "Cat"]}, "RefCharacter": "Guide",
                 "IsShowFullTextWindow": false}]})"}});
        // Row 5 has different words for headset and mouse, and row 6 has its voice ignored. The
        // row numbers are keys and not positions, so the bonus row can leave a wide gap.
        AddTable(options, "Scenario/7/English", "DataScenarioText", R"(
            {"m_index": 1, "m_targetCharacter": 1, "m_text": "One."},
            {"m_index": 2, "m_targetCharacter": -1, "m_text": "Two."},
            {"m_index": 3, "m_targetCharacter": 2, "m_overrideVoiceID": 1, "m_text": "Three."},
            {"m_index": 4, "m_targetCharacter": 1, "m_text": "This line is so long that nobody reads it in a second."},
            {"m_index": 5, "m_targetCharacter": 1, "m_text": "Press <headset>A</headset><mouse>a button</mouse>."},
            {"m_index": 6, "m_targetCharacter": 1, "m_isIgnoreVoice": true, "m_text": "Silent."},
            {"m_index": 320000000, "m_targetCharacter": 1, "m_text": "More"})");
        // The hub finds the interface through the "$id" given above, so the two names have to stay
        // the same.
        return {.hasHeadset = text.hasHeadset, .hub = R"("m_interface": "#interface")", .rig = options};
    }

    // The prefab for each text window. All three components sit on the root object, so "#window"
    // serves for the contents as well as for the colour setter. The content has two sets of
    // components: "Plain" with a fader, and "Lively" with a geometry animator. The object names
    // are what Drawn returns.
    static std::string Window(const std::string& more) {
        return R"({"$id": "window", "$components": [
            {"$type": "UITextWindow", "m_contents": "#window", "m_objectBack": "#plate", "m_objectInput": "#input",
             "m_objectAutoMode": "#auto", "m_colorSetterHeader": "#window", "m_waves": ["#wave"])" +
               more + R"(},
            {"$type": "UISkinColorSetter", "_changeableColorSprites": ["#frame"]},
            {"$type": "UITextContent", "m_textMeshHeader": "#name", "m_componentSets": [
                {"m_tmpBody": "#plain", "m_legacyFader": "#plain"},
                {"m_tmpBody": "#lively", "m_geometryAnimator": "#lively"}]}],
            "$children": [
            {"$name": "Plate", "$id": "plate", "$components": [
                {"$type": "SpriteVisual", "m_sprite": "Dot", "m_color": [0, 0, 0, 0.5]}]},
            {"$name": "Input", "$id": "input", "$components": [{"$type": "SpriteVisual", "m_sprite": "Dot"}]},
            {"$name": "Auto", "$id": "auto", "$components": [{"$type": "SpriteVisual", "m_sprite": "Dot"}]},
            {"$name": "Wave", "$id": "wave", "$components": [{"$type": "SpriteVisual", "m_sprite": "Dot"},
                                                             {"$type": "UITextWave"}]},
            {"$name": "Frame", "$id": "frame", "$position": [-0.5, 0, 0], "$components": [
                {"$type": "SpriteVisual", "m_sprite": "Dot"},
                {"$type": "UITextNameFrame", "_sprite": "#frame", "_textTarget": "#name"}]},
            {"$name": "Name", "$id": "name", "$components": [{"$type": "TextVisual"}]},
            {"$name": "Plain", "$id": "plain", "$components": [{"$type": "TextVisual"}, {"$type": "UITextProFader"}]},
            {"$name": "Lively", "$id": "lively", "$components": [{"$type": "TextVisual"}, {"$type": "TextReveal"}]}]})";
    }
};

}  // namespace Fennic::Velin
