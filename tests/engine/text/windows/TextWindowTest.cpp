/*
 * Plays lines through the text controller and its windows, and checks what is drawn, how a window
 * moves and fades, and which clicks pass a text. Most tests build a TextRig, show or play a line,
 * let a set time go by and then read the window or the names of what is drawn. The times are part
 * of the checks, since a reveal, a fade and the acceptance of clicks each depend on them. The last
 * tests cover incomplete setups, the wave and the skins, partly on a plain EngineRig.
 */
#include "engine/text/TextRig.h"

#include "CountAllocations.h"
#include "engine/characters/CharacterController.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/text/windows/UISkins.h"
#include "engine/text/windows/UITextWave.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {
namespace {

using Names = std::set<std::string>;

// The child and its component are dereferenced unchecked, so name must be a child of the window
// that has a T. The reference is good for as long as that component lives.
template <class T>
T& Part(const Host::Ref<UITextWindow>& window, std::string_view name) {
    return *window->Place()->Child(name)->Self()->Get<T>();
}

/// The opacity of the most opaque character, from 0 to 255.
int Opacity(const Host::TextVisual& text) {
    int most = 0;
    for (const Host::TextCharacter& character : text.Characters()) {
        // The top byte of a character's packed colour is its opacity. A text without characters
        // gives 0.
        most = std::max<int>(most, character.colors[0] >> 24);
    }
    return most;
}

int CountLogged(const TextRig& rig, std::string_view text) {
    return static_cast<int>(
        std::ranges::count_if(rig.log, [&](const std::string& line) { return line.contains(text); }));
}

TEST(UITextWindow, FliesInFromItsSpeakerAndLeavesNothingBehind) {
    TextRig rig;
    const auto guide = rig.Finish(VelinManager::Objects()->Characters()->GetOrLoadCharacterAsync(1));
    guide->Spawn();
    guide->Place()->SetPosition({-2, 1.3f, 4});
    const auto window = rig.Show(1);
    EXPECT_EQ(window->Alpha(), 0);  // it does not flash at its place of rest
    EXPECT_FALSE(rig.Drawn().contains("Plate"));

    rig.Wait(0.25);
    // An eighth of the way from the speaker is left: (-0.225, 0, 0.28125). The opacity is at one
    // half by then, so movement and fade follow different curves.
    EXPECT_TRUE(IsNear(window->Place()->LocalPosition(), glm::vec3(-2, 0, 2.5f) * 0.9f / 8.0f));
    EXPECT_EQ(window->Alpha(), 0.5f);
    // The plate has half the opacity of its window, 0.5 * 0.5, while the frame below has all of
    // it.
    EXPECT_EQ(Part<Host::SpriteVisual>(window, "Plate").GetColor().a, 0.25f);
    EXPECT_EQ(window->TextHeader(), "Guide");
    EXPECT_EQ(Part<Host::SpriteVisual>(window, "Frame").GetColor(), Host::Color(0, 1, 0, 0.5f));

    VelinManager::TextMessage()->SetWaitingForInput();
    rig.Wait(0.3);
    // Waiting for input does not bring up the Input mark at once; it is missing here and drawn 0.3
    // seconds later.
    EXPECT_EQ(rig.Drawn(), (Names{"Plate", "Name", "Frame", "Wave", "Plain"}));
    rig.Wait(0.3);
    EXPECT_TRUE(rig.Drawn().contains("Input"));
    // A standing window must not allocate in its frames.
    EXPECT_EQ(AllocationsOf([&] { rig.Frames(10); }), 0);

    const float nameWidth = Part<Host::TextVisual>(window, "Name").RenderedWidth();
    // The frame gives up half the width of the name: a name 0.2 wide leaves 0.3. From 0.8 on the
    // result would be negative, so the size stops at 0, as the long name shows.
    EXPECT_FLOAT_EQ(Part<Host::SpriteVisual>(window, "Frame").Size().x, 0.4f - nameWidth / 2);
    window->SetTextHeader("A name that is wider than the window");
    rig.Frames(1);
    EXPECT_EQ(Part<Host::SpriteVisual>(window, "Frame").Size().x, 0);

    rig.Show(3);  // the cat's row allows no name
    rig.Wait(1);
    EXPECT_EQ(rig.Drawn(), (Names{"Plate", "Wave", "Plain", "Input"}));
}

TEST(UITextWindow, AHundredLinesNeedNoMoreThanTheReservedWindows) {
    TextRig rig;
    ListOfCommands lines;
    std::ranges::generate_n(std::back_inserter(lines), 100, [] { return Line(1); });
    const auto playing = rig.Play(lines);
    // Eight seconds of quick clicks make windows come and go close together; fast forward then
    // takes the remaining lines.
    for (int click = 0; click < 40; ++click) {  // five times a second
        rig.Wait(0.2);
        rig.Click();
    }
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::FastForward);
    rig.Finish(playing);
    // The last window gets two frames to go away. Four children after a hundred lines mean that
    // windows are used again instead of being added.
    rig.Frames(2);
    EXPECT_EQ(TextRig::Windows().Place()->Children().size(), 4);
    EXPECT_FALSE(TextRig::Windows().HasAnyText());
    EXPECT_EQ(rig.Drawn(), Names{});
}

