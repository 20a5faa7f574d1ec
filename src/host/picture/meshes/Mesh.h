// The shape of a thing, and how it bends: bones that its vertices hang on, and blend shapes that push them about.
//
// In content a mesh is a list of simple shapes, each on one bone. A blend shape says which of them change:
//
//     { "bones": { "Body": [0, 1, 0], "Head": [0, 1.5, 0] },
//       "shapes": [ { "shape": "capsule", "size": [0.4, 1, 0.3], "position": [0, 1, 0], "bone": "Body" },
//                   { "shape": "sphere", "size": 0.25, "position": [0, 1.6, 0], "bone": "Head", "color": "#F2D0B0" } ],
//       "blendShapes": { "Smile": { "1": { "size": [0.3, 0.25, 0.25] } } } }
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"
#include "host/picture/meshes/Geometry.h"

#include <glm/mat4x4.hpp>

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

/// The bones that a vertex follows. Weights that are not needed are 0; the rest adds up to 1.
struct BoneWeights {
    std::array<std::uint16_t, 4> bones{};
    std::array<float, 4> weights{1, 0, 0, 0};
};

/// What to add to each vertex at a weight of 100. Without normals these stay as they are.
struct BlendShape {
    std::string name;
    std::vector<glm::vec3> positions;
    std::vector<glm::vec3> normals;
};

class Mesh : public Object {
    HOST_TYPE(Mesh, Object)

public:
    // ---- Vertices: a new list of positions comes first, the others are as long or empty. Another number of vertices
    // empties them, weights and blend shapes included ----

    const std::vector<glm::vec3>& Vertices() const { return m_geometry.positions.Get(); }
    void SetVertices(std::vector<glm::vec3> positions);
    const std::vector<glm::vec3>& Normals() const { return m_geometry.normals.Get(); }
    void SetNormals(std::vector<glm::vec3> normals);
    const std::vector<glm::vec2>& TexCoords() const { return m_geometry.texCoords.Get(); }
    void SetTexCoords(std::vector<glm::vec2> texCoords);
    const std::vector<std::uint32_t>& Colors() const { return m_geometry.colors.Get(); }
    void SetColors(std::vector<std::uint32_t> colors);

    // ---- Triangles: each part is drawn with a material of its own ----

    int PartCount() const { return static_cast<int>(m_geometry.parts.size()); }

    /// Three vertices each, clockwise as seen from outside.
    std::vector<std::uint32_t> Triangles(int part) const;

    /// Sets a part, or adds the next one. Vertices that are not there are an error.
    void SetTriangles(int part, std::vector<std::uint32_t> triangles);

    void Clear();

    /// The space that the vertices take up.
    const Bounds& LocalBounds() const;

    /// The same for what hangs on each bone, blend shapes included. One for all without bones.
    const std::vector<Bounds>& BoneBounds() const;

    /// Counts all changes.
    std::uint32_t Version() const { return m_version; }

    // ---- Bending ----

    const std::vector<BoneWeights>& Weights() const { return m_weights; }
    void SetWeights(std::vector<BoneWeights> weights);

    /// One for each bone: from the mesh's own space to that of the bone at rest.
    const std::vector<glm::mat4>& BindPoses() const { return m_bindPoses; }
    void SetBindPoses(std::vector<glm::mat4> poses);

    /// How many bones the weights and bind poses speak of; at least 1.
    std::size_t BoneCount() const;

    /// Those of content, in the order of the bind poses.
    const std::vector<std::string>& BoneNames() const { return m_boneNames; }
    void SetBoneNames(std::vector<std::string> names) { m_boneNames = std::move(names); }

    const std::vector<BlendShape>& BlendShapes() const { return m_blendShapes; }
    void AddBlendShape(BlendShape shape);

    /// -1 when there is none of this name.
    int ShapeIndex(std::string_view name) const;

    /// As it is drawn.
    const Geometry& Shape() const { return m_geometry; }

private:
    void CheckLength(std::size_t length, std::string_view what) const;
    void MeasureBounds() const;

    Geometry m_geometry;
    std::vector<BoneWeights> m_weights;
    std::vector<glm::mat4> m_bindPoses;
    std::vector<std::string> m_boneNames;
    std::vector<BlendShape> m_blendShapes;
    std::size_t m_weightedBones = 1;  // up to the last one that any vertex follows
    std::uint32_t m_version = 0;
    mutable Bounds m_bounds;
    mutable std::vector<Bounds> m_boneBounds;
    mutable std::uint32_t m_boundsVersion = 0;  // of both
};

}  // namespace Host
