// The addons of entities and backgrounds that play something over time.
#include "engine/entities/LookRig.h"
#include "engine/entities/addons/EntityAddonActions.h"
#include "engine/entities/addons/EntityAddonSequence.h"
#include "engine/entities/addons/EntityAddonTimeline.h"
#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "engine/scenes/BackgroundAddonChangeColor.h"
#include "engine/scenes/BackgroundAddonTimeline.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/picture/particles/Particles.h"
#include "platform/media/VideoSceneManager.h"

namespace Fennic::Velin {
namespace {

/// A shown prop with these further components.
LookRig::Asset Prop(const std::string& components, const std::string& children = "") {
    // The list already has a comma after the entity, so `components` must hold at least one
    // component and must not begin with a comma. `children` may be empty.
    return {"Prop", "SceneObject",
            R"({"$id": "it", "$components": [{"$type": "EntityProp", "m_spawnOnStart": true}, )" + components +
                R"(], "$children": [)" + children + "]}"};
}

// ---- Clips ----

/// Its clip 0 holds the lid at 0. Clip 1 lifts it from 4 to 6 within two seconds.
struct Chest : LookRig {
    // `fields` follows `_transitionTime` directly, so when it is not empty it must begin with its
    // own comma.
    explicit Chest(const std::string& fields = "")
        : LookRig({{"Shut", "MotionClip", R"({"tracks": [{"of": "Lid", "move": [[0, [0, 0, 0]], [1, [0, 0, 0]]]}]})"},
                   {"Lift", "MotionClip", R"({"tracks": [{"of": "Lid", "move": [[0, [0, 4, 0]], [2, [0, 6, 0]]]}]})"},
                   Prop(R"({"$type": "StateAnimator"}, {"$type": "EntityPropAnimationAddon", "_animator": "#it",
                            "_animationClips": ["Shut", "Lift"], "_transitionTime": 1)" +
                            fields + "}",
                        R"({"$name": "Lid"})")}) {
        // Members are initialised before this body runs, so the prop already exists when these
        // frames pass.
        Run();
    }

    // The height tells the clips apart: 0 belongs to "Shut", 4 to 6 to "Lift", and values between
    // 0 and 4 appear only while the two are blended.
    float Lid() const { return clips->Place()->Child("Lid")->LocalPosition().y; }

