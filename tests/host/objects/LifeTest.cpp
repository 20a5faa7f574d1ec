/*
 * Checks when the hooks of components run and what they may do to their own objects. Teller writes
 * its object's name and the hook into the shared text told, then runs the action a test stored for
 * that hook. The Life fixture runs frames and takes the text out again, so an expectation compares
 * just the hooks since the last reading. The tests cover order, late activation, delayed and
 * immediate ending, and lookup by class or interface.
 */
#include "TestWorld.h"
#include "host/base/Errors.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// Shared by the hooks of all components here, and it outlives a single test, so the fixture clears
// it first.
std::string told;

/// Tells its hooks, and does what a test asks for in one of them.
class Teller : public Component {
    HOST_TYPE(Teller, Component)

public:
    std::map<std::string, std::function<void()>> doing;

protected:
    void OnCreated() override { Tell("created"); }
    void OnEnabled() override { Tell("enabled"); }
    void OnStarted() override { Tell("started"); }
    void OnFrame() override { Tell("frame"); }
    void OnDisabled() override { Tell("disabled"); }
    void OnDestroyed() override { Tell("destroyed"); }

private:
    void Tell(const std::string& hook) {
        // Written before the action runs, so whatever the action causes stands after this entry.
        told += fmt::format("{} {}; ", ObjectName(), hook);
        if (const auto found = doing.find(hook); found != doing.end()) {
            found->second();
        }
    }
};

// The negative order puts its hooks before those of a plain Teller, even when the Teller was added
// first.
class Early : public Teller {
    HOST_TYPE(Early, Teller, HOST_ORDER(-10))
};

class Life : public testing::Test {
protected:
    Life() {
        world.Know<Early>();
        told.clear();
    }

    // Runs a frame, and gives what was told since the last call.
    std::string Frame() {
        world.Run();
        return Told();
    }
    // Empties the text while giving it, so no entry is compared twice.
    static std::string Told() { return std::exchange(told, {}); }

    // Must stay above root: members are built in this order, so the world exists before the first
    // object is created and goes after the reference to it.
    TestWorld world;
    Ref<SceneObject> root = SceneObject::Create("root");
};

TEST_F(Life, CreatesAllBeforeItEnablesOne) {
    // While the root is off, adding components runs no hooks, so the whole tree comes to life in
    // one step below.
    root->SetActive(false);
    const auto child = SceneObject::Create("child", root->Place());
    const auto later = SceneObject::Create("later", root->Place());
    later->SetActive(false);
    root->Add<Teller>();
    child->Add<Early>();
    const auto teller = later->Add<Teller>();
    EXPECT_EQ(Told(), "");

    root->SetActive(true);
    EXPECT_EQ(Told(), "child created; root created; child enabled; root enabled; ");
    EXPECT_EQ(Frame(), "child started; root started; child frame; root frame; ");

    // Switched on in the middle of a frame, the object is created and enabled at once, but its
    // started and frame hooks wait for a later frame.
    root->Get<Teller>()->doing["frame"] = [&] { later->SetActive(true); };
    EXPECT_EQ(Frame(), "child frame; root frame; later created; later enabled; ");
    // Switched off before it has started, so the started hook is still owed and comes after the
    // next enabling.
    teller->SetEnabled(false);
    EXPECT_EQ(Frame(), "later disabled; child frame; root frame; ");
    teller->SetEnabled(true);
    EXPECT_EQ(Frame(), "later enabled; later started; child frame; root frame; later frame; ");
}

class Ticker : public Component {
    HOST_TYPE(Ticker, Component)

protected:
    void OnStarted() override { told += "started "; }
    void OnFixedStep() override { told += "fixed "; }
    void OnFrame() override { told += "frame "; }
    void OnLateFrame() override { told += "late "; }
};

TEST_F(Life, NoFrameHookComesBeforeTheStartedOne) {
    world.Know<Ticker>();
    const auto teller = root->Add<Teller>();
    // Adds the ticker while frame hooks are running, too late for it to start in this frame.
    teller->doing["frame"] = [&] { SceneObject::Create("ticker")->Add<Ticker>(); };
    world.Run(1, 0.02);
    // Keeps the teller from making a second ticker in the next frame. The entry this causes is
    // dropped by the call to Told below.
    teller->SetEnabled(false);
    Told();
    world.Run(1, 0.02);
    // Fixed steps come before the started hooks within a frame, so the new ticker misses its fixed
    // step here and gets the first one in the next frame.
    EXPECT_EQ(Told(), "started frame late ");
    world.Run(1, 0.02);
    EXPECT_EQ(Told(), "fixed frame late ");
}

TEST_F(Life, EndsAtTheEndOfTheFrame) {
    root->Add<Teller>();
    const auto child = SceneObject::Create("child", root->Place());
    const auto teller = child->Add<Teller>();
    const auto never = SceneObject::Create("never", root->Place());
    never->SetActive(false);
    // Its hooks never run because its object was never active, yet the callback for its end does.
    never->Add<Teller>()->WhenDestroyed([&] { told += "never over; "; });
    Frame();

    // The end waits until the frame is over, so the child still gets its frame hook. Asking twice
    // ends the object once.
    root->Get<Teller>()->doing["frame"] = [&] {
        Destroy(root);
        Destroy(root);
    };
    // Everything is disabled before the first destroyed hook runs, so the child is already off
    // here, while the reference to it still works.
    root->Get<Teller>()->doing["destroyed"] = [&] { told += teller->IsActiveAndEnabled() ? "" : "reached; "; };
    EXPECT_EQ(Frame(),
              "root frame; child frame; root disabled; child disabled; "
              "root destroyed; reached; child destroyed; never over; ");
    EXPECT_TRUE(!root && !teller && !never);
    EXPECT_EQ(Frame(), "");
}

