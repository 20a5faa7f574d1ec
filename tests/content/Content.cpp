/*
 * Loads a content folder, gathers what the rules ask about, and runs the rules on it. The
 * constructor sets the order: it scans the JSON files, starts a world, loads the assets, builds
 * scenes and templates, and then calls the rules. Reflection over loaded objects fills the records
 * and most texts, while the scan of the files fills the sources and calls. Each find keeps a
 * Place, a file and a path within it, from which Report makes a readable fault. Try turns
 * exceptions into faults, so that one bad file or rule does not hide the others.
 */
#include "content/Content.h"

#include "debug/DebugTypes.h"
#include "game/GameTypes.h"
#include "host/base/FindFiles.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/base/ReadText.h"
#include "host/content/AssetStore.h"
#include "host/content/JsonFile.h"
#include "host/content/JsonLines.h"
#include "host/content/SceneLoader.h"
#include "host/content/TreeReader.h"
#include "host/objects/Component.h"
#include "host/objects/Stage.h"

#include <nlohmann/json.hpp>

#include <regex>

namespace ContentCheck {
namespace {

using Host::ValueKind;
using nlohmann::json;

// A static within a function is built on the first call, so rules can be added during static
// initialisation, whichever source file comes first.
std::vector<void (*)(Content&)>& Rules() {
    static std::vector<void (*)(Content&)> rules;
    return rules;
}

bool IsScene(const Host::AssetEntry& entry) {
    return entry.typeName == "Scene";
}

bool IsTemplate(const Host::AssetEntry& entry) {
    return entry.typeName == "Host.SceneObject";
}

}  // namespace

// The result carries no news; it lets a call serve as the initialiser of a variable.
bool AddRule(void (*rule)(Content&)) {
    Rules().push_back(rule);
    return true;
}

// The dot stands between two names, not before the first: "" / "a" gives "a", and "a" / "b" gives
// "a.b".
Place Place::operator/(std::string_view member) const {
    return {file, fmt::format("{}{}{}", path, path.empty() ? "" : ".", member)};
}

Place Place::operator/(std::size_t index) const {
    return {file, fmt::format("{}[{}]", path, index)};
}

// Turns a JSON pointer into a path: "/$objects/3/m_list" becomes "/$objects[3]/m_list", then
// ".$objects[3].m_list", and loses its first dot. Numbers have to go first, while their slash
// still marks them. "/2/x" becomes "[2].x", with no dot to drop.
Place Place::At(std::string file, const std::string& pointer) {
    static const std::regex index("/(\\d+)");
    std::string path = std::regex_replace(pointer, index, "[$1]");
    std::ranges::replace(path, '/', '.');
    return {std::move(file), path.starts_with('.') ? path.substr(1) : path};
}

Content::Content(const std::string& folder) : m_folder(folder) {
    // Subscribed before any reading starts, so that whatever the loaders log above the plain level
    // becomes a fault.
    m_listening = Host::Log::MessagesAsObservable().Subscribe([this](const Host::LogMessage& message) {
        if (message.type != Host::LogType::Log) {
            ReportLoading(message.text);
        }
    });
    // The flag is set after ScanFile returns, so an exception leaves it false. The loop still goes
    // through the remaining files, to report all unreadable ones in one run; after that, neither
    // world nor rules are started.
    bool isReadable = true;
    for (const auto& file : Host::FindFiles(folder, "*.json")) {
        bool isFileReadable = false;
        Try({}, [&] { ScanFile(file), isFileReadable = true; });
        isReadable &= isFileReadable;
    }
    if (!isReadable) {
        return;  // whatever refers to such a file would be reported, too
    }
    m_world.emplace(
        Host::WorldOptions{.application = {.contentFolder = folder},
                           .types = {Fennic::Solvane::RegisterGameTypes, Fennic::Solvane::RegisterDebugTypes}});
    for (const auto& entry : Host::AssetStore::Running().Entries()) {
        // Noted before the asset is loaded, so the address of one that fails is still known, and
        // references to it are not faulted as well.
        m_addresses.insert(entry->address);
        Try({entry->file}, [&] { LoadAsset(*entry); });
    }
    BuildTrees();
    for (const auto rule : Rules()) {
        // Each rule has its own Try, so the next one runs even if this one throws. The text stands
        // where a file name would.
        Try({"A rule has failed"}, [&] { rule(*this); });
    }
}

Content::~Content() = default;

// ---- Faults ----

void Content::Report(const Place& place, std::string_view problem) {
    std::string name;  // that of the object, as authors do not count to "$objects[14]"
    if (const auto components = place.path.rfind("$components"); components != std::string::npos) {
        // Cuts the path before the last "$components", with its dot:
        // "$objects[3].$components[0].m_x" leaves "$objects[3]". At the root of a template the
        // path starts with "$components", and the minimum keeps the subtraction from going below
        // 0; the empty path then means the whole file.
        const json object =
            Source({place.file, place.path.substr(0, components - std::min<std::size_t>(components, 1))});
        name = object.contains("$name") ? fmt::format(" ({})", object["$name"].dump()) : "";
    }
    AddFault(fmt::format("{}{}: {}", Host::PlaceInJson(place.file, place.path, problem), name, problem));
}

/// Loaders write "FILE:LINE: PATH: PROBLEM", or only a sentence.
void Content::ReportLoading(const std::string& text) {
    // From "a.json:12: $objects[3]: No such type" it takes the file, the path and the problem; the
    // line is dropped, as Report finds it again from the path. [^] also matches line breaks, so a
    // problem may have several lines. A path that does not start with "$" fails to match, and the
    // text is kept whole.
    static const std::regex place(R"((.*\.json):\d+: (\$.*?): ([^]*))");
    std::smatch parts;
    if (std::regex_match(text, parts, place)) {
        Report({parts[1], parts[2]}, parts.str(3));
    } else {
        AddFault(text);
    }
}

void Content::Try(const Place& place, const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& failure) {
        // A message that already names the file is kept as it is; otherwise Report puts the place
        // in front.
        const bool namesItsPlace = place.file.empty() || std::string_view(failure.what()).contains(place.file);
        namesItsPlace ? AddFault(failure.what()) : Report(place, failure.what());
    }
}