    const Host::Ref<EntityPropAnimationAddon> clips = Make<EntityPropAnimationAddon>("Prop");
};

// Each row starts from a fresh chest and asks for clip 1. Without IsNoWait2Frame the lid stays at
// 0 for two frames and moves on the third. The fifth row fits frames of an eighth of a second:
// after four, the blend of one second has weight 0.5 and the lift is 0.375 seconds in, at 4.375,
// which makes 2.1875. After nine frames the blend is over and the lift is one second in, at 5.
TEST(PropAnimation, SwitchesClipsAsAsked) {
    struct Case {
        std::string fields;
        bool isInstant;
        bool isSkipped;
        int frames;
        float lid;
    };
    const std::string noWait = R"(, "IsNoWait2Frame": true)";
    const Case cases[] = {{"", true, false, 2, 0},
                          {"", true, false, 3, 4},
                          {noWait, true, false, 1, 4},
                          {"", false, true, 3, 6},
                          {noWait, false, false, 4, 2.1875f},
                          {noWait, false, false, 9, 5},
                          {R"(, "_isUseDefaultIndex": true, "_defaultIndex": 1)", true, false, 0, 4}};
    for (int row = 0; const Case& each : cases) {
        Chest chest(each.fields);
        EXPECT_EQ(chest.clips->CurrentIndex(), 0);
        chest.clips->BlendNextMotion(1, each.isInstant, each.isSkipped);
        // The index changes within the call, even where the lid follows some frames later.
        EXPECT_EQ(chest.clips->CurrentIndex(), 1);
        chest.Run(each.frames);
        EXPECT_NEAR(chest.Lid(), each.lid, 0.001f) << row++;
    }
}

TEST(PropAnimation, IsWaitedForUntilTheClipsEndWhileATokenEndsOnlyTheWait) {
    Chest chest(R"(, "IsNoWait2Frame": true)");
    const auto lifting = chest.clips->PlayMotionAsync(1, false, 0.5f);
    // The half second given is 4 frames and the clip's two seconds are 16. One frame short of that
    // sum, the wait must still be open.
    chest.Run(4 + 15);
    EXPECT_FALSE(lifting.IsDone());
    chest.Run();
    EXPECT_TRUE(lifting.IsDone());

    const Host::CancellationSource impatience;
    const auto shutting = chest.clips->PlayMotionAsync(0, false, -1, impatience.Token());
    chest.Run(2);
    // Cancelling ends the wait and not the motion: six more frames still bring the lid down to 0,
    // while the result throws.
    impatience.Cancel();
    chest.Run(6);
    EXPECT_EQ(chest.Lid(), 0);
    EXPECT_THROW(shutting.Result(), Host::CancelledException);
}

TEST(PropAnimation, RefusesUnknownClipsAndEndsWithItsProp) {
    Chest chest;
    // Only 0 and 1 are valid here. BlendNextMotion throws from the call itself, PlayMotionAsync
    // through its result, and neither changes the current index.
    EXPECT_THROW(chest.clips->BlendNextMotion(2, true, false), Host::ArgumentOutOfRangeException);
    EXPECT_THROW(chest.clips->PlayMotionAsync(-1, true, 0).Result(), Host::ArgumentOutOfRangeException);
    EXPECT_EQ(chest.clips->CurrentIndex(), 0);

    const auto lifting = chest.clips->PlayMotionAsync(1, false, -1);
    chest.Run(5);
    // The open wait now meets a newer blend and then the end of the prop. It must finish as
    // cancelled, and the frames that follow must log nothing.
    chest.clips->BlendNextMotion(0, false, false);
    Host::DestroyNow(chest.clips->Self());
    chest.Run(3);
    EXPECT_THROW(lifting.Result(), Host::CancelledException);
    EXPECT_TRUE(chest.log.empty());
}

// ---- Timelines ----

/// An entity "Prop" and a background "Harbour", whose timeline 1 lies outside their own object and lasts two seconds.
struct Theatre : LookRig {
    // The player sits on the root, above both owners, so switching an owner off does not switch
    // the player off with it. A stop has to come from the addon. Slot 0 is null in both lists of
    // playables, which makes 1 the only index that can be played.
    Theatre()
        : LookRig({{"Dance", "Timeline", R"({"length": 2})"},
                   {"Theatre", "SceneObject", R"({"$id": "dance", "$components": [
                        {"$type": "TimelinePlayer", "m_timeline": "Dance"}, {"$type": "VideoClipGetter"}], "$children": [
                        {"$components": [{"$type": "EntityProp", "m_spawnOnStart": true},
                                         {"$type": "EntityAddonTimeline", "m_playables": [null, "#dance"], "m_videos": [null]}]},
                        {"$components": [{"$type": "ObjBackground"},
                                         {"$type": "BackgroundAddonTimeline", "m_playables": [null, "#dance"],
                                          "m_videos": ["#dance"]}]}]})"}}) {
        Run(3);
    }

    // The two addons below are looked up through `dance`, so it must stay declared before them.
    const Host::Ref<Host::TimelinePlayer> dance = Make<Host::TimelinePlayer>("Theatre");
    const Host::Ref<EntityAddonTimeline> ofEntity = dance->Self()->GetBelow<EntityAddonTimeline>();
    const Host::Ref<BackgroundAddonTimeline> ofBackground = dance->Self()->GetBelow<BackgroundAddonTimeline>();
};

