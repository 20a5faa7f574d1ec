// Loads all scenes, templates and assets of a content folder, without starting them, and collects all faults in them.
// Loading finds values that do not fit their types. Rules find all other faults. Each feature has its own rules, in a
// source file of this folder:
//
//     CONTENT_RULE(DoorsHaveKeys) {
//         for (const auto& [door, place] : content.All<Door>()) {
//             if (!content.HasAsset(FieldOf<std::string>(door, "m_key"))) {
//                 content.Report(place / "m_key", "There is no such key.");
//             }
//         }
//     }
#pragma once

#include "host/World.h"
#include "host/content/Assets.h"
#include "host/objects/types/Type.h"
#include "host/objects/types/ValueType.h"

#include <nlohmann/json_fwd.hpp>

#include <map>
#include <optional>
#include <set>
#include <span>

#define CONTENT_RULE(Name)                                                            \
    static void Name(::ContentCheck::Content& content);                               \
    [[maybe_unused]] static const bool Name##IsKnown = ::ContentCheck::AddRule(Name); \
    static void Name(::ContentCheck::Content& content)

namespace Host {
class AssetEntry;
class Component;
class Transform;
class TreeReader;
struct SceneRecord;
}  // namespace Host

namespace ContentCheck {

/// A value in a file: the file's name and the path to the value. `place / "m_skins" / 2` is the place "….m_skins[2]".
struct Place {
    std::string file;
    std::string path{};

    Place operator/(std::string_view member) const;
    Place operator/(std::size_t index) const;

    /// `pointer` is that of a flattened JSON: "/Params/3/m_text" for "Params[3].m_text".
    static Place At(std::string file, const std::string& pointer);
};

template <class T>
struct Found {
    const T& value;
    Place place;
};

/// A text in the content that is not empty: the value of a field, or the fixed argument of an authored call.
struct Text {
    std::string value;
    Place place;
    const Host::Type* owner = nullptr;  // the class that has the field; null for a call
    std::string name{};                 // the name of the field or the operation
    bool isAddress = false;             // whether the field is an `AssetRef`
};

/// A call of an authored event, a clip or a timeline.
struct Call {
    std::string target;  // as it is written: "#door"
    std::string operation;
    std::string argument;  // as JSON; empty if there is none
    Place place;
};

/// A scene or a template.
struct Tree {
    std::string name;  // the name of the scene, or the address of the template
    Place place;
    bool isScene = false;
    std::shared_ptr<Host::SceneRecord> objects;  // its `roots` are the objects; copied templates are complete here
};

class Content {
public:
    /// Loads everything and applies all rules.
    explicit Content(const std::string& folder);
    ~Content();

    /// Returns all faults, one line each: "content/scenes/Room.json:12: $objects[3].$components[1].m_mesh: …".
    const std::set<std::string>& Faults() const { return m_faults; }

    /// Returns what is unfinished, but no fault: "content/texts/de.json:1: note: …".
    const std::set<std::string>& Remarks() const { return m_remarks; }

    // ---- For rules ----

    /// Adds a fault. One in a component also names the component's object.
    void Report(const Place& place, std::string_view problem);

    void Remark(const Place& place, std::string_view remark);

    /// Returns every asset, component and record of this class or a derived one, at any depth. Parts that a scene
    /// copies from a template are only returned once, for the template.
    template <class T>
    std::vector<Found<T>> All() const {
        std::vector<Found<T>> found;
        for (const auto& [type, object, place] : m_records) {
            if (type->template DerivesFrom<T>()) {
                found.push_back({*type->template Cast<T>(object), place});
            }
        }
        return found;
    }

    /// Returns what the file itself says at this place, where an object does not tell a field that was left out from
    /// one with its default. Null for what comes from a template.
    nlohmann::json Source(const Place& place) const;

    /// Returns the object of this component in the file of its scene or template. For a part of a copied template it is
    /// the copy.
    Place PlaceOf(const Host::Component& component) const;

    /// Returns where the asset is written.
    Place PlaceOfAsset(const Host::Object& asset) const;

    /// Returns "content/story/catalogue.json:12", the row that lists the file.
    std::string RowOf(const Place& file) const;

    /// All files by their names.
    const std::map<std::string, std::shared_ptr<const nlohmann::json>>& Sources() const { return m_sources; }

    const std::vector<Text>& Texts() const { return m_texts; }
    const std::vector<Call>& Calls() const { return m_calls; }
    const std::vector<Tree>& Trees() const { return m_trees; }

    const std::set<std::string>& Addresses() const { return m_addresses; }
    bool HasAsset(const std::string& address) const { return m_addresses.contains(address); }
    bool HasScene(const std::string& name) const;

    /// Returns the asset with this address, or an empty reference if there is none of this class.
    template <class T>
    Host::Ref<T> Asset(const std::string& address) const {
        return Host::Assets::BuiltIn<T>(address);
    }

    /// Returns the assets of this class that have the label.
    template <class T>
    std::vector<Found<T>> Labelled(std::string_view label) const {
        std::vector<Found<T>> found;
        for (const auto& [object, place] : LabelledObjects(label)) {
            if (const auto* const asset = dynamic_cast<const T*>(&object)) {
                found.push_back({*asset, place});
            }
        }
        return found;
    }

private:
    struct Record {
        const Host::Type* type;
        void* object;
        Place place;
    };
    struct TreeFile;

    void Try(const Place& place, const std::function<void()>& work);
    void AddFault(std::string fault);
    std::string Shortened(std::string text) const;
    void ReportLoading(const std::string& text);
    void LoadAsset(Host::AssetEntry& entry);
    void BuildTrees();
    void BuildTree(Tree tree, std::vector<std::unique_ptr<TreeFile>>& files);
    void NotePlaces(const nlohmann::json& objects, std::span<Host::Transform* const> built, Host::Transform* parent,
                    const Place& place);
    void ScanFile(const std::string& file);
    void ScanCalls(const nlohmann::json& json, const Place& place);
    void AddRecord(const Host::Type& type, const void* object, const Place& place);
    void AddValue(const Host::ValueType& type, const void* value, const Text& field);
    std::vector<Found<Host::Object>> LabelledObjects(std::string_view label) const;

    std::string m_folder;
    std::set<std::string> m_faults;
    std::set<std::string> m_remarks;
    Host::Subscription m_listening;
    std::optional<Host::World> m_world;
    std::set<std::string> m_addresses;
    std::vector<Tree> m_trees;
    std::vector<Record> m_records;
    std::vector<Text> m_texts;
    std::vector<Call> m_calls;
    std::map<std::string, std::shared_ptr<const nlohmann::json>> m_sources;  // by file
    std::map<const Host::Transform*, Place> m_places;
};

/// Returns a field by its name, even a private one. Throws if the class has no field with this name and type.
template <class Value, class T>
const Value& FieldOf(const T& object, std::string_view name) {
    const void* whole = &object;
    if constexpr (std::is_polymorphic_v<T>) {
        whole = dynamic_cast<const void*>(&object);
    }
    const auto field = Host::TypeOf(object).FindField(const_cast<void*>(whole), name);
    if (!field.type || field.type->Info() != typeid(Value)) {
        throw Host::MissingKeyException(fmt::format("{} has no such field {}.", Host::TypeOf(object).Name(), name));
    }
    return *static_cast<const Value*>(field.value);
}

/// Used by `CONTENT_RULE`.
bool AddRule(void (*rule)(Content&));

}  // namespace ContentCheck
