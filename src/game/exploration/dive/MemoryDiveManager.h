// The memory dive, as the rest of the game uses it. It is a mode in which the view is sepia and the menus are
// restricted, with one transition that leads into it and out of it for each of two characters. The permanent scene has
// the one manager, a `MemoryDiveManagerImplement`:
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

/// The character whose transition plays. Zez is the player's character, whom the functions call "Rur".
HOST_ENUM(MemoryDiveType, Zez, Dade)

class MemoryDiveManager : public Host::Component {
    HOST_TYPE(MemoryDiveManager, Host::Component)

public:
    using Callback = std::function<void()>;

    /// Returns the first manager that was created, or an empty reference if there is none.
    static const Host::Ref<MemoryDiveManager>& Instance() { return m_instance; }
    static bool HasInstance() { return static_cast<bool>(m_instance); }

    virtual bool IsMemoryDiveMode() const = 0;

    /// Requests a change of state. It is applied in the manager's next frame; of several requests before that, only the
    /// last one counts.
    virtual void RequestState(MemoryDiveState state) = 0;

    /// Whether objects that hold a memory may show it by particles. True by default.
    virtual bool CanEmitIndicateEffect() const = 0;
    virtual void SetCanEmitIndicateEffect(bool canEmit) = 0;

    // ---- The transitions. They pause the game and hold the player still, and leave the state as it is. Each callback
    // may be empty, and is called at the clip's event of its name. Only the manager's end cancels the task ----

    virtual Host::Task<> MemoryDiveRurAsync(bool playSound, Callback finishEvent = {}, Callback preCompleteEvent = {},
                                            Callback fadeOutEvent = {}) = 0;
    virtual Host::Task<> MemoryDiveDadeAsync(bool playSound, Callback finishEvent = {}, Callback preCompleteEvent = {},
                                             Callback fadeOutEvent = {}) = 0;

    /// Stores the direction in which the player is looking. The next transition plays in that direction, unless he has
    /// turned back to the front by then.
    virtual void SetMemoryDiveStartForward() = 0;

    // ---- The dive and the extended dream keep out of each other's way ----

    /// Whether the extended dream is busy. False if there is no `ExtendedDreamSystem`.
    virtual bool IsExtendedDreamIsBusy() const = 0;

    /// Whether the dive device on the player's hand is in use.
    virtual bool IsMemoryDiveBusy() const = 0;
    virtual void SetMemoryDiveBusyState(bool state) = 0;

protected:
    /// Makes this manager the instance, unless there is one already. Overrides must call it.
    void OnCreated() override {
        if (!m_instance) {
            m_instance = this;
        }
    }

private:
    static inline Host::Ref<MemoryDiveManager> m_instance;
};

}  // namespace Fennic::Solvane::MemoryDive
