/*
 * Plays the commands that change the picture, such as fades, fog, camera layers, overlay and
 * vignette, and reads the resulting shader values, masks and effect intensities. Most tests step a
 * few frames into an effect, disturb it with a skip, a cancellation, a second effect or the end of
 * the game, and then check where it settles. The screen fade and the display mode share one blink
 * colour, whose alpha serves as the measure of darkness. PostProcessRig adds the volumes that the
 * overlay and the vignette write to, and its tests play those commands directly with a processor
 * of their own.
 */
#include "engine/characters/CharacterRig.h"
#include "engine/commands/CommandRig.h"
#include "engine/commands/screen/FogCommands.h"
#include "engine/commands/screen/PostProcessCommands.h"
#include "engine/commands/sound/SoundController.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "engine/rendering/VignetteContainer.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/state/StorylineController.h"
#include "engine/text/windows/TextMessageController.h"
#include "host/picture/Atmosphere.h"
#include "host/picture/Camera.h"
#include "host/picture/ScreenVolume.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

void Skip() {
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
}

TEST(CommandAreaFade, EndsOpenOrClosedAroundItsEntityOrThatOnesLastPlace) {
    const auto fade = [](std::string_view fields) {
        return Command("CommandAreaFade", fmt::format(R"("TargetEntity": {{"Type": "Processor", "PrimaryIndex": 0}},
                                                         "MinDistance": 2, "MaxDistance": 10, "IsWait": true, {})",
                                                      fields));
    };
    // Multiplies the radius by the enabled flag, so 0 means the effect is off. A closed fade
    // cannot be mistaken for that, as its radius stays at MinDistance, 2.
    const auto radius = [] {
        const Host::ShaderValues& globals = Host::ShaderGlobals();
        return globals.GetFloat(ShaderGlobalProperty::TRANSITION_ENABLED) * globals.GetVector("_Transition_Param").x;
    };
    CommandRig rig;
    const auto prop = rig.Prop();
    // With no duration the closing fade is at its end at once, and the radius stays at 2 after the
    // command is done.
    rig.Finish(rig.Play({fade(R"("Duration": 0)")}, {prop}));
    EXPECT_EQ(radius(), 2);
    rig.Finish(rig.Play({fade(R"("IsFadeIn": true)")}, {prop}));
    EXPECT_EQ(radius(), 0) << "switched off";

    const auto closing = rig.Play({fade(R"("Duration": 1)")}, {prop});
    // Moved after the fade has begun, so the centre found at the end shows whether the fade
    // follows its entity.
    prop->Place()->SetPosition({3, 0, 0});
    rig.Frames(16);
    // Closing runs from 10 down to 2, so 8 is a quarter of the way.
    EXPECT_NEAR(radius(), 8, 0.3);
    // The entity goes in the middle of the fade. The fade still has to close fully, around x = 3,
    // the last place it knew.
    Host::DestroyNow(prop);
    rig.Finish(closing);
    EXPECT_EQ(radius(), 2);
    EXPECT_EQ(Host::ShaderGlobals().GetVector("_Transition_Center").x, 3);
    VelinManager::Events()->EndGameLifetime();
    EXPECT_EQ(radius(), 0) << "The next game is not closed.";

    // The bare command names no entity, which is an error and not a fade around some default
    // place.
    EXPECT_TRUE(rig.FailureOf(rig.Play({Command("CommandAreaFade")})).contains("is not existed"));
}

