// How curves, clips, charts and timelines are written in content. Each header shows its own.
#pragma once

namespace Host {

/// To be called once their types are known.
void SetAnimationForms();

}  // namespace Host