void Content::Remark(const Place& place, std::string_view remark) {
    m_remarks.insert(Shortened(fmt::format("{}: note: {}", Host::PlaceInJson(place.file, place.path), remark)));
}

void Content::AddFault(std::string fault) {
    m_faults.insert(Shortened(std::move(fault)));
}

/// Writes the content folder as "content".
std::string Content::Shortened(std::string text) const {
    // The step forward keeps the search from finding its own replacement: with a folder named
    // "content" the loop would otherwise not end.
    for (std::size_t at = 0; (at = text.find(m_folder, at)) != text.npos; ++at) {
        text.replace(at, m_folder.size(), "content");
    }
    return text;
}

// ---- Loading ----

void Content::LoadAsset(Host::AssetEntry& entry) {
    if (IsScene(entry)) {
        return;
    }
    // Templates are loaded here for the faults that this brings up, but get no record: BuildTrees
    // adds their components, with exact paths.
    const Host::Object& asset = *Host::AssetStore::Running().LoadNow(entry);
    if (const Host::Type* const type = Host::FindType(typeid(asset)); type && !IsTemplate(entry)) {
        // The cast gives the address of the complete object, whatever base the reference has.
        // PlaceOfAsset compares the same kind of address.
        AddRecord(*type, dynamic_cast<const void*>(&asset), {entry.file});
    }
}

// Lives from BuildTree until the fields are read, as the reader is needed in both passes.
struct Content::TreeFile {
    TreeFile(const std::string& name, Host::SceneRecord& record)
        : file(name), source(Host::ReadJson(name)), reader(Host::AssetStore::Running(), name, record, record.ids) {}

    std::string file;
    json source;
    Host::TreeReader reader;
};

// All scenes stand before the first field is read, as one may name the objects of another. Templates are built once
// more, because only their reader knows where each component is written.
void Content::BuildTrees() {
    std::vector<std::unique_ptr<TreeFile>> files;
    const auto build = [&](const std::string& name, const std::string& file, bool isScene) {
        // A missing file is blamed on the catalogue row that names it. With no such row the build
        // goes ahead, and Try reports how the reading fails.
        if (const std::string row = exists(std::filesystem::path(file)) ? "" : RowOf({file}); !row.empty()) {
            return AddFault(fmt::format("{}: {} is not there.", row, file));
        }
        Try({}, [&] { BuildTree({name, {file}, isScene, std::make_shared<Host::SceneRecord>()}, files); });
    };
    for (const std::string& name : Host::ProjectFile::Read().scenes) {
        build(name, Host::SceneLoader::Running().FileOf(name), true);
    }
    for (const auto& entry : Host::AssetStore::Running().Entries()) {
        if (IsScene(*entry) || (IsTemplate(*entry) && entry->isComplete)) {
            build(IsScene(*entry) ? entry->Name() : entry->address, entry->file, IsScene(*entry));
        }
    }
    for (const auto& each : files) {
        each->reader.ReadFields();
        for (const auto& [component, fields, path] : each->reader.Components()) {
            AddRecord(Host::TypeOf(*component), dynamic_cast<const void*>(component), {each->file, path});
        }
    }
}

