// Runs the whole program from the start of a chapter, whose playthrough is available as a list of lines:
//
//     StoryRig rig(Street);
//     rig.PlayUpTo(40);           // its first forty lines
//     rig.Play("key: M");
//
// The tests of this folder interrupt the story at random moments, which depend on a seed. Each tries a few seeds, or as
// many as the environment variable STORY_TRIES says.
#pragma once

#include "TestGame.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"

#include <fmt/ranges.h>

#include <random>

namespace Fennic::Solvane {

struct Chapter {
    int node;
    std::string name;  // the name of its folder in content/chapters/
};

inline const Chapter Chapters[] = {{101, "prologue"}, {1101, "evening"}, {1102, "street"}, {1103, "lighthouse"},
                                   {1201, "dream"},   {1202, "yard"},    {1203, "hearing"}};

inline void PrintTo(const Chapter& chapter, std::ostream* stream) {
    *stream << chapter.name;
}

inline int NumberFromEnvironment(const char* name, int otherwise) {
    const char* const text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

/// Returns the seeds to try. The environment variables STORY_SEED and STORY_TRIES give the first one and their number.
inline auto Seeds(int usualTries = 1) {
    const int first = NumberFromEnvironment("STORY_SEED", 1);
    return std::views::iota(first, first + NumberFromEnvironment("STORY_TRIES", usualTries));
}

/// Continues the game from the title, for a player who sees the title for the first time.
inline constexpr std::string_view ContinueTheGame = "play: title/wake.txt\nclick: Continue";

/// Reads the night book, with which the hearing begins for a player who has not read it before.
inline constexpr std::string_view ReadTheNightBook =
    "sees line: You have not read the night book yet. Here come your papers. When you are done, <headset>the upper "
    "button on your left</headset><mouse>the key <key=i></mouse> puts them away.\nfinds: ArchivePanel\npaper: 120290\n"
    "info menu:\n";

/// Returns the lines of a script in the content folder. "play" lines are replaced by the lines of the script that they
/// name. At a chapter's start nothing is left out, so the "unless" lines are dropped, and a test may stop between them.
inline std::vector<std::string> LinesOf(const std::string& file) {
    std::vector<std::string> lines;
    bool isBegun = false;
    for (const ScriptLine& line : ReadScript(TestGame::Shipped(file))) {
        isBegun = isBegun || (line.word != "start" && line.word != "body");
        if (line.word == "play") {
            std::ranges::move(LinesOf(line.arguments), std::back_inserter(lines));
        } else if (isBegun && line.word != "unless" && line.word != "end unless") {
            lines.push_back(line.word + ": " + line.arguments);
        }
    }
    return lines;
}

/// A folder for saved games. It is temporary, unless the folder of another rig is given.
struct OwnSaves {
    explicit OwnSaves(std::string others = {})
        : folder(others.empty() ? std::unique_ptr<TestContent>(new TestContent{}) : nullptr),
          saves(folder ? folder->Folder() + "/saves" : std::move(others)) {}

    /// Copies the saved games from one folder over those of another.
    static void Copy(const std::string& from, const std::string& to) {
        using enum std::filesystem::copy_options;
        std::filesystem::copy(from, to, recursive | overwrite_existing);
    }

    const std::unique_ptr<TestContent> folder;
    const std::string saves;
};

/// The program at the start of a chapter. An error in the log fails the test.
class StoryRig : public OwnSaves, public ScriptedProgram {
public:
    /// Does not open the game; a script must do so.
    explicit StoryRig(const std::string& othersSaves = {}, Host::PictureDevice device = Host::PictureDevice::None)
        : OwnSaves(othersSaves), ScriptedProgram(saves, device) {}

    /// Starts the chapter and saves the game there, as the story does when it reaches the chapter.
    explicit StoryRig(const Chapter& chapter, bool hasHeadset = false, const std::string& othersSaves = {},
                      Host::PictureDevice device = Host::PictureDevice::None)
        : StoryRig(othersSaves, device) {
        using Velin::VelinManager;
        m_lines =
            LinesOf(fmt::format("chapters/{}/{}", chapter.name, hasHeadset ? "in_a_headset.txt" : "playthrough.txt"));
        Play(fmt::format("start: node {}{}", chapter.node, hasHeadset ? "\nstart: headset" : ""));
        while (VelinManager::Storyline()->CurrentSequenceIndex() != chapter.node) {
            Play("wait: 0.01");
        }
        VelinManager::States()->AutoSaveAsync().Forget();
        Play("wait: 0.1");
    }

    std::size_t LineCount() const { return m_lines.size(); }

    /// Returns the index of a line, chosen by the seed, at which the chapter has not ended yet.
    std::size_t SeededLine(int seed) const {
        constexpr std::size_t LinesOfLeaving = 6;
        return std::mt19937(seed * m_lines.size())() % (m_lines.size() - LinesOfLeaving);
    }

    void PlayUpTo(std::size_t end) { PlayLines(std::span(m_lines).first(end)); }
    void PlayFrom(std::size_t first) { PlayLines(std::span(m_lines).subspan(first)); }

private:
    void PlayLines(std::span<const std::string> lines) { Play(fmt::format("{}", fmt::join(lines, "\n"))); }

    std::vector<std::string> m_lines;
};

}  // namespace Fennic::Solvane