TEST(UITextWindow, EverySkinIsRevealedAndObeysTheSubtitleOption) {
    TextRig rig;
    for (const auto& [skin, body] : {std::pair(1, "Lively"), {0, "Plain"}}) {
        SCOPED_TRACE(body);
        PlayerOptions().IsHideSubtitle = false;
        // The skin is chosen before the line is shown, so that the line is written on the body
        // under test.
        TextRig::Windows().SetTextBodySkinIndex(skin);
        const auto window = rig.Show(1);
        const auto& text = Part<Host::TextVisual>(window, body);
        // The reveal starts between 0.4 and 0.6 seconds after the line is shown, for both skins.
        rig.Wait(0.4);
        EXPECT_EQ(Opacity(text), 0);
        rig.Wait(0.2);
        EXPECT_TRUE(window->IsBodyInFade());
        EXPECT_GT(Opacity(text), 0);

        PlayerOptions().IsHideSubtitle = true;
        rig.Wait(1);
        EXPECT_EQ(rig.Drawn(), Names{});
        PlayerOptions().IsHideSubtitle = false;
        // Once subtitles are allowed again, a quarter of a second is enough to reach full opacity.
        rig.Wait(0.25);
        EXPECT_EQ(Opacity(text), 255);
    }
    // With subtitles hidden, these rows still have to appear, because the voice alone does not
    // give the player the text.
    PlayerOptions().IsHideSubtitle = true;
    for (const int row : {3, 5, 6}) {  // the voice says something else, or not which button it is, or nothing
        rig.Show(row);
        rig.Wait(1);
        EXPECT_TRUE(rig.Drawn().contains("Plate")) << row;
    }
}

TEST(UITextWindow, StepsItsOpacityWithHalvesGoingToTheEvenStep) {
    // The unstepped opacity is 0.5625, which 0 levels leaves as it is. With 8 levels it is 4.5
    // steps, and the half goes to the even step 4, so 4 / 8 = 0.5; rounding up would give 0.625.
    for (const auto& [levels, expected] : {std::pair(8, 0.5f), {0, 0.5625f}}) {
        TextRig rig({.window = fmt::format(R"("m_alphaLevels": {})", levels)});
        const auto window = rig.Show(1);
        rig.Frames(18);
        EXPECT_EQ(window->Alpha(), expected);
    }
}

TEST(UITextController, LetsNoClickPassATextThatHasOnlyJustBeenWritten) {
    // A tenth of a second after the reveal the first click is ignored and the second passes the
    // text. After a whole second one click is enough.
    for (const auto& [pause, clicks] : {std::pair(0.1f, 2), std::pair(1.0f, 1)}) {
        TextRig rig;
        const auto playing = rig.Play({Line(1)});
        rig.Finish(Host::WaitUntil([] { return !TextRig::StandingWindows().empty(); }));
        const auto window = TextRig::StandingWindows().at(0);
        // The pause is counted from the end of the reveal, not from the moment the window appears.
        rig.Finish(Host::WaitUntil([&] { return !window->IsBodyInFade(); }));
        rig.Wait(pause);
        for (int click = 0; click < clicks; ++click) {
            EXPECT_EQ(rig.Standing(), "One.");
            rig.Click();
            rig.Frames(2);
        }
        EXPECT_EQ(rig.Standing(), "");
    }
}

