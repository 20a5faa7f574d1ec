// Plays the game by a script. The script says how the game starts, what the player does, and what he must find:
//
//     start: scene ShowroomEntities
//     point at: Moon
//     press: right
//     holds: RightHand Moon
//     picture: moon in hand
//
// words/AllWords.h explains all words. Every .txt file in the content folder is such a script, and is played with the
// tests.
#pragma once

#include "app/playthrough/IPlayedGame.h"
#include "app/playthrough/LogWatch.h"
#include "app/playthrough/PlayerWatch.h"
#include "app/playthrough/Words.h"
#include "host/base/Errors.h"

#include <optional>
#include <set>
#include <span>
#include <string_view>

namespace Fennic::Solvane {

/// The failure of a line. The message contains the line and the reason.
class PlaythroughException : public Host::Exception {
public:
    using Exception::Exception;
};

class Playthrough {
public:
    /// `addWords` can add words to those of the program; only tests do so.
    explicit Playthrough(IPlayedGame& game, std::function<void(Words&)> addWords = {})
        : m_game(game), m_addWords(std::move(addWords)) {}

    /// Plays the script to its end. Opens the game first, unless it is open and the script has no "start" lines. Throws
    /// at the first line that fails, or during which the player falls or sees nothing, or an error appears in the log
    /// that was not announced. The player has the body of the script's "body" lines, unless `body` names another one,
    /// such as "seated".
    void Play(std::string_view script, const std::string& body = {});

    /// Throws if an error has appeared in the log since the last script, for instance while the game was closed.
    void CheckLog() { m_log.Check(); }

private:
    void Open();
    void ReadBody(Arguments change);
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
    std::vector<std::string> m_laterChanges;  // of the player's body, once the engine is ready
    std::set<std::string> m_openFiles;        // the scripts that are being played by "play" lines
    LogWatch m_log;
    PlayerWatch m_player{m_game};
    std::optional<Words> m_words;  // empty until the engine is ready
};

}  // namespace Fennic::Solvane
