/*
 * Tests the way of a sound from its JSON sources to the player. SoundSources reads sheets and
 * makes or finds their waves, WriteSoundProject turns them into files, and MakeLipClips derives
 * mouth movements from them. Most tests write a small content folder, read it, and examine the
 * waves or the message of the exception. The tests of shipped sounds use real content instead:
 * some read "content" relative to the working directory, so they must be started where that folder
 * lies, and one plays what the build has put beside the program.
 */
#include "app/soundbank/SoundProjectWriter.h"

#include "TestContent.h"
#include "app/soundbank/LipClips.h"
#include "app/soundbank/WaveMaker.h"
#include "host/animation/clips/ClipJson.h"
#include "host/base/FindFiles.h"
#include "host/sound/SoundPlayer.h"
#include "host/sound/SoundSystem.h"
#include "host/sound/banks/CueSheet.h"
#include "host/sound/banks/SoundBytes.h"
#include "host/sound/banks/SoundFile.h"
#include "host/sound/mixer/SoundCapture.h"
#include "host/sound/mixer/SoundScore.h"

#include <nlohmann/json.hpp>

#include <gtest/gtest.h>

#include <unistd.h>

#include <fstream>

namespace SoundBank {
namespace {

namespace fs = std::filesystem;

// The folder with the tables that list sheets and cues, relative to the content folder.
const fs::path Tables = "sound";

// A temporary folder that is deleted with all its content at the end of its scope. The name
// depends on the process alone, so two of them at a time would share one folder, and the first to
// go would delete it for both. A TestContent may exist beside it, as its name begins otherwise.
class Folder {
public:
    Folder() : path(fs::temp_directory_path() / fmt::format("soundbank-{}", getpid())) { fs::create_directories(path); }
    ~Folder() { fs::remove_all(path); }

