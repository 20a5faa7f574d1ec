// How far a clip of a timeline has come.
#pragma once

namespace Fennic {

/// From 0 at its start to 1 at its end, for a `Host::TimelineNode` or `Host::TimelineInput`. 1 for a clip of length 0.
float ClipProgress(const auto& clip) {
    return clip.length > 0 ? static_cast<float>(clip.time / clip.length) : 1;
}

}  // namespace Fennic
