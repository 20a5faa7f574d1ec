// Four commands for picture and text windows that have parameters and type numbers, but no behaviour. Content that
// holds them can be read; playing one fails with `NotImplementedException`.
#pragma once

#include "engine/commands/BaseCommandPlaceholder.h"
#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/core/VelinDefine.h"

#include <string>

namespace Fennic::Velin {

class EntityWindow;

/// The base of commands that act on window entities.
class BaseCommandWindow : public BaseCommandEntity {
    HOST_TYPE(BaseCommandWindow, BaseCommandEntity)
};

class CommandWindowTexture final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Play> {
    HOST_TYPE(CommandWindowTexture, BaseCommandPlaceholder, HOST_FIELD(IsDither), HOST_FIELD(LanguageSuffixMode),
              HOST_FIELD(TextureName))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WindowTexture; }

    bool IsDither = false;
    LanguageSuffixType LanguageSuffixMode = LanguageSuffixType::Nothing;
    std::string TextureName;
};

/// Copying this command fails too, so a sequence leaves it out with a warning when it is loaded.
class CommandWindowTransform final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Copy> {
    HOST_TYPE(CommandWindowTransform, BaseCommandPlaceholder, HOST_FIELD(IsLookAt))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WindowTransform; }

    bool IsLookAt = true;
};

class CommandWindowTransformSpawn final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Play> {
    HOST_TYPE(CommandWindowTransformSpawn, BaseCommandPlaceholder, HOST_FIELD(IsSpawn), HOST_FIELD(IsLookAt),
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

class CommandWindowTextSet final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Play> {
    HOST_TYPE(CommandWindowTextSet, BaseCommandPlaceholder, HOST_FIELD(WindowTextIndex))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WindowTextSet; }

    int WindowTextIndex = 0;
};

}  // namespace Fennic::Velin