    const fs::path path;
};

// Returns the bytes unchanged, and an empty string for a file that cannot be opened. JsonOf then
// throws, because empty text is not JSON.
std::string TextOf(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

nlohmann::json JsonOf(const fs::path& file) {
    return nlohmann::json::parse(TextOf(file));
}

// Maps the path of each file, relative to the folder, to its bytes, so that two output folders can
// be compared as a whole.
std::map<std::string, std::string> FilesBelow(const fs::path& folder) {
    std::map<std::string, std::string> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        const std::string name = fs::relative(entry.path(), folder).string();
        // Such a file is left out with its name too, so the comparison would not notice if it were
        // missing.
        if (entry.is_regular_file() && !(name.contains("voice") && name.ends_with(".awb"))) {  // speech may differ
            files[name] = TextOf(entry.path());
        }
    }
    return files;
}

TEST(ShippedSounds, AreMadeAlikeEachTime) {
    const Folder output;
    const fs::path common = output.path / "common";  // without the chapters and their many spoken lines
    fs::create_directory(common);
    // Without the recursive option, this copies only the files directly in the folder. The
    // recordings in its subfolders stay behind.
    fs::copy("content/sound", common / "sound");
    WriteSoundProject(SoundSources(common), {}, output.path / "one");
    WriteSoundProject(SoundSources(common), {}, output.path / "two");
    const auto files = FilesBelow(output.path / "one");
    // Two empty outputs would be equal as well.
    EXPECT_GT(files.size(), 15u);
    EXPECT_EQ(files, FilesBelow(output.path / "two"));
}

// Loads and plays them as the game does: by its tables.
TEST(ShippedSounds, PlayEveryCueOfTheirTables) {
    const fs::path output = ShippedContent();
    Host::SoundSystem system;
    // Errors are reported here as they come, so a cue may fail the test even if its status looks
    // right.
    const auto errors = system.ErrorsAsObservable().Subscribe([](const std::string& line) { ADD_FAILURE() << line; });
    std::int64_t frame = 0;
    int played = 0;
    for (const auto& folder : JsonOf(output / Tables / "ADXFileData.json")["ObbCategories"]) {
        const std::string folderName = folder["ObbName"];
        const fs::path streaming = output / "streaming" / folderName;
        // Only some folders name settings. Where they do, the project is registered first, and
        // then one of its bus settings is attached.
        if (const std::string settings = folder["AcfName"]; !settings.empty()) {
            system.RegisterProject(streaming / (settings + ".acf"));
            system.AttachBusSetting("DspBusSetting_0");
        }
        for (const std::string sheetName : folder["CueSheetNames"]) {
            // Speech has one bank for each language but a common table. In a folder "voice_en",
            // the sheet "voice_one" has the bank "voice_one_en", while its table remains
            // "voice_one.json". The folder's name needs at least three characters, or substr
            // throws.
            const std::string suffix = sheetName.starts_with("voice") ? folderName.substr(folderName.size() - 3) : "";
            const std::string bank = (streaming / (sheetName + suffix)).string();
            const auto sheet = system.RegisterSheet(sheetName + suffix, bank + ".acb", bank + ".awb");
            for (const auto& group : JsonOf(output / Tables / (sheetName + ".json"))["CueCategories"]) {
                EXPECT_EQ(group["CueSheetName"], sheetName);
                for (const auto& cue : group["Cues"]) {
                    Host::SoundPlayer player;
                    player.SetCue(sheet, cue["Name"].get<std::string>());
                    EXPECT_NE(player.Start().Id(), Host::NoPlayback);
                    // The table gives milliseconds, with a separate length for English, whose
                    // lines take another time to speak.
                    const double seconds = cue[suffix == "_en" ? "LengthMs_En" : "LengthMs"].get<double>() / 1000;
                    // One single frame spans the cue and a millisecond more: 1.201 s for a cue of
                    // 1200 ms. After it, a cue that loops must still play and another must have
                    // ended, so a length that is too short in the table is noticed.
                    system.BeginFrame(seconds + 0.001, ++frame);
                    system.EndFrame();
                    EXPECT_EQ(player.Status() == Host::PlayerStatus::Playing, cue["isLoop"].get<bool>()) << cue["Name"];
                    ++played;
                }
            }
        }
    }
    // With empty tables the loops would pass without testing anything.
    EXPECT_GT(played, 50);
}

// The project declares one category and one selector with one label. The names x1 to x7 are
// declared nowhere, so a message that contains one of them must have cited the faulty place.
TEST(SoundSources, NameWhatIsWrong) {
    const Folder sources;
    fs::create_directory(sources.path / "sound");
    std::ofstream(sources.path / "sound/project.json") << R"({ "folders": [ { "name": "se", "kinds": [ "se" ] } ],
        "categories": [ { "name": "SE" } ], "selectors": { "Floor": [ "Stone" ] } })";
    // Puts the cue into an otherwise complete sheet, and returns the message with which reading
    // fails, or an empty string if it succeeds. Each call replaces the sheet of the call before.
    const auto failure = [&](const std::string& cue) -> std::string {
        // The stream is a temporary, so it is closed at the end of this statement, before the
        // sheet is read.
        std::ofstream(sources.path / "sound/se_test.json")
            << R"({ "waves": { "beep": { "tone": { "hz": [ 440 ], "ms": 10 } } }, "groups": [ { "name": "", "cues": [ )"
            << cue << " ] } ] }";
        try {
            const SoundSources read(sources.path);
            return "";
        } catch (const std::exception& error) {
            return error.what();
        }
    };
    // The sheet around the cue must be accepted, or the failures below would prove nothing about
    // their parts.
    EXPECT_EQ(failure(R"({ "name": "Good", "categories": [ "SE" ], "tracks": [ { "wave": "beep" } ] })"), "");
    for (const auto& [part, named] : std::map<std::string, std::string>{
             {R"("tracks": [ { "wave": "x1" } ])", "x1"},
             {R"("tracks": [ { "wave": "beep", "volumeBy": "x2" } ])", "x2"},
             {R"("tracks": [ { "wave": "beep", "when": { "x3": "Stone" } } ])", "x3"},
             {R"("tracks": [ { "wave": "beep", "when": { "Floor": "x4" } } ])", "x4"},
             {R"("categories": [ "x5" ])", "x5"},
             {R"("buses": { "x6": 1 })", "x6"},
             {R"("stops": { "cues": [ "x7" ] })", "x7"},
             {R"("loop": true)", "never moves on"},
             {R"("volume": "loud")", "number"},
         }) {
        // Doubled braces stand for single ones in a format string.
        const std::string text = failure(fmt::format(R"({{ "name": "Bad", {} }})", part));
        EXPECT_TRUE(text.contains(named) && text.contains("se_test.json") && text.contains("Bad"))
            << part << ": " << text;
    }
}

