// A small sound project with the game's own sound manager. Frames last 20 ms:
//
//     SoundWorld sound;
//     SoundManager::SE()->Play2D("Loop");
//     EXPECT_NEAR(sound.Heard(), 440, 1);
//
// Each cue has its own pitch, so the test can tell which one is playing.
#pragma once

#include "TestWorld.h"
#include "app/soundbank/SoundProjectWriter.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/content/Scenes.h"
#include "host/sound/mixer/SoundCapture.h"
#include "platform/PlatformTypes.h"
#include "sound/SoundTypes.h"
#include "sound/game/SoundManagerSolvane.h"
#include "sound/library/FNSoundListener.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/channels/VoiceManager.h"

#include <cmath>
#include <fstream>
#include <iterator>
#include <string>
#include <vector>

namespace FNSound {

// The order of the members matters: the source files are written first, the banks are made from
// them, then the world opens the folder, and the listener and the log follow. All of this happens
// before the constructor's body creates the manager. Destruction runs the other way, so the world
// is gone before the files are.
class SoundWorld {
public:
    /// `managerFields` are JSON members of the manager's component, each followed by a comma.
    explicit SoundWorld(bool isLoaded = true, const std::string& managerFields = "") {
        std::string managerText = Read(content.Folder() + "/manager.json");
        // The fields go in front of an existing member, which is why they need their trailing
        // comma. If that member were missing from the file, insert would throw instead of silently
        // leaving the fields out.
        Write("manager.json", managerText.insert(managerText.find(R"("trackingSpaceTransform")"), managerFields));
        world.MakeSound();
        const auto made = Host::Assets::CloneAsync("SoundManagerSolvane");
        // Cloning is asynchronous and needs a frame before its value can be read.
        Run(0.02);
        made.Value()->Survive();
        manager = made.Value()->Get<SoundManagerSolvane>();
        // Without loading, a test can still change the files, set keys or call the manager early,
        // and then call Load itself.
        if (isLoaded) {
            Load();
        }
    }

    // Runs frames until loading ends, however many it takes. Result throws if loading failed, so
    // the listener is added only after success. Tests that expect a failure start InitializeAsync
    // themselves.
    void Load() {
        const auto loading = manager->InitializeAsync();
        while (!loading.IsDone()) {
            Run(0.02);
        }
        loading.Result();
        listener->Add<FNSoundListener>();
    }

    // Rounds to whole frames: 0.1 s makes 5 and 0.12 s makes 6, while less than half a frame runs
    // none. Plain truncation could lose a frame when the division ends just below a whole number.
    void Run(double seconds) { world.Run(static_cast<int>(std::lround(seconds / 0.02)), 0.02); }

    /// Returns the strongest frequency in the next tenth of a second, in hertz; 0 for silence.
    float Heard() {
        // The capture begins with the next frame and spans six of them. The first 20 ms are left
        // out, so a start or change just before the call doesn't blur the result. Calling this
        // moves all sounds on by 120 ms.
        Host::SoundCapture capture;
        Run(0.12);
        // Below this level a frequency would mean nothing. Returning exactly 0 lets tests compare
        // silence with EXPECT_EQ.
        return capture.Rms(0, 20, 120) < 0.001f ? 0 : capture.Frequency(0, 20, 120);
    }

    /// Returns the loudness of the next tenth of a second.
    float Loudness(int ear = 0) {
        // Measures the same stretch as Heard, on the side given by `ear`. Two calls in a row hear
        // different moments, so comparing them makes sense for steady sounds like the loops.
        Host::SoundCapture capture;
        Run(0.12);
        return capture.Rms(ear, 20, 120);
    }

    void Write(const std::string& file, const std::string& text) const {
        // The stream is a temporary, closed at the end of the statement, so the file is complete
        // when the next line reads it. Existing text is replaced. Folders are not created; the one
        // in `file` must exist.
        std::ofstream(content.Folder() + "/" + file) << text;
    }

