// Four commands for picture and text windows that have parameters and type numbers, but no behaviour. Content that
// holds them can be read; playing one fails with `NotImplementedException`.
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/core/VelinDefine.h"

#include <string>

namespace Fennic::Velin {

class EntityWindow;

/// The base of commands that act on window entities.
class BaseCommandWindow : public BaseCommandEntity {
    HOST_TYPE(BaseCommandWindow, BaseCommandEntity)
};

/// The base of commands that are accepted in content, and fail when they are played.
class BaseCommandNotImplemented : public BaseCommand {
    HOST_TYPE(BaseCommandNotImplemented, BaseCommand)

public:
    int CommandVersion() const final { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) final { Fail(); }

protected:
    [[noreturn]] void Fail() const { throw Host::NotImplementedException(ToString() + " is not implemented."); }
};

class CommandWindowTexture final : public BaseCommandNotImplemented {
    HOST_TYPE(CommandWindowTexture, BaseCommandNotImplemented, HOST_FIELD(IsDither), HOST_FIELD(LanguageSuffixMode),
              HOST_FIELD(TextureName))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WindowTexture; }

    bool IsDither = false;
    LanguageSuffixType LanguageSuffixMode = LanguageSuffixType::Nothing;
    std::string TextureName;
};

/// This one cannot even be copied, so a sequence leaves it out with a warning when it is loaded.
class CommandWindowTransform final : public BaseCommandNotImplemented {
    HOST_TYPE(CommandWindowTransform, BaseCommandNotImplemented, HOST_FIELD(IsLookAt))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WindowTransform; }

    bool IsLookAt = true;

private:
    void InternalPasteParameters(const BaseCommand& source) override {
        BaseCommand::InternalPasteParameters(source);
        Fail();
    }
    void InternalOnAfterCheck() override { Fail(); }  // a sequence checks each copy that it makes
};

class CommandWindowTransformSpawn final : public BaseCommandNotImplemented {
    HOST_TYPE(CommandWindowTransformSpawn, BaseCommandNotImplemented, HOST_FIELD(IsSpawn), HOST_FIELD(IsLookAt),
              HOST_FIELD(TextureName), HOST_FIELD(WindowTextIndex), HOST_FIELD(LanguageSuffixMode))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WindowTransformSpawn; }
    void SetInitialData(const Host::Ref<EntityWindow>& /*window*/) {}

    bool IsSpawn = true;
    bool IsLookAt = true;
    std::string TextureName;
    int WindowTextIndex = -1;
    LanguageSuffixType LanguageSuffixMode = LanguageSuffixType::Nothing;
};

class CommandWindowTextSet final : public BaseCommandNotImplemented {
    HOST_TYPE(CommandWindowTextSet, BaseCommandNotImplemented, HOST_FIELD(WindowTextIndex))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WindowTextSet; }

    int WindowTextIndex = 0;
};

}  // namespace Fennic::Velin
