// The words that a playthrough knows. A feature brings its own in a source of the folder "words", which the build
// finds, and explains them in the table of words/AllWords.h. So in words/DoorWords.cpp:
//
//     void AddDoorWords(Words& words) {
//         words.AddDeed("knock at", KnockAtAsync);     // Host::Task<> KnockAtAsync(std::string name)
//         words.AddFinding("open", OpenDoors);         // Truths OpenDoors(Arguments)
//     }
//
// A deed does only what a player can do, through `Visitor`. It never writes a switch or calls a component.
#pragma once

#include "app/playthrough/Script.h"
#include "host/frame/Task.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <functional>
#include <map>
#include <set>
#include <string>

namespace Host {
class Transform;
}

namespace Fennic::Solvane {

/// All that a word could truly say at the moment, each written as its arguments would be.
using Truths = std::set<std::string>;

/// Made anew whenever the game opens, once the scenario engine is ready. What a word captures lives as long.
class Words {
public:
    using Deed = std::function<Host::Task<>(std::string arguments)>;
    using Finding = std::function<Truths(Arguments arguments)>;

    /// Something that the player does. Throws `DuplicateKeyException` when the word is taken.
    void AddDeed(const std::string& word, Deed deed);

    /// Something that he finds. Several features may add to one word: it is true when one of them says so.
    void AddFinding(const std::string& word, Finding finding) { m_findings.emplace(word, std::move(finding)); }

    /// Does the deed, or waits for the finding. Fails with a sentence for the author of the script.
    Host::Task<> PlayAsync(const ScriptLine& line) const;

private:
    std::map<std::string, Deed> m_deeds;
    std::multimap<std::string, Finding> m_findings;
};

// ---- For the authors of words ----

/// Asks in every frame until the answer is true. Returns false when it is not after ten seconds.
Host::Task<bool> ComesTrueAsync(std::function<bool()> isTrue);

/// Waits as long for `wanted` to be among the truths, and otherwise fails with a list of them.
Host::Task<> ExpectAsync(std::function<Truths()> truths, std::string wanted);

/// Returns the first active object with a name such as "Crate" or "Shelf/Crate"; empty when there is none.
Host::Ref<Host::Transform> FindNamed(std::string_view name);

/// Waits for such an object, and returns where it is in the world.
Host::Task<glm::vec3> PositionOfAsync(std::string name);

}  // namespace Fennic::Solvane
