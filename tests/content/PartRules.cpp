// Parts that load without complaint and then do nothing, because something beside them is missing.
#include "content/Solids.h"
#include "engine/core/values/StateConditionTrigger.h"
#include "engine/core/values/StateWatcher.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "game/devices/puzzle/checks/PuzzleChecker.h"
#include "game/devices/puzzle/checks/PuzzleListOrderValidator.h"
#include "game/devices/scene/gauges/TweenFillableIndicator.h"
#include "game/interaction/sight/GazeableObject.h"
#include "game/interaction/sockets/InteractionTagFilteredInteractors.h"
#include "game/investigation/probe_log/diagram/ProbeLogProgress.h"
#include "host/base/ReadText.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/MeshVisual.h"
#include "sound/game/SoundScenes.h"
#include "sound/placed/FNSSource.h"

#include <nlohmann/json.hpp>

#include <regex>

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane;
using Fennic::Velin::StateWatcherCondition;
using Puzzle::PuzzleListOrderValidator;
using Socket = Fennic::Solvane::Interaction::InteractionTagFilteredSocketInteractor;

// Looks for parts whose partner is missing: a condition without an evaluator, a socket without
// tags, a mesh without materials, a sound without a start. Some rules read the loaded objects, and
// others search the text of the file, since references such as "#door" and the calls of events are
// written there. ReferenceTo turns a component into such a reference, and IsEvaluatedByOthers,
// IsAskedToCheck and IsNamedByOthers search with it. Several rules judge scenes only, because a
// template may get the missing partner from the scene that uses it.
CONTENT_RULE(ComponentsOfATemplateAreNotAddedAgain) {
    const auto all = content.All<Host::Component>();
    std::set<const Host::Component*> written;
    for (const auto& [component, place] : all) {
        // The addresses tell the components that the content lists from others found on the same
        // objects. The set has to be complete before the second loop asks it.
        written.insert(&component);
    }
    for (const auto& [component, place] : all) {
        // Matches a component of exactly the same type that the content does not list, which is
        // taken to come from the template. The component being checked is in `written`, so it
        // never matches itself.
        const auto isFromTemplate = [&](const Host::Ref<Host::Component>& other) {
            return !written.contains(other.Get()) && &Host::TypeOf(*other) == &Host::TypeOf(component);
        };
        if (std::ranges::any_of(component.Self()->GetAll<Host::Component>(), isFromTemplate) &&
            !content.Source(place).contains("$part")) {
            content.Report(place,
                           fmt::format("The template has a {} already. To change that one, write \"$part\": true.",
                                       Host::TypeOf(component).Name()));
        }
    }
}

/// Returns how the file of this component refers to its object: "#door". Empty if it cannot.
std::string ReferenceTo(const Content& content, const Place& component) {
    const auto end = component.path.rfind(".$components");  // the root of a template has no path of its own
    // Cuts the path at its last ".$components", which leaves the object that owns the component,
    // even when objects are nested. An object with the "$id" "door" gives "#door".
    const auto object = content.Source({component.file, end == std::string::npos ? "" : component.path.substr(0, end)});
    return object.contains("$id") ? "#" + object["$id"].get<std::string>() : "";
}

/// Whether the file has somebody who evaluates this condition: a field that names its object, or a ForceEvaluate. Other
/// calls, such as SetActive, do not.
bool IsEvaluatedByOthers(const Content& content, const Place& watcher) {
    // Without an "$id" the reference is empty and nothing can name the object, so the result is
    // false whatever the pattern finds.
    const std::string reference = ReferenceTo(content, watcher);
    // The pattern finds the quoted reference unless a "call" of something other than ForceEvaluate
    // follows it. A field holding "#door" matches, and so does "#door" followed by the call
    // ForceEvaluate, but "#door" followed by the call SetActive does not.
    const std::regex asking("\"" + reference + "\"(?!,\\s*\"call\": *\"(?!ForceEvaluate\"))");
    return !reference.empty() && std::regex_search(Host::ReadText(watcher.file), asking);
}

/// Whether the object stands below one with components or a template, which may switch it on. `object` is its place in
/// the flattened scene.
bool CanBeSwitchedFromAbove(const nlohmann::json& values, const std::string& object) {
    // From "/$objects/0/$children/2" this makes "/$objects/0". A top-level object has no
    // "/$children" in its path, so the whole path comes back, equals `object`, and the answer is
    // false. Only the direct parent is looked at, not those further up.
    const std::string parent = object.substr(0, object.rfind("/$children"));
    return parent != object &&
           (values.contains(parent + "/$components/0/$type") || values.contains(parent + "/$template"));
}

