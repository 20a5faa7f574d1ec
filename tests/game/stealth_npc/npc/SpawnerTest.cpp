/*
 * Spawns people from a small list written here and checks the form, the mark and the line that
 * each gets from the row and from the flags of the assigner. SpawnRig makes one spawner for each
 * id and supplies the catalogue, the list, the person and the lines as files; LineOf then holds a
 * talk and reports what was played. The prop lookup is tested without a scene, on lists filled by
 * hand.
 */
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "game/stealth_npc/npc/NPCDataAssigner.h"
#include "game/stealth_npc/npc/NPCList.h"
#include "game/stealth_npc/npc/NPCTalkPanelController.h"
#include "game/stealth_npc/npc/TownRig.h"
#include "host/base/Random.h"

namespace Fennic::Solvane::NPC {
namespace {

class OwnList final : public DirectNPCList<TalkNPCAssignData> {
    HOST_TYPE(OwnList, DirectNPCList<TalkNPCAssignData>)
};

/// Spawns the rows with these ids as "Row1" and so on. `flags` are fields of the template's assigner.
struct SpawnRig : TownRig {
    explicit SpawnRig(std::initializer_list<int> ids, std::string_view flags = R"("RandomTalk": false)")
        : TownRig(Spawners(ids), Files(flags)) {}

    /// Runs a whole talk, and returns the name of the line that it played.
    std::string LineOf(std::string_view name) {
        const auto talk = Below<NPCTalkProcessor>(name);
        std::string played;
        talk->RequestTalk();
        RunUntil([&] {
            // The condition runs again and again during the talk, so it keeps the name of the last
            // line seen at work, even after that line has stopped. The result is empty if none was
            // seen.
            for (const auto& line : talk->Self()->GetAllBelow<Velin::SequenceComponentScriptable>()) {
                played = line->IsProcessing() ? line->ObjectName() : played;
            }
            return !talk->Talking();
        });
        return played;
    }

private:
    static std::string Spawners(std::initializer_list<int> ids) {
        // The empty object comes first so that each spawner can begin with a comma, whatever the
        // number of ids.
        std::string spawners = "{}";
        for (const int id : ids) {
            spawners += fmt::format(R"(, {{"$name": "Row{0}", "$position": [{0}, 0, 9],
                                          "$components": [{{"$type": "NPCSpawner", "List": "Folk", "ID": {0}}}]}})",
                                    id);
        }
        return spawners;
    }

    // The list holds ID 1 twice, and the tests expect the first of the two: it has lines and may
    // be a fish, while the second is not fishable and has no lines. ID 3 has no data, and ID 4 is
    // left out on purpose for the test of faulty rows.
    static std::vector<Edit> Files(std::string_view flags) {
        // The catalogue names OwnList as a type, so it must be registered first. This runs while
        // the arguments for TownRig's constructor are made, and so before the rig exists.
        Host::Types().Add<OwnList>();
        return {
            {"folk/catalogue.json", "", R"([{"address": "Folk", "file": "list.json", "type": "OwnList"},
                {"address": "Person", "file": "person.json", "type": "SceneObject"},
                {"address": "A", "file": "line.json", "type": "DataSequence"},
                {"address": "B", "file": "line.json", "type": "DataSequence"},
                {"address": "C", "file": "line.json", "type": "DataSequence"}])"},
            {"folk/line.json", "", R"({"m_commandList": [{"$type": "CommandWaitFrame", "FrameCount": 3}]})"},
            {"folk/person.json", "",
             fmt::format(R"({{"$template": "Townspeople/Person",
                              "$components": [{{"$type": "TalkNPCDataAssigner", "$part": true, {}}}]}})",
                         flags)},
            {"folk/list.json", "", R"({"Prefab": "Person", "Instantiatable": true, "m_elements": [
                {"ID": 1, "Data": {"Holder": {"IdleGlobalProp": "Velin/Props/Baker"},
                                   "TalkData": ["A", "B"], "TalkDataNotJP": ["C"]}},
                {"ID": 1, "Data": {"Holder": {"IdleGlobalProp": "Velin/Props/Baker"}, "IsNotFishable": true}},
                {"ID": 2, "Data": {"Holder": {"IdleGlobalProp": "Velin/Props/Child"},
                                   "IsNotFishable": true, "IsNotTalkable": true}},
                {"ID": 3}]})"},
        };
    }
};

