/*
 * Keeps owners and tokens in one table and publishes when its count goes from zero to one and back
 * to zero. A token is a holder under its own identity: disposing it publishes the token, and the
 * subscription made at its creation then removes it from the table. Owners are removed the same
 * way when their lifetime ends.
 */
#include "foundation/core/ReserveContainer.h"

#include <fmt/format.h>

#include <vector>

namespace Fennic {

void ReserveContainer::ScopeToken::Dispose() {
    if (std::exchange(m_isDisposed, true)) {
        return;
    }
    const auto self = shared_from_this();  // the container lets go of it
    m_owned.End();
    m_subjectOnDispose.Publish(self);
    m_subjectOnDispose.Complete();
    // Cleared last, so that listeners of the disposal can still read the context.
    m_context = {};
}

void ReserveContainer::ScopeToken::AddTo(const Host::Object* owner) {
    if (!m_isDisposed) {
        // The callback holds the token weakly, so a long-lived owner does not keep it alive.
        m_owned = owner->Lifetime().Register([token = weak_from_this()] {
            if (const auto living = token.lock()) {
                living->Dispose();
            }
        });
    }
}

std::string ReserveContainer::ScopeToken::ToString() const {
    return fmt::format("ReserveToken({})", m_context.IsEmpty() ? "null_context" : m_context.ToText());
}

bool ReserveContainer::AddReserve(const Host::Identity& o) {
    const Host::CancellationToken life = o.Lifetime();
    return !life.IsCancelled() && Add(o, {nullptr, life.Register([this, o] { RemoveReserve(o); })});
}

bool ReserveContainer::Add(const Host::Identity& holder, Reservation reservation) {
    if (holder.IsEmpty() || m_isDisposed || !m_holders.Add(holder, std::move(reservation))) {
        return false;
    }
    // A refused duplicate has returned by now. Otherwise, adding the sole holder twice would
    // publish again.
    if (m_holders.Count() == 1) {
        m_subjectOnFirstReserved.Publish();
    }
    return true;
}

bool ReserveContainer::RemoveReserve(const Host::Identity& o) {
    const auto removed = m_holders.Remove(o);
    if (!removed) {
        return false;
    }
    if (m_holders.Count() == 0) {
        m_subjectOnLastRemoved.Publish();
    }
    return true;
}

std::shared_ptr<ReserveContainer::ScopeToken> ReserveContainer::CreateReserveToken(const Host::Identity& context) {
    const auto token = std::make_shared<ScopeToken>(context);
    auto ending = token->OnDisposeAsObservable().Subscribe([this](const auto& disposed) { RemoveReserve(disposed); });
    Add(token, {token, std::move(ending)});
    return token;
}

std::string ReserveContainer::DumpReserve() const {
    std::vector<std::string> texts;
    for (const auto& [holder, held] : m_holders.Entries()) {
        // A token prints itself with its context, an owner prints its identity.
        texts.push_back(held.token ? held.token->ToString() : holder.ToText());
    }
    return fmt::format("{{{}}}", fmt::join(texts, ", "));
}

void ReserveContainer::Dispose() {
    if (std::exchange(m_isDisposed, true)) {
        return;
    }
    // The flag is already set and the table is cleared before publishing, so a listener sees an
    // empty container and cannot reserve again. Three holders still cause one event, not three.
    if (!IsEmpty()) {
        m_holders.Clear();
        m_subjectOnLastRemoved.Publish();
    }
    m_subjectOnFirstReserved.Complete();
    m_subjectOnLastRemoved.Complete();
}

}  // namespace Fennic