CONTENT_RULE(WhatIsOffCanBeSwitchedOn) {
    constexpr std::string_view Active = "/$active";
    for (const Tree& tree : content.Trees()) {
        // A tree that is not a scene gets an empty document, so the loop below finds nothing to
        // report in it.
        const std::string text = tree.isScene ? Host::ReadText(tree.place.file) : "{}";
        // Flattening turns the nested objects into one map from path to value. The members of one
        // object can then be looked up by adding "/$id" or "/$name" to its path.
        const nlohmann::json values = nlohmann::json::parse(text).flatten();
        for (const auto& [path, value] : values.items()) {
            // For a path that does not end in "/$active" this is empty, and the test below skips
            // it. Only a literal false goes further.
            const std::string object = path.substr(0, path.ends_with(Active) ? path.size() - Active.size() : 0);
            const std::string id = values.value(object + "/$id", "");
            if (object.empty() || value != false) {
                continue;
            }
            const std::string name =
                values.value(object + "/$name", values.value(object + "/$template", "This object"));
            // The closing quote belongs to the search. Without it, a mention of "#door2" would
            // pass for one of "#door".
            if (!id.empty() && !text.contains("#" + id + "\"")) {
                content.Report(Place::At(tree.place.file, object),
                               fmt::format("\"{}\" is off, and nothing mentions \"#{}\" to switch it on.", name, id));
            } else if (id.empty() && !CanBeSwitchedFromAbove(values, object)) {
                content.Report(
                    Place::At(tree.place.file, object),
                    fmt::format("\"{}\" is off for good: it has no \"$id\" by which an event could switch it "
                                "on, and no component above it that does.",
                                name));
            }
        }
    }
}

CONTENT_RULE(ConditionsAreWatched) {
    for (const auto& [watcher, place] : content.All<StateWatcherCondition>()) {
        // Either is enough: the watcher evaluates itself in the loop, or its file holds a
        // reference that IsEvaluatedByOthers accepts.
        if (!FieldOf<bool>(watcher, "m_evaluateInLoop") && !IsEvaluatedByOthers(content, place)) {
            content.Report(place,
                           "The condition is looked at only once, at the start. It needs \"m_evaluateInLoop\": true, "
                           "or somebody who calls ForceEvaluate.");
        }
    }
}

CONTENT_RULE(KeypadsTakeTheirWholeSolution) {
    for (const auto& [validator, place] : content.All<PuzzleListOrderValidator>()) {
        const auto& solution = FieldOf<std::vector<PuzzleListOrderValidator::Element>>(validator, "m_correctPartList");
        const int room = FieldOf<int>(validator, "m_stackedPartMax");
        // A solution of 5 keys with room for 4 is reported, while one of exactly 4 fits.
        if (std::ssize(solution) > room) {
            content.Report(
                place / "m_correctPartList",
                fmt::format("Nobody can enter it: it has {} keys, and m_stackedPartMax is {}.", solution.size(), room));
        }
    }
}

/// Whether an event of the same file calls `Check` on this checker.
bool IsAskedToCheck(const Content& content, const Place& checker) {
    // "to" and "call" have to stand next to each other in this order, and the quote after Check
    // keeps out longer names that begin with it.
    const std::regex call("\"to\": *\"" + ReferenceTo(content, checker) + "\", *\"call\": *\"Check\"");
    return std::regex_search(Host::ReadText(checker.file), call);
}

CONTENT_RULE(EnteredKeysAreChecked) {
    std::set<std::string> checked;  // the names of the validators, as a scene can check that of a template
    for (const auto& [checker, place] : content.All<Puzzle::PuzzleChecker>()) {
        const auto& validator = FieldOf<Host::Ref<Puzzle::PuzzleValidatorBase>>(checker, "m_puzzleValidator");
        // A checker counts only if it has a validator and an event asks it to check. Being
        // connected is not enough, as the validator would still wait for the call.
        if (validator && IsAskedToCheck(content, place)) {
            checked.insert(validator->ObjectName());
        }
    }
    for (const auto& [validator, place] : content.All<PuzzleListOrderValidator>()) {
        // There are two ways to be checked: the validator knows its own checker, or the loop above
        // has found one that is asked to check a validator of this name. That loop has to finish
        // first, since the two may stand in different files.
        if (!FieldOf<Host::Ref<Puzzle::PuzzleChecker>>(validator, "m_puzzleChecker") &&
            !checked.contains(validator.ObjectName())) {
            content.Report(place, "Nothing checks its keys: it needs its m_puzzleChecker.");
        }
    }
}

