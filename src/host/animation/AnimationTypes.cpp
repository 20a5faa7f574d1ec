#include "host/animation/AnimationTypes.h"

#include "host/animation/AnimationForms.h"
#include "host/animation/BoneMask.h"
#include "host/animation/ClipPlayer.h"
#include "host/animation/Constraints.h"
#include "host/animation/Gradient.h"
#include "host/animation/MotionClip.h"
#include "host/animation/MotionTrack.h"
#include "host/animation/Movie.h"
#include "host/animation/StateAnimator.h"
#include "host/animation/TimelinePlayer.h"
#include "host/objects/TypeRegistry.h"

namespace Host {

void RegisterAnimationTypes(TypeRegistry& types) {
    types.Add<MotionClip, BoneMask, StateChart, StateAnimator, ClipPlayer>();
    types.Add<Timeline, TimelineClip, TimelinePlayer, MotionTrack, MotionContent, CallMarker>();
    types.Add<FollowConstraint, SizeConstraint, LookConstraint>();
    types.Add<Movie, MoviePlayer>();
    types.Add<Curve, Gradient>();
    SetAnimationForms();
}

}  // namespace Host
