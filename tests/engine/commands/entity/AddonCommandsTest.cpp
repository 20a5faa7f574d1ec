/*
 * Builds props from JSON components, plays entity commands on them through a CommandRig and checks
 * the component that each command should have changed. On names a command together with its
 * targets, which are positions in the list of props handed to rig.Play, and its further JSON
 * fields. In the component texts, "#it" stands for the prop itself. The first test covers many
 * addon commands in one table; the later ones take up timing, missing addons, custom events,
 * timelines and pictures in several languages. FailureOf gives the error of a finished task as
 * text, empty if there was none.
 */
#include "engine/commands/CommandRig.h"
#include "engine/commands/entity/CommandProcessorFUW.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/entities/addons/EntityAddonActions.h"
#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "engine/entities/events/EntityAddonEventTrigger.h"
#include "engine/entities/looks/AddonRendererHoloComponent.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/entities/pictures/SpriteContainer.h"
#include "engine/state/StateConfig.h"
#include "host/animation/states/StateAnimator.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/panel/TextVisual.h"
#include "host/picture/materials/Material.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {
namespace {

using Commands = CommandRig::Commands;
using Object = CommandRig::Object;

// The tests rely on these contents: Clip, and with it the timeline Second, lasts one second;
// window text 5 is "Exit"; and the picture Map exists plain and in French but in no other
// language.
SceneRigContent Assets() {
    constexpr auto Disc = R"({"recipe": "disc"})";
    return {.assets = {
                {"Clip", R"({"tracks": [{"of": "", "turn": [[0, [0, 0, 0]], [1, [0, 90, 0]]]}]})", "MotionClip"},
                {"Chart", R"({"parameters": {"int": ["Step"]},
                              "layers": [{"name": "Base", "start": "Idle", "states": {"Idle": "Clip"}}]})",
                 "StateChart"},
                {"Second", R"({"tracks": [{"$type": "MotionTrack", "name": "It",
                                           "clips": [{"start": 0, "content": {"clip": "Clip"}}]}]})",
                 "Timeline"},
                {"Holo", R"({"Materials": ["Blue"]})", "DataMaterialRendererHolo"},
                {"Dusk", Disc, "Texture"},
                {"Velin/WindowImage/Map", Disc, "Sprite"},
                {"Velin/WindowImage/Map_fr", Disc, "Sprite"},
                {"Velin/Textures/Signs", R"({"m_sprites": ["Velin/WindowImage/Map"]})", "SpriteAtlas"},
                {"Velin/Text/Window/English", R"({"Params": [{"m_index": 5, "m_text": "Exit"}]})", "DataWindowText"},
            }};
}

/// A red box with a renderer addon that has these further fields.
std::string Look(std::string_view fields = "", std::string_view kind = "General") {
    // The kind completes the type name, as in EntityAddonRendererChara. A comma is put before the
    // further fields only if there are some, or the JSON would not parse.
    return fmt::format(R"({{"$type": "MeshVisual", "m_mesh": "Box", "m_materials": ["Red"]}},
        {{"$type": "EntityAddonRenderer{}", "_targetRederers": ["#it"]{}{}}})",
                       kind, fields.empty() ? "" : ", ", fields);
}

// The mode is pasted into the JSON as it is, so it must bring its own quotes and may hold more
// than a type. "Dither"}, {"ComponentType": "Holo" closes the first component and opens a second
// one.
std::string LookInMode(std::string_view mode) {
    return Look(fmt::format(R"("m_addtionalComponents": [{{"ComponentType": {}}}])", mode));
}

constexpr auto Timeline =
    R"({"$type": "TimelinePlayer", "m_timeline": "Second", "m_bindings": [{"track": "It", "to": "#it"}]},
                             {"$type": "EntityAddonTimeline", "m_playables": ["#it"]})";
constexpr auto Picture = R"({"$type": "SpriteVisual"}, {"$type": "EntityAddonSprite", "m_spriteRenderers": ["#it"]})";
constexpr auto Mailbox = R"({"$type": "EntityAddonEventTrigger"})";

// Gives the material the prop shows at this moment. A command may swap it, so it is fetched anew
// for each check.
Host::Material& MaterialOf(const Object& prop) {
    return *prop->Get<Host::Visual>()->SharedMaterial();
}

