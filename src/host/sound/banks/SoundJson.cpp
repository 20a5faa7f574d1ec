/*
 * Turns parsed JSON into the records for cues and for the project's categories, selectors,
 * controls, bus settings and tags. The two public functions walk down the document and hand its
 * parts to smaller readers, which fill structs that already hold their defaults, so a member that
 * is left out simply changes nothing. Errors from the JSON library and from the checks here rise
 * to the nearest Reading call, which puts the name of the cue, control or bus setting in front.
 * Only the relations that later code depends on are checked, such as the order of buses and of
 * curve points.
 */
#include "host/sound/banks/SoundJson.h"

#include "host/base/Errors.h"
#include "host/content/ValueReader.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <exception>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Host {
namespace {

using Json = nlohmann::json;

/// A member's value, or what `target` already holds.
template <class T>
void Read(const Json& json, const char* member, T& target) {
    // Only a missing member keeps the default. One that is present with an unsuitable type, or as
    // null, makes get_to throw.
    if (const auto found = json.find(member); found != json.end()) {
        found->get_to(target);
    }
}

/// The members of an object or the elements of a list; nothing when it is left out.
const Json& Part(const Json& json, const char* member) {
    // Static because a reference to it is returned. It is a JSON null, which loops see as empty
    // and callers can test with is_null; a member written as null is therefore treated like a
    // missing one.
    static const Json None;
    const auto found = json.find(member);
    return found == json.end() ? None : *found;
}

/// Runs `read` and names the thing that was wrong.
template <class F>
auto Reading(std::string_view what, F read) {
    // Every standard exception becomes a FormatException here, so callers have one type to catch.
    // The result of `read` is passed through, and may be void.
    try {
        return read();
    } catch (const std::exception& failure) {
        throw FormatException(fmt::format("{}: {}", what, failure.what()));
    }
}

/// Adds one track, or one for each time if "atMs" is a list.
void ReadTracks(const Json& json, std::vector<CueTrack>& tracks) {
    AllowMembers(json, {"wave", "atMs", "volume", "volumeBy", "when"});
    // Serves as a pattern that is copied for each start time. "atMs": [0, 500] gives two tracks
    // that differ only in their time, and an empty list gives none.
    CueTrack track;
    json.at("wave").get_to(track.wave);
    Read(json, "volume", track.volume);
    Read(json, "volumeBy", track.volumeBy);
    Read(json, "when", track.when);
    if (const Json& times = Part(json, "atMs"); times.is_array()) {
        for (const Json& time : times) {
            time.get_to(track.atMs);
            tracks.push_back(track);
        }
    } else {
        Read(json, "atMs", track.atMs);
        tracks.push_back(track);
    }
}

CueBeat ReadBeat(const Json& json) {
    AllowMembers(json, {"bpm", "beats", "atMs"});
    CueBeat beat;
    json.at("bpm").get_to(beat.perMinute);
    Read(json, "beats", beat.perBar);
    Read(json, "atMs", beat.atMs);
    // BeatAt divides by the beats per bar, so 0 must not get through. The negated comparison also
    // refuses a tempo that is not a number.
    if (!(beat.perMinute > 0) || beat.perBar < 1) {
        throw FormatException("A beat needs a tempo and beats above 0.");
    }
    return beat;
}

void ReadTimeLine(const Json& json, SoundCue& cue) {
    for (const auto& each : Part(json, "tracks")) {
        ReadTracks(each, cue.tracks);
    }
    for (const auto& each : Part(json, "controls")) {
        AllowMembers(each, {"name", "comment", "default"});
        CueControl& control = cue.controls.emplace_back();
        each.at("name").get_to(control.name);
        Read(each, "comment", control.comment);
        Read(each, "default", control.preset);
    }
    for (const auto& each : Part(json, "blocks")) {
        AllowMembers(each, {"name", "endMs", "next"});
        CueBlock& block = cue.blocks.emplace_back();
        Read(each, "name", block.name);
        each.at("endMs").get_to(block.endMs);
        Read(each, "next", block.next);
    }
    if (const Json& beat = Part(json, "beat"); !beat.is_null()) {
        cue.beat = ReadBeat(beat);
    }
    for (const auto& each : Part(json, "tags")) {
        AllowMembers(each, {"atMs", "tag"});
        cue.tags.push_back({each.value("atMs", 0.0), each.at("tag").get<std::string>()});
    }
    // Playback data needs the tags in order of time, whatever their order in the file. The stable
    // sort keeps tags with equal times as they were written.
    std::ranges::stable_sort(cue.tags, {}, &CueTag::atMs);
}

ControlAct ReadAct(const Json& json) {
    static const std::map<std::string, ControlAct::Target> Targets{{"volume", ControlAct::Target::Volume},
                                                                   {"pitch", ControlAct::Target::Pitch},
                                                                   {"low", ControlAct::Target::Low},
                                                                   {"high", ControlAct::Target::High},
                                                                   {"send", ControlAct::Target::Send}};
    AllowMembers(json, {"on", "bus", "to", "curve"});
    ControlAct act;
    // An unknown name makes at() throw, and the Reading call around the control turns that into a
    // FormatException.
    act.on = Targets.at(json.at("on").get<std::string>());
    Read(json, "bus", act.bus);
    Read(json, "to", act.to);
    json.at("curve").get_to(act.curve);
    // Points are compared by their first number only, so two neighbours may share it: 0, 1, 1, 2
    // passes, while 0, 2, 1 is refused.
    if (act.curve.empty() || !std::ranges::is_sorted(act.curve, {}, &std::pair<float, float>::first)) {
        throw FormatException("A curve needs points in the order of their values.");
    }
    return act;
}

/// What is left out stays as it is in `sound`.
void ReadBusSound(const Json& json, const BusSetting& setting, std::size_t bus, BusSound& sound) {
    // "name" and "reverb" are in the list because ReadBusSetting reads them from the same object.
    AllowMembers(json, {"name", "volume", "low", "high", "to", "reverb"});
    Read(json, "volume", sound.volume);
    Read(json, "low", sound.band.low);
    Read(json, "high", sound.band.high);
    for (const auto& [name, share] : Part(json, "to").items()) {
        const int target = setting.Find(name);
        // A bus may send only to buses behind it, which rules out loops. For bus 1, targets 0 and
        // 1 are refused and 2 is accepted. An unknown name gives a negative index and fails the
        // same test.
        if (target <= static_cast<int>(bus)) {
            throw FormatException(fmt::format("'{}' is no later bus than '{}'.", name, setting.buses[bus].name));
        }
        share.get_to(sound.to[static_cast<std::size_t>(target)]);
    }
}

BusSetting ReadBusSetting(const Json& json) {
    AllowMembers(json, {"buses", "snapshots"});
    BusSetting setting;
    const Json& buses = Part(json, "buses");
    // This also catches a missing "buses", since a JSON null counts as empty.
    if (buses.empty() || buses.size() > MaxBuses) {
        throw FormatException(fmt::format("A bus setting has 1 to {} buses.", MaxBuses));
    }
    // All names must be in place before any bus is read, because ReadBusSound looks up buses that
    // come later in the list.
    for (const auto& each : buses) {
        setting.buses.push_back({each.at("name").get<std::string>(), {}, {}});
    }
    // The buses' own sounds, in the order of the buses, as the starting point for each snapshot.
    std::vector<BusSound> own;
    for (std::size_t i = 0; i < buses.size(); ++i) {
        BusPlan& plan = setting.buses[i];
        ReadBusSound(buses[i], setting, i, plan.sound);
        if (const Json& reverb = Part(buses[i], "reverb"); !reverb.is_null()) {
            AllowMembers(reverb, {"seconds", "damping"});
            plan.reverb.emplace();
            Read(reverb, "seconds", plan.reverb->seconds);
            Read(reverb, "damping", plan.reverb->damping);
        }
        own.push_back(plan.sound);
    }
    for (const auto& [name, snapshot] : Part(json, "snapshots").items()) {
        // Each snapshot starts as a full copy of the buses' own sounds, with one entry for each
        // bus. If it sets only the volume of one bus, that bus keeps its band and sends, and the
        // other buses stay as they are.
        auto& sounds = setting.snapshots.emplace(name, own).first->second;
        for (const auto& [busName, sound] : snapshot.items()) {
            const int bus = setting.Find(busName);
            if (bus < 0) {
                throw FormatException(fmt::format("The snapshot '{}' names no bus '{}'.", name, busName));
            }
            ReadBusSound(sound, setting, static_cast<std::size_t>(bus), sounds[static_cast<std::size_t>(bus)]);
        }
    }
    return setting;
}

}  // namespace

