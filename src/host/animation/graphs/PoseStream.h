// What a job of an animation graph works on: the bones of one character, in the world, and what its builder has bound.
//
//     struct NodJob {
//         Host::BoneHandle head;
//         Host::ValueHandle<float> angle;
//         void Evaluate(Host::PoseStream& stream) const {
//             const glm::quat nod = Host::AxisRotation(stream.Get(angle), Host::Axis::Right);
//             stream.SetRotation(head, stream.Rotation(head) * nod);
//         }
//     };
//
// A joint that is read after one above it was written shows that one's turn. Jobs run on workers, beside those of other
// characters; they read nothing but this and keep nothing.
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace Host {

class Puppet;
struct PuppetPose;
struct ScaledPose;

/// A bone that the graph moves. One that is absent reads as the world's origin and ignores what is written.
class BoneHandle {
public:
    BoneHandle() = default;

private:
    friend class GraphState;
    friend class PoseStream;
    explicit BoneHandle(const int* joint) : m_joint(joint) {}

    const int* m_joint = nullptr;
};

/// Anything else in the scene, as it stood when the step began.
class PlaceHandle {
public:
    PlaceHandle() = default;

private:
    friend class GraphState;
    friend class PoseStream;
    explicit PlaceHandle(const ScaledPose* pose) : m_pose(pose) {}

    const ScaledPose* m_pose = nullptr;
};

/// A member of a component, as it was when the step began.
template <class T>
class ValueHandle {
public:
    ValueHandle() = default;

private:
    friend class AnimationGraph;
    friend class PoseStream;
    explicit ValueHandle(const T* value) : m_value(value) {}

    const T* m_value = nullptr;
};

class PoseStream {
public:
    PoseStream(const Puppet& puppet, PuppetPose& pose) : m_puppet(puppet), m_pose(pose) {}

    glm::vec3 Position(const BoneHandle& bone) const;
    glm::quat Rotation(const BoneHandle& bone) const;
    void SetPosition(const BoneHandle& bone, const glm::vec3& position);
    void SetRotation(const BoneHandle& bone, const glm::quat& rotation);

    glm::vec3 Position(const PlaceHandle& place) const;
    glm::quat Rotation(const PlaceHandle& place) const;

    /// The type's zero for an unbound one.
    template <class T>
    T Get(const ValueHandle<T>& value) const {
        return value.m_value ? *value.m_value : T();
    }

private:
    const Puppet& m_puppet;
    PuppetPose& m_pose;
};

}  // namespace Host
