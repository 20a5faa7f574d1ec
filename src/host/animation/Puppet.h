// Connects the clips of one animator to the scene. It binds each track to its target (a transform, field, blend shape
// or operation), remembers the value found there, and writes finished poses back.
//
//     const ClipPlaces& places = puppet.PlacesOf(*clip);   // binds the clip's tracks when it is new
//     PuppetPose pose = puppet.Rest();                     // start from the values found when binding
//     ...                                                  // workers sample and mix clips into it
//     puppet.Write(pose);
#pragma once

#include "host/animation/PuppetPose.h"
#include "host/animation/PuppetTargets.h"
#include "host/base/Pose.h"

#include <set>
#include <string>
#include <unordered_map>

namespace Host {

class MotionClip;
class Transform;
enum class TrackKey : std::uint8_t;
struct BoneMask;
struct ClipTrack;

/// Where a puppet's poses store the values of one track.
struct TrackPlace {
    enum class In : std::uint8_t { Nothing, Turns, Numbers, Calls };

    In in = In::Nothing;
    bool isStepped = false;
    std::uint8_t count = 0;  // number of curves that it uses
    std::array<std::uint32_t, 4> at{};

    /// The track's values at time 0. Additive layers add the difference from these.
    std::array<float, 4> first{};
    glm::quat firstTurn{1, 0, 0, 0};
};
using ClipPlaces = std::vector<TrackPlace>;  // one for each track

class Puppet {
public:
    /// `root` is the animated object; tracks name objects by their paths below it.
    explicit Puppet(Transform& root) : m_root(root) {}
    Puppet(const Puppet&) = delete;
    Puppet& operator=(const Puppet&) = delete;

    /// Returns where the clip's tracks are stored in a pose. The first call for a clip binds its tracks; a target that
    /// does not exist is logged once.
    const ClipPlaces& PlacesOf(const MotionClip& clip);

    /// Returns the mask as flags for each value that is bound so far.
    const PoseMask& MaskOf(const BoneMask& mask);

    /// The pose of all targets as they were when they were bound.
    const PuppetPose& Rest() const { return m_rest; }

    /// Writes the pose to the scene; values that have not changed are skipped. Main thread only: called operations and
    /// changed active flags run game code.
    void Write(const PuppetPose& pose);

    /// Copies into `pose` the current scene values of all targets that `other` writes as well.
    void TakeWritten(PuppetPose& pose, const Puppet& other) const;

    // ---- Joints: world positions and rotations, for jobs that turn bones ----

    /// Binds the position and rotation of an object at or below the animated one. Returns the joint's index, or -1 if
    /// the object lies elsewhere.
    int BindJoint(Transform& place);

    /// Records the current transforms of what no track moves, on the main thread, before workers use the joints.
    void NoteSurroundings();

    /// Returns a joint's pose in the world. This and the two setters below may be called on workers.
    ScaledPose InWorld(const PuppetPose& pose, int joint) const;
    void SetPosition(PuppetPose& pose, int joint, const glm::vec3& position) const;
    void SetRotation(PuppetPose& pose, int joint, const glm::quat& rotation) const;

private:
    static constexpr int None = -1;

    /// The transform of the animated object, or of one below it.
    struct Joint {
        Ref<Transform> place;
        int parent = None;
        int move = None;  // index of its first value in a pose, or `None`
        int turn = None;
        int scale = None;
        bool isUsed = false;  // whether jobs need it, for itself or for a joint below it
        ScaledPose found{};   // its recorded local pose, for the parts that are not bound
    };

    /// The object that a value of the pose belongs to. Masks select values by it.
    using Owner = Ref<Transform>;

    TrackPlace Bind(const ClipTrack& track);
    TrackPlace BindTransform(TrackKey key, Transform& place);
    TrackPlace BindNumbers(AnimatedNumbers numbers, Transform& place);
    TrackPlace BindCall(std::unique_ptr<AnimatedCall> call, Transform& place);

    int JointOf(Transform& place);
    void BindVector(int& at, const glm::vec3& rest, Transform& place);
    void BindTurn(Joint& joint);
    std::uint32_t AddNumber(float rest, Transform& place);
    void LogOnce(const std::string& text);

    ScaledPose Above(const PuppetPose& pose, const Joint& joint) const;

    Transform& m_root;
    PuppetPose m_rest;
    std::vector<Joint> m_joints;

    /// The targets of numbers, each with its index in a pose, and the targets of calls.
    std::vector<std::pair<std::unique_ptr<AnimatedNumber>, std::uint32_t>> m_numbers;
    std::vector<std::unique_ptr<AnimatedCall>> m_calls;

    std::vector<Owner> m_turnOwners;
    std::vector<Owner> m_numberOwners;
    std::vector<Owner> m_callOwners;

    std::unordered_map<std::uint32_t, ClipPlaces> m_clips;  // by instance id, which is never reused
    std::unordered_map<std::uint32_t, PoseMask> m_masks;
    std::set<std::string> m_logged;
    ScaledPose m_above;  // the recorded world pose of the animated object's parent
};

}  // namespace Host
