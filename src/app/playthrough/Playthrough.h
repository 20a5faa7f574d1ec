// Plays the game by a script, which says how it starts, what the player does, and what he must find:
//
//     start: scene ShowroomEntities
//     point at: Moon
//     press: right
//     holds: RightHand Moon
//     picture: moon in hand
//
// words/AllWords.h explains all words. Every .txt file below content/ is such a script, and is played with the tests.
#pragma once

#include "app/playthrough/IPlayedGame.h"
#include "app/playthrough/LogWatch.h"
#include "app/playthrough/Words.h"
#include "host/base/Errors.h"

#include <optional>
#include <set>
#include <span>
#include <string_view>

namespace Fennic::Solvane {

/// Its text names the line, and what was wrong with it.
class PlaythroughException : public Host::Exception {
public:
    using Exception::Exception;
};

class Playthrough {
public:
    /// `addWords` brings words beyond the program's own. Only tests have such words.
    explicit Playthrough(IPlayedGame& game, std::function<void(Words&)> addWords = {})
        : m_game(game), m_addWords(std::move(addWords)) {}

    /// Runs frames until the script has come true. Opens the game first, unless it is open and the script has no
    /// "start" lines. Throws at the first line that fails, or during which the log shows an unannounced error.
    void Play(std::string_view script);

    /// Throws when the log has shown an error since the last script, such as while the game was closed.
    void CheckLog() { m_log.Check(); }

private:
    void Open();
    void PlayLines(std::span<const ScriptLine> lines);
    void PlayLine(const ScriptLine& line);
    void PlayFile(const std::string& file);
    void Restart(Arguments where);
    bool IsSwitchOn(Arguments index);
    const Words& ReadyWords();
    void RunUntilDone(const Host::AnyTask& task);

    IPlayedGame& m_game;
    std::function<void(Words&)> m_addWords;
    GameStart m_start;
    std::set<std::string> m_openFiles;  // of the "play" lines that have not ended
    LogWatch m_log;
    std::optional<Words> m_words;  // empty until the engine of the open game is ready
};

}  // namespace Fennic::Solvane
