/*
 * Moves a player around a talkable person and checks when her mark opens, when it can be touched,
 * where it stands and which motion it plays. MarkRig adds a mark with an area to the town and
 * reads the fade state, the interaction layers and the panel's motion. The later tests work the
 * mark with a pointer or a hand, and check that one that merely stays there starts no further
 * talk.
 */
#include "engine/characters/SubQuestManager.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/stealth_npc/npc/NPCTalkPanelController.h"
#include "game/stealth_npc/npc/TownRig.h"
#include "host/interaction/Interactable.h"

namespace Fennic::Solvane::NPC {
namespace {

using Motion = NPCTalkPanel::MotionName;

/// Anna's mark keeps to a sector of 120 degrees, and she is talkable right after a sequence.
struct MarkRig : TownRig {
    explicit MarkRig(Device device = Device::Mouse, std::vector<Edit> edits = {})
        : TownRig(Listed(Person("Anna", R"({"$type": "NPCTalkProcessor", "$part": true,
                                            "m_setting": {"TalkableRangeDegree": 120, "ReTalkableWaitSecond": 0}})",
                                R"({"$part": "TalkMark", "$components": [
                                    {"$type": "NPCTalkPanelController", "$part": true, "m_areaTransform": "#area"}]})"),
                         Waiting("Story", 5), R"({"$name": "MarkArea", "$id": "area"})"),
                  std::move(edits), device) {}

    bool IsMarkOpen() const { return mark->State() == NPCTalkPanelController::FadeState::Opened; }
    // This asks for interaction layers and not whether the spot is enabled, since an enabled spot
    // can still be out of reach.
    bool IsTouchable() const { return spot->GetInteractionLayers() != Host::InteractionLayers(); }
    Motion Playing() const { return Below<NPCTalkPanelSelecter>("Anna")->TargetPanel()->CurrentMotion(); }

    const Host::Ref<NPCTalkPanelController> mark = The<NPCTalkPanelController>();
    const Host::Ref<Host::Interactable> spot = Below<Host::Interactable>("Anna");
};

TEST(TalkMark, OpensAndStandsByWhereThePlayerIsAndLooks) {
    // The sector of 120 degrees reaches 60 to either side, so a player at 40 has the mark at 40,
    // while -100 and 170 are cut to -60 and 60. At 170 the mark is open but cannot be touched.
    // Looking aside by 40 degrees keeps it open and 46 closes it; 0.25 is too near and 4.2 too
    // far.
    const struct {
        float distance, round, aside;
        bool isOpen, isTouchable;
        float markRound;
    } cases[] = {
        {2, 0, 0, true, true, 0},         {2, 40, 0, true, true, 40},   {0.25f, 0, 0, false, false, 0},
        {4.2f, 0, 0, false, false, 0},    {2, 0, -40, true, true, 0},   {2, 0, -46, false, false, 0},
        {3.9f, -100, 0, true, true, -60}, {3, 170, 0, true, false, 60},
    };
    MarkRig rig;
    for (const auto& [distance, round, aside, isOpen, isTouchable, markRound] : cases) {
        SCOPED_TRACE(fmt::format("{} m, {} degrees round, looking {} aside", distance, round, aside));
        rig.StandAt(distance, round, aside);
        EXPECT_EQ(rig.IsMarkOpen(), isOpen);
        EXPECT_EQ(rig.IsTouchable(), isTouchable);
        EXPECT_EQ(rig.Playing(), isOpen ? Motion::Normal : Motion::FrameOut);
        // The mark hangs 1.4 above the feet and 0.3 out from them, turned about the upright axis.
        // Its place is checked even when it is closed.
        const glm::vec3 place = rig.Feet + Host::AxisRotation(markRound, Host::Axis::Up) * glm::vec3(0, 1.4f, -0.3f);
        EXPECT_LT(glm::distance(rig.mark->Place()->Position(), place), 0.01f);
    }
    EXPECT_EQ(rig.Named("MarkArea").Position(), rig.Feet) << "The area is kept at the base.";
    EXPECT_TRUE(rig.spot->IsActiveAndEnabled());
    rig.StandAt(15.1f);
    EXPECT_FALSE(rig.spot->IsActiveAndEnabled());
}

TEST(TalkMark, StaysClosedWhileThePlayerIsOccupied) {
    MarkRig rig;
    rig.StandAt(2);
    const auto quests = SubQuest::SubQuestManager::Instance();
    // The first entry takes no notice of its flag: the same command is played twice, to open the
    // menu and to close it again.
    const std::function<void(bool)> occupations[] = {
        [&](bool) { rig.Play("info menu:\nwait: 1"); },
        [&](bool isOn) { quests->SetSubQuestPlaying(isOn); },
        [&](bool isOn) { quests->SetNPCTalking(isOn ? rig.Named("Story").Self() : nullptr); },
    };
    for (const auto& occupy : occupations) {
        for (const bool isOccupied : {true, false}) {
            occupy(isOccupied);
            rig.Frames(2);
            EXPECT_EQ(rig.IsMarkOpen(), !isOccupied);
            EXPECT_EQ(rig.IsTouchable(), !isOccupied);
        }
    }

    const auto story = rig.The<Velin::BaseSequenceComponent>("Story");
    story->Play();
    rig.RunUntil([&] { return !story->IsProcessing(); });
    // The mark comes back about one second after the sequence, between 0.9 and 1.1, although the
    // rig sets ReTalkableWaitSecond to 0.
    rig.Wait(0.9);
    EXPECT_FALSE(rig.IsMarkOpen()) << "He may click once too often.";
    rig.Wait(0.2);
    EXPECT_TRUE(rig.IsMarkOpen());
}

