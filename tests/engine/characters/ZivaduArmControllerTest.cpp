/*
 * Moves a simulated player's hands and checks that the arm parameters of the controller's
 * animators follow, and which sound cues start. MimeRig builds the scene: an object with the
 * controller and a state animator, and a child whose animator mirrors it. Put places the hands,
 * Heard or Wait lets time pass, and Arm reads the result from the animators. The hands drive the
 * arms only between StartInteraction and StopInteraction.
 */
#include "engine/characters/ZivaduArmController.h"

#include "engine/commands/sound/EngineSound.h"
#include "engine/player/WalkingRig.h"
#include "host/animation/states/StateAnimator.h"
#include "sound/library/FNSound3D.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Velin {
namespace {

constexpr glm::vec3 Rest{0, -0.7f, 0};

/// The player's hands hang where the arms rest.
struct MimeRig : WalkingRig {
    MimeRig() : WalkingRig({.rig = WithMime()}) {
        StartSound(*this);
        Put(Rest, Rest);
        Wait(0.25);
    }

    /// Puts the hands where they give these parameters.
    void Put(const glm::vec3& right, const glm::vec3& left) {
        // The added offset is that of a hand held level in front of the body, 0.2 m to its side
        // and 0.3 m ahead. The controller takes it off again: Put({0.3f, 0, 0}, Rest) must give
        // RightXPos 0.3 and RightYPos 0.
        headset->right.grip.position = headset->head.position + right + glm::vec3(0.2f, 0, 0.3f);
        headset->left.grip.position = headset->head.position + left + glm::vec3(-0.2f, 0, 0.3f);
    }

    /// The cues that play in the next frame: "R", "L", "LR". They are over afterwards.
    std::string Heard() {
        Frames(1);
        std::string sides;
        for (const auto& player : FNSound::SoundManager::SE()->FNSound3DList()) {
            if (player->IsPlaying()) {
                // Both cue names end in an ASCII letter, so the last byte is the side, whatever
                // the characters before it.
                sides += player->GetCueName().back();
            }
        }
        std::ranges::sort(sides);
        // The tone lasts 100 ms, so this leaves silence for the next call. It also gives the arms
        // half a second to arrive, on which the checks after Heard rely.
        Wait(0.5);
        return sides;
    }

    glm::vec3 Arm(const std::string& side, int animator = 0) const {
        Host::StateAnimator& chart = *mime->Self()->GetAllBelow<Host::StateAnimator>().at(animator);
        // Depth is not a parameter of the chart, so z is 0 here and expected vectors need z = 0 as
        // well.
        return {chart.Get<float>(side + "XPos"), chart.Get<float>(side + "YPos"), 0};
    }

    // Set after the base class has loaded the scene and before the constructor's body runs, so the
    // scene must hold the controller by then.
    Host::Ref<ZivaduArmController> mime = The<ZivaduArmController>();

private:
    static Platform::RigOptions WithMime() {
        Platform::RigOptions options;
        options.objects = R"(, {"$id": "mime", "$components": [{"$type": "StateAnimator", "m_chart": "Arms"},
            {"$type": "ZivaduArmController", "_animator": "#mime", "_mirrorAnimator": "#twin", "_rightHand": "#mime",
             "_leftHand": "#mime", "_limitRightYBottonParam": [0, -0.7], "_limitLeftYBottonParam": [0, -0.7]}],
            "$children": [{"$id": "twin", "$components": [{"$type": "StateAnimator", "m_chart": "Arms"}]}]})";
        options.catalogue = R"(, {"address": "Arms", "file": "arms.json", "type": "StateChart"})";
        options.files.emplace_back("arms.json", R"({"layers": [], "parameters": {
            "float": {"RightXPos": 0, "RightYPos": 0, "LeftXPos": 0, "LeftYPos": 0}}})");
        return WithSound({{"se_mime.json", R"({"groups": [{"name": "Mime", "cues": [
            {"name": "btc_マキアナックル_R", "tracks": [{"wave": "knock"}]},
            {"name": "btc_マキアナックル_L", "tracks": [{"wave": "knock"}]}]}],
            "waves": {"knock": {"tone": {"hz": [330], "ms": 100}}}})"}},
                         options);
    }
};

TEST(ZivaduArmController, FollowsBothHandsSoundsWhenRaisedAndComesToRest) {
    MimeRig rig;
    rig.Put({0.3f, 0, 0}, Rest);
    EXPECT_EQ(rig.Heard(), "");
    EXPECT_TRUE(IsNear(rig.Arm("Right"), Rest));

    const struct {
        const char* what;
        glm::vec3 right, left;
        const char* heard;
    } moves[] = {{"right raised", {0.3f, 0, 0}, Rest, "R"},
                 {"a small move up there", {0.33f, 0, 0}, Rest, ""},
                 {"left moved low down", {0.33f, 0, 0}, {-0.3f, -0.5f, 0}, ""},
                 {"right lowered, left raised", Rest, {-0.1f, 0.2f, 0}, "LR"},
                 {"both level", {0, 0, 0}, {0, 0, 0}, "LR"}};
    rig.mime->StartInteraction();
    for (const auto& [what, right, left, heard] : moves) {
        rig.Put(right, left);
        EXPECT_EQ(rig.Heard(), heard) << what;
        EXPECT_TRUE(IsNear(rig.Arm("Right"), right, 0.001f)) << what;
        // Index 1 is the twin, so this also proves that the mirror animator gets the same values.
        EXPECT_TRUE(IsNear(rig.Arm("Left", 1), left, 0.001f)) << what;
    }
    // A shift of 8 mm must not move the arm: it stays within 1 mm of its old place.
    rig.Put({0.008f, 0, 0}, {0, 0, 0});
    rig.Wait(0.5);
    EXPECT_TRUE(IsNear(rig.Arm("Right"), {0, 0, 0}, 0.001f));

    rig.mime->StopInteraction();
    EXPECT_EQ(rig.Heard(), "R");  // the left arm sounds only from 0.4 m above the head
    // Half a second after the stop the arm is less than halfway down from 0 to -0.7, so it glides
    // to rest and does not jump.
    EXPECT_GT(rig.Arm("Left").y, -0.35f);
    rig.Wait(1);
    EXPECT_TRUE(IsNear(rig.Arm("Left"), Rest));
    EXPECT_TRUE(IsNear(rig.Arm("Right"), Rest));
}

TEST(ZivaduArmController, SwingsOutBeforeItTurnsRoundFromAFarTarget) {
    MimeRig rig;
    rig.mime->StartInteraction();
    rig.Put({0, 9.3f, 0}, Rest);
    rig.Frames(1);
    rig.Put({0, 8.3f, 0}, Rest);
    rig.Wait(1);
    // One second after the target came down from 9.3 to 8.3, the arm has only got from -0.7 to
    // somewhere between 0.2 and 0.5. It needs the further 1.3 seconds to arrive.
    EXPECT_NEAR(rig.Arm("Right").y, 0.35f, 0.15f);
    rig.Wait(1.3);
    EXPECT_NEAR(rig.Arm("Right").y, 8.3f, 0.001f);
}

}  // namespace
}  // namespace Fennic::Velin