TEST(CommandScreenFog, ClosesAfterThePeopleHaveGoneAndOpensBeforeTheyReturn) {
    for (const bool isSkipped : {false, true}) {
        SCOPED_TRACE(isSkipped ? "a skip begins between the two steps" : "played");
        CharacterRig rig;
        const auto person = rig.Load(1).entity;
        const Host::Atmosphere& air = Host::Atmosphere::Current();
        const auto processor = std::make_shared<SequenceProcessor>();
        CommandScreenFog fog;
        fog.IsDither = fog.IsWaitDither = true;
        fog.Duration = 1;
        fog.TargetDistance = 8;
        const auto play = [&](bool isStart) {
            // The previous call may have left the game in a hard skip, and then there would be no
            // step between to look at.
            VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::Normal);
            fog.IsFogStart = isStart;
            const Host::Task<> playing = fog.PlayAsync(*processor, {});
            rig.Step(4);
            // Four frames in, the command is in its first step. At a start the people are hidden
            // and the fog is not yet active; at an end the fog is still active and the people have
            // not been asked back. So nobody is shown while the fog changes.
            EXPECT_EQ(VelinManager::Scenes()->IsFogActiveInSequence(), !isStart);
            EXPECT_FALSE(person->IsShowRequested());
            // Skipping here cuts into the first step, and the second must still be carried out:
            // the checks below are the same for both runs.
            if (isSkipped) {
                Skip();
            }
            rig.Finish(playing);
            EXPECT_EQ(air.isFogOn, isStart);
            EXPECT_EQ(person->IsShowRequested(), !isStart);
            EXPECT_EQ(VelinManager::Sound()->IsMemoryMode(), isStart);
        };
        play(true);
        EXPECT_EQ(air.fogEnd, 8);
        play(false);
        // The fog is already open and the people are back, so this has nothing to undo and simply
        // has to finish.
        rig.Finish(fog.PlayAsync(*processor, {}));  // an end without a start
    }
}

TEST(CameraCommands, TheDisplayModeChangesOnceWhetherPlayedSkippedOrCancelled) {
    CommandRig rig;
    const auto layers = [] { return Host::SceneObject::FindFirst<Host::Camera>()->Mask(); };
    // The full mask before any command, which the end command has to restore.
    const std::uint32_t all = layers();
    for (const std::string_view upset : {"played", "skipped", "cancelled"}) {
        SCOPED_TRACE(upset);
        // The order matters: the first command reduces the layers and the second starts from that
        // reduced state.
        for (const auto& [command, isReduced] :
             {std::pair(Command("CommandObjectDisplayMode", R"("DisplayMode": 6)"), true),
              {Command("CommandObjectDisplayModeEnd", R"("IsFadeOption": true)"), false}}) {
            VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::Normal);
            const Host::CancellationSource stop;
            const auto playing = rig.Play({command}, {}, stop.Token());
            rig.Frames(2);
            // After two frames the mask must still be the old one: full for the first command,
            // reduced for the second. A change now would be seen, as the screen is not yet dark.
            EXPECT_EQ(layers() != all, !isReduced) << "not before the screen is dark";
            if (upset == "skipped") {
                Skip();
            } else if (upset == "cancelled") {
                stop.Cancel();
            }
            // Cancelling may make the task fail, which Finish would not accept. The failure text
            // is dropped because the mask and the darkness are what count, and they must be the
            // same in all three cases.
            rig.FailureOf(playing);
            rig.Frames(2);
            EXPECT_EQ(layers() != all, isReduced);
            EXPECT_EQ(rig.Darkness(), 0);
        }
    }
}

TEST(ScreenCommands, AFadeThatTheReturnToTheTitleCutsOffNeitherGoesOnNorDarkensTheTitle) {
    for (const std::string& command :
         {Command("CommandScreenFade", R"("m_serializeVersion": 1)"),
          Command("CommandObjectDisplayMode", R"("DisplayMode": 6, "FadeColor": {"Preset": "White"})")}) {
        SCOPED_TRACE(command);
        // The step after the fade is the probe: if the cut-off sequence went on, "a" would appear
        // in the trace.
        const std::string commands = fmt::format(R"("m_commandList": [{}, {}])", command, Steps("a"));
        CommandRig rig({.sequences = {{1, commands}}, .nodes = R"({"SequenceIndex": 1})"});
        SceneRig::StartNode(1);
        EXPECT_TRUE(rig.WaitFor([] { return VelinManager::Sequence()->IsNormalPlaying(); }));
        // Lets the fade get under way before the title is forced, so that it is cut off and not
        // merely prevented.
        rig.Frames(2);
        VelinManager::Instance()->ForceTitle();
        EXPECT_TRUE(rig.WaitFor([] { return !VelinManager::Sequence()->IsNormalPlaying(); }));
        EXPECT_EQ(TakeTrace(), "");
        EXPECT_EQ(VelinManager::Screen()->FadeColorSequenceBlink().a, 0);
    }
}

