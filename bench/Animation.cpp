// Characters with layered graphs, and the sampling of clips.
#include "Bench.h"
#include "CountAllocations.h"
#include "host/World.h"
#include "host/animation/clips/ClipSampler.h"
#include "host/animation/graphs/AnimationGraph.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SkinVisual.h"

#include <memory>
#include <vector>

namespace {

using namespace Host;

// The clip's tracks and the objects below a character both take their names from this range, Bone0
// to Bone59, so the loops that build them have to go on agreeing.
constexpr int Bones = 60;
constexpr float Length = 10;

/// Turns all bones to and fro, with a key every quarter of a second.
std::shared_ptr<MotionClip> MakeClip() {
    MotionClip::Content content;
    content.loops = true;
    for (int bone = 0; bone < Bones; ++bone) {
        ClipTrack& track = content.tracks.emplace_back();
        track.of = "Bone" + std::to_string(bone);
        track.key = TrackKey::Turn;
        for (int axis = 0; axis < 3; ++axis) {
            std::vector<CurveKey> keys;
            // A quarter has an exact binary form, so the sum reaches 10 without rounding and the
            // last key is made too: 41 keys per curve. A step such as 0.1 could miss the end.
            for (float time = 0; time <= Length; time += 0.25f) {
                CurveKey& key = keys.emplace_back();
                key.time = time;
                // The phase moves by one radian per bone and axis, so neighbouring curves differ.
                // The values stay between -20 and 20.
                key.value = std::sin(time + static_cast<float>(bone + axis)) * 20;
            }
            track.curves.emplace_back(std::move(keys));
        }
    }
    const auto clip = std::make_shared<MotionClip>();
    clip->Fill(std::move(content));
    return clip;
}

/// Turns a few bones after each other towards a point.
struct LookJob {
    std::array<BoneHandle, 5> bones;
    PlaceHandle target;

    void Evaluate(PoseStream& stream) const {
        for (const BoneHandle& bone : bones) {
            const glm::quat rotation = stream.Rotation(bone);
            const glm::vec3 way = stream.Position(target) - stream.Position(bone);
            const glm::vec3 ahead = rotation * Axis::Forward;
            // Each bone goes a fifth of the way: one that is 50 degrees off turns by 10. The axis
            // stands upright on both directions, and the turn is multiplied from the left because
            // they are directions after the bone's own rotation.
            stream.SetRotation(bone, AxisRotation(Angle(ahead, way) * 0.2f, glm::cross(ahead, way)) * rotation);
        }
    }
};

/// The layers of a talking character: motion, face, blinks, lips, gaze, sway, idling and an additional one.
class Character {
public:
    Character(const Ref<MotionClip>& clip, const Ref<Transform>& target) : m_graph("Character") {
        const auto object = SceneObject::Create("Character");
        animator = object->Add<StateAnimator>();
        LookJob look;
        look.target = m_graph.Place(target);
        for (int bone = 0; bone < Bones; ++bone) {
            const auto place = SceneObject::Create("Bone" + std::to_string(bone), object->Place())->Place();
            // The gaze takes the first five bones, as many as the job has room for. The other 55
            // are moved by the clips alone.
            if (bone < static_cast<int>(look.bones.size())) {
                look.bones[bone] = m_graph.Bone(place);
            }
        }
        // Every call makes a new node on the same clip. The stack below calls it ten times, so a
        // character has ten clip nodes but shares one clip with all the others.
        const auto play = [&] { return ClipNode(m_graph, clip); };
        // From here on `node` is the top of the stack so far: each step puts it below a new layer
        // and takes the result in its place. Changing the order changes what lies on what.
        AnimationNode node = Layer(Fade(play(), play()), Fade(play(), play()), 1, false);
        node = Layer(node, play(), 0.5f, false);
        node = Layer(node, play(), 0.5f, true);
        node = Layer(node, play(), 1, true);
        // The gaze has the layers so far as its input and turns their result. The three layers
        // after it come on top, so they are not turned. `look` must have its target and bones
        // before this line.
        JobNode gaze(m_graph, look, 4);
        gaze.Append(node, 1);
        node = Layer(gaze, play(), 0.4f, true);
        node = Layer(node, play(), 0.4f, true);
        node = Layer(node, play(), 0.5f, false);
        m_graph.SetSource(node);
        m_graph.SetOutput(animator);
        m_graph.Play();
    }

