#include "host/animation/AnimationTypes.h"

#include "host/animation/BoneMask.h"
#include "host/animation/MotionClip.h"
#include "host/animation/MotionTrack.h"
#include "host/animation/StateAnimator.h"
#include "host/animation/TimelinePlayer.h"
#include "host/objects/TypeRegistry.h"

namespace Host {

void RegisterAnimationTypes(TypeRegistry& types) {
    types.Add<MotionClip, BoneMask, StateChart, StateAnimator>();
    types.Add<Timeline, TimelineClip, TimelinePlayer, MotionTrack, MotionContent, CallMarker>();
}

}  // namespace Host
