/*
 * Drives the manager from start to disposal inside an EngineRig and checks the order of events
 * through strings that controllers, menus and subscriptions append to one shared log. Controllers
 * log as they are called, while TestMenu suspends on task sources, so a test decides when each of
 * its two phases may end. Tests advance the world by counted frames and empty the log between
 * phases, so each expectation covers only what happened since the last clearing. The last test
 * uses the same menu to follow a player's pivot.
 */
#include "engine/core/hub/VelinManager.h"

#include "BeforeEachTest.h"
#include "engine/EngineRig.h"
#include "engine/core/TestLocomotion.h"
#include "engine/core/contracts/IEntityPlayer.h"
#include "engine/core/contracts/IVelinObjectController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/BaseVelinBehaviour.h"
#include "engine/core/hub/BaseVelinController.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/state/DataStoryline.h"
#include "engine/state/StorylineController.h"
#include "foundation/core/Singleton.h"
#include "host/objects/Destruction.h"
#include "host/picture/Camera.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using Log = std::vector<std::string>;
Log s_log;
// The log is shared by every test here, so without this reset a test would also see the lines of
// the one before it.
const bool hasEmptyLog = BeforeEachTest([] { s_log.clear(); });

class TestController : public BaseVelinController {
public:
    TestController(std::string name, bool isPernament) : m_name(std::move(name)), m_isPernament(isPernament) {}
    bool IsPernament() const override { return m_isPernament; }
    void OnVelinStart() override { s_log.push_back(m_name + " starts"); }
    void OnVelinClose() override { s_log.push_back(m_name + " closes"); }

private:
    std::string m_name;
    bool m_isPernament;
};

// Both coroutines log first and then wait, so a log line proves that the phase was entered, not
// that it ended. A test ends a phase with SetResult or SetError on the matching source; a source
// left alone keeps its phase open.
class TestMenu : public BaseVelinBehaviour {
    HOST_TYPE(TestMenu, BaseVelinBehaviour)

public:
    Host::TaskSource<> initialized;
    Host::TaskSource<> disposed;

protected:
    void OnBehaviorInitialized() override { s_log.push_back("menu is ready"); }
    Host::Task<> InitializeAsync() override {
        s_log.push_back("menu prepares");
        co_await initialized.Async(Lifetime());
        s_log.push_back("menu is prepared");
    }
    Host::Task<> DisposeAsync() override {
        s_log.push_back("menu ends");
        co_await disposed.Async(Lifetime());
    }
};

// The second callback runs when the stream completes, so "x" followed by "x, once" shows a stream
// that gives one value and ends. The text is captured by copy because the callbacks outlive the
// reference passed in.
Host::Subscription LogWhen(const Host::Observable<Host::Unit>& moment, const std::string& text) {
    return moment.Subscribe([=] { s_log.push_back(text); }, [=] { s_log.push_back(text + ", once"); });
}