TEST(Spawner, GivesEachPersonTheFormAndTheLineOfHisRowAndFlags) {
    const struct {
        const char* flags;
        std::string first, second, japanese, english;
    } cases[] = {
        {R"("RandomTalk": false)", "Awake", "Idle", "JP:A", "JP:A"},
        {R"("RandomTalk": false, "IsAROffice": true)", "Idle", "Idle", "JP:A", "JP:A"},
        {R"("RandomTalk": false, "IsFunding": true)", "Asleep", "Asleep", "JP:A", "notJP:C"},
    };
    for (const auto& [flags, first, second, japanese, english] : cases) {
        SCOPED_TRACE(flags);
        SpawnRig rig({1, 2}, flags);
        EXPECT_EQ(rig.Shown("Row1"), first);
        EXPECT_EQ(rig.Shown("Row2"), second);
        EXPECT_TRUE(rig.Below<NPCTalkPanelController>("Row1")->IsActiveAndEnabled());
        EXPECT_FALSE(rig.Below<NPCTalkPanelController>("Row2")->IsActiveAndEnabled());
        EXPECT_EQ(rig.LineOf("Row1"), english);
        // The language changes between two talks of the same person. In the funding case the line
        // must go from C to A, which a choice fixed at the spawn could not do.
        Velin::VelinManager::States()->Config()->LanguageText = Velin::Language::Japanese;
        EXPECT_EQ(rig.LineOf("Row1"), japanese);
    }
}

TEST(Spawner, RandomLinesSeldomRepeat) {
    SpawnRig rig({1}, R"("RandomTalk": true)");
    Host::Random::Seed(1);
    std::string last;
    int repeats = 0;
    for (int talk = 0; talk < 60; ++talk) {
        const std::string line = rig.LineOf("Row1");
        // The exchange hands back the previous line and stores the new one in a single step. The
        // first talk is compared with an empty string and does not count as a repeat.
        repeats += std::exchange(last, line) == line;
    }
    // Sixty talks make 59 pairs, so about 7 repeats are expected against about 30 without the
    // further draws; 18 lies well between them.
    EXPECT_LT(repeats, 18);  // one in eight is expected, and one in two without the further draws
}

TEST(Spawner, LogsARowWithoutPropsAndPassesOverAMissingOne) {
    SpawnRig rig({3, 4, 1});
    const std::string errors = std::exchange(rig.errors, "");
    EXPECT_TRUE(errors.contains("ID 3 of the list Folk")) << errors;
    // One line break means one message: row 3 is logged once, and the missing row 4 adds nothing.
    EXPECT_EQ(std::ranges::count(errors, '\n'), 1) << errors;
    EXPECT_EQ(rig.Shown("Row3") + rig.Shown("Row4"), "");
    EXPECT_FALSE(rig.Below<NPCTalkPanelController>("Row4")->TalkTargetLoaded);
    EXPECT_EQ(rig.Shown("Row1"), "Awake");
}

TEST(PropLookup, FindsASkinnedPropWithItsClipsOrTwoStaticOnes) {
    const auto prop = [](const char* name, const char* address) {
        NPCPropLookupList::NPCProp entry{name, {}};
        entry.Prop.key = address;
        return entry;
    };
    // "Ann_2" and "Ann_5" share the skinned entry "Ann", and their numbers become the motion
    // indices 2 and 5; a name without a number gets 0. "Ann_2" and "Bob_5" belong to different
    // skinned entries, so both are looked up by their full names in PropList, with index 0.
    const auto lookup = std::make_shared<NPCPropLookupList>();
    lookup->SkinningNPCPropList = {prop("Ann", "skin"), prop("Bob", "other"), prop("マーサ", "martha")};
    lookup->PropList = {prop("Ann_2", "sits"), prop("Bob_5", "waves"), prop("Ann_2_b", "lies")};
    const struct {
        const char *idle, *talking, *found;
    } cases[] = {
        {"Ann_2", "Ann_5", "Skinned skin 2 skin 5"},
        {"マーサ", "マーサ", "Skinned martha 0 martha 0"},
        {"Ann_2", "Bob_5", "Static sits 0 waves 0"},
        {"Ann_2", "Ann_2_b", "Static sits 0 lies 0"},
    };
    for (const auto& [idle, talking, found] : cases) {
        const auto holder = lookup->CreatePropHolder(idle, talking);
        EXPECT_EQ(fmt::format("{} {} {} {} {}", Host::EnumText(holder.Type), holder.IdleGlobalProp.key,
                              holder.IdleMotionIndex, holder.TalkingGlobalProp.key, holder.TalkingMotionIndex),
                  found);
    }
    // One unknown name is enough to throw, even when the other is found.
    EXPECT_THROW(lookup->CreatePropHolder("Ann_2", "Nobody"), Host::MissingKeyException);
}

}  // namespace
}  // namespace Fennic::Solvane::NPC
