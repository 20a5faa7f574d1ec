/*
 * Ties an addon to the entity on its own scene object at creation, and passes the entity's reset
 * and disposal on to the subclass.
 */
#include "engine/entities/addons/BaseEntityAddon.h"

#include "engine/core/hub/VelinManager.h"
#include "host/base/Errors.h"
#include "host/base/TypeText.h"

#include <fmt/format.h>

namespace Fennic::Velin {

void BaseEntityAddon::OnCreated() {
    m_entity = Self()->Get<BaseEntity>();
    if (m_entity) {
        CheckType();
        m_entity->OnResetAsObservable().Subscribe([this] { OnEntityReset(); }).AddTo(this);
        m_entity->OnDisposeAsObservable()
            .SkipCurrent()
            .Where(&VelinManager::HasInstance)
            .Subscribe([this] { OnEntityDestroyed(); })
            .AddTo(this);
    }
    OnAwake();
}

void BaseEntityAddon::ThrowTypeMismatch(const std::type_info& expected) const {
    // `typeid` needs a reference to the object itself to give the entity's actual class for the
    // message, not that of the `Ref`.
    const BaseEntity& entity = *m_entity;
    throw Host::InvalidCastException(fmt::format("EntityType is mismatched (expected: {}, got: {})",
                                                 Host::ShortTypeText(expected), Host::ShortTypeText(typeid(entity))));
}

}  // namespace Fennic::Velin
