#include "effects/tracks/MaterialTracks.h"

#include "host/picture/visuals/Visual.h"

#include <ranges>
#include <utility>

namespace MaterialTracks {
namespace {

using Behaviour = std::shared_ptr<Host::TimelineBehaviour>;

/// Writes what the first two clips that play make of the current values. `readCurrent` fills a behaviour with the
/// current value of its property, and `write` makes a behaviour's value the current one.
template <class TBehaviour>
void MixClips(const Host::TimelineNode& node, BlendAssets& assets, const auto& readCurrent, const auto& write) {
    const auto clipOf = [](const Host::TimelineInput& input) {
        return dynamic_cast<TBehaviour*>(input.behaviour.get());
    };
    auto playing =
        node.inputs | std::views::filter([&](const auto& input) { return input.weight > 0 && clipOf(input); });
    auto input = playing.begin();
    if (input == playing.end()) {
        return;
    }
    const float weight = input->weight;
    const TBehaviour& first = *clipOf(*input);
    const TBehaviour* const second = ++input == playing.end() ? nullptr : clipOf(*input);

    TBehaviour result = first;
    if (second && first.IsBlendableWith(*second)) {
        result.Lerp(*second, first, weight, assets);
        return write(result);
    }
    if (second) {  // two properties: each fades against its current value
        TBehaviour other = *second;
        readCurrent(other);
        other.Lerp(*second, other, weight, assets);
        write(other);
    }
    if (weight < 1) {
        readCurrent(result);
        result.Lerp(result, first, weight, assets);
    }
    write(result);
}

}  // namespace

void MaterialLayerMixer::ProcessFrame(const Host::TimelineNode& /*node*/, const Host::TimelineFrame& /*frame*/,
                                      const Host::TimelineBound& /*bound*/) {
    frameClean = true;
}

// ---- On a visual ----

void RendererMixer::ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& /*frame*/,
                                 const Host::TimelineBound& bound) {
    boundRenderer = bound.As<Host::Visual>();
    const int slotCount = boundRenderer ? static_cast<int>(boundRenderer->SharedMaterials().size()) : 0;
    if (slotCount == 0 || node.inputs.empty()) {
        return;
    }
    const bool isClean = std::exchange(MaterialLayerMixer::frameClean, false);
    const bool isOneSlot = materialIndex >= 0 && materialIndex < slotCount;
    m_assets.BeginFrame();
    for (const int slot :
         isOneSlot ? std::views::iota(materialIndex, materialIndex + 1) : std::views::iota(0, slotCount)) {
        if (isClean) {
            boundRenderer->SetSlotOverrides({}, slot);
        }
        MixSlot(node, slot);
    }
}

void RendererMixer::MixSlot(const Host::TimelineNode& node, int slot) {
    Host::Overrides block = boundRenderer->SlotOverrides(slot);
    const auto readCurrent = [&](RendererBehaviour& clip) {
        if (clip.HasProperty(block)) {
            clip.ApplyFromPropertyBlock(block);
        } else if (const auto material = boundRenderer->SharedMaterial(slot)) {
            clip.ApplyFromMaterial(*material, m_assets);
        }
    };
    const auto write = [&](const RendererBehaviour& clip) { clip.ApplyToPropertyBlock(block, m_assets); };
    MixClips<RendererBehaviour>(node, m_assets, readCurrent, write);
    boundRenderer->SetSlotOverrides(std::move(block), slot);
}

void RendererMixer::OnDestroyed() {
    if (boundRenderer) {
        boundRenderer->ClearSlotOverrides();
    }
    m_assets.Release();
}

// ---- On a material ----

void MaterialMixer::ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& /*frame*/,
                                 const Host::TimelineBound& bound) {
    if (const auto material = bound.object.As<Host::Material>(); material != boundMaterial) {
        Restore();
        boundMaterial = material;
        defaultMaterial = nullptr;
    }
    if (!boundMaterial || node.inputs.empty()) {
        return;
    }
    if (std::exchange(MaterialLayerMixer::frameClean, false)) {
        Restore();
        defaultMaterial = defaultMaterial ? defaultMaterial : boundMaterial->Copy();
    }
    m_assets.BeginFrame();
    MixClips<MaterialBehaviour>(
        node, m_assets, [this](MaterialBehaviour& clip) { clip.ApplyFromMaterial(*boundMaterial, m_assets); },
        [this](const MaterialBehaviour& clip) { clip.ApplyToMaterial(*boundMaterial, m_assets); });
}

void MaterialMixer::Restore() const {
    if (boundMaterial && defaultMaterial) {
        boundMaterial->CopyValuesFrom(*defaultMaterial);
    }
}

void MaterialMixer::OnDestroyed() {
    Restore();
    m_assets.Release();
}

// ---- What content names ----

Behaviour RendererClip::CreatePlayable(Host::TimelineGraph& /*graph*/, Host::SceneObject& /*owner*/) {
    return std::make_shared<RendererBehaviour>(m_template);
}

Behaviour MaterialClip::CreatePlayable(Host::TimelineGraph& /*graph*/, Host::SceneObject& /*owner*/) {
    return std::make_shared<MaterialBehaviour>(m_template);
}

Behaviour BaseMaterialTrack::CreateLayerMixer(Host::TimelineGraph& /*graph*/, Host::SceneObject& /*owner*/,
                                              int /*inputCount*/) {
    return std::make_shared<MaterialLayerMixer>();
}

Behaviour RendererTrack::CreateTrackMixer(Host::TimelineGraph& /*graph*/, Host::SceneObject& /*owner*/,
                                          int /*inputCount*/) {
    return std::make_shared<RendererMixer>(m_template);
}

Behaviour MaterialTrack::CreateTrackMixer(Host::TimelineGraph& /*graph*/, Host::SceneObject& /*owner*/,
                                          int /*inputCount*/) {
    return std::make_shared<MaterialMixer>();
}

}  // namespace MaterialTracks