SoundCue ReadSoundCue(const Json& json) {
    SoundCue cue;
    // The name is read first and on its own, so that errors in the rest of the cue can mention it.
    cue.name = Reading("cue", [&] { return json.at("name").get<std::string>(); });
    Reading(fmt::format("cue '{}'", cue.name), [&] {
        AllowMembers(json, {"name", "comment", "userData", "fromZero", "categories", "buses", "placed", "volume",
                            "releaseMs", "lengthMs", "loop", "tracks", "controls", "blocks", "beat", "tags", "stops"});
        Read(json, "comment", cue.comment);
        Read(json, "userData", cue.userData);
        Read(json, "fromZero", cue.fromZero);
        Read(json, "categories", cue.categories);
        Read(json, "buses", cue.buses);
        Read(json, "placed", cue.isPlaced);
        Read(json, "volume", cue.volume);
        Read(json, "releaseMs", cue.releaseMs);
        // Tested by hand so that a missing length stays empty and cannot be mistaken for a length
        // of 0.
        if (json.contains("lengthMs")) {
            cue.lengthMs = json.at("lengthMs").get<double>();
        }
        Read(json, "loop", cue.loops);
        ReadTimeLine(json, cue);
        const Json& stops = Part(json, "stops");
        if (!stops.is_null()) {
            AllowMembers(stops, {"cues", "categories"});
            Read(stops, "cues", cue.stopsCues);
            Read(stops, "categories", cue.stopsCategories);
        }
    });
    return cue;
}

