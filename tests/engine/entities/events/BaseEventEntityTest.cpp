/*
 * Checks that event records on an entity call their listeners for the right act, hand, name and
 * condition. The helpers write the records as asset text, ReactionRig makes things from it and
 * moves the hands, and listeners add words to a shared trace. TakeTrace() hands that text over and
 * empties it, so each check sees only what happened since the last one. Other tests cover copies,
 * disposal, and the values that reach a listener or a sequence.
 */
#include "engine/entities/events/BaseEventEntity.h"

#include "engine/entities/events/EntityAddonEventTrigger.h"
#include "engine/entities/events/EntityAddonPickup.h"
#include "engine/entities/events/ReactionRig.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"

namespace Fennic::Velin {
namespace {

using Platform::VRDefine::HandType;

// Both fragments end in a comma because the event trigger always follows them in the list of
// components.
const std::string Touchable = R"({"$type": "InteractionTrigger", "m_touchInstantClick": true}, )";
const std::string Pickup = R"({"$type": "EntityAddonPickup", "m_targetTrigger": "#notes"}, )";

// `kind` completes the type name, so "Start" gives "EventEntityStart". A comma is put after
// `fields` only when there are any, which keeps the text valid without them.
std::string Record(const std::string& kind, const std::string& fields = "", const std::string& note = "heard") {
    return fmt::format(R"({{"$type": "EventEntity{}", {}{} "Events": {}}})", kind, fields, fields.empty() ? "" : ",",
                       Notes(note));
}

std::string EventTrigger(const std::string& records) {
    return R"({"$type": "EntityAddonEventTrigger", "m_events": [)" + records + "]}";
}

/// The left hand touches, grabs and releases the thing, and the custom event "Ring" is requested.
void DoEverything(ReactionRig& rig, const Host::Ref<EntityAddonEventTrigger>& events) {
    rig.MoveHand(rig.headset->left, ReactionRig::Spot);
    rig.Press(rig.headset->left.gripValue, 1);
    rig.Press(rig.headset->left.gripValue, 0);
    rig.MoveHand(rig.headset->left, ReactionRig::Away);
    events->RequestCustomEvent("Ring", 3);
}

TEST(EntityEvents, FireByTheirKindHandAndCondition) {
    const std::string target = R"("TargetTrigger": "#notes")";
    // IfSwitch(1) lets a record through and IfSwitch(2) holds it back. An Interact record without
    // a target and a null record are both passed over without stopping the one after them. "grab
    // release" follows the order of the acts, although the release record is listed first. Event
    // names must match in case, and without a pickup addon a grab record stays silent.
    const struct {
        std::string records;
        std::string heard;
        std::string addons = Touchable + Pickup;
    } cases[] = {
        {Record("Start"), "heard"},
        {Record("Start", R"("Conditions": )" + IfSwitch(2)), ""},
        {Record("Interact", target + R"(, "Conditions": )" + IfSwitch(1)), "heard"},
        {Record("Interact", target + R"(, "Conditions": )" + IfSwitch(2)), ""},
        {Record("Interact", target + R"(, "TargetHand": "Left")"), "heard"},
        {Record("Interact", target + R"(, "TargetHand": "Right")"), ""},
        {Record("Interact") + ", null, " + Record("Start", "", "later"), "later"},
        {Record("PickupRelease", "", "release") + "," + Record("PickupGrab", "", "grab"), "grab release"},
        {Record("PickupGrab", R"("TargetHand": "Right")"), ""},
        {Record("PickupGrab", R"("TargetHand": "None")"), ""},
        {Record("PickupGrab"), "", Touchable},
        {Record("CustomEvent", R"("EventName": "Ring")"), "heard"},
        {Record("CustomEvent", R"("EventName": "ring")"), ""},
        {Record("CustomEvent", R"("UseAllEvents": true)"), "heard"},
    };
    ReactionRig::Things things;
    for (const auto& each : cases) {
        // The name is the row's index, taken before the thing is added. The loop below counts the
        // same way to find it again.
        things.emplace_back(std::to_string(things.size()), each.addons + EventTrigger(each.records));
    }
    ReactionRig rig(things);
    VelinManager::States()->InitializeFileState();
    for (int index = 0; const auto& each : cases) {
        const auto thing = rig.Make(std::to_string(index++));
        DoEverything(rig, thing->GetAddon<EntityAddonEventTrigger>());
        EXPECT_EQ(TakeTrace(), each.heard) << each.records;
        // All things are met at the same spot, so one left standing would answer the hand in the
        // next row too.
        Host::DestroyNow(thing->Self());
    }
    EXPECT_TRUE(rig.log.empty());
}

TEST(EntityEvents, BelongToTheirOwnCopyUntilItIsDisposedOf) {
    ReactionRig rig({{"Bell", EventTrigger(Record("CustomEvent", R"("UseAllEvents": true)"))}});
    const auto first = rig.Make("Bell")->GetAddon<EntityAddonEventTrigger>();
    const auto second = Host::Clone(first);
    // A reset must neither drop the subscription nor add a second one. The single "heard" also
    // shows that the clone does not answer for the original.
    first->Entity()->ResetToInitial();
    first->RequestCustomEvent("Ring");
    EXPECT_EQ(TakeTrace(), "heard");

    first->Entity()->Dispose();
    first->RequestCustomEvent("Ring");
    EXPECT_EQ(TakeTrace(), "");
    second->RequestCustomEvent("Ring");
    EXPECT_EQ(TakeTrace(), "heard");
}

TEST(EntityEvents, TellTheirEntityValueAndNameAndServeOneEntity) {
    ReactionRig rig({{"Bell", EventTrigger("")}});
    const auto bell = rig.Make("Bell"), other = rig.Make("Bell");
    bell->SetObjectName("Bell");
    const auto record = std::make_shared<EventEntityCustomEvent>();
    record->UseAllEvents = true;
    record->Events.Add([](const EventArgsEntity& args) { trace += args.ToString() + " "; }).AddTo(&*other);
    record->SubscribeObservable(bell);
    // A record serves the first entity it is given. This second call has no effect, which is why
    // the request on `other` below leaves nothing in the trace.
    record->SubscribeObservable(other);
    const auto mailbox = bell->GetAddon<EntityAddonEventTrigger>();
    mailbox->CustomEventRequestedAsObservable("Hum")
        .Subscribe([](int value) { trace += fmt::format("{} ", value); })
        .AddTo(&*other);

    other->GetAddon<EntityAddonEventTrigger>()->RequestCustomEvent("Ring", 1);
    mailbox->RequestCustomEvent("Ring", 3);
    // Without a number the value is 0. The record hears it before the mailbox's own subscriber,
    // which was added later and listens for "Hum" alone, so "Ring" does not reach it.
    mailbox->RequestCustomEvent("Hum");
    EXPECT_EQ(TakeTrace(), "EAE(Bell,3,Ring) EAE(Bell,0,Hum) 0");
}

TEST(EntityEvents, PassTheirNumberOrHandToASequence) {
    ReactionRig rig({{"Bell", R"({"$type": "SequenceComponentEmbed", "m_processParallelly": true},
        {"$type": "InteractionTrigger", "m_eventOnClick": [{"to": "#notes", "call": "PlayWithEventArgsInteractHand", "pass": true}]},
        )" + EventTrigger(R"({"$type": "EventEntityCustomEvent", "EventName": "Ring",
            "Events": [{"to": "#notes", "call": "PlayWithEventArgsEntityInt1", "pass": true}]})")}});
    const auto bell = rig.Make("Bell");
    const auto processor = bell->GetAddon<BaseSequenceComponent>()->Processor();
    bell->GetAddon<EntityAddonEventTrigger>()->RequestCustomEvent("Ring", 7);
    EXPECT_EQ(processor->InputValue(), 7);
    rig.Wait(0.25);
    // This interaction counts as one by the right hand, and the sequence receives the hand as its
    // number in the enum.
    bell->GetAddon<InteractionTrigger>()->DebugInteract();
    EXPECT_EQ(processor->InputValue(), static_cast<int>(HandType::Right));
}

}  // namespace
}  // namespace Fennic::Velin
