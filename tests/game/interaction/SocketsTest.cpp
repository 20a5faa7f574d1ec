/*
 * Tests sockets that filter by tag, the proxies and relays that pass their events on, and the
 * components that bring a dropped thing home. Key and SocketAt write pieces of JSON, Listed joins
 * them into a scene, and a ControlRig runs it. Most tests then go the same way: Watch names the
 * events to note, Put or a simulated hand moves a thing, and Heard gives what was noted since it
 * was last asked. Because of that, the steps of a table depend on those before them, and Watch has
 * to come before the first move.
 */
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "game/interaction/ControlRig.h"
#include "game/interaction/sockets/DelayInteractableSelectedChecker.h"
#include "game/interaction/sockets/InteractionEventRelays.h"
#include "game/interaction/sockets/InteractionTagFilteredInteractors.h"
#include "game/interaction/sockets/PositionRespawners.h"
#include "game/interaction/sockets/SocketSelectTargetProxy.h"
#include "host/animation/states/StateAnimator.h"

namespace Fennic::Solvane::Interaction {
namespace {

using Socket = InteractionTagFilteredSocketInteractor;

// Shelf lies 0.4 m below Spot, and the two spots are 0.4 m apart, so that a key at one of them is
// out of reach of what waits at another.
constexpr glm::vec3 Shelf{0, 1.1f, 0.6f};
constexpr glm::vec3 Spot{0, 1.5f, 0.6f};
constexpr glm::vec3 OtherSpot{0.4f, 1.5f, 0.6f};

// The tag goes into the JSON as it is: a text must bring its own quotes, and null stands for no
// tag. What is given as more follows the last component, so it has to begin with a comma.
std::string Key(std::string_view name, std::string_view tag, std::string_view more = "") {
    return Thing(name, Shelf,
                 fmt::format(R"({{"$type": "GrabInteractable"}}, {{"$type": "InteractionTagHolder", "m_tag": {}}}{})",
                             tag, more));
}

// With no recycle delay a socket can take the next thing at once; otherwise it might still refuse
// it during the few frames that Put waits.
std::string SocketAt(std::string_view name, const glm::vec3& place, std::string_view fields) {
    return Control("Socket", name, place, "InteractionTagFilteredSocketInteractor",
                   fmt::format(R"("m_recycleDelay": 0, {})", fields));
}

/// Moves a thing as a script would, also out of a socket.
void Put(ControlRig& rig, std::string_view name, const glm::vec3& place) {
    const auto thing = rig.The<Host::Interactable>(name);
    // Switching the thing off makes its holder let go. The two frames let that happen before the
    // thing appears at its new place, and the four at the end give a socket there the time to take
    // it.
    thing->Self()->SetActive(false);
    thing->Place()->SetPosition(place);
    rig.Frames(2);
    thing->Self()->SetActive(true);
    rig.Frames(4);
}

TEST(Socket, TakesOnlyItsKeyAndTellsOnlyWhileTheSceneIsPlayed) {
    ControlRig rig(Listed(Key("Red", R"("Red")"), Key("Twin", R"("Red2")"), Key("Green", R"("Green")"),
                          Key("Plain", "null"), SocketAt("Picky", Spot, R"("m_tagList": ["Red"])"),
                          SocketAt("Easy", OtherSpot, R"("m_tagLimited": false)"),
                          SocketAt("Shut", {-0.4f, 1.5f, 0.6f}, R"("m_tagList": [])")));
    for (const char* name : {"Picky", "Easy", "Shut"}) {
        rig.Watch<Host::SelectEnterArgs>(*rig.The<Socket>(name), {"m_onSelectEnteredLimited", "m_selectEntered"});
    }
    const char* const taken = "onSelectEnteredLimited selectEntered";
    // Red2 shows that a tag must match as a whole, not just at its beginning. A limited socket
    // with an empty list takes nothing, while an unlimited one also takes a key without a tag. In
    // the last row the key does enter the socket, but the limited event stays silent because the
    // game is busy.
    const std::tuple<const char*, const char*, bool, const char*> cases[] = {
        {"Red", "Picky", false, taken}, {"Green", "Picky", false, ""},           {"Twin", "Picky", false, ""},
        {"Plain", "Picky", false, ""},  {"Plain", "Easy", false, taken},         {"Green", "Easy", false, taken},
        {"Red", "Shut", false, ""},     {"Red", "Picky", true, "selectEntered"},
    };
    for (const auto& [key, socket, isLoading, events] : cases) {
        const auto put = [&] { Put(rig, key, rig.Named(socket).Position()); };
        if (isLoading) {
            // The token has to live until put has run, for its end would also end the busy state;
            // hence the call inside this block.
            const auto busy = Velin::VelinManager::Busy()->CreateToken(Velin::BusyPriorityType::NoBlackout, nullptr);
            put();
        } else {
            put();
        }
        EXPECT_EQ(rig.Heard(), events) << key << " in " << socket;
        // The key goes back so that the next case finds the socket empty. Leaving makes no entry,
        // as only the entering events are watched.
        Put(rig, key, Shelf);
    }
}

TEST(Socket, AGroupFiresWhenBothAreFilledAndWhenBothAreEmpty) {
    ControlRig rig(Listed(
        Key("One", "null"), Key("Two", "null"), SocketAt("A", Spot, R"("m_tagLimited": false)"),
        SocketAt("B", OtherSpot, R"("m_tagLimited": false)"),
        R"({"$components": [{"$type": "CompositeAllInteractableEvent", "m_interactables": ["#One", "#Two"]}]})"));
    rig.Watch(*rig.The<CompositeAllInteractableEvent>(), {"m_selectEntered", "m_selectExited"});
    // Between full and empty the group keeps quiet: taking One out fires nothing, and the exit
    // comes when Two leaves as well.
    const std::tuple<const char*, glm::vec3, const char*> steps[] = {
        {"One", Spot, ""}, {"Two", OtherSpot, "selectEntered"}, {"One", Shelf, ""}, {"Two", Shelf, "selectExited"}};
    for (const auto& [key, place, events] : steps) {
        Put(rig, key, place);
        EXPECT_EQ(rig.Heard(), events) << key;
    }
}

TEST(Socket, ItsProxyLocksTheKeyInAndSpeaksToIt) {
    ControlRig rig(Listed(Key("Key", "null", R"(, {"$type": "EventOfSocketSelectTargetProxy"})"),
                          SocketAt("Socket", Spot, R"("m_tagLimited": false)")));
    const auto proxy = rig.The<SocketSelectTargetProxy>();
    rig.Watch(*rig.The<EventOfSocketSelectTargetProxy>(), {"m_event"});
    // There is no key in the socket yet, so this call must reach nobody. The single event heard
    // below belongs to the second call.
    proxy->InvokeEvent();
    Put(rig, "Key", Spot);
    proxy->InvokeEvent();
    EXPECT_EQ(rig.Heard(), "event");

    // While this is off, the hand closes on the key and still does not get it out of the socket.
    // Once it is on again, the same grip takes it.
    proxy->ChangeEnableWithInteractableLayer(false);
    rig.Play("reach: right Key\ngrip: right\nholds: Socket Key\nlet go: right");
    proxy->ChangeEnableWithInteractableLayer(true);
    rig.Play("wait: 0.1\ngrip: right\nholds: RightHand Key");
}

TEST(Socket, ItsProxySwitchesTheKeyOffFromInsideItsOwnEvent) {
    // Both ways of switching off are tried, each in a fresh scene, since the first leaves the key
    // disabled.
    for (const auto switchOff :
         {&SocketSelectTargetProxy::SetActiveSelectTarget, &SocketSelectTargetProxy::SetInteractableEnabled}) {
        ControlRig rig(Listed(Key("Key", "null"), SocketAt("Socket", Spot, R"("m_tagLimited": false)")));
        const auto socket = rig.The<Socket>();
        const auto key = rig.The<Host::Interactable>("Key");
        // The key goes off while its selection is still being announced. Neither side may keep
        // believing in that selection afterwards, or the socket would stay filled with a key that
        // is no longer active.
        socket->SelectEntered()
            .Add([&] { (*rig.The<SocketSelectTargetProxy>().*switchOff)(false); })
            .AddTo(socket.Get());
        Put(rig, "Key", Spot);
        EXPECT_FALSE(key->IsActiveAndEnabled());
        EXPECT_FALSE(key->IsSelected() || socket->HasSelection());
    }
}

TEST(Relays, PassOnOnlyWhatTheirTagsAllowAndEndWithTheirComponent) {
    ControlRig rig(
        Listed(Key("Key", R"("Red")"), Thing("RedFeeler", Spot, R"({"$type": "InteractionTagFilteredHoverInteractor"},
                                                      {"$type": "InteractorInteractionTagHolder", "m_tag": "Red"})"),
               Thing("Feeler", OtherSpot, R"({"$type": "InteractionTagFilteredHoverInteractor"})"),
               R"({"$name": "Relays", "$components": [{"$type": "InteractableEventProxy", "m_interactable": "#Key"},
                              {"$type": "TagDetectionInteractableEvent", "m_interactable": "#Key", "m_targetTags": ["Red"]}]})"));
    // The first relay listens to anyone who touches the key, the second only to touchers whose tag
    // is in its list. So the untagged Feeler causes one event and RedFeeler both.
    rig.Watch<Host::HoverEnterArgs>(*rig.The<Event::InteractableEventProxy>(), {"m_firstHoverEntered"});
    rig.Watch<Host::HoverEnterArgs>(*rig.The<Event::TagDetectionInteractableEvent>(), {"m_hoverEntered"});
    Put(rig, "Key", OtherSpot);
    EXPECT_EQ(rig.Heard(), "firstHoverEntered");
    Put(rig, "Key", Spot);
    EXPECT_EQ(rig.Heard(), "firstHoverEntered hoverEntered");
    // The key stays and is touched once more by the next Put, so an entry here could only come
    // from a listener that outlived its relay.
    Host::DestroyNow(rig.Named("Relays").Self());
    Put(rig, "Key", Spot);
    EXPECT_EQ(rig.Heard(), "");
}

TEST(DroppedThing, IsReportedAndReturnsOnlyAfterItsLastRelease) {
    ControlRig rig(Key("Key", "null", R"(, {"$type": "LocalPositionRespawner", "m_delaySeconds": 1},
        {"$type": "DelayInteractableSelectedChecker", "m_interactable": "#Key"})"));
    rig.Watch(*rig.The<Delay::DelayInteractableSelectedChecker>(), {"m_deselectedEvent"});
    // Gripping again after 0.3 s calls off the return that the first release had started, and the
    // full second counts anew from the last release. So 0.6 s after it the key still hangs 0.3 m
    // above the shelf, and the next 0.3 s, with the time that the hand's own steps take, bring it
    // home.
    rig.Play(R"(
        reach: right Key
        grip: right
        move: right 0 0.3 0
        let go: right
        wait: 0.3
        grip: right
        let go: right
        wait: 0.6
    )");
    EXPECT_EQ(rig.Heard(), "");
    EXPECT_NEAR(rig.Named("Key").Position().y, Shelf.y + 0.3f, 0.01);
    rig.Wait(0.3);
    EXPECT_EQ(rig.Heard(), "deselected");
    EXPECT_NEAR(rig.Named("Key").Position().y, Shelf.y, 0.001);

    rig.Play("reach: right Key\ngrip: right\nlet go: right");
    // Only the interactable goes; the respawner and the checker remain on the scene object with
    // their delays running. When those are over, they must cope with its absence and report
    // nothing.
    Host::DestroyNow(rig.The<Host::Interactable>("Key"));
    rig.Wait(1.2);
    EXPECT_EQ(rig.Heard(), "");
}

TEST(HapticEventSource, VibratesOnlyTheHandThatItNames) {
    ControlRig rig(
        Key("Key", "null", R"(, {"$type": "HapticEventSource", "m_interactable": "#Key", "m_handType": "LeftHandOnly",
        "m_playHapticsOnHoverEntered": true, "m_hoverEnterIntensity": 0.5, "m_hoverEnterDuration": 2})"));
    // The hover effect lasts 2 s, so it is still on when the amplitude is read. The right hand
    // comes first and must stay still although it touches the key.
    for (const auto& [hand, amplitude] : {std::pair(Host::Hand::Right, 0.0f), {Host::Hand::Left, 0.5f}}) {
        rig.PutHand(Shelf, hand);
        EXPECT_EQ(Host::SimulatedHeadset::Current()->VibrationNow(hand).amplitude, amplitude);
    }
}

TEST(Relays, TellOfAnInteractorAndOfWhetherItHoldsSomething) {
    ControlRig rig(Listed(Key("Key", "null", R"(, {"$type": "InteractorSelectedOnHoverEnteredFilter"})"),
                          Thing("Feeler", Spot, R"({"$type": "InteractionTagFilteredHoverInteractor"},
                                                   {"$type": "InteractorEventProxy", "m_interactor": "#Feeler"})")));
    rig.Watch<Host::HoverEnterArgs>(*rig.The<Event::InteractorEventProxy>(), {"m_hoverEntered"});
    Put(rig, "Key", Spot);
    EXPECT_EQ(rig.Heard(), "hoverEntered");

    const auto filter = rig.The<InteractorSelectedOnHoverEnteredFilter>();
    rig.Watch(*filter, {"m_notSelected", "m_selected"});
    // The handler is called directly with arguments in which only the interactor is filled in.
    // Which of the two events follows depends on whether that hand holds something at the moment
    // of the call.
    Host::HoverEnterArgs touch;
    touch.interactor = &rig.Palm();
    filter->OnHoverEnteredFilterdWithSelect(touch);
    rig.Play("reach: right Key\ngrip: right");
    filter->OnHoverEnteredFilterdWithSelect(touch);
    EXPECT_EQ(rig.Heard(), "notSelected selected");
}

TEST(Relays, AGroupFiresWhenAllAreTouchedOrActivated) {
    ControlRig rig(Listed(
        Key("One", "null"), Thing("Two", Spot, R"({"$type": "GrabInteractable"})"),
        R"({"$components": [{"$type": "CompositeAllInteractableEvent", "m_interactables": ["#One", "#Two"]}]})"));
    rig.Watch(*rig.The<CompositeAllInteractableEvent>(),
              {"m_hoverEntered", "m_hoverExited", "m_activated", "m_deactivated"});
    auto& headset = *Host::SimulatedHeadset::Current();
    // Each pair of steps shows that one of two is not enough, both on the way in and on the way
    // out. The grips come before the triggers because a thing must be held to be activated; they
    // cause no entry, as the group's select events are not watched.
    const std::pair<std::function<void()>, const char*> steps[] = {
        {[&] { rig.PutHand(Shelf, Host::Hand::Left); }, ""},
        {[&] { rig.PutHand(Spot); }, "hoverEntered"},
        {[&] { rig.Play("grip: left\ngrip: right"); }, ""},
        {[&] { headset.left.trigger = 1; }, ""},
        {[&] { headset.right.trigger = 1; }, "activated"},
        {[&] { headset.left.trigger = 0; }, ""},
        {[&] { headset.right.trigger = 0; }, "deactivated"},
        {[&] { rig.Play("let go: left\nlet go: right"); }, ""},
        {[&] { rig.PutHand(ControlRig::Away, Host::Hand::Left); }, ""},
        {[&] { rig.PutHand(ControlRig::Away); }, "hoverExited"},
    };
    for (const auto& step : steps) {
        step.first();
        rig.Frames(3);
        // The loop variable refers to the element itself, so its distance from the start of the
        // array is the number of the step.
        EXPECT_EQ(rig.Heard(), step.second) << "step " << &step - steps;
    }
}

TEST(Socket, ItsProxyAnimatesTheKeyAndARespawnerTakesItHome) {
    ControlRig rig(Listed(Key("Key", "null", R"(, {"$type": "StateAnimator", "m_chart": "Street/CrabStates"})"),
                          SocketAt("Socket", Spot, R"("m_tagLimited": false)"),
                          R"({"$id": "home", "$position": [1, 1, 1], "$components": [
        {"$type": "SimplePositionRespawner", "m_respawnTarget": "#Key", "m_respawnPoint": "#home"}]})"));
    rig.The<SimplePositionRespawner>()->Respawn();
    EXPECT_EQ(rig.Named("Key").Position(), glm::vec3(1));

    // The proxy speaks to whatever its socket holds, so the key must be in there before the state
    // is set.
    Put(rig, "Key", Spot);
    rig.The<SocketSelectTargetProxy>()->SetAnimatorState("Struggle");
    rig.Frames(1);
    EXPECT_TRUE(rig.The<Host::StateAnimator>("Key")->Current().Is("Struggle"));
}

}  // namespace
}  // namespace Fennic::Solvane::Interaction
