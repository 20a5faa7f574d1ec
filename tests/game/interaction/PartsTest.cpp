/*
 * Tries out small scene components one at a time, in scenes written as JSON text. A test moves a
 * prop, a hand or the panel, lets some frames pass, and then looks at positions, flags or notes.
 * Where a component reports to others, a listener in the scene turns the calls it receives into
 * notes, and reading those empties them. The socket tests share a rig that is ready once the key
 * sits in its socket.
 */
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "game/interaction/object/ObjectCompanions.h"
#include "game/interaction/object/ObjectRig.h"
#include "game/interaction/parts/PermanentData.h"
#include "game/interaction/parts/SceneParts.h"
#include "game/interaction/parts/SendIntaractorParams.h"
#include "game/interaction/parts/SocketSimpleAnimation.h"
#include "game/inventory/items/AssetItem.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/picture/particles/Particles.h"

namespace Fennic::Solvane::Interaction {
namespace {

using Platform::VRDefine::HandType;

/// Notes all that it is told.
class Listener final : public Host::Component, public ITimeLimit, public IStrokingProp {
    HOST_TYPE(Listener, Host::Component)

public:
    void CancelTimer() override { Note("cancelled"); }
    void HoverEntered(HandType hand) override { Note("+" + Host::EnumText(hand)); }
    void HoverExited(HandType hand) override { Note("-" + Host::EnumText(hand)); }
    void SetIsPaused(bool isPaused) override { Note(isPaused ? "paused" : "resumed"); }
};

std::string WithListener() {
    // The type must be known before the scene text that names it is loaded. This holds because the
    // function runs as an argument, ahead of the body of the `ObjectRig` constructor.
    Host::Types().Add<Listener>();
    return R"({"$name": "Listener", "$id": "listener", "$components": [{"$type": "Listener"}]})";
}

struct LockRig : ObjectRig {
    // The key starts at `Front`, away from the socket, and is then moved onto it. The constructor
    // returns as soon as the key is selected, so the times in the tests count from about that
    // moment.
    LockRig()
        : ObjectRig(
              Prop("Key", Front, R"("m_Behaviours": "Grab")"), WithListener(), Says("opened"),
              R"({"$name": "Bolt", "$id": "bolt"}, {"$name": "Hint", "$id": "hint"})",
              Socket(Side, R"({"$type": "SocketSimpleAnimation", "m_Interactor": "#Socket", "m_Collider": "#Socket",
                        "m_Timer": "#listener", "m_DisableOnEntered": ["#hint"], "m_Sequence": "#opened", "m_Target": "#bolt",
                        "m_IsMoveOnEntered": true, "m_LocalOffset": [1, 0, 0], "m_MoveDuration": 1})")) {
        Named("Key").SetPosition(Side);
        RunUntil([] { return Object("Key").IsSelected(); });
    }