// Needs a prop that has both a renderer addon and a Holo component; neither pointer is checked.
bool IsGlitching(const Object& prop) {
    const auto look = prop->Get<BaseEntityAddonRenderer>();
    return look->GetRendererComponent<AddonRendererHoloComponent>(ObjectRenderMode::Holo)->IsPlayConstantGlitch();
}

// Each command is played four ways at once: with no entity behind its target, on a prop without
// the addon, and on a target that has an identical twin beside it.
TEST(AddonCommands, ChangeTheirTargetAloneAndMindMissingAddons) {
    const struct {
        const char* command;
        const char* fields;
        std::string addon;
        bool (*isChanged)(const Object&);
        // Empty means that a missing addon is passed over without an error. Timeline, text and
        // sprite commands fail instead and name the entity.
        const char* failureWithoutAddon = "";
    } cases[] = {
        {"AnimatorParam", R"("Param": {"Type": "Int", "Name": "Step", "ValueInt": 3})",
         R"({"$type": "StateAnimator", "m_chart": "Chart"})",
         [](const Object& it) { return it->Get<Host::StateAnimator>()->Get<int>("Step") == 3; }},
        {"PropAnimation", R"("MotionIndex": 1, "IsDither": true)", R"({"$type": "StateAnimator"},
          {"$type": "EntityPropAnimationAddon", "_animator": "#it", "_animationClips": ["Clip", "Clip"]})",
         [](const Object& it) { return it->Get<EntityPropAnimationAddon>()->CurrentIndex() == 1; }},
        {"Timeline", R"("PlayMode": "Play")", Timeline,
         [](const Object& it) { return it->Get<Host::TimelinePlayer>()->IsPlaying(); },
         "Entity 'It' has no EntityAddonTimeline."},
        {"Hologram", R"("IsEnable": true)", Look(),
         [](const Object& it) { return MaterialOf(it).IsKeywordOn("_ENABLE_HOLOGRAM"); }},
        {"ShaderKeyword", R"("Type": "空間フェード無効化", "IsOn": true)", Look(),
         [](const Object& it) { return MaterialOf(it).IsKeywordOn("_DISABLE_RADIUS_TRANSITION"); }},
        {"ShaderProperty",
         R"("PropertyName": "_Color", "MaterialName": "Red", "Type": "Color", "TargetColor": "#00FF00")", Look(),
         [](const Object& it) { return MaterialOf(it).MainColor() == Host::Color(0, 1, 0); }},
        {"ChangeMaterial", "", Look(R"("m_additionalMaterials": [{"m_materials": ["Blue"]}])"),
         [](const Object& it) { return MaterialOf(it).MainColor() == Host::Color(0, 0, 1); }},
        {"ChangeTexture", R"("TextureType": "Evening")", Look(R"("m_textures": [null, null, "Dusk"])", "Chara"),
         [](const Object& it) { return MaterialOf(it).MainTexture() == Host::Assets::BuiltIn<Host::Texture>("Dusk"); }},
        {"ChangeOutline", R"("OutlineWidth": 0.25)", LookInMode(R"("DitherOutline")"),
         [](const Object& it) { return MaterialOf(it).GetFloat("_Outline") == 0.25f; }},
        {"ChangeGlitch", R"("GlitchMode": "Constant")", LookInMode(R"("Holo", "Data": "Holo")"), IsGlitching},
        {"TransitionEffect", R"("TransitionParameter": {"StartValue": 0, "EndValue": 0.5})",
         LookInMode(R"("Transition")"),
         [](const Object& it) { return MaterialOf(it).GetFloat("_Transition") == 0.5f; }},
        {"ChildActivator", R"("IsActivate": false, "ChangeChildCount": 0)", R"({"$type": "EntityAddonChildActivator"})",
         [](const Object& it) { return !it->Place()->Child("Second")->Self()->IsActiveSelf(); }},
        {"PlayParticle", "", R"({"$type": "Particles", "m_playsOnEnable": false}, {"$type": "EntityAddonParticle"})",
         [](const Object& it) { return it->Get<Host::Particles>()->IsPlaying(); }},
        {"StopParticle", "", R"({"$type": "Particles"}, {"$type": "EntityAddonParticle"})",
         [](const Object& it) { return !it->Get<Host::Particles>()->IsPlaying(); }},
        {"TextSet", R"("ChangeParameter": {"TextIndex": 5, "UseDither": true})", R"({"$type": "TextVisual"},
          {"$type": "VelinTextLocalizerWindowText"}, {"$type": "EntityAddonText", "m_textComponents": ["#it"]})",
         [](const Object& it) { return it->Get<Host::TextVisual>()->Text() == "Exit"; },
         "Entity 'It' has no EntityAddonText."},
        {"Sprite", R"("ChangeParameter": {"TextureName": "Map"})", Picture,
         [](const Object& it) { return it->Get<Host::SpriteVisual>()->GetSprite() != nullptr; },
         "Entity 'It' has no EntityAddonSprite."},
    };
    // Each prop gets two children because the child activator needs something to switch; the other
    // commands have no use for them.
    constexpr auto Children = R"({"$name": "First"}, {"$name": "Second"})";
    CommandRig rig(Assets());
    for (const auto& [name, fields, addon, isChanged, failureWithoutAddon] : cases) {
        SCOPED_TRACE(name);
        const std::string command = On(fmt::format("CommandEntity{}", name), {0}, fields);
        // No props are handed over, so target 0 leads to nothing, and that must not be an error
        // for any command in the table.
        EXPECT_EQ(rig.FailureOf(rig.Play({command})), "");
        EXPECT_EQ(rig.FailureOf(rig.Play({command}, {rig.Prop()})), failureWithoutAddon);

        const auto target = rig.Prop(addon, Children);
        const auto twin = rig.Prop(addon, Children);
        rig.Frames(1);
        EXPECT_EQ(rig.FailureOf(rig.Play({command}, {target})), "");
        // Some rows change behind a dither, such as the animation and the text, so the effect may
        // come later than the end of the command.
        EXPECT_TRUE(rig.WaitFor([&] { return isChanged(target); }));
        // Both props name the same assets, Red among them. A command that wrote to the shared
        // material instead of one belonging to its target would change the twin too.
        EXPECT_FALSE(isChanged(twin));
    }
}

