/*
 * Mixes the clips of a track in each frame and writes the result to a visual's slot overrides or
 * straight into a material. Both mixers take the same path: on a new binding they fetch the shared
 * OriginalLook, then BeginFrame must run before MixClips reads or writes, so that values from the
 * last frame do not pile up. When the last mixer lets go of the look, its destructor restores it.
 */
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

    // Works on a copy, since the behaviour belongs to the clip and is read again in the next
    // frame.
    TBehaviour result = first;
    if (second && first.IsBlendableWith(*second)) {
        // Only the first clip's weight counts. With values 10 and 2 and a weight of 0.75, the
        // result is 2 + (10 - 2) * 0.75 = 8.
        result.Lerp(*second, first, weight, assets);
        return write(result);
    }
    if (second) {  // two properties: each fades against its current value
        TBehaviour other = *second;
        readCurrent(other);
        // The second clip gets the rest of the weight. With a current value of 0, a clip value of
        // 8 and a weight of 0.25, this gives 6.
        other.Lerp(*second, other, weight, assets);
        write(other);
    }
    if (weight < 1) {
        readCurrent(result);
        result.Lerp(result, first, weight, assets);
    }
    // The first clip is written last, so it wins where the two overlap, as a whole material and
    // one of its properties do.
    write(result);
}

}  // namespace

// ---- The original look ----

std::shared_ptr<OriginalLook> OriginalLook::Of(const Host::Ref<Host::Object>& owner, std::function<void()> restore) {
    static std::vector<std::weak_ptr<OriginalLook>> s_looks;
    // Must come before the search, which uses what lock() returns without a test. The list holds
    // weak pointers, so that it does not keep a look from being restored.
    std::erase_if(s_looks, [](const auto& each) { return each.expired(); });
    const auto found = std::ranges::find_if(s_looks, [&](const auto& each) { return each.lock()->m_owner == owner; });
    if (found != s_looks.end()) {
        return found->lock();
    }
    auto look = std::make_shared<OriginalLook>(owner, std::move(restore));
    s_looks.push_back(look);
    return look;
}

OriginalLook::OriginalLook(Host::Ref<Host::Object> owner, std::function<void()> restore)
    : m_owner(std::move(owner)), m_restore(std::move(restore)) {}

void OriginalLook::BeginFrame(const Host::TimelineBehaviour& mixer) {
    // A mixer that is already in the list has come round again, so a new frame has begun. With A
    // and B, the calls A, B, A restore at both calls of A, and B writes on top. If A stops, B's
    // next call restores instead.
    if (m_written.empty() || std::ranges::count(m_written, &mixer) > 0) {
        m_written.clear();
        Restore();
    }
    m_written.push_back(&mixer);
}

void OriginalLook::Restore() const {
    if (m_owner) {
        m_restore();
    }
}

// ---- On a visual ----

void RendererMixer::ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& /*frame*/,
                                 const Host::TimelineBound& bound) {
    if (const auto visual = bound.As<Host::Visual>(); visual != boundRenderer) {
        boundRenderer = visual;
        // Assigning drops the look of the previous visual, which is restored if no other mixer
        // shares it.
        m_original = visual ? OriginalLook::Of(visual, [visual] { visual->ClearSlotOverrides(); }) : nullptr;
    }
    const int slotCount = boundRenderer ? static_cast<int>(boundRenderer->SharedMaterials().size()) : 0;
    // Without a visual the slot count is 0, so `m_original` is not used while it is null.
    if (slotCount == 0 || node.inputs.empty()) {
        return;
    }
    const bool isOneSlot = materialIndex >= 0 && materialIndex < slotCount;
    m_original->BeginFrame(*this);
    m_assets.BeginFrame();
    for (const int slot :
         isOneSlot ? std::views::iota(materialIndex, materialIndex + 1) : std::views::iota(0, slotCount)) {
        MixSlot(node, slot);
    }
}

void RendererMixer::MixSlot(const Host::TimelineNode& node, int slot) {
    // Already holds what earlier mixers wrote in this frame. The clips change only this block,
    // which takes effect when it is set at the end.
    Host::Overrides block = boundRenderer->SlotOverrides(slot);
    const auto readCurrent = [&](RendererBehaviour& clip) {
        // An override comes before the material's own value. With neither, the clip keeps its
        // value and so fades from itself.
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
    // Goes before the assets, so that a look restored here is back before they are released.
    m_original = nullptr;
    m_assets.Release();
}

// ---- On a material ----

void MaterialMixer::ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& /*frame*/,
                                 const Host::TimelineBound& bound) {
    if (const auto material = bound.object.As<Host::Material>(); material != boundMaterial) {
        boundMaterial = material;
        // Taken before this mixer writes. If another mixer already animates the material, `Of`
        // returns the existing look and this copy, which may hold animated values, is not used.
        const auto before = material ? material->Copy() : nullptr;
        m_original = material ? OriginalLook::Of(material, [=] { material->CopyValuesFrom(*before); }) : nullptr;
    }
    if (!boundMaterial || node.inputs.empty()) {
        return;
    }
    m_original->BeginFrame(*this);
    m_assets.BeginFrame();
    MixClips<MaterialBehaviour>(
        node, m_assets, [this](MaterialBehaviour& clip) { clip.ApplyFromMaterial(*boundMaterial, m_assets); },
        [this](const MaterialBehaviour& clip) { clip.ApplyToMaterial(*boundMaterial, m_assets); });
}

void MaterialMixer::OnDestroyed() {
    m_original = nullptr;
    m_assets.Release();
}

// ---- What content names ----

Behaviour RendererClip::CreatePlayable(Host::TimelineGraph& /*graph*/, Host::SceneObject& /*owner*/) {
    return std::make_shared<RendererBehaviour>(m_template);
}

Behaviour MaterialClip::CreatePlayable(Host::TimelineGraph& /*graph*/, Host::SceneObject& /*owner*/) {
    return std::make_shared<MaterialBehaviour>(m_template);
}

Behaviour RendererTrack::CreateTrackMixer(Host::TimelineGraph& /*graph*/, Host::SceneObject& /*owner*/,
                                          int /*inputCount*/) {
    // The copy brings the `materialIndex` from the content with it.
    return std::make_shared<RendererMixer>(m_template);
}

Behaviour MaterialTrack::CreateTrackMixer(Host::TimelineGraph& /*graph*/, Host::SceneObject& /*owner*/,
                                          int /*inputCount*/) {
    return std::make_shared<MaterialMixer>();
}

}  // namespace MaterialTracks
