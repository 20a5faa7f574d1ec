#include "engine/characters/SubQuestManager.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/stealth_npc/npc/NPCTalkPanelController.h"
#include "game/stealth_npc/npc/TownRig.h"
#include "host/interaction/Interactable.h"

namespace Fennic::Solvane::NPC {
namespace {

using Motion = NPCTalkPanel::MotionName;

class OpenMenu final : public Velin::BaseGameMenuController {
    HOST_TYPE(OpenMenu, Velin::BaseGameMenuController)

    Host::Task<> InitializeAsync() override { return {}; }
    Host::Task<> DisposeAsync() override { return {}; }
    void UpdateOpenability(bool) override {}
    bool IsOpen() const override { return true; }
    void Open() override {}
    void Close() override {}
    void ForceClose() override {}
};

/// Anna's mark keeps to a sector of 120 degrees, and she is talkable right after a sequence.
struct MarkRig : TownRig {
    MarkRig()
        : TownRig(Listed(Person("Anna", R"({"$type": "NPCTalkProcessor", "$part": true,
                                            "m_setting": {"TalkableRangeDegree": 120, "ReTalkableWaitSecond": 0}})"),
                         Waiting("Story", 5))) {}

    bool IsOpen() const { return mark->State() == NPCTalkPanelController::FadeState::Opened; }
    bool IsTouchable() const { return spot->GetInteractionLayers() != Host::InteractionLayers(); }
    Motion Playing() const { return Below<NPCTalkPanelSelecter>("Anna")->TargetPanel()->CurrentMotion(); }

    const Host::Ref<NPCTalkPanelController> mark = The<NPCTalkPanelController>();
    const Host::Ref<Host::Interactable> spot = Below<Host::Interactable>("Anna");
};

TEST(TalkMark, OpensAndStandsByWhereThePlayerIsAndLooks) {
    const struct {
        float distance, round, aside;
        bool isOpen, isTouchable;
        float markRound;
    } cases[] = {
        {2, 0, 0, true, true, 0},      {2, 40, 0, true, true, 40},   {0.6f, 0, 0, false, false, 0},
        {4.2f, 0, 0, false, false, 0}, {2, 0, -40, true, true, 0},   {2, 0, -46, false, false, 0},
        {3, -100, 0, true, true, -60}, {3, 170, 0, true, false, 60},
    };
    MarkRig rig;
    for (const auto& [distance, round, aside, isOpen, isTouchable, markRound] : cases) {
        SCOPED_TRACE(fmt::format("{} m, {} degrees round, looking {} aside", distance, round, aside));
        rig.StandAt(distance, round, aside);
        EXPECT_EQ(rig.IsOpen(), isOpen);
        EXPECT_EQ(rig.IsTouchable(), isTouchable);
        EXPECT_EQ(rig.Playing(), isOpen ? Motion::Normal : Motion::FrameOut);
        const glm::vec3 place = rig.Feet + Host::AxisRotation(markRound, Host::Axis::Up) * glm::vec3(0, 1.4f, -0.67f);
        EXPECT_LT(glm::distance(rig.mark->Place()->Position(), place), 0.01f);
    }
    EXPECT_TRUE(rig.spot->IsActiveAndEnabled());
    rig.StandAt(15.1f);
    EXPECT_FALSE(rig.spot->IsActiveAndEnabled());
}

TEST(TalkMark, StaysClosedWhileThePlayerIsOccupied) {
    MarkRig rig;
    rig.StandAt(2);
    Host::Types().Add<OpenMenu>();
    const auto menu = Host::SceneObject::Create("Menu")->Add<OpenMenu>();
    auto& mainMenu = const_cast<Host::Ref<Velin::BaseGameMenuController>&>(Velin::VelinManager::MainMenuController());
    const auto quests = SubQuest::SubQuestManager::Instance();
    const std::function<void(bool)> occupations[] = {
        [&](bool isOn) { mainMenu = isOn ? menu : nullptr; },
        [&](bool isOn) { quests->SetSubQuestPlaying(isOn); },
        [&](bool isOn) { quests->SetNPCTalking(isOn ? menu->Self() : nullptr); },
    };
    for (const auto& occupy : occupations) {
        for (const bool isOccupied : {true, false}) {
            occupy(isOccupied);
            rig.Frames(2);
            EXPECT_EQ(rig.IsOpen(), !isOccupied);
            EXPECT_EQ(rig.IsTouchable(), !isOccupied);
        }
    }

    const auto story = rig.The<Velin::BaseSequenceComponent>("Story");
    story->Play();
    rig.RunUntil([&] { return !story->IsProcessing(); });
    rig.Wait(0.06);
    EXPECT_FALSE(rig.IsOpen());
    rig.Wait(0.08);
    EXPECT_TRUE(rig.IsOpen());
}

TEST(TalkMark, ShowsWhatTheHandDoes) {
    MarkRig rig;
    rig.StandAt(2);
    rig.Play("point at: TalkSpot");
    rig.RunUntil([&] { return rig.Playing() == Motion::Select; });
    rig.Play("look at: Glitter");
    rig.RunUntil([&] { return rig.Playing() == Motion::Normal; });
    rig.Wait(1);
    EXPECT_FALSE(rig.The<NPCTalkProcessor>()->Talking());
    rig.Play("talk to: Anna");
    rig.Wait(0.5);
    EXPECT_EQ(rig.Playing(), Motion::Activate);
}

}  // namespace
}  // namespace Fennic::Solvane::NPC
