/*
 * Plays sound and vibration commands and measures what comes of them: the tone and loudness that
 * are heard, the fade values of the music's layers, the place of a player, or the strength of the
 * headset's vibration. Play makes a command, lets a lambda fill in its fields and starts it. The
 * tests then move time on with Run, so the seconds they choose decide how far a fade or a delay
 * has come. Music and effects use a bare sound world, while events and vibration need the whole
 * engine.
 */
#include "engine/commands/sound/SoundCommands.h"

#include "engine/commands/PlayCommand.h"
#include "engine/commands/sound/CommandVibrate.h"
#include "engine/commands/sound/EngineSound.h"
#include "engine/commands/sound/SoundWaitCommands.h"
#include "engine/commands/timeline/SeKickers.h"
#include "sound/library/FNSound3D.h"

namespace Fennic::Velin {
namespace {

using FNSound::SoundManager;
using FNSound::SoundWorld;

/// Where the two layers of the current piece stand.
glm::vec2 Layers() {
    // A piece must be current, as it is used without a check. A layer that has no fade value yet
    // reads as -1, which keeps it apart from one that is faded to 0.
    const auto& values = SoundManager::Music()->CurrentFNSound3D()->FNSoundFadeAisac().FadeValueDict();
    const auto valueOf = [&](const char* name) {
        return values.contains(name) ? values.at(name).CurrentFadeValue : -1;
    };
    return {valueOf("Stem1Vol"), valueOf("Stem2Vol")};
}

TEST(MusicCommands, StartInABlockGoOnToAnotherAndStop) {
    SoundWorld sound;
    Play<CommandSoundBgmPlay>([](auto& it) {
        it.CueName = "Blocks";
        it.BlockParameter = {1, false};
    }).Result();
    Play<CommandSoundBgmPlay>([](auto& it) { it.BlockParameter = {0, false}; }).Result();  // it names no cue
    sound.Run(0.6);
    EXPECT_NEAR(sound.Heard(), 600, 5);
    Play<CommandSoundBgmChangeBlock>().Result();
    sound.Run(0.4);
    EXPECT_NEAR(sound.Heard(), 500, 5);
    // The fade takes half a second: the piece can still be heard right after the command, and is
    // silent 0.6 seconds later.
    Play<CommandSoundBgmStop>([](auto& it) { it.FadeTime = 0.5f; }).Result();
    EXPECT_GT(sound.Heard(), 0);
    sound.Run(0.6);
    EXPECT_EQ(sound.Heard(), 0);
}

TEST(MusicCommands, SetLayersByPositionAndPassOverBadOnes) {
    SoundWorld sound;
    const auto play = [&](float value) {
        Play<CommandSoundBgmPlay>([&](auto& it) {
            it.CueName = "A";
            it.OmitAisacFadeOnStart = true;
            // Only the second entry counts. The places -1 and 2 lie outside the two layers, and
            // the entry for layer 1 is switched off, so that layer stays at -1.
            it.LayerParameters = {{-1, true, 1}, {0, true, value, 1}, {1, false, 1}, {2, true, 1}};
        }).Result();
        sound.Run(0.5);
    };
    play(0.5f);
    EXPECT_EQ(Layers(), glm::vec2(0.5f, -1)) << "a new piece's layers jump";
    play(1);
    // The fade from 0.5 to 1 takes one second and half of it has run: 0.5 + 0.5 * 0.5 = 0.75.
    EXPECT_NEAR(Layers().x, 0.75f, 0.03f) << "those of one that plays fade";
    // Names the second layer only. The first one's fade has half a second left and goes on to 1
    // meanwhile.
    Play<CommandSoundBgmChangeLayer>([](auto& it) { it.LayerParameters = {{1, true, 0.25f}}; }).Result();
    sound.Run(0.6);
    EXPECT_EQ(Layers(), glm::vec2(1, 0.25f));
}

TEST(MusicCommands, PlayNothingWhileTheSoundLoadsAndFindTheirLayersAfterwards) {
    SoundWorld sound(false);
    CommandSoundBgmPlay command;
    command.CueName = "A";
    command.LayerParameters = {{0, true, 0.5f}};
    command.PlaySound();
    sound.Load();
    EXPECT_EQ(sound.Heard(), 0);
    // The same command once more: its attempt before loading must not keep it from finding its
    // layers now.
    command.PlaySound();
    sound.Run(0.1);
    EXPECT_EQ(Layers(), glm::vec2(0.5f, 0));
}

TEST(MusicCommands, FadeInUnlessThatIsOmitted) {
    float loudness[2];
    for (const bool omits : {false, true}) {
        // A new world for each round, so that the first piece cannot be heard in the second
        // measurement.
        SoundWorld sound;
        Play<CommandSoundBgmPlay>([&](auto& it) {
            it.CueName = "B";
            it.FadeParameter = {.FadeTime = 3, .OmitFadeIn = omits};
        }).Result();
        loudness[omits] = sound.Loudness();
    }
    EXPECT_GT(loudness[true], 5 * loudness[false]);
}

TEST(EffectCommand, PlacesItsCueAsItsModeSays) {
    using enum BaseCommandSoundPlay::SoundPlayType;
    // Each check gets the place of the player that was found. The given position and the door lie
    // on opposite sides, at 5 and -5, so a mode that took the wrong one would be noticed.
    const std::pair<BaseCommandSoundPlay::SoundPlayType, bool (*)(glm::vec3)> cases[] = {
        {Stereo, [](glm::vec3 at) { return glm::length(at) < 1.5f; }},
        {Position, [](glm::vec3 at) { return at == glm::vec3(5, 0, 0); }},
        {Entity, [](glm::vec3 at) { return at == glm::vec3(-5, 0, 0); }},
        {GayaPosition, [](glm::vec3 at) { return at.z < 0; }},
        {UpPosition, [](glm::vec3 at) { return at.y > 0 && at.z > 0; }},
        {FootStepsPosition, [](glm::vec3 at) { return at.y < 0; }}};
    SoundWorld sound;
    sound.manager->SetLanguage(FNSound::EnumLanguage::_en);
    const auto door = Host::SceneObject::Create("Door")->Place();
    door->SetPosition({-5, 0, 0});
    for (const auto& [mode, isThere] : cases) {
        Play<CommandSoundEffectPlay>([&](auto& it) {
            it.CueName = "Call_ja";
            it.ChangeLanguageFromSuffix = true;
            it.PlayMode = mode;
            it.Position = {5, 0, 0};
            it.TargetEntity = TargetOf(door);
            it.SeVibrateParameter.VibrateGain = 0.5f;
        }).Result();
        // The command asked for "Call_ja", but the language is English, so the suffix is exchanged
        // and the cue plays as "Call_en".
        const auto player = SoundManager::SE()->GetPlayingFnSound3D("Call_en", -1, true);
        ASSERT_TRUE(player);
        EXPECT_TRUE(isThere(player->Place()->Position())) << Host::EnumText(mode);
        EXPECT_EQ(player->IsVirtual2D(), mode == Stereo) << Host::EnumText(mode);
        sound.Run(0.7);
    }
    EXPECT_EQ(sound.manager->VibrateGain(), 0.5f);
}

TEST(SoundCommands, DoNothingWithoutSoundAndThenWaitForAnEvent) {
    EngineRig engine(WithSound({{"se_test.json", R"({"groups": [{"name": "Effects", "cues": [
        {"name": "Bell", "lengthMs": 600, "tags": [{"atMs": 300, "tag": "Half"}]}]}]})"}}));
    engine.Start();
    // Drops the messages of the start, so that the count below covers only the four calls made
    // without sound.
    engine.log.clear();
    const auto kicker = Host::SceneObject::Create("Bell")->Add<TimelineSeKicker>();
    const auto waitFor = [](const char* type) {
        return Play<CommandWaitADXEvent>([=](auto& it) { it.EventType = type; });
    };
    kicker->SePlay("Bell");
    Play<CommandSoundEffectPlay>().Result();
    Play<CommandSoundBgmChangeLayer>().Result();
    // Without sound no event could ever come, so the wait is over at once instead of holding up
    // its sequence.
    EXPECT_TRUE(waitFor("Half").IsDone());
    EXPECT_EQ(engine.log.size(), 1);