TEST(TimelineAddons, StopWhenTheirOwnerGoesOffOrAnEntityIsReset) {
    // The flag says whether the timeline is still playing afterwards. Only the reset of a
    // background leaves it running; the reset of an entity stops it.
    const std::pair<void (*)(Theatre&), bool> cases[] = {
        {[](Theatre& it) { it.ofEntity->Entity()->DisableToSleep(); }, false},
        {[](Theatre& it) { it.ofEntity->Entity()->ResetToInitial(); }, false},
        {[](Theatre& it) { it.ofEntity->Entity()->Dispose(); }, false},
        {[](Theatre& it) { it.ofBackground->Background()->DisableToSleep(); }, false},
        {[](Theatre& it) { it.ofBackground->Background()->ResetToInitial(); }, true}};
    for (int row = 0; const auto& [happen, goesOn] : cases) {
        Theatre theatre;
        // The background's addon starts the timeline in every row, so the entity rows also show
        // that an addon stops a playable which it did not start itself.
        theatre.ofBackground->StartPlayable(1);
        happen(theatre);
        theatre.Run(2);
        EXPECT_EQ(theatre.dance->IsPlaying(), goesOn) << row++;
    }
}

TEST(TimelineAddons, AddressTimelinesByIndex) {
    Theatre theatre;
    BackgroundAddonTimeline& background = *theatre.ofBackground;
    std::string news;
    // One addon is watched for plays and the other for pauses. Both list the same player, so the
    // entity's addon must report a pause that was asked of the background's.
    const auto plays =
        background.PlayablePlayedAsObservable().Subscribe([&](int i) { news += fmt::format("play{} ", i); });
    const auto pauses =
        theatre.ofEntity->PlayablePausedAsObservable().Subscribe([&](int i) { news += fmt::format("pause{} ", i); });
    background.StartPlayable(1);
    const auto end = background.WaitUntilTimelineEndAsync(1);
    background.PausePlayable(1);
    // Twenty frames of an eighth of a second are 2.5 seconds, longer than the whole timeline, so
    // only the pause can keep the wait open. The 18 frames after the resume make 2.25 seconds,
    // enough to reach the end.
    theatre.Run(20);
    EXPECT_FALSE(end.IsDone());
    background.ResumePlayable(1);
    theatre.Run(18);
    EXPECT_TRUE(end.IsDone());
    // Resuming is reported as another play, and reaching the end is not reported as a pause.
    EXPECT_EQ(news, "play1 pause1 play1 ");

    EXPECT_EQ(theatre.ofEntity->GetPlayable(1), theatre.dance);
    // The two addons differ on bad indices: the entity's gives nothing on either side of its list,
    // while the background's gives nothing past the end but throws below zero. Starting the null
    // slot 0 throws like an unknown index.
    EXPECT_FALSE(theatre.ofEntity->GetPlayable(-1) || theatre.ofEntity->GetPlayable(2) || background.GetPlayable(2));
    EXPECT_THROW(background.GetPlayable(-1), Host::ArgumentOutOfRangeException);
    EXPECT_THROW(background.StartPlayable(0), Host::ArgumentOutOfRangeException);
}

TEST(TimelineAddons, WaitForTheirFilmsUntilTheyEnd) {
    Theatre theatre;
    // The entity's list of videos holds only null, so there is nothing to wait for and the task is
    // done at once. The background's list names a getter, and its wait stays open until the addon
    // is destroyed, which cancels it.
    EXPECT_TRUE(theatre.ofEntity->WaitUntilTimelineReadyAsync().IsDone());
    const auto ready = theatre.ofBackground->WaitUntilTimelineReadyAsync();
    theatre.Run(3);
    EXPECT_FALSE(ready.IsDone());
    Host::DestroyNow(theatre.ofBackground);
    theatre.Run();
    EXPECT_THROW(ready.Result(), Host::CancelledException);
}

// ---- Sequences, actions and colours ----

