/*
 * Checks which voice a line of text gets, where it sounds, whose voice it counts as and whose lips
 * move. VoiceRig puts characters, a drone and a small voice sheet into a scene; Speak plays the
 * current line, and Heard lets a moment pass and sums up the result in one string, which a case
 * compares. The controller, the line, the lent voices and the talking NPC keep their state, so a
 * test with several cases has to undo what each one has set.
 */
#include "engine/commands/sound/SoundController.h"

#include "engine/characters/CharacterRig.h"
#include "engine/characters/SubQuestManager.h"
#include "engine/commands/sound/EngineSound.h"
#include "engine/commands/text/CommandText.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/player/WalkingRig.h"
#include "engine/text/tables/ParamText.h"
#include "engine/text/windows/TextMessageController.h"
#include "sound/library/FNSound3D.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/VoiceManager.h"

namespace Fennic::Velin {
namespace {

using FNSound::SoundManager;
using Solvane::SubQuest::SubQuestManager;

// Both cues play the same tone, so only their names tell them apart. At two seconds they outlast
// the quarter of a second that Heard lets pass.
const std::string Sheet = R"({
    "groups": [{"name": "Lines", "cues": [{"name": "73", "tracks": [{"wave": "hum"}]},
                                          {"name": "1234", "tracks": [{"wave": "hum"}]}]}],
    "waves": {"hum": {"ja": {"tone": {"hz": [200], "ms": 2000}}, "en": {"tone": {"hz": [200], "ms": 2000}}}}})";

/// The characters 1 and 2 stand at x = 1 and x = 2. A drone stands at x = 10, and its four children at 11 to 14.
struct VoiceRig : CharacterRig {
    explicit VoiceRig(bool hasSound = true) : CharacterRig(WithVoices()) {
        if (hasSound) {
            StartSound(*this);
        }
        for (const int index : {1, 2}) {
            // The place is the index, so the x in the text of Heard shows at which character a
            // voice sounds.
            figures.push_back(Load(index));
            figures.back().entity->Place()->SetPosition({index, 0, 0});
        }
        // Lips follow the key of the line, not its cue: with the cue 1234 they still move, though
        // only this key was loaded.
        Finish(Animations().LoadLipSyncAsync(key, Language::English));
    }

    void Speak(int speaker) { sound.PlayVoice(key, line, speaker, false, false); }

    /// "73 at 2 as 2, lips 2": each line's cue and its x or "2D", whose voices they count as, and whose lips move.
    std::string Heard() {
        // A voice and its lips need a moment to start or to stop. Two calls in a row therefore
        // look at different times.
        Run(0.25);
        std::string heard;
        // The lines come in the order of the manager's list, which the expected texts with several
        // voices rely on. A player without a cue adds nothing.
        for (const auto& player : SoundManager::Voice()->FNSound3DList()) {
            for (const std::string_view cue : player->PlayingCues()) {
                const std::string place = fmt::format("at {}", player->Place()->Position().x);
                heard += heard.empty() ? "" : " and ";
                heard += fmt::format("{} {}", cue, player->IsVirtual2D() ? "2D" : place);
            }
        }
        // Goes beyond the two loaded characters, because a voice can also count as that of one who
        // is not there.
        for (const int index : {1, 2, 3, 4}) {
            heard += sound.IsVoicePlaying(index) ? fmt::format(" as {}", index) : "";
        }
        for (int index = 1; const Figure& figure : figures) {
            heard += figure.Shape("MouthOpen") > 0 ? fmt::format(", lips {}", index) : "";
            ++index;
        }
        return heard;
    }

    // Static, because it is called to build the base class, before any member exists.
    static Platform::RigOptions WithVoices() {
        // Begins with a comma, as it is appended to the objects of the scene. The children's
        // positions are relative to the drone, so 1 to 4 become 11 to 14.
        const std::string objects = R"(, {"$components": [{"$type": "SubQuestManager"}]},
            {"$name": "Drone", "$position": [10, 0, 0], "$components": [{"$type": "EntityProp", "m_spawnOnStart": true}],
             "$children": [{"$position": [1, 0, 0]}, {"$position": [2, 0, 0]},
                           {"$position": [3, 0, 0]}, {"$position": [4, 0, 0]}]})";
        return WithSound({{"voice_test.json", Sheet}}, {.objects = objects});
    }

    SoundController& sound = *VelinManager::Sound();
    // The base class is complete by now, so the drone is already in the scene.
    Host::Ref<Host::SceneObject> drone = Host::SceneObject::FindAll<EntityProp>().front()->Self();
    std::vector<Figure> figures;
    ScenarioTextKey key{7, 73};
    ParamTextScenario line;
};