TEST(AddonCommands, APlainChangeReplacesADitheredOneThatStillWaits) {
    CommandRig rig(Assets());
    const auto prop = rig.Prop(R"({"$type": "StateAnimator"},
        {"$type": "EntityPropAnimationAddon", "_animator": "#it", "_animationClips": ["Clip", "Clip", "Clip"]})");
    // Index 1 waits for its dither when index 2 is set directly. After a second the wait would be
    // long over, so index 2 shows that the older change was dropped.
    rig.Finish(rig.Play({On("CommandEntityPropAnimation", {0}, R"("MotionIndex": 1, "IsDither": true)"),
                         On("CommandEntityPropAnimation", {0}, R"("MotionIndex": 2)")},
                        {prop}));
    rig.Wait(1);
    EXPECT_EQ(prop->Get<EntityPropAnimationAddon>()->CurrentIndex(), 2);
}

TEST(AddonCommands, AnActionGoesByItsNameBeforeItsIndex) {
    CommandRig rig;
    const auto box = rig.Prop(R"({"$type": "EntityAddonActions", "_actionNames": ["Open", "Close"]})");
    // Declared ahead of the subscription that writes to it, so that it is destroyed after it.
    std::vector<int> heard;
    const auto listening = box->Get<EntityAddonActions>()->CustomActionAsObservable().Subscribe(
        [&](const ParamEntityAction& action) { heard.push_back(action.ActionIndex); });
    // "Close" is at position 1 in the names, which wins over the index 5 given beside it. The
    // second command has no name and passes 5 on, although there are just two names. Entity 1 has
    // no actions and comes first, yet the box after it still hears the call.
    rig.Finish(rig.Play({On("CommandEntityAction", {1, 0}, R"("TargetActionIndex": 5, "TargetActionName": "Close")"),
                         On("CommandEntityAction", {0}, R"("TargetActionIndex": 5)")},
                        {box, rig.Prop()}));
    EXPECT_EQ(heard, (std::vector{1, 5}));
}

// The plain prop stands first and has no renderer addon, which ends the loop, so the hologram
// after it gets no glitch. The next test has a first target with renderers that merely lack the
// look.
TEST(AddonCommands, AGlitchChangeEndsAtTheFirstEntityWithoutRenderers) {
    CommandRig rig(Assets());
    const auto hologram = rig.Prop(LookInMode(R"("Holo", "Data": "Holo")"));
    rig.Finish(
        rig.Play({On("CommandEntityChangeGlitch", {0, 1}, R"("GlitchMode": "Constant")")}, {rig.Prop(), hologram}));
    EXPECT_FALSE(IsGlitching(hologram));
}

