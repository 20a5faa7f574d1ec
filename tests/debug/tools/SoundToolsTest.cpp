// The sound test room's components, and the preview of cues.
#include "debug/DebugTypes.h"
#include "debug/tools/FNSTimelinePreview.h"
#include "debug/tools/FNS_CharaMove.h"
#include "debug/tools/FnSoundVRTest.h"
#include "host/base/Random.h"
#include "host/input/InputDevices.h"
#include "host/objects/Destruction.h"
#include "host/picture/materials/Texture.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/services/Application.h"
#include "host/sound/SoundClip.h"
#include "host/sound/banks/SoundFile.h"
#include "sound/library/FNSound3D.h"
#include "sound/library/SoundMasterVisualizer.h"
#include "sound/library/SoundWorld.h"
#include "sound/library/data/FNSoundDataManager.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

using Cues = std::set<std::string>;

struct SoundTools : testing::Test, SoundWorld {
    SoundTools() {
        // The debug components are known to the host by type name, so they are registered before a
        // test adds one or loads a scene that names one.
        Fennic::Solvane::RegisterDebugTypes(Host::Types());
        // A fixed seed makes whatever is drawn from Host::Random repeat from run to run.
        Host::Random::Seed(1);
    }

    using SoundWorld::Run;

    // Each call makes a new object named "Room", so two components added this way never share an
    // object.
    template <class T>
    static Host::Ref<T> Add() {
        return Host::SceneObject::Create("Room")->Add<T>();
    }

    /// Leaves the sound tables with these cues alone.
    void KeepOnly(const std::vector<std::pair<SoundDataType, std::string>>& cues) {
        const auto data = SoundManager::Data();
        // The loop below still looks up cues by name after this clear, so it relies on the lookup
        // tables lasting until CreateData.
        data->ClearADXAcbData();
        for (const auto& [type, name] : cues) {
            const auto sheet = sheets.emplace_back(std::make_shared<ADXAcbData>());
            // The category is copied with its other fields, then its cue list is cut down to the
            // one cue.
            sheet->CueCategories = {*data->ParentCueCategory(name)};
            sheet->CueCategories[0].Cues = {*data->Find(name)};
            data->AttachADXAcbData(type, sheet);
        }
        data->CreateData();
    }

    /// All cues that play in so many seconds.
    Cues CuesWithin(int seconds) {
        Cues heard;
        // Five samples a second: 3 seconds are 15 steps of 0.2. A cue that starts and ends between
        // two samples is missed, and one that plays in several samples counts once.
        for (int step = 0; step < seconds * 5; ++step) {
            world.Run(1, 0.2);
            for (const auto& player : manager->Self()->GetAllBelow<FNSound3D>()) {
                if (player->IsPlaying()) {
                    heard.insert(player->GetCueName());
                }
            }
        }
        return heard;
    }

    /// A minute of both drivers, with all that they can play.
    Cues CuesOfAMinute() {
        const auto driver = Add<FnSoundVRTest>();
        driver->AutoPlaybackVoice = driver->AutoPlaybackSe = driver->AutoPlaybackBgm = driver->AutoChangeSnapshot =
            true;
        driver->RndomizeCueRequest = false;
        // The leading colons pick the global class; the plain name above finds the one in FNSound
        // first.
        Add<::FnSoundVRTest>();
        const Cues heard = CuesWithin(60);
        // An error that only reached the log would leave the set of cues looking normal, so the
        // log is searched too.
        EXPECT_TRUE(std::ranges::none_of(log, [](const std::string& line) { return line.contains("Exception"); }));
        return heard;
    }

    std::vector<std::shared_ptr<ADXAcbData>> sheets;
};

TEST_F(SoundTools, DriversAreSilentWithoutCues) {
    KeepOnly({});
    EXPECT_EQ(CuesOfAMinute(), Cues());
}

TEST_F(SoundTools, DriversPlayTheOnlyCueOfEachKind) {
    // With one cue of a kind, the first index is also the last, so a wrong bound shows as a
    // missing cue or a logged exception.
    KeepOnly({{SoundDataType::BGM, "B"}, {SoundDataType::SE, "Loop"}, {SoundDataType::Voice, "Cry"}});
    EXPECT_EQ(CuesOfAMinute(), (Cues{"B", "Loop", "Cry"}));
}

