// Slips of an author that load without complaint, and would show only in the game. Each row is a file with one slip,
// and what the report says.
#include "TestContent.h"
#include "content/Content.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>

namespace ContentCheck {
namespace {

// One row becomes one file. The row's position in the table gives the file its name, and its type
// and address go into the catalogue. A row with an empty report is a helper: it supplies something
// that another row refers to, or it refers to a named row so that this one is put to use. The
// report then belongs to the other row.
struct Slip {
    std::string type;  // "Scene" and "SceneObject": the text is that of an object
    // These are the members of a JSON object without the braces around them; the test adds those.
    // An empty text stands for an object without members, which is itself a slip for some types: a
    // DataArchive without a label is one. Within a scene, "#it" refers to the object that the text
    // describes, as the test gives it that id.
    std::string text;
    // The part has to occur in a fault of this very file, so a report about a pair of rows belongs
    // in the row that gets the blame. Of the two items with index 61, "61 stands twice" is in the
    // later row, because the first one found keeps the number. An empty string asks for nothing;
    // it does not claim that the file has no faults.
    std::string report;  // a part of it
    // The name becomes the address in the catalogue. A scene gives its bare name, such as "Pond",
    // because the test puts "Velin/Scenes/" before it; other files give the whole address, such as
    // "Velin/Sequences/28". Names have to differ from each other, since two files would otherwise
    // claim one address. A row that nobody refers to can leave the name out and gets one made from
    // its position.
    std::string name{};  // that by which others refer to the file
};

// All rows are loaded together as one content, so they can help or disturb each other. The fact
// "7" finds the item "Shell" by its id and the model "Fact" through that item, and so gets as far
// as the report about the box. A new row needs numbers that no other row uses, unless the clash is
// its slip: "Nobody sets the switch 74" holds while no row sets 74. Rows refer to each other by
// address, id or number and not by position, so rows can be inserted anywhere.
const Slip Slips[] = {
    // ---- Items, papers and clues ----
    {"AssetItem", R"("m_id": "7", "m_index": 7, "m_assetReference": "Fact")", "needs the label InventoryItems",
     "Shell"},
    {"Scene", R"("$components": [{"$type": "InventoryItemCollector", "m_commandInventoryItemList": ["Shell"]}])", ""},
    {"DataArchive", "", "needs the label DataArchive"},
    {"DataArchive", R"("m_titleTableName": "Papers", "m_paramArchives": [{"m_index": 73}])",
     "\"Papers\" has no text ARC_TITLE_73"},
    {"Mesh", "", "", "ARC_IMG_SMALL_73"},
    {"DataArchive", R"("m_paramArchives": [{"m_index": 73}])", "no catalogue lists ARC_IMG_73"},
    {"DataArchive", R"("m_paramArchives": [{"m_index": 75, "m_releaseConditionIndices": [76]}])",
     "Nobody meets the condition 76"},
    {"DataArchive", R"("m_paramArchives": [{"m_index": 77, "m_releaseConditionIndices": [1, 2, 3, 4]}])",
     "more than 3 conditions"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandArchiveReleaseConditionSetRead"}])",
     "No paper has the condition 1100"},
    {"DataSubject", R"("Data": [{"Id": "moon", "ObtainSaveIndex": 71}])", "SwitchDataFile declares 71"},
    {"DataSubject", R"("Data": [{"Id": "sea", "DiagramId": "sea"}, {"Id": "sky", "DiagramId": "sea"}])",
     "begins with \"sea\" already"},
    {"DataSubject", R"("Data": [{"Id": "sand", "Parent": "beach"}])", "There is no subject \"beach\""},
    {"DataFactCombination", R"("Data": [{"Id": "tide", "SaveIndex": 72}])", "SwitchDataFile declares 72"},
    {"DataFactCombination", R"("Data": [{"Id": "ebb", "SaveIndex": 72}])", "Each thing needs its own"},
    {"DataFactCombination", R"("Data": [{"Id": "7"}])", "box does not show the group"},
    {"SceneObject", R"("$components": [{"$type": "FactItemInteractable"}, {"$type": "FactItemInfo"},
                                       {"$type": "FactItemEventSender"}])",
     "", "Fact"},

