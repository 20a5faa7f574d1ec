// The words in which commands and props speak about the player's avatar.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Velin {

/// Which of the avatar's limbs are shown.
HOST_ENUM(HandMode,
          arm,               // the animated arms alone
          trackingHand,      // both tracked hands
          NoHand,            // nothing
          NoRightHand,       // the left hand alone
          NoLeftHand,        // the right hand alone
          armWithRightHand)  // the animated arms and the right hand

/// Which of its two meshes a hand shows.
HOST_ENUM(HandMeshMode, Original, Additional)

/// The channels that cap a hand's alpha. Each feature that dims the hands owns one.
HOST_ENUM(AlphaType, Type_Invalid = -1, Type_Grab, Type_ExpansionLab, Type_Psychometry, Type_ItemInfo, Type_Guide,
          Type_GuideHand)

/// The poses of a hand's fingers. A gesture is named after the fingers that lie on their sensors.
HOST_ENUM(HandPose, Neutral, Place, GrabGun, GrabGunPressed, GestureThumb = 100, GestureMiddle = 102,
          GestureThumbMiddle = 104, GestureIndexMiddle, GestureAll, GestureSkeleton)

}  // namespace Fennic::Velin
