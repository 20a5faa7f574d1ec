/*
 * Checks how sounds placed in the world reach the two channels, and how plain recordings are
 * played without a cue sheet. A stage holds a world with sound and a looping test tone; emitters
 * are put somewhere, the world runs for some frames and the level of each channel is measured.
 * Position and listener are followed frame by frame, while changed distances wait for Update3D.
 * The expected numbers all start from 0.25, the level of the tone in each channel when it is near
 * and centred.
 */
#include "SoundStudio.h"
#include "TestWorld.h"

#include "host/objects/Destruction.h"
#include "host/sound/SoundClip.h"
#include "host/sound/SoundEmitter.h"
#include "host/sound/mixer/LevelMeter.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

constexpr double Frame = 0.02;

struct SoundStage {
    TestWorld world;
    SoundBanks banks;
    // Made by the banks, so it has to be declared after them.
    std::shared_ptr<CueSheet> sheet = banks.Sheet(
        "se", {R"({ "name": "Tone", "loop": true, "tracks": [ { "wave": "440:1000" } ] })",
               R"({ "name": "Flat", "loop": true, "placed": false, "tracks": [ { "wave": "440:1000" } ] })"});

    explicit SoundStage(const TestContent& content = {}) : world(content) { world.MakeSound(); }

    Ref<SoundEmitter> Emitter(const glm::vec3& position, const char* cue = "Tone") {
        const auto object = SceneObject::Create("Emitter");
        object->Place()->SetPosition(position);
        const auto emitter = object->Add<SoundEmitter>();
        emitter->Player().SetCue(sheet, cue);
        emitter->Player().Start();
        return emitter;
    }

    // Runs 200 ms and leaves out the first 20, in which levels may still be moving. Each call
    // therefore also moves the world on, which the tests with exact times count in.
    std::array<float, 2> Levels() {
        SoundCapture heard;
        world.Run(10, Frame);
        return {heard.Rms(0, 20, 200), heard.Rms(1, 20, 200)};
    }
};

TEST(SoundEmitter, IsHeardFromWhereItStands) {
    SoundStage stage;
    struct Case {
        glm::vec3 position;
        float left;
        float right;
    };
    // There is no listener, so the sound is heard from the origin, looking along positive z.
    // Moving aside shifts level between the channels but keeps the power: at 13.5 to the right,
    // 0.0172² + 0.0867² is 0.0078, the same as twice 0.0625² straight ahead. Front and back sound
    // alike.
    for (const Case& each :
         {Case{{0, 0, 1}, 0.25f, 0.25f}, Case{{0.05f, 0, 0}, 0.25f, 0.25f}, Case{{0, 0, 13.5f}, 0.0625f, 0.0625f},
          Case{{0, 0, -13.5f}, 0.0625f, 0.0625f}, Case{{13.5f, 0, 0}, 0.0172f, 0.0867f},
          Case{{-1, 0, 1.732f}, 0.2963f, 0.1931f}, Case{{0, 0, 30}, 0, 0}}) {
        const auto emitter = stage.Emitter(each.position);
        const auto [left, right] = stage.Levels();
        // The small constant is for the silent case, where one percent of zero would leave no
        // tolerance at all.
        EXPECT_NEAR(left, each.left, 0.01f * each.left + 1e-6f) << each.position.x << " " << each.position.z;
        EXPECT_NEAR(right, each.right, 0.01f * each.right + 1e-6f) << each.position.x << " " << each.position.z;
        // Without this the tones of earlier cases would add to the next one.
        emitter->Player().StopNow();
    }
    // A cue with "placed" set to false ignores its position, though it stands where the other was
    // nearly silent on the left.
    const auto flat = stage.Emitter({13.5f, 0, 0}, "Flat");
    EXPECT_NEAR(stage.Levels()[0], 0.25, 0.0025);
}

TEST(SoundEmitter, IsHeardByTheNewestEnabledListener) {
    SoundStage stage;
    const auto emitter = stage.Emitter({13.5f, 0, 0});
    const auto old = SceneObject::Create("Old")->Add<SoundListener>();
    const auto newest = SceneObject::Create("New")->Add<SoundListener>();
    // Turned round, this listener has the emitter on its left. The channel that carries 0.0867
    // thus tells which of the two listeners is in use.
    newest->Place()->SetEulerAngles({0, 180, 0});
    EXPECT_NEAR(stage.Levels()[0], 0.0867, 0.001) << "it looks back";
    newest->SetEnabled(false);
    EXPECT_NEAR(stage.Levels()[1], 0.0867, 0.001);
    newest->SetEnabled(true);
    EXPECT_NEAR(stage.Levels()[0], 0.0867, 0.001);
    // No frame runs between the two removals, so the pose that stays is that of the turned
    // listener. At distance 2 the tone has its full level, four times that at 13.5: 4 × 0.0867 is
    // 0.3468, still on the left.
    DestroyNow(newest->Self());
    DestroyNow(old->Self());
    emitter->Place()->SetPosition({2, 0, 0});
    EXPECT_NEAR(stage.Levels()[0], 0.3468, 0.004) << "the last pose stays";
}

