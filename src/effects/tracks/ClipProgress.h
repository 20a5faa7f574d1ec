// The progress of a timeline clip.
#pragma once

namespace Fennic {

/// Returns the progress of a `Host::TimelineNode` or `Host::TimelineInput`, from 0 at its start to 1 at its end. A clip
/// of length 0 gives 1.
float ClipProgress(const auto& clip) {
    return clip.length > 0 ? static_cast<float>(clip.time / clip.length) : 1;
}

}  // namespace Fennic
