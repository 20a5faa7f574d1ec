/*
 * Starts one gauge before an extended dream change and one after it, then checks in the middle of
 * the change that both are held back and that the talk mark has closed. The change is finished
 * last.
 */
#include "game/devices/scene/gauges/IndicatorBase.h"
#include "game/exploration/VisorRig.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/stealth_npc/npc/NPCTalkPanelController.h"

namespace Fennic::Solvane::NPC {
namespace {

TEST(TalkMark, ClosesAndEvenParallelableGaugesWaitWhileTheDreamChanges) {
    using State = Indicator::IndicatorBase::State;
    VisorRig rig("ShowroomVisor", {{"showroom/visor/ShowroomVisor.json", R"({ "$name": "Hands")", R"(
        {"$name": "Early", "$components": [{"$type": "TweenFillableIndicator", "m_parallelable": true, "m_duration": 0.1}]},
        {"$name": "Late", "$components": [{"$type": "TweenFillableIndicator", "m_parallelable": true}]},
        {"$position": [0, 0, 2], "$components": [{"$type": "NPCSpawner", "List": "Street/People", "ID": 1}]},
        {"$name": "Hands")"}});
    const auto mark = The<NPCTalkPanelController>();
    const auto early = Find("Early")->Get<Indicator::IndicatorBase>();
    const auto late = Find("Late")->Get<Indicator::IndicatorBase>();
    rig.RunUntil([&] { return mark->IndicaterTalkable && mark->State() == NPCTalkPanelController::FadeState::Opened; });
    early->Play();
    // This frame lets the early gauge start playing before the change begins.
    rig.RunFrame();

    const Host::Task<> change = Visor::ExtendedDreamSystem::Instance()->TryExtendedDreamAsync({});
    late->Play();
    rig.Wait(0.25);
    EXPECT_TRUE(mark->IndicaterTalkable);
    EXPECT_EQ(mark->State(), NPCTalkPanelController::FadeState::Closed);
    // Its duration is 0.1, so after 0.25 seconds it would be done if the change did not hold it
    // where it was.
    EXPECT_EQ(early->CurrentState(), State::Playing);
    EXPECT_EQ(late->CurrentState(), State::Idle);
    rig.Finish(change);
}

}  // namespace
}  // namespace Fennic::Solvane::NPC
