// A small scene with the player's rig: the platform hub, a head, two hands with lasers, and all that they need.
//
//     PlayerRig rig;                                  // on the desktop
//     PlayerRig other({.device = "oculus"});
//     other.headset->right.trigger = 1;
//     other.world.Run();
#pragma once

#include "TestWorld.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/content/Scenes.h"
#include "host/headset/SimulatedHeadset.h"
#include "platform/PlatformTypes.h"
#include "platform/RigInstaller.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandTracker.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Platform {

// Describes how a test's scene differs from the plain one. The constructor pastes the text fields
// into its JSON unchecked, so each must fit the place where it lands.
struct RigOptions {
    std::optional<std::string> device{};  // the name of the headset; none for a desktop
    // Has an effect only together with a device; without one no headset is made.
    int modelCode = 9;                    // the headset's model; 9 is one that needs no computer
    // The elements of a JSON array without its brackets, and so without a leading comma. The
    // position counts: the first is the desktop's, the fourth the Oculus headset's, and null
    // leaves a place empty.
    std::string templates = R"("Desktop", null, null, "Headset")";  // the templates of the platforms

    // Further content of the scene. The texts are JSON, and begin with a comma.
    std::string objects{};
    // Follows "Recentre" in the scene's list, so a text such as , "Mine" gives ["Recentre",
    // "Mine"].
    std::string installers{};
    std::string scenes{};  // further scenes of the build list
    // Entries added here usually need their file in the list below.
    std::string catalogue{};
    std::vector<std::pair<std::string, std::string>> files{};
    // Called before the scene is loaded, so that its JSON can name these types. A lambda without
    // captures fits.
    std::vector<void (*)(Host::TypeRegistry&)> types{};
};

