// A character of the story, made from the template that its row in the character table names. Things are attached to
// its pivots:
//
//     const auto hand = character->GetPivotTransform(static_cast<int>(EntityCharacter::PivotType::DummyRightHand));
#pragma once

#include "engine/characters/FollowUpCharacter.h"
#include "engine/entities/BaseEntityAnimatable.h"

namespace Fennic::Velin {

class EntityCharacter : public BaseEntityAnimatable {
    HOST_TYPE(EntityCharacter, BaseEntityAnimatable, HOST_FIELD(m_pivotHead), HOST_FIELD(m_pivotDummyHandLeft),
              HOST_FIELD(m_pivotDummyHandRight), HOST_FIELD(m_pivotDummySpecial), HOST_FIELD(m_pivotDummySpecial2),
              HOST_FIELD(m_followUpCharacter))

public:
    /// The pivot indices of a character.
    HOST_INNER_ENUM(PivotType, Root = -1, Head, DummyLeftHand, DummyRightHand, DummySpecial, DummySpecial2)

    /// Lets the character walk after someone. Empty if the character cannot do that.
    const Host::Ref<FollowUpCharacter>& FollowUpController() const { return m_followUpCharacter; }

protected:
    void OnEntityAwake() override;

    /// Returns the transform of a `PivotType`, or the character's own transform if that pivot is unset or unknown.
    Host::Ref<Host::Transform> InternalGetPivotTransform(int index) const override;

private:
    Host::Ref<Host::Transform> m_pivotHead;
    Host::Ref<Host::Transform> m_pivotDummyHandLeft;
    Host::Ref<Host::Transform> m_pivotDummyHandRight;
    Host::Ref<Host::Transform> m_pivotDummySpecial;
    Host::Ref<Host::Transform> m_pivotDummySpecial2;
    Host::Ref<FollowUpCharacter> m_followUpCharacter;
};

}  // namespace Fennic::Velin
