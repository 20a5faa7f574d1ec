// A player who can walk, with small avatars that he can wear:
//
//     AvatarRig rig;
//     const auto avatar = rig.Wear(1);
//     avatar->ChangeHandActiveMode(HandMode::NoLeftHand, false);
//
// The avatars 1, 2, 3 (permanent) and 28 have their eyes at 1.1, 1.2, 1.3 and 1.8 m; 2 has the play scale 0.5. The
// template of 4 is unknown. The nodes 1 and 2 follow each other, name the avatars 1 and 2, and last until they are
// ended; node 3 follows them, and its scene "Porch" has a placeholder for avatar 1.
//
// A hand has one finger bone and an empty entry. A pose bends the bone about x by as many degrees as its number, but
// `Place` by 60, and `GrabGunPressed` is too short.
#pragma once

#include "engine/characters/AvatarController.h"
#include "engine/core/SequenceRig.h"
#include "engine/player/WalkingRig.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/HandPoseController.h"

namespace Fennic::Velin {

struct AvatarRig : WalkingRig {
    using HandType = Platform::VRDefine::HandType;

    explicit AvatarRig(WalkingOptions options = {}) : WalkingRig(WithAvatars(std::move(options))) { log.clear(); }

    static AvatarController& Avatars() { return *VelinManager::Objects()->Avatars(); }

    /// Makes the player wear an avatar, and returns it when it has faded in.
    Host::Ref<EntityAvatarParent> Wear(int index) {
        const auto avatar = Finish(Avatars().ChangeAvatarAsync(index));
        Wait(0.6);
        return avatar;
    }

private:
    static void Add(Platform::RigOptions& options, const std::string& address, const char* type, std::string text) {
        options.files.emplace_back(address + ".json", std::move(text));
        options.catalogue += fmt::format(R"(, {{"address": "{0}", "file": "{0}.json", "type": "{1}"}})", address, type);
    }

    static std::string Hand(const std::string& side) {
        std::string poses = R"("GrabGunPressedRots": [[3, 0, 0]])";
        for (const auto& [name, degrees] : std::map<std::string, int>{{"Neutral", 0},
                                                                      {"Place", 60},
                                                                      {"GrabGun", 2},
                                                                      {"GestureThumb", 100},
                                                                      {"GestureMiddle", 102},
                                                                      {"GestureThumbMiddle", 104},
                                                                      {"GestureIndexMiddle", 105},
                                                                      {"GestureAll", 106}}) {
            poses += fmt::format(R"(, "{}Rots": [[{}, 0, 0], [0, 0, 0]])", name, degrees);
        }
        return R"({"$components": [
            {"$type": "EntityAvatarPart", "HandPoseController": "#poses", "m_originalMeshObject": "#skin",
             "m_additionalMeshObject": "#glove", "m_blendShapeWeightList": [
                {"TargetSkinnedMesh": "#skin", "TargetMorphIndex": 1}, {},
                {"TargetSkinnedMesh": "#skin", "TargetMorphIndex": 0}]},
            {"$type": "EntityAddonRendererGeneral", "_targetRederers": ["#skin", null]}], "$children": [
            {"$name": "Skin", "$id": "skin", "$components": [{"$type": "SkinVisual", "m_mesh": "Skin"}]},
            {"$name": "Glove", "$id": "glove", "$active": false},
            {"$name": "Wrist", "$children": [{"$name": "index1.r", "$id": "bone"}, {"$id": "poses", "$components": [
                {"$type": "HandPoseController", "HandTransforms": ["#bone", null], "HandType": ")" +
               side + "\", " + poses + "}]}]}]}";
    }

    static WalkingOptions WithAvatars(WalkingOptions walking) {
        Platform::RigOptions& options = walking.rig;
        Add(options, "Skin", "Mesh", R"({"shapes": [{"shape": "box"}], "blendShapes": {"Ring": {}, "Scar": {}}})");
        Add(options, "RightHand", "SceneObject", Hand("Right"));
        Add(options, "LeftHand", "SceneObject", Hand("Left"));
        Add(options, "Avatar", "SceneObject", R"({"$components": [
            {"$type": "EntityAvatarParent", "_partChest": "#chest", "_partArms": "#arms", "_partHandRight": "#right",
             "_partHandLeft": "#left", "_handRendererRight": "#right", "_handRendererLeft": "#left",
             "_partArmsAlias": "#alias", "_pivotArmTransform": "#pivot"}], "$children": [
            {"$id": "chest", "$components": [{"$type": "EntityAvatarPart"}]}, {"$name": "Pivot", "$id": "pivot"},
            {"$id": "arms", "$components": [{"$type": "EntityAvatarPart", "m_armRightHandDummyBoneTransform": "#alias"}],
             "$children": [{"$id": "alias", "$position": [0, 0, 0.5]}]},
            {"$template": "RightHand", "$id": "right"}, {"$template": "LeftHand", "$id": "left"}]})");
        options.files.emplace_back("engine/characters.json", R"({"Params": [
            {"Index": 1, "RefAvatar": "Avatar", "AvatarEyeHeight": 1.1},
            {"Index": 2, "RefAvatar": "Avatar", "AvatarEyeHeight": 1.2, "AvatarPlayScale": 0.5},
            {"Index": 3, "RefAvatar": "Avatar", "AvatarEyeHeight": 1.3, "IsPernament": true, "RefCharacter": "Person"},
            {"Index": 9, "RefCharacter": "Person"},
            {"Index": 4, "RefAvatar": "Nowhere"}, {"Index": 28, "RefAvatar": "Avatar", "AvatarEyeHeight": 1.8}]})");
        Add(options, "Person", "SceneObject", R"({"$components": [{"$type": "EntityCharacter"}]})");
        AddStory(options);
        return walking;
    }

    static void AddStory(Platform::RigOptions& options) {
        for (const int node : {1, 2}) {
            Add(options, fmt::format("Velin/Sequences/{}", node), "DataSequence",
                fmt::format(R"({{"GeneralOption": {{"DefaultAvatarIndex": {}}}, "m_commandList": [{}]}})", node,
                            Steps("hang")));
        }
        Add(options, "Velin/Scenes/Porch", "Scene", R"({"$objects": [
            {"$components": [{"$type": "SceneDescriptorEvent"}]},
            {"$components": [{"$type": "LoadAvatarComponent", "m_targetIndex": 1}]}]})");
        options.files.emplace_back("engine/storyline.json", R"({"Params": [
            {"SequenceIndex": 1, "NextTarget": [2]}, {"SequenceIndex": 2, "NextTarget": [3]},
            {"SequenceIndex": 3, "StoryProcessMode": "SceneBased", "TargetScene": "Porch"}]})");
        options.types.push_back([](Host::TypeRegistry& types) { types.Add<Scripts::Step>(); });
    }
};

}  // namespace Fennic::Velin
