/*
 * Bends ear bones by blending their animated rotation towards a bent one worked out at setup.
 * Strokes raise a weight for each ear, and the late update applies it and then lets it decay.
 * `LilyEarFlatter` converts its own bone records and runs on the same benders.
 */
#include "game/stealth_npc/companion/patting/LilyEarBender.h"

#include "host/frame/Clock.h"

namespace Fennic::Solvane::Lily {
namespace NadeNade {

void BoneBender::Setup() {
    for (EarBone& bone : m_bones) {
        // Multiplied on the right, the bend turns about the bone's own axes at rest.
        bone.m_bendAbsoluteRotation = bone.m_transform->LocalRotation() * bone.m_bendRelativeRotation;
    }
}

void BoneBender::LateUpdate() {
    if (m_weight <= 0) {
        return;
    }
    for (const EarBone& bone : m_bones) {
        Host::Transform& place = *bone.m_transform;
        place.SetLocalRotation(Host::Slerp(place.LocalRotation(), bone.m_bendAbsoluteRotation, m_weight));
    }
    // Decays after the bones are turned, so a new bend shows in full first. At a stability of 2, a
    // weight of 1 is gone in half a second.
    m_weight = Host::Clamp(m_weight - m_stability * Host::Clock::FrameTime(), 0, 1);
}

void LilyEarBender::BendByStroke(float strokingLR) {
    // A stroke of -0.4 bends the left ear to 0.4 and passes 0 to the right one, which leaves its
    // weight alone.
    BendL(Host::Clamp(-strokingLR, 0, 1));
    BendR(Host::Clamp(strokingLR, 0, 1));
}

void LilyEarBender::OnCreated() {
    m_earL.Setup();
    m_earR.Setup();
}

void LilyEarBender::OnLateFrame() {
    m_earL.LateUpdate();
    m_earR.LateUpdate();
}

}  // namespace NadeNade

void LilyEarFlatter::Setup() {
    m_benderL = MakeBender(earL);
    m_benderR = MakeBender(earR);
}

void LilyEarFlatter::LateUpdate() {
    m_benderL.LateUpdate();
    m_benderR.LateUpdate();
}

NadeNade::BoneBender LilyEarFlatter::MakeBender(std::vector<EarBone>& ear) const {
    std::vector<NadeNade::EarBone> bones;
    for (EarBone& bone : ear) {
        bone.m_defaultRotation = bone.m_transform->LocalRotation();
        bones.push_back({bone.m_transform, bone.m_flatRelativeRotation});
    }
    // The stability is copied here, so a later change has no effect until `Setup` runs again.
    NadeNade::BoneBender bender(std::move(bones), stability);
    bender.Setup();
    return bender;
}

}  // namespace Fennic::Solvane::Lily