TEST(VelinManager, StartsEverybodyInOrder) {
    EngineRig engine;
    engine.world.Know<TestMenu>();
    const auto locomotion = std::make_shared<TestLocomotion>();
    locomotion->onInitialize = [] { s_log.push_back("locomotion"); };
    Neighbours::Enter<ILocomotionController>(locomotion);
    const auto one = std::make_shared<TestController>("one", true);
    const auto two = std::make_shared<TestController>("two", false);
    const auto menu = Host::SceneObject::Create("Menu")->Add<TestMenu>();
    // Subscribed before the start, so this shows when completion is announced relative to the
    // menu's own lines.
    const auto completing = LogWhen(VelinManager::InitializeCompletedAsObservable(), "completed");
    EXPECT_EQ(VelinManager::Database(), nullptr);

    const auto starting = VelinManager::Instance()->InitializeVelinAsync();
    // The storyline appears before the start as a whole has ended. The ten further frames then
    // show that the start really hangs on the menu, whose source is still open.
    engine.Finish(
        Host::WaitUntil([] { return static_cast<bool>(VelinManager::Storyline()->DebugCurrentStoryline()); }));
    engine.world.Run(10);
    // Locomotion comes before the controllers and the controllers before the menu, whether or not
    // they are permanent.
    EXPECT_EQ(s_log, (Log{"locomotion", "one starts", "two starts", "menu prepares"}));
    EXPECT_FALSE(VelinManager::IsExistAndInitialized());

    s_log.clear();
    // Completing the source is the only thing the start was waiting for: InitializeAsync runs on,
    // then OnBehaviorInitialized is called, and only then is completion published.
    menu->initialized.SetResult();
    engine.Finish(starting);
    EXPECT_EQ(s_log, (Log{"menu is prepared", "menu is ready", "completed", "completed, once"}));
    EXPECT_TRUE(VelinManager::IsExistAndInitialized());
    EXPECT_EQ(VelinManager::Database()->Characters->Params.size(), 1u);
    EXPECT_TRUE(VelinManager::Storyline()->GetStorylineParameter(100));
    EXPECT_FALSE(VelinManager::Storyline()->GetStorylineParameter(101));

    s_log.clear();
    // The request was made long ago, yet a late subscriber gets the value and the completion
    // within Subscribe itself, with no frame in between.
    const auto late = LogWhen(VelinManager::InitializeRequestedAsObservable(), "late");
    EXPECT_EQ(s_log, (Log{"late", "late, once"}));
    const auto lateController = std::make_shared<TestController>("three", false);
    const auto lateMenu = Host::SceneObject::Create("Menu")->Add<TestMenu>();
    engine.world.Run();
    // The late menu's own source is never completed, so "menu is prepared" is missing, yet it
    // becomes ready: after the start nobody waits for InitializeAsync. The controller was created
    // first but starts later.
    EXPECT_EQ(s_log, (Log{"late", "late, once", "menu prepares", "menu is ready", "three starts"}));
}

TEST(VelinManager, IsOne) {
    EngineRig engine;
    const auto first = VelinManager::Instance();
    const auto second = Host::SceneObject::Create("Second")->Add<VelinManager>();
    // Adding a second component is allowed; it is Construct that refuses the duplicate, and the
    // first instance stays registered.
    EXPECT_THROW(second->Construct(Platform::VRPlatformManager::Instance()), SingletonDuplicationException);
    EXPECT_EQ(VelinManager::Instance(), first);
    // The refused component is removed before the start, so that only the first manager takes part
    // in it.
    Host::DestroyNow(second);
    engine.Start();
    EXPECT_TRUE(VelinManager::IsExistAndInitialized());
}

TEST(VelinManager, TellsOnlyThoseWhoAskAfterItsEnd) {
    EngineRig engine;
    engine.Start();
    engine.world.Know<TestMenu>();
    s_log.clear();
    // This subscription exists before the disposal and must stay silent through all of it, which
    // the empty log below confirms.
    const auto early = LogWhen(VelinManager::DisposeRequestedAsObservable(), "early");
    int updates = 0;
    const auto updating = VelinManager::Instance()->VelinUpdateAsObservable().Subscribe([&] { ++updates; });
    engine.world.Run();
    EXPECT_EQ(updates, 1);

    // An open busy token holds the disposal back, even one of the NoBlackout kind. It is still
    // held after ten frames, so "waiting" subscribes before completion.
    const auto busy = VelinManager::Busy()->CreateToken(BusyPriorityType::NoBlackout, {});
    VelinManager::Instance()->ForceDisposeVelin();
    engine.world.Run(10);
    const auto waiting = LogWhen(VelinManager::DisposeCompletedAsObservable(), "waiting");
    busy->Dispose();
    engine.world.Run();
    // The disposal has ended by now, but neither "early" nor "waiting" was told, since both had
    // subscribed before it did.
    EXPECT_EQ(s_log, Log());

    // Subscribing after the end is answered at once with value and completion.
    const auto late = LogWhen(VelinManager::DisposeCompletedAsObservable(), "late");
    EXPECT_EQ(s_log, (Log{"late", "late, once"}));

    s_log.clear();
    const auto permanent = std::make_shared<TestController>("one", true);
    const auto inGame = std::make_shared<TestController>("two", false);
    engine.world.Run(3);
    // Controllers made after the end are started and closed again. The permanent one is then
    // started a second time, while the other stays closed.
    EXPECT_EQ(s_log, (Log{"one starts", "one closes", "one starts", "two starts", "two closes"}));

    s_log.clear();
    const auto menu = Host::SceneObject::Create("Menu")->Add<TestMenu>();
    // No frame has run: adding the component is enough to pass through initialization and enter
    // DisposeAsync, which now waits on its source.
    EXPECT_EQ(s_log, (Log{"menu prepares", "menu is ready", "menu ends"}));
    // A failing DisposeAsync does not throw into the test. Its message goes to the engine's log,
    // and the menu does not count as disposed.
    menu->disposed.SetError(std::make_exception_ptr(Host::TimeoutException("No answer.")));
    EXPECT_FALSE(menu->IsDisposed());
    EXPECT_NE(engine.log.back().find("No answer."), std::string::npos);
}

