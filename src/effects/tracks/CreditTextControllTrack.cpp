/*
 * Carries the time of a timeline clip to the credit roll. The track gives each content its clip,
 * the content passes it on to the behaviour it creates, and the mixer uses it to work out the
 * roll's time. The component then derives the height and all angles from that time alone, so
 * jumping about in the timeline needs no extra care.
 */
#include "effects/tracks/CreditTextControllTrack.h"

#include "host/objects/SceneObject.h"
#include "host/objects/Transform.h"

#include <algorithm>

namespace Fennic::Velin {

void CreditTextControllPlayable::OnLateFrame() {
    const auto height = static_cast<float>(Speed * Time);
    if (_creditListBase) {
        _creditListBase->Place()->SetLocalPosition({0, height, 0});
    }
    // The check for 0 guards the division below; the lines then keep the rotation they have.
    for (std::size_t i = 0; RotationInterval != 0 && i < _creditLists.size(); ++i) {
        if (const auto& line = _creditLists[i]) {
            const float risen = height - _startHeight - LineSpace * static_cast<float>(i);
            line->Place()->SetLocalEulerAngles({0, risen * 360 / RotationInterval, 0});
        }
    }
}

void CreditTextControllMixerBehaviour::ProcessFrame(const Host::TimelineNode& node,
                                                    const Host::TimelineFrame& /*frame*/,
                                                    const Host::TimelineBound& bound) {
    const auto roll = bound.As<CreditTextControllPlayable>();
    for (const Host::TimelineInput& input : node.inputs) {
        const auto* const behaviour = dynamic_cast<const CreditTextControllBehaviour*>(input.behaviour.get());
        if (const auto clip = behaviour ? behaviour->Clip.lock() : nullptr; clip && roll) {
            // Limits the time to the clip, so the roll rests at its start before it and at its end
            // after it. For a clip from 5 with a length of 35, node time 3 gives 0, 15 gives 10
            // and 50 gives 35.
            roll->Time = std::max(std::min(node.time - clip->start, clip->Duration()), 0.0);
        }
    }
}

std::shared_ptr<Host::TimelineBehaviour> CreditTextControllClip::CreatePlayable(Host::TimelineGraph& /*graph*/,
                                                                                Host::SceneObject& /*owner*/) {
    auto behaviour = std::make_shared<CreditTextControllBehaviour>();
    behaviour->Clip = clipPassThrough;
    return behaviour;
}

std::shared_ptr<Host::TimelineBehaviour> CreditTextControllTrack::CreateTrackMixer(Host::TimelineGraph& /*graph*/,
                                                                                   Host::SceneObject& /*owner*/,
                                                                                   int /*inputCount*/) {
    for (const auto& clip : clips) {
        if (auto* const content = clip ? dynamic_cast<CreditTextControllClip*>(clip->content.get()) : nullptr) {
            // Has to happen before CreatePlayable copies the pointer, or the mixer finds no clip
            // and skips that input. Being weak, it does not let the content keep its own clip
            // alive.
            content->clipPassThrough = clip;
        }
    }
    return std::make_shared<CreditTextControllMixerBehaviour>();
}

}  // namespace Fennic::Velin
