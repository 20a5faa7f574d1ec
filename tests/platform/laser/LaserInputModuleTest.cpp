/*
 * Plays whole interactions between lasers and their targets, from the simulated trigger to the
 * pointer events that arrive. Walls write the events they are asked to listen for into one shared
 * string; Run, PointAt, Press and Release let frames pass, then return and empty it, so a text
 * holds only what came since the last one. Other tests cover buttons on canvases, layer modes,
 * lasers that are switched off or destroyed, and the limit on their number.
 */
#include "platform/laser/LaserInputModule.h"

#include "host/base/Math.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/panel/Button.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/physics/Collider.h"
#include "host/pointer/InterfaceEvents.h"
#include "host/pointer/PointerSource.h"
#include "platform/PlayerRig.h"
#include "platform/laser/LaserPointerEventData.h"
#include "platform/laser/LaserTargetCanvas.h"

#include <gtest/gtest.h>

namespace Fennic::Platform {
namespace {

using VRDefine::HandType;
using VRDefine::LaserLayerMode;

// The pauses between clicks and the counting of double clicks rest on this length.
constexpr double FrameSeconds = 0.02;

class Lasers : public testing::Test {
protected:
    /// A wall of 1 m, 2 m ahead of both lasers. Whatever it is listened for is written down.
    Host::Ref<Host::Collider> MakeWall(const std::string& name, float x,
                                       std::initializer_list<Host::PointerKind> kinds) {
        const auto wall = Host::SceneObject::Create(name)->Add<Host::Collider>();
        wall->Self()->SetLayer(Host::Layers::Index("Prop"));
        // With its centre at 2.5, a wall of 1 m has its front at 2. A wall at x 0 reaches to 0.5,
        // where one at x 1 begins.
        wall->Place()->SetPosition({x, 0, 2.5f});
        const auto source = wall->Self()->Add<Host::PointerSource>();
        for (const Host::PointerKind kind : kinds) {
            source->AsObservable(kind)
                .Subscribe([this, name, kind](const Host::Ref<Host::PointerRecord>& record) {
                    told += fmt::format("{} {}; ", name, Host::EnumText(kind));
                    // Overwritten by each event, so a test sees the values of the latest one.
                    clickCount = record->clickCount;
                    hand = LaserPointerEventDataExtension::GetLaserController(record)->TrackerHandType();
                })
                .AddTo(this->rig.Hub().Get());
        }
        return wall;
    }

    /// Turns the right laser so that it meets the walls there, and lets frames pass.
    std::string PointAt(float x, int frames = 1) {
        const auto laser = rig.RightLaser()->Place();
        // The direction is given in the parent's space, so x keeps its meaning when the parent is
        // moved or turned.
        laser->SetForward(laser->Parent()->DirectionToWorld({x, 0, 2}));
        return Run(frames);
    }
    std::string Run(int frames = 1) {
        rig.world.Run(frames, FrameSeconds);
        return std::exchange(told, {});
    }

    std::string Press() {
        rig.headset->right.trigger = 1;
        return Run(3);
    }
    std::string Release() {
        rig.headset->right.trigger = 0;
        return Run(3);
    }