TEST_F(SoundTools, DriversReachTheLastOfManyCues) {
    // Other cues may be heard as well, so this asks only for a subset. Both sides are sorted sets,
    // which the algorithm requires.
    EXPECT_TRUE(std::ranges::includes(CuesOfAMinute(), Cues{"A", "B", "Blocks", "Loop", "Short", "Cry", "dummy"}));
}

TEST_F(SoundTools, VoicesComeInOrderOrByTheirComment) {
    const auto driver = Add<FnSoundVRTest>();
    // The index is past the end of three voices and wraps: 4 modulo 3 is 1, so Hello_ja comes
    // first, then dummy, then Cry.
    driver->StartIndex = 4;  // of Cry, Hello_ja, dummy
    EXPECT_EQ(CuesWithin(3), Cues());
    for (const std::string next : {"Hello_ja", "dummy", "Cry"}) {
        driver->PlayVoiceIndex();
        // Equality with a single cue also shows that the voice before it has stopped by the first
        // sample.
        EXPECT_EQ(CuesWithin(2), Cues{next});
    }

    driver->ResetStartIndex();
    driver->AutoPlaybackVoice = true;
    driver->ContainCommentWord = "sameEn";
    EXPECT_EQ(CuesWithin(15), Cues{"Cry"});
    EXPECT_EQ(driver->Place()->Child("VoiceEmitter")->LocalPosition(), glm::vec3(-3, -3, 3));  // the ninth place

    Host::DestroyNow(driver);
    // A voice that has already begun may run on, so it gets time to end before silence is
    // expected.
    Run(1.5);
    EXPECT_EQ(CuesWithin(4), Cues());
}

TEST_F(SoundTools, TheRoomGetsItsSnapshotAndOneVisualiserWithoutLines) {
    Add<FnSoundRoomAudio>();
    Run(0.6);
    manager->StartDebugVisualizer();
    EXPECT_EQ(manager->SnapShotName(), "Lounge");
    EXPECT_EQ(manager->Self()->GetAll<SoundMasterVisualizer>().size(), 1);
    // A visualiser has no lines until CreateLines is called, as the next test does.
    EXPECT_FALSE(Host::SceneObject::FindFirst<Host::LineVisual>());
}

TEST_F(SoundTools, TheVisualisersLinesWidenWithTheirBusAndGoWithIt) {
    LoadScene("Here", R"({"$components": [{"$type": "SoundMasterVisualizer", "m_busNames": ["Out", "Unknown"]}]})");
    const auto visualiser = Host::SceneObject::FindFirst<SoundMasterVisualizer>();
    visualiser->CreateLines();
    // The second call must add nothing: two buses with two lines each make the 4 expected below.
    visualiser->CreateLines();
    SoundManager::SE()->Play2D("Menu");
    // The cue needs some time to sound before its bus has a level for UpdateLines to read.
    Run(0.2);
    visualiser->UpdateLines();

    const auto lines = Host::SceneObject::FindAll<Host::LineVisual>();
    ASSERT_EQ(lines.size(), 4);
    EXPECT_EQ(lines[1]->ObjectName(), "[FNSound] SoundMasterVisualizerOut 1");
    EXPECT_GT(lines[1]->EndWidth(), 0.1f);
    // This is the first line of "Unknown", a bus without a level, so its width stays zero.
    EXPECT_EQ(lines[2]->EndWidth(), 0);

    Host::DestroyNow(visualiser);
    Run(0.02);
    EXPECT_FALSE(Host::SceneObject::FindFirst<Host::LineVisual>());
}

