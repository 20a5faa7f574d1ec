// A triangle mesh. It can be deformed by bones, which its vertices follow, and by blend shapes, which offset them.
//
// In content a mesh is a list of simple shapes, each attached to one bone. A blend shape lists the shapes that it
// changes, by their index:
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

/// The bones that a vertex follows, with weights that add up to 1. Unused entries have the weight 0.
struct BoneWeights {
    std::array<std::uint16_t, 4> bones{};
    std::array<float, 4> weights{1, 0, 0, 0};
};

/// The offsets that are added to each vertex at a weight of 100 percent. `normals` may be empty: then normals do not
/// change.
struct BlendShape {
    std::string name;
    std::vector<glm::vec3> positions;
    std::vector<glm::vec3> normals;
};

class Mesh : public Object {
    HOST_TYPE(Mesh, Object)

public:
    // ---- Vertices: set the positions first. All other lists must have the same length or be empty. Setting another
    // number of positions clears them, including weights and blend shapes ----

    const std::vector<glm::vec3>& Vertices() const { return m_geometry.positions.Get(); }
    void SetVertices(std::vector<glm::vec3> positions);
    const std::vector<glm::vec3>& Normals() const { return m_geometry.normals.Get(); }
    void SetNormals(std::vector<glm::vec3> normals);
    void SetTexCoords(std::vector<glm::vec2> texCoords);
    const std::vector<std::uint32_t>& Colors() const { return m_geometry.colors.Get(); }
    void SetColors(std::vector<std::uint32_t> colors);

    // ---- Triangles: each part is drawn with its own material ----

    int PartCount() const { return static_cast<int>(m_geometry.parts.size()); }

    /// Returns the triangles of a part: three vertex indices each, clockwise as seen from outside.
    std::vector<std::uint32_t> Triangles(int part) const;

    /// Replaces the triangles of a part. `part` may be `PartCount()`, to add one. Throws for vertices that do not
    /// exist.
    void SetTriangles(int part, std::vector<std::uint32_t> triangles);

    void Clear();

    /// The bounds of the vertices, without deformation.
    const Bounds& LocalBounds() const;

    /// The bounds of the vertices that follow each bone, blend shapes included. A mesh without bones has one entry.
    const std::vector<Bounds>& BoneBounds() const;

    /// Increases with every change of the mesh.
    std::uint32_t Version() const { return m_version; }

    // ---- Bones and blend shapes ----

    const std::vector<BoneWeights>& Weights() const { return m_weights; }
    void SetWeights(std::vector<BoneWeights> weights);

    /// For each bone, the matrix from the mesh's space to that of the bone in its rest pose.
    const std::vector<glm::mat4>& BindPoses() const { return m_bindPoses; }
    void SetBindPoses(std::vector<glm::mat4> poses);

    /// The number of bones that the weights and bind poses use; at least 1.
    std::size_t BoneCount() const;

    /// The bone names from content, in the order of the bind poses.
    const std::vector<std::string>& BoneNames() const { return m_boneNames; }
    void SetBoneNames(std::vector<std::string> names) { m_boneNames = std::move(names); }

    const std::vector<BlendShape>& BlendShapes() const { return m_blendShapes; }
    void AddBlendShape(BlendShape shape);

    /// Returns the index of the blend shape with this name, or -1.
    int ShapeIndex(std::string_view name) const;

    /// The undeformed geometry, ready to be drawn.
    const Geometry& Shape() const { return m_geometry; }

private:
    void CheckLength(std::size_t length, std::string_view what) const;
    void MeasureBounds() const;

    Geometry m_geometry;
    std::vector<BoneWeights> m_weights;
    std::vector<glm::mat4> m_bindPoses;
    std::vector<std::string> m_boneNames;
    std::vector<BlendShape> m_blendShapes;
    std::size_t m_weightedBones = 1;  // 1 + the highest bone index in the weights
    std::uint32_t m_version = 0;
    mutable Bounds m_bounds;
    mutable std::vector<Bounds> m_boneBounds;
    mutable std::uint32_t m_boundsVersion = 0;  // the version for which both were measured
};

}  // namespace Host
