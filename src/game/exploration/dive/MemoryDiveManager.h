// The memory dive as the rest of the game knows it: a mode in which the view is sepia and the menus hold back, and two
// transitions that lead into and out of it. The permanent scene has the one manager, a `MemoryDiveManagerImplement`:
//
//     if (const auto dive = MemoryDiveManager::Instance()) {
//         co_await dive->MemoryDiveRurAsync(true);
//         dive->RequestState(MemoryDiveState::MemoryDivePlaying);
//     }
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <functional>

namespace Fennic::Solvane::MemoryDive {

/// What the player may do in a dive. Every state from `MemoryDivePlaying` on counts as diving.
HOST_ENUM(MemoryDiveState, Invalid = -1, NoMemoryDive, MemoryDivePlaying, MemoryDiveLockedActionable,
          MemoryDiveActionable, MemoryDiveAfterAction)

/// Whose transition plays. Zez's is the one that the operations call "Rur".
HOST_ENUM(MemoryDiveType, Zez, Dade)

class MemoryDiveManager : public Host::Component {
    HOST_TYPE(MemoryDiveManager, Host::Component)

public:
    using Callback = std::function<void()>;

    /// The first manager that was created, for as long as it lives. Empty when there is none.
    static const Host::Ref<MemoryDiveManager>& Instance() { return m_instance; }
    static bool HasInstance() { return static_cast<bool>(m_instance); }

    virtual bool IsMemoryDiveMode() const = 0;

    /// Takes effect in the manager's next frame hook, so only the last request before that counts.
    virtual void RequestState(MemoryDiveState state) = 0;

    /// Whether things that hold a memory may show it by their particles. True at first.
    virtual bool CanEmitIndicateEffect() const = 0;
    virtual void SetCanEmitIndicateEffect(bool canEmit) = 0;

    // ---- The transitions. They pause the game and hold the player still, and leave the state as it is. Each callback
    // may be empty, and is called at the clip's event of its name. Only the manager's end cancels the task ----

    virtual Host::Task<> MemoryDiveRurAsync(bool playSound, Callback finishEvent = {}, Callback preCompleteEvent = {},
                                            Callback fadeOutEvent = {}) = 0;
    virtual Host::Task<> MemoryDiveDadeAsync(bool playSound, Callback finishEvent = {}, Callback preCompleteEvent = {},
                                             Callback fadeOutEvent = {}) = 0;

    /// Notes where the player faces now. The next transition plays in that direction, unless he turns back to the
    /// front.
    virtual void SetMemoryDiveStartForward() = 0;

    // ---- The dive and the extended dream keep out of each other's way ----

    /// False when there is no dream system.
    virtual bool IsExtendedDreamIsBusy() const = 0;

    /// True while the hand's dive device is in use.
    virtual bool IsMemoryDiveBusy() const = 0;
    virtual void SetMemoryDiveBusyState(bool state) = 0;

protected:
    /// Registers the manager, unless another one lives. An override has to call it.
    void OnCreated() override {
        if (!m_instance) {
            m_instance = this;
        }
    }

private:
    static inline Host::Ref<MemoryDiveManager> m_instance;
};

}  // namespace Fennic::Solvane::MemoryDive