// A recording that is titled otherwise is not heard: a synthetic voice speaks the line instead.
TEST(ShippedSounds, AreRecordedWithTheWordsOfTheirSheets) {
    int recordings = 0;
    for (const fs::path& sheet : Host::FindFiles("content", "sound/voice_*.json")) {
        for (const auto& group : JsonOf(sheet)["groups"]) {
            for (const auto& [line, texts] : group.value("lines", nlohmann::json::object()).items()) {
                for (const auto& [language, text] : texts.items()) {
                    const fs::path file = sheet.parent_path() / "voices" / language / (line + ".opus");
                    if (fs::exists(file)) {
                        ++recordings;
                        const Host::SoundFile recording(Host::OpenSoundBytes(file));
                        EXPECT_EQ(recording.Title(), text.get<std::string>()) << file;
                        EXPECT_EQ(recording.Rate(), Host::MixRate) << file;  // the mixer adds no hiss
                    }
                }
            }
        }
    }
    // The loop starts from the lines, so it cannot see a file that belongs to none. The count of
    // all recordings reveals it.
    EXPECT_EQ(recordings, std::ssize(Host::FindFiles("content", "*.opus"))) << "Some belong to no line.";
}

// The smallest project that can speak. The volume is for cues that are made from lines, and
// differs from 1 so that a test can recognise it.
constexpr const char* SpokenProject = R"({"folders": [{"name": "voice_en", "kinds": ["voice"]}],
                                          "spokenCue": {"volume": 0.5}})";
// Has both languages, because a line without one of them is refused.
constexpr const char* OneLine = R"({"groups": [{"name": "Guide", "lines": {"7": {"en": "Yes.", "ja": "はい"}}}]})";

// The sheet lies in a chapter, away from the project's own folder, and is still listed under its
// plain file name. It sets no volume, so the 0.5 must come from the project.
TEST(SoundSources, AreFoundInEveryFolderAndKeepTheirWaves) {
    const TestContent content{{"sound/project.json", SpokenProject}, {"chapters/one/sound/voice_one.json", OneLine}};
    const fs::path cache = content.Folder() + "/cache";
    const SoundSources first(content.Folder(), cache);
    EXPECT_EQ(first.folders[0].sheets, std::vector<std::string>{"voice_one"});
    EXPECT_EQ(first.sheets.at("voice_one").groups[0].cues.at(0).cue.volume, 0.5f);

    const auto kept = Host::FindFiles(cache, "*");
    // One line in two languages makes two waves.
    ASSERT_EQ(kept.size(), 2u);
    // Makes the two kept waves the same. If the second reading takes both from the cache, they are
    // equal; if it spoke either again, they would differ.
    fs::copy_file(kept[0], kept[1], fs::copy_options::overwrite_existing);
    const auto waves = SoundSources(content.Folder(), cache).sheets.at("voice_one").waves;
    EXPECT_TRUE(waves[0][0].file == waves[1][0].file);  // neither was spoken again
}

TEST(SoundSources, TakeARecordingOnlyForTheWordsOfItsTitle) {
    const std::string recording = TextOf("content/sound/voices/en/VO_sample_001.opus");
    const TestContent content{{"sound/project.json", SpokenProject},
                              {"sound/voices/en/7.opus", recording},
                              {"sound/voices/en/8.opus", recording},
                              {"sound/voice_one.json", R"({"groups": [{"name": "Guide", "lines": {
                                  "7": {"en": "What shall we look into today?", "ja": "はい"},
                                  "8": {"en": "What shall we look into next?", "ja": "はい"}}}]})"}};
    // The first index is the language, here English, and the second is the line. The waves are
    // copied, because the SoundSources is gone after this statement.
    const auto waves = SoundSources(content.Folder()).sheets.at("voice_one").waves[1];
    const auto bytes = std::as_bytes(std::span(recording));
    EXPECT_TRUE(std::ranges::equal(waves.at(0).file, bytes));
    EXPECT_FALSE(std::ranges::equal(waves.at(1).file, bytes));
}

