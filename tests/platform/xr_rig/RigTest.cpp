/*
 * Checks the player rig that an installer brings into a scene, and the complaints its components
 * make about a wrong hierarchy. The Room scene names the installer, the installer names the rig
 * template, and the Visitor receives the poses and the locomotion space by injection. The fixture
 * tests move the simulated headset or swap spaces, run a frame and read the result through the
 * Visitor or the Hat. The validation test builds a small world for each case and reads the first
 * exception from the log.
 */
#include "platform/xr_rig/XRRigInstaller.h"

#include "TestWorld.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/objects/Destruction.h"
#include "platform/PlatformTypes.h"
#include "platform/xr_rig/ILocomotionSpace.h"
#include "platform/xr_rig/IUserPose.h"

#include <gtest/gtest.h>

namespace Fennic::Platform {
namespace {

/// Looks when ordinary components do, and sets the head's place when the headset does.
class Visitor : public Host::Component {
    // These references are injected and not written in the scene, so the tests can reach the
    // services of the rig through this component.
    HOST_TYPE(Visitor, Host::Component, HOST_INJECT(pose), HOST_INJECT(worldPose), HOST_INJECT(space),
              HOST_INJECT(swappable))

public:
    Host::Ref<IUserPose> pose;
    Host::Ref<IWorldSpaceUserPose> worldPose;
    Host::Ref<ILocomotionSpace> space;
    Host::Ref<ILocomotionSpaceSwappable> swappable;
};

// The rig stands at x = 10, is turned by 90 degrees and lifts its offset by 1, so local and world
// poses differ and cannot be mistaken for each other.
constexpr const char* Rig = R"({
    "$name": "Rig", "$id": "rig", "$position": [10, 0, 0], "$rotation": [0, 90, 0],
    "$components": [
        {"$type": "CustomOVRCameraRig", "m_head": "#head", "m_leftHand": "#left", "m_rightHand": "#right"},
        {"$type": "TransformLocalUserPoseCache", "_head": "#head", "_leftHandGrip": "#left", "_rightHandGrip": "#right"},
        {"$type": "TransformLocomotionSpace", "_root": "#rig", "_offset": "#offset"},
        {"$type": "XRCameraDescriptor"}],
    "$children": [{"$id": "offset", "$position": [0, 1, 0], "$children": [
        {"$id": "head"}, {"$id": "left"}, {"$id": "right"}]}]})";

// A second locomotion space, which takes the player over when it is cloned and gives him back when
// it is destroyed.
constexpr const char* Elevator = R"({
    "$name": "Elevator", "$id": "root", "$position": [0, 5, 0],
    "$components": [{"$type": "TransformLocomotionSpace", "_root": "#root", "_offset": "#offset"},
                    {"$type": "ObjectLifetimeLocomotionSpaceSwap"}],
    "$children": [{"$id": "offset"}]})";

constexpr const char* Room = R"({"$installers": ["Installer"], "$objects": [
    {"$name": "Visitor", "$components": [{"$type": "Visitor"}]},
    {"$name": "Hat", "$id": "hat", "$components": [
        {"$type": "TransformWorldSpaceUserPoseSync", "_targetTransform": "#hat"}]}]})";

class XRRig : public testing::Test {
protected:
    XRRig() {
        // The type has to be known before the scene that names it is loaded.
        world.Know<Visitor>();
        Host::Scenes::LoadAsync("Room", Host::Scenes::Mode::Replace).Forget();
        world.Run();
        visitor = Host::SceneObject::FindFirst<Visitor>();
        // The Hat is the second root in the scene's list, so its index depends on the order of the
        // objects in Room.
        hat = Host::Scenes::Find("Room").Roots().at(1);
    }

    Host::Ref<Host::SceneObject> Bring(const std::string& key) {
        const auto copy = Host::Assets::CloneAsync(key);
        world.Run();
        return copy.Value();
    }
    // Runs a frame first, so that a swap or a move made just before is included. The height is
    // that of the space's root, so the rig's offset of 1 does not count.
    float Height() {
        world.Run();
        return visitor->space->Root().position.y;
    }

    // The order of the members matters: the folder must exist before world is made from it, and
    // the headset before the constructor's body loads the scene.
    const TestContent content{{"project.json", R"({"scenes": ["Room"]})"},
                              {"catalogue.json", R"([{"address": "Rig", "file": "rig.json", "type": "SceneObject"},
                         {"address": "Elevator", "file": "elevator.json", "type": "SceneObject"},
                         {"address": "Installer", "file": "installer.json", "type": "XRRigInstaller"}])"},
                              {"rig.json", Rig},
                              {"elevator.json", Elevator},
                              {"installer.json", R"({"m_rigTemplate": "Rig"})"},
                              {"scenes/Room.json", Room}};
    TestWorld world{{.application = {.contentFolder = content.Folder()}, .types = {RegisterPlatformTypes}}};
    Host::SimulatedHeadset headset;
    Host::Ref<Visitor> visitor;
    Host::Ref<Host::SceneObject> hat;
};

TEST_F(XRRig, WhatFollowsTheHeadIsThereInTheSameFrame) {
    headset.head.position = {0, 0.5f, 2};
    headset.right.grip.rotation = Host::EulerRotation({0, 45, 0});
    // A single frame has to carry the pose from the headset through the rig to the Hat. A follower
    // that ran too early would still show the old place.
    world.Run();
    EXPECT_EQ(visitor->pose->Head().position, glm::vec3(0, 0.5f, 2));
    // The offset lifts the head to (0, 1.5, 2), the turn by 90 degrees brings z = 2 to x = 2, and
    // the rig's position adds 10, giving (12, 1.5, 0).
    EXPECT_LT(glm::distance(hat->Place()->Position(), {12, 1.5f, 0}), 1e-5f);
    // The grip's own 45 degrees and the rig's 90 add up to 135.
    EXPECT_NEAR(Host::EulerAngles(visitor->worldPose->WorldRightHandGrip().rotation).y, 135, 1e-3);
}

