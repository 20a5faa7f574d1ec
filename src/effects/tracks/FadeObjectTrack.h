// Fades all visuals of an object and its children in or out, through the property "_Alpha":
//
//     { "$type": "FadeObjectTrack", "name": "Thanks", "clips": [
//         { "start": 2, "duration": 1, "content": { "m_template": { "mFadeType": "fadein" } } } ] }
//
// The object is invisible before the first clip, and stays as the last clip has left it. Only visuals that are active
// in the track's first frame fade, and only those that name a material. A solid one needs the keyword
// "_ENABLE_DITHER_ALPHA".
#pragma once

#include "engine/entities/looks/MaterialCopies.h"
#include "host/animation/timelines/Timeline.h"
#include "host/animation/timelines/TimelineBehaviour.h"

namespace Fennic {

class FadeObjectBehaviour final : public Host::TimelineBehaviour {
    HOST_TYPE(FadeObjectBehaviour, void, HOST_FIELD(mFadeType))

public:
    HOST_INNER_ENUM(FadeType, fadein, fadeout)

    FadeType mFadeType = FadeType::fadein;
};

class FadeObjectMixerBehaviour final : public Host::TimelineBehaviour {
public:
    void ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& frame,
                      const Host::TimelineBound& bound) override;

    /// Gives the object the alpha that it has between clips.
    void OnEnd() const { SetAlpha(RestingAlpha()); }

    /// The type of the last clip that had its full weight.
    FadeObjectBehaviour::FadeType LastFadeType = FadeObjectBehaviour::FadeType::fadeout;

private:
    void CopyMaterials(const Host::SceneObject& root);
    float RestingAlpha() const;
    void SetAlpha(float alpha) const;

    Velin::MaterialCopies m_materials;
};

class FadeObjectClip final : public Host::TimelineContent {
    HOST_TYPE(FadeObjectClip, Host::TimelineContent, HOST_FIELD(m_template))

public:
    std::shared_ptr<Host::TimelineBehaviour> CreatePlayable(Host::TimelineGraph& graph,
                                                            Host::SceneObject& owner) override;

    FadeObjectBehaviour m_template;
};

class FadeObjectTrack final : public Host::TimelineTrack {
    HOST_TYPE(FadeObjectTrack, Host::TimelineTrack)

public:
    std::string_view ContentType() const override { return "FadeObjectClip"; }
    std::shared_ptr<Host::TimelineBehaviour> CreateTrackMixer(Host::TimelineGraph& graph, Host::SceneObject& owner,
                                                              int inputCount) override;
};

}  // namespace Fennic
