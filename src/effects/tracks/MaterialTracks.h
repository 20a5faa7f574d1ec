// Two tracks that animate shader properties. A `RendererTrack` is bound to a visual and writes its overrides, so that
// its materials stay as they are. A `MaterialTrack` is bound to a material and writes into it.
//
//     { "$type": "RendererTrack", "name": "Lamp", "clips": [
//         { "start": 0, "duration": 3, "easeIn": 1, "content": { "m_template": {
//             "propertyName": "_Color", "propertyType": "Color", "vector": [1, 0.5, 0, 1] } } } ] }
//
// A clip eases in from the current value, and overlapping clips fade into each other. Several tracks, layers and
// timelines can animate one binding: later ones write on top of earlier ones. When the last of them stops, the look
// from before the first returns.
#pragma once

#include "effects/tracks/RendererBehaviour.h"
#include "host/animation/timelines/Timeline.h"

#include <functional>
#include <memory>
#include <vector>

namespace Host {
class Visual;
}

namespace MaterialTracks {

/// The original look of something that is animated. All mixers that write to it share one.
class OriginalLook {
public:
    /// Returns the look of `owner`. Whoever is the first to ask passes the function that restores it.
    static std::shared_ptr<OriginalLook> Of(const Host::Ref<Host::Object>& owner, std::function<void()> restore);

    OriginalLook(Host::Ref<Host::Object> owner, std::function<void()> restore);
    OriginalLook(const OriginalLook&) = delete;
    OriginalLook& operator=(const OriginalLook&) = delete;
    ~OriginalLook() { Restore(); }

    /// Call this before `mixer` writes. The first mixer of a frame restores the look, and the others write on top.
    void BeginFrame(const Host::TimelineBehaviour& mixer);

private:
    void Restore() const;

    Host::Ref<Host::Object> m_owner;
    std::function<void()> m_restore;
    std::vector<const Host::TimelineBehaviour*> m_written;  // the mixers that have written since it was restored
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
    std::shared_ptr<OriginalLook> m_original;
    BlendAssets m_assets;
};

class MaterialMixer final : public Host::TimelineBehaviour {
public:
    void ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& frame,
                      const Host::TimelineBound& bound) override;
    void OnDestroyed() override;

private:
    Host::Ref<Host::Material> boundMaterial;
    std::shared_ptr<OriginalLook> m_original;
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

class RendererTrack final : public Host::TimelineTrack {
    HOST_TYPE(RendererTrack, Host::TimelineTrack, HOST_FIELD(m_template))

public:
    std::string_view ContentType() const override { return "RendererClip"; }
    std::shared_ptr<Host::TimelineBehaviour> CreateTrackMixer(Host::TimelineGraph& graph, Host::SceneObject& owner,
                                                              int inputCount) override;

    RendererMixer m_template;
};

class MaterialTrack final : public Host::TimelineTrack {
    HOST_TYPE(MaterialTrack, Host::TimelineTrack)

public:
    std::string_view ContentType() const override { return "MaterialClip"; }
    std::shared_ptr<Host::TimelineBehaviour> CreateTrackMixer(Host::TimelineGraph& graph, Host::SceneObject& owner,
                                                              int inputCount) override;
};

}  // namespace MaterialTracks
