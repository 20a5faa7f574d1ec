/*
 * Runs the pattern game's button, panels and panel effects in simulated scenes and checks what a
 * player would see or hear after a given time. Each test builds a ControlRig from JSON, fetches a
 * component by its type, calls it, and lets time pass through Wait, Frames or Play before it
 * looks. Some tints live in materials that the panels share, so those are read from the material
 * and not from the panel.
 */
#include "game/boot/localization/LocalizedAssetEvents.h"
#include "game/interaction/ControlRig.h"
#include "game/minigames/pattern/SubQuest001SoundEvent.h"
#include "game/minigames/pattern/views/SubQuest001BackPanel.h"
#include "game/minigames/pattern/views/SubQuest001Button.h"
#include "game/minigames/pattern/views/SubQuest001UIPanel.h"
#include "host/animation/states/StateAnimator.h"
#include "host/content/Assets.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::SubQuest {
namespace {

using Interaction::ControlRig;
using Interaction::Device;

const std::string BackPanel = R"({"$template": "PatternGame/BackPanel", "$position": [0, 2, 2]})";

// Compares red, green and blue only, since the cast to vec3 drops the alpha. The margin is a
// distance in units of 0 to 1, so 0.02 is about 5 steps of 255 in one channel. `wanted` must be a
// colour that FromText can read, as its result is dereferenced unchecked.
void ExpectNear(const Host::Color& color, std::string_view wanted, float margin = 0.02f) {
    EXPECT_LT(glm::distance(glm::vec3(glm::vec4(color)), glm::vec3(glm::vec4(*Host::Color::FromText(wanted)))), margin)
        << wanted;
}

Host::Color ColorOf(const std::string& material) {
    return Host::Assets::BuiltIn<Host::Material>(material)->GetColor("_BaseColor");
}

TEST(PatternButton, TriggersOnlyWhileTouchableAndShowsItsStateAndIcon) {
    ControlRig rig(R"({"$template": "PatternGame/Button", "$position": [0, 1.5, 0.6], "$components": [
        {"$type": "SubQuest001Button", "$part": true, "m_isDebugMode": true, "m_debugDefaultState": "Locked",
         "m_debugDefaultColor": "#FF0000", "m_debugDefaultUV": {"x": 2, "y": 3}}]})",
                   Device::Mouse);
    using Push = Interaction::PushInteractable;
    const auto button = rig.The<SubQuest001Button>();
    const auto face = button->ButtonSurfaceRender->OwnMaterial();
    const auto emission = [&] { return face->GetColor("_EmissionColor").r; };
    rig.Watch<Push::InteractionArgs>(*rig.The<Push>(), {"m_triggerEvent", "m_untriggerEvent"});
    // The debug icon at x 2, y 3 gives the offset 0.4, -0.6, which fits 0.2 for a column and -0.2
    // for a row.
    EXPECT_LT(glm::distance(face->TextureOffset("_MainTex"), glm::vec2(0.4f, -0.6f)), 1e-6);

    button->Initialize();
    button->ChangeInteractableState(InteractableState::Locked);
    // A push on a locked button raises neither event, and the button stays sunk by 0.04. Once it
    // is touchable, the same push raises both and the offset is back at 0.
    rig.Play("wait: 0.6\npush: Lamp");
    EXPECT_EQ(rig.Heard(), "");
    EXPECT_FLOAT_EQ(button->ButtonOffsetParent->Place()->LocalPosition().z, 0.04f);
    button->FlashGlow();
    rig.Wait(0.2);
    EXPECT_FLOAT_EQ(emission(), 1);
    rig.Wait(0.4);
    EXPECT_FLOAT_EQ(emission(), 0);

    // One flash is over within 0.6 seconds, as shown above. The second call comes at 0.3, so at
    // 0.6 the button still flashes only if that call started the time anew. At 1.0, which is 0.7
    // after the second call, it has to be over.
    button->FlashGlow();
    rig.Wait(0.3);
    button->FlashGlow();
    rig.Wait(0.3);
    EXPECT_TRUE(button->IsFlashing()) << "The first flash would be over now.";
    rig.Wait(0.4);
    EXPECT_FALSE(button->IsFlashing());

    button->ChangeInteractableState(InteractableState::Touchable);
    rig.Play("wait: 0.6\npush: Lamp\nwait: 0.3");
    EXPECT_EQ(rig.Heard(), "trigger untrigger");
    EXPECT_FLOAT_EQ(emission(), 0.5f);
    EXPECT_FLOAT_EQ(button->ButtonOffsetParent->Place()->LocalPosition().z, 0);

    button->TransformMoveTo({0, 2, 1}, 0.5f);
    rig.Wait(0.6);
    // The exact comparison needs the move of 0.5 seconds to finish on its goal itself and not
    // merely close to it.
    EXPECT_EQ(button->Place()->Position(), glm::vec3(0, 2, 1));
}

