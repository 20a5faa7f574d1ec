/*
 * Covers the sound manager and its tables around loading: finding the sheet of a cue by language
 * and type, missing, damaged and enciphered files, expansion files, loading twice, the single
 * instance, the debug labels and the log. Tests that need other files create SoundWorld(false),
 * change its folder and only then call Load, because loading reads the files. The last test leaves
 * the small project aside and plays the content that ships with the program.
 */
#include "CountAllocations.h"
#include "SoundWorld.h"
#include "game/GameTypes.h"
#include "host/panel/TextVisual.h"
#include "sound/library/ADXEventHandler.h"
#include "sound/library/FnSoundLog.h"
#include "sound/library/data/EncodeBase64Util.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <set>

namespace FNSound {
namespace {

/// The sheet of each cue, in Japanese and in English.
TEST(FNSoundDataManager, KnowsTheSheetOfEachCue) {
    SoundWorld sound;
    const auto data = SoundManager::Data();
    struct Case {
        const char* cue;
        const char* japanese;
        const char* english;
    };
    // Hello_ja is found in the sheet of either language, while Cry has none in English. A name
    // that isn't found gives an empty sheet name, not an error.
    for (const Case& each : {Case{"Hello_ja", "voice_test_ja", "voice_test_en"}, Case{"Cry", "voice_test_ja", ""},
                             Case{"A", "bgm_test", "bgm_test"}, Case{"Loop", "se_test", "se_test"},
                             Case{"Unknown", "", ""}, Case{"", "", ""}}) {
        EXPECT_EQ(data->GetCueSheetName(each.cue), each.japanese) << each.cue;
        // The lookup follows the language without loading again. Going back to Japanese below lets
        // the next row start from the same state.
        sound.manager->SetLanguage(EnumLanguage::_en);
        EXPECT_EQ(data->GetCueSheetName(each.cue), each.english) << each.cue;
        sound.manager->SetLanguage(EnumLanguage::_ja);
    }
    EXPECT_EQ(data->GetCueNameLanguageFromSuffix("Hello_ja", EnumLanguage::_en), "Hello_en");
    EXPECT_EQ(data->GetCueNameLanguageFromSuffix("Hello_ja", EnumLanguage::_ja), "Hello_ja");
    // The suffix is exchanged only if the resulting cue exists; there is no Other_en, so the name
    // stays as it was.
    EXPECT_EQ(data->GetCueNameLanguageFromSuffix("Other_ja", EnumLanguage::_en), "Other_ja");
    EXPECT_EQ(data->CueNames(SoundDataType::BGM), (std::vector<std::string>{"A", "B", "Blocks"}));
    // A lookup with a type does not fall back on other types: Loop is an effect and is not found
    // among the music.
    EXPECT_EQ(SoundManager::GetCueData(SoundDataType::BGM, "Loop"), nullptr);
    EXPECT_EQ(SoundManager::GetCueData(SoundDataType::SE, "Loop")->LengthMs, 1000);
}

TEST(FNSoundDataManager, TheFirstCueOfANameCounts) {
    TestWorld world;
    // Builds a table with a single cue called Cue; the length tells which table answered.
    const auto sheet = [](const char* name, int length) {
        const auto made = std::make_shared<ADXAcbData>();
        made->CueCategories.emplace_back().CueSheetName = name;
        made->CueCategories[0].Cues.emplace_back().Name = "Cue";
        made->CueCategories[0].Cues[0].LengthMs = length;
        return made;
    };
    const auto music = sheet("bgm", 1);
    const auto effects = sheet("se", 2);
    FNSoundDataManager data;
    data.AttachADXAcbData(SoundDataType::BGM, music);
    data.AttachADXAcbData(SoundDataType::SE, effects);
    data.CreateData();
    // Both tables hold the name. Without a type the music's cue wins, and the one among the
    // effects can still be reached by its type.
    EXPECT_EQ(data.Find("Cue")->LengthMs, 1);
    EXPECT_EQ(data.Find(SoundDataType::SE, "Cue")->LengthMs, 2);
    EXPECT_EQ(data.Find(SoundDataType::Voice, "Cue"), nullptr);
    EXPECT_TRUE(data.GetAllCueData(SoundDataType::Voice).empty());
    // The shared pointer still holds the memory, but the object counts as destroyed. CreateData
    // has to skip it, which lets the cue of the effects come forward.
    Host::DestroyNow(music.get());
    data.CreateData();
    EXPECT_EQ(data.GetCueSheetName("Cue"), "se");
}

TEST(EncodeBase64Util, GoesBothWays) {
    // Three bytes become four characters; one byte left over needs two equals signs, two bytes
    // need one. The Japanese character has three bytes in UTF-8 and so needs none.
    for (const auto& [text, encoded] :
         std::map<std::string, std::string>{{"", ""}, {"M", "TQ=="}, {"Ma", "TWE="}, {"Man", "TWFu"}, {"音", "6Z+z"}}) {
        EXPECT_EQ(EncodeBase64Util::Encode(text), encoded);
        EXPECT_EQ(EncodeBase64Util::Decode(encoded), text);
    }
    // In turn: a length that is no multiple of four, a character outside the alphabet, too much
    // padding, and a letter after the padding.
    for (const char* const wrong : {"TWF", "TW*u", "T===", "TQ=a"}) {
        EXPECT_THROW(EncodeBase64Util::Decode(wrong), Host::FormatException) << wrong;
    }
}

TEST(SoundManager, TellsWhyThereIsNoSound) {
    SoundWorld sound(false);
    std::filesystem::remove(sound.content.Folder() + "/sound/ADXAcfData.json");
    // Asked for before loading starts. Those who wait here get false when loading fails, while the
    // caller of InitializeAsync gets the exception.
    const auto waiting = SoundManager::UntilInitializedAsync();
    const auto loading = sound.manager->InitializeAsync();
    // Load would throw at this point, so the frames are run by hand.
    sound.Run(0.2);
    EXPECT_THROW(loading.Result(), Host::Exception);
    ASSERT_TRUE(waiting.IsDone());
    EXPECT_FALSE(waiting.Result());
    EXPECT_EQ(sound.log.size(), 1u);
    EXPECT_FALSE(SoundManager::Data());
    EXPECT_FALSE(SoundManager::SE()->Play2D("Loop"));
}

TEST(SoundManager, GoesOnWithoutASheetAndNamesIt) {
    SoundWorld sound(false);
    // The music sheet shares its folder with the effects, and voices have folders of their own.
    // That is why the effects fall silent with it and the voice still plays.
    std::filesystem::remove(sound.content.Folder() + "/sound/bgm_test.json");
    sound.Load();
    ASSERT_EQ(sound.log.size(), 1u);
    EXPECT_NE(sound.log[0].find("bgm_test"), std::string::npos) << sound.log[0];
    EXPECT_FALSE(SoundManager::SE()->Play2D("Loop")) << "the rest of the folder is left out";
    EXPECT_TRUE(SoundManager::Voice()->Play2D("Hello_ja", 1));
}

TEST(SoundManager, ReadsEncipheredSheetsWithItsKeys) {
    SoundWorld sound(false);
    const std::string folder = sound.content.Folder();
    // Writes the banks once more, with a key for the effects; keys.json must name the same number
    // or they can't be read.
    SoundBank::WriteSoundProject(SoundBank::SoundSources(folder + "/sources"), {.se = 7}, folder);
    sound.Write("keys.json", R"({"se": 7})");
    setenv("SOLVANE_SOUND_KEYS", (folder + "/keys.json").c_str(), 1);
    sound.Load();
    // The environment belongs to the whole process, so the variable is removed before it can reach
    // other tests.
    unsetenv("SOLVANE_SOUND_KEYS");
    SoundManager::SE()->Play2D("Loop");
    // The right pitch shows that the wave itself was read correctly, not merely that a cue
    // started.
    EXPECT_NEAR(sound.Heard(), 440, 4);
}

TEST(SoundManager, ReadsExpansionFilesAndGoesOnWithoutADamagedOne) {
    SoundWorld sound(false, R"("UseAndroidJobb": true, )");
    sound.Write("streaming/adx2.obb", R"({"root": "adx2"})");
    // Broken JSON stands for the damaged file. It costs the Japanese voices, while the effects
    // from the other file still play.
    sound.Write("streaming/voice_ja.obb", "{");
    sound.Load();
    EXPECT_TRUE(SoundManager::SE()->Play2D("Loop"));
    EXPECT_FALSE(SoundManager::Voice()->Play2D("Hello_ja", 1));
    EXPECT_NEAR(sound.Heard(), 440, 4);
}

TEST(SoundManager, FindsBanksWithoutAFileOfTheirOwnInTheMainExpansionFile) {
    SoundWorld sound(false, R"("UseAndroidJobb": true, )");
    // There is no adx2.obb in this test, so the effects can come only from the main file, which
    // points to the folder adx2.
    sound.Write("streaming/main.obb", R"({"root": "adx2"})");
    sound.Write("sound/ADXFileData.json",
                R"({"ObbCategories": [{"ObbName": "", "AcfName": "Test", "CueSheetNames": ["se_test"]}]})");
    sound.Load();
    SoundManager::SE()->Play2D("Loop");
    EXPECT_NEAR(sound.Heard(), 440, 4);
}

TEST(SoundManager, MayLoadAgain) {
    SoundWorld sound;
    int told = 0;
    const auto listening = SoundManager::Events()->GetObservable("Half").Subscribe([&] { ++told; });
    const auto loading = sound.manager->LoadAndInit();
    ASSERT_TRUE(loading.IsDone()) << "the tables are still there";
    EXPECT_TRUE(SoundManager::SE()->Play2D("Short"));
    sound.Run(0.2);
    // The tag Half sits at 100 ms in Short. Hearing of it once shows that the second load neither
    // lost the listener nor connected the events twice.
    EXPECT_EQ(told, 1);
    // Still three cues and not six: the tables are not filled twice.
    EXPECT_EQ(SoundManager::Data()->CueNames(SoundDataType::BGM).size(), 3u);
}

TEST(SoundManager, IsOne) {
    SoundWorld sound;
    const auto second = Host::SceneObject::Create("Second");
    second->Add<SoundManagerSolvane>();
    EXPECT_EQ(SoundManager::Instance(), sound.manager);
    // The second manager removes itself within a frame; until then the first one must already be
    // the instance.
    sound.Run(0.02);
    EXPECT_FALSE(second->Get<SoundManager>());
    Host::DestroyNow(sound.manager->Self());
    EXPECT_FALSE(SoundManager::HasInstance());
    EXPECT_FALSE(SoundManager::SE());
    // HasInstance and SE answer quietly when there is no manager. This has to be checked before
    // Instance is called, which does write a message.
    EXPECT_TRUE(sound.log.empty());
    EXPECT_FALSE(SoundManager::Instance());
    EXPECT_EQ(sound.log, std::vector<std::string>{"SoundManager is not found"});
}

TEST(SoundManager, ShowsDevelopersWhatIsHeard) {
    SoundWorld sound;
    // Collects the texts of all labels that exist. A set is used because several idle players may
    // show the same empty text.
    const auto shown = [] {
        std::set<std::string> texts;
        for (const auto& label : Host::SceneObject::FindAll<Host::TextVisual>()) {
            texts.insert(label->Text());
        }
        return texts;
    };
    sound.manager->SetIsDebugVisualize(true);
    SoundManager::SE()->Play2D("Loop");
    sound.Run(0.02);
    EXPECT_EQ(shown(), (std::set<std::string>{"", "Loop", "SE:Loop ", "Music:", "Voice:", "Snapshot:_NoDSP"}));
    sound.manager->SetIsDebugVisualize(false);
    EXPECT_TRUE(shown().empty());
}

TEST(FnSoundLog, KeepsTheNewestEntries) {
    TestWorld world;
    const auto room = Host::SceneObject::Create("Room");
    const auto door = Host::SceneObject::Create("Door", room->Place());
    FnSoundLog::Log(nullptr, "Stop", "all");
    // The entry is compared from its first tab on, since its beginning varies. A missing object is
    // written as null.
    EXPECT_TRUE(FnSoundLog::Logs().back().second.ends_with("\tnull\tStop\tall"));
    // Together with the entry above this is at least one more than the limit, so trimming must
    // drop the oldest.
    for (std::size_t i = 0; i < FnSoundLog::MaxLogCount; ++i) {
        FnSoundLog::Log(door, "Play", "SE_door");
    }
    FnSoundLog::TrimLog();
    // Trimming a log that is already short enough must take nothing away.
    FnSoundLog::TrimLog();
    EXPECT_EQ(FnSoundLog::Logs().size(), FnSoundLog::MaxLogCount);
    EXPECT_TRUE(FnSoundLog::Logs().front().second.ends_with("\tRoom/Door\tPlay\tSE_door"));
}

TEST(SoundManager, IdlePlayersAllocateNothing) {
    SoundWorld sound;
    SoundManager::SE()->Play2D("Short");
    // Short lasts half a second, so every player is idle by now.
    sound.Run(1);
    EXPECT_EQ(AllocationsOf([&] { sound.Run(0.02); }), 0);
    // Guards the check above: if the counter didn't work, zero would prove nothing.
    EXPECT_GT(AllocationsOf([] { SoundManager::SE()->Play2D("Short"); }), 0) << "they are counted";
}

/// The sounds that come with the program.
TEST(ShippedSounds, ArePlayedByTheirNames) {
    TestWorld world(
        {.application = {.contentFolder = ShippedContent()}, .types = {Fennic::Solvane::RegisterGameTypes}});
    world.MakeSound();
    std::vector<std::string> log;
    const auto logging = Host::Log::MessagesAsObservable().Subscribe(
        [&](const Host::LogMessage& message) { log.push_back(message.text); });
    const auto made = Host::Assets::CloneAsync("SoundManagerSolvane");
    world.Run();
    const auto loading = made.Value()->Get<SoundManager>()->InitializeAsync();
    // The limit keeps the test from hanging if loading never ends.
    for (int frame = 0; frame < 200 && !loading.IsDone(); ++frame) {  // more cue sheets take more frames
        world.Run();
    }
    // Throws if loading failed, so the reason is reported here and not as a missing sound below.
    loading.Result();
    SoundManager::Music()->StartFade("BGM_evening", {}, {}, 0, FadeType::Volume, 1, true, 0);
    EXPECT_TRUE(SoundManager::Music()->IsPlaying("BGM_evening"));
    EXPECT_EQ(SoundManager::Music()->GetCurrentCueData()->Aisacs.size(), 7u);
    EXPECT_TRUE(SoundManager::SE()->Play2D("SE_cmn_UIevidence_ok"));
    EXPECT_TRUE(SoundManager::Voice()->Play2D("VO_sample_001", 1));
    Host::SoundCapture heard;
    world.Run();
    EXPECT_GT(heard.Rms(0, 0, 250), 0.05f);
    // Even a sound that plays may have left a warning; the shipped content must load and play
    // without any message.
    EXPECT_EQ(log, std::vector<std::string>());
}

}  // namespace
}  // namespace FNSound