    {"AssetItem", R"("m_id": "61", "m_index": 61, "m_assetReference": "Shovel")", "", "Spade"},
    {"AssetItem", R"("m_id": "61", "m_index": 61, "m_assetReference": "Shovel")", "61 stands twice"},
    {"AssetItem", R"("m_id": "62", "m_index": 62, "m_assetReference": "Shovel")", "the model of item 61 already"},
    {"SceneObject", "", "", "Shovel"},

    // ---- The story ----
    {"DataStoryline", R"("Params": [{"SequenceIndex": 24, "StoryProcessMode": "SceneBased", "TargetScene": "Pond",
                                     "NextTarget": [-1]}])",
     "so the node never ends"},
    {"Scene", "", "", "Pond"},
    {"DataStoryline", R"("Params": [{"SequenceIndex": 25, "StoryProcessMode": "SceneBased"}])",
     "needs its \"TargetScene\""},
    {"DataStoryline", R"("Params": [{"SequenceIndex": 25, "TargetScene": "Pond"}])", "needs \"StoryProcessMode\""},
    {"DataStoryline", R"("Params": [{"SequenceIndex": 26, "NextTarget": [27]}, {"SequenceIndex": 27}])",
     "Params[1]: The story ends here"},
    {"DataStoryline", R"("Params": [{"SequenceIndex": 28, "NextTarget": [27]}])", ""},
    {"DataSequence", "", "The node ends in plain sight", "Velin/Sequences/28"},
    {"DataStoryline", R"("Params": [{"SequenceIndex": 21}, {"SequenceIndex": 21}])", "21 stands twice"},
    {"DataStoryline",
     R"("Params": [{"SequenceIndex": 22, "NextTarget": [23]}, {"SequenceIndex": 23, "NextTarget": [22]}])",
     "in a circle without an end"},
    {"DataStorylineFlagSet", R"("m_params": [{"ID": 5, "FlagIDList": [1, 2], "FlagValues": [true]}])",
     "2 numbers and 1 values"},
    {"DataStorylineFlagSet", R"("m_params": [{"ID": 5}, {"ID": 5}])", "has a preset for node 5 already"},
    {"DataStoryline", R"("Params": [{"SequenceIndex": 8, "NextTarget": [8]}])", "Nobody gets here: write 8"},
    {"DataStoryline", R"("Params": [{"SequenceIndex": 9, "StoryProcessMode": "SceneBased", "TargetScene": "Quay",
                                     "SpawnIndex": 1, "NextTarget": [9]}])",
     "The scene Quay has fewer m_playerSpawns"},
    {"Scene", R"("$components": [{"$type": "SceneDescriptorEvent"}, {"$type": "SimpleEvent",
                                  "m_event": [{"to": "#it", "call": "RequestQuitSceneToStoryline", "with": 1}]}])",
     "ends node 9 with the result 1", "Quay"},
    {"DataDezuzad", R"("m_paramDezuzads": [{"m_sequenceId": 8}])", "no catalogue lists TN_CP_8_G"},
    {"TalkNPCTable", R"("m_table": [{"ID": 1}])", "says nothing"},
    {"TalkNPCTable", R"("m_table": [{"ID": 1}, {"ID": 1}])", "1 stands twice"},
    {"SceneObject", R"("$components": [{"$type": "EntityProp"}, {"$type": "EntityPropAnimationAddon"}])", "", "Puppet"},
    {"TalkNPCTable",
     R"("m_table": [{"ID": 1, "Data": {"Holder": {"Type": "Skinned", "TalkingGlobalProp": "Puppet"}}}])",
     "TalkingMotionIndex: Puppet has 0 motions"},
    {"DataStorylineVariableSet", R"("m_params": [{"ID": 6}])", "no node 6"},
    {"DataStorylineFlagSet", "", "nothing applies them"},
    {"Scene", R"("$components": [{"$type": "StateWatcherCondition", "m_evaluateInLoop": true, "m_evaluateCondition": {
                     "Comparisons": [{"ConditionLeft": {"StateType": "Switch", "SourceType": "StateFile"}}]}}])",
     "asks whether the switch is off"},

    // ---- Commands ----
    {"DataSequence", R"("m_commandList": [{"$type": "CommandLogicJump"}])", "name its label in MemberJumpDestinations"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandWaitState", "Target": {"StateType": "Switch"}}])",
     "waits until the switch is off"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandCharacterLookAt"}])", "It acts on nothing"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandEntityExamine",
                                           "InteractionParameter": {"m_examineTextIndex": 5}}])",
     "The window texts have no row 5"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandMoveToTarget", "DestinationEntities": []}])",
     "DestinationEntities: It has no effect"},
    {"Scene", R"("$name": "Bell", "$components": [
                     {"$type": "SequenceComponentEmbed", "m_objectReferences": ["#it"], "m_commands": [
                         {"$type": "CommandGameObjectSetActive", "TargetIndexes": [1]}]}])",
     "(\"Bell\"): There is no object 1"},
    {"Scene", R"("$name": "Bag", "$components": [
                     {"$type": "InventoryItemCollector", "m_commandInventoryItemList": ["Shell"]},
                     {"$type": "SequenceComponentEmbed", "m_objectReferences": ["#it"], "m_commands": [
                         {"$type": "CommandInventoryItemSetter", "InventoryItemIndex": 1}]}])",
     "\"Bag\" has no item 1"},
    {"Scene", R"("$name": "Ship", "$components": [
                     {"$type": "SceneDescriptorTemplate"},
                     {"$type": "SequenceComponentEmbed", "m_commands": [
                         {"$type": "CommandEntityTimeline", "TargetEntities": [{"Type": "PropScene"}]}]}])",
     "(\"Ship\"): The scene has no entity 0"},

    {"DataSequence",
     R"("m_commandList": [{"$type": "CommandCharacterLookAt", "TargetEntities": [{"PrimaryIndex": 5}]}])",
     "Whose number is this"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandLogicIf", "LogicConditions": {"Comparisons": [
                            {"ConditionLeft": {"Index": 72}, "ConditionRight": {"Index": 1}}]}}])",
     "compares two constants"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandStateWrite", "Target": {"Index": 72}}])", "it writes 0"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandWaitTime", "Duration": {"Custom": 3}}])",
     "Custom: It has no effect"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandSoundEffectPlay", "Position": [1, 0, 0]}])",
     "Position: It has no effect"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandScreenFade", "FadeStartColor": {"Preset": "White"}}])",
     "FadeStartColor: It has no effect"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandSoundEffectPlay", "CueName": "BGM_evening"}])",
     "music runs on"},
    {"DataSequence", R"("m_commandList": [
                            {"$type": "CommandLogicLabel", "LabelName": "Again"}, {"$type": "CommandText"},
                            {"$type": "CommandLogicJump", "MemberJumpDestinations": ["Again"]}])",
     "m_commandList[2]: From here the commands go round"},
    {"DataSequence", R"("m_commandList": [
                            {"$type": "CommandLogicJump", "MemberJumpDestinations": ["Out"]}, {"$type": "CommandText"},
                            {"$type": "CommandLogicLabel", "LabelName": "Out"}])",
     "m_commandList[1]: Nothing leads here"},

    {"DataSequence", R"("m_commandList": [{"$type": "CommandLogicIf", "LogicConditions": {"Comparisons": [
                            {"ConditionLeft": {"StateType": "Switch", "SourceType": "StateFile", "Index": 74},
                             "ConditionRight": {"Index": 2}}]}}])",
     "A switch is 0 or 1"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandWaitState", "Target": {
                            "StateType": "Switch", "SourceType": "StateFile", "Index": 74}, "Source": {"Index": 1}}])",
     "Nobody sets the switch 74"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandText", "ParamIndex": 78}, {"$type": "CommandWaitState",
                            "Target": {"StateType": "Switch", "SourceType": "StateFile", "Index": 78},
                            "Source": {"Index": 1}}])",
     "Nobody sets the switch 78"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandLogicIf", "LogicConditions": {"Comparisons": [
                            {"ConditionLeft": {"SourceType": "StateFile", "Index": 79}, "ConditionRight": {"Index": 1}},
                            {"ConditionLeft": {"SourceType": "StateFile", "Index": 79}, "ConditionRight": {"Index": 2}}
                        ]}}])",
     "This never holds: 79 would have to be 1 and 2"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandLogicLabel", "LabelName": "Out"},
                                          {"$type": "CommandLogicLabel", "LabelName": "Out"}])",
     "m_commandList[1]: There is a label \"Out\" already"},
    {"DataSequence", R"("m_commandList": [
                            {"$type": "CommandLogicIf"}, {"$type": "CommandLogicEndBlock"},
                            {"$type": "CommandInteractionSelection", "TargetJumpLabels": ["Out"]}])",
     "m_commandList[2].TargetJumpLabels: It has no effect"},

    {"DataSequence", R"("m_commandList": [{"type": "CommandText"}])", "A $type is needed"},

    // ---- What contains itself ----
    {"SceneObject", R"("$children": [{"$template": "Doll"}])", "does it contain this template", "Doll"},
    {"Scene", R"("$components": [{"$type": "SceneDescriptorEvent", "m_scenesToAdd": ["Mirror"]}])",
     "needs a descriptor, and none of an event scene", "Mirror"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandLogicExternalSequence", "SourceIndex": 31}])",
     "leads back to this sequence", "Velin/Sequences/30"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandLogicExternalSequence", "SourceIndex": 30}])",
     "leads back to this sequence", "Velin/Sequences/31"},

    // ---- Texts ----
    {"DataScenarioText", R"("Params": [{"m_index": 99001, "m_text": "Hello."}])", "Nobody says line 99001"},
    {"DataScenarioText", R"("Params": [{"m_index": 1, "m_text": "<headset>Pull the stick"}])", "needs its </headset>"},
    {"DataScenarioText", R"("Params": [{"m_index": 1, "m_text": "<mous>Click</mous>"}])", "\"<mous>\" is no mark"},
    {"DataScenarioText", R"("Params": [{"m_index": 1, "m_text": "Press <key=ctrll>."}])", "\"<key=ctrll>\" is no mark"},
    {"DataScenarioText", R"("Params": [{"m_index": 1, "m_text": "It is {0} o'clock."}])", "\"{0}\" is no mark"},
    {"DataScenarioText", R"("Params": [{"m_index": 1, "m_text": "Hello.", "m_targetCharacter": 9}])", "no person 9",
     "Velin/Text/Scenario/9/English"},

    {"DataSequenceMinimal", R"("m_commandList": [{"$type": "CommandEntitySpawn", "TargetEntities": [
                                   {"Type": "PropScene", "PrimaryIndex": 3}]}])",
     "The scene has no entity 3", "Toll"},
    {"Scene", R"("$components": [{"$type": "SequenceComponentScriptable", "m_dataSequence": "Toll"}])", ""},
    {"DataSequenceMinimal", R"("m_commandList": [{"$type": "CommandCharacterLookAt", "TargetEntities": [
                                   {"Type": "Character", "PrimaryIndex": 4}]}])",
     "Character 4 has no place", "Call"},
    {"Scene", R"("$components": [{"$type": "SequenceComponentAddressable", "m_referenceSequence": "Call"}])", ""},

    {"Scene", R"("$name": "Pier", "$components": [{"$type": "MeshVisual", "m_gloss": 1}])",
     "m_gloss (\"Pier\"): There is no such field"},
    {"Scene", R"("$name": "Buoy", "$components": [{"$type": "PathObstacle", "m_shape": "Ball"}])",
     "One of Box, Cylinder is expected instead of \"Ball\""},

    {"DataSequenceMinimal", R"("m_commandList": [{"$type": "CommandText", "ParamIndex": 5}])",
     "names no table of texts"},

    // ---- Parts that do nothing alone ----
    {"SceneObject", R"("$components": [{"$type": "Collider"}])", "", "Box"},
    {"Scene", R"("$template": "Box", "$name": "Drum", "$components": [{"$type": "Collider"}])",
     "(\"Drum\"): The template has a Collider already"},
    {"Scene", R"("$name": "Ghost", "$id": "ghost", "$active": false)", "nothing mentions \"#ghost\""},
    {"Scene", R"("$children": [{"$name": "Moth", "$active": false}])", "\"Moth\" is off for good"},
    {"Scene", R"("$name": "Mark", "$components": [{"$type": "TweenFillableIndicator"}])", "\"Mark\" does nothing"},
    {"Scene", R"("$components": [{"$type": "SequenceComponentEmbed"}])", "Nobody plays this sequence"},
    {"Scene", R"("$name": "Statue", "$components": [{"$type": "GazeableObject"}])", "\"Statue\" does not notice"},
    {"Scene", R"("$name": "Code", "$components": [{"$type": "PuzzleListOrderValidator"}])",
     "(\"Code\"): Nothing checks its keys"},
    {"Scene", R"("$name": "Dial", "$components": [{"$type": "PuzzleListOrderValidator", "m_stackedPartMax": 1,
                                                   "m_correctPartList": [null, null]}])",
     "it has 2 keys, and m_stackedPartMax is 1"},
    {"Scene", R"("$name": "Lock", "$components": [
                     {"$type": "InteractionTagFilteredSocketInteractor", "m_tagLimited": true}])",
     "\"Lock\" takes nothing"},
    {"Scene", R"("$name": "Night", "$id": "night", "$components": [{"$type": "StateWatcherCondition"},
                     {"$type": "SimpleEvent", "m_event": [{"to": "#night", "call": "SetActive", "with": true}]}])",
     "(\"Night\"): The condition is looked at only once"},
    {"Scene", "", "No place loads this scene", "AdvPier_sound"},
    {"Scene", R"("$components": [{"$type": "StateConditionTrigger"}])", "has to call Evaluate"},
    {"Scene", R"("$name": "Fog", "$active": false, "$components": [{"$type": "StateWatcherCondition"}])",
     "\"Fog\" is off"},
    {"Scene", R"("$components": [{"$type": "FNSSource"}])", "Nothing starts it"},
    {"Scene", R"("$name": "Safe", "$components": [{"$type": "PuzzleChecker"}])", "\"Safe\" opens nothing"},
    {"Scene", R"("$components": [{"$type": "SequenceComponentEmbed", "m_commands": [{"$type": "CommandScreenFade"}]}])",
     "It ends in black"},
    {"DataSequence", R"("m_commandList": [{"$type": "CommandScreenFade"}])", "It ends in black"},
    {"Scene", R"("$name": "Air", "$components": [{"$type": "MeshVisual"}])", "\"Air\" shows nothing"},

    // ---- Places and looks ----
    {"Mesh", R"("shapes": [{"shape": "box", "size": [3, 9, 3]}])", "", "Tower"},
    {"Scene", R"("$components": [{"$type": "MeshVisual", "m_mesh": "Tower"}])", "it has no m_materials"},
    {"Scene", R"("$name": "Flute", "$components": [{"$type": "MeshVisual", "m_mesh": "Tower"}, {"$type": "Collider"},
                                                   {"$type": "InteractableObject"}])",
     "\"Flute\" is too large for a hand: 9.00 m"},
    {"Scene", R"("$components": [{"$type": "Collider"}, {"$type": "TeleportableCollider"}], "$children": [
                     {"$name": "Coin", "$position": [0, -1, 0], "$components": [
                         {"$type": "Collider", "m_size": [0.1, 0.1, 0.1]}, {"$type": "InteractableObject"}]}])",
     "\"Coin\" is below the floor"},
    {"Scene", R"("$name": "Anchor", "$components": [{"$type": "Collider"}, {"$type": "InteractableObject"},
                                                    {"$type": "InventoryItemStateComponent"}])",
     "\"Anchor\" has no floor below it"},
    {"Scene", R"("$name": "Diver", "$components": [{"$type": "NPCSpawner"}])", "\"Diver\": Nothing solid is below it"},
    {"Scene", R"("$components": [{"$type": "Collider", "m_size": [1, 3, 1], "m_centre": [0, 1.5, 0]}], "$children": [
                     {"$name": "Mason", "$components": [{"$type": "NPCSpawner"}]}])",
     "\"Mason\": It is inside of"},
    {"Scene", R"("$name": "Twin", "$components": [{"$type": "SceneDescriptorTemplate", "m_playerSpawns": ["#it"]},
                                                  {"$type": "NPCSpawner"}])",
     "\"Twin\": The player begins in the same place"},
    {"Scene", R"("$components": [{"$type": "Collider", "m_size": [1, 0, 1]}])", "stops nobody"},
    {"Scene", R"("$components": [{"$type": "LoadCharacterComponent", "m_targetIndex": 9}])",
     "Character 9 will not be there", "AdvBeach"},
    {"Scene", R"("$components": [{"$type": "SceneDescriptorEvent", "m_scenesToAdd": ["AdvBeach"]}])", ""},
    {"Scene", R"("$name": "Jetty", "$components": [{"$type": "SceneDescriptorEvent", "m_playerSpawns": ["#it"]},
                                                   {"$type": "LoadAvatarComponent"}, {"$type": "Collider"}])",
     "the floor \"Jetty\" needs a TeleportableCollider"},
    {"Scene", R"("$name": "Cloud", "$components": [{"$type": "SceneDescriptorEvent", "m_playerSpawns": ["#it"]},
                                                   {"$type": "LoadAvatarComponent"}])",
     "\"Cloud\": Nothing solid is below it"},
    {"Scene", R"("$name": "Sky", "$components": [{"$type": "SceneDescriptorBackground", "m_playerSpawns": ["#it"]}])",
     "The spawn \"Sky\": Nothing solid"},
    {"Scene", R"("$components": [{"$type": "Collider"}, {"$type": "TeleportableCollider"}], "$children": [
                     {"$name": "Bell", "$position": [0, 3, 0], "$components": [
                         {"$type": "Collider", "m_size": [0.1, 0.1, 0.1]}, {"$type": "InteractableObject"}]}])",
     "\"Bell\" is out of a hand's reach, 2.50 m"},
    {"Scene",
     R"("$layer": "Environment", "$components": [{"$type": "Collider"}], "$children": [{"$name": "Bolt", "$components": [
                     {"$type": "Collider", "m_size": [0.1, 0.1, 0.1], "m_isTrigger": true},
                     {"$type": "SimpleInteractable"}]}])",
     "\"Bolt\" is inside of"},
    {"Scene", R"("$components": [{"$type": "Collider"}], "$children": [
                     {"$name": "Notice", "$position": [0, 0, 0.51], "$components": [{"$type": "TextVisual"}]}])",
     "\"Notice\" cannot be read"},
    {"Scene",
     R"("$layer": "Environment", "$components": [{"$type": "MeshVisual"}, {"$type": "Collider", "m_isTrigger": true}])",
     "has no Collider"},
    {"DataLayerMaskCamera", R"("m_cameraLayerMasks": [["Default"], ["Environment"]])", ""},
    {"Scene", R"("$name": "Gull", "$layer": "Air", "$components": [{"$type": "MeshVisual"}])",
     "\"Gull\" is never seen"},
    {"Scene", R"("$components": [{"$type": "Light", "m_intensity": 45}])", "plain white"},
    {"Material", R"("m_look": "Unlti")", "no look \"Unlti\""},
    {"Shader", R"("programs": ["Unlit"], "properties": {"_Alpha": "Range 0 1 0,5"})", "\"0,5\" is no number"},
    {"Scene", R"("$components": [{"$type": "SpriteVisual", "m_mode": "Sliced", "m_size": [0.5, 0.2]}], "$children": [
                     {"$name": "Way", "$components": [{"$type": "TextVisual", "m_text": "To the old lighthouse"}]}])",
     "\"Way\" is larger than its plate"},
    {"Scene", R"("$name": "Bill", "$components": [
                     {"$type": "Panel"}, {"$type": "PanelRect", "m_size": [0.2, 0.1]}, {"$type": "PanelImage"},
                     {"$type": "TextVisual", "m_text": "To the old lighthouse"}])",
     "\"Bill\" is larger than its plate"},
    {"Scene", R"("$components": [{"$type": "SpriteVisual", "m_size": [2, 2]}])", "no effect without"},
    {"Scene", R"("$components": [{"$type": "SceneDescriptorEvent"}, {"$type": "SequenceComponentEmbed",
                                  "m_eventOnEnd": [{"to": "#it", "call": "RequestQuitSceneToStoryline", "with": 0}]}])",
     "in plain sight"},

    // ---- Sounds ----
    {"Scene", R"("$components": [{"$type": "FNSRegion"}, {"$type": "Collider", "m_size": [0.06, 3, 7]}])",
     "0.06 m wide"},
    {"Scene", R"("$components": [{"$type": "FNSRegion", "FootStepsFloor": "Sand"}])", "has no \"Sand\""},
};

