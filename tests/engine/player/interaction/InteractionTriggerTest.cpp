/*
 * Tests how triggers turn lasers and hands into enter, exit, click and request events, and how
 * detection volumes report entities that move in and out. Both fixtures record what they hear and
 * empty the record on reading, so a check covers just the steps since the last one. Whether a
 * trigger reacts depends on its own switches, on the focus it gains through Continue after being
 * registered, and on the global permission, which reservations and busy tokens compete for. Input
 * needs frames to arrive, so many steps run a few before they read.
 */
#include "engine/player/interaction/InteractionTrigger.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/player/InteractionRig.h"
#include "engine/player/interaction/DetectionEntityTrigger.h"
#include "engine/text/interface/LaserTrigger.h"
#include "host/objects/Destruction.h"
#include "platform/laser/LaserPointerEventData.h"

namespace Fennic::Velin {
namespace {

using ModeReserveType = VelinInteractionController::ModeReserveType;

// Collects events as words in one string, so that a comparison checks their order and number
// together.
struct Triggers : testing::Test, InteractionRig {
    void Listen(const Trigger& thing) {
        const auto note = [&](const auto& stream, std::string word) {
            stream.Subscribe([this, word] { heard += word + " "; }).AddTo(listening);
        };
        note(thing->OnInteractorEnteredAsObservable(), "enter");
        note(thing->OnInteractorExitAsObservable(), "exit");
        note(thing->OnInteractorClickAsObservable(), "click");
        note(thing->InteractRequestedAsObservable(), "request");
    }
    // Empties the record while returning it.
    std::string Heard() { return std::exchange(heard, {}); }

