// The words that a playthrough can use. Each feature adds its own in a source file of the folder "words", which the
// build finds by itself, and explains them in the table of words/AllWords.h. For example, words/DoorWords.cpp:
//
//     void AddDoorWords(Words& words) {
//         words.AddDeed("knock at", KnockAtAsync);     // Host::Task<> KnockAtAsync(std::string name)
//         words.AddFinding("open", OpenDoors);         // Truths OpenDoors(Arguments)
//     }
//
// A deed may only do what a player can do, through `SimulatedPlayer`. It must never write a switch or call a component.
#pragma once

#include "app/playthrough/Script.h"
#include "host/frame/Task.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace Host {
class Transform;
}

namespace Fennic::Solvane {

/// All arguments for which a finding is true at the moment.
using Truths = std::set<std::string>;

/// The words of the open game. They are created again each time a game is opened, once the scenario engine is ready.
/// Whatever a word captures is kept as long as they exist.
class Words {
public:
    using Deed = std::function<Host::Task<>(std::string arguments)>;
    using Finding = std::function<Truths(Arguments arguments)>;
    using Known = std::function<bool(Arguments arguments)>;

    /// Adds something that the player does. Throws `DuplicateKeyException` if the word exists already.
    void AddDeed(const std::string& word, Deed deed);

    /// Adds something that the player finds. Several features may add findings to one word, which is true if any of
    /// them is.
    void AddFinding(const std::string& word, Finding finding) { m_findings.emplace(word, std::move(finding)); }

    /// Adds what a message lists when a finding does not come true, for a finding that returns only what was asked for.
    /// So the long list is not made in every frame.
    void AddOthers(const std::string& word, Finding others) { m_others.emplace(word, std::move(others)); }

    /// Adds a test for names and texts that exist nowhere in the game. What has no such name is never there, so a line
    /// "not WORD" would hold for ever after a misspelling or a renaming.
    void AddKnown(const std::string& word, Known isKnown) { m_known.emplace(word, std::move(isKnown)); }

    /// Adds a remark on what is going on, for the message of a line that has waited in vain. `remark` returns a
    /// sentence, or nothing while there is nothing to say.
    void AddRemark(std::function<std::string()> remark) { m_remarks.push_back(std::move(remark)); }

    /// Returns all remarks of this moment, each on a new line.
    std::string Remarks() const;

    /// Performs the deed, or waits until the finding is true. Throws an exception with a message for the script's
    /// author if that fails.
    Host::Task<> PlayAsync(const ScriptLine& line) const;

private:
    std::map<std::string, Deed> m_deeds;
    std::multimap<std::string, Finding> m_findings;
    std::map<std::string, Finding> m_others;
    std::map<std::string, Known> m_known;
    std::vector<std::function<std::string()>> m_remarks;
};

// ---- For the authors of words ----

/// Checks `isTrue` in every frame until it returns true. Returns false if that takes longer than `patience` seconds.
/// They also pass while the game is paused, but not while he sees the loading sign.
Host::Task<bool> ComesTrueAsync(std::function<bool()> isTrue, double patience = 10);

/// Waits up to ten seconds until `wanted` is among the truths. Otherwise throws `TimeoutException` with a list of them,
/// or with the most similar ones if there are many. `others` returns another list for it.
Host::Task<> ExpectAsync(std::function<Truths()> truths, std::string wanted, std::function<Truths()> others = {});

/// Returns the first active object with a name such as "Crate" or "Shelf/Crate", or an empty reference if there is
/// none.
Host::Ref<Host::Transform> FindNamed(std::string_view name);

/// Returns only the name if there is such an object. Otherwise tells why it is switched off, or returns the names of
/// all objects.
Truths ObjectsNamed(std::string_view name);

/// Tells how far the thing is from his eyes, and what solid thing is before it: "1.2 m away, behind Locker".
std::string WhereIs(const Host::Transform& thing);

/// Waits until there is such an object, and returns its position in world space.
Host::Task<glm::vec3> PositionOfAsync(std::string name);

}  // namespace Fennic::Solvane
