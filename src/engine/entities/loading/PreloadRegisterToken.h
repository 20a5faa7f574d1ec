// The registration of a preload set with the `PreloadController`. Every preload includes the set until the token is
// disposed of.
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

    /// The registered set. Keys that are added to it later are included too.
    const Set& PreloadSet() const { return m_preloadSet; }

    /// The owner of the registration.
    const Host::Identity& Context() const { return m_context; }

    /// Publishes the token when it is disposed of. Never completes.
    Host::Observable<std::shared_ptr<PreloadRegisterToken>> OnDisposedAsObservable() const {
        return m_subjectOnDisposed;
    }

    /// Ends the registration. Later calls do nothing.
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
