/*
 * Moves a sign along the view and checks the scale that SignSize gives it one frame later. The
 * scale grows from 1 at 2 m to a limit of 1.51, and is 0 at 18 m and behind the eye. Going back to
 * 5 m and 2 m shows that a hidden sign recovers.
 */
#include "engine/player/WalkingRig.h"
#include "engine/text/interface/SignSize.h"
#include "host/panel/TextVisual.h"

namespace Fennic::Velin {
namespace {

TEST(SignSize, GrowsWithTheDistanceAndIsGoneWhereNobodyCanReadIt) {
    const struct {
        float ahead;  // metres from the eye, along the sign's back
        float scale;
    } cases[] = {{2, 1}, {5, 1.51f}, {16, 1.51f}, {18, 0}, {5, 1.51f}, {-5, 0}, {2, 1}};
    WalkingRig rig;
    const auto sign = Host::SceneObject::Create("Sign");
    sign->Add<Host::TextVisual>()->SetFontSize(0.072f);
    sign->Add<SignSize>();
    for (const auto& [ahead, scale] : cases) {
        sign->Place()->SetPosition(rig.Eye() + Host::Axis::Forward * ahead);
        rig.Frames(1);
        EXPECT_NEAR(sign->Place()->LocalScale().y, scale, 0.01f) << ahead << " m";
    }

    const auto closed = Host::SceneObject::Create("Closed");
    sign->Place()->SetParent(closed->Place());
    // A parent of scale zero is the edge case for working out a local scale, as 0 / 0 is not a
    // number.
    closed->Place()->SetLocalScale({0, 0, 0});
    rig.Frames(1);
    EXPECT_FALSE(rig.HasLogged("not a number"));
}

}  // namespace
}  // namespace Fennic::Velin
