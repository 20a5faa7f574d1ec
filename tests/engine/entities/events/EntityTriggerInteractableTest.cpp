/*
 * Checks when a trigger component reports that a hand or laser enters, leaves or clicks, and when
 * its collider is on. The rig makes one knob; a test registers a collider type on it, subscribes
 * notes to its streams and acts with the right hand. What is heard piles up in the shared trace,
 * with bars between the stages, so the order of events is compared as well.
 */
#include "engine/entities/events/EntityTriggerInteractable.h"

#include "engine/entities/events/ReactionRig.h"

namespace Fennic::Velin {
namespace {

using enum InteractionColliderType;

struct OldTriggerRig : ReactionRig {
    OldTriggerRig() : ReactionRig({{"Knob", R"({"$type": "EntityTriggerInteractable"})"}}) {}

    void Note(const Host::Observable<Host::Unit>& stream, const std::string& note) const {
        stream.Subscribe([note] { trace += note + " "; }).AddTo(&*knob);
    }

    void Register(InteractionColliderType type) {
        const auto parameter = std::make_shared<ParamEntityInteractionGeneral>();
        parameter->ColliderType = type;
        knob->SetParameter(parameter);
        knob->SubscribeGeneralObservables(General());
    }

    /// Clicks with the laser. Then touches twice within a second, and presses and releases during the second touch.
    std::string TryEverythingAt(const glm::vec3& place) {
        auto& hand = headset->right;
        PointAt(place);
        PullTrigger();
        PointAway();
        trace += "| ";
        // The last position is the place itself, so the hand still touches when the trigger is
        // pressed. It moves away after the last bar, so a final "out" shares its section with the
        // release.
        for (const glm::vec3& position : {place, Away, place}) {
            MoveHand(hand, position);
        }
        for (const float amount : {1.0f, 0.0f}) {
            trace += "| ";
            Press(hand.trigger, amount);
        }
        MoveHand(hand, Away);
        return TakeTrace();
    }

    // Runs after the base constructor, which registers the "Knob" asset that is cloned here.
    Host::Ref<EntityTriggerInteractable> knob = Make("Knob")->GetAddon<EntityTriggerInteractable>();
};

TEST(EntityTriggerInteractable, TakesAsAClickWhatItsColliderTypeSaysUntilItIsReset) {
    OldTriggerRig rig;
    const glm::vec3 beside{1, 1.6f, 1};
    const auto secondary = rig.Box(beside, glm::vec3(0.2f));
    secondary->Self()->SetLayer(Host::Layers::Index("Prop"));
    // The bars separate laser, touches, press and release. For Release, "| in out in | | click
    // out" means silence for the laser, three touch events, silence at the press, and the click
    // once the trigger is let go.
    const std::pair<InteractionColliderType, const char*> cases[] = {
        {None, "| | |"},
        {Laser, "in click out | | |"},
        {Proximity, "| click | |"},
        {TouchAndClick, "| in out in | click | out"},
        {Release, "| in out in | | click out"},
    };
    for (const auto& [type, heard] : cases) {
        rig.General().Continue();
        rig.Register(type);
        rig.knob->AddSecondaryCollider(secondary);
        rig.Note(rig.knob->OnInteractorEnteredAsObservable(), "in");
        rig.Note(rig.knob->OnInteractorExitAsObservable(), "out");
        rig.Note(rig.knob->InteractRequestedAsObservable(), "click");
        EXPECT_EQ(rig.TryEverythingAt(OldTriggerRig::Spot), heard) << Host::EnumText(type);
        EXPECT_EQ(rig.TryEverythingAt(beside), heard) << Host::EnumText(type);

        rig.knob->ResetToInitial();
        EXPECT_FALSE(secondary->IsEnabled());
        // Nothing subscribed before the reset may be heard from here on, and a trigger made with
        // None must not click either.
        rig.knob->CreateTrigger(None);
        rig.Note(rig.knob->OnInteractorClickAsObservable(), "stale");
        EXPECT_EQ(rig.TryEverythingAt(OldTriggerRig::Spot), "| | |") << Host::EnumText(type);
        rig.knob->ResetToInitial();
    }
}

TEST(EntityTriggerInteractable, KeepsItsColliderOnOnlyWhileFocusedInteractableAndActive) {
    OldTriggerRig rig;
    const auto owner = rig.Make("Knob", {3, 0, 0});
    rig.knob->SetParentEntity(owner);
    rig.Register(Laser);
    rig.Note(rig.knob->StartInteractAsObservable(), "start");
    rig.Note(rig.knob->StopInteractAsObservable(), "stop");
    // The steps build on each other: each condition is restored before the next one is taken away,
    // so their order matters.
    const std::pair<std::function<void()>, bool> steps[] = {
        {[] {}, false},
        {[&] { rig.General().Continue(); }, true},
        {[&] { owner->DisableToSleep(); }, false},
        {[&] { owner->ActivateFromSleep(); }, true},
        {[&] { rig.knob->SetInteractable(false); }, false},
        {[&] { rig.knob->SetInteractable(true); }, true},
        {[&] { rig.General().ChangeMode(InteractionProcessMode::PausedInInteraction); }, false},
    };
    for (int index = 0; const auto& [step, isOn] : steps) {
        step();
        rig.Frames(1);
        EXPECT_EQ(rig.knob->MyCollider()->IsEnabled(), isOn) << index;
        ++index;
    }
    // The collider switches six times, yet only one start and one stop are heard.
    EXPECT_EQ(TakeTrace(), "start stop");
    EXPECT_TRUE(rig.knob->IsControllerInCommand());
}

}  // namespace
}  // namespace Fennic::Velin
