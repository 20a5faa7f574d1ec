/*
 * Builds objects from the JSON of a scene or template in two phases. First BuildEntry walks down
 * the tree: MakeObject finds, copies or creates each object, ReadSettings applies its "$" members,
 * and its children follow. Components are made on the way, but just noted in m_components together
 * with their JSON. ReadFields or ReadFieldsOf fills them afterwards, when all ids are known, so
 * the JSON must live until then. Mistakes in the content are mostly reported with their path, and
 * the walk goes on.
 */
#include "host/content/TreeReader.h"

#include "host/base/Errors.h"
#include "host/content/AssetStore.h"
#include "host/injection/Installer.h"
#include "host/objects/Assembly.h"
#include "host/objects/Cloner.h"
#include "host/objects/Layers.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"
#include "host/objects/types/TypeRegistry.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace Host {

TreeReader::TreeReader(AssetStore& assets, const std::string& file, SceneRecord& record, ObjectIds& ids)
    : m_assets(assets), m_reader(file, assets, &ids), m_record(record), m_ids(ids) {}

TreeReader::SceneServices TreeReader::ReadServices(const JsonTree& scene) {
    SceneServices services;
    // Goes through all members instead of asking for the known ones, so that a misspelt one is
    // noticed. Without "$installers" or "$services" the result stays empty there.
    for (const auto& [name, value] : scene.items()) {
        const JsonPath member{nullptr, name};
        if (name == "$installers") {
            m_reader.Read(value, ValueTypeOf<std::vector<std::string>>(), &services.installers, member);
            ReportMissingInstallers(services.installers, member);
        } else if (name == "$services") {
            m_reader.Read(value, ValueTypeOf<std::string>(), &services.from, member);
        } else if (name != "$scene" && name != "$objects") {
            m_reader.Report(member, "A scene has no such member.");
        }
    }
    return services;
}

void TreeReader::ReportMissingInstallers(const std::vector<std::string>& keys, const JsonPath& path) {
    int index = 0;
    for (const std::string& key : keys) {
        const JsonPath place{&path, {}, index++};
        // Only reports, with a path such as "$installers[1]"; the key stays in the list.
        if (!m_assets.Find(key, typeid(InstallerAsset))) {
            m_reader.Report(place, fmt::format("No catalogue lists an installer \"{}\".", key));
        }
    }
}

void TreeReader::FindTemplates(const JsonTree& objects, const JsonPath& path) {
    int index = 0;
    for (const JsonTree& json : objects) {
        FindTemplatesOf(json, {&path, {}, index++});
    }
}

void TreeReader::FindTemplatesOf(const JsonTree& object, const JsonPath& path) {
    if (const std::string key = TextMember(object, "$template"); !key.empty()) {
        // The result is not needed yet. MakeObject asks again when it copies the template.
        m_reader.FindTemplate(key, path);
    }
    FindTemplates(MemberOf(object, "$children"), {&path, "$children"});
}

void TreeReader::ReadFields() {
    for (const Listed& component : m_components) {
        ReadFieldsOf(component);
    }
}

void TreeReader::ReadFieldsOf(const Listed& component) {
    // The linked paths of the first phase lived on its stack and are gone by now, so the saved
    // text stands in as a single first link.
    const JsonPath path{nullptr, component.path};
    m_reader.ReadFields(*component.fields, TypeOf(*component.component), dynamic_cast<void*>(component.component),
                        path);
}

void TreeReader::BuildObjects(const JsonTree& objects, Transform* parent, const JsonPath& path) {
    int index = 0;
    for (const JsonTree& json : objects) {
        BuildEntry(json, parent, {&path, {}, index++});
    }
}

void TreeReader::BuildEntry(const JsonTree& json, Transform* parent, const JsonPath& path) {
    if (json.is_object()) {
        BuildObject(json, parent, path);
    } else {
        // The entry is left out, but its index still counts, so the paths of those after it stay
        // right.
        m_reader.Report(path, "An object in braces is expected.");
    }
}

SceneObject& TreeReader::BuildObject(const JsonTree& object, Transform* parent, const JsonPath& path) {
    // The object must be complete with the parts of its template before its children are built,
    // since a child with "$part" looks for its object among them.
    SceneObject& built = MakeObject(object, parent, path);
    ReadSettings(object, built, path);
    BuildObjects(MemberOf(object, "$children"), built.Place(), {&path, "$children"});
    return built;
}

/// Returns a sentence with the names of an object's parts, for messages. Empty if it has none.
static std::string PartsOf(const Transform& whole, const Transform* except = nullptr) {
    std::string names;
    for (const Transform* const part : whole.Children()) {
        // The comma depends on the names so far, not on the position: if the first part is the
        // excepted one, the list still begins without a comma.
        names += part == except ? "" : fmt::format("{}\"{}\"", names.empty() ? "" : ", ", part->ObjectName());
    }
    return names.empty() ? "" : fmt::format(" Its parts are: {}.", names);
}

