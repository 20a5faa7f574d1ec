// What one animator moves: the targets of all tracks that it has met, each with the value that it found there.
//
//     const ClipPlaces& places = puppet.PlacesOf(*clip);   // binds the clip's tracks when it is new
//     PuppetPose pose = puppet.Rest();                     // everything as it was found
//     ...                                                  // workers sample and mix clips over it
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

/// Where the numbers of one track stand in the poses of a puppet.
struct TrackPlace {
    enum class In : std::uint8_t { Nothing, Turns, Numbers, Calls };

    In in = In::Nothing;
    bool isStepped = false;
    std::uint8_t count = 0;  // of curves that it takes
    std::array<std::uint32_t, 4> at{};

    /// What the track shows in its first moment, from which its changes are measured.
    std::array<float, 4> first{};
    glm::quat firstTurn{1, 0, 0, 0};
};
using ClipPlaces = std::vector<TrackPlace>;  // one for each track

class Puppet {
public:
    /// `root` is the animated object.
    explicit Puppet(Transform& root) : m_root(root) {}
    Puppet(const Puppet&) = delete;
    Puppet& operator=(const Puppet&) = delete;

    /// Binds the tracks of a clip that is new here. What they name and nobody finds is logged, once.
    const ClipPlaces& PlacesOf(const MotionClip& clip);

    /// What a mask lets pass of all that is bound so far.
    const PoseMask& MaskOf(const BoneMask& mask);

    /// Everything as it was found.
    const PuppetPose& Rest() const { return m_rest; }

    /// Writes what differs from what is there. Operations and active flags may run any code.
    void Write(const PuppetPose& pose);

    /// Puts into a pose how everything stands now that another puppet writes, too.
    void TakeWritten(PuppetPose& pose, const Puppet& other) const;

    // ---- Joints: where things stand in the world, for jobs that turn bones ----

    /// Binds position and rotation of an object below the animated one. -1 when it lies elsewhere.
    int BindJoint(Transform& place);

    /// Notes how those stand that no track moves.
    void NoteSurroundings();

    /// From here on for workers, too.
    ScaledPose InWorld(const PuppetPose& pose, int joint) const;
    void SetPosition(PuppetPose& pose, int joint, const glm::vec3& position) const;
    void SetRotation(PuppetPose& pose, int joint, const glm::quat& rotation) const;

private:
    static constexpr int None = -1;

    /// The transform of the animated object, or of one below it.
    struct Joint {
        Ref<Transform> place;
        int parent = None;
        int move = None;  // where in a pose its values begin
        int turn = None;
        int scale = None;
        bool isUsed = false;  // by jobs, for itself or for one below it
        ScaledPose found{};   // its local pose as it was noted, for what is not bound
    };

    /// Of something that stands in the poses: the object that it belongs to, for masks.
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

    /// The targets of numbers and calls, and where in a pose these stand.
    std::vector<std::pair<std::unique_ptr<AnimatedNumber>, std::uint32_t>> m_numbers;
    std::vector<std::unique_ptr<AnimatedCall>> m_calls;

    std::vector<Owner> m_turnOwners;
    std::vector<Owner> m_numberOwners;
    std::vector<Owner> m_callOwners;

    std::unordered_map<std::uint32_t, ClipPlaces> m_clips;  // by instance ids, which are never used again
    std::unordered_map<std::uint32_t, PoseMask> m_masks;
    std::set<std::string> m_logged;
    ScaledPose m_above;  // what the animated object hangs on
};

}  // namespace Host
