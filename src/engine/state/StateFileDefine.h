// The names of the save files, and file variables that have a fixed meaning.
#pragma once

#include <fmt/format.h>

#include <string>
#include <string_view>

namespace Fennic::Velin::StateFileDefine {

inline constexpr int AutoSaveIndex = 0;  // the slot that belongs to the auto-save

inline constexpr std::string_view FileExtension = ".vln";
inline constexpr std::string_view GlobalName = "Global";
inline constexpr std::string_view ConfigName = "Config";
inline constexpr std::string_view FileNameHead = "File";

inline std::string GetGlobalName() {
    return fmt::format("{}{}", GlobalName, FileExtension);
}
inline std::string GetConfigName() {
    return fmt::format("{}{}", ConfigName, FileExtension);
}

/// Returns the file name of a save slot, such as "File007.vln".
inline std::string GetFileName(int index) {
    return fmt::format("{}{:03}{}", FileNameHead, index, FileExtension);
}

// ---- File variables ----

inline constexpr int INDEX_TRIAL_RETRY_RATE = 20000;
inline constexpr int INDEX_TRIAL_MENTAL = 20020;
inline constexpr int INDEX_TRIAL_MISSION = 20040;  // the mission that is shown
inline constexpr int INDEX_CAUSTICS_LEVEL = 80001;
inline constexpr int INDEX_SUBQUEST_CLEAR_COUNT = 9100;

}  // namespace Fennic::Velin::StateFileDefine
