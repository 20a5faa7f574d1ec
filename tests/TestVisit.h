// The whole program with the story that comes with it, played by scripts (see app/playthrough/words/AllWords.h):
//
//     TestVisit visit(folder);                        // where the player's saves are
//     visit.Play(R"(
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

class TestVisit : public Fennic::Solvane::Program {
public:
    static constexpr int Evening = 1101;  // the node at which a visit begins unless it is told otherwise

    /// Runs the boot, then lets a second pass in which the first scene loads. An empty `start` is a player's.
    explicit TestVisit(const std::string& userFolder, const Fennic::Solvane::GameStart& start = {.node = Evening})
        : Program({.application = {.userFolder = userFolder, .contentFolder = ShippedContent()}, .isExact = true}) {
        Open(start);
        for (int frame = 0; frame < 600 && Host::Application::IsRunning() && !IsEngineReady(); ++frame) {
            RunFrame();
        }
        Wait(1);
    }

    ~TestVisit() override {
        Close();
        EXPECT_NO_THROW(m_playthrough.CheckLog());
    }

    /// The text of a script of the content, up to the first place at which `until` stands.
    static std::string Shipped(const std::string& file, std::string_view until = "restart:") {
        const std::string script = Host::ReadText(ShippedContent() + "/" + file);
        return script.substr(0, script.find(until));
    }

    /// Throws at the first line that does not come true.
    void Play(std::string_view script) { m_playthrough.Play(script); }

    void Wait(double seconds) {
        for (int frame = 0; frame < std::lround(seconds / ExactFrame); ++frame) {
            RunFrame();
        }
    }

private:
    static bool IsEngineReady() { return Fennic::Velin::VelinManager::IsExistAndInitialized(); }

    Fennic::Solvane::Playthrough m_playthrough{*this};
};
