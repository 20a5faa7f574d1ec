// Registers the JSON forms in which content writes curves, clips, state charts and timelines. CurveJson.h, ClipJson.h,
// StateChart.h and Timeline.h show an example of each.
#pragma once

namespace Host {

/// `RegisterAnimationTypes` calls this, once the types are known.
void SetAnimationForms();

}  // namespace Host
