/*
 * Cross-fades between two inputs of a mixer, one for the current clip and one for the clip before
 * it. A switch waits some frames, swaps the clip nodes, and then either fades the weights or shows
 * the new clip at once.
 */
#include "engine/characters/graph/ClipCrossFade.h"

#include "host/frame/EachFrameFor.h"
#include "host/frame/Waits.h"

#include <limits>

namespace Fennic::Velin {

ClipCrossFade::ClipCrossFade(const Host::AnimationGraph& graph, Host::Ref<Host::MotionClip> first)
    : m_graph(graph), m_mixer(graph, 2), m_current(graph, std::move(first)) {
    m_mixer.Connect(CurrentInput, m_current);
    ShowCurrent(1);
}

Host::Task<> ClipCrossFade::SwitchAsync(Switch next, Host::CancellationToken token) {
    if (next.waitFrames > 0) {
        co_await Host::Frames(next.waitFrames, Host::FramePoint::LateLast, token);
    }
    // The graph may have been destroyed during the wait.
    if (!m_mixer.IsValid()) {
        co_return;
    }
    Swap(next.clip);
    const auto fade = m_fading.Start(token);
    // Skipping wins over a blend time. In a fade of 0.3 s, both clips have weight 0.5 after 0.15
    // s.
    if (next.blendTime && next.skip == Skip::No) {
        const auto show = fade.WhileNewest([this](float progress) { ShowCurrent(progress); });
        co_return co_await Host::EachFrameFor(*next.blendTime, show, token);
    }
    ShowCurrent(1);
    if (next.skip == Skip::ToEndOrHoldLoop && next.clip && next.clip->Loops()) {
        m_mixer.Pause();
    } else if (next.skip != Skip::No) {
        SkipToEnd();
    }
}

void ClipCrossFade::Swap(Host::Ref<Host::MotionClip> clip) {
    // Only two clips are kept, so one that is still fading out from an earlier switch disappears
    // here.
    m_previous.Destroy();
    m_previous = std::exchange(m_current, Host::ClipNode(m_graph, std::move(clip)));
    m_mixer.Connect(PreviousInput, m_previous);
    m_mixer.Connect(CurrentInput, m_current);
    m_mixer.Play();  // a skipped loop has paused it
}

void ClipCrossFade::ShowCurrent(float share) {
    // A fade runs over many frames, and the graph can go away between two of them.
    if (m_mixer.IsValid()) {
        m_mixer.SetWeight(CurrentInput, share);
        m_mixer.SetWeight(PreviousInput, 1 - share);
    }
}

void ClipCrossFade::SkipToEnd() {
    m_mixer.PassTimeOn(true);
    m_mixer.SetTime(std::numeric_limits<double>::max());
    m_mixer.SetDone();
    m_mixer.PassTimeOn(false);
}

}  // namespace Fennic::Velin