// Tries a part of the parent, then a copy of a template, then an empty object. What fails is
// reported and falls through to the next, so there is always an object whose settings and children
// can be checked too. Once a part is found, a "$template" beside it is not looked at.
SceneObject& TreeReader::MakeObject(const JsonTree& json, Transform* parent, const JsonPath& path) {
    if (const std::string name = TextMember(json, "$part"); !name.empty()) {
        if (const auto part = parent ? parent->Child(name) : nullptr) {
            return *part->Self();
        }
        m_reader.Report(path,
                        fmt::format("The object above has no part \"{}\".{}", name, parent ? PartsOf(*parent) : ""));
    }
    const std::string key = TextMember(json, "$template");
    if (const auto* const original = key.empty() ? nullptr : m_reader.FindTemplate(key, path)) {
        return Cloner().Copy(*original, parent, &m_record);
    }
    // The key is known, and yet there was nothing to copy.
    if (!key.empty() && m_reader.HasTemplate(key)) {
        m_reader.Report(path, fmt::format("{} cannot be copied here; does it contain this template?", key));
    }
    SceneObject& object = Assembly::MakeObject("Object");
    Assembly::Place(object, parent, &m_record);
    return object;
}

void TreeReader::ReadSettings(const JsonTree& json, SceneObject& object, const JsonPath& path) {
    Transform& place = *object.Place();
    for (const auto& [name, value] : json.items()) {
        const JsonPath member{&path, name};
        // Starts from the object's present value, so that a copy keeps what its template says
        // wherever Read writes nothing. The type of that value also decides how the JSON is read.
        const auto read = [&]<class T>(T current) {
            m_reader.Read(value, ValueTypeOf<T>(), &current, member);
            return current;
        };
        if (name == "$name") {
            object.SetObjectName(read(object.ObjectName()));
        } else if (name == "$id") {
            // The first object keeps the id; a second one is reported and not entered.
            if (!m_ids.try_emplace(read(std::string()), &object).second) {
                m_reader.Report(member, "Another object of the file has this id already.");
            }
        } else if (name == "$tag") {
            object.SetTag(read(object.Tag()));
        } else if (name == "$layer") {
            object.SetLayer(ReadLayer(value, object.Layer(), member));
        } else if (name == "$active") {
            object.SetActive(read(object.IsActiveSelf()));
        } else if (name == "$position") {
            place.SetLocalPosition(read(place.LocalPosition()));
        } else if (name == "$rotation") {
            place.SetLocalRotation(read(place.LocalRotation()));
        } else if (name == "$scale") {
            place.SetLocalScale(read(place.LocalScale()));
        } else if (name == "$components") {
            AddComponents(value, object, member);
        } else if (name != "$children" && name != "$template" && name != "$part") {
            // The three names excluded above are dealt with by BuildObject and MakeObject.
            m_reader.Report(member, name == "$objects" ? "This is a scene, and so its type in the catalogue."
                                                       : "An object has no such member.");
        }
    }
}

int TreeReader::ReadLayer(const JsonTree& json, int current, const JsonPath& path) {
    // Takes a name or a whole number. Anything else, such as 1.5 or true, becomes -1 and fails the
    // range check below, and the object then keeps the layer it has.
    const int layer = json.is_string()           ? Layers::Index(json.get<std::string>())
                      : json.is_number_integer() ? json.get<int>()
                                                 : -1;
    if (layer < 0 || layer >= Layers::Count) {
        m_reader.Report(path, "There is no such layer.");
        return current;
    }
    return layer;
}

/// Returns the first component of exactly this class that the object has from its template.
static Component& ComponentOfTemplate(const SceneObject& object, const Type& type) {
    for (const auto& component : object.GetAll<Component>()) {
        // Compares the types themselves, so a component of a derived class does not count.
        if (&TypeOf(*component) == &type) {
            return *component;
        }
    }
    // An object that was meant as a part, but has a "$name" instead, is beside the parts.
    const Transform& place = *object.Place();
    // An object without children but with a parent gets the list of its siblings, without itself.
    // Otherwise its own parts are listed, and the exception has no effect, as no object is its own
    // child.
    const bool isPlain = place.Children().empty() && place.Parent();
    throw MissingComponentException(
        fmt::format("The template has no {} here.{}", type.Name(), PartsOf(isPlain ? *place.Parent() : place, &place)));
}

void TreeReader::AddComponents(const JsonTree& components, SceneObject& object, const JsonPath& path) {
    int index = 0;
    for (const JsonTree& json : components) {
        const JsonPath place{&path, {}, index++};
        const Type* const type = m_reader.FindType(TextMember(json, "$type"), place);
        if (!type) {
            continue;
        }
        // A failure costs just this one component: it is reported at its place, and the next one
        // is tried.
        try {
            // Here "$part" is true or false, whereas for an object it is a name. Only true picks a
            // component that the template brought along; otherwise a new one is added.
            const bool isPart = MemberOf(json, "$part") == true;
            Component& component = isPart ? ComponentOfTemplate(object, *type) : Assembly::AddComponent(object, *type);
            component.SetEnabled(ReadEnabled(json, component.IsEnabled(), place));
            // Reached only if nothing above has thrown, so fields are read just for components
            // that exist. The path is stored as text because `place` ends with this round.
            m_components.push_back({&component, &json, place.ToText()});
        } catch (const std::exception& failure) {
            m_reader.Report(place, failure.what());
        }
    }
}

// What a component says besides its fields.
bool TreeReader::ReadEnabled(const JsonTree& component, bool isEnabled, const JsonPath& path) {
    // Names without "$" are fields and are passed over here. Without "$enabled", the component
    // keeps the state it came with, which may be that of the template.
    for (const auto& [name, value] : component.items()) {
        const JsonPath member{&path, name};
        if (name == "$enabled") {
            m_reader.Read(value, ValueTypeOf<bool>(), &isEnabled, member);
        } else if (name.starts_with('$') && name != "$type" && name != "$part") {
            m_reader.Report(member, "A component has no such member.");
        }
    }
    return isEnabled;
}

}  // namespace Host
