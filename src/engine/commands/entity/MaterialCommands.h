// Commands that write to the materials of entities. They reach only the copies that an entity's renderer addon manages,
// so no other entity changes. An entity without that addon is passed over.
//
//     {"$type": "CommandEntityShaderProperty", "PropertyName": "_EmissionColor", "Type": "Color",
//      "TargetColor": "#FFE0A0", "EaseParameter": {"Duration": 2}}
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"
#include "host/animation/clips/Curve.h"
#include "host/base/Color.h"

#include <glm/vec4.hpp>

#include <string>

namespace Host {
class Material;
}

namespace Fennic::Velin {

/// Switches the hologram look of the entities' own materials, and may let a glitch run along a curve as it comes on.
class CommandEntityHologram final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityHologram, BaseCommandEntity, HOST_FIELD(IsEnable), HOST_FIELD(IsFadeGlitch),
              HOST_FIELD(Curve), HOST_FIELD(IsWaitFade))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsEnable = false;
    bool IsFadeGlitch = false;

    /// The glitch's intensity over seconds. The fade lasts one second for each key, whatever the keys' times are.
    Host::Curve Curve = Host::Curve::Straight(0, 0.1f, 0.3f, 0);
    bool IsWaitFade = false;  // waits for each entity's fade before the next; no skip ends that wait

private:
    Host::Task<> SwitchAsync(const BaseEntity& entity, Host::CancellationToken token) const;
};

/// Starts a tween of one shader property from a start to a target value, on each material whose shader has it. Ends at
/// once. A tween ends with its entity, or when the same property of the same material is changed again.
class CommandEntityShaderProperty final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityShaderProperty, BaseCommandEntity, HOST_FIELD(PropertyName), HOST_FIELD(MaterialName),
              HOST_FIELD(Type), HOST_FIELD(EaseParameter), HOST_FIELD(StartFloat), HOST_FIELD(TargetFloat),
              HOST_FIELD(StartInt), HOST_FIELD(TargetInt), HOST_FIELD(StartColor), HOST_FIELD(TargetColor),
              HOST_FIELD(StartVector), HOST_FIELD(TargetVector))

public:
    HOST_INNER_ENUM(DataType, Int, Float, Color, Vecotr)

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::ShaderProperty; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string PropertyName;
    std::string MaterialName;       // only materials of this name; empty means all
    DataType Type = DataType::Int;  // selects the pair of start and target values below
    ParamEntityEasing EaseParameter{.EaseType = Host::Ease::Unset, .Duration = 1};
    float StartFloat = 0;
    float TargetFloat = 0;
    int StartInt = 0;
    int TargetInt = 0;
    Host::Color StartColor{0, 0, 0};
    Host::Color TargetColor{0, 0, 0};
    glm::vec4 StartVector{0};
    glm::vec4 TargetVector{0};

private:
    void StartTween(const Host::Ref<Host::Material>& material, Host::Object& owner) const;
};

/// Switches a shader keyword of the entities' materials.
class CommandEntityShaderKeyword final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityShaderKeyword, BaseCommandEntity, HOST_FIELD(Type), HOST_FIELD(IsOn))

public:
    /// The one keyword, "no area fade", keeps an entity visible while the area around it fades away.
    HOST_INNER_ENUM(Types, 空間フェード無効化)

    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    Types Type = Types::空間フェード無効化;
    bool IsOn = false;
};

/// Switches entities to one of their alternative sets of materials. An index past the last set changes nothing.
class CommandEntityChangeMaterial final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityChangeMaterial, BaseCommandEntity, HOST_FIELD(Index))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int Index = 0;
};

/// Gives characters another of the textures that their `EntityAddonRendererChara` lists.
class CommandEntityChangeTexture final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityChangeTexture, BaseCommandEntity, HOST_FIELD(TextureType))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityChangeTexture; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ObjectTextureType TextureType = ObjectTextureType::Normal;
};

}  // namespace Fennic::Velin
