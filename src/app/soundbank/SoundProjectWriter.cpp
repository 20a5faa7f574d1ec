/*
 * Writes each folder's settings, sound banks and expansion file below "streaming", then the tables
 * below "sound". The catalogue comes last and is made from the same list of tables whose files
 * were just written. An exception ends the work and leaves the files that were written until then.
 */
#include "app/soundbank/SoundProjectWriter.h"

#include "app/soundbank/SoundTables.h"
#include "host/base/Errors.h"
#include "host/sound/banks/SoundBankWriter.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <cstdint>
#include <fstream>

namespace SoundBank {
namespace {

void WriteText(const std::filesystem::path& file, std::string_view text) {
    std::filesystem::create_directories(file.parent_path());
    // The stream buffers its text, so a full disk may show only when it is flushed. The destructor
    // would flush too, but report no failure.
    if (!(std::ofstream(file) << text << '\n').flush()) {
        throw Host::FileException(fmt::format("'{}' cannot be written.", file.string()));
    }
}

void WriteBank(const Sheet& sheet, Language language, std::uint64_t key, const std::filesystem::path& folder) {
    Host::SoundBankWriter bank;
    for (const auto& wave : sheet.waves[static_cast<std::size_t>(language)]) {
        bank.AddWave(wave.name, wave.file);
    }
    for (const auto& group : sheet.groups) {
        for (const auto& cue : group.cues) {
            bank.AddCue(cue.json, group.name);
        }
    }
    // Both banks of a voice sheet share its name and key, so the suffix tells them apart:
    // "voice_guide" becomes "voice_guide_en" in a folder whose name ends with "_en".
    const std::string_view suffix = sheet.IsVoice() ? SuffixOf(language) : "";
    bank.Write(folder / fmt::format("{}{}", sheet.name, suffix), {key, 0});
}

}  // namespace

void WriteSoundProject(const SoundSources& sources, const Host::SoundKeys& keys, const std::filesystem::path& output) {
    const auto streaming = output / "streaming";
    for (const auto& folder : sources.folders) {
        std::filesystem::create_directories(streaming / folder.name);
        if (!folder.settings.empty()) {
            WriteText(streaming / folder.name / (folder.settings + ".acf"), sources.projectJson);
        }
        for (const auto& name : folder.sheets) {
            WriteBank(sources.sheets.at(name), folder.SpokenIn(), keys.For(name), streaming / folder.name);
        }
        // The same folder as an expansion file.
        WriteText(streaming / (folder.name + ".obb"), nlohmann::json{{"root", folder.name}}.dump());
    }
    const auto tables = MakeTables(sources);
    for (const auto& table : tables) {
        WriteText(output / "sound" / (table.name + ".json"), table.json);
    }
    WriteText(output / "sound" / "catalogue.json", MakeCatalogue(tables));
}

}  // namespace SoundBank
