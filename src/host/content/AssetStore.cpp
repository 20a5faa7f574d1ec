/*
 * Turns catalogues into entries, finds these by key and type, and builds their objects on request.
 * Requests for an entry share one task, and BuildAsync chooses between a registered loader, a
 * template and a record. Templates and records are read in rounds: read the fields, load the
 * assets found missing, read again. `awaited` records which entry waits for which, so that circles
 * are noticed and LoadNow advances only work it needs. CleanUp compares reference counts with
 * those noted during loading to tell what is still in use.
 */
#include "host/content/AssetStore.h"

#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/base/TypeText.h"
#include "host/content/Assets.h"
#include "host/content/ContentReader.h"
#include "host/content/JsonFile.h"
#include "host/content/JsonLines.h"
#include "host/content/TreeReader.h"
#include "host/frame/Finally.h"
#include "host/objects/Destruction.h"
#include "host/objects/LoadedAsset.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"
#include "host/objects/types/TypeRegistry.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <filesystem>

namespace Host {
namespace {

/// Can the entry be had as the wanted type? Components are found in templates; an interface may be anything's.
bool Serves(const AssetEntry& entry, const std::type_info& wanted) {
    const Type* const type = Types().Find(wanted);
    const Type* const own = Types().Find(entry.typeName);
    const bool isTemplate = own && own->Is<SceneObject>();
    // A wanted type that the registry does not know passes without a check. For a component, a
    // template is accepted because it may hold one; its content is not looked at here.
    return !type || (own && own->DerivesFrom(wanted)) || (isTemplate && type->DerivesFrom<Component>());
}

/// Does the loading of `entry` wait for `other`, by way of anything else?
bool WaitsFor(const AssetEntry& entry, const AssetEntry& other) {
    // An entry counts as waiting for itself. The recursion ends because LoadMissingAsync never
    // adds an entry to `awaited` that would close a circle.
    return &entry == &other ||
           std::ranges::any_of(entry.awaited, [&](const AssetEntry* awaited) { return WaitsFor(*awaited, other); });
}

/// How many references there are to the object and all that belongs to it.
long References(const Object& object) {
    long references = object.References();
    if (const auto* const root = dynamic_cast<const SceneObject*>(&object)) {
        for (const auto& place : root->GetAllBelow<Transform>(Inactive::Include)) {
            // The walk also meets the root, whose references are in the sum already.
            references += place->Self() == root ? 0 : place->Self()->References();
            for (const auto& component : place->Self()->GetAll<Component>()) {
                references += component->References() - 1;  // without the one that asks
            }
        }
    }
    return references;
}

/// Where the catalogue lists the entry, for messages.
std::string PlaceOf(const AssetEntry& entry) {
    int index = 0;
    // Entries do not store their position, so the catalogue is read again and counted through; the
    // third item gives "[2]". If the file is gone, the loop has nothing to visit and the bare path
    // is returned.
    for (const JsonTree& listed : std::filesystem::exists(entry.catalogue) ? ReadJson(entry.catalogue) : JsonTree()) {
        if (TextMember(listed, "address") == entry.address) {
            return PlaceInJson(entry.catalogue, fmt::format("[{}]", index));
        }
        ++index;
    }
    return entry.catalogue;
}

}  // namespace

std::string AssetEntry::Name() const {
    // Without a slash, npos + 1 wraps to 0 and the whole address is returned.
    return address.substr(address.rfind('/') + 1);
}

const Type& AssetEntry::KnownType() const {
    if (const Type* const type = Types().Find(typeName)) {
        return *type;
    }
    throw SerializationException(fmt::format("{}: {} is of the unknown type {}.", PlaceOf(*this), address, typeName),
                                 typeName);
}

void AssetEntry::NoteOwnReferences(std::size_t passing) {
    // Only the first count stands until Forget. Later rounds of reading call this again, but by
    // then others may refer to the object, and their references must not pass as its own.
    if (m_ownReferences < 0) {
        m_ownReferences = References(*object) - static_cast<long>(passing);
    }
}

bool AssetEntry::HasEnded() const {
    return object && object->Lifetime().IsCancelled();
}

bool AssetEntry::IsNamed() const {
    return References(*object) > m_ownReferences;
}

void AssetEntry::Forget() {
    DestroyNow(object.get());
    object = nullptr;
    // Dropping the task makes the next LoadAsync build afresh, and the -1 below lets the
    // references be counted again.
    loading.reset();
    isComplete = false;
    m_ownReferences = -1;
}

// ---- The catalogue ----

void AssetStore::AddCatalogue(const std::string& file) {
    int index = 0;
    for (const auto& json : ReadJson(file)) {
        try {
            // Failures are caught for each item, so one damaged entry does not cost the rest. The
            // index advances for it as well and stays true to the file.
            AddListed(json, file);
        } catch (const std::exception& failure) {
            Log::Error(fmt::format("{}: {}", PlaceInJson(file, fmt::format("[{}]", index)), failure.what()));
        }
        ++index;
    }
}

void AssetStore::AddListed(const nlohmann::json& json, const std::string& catalogue) {
    AllowMembers(json, {"address", "file", "type", "labels", "id"});
    AssetEntry entry;
    entry.address = json.at("address");
    // This is tested once, before the loop over the types, because their entries share the
    // address. Identifiers are keys too, so an address that equals an earlier one is refused.
    if (const auto taken = m_byKey.find(entry.address); taken != m_byKey.end()) {
        throw FormatException(fmt::format("{} is listed in {} already.", entry.address, taken->second->catalogue));
    }
    entry.catalogue = catalogue;
    entry.file = std::filesystem::path(catalogue).parent_path() / json.at("file").get<std::string>();
    entry.labels = json.value("labels", std::vector<std::string>());
    const auto& types = json.at("type");
    // A single type is wrapped in an array. ["Texture", "Sprite"] makes two entries under one
    // address, and Find tells them apart by type.
    for (const std::string type : types.is_array() ? types : nlohmann::json::array({types})) {
        entry.typeName = type == "SceneObject" ? "Host.SceneObject" : type;  // here it can only be a template
        Enter(entry, TextMember(json, "id"));
    }
}

void AssetStore::Enter(AssetEntry entry, const std::string& identifier) {
    // Each entry has its own allocation, so the pointers in `m_byKey` and `awaited` stay valid
    // while `m_entries` grows.
    AssetEntry* const added = m_entries.emplace_back(std::make_unique<AssetEntry>(std::move(entry))).get();
    m_byKey.emplace(added->address, added);
    if (!identifier.empty()) {
        m_byKey.emplace(identifier, added);
    }
}

AssetEntry* AssetStore::Find(const std::string& key, const std::type_info& type, bool* isKnown) {
    const auto [first, last] = m_byKey.equal_range(key);
    if (isKnown) {
        *isKnown = first != last;
    }
    const auto found = std::find_if(first, last, [&](const auto& entry) { return Serves(*entry.second, type); });
    return found == last ? nullptr : &Present(*found->second);
}

// One that somebody has destroyed can be loaded again.
AssetEntry& AssetStore::Present(AssetEntry& entry) {
    if (entry.HasEnded()) {
        entry.Forget();
    }
    return entry;
}

// Two failures are kept apart: a key that no catalogue lists, and one that is listed but not for
// this type.
AssetEntry& AssetStore::Require(const std::string& key, const std::type_info& type) {
    bool isKnown = false;
    if (AssetEntry* const entry = Find(key, type, &isKnown)) {
        return *entry;
    }
    if (!isKnown) {
        throw MissingAssetException(fmt::format("No catalogue lists an asset \"{}\".", key));
    }
    throw ArgumentException(fmt::format("The asset {} is no {}.", key, ShortTypeText(type)), "key");
}

std::vector<AssetEntry*> AssetStore::FindLabel(const std::string& label, const std::type_info& type, bool* isKnown) {
    std::vector<AssetEntry*> found;
    *isKnown = false;
    for (const auto& entry : m_entries) {
        // The label counts as known before the type is tested, so a caller can tell an unknown
        // label from one without suitable assets.
        if (std::ranges::find(entry->labels, label) != entry->labels.end()) {
            *isKnown = true;
            if (Serves(*entry, type)) {
                found.push_back(&Present(*entry));
            }
        }
    }
    std::ranges::sort(found, {}, &AssetEntry::address);
    return found;
}

// ---- Loading ----

Task<> AssetStore::LoadAsync(AssetEntry& entry) {
    if (!entry.loading) {
        const Task<> load = BuildAsync(entry);
        // The build may end inside the call above. If it failed, its cleanup has already reset the
        // entry, and storing the task now would hand the old failure to all later requests.
        if (load.IsDone() && !entry.isComplete) {
            return load;  // it has failed at once, and the next request tries again
        }
        entry.loading = load;
    }
    return *entry.loading;
}

Ref<Object> AssetStore::LoadNow(AssetEntry& entry) {
    // The queue gets its former setting back even if the load throws, and a nested call restores
    // what it found.
    const Finally restore([this, before = m_queue.SetInPlace(true)] { m_queue.SetInPlace(before); });
    const Task<> load = LoadAsync(entry);
    // Work is needed if this entry waits for it, directly or through others; its own work counts
    // as well.
    const auto isNeeded = [&](const AssetEntry& other) { return WaitsFor(entry, other); };
    while (!load.IsDone() && m_queue.ContinueNow(isNeeded)) {
    }
    load.Result();
    return entry.object.get();
}

Task<> AssetStore::BuildAsync(AssetEntry& entry) {
    // Runs on every way out of the coroutine, also after an exception. `isComplete` is set by the
    // last statement, so if it is still false here the build has not succeeded.
    const Finally undo([&] {
        entry.awaited.clear();
        if (!entry.isComplete) {
            entry.Forget();  // so that the next request tries again
        }
    });
    const Type& type = entry.KnownType();
    if (!std::filesystem::exists(entry.file)) {
        throw MissingFileException(fmt::format("{}: {} is not there.", PlaceOf(entry), entry.file));
    }
    // A registered loader takes precedence over the two built-in ways. It is looked up by the
    // exact type, so one for a base class does not apply.
    if (const auto loader = m_loaders.find(&type); loader != m_loaders.end()) {
        co_await BuildByLoaderAsync(entry, loader->second);
    } else if (type.Is<SceneObject>()) {
        co_await BuildTemplateAsync(entry);
    } else {
        co_await BuildRecordAsync(entry);
    }
    entry.isComplete = true;
}

Task<> AssetStore::BuildByLoaderAsync(AssetEntry& entry, Loader loader) {
    try {
        const auto make = co_await m_queue.ReadAsync([loader, file = entry.file] { return loader(file); }, &entry);
        entry.object = make();
    } catch (const CancelledException&) {
        // A cancelled load is passed on as it is, and not reported as a damaged file.
        throw;
    } catch (const std::exception& failure) {  // loaders speak of the text, and do not know whose it is
        throw FormatException(fmt::format("{}: {}", PlaceInJson(entry.file, "", failure.what()), failure.what()),
                              std::current_exception());
    }
    entry.object->SetObjectName(entry.Name());
    entry.NoteOwnReferences();
}

// The objects come first, and then their fields: assets that these refer to may refer to the template in turn.
Task<> AssetStore::BuildTemplateAsync(AssetEntry& entry) {
    const auto json = co_await m_queue.ReadAsync([&] { return ReadJson(entry.file); }, &entry);
    ObjectIds ids;
    TreeReader reader(*this, entry.file, Stage::Running().templates, ids);
    reader.FindTemplatesOf(json, {});
    // Templates that this one copies have to be loaded before BuildObject can use them. Until then
    // `entry.object` is null, which is how LoadMissingAsync recognises this stage.
    co_await reader.LoadMissingAsync(&entry);
    // From here on other assets can refer to the template, although its fields are not read yet.
    entry.object = reader.BuildObject(json, nullptr, {}).shared_from_this();
    do {
        reader.ReadFields();
        // The references that `ids` holds end with this function, so they are taken off: a count
        // of 12 with 5 identifiers is noted as 7.
        entry.NoteOwnReferences(ids.size());
    } while (co_await reader.LoadMissingAsync(&entry));
}

Task<> AssetStore::BuildRecordAsync(AssetEntry& entry) {
    const auto json = co_await m_queue.ReadAsync([&] { return ReadJson(entry.file); }, &entry);
    const std::string named = TextMember(json, "$type");
    const Type* const type = named.empty() ? &entry.KnownType() : Types().Find(named);
    // The file may name a more specific class than the catalogue does. One that is unknown or
    // unrelated is refused before an object is created.
    if (!type || !type->DerivesFrom(entry.KnownType().Info())) {
        throw SerializationException(fmt::format("{} is no {}.", entry.file, entry.typeName), named);
    }
    entry.object = type->CreateObject();
    entry.object->SetObjectName(entry.Name());
    ContentReader reader(entry.file, *this);
    do {
        // The cast to void* gives the start of the complete object, which can differ from the
        // address of its Object base.
        reader.ReadFields(json, *type, dynamic_cast<void*>(entry.object.get()), {});
        entry.NoteOwnReferences();
    } while (co_await LoadMissingAsync(reader, &entry));
    // This waits for the last round, so that the object's fields have been read for the final time
    // before it is told.
    if (auto* const loaded = dynamic_cast<LoadedAsset*>(entry.object.get())) {
        loaded->OnLoaded();
    }
}

Task<bool> AssetStore::LoadMissingAsync(ContentReader& reader, AssetEntry* entry) {
    std::vector<std::pair<AssetEntry*, Task<>>> loads;
    for (AssetEntry* const missing : reader.TakeMissing()) {
        if (entry && WaitsFor(*missing, *entry)) {  // they name each other in a circle, and one of them has to go on
            // If the other side has no object yet, there is nothing to refer to, and that is
            // reported. An entry that has no object itself is passed over without a report.
            if (entry->object && !missing->object) {
                reader.Report({}, fmt::format("{} cannot be named here: a template that it copies needs this asset.",
                                              missing->address));
            }
            continue;
        }
        if (entry) {
            entry->awaited.push_back(missing);  // before the load, which may run to its end at once
        }
        // All loads are started before the first is awaited, so that they can proceed side by
        // side.
        loads.emplace_back(missing, LoadAsync(*missing));
    }
    for (const auto& [missing, load] : loads) {
        try {
            co_await load;
        } catch (const std::exception& failure) {
            // The failure goes to the reader and is not thrown on, so one bad reference does not
            // by itself end the loading of the asset that names it.
            reader.Report({}, fmt::format("{} cannot be loaded: {}", missing->address, failure.what()));
        }
    }
    // Failed loads count too: the caller reads the fields again whenever a load was requested.
    co_return !loads.empty();
}

// ---- Letting go ----

void AssetStore::Clear() {
    for (const auto& entry : m_entries) {
        entry->Forget();
    }
    // The list is emptied before its objects are destroyed, so an asset that is kept during their
    // destruction goes into a fresh list and not into the one being walked.
    for (const auto& made : std::exchange(m_made, {})) {
        DestroyNow(made.get());
    }
}

void AssetStore::CleanUp() {
    bool hasDropped = true;
    // If B is listed before A and only A names it, the first pass drops A, the second drops B, and
    // the third finds nothing and ends the loop.
    while (hasDropped) {  // what is dropped may have been the last to name others
        hasDropped = false;
        for (const auto& entry : m_entries) {
            // Entries that are still loading are left alone; they may have no object yet, and
            // IsNamed needs one.
            if (entry->isComplete && (entry->HasEnded() || (entry->handles == 0 && !entry->IsNamed()))) {
                entry->Forget();
                hasDropped = true;
            }
        }
        // `|=` evaluates its right side in any case, so the made assets are swept even if an entry
        // was dropped in this pass. The list's own shared pointers do not count as references.
        hasDropped |= std::erase_if(m_made, [](const auto& made) {
                          const bool isUnused = made->References() == 0;
                          if (isUnused) {
                              DestroyNow(made.get());
                          }
                          return isUnused;
                      }) > 0;
    }
}

}  // namespace Host
