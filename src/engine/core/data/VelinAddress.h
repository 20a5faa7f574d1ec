// The addresses and labels under which the engine looks for content. The catalogue has to list it under exactly these:
//
//     Host::Assets::LoadAsync<DataSequence>(VelinAddress::GetAddressSequence(105))        // "Velin/Sequences/105"
//
// Names are inserted unchanged, numbers in decimal, and languages by their name in `Language`.
#pragma once

#include "engine/core/VelinDefine.h"

#include <string>
#include <string_view>

namespace Fennic::Velin {

// Builds each address as a root followed by its parts, with a slash before every part. Nothing is
// looked up or checked here, so a misspelt name shows only when the content is requested. Names
// are taken as views but copied into the returned string, so a caller may pass a temporary.
class VelinAddress {
    using Name = std::string_view;

public:
    // ---- Roots ----

    static constexpr Name BasePath = "Velin";
    // The roots are written out in full and not derived from `BasePath`. Changing `BasePath` alone
    // would move only the address from `GetAddressStoryline`.
    static constexpr Name Animations = "Velin/Animations";
    static constexpr Name DezuzadImage = "Velin/DezuzadImage";
    static constexpr Name Characters = "Velin/Characters";
    static constexpr Name Data = "Velin/Data";
    static constexpr Name Entities = "Velin/Entities";
    static constexpr Name LipSyncAnim = "Velin/LipSync";
    static constexpr Name Props = "Velin/Props";
    static constexpr Name Scenes = "Velin/Scenes";
    static constexpr Name Sequences = "Velin/Sequences";
    static constexpr Name Storylines = "Velin/Storylines";
    static constexpr Name Textures = "Velin/Textures";
    static constexpr Name Text = "Velin/Text";
    static constexpr Name WindowImage = "Velin/WindowImage";
    static constexpr Name Effects = "Velin/Effects";
    static constexpr Name Tables = "Velin/Tables";
    // Starts with a slash, unlike the roots above, so it can be appended to an address as it is;
    // passed through `Join` as a part it would get a second slash.
    static constexpr Name Default = "/Default";

    // ---- Tables ----

    static std::string GetAddressMainDatabase() { return Join(Data, "Main"); }
    static std::string GetAddressSelectionSet() { return Join(Data, "SelectionSet"); }
    static std::string GetAddressTrialSettings() { return Join(Data, "TrialSettings"); }
    static std::string GetAddressDiagram() { return Join(Data, "Diagram"); }
    static std::string GetAddressSubject() { return Join(Data, "Subject"); }
    static std::string GetAddressSubjectInfo() { return Join(Data, "SubjectInfo"); }
    static std::string GetAddressFactCombination() { return Join(Data, "FactCombination"); }
    static std::string GetAddressInspection() { return Join(Data, "Inspection"); }
    static std::string GetAddressReplay() { return Join(Data, "Replay"); }
    static std::string GetAddressFact() { return Join(Data, "Fact"); }
    static std::string GetAddressVocialSet() { return Join(Data, "VocialSet"); }
    static std::string GetAddressVocialSpawnSet() { return Join(Data, "VocialSpawnSet"); }
    static std::string GetAddressDezuzadTextOptions() { return Join(Data, "DezuzadTextOptions"); }
    static std::string GetAddressDezuzadLerp() { return Join(Data, "DezuzadLerp"); }
    static std::string GetAddressDezuzadSequence() { return Join(Data, "DezuzadSequence"); }
    // Has a level of its own below the data root: "Intro" gives "Velin/Data/States/Intro".
    static std::string GetAddressStates(Name stateName) { return Join(Data, "States", stateName); }
    // Sits directly below the base path, not below `Data`. The result, "Velin/Storyline", differs
    // from the root `Storylines` by one letter.
    static std::string GetAddressStoryline() { return Join(BasePath, "Storyline"); }
    static std::string GetAddressTable(Name name) { return Join(Tables, name); }

    // ---- Texts ----

    static std::string GetAddressSelectionText(Language lang) { return Join(Text, "Selection", lang); }
    // The language is the last part, so the tables of one kind share a prefix: English gives
    // "Velin/Text/Window/English".
    static std::string GetAddressWindowText(Language lang) { return Join(Text, "Window", lang); }
    static std::string GetAddressMissionText(Language lang) { return Join(Text, "Mission", lang); }
    static std::string GetAddressVocialText(Language lang) { return Join(Text, "Vocial", lang); }
    static std::string GetAddressDezuzadText(Language lang) { return Join(Text, "Dezuzad", lang); }

    /// The address of a table of scenario texts: the first one, or the one with the given index.
    static std::string GetAddressScenarioText(Language lang) { return GetAddressScenarioText(0, lang); }
    // Index 1101 in English gives "Velin/Text/Scenario/1101/English". The overload without an
    // index passes 0, so the first table's address contains "0" and does not leave the part out.
    static std::string GetAddressScenarioText(int dataIndex, Language lang) {
        return Join(Text, "Scenario", dataIndex, lang);
    }
    // For an index that is already text. "1101" gives the same address as the number 1101, but
    // "01101" gives a different one, because the text is not normalised.
    static std::string GetAddressScenarioText(Name dataIndex, Language lang) {
        return Join(Text, "Scenario", dataIndex, lang);
    }

