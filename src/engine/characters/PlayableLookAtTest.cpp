/*
 * Plays a character's motions by key press through an animation graph of its own. Enabling builds
 * the graph, with a cross-fading mixer as the first layer and a fixed clip above it, and copies
 * the motions by name. Key presses look up that copy and switch the mixer, and disabling destroys
 * the graph.
 */
#include "engine/characters/PlayableLookAtTest.h"

#include "host/animation/graphs/BoneMask.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Waits.h"
#include "host/input/Keys.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Velin {

// The vectors follow the numeric order of Axis. A value outside the table, such as 6, falls back
// to the first vector, (0, 0, 1).
glm::vec3 PlayableLookAtTest::GetAxisVector(Axis direction) {
    constexpr glm::vec3 Vectors[] = {{0, 0, 1}, {0, 0, -1}, {0, 1, 0}, {0, -1, 0}, {-1, 0, 0}, {1, 0, 0}};
    const auto index = static_cast<std::size_t>(direction);
    return Vectors[index < std::size(Vectors) ? index : 0];
}

void PlayableLookAtTest::OnEnabled() {
    if (!jointHead) {
        return;
    }
    // Each step tolerates a missing result of the one before: without a manager or a set, the
    // mixer starts with a null clip and the dictionary is empty.
    const auto set =
        MotionDataManager ? MotionDataManager->FindCharacterData(CharaId, MotionConst::MotionType::Motion) : nullptr;
    const auto standing = set ? set->GetDefaultMotionParameter() : nullptr;
    MotionDictionary = set ? set->MotionDictionary() : DataCharacterMotions::Dictionary();

    m_Graph = Host::AnimationGraph("LookAtIK");
    m_Graph.SetOutput(Self()->Get<Host::StateAnimator>());
    mixer = ClipCrossFade(m_Graph, standing ? standing->AnimClip : nullptr);
    Host::LayerNode layers(m_Graph, 0);
    layers.SetMask(layers.Append(mixer.Node(), 1), mask);
    layers.Append(Host::ClipNode(m_Graph, clips.empty() ? nullptr : clips.front()), 1);
    m_Graph.SetSource(layers);
    m_Graph.Play();
}

void PlayableLookAtTest::OnFrame() {
    if (Host::Keys::WentDown("a")) {
        PlayMotionAsync("h_1_2_d_003_tg").Forget();
    }
    if (Host::Keys::WentDown("s")) {
        PlayMotionAsync("h_1_2_d_009_tg").Forget();
    }
}

void PlayableLookAtTest::OnDisabled() {
    m_Graph.Destroy();
    Host::Destroy(m_Target);
}

// The name is taken by value because the coroutine is not awaited by OnFrame and can outlast the
// call.
Host::Task<> PlayableLookAtTest::PlayMotionAsync(std::string name) {
    const auto motion = MotionDictionary.find(name);
    if (motion == MotionDictionary.end()) {
        co_return;
    }
    const ClipCrossFade::Switch next{.clip = motion->second->AnimClip, .blendTime = transitionTime, .waitFrames = 0};
    // The blend begins only after a wait of its own length: with a transitionTime of 0.25, it
    // starts 0.25 after the key press and ends at about 0.5. The clip is chosen before the wait.
    co_await Host::Delay(transitionTime, Lifetime());
    co_await mixer.SwitchAsync(next, Lifetime());
}

}  // namespace Fennic::Velin