// Must not be copied or moved, because the log subscription points to this object. The order of
// the members matters too: the world is built from the content's folders, and the subscription is
// ended before the log it writes to is destroyed.
struct PlayerRig {
    // Writes the project, its catalogue and the scene as files, and builds the world on them. The
    // names after '#' refer to an "$id" elsewhere in the scene, such as the hub's "#Left" to the
    // left hand. Each camera mask is a single bit, so a mask read in a test tells which mode is
    // shown. The achievements list ID 7 twice, to give lookups a duplicate. The types behind
    // "Plain" and "Broken" are not registered here; a test that picks those templates adds them
    // itself.
    explicit PlayerRig(const RigOptions& options = {})
        : content{{"project.json", R"({"scenes": ["Rig")" + options.scenes + R"(],
                                   "layers": ["Default", "UI", "Prop", "Debug"]})"},
                  {"catalogue.json", R"([
                  {"address": "Desktop", "file": "desktop.json", "type": "SceneObject"},
                  {"address": "Headset", "file": "headset.json", "type": "SceneObject"},
                  {"address": "Plain", "file": "plain.json", "type": "SceneObject"},
                  {"address": "Broken", "file": "broken.json", "type": "SceneObject"},
                  {"address": "Platforms", "file": "platforms.json", "type": "DataPlatformPrefabs"},
                  {"address": "Eyes", "file": "eyes.json", "type": "DataLayerMaskCamera"},
                  {"address": "Lasers", "file": "lasers.json", "type": "DataLayerMaskLaser"},
                  {"address": "Achievements", "file": "achievements.json", "type": "DataAchivement"},
                  {"address": "Recentre", "file": "empty.json", "type": "OculusPoseInstaller"})" +
                                         options.catalogue + "]"},
                  {"desktop.json", R"({"$components": [{"$type": "VRPlatformNone"}]})"},
                  {"headset.json", R"({"$components": [{"$type": "VRPlatformOculus"}]})"},
                  {"plain.json", R"({"$components": [{"$type": "PlainPlatform"}]})"},
                  {"broken.json", R"({"$components": [{"$type": "BrokenPlatform"}]})"},
                  {"platforms.json", R"({"PrefabPlatforms": [)" + options.templates + "]}"},
                  {"eyes.json", R"({"m_cameraLayerMasks": [1, 2, 4, 8, 16, 32, 64]})"},
                  {"lasers.json", R"({"m_uiLayers": ["UI", "Prop"], "m_physicsLayers": ["Prop"],
                                  "m_physicsInMenuLayers": [], "m_debugLayers": ["Debug"]})"},
                  {"achievements.json",
                   R"({"Params": [{"ID": 7, "ApiName": "seventh"}, {"ID": 7, "ApiName": "other"}]})"},
                  {"empty.json", "{}"},
                  {"scenes/Rig.json", R"({"$installers": ["Recentre")" + options.installers + R"(], "$objects": [
                  {"$name": "Events", "$components": [
                      {"$type": "LaserInputModule", "m_dataLayerMasks": "Lasers"},
                      {"$type": "InteractionManager"}, {"$type": "RigInstaller"}]},
                  {"$name": "Hub", "$components": [
                      {"$type": "VRPlatformManager", "_prefabData": "Platforms", "_eyeCamera": "#head",
                       "m_dataLayerSetting": "Eyes", "_achivementData": "Achievements",
                       "_leftHandGrabInteractor": "#Left", "_rightHandGrabInteractor": "#Right",
                       "_trackerComponents": {"_head": "#head", "_offset": "#offset",
                                              "_leftHand": "#Left", "_rightHand": "#Right"}}]},
                  {"$name": "Offset", "$id": "offset", "$children": [
                      {"$name": "Head", "$id": "head", "$components": [
                          {"$type": "HeadTracker"}, {"$type": "Camera"}, {"$type": "CameraOptions"}]},)" +
                                          Hand("Left") + "," + Hand("Right") + "]}" + options.objects + "]}"}},
          world({.application = {.userFolder = content.Folder() + "/user",
                                 .contentFolder = content.FolderWith(options.files)},
                 .types = {RegisterPlatformTypes, RigInstaller::Register}}) {
        for (const auto registerTypes : options.types) {
            registerTypes(Host::Types());
        }
        // Set before the scene is loaded, since the hub picks its platform by the device name when
        // it starts.
        if (options.device) {
            headset.emplace().deviceName = *options.device;
            headset->modelCode = options.modelCode;
        }
        // Nothing waits for the task; the single frame below carries the load through, so a test
        // finds the hub in place as soon as the rig exists.
        Host::Scenes::LoadAsync("Rig").Forget();
        world.Run();
    }

    // Asks for the global instance each time instead of keeping a copy, so it follows whichever
    // hub is registered.
    const Host::Ref<VRPlatformManager>& Hub() const { return VRPlatformManager::Instance(); }
    // Reached through the hub and its hand object, so it needs a hub that has set up its hands.
    const Host::Ref<LaserController>& LeftLaser() const { return Hub()->LeftHandObject()->Laser(); }
    const Host::Ref<LaserController>& RightLaser() const { return Hub()->RightHandObject()->Laser(); }

    /// Returns the names of the buttons that this hand holds, each followed by a space.
    static std::string Held(VRDefine::HandType hand) {
        using VRDefine::Buttons;
        std::string text;
        // Goes through the names of the enum in their listed order, so the text can be compared as
        // a whole; with no button held it is empty. It needs a platform, which a hub that failed
        // may lack.
        for (const auto& [name, value] : HostNamesOf(Buttons()).Entries()) {
            const bool isHeld = VRPlatformManager::Platform()->GetButton(hand, static_cast<Buttons>(value));
            text += isHeld ? std::string(name) + " " : "";
        }
        return text;
    }

    bool HasLogged(std::string_view text) const {
        // Finds part of a message as well as a whole one, in everything logged since the rig was
        // made, because the log is never emptied.
        return std::ranges::any_of(log, [&](const std::string& line) { return line.contains(text); });
    }

    const TestContent content;
    TestWorld world;

    // Empty on the desktop. With a device, a test changes its fields and then runs a frame for the
    // scene to notice.
    std::optional<Host::SimulatedHeadset> headset;

    /// All messages in the log.
    std::vector<std::string> log;
    // Begins before the constructor's body runs, so messages from loading the scene are caught as
    // well.
    Host::Subscription logging = Host::Log::MessagesAsObservable().Subscribe(
        [this](const Host::LogMessage& message) { log.push_back(message.text); });

protected:
    // Builds the JSON of one hand from a pattern shared by both. The side fills in names, ids,
    // references and the hand type at once: "Left" turns "#@Laser" into "#LeftLaser". It must be
    // spelled as in the scene, whose hub refers to "#Left" and "#Right".
    static std::string Hand(const std::string& side) {
        const std::string text = R"({
            "$name": "@Hand", "$id": "@",
            "$components": [{"$type": "HandTracker", "_handType": "@", "_laser": "#@Laser"},
                            {"$type": "ControllerInteractor"}],
            "$children": [
                {"$name": "Collider", "$components": [{"$type": "HandObjectCollider"}]},
                {"$name": "Laser", "$id": "@Laser",
                 "$components": [{"$type": "LaserController", "_objectPointer": "#@Pointer", "_laserRenderer": "#@Laser",
                                  "_lengthStart": 0.05, "_lengthBoldBegin": 0.5},
                                 {"$type": "LineVisual", "m_points": [[0,0,0], [0,0,0], [0,0,0], [0,0,0], [0,0,0]]}],
                 "$children": [{"$name": "Pointer", "$id": "@Pointer"}]}]})";
        std::string filled;
        // Replaces every '@', so the pattern can use that sign for nothing else.
        for (const char each : std::string_view(text)) {
            filled += each == '@' ? std::string(side) : std::string(1, each);
        }
        return filled;
    }
};

}  // namespace Fennic::Platform