    // The language comes first in the parameters but last in the address: English and "Help" give
    // "Velin/Text/Help/English". With the name "Window" the result equals that of
    // `GetAddressWindowText`.
    static std::string GetAddressTextGeneric(Language lang, Name name) { return Join(Text, name, lang); }
    // Adds no language, so a text that exists per language needs the function above.
    static std::string GetAddressText(Name name) { return Join(Text, name); }

    // ---- The story and its characters ----

    static std::string GetAddressScene(Name name) { return Join(Scenes, name); }
    static std::string GetAddressSequence(int index) { return Join(Sequences, index); }
    // The name "105" and the index 105 lead to the same address, so a sequence must not be given a
    // plain number as its name if that index is in use.
    static std::string GetAddressSequence(Name name) { return Join(Sequences, name); }
    static std::string GetAddressCharacter(Name name) { return Join(Characters, name); }

    /// `charaIndex` -1 stands for the animations that all characters share.
    static std::string GetAddressAnimation(int charaIndex, Name name) {
        // Only -1 is special: with "Idle" it gives "Velin/Animations/Default/Idle", while 3 gives
        // "Velin/Animations/3/Idle". Other negative numbers are inserted as they are.
        return charaIndex == -1 ? Join(Animations, "Default", name) : Join(Animations, charaIndex, name);
    }
    // Here the language goes before the name, the reverse of the text addresses: "110105" in
    // English gives "Velin/LipSync/English/110105".
    static std::string GetAddressLipSyncAnim(Name name, Language lang) { return Join(LipSyncAnim, lang, name); }

    // ---- Things and pictures ----

    static std::string GetAddressProp(Name name) { return Join(Props, name); }
    static std::string GetAddressEffects(Name name) { return Join(Effects, name); }
    static std::string GetAddressEmotionAtlas() { return Join(Textures, "Emotions"); }
    static std::string GetAddressWindowImage(Name name) { return Join(WindowImage, name); }
    // The state comes before the id, so one id names a pair of pictures: 7 gives
    // "Velin/DezuzadImage/Inactive/7" here and "Velin/DezuzadImage/Active/7" below.
    static std::string GetAddressDezuzadImageInactive(int id) { return Join(DezuzadImage, "Inactive", id); }
    static std::string GetAddressDezuzadImageActive(int id) { return Join(DezuzadImage, "Active", id); }

private:
    // Takes parts of mixed types; overload resolution picks the `TextOf` for each, so a new type
    // of part needs its own overload.
    template <class... Parts>
    static std::string Join(Name root, const Parts&... parts) {
        // The fold over the comma operator runs from left to right, which keeps the parts in the
        // order of the arguments. An empty part still adds its slash: an empty scene name gives
        // "Velin/Scenes/".
        std::string address(root);
        ((address += '/', address += TextOf(parts)), ...);
        return address;
    }
    static std::string TextOf(Name text) { return std::string(text); }
    static std::string TextOf(int number) { return std::to_string(number); }
    // The enumerator's name becomes part of the address, so renaming a `Language` enumerator also
    // changes where its content is looked for.
    static std::string TextOf(Language language) { return Host::EnumText(language); }
};

/// Labels under which several tables are gathered.
struct VelinAddressLabel {
    static constexpr std::string_view Storyline = "VelinStoryline";
    // The same text as the group `Sequences` below, but not the same as the root
    // `VelinAddress::Sequences`, which is "Velin/Sequences".
    static constexpr std::string_view Sequences = "Sequences";
    // `DataVelin::LoadAllDataAsync` takes its labels from the database's own `LabelRef` fields,
    // not from these constants, so changing a value here does not change what it loads.
    static constexpr std::string_view SwitchDataGlobal = "SwitchDataGlobal";
    static constexpr std::string_view SwitchDataFile = "SwitchDataFile";
    static constexpr std::string_view SwitchDataLocal = "SwitchDataLocal";
    static constexpr std::string_view SwitchDataEvt = "SwitchDataEvt";
    static constexpr std::string_view VariableDataGlobal = "VariableDataGlobal";
    static constexpr std::string_view VariableDataFile = "VariableDataFile";
    static constexpr std::string_view VariableDataLocal = "VariableDataLocal";
    static constexpr std::string_view VariableDataEvt = "VariableDataEvt";
};

/// Groups of content. Only authors need them.
struct VelinAddressGroup {
    static constexpr std::string_view DefaultLocalGroup = "Default Local Group";
    static constexpr std::string_view AnimationClips = "AnimationClips";
    static constexpr std::string_view Entities = "Entities";
    // The value carries a prefix that the constant's name lacks, so use the constant and do not
    // retype its name.
    static constexpr std::string_view Scenes = "VelinScenes";
    static constexpr std::string_view Sequences = "Sequences";
    static constexpr std::string_view Textures = "Textures";
    static constexpr std::string_view Text = "Text";
    static constexpr std::string_view Tables = "Tables";
    static constexpr std::string_view Effects = "Effects";
    // The array's length follows from its initialiser, so another chapter needs only another
    // entry.
    static constexpr std::string_view ChapterList[] = {"Chapter1", "Chapter2", "Chapter3"};
};

}  // namespace Fennic::Velin
