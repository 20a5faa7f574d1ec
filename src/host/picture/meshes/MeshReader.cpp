/*
 * Turns the JSON text of a mesh into plain lists and these into a `Mesh`. `ReadMesh` parses the
 * text and notes the order of the names, which it hands to `MeshBuilder`. The builder's
 * constructor places each shape and appends its vertices to shared lists, so the place of an
 * entry's first vertex is the key to all its data. Blend shapes are made only after that, since
 * they are stored as differences from the finished lists.
 */
#include "host/picture/meshes/MeshReader.h"

#include "host/base/Math.h"
#include "host/content/ValueReader.h"
#include "host/picture/JsonValues.h"
#include "host/picture/meshes/MeshShapes.h"

#include <glm/gtc/matrix_transform.hpp>

#include <map>

namespace Host {
namespace {

using nlohmann::json;

/// One entry of the list, put in its place.
ShapeVertices PlacedShape(const json& entry) {
    AllowMembers(entry, {"shape", "size", "position", "rotation", "color", "part", "bone"});
    ShapeVertices shape = MakeShape(entry.at("shape").get<std::string>(), VectorAt(entry, "size", glm::vec3(1)));
    const glm::quat rotation = EulerRotation(VectorAt(entry, "rotation", glm::vec3(0)));
    const auto position = VectorAt(entry, "position", glm::vec3(0));
    // The size is already in the vertices, so they are turned about the shape's own centre and
    // then moved. In the other order the rotation would also swing the shape around the origin.
    for (glm::vec3& vertex : shape.positions) {
        vertex = position + rotation * vertex;
    }
    for (glm::vec3& normal : shape.normals) {
        // Normals are directions, so they turn but do not move.
        normal = rotation * normal;
    }
    return shape;
}

template <class T>
void Append(std::vector<T>& all, const std::vector<T>& more) {
    all.insert(all.end(), more.begin(), more.end());
}

class MeshBuilder {
public:
    MeshBuilder(const json& source, const std::vector<std::string>& boneNames) : m_source(source) {
        AllowMembers(source, {"bones", "shapes", "blendShapes"});
        for (const std::string& name : boneNames) {
            m_data.boneNames.push_back(name);
            // A bind pose undoes the bone's position, which takes a vertex from the mesh to the
            // bone: with a bone at (0, 1, 0), a vertex at (0, 1.5, 0) becomes (0, 0.5, 0).
            m_data.bindPoses.push_back(glm::translate(glm::mat4(1), -VectorFrom<glm::vec3>(source["bones"].at(name))));
        }
        if (!source.contains("shapes")) {
            throw FormatException("A mesh needs \"shapes\".");
        }
        ReadEach(source, "shapes", [&](auto&&, const json& entry) { Add(entry); });
    }

    MeshData Build(const std::vector<std::string>& blendShapeNames) {
        for (const std::string& name : blendShapeNames) {
            m_data.blendShapes.push_back(BlendShapeOf(name));
        }
        // Gives the data away, so a builder can build only once.
        return std::move(m_data);
    }

private:
    void Add(const json& entry) {
        const ShapeVertices shape = PlacedShape(entry);
        const std::size_t count = shape.positions.size();
        // Must be taken before the vertices are appended. The corners of a shape count from 0, so
        // after a box with its 24 vertices, corner 2 of the next shape becomes 26.
        const auto first = static_cast<std::uint32_t>(m_data.positions.size());
        m_firstVertices.push_back(first);
        Append(m_data.positions, shape.positions);
        Append(m_data.normals, shape.normals);
        Append(m_data.texCoords, shape.texCoords);
        // Growing the list fills only the new places, so the colours of earlier entries stay. The
        // weights below work the same way.
        m_data.colors.resize(first + count, ToBytes(ColorAt(entry, "color", {1, 1, 1})));
        m_data.weights.resize(first + count, BoneWeights{{BoneOf(entry)}});

        const auto part = entry.value("part", std::size_t(0));
        auto& parts = m_data.parts;
        // An entry may join an existing part or open the next one: with two parts so far, 0, 1 and
        // 2 are accepted and 3 throws.
        if (part > parts.size()) {
            throw FormatException("The parts of a mesh are counted from 0 without a gap.");
        }
        parts.resize(std::max(parts.size(), part + 1));
        for (const std::uint32_t corner : shape.triangles) {
            parts[part].push_back(first + corner);
        }
    }