CONTENT_RULE(SocketsTakeSomething) {
    ForAll<Socket>(content, [&](const Socket& socket, const Tree& tree) {
        // An empty list matters only while m_tagLimited is on, because the list is what the limit
        // lets through.
        if (tree.isScene && FieldOf<bool>(socket, "m_tagLimited") &&
            FieldOf<std::vector<Host::Ref<Interaction::DataInteractionTag>>>(socket, "m_tagList").empty()) {
            content.Report(content.PlaceOf(socket),
                           fmt::format("\"{}\" takes nothing: list its tags in m_tagList, or write "
                                       "\"m_tagLimited\": false.",
                                       socket.ObjectName()));
        }
    });
}

CONTENT_RULE(LooksAreNoticed) {
    std::set<std::string> watched;  // the scenes with a manager, and those that are there together with one
    ForAll<Gaze::GazeManager>(content, [&](const auto&, const Tree& tree) { watched.insert(tree.name); });
    for (const Tree& tree : content.Trees()) {
        // Scenes that are loaded together share a manager, so one watched scene marks its whole
        // group. A tree that is not a scene gets an empty group and changes nothing.
        const auto together = tree.isScene ? WithAddedScenes(content, {tree.name}) : std::set<std::string>();
        if (std::ranges::any_of(together, [&](const auto& scene) { return watched.contains(scene); })) {
            watched.insert(together.begin(), together.end());
        }
    }
    ForAll<Gaze::GazeableObject>(content, [&](const auto& thing, const Tree& tree) {
        if (tree.isScene && !watched.contains(tree.name)) {
            content.Report(
                content.PlaceOf(thing),
                fmt::format("\"{}\" does not notice a look: the scene has no GazeManager.", thing.ObjectName()));
        }
    });
}

CONTENT_RULE(SoundScenesHaveTheirPlace) {
    constexpr std::string_view Ending = "_sound";
    for (const Tree& tree : content.Trees()) {
        // For "hall_sound" the ending is cut off, and SoundSceneOf("hall") has to give
        // "hall_sound" back. A different answer means that the scene is not the one belonging to
        // that name.
        if (tree.isScene && tree.name.ends_with(Ending) &&
            FNSound::SoundSceneOf(tree.name.substr(0, tree.name.size() - Ending.size())) != tree.name) {
            content.Report(tree.place, "No place loads this scene. Put its sounds into the scene of the place itself.");
        }
    }
}

CONTENT_RULE(TriggersAreEvaluated) {
    for (const auto& [trigger, place] : content.All<Fennic::Velin::StateConditionTrigger>()) {
        const std::string reference = ReferenceTo(content, place);
        // The empty reference has to be ruled out first, because every target ends with an empty
        // text and an unrelated Evaluate would then count. The calls of the whole content are
        // searched, not just those of this file.
        if (reference.empty() || std::ranges::none_of(content.Calls(), [&](const Call& call) {
                return call.operation == "Evaluate" && call.target.ends_with(reference);
            })) {
            content.Report(place, "The condition is never looked at: an event has to call Evaluate.");
        }
    }
}

CONTENT_RULE(MeshesAreShown) {
    ForAll<Host::MeshVisual>(content, [&](const auto& visual, const Tree& tree) {
        // A RadarChart on the same object is accepted in place of an authored mesh.
        const bool isDrawnByCode = visual.Self()->template Get<UI::CorrelationDiagram::RadarChart>() != nullptr;
        if (tree.isScene && !visual.GetMesh() && !isDrawnByCode) {
            content.Report(content.PlaceOf(visual),
                           fmt::format("\"{}\" shows nothing: its MeshVisual has no m_mesh.", visual.ObjectName()));
        }
    });
    for (const auto& [visual, place] : content.All<Host::MeshVisual>()) {
        // A file with an array "$objects" is a scene. This loop goes over places instead of trees,
        // so it has to ask the file itself.
        const bool isOfScene = content.Source({place.file, "$objects"}).is_array();
        // One call of SetMaterial excuses the whole file, whichever object it is meant for.
        const bool isPaintedLater = std::ranges::any_of(content.Calls(), [&](const Call& call) {
            return call.operation == "SetMaterial" && call.place.file == place.file;
        });
        // A visual without a mesh is left to the loop above, and one that is disabled is not
        // expected to show.
        if (isOfScene && visual.GetMesh() && visual.IsEnabled() && visual.SharedMaterials().empty() &&
            !isPaintedLater) {
            content.Report(place, "It shows nothing: it has no m_materials.");
        }
    }
}

