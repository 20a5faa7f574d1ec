// Knows all assets that the catalogues list, loads them and keeps them. Only the host's own sources use it; everybody
// else goes through `Assets`.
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

/// An asset that a catalogue lists. A file that can be loaded as several types has an entry for each.
class AssetEntry {
public:
    std::string address;
    std::string catalogue;  // the catalogue file that lists it
    std::string file;
    std::string typeName;
    std::vector<std::string> labels;

    std::shared_ptr<Object> object;    // set while it is still loading, as soon as others can refer to it
    std::optional<Task<>> loading;     // set by the first request
    std::vector<AssetEntry*> awaited;  // the assets that its loading waits for
    bool isComplete = false;           // it is loaded, and so is everything that it refers to
    int handles = 0;                   // the asset is not dropped while there are any

    /// The last part of the address.
    std::string Name() const;
    const Type& KnownType() const;

    /// Remembers how many references the asset holds to itself, so that `IsNamed` can tell them apart. `passing`
    /// references are held by others for the moment and do not count.
    void NoteOwnReferences(std::size_t passing = 0);
    /// Whether anything else refers to the asset.
    bool IsNamed() const;

    /// Whether the loaded object was destroyed by somebody.
    bool HasEnded() const;

    /// Destroys the object, as if it had never been loaded.
    void Forget();

private:
    long m_ownReferences = -1;  // not counted yet
};

class AssetStore : public HostPart<AssetStore> {
public:
    /// Makes an object out of a file. The loader itself runs on a worker; the function that it returns runs on the main
    /// thread.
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

    /// All entries, in the order of the catalogues.
    const std::vector<std::unique_ptr<AssetEntry>>& Entries() const { return m_entries; }

    /// Returns the entry with this address or identifier that can be used as `type`, or null if there is none.
    /// `isKnown` then tells whether any catalogue lists the key at all.
    AssetEntry* Find(const std::string& key, const std::type_info& type, bool* isKnown = nullptr);

    /// The same, but throws if there is none.
    AssetEntry& Require(const std::string& key, const std::type_info& type);

    /// Returns the entries with this label that can be used as `type`, sorted by address.
    std::vector<AssetEntry*> FindLabel(const std::string& label, const std::type_info& type, bool* isKnown);

    /// Ends when the asset and everything that it refers to is loaded.
    Task<> LoadAsync(AssetEntry& entry);

    /// Loads the asset inside the call, also if it is being loaded already.
    Ref<Object> LoadNow(AssetEntry& entry);

    /// Loads the assets that the reader found missing. Returns false if there were none. `entry` is the asset that is
    /// being read, or null for a scene.
    Task<bool> LoadMissingAsync(ContentReader& reader, AssetEntry* entry);

    /// Keeps an asset that was made while the program runs.
    void Keep(std::shared_ptr<Object> object) { m_made.push_back(std::move(object)); }

    /// Drops all assets to which there is neither a handle nor a reference.
    void CleanUp();

    /// Destroys all assets.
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
