// A state machine. Each state has a key, and the current one receives the updates:
//
//     class Patrol : public IState<Mood> { ... void OnEnter(Mood from) override; ... };
//     m_moods.AddState(Mood::Calm, std::make_unique<Patrol>(m_moods));             // the first one is entered at once
//     m_moods.ChangeState(Mood::Alarmed, true);                                    // with the next update
#pragma once

#include "host/base/Errors.h"

#include <memory>
#include <utility>
#include <vector>

namespace Fennic {

template <class T>
class StateManager;

template <class T>
class IState {
public:
    explicit IState(StateManager<T>& manager) : m_manager(manager) {}
    virtual ~IState() = default;

    virtual void Update(float delta) = 0;
    virtual void Initialize() = 0;
    virtual void Shutdown() = 0;
    virtual void OnEnter(T prevState) = 0;
    virtual void OnExit(T nextState) = 0;

protected:
    StateManager<T>& Manager() const { return m_manager; }

private:
    StateManager<T>& m_manager;
};

template <class T>
class StateManager {
public:
    using StatePtr = std::shared_ptr<IState<T>>;

    T CurrentState() const { return m_currentState; }

    /// Sets the current key without calling `OnExit` or `OnEnter`.
    void SetCurrentState(T key) { m_currentState = key; }

    /// Returns the state with the current key. Throws a `MissingKeyException` if there is none.
    StatePtr CurrentGameState() const { return GetState(m_currentState); }
    void SetCurrentGameState(StatePtr state) {
        RemoveState(m_currentState);
        m_states.emplace_back(m_currentState, std::move(state));
    }

    StatePtr GetState(T key) const {
        if (StatePtr state = Find(key)) {
            return state;
        }
        throw Host::MissingKeyException("There is no state under this key.");
    }

    /// Adds a state. Does nothing if the key already has one.
    void AddState(T key, StatePtr state) {
        if (Find(key)) {
            return;
        }
        m_states.emplace_back(key, state);
        if (m_states.size() == 1) {
            m_currentState = key;
            state->OnEnter(key);
        }
    }

    /// Adds a state, and changes to it with the next update.
    void PushState(T key, StatePtr state) {
        AddState(key, std::move(state));
        ChangeState(key, true);
    }

    /// Removes a state without calling any of its functions. Returns false if there is none.
    bool RemoveState(T key) {
        return std::erase_if(m_states, [&](const auto& entry) { return entry.first == key; }) > 0;
    }

    void Update(float delta) {
        if (std::exchange(m_isChangeStateThisFrame, false)) {
            Change(m_nextState);
        }
        if (const StatePtr state = Find(m_currentState)) {
            state->Update(delta);
        }
    }

    /// Changes the current state, at once or with the next update.
    void ChangeState(T newState, bool isNextFrame) {
        ChangeState(newState, isNextFrame, false);
        if (!isNextFrame) {
            m_isChangeStateThisFrame = false;  // it stands in for a change that was still to come
            Change(newState);
        }
    }

    /// Sets the state to which the next update changes if `isChangeState` is true, or if a change was already
    /// requested. `isDestroyCurrent` removes the state that is left.
    void ChangeState(T newState, bool isChangeState, bool isDestroyCurrent) {
        m_nextState = newState;
        m_isDestroyCurrent = isDestroyCurrent;
        m_isChangeStateThisFrame |= isChangeState;
    }

    void InitializeAllStates() {
        for (const auto& [key, state] : m_states) {
            state->Initialize();
        }
    }

    void Clear() {
        for (const auto& [key, state] : m_states) {
            state->Shutdown();
        }
        m_states.clear();
    }

private:
    StatePtr Find(T key) const {
        for (const auto& [each, state] : m_states) {
            if (each == key) {
                return state;
            }
        }
        return nullptr;
    }

    /// Both states are looked up first, so that a missing one leaves everything as it was.
    void Change(T newState) {
        const T previous = m_currentState;
        const StatePtr from = GetState(previous);
        const StatePtr to = GetState(newState);
        from->OnExit(newState);
        m_currentState = newState;
        to->OnEnter(previous);
        if (m_isDestroyCurrent) {
            RemoveState(previous);
        }
    }

    std::vector<std::pair<T, StatePtr>> m_states;  // in the order in which they came
    T m_currentState{};
    T m_nextState{};
    bool m_isChangeStateThisFrame = false;
    bool m_isDestroyCurrent = false;
};

}  // namespace Fennic