    StartSound(engine);
    // "Half" is the one tag that the project of WithSound declares.
    EXPECT_THROW(waitFor("Whole").Result(), Host::MissingKeyException);
    const auto waiting = waitFor("Half");
    kicker->SePlay("Bell");
    // Ten frames of 0.02 seconds make 0.2, which is before the tag at 300 ms.
    engine.world.Run(10, 0.02);
    EXPECT_FALSE(waiting.IsDone());
    engine.Finish(waiting);
}

TEST(VibrateCommand, ActsAfterItsDelayUnlessItsSequenceWasCancelled) {
    EngineRig engine({.device = "oculus"});
    engine.Start();
    const auto vibrate = [&](bool begins, Host::CancellationToken token = {}) {
        const auto author = [&](CommandVibrate& it) {
            it.TargetFlagBegin = begins;
            it.TargetDelaySecond = 0.5f;
            // Long enough that the vibration cannot run out by itself during the test.
            it.TargetVibrationSecond = 100;
            it.TargetVibrationPower = 0.75f;
        };
        // The command is done at once. Its delay runs on without holding up the sequence.
        EXPECT_TRUE(Play<CommandVibrate>(author, token).IsDone());
    };
    const auto powerAfter = [&](int frames) {
        engine.world.Run(frames, 0.125);
        return engine.headset->VibrationNow(Host::Hand::Left).amplitude;
    };
    vibrate(true);
    // Three frames are 0.375 seconds, short of the delay of 0.5; three more make 0.75 and pass it.
    EXPECT_EQ(powerAfter(3), 0);
    EXPECT_EQ(powerAfter(3), 0.75f);
    const Host::CancellationSource sequence;
    vibrate(false, sequence.Token());
    // Cancelled during the delay, so this command never switches the vibration off, and the power
    // is unchanged 0.75 seconds later.
    sequence.Cancel();
    EXPECT_EQ(powerAfter(6), 0.75f);
    vibrate(false);
    EXPECT_EQ(powerAfter(6), 0);
}

}  // namespace
}  // namespace Fennic::Velin
