// Says that a preload set is wanted, until it is disposed.
#pragma once

#include "host/objects/Identity.h"
#include "host/streams/Stream.h"

#include <memory>
#include <utility>

namespace Fennic::Velin {

class PreloadSet;

class PreloadRegisterToken final : public std::enable_shared_from_this<PreloadRegisterToken> {
    using Set = std::shared_ptr<Velin::PreloadSet>;

public:
    PreloadRegisterToken(Set preloadSet, Host::Identity context)
        : m_preloadSet(std::move(preloadSet)), m_context(std::move(context)) {}

    /// What is added to the set later counts, too.
    const Set& PreloadSet() const { return m_preloadSet; }

    /// Its owner.
    const Host::Identity& Context() const { return m_context; }

    /// The token itself when it is disposed. The stream has no end.
    Host::Observable<std::shared_ptr<PreloadRegisterToken>> OnDisposedAsObservable() const {
        return m_subjectOnDisposed;
    }

    /// Again does nothing.
    void Dispose() {
        if (!std::exchange(m_isDisposed, true)) {
            m_subjectOnDisposed.Publish(shared_from_this());
        }
    }

private:
    bool m_isDisposed = false;
    Set m_preloadSet;
    Host::Identity m_context;
    Host::Subject<std::shared_ptr<PreloadRegisterToken>> m_subjectOnDisposed;
};

}  // namespace Fennic::Velin
