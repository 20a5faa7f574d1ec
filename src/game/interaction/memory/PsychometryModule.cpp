/*
 * Shows particles on a thing that holds a memory, and lets the left hand dive into it. `Update`
 * measures how near the player is, chooses one of two looks from the sequence list, and passes
 * both to the particle controller, whose current look also drives the indication. The hand's
 * events are filtered and handed to `MemoryDiveAnimationController`; when the handle it returns
 * completes, the current sequence plays. Two flags pair each accepted touch or grab with its end.
 */
#include "game/interaction/memory/PsychometryModule.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "foundation/core/EnumExtension.h"
#include "foundation/math/Ramp.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/interaction/memory/MemoryDiveAnimationController.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/interaction/object/ObjectCompanions.h"
#include "game/interaction/object/SizeInWorld.h"
#include "host/objects/Clone.h"
#include "host/picture/Camera.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::InteractableObject {
namespace {

using Platform::VRPlatformManager;

// Loses against each real distance in a minimum, and lies beyond a finite reach, so it also serves
// to switch the particles off.
constexpr float OutOfSight = std::numeric_limits<float>::infinity();

bool IsLeftHand(const Host::InteractionArgs& args) {
    return Solvane::Interaction::PlayerHands::SideOf(args.interactor) == Platform::VRDefine::HandType::Left;
}

}  // namespace

// ---- The particles ----

void ZaruParticle::Create(const Host::Ref<Host::Transform>& parent, const Host::Ref<Host::Visual>& source,
                          bool hasSecond) {
    // Has to be set before the copies are made, because `CreateParticle` lets them emit from it.
    m_source = source;
    if (const auto& holder = InteractableObjectResourceHolder::Instance()) {
        m_First = CreateParticle(holder->ZaruParticlePrefab, parent);
        // An empty look is valid: `Show` skips it.
        m_Second = hasSecond ? CreateParticle(holder->ZaruParticleSecondPrefab, parent) : Look();
    }
}

ZaruParticle::Look ZaruParticle::CreateParticle(const Host::Ref<Host::SceneObject>& prefab,
                                                const Host::Ref<Host::Transform>& parent) const {
    if (!prefab) {
        return {};
    }
    const auto copy = Host::Clone(prefab, parent);
    copy->SetActive(true);
    const auto particles = copy->GetBelow<Host::Particles>(Host::Inactive::Include);
    particles->Stop();
    particles->EmitFrom(m_source, true);
    // The start size is remembered as the prefab has it, before `Show` overwrites it.
    return {particles, particles->StartSize()};
}

void ZaruParticle::Update(Types type, bool isNear, float rate) {
    m_currentType = type;
    // Both looks are updated on each call, so that a change of type stops the one as it starts the
    // other.
    Show(m_First, isNear && type == Types::First, rate);
    Show(m_Second, isNear && type == Types::Second, rate);
}

void ZaruParticle::Show(const Look& look, bool isEmitting, float rate) const {
    if (!look.particles) {
        return;
    }
    Host::Particles& particles = *look.particles;
    if (particles.IsPlaying() != isEmitting) {
        isEmitting ? particles.Play() : particles.Stop();
    }
    particles.SetRate(rate);
    if (isEmitting && m_source) {
        // Worked out from the remembered size and not from the current one, or the correction
        // would pile up from frame to frame.
        particles.SetStartSize(UndoScale(look.startSize, *particles.Place()));
    }
}

ZaruParticle::Types ConditionalMemoryDiveSequenceList::GetEffect() const {
    // A current entry decides first. Without one, a fixed sequence gives the first look, and a
    // list with neither shows nothing.
    if (const ConditionalMemoryDiveSequence* const entry = CurrentEntry()) {
        return entry->EffectType();
    }
    return IsFixed() || FixedSequence() ? ZaruParticle::Types::First : ZaruParticle::Types::None;
}

// ---- The module ----

void PsychometryModule::Initialize(const Host::Ref<InteractableObject>& owner, IndicationModule& indicateModule) {
    m_Owner = owner;
    // Kept as a bare pointer, so the indication module has to outlive its use here. While it is
    // null, `Update` does nothing.
    m_IndicateModule = &indicateModule;
    m_ParticleController.Create(owner->Place(), EmittingRenderer(), !m_Sequence.IsFixed());
}

Host::Ref<Host::Visual> PsychometryModule::EmittingRenderer() const {
    switch (m_ParticleShapeType) {
        case ParticleShapeType::SkinnedMesh:
            return m_SkinnedMeshRenderer;
        case ParticleShapeType::SpriteMesh:
            return m_SpriteRenderer;
        default:
            return m_MeshRenderer;
    }
}

