// Builds the scene objects of a scene or template with all their fields, before any of their hooks runs:
//
//     { "$objects": [
//         { "$name": "Lamp", "$id": "lamp", "$layer": "Glass", "$position": [0, 1, 0],
//           "$components": [ { "$type": "LaserSight", "m_length": 3, "m_target": "#door", "m_skin": "Sample/Skin" } ] },
//         { "$template": "Sample/Door", "$id": "door", "$rotation": [0, 90, 0] } ] }
//
// | member of an object                   | means                                                                 |
// |---------------------------------------|-----------------------------------------------------------------------|
// | "$name", "$tag", "$layer", "$active"  | as in SceneObject.h; a layer by name or number                        |
// | "$position", "$rotation", "$scale"    | in the parent's space; a rotation in degrees, or as a quaternion      |
// | "$id"                                 | fields refer to it by this: "#lamp", or "Room#lamp" from other scenes |
// | "$template"                           | makes the object a copy of this template; the rest is set and added   |
// | "$part"                               | changes this child of the template, and adds none: "Arm/Hand"         |
// | "$components", "$children"            | each component names its "$type"; "$enabled": false switches it off   |
//
// A component with "$part": true is not added: its fields are set on the template's own component of that type.
//
// A template is a file with one such object; a scene may also name "$installers" and whose "$services" it uses.
//
//     reader.FindTemplates(objects, path);
//     co_await reader.LoadMissingAsync(nullptr);
//     reader.BuildObjects(objects, nullptr, path);
//     do {
//         reader.ReadFields();
//     } while (co_await reader.LoadMissingAsync(nullptr));
#pragma once

#include "host/content/AssetStore.h"
#include "host/content/ContentReader.h"
#include "host/frame/Task.h"

#include <nlohmann/json_fwd.hpp>

#include <string>
#include <vector>

namespace Host {

class SceneObject;
class Transform;
struct SceneRecord;

class TreeReader {
public:
    /// The objects become roots of `record`. Their ids are added to `ids`.
    TreeReader(AssetStore& assets, const std::string& file, SceneRecord& record, ObjectIds& ids);

    /// The services that a scene asks for in its file.
    struct SceneServices {
        std::vector<std::string> installers;
        std::string from;  // the name of the scene whose services it uses
    };
    SceneServices ReadServices(const JsonTree& scene);

    /// For a scene that replaces all others.
    void IgnoreOtherScenes() { m_reader.IgnoreOtherScenes(); }

    /// Finds the templates that a list of objects copies, or with `FindTemplatesOf` the one object of a template.
    void FindTemplates(const JsonTree& objects, const JsonPath& path);
    void FindTemplatesOf(const JsonTree& object, const JsonPath& path);

    /// Loads the assets that were found missing, by these or by `ReadFields`. Returns false if there were none. `entry`
    /// is the template that is being built, or null for a scene.
    Task<bool> LoadMissingAsync(AssetEntry* entry) { return m_assets.LoadMissingAsync(m_reader, entry); }

    /// Builds the objects without their fields. `ReadFields` follows once all objects exist, so that references can
    /// reach every one of them, and again whenever assets were missing. The JSON has to outlive the reader.
    void BuildObjects(const JsonTree& objects, Transform* parent, const JsonPath& path);
    SceneObject& BuildObject(const JsonTree& object, Transform* parent, const JsonPath& path);
    void ReadFields();

    /// A component that the file itself lists, and where. Components of copied templates are not included.
    struct Listed {
        Component* component;
        const JsonTree* fields;
        std::string path;
    };
    const std::vector<Listed>& Components() const { return m_components; }

    /// The steps of `BuildObjects` and `ReadFields`, for a caller that takes several frames: one entry of the list, or
    /// the fields of one component.
    void BuildEntry(const JsonTree& json, Transform* parent, const JsonPath& path);
    void ReadFieldsOf(const Listed& component);

private:
    void ReportMissingInstallers(const std::vector<std::string>& keys, const JsonPath& path);
    SceneObject& MakeObject(const JsonTree& json, Transform* parent, const JsonPath& path);
    void ReadSettings(const JsonTree& json, SceneObject& object, const JsonPath& path);
    int ReadLayer(const JsonTree& json, int current, const JsonPath& path);
    void AddComponents(const JsonTree& json, SceneObject& object, const JsonPath& path);
    bool ReadEnabled(const JsonTree& component, bool isEnabled, const JsonPath& path);

    AssetStore& m_assets;
    ContentReader m_reader;
    SceneRecord& m_record;
    ObjectIds& m_ids;
    std::vector<Listed> m_components;
};

}  // namespace Host
