// Reads the fields of objects and assets from the JSON of the content, including references to other objects and assets
// and the calls of authored events. Every problem is logged with its file, line and place.
#pragma once

#include "host/content/ValueReader.h"
#include "host/objects/Ref.h"

#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

namespace Host {

class AnyAuthoredEvent;
class AuthoredCall;
class SceneObject;
class AssetStore;
class AssetEntry;

/// The scene objects of a file by their "$id".
using ObjectIds = std::unordered_map<std::string, Ref<Object>>;

class ContentReader final : public ValueReader {
public:
    /// The reader holds the assets that it finds, so that none is dropped before the fields refer to it.
    ContentReader(std::string file, AssetStore& assets, const ObjectIds* ids = nullptr)
        : m_file(std::move(file)), m_assets(assets), m_ids(ids) {}
    ContentReader(const ContentReader&) = delete;
    ContentReader& operator=(const ContentReader&) = delete;
    ~ContentReader() override;

    /// Returns the assets that were found since the last call and are not loaded yet. After loading them, read the
    /// fields again.
    std::vector<AssetEntry*> TakeMissing() { return std::exchange(m_missing, {}); }

    /// From now on, the fields cannot refer to objects of other scenes: those will be gone.
    void IgnoreOtherScenes() { m_knowsOtherScenes = false; }

    /// Returns null if the template is not loaded yet, or if there is none, which is reported.
    const SceneObject* FindTemplate(const std::string& key, const JsonPath& path);

    /// Whether a catalogue lists the template, even if it is not loaded yet.
    bool HasTemplate(const std::string& key) const;

    /// Logs a problem, but only once for each place, however often that is read.
    void Report(const JsonPath& path, std::string_view problem) override;

protected:
    void ReadReference(const std::string& name, const ReferenceType& type, void* value, const JsonPath& path) override;
    void ReadEvent(const JsonTree& json, const EventType& type, void* value, const JsonPath& path) override;

private:
    Object* FindObject(const std::string& name, const JsonPath& path);
    AssetEntry* FindEntry(const std::string& key, const std::type_info& type, const JsonPath& path);
    Object* FindAsset(const std::string& key, const std::type_info& type, const JsonPath& path);
    void ReadCall(const JsonTree& json, AnyAuthoredEvent& event, std::vector<AuthoredCall>& calls,
                  const JsonPath& path);

    std::string m_file;
    AssetStore& m_assets;
    const ObjectIds* m_ids;
    std::set<AssetEntry*> m_held;
    std::vector<AssetEntry*> m_missing;
    std::set<std::string> m_reported;
    bool m_knowsOtherScenes = true;
};

}  // namespace Host
