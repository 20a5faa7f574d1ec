/*
 * Blinks by driving the weights of a lid clip and a brow clip from a table of timed phases. `Play`
 * picks the table and notes the start time. `Update` then turns the elapsed time into one weight
 * for both clips, until the table runs out.
 */
#include "engine/characters/graph/BlinkLayer.h"

#include "host/frame/Clock.h"

#include <cmath>
#include <optional>

namespace Fennic::Velin {
namespace {

constexpr BlinkLayer::Beat SingleBlink[] = {{0.05f, 0.09f, 0.14f}};
constexpr BlinkLayer::Beat DoubleBlink[] = {{0.04f, 0.07f, 0.09f}, {0.04f, 0.05f, 0.14f}};

/// Returns how far the eyes are shut, from 0 to 1, at that time since the start of a blink. Returns nothing once the
/// blink is over.
std::optional<float> ShutAt(std::span<const BlinkLayer::Beat> beats, float seconds) {
    // Negative while the time lies beyond the phases added so far. For a single blink at 0.1 s it
    // goes from -0.1 to -0.05 after `close` and to 0.04 after `hold`, so the eyes are fully shut.
    float left = -seconds;  // of the phase that is being looked at
    for (const BlinkLayer::Beat& beat : beats) {
        if ((left += beat.close) >= 0) {
            // The sine's argument falls from 1 to 0 radians, so the result rises from about 0.16
            // to 1.
            return 1 - std::sin(left / beat.close);
        }
        if ((left += beat.hold) >= 0) {
            return 1;
        }
        if ((left += beat.open) >= 0) {
            return std::sin(left / beat.open);
        }
    }
    return std::nullopt;
}

}  // namespace

BlinkLayer BlinkLayer::OnTopOf(Host::AnimationGraph& graph, Host::Ref<Host::MotionClip> lids,
                               Host::Ref<Host::MotionClip> brows) {
    BlinkLayer blink;
    blink.m_lids = Host::ClipNode(graph, std::move(lids));
    blink.m_brows = Host::ClipNode(graph, std::move(brows));
    blink.m_layer = Host::LayerNode(graph, 0);
    // The order of these calls gives the inputs their numbers, which `LidsInput` and `BrowsInput`
    // must match.
    blink.m_layer.Append(graph.Source(), 1);
    blink.m_layer.Append(blink.m_lids, 0);
    blink.m_layer.Append(blink.m_brows, 0);
    blink.m_layer.SetAdditive(BrowsInput, true);
    graph.SetSource(blink.m_layer);
    return blink;
}

void BlinkLayer::Play(bool isDouble) {
    if (m_layer.IsValid()) {
        m_beats = isDouble ? std::span<const Beat>(DoubleBlink) : SingleBlink;
        m_start = Host::Clock::Time();
        m_lids.SetTime(0);
        m_brows.SetTime(0);
    }
}

void BlinkLayer::Update() {
    if (m_beats.empty() || !m_layer.IsValid()) {
        return;
    }
    const std::optional<float> shut = ShutAt(m_beats, static_cast<float>(Host::Clock::Time() - m_start));
    // The frame after the last phase still writes 0, which removes both clips before the beats are
    // cleared.
    SetWeight(shut.value_or(0));
    if (!shut) {
        m_beats = {};
    }
}

void BlinkLayer::SetWeight(float weight) {
    m_layer.SetWeight(LidsInput, weight);
    m_layer.SetWeight(BrowsInput, weight);
}

}  // namespace Fennic::Velin