TEST(SequenceAddon, ReportsTheEndOfASequenceThatWasWaitedFor) {
    LookRig rig({Prop(R"({"$type": "SequenceComponentEmbed", "m_processParallelly": true},
                         {"$type": "EntityAddonSequence", "m_sequences": [null, "#it"]})")});
    const auto sequences = rig.Make<EntityAddonSequence>("Prop");
    // Subscribed before the sequence is played, so that the end cannot be missed. The report must
    // carry the index 1 and the same result that PlayAsync returns.
    const auto end = sequences->OnEndAsObservable().FirstAsync();
    const int result = rig.Finish(sequences->PlayAsync(1));
    EXPECT_GE(result, 0);
    EXPECT_EQ(end.Result(), (EntityAddonSequence::End{1, result}));
    EXPECT_THROW(sequences->Play(2), Host::ArgumentOutOfRangeException);
}

TEST(ParticleActions, PlayPauseAndClearAllParticlesBelow) {
    LookRig rig({Prop(R"({"$type": "EntityAddonActions"}, {"$type": "EntityAddonActionPartle"})",
                      R"({"$components": [{"$type": "Particles", "m_playsOnEnable": false, "m_rate": 8}]})")});
    const auto actions = rig.Make<EntityAddonActions>("Prop");
    const auto sparks = actions->Self()->GetBelow<Host::Particles>();
    // Each pair is an action and the number of particles alive two frames after it. At 8 a second,
    // two frames of an eighth of a second add 2. Action 0 plays, 2 holds the count at 4, and 1
    // clears it. Action 3 changes nothing: the count stays at 0 before the start and goes on
    // growing from 2 to 4 after it.
    const std::pair<int, int> steps[] = {{3, 0}, {0, 2}, {3, 4}, {2, 4}, {0, 6}, {1, 0}};
    for (const auto& [action, alive] : steps) {
        actions->PlayCustomAction(action);
        rig.Run(2);
        EXPECT_EQ(sparks->AliveCount(), alive) << action;
    }
}

TEST(BackgroundColor, ChangesCopiesUntilTheResetOrItsOwnEnd) {
    LookRig rig({{"Harbour", "SceneObject",
                  R"({"$components": [{"$type": "ObjBackground"},
                                      {"$type": "BackgroundAddonChangeColor", "m_targetRenderers": ["#a", null, "#b"]}],
                      "$children": [)" +
                      LookRig::Box("a", R"("Red")") + "," + LookRig::Box("b", R"(null, "Red")") + "]}"}});
    const auto colors = rig.Make<BackgroundAddonChangeColor>("Harbour");
    const auto visuals = colors->Self()->GetAllBelow<Host::Visual>();
    // Both boxes use "Red", and they share one copy of it, so a single change shows on both. The
    // null material of the second box stays null, and the null renderer in the addon's list is
    // passed over.
    const auto copy = visuals[0]->SharedMaterial();
    EXPECT_EQ(visuals[1]->SharedMaterials(), (Materials{nullptr, copy}));

    colors->ChangeColor({0, 1, 0}, 0);
    EXPECT_EQ(copy->MainColor(), Host::Color(0, 1, 0));
    // The asset itself must keep its colour, or every other user of "Red" would change too.
    EXPECT_EQ(rig.Get<Host::Material>("Red")->MainColor(), Host::Color(1, 0, 0));
    colors->Background()->ResetToInitial();
    EXPECT_EQ(copy->MainColor(), Host::Color(1, 0, 0));

    colors->ChangeColor({0, 1, 0}, 2);
    rig.Run(1);
    // The reset comes in the middle of a change of two seconds. It must end that change as well as
    // restore the colour, or the next frame would tint the copy again.
    colors->Background()->ResetToInitial();
    rig.Run(1);
    EXPECT_EQ(copy->MainColor(), Host::Color(1, 0, 0));

    colors->ChangeColor({0, 1, 0}, 2);
    rig.Run(4);
    Host::DestroyNow(colors);
    rig.Run(4);
    // Four frames are half a second, a quarter of the change, and (1 - cos 45°) / 2 is 0.146 on a
    // sine ease. The four frames after the addon's end must add nothing; a change still running
    // would have reached 0.5.
    EXPECT_NEAR(copy->MainColor().g, 0.146f, 0.001f);
}

}  // namespace
}  // namespace Fennic::Velin
