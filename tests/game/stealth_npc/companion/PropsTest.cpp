/*
 * Plays a stroked prop and a patted prop through scripted hand movements and compares the answers
 * they give. PropRig steps the frames, writes down the result index when the general interaction
 * has closed, and opens it again straight away, so that a second answer from one use shows up as a
 * second digit. ExpectAnswers takes a table of uses through the same prop: respawn, play, take the
 * hand away, then compare.
 */
#include "engine/entities/VelinObjectController.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/stealth_npc/companion/CatRig.h"
#include "game/stealth_npc/companion/patting/BaseMountInteractionProp.h"
#include "game/stealth_npc/companion/patting/HandHold.h"

namespace Fennic::Solvane::Lily {
namespace {

constexpr glm::vec3 Head{0, 1.2f, 0.5f};

/// Opens the general interaction whenever it is closed, and notes the answers: 1 for a success, 2 for a failure.
class PropRig : public Interaction::ControlRig {
public:
    using ControlRig::ControlRig;

    void Begin() {
        prop->Despawn();
        Wait(0.6);
        prop->ForceSetVisible(true);
        prop->Spawn();
        General().Continue();
    }

    // The index is compared with a fraction, so part of a frame counts as a whole one: a length of
    // 2.5 frames runs three. Looking after each frame keeps two answers in a row apart.
    void Pass(double seconds) {
        for (int frame = 0; frame < seconds / ExactFrame; ++frame) {
            Frames(1);
            if (!General().IsEnabled()) {
                answers += std::to_string(General().LastInteractedIndex());
                General().Continue();
            }
        }
    }

    void Touch(const glm::vec3& point, double seconds, Host::Hand hand = Host::Hand::Right) {
        PutHand(point, hand, 0);
        Pass(seconds);
    }

    /// Moves the hand from side to side so many times.
    void Stroke(int count, float reach = 0.08f) {
        // The hand settles on the right first, so stroke 0 goes left and stroke 1 right. With the
        // default reach a stroke covers 0.16.
        Touch(Head + Host::Axis::Right * reach, 0.4);
        for (int stroke = 0; stroke < count; ++stroke) {
            Touch(Head + Host::Axis::Right * (stroke % 2 ? reach : -reach), 0.1);
        }
    }

    const Host::Ref<Velin::BaseMountInteractionProp> prop = The<Velin::BaseMountInteractionProp>();
    std::string answers;

private:
    static Velin::InteractionGeneralController& General() { return *VelinManager::Interaction()->General(); }
};

struct Use {
    const char* what;
    std::function<void(PropRig&)> play;
    const char* answers;
};

/// One prop serves all uses, so each also shows that the one before has left nothing behind.
void ExpectAnswers(PropRig& rig, std::initializer_list<Use> uses) {
    for (const auto& [what, play, answers] : uses) {
        const int patsBefore = CatRig::Pats();
        rig.Begin();
        play(rig);
        // This time goes through Pass too, so a late answer still counts for this use.
        rig.Touch(rig.Away, 0.7);
        EXPECT_EQ(std::exchange(rig.answers, ""), answers) << what;
        // The right side is worth 1 or 0: the pats must rise by exactly one for a success and stay
        // put otherwise. Without the std::string it would compare two pointers.
        EXPECT_EQ(CatRig::Pats() - patsBefore, answers == std::string("1")) << what;
    }
}

std::string StrokingProp(std::string_view fields) {
    return fmt::format(R"({{"$template": "Showroom/Stroking/Prop", "$position": [0, 1.2, 0.5], "$components": [
        {{"$type": "StrokingInteractionProp", "$part": true, "m_strokeCountDistance": 0.05, "m_failedHoverTime": 1,
          {}}}]}})",
                       fields);
}

void SetPaused(bool isPaused) {
    Pause::PauseSystem::Instance()->ChangePauseState(Pause::PauseType::MainMenu, isPaused);
}

