// The data that a job of an animation graph reads and writes: the bones of one character in world space, and the
// objects and values that were bound by `AnimationGraph`.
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
// Turning a bone also moves the bones below it, as later reads show. Jobs run on workers, in parallel with those of
// other characters, so they must read nothing but this stream and keep no state.
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace Host {

class Puppet;
struct PuppetPose;
struct ScaledPose;

/// A bone that the graph can move. An unbound bone is read as the world origin, and writing to it does nothing.
class BoneHandle {
public:
    BoneHandle() = default;

private:
    friend class GraphState;
    friend class PoseStream;
    explicit BoneHandle(const int* joint) : m_joint(joint) {}

    const int* m_joint = nullptr;
};

/// The transform of any other object in the scene, as it was at the start of the step.
class PlaceHandle {
public:
    PlaceHandle() = default;

private:
    friend class GraphState;
    friend class PoseStream;
    explicit PlaceHandle(const ScaledPose* pose) : m_pose(pose) {}

    const ScaledPose* m_pose = nullptr;
};

/// A member of a component, as it was at the start of the step.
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

    /// Returns the bound value, or a default-constructed one if the handle is unbound.
    template <class T>
    T Get(const ValueHandle<T>& value) const {
        return value.m_value ? *value.m_value : T();
    }

private:
    const Puppet& m_puppet;
    PuppetPose& m_pose;
};

}  // namespace Host
