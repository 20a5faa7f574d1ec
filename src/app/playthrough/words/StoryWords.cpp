// Where the story stands, and what it has noted.
#include "app/playthrough/Words.h"
#include "debug/overlay/LogTexts.h"
#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/data/BaseDataGameStates.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "host/content/Scenes.h"

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;

/// Notes the nodes as they begin, so that a script also finds one that was over in a moment.
class NodeTrail {
public:
    // The trail starts with the current node, so m_nodes is never empty and both Follow and Note
    // can rely on a first and last element. The subscription captures `this`, so the object must
    // stay where it was built.
    NodeTrail()
        : m_nodes{VelinManager::Storyline()->CurrentSequenceIndex()},
          m_following(VelinManager::Storyline()->OnBeforeInitialLoadAsObservable().Subscribe(
              [this](const std::shared_ptr<Velin::ParamStoryline>& node) { Note(node->SequenceIndex); })) {}

    /// Takes one step along the trail, if that leads to the wanted node.
    Truths Follow(int wanted) {
        // With the trail 3, 5, 7 and 5 wanted, 3 is dropped and the answer is 5. Asking for 5
        // again changes nothing, as the next node is 7. At most one node is dropped for each call,
        // so a script cannot skip one.
        if (m_nodes.size() > 1 && m_nodes[1] == wanted) {
            m_nodes.erase(m_nodes.begin());
        }
        // If the script is not at the wanted node, it is told the next one that began, or the
        // present one if none has followed.
        const int next = m_nodes.size() > 1 && m_nodes[0] != wanted ? m_nodes[1] : m_nodes[0];
        // With the trail 3, 5, 7 and 7 wanted, the answer is 5 with the hint added: 7 did begin,
        // but 5 has to be asked for first.
        const bool isLater = next != wanted && std::ranges::count(m_nodes, wanted) > 0;
        return {fmt::format("{}{}", next, isLater ? ", which needs a \"node\" line of its own before" : "")};
    }

private:
    void Note(int node) {
        // The same node twice in a row is noted once, but a return to an earlier one is kept: 3,
        // 3, 5, 3 becomes 3, 5, 3.
        if (node != m_nodes.back()) {
            m_nodes.push_back(node);
        }
    }

    std::vector<int> m_nodes;  // the one that the script found last, then those that have begun since
    // Declared after m_nodes, so that the list exists before the first call of Note and outlasts
    // the subscription.
    Host::Subscription m_following;
};

std::string SceneName() {
    const auto& scenes = Velin::Neighbours::Find<Velin::IVelinSceneController>();
    // The game's own managed scene goes first. The host's active scene stands in when there is no
    // controller or no managed scene, and without a valid one the name is empty.
    if (const auto managed = scenes ? scenes->GetCurrentManagedScene() : nullptr) {
        return managed->Name();
    }
    return Host::Scenes::Active().IsValid() ? Host::Scenes::Active().Name() : "";
}

bool IsDeclared(Arguments index) {
    return VelinManager::Database()->FileSwitches->DictParams->Find(ReadArgument<int>(index)) != nullptr;
}

Truths Switch(Arguments index) {
    // A switch that is on gives back the index as it was written. Otherwise the answer says why
    // not: "12 is off", or "12 is declared nowhere" if the database lacks it.
    if (VelinManager::States()->GetFileSwitch(ReadArgument<int>(index))) {
        return {index};
    }
    return {fmt::format("{} {}", index, IsDeclared(index) ? "is off" : "is declared nowhere")};
}

Truths Variable(Arguments arguments) {
    const auto [index, sign, value] = ReadArguments<int, char, int>(arguments);
    // The line is rebuilt from what was read and compared with the original. "1 = 2" survives
    // this, while "1 > 2" is rebuilt as "1 = 2" and so throws.
    if (arguments != fmt::format("{} = {}", index, value)) {  // written otherwise, it could never be true
        throw Host::FormatException("A variable is written as in \"1 = 2\".");
    }
    // The value is the present one: if variable 1 holds 5, the question "1 = 2" is answered with
    // "1 = 5".
    return {fmt::format("{} = {}", index, VelinManager::States()->GetFileVariable(index))};
}

std::string RemarkOnSequences() {
    const std::string playing = DebugUI::WithoutMarkup(VelinManager::Sequence()->DumpPlayingProcessorName());
    return playing.empty() ? "No sequence plays." : fmt::format("He waits for the sequence {}.", playing);
}

}  // namespace

void AddStoryWords(Words& words) {
    // The trail is made when the words are added, so the storyline must exist by then. Of the
    // nodes that began earlier only the current one is on it.
    const auto trail = std::make_shared<NodeTrail>();
    words.AddFinding("node", [trail](Arguments index) { return trail->Follow(ReadArgument<int>(index)); });
    words.AddFinding("scene", [](Arguments) { return Truths{SceneName()}; });
    words.AddFinding("title",
                     [](Arguments) { return Truths{SceneName() == "Title" ? "" : "the scene " + SceneName()}; });
    words.AddFinding("switch", Switch);
    words.AddKnown("switch", IsDeclared);
    words.AddFinding("variable", Variable);
    words.AddRemark(RemarkOnSequences);
}

}  // namespace Fennic::Solvane
