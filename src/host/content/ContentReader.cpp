/*
 * Resolves what the JSON of the content names: references to objects and assets, and the calls of
 * authored events. A name with a '#' is looked up among scene objects, any other in the asset
 * store. Reading can take several passes: an asset that is not loaded yet is noted as missing, and
 * its field is set when the caller has loaded it and reads again. The entries found stay held, and
 * the reported problems remembered, until the reader is destroyed.
 */
#include "host/content/ContentReader.h"

#include "host/base/Log.h"
#include "host/base/TypeText.h"
#include "host/content/AssetStore.h"
#include "host/content/JsonLines.h"
#include "host/content/OperationChoice.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"
#include "host/objects/types/ValueType.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>

namespace Host {
namespace {

/// Sets a reference to the object, or to its first component of the wanted type.
bool SetReference(const ReferenceType& type, void* value, Object& object) {
    if (type.Set(value, &object)) {
        return true;
    }
    const auto* const sceneObject = dynamic_cast<const SceneObject*>(&object);
    // Stops at the first component that fits, so their order decides when several do.
    return sceneObject && std::ranges::any_of(sceneObject->GetAll<Component>(), [&](const Ref<Component>& component) {
               return type.Set(value, component.Get());
           });
}

/// An object's components in order, then the object itself; another object alone.
std::vector<Object*> CallableParts(Object& target) {
    std::vector<Object*> parts;
    if (const auto* const object = dynamic_cast<const SceneObject*>(&target)) {
        std::ranges::transform(object->GetAll<Component>(), std::back_inserter(parts), &Ref<Component>::Get);
    }
    // The object comes last, so a component with a fitting operation takes precedence over it in
    // ReadCall.
    parts.push_back(&target);
    return parts;
}

}  // namespace

ContentReader::~ContentReader() {
    // Takes back the one count for each entry that FindEntry has added.
    for (AssetEntry* const entry : m_held) {
        --entry->handles;
    }
}

void ContentReader::Report(const JsonPath& path, std::string_view problem) {
    const std::string place = path.ToText();
    // The key holds both place and problem: two different problems at one place are both logged,
    // while a second pass over the fields repeats neither.
    if (m_reported.insert(fmt::format("{}: {}", place, problem)).second) {
        Log::Error(fmt::format("{}: {}", PlaceInJson(m_file, place, problem), problem));
    }
}

void ContentReader::ReadReference(const std::string& name, const ReferenceType& type, void* value,
                                  const JsonPath& path) {
    const bool isObject = name.find('#') != std::string::npos;
    Object* const object = isObject ? FindObject(name, path) : FindAsset(name, type.Target(), path);
    // Without an object the field keeps its value, which is no error for an asset that is still to
    // be loaded.
    if (object && !SetReference(type, value, *object)) {
        Report(path, fmt::format("{} neither is nor has a {}.", name, ShortTypeText(type.Target())));
    }
}

// "#id" in the same file, or "Scene#id" in a scene that is loaded.
Object* ContentReader::FindObject(const std::string& name, const JsonPath& path) {
    const auto mark = name.find('#');
    const ObjectIds* ids = m_ids;
    // "#door" has its mark at 0 and is looked up in the ids of this file; "Hall#door" looks for
    // door in the scene Hall. Both callers have made sure that there is a '#'.
    if (mark > 0) {
        const auto& scenes = Stage::Running().scenes;
        const auto scene = std::ranges::find(scenes, name.substr(0, mark), &SceneRecord::name);
        ids = scene == scenes.end() || !m_knowsOtherScenes ? nullptr : &(*scene)->ids;
    }
    const std::string id = name.substr(mark + 1);
    if (!ids || !ids->contains(id)) {
        Report(path, fmt::format("There is no object {}.", name));
        return nullptr;
    }
    return ids->at(id).Get();
}

AssetEntry* ContentReader::FindEntry(const std::string& key, const std::type_info& type, const JsonPath& path) {
    bool isKnown = false;
    AssetEntry* const entry = m_assets.Find(key, type, &isKnown);
    if (!entry) {
        Report(path, isKnown ? fmt::format("{} is no {}.", key, ShortTypeText(type))
                             : fmt::format("No catalogue lists an asset \"{0}\". An object would be \"#{0}\".", key));
        return nullptr;
    }
    // An entry is counted and noted only when it is first found. One whose load did not complete
    // is therefore not handed out as missing again in the next pass.
    if (m_held.insert(entry).second) {
        ++entry->handles;
        if (!entry->isComplete) {
            m_missing.push_back(entry);
        }
    }
    return entry;
}

Object* ContentReader::FindAsset(const std::string& key, const std::type_info& type, const JsonPath& path) {
    const AssetEntry* const entry = FindEntry(key, type, path);
    return entry ? entry->object.get() : nullptr;
}

bool ContentReader::HasTemplate(const std::string& key) const {
    return m_assets.Find(key, typeid(SceneObject)) != nullptr;
}

const SceneObject* ContentReader::FindTemplate(const std::string& key, const JsonPath& path) {
    const AssetEntry* const entry = FindEntry(key, typeid(SceneObject), path);
    // Unlike FindAsset, this also asks whether the entry is complete, so a template that is only
    // partly loaded counts as not there yet.
    return entry && entry->isComplete ? dynamic_cast<const SceneObject*>(entry->object.get()) : nullptr;
}

void ContentReader::ReadEvent(const JsonTree& json, const EventType& type, void* value, const JsonPath& path) {
    if (!json.is_array()) {
        return Report(path, "A list of calls is expected.");
    }
    AnyAuthoredEvent& event = type.Event(value);
    std::vector<AuthoredCall> calls;
    int index = 0;
    for (const JsonTree& call : json) {
        // The index also counts calls that are dropped, so a reported place matches the file. One
        // bad call does not remove the others.
        ReadCall(call, event, calls, {&path, {}, index++});
    }
    event.SetCalls(std::move(calls));
}

void ContentReader::ReadCall(const JsonTree& json, AnyAuthoredEvent& event, std::vector<AuthoredCall>& calls,
                             const JsonPath& path) {
    const std::string to = TextMember(json, "to");
    const std::string name = TextMember(json, "call");
    if (to.empty() || name.empty()) {
        return Report(path, "A call needs \"to\" and \"call\".");
    }
    for (const auto& [member, value] : json.items()) {
        if (member != "to" && member != "call" && member != "with" && member != "pass") {
            Report({&path, member}, "A call has no such member.");
        }
    }
    Object* const target =
        to.find('#') == std::string::npos ? FindAsset(to, typeid(Object), path) : FindObject(to, path);
    if (!target) {
        return;
    }
    const auto fixed = json.find("with");
    // Parameters are passed only for a literal true: a missing member gives null, and neither 1
    // nor "true" compares equal to it.
    const AuthoredArgument argument{
        .fixed = fixed == json.end() ? nullptr : &*fixed,
        .passed =
            json.value("pass", JsonTree()) == true ? event.Parameters() : std::span<const std::type_info* const>(),
    };
    const std::vector<Object*> parts = CallableParts(*target);
    for (Object* const part : parts) {
        if (const auto chosen = ChooseOperation(*part, name, argument)) {
            std::shared_ptr<void> value;
            if (argument.fixed) {
                // A fixed argument goes to the first parameter, so the chosen operation must have
                // one. Problems in the value are reported below "with", and the call is added all
                // the same.
                const ValueType& parameter = *chosen->operation->parameters[0];
                value = parameter.Create();
                Read(*argument.fixed, parameter, value.get(), {&path, "with"});
            }
            calls.emplace_back(*part, *chosen, value);
            return;
        }
    }
    Report(path, fmt::format("{} has no operation {} for this. It has {}.", to, name, ListOperations(parts)));
}

}  // namespace Host
