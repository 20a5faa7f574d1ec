/*
 * Hangs constraints on one shared object, gives them weighted sources and runs whole frames to see
 * where the object ends up. Every change to a source or constraint is followed by a run of the
 * world before the transform is read again, mostly as text rounded to three decimals.
 */
#include "host/animation/Constraints.h"

#include "AnimationTest.h"
#include "host/base/Math.h"
#include "host/frame/FrameLoop.h"
#include "host/objects/Destruction.h"

namespace Host {
namespace {

class ConstraintsTest : public AnimationTest {
protected:
    static Ref<Transform> At(const glm::vec3& position, const Ref<Transform>& parent = nullptr) {
        const auto place = SceneObject::Create("Source", parent)->Place();
        place->SetLocalPosition(position);
        return place;
    }

    Ref<Transform> m_place = SceneObject::Create("Object")->Place();
};

TEST_F(ConstraintsTest, FollowsItsSources) {
    const auto source = At({0, 1, 0});
    source->SetEulerAngles({0, 90, 0});
    source->SetLocalScale({2, 2, 2});
    const auto follow = m_place->Self()->Add<FollowConstraint>();
    follow->AddSource({source, 1});
    // The offset is in the source's own space: the scale makes (0, 0, 1) into (0, 0, 2), the 90
    // degree turn makes that (2, 0, 0), and the source's place adds (0, 1, 0). The yaw is 90 + 30
    // = 120.
    follow->SetPositionOffset(0, {0, 0, 1});
    follow->SetRotationOffset(0, {0, 30, 0});
    m_world.Run();
    EXPECT_EQ(ToText(m_place->Position()), "(0 0 0)");  // not active yet
    follow->SetIsActive(true);
    m_world.Run();
    EXPECT_EQ(ToText(m_place->Position()), "(2 1 0)");
    EXPECT_NEAR(m_place->EulerAngles().y, 120, 1e-3f);
}

TEST_F(ConstraintsTest, WeighsThoseThatLive) {
    const auto follow = m_place->Self()->Add<FollowConstraint>();
    const auto size = m_place->Self()->Add<SizeConstraint>();
    const auto far = At({4, 0, 0});
    far->SetLocalScale({3, 3, 3});
    for (const auto& constraint : m_place->Self()->GetAll<Constraint>()) {
        constraint->AddSource({At({0, 0, 0}), 0.5f});
        constraint->AddSource({far, 1.5f});
        constraint->AddSource({At({9, 9, 9}, m_place), 1});  // hangs on the object itself
        constraint->SetIsActive(true);
    }
    m_world.Run();
    // The source below the object is left out, so the weights sum to 2: (0.5 * 0 + 1.5 * 4) / 2 =
    // 3, and for the size (0.5 * 1 + 1.5 * 3) / 2 = 2.5.
    EXPECT_EQ(ToText(m_place->Position()), "(3 0 0)");
    EXPECT_EQ(ToText(m_place->WorldScale()), "(2.5 2.5 2.5)");
    DestroyNow(far->Self());
    m_world.Run();
    EXPECT_EQ(ToText(m_place->Position()), "(0 0 0)");
    // Now just the object's own child is left as a source, which does not count, so a position set
    // by hand must stay.
    follow->SetSource(0, {});
    m_place->SetPosition({1, 2, 3});
    m_world.Run();
    EXPECT_EQ(ToText(m_place->Position()), "(1 2 3)");
}

TEST_F(ConstraintsTest, LooksAtItsSource) {
    const auto look = m_place->Self()->Add<LookConstraint>();
    look->AddSource({At({3, 0, 3}), 1});
    look->SetIsActive(true);
    m_world.Run();
    EXPECT_NEAR(m_place->EulerAngles().y, 45, 1e-3f);
    // A source at the object's own place gives no direction to look in, so the 45 degrees from
    // before stay.
    look->SetSource(0, {At({0, 0, 0}), 1});
    m_world.Run();
    EXPECT_NEAR(m_place->EulerAngles().y, 45, 1e-3f);
}

TEST_F(ConstraintsTest, ComesAfterWhatItHangsOn) {
    // A hangs on what is below B, and B on something that moves late.
    const auto a = m_place;
    const auto b = At({0, 0, 0});
    const auto hand = At({0, 0, 0});
    const auto follow = [](const Ref<Transform>& place, const Ref<Transform>& source) {
        const auto constraint = place->Self()->Add<FollowConstraint>();
        constraint->AddSource({source, 1});
        constraint->SetIsActive(true);
    };
    // The constraint of A is added before that of B. Run in that order, A would see where B was a
    // frame ago and end at (1 1 0).
    follow(a, At({0, 1, 0}, b));
    follow(b, hand);
    const auto moving = FrameLoop::Running().Add(FrameSlot::LateHooks, [&] { hand->Translate({1, 0, 0}); });
    m_world.Run(2);
    EXPECT_EQ(ToText(a->Position()), "(2 1 0)");
}

}  // namespace
}  // namespace Host