TEST(AddonCommands, ALookThatOneTargetLacksIsGivenToTheNext) {
    CommandRig rig(Assets());
    const auto changing = rig.Prop(LookInMode(R"("Dither"}, {"ComponentType": "Holo", "Data": "Holo")"));
    const std::string command = R"("RenderMode": "Holo", "GlitchMode": "Constant")";
    // The first target has a renderer addon but no Holo component. That must not use up the
    // change: the second target has to get both the mode and the constant glitch.
    rig.Finish(rig.Play({On("CommandCharacterChangeMaterial", {0, 1}, command)}, {rig.Prop(Look()), changing}));
    EXPECT_EQ(changing->Get<BaseEntityAddonRenderer>()->CurrentComponentType(), ObjectRenderMode::Holo);
    EXPECT_TRUE(IsGlitching(changing));
}

TEST(MaterialCommands, FadesAndTweensKeepTheirTimeAndEndWithTheirEntity) {
    CommandRig rig;
    const auto prop = rig.Prop(Look());
    // The outline tween runs for four seconds and is not waited for. The colour is meant for a
    // material called Other, which the prop does not have, so it stays red. Only the hologram's
    // glitch fade holds the sequence up, for two seconds.
    const Commands commands = {
        On("CommandEntityShaderProperty", {0}, R"("PropertyName": "_Outline", "Type": "Float", "StartFloat": 10,
            "TargetFloat": 20, "EaseParameter": {"EaseType": "Linear", "Duration": 4})"),
        On("CommandEntityShaderProperty", {0}, R"("PropertyName": "_Color", "MaterialName": "Other", "Type": "Color")"),
        On("CommandEntityHologram", {0}, R"("IsEnable": true, "IsFadeGlitch": true, "IsWaitFade": true)")};
    const auto playing = rig.Play(commands, {prop});
    EXPECT_FLOAT_EQ(MaterialOf(prop).GetFloat("_GlitchIntensity"), 0.1f);
    rig.Wait(1.9);
    EXPECT_FALSE(playing.IsDone());  // a second for each of the curve's two keys
    rig.Wait(0.2);
    EXPECT_TRUE(playing.IsDone());
    EXPECT_EQ(MaterialOf(prop).GetFloat("_GlitchIntensity"), 0);
    // After 2.1 of 4 seconds an even tween from 10 to 20 stands at 10 + 10 * 2.1 / 4 = 15.25,
    // still running although the sequence has ended.
    EXPECT_NEAR(MaterialOf(prop).GetFloat("_Outline"), 15.25f, 0.1f);
    EXPECT_EQ(MaterialOf(prop).MainColor(), Host::Color(1, 0, 0));

    const auto again = rig.Play(commands, {prop});
    // Taken before the prop is destroyed, since the material can no longer be reached through it
    // afterwards.
    const Host::Ref<Host::Material> material = &MaterialOf(prop);
    Host::Destroy(prop);
    rig.Frames(2);
    // The wait for the fade ends with its entity, and as a normal end: a destroyed target is not
    // reported as a failure.
    EXPECT_TRUE(again.IsDone());
    EXPECT_EQ(rig.FailureOf(again), "");
    const float last = material->GetFloat("_Outline");
    // Half a second of a tween that was still alive would move the outline by 1.25, so an equal
    // value shows that it has stopped.
    rig.Wait(0.5);
    EXPECT_EQ(material->GetFloat("_Outline"), last);
}

