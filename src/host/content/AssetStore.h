// All assets of the catalogue, and what is loaded of them. Others go through `Assets`.
#pragma once

#include "host/base/HostPart.h"
#include "host/content/LoadQueue.h"
#include "host/frame/Task.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <nlohmann/json_fwd.hpp>

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace Host {

class ContentReader;

/// One asset. A file that serves several types has an entry for each.
class AssetEntry {
public:
    std::string address;
    std::string catalogue;  // the file that lists it
    std::string file;
    std::string typeName;
    std::vector<std::string> labels;

    std::shared_ptr<Object> object;    // from the moment at which others can refer to it
    std::optional<Task<>> loading;     // from the first request on
    std::vector<AssetEntry*> awaited;  // what its loading waits for
    bool isComplete = false;           // it and all that it names is there
    int handles = 0;                   // while there are any, it is not dropped

    /// The last part of the address.
    std::string Name() const;
    const Type& KnownType() const;

    /// Counts the references that it holds to itself, without `passing` ones that others hold for the moment.
    void NoteOwnReferences(std::size_t passing = 0);
    bool IsNamed() const;

    /// Has somebody destroyed it?
    bool HasEnded() const;

    /// Ends the object, as if it had never been loaded.
    void Forget();

private:
    long m_ownReferences = -1;  // not counted yet
};

class AssetStore : public HostPart<AssetStore> {
public:
    /// Makes an object out of a file: runs on a worker, and returns what is left to the main thread.
    using Loader = std::function<std::function<std::shared_ptr<Object>()>(const std::string& file)>;

    /// Adds the entries of a catalogue. Their files lie below its folder:
    ///
    ///     [ { "address": "Sample/Skin", "file": "skin.png", "type": ["Texture", "Sprite"], "labels": ["Skins"] } ]
    ///
    /// An "id" is a second key. The type of a template is "SceneObject", that of a scene "Scene". An entry that is
    /// damaged, or whose address is taken, is logged and left out.
    void AddCatalogue(const std::string& file);
    void AddLoader(const Type& type, Loader loader) { m_loaders[&type] = std::move(loader); }

    LoadQueue& Queue() { return m_queue; }

    /// In the order of the catalogues.
    const std::vector<std::unique_ptr<AssetEntry>>& Entries() const { return m_entries; }

    /// By address or identifier, for the wanted type; null when there is none. `isKnown` then tells whether the key
    /// names anything at all.
    AssetEntry* Find(const std::string& key, const std::type_info& type, bool* isKnown = nullptr);

    /// The same for one that has to be there.
    AssetEntry& Require(const std::string& key, const std::type_info& type);

    /// The entries with the label, by address.
    std::vector<AssetEntry*> FindLabel(const std::string& label, const std::type_info& type, bool* isKnown);

    /// Ends when the asset and everything that it names is there.
    Task<> LoadAsync(AssetEntry& entry);

    /// Loads it within the call. Fails when something that it names is being loaded by somebody else.
    Ref<Object> LoadNow(AssetEntry& entry);

    /// Loads the assets that the reader missed; false when there were none. `entry` is the asset that is being read,
    /// null for a scene.
    Task<bool> LoadMissingAsync(ContentReader& reader, AssetEntry* entry);

    /// Something made while the program runs.
    void Keep(std::shared_ptr<Object> object) { m_made.push_back(std::move(object)); }

    /// Drops what neither a handle nor a reference names.
    void CleanUp();

    /// Ends all assets.
    void Clear();

private:
    Task<> BuildAsync(AssetEntry& entry);
    Task<> BuildByLoaderAsync(AssetEntry& entry, Loader loader);
    Task<> BuildRecordAsync(AssetEntry& entry);
    Task<> BuildTemplateAsync(AssetEntry& entry);
    static AssetEntry& Present(AssetEntry& entry);
    void AddListed(const nlohmann::json& json, const std::string& catalogue);
    void Enter(AssetEntry entry, const std::string& identifier);

    LoadQueue m_queue;
    std::unordered_map<const Type*, Loader> m_loaders;
    std::vector<std::unique_ptr<AssetEntry>> m_entries;
    std::unordered_multimap<std::string, AssetEntry*> m_byKey;
    std::vector<std::shared_ptr<Object>> m_made;
};

}  // namespace Host
