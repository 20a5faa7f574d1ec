// Lets an `InteractableObject` hold a memory. Particles drift from its edges when the player comes near. When his left
// hand takes it and holds the trigger, `MemoryDiveAnimationController` leads into a dive, and the memory's sequence
// plays:
//
//     "m_CanMemoryDive": true,
//     "m_PsychometryModule": {"m_MeshRenderer": "#model", "m_Sequence": {"m_FixedSequence": "#memory"}}
//
// The mouse moves the right hand only, so this needs a headset. A memory that everybody can read is made from the
// template "Reading/Readable".
#pragma once

#include "game/interaction/object/ConditionalSequenceList.h"
#include "host/frame/Subscription.h"
#include "host/interaction/InteractionArgs.h"

#include <glm/vec3.hpp>

namespace Host {
class MeshVisual;
class Particles;
class SceneObject;
class SkinVisual;
class SpriteVisual;
class Transform;
class Visual;
}  // namespace Host

namespace Fennic::InteractableObject {

class IndicationModule;
class InteractableObject;

/// The particles of one memory, in the two looks of `InteractableObjectResourceHolder`. At most one look emits.
class ZaruParticle {
public:
    /// `Second` also makes the object pulse.
    HOST_INNER_ENUM(Types, First, Second, None)

    /// New particles per second.
    static constexpr float MaxRateOverLifetime = 20;
    static constexpr float MinRateOverLifetime = 0;

    /// Copies the templates below `parent`, and lets them emit from the edges of `source`, which may be empty.
    void Create(const Host::Ref<Host::Transform>& parent, const Host::Ref<Host::Visual>& source, bool hasSecond);

    /// Chooses the look, and lets it emit at `rate` while `isNear`.
    void Update(Types type, bool isNear, float rate);

    Types CurrentType() const { return m_currentType; }

private:
    struct Look {
        Host::Ref<Host::Particles> particles;
        glm::vec3 startSize{0};  // as the template has it
    };

    Look CreateParticle(const Host::Ref<Host::SceneObject>& prefab, const Host::Ref<Host::Transform>& parent) const;
    void Show(const Look& look, bool isEmitting, float rate) const;

    Host::Ref<Host::Visual> m_source;
    Look m_First;
    Look m_Second;
    Types m_currentType = Types::None;
};

class ConditionalMemoryDiveSequence final : public ConditionalSequence {
    HOST_TYPE(ConditionalMemoryDiveSequence, ConditionalSequence, HOST_FIELD(m_EffectType))

public:
    ZaruParticle::Types EffectType() const { return m_EffectType; }

private:
    ZaruParticle::Types m_EffectType = ZaruParticle::Types::First;
};

/// A list of sequences whose entries also choose the look of the particles.
class ConditionalMemoryDiveSequenceList final : public ConditionalSequenceListOf<ConditionalMemoryDiveSequence> {
    HOST_TYPE(ConditionalMemoryDiveSequenceList, ConditionalSequenceListOf)

public:
    int Count() const { return static_cast<int>(ConditionalSequenceListInstance().size()); }

    /// The look of the first entry whose condition holds. Without one it is `First`, unless the list has conditions
    /// and no fixed sequence to fall back on.
    ZaruParticle::Types GetEffect() const;
};

class PsychometryModule {
    HOST_TYPE(PsychometryModule, void, HOST_FIELD(m_ActivateTarget), HOST_FIELD(m_IsParticleEmissionControlByDistance),
              HOST_FIELD(m_NearDistance), HOST_FIELD(m_FarDistance), HOST_FIELD(m_ParticleShapeType),
              HOST_FIELD(m_MeshRenderer), HOST_FIELD(m_SkinnedMeshRenderer), HOST_FIELD(m_SpriteRenderer),
              HOST_FIELD(m_Sequence), HOST_FIELD(m_IsParticleOnly))

public:
    /// Bit flags for the parts of the player whose distance counts.
    HOST_INNER_ENUM(ParticleActivateTarget, None = 0, Camera = 1, LeftHand = 2, RightHand = 4)

    /// Which of the three renderers the particles come from.
    HOST_INNER_ENUM(ParticleShapeType, MeshRenderer, SkinnedMesh, SpriteMesh)

    /// Creates the particles. `indicateModule` belongs to the same owner.
    void Initialize(const Host::Ref<InteractableObject>& owner, IndicationModule& indicateModule);
    void Update();

    /// Stops the particles until the next update.
    void OnDisable();

    /// After this call, the end of a dive no longer plays the sequence.
    void OnDestroyModule() { m_awaitingDive.End(); }

    const ConditionalMemoryDiveSequenceList& Sequence() const { return m_Sequence; }
    bool HasSequence() const { return m_Sequence.HasSequsnce(); }

    /// Whether the list has a sequence to play under the current conditions.
    bool HasActiveSequence() const { return static_cast<bool>(m_Sequence.GetCurrent()); }

    /// Metres from the owner to the nearest part of the player that counts; infinite when none does.
    float GetDistance() const;

    // ---- The left hand. A touch or grab counts only while there is a sequence; its end always does ----

    void OnTouchEnter(const Host::HoverEnterArgs& args);
    void OnTouchExit(const Host::HoverExitArgs& args);
    void OnSelectEntering(const Host::SelectEnterArgs& args);
    void OnSelectExiting(const Host::SelectExitArgs& args);

private:
    bool CanDive(const Host::InteractionArgs& args) const;
    void AwaitDive();
    void OnCompleteTransition(bool isCancelled);
    void UpdateParticles(float distance);
    ZaruParticle::Types ChooseLook() const;
    Host::Ref<Host::Visual> EmittingRenderer() const;

    ParticleActivateTarget m_ActivateTarget = ParticleActivateTarget::Camera;
    bool m_IsParticleEmissionControlByDistance = false;  // the particles thin out between the two distances
    float m_NearDistance = 1.5f;                         // metres within which they are emitted at the full rate
    float m_FarDistance = 2.5f;
    ParticleShapeType m_ParticleShapeType = ParticleShapeType::MeshRenderer;
    Host::Ref<Host::MeshVisual> m_MeshRenderer;
    Host::Ref<Host::SkinVisual> m_SkinnedMeshRenderer;
    Host::Ref<Host::SpriteVisual> m_SpriteRenderer;
    ConditionalMemoryDiveSequenceList m_Sequence;
    bool m_IsParticleOnly = false;  // no dive is possible, and the look `First` replaces `None`

    Host::Ref<InteractableObject> m_Owner;
    IndicationModule* m_IndicateModule = nullptr;
    ZaruParticle m_ParticleController;
    Host::Subscription m_awaitingDive;
    bool m_IsEntered = false;
    bool m_IsSelectEntered = false;
};

}  // namespace Fennic::InteractableObject