    std::string heard;
    Host::SubscriptionGroup listening;
};

TEST_F(Triggers, InteractionIsAllowedByTheHighestReservation) {
    // The laser rests on this thing for the whole test, so whether it hits can be compared with
    // the global permission at each step.
    PointAt(Thing(0));
    const auto isAllowed = [&] {
        Frames(2);
        EXPECT_EQ(IsLaserHitting(), Interaction().GlobalInteractable());
        return Interaction().GlobalInteractable();
    };
    const auto isAllowedWhileBusy = [&](BusyPriorityType level) {
        // The token blocks only during this one measurement. Disposing of it lets the next check
        // show that the earlier state has come back.
        const auto busy = VelinManager::Busy()->CreateToken(level, nullptr);
        const bool answer = isAllowed();
        busy->Dispose();
        return answer;
    };
    EXPECT_TRUE(isAllowed());
    EXPECT_FALSE(isAllowedWhileBusy(BusyPriorityType::NoBlackout));
    EXPECT_TRUE(isAllowed());

    // Held to the end of the test. Its refusal is first seen to work, then is outranked by the
    // focus that Continue gives, and this lasts beyond ForceEnd. A busy token of MinorRoutine
    // still outranks that focus.
    const auto sequence = Interaction().CreateReserveTokenInteractionMode(ModeReserveType::FalseBySequence);
    EXPECT_FALSE(isAllowed());
    General().Continue();
    General().ForceEnd();
    EXPECT_TRUE(isAllowed()) << "the first focus outlasts its interaction";
    EXPECT_FALSE(isAllowedWhileBusy(BusyPriorityType::MinorRoutine));
    EXPECT_TRUE(isAllowed());
    EXPECT_THROW(VelinInteractionController::ReserveTypeToFlag(ModeReserveType::MAX),
                 Host::ArgumentOutOfRangeException);
}

TEST_F(Triggers, WhatCountsAsAClick) {
    using enum InteractionColliderType;
    // Each row gives the words expected from a laser click, from a hand moving in, and from
    // pulling the trigger with the hand inside. A custom click trigger sends the click but no
    // request. Proximity clicks on contact, TouchAndClick waits for the pull, and Release answers
    // to none of the three.
    const struct {
        InteractionColliderType type;
        bool isCustom;
        std::string byLaser, byTouch, byRelease;
    } cases[] = {
        {Laser, false, "enter request click exit ", "", ""},
        {Laser, true, "enter click exit ", "", ""},
        {Proximity, false, "", "enter request click ", ""},
        {TouchAndClick, false, "", "enter ", "request click "},
        {Release, false, "", "", ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(Host::EnumText(each.type));
        const Trigger thing = Thing(0);
        auto parameter = Answer(1);
        parameter.ColliderType = each.type;
        parameter.IsCustomClickTrigger = each.isCustom;
        General().RegisterEntity(thing, parameter);
        // Things are deaf between being registered and Continue, so every row has to open its own
        // thing before it is used.
        General().Continue();
        Listen(thing);

        ClickWithLaser(thing);
        // Moves the laser off before reading, so the exit belongs to the laser's words and not to
        // the touch that follows.
        PointAway();
        EXPECT_EQ(Heard(), each.byLaser);
        const auto hand = Touch(thing);
        EXPECT_EQ(Heard(), each.byTouch);
        PullTrigger();
        EXPECT_EQ(Heard(), each.byRelease);

        // Must come before the destruction below. A hand that vanishes while inside causes an
        // exit, which would otherwise be recorded and spoil the next row.
        listening.Clear();
        Host::DestroyNow(hand->Self());
        Host::DestroyNow(thing->Self());
    }
}

TEST_F(Triggers, AHandClicksWhatItTouchesWithItsOwnButton) {
    const Trigger thing = Thing(0, [](InteractionTrigger& trigger) { trigger.SetIsEnableTouch(true); });
    // The hand moves in before Listen, so its enter is not part of the record.
    Touch(thing);
    Listen(thing);
    // A full pull and release of the left trigger goes unheard although a hand is inside, because
    // that hand answers to another button. PullTrigger then works it.
    headset->left.trigger = 1;
    Frames(3);
    headset->left.trigger = 0;
    Frames(3);
    EXPECT_EQ(Heard(), "");
    PullTrigger();
    EXPECT_EQ(Heard(), "request click ");
}

TEST_F(Triggers, WhatKeepsATriggerDeaf) {
    // Never spawned here, which is what the row "hidden entity" depends on. It also serves as the
    // owner of the menu reservation.
    const auto entity = Host::SceneObject::Create("Owner")->Add<EntityProp>();
    std::shared_ptr<ReserveContainer::ScopeToken> busy;
    const auto& screen = VelinManager::Screen();
    // A row needs to state only what differs from a trigger that hears nothing and has nothing to
    // undo. "menu" has to stay last: its reservation is not released, so a row after it would run
    // with the menu still open.
    const struct {
        std::string name;
        std::function<void(const Trigger&)> begin;
        std::function<void()> end = [] {};
        bool isLaserHeard = false;
        bool isTouchHeard = false;
    } cases[] = {
        {"nothing", [](auto&) {}, [] {}, true, true},
        {"switched off", [](auto& thing) { thing->SetInteractable(false); }},
        {"unfocused", [](auto& thing) { General().RegisterEntity(thing, Answer(1)); }},
        {"reset", [](auto& thing) { thing->ResetToInitial(); }},
        {"hidden entity", [&](auto& thing) { thing->SetParentEntity(entity); }},
        {"busy", [&](auto&) { busy = VelinManager::Busy()->CreateToken(BusyPriorityType::NoBlackout, nullptr); },
         [&] { busy->Dispose(); }},
        {"menu", [&](auto&) { screen->ReserveSystemSceneLayer(SystemSceneLayerType::InMenu, entity); }, [] {}, true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const Trigger thing = Thing(0, [](InteractionTrigger& trigger) {
            trigger.SetIsEnableLaser(true);
            trigger.SetIsEnableTouch(true);
            trigger.SetIsTouchInstantClick(true);
        });
        Listen(thing);
        // Applied after the thing is set up and heard, and kept through both the laser and the
        // touch.
        each.begin(thing);
        ClickWithLaser(thing);
        PointAway();
        // Looks for the click alone, since a row may still let an enter or exit through.
        EXPECT_EQ(Heard().contains("click"), each.isLaserHeard);
        const auto hand = Touch(thing);
        EXPECT_EQ(Heard().contains("click"), each.isTouchHeard);

        // Undoes the row's state before the next thing is made. Without it the busy token would
        // still block the row after it.
        each.end();
        listening.Clear();
        Host::DestroyNow(hand->Self());
        Host::DestroyNow(thing->Self());
    }
}

TEST_F(Triggers, AnExitAlwaysArrives) {
    using Hand = Host::Ref<Host::Transform>;
    // The ways in which a touch can be broken off, including those where the trigger or the hand
    // can no longer report a normal departure.
    const std::pair<std::string, std::function<void(const Trigger&, const Hand&)>> cases[] = {
        {"leaves a deaf trigger",
         [](auto& thing, auto& hand) { thing->SetInteractable(false), hand->Translate({0, 2, 0}); }},
        {"collider off", [](auto& thing, auto&) { thing->MyCollider()->SetEnabled(false); }},
        {"object off", [](auto& thing, auto&) { thing->Self()->SetActive(false); }},
        {"hand destroyed", [](auto&, auto& hand) { Host::DestroyNow(hand->Self()); }},
        {"reset", [](auto& thing, auto&) { thing->ResetToInitial(); }},
    };
    float x = 0;
    for (const auto& [name, happen] : cases) {
        SCOPED_TRACE(name);
        // Rounds do not clean up after themselves, so each thing gets its own place, from 1 to 5,
        // away from earlier things and hands.
        const Trigger thing = Thing(++x, [](InteractionTrigger& trigger) { trigger.SetIsEnableTouch(true); });
        Listen(thing);
        // Touch runs before the case begins, as an argument is evaluated before the call. The
        // enter therefore always precedes what happens next.
        happen(thing, Touch(thing));
        Frames(3);
        // Exactly one exit is expected, also where several causes could each have sent one.
        EXPECT_EQ(Heard(), "enter exit ");
        EXPECT_FALSE(thing->IsPointered());
    }
}

// He points at the next thing while a text still stands.
TEST_F(Triggers, ALaserThatHasComeBeforeTheFocusEntersWithIt) {
    const Trigger thing = Thing(0);
    // The laser is already there when registering takes the focus away. Its enter must be held
    // back and sent once Continue gives the focus, without the laser moving.
    PointAt(thing);
    General().RegisterEntity(thing, Answer(1));
    Listen(thing);
    Frames(2);
    EXPECT_EQ(Heard(), "");
    General().Continue();
    Frames(2);
    EXPECT_EQ(Heard(), "enter ");
    PointAway();
    EXPECT_EQ(Heard(), "exit ");
}

TEST_F(Triggers, AHandThatHasComeBeforeTheFocusCanClickWithoutLeaving) {
    const Trigger thing = Thing(0, [](InteractionTrigger& trigger) { trigger.SetIsEnableTouch(true); });
    General().RegisterEntity(thing, Answer(1));
    Listen(thing);
    // The hand stays inside from here to the end. Its enter comes late, with the focus, and the
    // pull that follows must count just as if it had come in afterwards.
    Touch(thing);
    EXPECT_EQ(Heard(), "");
    General().Continue();
    Frames(3);
    EXPECT_EQ(Heard(), "enter ");
    PullTrigger();
    EXPECT_EQ(Heard(), "request click ");
}

TEST_F(Triggers, HaveTheirBoundsAlsoWhenTheirColliderIsOff) {
    const Trigger thing = Thing(3);
    // Measured with the collider on, as the size to compare with later.
    const glm::vec3 size = thing->ForceGetColliderBounds().Size();
    EXPECT_GT(size.x, 0);
    thing->MyCollider()->SetEnabled(false);
    Frames(1);
    // Moved only after the collider is off, so bounds remembered from before would show the old
    // place. Asking for them must not leave the collider switched on either.
    thing->Place()->SetPosition({1, 2, 3});
    const Host::Bounds bounds = thing->ForceGetColliderBounds();
    EXPECT_TRUE(IsNear(bounds.Centre(), {1, 2, 3}));
    EXPECT_TRUE(IsNear(bounds.Size(), size));
    EXPECT_FALSE(thing->MyCollider()->IsEnabled());
}

TEST_F(Triggers, AListenerMayDestroyTheTriggerThatTwoHandsClick) {
    const Trigger thing = Thing(0, [](InteractionTrigger& trigger) { trigger.SetIsEnableTouch(true); });
    // Each call brings another hand, so one pull yields two requests and two clicks.
    Touch(thing);
    Touch(thing);
    Listen(thing);
    PullTrigger();
    EXPECT_EQ(Heard(), "request click request click ");

    // The first hand's click destroys the trigger. The second hand must then click no more, yet
    // both hands still get their exit and nothing is logged.
    thing->OnInteractorClickAsObservable().Subscribe([thing] { Host::DestroyNow(thing->Self()); }).AddTo(listening);
    PullTrigger();
    EXPECT_EQ(Heard(), "request click exit exit ");
    EXPECT_TRUE(log.empty());
}

TEST_F(Triggers, ALaserTriggerTellsOfTheFirstLaserAndTheLast) {
    const Trigger thing = Thing(0);
    LaserTriggerHelper::OnLaserTriggerEnterAnyAsObservable(thing)
        .Subscribe([this] { heard += "any "; })
        .AddTo(listening);
    LaserTriggerHelper::OnLaserTriggerExitAllAsObservable(thing)
        .Subscribe([this] { heard += "all "; })
        .AddTo(listening);
    const auto lasers = thing->Self()->Get<LaserTrigger>();
    // A pointer whose data is not that of a laser must not count as one.
    const auto otherPointer = std::make_shared<Host::PointerRecord>();
    lasers->OnPointerEnter(*otherPointer);
    EXPECT_FALSE(lasers->IsAnyLaserEntered());

    // Two lasers overlap: the left one enters first and leaves while the other still points. "any"
    // is therefore heard once, and "all" waits until the second has gone.
    const auto left = std::make_shared<Platform::LaserPointerEventData>();
    left->LaserController = LeftLaser();
    lasers->OnPointerEnter(*left);
    PointAt(thing);
    lasers->OnPointerExit(*left);
    EXPECT_EQ(Heard(), "any ");
    PointAway();
    EXPECT_EQ(Heard(), "all ");
}

// ---- Detection volumes ----

WalkingOptions WithVolumes() {
    WalkingOptions options;
    for (const auto [name, members] : {std::pair{"Players", R"("m_detectPlayer": true)"},
                                       {"Props", R"("m_detectPlayer": false, "m_detectProp": true)"},
                                       {"Characters", R"("m_detectPlayer": false, "m_detectCharacter": true)"},
                                       {"Any", R"("m_detectAny": true, "m_ignoreGlobalCheck": true)"},
                                       {"Unpaired", R"("m_unpairEnterExitEvent": true)"}}) {
        options.rig.objects += fmt::format(R"(, {{"$name": "{}", "$position": [0, 1, 5], "$components": [
            {{"$type": "Collider", "m_isTrigger": true}}, {{"$type": "DetectionEntityTrigger", {}}}]}})",
                                           name, members);
    }
    return options;
}

