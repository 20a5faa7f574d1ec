/*
 * Fixes the address that each function builds. Content is found by comparing these strings with
 * the addresses in a catalogue, so a changed path here means that the catalogues have to change
 * with it. SequenceRig, for one, writes "Velin/Sequences/" and the index into its catalogue by
 * hand.
 */
#include "engine/core/data/VelinAddress.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

TEST(VelinAddress, IsWhatContentIsListedUnder) {
    using A = VelinAddress;
    // For the rows where the language itself is not the point.
    const Language english = Language::English;
    // A language appears under the name of its enumerator, so MAX gives "MAX", and a value without
    // a name, such as 12, gives its number. A scenario text without an index is the same as one
    // with index 0. For animations -1 means "Default", but 0 and -2 are written as they are, and a
    // sequence with index -1 stays "-1". Functions with both a number and a name form, such as
    // GetAddressSequence, put either in the same place of the path.
    const std::pair<std::string, const char*> cases[] = {
        {A::GetAddressMainDatabase(), "Velin/Data/Main"},
        {A::GetAddressSelectionSet(), "Velin/Data/SelectionSet"},
        {A::GetAddressTrialSettings(), "Velin/Data/TrialSettings"},
        {A::GetAddressDiagram(), "Velin/Data/Diagram"},
        {A::GetAddressSubject(), "Velin/Data/Subject"},
        {A::GetAddressSubjectInfo(), "Velin/Data/SubjectInfo"},
        {A::GetAddressFactCombination(), "Velin/Data/FactCombination"},
        {A::GetAddressInspection(), "Velin/Data/Inspection"},
        {A::GetAddressReplay(), "Velin/Data/Replay"},
        {A::GetAddressFact(), "Velin/Data/Fact"},
        {A::GetAddressVocialSet(), "Velin/Data/VocialSet"},
        {A::GetAddressVocialSpawnSet(), "Velin/Data/VocialSpawnSet"},
        {A::GetAddressDezuzadTextOptions(), "Velin/Data/DezuzadTextOptions"},
        {A::GetAddressDezuzadLerp(), "Velin/Data/DezuzadLerp"},
        {A::GetAddressDezuzadSequence(), "Velin/Data/DezuzadSequence"},
        {A::GetAddressStates("Chapter1"), "Velin/Data/States/Chapter1"},
        {A::GetAddressStoryline(), "Velin/Storyline"},
        {A::GetAddressTable("SelectionCh01"), "Velin/Tables/SelectionCh01"},
        {A::GetAddressSelectionText(english), "Velin/Text/Selection/English"},
        {A::GetAddressWindowText(Language::Chinese_Simplified), "Velin/Text/Window/Chinese_Simplified"},
        {A::GetAddressMissionText(Language::MAX), "Velin/Text/Mission/MAX"},
        {A::GetAddressVocialText(static_cast<Language>(12)), "Velin/Text/Vocial/12"},
        {A::GetAddressDezuzadText(english), "Velin/Text/Dezuzad/English"},
        {A::GetAddressScenarioText(english), "Velin/Text/Scenario/0/English"},
        {A::GetAddressScenarioText(12, english), "Velin/Text/Scenario/12/English"},
        {A::GetAddressScenarioText("Extra", english), "Velin/Text/Scenario/Extra/English"},
        {A::GetAddressTextGeneric(english, "Help"), "Velin/Text/Help/English"},
        {A::GetAddressText("Help"), "Velin/Text/Help"},
        {A::GetAddressScene("SampleRoom"), "Velin/Scenes/SampleRoom"},
        {A::GetAddressSequence(105), "Velin/Sequences/105"},
        {A::GetAddressSequence(-1), "Velin/Sequences/-1"},
        {A::GetAddressSequence("Intro"), "Velin/Sequences/Intro"},
        {A::GetAddressCharacter("Guide"), "Velin/Characters/Guide"},
        {A::GetAddressAnimation(-1, "Idle"), "Velin/Animations/Default/Idle"},
        {A::GetAddressAnimation(0, "Idle"), "Velin/Animations/0/Idle"},
        {A::GetAddressAnimation(-2, "Idle"), "Velin/Animations/-2/Idle"},
        {A::GetAddressLipSyncAnim("7", Language::Japanese), "Velin/LipSync/Japanese/7"},
        {A::GetAddressProp("Lamp"), "Velin/Props/Lamp"},
        {A::GetAddressEffects("Rain"), "Velin/Effects/Rain"},
        {A::GetAddressEmotionAtlas(), "Velin/Textures/Emotions"},
        {A::GetAddressWindowImage("Map"), "Velin/WindowImage/Map"},
        {A::GetAddressDezuzadImageInactive(3), "Velin/DezuzadImage/Inactive/3"},
        {A::GetAddressDezuzadImageActive(3), "Velin/DezuzadImage/Active/3"},
    };
    // The calls were made when the array was filled, so the loop just compares. A failure prints
    // both strings, which is enough to find the row.
    for (const auto& [address, expected] : cases) {
        // The left side is a std::string, so this compares the characters and not the pointers.
        EXPECT_EQ(address, expected);
    }
}

}  // namespace
}  // namespace Fennic::Velin
