// Gives an entity named actions, which commands and components emit and wait for:
//
//     {"$type": "EntityAddonActions", "_actionNames": ["Open", "Close"]}
//
//     actions->PlayCustomAction("Close");                     // action 1
//     co_await actions->WaitUntilActionAsync(1, token);
//
// Deprecated: new content uses the custom events of `EntityAddonEventTrigger`.
#pragma once

#include "engine/entities/ParamEntityAction.h"
#include "engine/entities/addons/BaseEntityAddon.h"

#include <string>
#include <vector>

namespace Fennic::Velin {

class EntityAddonActions final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonActions, BaseEntityAddon, HOST_FIELD(_actionNames), HOST_OPERATION_AS(PlayCustomAction, int),
              HOST_OPERATION_AS(PlayCustomAction, const std::string&))

public:
    /// Emits the action with this index. Its name is empty when the list has no such entry.
    void PlayCustomAction(int index);

    /// Emits the action with this name. Its index is -1 when the list has no such name.
    void PlayCustomAction(const std::string& name);

    /// Publish each action, or only those with this index or name. Complete when the entity is disposed of.
    Host::Observable<ParamEntityAction> CustomActionAsObservable() const { return _subjectCustomAction; }
    Host::Observable<ParamEntityAction> CustomActionAsObservable(int index) const;
    Host::Observable<ParamEntityAction> CustomActionAsObservable(std::string name) const;

    /// Waits for the next action with this index or name, and returns it. Fails with `NoElementsException` when the
    /// entity is disposed of first.
    Host::Task<ParamEntityAction> WaitUntilActionAsync(int index, Host::CancellationToken token = {}) const;
    Host::Task<ParamEntityAction> WaitUntilActionAsync(std::string name, Host::CancellationToken token = {}) const;

protected:
    void OnAwake() override {}
    void OnEntityReset() override {}
    void OnEntityDestroyed() override { _subjectCustomAction.Complete(); }

private:
    std::vector<std::string> _actionNames;  // by action index
    Host::Subject<ParamEntityAction> _subjectCustomAction;
};

}  // namespace Fennic::Velin
