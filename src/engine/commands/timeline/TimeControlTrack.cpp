/*
 * Steers the play head between labelled sections of a timeline. CreateTrackMixer lists the
 * sections before the run; then ProcessFrame, frame by frame, tells a section's behaviour when it
 * is entered and when it is passed, and the latter may seek the player. They share TargetWhenLoop:
 * a loop or flag jump writes its goal there on first entry, SetBranchName may replace it, and
 * OnEnd reads it.
 */
#include "engine/commands/timeline/TimeControlTrack.h"

#include "host/animation/timelines/TimelinePlayer.h"

#include <algorithm>
#include <utility>

namespace Fennic::Velin {
namespace {

using ActionType = TimeControlBehaviour::ActionType;

std::string SymbolOf(ActionType type) {
    switch (type) {
        case ActionType::Loop:
            return "∞";
        case ActionType::Branch:
            return "⏎";
        case ActionType::FlagJamp:
            return "⇔";
        default:
            return "●";
    }
}

}  // namespace

// ---- A section ----

void TimeControlBehaviour::OnBegin(TimeControlMixerBehaviour& mixer) {
    // Later passes must leave the target alone, or a loop that is entered again would overwrite a
    // branch name set in the meantime.
    if (std::exchange(isInit, true)) {
        return;
    }
    // With "Round" at 1 to 3 s, "Home" at 4 to 6 s and "Home" already named, 3 < 4 holds, so the
    // loop leaves the target as it is and jumps to 4 s at its end.
    const bool repeats = Type == ActionType::Loop && !mixer.IsSkipTimeSituation(markerToJumpTo);
    if (repeats || Type == ActionType::FlagJamp) {
        mixer.TargetWhenLoop = markerToJumpTo;
    }
}

void TimeControlBehaviour::OnEnd(const TimeControlMixerBehaviour& mixer) const {
    if (const auto time = JumpTime(mixer)) {
        Player()->Pause();  // ends what the other tracks have under way, such as a sound
        Player()->SetTime(*time);
        Player()->Play();
    }
}

std::optional<double> TimeControlBehaviour::JumpTime(const TimeControlMixerBehaviour& mixer) const {
    const auto* const target = mixer.FindSection(Type == ActionType::Branch ? markerToJumpTo : mixer.TargetWhenLoop);
    return target && Type != ActionType::Marker ? std::optional(target->start) : std::nullopt;
}

std::shared_ptr<Host::TimelineBehaviour> TimeControlClip::CreatePlayable(Host::TimelineGraph&, Host::SceneObject&) {
    const auto behaviour = std::make_shared<TimeControlBehaviour>(m_template);
    behaviour->Type = Type;
    // A loop aims at its own label, so its DefaultTarget is not used.
    behaviour->markerToJumpTo = Type == ActionType::Loop ? MarkerLabel : DefaultTarget;
    return behaviour;
}

// ---- The mixer ----

void TimeControlMixerBehaviour::ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame&,
                                             const Host::TimelineBound&) {
    const auto behaviourOf = [&](const Section& section) {
        // The cast holds because ClipTimes lists only clips with TimeControlClip content, whose
        // CreatePlayable makes this type.
        return static_cast<TimeControlBehaviour*>(node.inputs[section.input].behaviour.get());
    };
    if (!_currentClip) {
        // Both bounds are exclusive, and one frame either enters a section or leaves one. While a
        // section is current, an overlapping one is not entered.
        const auto entered = std::ranges::find_if(
            ClipTimes, [&](const Section& section) { return section.start < node.time && node.time < section.end; });
        if (entered != ClipTimes.end()) {
            _currentClip = &*entered;
            behaviourOf(*entered)->OnBegin(*this);
        }
    } else if (node.time > _currentClip->end) {
        behaviourOf(*std::exchange(_currentClip, nullptr))->OnEnd(*this);
    }
}

const TimeControlMixerBehaviour::Section* TimeControlMixerBehaviour::FindSection(const std::string& label) const {
    const auto found = std::ranges::find(ClipTimes, label, &Section::label);
    return found == ClipTimes.end() ? nullptr : &*found;
}

bool TimeControlMixerBehaviour::IsSkipTimeSituation(const std::string& name) const {
    const Section* const section = FindSection(name);
    const Section* const target = FindSection(TargetWhenLoop);
    return section && target && section->end < target->start;
}

// ---- The track ----

void TimeControlTrack::SetBranchName(std::string branchName) {
    // The mixer lives only as long as a run, so a name given before that waits for
    // CreateTrackMixer to take it.
    const auto mixer = _behaviour.lock();
    (mixer ? mixer->TargetWhenLoop : m_pendingBranchName) = std::move(branchName);
}

std::shared_ptr<Host::TimelineBehaviour> TimeControlTrack::CreateTrackMixer(Host::TimelineGraph&, Host::SceneObject&,
                                                                            int /*inputCount*/) {
    const auto mixer = std::make_shared<TimeControlMixerBehaviour>();
    mixer->TargetWhenLoop = std::exchange(m_pendingBranchName, {});
    // This must precede the numbering, since each index is stored as the mixer input from which
    // ProcessFrame takes the behaviour.
    std::erase(clips, nullptr);  // an empty entry has no input
    for (std::size_t input = 0; input < clips.size(); ++input) {
        Host::TimelineClip& clip = *clips[input];
        if (const auto* const control = dynamic_cast<const TimeControlClip*>(clip.content.get())) {
            clip.displayName = SymbolOf(control->Type) + control->MarkerLabel;
            if (!control->MarkerLabel.empty() && !mixer->FindSection(control->MarkerLabel)) {
                mixer->ClipTimes.push_back({control->MarkerLabel, clip.start, clip.End(), input});
            }
        }
    }
    _behaviour = mixer;
    return mixer;
}

}  // namespace Fennic::Velin
