/*
 * Follows pooled components from creation through sleep to reuse and destruction.
 * PoolObjectContainer is an object with its own prefab and instances, while PoolObject keeps one
 * pool for a whole class and is used through static calls. Instances return by RequestPool,
 * AddPool or Pool, and the next Create prefers them to new ones. Slow reservations are tested with
 * a faked clock, so the result does not depend on the machine.
 */
#include "foundation/core/PoolObject.h"
#include "foundation/core/PoolObjectContainer.h"

#include "TestWorld.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

class Icon final : public PoolableComponent {
    HOST_TYPE(Icon, PoolableComponent)
};

class PoolTest : public testing::Test {
protected:
    PoolTest() {
        world.Know<Icon>();
        for (auto* const each : {&pool, &other}) {
            each->SetPrefab(Host::SceneObject::Create("Icon")->Add<Icon>());
        }
        pool.SetDefaultParentTransform(room->Place());
    }

    // Has to come first, because the room below is created while the members are initialized.
    TestWorld world;
    Host::Ref<Host::SceneObject> room = Host::SceneObject::Create("Room");
    PoolObjectContainer<Icon> pool;
    PoolObjectContainer<Icon> other;
};

TEST_F(PoolTest, HandsOutAgainWhatCameBack) {
    std::string told;
    const auto making = pool.ObjectInstantiatedAsObservable().Subscribe([&](const Host::Ref<Icon>& icon) {
        told += icon->IsActivePoolable() ? "active?;" : "made;";
        icon->OnActiveAsObservable().Subscribe([&] { told += "active;"; }).AddTo(icon.Get());
        // Bound to the room and not to the icon, so that it still hears the stream end when the
        // icon is destroyed.
        icon->OnSleepAsObservable().Subscribe([&] { told += "sleep;"; }, [&] { told += "end;"; }).AddTo(room.Get());
    });
    const auto icon = pool.Create();
    EXPECT_EQ(icon->Place()->Parent(), room->Place());
    icon->RequestPool();
    icon->RequestPool();
    EXPECT_EQ(pool.Create(), icon);
    // An instance is announced before it becomes active, and the second RequestPool adds no second
    // sleep.
    EXPECT_EQ(told, "made;active;sleep;active;");

    other.AddPool(icon);  // it goes home
    EXPECT_NE(other.Create(), icon);
    Host::DestroyNow(icon->Self());
    EXPECT_EQ(told, "made;active;sleep;active;sleep;end;");
    EXPECT_NE(pool.Create(), nullptr);
    // The destroyed icon is still counted beside its replacement.
    EXPECT_EQ(pool.Instances().size(), 2u);
}

TEST_F(PoolTest, EndsWithItsInstances) {
    const auto icon = pool.Create();
    pool.Dispose();
    pool.Dispose();
    // An instance may still ask to go back after its pool has been disposed.
    icon->RequestPool();
    world.Run();
    EXPECT_FALSE(icon);
    try {
        pool.Create();
        FAIL();
    } catch (const Host::DisposedException& failure) {
        EXPECT_EQ(failure.Name(), "PoolObjectContainer<Fennic.(anonymous namespace).Icon>");
    }
}

TEST_F(PoolTest, SpreadsSlowReservationsOverFrames) {
    double now = 0;
    Host::Stopwatch::SetNow(now);
    // Each new instance moves the faked clock by this amount. The lambda reads it by reference, so
    // later changes count.
    double cost = 1;
    const auto making = pool.ObjectInstantiatedAsObservable().Subscribe([&] { Host::Stopwatch::SetNow(now += cost); });
    // Five instances at 1 unit each fit into the call itself, with no frame between.
    EXPECT_TRUE(pool.ReserveAsync(5).IsDone());

    cost = 4;
    const auto reserving = pool.ReserveAsync(5);
    const auto made = [&] { return pool.Instances().size() - 5; };
    // At 4 units each, the work goes on after 4 but pauses after 8. That makes two instances in a
    // frame, so the totals are 2, 4 and then 5.
    EXPECT_EQ(made(), 2u);
    world.Run();
    EXPECT_EQ(made(), 4u);
    EXPECT_FALSE(reserving.IsDone());
    world.Run();
    EXPECT_TRUE(reserving.IsDone());
    pool.Create();
    // Create takes a reserved instance, so no sixth is made.
    EXPECT_EQ(made(), 5u);

    auto brief = std::make_unique<PoolObjectContainer<Icon>>();
    brief->SetPrefab(pool.Prefab());
    cost = 7;
    const auto makingBrief =
        brief->ObjectInstantiatedAsObservable().Subscribe([&] { Host::Stopwatch::SetNow(now += cost); });
    // At 7 units the reservation pauses after the first of its two instances. It is still open
    // when the container goes and therefore ends as cancelled.
    const auto cut = brief->ReserveAsync(2);
    brief.reset();
    world.Run();
    EXPECT_THROW(cut.Result(), Host::CancelledException);
}

class Line final : public PoolObject<Line> {
    HOST_TYPE(Line, PoolObject)
public:
    std::string told;

protected:
    void OnCreate() override { told += "create;"; }
    void OnSleep() override { told += "sleep;"; }
};

TEST(PoolObject, HasOnePoolForTheClass) {
    TestWorld world;
    world.Know<Line>();
    const auto original = Host::SceneObject::Create("Line");
    original->Add<Line>();
    Line::SetOriginal(original);
    const auto line = Line::Create();
    const auto gone = Line::Create();
    Line::Pool(line);
    Line::Pool(gone);
    // Destroyed while waiting in the pool, so the next Create has to pass it over.
    Host::DestroyNow(gone->Self());
    EXPECT_EQ(Line::Create(), line);
    // OnCreate runs each time the instance is handed out, not just when it is made.
    EXPECT_EQ(line->told, "create;sleep;create;");
}

}  // namespace
}  // namespace Fennic
