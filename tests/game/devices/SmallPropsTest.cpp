/*
 * Checks small props through what they change: a material, particles or scene objects. The
 * barrier, the particles and the pod follow a source, such as a switch, another object or an
 * animation index, and are given some frames to catch up before they are read. The rotation test
 * is plain arithmetic and needs no scene.
 */
#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "game/devices/DeviceRig.h"
#include "game/devices/props/SmallProps.h"
#include "game/devices/props/holo_viewer/HoloReticle.h"
#include "host/picture/materials/Material.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane {
namespace {

TEST(KeepOutController, AcceptsOnlyAPlayerWhoIsNearWhileItsConditionHolds) {
    ControlRig rig(R"({"$template": "Doors/Barrier", "$components": [
        {"$type": "KeepOutController", "$part": true, "m_condition": {"Comparisons": [{"ConditionRight": {"Index": 1},
            "ConditionLeft": {"StateType": "Switch", "SourceType": "StateFile", "Index": 1}}]}}], "$position": [0, 0, 3]})");
    using enum KeepOutController::KeepOutType;
    struct Case {
        KeepOutController::KeepOutType type;
        bool holds, isForcedInside;
        float distance;
        bool isOpen;
    };
    // The player counts as near up to about 7 units, or at any distance here when m_forceInside is
    // set. The condition must hold either way, and ForceKeepOut stays shut even for a near player
    // whose condition holds. One barrier serves the whole table, so it has to open and shut again
    // between rows.
    const Case cases[] = {{ForceKeepOut, true, false, 3, false},  {Conditional, false, false, 3, false},
                          {Conditional, true, false, 6.9f, true}, {Conditional, true, false, 7.1f, false},
                          {Conditional, true, true, 7.1f, true},  {Conditional, false, true, 3, false}};
    const auto barrier = rig.The<KeepOutController>();
    for (const Case& each : cases) {
        Field<KeepOutController::KeepOutType>(barrier, "m_keepoutType") = each.type;
        Field<bool>(barrier, "m_forceInside") = each.isForcedInside;
        States().SetFileSwitch(1, each.holds);
        barrier->Place()->SetPosition({0, 0, each.distance});
        rig.Wait(0.4);
        // The barrier counts as open when its bands can't be found.
        EXPECT_EQ(!FindNamed("Barrier/Bands"), each.isOpen) << &each - cases;
    }
}

TEST(ZaruParticle, KeepsTheAuthoredSizeAndObeysItsSwitch) {
    ControlRig rig(Listed(Object("Switch", R"({"$type": "ObjExamineTriggerSwapper"})"),
                          Thing("Cup", {2, 1, 0}, R"({"$type": "SimpleInteractable"},
        {"$type": "MeshVisual", "m_mesh": "Pictures/Lamp"}, {"$type": "Particles", "m_startSize": [0.2, 0.2, 0.2]},
        {"$type": "ZaruParticle", "m_Interactable": "#Cup", "m_Renderer": "#Cup", "m_ParticleSystem": "#Cup",
         "m_ActiveSwitch": "#Switch"})")));
    const auto particles = rig.The<Host::Particles>("Cup");
    rig.Named("Cup").SetLocalScale({2, 0.5f, 1});
    rig.Frames(3);
    // The start size is divided by the scale, 0.2 / 2, 0.2 / 0.5 and 0.2 / 1, so that the
    // particles stay 0.2 across in the world.
    EXPECT_LT(glm::distance(particles->StartSize(), glm::vec3(0.1f, 0.4f, 0.2f)), 0.001f);
    EXPECT_TRUE(particles->IsPlaying());
    rig.Named("Switch").Self()->SetActive(false);
    rig.Frames(2);
    EXPECT_FALSE(particles->IsPlaying());
}

TEST(ParticleRotation, SnapsToTheMiddleOfItsSteps) {
    struct Case {
        float offset, lock, angle, degrees;
    };
    // Without a lock the result is the offset less the angle, 10 - 30 = -20. With a lock of 45
    // that difference is cut to whole steps towards zero and moved half a step further out: 10 -
    // 110 = -100 holds two steps, -90, and becomes -112.5. A difference of -30 holds no whole step
    // and gives 0, not -22.5.
    for (const auto& [offset, lock, angle, degrees] :
         {Case{10, 0, 30, -20}, {0, 45, 30, 0}, {0, 45, -50, 67.5f}, {10, 45, 110, -112.5f}}) {
        SphereHoloViewer::ParticleRotation::LookAtTarget target;
        target.LookRotationOffset = offset;
        target.LookRotationLock = lock;
        EXPECT_FLOAT_EQ(target.DegreesAt(angle), degrees) << angle;
    }
}

TEST(SmallProps, WriteTheSharedMaterialForAsLongAsTheirSourceLasts) {
    // The controller on Pod finds the prop by the key "Pod" that Prop's ReferencedComponent
    // carries, not by its own object's name.
    ControlRig rig(Listed(Object("Prop", R"({"$type": "EntityProp", "m_spawnOnStart": true}, {"$type": "StateAnimator"},
        {"$type": "ReferencedComponent", "m_Key": "Pod"}, {"$type": "EntityPropAnimationAddon", "_animator": "#Prop",
         "_animationClips": ["Lighthouse/ScreenOpens"]})"),
                          Object("Pod", R"(
        {"$type": "MeshVisual", "m_mesh": "Pictures/Lamp", "m_materials": ["Showroom/Devices/PodPaint"]},
        {"$type": "MonochromeParam", "m_Renderers": ["#Pod"], "m_MonochromeDisableRate": 0.25},
        {"$type": "PodController", "m_TargetObjectKey": "Pod", "m_Renderers": ["#Pod"], "m_ColorParams": [
            {"AnimationIndex": 0, "Emission": "#FF0000"}, {"AnimationIndex": 2, "Emission": "#000000"}]})")));
    const auto material = rig.The<Host::Visual>("Pod")->SharedMaterials().front();
    // The authored rate is in the material while the parameter is enabled; disabling it writes 1.
    EXPECT_EQ(material->GetFloat("_MonochromeEnabled"), 0.25f);
    rig.The<MonochromeParam>()->SetEnabled(false);
    EXPECT_EQ(material->GetFloat("_MonochromeEnabled"), 1);

    const auto animation = rig.The<Velin::EntityPropAnimationAddon>("Prop");
    // Index 1 has no colour entry, so the red of index 0 stays; index 2 brings black. The colour
    // follows the index even past the one clip that is authored.
    for (const auto& [index, red] : {std::pair(0, 1), {1, 1}, {2, 0}}) {
        animation->SetCurrentIndex(index);
        rig.Frames(2);
        EXPECT_EQ(material->GetColor("_EmissionColor").r, red) << index;
    }
    Host::Destroy(animation->Self());
    rig.Frames(3);
    EXPECT_EQ(material->GetColor("_EmissionColor").r, 0);
}

}  // namespace
}  // namespace Fennic::Solvane
