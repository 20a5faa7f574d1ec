/*
 * Enters the clip, timeline, constraint and curve classes in the given registry, so that one call
 * covers the animation types, and then calls SetAnimationForms. It keeps no state; a new animation
 * type has to be added to one of these lists to be registered here.
 */
#include "host/animation/AnimationTypes.h"

#include "host/animation/AnimationForms.h"
#include "host/animation/Constraints.h"
#include "host/animation/clips/ClipPlayer.h"
#include "host/animation/clips/Gradient.h"
#include "host/animation/clips/MotionClip.h"
#include "host/animation/clips/MotionTrack.h"
#include "host/animation/graphs/BoneMask.h"
#include "host/animation/states/StateAnimator.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/objects/types/TypeRegistry.h"

namespace Host {

void RegisterAnimationTypes(TypeRegistry& types) {
    types.Add<MotionClip, BoneMask, StateChart, StateAnimator, ClipPlayer>();
    types.Add<Timeline, TimelineClip, TimelinePlayer, MotionTrack, MotionContent, CallMarker>();
    types.Add<FollowConstraint, SizeConstraint, LookConstraint>();
    types.Add<Curve, Gradient>();
    SetAnimationForms();
}

}  // namespace Host
