// Achievements as assets, and the component with which a scene's own event unlocks one:
//
//     { "$type": "AchievementEvent", "m_achievementElement": "Achievements/PutBack" }
//     "m_onComplete": [ { "to": "#achievement", "call": "Run" } ]
#pragma once

#include "game/menus/achievements/IAchievementUnlocker.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::Achievement {

class DataAchievementElement final : public Host::Object, public IAchievementElement {
    HOST_TYPE(DataAchievementElement, Host::Object, HOST_FIELD(m_id), HOST_FIELD(m_hidden))

public:
    int Id() const override { return m_id; }
    /// A mark for lists of achievements. The game does not read it.
    bool Hidden() const { return m_hidden; }

private:
    int m_id = 0;
    bool m_hidden = false;
};

/// All achievements of the story, as the debug screen lists them.
class DataAchievementElementList final : public Host::Object {
    HOST_TYPE(DataAchievementElementList, Host::Object, HOST_FIELD(m_elements))

public:
    const std::vector<Host::Ref<DataAchievementElement>>& Elements() const { return m_elements; }
    void SetElements(std::vector<Host::Ref<DataAchievementElement>> elements) { m_elements = std::move(elements); }

private:
    std::vector<Host::Ref<DataAchievementElement>> m_elements;
};

class AchievementEvent final : public Host::Component {
    HOST_TYPE(AchievementEvent, Host::Component, HOST_FIELD(m_achievementElement), HOST_FIELD(m_once),
              HOST_OPERATION(Run))

public:
    /// Starts the unlock, and does not wait for it.
    void Run();

protected:
    void OnCreated() override { RequireElement(); }

private:
    void RequireElement() const;

    Host::Ref<DataAchievementElement> m_achievementElement;
    bool m_once = true;  // only the first `Run` counts
    bool m_hasRun = false;
};

}  // namespace Fennic::Solvane::Achievement