SoundProject ReadSoundProject(const Json& json) {
    AllowMembers(json, {"categories", "selectors", "controls", "busSettings", "tags"});
    SoundProject project;
    for (const auto& each : Part(json, "categories")) {
        SoundCategory& category = project.categories.emplace_back();
        // The name is not known until this has run, so an error says only "category".
        Reading("category", [&] {
            AllowMembers(each, {"name", "controls"});
            each.at("name").get_to(category.name);
            Read(each, "controls", category.controls);
        });
    }
    Reading("selectors", [&] { Read(json, "selectors", project.selectors); });
    for (const auto& [name, each] : Part(json, "controls").items()) {
        Reading(fmt::format("control '{}'", name), [&] {
            AllowMembers(each, {"default", "acts"});
            // The entry is created under its name first and then filled in place; a missing
            // "default" leaves the struct's own preset.
            SoundControl& control = project.controls[name];
            Read(each, "default", control.preset);
            // The acts keep their order in the file, and a control without any gets an empty list.
            std::ranges::transform(Part(each, "acts"), std::back_inserter(control.acts), ReadAct);
        });
    }
    for (const auto& [name, each] : Part(json, "busSettings").items()) {
        project.busSettings[name] =
            Reading(fmt::format("bus setting '{}'", name), [&] { return ReadBusSetting(each); });
    }
    Reading("tags", [&] { Read(json, "tags", project.tags); });
    return project;
}

}  // namespace Host
