/*
 * Wakes a character's follow-up controller at each reset and maps pivot indices to transforms,
 * with the character's own transform as the fallback.
 */
#include "engine/entities/EntityCharacter.h"

namespace Fennic::Velin {

void EntityCharacter::OnEntityAwake() {
    BaseEntityAnimatable::OnEntityAwake();
    if (m_followUpCharacter) {
        // The subscription ends with either object, so the callback cannot reach a destroyed
        // controller.
        OnResetAsObservable()
            .TakeUntilDestroyed(m_followUpCharacter.Get())
            .Subscribe([this] { m_followUpCharacter->OnWakeEntityChara(); })
            .AddTo(this);
    }
}

Host::Ref<Host::Transform> EntityCharacter::InternalGetPivotTransform(int index) const {
    switch (static_cast<PivotType>(index)) {
        case PivotType::Head:
            return OrOwnTransform(m_pivotHead);
        case PivotType::DummyLeftHand:
            return OrOwnTransform(m_pivotDummyHandLeft);
        case PivotType::DummyRightHand:
            return OrOwnTransform(m_pivotDummyHandRight);
        case PivotType::DummySpecial:
            return OrOwnTransform(m_pivotDummySpecial);
        case PivotType::DummySpecial2:
            return OrOwnTransform(m_pivotDummySpecial2);
        // Covers `Root` (-1) and indices past `DummySpecial2`.
        default:
            return Place();
    }
}

}  // namespace Fennic::Velin
