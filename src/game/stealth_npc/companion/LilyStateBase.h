// The companion's state machine. A state overrides what it needs, and asks the hub for a change:
//
//     void NapState::Update() {
//         if (m_lily.IsPatted()) { m_lily.ChangeFollowState(); }
//     }
//
// Unlike with the foundation's state manager, a change happens inside the call, also from within `In`, and a change to
// the current state leaves it and enters it again.
#pragma once

#include "host/base/Errors.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

#include <map>
#include <memory>

namespace Fennic::Velin {
class ITeleportTarget;
}

namespace Fennic::Solvane::Lily {

class FollowerLily;

/// The base of the parameters that a state receives when it is entered.
struct StateInParameterBase {
    virtual ~StateInParameterBase() = default;
};

class StateBase {
public:
    virtual ~StateBase() = default;

    /// `parameter` is null for a state that needs none, and lives only as long as the call.
    virtual void In(const StateInParameterBase* /*parameter*/) {}
    virtual void Update() {}
    virtual void Out() {}
};

template <class T_ID, class T_State>
class StateManager {
public:
    T_ID NowID() const { return m_nowID; }

    /// Throws `DuplicateKeyException` when the id is taken.
    void AddState(T_ID id, std::unique_ptr<T_State> state) {
        if (!m_states.try_emplace(id, std::move(state)).second) {
            throw Host::DuplicateKeyException("There is a state with this id already.");
        }
    }

    /// Throws `MissingKeyException`, and changes nothing, for an id that was never added.
    void ChangeState(T_ID next, const StateInParameterBase* parameterBase = nullptr) {
        const auto found = m_states.find(next);
        if (found == m_states.end()) {
            throw Host::MissingKeyException("There is no state with this id.");
        }
        if (m_nowState) {
            m_nowState->Out();
        }
        m_nowID = next;
        m_nowState = found->second.get();
        m_nowState->In(parameterBase);
    }

    void Update() { NowState().Update(); }

protected:
    /// Throws `InvalidOperationException` before the first change.
    T_State& NowState() const {
        if (!m_nowState) {
            throw Host::InvalidOperationException("No state has been entered yet.");
        }
        return *m_nowState;
    }

private:
    std::map<T_ID, std::unique_ptr<T_State>> m_states;
    T_State* m_nowState = nullptr;
    T_ID m_nowID{};
};

HOST_ENUM(LilyStateID, None, Follow, WaitPatted, BeingPatted, Guidance)

/// The hub owns its states, so it outlives them.
class LilyStateBase : public StateBase {
public:
    explicit LilyStateBase(FollowerLily& lily) : m_lily(lily) {}

    virtual void OnPlayerTeleportCompleted(const Host::Ref<Velin::ITeleportTarget>& /*teleportTarget*/) {}

    /// Called in the first frame in which no sequence plays any more.
    virtual void OnFinishSequence() {}

protected:
    FollowerLily& m_lily;
};

class NoneState final : public LilyStateBase {
public:
    using LilyStateBase::LilyStateBase;
};

class LilyStateManager final : public StateManager<LilyStateID, LilyStateBase> {
public:
    void OnPlayerTeleportCompleted(const Host::Ref<Velin::ITeleportTarget>& teleportTarget) {
        NowState().OnPlayerTeleportCompleted(teleportTarget);
    }
    void OnFinishSequence() { NowState().OnFinishSequence(); }
};

}  // namespace Fennic::Solvane::Lily
