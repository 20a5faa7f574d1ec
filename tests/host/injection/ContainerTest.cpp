/*
 * Checks how a container picks, makes and connects what is bound in it, and what it logs when it
 * cannot. The small types before the fixture record how they were made, in Name() or in a log
 * string, so comparing one text shows which bindings were used and in what order. The usual course
 * is to bind, build and then ask; some tests create a consumer earlier to see it filled in later.
 * Failures arrive as log messages, which the fixture gathers and the tests count.
 */
#include "host/injection/Container.h"

#include "host/World.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/injection/Installer.h"
#include "host/objects/Stage.h"
#include "host/objects/types/TypeRegistry.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

struct ISpace {
    virtual ~ISpace() = default;
    virtual std::string Name() const = 0;
};

class RigSpace : public Component, public ISpace {
    HOST_TYPE(RigSpace, Component)
public:
    std::string Name() const override { return "rig"; }
};

// Asks its space anew at each call, so the name follows whatever the field holds at that time.
struct SwappableSpace : ISpace {
    explicit SwappableSpace(Ref<ISpace> start) : space(start) {}
    std::string Name() const override { return "swappable " + space->Name(); }
    Ref<ISpace> space;
};

// Reads the source once, in the constructor, so the source must be complete before this is made.
struct SpaceCache : ISpace {
    SpaceCache(std::string kind, const Ref<ISpace>& source) : name(kind + " " + source->Name()) {}
    std::string Name() const override { return name; }
    std::string name;
};

struct IUnlocker {
    virtual ~IUnlocker() = default;
};
struct RealUnlocker : IUnlocker {};
struct DummyUnlocker : IUnlocker {};

// Takes ISpace both as a field and through Construct. The log shows which of Construct and
// OnCreated ran, and in what order. Construct uses its argument unchecked, so it relies on being
// skipped while ISpace is missing.
class Visitor : public Component {
    HOST_TYPE(Visitor, Component, HOST_INJECT(space), HOST_INJECT(unlocker))
public:
    void Construct(Ref<ISpace> given) { log += "constructed with " + given->Name(); }

    Ref<ISpace> space;
    Ref<IUnlocker> unlocker;
    std::string log;

protected:
    void OnCreated() override { log += ", created"; }
};

// Two that need each other as components may, and two that need each other as services cannot.
class Player;
class Manager : public Component {
    HOST_TYPE(Manager, Component, HOST_INJECT(player))
public:
    Ref<Player> player;
};
class Player : public Component {
    HOST_TYPE(Player, Component, HOST_INJECT(manager))
public:
    Ref<Manager> manager;
};
struct Pipe;
// Each of the two constructors wants the other object finished, so neither can be made first.
// References in fields can be set once both objects exist.
struct Pump {
    explicit Pump(Ref<Pipe>) {}
};
struct Pipe {
    explicit Pipe(Ref<Pump>) {}
};

class Follower : public Component {
    HOST_TYPE(Follower, Component, HOST_INJECT(space))
public:
    Ref<ISpace> space;
};

class ContainerTest : public testing::Test {
protected:
    Container& Services() { return *Stage::Running().survivors.services; }

    World m_world{{.application = {},
                   .types = {[](TypeRegistry& types) { types.Add<RigSpace, Follower, Visitor, Manager, Player>(); }}}};
    std::vector<std::string> m_errors;
    // Declared last, so that the vector exists before the first message arrives and the listener
    // is destroyed before the vector. Messages of every kind are kept, so an additional harmless
    // one would also upset the counts.
    Subscription m_listening =
        Log::MessagesAsObservable().Subscribe([this](const LogMessage& message) { m_errors.push_back(message.text); });
};

// The visitor's request passes from the outer container to the inner one, where the binding
// without a condition gives a SpaceCache. That one's own ISpace comes from the first OnlyInto, a
// SwappableSpace, whose ISpace is in turn the named RigSpace. The names add up from the inside:
// "rig", "swappable rig", "cached swappable rig".
TEST_F(ContainerTest, GivesEachConsumerWhatIsMeantForIt) {
    enum class Id { Internal };
    Container& inner = Services().AddChild();
    inner.Bind<SpaceCache, ISpace>().To<SpaceCache>(std::string("cached"));
    inner.Bind<SwappableSpace>().To<SwappableSpace>();
    inner.Bind<ISpace>().ToBound<SwappableSpace>().OnlyInto<SpaceCache>();
    inner.Bind<ISpace>().ToBound(Id::Internal).OnlyInto<SwappableSpace>();
    inner.Bind<ISpace>().OnNewObject<RigSpace>().Named(Id::Internal);
    Services().Bind<ISpace>().From(inner);
    Services().Build();

    const auto visitor = SceneObject::Create("Visitor")->Add<Visitor>();
    EXPECT_EQ(visitor->space->Name(), "cached swappable rig");
    EXPECT_EQ(visitor->log, "constructed with cached swappable rig, created");
    // Nothing binds IUnlocker, which leaves the field null without a message.
    EXPECT_TRUE(visitor->unlocker == nullptr);
    EXPECT_EQ(inner.Get<Container>(), Ref<Container>(&inner));
    // The streamed part is evaluated only if the check fails, so front() is not called on an empty
    // vector.
    EXPECT_TRUE(m_errors.empty()) << m_errors.front();
}