TEST(EntityCustomEvents, WaitForAnyOrAllAndWriteTheValue) {
    using Events = std::vector<std::pair<int, int>>;  // to which entity, and the value; the last one ends the wait
    // WaitAny takes the first event that passes: with Greater and 3, the values 1 and 3 do not,
    // but 4 does. In WaitAll the output index counts the entities that have a mailbox, so 1 means
    // props[2]. Its first value 6 is kept and the later 7 ignored. Index 2 is beyond the two
    // waited for, and nothing is written.
    const struct {
        const char* fields;
        Events events;
        int written;
    } cases[] = {
        {R"("ProcessMode": "WaitAny")", {{2, 8}}, 8},
        {R"("ProcessMode": "WaitAny", "UseFilterComparison": true, "ComparisonType": "Greater",
            "ValueInput": {"Index": 3})",
         {{0, 1}, {2, 3}, {0, 4}},
         4},
        {R"("ProcessMode": "WaitAll", "TargetIndexEventOutput": 1)", {{2, 6}, {2, 7}, {0, 5}}, 6},
        {R"("ProcessMode": "WaitAll", "TargetIndexEventOutput": 2)", {{0, 5}, {2, 6}}, -1},
    };
    CommandRig rig;
    const std::vector props = {rig.Prop(Mailbox), rig.Prop(), rig.Prop(Mailbox)};
    const auto wait = [](std::vector<int> targets, std::string_view fields) {
        return On("CommandEntityCustomEvent", targets,
                  fmt::format(R"("EventName": "Ring", "WriteMode": true, "ValueOutput": {}, {})", CommandRig::Result,
                              fields));
    };
    for (const auto& [fields, events, written] : cases) {
        SCOPED_TRACE(fields);
        // None of the events carries -1, so finding it afterwards means that no value was written.
        rig.SetResultValue(-1);
        const auto waiting = rig.Play({wait({0, 1, 2}, fields)}, props);
        // The name differs only in its first letter, and must neither end the wait nor have its 9
        // written.
        props[0]->Get<EntityAddonEventTrigger>()->RequestCustomEvent("ring", 9);
        for (const auto& [target, value] : events) {
            // Asked before every event, this makes sure that the last one in the row ends the wait
            // and no earlier one does.
            EXPECT_FALSE(waiting.IsDone());
            // Without a ProcessMode the same command sends the event instead of waiting for it.
            const auto emit = fmt::format(R"("EventName": "Ring", "ValueInput": {{"Index": {}}})", value);
            rig.Finish(rig.Play({On("CommandEntityCustomEvent", {target}, emit)}, props));
        }
        EXPECT_TRUE(waiting.IsDone());
        EXPECT_EQ(rig.ResultValue(), written);
    }

    rig.SetResultValue(-1);
    // The only target has no mailbox, so there is nothing to wait for: the command ends at once
    // and leaves the result alone.
    EXPECT_TRUE(rig.Play({wait({1}, R"("ProcessMode": "WaitAny")")}, props).IsDone());
    const Host::CancellationSource cancel;
    const auto cancelled = rig.Play({wait({0, 2}, R"("ProcessMode": "WaitAny")")}, props, cancel.Token());
    cancel.Cancel();
    EXPECT_THROW(rig.Finish(cancelled), Host::CancelledException);
    // The cancelled wait must have let go of its mailboxes; otherwise this event would still write
    // 9 over the -1.
    props[0]->Get<EntityAddonEventTrigger>()->RequestCustomEvent("Ring", 9);
    EXPECT_EQ(rig.ResultValue(), -1);
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

// Both modes behave alike here: one destroyed entity leaves the other to wait for, even in
// WaitAny, and the wait ends without an event once the last is gone. DestroyNow takes effect
// without a frame, so the task can be asked straight away.
TEST(EntityCustomEvents, AWaitGivesUpOnEntitiesThatAreDestroyed) {
    for (const std::string_view mode : {"WaitAny", "WaitAll"}) {
        CommandRig rig;
        const std::vector props = {rig.Prop(Mailbox), rig.Prop(Mailbox)};
        const auto waiting = rig.Play(
            {On("CommandEntityCustomEvent", {0, 1}, fmt::format(R"("EventName": "Ring", "ProcessMode": "{}")", mode))},
            props);
        Host::DestroyNow(props[0]);
        EXPECT_FALSE(waiting.IsDone());
        Host::DestroyNow(props[1]);
        EXPECT_TRUE(waiting.IsDone());
    }
}

