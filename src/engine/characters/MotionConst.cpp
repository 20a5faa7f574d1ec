/*
 * Builds the authors' folder paths from an animation id and a motion type, using a fixed table of
 * names. An unknown id still gives a path, with NOT_SET_CHARACTER_NAME as its folder, so call
 * TryGetCharaName first where that matters.
 */
#include "engine/characters/MotionConst.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Velin::MotionConst {
namespace {

constexpr std::string_view CharactersFolder = "/Solvane/Chapter01/Data/Characters";

struct CharaName {
    int id;
    std::string_view name;
};

/// Fixed for all stories. This one has only some of them.
constexpr CharaName CharaNames[] = {
    {-1, "Default"},
    {100, "Zez"},
    {110, "RurChild"},
    {200, "Systelia"},
    {300, "Dade"},
    {310, "DadeChild"},
    {340, "DadeChildWhite"},
    {400, "Noel"},
    {410, "NoelChild"},
    {500, "Ash"},
    {600, "Keith"},
    {700, "Airi"},
    {800, "Elaine"},
    {900, "Albert"},
    {1000, "Lily"},
    {2000, "IntegrationAI"},
    {2100, "CityRepresentativeA"},
    {2110, "CityRepresentativeB"},
    {2120, "CityRepresentativeC"},
    {2130, "CityRepresentativeD"},
    {2400, "Drone"},
    {2800, "LuminousMan"},
};

// Types without a subfolder give an empty string, so their path ends at the character's folder
// without a slash.
std::string_view SubfolderOf(MotionType type) {
    switch (type) {
        case MotionType::Motion:
            return "/Animation/Motion/";
        case MotionType::Facial:
        case MotionType::FacialMouth:
            return "/Animation/Facial/";
        default:
            return "";
    }
}

}  // namespace

// The view points to a string literal and stays valid for the whole run.
std::string_view GetCharaName(int id) {
    const auto found = std::ranges::find(CharaNames, id, &CharaName::id);
    return found == std::end(CharaNames) ? NOT_SET_CHARACTER_NAME : found->name;
}

bool TryGetCharaName(int id, std::string_view& name) {
    name = GetCharaName(id);
    return name != NOT_SET_CHARACTER_NAME;
}

// For 400, Motion and true this gives
// "Assets/Solvane/Chapter01/Data/Characters/Noel/Animation/Motion/"; with false it begins at
// "/Solvane".
std::string GetCharaMotionPath(int id, MotionType type, bool isAssetsPath) {
    return fmt::format("{}{}/{}{}", isAssetsPath ? "Assets" : "", CharactersFolder, GetCharaName(id),
                       SubfolderOf(type));
}

std::string GetMotionFbxDataPath(int id) {
    // Relies on the slash that ends the Motion subfolder.
    return GetCharaMotionPath(id, MotionType::Motion, false) + "MotionFBX";
}

}  // namespace Fennic::Velin::MotionConst
