/*
 * Turns each failed check into an exception that names the part or field at fault. The checks do
 * not repeat each other's work: those for parents and scale follow the target without testing it,
 * so the matching level check has to run before them.
 */
#include "platform/xr_rig/Validation.h"

#include <fmt/format.h>

namespace Fennic::Platform::Validation {
namespace {

// The failure text is joined to the part's name without a separator, so it must bring its own
// space or dot, as in "LeftHandGrip" and ".parent is invalid".
void Require(bool isMet, Property property, std::string_view failure) {
    if (!isMet) {
        throw PoseCacheException(fmt::format("{}{}", Host::EnumText(property), failure));
    }
}

bool IsUnscaled(const Host::Transform& target) {
    // This limits the squared distance, so the scale may differ from one by up to about 1e-5 in
    // length. A scale of 1.0001 on one axis gives 1e-8 and fails.
    constexpr float Rounding = 1e-10f;
    const glm::vec3 difference = target.LocalScale() - glm::vec3(1);
    return glm::dot(difference, difference) < Rounding;
}

}  // namespace

void ValidateLevel(const Target& target, Property property) {
    // Throws on an empty target, which keeps the next line from following it.
    Require(target != nullptr, property, " is null");
    Require(target->Parent() != nullptr, property, ".parent is null");
}

void ValidateTwoLevel(const Target& target, Property property) {
    ValidateLevel(target, property);
    Require(target->Parent()->Parent() != nullptr, property, ".parent is null");
}

void ValidateParent(const Target& target, const Target& headParent, Property property) {
    Require(target->Parent() == headParent, property, ".parent is invalid");
}

void ValidateTwoLevelParent(const Target& target, const Target& headPP, Property property) {
    Require(target->Parent()->Parent() == headPP, property, ".parent.parent is invalid");
}

void ValidateScale(const Target& target, Property property) {
    Require(IsUnscaled(*target), property, ".localScale must be Vector3.one");
}

void ValidateTwoLevelScale(const Target& target, Property property) {
    ValidateScale(target, property);
    Require(IsUnscaled(*target->Parent()), property, ".parent.localScale must be Vector3.one");
}

void ValidateSet(const Target& field, std::string_view name) {
    if (!field) {
        throw Host::EmptyReferenceException(fmt::format("\"{}\" is null", name));
    }
}

}  // namespace Fennic::Platform::Validation