    Ref<StateAnimator> animator;

private:
    // The weights add up to 1, like a fade that is stopped at 70 percent, so both inputs count in
    // every frame.
    AnimationNode Fade(const AnimationNode& from, const AnimationNode& to) const {
        MixNode mixer(m_graph, 0);
        mixer.Append(from, 0.3f);
        mixer.Append(to, 0.7f);
        return mixer;
    }
    AnimationNode Layer(const AnimationNode& below, const AnimationNode& above, float weight, bool isAdditive) const {
        LayerNode layer(m_graph, 0);
        layer.Append(below, 1);
        layer.Append(above, weight);
        // Index 1 is `above`, because it is appended after `below`. Swapping the two calls would
        // make the wrong input additive.
        layer.SetAdditive(1, isAdditive);
        return layer;
    }

    AnimationGraph m_graph;
};

}  // namespace

MEASURE(HundredCharactersOnAllWorkersByOneThread, "well below 1") {
    World world;
    const auto clip = MakeClip();
    const auto target = SceneObject::Create("Target")->Place();
    // The vector grows as it is filled, so finished characters move to new memory. A Character
    // with its graph has to stay movable.
    std::vector<Character> characters;
    for (int i = 0; i < 100; ++i) {
        characters.emplace_back(clip, target);
    }
    // One frame runs beforehand, so that the work of a first frame does not enter the ratio.
    world.Run(0.02);
    return Bench::Ratio([&] { world.Run(0.02); },
                        [&] {
                            for (const Character& character : characters) {
                                character.animator->ApplyNow();
                            }
                        });
}

MEASURE(AllocationsOfAFrameWithThirtyBendingCharacters, "aim 0") {
    constexpr int Frames = 200;
    World world;
    const auto clip = MakeClip();
    const auto target = SceneObject::Create("Target")->Place();
    const auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(std::vector(2000, glm::vec3(0.5f)));
    // All vertices hang fully on bone 0 of the list that each skin gets below, which is why a list
    // of one bone is enough.
    mesh->SetWeights(std::vector(2000, BoneWeights{{0}, {1}}));
    std::vector<Character> characters;
    std::vector<Ref<SkinVisual>> skins;
    for (int i = 0; i < 30; ++i) {
        const auto& root = *characters.emplace_back(clip, target).animator->Place();
        skins.push_back(root.Self()->Add<SkinVisual>());
        skins.back()->SetMesh(mesh);
        skins.back()->SetBones({root.Children().front()});
    }
    const auto runFrames = [&] {
        for (int frame = 0; frame < Frames; ++frame) {
            world.Run(0.02);
            for (const auto& skin : skins) {
                // Asking for the vertices in every frame makes the bending part of what is
                // counted, though the result is not used.
                Bench::Keep(skin->DeformedVertices());
            }
        }
    };
    runFrames();  // fills the pools
    // The result is a mean and can be a fraction: 50 allocations in 200 frames give 0.25.
    return AllocationsOf(runFrames) / double{Frames};
}

MEASURE(ClipSampledForwardByAtRandom, "below 1") {
    World world;
    const auto object = SceneObject::Create("Character");
    for (int bone = 0; bone < Bones; ++bone) {
        SceneObject::Create("Bone" + std::to_string(bone), object->Place());
    }
    const auto clip = MakeClip();
    Puppet puppet(*object->Place());
    // Each side has its own sampler, so the jumps of one cannot disturb whatever the other
    // remembers of its last position.
    ClipSampler forward{Ref<MotionClip>(clip)};
    ClipSampler random{Ref<MotionClip>(clip)};
    forward.Bind(puppet);
    random.Bind(puppet);
    PuppetPose pose = puppet.Rest();
    double time = 0;
    // The time goes on from call to call. With steps of 0.01, about 25 calls fall between two
    // keys, and after a thousand calls the time passes the clip's end, where it relies on looping.
    return Bench::Ratio([&] { forward.Show(pose, time += 0.01); },
                        [&] { random.Show(pose, Random::Float(0, Length)); });
}