TEST_F(SoundTools, APreviewThatFailsMakesNoFolderAndDoesNotBlockTheNext) {
    // The user folder is moved to a path that does not exist yet, so its mere existence later
    // shows that something was written.
    Host::ApplicationFacts facts = Host::Application::Facts();
    facts.userFolder = content.Folder() + "/user";
    Host::Application::Start(facts);
    manager->SetLanguage(EnumLanguage::_en);

    // Both requests start before either is awaited. Their errors stay in the tasks until Result is
    // called.
    const auto escaping = FNSTimelinePreview::CreateAudioClipAsync("../x", true);
    const auto unknown = FNSTimelinePreview::CreateAudioClipAsync("Nothing", true);
    Run(0.04);
    EXPECT_THROW(escaping.Result(), Host::ArgumentException);
    EXPECT_THROW(unknown.Result(), Host::MissingKeyException);
    EXPECT_FALSE(std::filesystem::exists(facts.userFolder));

    const auto clip = FNSTimelinePreview::CreateAudioClipAsync("Loop", false);
    const auto waveform = FNSTimelinePreview::CreateWaveformTextureAsync("Loop", false);
    Run(0.04);
    EXPECT_TRUE(clip.IsDone() && waveform.IsDone());
    EXPECT_TRUE(std::filesystem::is_directory(facts.userFolder + "/Resources/FNSAudio/se_test"));
    EXPECT_EQ(Heard(), 0);

    // The language set above is added to the voice sheet's folder, while the paths of "se_test"
    // have no such suffix.
    EXPECT_EQ(PreviewSound::GetAudioClipFileName("voice_test", "Cry"), "FNSAudio/voice_test_en/Cry");
    EXPECT_EQ(FNSTimelinePreview::GetTexturePath("Loop", true), "FNSTemp/FNSAudio/se_test/Loop");
    EXPECT_EQ(FNSTimelinePreview::GetTexturePath("Loop", false),
              facts.userFolder + "/Resources/FNSTemp/FNSAudio/se_test/Loop.png");
    // An unknown cue gives an empty path here, whereas CreateAudioClipAsync fails with an
    // exception.
    EXPECT_EQ(FNSTimelinePreview::GetTexturePath("Nothing", true), "");
}

TEST(Waveform, HasBothPeaksOfEachWindowAndChannel) {
    TestWorld world;
    // That is 12290 frames: 4096 columns of three, and two left over.
    constexpr std::size_t Frames = 3 * 4096 + 2;  // windows of three frames, and a rest that has no column
    Host::SoundSamples samples{.channels = 2, .values = std::vector<float>(2 * Frames)};
    // Samples are interleaved, so frame f of channel c is at 2 * f + c. Frames 3 to 5 form column
    // 1: channel 0 peaks at 0.4 and -0.8, channel 1 only at -0.2.
    samples.values[2 * 3] = 0.4f;
    samples.values[2 * 5] = -0.8f;
    samples.values[2 * 4 + 1] = -0.2f;
    // This peak lies in the leftover frames. It would show in column 4095 if they were added to
    // the last window.
    samples.values.back() = 1;

    const auto texture = FNSTimelinePreview::CreateSimpleTexture(Host::SoundClip(samples));
    ASSERT_EQ(texture->Width(), 4096);
    // Red holds the upper peak and green the size of the lower one; the row is the channel.
    EXPECT_LT(glm::distance(texture->Pixel(1, 0), {0.4f, 0.8f, 0, 1}), 0.01f);
    EXPECT_LT(glm::distance(texture->Pixel(1, 1), {0, 0.2f, 0, 1}), 0.01f);
    EXPECT_EQ(texture->Pixel(4095, 1), glm::vec4(0, 0, 0, 1));
    EXPECT_EQ(FNSTimelinePreview::CreateSimpleTexture(Host::SoundClip())->Width(), 1);
}

TEST(SoundTestBody, WalksItsOwnWayJumpsForOneFrameAndComesBackFromBelow) {
    constexpr std::uint16_t KeyW = 26, KeySpace = 44;
    TestWorld world({.types = {Fennic::Solvane::RegisterDebugTypes}});
    const auto body = Host::SceneObject::Create("Body")->Add<FNS_CharaMove>()->Place();
    body->Self()->Add<FNSoundLocomotion>();
    // Turned by 90 degrees, the body faces along x, so walking forward must change x and leave z
    // at zero.
    body->SetEulerAngles({0, 90, 0});
    for (const std::uint16_t key : {KeyW, KeySpace}) {
        // Neither key is released, so both stay down for all four frames.
        Host::InputDevices::Running().Receive(Host::KeyEvent{.key = key, .isDown = true});
    }
    world.Run(4);
    EXPECT_LT(glm::distance(body->Position(), {3, 3.75f, 0}), 1e-4f);

    body->SetPosition({1, -21, 1});
    world.Run();
    // W is still held, yet the position is exactly zero: the return replaces that frame's step and
    // also resets the turn.
    EXPECT_EQ(body->Position(), glm::vec3(0));
    EXPECT_EQ(body->Forward(), glm::vec3(0, 0, 1));
}

}  // namespace
}  // namespace FNSound
