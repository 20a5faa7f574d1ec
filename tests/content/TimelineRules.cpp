// Sections of a timeline that could never jump.
#include "content/Content.h"
#include "engine/commands/timeline/TimeControlTrack.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using ActionType = TimeControlBehaviour::ActionType;

// Gives null for an empty clip, for one without content and for content of another kind, so
// callers must test the result.
const TimeControlClip* SectionOf(const std::shared_ptr<Host::TimelineClip>& clip) {
    return clip ? dynamic_cast<const TimeControlClip*>(clip->content.get()) : nullptr;
}

// Only the clips of this one track are searched; the same label on another track doesn't count. A
// section of type `Marker` is a valid target as well.
bool HasLabel(const Host::TimelineTrack& track, const std::string& label) {
    return std::ranges::any_of(
        track.clips, [&](const auto& clip) { return SectionOf(clip) && SectionOf(clip)->MarkerLabel == label; });
}

/// Empty when the clip has none.
std::string FaultOf(const std::shared_ptr<Host::TimelineClip>& clip, const Host::TimelineTrack& track, double length) {
    const TimeControlClip* const section = SectionOf(clip);
    if (!section || section->Type == ActionType::Marker) {
        return {};
    }
    // Ending exactly with the timeline is already too late: with a length of 10, an end of 9.5
    // passes and 10 is reported.
    if (clip->End() >= length) {
        return fmt::format("The section \"{}\" must end before its timeline does.", section->MarkerLabel);
    }
    // An empty target is accepted. This is reached only if the end is right, so a clip shows one
    // fault at a time.
    if (!section->DefaultTarget.empty() && !HasLabel(track, section->DefaultTarget)) {
        return fmt::format("There is no section \"{}\" to jump to.", section->DefaultTarget);
    }
    return {};
}

CONTENT_RULE(SectionsCanJump) {
    for (const auto& [timeline, place] : content.All<Host::Timeline>()) {
        for (const auto& track : timeline.tracks) {
            if (!track) {
                continue;
            }
            for (const auto& clip : track->clips) {
                if (const std::string fault = FaultOf(clip, *track, timeline.Length()); !fault.empty()) {
                    // All clips of a timeline are reported at the same place, so the message has
                    // to name the section or its target.
                    content.Report(place / "tracks", fault);
                }
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