    /// The first bone, unless the entry names another one.
    std::uint16_t BoneOf(const json& entry) const {
        const auto& names = m_data.boneNames;
        const auto name = entry.value("bone", names.empty() ? "" : names.front());
        const auto found = std::ranges::find(names, name);
        // The name is empty by default if the mesh has no bones, and then stands for number 0. Any
        // other name must be in the list.
        if (found == names.end() && !name.empty()) {
            throw FormatException("The mesh has no bone \"" + name + "\".");
        }
        return static_cast<std::uint16_t>(name.empty() ? 0 : found - names.begin());
    }

    /// The shape gives some entries of the list, by number, another size or place.
    BlendShape BlendShapeOf(const std::string& name) const {
        const std::size_t count = m_data.positions.size();
        // Covers all vertices of the mesh, so those of entries that the blend shape does not name
        // keep a difference of 0.
        BlendShape shape{name, std::vector(count, glm::vec3(0)), std::vector(count, glm::vec3(0))};
        ReadEach(m_source["blendShapes"], name.c_str(), [&](const std::string& number, const json& changes) {
            // The kind of shape must stay the same: it alone sets the number of vertices, and the
            // loop below pairs old and new vertices one by one.
            AllowMembers(changes, {"size", "position", "rotation"});
            // A copy of the original entry, in which the changes replace whole members. If only
            // the size is given, position and rotation stay as they were.
            json entry = m_source["shapes"].at(json::json_pointer("/" + number));  // which takes only whole numbers
            entry.update(changes);
            const ShapeVertices changed = PlacedShape(entry);
            const std::size_t first = m_firstVertices[std::stoul(number)];
            for (std::size_t i = 0; i < changed.positions.size(); ++i) {
                shape.positions[first + i] = changed.positions[i] - m_data.positions[first + i];
                shape.normals[first + i] = changed.normals[i] - m_data.normals[first + i];
            }
        });
        return shape;
    }

    // The tree must outlive the builder, because `Build` reads it again for the blend shapes.
    const json& m_source;
    MeshData m_data;
    std::vector<std::size_t> m_firstVertices;  // of each entry
};

}  // namespace

MeshData ReadMesh(std::string_view text) {
    // The parsed tree sorts members by name, so the order of bones and blend shapes is noted while they are read.
    std::map<std::string, std::vector<std::string>> names;
    std::string part;
    const json source = json::parse(text, [&](int depth, json::parse_event_t event, const json& key) {
        // Names at depth 1 are members of the mesh itself, and those at depth 2 belong to the
        // member read last. Names inside the entries of the "shapes" list lie deeper and are
        // passed over.
        if (event == json::parse_event_t::key && depth == 1) {
            part = key.get<std::string>();
        } else if (event == json::parse_event_t::key && depth == 2) {
            names[part].push_back(key.get<std::string>());
        }
        return true;
    });
    // A member that the text leaves out gives an empty list here, so bones and blend shapes are
    // both optional.
    return MeshBuilder(source, names["bones"]).Build(names["blendShapes"]);
}

std::shared_ptr<Mesh> MakeMesh(MeshData data) {
    auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(std::move(data.positions));
    mesh->SetNormals(std::move(data.normals));
    mesh->SetTexCoords(std::move(data.texCoords));
    mesh->SetColors(std::move(data.colors));
    for (std::size_t part = 0; part < data.parts.size(); ++part) {
        mesh->SetTriangles(static_cast<int>(part), std::move(data.parts[part]));
    }
    // The builder fills the weights even without bones, so the names decide whether the mesh gets
    // any.
    if (!data.boneNames.empty()) {
        mesh->SetWeights(std::move(data.weights));
        mesh->SetBindPoses(std::move(data.bindPoses));
        mesh->SetBoneNames(std::move(data.boneNames));
    }
    for (BlendShape& shape : data.blendShapes) {
        mesh->AddBlendShape(std::move(shape));
    }
    return mesh;
}

}  // namespace Host
