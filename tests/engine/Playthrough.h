// Plays a script with the engine alone, without the game. It has the words of app/playthrough/words/AllWords.h, and two
// more that replace the title and the scenes of the whole game:
//
//     Playthrough play(engine);
//     play.Run(R"(
//         game: NewGame               # or Continue, LoadFile SLOT, LoadSequence NODE
//         node: 100
//         scene: SampleStreet
//         end: 0                      # once everything is loaded, something ends the node with this result
//         title:
//         restart:
//     )");
#pragma once

#include "app/playthrough/Playthrough.h"
#include "engine/EngineRig.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Velin {

class Playthrough : private Solvane::IPlayedGame {
public:
    explicit Playthrough(EngineRig& engine) : m_engine(engine) {}

    /// Plays the script. Throws at the first line that fails.
    void Run(std::string_view script) { m_playthrough.Play(script); }

private:
    bool IsOpen() const override { return true; }
    void Open(const Solvane::GameStart&) override { m_engine.Restart(); }
    void TakePicture(const std::string&) override {}
    void RunFrame() override {
        Host::FinishWork();
        m_engine.world.Run(1, 1.0 / 64);
    }

    static void AddWords(Solvane::Words& words) {
        words.AddDeed("game", StartGame);
        words.AddDeed("end", EndNodeAsync);
    }

    static Host::Task<> StartGame(Solvane::Arguments arguments) {
        const auto [type, index] = Solvane::SplitFirst(arguments);
        VelinManager::Instance()->StartVelinGame({.Type = Host::EnumFrom<ParamStartGame::GameLoadType>(type).value(),
                                                  .Index = index.empty() ? 0 : Solvane::ReadArgument<int>(index)});
        return {};
    }

    static Host::Task<> EndNodeAsync(std::string result) {
        if (!co_await Solvane::ComesTrueAsync([] { return !VelinManager::Busy()->IsAnyBusy(); })) {
            throw Host::TimeoutException("The engine stays busy.");
        }
        VelinManager::Storyline()->EndCurrentStoryline(Solvane::ReadArgument<int>(result));
    }

    EngineRig& m_engine;
    Solvane::Playthrough m_playthrough{*this, AddWords};
};

}  // namespace Fennic::Velin