    /// Loads a scene with these objects. The name must be one that the project lists.
    void LoadScene(const std::string& name, const std::string& objects) {
        // `objects` is the inside of a JSON list: objects separated by commas, without the
        // brackets.
        Write("scenes/" + name + ".json", R"({"$objects": [)" + objects + "]}");
        // Nobody waits for the result; the two frames below give the scene time to load.
        Host::Scenes::LoadAsync(name).Forget();
        Run(0.04);
    }

    // A file that can't be opened gives an empty string. For the manager's file this shows up in
    // the constructor, where the insertion then throws.
    static std::string Read(const std::string& file) {
        std::ifstream stream(file);
        return {std::istreambuf_iterator<char>(stream), {}};
    }

    // Files under sources are the raw project that `banks` turns into playable sheets; the others
    // are used as they are. Waves are steady tones, most of them named after their pitch. A sounds
    // at 300 Hz alone until Stem1Vol, 0 by default, lets in 700 Hz, and the comment on Stem2Vol
    // marks the voice that the dream brings forward. The manager's file is the shipped one, read
    // by a relative path, so tests must run from the folder that holds content.
    const TestContent content{
        {"project.json", R"({"scenes": ["Empty", "Here", "There", "Title", "AdvHomeLivingDay", "AdvHomeLivingDayBroken",
                                        "AdvTownDay", "AdvTownNight"],
                             "layers": ["Default", "Sound"]})"},
        {"scenes/Empty.json", "{}"},
        {"catalogue.json", R"([{"address": "SoundManagerSolvane", "file": "manager.json", "type": "SceneObject"},
                          {"address": "Timeline", "file": "timeline.json", "type": "Timeline"}])"},
        {"manager.json", Read("content/boot/sound_manager.json")},
        {"sources/sound/project.json", R"({
            "folders": [{"name": "adx2", "settings": "Test", "kinds": ["bgm", "se"]},
                        {"name": "voice_ja", "kinds": ["voice"]}, {"name": "voice_en", "kinds": ["voice"]}],
            "categories": [{"name": "BGM"}, {"name": "SE"}, {"name": "System"}],
            "selectors": {"Seni": ["Calm", "Rise"], "FootStepsFloor": ["Stone", "Light"]},
            "controls": {"Occlusion": {"default": 0, "acts": [{"on": "volume", "curve": [[0, 1], [1, 0]]}]},
                         "Dream": {"default": 0, "acts": [{"bus": "Out", "on": "volume", "curve": [[0, 1], [1, 0.5]]}]}},
            "busSettings": {"DspBusSetting_0": {"buses": [{"name": "Out"}],
                                                  "snapshots": {"Opening": {}, "Room": {}, "Lounge": {}}}},
            "tags": ["White", "Black", "Half"]})"},
        {"sources/sound/bgm_test.json", R"({"groups": [{"name": "Music", "cues": [
            {"name": "A", "categories": ["BGM"], "loop": true, "placed": false, "beat": {"bpm": 120},
             "controls": [{"name": "Stem1Vol", "default": 0}, {"name": "Stem2Vol", "comment": "拡張夢"}],
             "tracks": [{"wave": "300"}, {"wave": "700", "volumeBy": "Stem1Vol"}]},
            {"name": "B", "loop": true, "placed": false, "beat": {"bpm": 60}, "tracks": [{"wave": "400"}]},
            {"name": "Blocks", "placed": false, "blocks": [{"name": "One", "endMs": 500, "next": 0},
                                                           {"name": "Two", "endMs": 1000, "next": 1}],
             "tracks": [{"wave": "500"}, {"wave": "600", "atMs": 500}, {"wave": "700", "when": {"Seni": "Rise"}}]}]}],
            "waves": {"300": {"tone": {"hz": [300], "ms": 1000, "attackMs": 0, "decayMs": 0}},
                      "400": {"tone": {"hz": [400], "ms": 1000, "attackMs": 0, "decayMs": 0}},
                      "500": {"tone": {"hz": [500], "ms": 500, "attackMs": 0, "decayMs": 0}},
                      "600": {"tone": {"hz": [600], "ms": 500, "attackMs": 0, "decayMs": 0}},
                      "700": {"tone": {"hz": [700], "ms": 1000, "attackMs": 0, "decayMs": 0}}}})"},
        {"sources/sound/se_test.json", R"({"groups": [{"name": "Effects", "cues": [
            {"name": "Loop", "categories": ["SE"], "loop": true, "tracks": [{"wave": "440"}]},
            {"name": "Menu", "categories": ["System"], "loop": true, "placed": false, "tracks": [{"wave": "900"}]},
            {"name": "Short", "tracks": [{"wave": "800"}], "tags": [{"atMs": 100, "tag": "Half"}]},
            {"name": "TwoTones", "lengthMs": 1000, "tracks": [{"wave": "800"}, {"wave": "900", "atMs": 500}]},
            {"name": "Call_ja", "tracks": [{"wave": "800"}]}, {"name": "Call_en", "tracks": [{"wave": "900"}]},
            {"name": "AMBIENTStop", "tracks": [{"wave": "800"}]},
            {"name": "SAS_AAA_footsteps", "tracks": [{"wave": "800"}]},
            {"name": "SAS_AAA_duck", "tracks": [{"wave": "900"}]},
            {"name": "Tobashi_On", "placed": false, "lengthMs": 10, "tags": [{"tag": "White"}]},
            {"name": "Tobashi_Off", "placed": false, "lengthMs": 10, "tags": [{"tag": "Black"}]}]}],
            "waves": {"440": {"tone": {"hz": [440], "ms": 1000, "attackMs": 0, "decayMs": 0}},
                      "800": {"tone": {"hz": [800], "ms": 500, "attackMs": 0, "decayMs": 0}},
                      "900": {"tone": {"hz": [900], "ms": 500, "attackMs": 0, "decayMs": 0}}}})"},
        {"sources/sound/voice_test.json", R"({"groups": [{"name": "Speech", "cues": [
            {"name": "Hello_ja", "tracks": [{"wave": "hello"}]},
            {"name": "Cry", "comment": "[sameEn]", "tracks": [{"wave": "hello"}]},
            {"name": "dummy", "tracks": [{"wave": "hum"}]}]}],
            "waves": {"hello": {"ja": {"tone": {"hz": [1000], "ms": 1000, "attackMs": 0, "decayMs": 0}},
                                "en": {"tone": {"hz": [1100], "ms": 1000, "attackMs": 0, "decayMs": 0}}},
                      "hum": {"ja": {"tone": {"hz": [200], "ms": 1000, "attackMs": 0, "decayMs": 0}},
                              "en": {"tone": {"hz": [200], "ms": 1000, "attackMs": 0, "decayMs": 0}}}}})"},
    };

    // Doing the work in a member's constructor places it between writing the sources and opening
    // the world. In the body of SoundWorld it would come after the world had been made on a folder
    // without banks.
    struct Banks {
        explicit Banks(const std::string& folder) {
            SoundBank::WriteSoundProject(SoundBank::SoundSources(folder + "/sources"), {}, folder);
        }
    } banks{content.Folder()};

    // The types are registered here so that the manager's file can name them when it is cloned.
    TestWorld world{{.application = {.contentFolder = content.Folder()},
                     .types = {Fennic::Platform::RegisterPlatformTypes, RegisterSoundTypes}}};
    Host::Ref<SoundManagerSolvane> manager;
    // Needs the world, so it is declared after it. It is a bare object until Load gives it the
    // listener component; tests may move it to change what is heard.
    Host::Ref<Host::SceneObject> listener = Host::SceneObject::Create("Head");

    /// All messages in the log.
    std::vector<std::string> log;
    // Declared after `log`, so it ends before the list it writes to is destroyed. It captures
    // `this`, so a SoundWorld must stay where it was made. Messages from creating the manager are
    // included, those from setting up the world are not.
    Host::Subscription logging = Host::Log::MessagesAsObservable().Subscribe(
        [this](const Host::LogMessage& message) { log.push_back(message.text); });
};

}  // namespace FNSound