// The test works in two passes over the table. The first writes a file for each row and collects
// the catalogue; the second looks for the expected report of each row. Between them the content is
// loaded once. One load for all rows is needed because many slips span several files: the
// sequences 30 and 31 each lead back to themselves through the other, and neither would do so
// alone.
TEST(Content, ReportsTheSlipsOfAuthors) {
    // The project lists no scenes, as those of the table come in through the catalogue. It has to
    // name the layers that the rows use. The camera row of the table draws Default and Environment
    // but not Air, and that is why "Gull", which is on Air, can be reported as never seen. If a
    // row drew Air as well, that report would vanish.
    const TestContent files{{"project.json", R"({"layers": ["Default", "Environment", "Air"]})"}};
    std::string catalogue;
    // The index ties both passes together: it gives the file its name here and finds the faults of
    // that file again below. The two loops therefore have to count in the same way.
    for (std::size_t i = 0; i < std::size(Slips); ++i) {
        // The names are bound by position, so their order has to follow that of the fields in
        // Slip. Three of the four fields that come first are strings of the same type, and a swap
        // among them would still compile.
        const auto& [type, text, report, name] = Slips[i];
        const std::string file = fmt::format("{}.json", i);
        // The index makes the default address unique: row 1 has no name and becomes "Slip1". Two
        // unnamed rows thus cannot meet at one address. A name in the table should not have this
        // form, or it could take the address of another row.
        const std::string address = name.empty() ? fmt::format("Slip{}", i) : name;
        // A scene differs from other files in two ways: its address gets a prefix, and its text is
        // put into a list of objects. A SceneObject is written like a data file, without that list
        // and without an id from the test.
        const bool isScene = type == "Scene";
        // Doubled braces are literal ones in a format string. Row 0 gives {"address": "Shell",
        // "file": "0.json", "type": "AssetItem"}, and row 1 gives a comma and then {"address":
        // "Velin/Scenes/Slip1", "file": "1.json", "type": "Scene"}. The comma stands before each
        // entry but the first, because one after the last entry would make the catalogue invalid
        // JSON.
        catalogue += fmt::format(R"({}{{"address": "{}{}", "file": "{}", "type": "{}"}})", i == 0 ? "" : ", ",
                                 isScene ? "Velin/Scenes/" : "", address, file, type);
        // There are three shapes. A file that is no scene just gets its braces. A scene's object
        // gets the id "it" before its own members, so that "#it" works. That id is left out if the
        // text has an "$id" already, since the key would stand twice, and if the text is empty,
        // since the comma after the id would have nothing behind it. The search covers the whole
        // text, so an "$id" on a child also leaves the outer object without "it".
        files.Write(file, !isScene ? "{" + text + "}"
                          : text.contains("\"$id\"") || text.empty()
                              ? R"({"$objects": [{)" + text + "}]}"
                              : R"({"$objects": [{"$id": "it", )" + text + "}]}");
    }
    // The entries become one JSON list. The file has to be in the folder before the Content below
    // is made from it, as the addresses by which the rows find each other stand in it alone.
    files.Write("catalogue.json", "[" + catalogue + "]");

    // The content outlives the loop below, so each row is compared with the same set of faults and
    // nothing is loaded again.
    const Content content(files.Folder());
    // The reports name a file by its path from the project's folder, hence "content/" before the
    // name that was used for writing. The name is built again from the index, so this line and the
    // one in the first loop have to change together.
    for (std::size_t i = 0; i < std::size(Slips); ++i) {
        const std::string file = fmt::format("content/{}.json", i);
        // A row without a report passes before any fault is looked at. For the others one fault
        // has to meet both conditions; a fitting message in another file does not count. Further
        // faults of the same file are allowed, since a small file often breaks more rules than the
        // one it is for. EXPECT lets the loop go on after a failure, so one run names all rows
        // whose report is missing.
        EXPECT_TRUE(Slips[i].report.empty() || std::ranges::any_of(content.Faults(),
                                                                   [&](const std::string& fault) {
                                                                       // The prefix ends in ".json", which keeps rows apart
                                                                       // whose numbers begin alike: "content/1.json" is no
                                                                       // prefix of "content/12.json". A prefix is used
                                                                       // instead of the whole place, because a fault goes
                                                                       // on with the path inside the file.
                                                                       return fault.starts_with(file) &&
                                                                              fault.contains(Slips[i].report);
                                                                   }))
            << file << ": " << Slips[i].report;
    }
    // The full list is printed once, after the loop, and just for a failed run. It shows what was
    // said in place of the expected words, for instance when a message was reworded and its row in
    // the table was not.
    if (HasFailure()) {
        fmt::print("Reported were:\n{}\n", fmt::join(content.Faults(), "\n"));
    }
}

