// Components that hang an object on others without making it their child:
//
//     const auto follow = m_lamp->Add<Host::FollowConstraint>();
//     follow->AddSource({hand, 1});
//     follow->SetPositionOffset(0, {0, 0.1f, 0});
//     follow->SetIsActive(true);
//
// Constraints run after the late hooks of a frame, so an object that hangs on a hand follows it without lag. A
// constraint whose source is moved by another constraint runs after that one. Source weights are divided by their sum.
// Destroyed sources, and sources at or below the object itself, are ignored; if none is left, the object stays where it
// is.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/Transform.h"

#include <glm/vec3.hpp>

#include <vector>

namespace Host {

struct ConstraintSource {
    HOST_TYPE(ConstraintSource, void, HOST_FIELD(transform), HOST_FIELD(weight))

    Ref<Transform> transform;
    float weight = 1;
};

class Constraint : public Component {
    HOST_TYPE(Constraint, Component, HOST_FIELD(m_isActive), HOST_FIELD(m_sources), HOST_OPERATION(SetIsActive))

public:
    /// Whether the constraint moves its object. Off by default, and separate from the component's enabled flag.
    void SetIsActive(bool isActive) { m_isActive = isActive; }

    int SourceCount() const { return static_cast<int>(m_sources.size()); }
    const ConstraintSource& Source(int index) const;
    void SetSource(int index, const ConstraintSource& source);

    /// Adds a source; returns its index.
    int AddSource(const ConstraintSource& source);

    /// Applies the constraint to the object. The host calls this once a frame.
    void Follow();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    /// A source that is in use, with its share of the total weight, 0 to 1.
    struct Share {
        int index;
        const Transform* place;
        float part;
    };

    /// Moves the object. `sources` has at least one entry, and the parts add up to 1.
    virtual void Apply(const std::vector<Share>& sources) = 0;

private:
    bool m_isActive = false;
    bool m_hasLoggedLoop = false;
    std::vector<ConstraintSource> m_sources;
};

/// Keeps the object at an offset from its source, and turns it with the source.
class FollowConstraint final : public Constraint {
    HOST_TYPE(FollowConstraint, Constraint, HOST_FIELD(m_positionOffsets), HOST_FIELD(m_rotationOffsets))

public:
    /// The offset in the source's local space, to which the source's scale applies. Zero by default.
    glm::vec3 PositionOffset(int source) const;
    void SetPositionOffset(int source, const glm::vec3& offset);

    /// The rotation relative to the source, as Euler angles in degrees. Zero by default.
    glm::vec3 RotationOffset(int source) const;
    void SetRotationOffset(int source, const glm::vec3& offset);

protected:
    void Apply(const std::vector<Share>& sources) override;

private:
    std::vector<glm::vec3> m_positionOffsets;
    std::vector<glm::vec3> m_rotationOffsets;
};

/// Gives the object the world scale of its source.
class SizeConstraint final : public Constraint {
    HOST_TYPE(SizeConstraint, Constraint)

protected:
    void Apply(const std::vector<Share>& sources) override;
};

/// Turns the object's forward axis towards its source, and keeps its up axis upright.
class LookConstraint final : public Constraint {
    HOST_TYPE(LookConstraint, Constraint)

protected:
    void Apply(const std::vector<Share>& sources) override;
};

}  // namespace Host
