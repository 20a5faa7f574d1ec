// The one place where the game is paused. A feature sets its reason, and clears it when it is done:
//
//     PauseSystem::Instance()->EnablePause(this, PauseType::MemoryDiveEffect);
//     ...
//     PauseSystem::Instance()->DisablePause(this, PauseType::MemoryDiveEffect);
//
// Each reason stops some categories of work, and a category runs again when the last of its reasons is cleared. For
// each category that changes, lowest bit first, `PauseImplement` does the work and then a `PauseData` is published.
// The project's container makes the system; see PauseInstallers.h.
#pragma once

#include "game/menus/pause/PauseType.h"
#include "host/objects/Component.h"
#include "host/streams/Messages.h"

namespace Fennic::Solvane::Pause {

class PauseImplement;

class PauseSystem final : public Host::Component,
                          public IPauseActivatable,
                          public IPauseValidator,
                          public Host::MessageSubscriber<PauseData> {
    HOST_TYPE(PauseSystem, Host::Component, HOST_INJECT(m_pauseImpl))

public:
    /// Returns the first system that was created, or an empty `Ref` if there is none.
    static const Host::Ref<PauseSystem>& Instance() { return s_instance; }
    static bool HasInstance() { return static_cast<bool>(s_instance); }

    /// Whether this category is stopped. False while there is no pause system.
    static bool IsPaused(PauseCategory category) {
        return s_instance && s_instance->ValidatePauseCategoryEnabled(category);
    }

    /// Returns the categories that one reason stops. `None` if `type` is not exactly one reason.
    static PauseCategory TypeToCategory(PauseType type);

    /// Returns the categories that a set of reasons stops.
    static PauseCategory TypeToCategoryMerged(PauseType type);

    /// Sets or clears the bits of `type`. The categories are stopped or resumed, and their changes published, before
    /// the call returns. A failure is logged and does not stop the other categories. A change that a subscriber makes
    /// is applied after the current item has been delivered to everybody, so that all subscribers receive the changes
    /// in the same order.
    void ChangePauseState(PauseType type, bool isPaused);
    void EnablePause(const Host::Identity& /*fromObject*/, PauseType type) override { ChangePauseState(type, true); }
    void DisablePause(const Host::Identity& /*fromObject*/, PauseType type) override { ChangePauseState(type, false); }

    PauseType CurrentPauseType() const { return m_currentPauseType; }
    PauseCategory CurrentPauseCategory() const { return m_currentPauseCategory; }
    bool ValidatePauseCategoryEnabled(PauseCategory category) const override;

    /// Only stores the reasons. Nothing stops or resumes before the next `ChangePauseState`.
    void SetCurrentPauseType(PauseType type);

    /// The changes from now on; the current state is not repeated. Completes when the system is destroyed.
    Host::Observable<PauseData> AsObservable() const override { return m_subjectOnChangePauseCategoryState; }

protected:
    void OnCreated() override;
    void OnDestroyed() override { m_subjectOnChangePauseCategoryState.Complete(); }

private:
    void ApplyChanges();

    static inline Host::Ref<PauseSystem> s_instance;

    Host::Ref<PauseImplement> m_pauseImpl;

    PauseType m_currentPauseType = PauseType::None;
    PauseCategory m_currentPauseCategory = PauseCategory::None;  // what these reasons want stopped
    unsigned m_appliedCategories = 0;                            // the bits of what has been stopped so far
    bool m_isApplying = false;
    Host::Subject<PauseData> m_subjectOnChangePauseCategoryState;
};

}  // namespace Fennic::Solvane::Pause
