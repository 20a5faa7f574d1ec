// Constants for all character animation: the types of motion, the names in an authored rig, and the nine directions in
// which a character can look without a target.
#pragma once

#include "host/objects/types/Enum.h"

#include <glm/vec3.hpp>

#include <array>
#include <string>
#include <string_view>

namespace Fennic::Velin::MotionConst {

/// What a clip animates. Each character has at most one motion set of each type. Authored data stores the numbers.
HOST_ENUM(MotionType,
          Motion,  // the body; this set also names the clips of the layers and the turns
          Facial, FacialMouth, AdditionalMotion, IdleMotion, SwayMotion, LipSync, Blink,
          BlinkEye,       // the eyelid clip that all characters share
          BlinkEyeBrows)  // the eyebrow clip that goes with it

// ---- Motions that all characters share ----

/// Motions whose names begin with this prefix are looked up under `DEFAULT_CHARA_ID` for every character.
inline constexpr std::string_view DEFAULT_NAME_PREFIX = "Default";
inline constexpr int DEFAULT_CHARA_ID = -1;

/// Returns the animation id under which a character finds the motion `name`: its own, or the shared one.
constexpr int GetMotionOwnerID(int charaId, std::string_view name) {
    return name.starts_with(DEFAULT_NAME_PREFIX) ? DEFAULT_CHARA_ID : charaId;
}

// ---- Looking without a target ----

/// The offset of the look point for each preset id, in metres: the centre, then eight points around it, clockwise from
/// the top in steps of 45 degrees.
inline constexpr std::array<glm::vec3, 9> m_offsetLookatTargetPosition{{{0, 0, 0},
                                                                        {0, 0.2f, 0},
                                                                        {0.14f, 0.14f, 0},
                                                                        {0.2f, 0, 0},
                                                                        {0.14f, -0.14f, 0},
                                                                        {0, -0.2f, 0},
                                                                        {-0.14f, -0.14f, 0},
                                                                        {-0.2f, 0, 0},
                                                                        {-0.14f, 0.14f, 0}}};

// ---- Names in authored rigs and assets, for authoring tools only ----

inline constexpr std::string_view STATE_NAME_FIRST = "First";
inline constexpr std::string_view STATE_NAME_SECOND = "Second";
inline constexpr std::string_view ADDRESSABLE_ENTITIES_GROUP = "Entities";
inline constexpr std::string_view LEFT_EYE_NAME = "cc_eye.l";
inline constexpr std::string_view RIGHT_EYE_NAME = "cc_eye.r";
inline constexpr std::string_view LEFT_DUMMY = "cc_dummy.l";
inline constexpr std::string_view RIGHT_DUMMY = "cc_dummy.r";
inline constexpr std::string_view FACE_MESH_NAME = "Face";
inline constexpr std::string_view FACE_MOTION_NAME = "_face";
inline constexpr std::string_view MOTION_HUMANOID_NAME = "_humanoid";
inline constexpr std::string_view NOT_SET_CHARACTER_NAME = "NOTSETCHARA";

/// The spine, from the ground up.
inline constexpr std::array<std::string_view, 6> m_boneStructure{"root",       "root.x", "spine_01.x",
                                                                 "spine_02.x", "neck.x", "head.x"};

/// The bones that a rig must provide as scene objects: the spine, the eyes, and an attachment point in each hand.
inline constexpr std::array<std::string_view, 10> m_charaExtraExposedTransformPaths{
    "root",
    "root/root.x",
    "root/root.x/spine_01.x",
    "root/root.x/spine_01.x/spine_02.x",
    "root/root.x/spine_01.x/spine_02.x/neck.x",
    "root/root.x/spine_01.x/spine_02.x/neck.x/head.x",
    "root/root.x/spine_01.x/spine_02.x/neck.x/head.x/cc_eye.l",
    "root/root.x/spine_01.x/spine_02.x/neck.x/head.x/cc_eye.r",
    "root/root.x/spine_01.x/spine_02.x/shoulder.l/arm_stretch.l/forearm_stretch.l/hand.l/cc_dummy.l",
    "root/root.x/spine_01.x/spine_02.x/shoulder.r/arm_stretch.r/forearm_stretch.r/hand.r/cc_dummy.r"};

/// Returns the name for an animation id in authors' folders, or `NOT_SET_CHARACTER_NAME` for an id without a name. Ids
/// are multiples of 100, plus multiples of 10 for the variants of a character.
std::string_view GetCharaName(int id);

/// Gets the name for an animation id. Returns false for an id without a name.
bool TryGetCharaName(int id, std::string_view& name);

/// Returns the authors' folder with a character's clips of one type.
std::string GetCharaMotionPath(int id, MotionType type, bool isAssetsPath);

/// Returns the authors' folder with the models from which a character's motions are made.
std::string GetMotionFbxDataPath(int id);

}  // namespace Fennic::Velin::MotionConst