TEST(TalkMark, ShowsWhatTheHandDoes) {
    MarkRig rig;
    rig.StandAt(2);
    rig.Play("point at: TalkSpot");
    rig.RunUntil([&] { return rig.Playing() == Motion::Select; });
    rig.Wait(2);
    EXPECT_FALSE(rig.The<NPCTalkProcessor>()->Talking()) << "He only rests the pointer there.";
    rig.Play("look at: Glitter");
    rig.RunUntil([&] { return rig.Playing() == Motion::Normal; });
    rig.Play("talk to: Anna");
    rig.Wait(0.5);
    EXPECT_EQ(rig.Playing(), Motion::Activate);
}

TEST(TalkMark, GoesOnInANewSkinOrStaysClosed) {
    MarkRig rig;
    const auto anna = rig.The<NPCTalkProcessor>();
    for (const float distance : {2.0f, 6.0f, 2.0f}) {
        rig.StandAt(distance);
        // The list begins and ends with SubQuest, so from the second distance on, the first
        // request is for the skin that she already has. At 6 a new skin must not open the mark.
        for (const auto skin : {TalkPanelRequest::SubQuest, TalkPanelRequest::Mob, TalkPanelRequest::SubQuest}) {
            anna->ChangeTalkPanelSkin(skin);
            rig.Frames(2);
            EXPECT_EQ(rig.Playing() == Motion::Normal, distance < 4) << distance;
        }
    }
}

TEST(TalkMark, TakesOneTalkForEachTouch) {
    const std::string area = R"({ "$type": "Collider", "m_shape": "Sphere", "m_radius": 0.11, "m_isTrigger": true })";
    const std::string skin = R"({ "$template": "Townspeople/MarkSkin", "$name": "Normal")";
    const std::string areaBelow = R"({"$components": [)" + area + "]}, ";
    // The first edit takes the collider off its object, and the second puts it on a new one in
    // front of the skin named Normal.
    MarkRig rig(TownRig::Device::Headset, {{"townspeople/talk_mark.json", area + ",", ""},
                                           {"townspeople/talk_mark.json", skin, areaBelow + skin}});
    const auto anna = rig.The<NPCTalkProcessor>();
    const auto isTalking = [&] { return anna->Talking(); };
    rig.StandAt(1.1f);
    for (int touch = 0; touch < 2; ++touch) {
        rig.PutHand(rig.spot->Place()->Position());
        rig.RunUntil(isTalking);
        rig.Wait(1);
        anna->RequestEndTalk();
        rig.RunUntil([&] { return !isTalking() && rig.IsMarkOpen(); });
        rig.Wait(2);
        EXPECT_FALSE(isTalking()) << "His hand still rests there.";
        // The hand turns away with the player and comes back with him, which must not pass for a
        // new touch. Drawing it back to his side, below, is what allows the next one.
        rig.Play("turn: 90 0.4\nwait: 0.5\nturn: -90 0.4\nwait: 2");
        EXPECT_FALSE(isTalking()) << "It has gone round with him.";
        rig.PutHand(rig.Eyes() + glm::vec3(0.3f, -0.6f, 0), Host::Hand::Right, 10);
    }

    rig.PutHand(rig.spot->Place()->Position());
    rig.RunUntil(isTalking);
    anna->RequestEndTalk();
    rig.RunUntil([&] { return !isTalking(); });
    // He now looks away, which keeps the mark closed, draws his hand back and puts it on the spot
    // before he turns round again. This touch is a new one, so it must start a talk once the mark
    // opens.
    rig.StandAt(1.1f, 0, 90);
    const glm::vec3 spot = rig.spot->Place()->Position();
    rig.PutHand(rig.Eyes() + glm::vec3(0.3f, -0.6f, 0), Host::Hand::Right, 10);
    rig.PutHand(spot);
    rig.StandAt(1.1f);
    rig.PutHand(spot);
    rig.Wait(2);
    EXPECT_TRUE(isTalking()) << "He has come back before the mark opened.";
}

TEST(TalkMark, TakesNoClickTooManyFromAPointerThatRestsThere) {
    MarkRig rig;
    const auto anna = rig.The<NPCTalkProcessor>();
    rig.StandAt(1.5f);
    rig.Play("talk to: Anna");
    anna->RequestEndTalk();
    // Twenty clicks of 0.25 seconds go on for 5 seconds, long enough for the mark to open again
    // under the resting pointer. A turn of 30 degrees then takes the pointer off, and the next
    // talk can start.
    for (int click = 0; click < 20; ++click) {
        rig.Play("press: left\nwait: 0.05\nrelease: left\nwait: 0.2");
    }
    EXPECT_TRUE(rig.IsMarkOpen());
    EXPECT_FALSE(anna->Talking());
    rig.Play("turn: 30 0.2\nwait: 0.2\ntalk to: Anna");
    EXPECT_TRUE(anna->Talking());
}

}  // namespace
}  // namespace Fennic::Solvane::NPC
