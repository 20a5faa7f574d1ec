/*
 * Teaches the value reader how content writes animation data. Curves, gradients and clips are
 * converted whole by their own readers. Timelines and call markers are first reshaped in a copy of
 * the JSON, which then goes through the usual reading of members, so the shorthand is gone before
 * that reading begins.
 */
#include "host/animation/AnimationForms.h"

#include "host/animation/clips/ClipJson.h"
#include "host/animation/clips/CurveJson.h"
#include "host/animation/states/ChartJson.h"
#include "host/animation/timelines/Timeline.h"
#include "host/content/ValueReader.h"
#include "host/objects/types/TypeRegistry.h"

#include <nlohmann/json.hpp>

namespace Host {
namespace {

using nlohmann::json;

/// The elements of a member that is a list; nothing when it is missing.
json& MembersOf(json& source, const char* name) {
    // Shared by all calls, so callers may loop over the result but must not add to it.
    static json none = json::array();
    const auto found = source.find(name);
    return found == source.end() ? none : *found;
}

void ReadChartForm(const json& source, StateChart& chart, ValueReader& reader, const JsonPath& path) {
    // Reads the address as if it stood in a field that refers to an object, so a chart finds its
    // assets in the same way as other content.
    const auto find = [&](std::string_view address) {
        Ref<Object> asset;
        reader.Read(json(address), ValueTypeOf<Ref<Object>>(), &asset, path);
        return asset;
    };
    ReadChart(source, find, chart);
}

/// Names the class of each clip's content where the track has only one to choose from.
void NameContents(json& track) {
    const Type* const type = Types().Find(TextMember(track, "$type"));
    // The content's class can only be asked of an object, so a track is made for the question and
    // dropped again.
    const auto made = type ? type->Create() : nullptr;
    const auto* const example = made ? type->Cast<TimelineTrack>(made.get()) : nullptr;
    if (!example) {
        return;  // it is reported when it is read
    }
    for (json& clip : MembersOf(track, "clips")) {
        if (const auto content = clip.find("content"); content != clip.end() && content->is_object()) {
            // `emplace` leaves an existing key alone, so a content that names its own class keeps
            // it.
            content->emplace("$type", example->ContentType());
        }
    }
    // A layer is a track within a track. It takes its parent's class unless it names one, and it
    // needs the name before the call below, which looks the class up by it. Layers within layers
    // are named in the same way.
    for (json& layer : MembersOf(track, "layers")) {
        if (layer.is_object()) {
            layer.emplace("$type", type->FullName());
            NameContents(layer);
        }
    }
}

void ReadTimelineForm(const json& source, Timeline& timeline, ValueReader& reader, const JsonPath& path) {
    // A copy, because the names are written into it and the source is const.
    json whole = source;
    for (json& track : MembersOf(whole, "tracks")) {
        NameContents(track);
    }
    reader.ReadMembers(whole, TypeOf<Timeline>(), &timeline, path);
}

void ReadCallForm(const json& source, CallMarker& marker, ValueReader& reader, const JsonPath& path) {
    json fields = source;
    // This value stays raw JSON in the marker. It is taken out here so that `ReadMembers` does not
    // meet it.
    if (const auto with = fields.find("with"); with != fields.end()) {
        marker.with = std::make_shared<const json>(std::move(*with));
        fields.erase(with);
    }
    reader.ReadMembers(fields, TypeOf<CallMarker>(), &marker, path);
}

}  // namespace

void SetAnimationForms() {
    // The `auto&&...` swallows the reader and the path, which the first three forms do not need.
    ValueReader::SetForm<Curve>([](const json& source, Curve& curve, auto&&...) { curve = ReadCurve(source); });
    ValueReader::SetForm<Gradient>(
        [](const json& source, Gradient& gradient, auto&&...) { gradient = ReadGradient(source); });
    ValueReader::SetForm<MotionClip>(
        [](const json& source, MotionClip& clip, auto&&...) { clip.Fill(ReadClip(source)); });
    ValueReader::SetForm<StateChart>(ReadChartForm);
    ValueReader::SetForm<Timeline>(ReadTimelineForm);
    ValueReader::SetForm<CallMarker>(ReadCallForm);
}

}  // namespace Host
