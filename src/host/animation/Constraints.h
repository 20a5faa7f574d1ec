// Components that hang an object on others without making it their child:
//
//     const auto follow = m_lamp->Add<Host::FollowConstraint>();
//     follow->AddSource({hand, 1});
//     follow->SetPositionOffset(0, {0, 0.1f, 0});
//     follow->SetIsActive(true);
//
// They work after the late hooks, so that what hangs on a hand follows it without lag; one that hangs on what another
// one moves comes after that. The weights of the living sources are divided by their sum; without any the object stays
// where it is. A source at or below the object itself does not count.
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
    /// Beside the component's own switch. It is off at first.
    bool IsActive() const { return m_isActive; }
    void SetIsActive(bool isActive) { m_isActive = isActive; }

    int SourceCount() const { return static_cast<int>(m_sources.size()); }
    const ConstraintSource& Source(int index) const;
    void SetSource(int index, const ConstraintSource& source);

    /// Gives its index.
    int AddSource(const ConstraintSource& source);

    /// Moves the object to where its sources now want it. The host calls this once a frame.
    void Follow();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    /// A source that counts, with its share of all weights.
    struct Share {
        int index;
        const Transform* place;
        float part;
    };

    /// Moves the object. There is at least one source, and their parts add up to 1.
    virtual void Apply(const std::vector<Share>& sources) = 0;

private:
    bool m_isActive = false;
    bool m_hasLoggedLoop = false;
    std::vector<ConstraintSource> m_sources;
};

/// Stands at a point of its source, turned with it.
class FollowConstraint final : public Constraint {
    HOST_TYPE(FollowConstraint, Constraint, HOST_FIELD(m_positionOffsets), HOST_FIELD(m_rotationOffsets))

public:
    /// A point in the source's own space, its scale included. Zero at first.
    glm::vec3 PositionOffset(int source) const;
    void SetPositionOffset(int source, const glm::vec3& offset);

    /// Euler degrees.
    glm::vec3 RotationOffset(int source) const;
    void SetRotationOffset(int source, const glm::vec3& offset);

protected:
    void Apply(const std::vector<Share>& sources) override;

private:
    std::vector<glm::vec3> m_positionOffsets;
    std::vector<glm::vec3> m_rotationOffsets;
};

/// Is as large in the world as its source.
class SizeConstraint final : public Constraint {
    HOST_TYPE(SizeConstraint, Constraint)

protected:
    void Apply(const std::vector<Share>& sources) override;
};

/// Turns its forward axis to its source, and keeps its up axis up.
class LookConstraint final : public Constraint {
    HOST_TYPE(LookConstraint, Constraint)

protected:
    void Apply(const std::vector<Share>& sources) override;
};

}  // namespace Host
