/*
 * Loads scenes from JSON to check that an installer in one scene can serve another, and in what
 * order its objects begin and end. MenuInstaller binds the messages, the dial and an entry point;
 * the Page scene names Menu as its services, so its Scroller hears what the Menu's dial publishes.
 */
#include "host/injection/Installer.h"

#include "TestWorld.h"
#include "host/content/Scenes.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// Gathers words from all the types below. The test empties it after a step, so that the next check
// sees only what came later.
std::string told;

struct Signal {
    float delta = 0;
};

class Dial : public Component {
    HOST_TYPE(Dial, Component, HOST_INJECT(signals))
public:
    Ref<MessagePublisher<Signal>> signals;

protected:
    void OnEnabled() override { told += "enabled "; }
    void OnStarted() override { told += "started "; }
    void OnDestroyed() override { told += "destroyed "; }
};

/// Needs what another scene offers.
class Scroller : public Component {
    HOST_TYPE(Scroller, Component)
public:
    void Construct(const Ref<MessageSubscriber<Signal>>& signals) {
        signals->Subscribe([](const Signal& signal) { told += fmt::format("scrolled {} ", signal.delta); }).AddTo(this);
    }
};

struct Presenter : EntryPoint, Disposable {
    explicit Presenter(Ref<Dial> menuDial) : dial(menuDial) {}
    void Initialize() override { told += "initialised "; }
    // Tells whether the dial still exists at this point, and so whether services are disposed
    // before the scene's objects are destroyed.
    void Dispose() override { told += dial ? "disposed " : "too late "; }
    Ref<Dial> dial;
};

class MenuInstaller : public InstallerComponent {
    HOST_TYPE(MenuInstaller, InstallerComponent, HOST_FIELD(m_dial))
    void InstallBindings() override {
        BindMessages<Signal>();
        Bind<Dial>().ToInstance(m_dial);
        Bind<EntryPoint, Disposable>().To<Presenter>();
    }
    Ref<Dial> m_dial;
};

TEST(Installers, SetUpAScene) {
    const TestContent content{
        {"project.json", R"({"scenes": ["Menu", "Page"]})"},
        {"scenes/Menu.json", R"({"$objects": [{"$id": "dial", "$components": [
            {"$type": "Dial"}, {"$type": "MenuInstaller", "m_dial": "#dial"}]}]})"},
        {"scenes/Page.json", R"({"$services": "Menu", "$objects": [{"$components": [{"$type": "Scroller"}]}]})"},
    };
    TestWorld world(content);
    world.Know<Dial, Scroller, MenuInstaller>();
    Scenes::LoadAsync("Menu").Forget();
    world.Run();
    // Initialize runs after the dial is enabled but before it is started.
    EXPECT_EQ(std::exchange(told, ""), "enabled initialised started ");

    // Menu has to be loaded already, because this scene takes its services from there.
    Scenes::LoadAsync("Page").Forget();
    world.Run();
    SceneObject::FindFirst<Dial>()->signals->Publish({0.25f});
    EXPECT_EQ(std::exchange(told, ""), "scrolled 0.25 ");

    Scenes::UnloadAsync(Scenes::Find("Menu")).Forget();
    world.Run();
    EXPECT_EQ(told, "disposed destroyed ");
}

}  // namespace
}  // namespace Host
