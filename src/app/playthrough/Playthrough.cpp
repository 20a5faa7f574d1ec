#include "app/playthrough/Playthrough.h"

#include "app/playthrough/Body.h"
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/words/AllWords.h"
#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateStoryline.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "host/base/ReadText.h"
#include "host/frame/Finally.h"
#include "host/services/Application.h"

#include <fmt/format.h>

namespace Fennic::Solvane {
namespace {

/// Puts the line before the text of whatever `work` throws.
template <class Work>
void At(const ScriptLine& line, Work work) {
    try {
        work();
    } catch (const std::exception& failure) {
        throw PlaythroughException(fmt::format("{}: {}", line.ToText(), failure.what()));
    }
}

void ReadStart(Arguments arguments, GameStart& start) {
    const auto [kind, value] = SplitFirst(arguments);
    if (kind == "node") {
        start.node = ReadArgument<int>(value);
    } else if (kind == "scene") {
        start.scene = ReadArgument<std::string>(value);
    } else if (kind == "language") {
        start.language = ReadArgument<std::string>(value);
    } else if (arguments == "headset") {
        start.hasHeadset = true;
    } else if (arguments == "debug") {
        start.hasDebugTools = true;
    } else if (arguments != "empty saves") {
        throw Host::FormatException(
            "A game starts with empty saves, a node, a scene, a language, the headset or debug.");
    }
}

/// The game itself notices only later that it cannot go there. By then, a short script would be over.
void RequirePlace(const GameStart& start) {
    if (!start.scene.empty() && !Velin::Neighbours::Need<Velin::IVelinSceneController>().SceneExists(start.scene)) {
        throw PlaythroughException(fmt::format("There is no scene {}.", start.scene));
    }
    if (start.node && !Velin::VelinManager::Storyline()->HasPlacesOf(Velin::StateStoryline(*start.node))) {
        throw PlaythroughException(fmt::format("There is no node {}.", *start.node));
    }
}

/// Whether the line belongs to those that say how the game starts, and who plays it.
bool IsOfStart(const ScriptLine& line) {
    return line.word == "start" || line.word == "body";
}

std::span<const ScriptLine> AfterStart(const std::vector<ScriptLine>& lines) {
    return {std::ranges::find_if_not(lines, IsOfStart), lines.end()};
}

/// Throws at an "unless" without its end, which could leave out all the rest of a script, and at an end too many.
void CheckBlocks(std::span<const ScriptLine> lines) {
    std::vector<ScriptLine> open;
    for (const ScriptLine& line : lines) {
        if (line.word == "unless") {
            open.push_back(line);
        } else if (line.word == "end unless" && !open.empty()) {
            open.pop_back();
        } else if (line.word == "end unless") {
            At(line, [] { throw Host::FormatException("There is no \"unless\" before it."); });
        }
    }
    if (!open.empty()) {
        At(open.back(), [] { throw Host::FormatException("Its \"end unless:\" is missing."); });
    }
}

/// Lets the player begin with another body than that of the script.
void ReplaceBody(std::vector<ScriptLine>& lines, const std::string& body) {
    const auto deeds = std::ranges::find_if_not(lines, IsOfStart);
    const auto bodies = std::ranges::remove(lines.begin(), deeds, "body", &ScriptLine::word);
    lines.insert(lines.erase(bodies.begin(), bodies.end()), {.word = "body", .arguments = body});
}

}  // namespace

void Playthrough::Play(std::string_view script, const std::string& body) {
    std::vector<ScriptLine> lines = ReadScript(script);
    if (!body.empty()) {
        ReplaceBody(lines, body);
    }
    // In a running game, a script that begins with the player's body only moves him, and starts no new game.
    const bool goesOn = m_game.IsOpen() && m_start.hasHeadset && !lines.empty() && lines.front().word == "body";
    const auto deeds = goesOn ? std::span<const ScriptLine>(lines) : AfterStart(lines);
    const auto start = std::span(lines).first(lines.size() - deeds.size());
    if (!start.empty() || !m_game.IsOpen()) {
        m_start = {.language = "en"};
        m_laterChanges.clear();
        for (const ScriptLine& line : start) {
            At(line, [&] { line.word == "body" ? ReadBody(line.arguments) : ReadStart(line.arguments, m_start); });
        }
        Open();
    }
    PlayLines(deeds);
    ReadyWords();  // also a script without deeds shows that the game starts
    m_log.CheckAtEnd();
}

// The boot takes the place where it finds the headset for the middle of the player's room. So he steps aside after
// that, but before the first scene of the game.
void Playthrough::ReadBody(Arguments change) {
    if (!m_start.hasHeadset) {
        throw Host::FormatException("The line \"start: headset\" comes before the player's body.");
    }
    if (const auto eyes = EyesOf(change)) {
        m_start.eyes = *eyes;
    } else {
        HeadAfter(change, {});  // throws if there is no such change
        m_laterChanges.push_back(change);
    }
}

void Playthrough::Open() {
    m_game.Open(m_start);
    m_words.reset();
}

void Playthrough::PlayLines(std::span<const ScriptLine> lines) {
    CheckBlocks(lines);
    int leftOutBlocks = 0;
    for (const ScriptLine& line : lines) {
        At(line, [&] {
            if (line.word == "unless") {
                leftOutBlocks += leftOutBlocks > 0 || IsSwitchOn(line.arguments) ? 1 : 0;
            } else if (line.word == "end unless") {
                leftOutBlocks -= leftOutBlocks > 0 ? 1 : 0;
            } else if (leftOutBlocks == 0) {
                PlayLine(line);
            }
        });
    }
}

bool Playthrough::IsSwitchOn(Arguments index) {
    ReadyWords();
    return Velin::VelinManager::States()->GetFileSwitch(ReadArgument<int>(index));
}

void Playthrough::PlayLine(const ScriptLine& line) {
    if (line.word == "start") {
        throw Host::FormatException("Such lines come before all others.");
    }
    if (line.word == "error") {
        if (line.arguments.empty()) {
            throw Host::FormatException("Without a text it would excuse any error.");
        }
        return m_log.Announce(line.arguments);
    }
    const Words& words = ReadyWords();
    if (line.word == "restart") {
        Restart(line.arguments);
    } else if (line.word == "play") {
        PlayFile(line.arguments);
    } else if (line.word == "picture") {
        m_game.TakePicture(line.arguments);
    } else {
        const Host::Task<> task = words.PlayAsync(line);
        try {
            RunUntilDone(task);
            task.Result();
        } catch (const Host::TimeoutException& failure) {
            throw PlaythroughException(failure.Message() + words.Remarks());
        }
    }
}

void Playthrough::PlayFile(const std::string& file) {
    if (!m_openFiles.insert(file).second) {
        throw Host::FormatException("A script cannot play itself.");
    }
    const Host::Finally close([&] { m_openFiles.erase(file); });
    const auto lines = ReadScript(Host::ReadText(Host::Application::ContentFolder() + "/" + file));
    PlayLines(AfterStart(lines));
}

// The player keeps his device and his body, but not the short way into a scene or a node.
void Playthrough::Restart(Arguments where) {
    if (where == "empty saves") {
        throw Host::FormatException("A restart keeps the saves.");
    }
    m_start = {.hasHeadset = m_start.hasHeadset,
               .eyes = m_start.eyes,
               .language = m_start.language,
               .hasDebugTools = m_start.hasDebugTools};
    if (!where.empty()) {
        ReadStart(where, m_start);
    }
    Open();
}

const Words& Playthrough::ReadyWords() {
    constexpr double PatienceForStart = 120;  // seconds; he sees the logo and then a loading icon
    if (!m_words) {
        const Host::Task<bool> isReady = ComesTrueAsync(Velin::VelinManager::IsExistAndInitialized, PatienceForStart);
        RunUntilDone(isReady);
        if (!isReady.Result()) {
            throw PlaythroughException("The engine did not start.");
        }
        RequirePlace(m_start);
        AddAllWords(m_words.emplace());
        if (m_addWords) {
            m_addWords(*m_words);
        }
        for (const std::string& change : m_laterChanges) {
            RunUntilDone(SimulatedPlayer::ChangeBodyAsync(change, 0));
        }
    }
    return *m_words;
}

void Playthrough::RunUntilDone(const Host::AnyTask& task) {
    for (m_log.Check(); !task.IsDone(); m_log.Check()) {
        if (!Host::Application::IsRunning()) {
            throw PlaythroughException("The program ended before its playthrough did.");
        }
        m_game.RunFrame();
        m_player.Check();
    }
}

}  // namespace Fennic::Solvane
