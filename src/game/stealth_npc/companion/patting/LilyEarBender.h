// Bends a character's ears under a stroking hand, and lets them spring back:
//
//     {"$type": "LilyEarBender",
//      "m_earL": {"m_bones": [{"m_transform": "#leftEar", "m_bendRelativeRotation": [0, 0, 60]}]}, "m_earR": ...}
//
// It works on the animated pose, after animation. Every body clip has to write the ear bones, or they stay bent.
#pragma once

#include "host/base/Math.h"
#include "host/objects/Component.h"
#include "host/objects/Transform.h"

#include <vector>

namespace Fennic::Solvane::Lily {
namespace NadeNade {

struct EarBone {
    HOST_TYPE(EarBone, void, HOST_FIELD(m_transform), HOST_FIELD(m_bendRelativeRotation))

    Host::Ref<Host::Transform> m_transform;
    glm::quat m_bendRelativeRotation = Host::NoRotation;  // from the rest pose to the bent one
    glm::quat m_bendAbsoluteRotation = Host::NoRotation;  // the bent local rotation, worked out by `Setup`
};

/// One ear.
class BoneBender {
    HOST_TYPE(BoneBender, void, HOST_FIELD(m_bones), HOST_FIELD(m_stability))

public:
    BoneBender() = default;
    BoneBender(std::vector<EarBone> bones, float stability) : m_bones(std::move(bones)), m_stability(stability) {}

    /// Takes the bones' present local rotations as their rest pose.
    void Setup();

    /// How far the ear is bent, from 0 to 1. `Bend` only ever raises that.
    float Weight() const { return m_weight; }
    void Bend(float weight) { m_weight = std::max(m_weight, weight); }

    /// Turns the bones from their animated pose towards the bent one, then lets the weight decay.
    void LateUpdate();

private:
    std::vector<EarBone> m_bones;
    float m_stability = 2;  // the weight that is lost in a second
    float m_weight = 0;
};

class LilyEarBender final : public Host::Component {
    HOST_TYPE(LilyEarBender, Host::Component, HOST_FIELD(m_earL), HOST_FIELD(m_earR), HOST_OPERATION(BendL),
              HOST_OPERATION(BendR), HOST_OPERATION(BendByStroke), HOST_ORDER(1))

public:
    /// Bend an ear to at least this weight, from 0 to 1.
    void BendL(float weight) { m_earL.Bend(weight); }
    void BendR(float weight) { m_earR.Bend(weight); }

    /// Bends the ear on the side of a stroke: the left one fully at -1, the right one fully at 1.
    void BendByStroke(float strokingLR);

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    BoneBender m_earL;
    BoneBender m_earR;
};

}  // namespace NadeNade

/// Bends two ears like `LilyEarBender`, but is a record that another component can own. The owner calls `Setup` once,
/// and `LateUpdate` in every frame after animation.
class LilyEarFlatter {
    HOST_TYPE(LilyEarFlatter, void, HOST_FIELD(earL), HOST_FIELD(earR), HOST_FIELD(stability))

public:
    struct EarBone {
        HOST_TYPE(EarBone, void, HOST_FIELD(m_transform), HOST_FIELD(m_flatRelativeRotation))

        Host::Ref<Host::Transform> m_transform;
        glm::quat m_flatRelativeRotation = Host::NoRotation;  // from the rest pose to the flat one
        glm::quat m_defaultRotation = Host::NoRotation;       // the rest pose, noted by `Setup`
    };

    void Setup();
    void LateUpdate();

    /// Flatten an ear to at least this weight, from 0 to 1.
    void SetWeightL(float weight) { m_benderL.Bend(weight); }
    void SetWeightR(float weight) { m_benderR.Bend(weight); }
    float WeightL() const { return m_benderL.Weight(); }
    float WeightR() const { return m_benderR.Weight(); }

    std::vector<EarBone> earL;
    std::vector<EarBone> earR;
    float stability = 2;  // the weight that is lost in a second

private:
    NadeNade::BoneBender MakeBender(std::vector<EarBone>& ear) const;

    NadeNade::BoneBender m_benderL;
    NadeNade::BoneBender m_benderR;
};

}  // namespace Fennic::Solvane::Lily
