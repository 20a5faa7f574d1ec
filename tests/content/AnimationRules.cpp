// Every track of a clip finds what it animates, below the object that plays the clip.
#include "content/Content.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/characters/PropStateAnimController.h"
#include "engine/characters/data/DataAnimations.h"
#include "host/animation/PuppetTargets.h"
#include "host/animation/clips/ClipPlayer.h"
#include "host/animation/clips/MotionTrack.h"
#include "host/animation/states/StateAnimator.h"
#include "host/animation/states/StateChart.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/objects/SceneObject.h"

namespace ContentCheck {
namespace {

using namespace Host;

// Tells whether the track finds what it writes to. For a field, the numbers found have to be as
// many as the curves: three curves on a field with one number fail. Keys without a case here pass
// unchecked.
bool HasTarget(const SceneObject& object, const ClipTrack& track) {
    switch (track.key) {
        case TrackKey::Shape:
            return !FindShapeWeight(object, track.name).empty();
        case TrackKey::Field:
            return FindFieldNumbers(object, track.name).size() == track.curves.size();
        case TrackKey::Set:
            return AnimatedCall::Find(object, track.name, track.curves.size()) != nullptr;
        default:
            return true;
    }
}

// Reports the tracks whose target is missing below the animated object. An empty track.of means
// that object itself. A null clip counts as one without tracks and gives no report, so a caller
// that requires a clip has to report its absence, as CheckMotions does.
void CheckClip(Content& content, const Ref<MotionClip>& clip, const SceneObject& animated, const Place& place) {
    for (const ClipTrack& track : clip ? clip->Tracks() : std::span<const ClipTrack>()) {
        const Ref<Transform> part = track.of.empty() ? animated.Place() : animated.Place()->Child(track.of);
        // The part is tested first, because HasTarget needs an object to search.
        if (!part || !HasTarget(*part->Self(), track)) {
            content.Report(place, fmt::format("The clip {} animates \"{}\" of \"{}\", which is not there.",
                                              clip->Name(), track.name, track.of));
        }
    }
}

CONTENT_RULE(ClipsOfPlayersFindTheirObjects) {
    for (const auto& [player, place] : content.All<ClipPlayer>()) {
        for (const NamedClip& each : FieldOf<std::vector<NamedClip>>(player, "m_clips")) {
            CheckClip(content, each.clip, *player.Self(), place / "m_clips");
        }
    }
}

CONTENT_RULE(ClipsOfChartsFindTheirObjects) {
    for (const auto& [animator, place] : content.All<StateAnimator>()) {
        for (const auto& layer : animator.Chart() ? animator.Chart()->layers : std::vector<StateChart::Layer>()) {
            for (const auto& state : layer.states) {
                for (const auto& motion : state.motions) {
                    CheckClip(content, motion.clip, *animator.Self(), place / "m_chart");
                }
            }
        }
    }
}

/// Checks the clips of all motion sets with this animation id.
void CheckMotions(Content& content, int id, const Ref<StateAnimator>& animator, const Place& place) {
    // Several sets can share an id, and each of them is checked. Without an animator there is no
    // object to compare with, so nothing is reported.
    for (const auto& set : content.All<Fennic::Velin::DataCharacterMotions>()) {
        if (!animator || set.value.CharacterIndex() != id) {
            continue;
        }
        for (const auto& [name, motion] : set.value.MotionDictionary()) {
            // A motion can name its clip in three ways. AnimClip wins if it is set, then the key
            // of RefClip, and AnimClipPath counts only when both are empty.
            const std::string& address = motion->RefClip.IsEmpty() ? motion->AnimClipPath : motion->RefClip.key;
            const Ref<MotionClip> clip = motion->AnimClip ? motion->AnimClip : content.Asset<MotionClip>(address);
            if (!clip) {
                // A missing clip is a fault of the motion set and is reported there, while missing
                // targets are reported at the character or prop. CheckClip then gets null and adds
                // nothing.
                content.Report(set.place / "MotionList", fmt::format("The motion {} has no clip.", name));
            }
            CheckClip(content, clip, *animator->Self(), place);
        }
    }
}

CONTENT_RULE(MotionsOfCharactersAndPropsFindTheirObjects) {
    using namespace Fennic::Velin;
    for (const auto& [anim, place] : content.All<CharaAnimController>()) {
        CheckMotions(content, anim.CharaID(), anim.CharaAnimator, place / "CharaId");
        if (anim.FaceMesh) {
            // The sets under the default id are shared between characters, so their tracks are
            // tried on each character that has a face mesh.
            CheckMotions(content, MotionConst::DEFAULT_CHARA_ID, anim.CharaAnimator, place / "FaceMesh");
        }
    }
    for (const auto& [anim, place] : content.All<PropStateAnimController>()) {
        CheckMotions(content, anim.CharaID(), FieldOf<Ref<StateAnimator>>(anim, "m_propAnimator"), place / "m_charaId");
    }
}

void CheckTrack(Content& content, const TimelineTrack& track, const SceneObject& bound, const Place& place) {
    for (const auto& clip : track.clips) {
        // The cast also sorts out clips whose content is of another kind; only motion contents
        // hold a clip to check.
        if (const auto* const motion = clip ? dynamic_cast<const MotionContent*>(clip->content.get()) : nullptr) {
            CheckClip(content, motion->clip, bound, place);
        }
    }
}

// Matches each binding to the first track of its name and checks the clips of that track against
// the bound object. A binding to something other than a SceneObject gives no report, and a player
// without a timeline is passed over.
CONTENT_RULE(TimelinesFindTheirObjects) {
    for (const auto& [player, place] : content.All<TimelinePlayer>()) {
        const auto& timeline = FieldOf<Ref<Timeline>>(player, "m_timeline");
        if (!timeline) {
            continue;
        }
        for (const TimelineBinding& binding : FieldOf<std::vector<TimelineBinding>>(player, "m_bindings")) {
            const auto track = std::ranges::find_if(
                timeline->tracks, [&](const auto& each) { return each && each->name == binding.track; });
            if (track == timeline->tracks.end()) {
                content.Report(place / "m_bindings", fmt::format("The timeline has no track \"{}\".", binding.track));
            } else if (const auto bound = binding.to.As<SceneObject>()) {
                // The search accepts only tracks that are not null, so both the iterator and the
                // pointer behind it can be dereferenced.
                CheckTrack(content, **track, *bound, place / "m_bindings");
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
