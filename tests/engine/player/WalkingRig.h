// A started engine with the player, his locomotion, and a floor at height 0 onto which he can teleport. He stands at
// the origin and looks along z. The origin of his tracking space is at his eyes, 1.6 m above the floor.
//
//     WalkingRig rig({.parameter = R"("TeleportTimeMax": 0)"});
//     rig.Box({0, 1, 2}, {4, 2, 0.2f});                // a wall
//     rig.headset->left.stick = {0, 1};
//     rig.Wait(1);
//
// The poses of the simulated headset are relative to the room, in which the head is at (0, 1.6, 0).
#pragma once

#include "engine/EngineRig.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/player/teleport/TeleportColliders.h"
#include "host/base/Math.h"
#include "host/physics/Collider.h"

namespace Fennic::Velin {

/// Each text has JSON members that are added to those of its component or asset, or replace them.
struct WalkingOptions {
    // When false, the device stays as rig.device gives it.
    bool hasHeadset = true;
    // Goes into the VelinManager component. None of these texts starts with a comma; WithPlayer
    // puts one in front where it is needed.
    std::string hub{};
    std::string locomotion{};
    // Becomes the whole content of walking.json, while the other texts follow members that are
    // already there.
    std::string parameter{};
    std::string arc{};
    std::string player{};
    std::string adjuster{};
    Platform::RigOptions rig{};  // further objects, assets and types
};

inline testing::AssertionResult IsNear(const glm::vec3& actual, const glm::vec3& expected, float tolerance = 0.01f) {
    // The axes count together: errors of 0.008 on two of them make 0.0113 and fail at the default
    // tolerance. A NaN fails too, since the comparison is then false.
    if (glm::distance(actual, expected) <= tolerance) {
        return testing::AssertionSuccess();
    }
    return testing::AssertionFailure() << fmt::format("it is ({}, {}, {})", actual.x, actual.y, actual.z);
}

// The constructor starts the engine, so a test can act at once. The static helpers that read the
// engine go through VelinManager, so they need a living rig, and Player and Feet need a player
// that has not been destroyed.
struct WalkingRig : EngineRig {
    // A power of two, so frame times add up exactly: 0.25 s is 16 frames without rounding.
    static constexpr double FrameSeconds = 1.0 / 64;

    explicit WalkingRig(const WalkingOptions& options = {}) : EngineRig(WithPlayer(options)) {
        // The centre lies half the thickness below 0, which puts the top at 0; the floor reaches
        // 20 m each way.
        floor = Box({0, -0.5f, 0}, {40, 1, 40});
        floor->Self()->Add<TeleportableCollider>();
        if (headset) {
            // Both hands start at the height of the eyes, which is where Aim's arc begins until a
            // test moves them.
            headset->left.grip.position = headset->right.grip.position = headset->head.position;
            Frames(1);
        }
        Start();
        Frames(2);
    }

    static EntityPlayer& Player() { return *VelinManager::Objects()->Player(); }
    static LocomotionController& Locomotion() { return *VelinManager::Locomotion(); }
    static glm::vec3 Feet() { return Player().Place()->Position(); }
    // Follows the head, so it can differ from Feet in x and z while the body is held still.
    static glm::vec3 Eye() { return TrackingSpace::Head().Position(); }

    /// Returns how dark the screen's normal fade is, from 0 to 1.
    static float Darkness() {
        ColorBlendContainer& fades = VelinManager::Screen()->BlendContainerFadeNormal();
        // Brings the blend up to date first, so that a change shows even if no frame has run
        // since, as right after a DestroyNow.
        fades.CheckUpdate();
        return fades.Value().a;
    }

    /// Creates a solid box on the layer "Default".
    static Host::Ref<Host::Collider> Box(const glm::vec3& centre, const glm::vec3& size) {
        // Sizes are whole edge lengths: centre 0.6 and size 0.2 fill 0.5 to 0.7. The layer masks
        // in WithPlayer name "Default", so a box counts as wall, ground and obstacle without
        // further set-up.
        const auto box = Host::SceneObject::Create("Box")->Add<Host::Collider>();
        box->Place()->SetPosition(centre);
        box->SetSize(size);
        return box;
    }

    static Host::Ref<Host::Collider> Trigger(const glm::vec3& centre, const glm::vec3& size) {
        // Left plain, it neither stops a teleport nor darkens the view; a test gives it a role by
        // adding a component such as TeleportBlockCollider or BlackOutCollider.
        const auto box = Box(centre, size);
        box->SetIsTrigger(true);
        return box;
    }

    /// Returns the first component of that class in the scene.
    template <class T>
    static Host::Ref<T> The() {
        // Components on switched-off objects are found too. Best used where the scene has one of
        // that class, since nothing here settles which of several comes first.
        return Host::SceneObject::FindFirst<T>(Host::Inactive::Include);
    }

    void Frames(int count) { world.Run(count, FrameSeconds); }
    // Rounds to whole frames: 0.9 s would be 57.6 and runs 58.
    void Wait(double seconds) { Frames(Host::Round(seconds / FrameSeconds)); }

    /// Pushes the right stick forward until the teleport can be aimed. With a level hand, the arc reaches the floor
    /// 2.85 m ahead.
    void Aim() {
        // The stick stays forward afterwards, so aiming lasts until LetGo or an interruption. The
        // 16 frames must outlast the warm-up, for which 4 are too few.
        headset->right.stick = {0, 1};
        Wait(0.25);
    }

    void LetGo() {
        headset->right.stick = {0, 0};
        // One frame lets the release be noticed; the journey itself needs a Wait after it.
        Frames(1);
    }

