// Three small components for the authors of scenes.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/SceneObject.h"

#include <vector>

namespace Fennic::Solvane {

/// Switches off the log of the whole program when it is created, for the rest of the run.
class LogDiable final : public Host::Component {
    HOST_TYPE(LogDiable, Host::Component)

protected:
    void OnCreated() override;
};

/// Destroys its targets when an event calls it:
///
///     "m_onClick": [ { "to": "#destroyer", "call": "Process" } ]
class ObjectDestroyer final : public Host::Component {
    HOST_TYPE(ObjectDestroyer, Host::Component, HOST_FIELD(m_targets), HOST_OPERATION(Process))

public:
    /// Skips the targets that are gone already. A second call does nothing.
    void Process();

private:
    std::vector<Host::Ref<Host::SceneObject>> m_targets;
};

/// Holds two references for an author, and does nothing.
class TempReferences final : public Host::Component {
    HOST_TYPE(TempReferences, Host::Component, HOST_FIELD(AdvTownDay), HOST_FIELD(BG_hearing_office))

public:
    Host::Ref<Host::SceneObject> AdvTownDay;
    Host::Ref<Host::SceneObject> BG_hearing_office;
};

}  // namespace Fennic::Solvane
