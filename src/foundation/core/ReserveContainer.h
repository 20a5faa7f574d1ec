// Who holds something that several may hold at once. The first who comes and the last who goes switch it on and off:
//
//     m_spoilers.OnFirstReservedAsObservable().Subscribe([this] { Begin(); }).AddTo(this);
//     m_spoilers.OnLastRemovedAsObservable().Subscribe([this] { End(); }).AddTo(this);
//
// Owners are added and removed by name, or take a token that counts as a holder of its own:
//
//     m_spoilers.AddReserve(this);                    // until RemoveReserve(this)
//     const auto token = m_spoilers.CreateReserveToken(this);
//     Host::Finally release([&] { token->Dispose(); });
#pragma once

#include "foundation/core/SlotTable.h"
#include "host/objects/Identity.h"
#include "host/streams/Stream.h"

#include <memory>
#include <string>

namespace Fennic {

class ReserveContainer {
public:
    /// A reservation until it is disposed. The container holds it, too: dropping one's own pointer releases nothing.
    class ScopeToken : public std::enable_shared_from_this<ScopeToken> {
    public:
        explicit ScopeToken(Host::Identity context) : m_context(std::move(context)) {}
        ScopeToken(const ScopeToken&) = delete;
        ScopeToken& operator=(const ScopeToken&) = delete;

        bool IsDisposed() const { return m_isDisposed; }

        /// Who took it, for dumps. Empty once it is disposed.
        const Host::Identity& Context() const { return m_context; }

        /// The token itself when it is disposed, then the end.
        Host::Observable<std::shared_ptr<ScopeToken>> OnDisposeAsObservable() const { return m_subjectOnDispose; }

        /// Releases the reservation. Again does nothing.
        void Dispose();

        /// Disposes of it at the end of `owner`, if nobody does so before.
        void AddTo(const Host::Object* owner);

        std::string ToString() const;

    private:
        bool m_isDisposed = false;
        Host::Identity m_context;
        Host::Subject<std::shared_ptr<ScopeToken>> m_subjectOnDispose;
        Host::Subscription m_owned;
    };

    ReserveContainer() = default;
    ReserveContainer(const ReserveContainer&) = delete;
    ReserveContainer& operator=(const ReserveContainer&) = delete;

    bool IsDisposed() const { return m_isDisposed; }
    bool IsEmpty() const { return Count() == 0; }
    int Count() const { return m_holders.Count(); }

    Host::Observable<Host::Unit> OnFirstReservedAsObservable() const { return m_subjectOnFirstReserved; }
    Host::Observable<Host::Unit> OnLastRemovedAsObservable() const { return m_subjectOnLastRemoved; }

    /// Ends with `o`, if that is a host object. False when nobody is named or `o` has ended, when it is a holder
    /// already, and after disposal.
    bool AddReserve(const Host::Identity& o);

    /// False when `o` is no holder. An owner that is gone can still be removed.
    bool RemoveReserve(const Host::Identity& o);

    /// Two tokens with one context are two holders. After disposal the token holds nothing.
    std::shared_ptr<ScopeToken> CreateReserveToken(const Host::Identity& context = {});

    /// The holders as text: "{Lamp (Light), ReserveToken(Door (Door))}"
    std::string DumpReserve() const;

    /// Lets go of all holders, and ends both streams.
    void Dispose();

private:
    struct Reservation {
        std::shared_ptr<ScopeToken> token;  // empty for an owner that holds without one
        Host::Subscription ending;          // to the disposal of the token, or the end of the owner
    };

    bool Add(const Host::Identity& holder, Reservation reservation);

    bool m_isDisposed = false;
    SlotTable<Host::Identity, Reservation> m_holders;
    Host::Subject<Host::Unit> m_subjectOnFirstReserved;
    Host::Subject<Host::Unit> m_subjectOnLastRemoved;
};

}  // namespace Fennic
