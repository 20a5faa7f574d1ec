#include "app/soundbank/SoundProjectWriter.h"
#include "host/sound/SoundPlayer.h"
#include "host/sound/SoundSystem.h"
#include "host/sound/banks/CueSheet.h"
#include "host/sound/mixer/SoundCapture.h"

#include <nlohmann/json.hpp>

#include <gtest/gtest.h>

#include <unistd.h>

#include <fstream>

namespace SoundBank {
namespace {

namespace fs = std::filesystem;

const fs::path Shipped = "content/sound";
const fs::path Tables = "sound";

class Folder {
public:
    Folder() : path(fs::temp_directory_path() / fmt::format("soundbank-{}", getpid())) { fs::create_directories(path); }
    ~Folder() { fs::remove_all(path); }

    const fs::path path;
};

std::string TextOf(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

nlohmann::json JsonOf(const fs::path& file) {
    return nlohmann::json::parse(TextOf(file));
}

std::map<std::string, std::string> FilesBelow(const fs::path& folder) {
    std::map<std::string, std::string> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        const std::string name = fs::relative(entry.path(), folder).string();
        if (entry.is_regular_file() && !(name.contains("voice") && name.ends_with(".awb"))) {  // speech may differ
            files[name] = TextOf(entry.path());
        }
    }
    return files;
}

TEST(ShippedSounds, AreMadeAlikeEachTime) {
    const Folder output;
    WriteSoundProject(SoundSources(Shipped), {}, output.path / "one");
    WriteSoundProject(SoundSources(Shipped), {}, output.path / "two");
    const auto files = FilesBelow(output.path / "one");
    EXPECT_GT(files.size(), 15u);
    EXPECT_EQ(files, FilesBelow(output.path / "two"));
}

// Loads and plays them as the game does: by its tables.
TEST(ShippedSounds, PlayEveryCueOfTheirTables) {
    const Folder output;
    WriteSoundProject(SoundSources(Shipped), {}, output.path);
    Host::SoundSystem system;
    const auto errors = system.ErrorsAsObservable().Subscribe([](const std::string& line) { ADD_FAILURE() << line; });
    std::int64_t frame = 0;
    int played = 0;
    for (const auto& folder : JsonOf(output.path / Tables / "ADXFileData.json")["ObbCategories"]) {
        const std::string folderName = folder["ObbName"];
        const fs::path streaming = output.path / "streaming" / folderName;
        if (const std::string settings = folder["AcfName"]; !settings.empty()) {
            system.RegisterProject(streaming / (settings + ".acf"));
            system.AttachBusSetting("DspBusSetting_0");
        }
        for (const std::string sheetName : folder["CueSheetNames"]) {
            const std::string suffix = sheetName.starts_with("voice") ? folderName.substr(folderName.size() - 3) : "";
            const std::string bank = (streaming / (sheetName + suffix)).string();
            const auto sheet = system.RegisterSheet(sheetName + suffix, bank + ".acb", bank + ".awb");
            for (const auto& group : JsonOf(output.path / Tables / (sheetName + ".json"))["CueCategories"]) {
                EXPECT_EQ(group["CueSheetName"], sheetName);
                for (const auto& cue : group["Cues"]) {
                    Host::SoundPlayer player;
                    player.SetCue(sheet, cue["Name"].get<std::string>());
                    EXPECT_NE(player.Start().Id(), Host::NoPlayback);
                    const double seconds = cue[suffix == "_en" ? "LengthMs_En" : "LengthMs"].get<double>() / 1000;
                    system.BeginFrame(seconds + 0.001, ++frame);
                    system.EndFrame();
                    EXPECT_EQ(player.Status() == Host::PlayerStatus::Playing, cue["isLoop"].get<bool>()) << cue["Name"];
                    ++played;
                }
            }
        }
    }
    EXPECT_GT(played, 50);
}

TEST(SoundSources, NameWhatIsWrong) {
    const Folder sources;
    std::ofstream(sources.path / "project.json") << R"({ "folders": [ { "name": "se", "sheets": [ "se_test" ] } ],
        "categories": [ { "name": "SE" } ], "selectors": { "Floor": [ "Stone" ] } })";
    const auto failure = [&](const std::string& cue) -> std::string {
        std::ofstream(sources.path / "se_test.json")
            << R"({ "waves": { "beep": { "tone": { "hz": [ 440 ], "ms": 10 } } }, "groups": [ { "name": "", "cues": [ )"
            << cue << " ] } ] }";
        try {
            const SoundSources read(sources.path);
            return "";
        } catch (const std::exception& error) {
            return error.what();
        }
    };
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
        const std::string text = failure(fmt::format(R"({{ "name": "Bad", {} }})", part));
        EXPECT_TRUE(text.contains(named) && text.contains("se_test.json") && text.contains("Bad"))
            << part << ": " << text;
    }
}

}  // namespace
}  // namespace SoundBank