TEST(ScreenCommands, WhatASceneBeginsInItsLastFramesLeavesNothingBehind) {
    // Each command of the lamp leaves something that could outlive the scene: blocked text input,
    // a changed auto-save option, a lock on saving, or a darkened screen.
    const std::string room = Descriptor("SceneDescriptorBackground") +
                             R"(, {"$name": "Lamp", "$components": [
                                 {"$type": "SequenceComponentEmbed", "m_commands": [
                                     {"$type": "CommandTextForceForward"},
                                     {"$type": "CommandInterfaceAutoSaveAfterSequence", "IsOverride": true},
                                     {"$type": "CommandLimitAutoSave", "IsLimitAutoSave": true},
                                     {"$type": "CommandScreenFade", "m_serializeVersion": 1}]}]})";
    // The four ways out of the room. The first two end the game, the others stay within it, and
    // that decides whether the lock on saving may remain.
    const struct {
        std::string name;
        std::function<void()> leave;
        bool isSameGame = false;  // a lock on saving belongs to the whole game
    } ways[] = {
        {"to the title", [] { VelinManager::Instance()->ForceTitle(); }},
        {"into another game",
         [] {
             VelinManager::Instance()->StartVelinGame({.Type = ParamStartGame::GameLoadType::LoadSequence, .Index = 2});
         }},
        {"to the next node", [] { VelinManager::Storyline()->EndCurrentStoryline(0); }, true},
        {"into another storyline", [] { VelinManager::Storyline()->StartStoryline(2); }, true},
    };
    for (const auto& [name, leave, isSameGame] : ways) {
        SCOPED_TRACE(name);
        CommandRig rig({.scenes = {{"Room", room}, {"Yard", Descriptor("SceneDescriptorBackground")}},
                        .nodes = R"({"SequenceIndex": 1, "StoryProcessMode": "SceneBased", "TargetScene": "Room",
                                     "NextTarget": [2]},
                                    {"SequenceIndex": 2, "StoryProcessMode": "SceneBased", "TargetScene": "Yard"})"});
        SceneRig::StartNode(1);
        EXPECT_TRUE(rig.WaitFor([] { return Find("Lamp") && !VelinManager::Busy()->IsAnyBusy(); }));
        leave();
        // The condition has a side effect on purpose: each time it is polled while the lamp
        // exists, the commands are started again. They therefore also begin in the last frames of
        // the scene, after the way out has been taken.
        EXPECT_TRUE(rig.WaitFor([] {
            if (const auto lamp = Find("Lamp")) {
                lamp->Get<BaseSequenceComponent>()->PlayAsync().Forget();
            }
            return !Find("Lamp") && !VelinManager::Busy()->IsAnyBusy();
        }));
        EXPECT_FALSE(VelinManager::TextMessage()->IsProhibitPlayerInput());
        EXPECT_TRUE(VelinManager::Sequence()->IsAutoSaveAfterSequence());
        // The lock is checked just where the game has ended; within the same game it may rightly
        // remain.
        EXPECT_TRUE(isSameGame || !VelinManager::States()->IsAutoSaveDisabled());
        EXPECT_EQ(VelinManager::Screen()->FadeColorSequenceBlink().a, 0);
    }
}

TEST(ScreenCommands, TwoBlinksThatOverlapEndClear) {
    CommandRig rig;
    const auto darkness = [] { return VelinManager::Screen()->FadeColorSequenceBlink().a; };
    const auto blink = [&] { return rig.Play({Command("CommandObjectDisplayMode", R"("DisplayMode": 6)")}); };
    const auto first = blink();
    rig.Frames(2);
    EXPECT_GT(darkness(), 0);
    // Starts while the screen is partly dark from the first blink. If it took that darkness as the
    // colour to return to, the screen would not become clear again.
    const auto second = blink();
    rig.Finish(first);
    rig.Finish(second);
    rig.Frames(2);
    EXPECT_EQ(darkness(), 0);
}