struct Volumes : testing::Test, InteractionRig {
    // The name is copied into the callbacks, as the local one ends with each pass of the loop.
    Volumes() : InteractionRig(WithVolumes()) {
        for (const auto& volume : Host::SceneObject::FindAll<DetectionEntityTrigger>()) {
            const std::string name = volume->ObjectName();
            volume->OnEntityEnteredAsObservable().Subscribe([=, this] { heard.insert("+" + name); }).AddTo(listening);
            volume->OnEntityExitAsObservable().Subscribe([=, this] { heard.insert("-" + name); }).AddTo(listening);
        }
    }

    /// An entity whose collider lies on a child.
    template <class T>
    Host::Ref<BaseEntity> Visitor() {
        const auto entity = Host::SceneObject::Create("Visitor")->Add<T>();
        entity->Spawn();
        // The collider is a child of the entity that carries the body, so a volume has to find its
        // way from the collider up to the entity.
        entity->Self()->template Add<Host::Body>()->SetIsKinematic(true);
        WalkingRig::Trigger({0, 0.8f, 0}, glm::vec3(0.2f))->Place()->SetParent(entity->Place(), false);
        return entity;
    }

    using Names = std::multiset<std::string>;

    // A z of 5 lies within the volumes and 0 outside. The names come back as a multiset, because
    // the order among volumes does not matter but a repeated report does.
    Names Move(BaseEntity& entity, float z) {
        entity.MoveToPositionRotation({0, 0, z}, Host::NoRotation);
        Frames(4);
        return std::exchange(heard, {});
    }

