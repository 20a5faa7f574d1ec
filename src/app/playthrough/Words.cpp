/*
 * Runs the lines of a script by looking up their words: a deed acts through the simulated player,
 * while a finding yields the truths of the moment, among which the line's arguments must appear,
 * or be absent after "not ". Expectations and denials both poll through ComesTrueAsync, once a
 * frame until patience runs out. A failed expectation throws with a description of what was true
 * instead. The lookups of scene objects at the end follow the same pattern, so that a failure can
 * say why an object was not found.
 */
#include "app/playthrough/Words.h"

#include "app/playthrough/SimulatedPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "game/inventory/items/ItemQueries.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/objects/Layers.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>

namespace Fennic::Solvane {
namespace {

bool IsNamed(const Host::Transform& place, std::string_view name) {
    if (place.ObjectName() == name) {
        return true;
    }
    // A path is matched from its end upwards through direct parents: for "Hall/Door/Handle", an
    // object "Handle" needs a parent that matches "Hall/Door". The topmost name may itself have
    // parents.
    const std::size_t slash = name.rfind('/');
    return slash != name.npos && place.ObjectName() == name.substr(slash + 1) && place.Parent() &&
           IsNamed(*place.Parent(), name.substr(0, slash));
}

std::string WhyOff(const Host::Transform& place) {
    if (const auto item = Item::ItemOf(place.Self()); item && Item::IsOwned(*item)) {
        return fmt::format("is put away, as he owns the item {}", item->Id());
    }
    const Host::Transform* off = &place;
    // Climbs to the nearest object that is switched off itself, as an object can be inactive
    // merely because of a parent.
    while (off->Self()->IsActiveSelf() && off->Parent()) {
        off = off->Parent().Get();
    }
    return off == &place ? "is switched off" : fmt::format("is switched off with {}", off->ObjectName());
}

/// He does nothing while he sees the loading sign.
Host::Task<> DoAsync(Words::Deed deed, std::string arguments) {
    while (SimulatedPlayer::SeesLoadingSign()) {
        co_await Host::NextFrame();
    }
    // The deed is held by value in this coroutine, so whatever it captured stays alive until its
    // task has finished.
    co_await deed(std::move(arguments));
}

Host::Task<> DenyAsync(std::function<Truths()> truths, std::string unwanted) {
    // One look without the unwanted truth is enough. If it is absent from the start, no frame
    // passes, and a later appearance goes unnoticed.
    if (!co_await ComesTrueAsync([&] { return !truths().contains(unwanted); })) {
        throw Host::TimeoutException("It is still so.");
    }
}

/// How many letters have to be changed, added or left out to turn one text into the other.
std::size_t DistanceBetween(std::string_view one, std::string_view other) {
    // One row of the edit distance table is kept: row[j] is the distance from the letters of `one`
    // handled so far to the first j letters of `other`. For "door" and "dor" the row goes from 0 1
    // 2 3 to 4 3 2 1, so the answer is 1.
    std::vector<std::size_t> row(other.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (std::size_t i = 0; i < one.size(); ++i) {
        std::size_t diagonal = std::exchange(row[0], i + 1);
        for (std::size_t j = 0; j < other.size(); ++j) {
            const std::size_t changed = diagonal + (one[i] == other[j] ? 0 : 1);
            // Saves the old value before it is overwritten. It serves as the cost of leaving out a
            // letter here, and as the diagonal for the next j.
            diagonal = row[j + 1];
            row[j + 1] = std::min({changed, diagonal + 1, row[j] + 1});
        }
    }
    return row.back();
}

std::string Describe(const Truths& truths, std::string_view wanted) {
    constexpr std::size_t Most = 30;
    if (truths.size() <= Most) {
        return fmt::format("All that there is: [{}]", fmt::join(truths, "; "));
    }
    constexpr std::size_t Similar = 5;
    std::vector<std::string> nearest(truths.begin(), truths.end());
    std::ranges::stable_sort(nearest, {}, [&](const std::string& each) { return DistanceBetween(each, wanted); });
    // Cannot pad the list with empty names, because more than 30 truths are present here.
    nearest.resize(Similar);
    return fmt::format("There are {} others. The most similar are: [{}]", truths.size(), fmt::join(nearest, "; "));
}

}  // namespace

void Words::AddDeed(const std::string& word, Deed deed) {
    // An existing word keeps its first deed, as emplace does not overwrite.
    if (!m_deeds.emplace(word, std::move(deed)).second) {
        throw Host::DuplicateKeyException(fmt::format("Two features bring the word \"{}\".", word));
    }
}

std::string Words::Remarks() const {
    std::string all;
    for (const auto& remark : m_remarks) {
        const std::string sentence = remark();
        // The line break comes before each sentence, so the result can be appended to another
        // message and is empty if there is nothing to remark.
        all += sentence.empty() ? "" : "\n" + sentence;
    }
    return all;
}

Host::Task<> Words::PlayAsync(const ScriptLine& line) const {
    // Deeds are tried first, with the whole word, so a deed takes precedence over a finding of the
    // same name.
    if (const auto deed = m_deeds.find(line.word); deed != m_deeds.end()) {
        return DoAsync(deed->second, line.arguments);
    }
    constexpr std::string_view Not = "not ";
    const bool isDenied = line.word.starts_with(Not);
    const std::string word = line.word.substr(isDenied ? Not.size() : 0);
    const auto [first, last] = m_findings.equal_range(word);
    if (first == last) {
        throw Host::FormatException("There is no such word.");
    }
    // A misspelt name would make a denial true at once, so where the word has a check for known
    // things, an unknown one is an error.
    if (const auto known = m_known.find(word); isDenied && known != m_known.end() && !known->second(line.arguments)) {
        throw Host::FormatException("There is no such thing in the whole game.");
    }
    // Asks all findings under the word afresh at each call. The iterators point into m_findings,
    // so this object must outlive the returned task.
    const auto truths = [first, last, arguments = line.arguments] {
        Truths all;
        std::for_each(first, last, [&](const auto& finding) { all.merge(finding.second(arguments)); });
        return all;
    };
    if (isDenied) {
        return DenyAsync(truths, line.arguments);
    }
    const auto others = m_others.find(word);
    return others == m_others.end() ? ExpectAsync(truths, line.arguments)
                                    : ExpectAsync(truths, line.arguments, std::bind(others->second, line.arguments));
}

Host::Task<bool> ComesTrueAsync(std::function<bool()> isTrue, double patience) {
    // The condition is tested before the patience, so success in the last frame still counts. With
    // a patience of 0.1 and frames of 0.04 seconds it is tested four times. Frames with the
    // loading sign cost nothing, so that wait has no limit.
    for (; !isTrue(); patience -= SimulatedPlayer::PatienceSpent()) {
        if (patience < 0) {
            co_return false;
        }
        co_await Host::NextFrame();
    }
    co_return true;
}

Host::Task<> ExpectAsync(std::function<Truths()> truths, std::string wanted, std::function<Truths()> others) {
    if (!co_await ComesTrueAsync([&] { return truths().contains(wanted); })) {
        // `others` replaces the truths only in the message, never in the test.
        throw Host::TimeoutException(Describe(others ? others() : truths(), wanted));
    }
}

Host::Ref<Host::Transform> FindNamed(std::string_view name) {
    for (const auto& place : Host::SceneObject::FindAll<Host::Transform>()) {
        if (IsNamed(*place, name)) {
            return place;
        }
    }
    return {};
}

Truths ObjectsNamed(std::string_view name) {
    if (FindNamed(name)) {
        return {std::string(name)};
    }
    Truths names;
    for (const auto& place : Host::SceneObject::FindAll<Host::Transform>(Host::Inactive::Include)) {
        if (IsNamed(*place, name)) {
            // This text differs from the bare name, so an expectation still fails, but its message
            // gives the reason. The names gathered so far are dropped.
            return {fmt::format("{} {}", name, WhyOff(*place))};
        }
        if (place->Self()->IsActiveInHierarchy()) {
            names.insert(place->ObjectName());
        }
    }
    return names;
}

std::string WhereIs(const Host::Transform& thing) {
    const glm::vec3 eye = Velin::TrackingSpace::Head().Position();
    const glm::vec3 way = thing.Position() - eye;
    const Host::Physics::Filter solids{Host::Layers::Mask({"Default", "Environment", "Prop"}),
                                       Host::Physics::Triggers::Ignore};
    std::array<Host::RayHit, 8> hits;
    const int count = Host::Physics::CastAll({eye, Host::Normalised(way)}, glm::length(way), hits, solids);
    const auto end = hits.begin() + count;
    // Skips colliders that belong to the thing itself, which would otherwise seem to hide it. Only
    // the hits that fit into the array are considered.
    const auto solid = std::find_if_not(hits.begin(), end,
                                        [&](const Host::RayHit& hit) { return hit.collider->Place()->IsBelow(thing); });
    return fmt::format("{:.1f} m away{}", glm::length(way),
                       solid != end ? ", behind " + solid->collider->ObjectName() : "");
}

Host::Task<glm::vec3> PositionOfAsync(std::string name) {
    Host::Ref<Host::Transform> place;
    // The assignment inside the condition is intended: it keeps the object found by the successful
    // look. The caller gets a copy of its position, which does not follow later movement.
    if (!co_await ComesTrueAsync([&] { return static_cast<bool>(place = FindNamed(name)); })) {
        throw Host::TimeoutException(Describe(ObjectsNamed(name), name));
    }
    co_return place->Position();
}

}  // namespace Fennic::Solvane