TEST(ScreenCommands, ABlinkDuringAFadeEndsWhereThatOneLeads) {
    CommandRig rig;
    // The fade is not waited for, so the blink begins while it is running and has to hand back to
    // its end colour, not to the one it met. The second turn starts from the black of the first,
    // so reaching 0 takes a real fade.
    for (const auto& [color, darkness] : {std::pair("Black", 1), {"Transparent", 0}}) {
        const auto fade = fmt::format(
            R"("m_serializeVersion": 1, "IsFadeWaitUntilEnd": false, "FadeEndColor": {{"Preset": "{}"}})", color);
        rig.Finish(rig.Play({Command("CommandScreenFade", fade), Command("CommandObjectDisplayMode")}));
        EXPECT_EQ(VelinManager::Screen()->FadeColorSequenceBlink().a, darkness);
    }
}

TEST(PostProcessCommands, AHubWithoutTheEffectsPlaysOn) {
    CommandRig rig;
    // This rig's hub names no overlay volume and no vignette container. An empty failure text
    // means that both commands finished without an error.
    EXPECT_EQ(rig.FailureOf(rig.Play({Command("CommandVelinPostProcessOverlay", R"("Intensity": 1, "IsWait": true)"),
                                      Command("CommandVelinVignette", R"("TargetFlagBegin": true)")})),
              "");
}

/// The vignette mode `Locomotion` is held throughout, and switches the in-game volume off when it wins.
struct PostProcessRig : WalkingRig {
    // The hub finds the overlay volume and the vignette container on the same object by its id,
    // while the in-game vignette has a volume on a child. That keeps the overlay apart when the
    // child's volume is switched off. The mode data comes from the catalogue as modes.json and
    // allows the in-game vignette.
    PostProcessRig()
        : WalkingRig(
              {.hub = R"("m_vignetteContainer": "#vignettes", "m_OverlayVolume": "#vignettes")",
               .rig = {.objects = R"(, {"$id": "vignettes", "$components": [
                                  {"$type": "ScreenVolume", "m_effects": [{"$type": "Overlay"}]},
                                  {"$type": "VignetteContainer", "m_inGameVignetteVolume": "#edge",
                                   "m_vignetteParameterData": "Modes"}],
                                  "$children": [{"$id": "edge", "$components": [
                                      {"$type": "ScreenVolume", "m_effects": [{"$type": "Vignette"}]}]}]})",
                       .catalogue = R"(, {"address": "Modes", "file": "modes.json", "type": "VignetteParameterData"})",
                       .files = {{"modes.json", R"({"m_inGameVignetteParam": {"m_useInGameVignette": true}})"}}}}) {
        VelinManager::VignetteContainer()->ReserveVignetteMode(VignetteMode::Locomotion, floor);
    }

    // Passed by reference to the commands. As a member it lives through the whole test, and so
    // through fades that nobody waits for.
    const std::shared_ptr<SequenceProcessor> processor = std::make_shared<SequenceProcessor>();
};

TEST(PostProcessCommands, TheOverlayEndsExactlyOnItsTargetWaitedForOrNot) {
    PostProcessRig rig;
    // Refers to the live value, so each later check reads the current intensity.
    const float& intensity = VelinManager::Instance()->VelinOverlayEffect()->intensity.value;
    // The first turn rises from 0 to 0.7, the second falls from there to 0.2, so both directions
    // are covered.
    for (const auto& [isWait, target] : {std::pair(true, 0.7f), {false, 0.2f}}) {
        CommandVelinPostProcessOverlay overlay;
        overlay.Intensity = target;
        overlay.Duration = 0.3f;
        overlay.IsWait = isWait;
        // A command that does not wait is done at once although its fade has just begun. The
        // frames below show that the fade goes on all the same.
        EXPECT_EQ(overlay.PlayAsync(*rig.processor, {}).IsDone(), !isWait);
        rig.Frames(10);
        EXPECT_NE(intensity, target);
        rig.Frames(12);
        // Compared without tolerance: the fade must finish by setting the target itself, not a
        // value close to it.
        EXPECT_EQ(intensity, target);
    }
}

