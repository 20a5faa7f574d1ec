// Reads the fields of objects and assets from the content's JSON, with references to other objects and assets, and with
// the calls of authored events. Everything that is wrong goes to the log, with file and path.
#pragma once

#include "host/content/ValueReader.h"
#include "host/objects/Ref.h"

#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>

namespace Host {

class AnyAuthoredEvent;
class AuthoredCall;
class SceneObject;
class AssetStore;
class AssetEntry;

/// The scene objects that a file names by their "$id".
using ObjectIds = std::unordered_map<std::string, Ref<Object>>;

class ContentReader final : public ValueReader {
public:
    /// Holds the assets that it finds for as long as it lives, so that none is dropped before the fields name it.
    ContentReader(std::string file, AssetStore& assets, const ObjectIds* ids = nullptr)
        : m_file(std::move(file)), m_assets(assets), m_ids(ids) {}
    ContentReader(const ContentReader&) = delete;
    ContentReader& operator=(const ContentReader&) = delete;
    ~ContentReader() override;

    /// The assets that fields name and that are not there yet. Once they are, the fields have to be read again.
    std::set<AssetEntry*> TakeMissing() { return std::exchange(m_missing, {}); }

    /// Only looks for the assets that the fields of a component will name.
    void FindMissing(const JsonTree& component);

    /// Empty when it is not there yet, or reported when there is none.
    const SceneObject* FindTemplate(const std::string& key, const JsonPath& path);

    /// Once for each place and problem, however often it is read.
    void Report(const JsonPath& path, std::string_view problem) override;

protected:
    void ReadReference(const std::string& name, const ReferenceType& type, void* value, const JsonPath& path) override;
    void ReadEvent(const JsonTree& json, const EventType& type, void* value, const JsonPath& path) override;

private:
    Object* FindObject(const std::string& name, const JsonPath& path);
    Object* FindAsset(const std::string& key, const std::type_info& type, const JsonPath& path);
    void ReadCall(const JsonTree& json, AnyAuthoredEvent& event, std::vector<AuthoredCall>& calls,
                  const JsonPath& path);

    std::string m_file;
    AssetStore& m_assets;
    const ObjectIds* m_ids;
    std::set<AssetEntry*> m_held;
    std::set<AssetEntry*> m_missing;
    std::set<std::string> m_reported;
    bool m_isLookingAhead = false;
};

}  // namespace Host