TEST_F(XRRig, WhatCarriesThePlayerLetsGoOfHimAtItsEnd) {
    EXPECT_EQ(Height(), 0);
    const auto first = Bring("Elevator");
    const auto second = Bring("Elevator");
    // Both elevators start at height 5. Moving the second to 7 shows which of them carries the
    // player.
    second->Place()->SetPosition({0, 7, 0});
    EXPECT_EQ(Height(), 7);
    // The first is no longer in use, so its end must not drop the player back to the rig.
    Host::DestroyNow(first);
    EXPECT_EQ(Height(), 7);
    // Kept beyond the end of its object, so that a swap to a destroyed space can be tried below.
    // That swap must leave the rig's own space in use.
    const auto gone = second->Get<ILocomotionSpace>();
    Host::DestroyNow(second);
    EXPECT_EQ(Height(), 0);
    visitor->swappable->Swap(gone);
    EXPECT_EQ(Height(), 0);
}

/// What a component on the topmost object says to what lies below it.
std::string Complaint(const std::string& component, const std::string& children) {
    // The component is given as the inside of a JSON object and the children as the inside of a
    // list, so both arguments come without their outer brackets.
    const TestContent content{{"project.json", R"({"scenes": ["Room"]})"},
                              {"scenes/Room.json", R"({"$objects": [{"$components": [{)" + component +
                                                       R"(}], "$children": [)" + children + "]}]}"}};
    TestWorld world({.application = {.contentFolder = content.Folder()}, .types = {RegisterPlatformTypes}});
    std::string first;
    // Listening starts before the scene is loaded, because the complaints come while it is being
    // set up.
    const auto listening = Host::Log::MessagesAsObservable().Subscribe([&](const Host::LogMessage& message) {
        // Only the first exception is kept, without what stands before its first ": ". If there is
        // none, the result stays empty, which the cases use for a valid hierarchy.
        if (message.type == Host::LogType::Exception && first.empty()) {
            first = message.text.substr(message.text.find(": ") + 2);
        }
    });
    Host::Scenes::LoadAsync("Room").Forget();
    world.Run();
    return first;
}

// An id that a case leaves out of its children makes the reference null, which is how the missing
// parts are tested.
constexpr std::string_view Poses = R"("_head": "#head", "_leftHandGrip": "#left", "_rightHandGrip": "#right")";

TEST(XRRigValidation, NamesWhatIsWrong) {
    // The three caches differ in strictness. The first wants both grips beside the head, the
    // second wants a parent between each grip and that level, and the third is only tested for
    // missing references.
    const std::string local = fmt::format(R"("$type": "TransformLocalUserPoseCache", {})", Poses);
    const std::string offset = fmt::format(R"("$type": "TransformHandOffsetLocalUserPoseCache", {})", Poses);
    const std::string free = fmt::format(R"("$type": "TransformUserPoseCache", "_poseParent": "#parent", {})", Poses);
    const std::string space = R"("$type": "TransformLocomotionSpace", "_root": "#root", "_offset": "#offset")";
    struct Case {
        // A reference is enough here, since the strings above outlive the table.
        const std::string& component;
        const char* children;
        const char* complaint;
    };
    // Scale is compared with a small tolerance: 1.0001 is refused, while 1.000001 passes as one.
    const Case cases[]{
        {local, R"({"$id": "head"}, {"$id": "left"}, {"$id": "right"})", ""},
        {local, R"({"$id": "left"}, {"$id": "right"})", "Head is null"},
        {local, R"({"$id": "head"}, {"$id": "left"}, {"$children": [{"$id": "right"}]})",
         "RightHandGrip.parent is invalid"},
        {local, R"({"$id": "head", "$scale": [1, 1, 1.0001]}, {"$id": "left"}, {"$id": "right"})",
         "Head.localScale must be Vector3.one"},
        {local, R"({"$id": "head", "$scale": [1, 1, 1.000001]}, {"$id": "left"}, {"$id": "right"})", ""},

        {offset, R"({"$id": "head"}, {"$children": [{"$id": "left"}]}, {"$children": [{"$id": "right"}]})", ""},
        {offset, R"({"$id": "head"}, {"$id": "left"}, {"$id": "right"})", "LeftHandGrip.parent is null"},
        {offset, R"({"$id": "head"}, {"$children": [{"$id": "left"}, {"$children": [{"$id": "right"}]}]})",
         "RightHandGrip.parent.parent is invalid"},
        {offset,
         R"({"$id": "head"}, {"$children": [{"$id": "left"}]}, {"$scale": [2, 1, 1], "$children": [{"$id": "right"}]})",
         "RightHandGrip.parent.localScale must be Vector3.one"},

        {free, R"({"$id": "head"}, {"$id": "left"}, {"$id": "right"})", "\"_poseParent\" is null"},
        {free, R"({"$id": "parent"}, {"$id": "head"}, {"$id": "left"})", "\"_rightHandGrip\" is null"},

        {space, R"({"$id": "root", "$children": [{"$id": "offset"}]})", ""},
        {space, R"({"$id": "root"})", "\"_offset\" is null"},
        {space, R"({"$id": "root"}, {"$id": "offset"})", "\"_offset\" parent must be \"_root\""},
    };
    for (const auto& [component, children, complaint] : cases) {
        EXPECT_EQ(Complaint(component, children), complaint) << component << children;
    }
}

}  // namespace
}  // namespace Fennic::Platform
