// The enumerations with which commands and props control the player's avatar.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Velin {

/// Which of the avatar's limbs are shown.
HOST_ENUM(HandMode,
          arm,               // only the animated arms
          trackingHand,      // both tracked hands
          NoHand,            // nothing
          NoRightHand,       // only the left hand
          NoLeftHand,        // only the right hand
          armWithRightHand)  // the animated arms and the right hand

/// Which of its two meshes a hand uses.
HOST_ENUM(HandMeshMode, Original, Additional)

/// The channels that limit a hand's alpha. Each feature that fades the hands has its own.
HOST_ENUM(AlphaType, Type_Invalid = -1, Type_Grab, Type_ExpansionLab, Type_Psychometry, Type_ItemInfo, Type_Guide,
          Type_GuideHand)

/// The poses of a hand's fingers. A gesture is named after the fingers that touch their sensors.
HOST_ENUM(HandPose, Neutral, Place, GrabGun, GrabGunPressed, GestureThumb = 100, GestureMiddle = 102,
          GestureThumbMiddle = 104, GestureIndexMiddle, GestureAll, GestureSkeleton)

}  // namespace Fennic::Velin