    Host::Ref<Host::Collider> floor;

private:
    // Static, because it makes the argument of the base class before any part of the rig exists.
    static Platform::RigOptions WithPlayer(const WalkingOptions& walking) {
        // Puts a comma before the members so that they can follow the last fixed one; an empty
        // text stays empty and leaves no stray comma.
        const auto more = [](const std::string& members) { return members.empty() ? "" : ", " + members; };
        Platform::RigOptions options = walking.rig;
        if (walking.hasHeadset) {
            options.device = "oculus";
        }
        // Begins with a comma and so relies on the catalogue having an entry already.
        options.catalogue += R"(,
            {"address": "Body", "file": "body.json", "type": "SceneObject"},
            {"address": "Walking", "file": "walking.json", "type": "DataLocomotionParameter"},
            {"address": "TeleportLook", "file": "empty.json", "type": "DataVisualTeleport"})";
        // The further scenes are pasted right after "Title" and must bring their own leading
        // comma. The same holds for the installers and objects in the scene file below.
        options.files.emplace_back("project.json", R"({"scenes": ["Rig", "Blank", "Title")" + options.scenes + R"(],
            "layers": ["Default", "UI", "Prop", "Debug", "Environment", "Player", "Avatar"]})");
        options.files.emplace_back("walking.json", "{" + walking.parameter + "}");
        // His body is on the layer "Player" while the masks name "Default", so his own capsule is
        // no wall to him. It ends at 0.87 - 0.85 = 0.02, just above his feet. The guide starts
        // switched off, and the names of its children are what the tests read as signs.
        options.files.emplace_back("body.json", R"({"$name": "Body", "$id": "body", "$layer": "Player", "$components": [
            {"$type": "EntityPlayer", "m_charaMove": "#body", "m_cameraPivot": "#eye", "m_eyeOffset": [0, 1.6, 0],
             "m_pivotHandRight": "#1", "m_pivotHandLeft": "#2", "m_pivotUIFront": "#3", "m_pivotUIHandRight": "#4",
             "m_pivotUIHandLeft": "#5", "m_groundCheckLayerMask": ["Default"])" +
                                                    more(walking.player) + R"(},
            {"$type": "CapsuleMover", "m_radius": 0.22, "m_height": 1.7, "m_centre": [0, 0.87, 0]},
            {"$type": "CharacterMovement", "m_useInternalUpdate": false},
            {"$type": "PlayerViewAdjuster", "m_player": "#body", "m_wallHideFadeTime": 0.25, "m_objectOnBlackout": "#guide",
             "m_signInWall": "#inWall", "m_signOutOfPlay": "#tooFar",
             "m_wallHideLayerMask": ["Default"], "m_triggerHideLayerMask": ["Default"])" +
                                                    more(walking.adjuster) + R"(}],
            "$children": [{"$id": "eye"}, {"$id": "1"}, {"$id": "2"}, {"$id": "3"}, {"$id": "4"}, {"$id": "5"},
                          {"$name": "Guide", "$id": "guide", "$active": false,
                           "$children": [{"$name": "InWall", "$id": "inWall"}, {"$name": "TooFar", "$id": "tooFar"}]}]})");
        // A value with # points to the object with that $id. Manager, locomotion controller and
        // arc caster sit on one object, so "#engine" serves for each of them.
        options.files.emplace_back("scenes/Rig.json", R"({"$installers": ["Recentre")" + options.installers + R"(],
            "$objects": [
            {"$name": "Events", "$components": [{"$type": "LaserInputModule", "m_dataLayerMasks": "Lasers"},
                                                {"$type": "InteractionManager"}, {"$type": "RigInstaller"}]},
            {"$name": "Hub", "$position": [0, 1.6, 0], "$components": [
                {"$type": "VRPlatformManager", "_prefabData": "Platforms", "_eyeCamera": "#head",
                 "m_dataLayerSetting": "Eyes", "_achivementData": "Achievements",
                 "_leftHandGrabInteractor": "#Left", "_rightHandGrabInteractor": "#Right",
                 "_trackerComponents": {"_head": "#head", "_offset": "#offset", "_leftHand": "#Left", "_rightHand": "#Right"}},
                {"$type": "HeadsetRig", "m_head": "#headAnchor", "m_leftHand": "#Left", "m_rightHand": "#Right"},
                {"$type": "RigTeleport"}],
             "$children": [{"$name": "Offset", "$id": "offset", "$children": [
                {"$id": "headAnchor", "$children": [{"$name": "Head", "$id": "head", "$components": [
                    {"$type": "HeadTracker"}, {"$type": "Camera"}, {"$type": "CameraOptions"}]}]},)" +
                                                          Hand("Left") + "," + Hand("Right") + R"(]}]},
            {"$name": "Engine", "$id": "engine", "$components": [
                {"$type": "VelinManager", "_dataVelin": "Main", "_sceneConfig": "SceneConfig",
                 "_prefabs": {"Player": "Body"}, "m_locomotion": "#engine")" +
                                                          more(walking.hub) + R"(},
                {"$type": "LocomotionController", "m_defaultParameterData": "Walking", "m_dataVisual": "TeleportLook",
                 "m_arcCaster": "#engine", "m_reticle": "#reticle", "m_distanceMaxFloorDrop": 3,
                 "m_layerMaskTeleport": ["Default"], "m_layerMaskTeleportStopper": ["Default"],
                 "m_overlapCheckLayerMask": ["Default"])" +
                                                          more(walking.locomotion) + R"(},
                {"$type": "ArcCaster")" + more(walking.arc) +
                                                          R"(}]},
            {"$name": "Reticle", "$id": "reticle", "$components": [{"$type": "TeleportReticle"}]})" +
                                                          options.objects + "]}");
        return options;
    }
};

}  // namespace Fennic::Velin
