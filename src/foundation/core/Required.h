// Follows a reference that content has to set:
//
//     void Doorbell::OnCreated() {
//         Required(*this, m_button).TriggerEvent().Add([this] { Ring(); }).AddTo(this);
//     }
//
// If it is not set, the log says "Doorbellのm_buttonが指定されていません (m_button of Doorbell is not set)" and names
// the scene object. The component is disabled, so that it does not fail again in every frame.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string>
#include <string_view>

namespace Fennic {

/// Returns "m_buttonが指定されていません (m_button is not set)", for checks that fail in a way of their own. Messages
/// to authors are in Japanese, with the English in brackets.
std::string NotSetText(std::string_view field);

/// Disables `owner` and throws `EmptyReferenceException`. `field` is the address of the empty field.
[[noreturn]] void FailForMissing(Host::Component& owner, const void* field);

template <class T>
T& Required(Host::Component& owner, const Host::Ref<T>& field) {
    if (!field) {
        FailForMissing(owner, &field);
    }
    return *field;
}

}  // namespace Fennic