TEST(SoundSources, NameADamagedRecording) {
    const std::string whole = TextOf("content/sound/voices/en/VO_sample_001.opus");
    std::string holed = whole;
    // Overwrites eight bytes in the middle. The length stays the same, so only the content can
    // give the damage away.
    holed.replace(whole.size() / 2, 8, 8, '-');
    // Three kinds of damage: an empty file, one cut in half, and one with a hole.
    for (const std::string& recording : {std::string(), whole.substr(0, whole.size() / 2), holed}) {
        const TestContent content{{"sound/project.json", SpokenProject},
                                  {"sound/voices/en/7.opus", recording},
                                  {"sound/voice_one.json", R"({"groups": [{"name": "Guide", "lines": {
                                      "7": {"en": "What shall we look into today?", "ja": "はい"}}}]})"}};
        try {
            const SoundSources read(content.Folder());
            ADD_FAILURE() << "A recording of " << recording.size() << " bytes was accepted.";
        } catch (const Host::FormatException& failure) {
            EXPECT_TRUE(failure.Message().contains("voices/en/7.opus: ")) << failure.Message();
        }
    }
}

TEST(WaveMaker, BeginsNoisesWithoutAClick) {
    // The number of values in a millisecond at 48 kHz.
    constexpr std::size_t Millisecond = 48;
    // Compares by absolute value but returns the value itself, with its sign: for 0.2 and -0.5 it
    // gives -0.5. The callers therefore take the absolute value again.
    const auto peak = [](std::span<const float> values) {
        return std::ranges::max(values, {}, [](float value) { return std::abs(value); });
    };
    for (const char* const noise : {R"({"noise": {"low": 0.05, "high": 0.2, "ms": 90, "decayMs": 80}})",  // a step
                                    R"({"noise": {"low": 0.2, "high": 0.3, "ms": 2000}})"}) {  // air, which loops
        const auto file = WaveMaker({}, {}).Make(nlohmann::json::parse(noise));
        const auto values = Host::SoundFile(std::make_shared<Host::SoundBytesInMemory>(file)).ReadAll().values;
        const std::span all(values);
        // If the rest peaks at 0.5, the first millisecond must stay below 0.3. A noise that
        // started at full strength would click.
        EXPECT_LT(std::abs(peak(all.first(Millisecond))), 0.6f * std::abs(peak(all.subspan(Millisecond)))) << noise;
    }
}

// Makes a wave from the members of a "notes" object and returns its decoded values. What WaveMaker
// throws for members that it cannot play passes through to the caller.
std::vector<float> Notes(const std::string& members) {
    const auto file = WaveMaker({}, {}).Make(nlohmann::json::parse(R"({"notes": {)" + members + "}}"));
    return Host::SoundFile(std::make_shared<Host::SoundBytesInMemory>(file)).ReadAll().values;
}

// A chord of 2000 ms and a second wave that takes it up at 2000 ms must together equal one wave of
// 2220 ms, value for value. So the sound may depend only on the time since the chord began, not on
// where a wave starts.
TEST(WaveMaker, GoesOnWithAChordWhereAnotherWaveEnds) {
    const std::string chord = R"("instrument": "Strings", "keys": ["g3", "bb3", "d4"], )";
    auto parts = Notes(chord + R"("ms": 2000)");
    std::ranges::copy(Notes(chord + R"("fromMs": 2000, "ms": 220)"), std::back_inserter(parts));
    EXPECT_EQ(parts, Notes(chord + R"("ms": 2220)"));
}

TEST(WaveMaker, NamesWhatItCannotPlay) {
    for (const auto& [members, named] : std::map<std::string, std::string>{
             {R"("instrument": "Harpp", "keys": ["c4"], "ms": 9)", "'Harpp'. Known are Yamaha"},
             {R"("instrument": "Harp", "keys": ["c4", "h4"], "ms": 9)", "'h4'"},
             {R"("instrument": "Harp", "keys": [], "ms": 9)", "silent"},
             {R"("instrument": "Harp", "keys": ["c4"], "ms": 0.009)", "from 1 ms"},
         }) {
        try {
            Notes(members);
            ADD_FAILURE() << members << " was accepted";
        } catch (const Host::FormatException& failure) {
            EXPECT_TRUE(failure.Message().contains(named)) << failure.Message();
        }
    }
}

