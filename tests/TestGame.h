// Runs the whole program with the shipped story, and plays it by scripts (see app/playthrough/words/AllWords.h):
//
//     TestGame game(folder);                        // where the player's saves are
//     game.Play(R"(
//         look at: Cradle
//         walk: 2.2
//         stands on: Stone
//     )");
//
// An error in the log fails the test, unless a script has announced it.
#pragma once

#include "TestWorld.h"
#include "app/playthrough/Playthrough.h"
#include "app/program/Program.h"
#include "engine/core/hub/VelinManager.h"
#include "host/base/ReadText.h"

#include <gtest/gtest.h>

#include <cmath>

/// The program with the shipped story, before a game is opened.
class ScriptedProgram : public Fennic::Solvane::Program {
public:
    explicit ScriptedProgram(const std::string& userFolder, Host::PictureDevice device = Host::PictureDevice::None)
        : Program({.application = {.userFolder = userFolder, .contentFolder = ShippedContent()},
                   .device = device,
                   .keepsAchievements = true,
                   .isExact = true}) {}

    ~ScriptedProgram() override {
        Close();
        EXPECT_NO_THROW(m_playthrough.CheckLog());
    }

    /// Plays lines of a playthrough. Throws at the first line that fails.
    void Play(std::string_view script) { m_playthrough.Play(script); }

private:
    Fennic::Solvane::Playthrough m_playthrough{*this};
};

class TestGame : public ScriptedProgram {
public:
    static constexpr int Evening = 1101;  // the node at which the game begins by default

    /// Runs the boot, and then one more second in which the first scene loads. With an empty `start`, the game begins
    /// as for a player.
    explicit TestGame(const std::string& userFolder, const Fennic::Solvane::GameStart& start = {.node = Evening})
        : ScriptedProgram(userFolder) {
        Open(start);
        for (int frame = 0; frame < 600 && Host::Application::IsRunning() && !IsEngineReady(); ++frame) {
            RunFrame();
        }
        Wait(1);
    }

    /// Returns the text of a script in the content folder, up to the first occurrence of `until`.
    static std::string Shipped(const std::string& file, std::string_view until = "restart:") {
        const std::string script = Host::ReadText(ShippedContent() + "/" + file);
        return script.substr(0, script.find(until));
    }

    void Wait(double seconds) {
        for (int frame = 0; frame < std::lround(seconds / ExactFrame); ++frame) {
            RunFrame();
        }
    }

private:
    static bool IsEngineReady() { return Fennic::Velin::VelinManager::IsExistAndInitialized(); }
};