TEST(BackPanel, AChangeOfMoodDuringABlendStartsFromItsGoal) {
    ControlRig rig(BackPanel, Device::Mouse);
    const auto panel = rig.The<SubQuest001BackPanel>();
    panel->ChangeColorGameStart(false);
    rig.Frames(1);
    ExpectNear(ColorOf("PatternGame/Hancho"), "#98C0F0");  // the first mood shows at once
    panel->ChangeColorWarning(false);
    rig.Wait(0.5);
    // The warning's blend is only half done here. One frame later the colour is already the
    // warning's goal, #F0CC88, where a start from the colour reached would show something near
    // #C4C6BC. Half a second on, green is midway between CC and 90, which is AE, so a blend takes
    // one second.
    panel->ChangeColorError(false);
    rig.Frames(1);
    ExpectNear(ColorOf("PatternGame/Hancho"), "#F0CC88");
    rig.Wait(0.5);
    ExpectNear(ColorOf("PatternGame/Hancho"), "#F0AE88");
    rig.Wait(0.6);
    ExpectNear(ColorOf("PatternGame/Hancho"), "#F09088");
}

TEST(BackPanel, TheLastOfTwoPanelsRestoresTheSharedMaterials) {
    ControlRig rig(BackPanel + R"(, {"$template": "PatternGame/BackPanel", "$name": "Second", "$active": false})",
                   Device::Mouse);
    const auto material = Host::Assets::BuiltIn<Host::Material>("PatternGame/PanelWave");
    const auto panels = Host::SceneObject::FindAll<SubQuest001BackPanel>(Host::Inactive::Include);
    for (const auto& panel : panels) {
        // Both panels are switched on before either is destroyed, so that they use the material at
        // the same time.
        panel->Self()->SetActive(true);
    }
    for (const auto& panel : panels) {
        rig.Frames(1);
        // In the second round the first panel is already gone, and the tint must still be there
        // for the one that is left. Only after the last has been destroyed does the material
        // return to white.
        ExpectNear(material->GetColor("_BaseColor"), "#8CD8B0");
        Host::DestroyNow(panel->Self());
    }
    EXPECT_EQ(material->GetColor("_BaseColor"), Host::Color(1, 1, 1));
}

TEST(BackPanel, LosesItsLivesFromTheLastAndOnlySoundsWhenNoneIsLeft) {
    ControlRig rig(BackPanel, Device::Mouse);
    const auto panel = rig.The<SubQuest001BackPanel>();
    int sounds = 0;
    const auto listening = rig.The<SubQuest001SoundEvent>()->Game.OnLifeLost.Add([&] { ++sounds; });
    // Takes one life, then writes each life below "Lives" as x when its animator is in "Lock" and
    // as o otherwise, in the order of the children.
    const auto afterLosing = [&] {
        panel->SubLife();
        rig.Frames(2);
        std::string lives;
        for (const auto& life : rig.Named("Lives").Self()->GetAllBelow<Host::StateAnimator>()) {
            lives += life->Current().Is("Lock") ? "x" : "o";
        }
        return lives;
    };
    // The second call replaces the first, so two lives are left and not seven.
    panel->LifeReflesh(5);
    panel->LifeReflesh(2);
    EXPECT_EQ(afterLosing(), "ox");
    EXPECT_EQ(afterLosing(), "xx");
    EXPECT_EQ(afterLosing(), "xx");
    panel->LifeReflesh(2);
    // Hidden lives no longer turn up in the search, hence the empty text, but the loss is still
    // sounded. That makes four sounds for four calls of SubLife, including the one with no life
    // left.
    panel->HideLife();
    EXPECT_EQ(afterLosing(), "");
    EXPECT_EQ(sounds, 4);
}

TEST(BackPanel, OpensAndClosesByItselfForContentAndItsWaitsEndWithIt) {
    ControlRig rig(BackPanel, Device::Mouse);
    const auto panel = rig.The<SubQuest001BackPanel>();
    const auto width = [&](std::string_view part) { return rig.Named(part).LocalScale().x; };
    panel->OpenWindow();
    rig.Wait(1);
    EXPECT_EQ(width("BannerA/Body"), 1);
    EXPECT_EQ(rig.The<Host::SpriteVisual>("BannerA/Body/Sign")->GetSprite()->ObjectName(), "Sail");
    // The banner shuts and the window opens with no further call. Buoy is looked for first, then
    // both widths are read once the movements have had time to end.
    rig.Play("finds: Buoy\nwait: 1.5");
    EXPECT_EQ(width("BannerA/Body"), 0);
    EXPECT_EQ(width("Window/Body"), 1);

    panel->ShuffleMiniWindows();
    rig.Wait(0.7);
    const auto noteAt = [&](std::string_view name) { return rig.Named("Notes").Child(name)->LocalPosition(); };
    EXPECT_GT(glm::distance(noteAt("Note1"), noteAt("Note2")), 0.39);

    panel->CloseFailedWindow();
    rig.Play("not finds: Buoy\nreads: Lights out\nwait: 0.5");
    EXPECT_EQ(width("Window/Body"), 0);

    // Four pieces of work are under way when the panel is destroyed. The task of the first is
    // kept, because its result is what shows that the destruction cancelled it.
    const Host::Task<> opening = panel->OpenWindowRoutine({});
    panel->CloseSuccessWindow();
    panel->PlayCutInB();
    panel->ShuffleMiniWindows();
    Host::DestroyNow(panel->Self());
    rig.Frames(1);
    EXPECT_THROW(opening.Result(), Host::CancelledException);
    // Gives any wait that had outlived the panel the time to run on and show itself within this
    // test.
    rig.Wait(2);
}