TEST(PostProcessCommands, TheLaterOfTwoOverlaysCounts) {
    PostProcessRig rig;
    CommandVelinPostProcessOverlay overlay;
    overlay.Intensity = overlay.Duration = 1;
    overlay.IsWait = true;
    const Host::Task<> older = overlay.PlayAsync(*rig.processor, {});
    rig.Frames(16);
    // The newer fade is much shorter and ends while the older one still has time to run. If the
    // older one kept writing, the intensity would finish at 1 and not at 0.
    overlay.Intensity = 0;
    overlay.Duration = 0.25f;
    rig.Finish(overlay.PlayAsync(*rig.processor, {}));
    // The older command keeps its full length although it no longer has a say, so a sequence
    // waiting for it is not released early.
    EXPECT_FALSE(older.IsDone());
    rig.Finish(older);
    EXPECT_EQ(VelinManager::Instance()->VelinOverlayEffect()->intensity.value, 0);
}

TEST(PostProcessCommands, AVignetteStaysUntilAnySequenceHidesIt) {
    PostProcessRig rig;
    const VignetteContainer& vignettes = *VelinManager::VignetteContainer();
    const auto other = std::make_shared<SequenceProcessor>();
    CommandVelinVignette vignette;
    vignette.TargetIntensity = 0.5f;
    vignette.TargetDuration = 0.25f;
    vignette.TargetFlagBegin = vignette.TargetIsAsynchronously = true;
    const Host::CancellationSource stop;
    const Host::Task<> showing = vignette.PlayAsync(*rig.processor, stop.Token());
    // Cancelled straight after the start: with TargetIsAsynchronously set, the vignette must still
    // open to its target, as it is meant to outlast the sequence that began it.
    stop.Cancel();
    rig.Frames(20);
    EXPECT_TRUE(showing.IsDone());
    EXPECT_NEAR(vignettes.InGameVignette()->intensity.value, 0.5f, 0.04);
    // Locomotion is still held and would switch this volume off, so an enabled volume shows that
    // the command's vignette has won over it.
    EXPECT_TRUE(vignettes.InGameVignetteVolume()->IsActiveAndEnabled());

    vignette.TargetFlagBegin = false;
    // Played with another processor, so hiding does not depend on who showed the vignette. Once it
    // is hidden, Locomotion wins again and the volume goes off.
    rig.Finish(vignette.PlayAsync(*other, {}));
    EXPECT_FALSE(vignettes.InGameVignetteVolume()->IsActiveAndEnabled());
}

TEST(PostProcessCommands, NothingIsLeftOfThemAfterTheGame) {
    PostProcessRig rig;
    const float& overlay = VelinManager::Instance()->VelinOverlayEffect()->intensity.value;
    const float& vignette = VelinManager::VignetteContainer()->InGameVignette()->intensity.value;
    // Twenty frames outlast the fades of 0.2 seconds, so the first turn ends the game with both
    // effects settled. Five frames do not, so the second turn ends it with both still moving.
    for (const bool isStillFading : {false, true}) {
        CommandVelinPostProcessOverlay covering;
        covering.Intensity = 1;
        covering.Duration = 0.2f;
        covering.PlayAsync(*rig.processor, {}).Forget();
        CommandVelinVignette narrowing;
        narrowing.TargetFlagBegin = true;
        narrowing.TargetIntensity = 0.5f;
        narrowing.TargetDuration = 0.2f;
        narrowing.PlayAsync(*rig.processor, {}).Forget();
        rig.Frames(isStillFading ? 5 : 20);
        EXPECT_GT(overlay, 0);
        EXPECT_GT(vignette, 0);

        VelinManager::Events()->EndGameLifetime();
        // Waits longer than the fades last. A fade that survived the end of the game would write
        // its value again in this time and be noticed.
        rig.Frames(20);
        EXPECT_EQ(overlay, 0);
        EXPECT_EQ(vignette, 0);
    }
}

}  // namespace
}  // namespace Fennic::Velin