    PlayerRig rig{{.device = "oculus"}};
    std::string told;
    int clickCount = 0;
    HandType hand = HandType::None;
};

using enum Host::PointerKind;

TEST_F(Lasers, PressAndClick) {
    MakeWall("A", 0, {Enter, Exit, Down, Up, Click});
    EXPECT_EQ(Run(2), "A Enter; ");
    EXPECT_EQ(Press(), "A Down; ");
    EXPECT_EQ(Release(), "A Up; A Click; ");
    EXPECT_EQ(hand, HandType::Right);
    EXPECT_EQ(clickCount, 1);
    Press();
    Release();
    // The second click follows within a few frames and counts as 2. After a pause of 20 frames,
    // which is 0.4 seconds, the count starts again at 1.
    EXPECT_EQ(clickCount, 2);
    Run(20);
    Press();
    Release();
    EXPECT_EQ(clickCount, 1);
    Press();
    // This button gives TriggerAction on the right hand too, so pressing and releasing it while
    // the trigger is pulled changes nothing.
    rig.headset->right.Press(Host::HandControl::PrimaryButton);
    Run(3);
    rig.headset->right.Release(Host::HandControl::PrimaryButton);
    EXPECT_EQ(Run(3), "") << "the trigger is still pulled";
    EXPECT_EQ(PointAt(1), "A Exit; ");
    // Released away from the wall, the press still ends with Up on A, but without a Click.
    EXPECT_EQ(Release(), "A Up; ");
}

TEST_F(Lasers, ClickWhatTheyPointedAtWhenTheTriggerWasPulled) {
    MakeWall("A", 0, {Down, Up, Click});
    MakeWall("B", 1, {Down, Up, Click});
    Run(2);
    rig.headset->right.trigger = 1;
    // The text of this frame is dropped, and Down still shows in the next one: the press arrives
    // later than the trigger moves. It goes to A although the laser has been turned to B by then.
    Run();
    rig.headset->right.trigger = 0;
    EXPECT_EQ(PointAt(1, 3), "A Down; A Up; A Click; ");
}

TEST_F(Lasers, ClickButtonsOnCanvases) {
    const auto canvas = Host::SceneObject::Create("Canvas");
    canvas->Place()->SetPosition({0, 0, 2});
    canvas->Add<Host::Panel>();
    canvas->Add<LaserTargetCanvas>();
    const auto button = Host::SceneObject::Create("Button", canvas->Place());
    button->SetLayer(Host::Layers::Index("UI"));
    button->Add<Host::PanelRect>()->SetSize({1, 1});
    button->Add<Host::PanelImage>();
    int clicks = 0;
    button->Add<Host::Button>()->ClickedAsObservable().Subscribe([&] { ++clicks; }).AddTo(button.Get());
    Run(3);
    // The canvas is 2 m away, and the beam ends 0.01 before it.
    EXPECT_NEAR(rig.RightLaser()->CurrentLength(), 1.99f, 1e-3);
    Press();
    EXPECT_EQ(clicks, 0);
    Release();
    EXPECT_EQ(clicks, 1);
    // The button is 1 wide around x 0, so 0.6 is beyond its edge and the click does not count.
    PointAt(0.6f);
    Press();
    Release();
    EXPECT_EQ(clicks, 1);

    // A hand that reaches for the button may be in it.
    PointAt(0);
    canvas->Place()->SetPosition(rig.RightLaser()->Place()->PointToWorld({0, 0, -0.05f}));
    Press();
    Release();
    EXPECT_EQ(clicks, 2);
}

TEST_F(Lasers, DragOnlyFromTheThresholdOn) {
    MakeWall("A", 0, {PotentialDrag, DragBegin, Drag, DragEnd});
    MakeWall("B", 1, {Drop});
    Run(2);
    EXPECT_EQ(Press(), "A PotentialDrag; ");
    // The threshold lies between 0.19 and 0.21. Both are still on A, so it is the way moved that
    // starts the drag, not leaving the wall.
    EXPECT_EQ(PointAt(0.19f), "");
    EXPECT_EQ(PointAt(0.21f), "A DragBegin; A Drag; ");
    // A laser at rest sends no further Drag.
    EXPECT_EQ(PointAt(0.21f, 2), "");
    EXPECT_EQ(PointAt(1), "A Drag; ");
    // The drag stays with A while the laser points at B. On release, B gets its Drop before A
    // hears the end.
    EXPECT_EQ(Release(), "B Drop; A DragEnd; ");
}

TEST_F(Lasers, DragNothingWhenTheySwayToTheNextWallAndBack) {
    MakeWall("A", 0, {Down, Click, Drag});
    MakeWall("B", 1, {});
    // 0.45 and 0.55 lie on either side of the border between the walls, yet only 0.1 apart, which
    // is less than a drag needs. The click therefore still goes to A.
    PointAt(0.45f, 3);
    rig.headset->right.trigger = 1;
    Run();
    EXPECT_EQ(PointAt(0.55f), "A Down; ");
    EXPECT_EQ(PointAt(0.45f, 2), "");
    EXPECT_EQ(Release(), "A Click; ");
}

TEST_F(Lasers, DragAsFarAsTheyMoveWhereverTheWallStands) {
    const auto wall = MakeWall("A", 0, {DragBegin, Drag});
    const auto far = Host::SceneObject::Create("Far");
    far->Place()->SetPose({{50, 0, 80}, Host::EulerRotation({0, 130, 0})});
    // Wall and laser hang on the same parent with their local places kept, so turning the parent
    // carries both along. The beam then sweeps through the world without moving over the wall,
    // which must not count as a drag.
    wall->Place()->SetParent(far->Place(), false);
    rig.RightLaser()->Place()->SetParent(far->Place(), false);
    Run(2);
    Press();
    far->Place()->SetRotation(Host::EulerRotation({1, 131, 0}));  // both sway with his head
    EXPECT_EQ(Run(2), "");
    EXPECT_EQ(PointAt(0.19f), "");
    EXPECT_EQ(PointAt(0.21f), "A DragBegin; A Drag; ");
}

TEST_F(Lasers, LeaveWhatTheyPointAtWhenTheyAreSwitchedOff) {
    MakeWall("A", 0, {Enter, Exit, Up, Click});
    Run(2);
    Press();
    rig.RightLaser()->SetEnabled(false);
    // Switching off only leaves the wall. The press stays open: Up comes when the laser is
    // destroyed, and without a Click.
    EXPECT_EQ(Run(), "A Exit; ");
    rig.RightLaser()->SetEnabled(true);
    EXPECT_EQ(Run(), "A Enter; ");
    Host::DestroyNow(rig.RightLaser());
    EXPECT_EQ(Run(), "A Up; A Exit; ");
}

TEST_F(Lasers, MayBeDestroyedByWhatTheyPointAt) {
    const auto wall = MakeWall("A", 0, {Enter, Exit, Down, Up, Click});
    const auto source = wall->Self()->Get<Host::PointerSource>();
    for (const Host::PointerKind kind : {Enter, Down, Up, Click}) {
        const auto original = rig.RightLaser();
        // The original is switched off so that only the clone meets the wall; each round uses up
        // one clone.
        original->SetEnabled(false);
        Run(2);
        const auto laser = Host::Clone(original);
        laser->SetEnabled(true);
        // Watches the memory without keeping it alive. Inside the handler the laser is already
        // destroyed, but its memory has to last until the module is done with it.
        const std::weak_ptr memory = Host::PinOf(*laser);
        const auto destroying = source->AsObservable(kind).Take(1).Subscribe([&] {
            Host::DestroyNow(laser->Self());
            EXPECT_FALSE(memory.expired()) << "the module still works with it";
        });
        std::string events = Run(2);
        for (const bool isDown : {true, false}) {
            // False once the laser is destroyed, which in the round for Enter happens before the
            // first change of the trigger.
            if (laser) {
                laser->OnTriggerChanged(isDown);
            }
            events += Run(2);
        }
        EXPECT_FALSE(laser) << events;
        // Whichever event destroyed the laser, the wall is left last.
        EXPECT_TRUE(events.ends_with("A Exit; ")) << events;
    }
}

TEST_F(Lasers, HitTheLayersOfTheHighestMode) {
    const auto wall = MakeWall("A", 0, {Enter});
    Run(2);
    const auto module = LaserInputModule::Instance();
    const auto menu = std::make_shared<int>();
    const auto isHit = [&] {
        Run();
        // With nothing hit the length is 1.99, so anything clearly shorter is a hit; the wall's
        // front is now at 1 m.
        return rig.RightLaser()->CurrentLength() < 1.98f;
    };
    wall->Place()->SetPosition({0, 0, 1.5f});
    EXPECT_TRUE(isHit());
    module->ReserveLayerMode(LaserLayerMode::IgnoreObject, menu);
    EXPECT_FALSE(isHit());
    // A second reservation by the same owner replaces its first.
    module->ReserveLayerMode(LaserLayerMode::Normal, menu);
    EXPECT_TRUE(isHit());
    // Another owner's Nothing outranks the Normal of menu, which applies again once the wall gives
    // its reservation up.
    module->ReserveLayerMode(LaserLayerMode::Nothing, wall);
    EXPECT_FALSE(isHit());
    module->DisposeLayerMode(wall);
    EXPECT_TRUE(isHit());
    wall->Self()->SetLayer(0);
    EXPECT_FALSE(isHit());
}

TEST_F(Lasers, AreFourAtMost) {
    MakeWall("A", 0, {Enter, Exit});
    Run(2);
    std::vector<Host::Ref<LaserController>> more;
    for (int i = 0; i < 4; ++i) {
        // The rig brings two lasers, so the first two clones fill the four places. The third and
        // the fourth are too many, but only one line is logged.
        more.push_back(Host::Clone(rig.RightLaser()));
        Run(2);
    }
    ASSERT_EQ(rig.log.size(), 1u);
    EXPECT_NE(rig.log[0].find("too many lasers"), std::string::npos) << rig.log[0];
    EXPECT_GT(more[2]->CurrentLength(), 0);
    told.clear();
    Host::DestroyNow(more[0]->Self());
    EXPECT_EQ(Run(2), "A Exit; A Enter; ");  // the fifth takes its place
}

}  // namespace
}  // namespace Fennic::Platform