TEST(PlainPanel, ItsBannerAlwaysEndsAndANewTintStartsFromTheColourReached) {
    // One object plays every part: "#board" refers back to it as animator, text, parent and
    // sprite. Only "Miss" has a banner element.
    ControlRig rig(R"({"$name": "Board", "$id": "board", "$components": [
        {"$type": "SpriteVisual"}, {"$type": "LocalizedSpriteEvent"},
        {"$type": "StateAnimator", "m_chart": "Showroom/PatternGame/BannerStates"},
        {"$type": "SubQuest001UIPanel", "m_cutInAnimator": "#board", "m_cutInText": "#board",
         "m_cutInAnimationParent": "#board", "m_cutInElements": [{"Type": "Miss"}], "m_backPanelSprites": ["#board"],
         "m_badColor": "#000000", "m_deathColor": "#FF0000"}], "$children": [{"$name": "Body"}]})",
                   Device::Mouse);
    const auto panel = rig.The<SubQuest001UIPanel>();
    // Counts the frames until the banner's task is done. The limit of 99 turns a banner that hangs
    // into a wrong number instead of an endless loop.
    const auto framesOf = [&](CutInType type) {
        int frames = 0;
        for (const Host::Task<> banner = panel->PlayCutInAsync(type, {}); !banner.IsDone() && frames < 99; ++frames) {
            rig.Frames(1);
        }
        return frames;
    };
    // A type without an element is done before any frame passes. The second "Miss" must take as
    // long as the first, so the animation has to start over each time.
    EXPECT_EQ(framesOf(CutInType::Perfect), 0);
    EXPECT_NEAR(framesOf(CutInType::Miss), 16, 2);
    EXPECT_NEAR(framesOf(CutInType::Miss), 16, 2);
    rig.The<Host::StateAnimator>("Board")->SetEnabled(false);
    // A disabled animator does not advance, so a banner that waited for its animation would run
    // into the limit of 99.
    EXPECT_LE(framesOf(CutInType::Miss), 1);

    const auto sprite = rig.The<Host::SpriteVisual>("Board");
    panel->ChangeBackPanelColor(SubQuest001UIPanel::BackPanelType::Bad, 1);
    rig.Wait(0.5);
    panel->ChangeBackPanelColor(SubQuest001UIPanel::BackPanelType::Death, 1);
    rig.Frames(1);
    // Green and blue at 40 are the grey reached on the way to black, and red has just begun to
    // climb. A start from the goal, as in the back panel, would have left green and blue at 0.
    ExpectNear(sprite->GetColor(), "#464040");
    rig.Wait(1);
    ExpectNear(sprite->GetColor(), "#FF0000");
}

TEST(PanelEffects, ShuffleFlipAndSpinAlsoWhileTheyAreOff) {
    ControlRig rig(R"({"$name": "Thing", "$components": [
        {"$type": "UIDotShuffle", "m_objectList": ["#a", "#b"], "m_interval": 4},
        {"$type": "UIRandomFlip", "m_interval": 4}, {"$type": "UIRotate", "m_rotateSpeed": -10}],
        "$children": [{"$id": "a", "$position": [1, 0, 0]}, {"$id": "b", "$position": [2, 0, 0]}]})",
                   Device::Mouse);
    Host::Transform& thing = rig.Named("Thing");
    const float angle = thing.LocalEulerAngles().z;
    EXPECT_EQ(thing.LocalScale(), glm::vec3(1));
    thing.Self()->SetActive(false);
    // Four seconds are one interval of the shuffle and of the flip. At -10 degrees a second they
    // are also a turn of -40, all while the object is inactive.
    rig.Wait(4);
    EXPECT_EQ(thing.Children()[0]->LocalPosition().x, 2);
    // The product is -1 if exactly one of the two axes was flipped, whichever chance picked.
    EXPECT_EQ(thing.LocalScale().x * thing.LocalScale().y, -1);
    // AngleDifference is used because Euler angles wrap around: a turn of -40 from 0 may read as
    // 320.
    EXPECT_NEAR(Host::AngleDifference(angle, thing.LocalEulerAngles().z), -40, 0.1);
}

}  // namespace
}  // namespace Fennic::Solvane::SubQuest
