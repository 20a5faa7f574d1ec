/*
 * Drives one alpha value on copies of the materials below the bound object. The mixer copies the
 * materials when it first has a bound object, then in each frame adds up what the playing clips
 * ask for and writes the sum to the copies. Between clips, the alpha follows from the last fade
 * type that it remembered.
 */
#include "effects/tracks/FadeObjectTrack.h"

#include "effects/tracks/ClipProgress.h"
#include "engine/rendering/GraphicsDefine.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic {

using enum FadeObjectBehaviour::FadeType;

void FadeObjectMixerBehaviour::ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& /*frame*/,
                                            const Host::TimelineBound& bound) {
    const auto root = bound.As<Host::SceneObject>();
    if (!root) {
        return;
    }
    // Stays empty when no material was found, and the search then runs again in the next frame.
    if (m_materials.Copies().empty()) {
        CopyMaterials(*root);
    }
    std::optional<float> alpha;
    for (const Host::TimelineInput& input : node.inputs) {
        const auto* const clip = dynamic_cast<const FadeObjectBehaviour*>(input.behaviour.get());
        if (clip && input.weight > 0) {
            const float progress = ClipProgress(input);
            // The sum is not divided by the total weight. A fade-in at progress 1 with weight 0.25
            // and a fade-out at progress 0.2 with weight 0.75 give 0.25 + 0.75 * 0.8 = 0.85.
            alpha = alpha.value_or(0) + input.weight * (clip->mFadeType == fadein ? progress : 1 - progress);
            LastFadeType = input.weight == 1 ? clip->mFadeType : LastFadeType;
        }
    }
    // The optional tells "no clip plays" from a sum of 0. A fade-in at progress 0 must give 0,
    // even if the resting alpha is 1.
    SetAlpha(alpha.value_or(RestingAlpha()));
}

void FadeObjectMixerBehaviour::CopyMaterials(const Host::SceneObject& root) {
    for (const auto& visual : root.GetAllBelow<Host::Visual>()) {
        Velin::Materials materials = visual->SharedMaterials();
        for (auto& material : materials) {
            material = m_materials.CopyOf(material);
        }
        visual->SetSharedMaterials(std::move(materials));
    }
}

float FadeObjectMixerBehaviour::RestingAlpha() const {
    return LastFadeType == fadein ? 1 : 0;
}

void FadeObjectMixerBehaviour::SetAlpha(float alpha) const {
    static const int Alpha = Host::PropertyId(GraphicsDefine::PARAM_ALPHA);
    for (const auto& material : m_materials.Copies()) {
        material->SetFloat(Alpha, alpha);
    }
}

std::shared_ptr<Host::TimelineBehaviour> FadeObjectClip::CreatePlayable(Host::TimelineGraph& /*graph*/,
                                                                        Host::SceneObject& /*owner*/) {
    return std::make_shared<FadeObjectBehaviour>(m_template);
}

std::shared_ptr<Host::TimelineBehaviour> FadeObjectTrack::CreateTrackMixer(Host::TimelineGraph& /*graph*/,
                                                                           Host::SceneObject& /*owner*/,
                                                                           int /*inputCount*/) {
    return std::make_shared<FadeObjectMixerBehaviour>();
}

}  // namespace Fennic
