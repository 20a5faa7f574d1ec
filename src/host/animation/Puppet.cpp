/*
 * Binds clip tracks to scene targets and carries values between flat pose arrays and the scene.
 * Binding only appends to the rest pose, so an index handed out stays valid; the owner lists grow
 * in step with it and let MaskOf turn bone paths into flags. Write puts a finished pose into the
 * scene, and TakeWritten reads back what another puppet also binds. For joints, BindJoint comes
 * first, then NoteSurroundings; after that, InWorld and the setters work from the pose and the
 * recorded transforms alone.
 */
#include "host/animation/Puppet.h"

#include "host/animation/clips/MotionClip.h"
#include "host/animation/graphs/BoneMask.h"
#include "host/base/Guarded.h"
#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"

#include <fmt/format.h>

#include <algorithm>

namespace Host {
namespace {

glm::vec3 VectorAt(const PuppetPose& pose, int at) {
    return {pose.numbers[at], pose.numbers[at + 1], pose.numbers[at + 2]};
}

void PutVector(PuppetPose& pose, int at, const glm::vec3& vector) {
    for (int axis = 0; axis < 3; ++axis) {
        pose.numbers[at + axis] = vector[axis];
    }
}

}  // namespace

// ---- Binding ----

const ClipPlaces& Puppet::PlacesOf(const MotionClip& clip) {
    // Tracks are bound only when the clip's id is new, so tracks added to the clip later are not
    // picked up. The returned reference survives later insertions, because an unordered_map does
    // not move its elements.
    const auto [entry, isNew] = m_clips.try_emplace(clip.InstanceId());
    if (isNew) {
        for (const ClipTrack& track : clip.Tracks()) {
            // A track that fails to bind still gets an empty entry, which keeps the places in the
            // same order as the clip's tracks.
            entry->second.push_back(Bind(track));
        }
    }
    return entry->second;
}

TrackPlace Puppet::Bind(const ClipTrack& track) {
    const Ref<Transform> place = track.of.empty() ? Ref<Transform>(&m_root) : m_root.Child(track.of);
    if (!place) {
        LogOnce(fmt::format("A clip animates \"{}\", which is not there.", track.of));
        return {};
    }
    SceneObject& object = *place->Self();
    TrackPlace bound;
    switch (track.key) {
        case TrackKey::Move:
        case TrackKey::Turn:
        case TrackKey::Scale:
            bound = BindTransform(track.key, *place);
            break;
        case TrackKey::Shape:
            bound = BindNumbers(FindShapeWeight(object, track.name), *place);
            break;
        case TrackKey::Field:
            bound = BindNumbers(FindFieldNumbers(object, track.name), *place);
            break;
        case TrackKey::Set:
            bound = BindCall(AnimatedCall::Find(object, track.name, track.curves.size()), *place);
            break;
        case TrackKey::Active:
            bound = BindNumbers(ActiveFlagOf(object), *place);
            break;
    }
    // Also catches targets that were not found, as their count is 0. Values bound on the way stay
    // in the rest pose: a Move track with two curves is refused here, yet its three position
    // numbers remain.
    if (bound.count != track.curves.size()) {
        LogOnce(fmt::format("A clip animates \"{}\" of \"{}\" by {} numbers, which it does not have.", track.name,
                            place->ObjectName(), track.curves.size()));
        return {};
    }
    for (std::size_t i = 0; i < track.curves.size(); ++i) {
        bound.first[i] = bound.isStepped ? track.curves[i].Step(0) : track.curves[i].Evaluate(0);
    }
    bound.firstTurn = EulerRotation({bound.first[0], bound.first[1], bound.first[2]});
    return bound;
}

TrackPlace Puppet::BindTransform(TrackKey key, Transform& place) {
    // JointOf may grow `m_joints`, which would invalidate older references into it. Nothing below
    // adds a joint, so this one stays good.
    Joint& joint = m_joints[JointOf(place)];
    if (key == TrackKey::Turn) {
        BindTurn(joint);
        // Three curves feed one quaternion, so only the first index is used although the count is
        // 3.
        return {.in = TrackPlace::In::Turns, .count = 3, .at = {static_cast<std::uint32_t>(joint.turn)}};
    }
    int& at = key == TrackKey::Move ? joint.move : joint.scale;
    BindVector(at, key == TrackKey::Move ? place.LocalPosition() : place.LocalScale(), place);
    const auto first = static_cast<std::uint32_t>(at);
    return {.in = TrackPlace::In::Numbers, .count = 3, .at = {first, first + 1, first + 2}};
}

TrackPlace Puppet::BindNumbers(AnimatedNumbers numbers, Transform& place) {
    TrackPlace bound{.in = TrackPlace::In::Numbers};
    for (auto& number : numbers) {
        // Clips that animate the same living target share one number in the pose, so that their
        // values can be mixed. A destroyed target is not matched, and its successor gets a number
        // of its own.
        const auto known = std::ranges::find_if(m_numbers, [&](const auto& each) {
            return each.first->IsAlive() && each.first->GetKey() == number->GetKey();
        });
        bound.isStepped = number->IsStepped();
        // The current value is read as the rest value before the target is moved into `m_numbers`.
        bound.at[bound.count++] = known != m_numbers.end() ? known->second : AddNumber(number->Read(), place);
        if (known == m_numbers.end()) {
            m_numbers.emplace_back(std::move(number), bound.at[bound.count - 1]);
        }
    }
    return bound;
}

TrackPlace Puppet::BindCall(std::unique_ptr<AnimatedCall> call, Transform& place) {
    if (!call) {
        return {};
    }
    // For a new call the search ends at end(), so the index equals the list's size, which is where
    // push_back puts it: with two calls known, the third gets 2.
    auto known = std::ranges::find_if(m_calls, [&](const auto& each) { return each->IsSame(*call); });
    TrackPlace bound{.in = TrackPlace::In::Calls,
                     .isStepped = call->IsStepped(),
                     .count = call->Count(),
                     .at = {static_cast<std::uint32_t>(known - m_calls.begin())}};
    if (known == m_calls.end()) {
        m_calls.push_back(std::move(call));
        m_callOwners.push_back(&place);
        m_rest.calls.emplace_back();
    }
    return bound;
}

std::uint32_t Puppet::AddNumber(float rest, Transform& place) {
    m_rest.numbers.push_back(rest);
    m_numberOwners.push_back(&place);
    return static_cast<std::uint32_t>(m_rest.numbers.size() - 1);
}

void Puppet::LogOnce(const std::string& text) {
    if (m_logged.insert(text).second) {
        Log::Warning(text, &m_root);
    }
}

// ---- Masks ----

const PoseMask& Puppet::MaskOf(const BoneMask& mask) {
    const auto isBelowAny = [this](const Transform& place, const std::vector<std::string>& paths) {
        return std::ranges::any_of(paths, [&](const std::string& path) {
            const Ref<Transform> top = path.empty() ? Ref<Transform>(&m_root) : m_root.Child(path);
            return top && place.IsBelow(*top);
        });
    };
    const auto extend = [&](std::vector<std::uint8_t>& flags, const std::vector<Owner>& owners) {
        // Works out flags only for values bound since the last request: with 10 flags and 13
        // owners, just 10 to 12 are added. Older flags are kept even if an object has since moved
        // in the hierarchy. An excluded path wins over an included one, and a value whose owner is
        // gone gets 0.
        for (std::size_t i = flags.size(); i < owners.size(); ++i) {
            flags.push_back(owners[i] && isBelowAny(*owners[i], mask.bones) && !isBelowAny(*owners[i], mask.except));
        }
    };
    PoseMask& flags = m_masks[mask.InstanceId()];
    extend(flags.turns, m_turnOwners);
    extend(flags.numbers, m_numberOwners);
    extend(flags.calls, m_callOwners);
    return flags;
}

// ---- Writing ----

void Puppet::Write(const PuppetPose& pose) {
    for (const Joint& joint : m_joints) {
        if (!joint.place) {
            continue;
        }
        if (joint.move != None) {
            joint.place->SetLocalPosition(VectorAt(pose, joint.move));
        }
        if (joint.turn != None) {
            joint.place->SetLocalRotation(pose.turns[joint.turn]);
        }
        if (joint.scale != None) {
            joint.place->SetLocalScale(VectorAt(pose, joint.scale));
        }
    }
    // From here on anything may happen, so that this may meet new clips.
    for (std::size_t i = 0; i < m_numbers.size() && m_numbers[i].second < pose.numbers.size(); ++i) {
        // Writing may bind new targets, which is why the loop goes by index and checks the pose's
        // size. Indices rise along `m_numbers`, so the first one beyond the pose ends the loop
        // correctly.
        if (m_numbers[i].first->IsAlive()) {
            m_numbers[i].first->Write(pose.numbers[m_numbers[i].second]);
        }
    }
    // The pose's size is the limit, since calls bound in the meantime have no values in it. Calls
    // with no weight are left out altogether.
    for (std::size_t i = 0; i < pose.calls.size(); ++i) {
        if (pose.calls[i].weight <= 0 || !m_calls[i]->IsAlive()) {
            continue;
        }
        Guarded([&] { m_calls[i]->Call(pose.calls[i].numbers); }, &m_root);
    }
}

void Puppet::TakeWritten(PuppetPose& pose, const Puppet& other) const {
    for (const Joint& joint : m_joints) {
        // Joints are matched by their transform, as the two puppets number them independently. A
        // part is copied only if both bind it: if the other puppet binds just the rotation, the
        // position in `pose` stays as it was.
        const auto same = std::ranges::find(other.m_joints, joint.place, &Joint::place);
        if (!joint.place || same == other.m_joints.end()) {
            continue;
        }
        if (joint.move != None && same->move != None) {
            PutVector(pose, joint.move, joint.place->LocalPosition());
        }
        if (joint.turn != None && same->turn != None) {
            pose.turns[joint.turn] = joint.place->LocalRotation();
        }
        if (joint.scale != None && same->scale != None) {
            PutVector(pose, joint.scale, joint.place->LocalScale());
        }
    }
    for (const auto& [number, at] : m_numbers) {
        const auto isSame = [&](const auto& each) { return each.first->GetKey() == number->GetKey(); };
        if (number->IsAlive() && std::ranges::any_of(other.m_numbers, isSame)) {
            pose.numbers[at] = number->Read();
        }
    }
}

// ---- Joints ----

int Puppet::JointOf(Transform& place) {
    const auto known = std::ranges::find_if(m_joints, [&](const Joint& joint) { return joint.place == &place; });
    if (known != m_joints.end()) {
        return static_cast<int>(known - m_joints.begin());
    }
    // Parents are added before their children, up to the root, so a parent's index is lower than
    // its child's. Asking first for a hand below an arm below the root gives root 0, arm 1 and
    // hand 2. The place must be the root or lie below it, or the recursion would not stop there.
    const int parent = &place == &m_root ? None : JointOf(*place.Parent());
    m_joints.push_back({.place = &place, .parent = parent});
    return static_cast<int>(m_joints.size() - 1);
}

// The first binding fixes the rest rotation; later ones reuse the same index.
void Puppet::BindTurn(Joint& joint) {
    if (joint.turn == None) {
        joint.turn = static_cast<int>(m_rest.turns.size());
        m_rest.turns.push_back(joint.place->LocalRotation());
        m_turnOwners.push_back(joint.place);
    }
}

// The three numbers are appended without a gap, because VectorAt and PutVector reach y and z by
// counting on from `at`.
void Puppet::BindVector(int& at, const glm::vec3& rest, Transform& place) {
    if (at == None) {
        at = static_cast<int>(AddNumber(rest.x, place));
        AddNumber(rest.y, place);
        AddNumber(rest.z, place);
    }
}

int Puppet::BindJoint(Transform& place) {
    if (!place.IsBelow(m_root)) {
        LogOnce(fmt::format("A job turns \"{}\", which lies outside of what it animates.", place.ObjectName()));
        return None;
    }
    const int index = JointOf(place);
    Joint& joint = m_joints[index];
    // Both parts are bound so that SetRotation and SetPosition have a slot in the pose to write
    // to.
    BindTurn(joint);
    BindVector(joint.move, place.LocalPosition(), place);
    // InWorld climbs through all parents, so each of them has to be recorded by NoteSurroundings
    // too, even if no track touches it.
    for (int each = index; each != None; each = m_joints[each].parent) {
        m_joints[each].isUsed = true;
    }
    return index;
}

void Puppet::NoteSurroundings() {
    const auto above = m_root.Parent();
    m_above = above ? ScaledPose{above->Position(), above->Rotation(), above->WorldScale()} : ScaledPose();
    for (Joint& joint : m_joints) {
        if (joint.isUsed && joint.place) {
            joint.found = {joint.place->LocalPosition(), joint.place->LocalRotation(), joint.place->LocalScale()};
        }
    }
}

// Climbs to the root on every call, so it sees changes made to a parent earlier in the same pose.
// Parts without a slot come from the recorded transform. A local x of 3 under an unturned parent
// at x 1 with scale 2 lands at 1 + 2 * 3 = 7.
ScaledPose Puppet::InWorld(const PuppetPose& pose, int index) const {
    const Joint& joint = m_joints[index];
    const ScaledPose above = Above(pose, joint);
    const glm::vec3 position = joint.move == None ? joint.found.position : VectorAt(pose, joint.move);
    const glm::quat rotation = joint.turn == None ? joint.found.rotation : pose.turns[joint.turn];
    const glm::vec3 scale = joint.scale == None ? joint.found.scale : VectorAt(pose, joint.scale);
    return {above.position + above.rotation * (above.scale * position), above.rotation * rotation, above.scale * scale};
}

ScaledPose Puppet::Above(const PuppetPose& pose, const Joint& joint) const {
    return joint.parent == None ? m_above : InWorld(pose, joint.parent);
}

// Needs a joint from BindJoint, whose `turn` is set. Removing the parent's rotation leaves the
// local one: for 90 degrees in the world under a parent turned 30 about the same axis, 60 is
// stored.
void Puppet::SetRotation(PuppetPose& pose, int index, const glm::quat& rotation) const {
    const Joint& joint = m_joints[index];
    pose.turns[joint.turn] = Normalised(glm::inverse(Above(pose, joint).rotation) * rotation);
}

void Puppet::SetPosition(PuppetPose& pose, int index, const glm::vec3& position) const {
    const Joint& joint = m_joints[index];
    const ScaledPose above = Above(pose, joint);
    // Undoes the steps of InWorld in reverse: world x 7 under a parent at 1 with scale 2 gives (7
    // - 1) / 2 = 3. On an axis where the parent's scale is 0 no local value can reach the goal, so
    // 0 is stored.
    glm::vec3 local = glm::inverse(above.rotation) * (position - above.position);
    for (int axis = 0; axis < 3; ++axis) {
        local[axis] = above.scale[axis] == 0 ? 0 : local[axis] / above.scale[axis];
    }
    PutVector(pose, joint.move, local);
}

}  // namespace Host