TEST(VelinManager, AsksLessOfTheDeviceWhileItLoads) {
    EngineRig engine;
    engine.Start();
    const auto eye = engine.Hub()->EyeCamera();
    EXPECT_EQ(VelinManager::Instance()->AsyncTimeSlice(), 2);
    // A token of this kind leaves the time slice at 2; only the LoadingScreen token raises it to 8
    // and changes the camera's mask.
    const auto quiet = VelinManager::Busy()->CreateToken(BusyPriorityType::NoBlackout, {});
    EXPECT_EQ(VelinManager::Instance()->AsyncTimeSlice(), 2);
    const auto loading = VelinManager::Busy()->CreateToken(BusyPriorityType::LoadingScreen, {});
    EXPECT_EQ(VelinManager::Instance()->AsyncTimeSlice(), 8);
    EXPECT_EQ(eye->Mask(), 64u);
    // The quiet token is still open here, so the values return because the loading one has gone,
    // not because nothing is busy.
    loading->Dispose();
    EXPECT_EQ(VelinManager::Instance()->AsyncTimeSlice(), 2);
    EXPECT_EQ(eye->Mask(), 1u);
}

// One object serves as both the controller and the player. Both references start empty, so a test
// can register the controller first and supply the player and pivot later.
class TestPlayer : public IEntityPlayer, public IVelinObjectController {
public:
    Host::Ref<IEntityPlayer> player;
    Host::Ref<Host::Transform> pivot;

private:
    Host::Ref<IEntityPlayer> PlayerAsContract() const override { return player; }
    Host::Observable<Host::Ref<IObjBackground>> BackgroundChangesAsContract() const override { return {}; }
    Host::Ref<Host::Transform> MyTransform() const override { return pivot; }
    Host::Ref<Host::Transform> CameraPivotTransform() const override { return pivot; }
    void MoveToPositionRotation(const glm::vec3&, const glm::quat&, WarpMode) override {}
    void MoveToTransform(const Host::Ref<Host::Transform>&, WarpMode) override {}
    void MoveToGround() override {}
};

TEST(BaseVelinBehaviour, FollowsThePlayersView) {
    EngineRig engine;
    engine.world.Know<TestMenu>();
    const auto menu = Host::SceneObject::Create("Menu")->Add<TestMenu>();
    menu->MyTransform()->SetPosition({1, 0, 0});
    const auto following = menu->ParentizeToPlayerAsync();
    engine.world.Run();
    const auto entities = std::make_shared<TestPlayer>();
    Neighbours::Enter<IVelinObjectController>(entities);
    engine.world.Run();
    // A registered controller is not enough; the task goes on waiting while it has neither player
    // nor pivot.
    EXPECT_FALSE(following.IsDone());

    const auto pivot = Host::SceneObject::Create("Pivot")->Place();
    pivot->SetPosition({0, 5, 0});
    entities->pivot = pivot;
    entities->player = entities;
    engine.world.Run();
    EXPECT_TRUE(following.IsDone());
    // The menu keeps its own position as an offset from the pivot: (1, 0, 0) plus (0, 5, 0) gives
    // (1, 5, 0).
    EXPECT_EQ(menu->MyTransform()->Position(), glm::vec3(1, 5, 0));
    entities->player = nullptr;  // it held itself
}

}  // namespace
}  // namespace Fennic::Velin