void Content::BuildTree(Tree tree, std::vector<std::unique_ptr<TreeFile>>& files) {
    tree.objects->name = tree.name;
    tree.objects->isLive = false;
    Host::Stage::Running().scenes.push_back(tree.objects);
    TreeFile& file = *files.emplace_back(std::make_unique<TreeFile>(tree.place.file, *tree.objects));
    if (tree.isScene) {
        // The services' template is named outside any component field, so reflection would miss
        // this text. It has no owner type for the same reason.
        if (const std::string from = file.reader.ReadServices(file.source).from; !from.empty()) {
            m_texts.push_back({from, tree.place / "$services", nullptr, "$services"});
        }
        const json& objects = Host::MemberOf(file.source, "$objects");
        file.reader.BuildObjects(objects, nullptr, {nullptr, "$objects"});
        NotePlaces(objects, tree.objects->roots, nullptr, tree.place / "$objects");
    } else {
        Host::Transform* const root = file.reader.BuildObject(file.source, nullptr, {}).Place();
        // A template's file is its root object, so the root's path is empty and the list below it
        // starts at "$children".
        m_places[root] = tree.place;
        NotePlaces(Host::MemberOf(file.source, "$children"), root->Children(), root, tree.place / "$children");
    }
    // Comes last, so a tree whose building throws is not listed, and HasScene does not find it.
    m_trees.push_back(std::move(tree));
}

/// The objects of the list are the last ones that were built; those before them come from the parent's template.
void Content::NotePlaces(const json& objects, std::span<Host::Transform* const> built, Host::Transform* parent,
                         const Place& place) {
    const auto isAdded = [](const json& object) { return object.is_object() && !object.contains("$part"); };
    const auto added = static_cast<std::size_t>(std::ranges::count_if(objects, isAdded));
    // With five objects built and two added by this file, the file's own start at index 3. The
    // minimum prevents a wrap below 0 if fewer were built than written.
    std::size_t next = built.size() - std::min(added, built.size());
    for (std::size_t i = 0; i < objects.size(); ++i) {
        Host::Transform* object = nullptr;
        if (isAdded(objects[i])) {
            object = next < built.size() ? built[next++] : nullptr;
        } else if (parent) {
            // A "$part" changes an object that the parent already has, so it is found by name and
            // does not advance the count. In a scene's top list there is no parent to search.
            object = parent->Child(Host::TextMember(objects[i], "$part")).Get();
        }
        if (object) {
            // Uses the index in the JSON list, which differs from the child's index as soon as a
            // template brings children of its own.
            m_places[object] = place / i;
            NotePlaces(Host::MemberOf(objects[i], "$children"), object->Children(), object, place / i / "$children");
        }
    }
}

// ---- What only the text of a file shows ----

// Of a member that is given twice, a parser silently keeps the last.
void Content::ScanFile(const std::string& file) {
    const auto source = std::make_shared<json>(Host::ReadJson(file));
    // Stored before the scans, because Report looks up object names through Source.
    m_sources[file] = source;
    ScanCalls(*source, {file});
    std::set<std::string> members;
    for (const auto& [path, line] : Host::LinesOfJson(Host::ReadText(file))) {
        if (!members.insert(path).second) {
            Report({file, path}, "This member is given twice.");
        }
    }
}

// Authored events, the events of clips and the markers of timelines all write their calls alike.
void Content::ScanCalls(const json& source, const Place& place) {
    const std::string call = Host::TextMember(source, "call");
    if (const std::string with = Host::TextMember(source, "with"); !call.empty() && !with.empty()) {
        m_texts.push_back({with, place / "with", nullptr, call});
    }
    if (!call.empty()) {
        // Keeps the argument as JSON, so the text "door" retains its quotes and differs from a
        // number or a bare word. The text list above takes it without them.
        m_calls.push_back(
            {Host::TextMember(source, "to"), call, source.contains("with") ? source["with"].dump() : "", place});
    }
    std::size_t index = 0;
    for (const auto& [name, element] : source.items()) {
        if (element.is_structured()) {
            ScanCalls(element, source.is_array() ? place / index : place / name);
        }
        // Counts plain values too, so that the index stays the element's position in the array.
        ++index;
    }
}

// ---- The records and texts that rules ask for ----

void Content::AddRecord(const Host::Type& type, const void* object, const Place& place) {
    // The outer record goes in before its parts. A first field can share the address of its
    // record, and PlaceOfAsset, which takes the first match, then finds the outer one.
    m_records.push_back({&type, const_cast<void*>(object), place});
    type.ForEachField(m_records.back().object, [&](const Host::Field& field, void* part) {
        AddValue(*field.type, field.In(part), {{}, place / field.name, &type, std::string(field.name)});
    });
}

