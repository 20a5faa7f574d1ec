// Keeps the holders of something that several owners may hold at once. The first holder switches it on, and the last
// one to leave switches it off:
//
//     m_spoilers.OnFirstReservedAsObservable().Subscribe([this] { Begin(); }).AddTo(this);
//     m_spoilers.OnLastRemovedAsObservable().Subscribe([this] { End(); }).AddTo(this);
//
// An owner is added and removed directly, or takes a token that counts as a holder of its own:
//
//     m_spoilers.AddReserve(this);                                    // until RemoveReserve(this)
//     const auto token = m_spoilers.CreateReserveToken(this);         // until token->Dispose()
//     const ReserveScope held(m_spoilers.CreateReserveToken(this));   // until the end of the scope
#pragma once

#include "foundation/core/SlotTable.h"
#include "host/objects/Identity.h"
#include "host/streams/Stream.h"

#include <memory>
#include <string>

namespace Fennic {

class ReserveContainer {
public:
    /// A reservation that lasts until the token is disposed. The container keeps a pointer to it, too, so dropping your
    /// own does not release the reservation.
    class ScopeToken : public std::enable_shared_from_this<ScopeToken> {
    public:
        explicit ScopeToken(Host::Identity context) : m_context(std::move(context)) {}
        ScopeToken(const ScopeToken&) = delete;
        ScopeToken& operator=(const ScopeToken&) = delete;

        bool IsDisposed() const { return m_isDisposed; }

        /// The owner of the token, for debug texts. Empty once the token is disposed.
        const Host::Identity& Context() const { return m_context; }

        /// Emits the token when it is disposed, and then completes.
        Host::Observable<std::shared_ptr<ScopeToken>> OnDisposeAsObservable() const { return m_subjectOnDispose; }

        /// Releases the reservation. Further calls do nothing.
        void Dispose();

        /// Disposes of the token when `owner` is destroyed, unless that has already happened.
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

    /// Adds `o` as a holder. If it is a host object, it is removed when it is destroyed. Returns false if `o` is empty,
    /// destroyed or already a holder, or if the container is disposed.
    bool AddReserve(const Host::Identity& o);

    /// Removes a holder. Returns false if `o` is none. A destroyed owner can still be removed.
    bool RemoveReserve(const Host::Identity& o);

    /// Creates a token that is a holder. Two tokens with the same context are two holders. If the container is
    /// disposed, the token holds nothing.
    std::shared_ptr<ScopeToken> CreateReserveToken(const Host::Identity& context = {});

    /// The holders as text: "{Lamp (Light), ReserveToken(Door (Door))}"
    std::string DumpReserve() const;

    /// Releases all holders, and completes both streams.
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
