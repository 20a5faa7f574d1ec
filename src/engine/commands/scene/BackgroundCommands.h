// Commands that switch, unload and tint backgrounds, and start or stop their mirrored arms:
//
//     {"$type": "CommandBackgroundSetActive", "m_serializeVersion": 1, "TargetNameBackground": "Harbour",
//      "ActiveMode": "ToggleEnable", "IsTryLoadScene": true}
//
// The colour and interaction commands need an addon of an `ObjBackground`, and pass over a scene that has a descriptor.
#pragma once

#include "engine/commands/scene/BaseCommandBackground.h"
#include "host/base/Color.h"

namespace Fennic::Velin {

/// Switches a background on or off, or makes it the one that is shown.
class CommandBackgroundSetActive final : public BaseCommandBackground {
    HOST_TYPE(CommandBackgroundSetActive, BaseCommandBackground, HOST_FIELD(ActiveMode), HOST_FIELD(IsTryLoadScene))

public:
    HOST_INNER_ENUM(ActiveType,
                    ChangeScene,    // it replaces the other backgrounds, and brings its camera and render overrides
                    ToggleEnable,   // it is shown beside the others
                    ToggleDisable)  // it is hidden, and stays loaded

    CommandBackgroundSetActive() { UseAnotherBackground = true; }

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::BackgroundSetActive; }

    ActiveType ActiveMode = ActiveType::ChangeScene;
    bool IsTryLoadScene = false;  // loads the named scene when it is missing, unless it is to be hidden

private:
    bool InternalIsTryLoadScene() const override { return IsTryLoadScene && IsToBeShown(); }
    void OnBeforeSceneLoad() override;
    SceneLoadOption CreateSceneLoadOption() const override { return {IsToBeShown(), IsChangeScene()}; }
    Host::Task<> PlayWithDescriptorAsync(BaseSceneDescriptor& descriptor) override;
    Host::Task<> PlayWithBackgroundAsync(ObjBackground& background) override;

    bool IsToBeShown() const { return ActiveMode != ActiveType::ToggleDisable; }
    bool IsChangeScene() const { return ActiveMode == ActiveType::ChangeScene; }
};

/// Unloads the scene `TargetNameBackground`, and waits for that. It needs the name also for the current scene.
class CommandBackgroundDestroy final : public BaseCommandBackground {
    HOST_TYPE(CommandBackgroundDestroy, BaseCommandBackground)

public:
    CommandBackgroundDestroy() { UseAnotherBackground = true; }

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::BackgroundDestroy; }

private:
    Host::Task<> PlayWithDescriptorAsync(BaseSceneDescriptor& /*descriptor*/) override { return UnloadAsync(); }
    Host::Task<> PlayWithBackgroundAsync(ObjBackground& /*background*/) override { return UnloadAsync(); }
    Host::Task<> UnloadAsync() const;
};

/// Starts a colour change of the background's `BackgroundAddonChangeColor`, and does not wait for it.
class CommandBackgroundChangeColor final : public BaseCommandBackground {
    HOST_TYPE(CommandBackgroundChangeColor, BaseCommandBackground, HOST_FIELD(TargetColor), HOST_FIELD(Duration))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::BackgroundChangeColor; }

    Host::Color TargetColor;
    float Duration = 0;  // seconds; 0 or less changes the colour at once

private:
    Host::Task<> PlayWithBackgroundAsync(ObjBackground& background) override;
};

/// Starts or stops one pair of arms of the background's `BackgroundAddonInteraction`. An index outside its list fails.
class CommandBackgroundInteraction final : public BaseCommandBackground {
    HOST_TYPE(CommandBackgroundInteraction, BaseCommandBackground, HOST_FIELD(BackgroundInteractionIndex),
              HOST_FIELD(InteractionStartFlag))

public:
    int BackgroundInteractionIndex = 0;
    bool InteractionStartFlag = false;  // despite its name, true stops the interaction and false starts it

private:
    Host::Task<> PlayWithBackgroundAsync(ObjBackground& background) override;
};

}  // namespace Fennic::Velin