// `field` tells where the value stands.
void Content::AddValue(const Host::ValueType& type, const void* value, const Text& field) {
    // Elements get a place of their own but keep the owner and name of the field that holds the
    // list or map.
    const auto at = [&](Place place) { return Text{{}, std::move(place), field.owner, field.name}; };
    switch (type.Kind()) {
        case ValueKind::Text:
            if (const std::string& text = type.As<Host::TextType>().Text(value); !text.empty()) {
                m_texts.push_back({text, field.place, field.owner, field.name, type.Info() != typeid(std::string)});
            }
            return;
        case ValueKind::Record:
            return AddRecord(type.As<Host::RecordType>().Record(), value, field.place);
        case ValueKind::Optional:
            if (const void* const present = type.As<Host::OptionalType>().Get(value)) {
                AddValue(type.As<Host::OptionalType>().Element(), present, field);
            }
            return;
        case ValueKind::Shared:
            if (const void* const record = type.As<Host::SharedType>().Get(value)) {
                // Asks for the type of the record that is there, so the fields of a derived class
                // are visited, too.
                AddRecord(type.As<Host::SharedType>().TypeOfRecord(value), record, field.place);
            }
            return;
        case ValueKind::List: {
            const auto& list = type.As<Host::ListType>();
            std::size_t index = 0;
            return list.ForEach(value,
                                [&](const void* each) { AddValue(list.Element(), each, at(field.place / index++)); });
        }
        case ValueKind::Map: {
            const auto& map = type.As<Host::MapType>();
            return map.ForEach(value, [&](const void* key, const void* each) {
                const std::string name = map.Key().Kind() == ValueKind::Text
                                             ? map.Key().As<Host::TextType>().Text(key)
                                             : std::to_string(map.Key().As<Host::IntegerType>().Get(key));
                // Even a number is added as a member name, giving "m_map.7" and not "m_map[7]",
                // because JSON writes map keys as names.
                AddValue(map.Element(), each, at(field.place / name));
            });
        }
        case ValueKind::Reference:  // only a record that is written in its place; objects and assets come by themselves
            if (const auto* const record = type.As<Host::ReferenceType>().Reference(value).Record()) {
                AddRecord(Host::TypeOf(*record->type), record->key, field.place);
            }
            return;
        default:
            return;
    }
}

json Content::Source(const Place& place) const {
    // An empty path means the whole file, and a path such as "[2].x" gets its first slash from the
    // bracket. An unknown file or member gives null, on which callers can still ask contains().
    std::string pointer = place.path.empty() || place.path.starts_with('[') ? "" : "/";
    for (const char letter : place.path) {  // "$objects[3].m_list" becomes "/$objects/3/m_list"
        if (letter != ']') {
            pointer += letter == '.' || letter == '[' ? '/' : letter;
        }
    }
    const auto source = m_sources.find(place.file);
    return source == m_sources.end() ? json() : source->second->value(json::json_pointer(pointer), json());
}

// Objects that come from a nested template have no noted place. The climb then ends at the nearest
// ancestor that this file wrote, which is where an author can act on the fault.
Place Content::PlaceOf(const Host::Component& component) const {
    for (Host::Ref<Host::Transform> object = component.Place(); object; object = object->Parent()) {
        if (const auto found = m_places.find(object.Get()); found != m_places.end()) {
            return found->second;
        }
    }
    return {};
}

Place Content::PlaceOfAsset(const Host::Object& asset) const {
    const auto found = std::ranges::find(m_records, dynamic_cast<const void*>(&asset), &Record::object);
    return found == m_records.end() ? Place() : found->place;
}

std::string Content::RowOf(const Place& file) const {
    for (const auto& entry : Host::AssetStore::Running().Entries()) {
        // For other files the JSON stays null, with size 0, so the catalogue is not read and the
        // inner loop does not run.
        const json rows = entry->file == file.file ? Host::ReadJson(entry->catalogue) : json();
        for (std::size_t i = 0; i < rows.size(); ++i) {
            if (Host::TextMember(rows[i], "address") == entry->address) {
                const std::string path = fmt::format("[{}]", i);
                const std::string place = Host::PlaceInJson(entry->catalogue, path);
                // Cuts the path and the ": " before it: "rows.json:12: [4]" becomes
                // "rows.json:12".
                return place.substr(0, place.size() - path.size() - 2);
            }
        }
    }
    return "";
}

bool Content::HasScene(const std::string& name) const {
    return std::ranges::any_of(m_trees, [&](const Tree& tree) { return tree.isScene && tree.name == name; });
}

std::vector<Found<Host::Object>> Content::LabelledObjects(std::string_view label) const {
    std::vector<Found<Host::Object>> found;
    for (const auto& entry : Host::AssetStore::Running().Entries()) {
        // An entry whose object is not loaded is left out, as the result holds references to
        // objects.
        if (entry->object && std::ranges::count(entry->labels, label)) {
            found.push_back({*entry->object, {entry->file}});
        }
    }
    return found;
}

}  // namespace ContentCheck