/// Whether something else in the file names the object of this component.
bool IsNamedByOthers(const Content& content, const Place& component) {
    const std::string reference = "\"" + ReferenceTo(content, component) + "\"";
    const auto count = [&](const std::string& text) {
        std::size_t found = 0;
        for (std::size_t at = 0; (at = text.find(reference, at)) != text.npos; ++at) {
            ++found;
        }
        return found;
    };
    // Mentions inside the component itself do not count. If "#door" stands three times in the file
    // and once in the component, somebody else names it. The size is 2 when there is no "$id", as
    // only the two quotes are left, and the answer is then false.
    return reference.size() > 2 && count(Host::ReadText(component.file)) > count(content.Source(component).dump());
}

CONTENT_RULE(WatchersAreOn) {
    ForAll<StateWatcherCondition>(content, [&](const auto& watcher, const Tree& tree) {
        const Place object = content.PlaceOf(watcher);
        const auto& parent = watcher.Place()->Parent();
        // "$components" is added because ReferenceTo cuts the path there and so arrives at this
        // object. It also makes IsNamedByOthers discount mentions by the object's own components.
        // A watcher further up, active or not, excuses this one, since it may switch it on.
        if (tree.isScene && !watcher.Self()->IsActiveSelf() && !IsNamedByOthers(content, object / "$components") &&
            !(parent && parent->Self()->template GetAbove<StateWatcherCondition>(Host::Inactive::Include))) {
            content.Report(object,
                           fmt::format("\"{}\" is off, so its condition is never looked at.", watcher.ObjectName()));
        }
    });
}

CONTENT_RULE(SourcesAreStarted) {
    constexpr float Head = 0.2f;  // of the listener, who starts a source by entering its trigger
    for (const auto& [source, place] : content.All<FNSound::FNSSource>()) {
        const bool isOfScene = content.Source({place.file, "$objects"}).is_array();
        const auto zone = source.Self()->template Get<Host::Collider>();
        // Without a trigger the size is zero, so the comparison with Head below fails and the zone
        // does not count as a start.
        const glm::vec3 size = zone && zone->IsTrigger() ? BoundsOf(*zone).Size() : glm::vec3();
        // The smallest side decides. A trigger of 3 by 2 by 0.1 does not count, as 0.1 is less
        // than Head and the listener could pass through without being noticed inside.
        const bool startsItself = source.PlayOnEnable || source.PlayOnMove || source.PlayOnRotate ||
                                  std::min({size.x, size.y, size.z}) > Head;
        if (isOfScene && !startsItself && !content.Source(place).contains("$part") &&
            !IsNamedByOthers(content, place)) {
            content.Report(place,
                           "Nothing starts it: it needs \"PlayOnEnable\": true, or an event that calls PlaySound.");
        }
    }
}

CONTENT_RULE(SequencesOfScenesArePlayed) {
    for (const auto& [sequence, place] : content.All<Fennic::Velin::BaseSequenceComponent>()) {
        // An entry with "$part" changes a component that the template brought along, so it is not
        // judged here.
        if (content.Source({place.file, "$objects"}).is_array() && !content.Source(place).contains("$part") &&
            !IsNamedByOthers(content, place)) {
            content.Report(place, "Nobody plays this sequence: an event has to call Play.");
        }
    }
}

CONTENT_RULE(MarksDoSomething) {
    ForAll<Fennic::Solvane::Indicator::TweenFillableIndicator>(content, [&](const auto& mark, const Tree& tree) {
        const Place object = content.PlaceOf(mark);
        // An object without an m_onComplete of its own still passes if something else in the file
        // names it.
        if (tree.isScene && FieldOf<Host::AuthoredEvent<>>(mark, "m_onComplete").Calls().empty() &&
            !IsNamedByOthers(content, object / "$components")) {
            content.Report(object, fmt::format("\"{}\" does nothing: it has no m_onComplete.", mark.ObjectName()));
        }
    });
}

CONTENT_RULE(PuzzlesOpenSomething) {
    ForAll<Puzzle::BasePuzzleChecker>(content, [&](const auto& checker, const Tree& tree) {
        // Only the scene is held to this, where the event's targets are known. An event that is
        // present but has no calls counts as missing.
        if (tree.isScene && FieldOf<Host::AuthoredEvent<>>(checker, "m_successEvent").Calls().empty()) {
            content.Report(content.PlaceOf(checker),
                           fmt::format("\"{}\" opens nothing: it has no m_successEvent.", checker.ObjectName()));
        }
    });
}

}  // namespace
}  // namespace ContentCheck
