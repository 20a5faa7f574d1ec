/*
 * Checks the content loader and its rules from two sides: the folder that ships must yield no
 * fault, and a small made-up folder full of planted mistakes must yield the listed ones. In both
 * tests, constructing a `Content` does all the work, since it loads everything and applies the
 * rules; the rest only reads the collected faults and remarks. Rules register themselves through a
 * static in `CONTENT_RULE`, so a rule takes part only if its source file is linked into the test
 * program. A new rule is covered by planting a mistake in the made-up files and adding its place
 * and words to the list.
 */
#include "content/Content.h"

#include "TestContent.h"

#include <gtest/gtest.h>

namespace ContentCheck {
namespace {

// Fails on a single fault anywhere in the shipped folder, so a new rule must either hold for all
// existing content or come together with the repaired content.
TEST(Content, ThatShipsHasNoFault) {
    const Content content(ShippedContent());
    // Remarks stand for unfinished work such as missing translations. They are printed to stay
    // visible in the log, but do not decide the result.
    for (const std::string& remark : content.Remarks()) {
        fmt::print("{}\n", remark);
    }
    EXPECT_TRUE(content.Faults().empty()) << fmt::format("{}", fmt::join(content.Faults(), "\n"));
}

// Each planted mistake must be reported at its place and with its words. The check runs from the
// list to the faults: further faults do not fail the test, so a new rule may find more in these
// files. The remarks, in contrast, must match exactly.
TEST(Content, ReportsEachFaultWithItsFileAndPlace) {
    const TestContent files{
        {"project.json", R"({"firstScene": "Room", "scenes": ["Room", "Shelf"],
                            "localisation": {"locales": ["en", "ja", "de"]}})"},
        {"scenes/Room.json", R"({"$installers": ["Plumber"], "$objects": [
            {"$id": "door", "$layer": "Cellar", "$components": [
                {"$type": "Unicorn"},
                {"$type": "MeshVisual", "m_mesh": "Nothing", "m_gloss": 1},
                {"$type": "StateAccessorValue", "m_processorSource": "#nobody",
                 "m_targetWrite": {"StateType": "Switch", "SourceType": "StateFile", "Index": 77},
                 "m_eventOnValueChanged": [{"to": "#door", "call": "Fly"}, {"to": "#door", "call": "SetKey", "with": "SE_no"}]},
                {"$type": "TextBinder", "m_reference": {"table": "Menu", "key": "Maybe"}},
                {"$type": "ClipPlayer", "m_clips": [{"name": "Wave", "clip": "Wave"}]},
                {"$type": "SceneDescriptorBackground",
                 "m_RenderSettings": {"m_EnvironmentLight": {"m_SkyColor": "#8090A0"}}},
                {"$type": "LocaleBehaviourSynchronizer", "m_syncInfoList": [{"language": "English"}]}]}]})"},
        {"scenes/Shelf.json", R"({"$objects": [
            {"$name": "Cup", "$components": [{"$type": "InteractableObject"},
                {"$type": "HandGuideProcessor", "m_settings": [{"SurfaceType": "PlaneCircle", "CheckLeft": true}]}]},
            {"$name": "Jug", "$components": [{"$type": "Body"}, {"$type": "HandGuideProcessor", "m_settings": [{}]},
                {"$type": "InteractableObject", "m_Indication": {"m_CanGlobalIndicate": true}}]}]})"},
        {"one/catalogue.json", R"([
            {"address": "Bell", "file": "bell.json", "type": "SceneObject"},
            {"address": "Wave", "file": "wave.json", "type": "MotionClip"},
            {"address": "Chart", "file": "chart.json", "type": "StateChart"},
            {"address": "Timeline", "file": "timeline.json", "type": "Timeline"},
            {"address": "Mesh", "file": "mesh.json", "type": "Mesh"},
            {"address": "Story", "file": "story.json", "type": "DataStoryline"},
            {"address": "Velin/Sequences/7", "file": "dark.json", "type": "DataSequence"},
            {"address": "Caustics", "file": "caustics.json", "type": "CausticsSerializedData"},
            {"address": "Errand", "file": "errand.json", "type": "DataSequence"},
            {"address": "Crate", "file": "crate.json", "type": "SceneObject"},
            {"address": "Velin/Text/Scenario/7/English", "file": "en.json", "type": "DataScenarioText"},
            {"address": "Velin/Text/Scenario/7/German", "file": "de.json", "type": "DataScenarioText"},
            {"address": "Velin/Text/Scenario/7/French", "file": "en.json", "type": "DataScenarioText"},
            {"address": "Velin/Text/Scenario/8/English", "file": "chapters/texts/en.json", "type": "DataScenarioText"},
            {"address": "Choices/Answer", "file": "answer.json", "type": "SceneObject"},
            {"address": "Answers", "file": "answers.json", "type": "DataSelection"},
            {"address": "Whistle", "file": "whistle.json", "type": "AssetItem", "labels": ["InventoryItems"]},
            {"address": "People", "file": "people.json", "type": "DataCharacters"},
            {"address": "Switches", "file": "switches.json", "type": "DataGameSwitches", "labels": ["SwitchDataFile"]},
            {"address": "Velin/Scenes/Cellar", "file": "chapters/cellar.json", "type": "Scene"},
            {"address": "Lost", "file": "lost.json", "type": "Mesh"}])"},
        {"two/catalogue.json", R"([{"address": "Bell", "file": "bell.json", "type": "SceneObject"}])"},
        {"one/bell.json",
         R"({"$name": "A", "$name": "B", "$components": [{"$type": "FNSSource", "PlayCue": "Ring"}]})"},
        {"one/wave.json", R"({"tracks": [{"of": "Arm", "turn": [[0, [0, 0, 0]]]}]})"},
        {"one/chart.json", R"({"layers": [{"start": "Idle", "states": {"Idle": {"pace": 2}}}]})"},
        {"one/timeline.json",
         R"({"tracks": [{"$type": "MotionTrack", "clips": [{"begin": 1}, {"content": "Wave"}]}]})"},
        {"one/mesh.json", R"({"shapes": [{"shape": "sphere"}, {"shape": "sphere", "colour": "#FFFFFF"}]})"},
        {"one/story.json",
         R"({"Params": [{"StoryProcessMode": "SceneBased", "TargetScene": "Attic", "NextTarget": [5]},
                        {"SequenceIndex": 7}]})"},
        {"one/dark.json", R"({"m_commandList": [{"$type": "CommandScreenFade", "m_serializeVersion": 1}]})"},
        {"one/caustics.json", R"({"DepthFogSetting": {"m_IsEnabled": true}})"},
        {"one/errand.json", R"({"GlobalProps": ["", "Vase"], "m_commandList": [
            {"$type": "CommandStateWrite", "Target": {"SourceType": "StateFile", "Index": 78}, "Source": {"Index": 1}}]})"},
        {"one/switches.json", R"({"Params": [{"Index": 78}]})"},
        {"one/crate.json", R"({"$name": "Crate", "$active": false, "$components": [{"$type": "EntityProp"}]})"},
        {"one/en.json", R"({"Language": "English", "Params": [{"m_index": 700, "m_text": "Hello."}]})"},
        {"one/de.json",
         R"({"Language": "German", "Params": [{"m_index": 700, "m_targetCharacter": 1, "m_text": "Hallo."}]})"},
        {"one/people.json", R"({"Params": [{"DisplayNames": {"_translations": ["猫", "Cat"]}}]})"},
        {"one/chapters/texts/en.json", R"({"Language": "English", "Params": [
            {"m_index": 800, "m_targetCharacter": 1, "m_text": "Press <key=w> and go to the old boat!"},
            {"m_index": 801, "m_targetCharacter": 1, "m_text": "The boat has not come back yet."},
            {"m_index": 802, "m_targetCharacter": 1, "m_text": "Ahoy!"}]})"},
        {"one/chapters/texts/fr.json", R"({"Params": [{"m_index": 800, "m_text": "Appuyez sur <key=w> !"}]})"},
        {"one/chapters/texts/de.json", R"({"Params": [
            {"m_index": 800, "m_text": "Drücke <key=w>, und zum alten Boot!"},
            {"m_index": 801, "m_text": "The boat has not come back yet."}]})"},
        {"one/chapters/texts/ja.json",
         R"({"Params": [{"m_index": 800, "m_text": "Press <key=w> and go to the old boat!"},
            {"m_index": 801, "m_text": "The boat has not come back yet."},
            {"m_index": 802, "m_text": "Oh!"}]})"},
        {"one/sound/voice_one.json", R"({"groups": [{"lines": {
            "800": {"en": "Press W and go to the old boat."}, "801": {"en": "The boat has come back."}}}]})"},
        {"one/chapters/cellar.json", R"({"$objects": []})"},
        {"one/whistle.json", "{}"},
        {"one/answer.json", R"({"$components": [{"$type": "SpriteVisual", "m_mode": "Sliced", "m_size": [0.34, 0.05]}],
            "$children": [{"$components": [{"$type": "TextVisual", "m_fontSize": 0.02, "m_width": 0.1}]}]})"},
        {"one/answers.json", R"({"m_params": [{"m_iD": 1, "AnswerDataList": [{"m_textID": 2}]}]})"},
        {"one/strings/en.json",
         R"({"Menu": {"Yes": "Yes", "Forgotten_text": "Hm"}, "Selection": {"2": "Off to the lighthouse, at once!"}})"},
        {"two/strings/en.json", R"({"Menu": {"Yes": "Aye"}})"},
    };
    // Each pair holds the beginning of a fault, without "content/", and words that the same fault
    // must contain. A place may stop early to leave the rest open: "one/en.json:" accepts any line
    // and path, while "one/errand.json:2: m_commandList[0].Target:" fixes both. The order of the
    // pairs has no meaning. For a component the fault also names its object, as in `("B")` for
    // bell.json, where the second of the two `$name` values is the one shown.
    const std::pair<std::string, std::string> expected[] = {
        {"scenes/Room.json:1: $installers[0]:", "Plumber"},
        {"scenes/Room.json:2: $objects[0].$layer:", "no such layer"},
        {"scenes/Room.json:3: $objects[0].$components[0]:", "Unicorn"},
        {"scenes/Room.json:4: $objects[0].$components[1].m_mesh:", "Nothing"},
        {"scenes/Room.json:4: $objects[0].$components[1].m_gloss:", "no such field"},
        {"scenes/Room.json:5: $objects[0].$components[2].m_processorSource:", "#nobody"},
        {"scenes/Room.json:6: $objects[0].$components[2].m_targetWrite:", "SwitchDataFile declares 77"},
        {"scenes/Room.json:7: $objects[0].$components[2].m_eventOnValueChanged[0]:", "no operation Fly"},
        {"scenes/Room.json:7: $objects[0].$components[2].m_eventOnValueChanged[1].with:", "SE_no"},
        {"scenes/Room.json:8: $objects[0].$components[3].m_reference:", "Maybe"},
        {"scenes/Room.json:9: $objects[0].$components[4].m_clips:", "Arm"},
        {"scenes/Room.json:12: $objects[0].$components[6].m_syncInfoList:", "nine languages"},
        {"scenes/Room.json:11: $objects[0].$components[5].m_RenderSettings.m_EnvironmentLight:", "flat grey"},
        {"scenes/Shelf.json", "needs a Body"},
        {"scenes/Shelf.json", "needs its Plane_Radius"},
        {"scenes/Shelf.json", "CheckLeft or CheckRight"},
        {"scenes/Shelf.json", "ids begin at 1"},
        {"one/dark.json:1: m_commandList:", "begins in black"},
        {"one/caustics.json:1: DepthFogSetting.m_Mode:", "not drawn"},
        {"one/caustics.json:1: Data.Texture:", "stays off"},
        {"one/bell.json:", "given twice"},
        {R"(one/bell.json:1: $components[0].PlayCue ("B"):)", "Ring"},
        {"one/chart.json:1: layers[0]: states.Idle:", "pace"},
        {"one/timeline.json:1: tracks[0].clips[0].begin:", "no such field"},
        {"one/timeline.json:1: tracks[0].clips[1].content:", "record in braces"},
        {"one/mesh.json:1: shapes[1]:", "colour"},
        {"one/story.json:1: Params[0].TargetScene:", "Attic"},
        {"one/story.json:1: Params[0].NextTarget:", "no node 5"},
        {"one/errand.json:1: GlobalProps[1]:", "Velin/Props/Vase"},
        {"one/errand.json:2: m_commandList[0].Target:", "78 is a switch"},
        {"one/crate.json:", "never appears"},
        {"one/catalogue.json", "lost.json"},
        {"two/catalogue.json:1: [0]:", "content/one/catalogue.json"},
        {"two/strings/en.json:1: Menu.Yes:", "content/one/strings/en.json"},
        {"one/strings/en.json:1: Menu.Yes:", R"("ja", "de" has no text)"},
        {"one/en.json:",
         "No catalogue lists Velin/Text/Scenario/7/… in Chinese_Simplified, Chinese_Traditional, Japanese"},
        {"one/de.json:1: Params[0]:", "Row 700 lacks a text or has another speaker in German"},
        {"one/en.json:", "7/French leads here, and this is English"},
        {"one/chapters/texts/en.json:", "Line 801 reads"},
        {"one/chapters/texts/en.json:", "Line 802 has no voice"},
        {"one/chapters/texts/fr.json:", "no-break spaces"},
        {"one/chapters/texts/de.json:", "also stands in en.json"},
        {"one/strings/en.json:1: Menu.Forgotten_text:", "Nobody shows this text"},
        {"one/chapters/cellar.json:", "Nobody opens the scene"},
        {"one/whistle.json:", "Nobody can get it"},
        {"one/answers.json:1: m_params[0].AnswerDataList[0]:", "too long for its panel in \"en\""},
        {"one/people.json:1: Params[0].DisplayNames:", "nine languages"},
    };
    // Loading and all rules run in this constructor, so the faults are complete from here on.
    // Being declared after `files`, it is also destroyed before them.
    const Content content(files.Folder());
    // Uses `EXPECT_TRUE` rather than `ASSERT_TRUE`, so one run names every pair that is missing
    // instead of stopping at the first.
    for (const auto& [place, problem] : expected) {
        EXPECT_TRUE(std::ranges::any_of(
            content.Faults(),
            [&](const std::string& fault) { return fault.starts_with("content/" + place) && fault.contains(problem); }))
            << place << " " << problem;
    }
    // Compares the whole set, so an additional remark fails as well. In ja.json, rows 800 and 801
    // repeat the English and row 802 has a text of its own; the file has three rows but the
    // expected total is 2, so not every row counts. de.json translates 800 and repeats only 801,
    // which is expected above as a fault, not as a remark.
    EXPECT_EQ(content.Remarks(),
              std::set<std::string>{"content/one/chapters/texts/ja.json:1: note: This copy of en.json waits for its "
                                    "translation: 2 of 2 texts."});
    // A missing pair alone does not tell whether the fault is absent or merely has another line or
    // wording. Printing what was really reported shows which.
    if (HasFailure()) {
        fmt::print("Reported were:\n{}\n", fmt::join(content.Faults(), "\n"));
    }
}

}  // namespace
}  // namespace ContentCheck