// The cue "12" plays its wave at 0 and at 800 ms. The English wave lasts 400 ms, so sound is
// expected from 0 to 0.4 s and from 0.8 to 1.2 s, with silence between.
TEST(LipClips, FollowTheLoudnessOfEveryNumberedLine) {
    const TestContent content{{"sound/project.json", SpokenProject}, {"sound/voice_one.json", R"({
        "groups": [{"name": "", "cues": [{"name": "12", "tracks": [{"wave": "o"}, {"wave": "o", "atMs": 800}]},
                                         {"name": "sigh", "tracks": [{"wave": "o"}]}]}],
        "waves": {"o": {"ja": {"tone": {"hz": [200], "ms": 200}}, "en": {"tone": {"hz": [200], "ms": 400}}}}})"}};
    const auto clips = MakeLipClips(SoundSources(content.Folder()).sheets.at("voice_one"));
    // One clip for each language of "12". The cue "sigh" has no number and gets none.
    ASSERT_EQ(clips.size(), 2u);
    EXPECT_EQ(clips[0].address, "Velin/LipSync/Japanese/12");
    EXPECT_EQ(clips[1].address, "Velin/LipSync/English/12");

    const Host::Curve mouth = Host::ReadClip(nlohmann::json::parse(clips[1].json)).tracks.at(0).curves.at(0);
    // The mouth's last key is near the end of the second wave, at 800 + 400 ms. The Japanese wave
    // would end at 1.0 s.
    EXPECT_NEAR(mouth.Keys().back().time, 1.2f, 0.1f);
    // The times lie at the start, in the first wave, in the gap, in the second wave and long after
    // the end. Closed means exactly 0, while an open mouth may be off by 10.
    for (const auto& [time, isOpen] :
         {std::pair(0.0f, false), {0.3f, true}, {0.6f, false}, {1.0f, true}, {9.0f, false}}) {
        EXPECT_NEAR(mouth.Evaluate(time), isOpen ? 100 : 0, isOpen ? 10 : 0) << time;
    }
}

// The first two files would be passed over in silence if nobody complained: one has an unsuitable
// name, the other lies outside a "sound" folder. The other cases are read, and their complaints
// cite the place, such as ":2:" for the wave that stands after the line break.
TEST(SoundSources, NameWhatWouldNotBeHeardAsWritten) {
    const struct {
        const char* file;
        const char* sheet;
        const char* named;
    } cases[] = {
        {"one/sound/lines.json", OneLine, "not read"},
        {"one/voice_one.json", OneLine, "not read"},
        {"one/sound/voice_one.json", R"({"groups": [{"name": "A", "timbre": "alto", "lines": {"7": {"en": "Yes."}}}]})",
         "alto"},
        {"one/sound/voice_one.json", R"({"groups": [{"name": "A", "lines": {"7": {"en": "Yes."}}}]})",
         ":1: wave '7': It needs its \"ja\"."},
        {"one/sound/voice_one.json",
         "{\"groups\": [{\"name\": \"A\", \"cues\": [{\"name\": \"sigh\", \"tracks\": [{\"wave\": \"o\"}]}]}],\n"
         "\"waves\": {\"o\": {}}}",
         ":2: wave 'o': It needs its \"ja\"."},
        {"one/sound/voice_one.json",
         R"({"groups": [{"name": "A", "lines": {"7": {"en": "Yes.", "ja": "あの月だ。"}}}]})",
         ":1: line '7': Japanese is spoken from kana only, but this has '月'"},
    };
    for (const auto& [file, sheet, named] : cases) {
        const TestContent content{{"sound/project.json", SpokenProject}, {file, sheet}};
        try {
            const SoundSources read(content.Folder());
            ADD_FAILURE() << named << " was accepted";
        } catch (const std::exception& failure) {
            const std::string text = failure.what();
            // The message must lead to the file as well as to the reason.
            EXPECT_TRUE(text.contains(file) && text.contains(named)) << text;
        }
    }
}

TEST(SoundSources, NameBothFilesOfWhatIsGivenTwice) {
    for (const std::string second : {"two/sound/voice_two.json", "two/sound/voice_one.json"}) {
        const TestContent content{
            {"sound/project.json", SpokenProject}, {"one/sound/voice_one.json", OneLine}, {second, OneLine}};
        try {
            const SoundSources read(content.Folder());
            ADD_FAILURE() << second << " was accepted";
        } catch (const std::exception& failure) {
            const std::string text = failure.what();
            EXPECT_TRUE(text.contains("one/sound/voice_one.json") && text.contains(second)) << text;
        }
    }
}

}  // namespace
}  // namespace SoundBank