TEST(UITextController, LetsOnlyAPressThatBeganUnderATextPassIt) {
    TextRig rig;
    const auto button = [](bool isDown) {
        VelinManager::Inputs()->SetButtonActive(UInput::TargetHandType::Any, UInput::ButtonType::Decide, isDown);
    };
    // The button goes down before the line exists, so its release three seconds later must not
    // count as a click.
    button(true);
    const auto playing = rig.Play({Line(1)});
    rig.Wait(3);
    button(false);
    rig.Wait(0.5);
    EXPECT_EQ(rig.Standing(), "One.");
    rig.Click();
    rig.Finish(playing);
}

TEST(UITextController, LetsOneHandPassATextWhileTheOtherHoldsItsButton) {
    TextRig rig;
    const auto button = [](UInput::TargetHandType hand, bool isDown) {
        VelinManager::Inputs()->SetButtonActive(hand, UInput::ButtonType::Trigger, isDown);
    };
    button(UInput::TargetHandType::Any, true);
    // Both hands are pressed and the right one is let go, which leaves the left button held to the
    // end of the test.
    button(UInput::TargetHandType::Right, false);
    const auto playing = rig.Play({Line(1)});
    rig.Wait(3);
    EXPECT_EQ(rig.Standing(), "One.");
    // Press and release come without a frame between them, so a click has to be noticed even if
    // the button is up again when the next frame looks.
    button(UInput::TargetHandType::Right, true);
    button(UInput::TargetHandType::Right, false);
    rig.Finish(playing);
}

TEST(UITextController, TakesBothHandsThatAreSqueezedAtOnceForOneClick) {
    TextRig rig;
    const auto button = [](UInput::TargetHandType hand, bool isDown) {
        VelinManager::Inputs()->SetButtonActive(hand, UInput::ButtonType::Trigger, isDown);
    };
    const auto playing = rig.Play({Line(1)});
    rig.Finish(Host::WaitUntil([] { return TextRig::Windows().HasAnyFadingText(); }));
    rig.Frames(3);
    button(UInput::TargetHandType::Any, true);
    rig.Frames(3);
    // The hands let go two frames apart. Counted as two clicks, the squeeze could end the reveal
    // and then pass the text as well; it may do just the first.
    button(UInput::TargetHandType::Left, false);
    rig.Frames(2);
    button(UInput::TargetHandType::Any, false);
    rig.Frames(3);
    EXPECT_FALSE(TextRig::Windows().HasAnyFadingText());
    EXPECT_EQ(rig.Standing(), "One.");
    rig.Click();
    rig.Finish(playing);
}

TEST(UITextController, CountsAForcedRevealTimeInCharacters) {
    TextOptions options{.controller = R"("m_useForceTimeTextFade": true)"};
    // Ten characters, but thirty bytes in UTF-8. The reveal must end between 1.95 and 2.05
    // seconds, and a count of bytes would give another time.
    AddTable(options.rig, "Scenario/7/Japanese", "DataScenarioText",
             R"({"m_index": 1, "m_text": "あいうえおかきくけこ"})");
    TextRig rig(options);
    PlayerOptions().LanguageText = Language::Japanese;
    rig.Show(1);
    rig.Wait(1.95);
    EXPECT_TRUE(TextRig::Windows().HasAnyFadingText());
    rig.Wait(0.1);
    EXPECT_FALSE(TextRig::Windows().HasAnyFadingText());
}

TEST(UITextController, UsesDefaultsForMissingPresetsAndSaysSoOnce) {
    TextRig rig({.interface = R"("_interfacePresets": [])",
                 .controller = R"("m_interfacePresets": [], "m_windowPresets": [])"});
    rig.Show(1);
    rig.Show(2);
    rig.Wait(1);
    EXPECT_TRUE(rig.Drawn().contains("Plain"));
    // The leading dot matters: without it "_interfacePresets" would also match the message about
    // "m_interfacePresets". Two lines were shown, yet each list is reported once.
    for (const char* const list : {"._interfacePresets", ".m_interfacePresets", ".m_windowPresets"}) {
        EXPECT_EQ(CountLogged(rig, list), 1) << list;
    }
}

