/*
 * Converts the JSON of a motion clip into its content. `ReadClip` checks the top-level members and
 * passes each track and event to its own reader. `ReadTrack` uses the `KeyNames` table to find out
 * what is animated and where the keys are.
 */
#include "host/animation/clips/ClipJson.h"

#include "host/animation/clips/CurveJson.h"
#include "host/base/Errors.h"
#include "host/content/ValueReader.h"

#include <nlohmann/json.hpp>

#include <array>

namespace Host {
namespace {

using nlohmann::json;

/// How a track's member names what it animates. Some hold the keys themselves, others a name, with "keys" beside it.
struct KeyName {
    const char* member;
    TrackKey key;
    bool hasName;
};
constexpr std::array KeyNames{
    KeyName{"move", TrackKey::Move, false},   KeyName{"turn", TrackKey::Turn, false},
    KeyName{"scale", TrackKey::Scale, false}, KeyName{"active", TrackKey::Active, false},
    KeyName{"shape", TrackKey::Shape, true},  KeyName{"field", TrackKey::Field, true},
    KeyName{"set", TrackKey::Set, true},
};

ClipTrack ReadTrack(const json& source) {
    ClipTrack track;
    track.of = source.value("of", "");
    // The first table entry found in the track decides its kind. Only that member is then on the
    // allowed list, so "move" and "turn" need separate tracks.
    for (const KeyName& name : KeyNames) {
        if (const auto found = source.find(name.member); found != source.end()) {
            AllowMembers(source, {"of", name.member, "keys", "curve"});
            track.key = name.key;
            // For "shape", "field" and "set" the member holds the target's name and "keys" is
            // required. Otherwise the member holds the keys, and its own name, such as "move",
            // becomes the track's name.
            track.name = name.hasName ? found->get<std::string>() : name.member;
            track.curves = ReadCurves(name.hasName ? source.at("keys") : *found, source.value("curve", "linear"));
            return track;
        }
    }
    throw FormatException("A track has one of move, turn, scale, active, shape, field and set: " + source.dump());
}

ClipEvent ReadEvent(const json& source) {
    AllowMembers(source, {"at", "call", "with"});
    ClipEvent event;
    event.at = source.at("at").get<float>();
    event.call = source.at("call").get<std::string>();
    if (const auto with = source.find("with"); with != source.end()) {
        // The event owns a copy of the argument, so it does not depend on the lifetime of the
        // source document.
        event.with = std::make_shared<const json>(*with);
    }
    return event;
}

}  // namespace

MotionClip::Content ReadClip(const json& source) {
    AllowMembers(source, {"loop", "tracks", "events", "length"});
    MotionClip::Content content;
    content.loops = source.value("loop", false);
    ReadEach(source, "tracks", [&](auto&&, const json& track) { content.tracks.push_back(ReadTrack(track)); });
    ReadEach(source, "events", [&](auto&&, const json& event) { content.events.push_back(ReadEvent(event)); });
    // Without "length", the default of `Content` stays.
    if (const auto length = source.find("length"); length != source.end()) {
        content.length = length->get<float>();
    }
    return content;
}

}  // namespace Host