// The times keep the causes apart. Five strokes take 0.4 + 5 * 0.1 = 0.9 seconds, well under the
// success time of 2, so the strokes themselves must bring the answer. The pause without a hand
// outlasts the failing time of 1, but the 0.7 seconds that ExpectAnswers adds after it do not.
TEST(StrokingProp, AnswersOnceForEachUse) {
    PropRig rig(StrokingProp(R"("m_allowSuccessTimer": true, "m_successTime": 2)"));
    ExpectAnswers(
        rig,
        {
            {"five strokes", [](PropRig& r) { r.Stroke(5); }, "1"},
            {"four strokes", [](PropRig& r) { r.Stroke(4); }, ""},
            {"strokes that are too short", [](PropRig& r) { r.Stroke(8, 0.04f); }, ""},
            {"a hand that stays", [](PropRig& r) { r.Touch(Head, 3); }, "1"},
            {"no hand", [](PropRig& r) { r.Pass(2.5); }, "2"},
            {"a hand that came once", [](PropRig& r) { r.Touch(Head, 0.2), r.Touch(r.Away, 2); }, ""},
            {"no hand during a pause", [](PropRig& r) { SetPaused(true), r.Pass(2), SetPaused(false); }, ""},
            {"strokes during a pause",
             [](PropRig& r) { r.Touch(Head, 0.4), SetPaused(true), r.Stroke(8), SetPaused(false); }, ""},
            {"a second hand that comes and goes",
             [](PropRig& r) {
                 r.Touch(Head, 0.2), r.Touch(Head, 0.1, Host::Hand::Left), r.Touch(r.Away, 0.1, Host::Hand::Left),
                     r.Stroke(5);
             },
             "1"},
            {"a hand that slips off", [](PropRig& r) { r.Touch(Head, 0.4), r.Touch(r.Away, 0.1), r.Stroke(5); }, "1"},
            {"despawned before its time is up", [](PropRig& r) { r.Pass(0.9), r.prop->Despawn(); }, ""},
        });
}

TEST(StrokingProp, HoldsAtOnceWithoutAnEasingTimeAndLetsGoAfterItsSuccess) {
    PropRig rig(StrokingProp(R"("m_standbySetupTime": 0)"));
    rig.Begin();
    rig.Touch(Head + Host::Axis::Right * 0.1f, 0.1);
    // The avatar's hand goes 35 percent of the way from 0.025 to the real hand at 0.1: 0.025 +
    // 0.35 * 0.075 = 0.05125.
    EXPECT_NEAR(FindAvatarHand(HandType::Right)->Position().x, glm::mix(0.025f, 0.1f, 0.35f), 0.001f);
    rig.Stroke(6);
    EXPECT_NEAR(FindAvatarHand(HandType::Right)->Position().x, 0.08f, 0.001f);
    EXPECT_EQ(rig.Named("Hair").LocalScale(), glm::vec3(1));
}

// The time-out is 1.5 seconds. An untouched prop sees just the 0.7 seconds in ExpectAnswers and
// stays silent, while the 3 seconds after the short touch run into the failure.
TEST(NadenadeProp, AnswersOnceForEachUseAndBendsTheEarsAboveIt) {
    PropRig rig(R"({"$position": [0, 1.2, 0.5],
        "$components": [{"$type": "LilyEarBender", "m_earR": {"m_bones": [{"m_transform": "#ear", "m_bendRelativeRotation": [0, 0, 50]}]}}],
        "$children": [{"$name": "Ear", "$id": "ear"}, {"$template": "Companion/Crown", "$id": "pat", "$components": [
            {"$type": "NadenadeProp", "m_result": "#pat", "m_nadenade": "#pat", "m_stroker": "#pat", "m_timeOut": 1.5},
            {"$type": "EntityAddonInteractionResultIndex", "m_defaultSuccessResultIndex": 1, "m_defaultFailedResultIndex": 2}]}]})");
    ExpectAnswers(
        rig, {
                 {"a pat", [](PropRig& r) { r.Touch(Head, 0.3); }, "1"},
                 {"no hand yet", [](PropRig&) {}, ""},
                 {"a short touch, and time runs out", [](PropRig& r) { r.Touch(Head, 0.04), r.Touch(r.Away, 3); }, "2"},
                 {"a pat that outlasts the time, with a gap",
                  [](PropRig& r) {
                      // A gap of 0.2 seconds does not end the pat; the 0.7 seconds in
                      // ExpectAnswers do.
                      r.Touch(Head, 2), r.Touch(r.Away, 0.2), r.Touch(Head + Host::Axis::Right * 0.1f, 0.5);
                      EXPECT_EQ(r.answers, "");
                  },
                  "1"},
                 {"no hand during a pause", [](PropRig& r) { SetPaused(true), r.Pass(2), SetPaused(false); }, ""},
                 {"a pat that a pause cuts short",
                  [](PropRig& r) {
                      // The hand leaves during the pause, so the answer has to wait until the
                      // pause is over.
                      r.Touch(Head, 0.3), SetPaused(true), r.Touch(r.Away, 1);
                      EXPECT_EQ(r.answers, "");
                      SetPaused(false);
                  },
                  "1"},
             });
    EXPECT_NEAR(rig.Named("Ear").LocalEulerAngles().z, 50, 1);
}

}  // namespace
}  // namespace Fennic::Solvane::Lily
