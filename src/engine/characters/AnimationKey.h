// The keys under which motion sets and single motions are looked up:
//
//     const AnimationKey wave{1, MotionConst::MotionType::Motion, "Wave"};
//     const AnimationKey standing{1, MotionConst::MotionType::Motion};       // the set's default motion
//
// The number is an animation id, not a character index: `AnimationCharaIDConverter` turns one into the other.
#pragma once

#include "engine/characters/MotionConst.h"
#include "host/objects/types/Type.h"

#include <fmt/format.h>

#include <compare>
#include <functional>
#include <string>

namespace Fennic::Velin {

/// Names a motion set. Keys order by id, then by type.
struct AnimationTypeKey {
    int CharacterIndex = 0;
    MotionConst::MotionType Type = MotionConst::MotionType::Motion;

    /// "{CID: 100, Type: Motion}"
    std::string ToString() const { return fmt::format("{{CID: {}, Type: {}}}", CharacterIndex, Host::EnumText(Type)); }

    friend auto operator<=>(const AnimationTypeKey&, const AnimationTypeKey&) = default;
};

/// Names one motion. Keys order by id, then by type, then by the bytes of the name.
struct AnimationKey {
    int CharacterIndex = 0;
    MotionConst::MotionType Type = MotionConst::MotionType::Motion;
    std::string Name{};  // empty for the set's default motion

    AnimationTypeKey TypeKey() const { return {CharacterIndex, Type}; }

    /// "{CID: 100, Type: Motion, Name: Walk}"
    std::string ToString() const {
        return fmt::format("{{CID: {}, Type: {}, Name: {}}}", CharacterIndex, Host::EnumText(Type), Name);
    }
    std::string ToText() const { return ToString(); }

    friend auto operator<=>(const AnimationKey&, const AnimationKey&) = default;
};

/// Authored data: the motion that an entity should play, and how it begins.
struct ParamAnimationTarget {
    HOST_TYPE(ParamAnimationTarget, void, HOST_FIELD(EntityIndex), HOST_FIELD(MotionType), HOST_FIELD(MotionName),
              HOST_FIELD(IsInstantAnimation), HOST_FIELD(IsSkipAnimation))

    int EntityIndex = 0;
    MotionConst::MotionType MotionType = MotionConst::MotionType::Motion;
    std::string MotionName;
    bool IsInstantAnimation = false;  // without a cross-fade
    bool IsSkipAnimation = false;     // jumps to the motion's end
};

}  // namespace Fennic::Velin

template <>
struct std::hash<Fennic::Velin::AnimationTypeKey> {
    std::size_t operator()(const Fennic::Velin::AnimationTypeKey& key) const noexcept {
        return static_cast<std::size_t>(key.CharacterIndex ^ static_cast<int>(key.Type));
    }
};

template <>
struct std::hash<Fennic::Velin::AnimationKey> {
    std::size_t operator()(const Fennic::Velin::AnimationKey& key) const noexcept {
        return std::hash<Fennic::Velin::AnimationTypeKey>()(key.TypeKey()) ^ std::hash<std::string>()(key.Name);
    }
};
