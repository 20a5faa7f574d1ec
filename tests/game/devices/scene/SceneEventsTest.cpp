// content/showroom/wiring/wiring.txt runs each of these components from content.
#include "TestWorld.h"
#include "content/Content.h"
#include "game/devices/scene/SceneWiringTypes.h"
#include "game/devices/scene/events/DelayUniqueEvent.h"
#include "host/objects/Destruction.h"

#include <gtest/gtest.h>

namespace Fennic::Solvane::Event {
namespace {

// Casts away the const of the lookup by name, so that a test can write an authored field as well
// as add listeners to an authored event.
template <class T>
T& Field(const Host::Component& component, const char* name) {
    return const_cast<T&>(ContentCheck::FieldOf<T>(component, name));
}

struct SceneEvents : testing::Test {
    SceneEvents() { RegisterSceneWiringTypes(Host::Types()); }

    template <class T>
    Host::Ref<T> Make() {
        return Host::SceneObject::Create("It")->Add<T>();
    }

    template <class... Args>
    void On(const Host::Component& component, const char* event, std::function<void()> listener) {
        // The subscription goes into the fixture's group and stays there until the test ends. Args
        // are the event's own parameter types, while the listener takes none of them.
        listening.Add(Field<Host::AuthoredEvent<Args...>>(component, event).Add(std::move(listener)));
    }

    /// Makes a component whose event notes "!".
    template <class T>
    Host::Ref<T> Heard() {
        const auto component = Make<T>();
        On(*component, "m_event", [this] { heard += "!"; });
        return component;
    }

    /// What each of the calls has raised, with a full stop after each.
    std::string RaisedBy(std::initializer_list<std::function<void()>> calls) {
        for (const auto& call : calls) {
            call();
            heard += ".";
        }
        // Empties the notes as it returns them, so that a second RaisedBy in the same test starts
        // from nothing.
        return std::exchange(heard, "");
    }

    // Members are destroyed from the last to the first: the subscriptions go before the string
    // that their listeners write to, and the world goes last.
    TestWorld world;
    std::string heard;
    Host::SubscriptionGroup listening;
};

TEST_F(SceneEvents, AOnceEventRunsOnceUntilItIsArmedAgain) {
    const auto once = Heard<ResetableOnceEvent>();
    // Running it again from inside its own event has to raise nothing, or the two would call each
    // other without end.
    On(*once, "m_event", [once] { once->Run(); });
    On(*once, "m_onReset", [this] { heard += "reset"; });
    const auto run = [&] { once->Run(); };
    const auto reset = [&] { once->ResetEvent(); };
    EXPECT_EQ(RaisedBy({reset, run, run, reset, reset, run}), ".!..reset..!.");
    // The event has just run, and SetCompleted(false) arms it again without raising m_onReset,
    // unlike ResetEvent.
    EXPECT_EQ(RaisedBy({[&] { once->SetCompleted(false); }, run}), ".!.");
}

TEST_F(SceneEvents, AnActivatableEventFollowsItsFlag) {
    const auto event = Heard<ActivatableEvent>();
    const auto run = [&] { event->Run(); };
    EXPECT_EQ(RaisedBy({run, [&] { event->SetEnabled(false); }, run, [&] { event->SetEnabledFlag(true); }, run}),
              "!....!.");
}

TEST_F(SceneEvents, ASubscriberHearsItsLivingProxiesWhileItIsEnabled) {
    const auto one = Make<EventProxy>(), other = Make<EventProxy>();
    const auto object = Host::SceneObject::Create("Subscriber");
    // The object stays inactive until the list is filled and the listener is added. The null entry
    // between the two proxies has to be passed over.
    object->SetActive(false);
    const auto subscriber = object->Add<EventProxySubscriber>();
    Field<std::vector<Host::Ref<EventProxy>>>(*subscriber, "m_eventProxies") = {one, nullptr, other};
    On(*subscriber, "m_event", [this] { heard += "!"; });
    object->SetActive(true);
    const auto run = [&] { other->Run(); };
    EXPECT_EQ(RaisedBy({[&] { one->Run(); }, [&] { Host::DestroyNow(one); }, run}), "!..!.");
    EXPECT_EQ(RaisedBy({[&] { subscriber->SetEnabled(false); }, run, [&] { subscriber->SetEnabled(true); }, run}),
              "...!.");
    EXPECT_EQ(RaisedBy({[&] { Host::DestroyNow(object); }, run}), "..");
}

TEST_F(SceneEvents, ATogglerEmitsChangesAndWhatIsForced) {
    const auto toggler = Make<SimpleToggler>();
    On(*toggler, "m_eventOnTrue", [this] { heard += "on"; });
    On(*toggler, "m_eventOnFalse", [this] { heard += "off"; });
    On<bool>(*toggler, "m_eventOnValueChanged", [this] { heard += "!"; });
    const auto on = [&] { toggler->Toggle(true); };
    // The frames at the start raise nothing, the second "on" is no change, and the forced one
    // raises both events again although the value stays true.
    EXPECT_EQ(RaisedBy({[&] { world.Run(); }, on, on, [&] { toggler->ToggleAndForceEmitEvent(true); },
                        [&] { toggler->SwapFlag(); }}),
              ".on!..on!.off!.");
}

TEST_F(SceneEvents, AFlurryGivesOneReactionAndDestructionNone) {
    const auto event = Heard<DelayUniqueEvent>();  // its delay is 0.1 seconds
    const auto run = [&] { event->Run(); };
    const auto wait = [&] { world.Run(7, 0.01); };
    // Each wait is 7 frames of 0.01, so 0.07 seconds. A new run comes before the 0.1 are over and
    // starts them afresh; the one reaction falls into the second wait after the last run.
    EXPECT_EQ(RaisedBy({run, wait, run, wait, run, wait, wait, wait}), "......!..");

    On(*event, "m_event", [event] { event->Run(); });
    EXPECT_EQ(RaisedBy({run, wait, wait, wait}), "..!.!.");
    // The listener above has run the event again from its last reaction, so a delay is still
    // pending here, and destruction has to drop it.
    EXPECT_EQ(RaisedBy({[&] { Host::DestroyNow(event); }, wait, wait}), "...");
}

TEST_F(SceneEvents, ADebouncedEventWaitsForTheGameClockAlsoOnRealTime) {
    const auto event = Heard<DelayUniqueEvent>();
    Field<bool>(*event, "m_ignoreTimeScale") = true;
    Host::Clock::SetTimeScale(0);
    event->Run();
    world.Run(4);
    EXPECT_EQ(heard, "");
    Host::Clock::SetTimeScale(1);
    world.Run(4);
    EXPECT_EQ(heard, "!");
}

}  // namespace
}  // namespace Fennic::Solvane::Event