TEST(UITextContent, RefusesIncompleteWindows) {
    // Each case fills in what the one before lacked. The messages say that the header is missing,
    // that no component sets are given, that the body is missing, and that neither of two further
    // parts is given. A window reports just its first gap: the first case has no body either, but
    // the body message is counted once.
    const std::pair<std::string, std::string> cases[] = {
        {R"("m_componentSets": [{}])", "_textMeshHeaderが指定されていません"},
        {R"("m_textMeshHeader": "#text")", "m_componentSetsに何も設定されていません"},
        {R"("m_textMeshHeader": "#text", "m_componentSets": [{}])", "m_textMeshBodyが指定されていません"},
        {R"("m_textMeshHeader": "#text", "m_componentSets": [{"m_tmpBody": "#text"}])", "のどちらも指定されていません"},
    };
    TextOptions options{.rig = {.objects = R"(, {"$id": "text", "$components": [{"$type": "TextVisual"}]})"}};
    for (const auto& [fields, message] : cases) {
        options.rig.objects += R"(, {"$components": [{"$type": "UITextContent", )" + fields + "}]}";
    }
    const TextRig rig(options);
    for (const auto& [fields, message] : cases) {
        EXPECT_EQ(CountLogged(rig, message), 1) << message;
    }
}

TEST(UITextWave, FlipsAndFlattensByTheSpeakersPlace) {
    EngineRig engine;
    const auto wave = Host::SceneObject::Create("Wave")->Add<UITextWave>();
    const auto speaker = Host::SceneObject::Create("Speaker");
    wave->Place()->SetPosition({0, -1, 2});
    wave->SetViewTransform(Host::SceneObject::Create("Eye")->Place());
    wave->SetTargetTransform(speaker->Place());
    // A facing of -1 means that the wave is turned round. At -60 degrees it is flattened to a
    // third but not turned, and at 60 degrees it is turned at full height. One frame is enough to
    // get there.
    for (const auto& [speakerYaw, facing, height] :
         {std::tuple(-20.0f, 1.0f, 1.0f), {-60.0f, 1.0f, 1.0f / 3}, {60.0f, -1.0f, 1.0f}}) {
        speaker->Place()->SetPosition(Host::AxisRotation(speakerYaw, Host::Axis::Up) * glm::vec3(0, 1, 3));
        engine.world.Run();
        EXPECT_NEAR(wave->Place()->Right().x, facing, 0.001f) << speakerYaw;
        EXPECT_NEAR(wave->Place()->LocalScale().y, height, 0.001f) << speakerYaw;
    }
}

TEST(UISkins, TintOnlyTheirOwnParts) {
    Platform::RigOptions options{.objects = R"(, {"$id": "skin", "$components": [
            {"$type": "SpriteVisual", "m_materials": ["Paint"]}, {"$type": "UIBlendableSkin", "_renderer": "#skin"},
            {"$type": "UISkinColorSetter", "_changeableColorSprites": ["#skin"]}]})",
                                 .catalogue = R"(, {"address": "Paint", "file": "empty.json", "type": "Material"})"};
    EngineRig engine(options);
    const auto setter = WalkingRig::The<UISkinColorSetter>();
    const auto sprite = setter->ChangeableColorSprites()[0];
    setter->SetSkinColor({1, 0, 0});
    setter->SetSkinAlpha(0.5f);
    // The setter stores colour and opacity, and the sprite takes them over in the next frame.
    EXPECT_EQ(sprite->GetColor(), Host::Color(1, 1, 1));
    engine.world.Run();
    EXPECT_EQ(sprite->GetColor(), Host::Color(1, 0, 0, 0.5f));

    WalkingRig::The<UIBlendableSkin>()->SetAlpha(0.25f);
    // The colour is set after the opacity and must leave it at 0.25. This skin changes the
    // material at once, and on a copy, so the built-in Paint below stays white.
    WalkingRig::The<UIBlendableSkin>()->SetColorNoAlpha({0, 0, 1});
    EXPECT_EQ(sprite->SharedMaterial()->MainColor(), Host::Color(0, 0, 1, 0.25f));
    EXPECT_EQ(Host::Assets::BuiltIn<Host::Material>("Paint")->MainColor(), Host::Color(1, 1, 1));
}

}  // namespace
}  // namespace Fennic::Velin
