#include "host/picture/meshes/MeshReader.h"

#include "host/base/Math.h"
#include "host/content/ValueReader.h"
#include "host/picture/JsonValues.h"
#include "host/picture/meshes/MeshShapes.h"

#include <glm/gtc/matrix_transform.hpp>

namespace Host {
namespace {

using nlohmann::json;

/// One entry of the list, put in its place.
ShapeVertices PlacedShape(const json& entry) {
    AllowMembers(entry, {"shape", "size", "position", "rotation", "color", "part", "bone"});
    ShapeVertices shape = MakeShape(entry.at("shape").get<std::string>(), VectorAt(entry, "size", glm::vec3(1)));
    const glm::quat rotation = EulerRotation(VectorAt(entry, "rotation", glm::vec3(0)));
    const auto position = VectorAt(entry, "position", glm::vec3(0));
    for (glm::vec3& vertex : shape.positions) {
        vertex = position + rotation * vertex;
    }
    for (glm::vec3& normal : shape.normals) {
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
    explicit MeshBuilder(const json& source) : m_source(source) {
        AllowMembers(source, {"bones", "shapes", "blendShapes"});
        for (const auto& [name, position] : source.value("bones", json::object()).items()) {
            m_boneNames.push_back(name);
            m_bindPoses.push_back(glm::translate(glm::mat4(1), -VectorFrom<glm::vec3>(position)));
        }
        if (!source.contains("shapes")) {
            throw FormatException("A mesh needs \"shapes\".");
        }
        ReadEach(source, "shapes", [&](auto&&, const json& entry) { Add(entry); });
    }

    std::shared_ptr<Mesh> Build(const std::vector<std::string>& blendShapeNames) {
        auto mesh = std::make_shared<Mesh>();
        mesh->SetVertices(std::move(m_vertices.positions));
        mesh->SetNormals(std::move(m_vertices.normals));
        mesh->SetTexCoords(std::move(m_vertices.texCoords));
        mesh->SetColors(std::move(m_colors));
        for (std::size_t part = 0; part < m_parts.size(); ++part) {
            mesh->SetTriangles(static_cast<int>(part), std::move(m_parts[part]));
        }
        if (!m_boneNames.empty()) {
            mesh->SetWeights(std::move(m_weights));
            mesh->SetBindPoses(std::move(m_bindPoses));
            mesh->SetBoneNames(std::move(m_boneNames));
        }
        for (const std::string& name : blendShapeNames) {
            mesh->AddBlendShape(BlendShapeOf(name, m_source["blendShapes"].at(name), *mesh));
        }
        return mesh;
    }

private:
    void Add(const json& entry) {
        const ShapeVertices shape = PlacedShape(entry);
        const std::size_t count = shape.positions.size();
        const auto first = static_cast<std::uint32_t>(m_vertices.positions.size());
        m_firstVertices.push_back(first);
        Append(m_vertices.positions, shape.positions);
        Append(m_vertices.normals, shape.normals);
        Append(m_vertices.texCoords, shape.texCoords);
        m_colors.resize(m_colors.size() + count, ToBytes(ColorAt(entry, "color", {1, 1, 1})));
        m_weights.resize(m_weights.size() + count, BoneWeights{{BoneOf(entry)}});

        const auto part = entry.value("part", std::size_t(0));
        if (part > m_parts.size()) {
            throw FormatException("The parts of a mesh are counted from 0 without a gap.");
        }
        m_parts.resize(std::max(m_parts.size(), part + 1));
        for (const std::uint32_t corner : shape.triangles) {
            m_parts[part].push_back(first + corner);
        }
    }

    /// The first bone, unless the entry names another one.
    std::uint16_t BoneOf(const json& entry) const {
        const auto name = entry.value("bone", m_boneNames.empty() ? "" : m_boneNames.front());
        const auto found = std::ranges::find(m_boneNames, name);
        if (found == m_boneNames.end() && !name.empty()) {
            throw FormatException("The mesh has no bone \"" + name + "\".");
        }
        return static_cast<std::uint16_t>(name.empty() ? 0 : found - m_boneNames.begin());
    }

    /// `changes` gives some entries of the list, by number, other members.
    BlendShape BlendShapeOf(const std::string& name, const json& changes, const Mesh& mesh) const {
        const std::size_t count = mesh.Vertices().size();
        BlendShape shape{name, std::vector(count, glm::vec3(0)), std::vector(count, glm::vec3(0))};
        for (const auto& [number, members] : changes.items()) {
            const auto index = static_cast<std::size_t>(std::stoul(number));
            json entry = m_source["shapes"].at(index);
            entry.update(members);
            const ShapeVertices changed = PlacedShape(entry);
            const std::size_t first = m_firstVertices[index];
            for (std::size_t i = 0; i < changed.positions.size() && first + i < count; ++i) {
                shape.positions[first + i] = changed.positions[i] - mesh.Vertices()[first + i];
                shape.normals[first + i] = changed.normals[i] - mesh.Normals()[first + i];
            }
        }
        return shape;
    }

    const json& m_source;
    ShapeVertices m_vertices;
    std::vector<std::uint32_t> m_colors;
    std::vector<BoneWeights> m_weights;
    std::vector<std::vector<std::uint32_t>> m_parts;
    std::vector<std::size_t> m_firstVertices;  // of each entry
    std::vector<std::string> m_boneNames;
    std::vector<glm::mat4> m_bindPoses;
};

}  // namespace

std::shared_ptr<Mesh> ReadMesh(std::string_view text) {
    // The parsed tree sorts members by name, so the order of the blend shapes is noted while they are read.
    std::vector<std::string> blendShapeNames;
    bool isInBlendShapes = false;
    const json source = json::parse(text, [&](int depth, json::parse_event_t event, const json& key) {
        if (event == json::parse_event_t::key && depth == 1) {
            isInBlendShapes = key == "blendShapes";
        } else if (event == json::parse_event_t::key && depth == 2 && isInBlendShapes) {
            blendShapeNames.push_back(key.get<std::string>());
        }
        return true;
    });
    return MeshBuilder(source).Build(blendShapeNames);
}

}  // namespace Host
