// The base of commands that act on one loaded scene: the current one, or one that they name.
//
//     {"$type": "CommandBackgroundDestroy", "m_serializeVersion": 1, "TargetNameBackground": "Harbour"}
//
// The command acts on the scene's descriptor or, when it has none, on its `ObjBackground`. A scene that is not loaded,
// or has neither, is ignored without a message. One that is to be loaded but does not exist is an error in the log, and
// changes nothing. All background commands have version 1.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/scenes/SceneLoadOption.h"

#include <memory>
#include <string>

namespace Fennic::Velin {

class BaseSceneDescriptor;
class ManagedScene;
class ObjBackground;

class BaseCommandBackground : public BaseCommand {
    HOST_TYPE(BaseCommandBackground, BaseCommand, HOST_FIELD(UseAnotherBackground), HOST_FIELD(TargetNameBackground))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::BackGroundInteraction; }
    int CommandVersion() const final { return CommandVersionBackground() + 1; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) final;

    /// Returns the scene to act on, or null when it is not loaded.
    std::shared_ptr<ManagedScene> GetTargetedManagedScene() const;

    /// What editors show for the target: the scene's name, or "Current".
    std::string GetLabelTargetedBackground() const { return UseAnotherBackground ? TargetNameBackground : "Current"; }

    bool UseAnotherBackground = false;  // otherwise the command acts on the current scene
    std::string TargetNameBackground;

protected:
    virtual int CommandVersionBackground() const { return 0; }

    // ---- Loading a named scene that is missing, beside the others. Cancelling the command does not stop that ----

    /// Whether the command loads a missing scene before it acts.
    virtual bool InternalIsTryLoadScene() const { return false; }
    virtual void OnBeforeSceneLoad() {}
    virtual SceneLoadOption CreateSceneLoadOption() const { return {false, false}; }

    // ---- The command's work. By default it leaves a scene with a descriptor alone ----

    virtual Host::Task<> PlayWithDescriptorAsync(BaseSceneDescriptor& /*descriptor*/) { return {}; }
    virtual Host::Task<> PlayWithBackgroundAsync(ObjBackground& background) = 0;

private:
    Host::Task<> LoadSceneAsync();
};

}  // namespace Fennic::Velin
