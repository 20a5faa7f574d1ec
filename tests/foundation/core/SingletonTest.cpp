/*
 * Covers two kinds of singleton. Plain ones register themselves on construction and are made by
 * Instance() if there is none; component ones live on a scene object, found in the scene or
 * created on demand, and follow its lifetime. The component tests write their hooks into the
 * shared string told, which makes the number and order of wakings and shutdowns visible.
 */
#include "foundation/core/Singleton.h"

#include "TestWorld.h"
#include "foundation/core/SingletonComponent.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

struct Service : Singleton<Service> {
    int number = 1;
};

// Abstract, so Instance() cannot construct one itself and depends on a derived object that already
// exists.
struct Switcher : Singleton<Switcher> {
    virtual int Number() const = 0;
};
struct StorySwitcher : Switcher {
    int Number() const override { return 7; }
};

TEST(Singleton, TheLastOneConstructedWins) {
    EXPECT_FALSE(Service::HasInstance());
    // The first access creates the instance. Reading 2 back shows that ForceSingletonInitialize
    // returns that same one and makes no second.
    Service::Instance().number = 2;
    EXPECT_EQ(Service::ForceSingletonInitialize().number, 2);

    const auto first = std::make_unique<Service>();
    auto second = std::make_unique<Service>();
    EXPECT_EQ(&Service::Instance(), second.get());
    // Disposing clears the registration even though second, not first, is the current instance.
    // The next Instance() call thus makes a fresh Service, whose number is 1 again.
    first->Dispose();
    EXPECT_FALSE(Service::HasInstance());
    EXPECT_EQ(Service::Instance().number, 1);

    second = std::make_unique<Service>();
    // Destruction without a Dispose call clears the registration too.
    second.reset();
    EXPECT_FALSE(Service::HasInstance());
}

TEST(Singleton, AnAbstractOneHasToBeSupplied) {
    try {
        Switcher::Instance();
        FAIL();
    } catch (const Host::InvalidOperationException& failure) {
        EXPECT_NE(failure.Message().find("Switcher"), std::string::npos);
    }
    // Constructing the derived object is enough to register it under Switcher, the type its base
    // was made for.
    const StorySwitcher switcher;
    EXPECT_EQ(Switcher::Instance().Number(), 7);
}

// ---- Components ----

std::string told;

class Manager : public SingletonComponent<Manager> {
    HOST_TYPE(Manager, SingletonComponent)
protected:
    void OnAwakeSingleton() override { told += "awake;"; }
    void OnShutdownSingleton() override { told += "shutdown;"; }
};

/// Asks for the manager in its created hook.
class EarlyReader : public Host::Component {
    // Its order is lower than that of Manager, which gives none, so that it can ask before Manager
    // has woken.
    HOST_TYPE(EarlyReader, Host::Component, HOST_ORDER(-1))
public:
    Host::Ref<Manager> found;

protected:
    void OnCreated() override { found = Manager::Instance(); }
};

class SingletonComponentTest : public testing::Test {
protected:
    SingletonComponentTest() {
        world.Know<Manager, EarlyReader>();
        // told is shared by the tests of this file, so each one has to start with it empty.
        told.clear();
    }

    TestWorld world;
};

TEST_F(SingletonComponentTest, IsMadeOnDemand) {
    const auto made = Manager::Instance();
    EXPECT_EQ(made->ObjectName(), "Singleton [Fennic.(anonymous namespace).Manager]");
    EXPECT_EQ(made->Self()->Tag(), "GameController");
    EXPECT_EQ(Manager::Instance(), made);
    // Asking repeatedly returns the same component and wakes it just once.
    EXPECT_EQ(told, "awake;");

    Host::DestroyNow(made->Self());
    EXPECT_FALSE(Manager::HasInstance());
    EXPECT_EQ(told, "awake;shutdown;");
    EXPECT_TRUE(Manager::Instance());

    // Dispose drops the registration at once, while the object itself is gone after the next
    // frame. The log gains an "awake;" from the replacement made above, but no "shutdown;".
    Manager::Instance()->Dispose();
    EXPECT_FALSE(Manager::HasInstance());
    world.Run();
    EXPECT_EQ(told, "awake;shutdown;awake;");
    EXPECT_EQ(Host::SceneObject::FindFirst<Manager>(), nullptr);

    // Once the application quits, Instance() returns null and creates nothing, so late callers
    // have to expect that.
    Host::Application::Quit();
    EXPECT_FALSE(Manager::Instance());
}

TEST_F(SingletonComponentTest, ASecondOneTakesItsObjectWithIt) {
    const auto placed = Host::SceneObject::Create("Placed")->Add<Manager>();
    EXPECT_EQ(Manager::Instance(), placed);
    const auto other = Host::SceneObject::Create("Other");
    const auto reader = other->Add<EarlyReader>();
    // The second Manager destroys the whole object it was added to, and the unrelated reader with
    // it. Neither of its hooks writes to told, and the first one stays current.
    other->Add<Manager>();
    EXPECT_FALSE(other || reader);
    EXPECT_EQ(Manager::Instance(), placed);
    EXPECT_EQ(told, "awake;");
}

TEST_F(SingletonComponentTest, IsFoundBeforeItsHooksHaveRun) {
    const auto room = Host::SceneObject::Create("Room");
    room->SetActive(false);
    const auto placed = Host::SceneObject::Create("Placed", room->Place());
    // The same tag that managers made on demand carry.
    placed->SetTag("GameController");
    const auto manager = placed->Add<Manager>();
    // The reader's created hook asks for Manager while the room is being activated. It gets the
    // one placed below the room instead of a new one.
    const auto reader = room->Add<EarlyReader>();
    room->SetActive(true);
    EXPECT_EQ(reader->found, manager);
    EXPECT_EQ(Manager::Instance(), manager);
    EXPECT_EQ(told, "");  // whoever asks that early takes it as it is
}

}  // namespace
}  // namespace Fennic
