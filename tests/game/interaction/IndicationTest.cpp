/*
 * The tests cover three ways of pointing out an interactable: a pulsing highlight, an icon that
 * fades with distance and angle, and a search wave that spreads from a device on the hand. Results
 * are read from where rendering takes them: material properties for highlight and icon, and global
 * shader values and a keyword for the wave. Those globals do not belong to one object, so several
 * tests check that a wave switches them off however it ends.
 */
#include "engine/entities/BaseEntityProp.h"
#include "engine/player/avatar/EntityAvatarPart.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "foundation/core/GlobalIndicator.h"
#include "game/interaction/indication/IndicateIcon.h"
#include "game/interaction/indication/InteractableIndicator.h"
#include "game/interaction/indication/InteractableSearchController.h"
#include "game/interaction/object/ObjectRig.h"

namespace Fennic::Solvane::Interaction {
namespace {

using namespace Indicator;
namespace GlobalIndicator = InteractableObject::GlobalIndicator;

/// "still" for a white highlight, "pulses" for one that goes through its whole swing, and "stuck" for any other.
std::string Pulse(ObjectRig& rig, const Host::Material& material) {
    // The starting values lie outside what the colour reaches, so the first frame replaces both.
    float least = 100;
    float most = 0;
    // The loop has to cover a whole swing, or one of its two ends would be missed and a sound
    // pulse would count as stuck.
    for (int frame = 0; frame < 58; ++frame) {
        rig.Frames(1);
        const float red = material.GetColor("_InteractionHighlightColor").r;
        least = std::min(least, red);
        most = std::max(most, red);
    }
    // A peak of exactly 1 is the resting white. A swing must reach both about 1.9 and almost 4, so
    // a highlight frozen at 3 is "stuck".
    return most == 1 ? "still" : std::abs(least - 1.9f) < 0.02f && most > 3.98f ? "pulses" : "stuck";
}

TEST(IndicationModule, PulsesForEachMixOfItsReasonsAndWhenHeldOnlyAsTheTarget) {
    ObjectRig rig(Prop("Vase", Front,
                       R"("m_Indication": {"m_CanGlobalIndicate": true, "m_GlobalIndicateId": 7},
        "m_CanMemoryDive": true, "m_PsychometryModule": {"m_Sequence": {"m_IsFixed": false,
        "m_ConditionalSequenceList": [{"m_EffectType": "Second", "m_EvaluateCondition": )" +
                           WhileSwitchIsOn + "}]}}"));
    const Host::Material& look = rig.MaterialOf("Vase");
    // Bit 1 stands for the touch, 2 for the target and 4 for the memory. The order runs through
    // all eight mixes and changes one reason at a time, from 1 to 3 to 2 and so on, so each reason
    // is added and taken away while others hold.
    for (const int mix : {1, 3, 2, 6, 7, 5, 4, 0}) {
        const bool isTouched = mix & 1, isTarget = mix & 2, isMemory = mix & 4;
        // The vase carries the id 7, and -1 stands for no target at all.
        GlobalIndicator::SetId(isTarget ? 7 : -1);
        rig.SetSwitch(isMemory);
        rig.PutHand(isTouched ? Front : rig.Away);
        EXPECT_EQ(Pulse(rig, look), mix ? "pulses" : "still") << mix;
        EXPECT_EQ(look.GetFloat("_MonochromeEnabled"), isTarget ? 0 : 1) << mix;
        if (isTouched) {
            rig.SetGrip(true);
            // While the vase is held, touch and memory no longer make it pulse; being the target
            // still does.
            EXPECT_EQ(Pulse(rig, look), isTarget ? "pulses" : "still") << mix << " held";
            rig.SetGrip(false);
        }
    }
    // As an unsigned number this id has the same bits as -1, which the last round left as the
    // current target. A vase with that id must not take "no target" for itself.
    rig.SetField(rig.Object("Vase"), "m_Indication.m_GlobalIndicateId", 0xffffffffu);
    EXPECT_EQ(Pulse(rig, look), "still");
}

TEST(IndicateIcon, FadesWithDistanceAngleAndItsThingAndKeepsItsSize) {
    ObjectRig rig(Prop("Vase", Front, R"("m_Indication": {"m_ShowIndicateIcon": true, "m_IconRoot": "#root"})", "",
                       R"({"$name": "IconRoot", "$id": "root", "$scale": [2, 2, 2]})"));
    const auto icon = rig.The<InteractableObject::IndicateIcon>("Icon");
    const auto alphaAt = [&](float metres, float degrees) {
        // The icon stands at eye height straight ahead, and 180 degrees turn its face back to the
        // player. The second argument is thus how far it looks past him.
        rig.Named("IconRoot").SetPose({{0, 1.6f, metres}, Host::EulerRotation({0, 180 + degrees, 0})});
        rig.Frames(2);
        return icon->Materials()[0]->GetFloat("_IconAlpha");
    };
    // The values fit a straight fade from 1 m to 2.5 m: at 1.75 m, (2.5 - 1.75) / 1.5 gives 0.5.
    for (const auto& [metres, degrees, alpha] :
         {std::array{1.f, 0.f, 1.f}, {1.75f, 0, 0.5f}, {2.5f, 0, 0}, {1, 36, 0.2f}}) {
        EXPECT_NEAR(alphaAt(metres, degrees), alpha, 0.05) << metres << " m, " << degrees << " degrees";
    }
    // The root is scaled by 2, so the icon must undo its parent's scale to stay at 1.
    EXPECT_NEAR(icon->Place()->WorldScale().x, 1, 0.001);

    // Least and greatest are now equal, which leaves a fade of zero length. It must act as a plain
    // step, full at 1.9 m and gone at 2.1 m, without dividing by that zero.
    rig.SetField(rig.Object("Vase"), "m_Indication.m_IconMinMaxDistance", glm::vec2(2));
    rig.SetField(rig.Object("Vase"), "m_Indication.m_IconMinMaxAngle", glm::vec2(30));
    EXPECT_EQ((std::array{alphaAt(1.9f, 25), alphaAt(2.1f, 0), alphaAt(1, 35)}), (std::array{1.f, 0.f, 0.f}));
    for (const bool isShown : {false, true}) {
        rig.Object("Vase").m_EntityProp->SetIsShowRequested(isShown);
        EXPECT_EQ(alphaAt(1, 0), isShown ? 1 : 0);
    }
    rig.Take(Front);
    // The place and angle would give full opacity, so only the hold can have hidden the icon.
    EXPECT_EQ(alphaAt(1, 0), 0);
}

TEST(EntityInteractIndicator, LetsAnyInteractablePulseAndReceiveTheWaveByACondition) {
    ObjectRig rig(Thing("Lever", Front,
                        R"({"$type": "EntityProp", "m_spawnOnStart": true}, {"$type": "SimpleInteractable"},
        {"$type": "EntityAddonRendererGeneral", "_targetRederers": ["#Lever"]},
        {"$type": "MeshVisual", "m_materials": ["Pictures/Plain"]},
        {"$type": "EntityInteractIndicator", "m_Interactable": "#Lever", "m_EntityRenderer": "#Lever",
         "m_SearchWaveModule": {"m_HasCondition": true, "m_Conditions": )" +
                            WhileSwitchIsOn + "}}"));
    const Host::Material& look = *rig.The<Velin::BaseEntityAddonRenderer>("Lever")->ManagedMaterials()[0];
    for (const bool isOn : {true, false}) {
        rig.SetSwitch(isOn);
        rig.PutHand(isOn ? Front : rig.Away);
        EXPECT_EQ(Pulse(rig, look), isOn ? "pulses" : "still");
        // The touch and the condition change together, but this value answers to the condition
        // alone.
        EXPECT_EQ(look.GetFloat("_EnableSearchWaveLocal"), isOn ? 1 : 0);
    }
    rig.PutHand(Front, Hand::Left);
    rig.PutHand(Front);
    // Only the right hand leaves. An indicator that stopped at the first exit, without regard to
    // the other hand, would fail here.
    rig.PutHand(rig.Away);
    EXPECT_EQ(Pulse(rig, look), "pulses");  // the left hand is still there
}

// ---- The search wave ----

bool IsWaveDrawn() {
    // The keyword is global to the shaders, so this tells whether any wave is drawn, not whose it
    // is.
    return Host::ShaderGlobals().IsKeywordOn(ShaderGlobalProperty::KEYWORD_SEARCH_WAVE);
}

bool IsSearching() {
    // This is the state of the manager that tells indicators to respond, and it is checked apart
    // from the drawing of the wave.
    return InteractableIndicatorManager::Instance().IsActive();
}

TEST(SearchDevice, SendsOneWaveWhenTheLeftHandComesCloseAndThePlayerIsFree) {
    ObjectRig rig(R"({"$components": [{"$type": "InteractableIndicator"}]})", Says("talk", 30, false));
    const auto device = rig.The<InteractableSearchController>();
    const Host::Component& indicator = *rig.The<InteractableIndicator>();
    rig.Watch(indicator, {"m_activateEvent", "m_deactivateEvent"});
    // The event never sends -1, so the value also shows whether the event has fired at all.
    float inverse = -1;
    const auto& event = ContentCheck::FieldOf<Host::AuthoredEvent<float>>(indicator, "m_updateEventInv");
    // The field is handed out as const, but listening to it changes it. The returned subscription
    // is kept in a variable for the whole test, and so is the number that the listener writes to.
    const auto watching = const_cast<Host::AuthoredEvent<float>&>(event).Add([&](float value) { inverse = value; });
    // The device's position is read anew for each touch, because it can move with the hand that
    // wears it. The left hand leaves again before the result is read, so only a wave that outlives
    // the touch counts.
    const auto touch = [&](float distance) {
        rig.PutHand(device->Place()->Position() + glm::vec3(0, distance, 0), Hand::Left);
        rig.PutHand(rig.Away, Hand::Left);
        return IsWaveDrawn();
    };

    rig.PutHand(Front);
    // At 7.3 cm the hand is still too far away.
    EXPECT_FALSE(touch(0.073f));
    rig.PlaySequence("talk");
    EXPECT_FALSE(touch(0));
    // The sequence has to be over, so that the next refusal can only come from the additional hand
    // mesh.
    rig.Wait(0.5);
    PlayerHands::SpawnedHand(PlayerHands::HandType::Right)->SwitchAdditionalMesh(Velin::HandMeshMode::Additional);
    EXPECT_FALSE(touch(0));
    PlayerHands::SpawnedHand(PlayerHands::HandType::Right)->SwitchAdditionalMesh(Velin::HandMeshMode::Original);
    EXPECT_EQ(inverse, 1);

    EXPECT_TRUE(touch(0) && IsSearching() && rig.Locals().GetSwitch(146100));
    rig.Play("hears: SE_cmn_search_scan\nwait: 1.7");
    EXPECT_NEAR(inverse, 0.19, 0.02);  // near the top of its first breath
    // This touch falls into a running search and must not begin another, which the single pair of
    // events below confirms.
    touch(0);
    rig.Wait(1.2);
    EXPECT_FALSE(IsWaveDrawn() || IsSearching());
    EXPECT_EQ(inverse, 1);
    EXPECT_EQ(rig.Heard(), "activate deactivate");

    rig.PutHand(device->Place()->Position(), Hand::Left);  // and rests there
    rig.Wait(5);
    // Reading the events clears them, so this is a new pair. A hand that stays on the device for
    // five seconds starts one search, not one after another.
    EXPECT_EQ(rig.Heard(), "activate deactivate");
}

TEST(SearchDevice, WorksDuringASequenceForItsTutorialAndSendsItsWaveFromTheWrist) {
    ObjectRig rig(Says("talk", 1000, false));
    const auto device = rig.The<InteractableSearchController>();
    // The wave fades from red to black and the receivers from black to red, so the red channel
    // gives the progress itself: 1 - progress for the one, progress for the other.
    device->m_WaveColorStart = device->m_RecvColorEnd = {1, 0, 0};
    device->m_WaveColorEnd = device->m_RecvColorStart = {0, 0, 0};
    // The sequence outlasts the test, so the device works here only because of this tutorial
    // setting.
    rig.SetField(*device, "m_EnableForTutorial.Index", 1);
    rig.PlaySequence("talk");
    rig.PutHand(Front);
    rig.PutHand(device->Place()->Position(), Hand::Left);
    rig.Wait(0.5);

    const Host::ShaderValues& globals = Host::ShaderGlobals();
    // The second parameter is the current radius; divided by the greatest one it gives the eased
    // progress between 0 and 1.
    const float progress = globals.GetVector("_SearchWave_Params").y / device->m_MaxRadius;
    // The hand's movement takes time before the wait of 0.5 begins, so the curve is evaluated
    // slightly later, and the tolerance covers the remaining frames.
    EXPECT_NEAR(progress, device->m_Ease.Evaluate(0.52f, device->m_Duration), 0.04);
    EXPECT_NEAR(globals.GetColor("_SearchWave_Color").r, 1 - progress, 0.001);
    EXPECT_NEAR(globals.GetColor("_SearchWave_Recv_Color").r, progress, 0.001);
    EXPECT_TRUE(rig.IsAt("SearchDevice", globals.GetVector("_SearchWave_PositionWS")));
}

TEST(SearchWave, LeavesTheShaderStateOffHoweverItEnds) {
    ObjectRig rig(R"({"$name": "Proxy", "$components": [{"$type": "InteractableIndicatorManagerProxy"}]})");
    const auto proxy = rig.The<InteractableIndicatorManagerProxy>("Proxy");
    proxy->SetActive(true);
    rig.Wait(1);
    EXPECT_TRUE(IsWaveDrawn() && IsSearching());
    // Switching the component off in mid-wave must clear both the keyword and the search.
    proxy->SetEnabled(false);
    rig.Frames(2);
    EXPECT_FALSE(IsWaveDrawn() || IsSearching());

    // A wave that begins in the frame in which its predecessor was stopped runs its own course.
    proxy->SetEnabled(true);
    proxy->Search();
    proxy->SetEnabled(false);
    proxy->SetEnabled(true);
    proxy->Search();
    rig.Wait(1.9);
    // At 1.9 seconds the second wave still runs, and by 2.1 it is over. If the end of the stopped
    // one were carried out late, it would cut its successor short and fail this line.
    EXPECT_TRUE(IsWaveDrawn() && proxy->IsWaveRunning());
    rig.Wait(0.2);
    EXPECT_FALSE(IsWaveDrawn());

    // With no duration, progress would be 0 divided by 0, which is not a number and would spread
    // through the shader. The wave must instead end within a few frames.
    proxy->m_Duration = 0;
    proxy->Search();
    EXPECT_FALSE(glm::any(glm::isnan(Host::ShaderGlobals().GetVector("_SearchWave_Params"))));
    rig.Frames(2);
    EXPECT_FALSE(IsWaveDrawn());

    proxy->m_Duration = 2;
    proxy->Search();
    // A destroyed component gets no further updates, so it has to clear the keyword as it goes.
    Host::DestroyNow(proxy);
    rig.Frames(2);
    EXPECT_FALSE(IsWaveDrawn());
}

}  // namespace
}  // namespace Fennic::Solvane::Interaction