TEST(SoundEmitter, SpreadsFromTheNextUpdateOnAndEndsWithItsObject) {
    SoundStage stage;
    const auto emitter = stage.Emitter({0, 0, 5});
    const LevelMeter meter;
    // Has no effect until Update3D. After that, distance 5 lies halfway between 0 and 10 and
    // leaves a quarter of the level, 0.0625.
    emitter->SetMinMaxDistance(0, 10);
    const float before = stage.Levels()[0];
    EXPECT_GT(before, 0.15);
    emitter->Update3D();
    emitter->AttachMeter(meter);
    // Switching the object off does not silence it; only its destruction does. The meter stays at
    // zero because it is taken up at the next start.
    emitter->Self()->SetActive(false);
    EXPECT_NEAR(stage.Levels()[0], 0.0625, 0.0007);
    EXPECT_EQ(meter.Levels().peak[0], 0);
    emitter->Player().StopNow();
    emitter->Player().Start();
    EXPECT_NEAR(stage.Levels()[0], 0.0625, 0.0007);
    EXPECT_NEAR(meter.Levels().rms[0], 0.0625, 0.0007);
    emitter->Reset3D();
    emitter->Update3D();
    EXPECT_NEAR(stage.Levels()[0], before, 0.001);
    DestroyNow(emitter->Self());
    // Gives the sound a few frames to die away, after which the silence must be exact.
    stage.world.Run(4, Frame);
    EXPECT_EQ(stage.Levels()[0], 0);
}

TEST(ClipSource, PlaysPlainRecordings) {
    const auto file = WriteFlac(SoundBanks::Tone(440, 1000));
    const TestContent content{
        {"catalogue.json", R"([ { "address": "Sample/beep", "file": "beep.flac", "type": "SoundClip" } ])"},
        {"beep.flac", std::string(reinterpret_cast<const char*>(file.data()), file.size())}};
    SoundStage stage(content);
    const auto loading = Assets::LoadAsync<SoundClip>("Sample/beep");
    stage.world.Run();
    const Ref<SoundClip> clip = loading.Value();
    EXPECT_EQ(clip->Name(), "beep");
    EXPECT_EQ(clip->Frames(), 48000);
    std::array<float, 2> ends{};
    // A quarter period of 440 Hz is 48000 / 440 / 4, about 27 frames, so frame 27 lies at the peak
    // of 0.5. Frame 48000 is one past the last and reads as zero.
    clip->ReadSamples(27, std::span(ends).first(1));
    clip->ReadSamples(48000, std::span(ends).last(1));
    EXPECT_NEAR(ends[0], 0.4999, 0.001);
    EXPECT_EQ(ends[1], 0);

    const auto source = SceneObject::Create("Source")->Add<ClipSource>();
    source->Play();
    EXPECT_FALSE(source->IsPlaying()) << "it has no clip";
    source->SetClip(clip);
    source->Play();
    EXPECT_NEAR(stage.Levels()[0], 0.25, 0.0025);
    // Play starts the clip over instead of adding a second copy, so half the volume gives 0.125
    // and not more.
    source->Play();
    source->SetVolume(0.5f);
    EXPECT_NEAR(stage.Levels()[0], 0.125, 0.00125) << "once, from its beginning";
    source->PlayOnce(clip, 0.5f);
    // The clip from Play has run 200 ms and ends during these 840. The one from PlayOnce is at 840
    // of its 1000 ms, so the source still plays; ten more frames bring it to 1040.
    stage.world.Run(42, Frame);
    EXPECT_TRUE(source->IsPlaying());
    stage.world.Run(10, Frame);
    EXPECT_FALSE(source->IsPlaying());
}

TEST(ClipSource, PlaysALongRecordingTwice) {
    SoundStage stage;
    const auto clip = std::make_shared<SoundClip>(SoundBanks::Tone(440, 6000));
    const auto source = SceneObject::Create("Source")->Add<ClipSource>();
    for (int round = 0; round < 2; ++round) {
        source->PlayOnce(clip);
        // Goes on to 5600 of the 6000 ms, and the measurement to 5800. The second round shows that
        // the shared clip can be read again from its beginning.
        stage.world.Run(280, Frame);
        EXPECT_NEAR(stage.Levels()[0], 0.25, 0.0025);
        source->Stop();
    }
}

}  // namespace
}  // namespace Host
