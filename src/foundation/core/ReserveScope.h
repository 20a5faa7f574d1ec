// Holds a reservation until the end of a scope, however the scope is left:
//
//     const ReserveScope busy(VelinManager::Busy()->CreateToken(BusyPriorityType::MinorRoutine, this));
#pragma once

#include "foundation/core/ReserveContainer.h"
#include "host/base/Guarded.h"

namespace Fennic {

class [[nodiscard]] ReserveScope {
public:
    /// Takes over a token that was just created. Null holds nothing.
    explicit ReserveScope(std::shared_ptr<ReserveContainer::ScopeToken> token) : m_token(std::move(token)) {}
    ReserveScope(const ReserveScope&) = delete;
    ReserveScope& operator=(const ReserveScope&) = delete;

    /// An exception of a listener is logged, because another one may already be on its way.
    ~ReserveScope() {
        Host::Guarded([this] { Release(); });
    }

    /// Releases the reservation before the end of the scope.
    void Release() const {
        if (m_token) {
            m_token->Dispose();
        }
    }

private:
    std::shared_ptr<ReserveContainer::ScopeToken> m_token;
};

}  // namespace Fennic