TEST_F(Life, AHookMayEndItsOwnObject) {
    for (const std::string hook : {"created", "enabled", "started", "frame", "disabled"}) {
        const auto lamp = SceneObject::Create("lamp");
        // Off at first, so the action is in place before the created hook can run.
        lamp->SetActive(false);
        const auto teller = lamp->Add<Teller>();
        // Captures the component itself and not the Ref, because the Ref is empty once DestroyNow
        // returns.
        teller->doing[hook] = [this, &teller = *teller] {
            const auto name = teller.ObjectName();
            DestroyNow(teller.Self());
            // The memory is still there, and harmless to use.
            teller.Self()->SetActive(true);
            teller.Place()->SetPosition({1, 2, 3});
            teller.Place()->SetParent(root->Place());
            told += name == teller.ObjectName() ? "goes on; " : "is lost; ";
        };
        lamp->SetActive(true);
        world.Run();
        // The first two hooks run on activation and the next two in the frame. The lamp that waits
        // for its disabled hook is still there and has to be switched off.
        if (lamp) {
            lamp->SetActive(false);
        }
        EXPECT_FALSE(lamp) << hook;
        // The action writes last, so this also shows that no hook was told after the object had
        // ended itself.
        EXPECT_TRUE(Told().ends_with("goes on; ")) << hook;
        EXPECT_THROW(teller->IsEnabled(), EmptyReferenceException);
    }
}

// Ending the lamp runs a hook that ends the house around it, so the same lamp is reached a second
// time while its end is under way. The text must still hold one disabled and one destroyed entry,
// whether the whole object or the component alone was ended first.
TEST_F(Life, AHookMayEndWhatIsAboveItsObject) {
    const auto end = [](const Ref<Teller>& lamp) { DestroyNow(lamp->Self()); };
    const auto endAlone = [](const Ref<Teller>& lamp) { DestroyNow(lamp); };
    struct {
        const char* hook;
        std::function<void(const Ref<Teller>& lamp)> begin;
    } const cases[] = {{"disabled", end}, {"destroyed", end}, {"disabled", endAlone}, {"destroyed", endAlone}};
    for (const auto& [hook, begin] : cases) {
        const auto house = SceneObject::Create("house");
        const auto lamp = SceneObject::Create("lamp", house->Place())->Add<Teller>();
        lamp->doing[hook] = [&house] { DestroyNow(house); };
        begin(lamp);
        EXPECT_TRUE(!house && !lamp) << hook;
        EXPECT_EQ(Told(), "lamp created; lamp enabled; lamp disabled; lamp destroyed; ") << hook;
    }

    root->SetActive(false);
    const auto lamp = SceneObject::Create("lamp")->Add<Teller>();
    lamp->doing["disabled"] = [this] { DestroyNow(root); };
    // Moving below an inactive parent disables the lamp. Its hook then ends that parent, and the
    // lamp with it.
    lamp->Place()->SetParent(root->Place());  // which is off
    EXPECT_TRUE(!root && !lamp);
}

TEST_F(Life, AHookMaySwitchOffItsOwnObject) {
    const auto lamp = SceneObject::Create("lamp");
    lamp->SetActive(false);
    const auto first = lamp->Add<Teller>();
    lamp->Add<Teller>();
    // Runs before the second Teller is created, so that one gets no hook in this round and neither
    // is enabled.
    first->doing["created"] = [&] { lamp->SetActive(false); };
    lamp->SetActive(true);
    EXPECT_EQ(Told(), "lamp created; ");
    lamp->SetActive(true);
    // The one created entry belongs to the second Teller. Had the first been created again, its
    // action would have switched the lamp off once more.
    EXPECT_EQ(Told(), "lamp created; lamp enabled; lamp enabled; ");
}

TEST_F(Life, AComponentMayEndAlone) {
    const auto teller = root->Add<Teller>();
    // The end is delayed for a component too, so it still starts and gets its frame before it
    // goes. Its object stays.
    Destroy(teller);
    EXPECT_EQ(Frame(), "root created; root enabled; root started; root frame; root disabled; root destroyed; ");
    EXPECT_TRUE(root && !teller && !root->Get<Teller>());
}

struct INamed {
    virtual ~INamed() = default;
};
// INamed is no Component and has no HOST_TYPE of its own, yet the lookups below accept it.
class Sign : public Component, public INamed {
    HOST_TYPE(Sign, Component)
};

TEST_F(Life, ObjectsAreFoundByClassAndInterface) {
    world.Know<Sign>();
    const auto child = SceneObject::Create("child", root->Place());
    const auto hidden = SceneObject::Create("hidden", root->Place());
    hidden->SetActive(false);
    hidden->SetTag("GameController");
    const auto far = hidden->Add<Sign>();
    const auto near = child->Add<Sign>();

    EXPECT_EQ(root->Get<INamed>(), nullptr);
    EXPECT_EQ(root->GetBelow<INamed>(), near);
    // The result follows the order of the tree, not the order of adding: far was added first.
    EXPECT_EQ(root->GetAllBelow<INamed>(Inactive::Include), (std::vector<Ref<INamed>>{near, far}));
    // The search upwards begins at the object itself.
    EXPECT_EQ(child->GetAbove<Transform>(), child->Place());
    EXPECT_EQ(SceneObject::FindFirst<Sign>(), near);
    EXPECT_EQ(SceneObject::FindAll<INamed>(Inactive::Include).size(), 2u);
    // An inactive object is passed over although its tag fits.
    EXPECT_EQ(SceneObject::FindTagged("GameController"), nullptr);
    hidden->SetActive(true);
    EXPECT_EQ(SceneObject::FindTagged("GameController"), hidden);
}

}  // namespace
}  // namespace Host