    // Runs from 0 to 1, as `m_LocalOffset` moves the bolt by one along x.
    static float Bolt() { return Named("Bolt").Position().x; }
};

TEST(SocketSimpleAnimation, ClosesTheSocketWaitsSlidesAndPlays) {
    LockRig rig;
    // The timer is cancelled at once, not when the slide ends.
    EXPECT_EQ(rig.Notes(), "cancelled");
    // Fails if either the hint can still be found or the socket's collider is still on.
    EXPECT_FALSE(FindNamed("Hint") || rig.The<Host::Collider>("Socket")->IsEnabled());
    rig.The<SocketSimpleAnimation>()->OnSelectEntered();  // starts no second run
    rig.Wait(1.05);
    // Together with the 0.5 at 1.3 s in the next test, this fits an even slide that starts at
    // about 0.8 s and, lasting 1 s, ends at about 1.8 s.
    EXPECT_NEAR(rig.Bolt(), 0.25, 0.04);
    // A second run would have cancelled the timer again and left a note here.
    EXPECT_EQ(rig.Notes(), "");
    rig.Wait(1);
    EXPECT_EQ(rig.Bolt(), 1);
    EXPECT_EQ(rig.Notes(), "opened");
    // Turning the collider off must not make the socket drop the key.
    EXPECT_TRUE(rig.Object("Key").IsSelected());
}

TEST(SocketSimpleAnimation, StopsWhereItIsWhenItIsDisabled) {
    LockRig rig;
    // Halfway through the slide, so both a jump to the end and a return to the start would show.
    rig.Wait(1.3);
    rig.The<SocketSimpleAnimation>()->SetEnabled(false);
    rig.Wait(1);
    EXPECT_NEAR(rig.Bolt(), 0.5, 0.04);
    // This note dates from the key's entry. "opened" is absent, so the sequence does not play
    // after an interrupted slide.
    EXPECT_EQ(rig.Notes(), "cancelled");
}

TEST(SendIntaractorParams, NamesTheHandAndPassesThePauseOn) {
    ObjectRig rig(WithListener(), Prop("Head", Front, R"("m_HasTouch": false)", R"(
        {"$type": "SendIntaractorParams", "m_receiveIntaractor": "#listener"},
        {"$type": "InteractionEventAddon", "m_hoverEntered": [{"to": "#Head", "call": "SendHoverEntered", "pass": true}],
                                           "m_hoverExited": [{"to": "#Head", "call": "SendHoverExited", "pass": true}]})"));
    // Throws away whatever was noted while the scene was set up.
    rig.Notes();
    for (const Hand hand : {Hand::Left, Hand::Right}) {
        rig.PutHand(Front, hand);
        rig.PutHand(rig.Away, hand);
    }
    for (const bool isPaused : {true, false}) {
        // Nothing here calls the listener directly. The pause has to reach it through the
        // component, as the hovering does through the prop's events.
        Pause::PauseSystem::Instance()->ChangePauseState(Pause::PauseType::MainMenu, isPaused);
    }
    EXPECT_EQ(rig.Notes(), "+Left -Left +Right -Right paused resumed");
}

TEST(InteractionLocomotionValidator, HoldsThePlayerWhileItsInteractorHolds) {
    ObjectRig rig(Prop("Key", Front),
                  Socket(Side, R"({"$type": "InteractionLocomotionValidator", "m_baseInteractor": "#Socket"})"));
    const auto& locomotion = Velin::VelinManager::Locomotion();
    rig.Named("Key").SetPosition(Side);
    // Gives the socket time to take the key, which is what stops the player from moving.
    rig.Frames(4);
    EXPECT_FALSE(locomotion->IsAllowMove());
    // Makes the socket let go without moving the key, so the release itself must give movement
    // back.
    rig.Object("Key").SetAllowInteractable(false);
    rig.Frames(4);
    EXPECT_TRUE(locomotion->IsAllowMove());
}

TEST(DeruVedHandPanelInteractable, CanBeTouchedOnlyWhileThePlayerStandsBehindIt) {
    ObjectRig rig(Thing("Panel", Front, R"({"$type": "DeruVedHandPanelInteractable"})"));
    const glm::vec3 feet = Velin::VelinManager::Objects()->Player()->Place()->Position();
    // The panel moves while the player stays put. It can be touched 1 m ahead, but not 1 m behind,
    // and standing exactly level with it counts as not touchable.
    for (const auto& [ahead, isTouchable] : {std::pair{1, true}, {-1, false}, {0, false}}) {
        rig.Named("Panel").SetPosition(feet + glm::vec3(0, 1, ahead));
        EXPECT_EQ(rig.The<Host::Interactable>("Panel")->IsHoverableBy(&rig.Palm()), isTouchable) << ahead;
    }
}

TEST(SceneParts, FollowTheEyeSwitchParticlesAndNameAnItem) {
    // The particles don't start by themselves, so if they play, the switch has started them.
    ObjectRig rig(R"({"$name": "Halo", "$id": "halo", "$components": [{"$type": "ConstraintTransformEyeCamera"},
        {"$type": "Particles", "m_playsOnEnable": false}, {"$type": "ParticleSwitch", "m_Particle": "#halo"},
        {"$type": "AssetItemHolder", "m_itemInfo": "Case/Items/Wick"}]})");
    EXPECT_TRUE(rig.IsAt("Halo", rig.Named("Head").Position()));
    EXPECT_TRUE(rig.The<Host::Particles>("Halo")->IsPlaying());
    rig.The<ParticleSwitch>("Halo")->SetEnabled(false);
    EXPECT_FALSE(rig.The<Host::Particles>("Halo")->IsPlaying());

    const auto item = rig.The<Item::AssetItemHolder>("Halo")->Value();
    // Compares the keys of the texts, so the result doesn't depend on a language.
    EXPECT_EQ(LocalizeTextResolver::Get(item)->Title().key, item->Name().key);
}

}  // namespace
}  // namespace Fennic::Solvane::Interaction