    Names heard;
    Host::SubscriptionGroup listening;
};

TEST_F(Volumes, DetectTheirKindsOfEntity) {
    EXPECT_EQ(Move(*Visitor<EntityProp>(), 5), (Names{"+Props", "+Any"}));
    // The prop has not been moved away, yet "Any" reports again: enters are counted for each
    // entity, not just for the first one inside.
    EXPECT_EQ(Move(*Visitor<EntityCharacter>(), 5), (Names{"+Characters", "+Any"}));
    EXPECT_EQ(Move(Player(), 5), (Names{"+Players", "+Any", "+Unpaired"}));
    EXPECT_EQ(Move(Player(), 0), (Names{"-Players", "-Any", "-Unpaired"}));
}

TEST_F(Volumes, PairExitsWithEntersUnlessToldOtherwise) {
    // While this holds, only the volume that ignores the global check hears the player enter.
    Interaction().ReserveInteractionMode(ModeReserveType::FalseBySequence, floor);
    EXPECT_EQ(Move(Player(), 5), (Names{"+Any"}));
    Interaction().DisposeInteractionMode(floor);
    // "Players" missed the enter and so sends no exit. "Unpaired" sends one all the same, as it
    // looks only at whether interaction is allowed now.
    EXPECT_EQ(Move(Player(), 0), (Names{"-Any", "-Unpaired"}));

    Move(Player(), 5);
    Interaction().ReserveInteractionMode(ModeReserveType::FalseBySequence, floor);
    // The reverse case: "Players" heard the enter and must send its exit even though interaction
    // is forbidden, while "Unpaired" stays silent.
    EXPECT_EQ(Move(Player(), 0), (Names{"-Any", "-Players"}));
}

TEST_F(Volumes, ForgetWhoIsInsideWhenSwitchedOff) {
    const auto volume = The<DetectionEntityTrigger>();
    Move(Player(), 5);
    EXPECT_TRUE(volume->IsTeleportStopper());
    // Switched off with the player still inside, so no departure will be noticed. Unless the
    // volume forgets the player here, it would go on stopping teleports and take the later return
    // for no change.
    volume->SetColliderActive(false);
    EXPECT_FALSE(volume->IsTeleportStopper());
    Move(Player(), 0);
    volume->SetColliderActive(true);
    EXPECT_TRUE(Move(Player(), 5).contains("+Players"));
}

}  // namespace
}  // namespace Fennic::Velin