// IfUnbound gives way to a binding in the same container and also to one in the parent, so the
// child hands out the parent's RealUnlocker.
TEST_F(ContainerTest, AnEarlierBindingKeepsTheDummyOut) {
    Services().Bind<IUnlocker>().To<RealUnlocker>();
    Services().Bind<IUnlocker>().To<DummyUnlocker>().IfUnbound();
    Container& child = Services().AddChild();
    child.Bind<IUnlocker>().To<DummyUnlocker>().IfUnbound();
    Services().Build();
    EXPECT_TRUE(child.Get<IUnlocker>().As<RealUnlocker>());
    EXPECT_TRUE(m_errors.empty()) << m_errors.front();
}

TEST_F(ContainerTest, InstancesMayNeedEachOtherButConstructorsMayNot) {
    const auto scene = SceneObject::Create("Stealth");
    const auto manager = scene->Add<Manager>();
    Services().Bind<Manager>().ToInstance(manager);
    Services().Bind<Player>().FromScene<Player>();
    Services().Bind<Pump>().To<Pump>();
    Services().Bind<Pipe>().To<Pipe>();
    const auto player = scene->Add<Player>();
    Services().Build();
    EXPECT_EQ(manager->player, player);
    EXPECT_EQ(player->manager, manager);
    // Has to stop the test on failure, as the next line reads the first element.
    ASSERT_EQ(m_errors.size(), 1u);
    EXPECT_NE(m_errors[0].find("Pump -> Pipe -> Pump"), std::string::npos) << m_errors[0];
}

// Without ISpace, Construct is skipped but OnCreated still runs, so here the log has them in the
// opposite order to the first test.
TEST_F(ContainerTest, WhatWasMissingCanBeInjectedLater) {
    const auto object = SceneObject::Create("Item");
    const auto visitor = object->Add<Visitor>();
    ASSERT_EQ(m_errors.size(), 1u);
    EXPECT_NE(m_errors[0].find("Visitor needs ISpace"), std::string::npos) << m_errors[0];
    EXPECT_EQ(visitor->log, ", created");

    const auto own = std::make_shared<Container>();
    own->Bind<ISpace>().OnNewObject<RigSpace>();
    own->Build();
    own->Inject(object);
    // The second pass must not call Construct again, or the log would hold its text twice.
    own->Inject(object);
    EXPECT_EQ(visitor->log, ", createdconstructed with rig");
    EXPECT_TRUE(visitor->space);
}

TEST_F(ContainerTest, EntryPointsBeginInOrderAndEndInTheOther) {
    struct Service : EntryPoint, Disposable {
        Service(std::string* given, char letter) : log(given), name(letter) {}
        void Initialize() override { *log += name; }
        void Dispose() override { *log += static_cast<char>(std::toupper(name)); }
        std::string* log;
        char name;
    };
    std::string log;
    Services().Bind<EntryPoint, Disposable>().To<Service>(&log, 'a');
    // Three contracts share one object: were there one for each, 'b' would appear more often than
    // once in the log.
    Services().Bind<Service, Disposable, EntryPoint>().To<Service>(&log, 'b');
    Services().Build();
    EXPECT_EQ(log, "");
    Services().Initialize();
    EXPECT_EQ(log, "ab");
    // The services write through a pointer to the local string, so they have to be disposed before
    // the test returns.
    Stage::Running().Clear();
    EXPECT_EQ(log, "abBA");
}

// The rig's own components need what is bound to the rig.
TEST_F(ContainerTest, OneCopyOfATemplateServesSeveralContracts) {
    const auto original = SceneObject::Create("Rig");
    original->SetActive(false);
    original->Add<RigSpace>();
    const auto child = SceneObject::Create("Camera", original->Place());
    child->Add<Follower>();

    Services().Bind<ISpace, Follower>().FromTemplate(original);
    // The template has no such component, which accounts for the single message expected below.
    Services().Bind<IUnlocker>().FromTemplate(original);
    Services().Build();
    const auto follower = Services().Get<Follower>();
    EXPECT_NE(follower, child->Get<Follower>());
    EXPECT_EQ(follower->space, Services().Get<ISpace>());
    EXPECT_EQ(follower->Place()->Parent()->Self()->Get<ISpace>(), follower->space);
    ASSERT_EQ(m_errors.size(), 1u);
    EXPECT_NE(m_errors[0].find("no IUnlocker"), std::string::npos) << m_errors[0];
}

TEST_F(ContainerTest, FactoriesMakeANewOneEachTime) {
    struct VisitorFactory : Factory<Visitor> {};
    const auto own = std::make_shared<Container>();
    const auto original = SceneObject::Create("Visitor");
    original->SetActive(false);
    original->Add<Visitor>();
    // Drops what setting up the template may have logged, so that the last check concerns only the
    // factory and its copies.
    m_errors.clear();
    own->Bind<ISpace>().OnNewObject<RigSpace>();
    own->Bind<VisitorFactory>().FromTemplate(original);
    own->Build();
    const auto first = own->Get<VisitorFactory>()->Create();
    const auto second = own->Get<VisitorFactory>()->Create();
    EXPECT_NE(first, second);
    // No ", created" follows, since OnCreated has not run on this copy of an inactive template.
    EXPECT_EQ(second->log, "constructed with rig");
    EXPECT_TRUE(m_errors.empty()) << m_errors.front();
}

}  // namespace
}  // namespace Host