TEST(SoundController, PlaysEachLineAtItsSpeaker) {
    VoiceRig rig;
    // Lets the voice of character 1 come from another target, until the states are reset.
    const auto lend = [&](ParamEntityTarget target) {
        return [target] { CharacterRig::Characters().States().SetOverrideVoicePivot(1, target, nullptr); };
    };
    const auto talking = [](Host::Ref<Host::SceneObject> npc) {
        return [npc] { SubQuestManager::Instance()->SetNPCTalking(npc); };
    };
    const auto fingertip = rig.drone->Place()->Children()[0];
    // Someone who is not loaded is heard without a place but still counts as the speaker. A lent
    // character takes over voice and lips, unless he is not loaded, in which case character 1
    // speaks for himself. The speakers 150, 2400 and 2100 belong to the NPC that talks: they sound
    // at its own place, at its second child and at its fourth, so at 10, 12 and 14 for the drone.
    // An NPC without children is used itself, here at 11.
    const struct {
        const char* what;
        int speaker;
        const char* heard;
        std::function<void()> prepare = [] {};
    } cases[] = {
        {"a character", 1, "73 at 1 as 1, lips 1"},
        {"nobody", -1, "73 2D"},
        {"one who is not loaded", 3, "73 2D as 3"},
        {"a row with another voice source", 4, "73 at 2 as 2, lips 2"},
        {"another cue", 1, "1234 at 1 as 1, lips 1", [&] { rig.line.SetOverrideVoiceID(1234); }},
        {"a silent line", 1, "", [&] { rig.line.SetIsIgnoreVoice(true); }},
        {"memory mode", 1, "73 2D as 1", [&] { rig.sound.SetMemoryMode(true); }},
        {"a lent character", 1, "73 at 2 as 2, lips 2", lend({EntityTargetType::Character, 2})},
        {"a lent character who is not loaded", 1, "73 at 1 as 1, lips 1", lend({EntityTargetType::Character, 3})},
        {"a lent object", 1, "73 at 11 as 1", lend({EntityTargetType::Direct, 0, -1, fingertip})},
        {"a character while an NPC talks", 1, "73 at 1 as 1, lips 1", talking(rig.drone)},
        {"the NPC", 150, "73 at 10", talking(rig.drone)},
        {"an NPC on a character", 150, "73 at 2", talking(rig.figures[1].Part("Face")->Self())},
        {"the NPC's drone", 2400, "73 at 12", talking(rig.drone)},
        {"the NPC's heart", 2100, "73 at 14", talking(rig.drone)},
        {"an NPC without children", 2100, "73 at 11", talking(fingertip->Self())},
    };
    for (const auto& [what, speaker, heard, prepare] : cases) {
        // Runs before the line is spoken, since the controller looks at the line and the states
        // when it plays.
        prepare();
        rig.Speak(speaker);
        EXPECT_EQ(rig.Heard(), heard) << what;

        // Also ends the memory mode, without which the cases after it would all be heard in 2D.
        rig.sound.Reset();
        rig.line = {};
        CharacterRig::Characters().States().Reset();
        SubQuestManager::Instance()->SetNPCTalking(nullptr);
        // Stops the test here, because a voice that is left over would falsify each case that
        // follows.
        ASSERT_EQ(rig.Heard(), "") << what;
    }
}

TEST(SoundController, ReplacesTheEarlierLineOfTheSameSpeakerOnly) {
    VoiceRig rig;
    for (const int speaker : {1, 2, 3}) {
        rig.Speak(speaker);
    }
    // Speaker 1 now has another cue. His 73 must be gone, while those of 2 and 3 go on; 3 is not
    // loaded and so has no place.
    rig.line.SetOverrideVoiceID(1234);
    rig.Speak(1);
    EXPECT_EQ(rig.Heard(), "73 2D and 1234 at 1 and 73 at 2 as 1 as 2 as 3, lips 1, lips 2");
}

TEST(SoundController, PlaysThePlayersOwnVoiceWithoutAPosition) {
    WalkingRig rig({.rig = WithSound({{"voice_test.json", Sheet}})});
    StartSound(rig);
    CharacterRig::Characters().States().SetOverrideVoicePivot(1, {EntityTargetType::Player}, nullptr);
    VelinManager::Sound()->PlayVoice({7, 73}, {}, 1, false, false);
    const auto& players = SoundManager::Voice()->FNSound3DList();
    // Looks for any such player, since the list may also hold some that are idle.
    EXPECT_TRUE(
        std::ranges::any_of(players, [](const auto& each) { return each->IsPlaying() && each->IsVirtual2D(); }));
}