// While a file cannot be parsed, the rules about content keep silent. The project names the scene
// "Gone", for which there is no file, and still no fault about it is expected. Otherwise one
// missing comma could bring a flood of reports about things that merely could not be read.
TEST(Content, ReportsOnlyTheFilesThatAreNoJson) {
    // The broken catalogue lists none of the other files, and yet they are expected in the
    // reports, so the files are found in the folder and not through the catalogue. Each of them
    // has one mistake of its own kind, and a line break near it that shows which line is blamed.
    const TestContent files{{"project.json", R"({"scenes": ["Gone"]})"},
                            {"catalogue.json", "[\n{\"address\": \"Bell\"},\n]"},
                            {"row.json", "[1,\n{\"a\": 1}\n{}]"},
                            {"member.json", "{\"a\": 1\n\"b\": 2}"},
                            {"text.json", "{\"a\": \"Hello,\n\"b\": 2}"},
                            {"bracket.json", "{\"a\": [{}\n}"},
                            {"colon.json", "{\"a\"\n1}"}};
    // The folder holds no valid content file at all, and making the Content must still succeed:
    // broken files have to end up as faults and not stop the load.
    const Content content(files.Folder());
    // Here the whole set is compared, not parts of it, so one more fault fails the test as well as
    // one too few. A missing comma is blamed on the line where the element before it ends: in
    // row.json that is 2, although the next element begins on 3. The surplus comma of the
    // catalogue is likewise on 2, while the bracket after it is on 3. A wrong bracket is reported
    // where it stands, which is 2 in bracket.json.
    EXPECT_EQ(content.Faults(),
              (std::set<std::string>{
                  "content/bracket.json:2: This is no valid JSON: unexpected '}'; expected ']'.",
                  "content/catalogue.json:2: This is no valid JSON: there is a comma after the last element.",
                  "content/colon.json:1: This is no valid JSON: a colon is missing.",
                  "content/member.json:1: This is no valid JSON: a comma is missing.",
                  "content/row.json:2: This is no valid JSON: a comma is missing.",
                  "content/text.json:1: This is no valid JSON: the quotation mark at the end of a text is missing."}));
}

}  // namespace
}  // namespace ContentCheck