void PsychometryModule::Update() {
    if (m_IndicateModule && VRPlatformManager::HasInstance()) {
        UpdateParticles(GetDistance());
        // Has to follow `UpdateParticles`, which sets the type. The type does not depend on the
        // distance, so the indication stays on when the player is too far away for particles.
        m_IndicateModule->SetIndicateByMemoryDive(m_ParticleController.CurrentType() == ZaruParticle::Types::Second);
    }
}

void PsychometryModule::OnDisable() {
    UpdateParticles(OutOfSight);
}

float PsychometryModule::GetDistance() const {
    const VRPlatformManager& hub = *VRPlatformManager::Instance();
    const auto distanceTo = [this](ParticleActivateTarget bit, const auto& part) {
        const bool counts = EnumExtension::HasFlagBit(m_ActivateTarget, bit);
        // A part is dereferenced only if its flag is set; the others count as infinitely far away.
        return counts ? glm::distance(part->Place()->Position(), m_Owner->Place()->Position()) : OutOfSight;
    };
    return std::min({distanceTo(ParticleActivateTarget::Camera, hub.EyeCamera()),
                     distanceTo(ParticleActivateTarget::LeftHand, hub.LeftHandObject()),
                     distanceTo(ParticleActivateTarget::RightHand, hub.RightHandObject())});
}

void PsychometryModule::UpdateParticles(float distance) {
    const float reach = m_IsParticleEmissionControlByDistance ? m_FarDistance : m_NearDistance;
    // Nearer means denser. With a near distance of 1 and a far one of 3, a distance of 2 gives the
    // rate midway between the maximum and the minimum, and at 3 the emission stops.
    const float rate = Host::Lerp(ZaruParticle::MaxRateOverLifetime, ZaruParticle::MinRateOverLifetime,
                                  Ramp(m_NearDistance, reach, distance));
    m_ParticleController.Update(ChooseLook(), distance < reach, rate);
}

ZaruParticle::Types PsychometryModule::ChooseLook() const {
    using enum ZaruParticle::Types;
    // The manager can veto all particles, also those of a thing that has nothing else. Without a
    // manager there is no veto.
    if (const auto& dive = Solvane::MemoryDive::MemoryDiveManager::Instance(); dive && !dive->CanEmitIndicateEffect()) {
        return None;
    }
    const ZaruParticle::Types effect = m_Sequence.GetEffect();
    return effect == None && m_IsParticleOnly ? First : effect;
}

// ---- The left hand ----

bool PsychometryModule::CanDive(const Host::InteractionArgs& args) const {
    return IsLeftHand(args) && !m_IsParticleOnly && HasActiveSequence();
}

void PsychometryModule::OnTouchEnter(const Host::HoverEnterArgs& args) {
    // The flag is set only after `CanDive` has agreed, so a refused touch leaves no trace, and a
    // repeated one is not reported twice.
    if (!CanDive(args) || std::exchange(m_IsEntered, true)) {
        return;
    }
    MemoryDiveAnimationController::TouchEnter();
    if (m_IsSelectEntered) {
        AwaitDive();  // a pause ends the touch of a hand that stays closed
    }
}

void PsychometryModule::OnTouchExit(const Host::HoverExitArgs& args) {
    // Asks for the flag and not for `CanDive`: the sequence may have become inactive since the
    // touch began, and the controller still has to hear of its end.
    if (m_IsEntered && IsLeftHand(args)) {
        m_IsEntered = false;
        MemoryDiveAnimationController::TouchExit();
    }
}

void PsychometryModule::OnSelectEntering(const Host::SelectEnterArgs& args) {
    if (CanDive(args) && !std::exchange(m_IsSelectEntered, true)) {
        AwaitDive();
    }
}

void PsychometryModule::AwaitDive() {
    // Null if the controller is absent, busy with a dive or already has a grab. Nothing is awaited
    // then, but `m_IsSelectEntered` stays set, so that a later touch with the closed hand tries
    // again.
    if (const auto handle = MemoryDiveAnimationController::Grab()) {
        m_awaitingDive =
            handle->OnCompleted().Subscribe([this](bool isCancelled) { OnCompleteTransition(isCancelled); });
    }
}

void PsychometryModule::OnSelectExiting(const Host::SelectExitArgs& args) {
    if (m_IsSelectEntered && IsLeftHand(args)) {
        m_IsSelectEntered = false;
        // If the handle is still open, this cancels it, which leads to `OnCompleteTransition` with
        // true and plays nothing.
        MemoryDiveAnimationController::Release();
    }
}

void PsychometryModule::OnCompleteTransition(bool isCancelled) {
    // The sequence is looked up now and not at the grab, so the one that is current in the middle
    // of the transition plays.
    if (const auto sequence = m_Sequence.GetCurrent(); sequence && !isCancelled) {
        sequence->Play();
    }
}

}  // namespace Fennic::InteractableObject