TEST(SoundController, FollowsTheOptionsOfATextCommand) {
    VoiceRig rig;
    // A line without a speaker is silent here, whereas PlayVoice with -1 is heard in 2D. A voice
    // in 2D moves no lips, and one that ignores the lip file keeps its place.
    const struct {
        int speaker;
        bool is2D;
        bool ignoresLips;
        const char* heard;
    } cases[] = {{-1, false, false, ""}, {1, true, false, "1234 2D as 1"}, {1, false, true, "1234 at 1 as 1"}};
    rig.line.SetOverrideVoiceID(1234);
    for (const auto& [speaker, is2D, ignoresLips, heard] : cases) {
        CommandText command;
        command.Is2DVoice = is2D;
        command.IsIgnoreLipsyncFile = ignoresLips;
        // The speaker comes from the line here, not from an argument.
        rig.line.SetTargetCharacter(speaker);
        rig.sound.PlayVoiceByCommand(command, rig.line);
        EXPECT_EQ(rig.Heard(), heard);
        rig.sound.StopVoice(1);
    }
}

TEST(SoundController, StopsVoicesAndLipsWhenTheLineIsConfirmed) {
    VoiceRig rig;
    rig.Speak(1);
    rig.Speak(2);
    rig.sound.StopVoice(1);
    EXPECT_EQ(rig.Heard(), "73 at 2 as 2, lips 2");
    // The line has to wait for input before it can be confirmed. The controller learns of the
    // release by itself; nobody tells it to stop.
    VelinManager::TextMessage()->SetWaitingForInput();
    VelinManager::TextMessage()->RequestReleaseWaitingForInput();
    EXPECT_EQ(rig.Heard(), "");
    EXPECT_FALSE(rig.sound.IsAnyVoicePlaying());
}

TEST(SoundController, StopsLipsThatASequenceMovesButNotForANewLine) {
    VoiceRig rig;
    // These lips are moved from outside the controller. A voice in 2D starts none of its own, so
    // the ones seen below are still these.
    rig.figures[0].anim->SetLipSyncAnim(rig.key);
    rig.sound.PlayVoice(rig.key, rig.line, 1, true, false);
    EXPECT_EQ(rig.Heard(), "73 2D as 1, lips 1");
    rig.sound.StopVoice(1);
    EXPECT_EQ(rig.Heard(), "");
    // Set anew because StopVoice has ended them. This time no voice is playing, and StopAllVoice
    // must stop them all the same.
    rig.figures[0].anim->SetLipSyncAnim(rig.key);
    rig.sound.StopAllVoice();
    EXPECT_EQ(rig.Heard(), "");
}

TEST(SoundController, FollowsThePlayersVoiceLanguage) {
    VoiceRig rig;
    using enum FNSound::EnumLanguage;
    // The project has voice folders for Japanese and English only, and French is spoken in
    // English.
    for (const auto [language, spoken] : {std::pair(Language::Japanese, _ja), {Language::French, _en}}) {
        VelinManager::States()->Config()->LanguageVoice = language;
        // The check comes a step later, so that the controller has had a frame to notice the new
        // setting.
        rig.Step();
        EXPECT_EQ(SoundManager::Instance()->Language(), spoken);
    }
}

TEST(SoundController, IsSilentWithoutASoundManager) {
    VoiceRig rig(false);
    rig.Speak(1);
    EXPECT_FALSE(rig.sound.IsAnyVoicePlaying());
    rig.sound.StopVoice(1);
    rig.sound.StopAllVoice();
    // Not even a message is written, neither by these calls nor during the start.
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

TEST(SubQuestManager, ForgetsAnNpcThatIsSwitchedOffAndYieldsOnlyWhenDestroyed) {
    VoiceRig rig(false);
    // This is the manager from the scene's own objects.
    const auto first = SubQuestManager::Instance();
    Host::SceneObject::Create("Second")->Add<SubQuestManager>();
    EXPECT_EQ(SubQuestManager::Instance(), first);

    first->SetNPCTalking(rig.drone->Place()->Children()[0]->Self());
    // Only the parent is switched off. The NPC is its child and goes with it.
    rig.drone->SetActive(false);
    rig.Step();
    EXPECT_FALSE(first->IsNPCTalking());

    Host::Destroy(first->Self());
    // An object that is destroyed goes at the end of a frame, so the step has to come before the
    // third manager is made. The second one came too early and is not promoted, although it still
    // exists.
    rig.Step();
    const auto third = Host::SceneObject::Create("Third")->Add<SubQuestManager>();
    EXPECT_EQ(SubQuestManager::Instance(), third);
}

}  // namespace
}  // namespace Fennic::Velin