TEST(EntityTimelines, ArePlayedPausedWaitedForAndStopped) {
    CommandRig rig(Assets());
    const auto door = rig.Prop(Timeline);
    const auto director = door->Get<Host::TimelinePlayer>();
    const auto work = [&](std::string_view mode, bool isWaiting, int index = 0) {
        const auto fields =
            fmt::format(R"("PlayMode": "{}", "IsWaitWhilePlay": {}, "TimelineIndex": {})", mode, isWaiting, index);
        return rig.Play({On("CommandEntityTimeline", {0}, fields)}, {door});
    };
    // The addon has a single timeline, so index 4 finds none. The command must then end at once,
    // although it was told to wait.
    EXPECT_TRUE(work("Play", true, 4).IsDone());

    const auto played = work("Play", true);
    rig.Wait(0.5);
    work("Pause", false).Forget();
    // The timeline lasts one second and was paused halfway. Another full second would have ended
    // it, so the open task shows that a pause keeps the wait alive.
    rig.Wait(1);
    EXPECT_FALSE(played.IsDone());
    // Both the command that resumed the timeline and the one that first played it wait for the
    // same end.
    rig.Finish(work("Resume", true));
    EXPECT_TRUE(played.IsDone());

    work("Play", false).Forget();
    // This mode leaves the timeline as it is and just waits for one that another command has
    // started. A stop ends that wait too, and itself has nothing left to wait for.
    const auto watching = work("Nothing", true);
    EXPECT_FALSE(watching.IsDone());
    EXPECT_TRUE(work("Stop", true).IsDone());
    EXPECT_FALSE(director->IsPlaying());
    EXPECT_TRUE(watching.IsDone());
}

TEST(SignCommands, PictureNamesFollowTheLanguage) {
    using enum LanguageSuffixType;
    // The mode decides whether a suffix is added: the excepted language keeps the plain name, as
    // does any row with Nothing. German gets "_en" under ScoreShortExceptJapanese and no suffix of
    // its own.
    for (const auto& [mode, language, expected] : {std::tuple{Nothing, Language::French, "Map"},
                                                   {ScoreShortAll, Language::English, "Map_en"},
                                                   {ScoreShortExceptJapanese, Language::Japanese, "Map"},
                                                   {ScoreShortExceptJapanese, Language::German, "Map_en"},
                                                   {ScoreShortExceptEnglish, Language::English, "Map"},
                                                   {ScoreShortExceptEnglish, Language::Japanese, "Map_jp"}}) {
        EXPECT_EQ(CommandProcessorFUW::GetTextureNameLanguaged({0, "Map", mode}, language), expected);
    }
    // An empty name stays empty; a suffix alone would look like the name of a picture.
    EXPECT_EQ(CommandProcessorFUW::GetTextureNameLanguaged({0, "", ScoreShortAll}, Language::French), "");
}

TEST(SignCommands, APictureIsLoadedInThePresentLanguageAndAMissingOneChangesNothing) {
    CommandRig rig(Assets());
    const auto sign = rig.Prop(Picture);
    const Commands commands = {
        On("CommandEntitySprite", {0},
           R"("ChangeParameter": {"TextureName": "Map", "LanguageSuffixMode": "ScoreShortExceptEnglish"})"),
        Command("CommandLoadSprite", R"("AtlasName": "Signs", "ID": 3)")};
    const auto processor = rig.Load(commands, {sign});
    // The preload set holds the name as it was written, without a suffix, because the language can
    // still change before the command is played.
    EXPECT_EQ(processor->ReaderPreloads()->GetPreloads(PreloadDefine::StringType::Sprite),
              std::vector<std::string>{"Map"});
    // The sequence has not been played yet, so loading alone has to make the atlas sprite
    // available under ID 3.
    EXPECT_TRUE(rig.WaitFor([] { return VelinManager::Objects()->Sprites()->GetSprite(3, "Map") != nullptr; }));

    // Changed after loading and before playing: the French picture below shows that the language
    // is read when the command runs.
    VelinManager::States()->Config()->LanguageText = Language::French;
    rig.Finish(processor->PlayAsync());
    const auto french = Host::Assets::BuiltIn<Host::Sprite>("Velin/WindowImage/Map_fr");
    EXPECT_EQ(sign->Get<Host::SpriteVisual>()->GetSprite(), french);

    // There is no Map_ko among the assets. The command fails with the full name it looked for and
    // leaves the French picture on the sign, so it must not clear the sprite before the new one is
    // there.
    VelinManager::States()->Config()->LanguageText = Language::Korean;
    EXPECT_EQ(rig.FailureOf(rig.Play(commands, {sign})), "There is no window image \"Map_ko\".");
    EXPECT_EQ(sign->Get<Host::SpriteVisual>()->GetSprite(), french);
}

}  // namespace
}  // namespace Fennic::Velin
