// Goes through a story as a player does. Each line of the text is what he does, or what he must find next:
//
//     Playthrough play(engine);
//     play.Run(R"(
//         game: NewGame               # or Continue, LoadFile 3, LoadSequence 200
//         node: 100                   # the story goes on with this node
//         scene: SampleStreet         # he comes to this scene
//         end: 0                      # once everything is loaded, something ends the node with this result
//         variable: 1 = 1             # of the saved game, now
//         title:                      # he is back at the title
//         restart:                    # he closes the program, and opens it again
//     )");
//
// Words of other parts of the game get a line in `Words`.
#pragma once

#include "app/playthrough/Script.h"
#include "engine/EngineRig.h"
#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"

#include <deque>
#include <map>
#include <sstream>

namespace Fennic::Velin {

class Playthrough {
public:
    explicit Playthrough(EngineRig& engine) : m_engine(engine) { FollowStoryline(); }

    /// Stops at the first line that does not come true, with a failure that names it.
    void Run(const std::string& text) {
        for (const Solvane::ScriptLine& line : Solvane::ReadScript(text)) {
            const auto word = Words().find(line.word);
            if (word == Words().end()) {
                FAIL() << line.ToText() << ": There is no such word.";
            }
            std::istringstream arguments(line.arguments);
            if (!(this->*word->second)(arguments)) {
                FAIL() << line.ToText() << ": It did not come true. The scene is " << SceneName();
            }
        }
    }

private:
    using Arguments = std::istringstream;

    static const std::map<std::string, bool (Playthrough::*)(Arguments&)>& Words() {
        static const std::map<std::string, bool (Playthrough::*)(Arguments&)> words = {
            {"game", &Playthrough::StartGame},         {"node", &Playthrough::ExpectNode},
            {"scene", &Playthrough::ExpectScene},      {"end", &Playthrough::EndNode},
            {"variable", &Playthrough::CheckVariable}, {"title", &Playthrough::ExpectTitle},
            {"restart", &Playthrough::Restart},
        };
        return words;
    }

    bool StartGame(Arguments& arguments) {
        std::string type;
        ParamStartGame param;
        arguments >> type >> param.Index;
        param.Type = Host::EnumFrom<ParamStartGame::GameLoadType>(type).value();
        m_nodes.clear();
        VelinManager::Instance()->StartVelinGame(param);
        return true;
    }

    bool ExpectNode(Arguments& arguments) {
        if (!m_engine.WaitFor([&] { return !m_nodes.empty(); })) {
            return false;
        }
        const int node = m_nodes.front();
        m_nodes.pop_front();
        return node == Number(arguments);
    }

    bool ExpectScene(Arguments& arguments) {
        std::string name;
        arguments >> name;
        return WaitForScene(name);
    }

    bool ExpectTitle(Arguments&) { return WaitForScene("Title"); }

    bool EndNode(Arguments& arguments) {
        if (!m_engine.WaitFor([] { return !VelinManager::Busy()->IsAnyBusy(); })) {
            return false;
        }
        VelinManager::Storyline()->EndCurrentStoryline(Number(arguments));
        return true;
    }

    bool CheckVariable(Arguments& arguments) {
        const int index = Number(arguments);
        arguments.ignore(3, '=');
        return VelinManager::States()->GetFileVariable(index) == Number(arguments);
    }

    bool Restart(Arguments&) {
        m_engine.Restart();
        FollowStoryline();
        return true;
    }

    void FollowStoryline() {
        m_following = VelinManager::Storyline()->OnBeforeInitialLoadAsObservable().Subscribe(
            [this](const std::shared_ptr<ParamStoryline>& node) { m_nodes.push_back(node->SequenceIndex); });
    }

    bool WaitForScene(const std::string& name) {
        return m_engine.WaitFor([&] { return SceneName() == name; });
    }

    static std::string SceneName() {
        const auto scene = Neighbours::Need<IVelinSceneController>().GetCurrentManagedScene();
        return scene ? scene->Name() : "";
    }

    static int Number(Arguments& arguments) {
        int number = 0;
        arguments >> number;
        return number;
    }

    EngineRig& m_engine;
    std::deque<int> m_nodes;  // that have begun, and were not asked for yet
    Host::Subscription m_following;
};

}  // namespace Fennic::Velin
