// Two tracks that animate shader properties. A `RendererTrack` is bound to a visual and writes its overrides, so that
// its materials stay as they are. A `MaterialTrack` is bound to a material and writes into it.
//
//     { "$type": "RendererTrack", "name": "Lamp", "clips": [
//         { "start": 0, "duration": 3, "easeIn": 1, "content": { "m_template": {
//             "propertyName": "_Color", "propertyType": "Color", "vector": [1, 0.5, 0, 1] } } } ] }
//
// A clip eases in from the current value, and overlapping clips fade into each other. In every frame a track first
// restores the original look. To animate several properties of one binding, use the `layers` of one track, not a second
// track. When the timeline stops, the original look returns.
#pragma once

#include "effects/tracks/RendererBehaviour.h"
#include "host/animation/timelines/Timeline.h"

namespace Host {
class Visual;
}

namespace MaterialTracks {

/// Runs after all layers of a track, so that the first layer of the next one knows that it is the first.
class MaterialLayerMixer final : public Host::TimelineBehaviour {
public:
    void ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& frame,
                      const Host::TimelineBound& bound) override;

    /// True until the track's first mixer has restored the original look of its binding in this frame.
    static inline bool frameClean = true;
};

class RendererMixer final : public Host::TimelineBehaviour {
    HOST_TYPE(RendererMixer, void, HOST_FIELD(materialIndex))

public:
    static constexpr int DEFAULT_MATERIAL_INDEX = -1;

    void ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& frame,
                      const Host::TimelineBound& bound) override;
    void OnDestroyed() override;

    int materialIndex = DEFAULT_MATERIAL_INDEX;  // the material slot; -1 or a missing slot means all

private:
    void MixSlot(const Host::TimelineNode& node, int slot);

    Host::Ref<Host::Visual> boundRenderer;
    BlendAssets m_assets;
};

class MaterialMixer final : public Host::TimelineBehaviour {
public:
    void ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& frame,
                      const Host::TimelineBound& bound) override;
    void OnDestroyed() override;

private:
    void Restore() const;

    Host::Ref<Host::Material> boundMaterial;
    Host::Ref<Host::Material> defaultMaterial;  // its values before the first frame
    BlendAssets m_assets;
};

// ---- What content names ----

class RendererClip final : public Host::TimelineContent {
    HOST_TYPE(RendererClip, Host::TimelineContent, HOST_FIELD(m_template))

public:
    std::shared_ptr<Host::TimelineBehaviour> CreatePlayable(Host::TimelineGraph& graph,
                                                            Host::SceneObject& owner) override;

    RendererBehaviour m_template;
};

class MaterialClip final : public Host::TimelineContent {
    HOST_TYPE(MaterialClip, Host::TimelineContent, HOST_FIELD(m_template))

public:
    std::shared_ptr<Host::TimelineBehaviour> CreatePlayable(Host::TimelineGraph& graph,
                                                            Host::SceneObject& owner) override;

    MaterialBehaviour m_template;
};

class BaseMaterialTrack : public Host::TimelineTrack {
    HOST_TYPE(BaseMaterialTrack, Host::TimelineTrack)

public:
    std::shared_ptr<Host::TimelineBehaviour> CreateLayerMixer(Host::TimelineGraph& graph, Host::SceneObject& owner,
                                                              int inputCount) final;
};

class RendererTrack final : public BaseMaterialTrack {
    HOST_TYPE(RendererTrack, BaseMaterialTrack, HOST_FIELD(m_template))

public:
    std::string_view ContentType() const override { return "RendererClip"; }
    std::shared_ptr<Host::TimelineBehaviour> CreateTrackMixer(Host::TimelineGraph& graph, Host::SceneObject& owner,
                                                              int inputCount) override;

    RendererMixer m_template;
};

class MaterialTrack final : public BaseMaterialTrack {
    HOST_TYPE(MaterialTrack, BaseMaterialTrack)

public:
    std::string_view ContentType() const override { return "MaterialClip"; }
    std::shared_ptr<Host::TimelineBehaviour> CreateTrackMixer(Host::TimelineGraph& graph, Host::SceneObject& owner,
                                                              int inputCount) override;
};

}  // namespace MaterialTracks
