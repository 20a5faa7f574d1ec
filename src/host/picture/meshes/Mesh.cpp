/*
 * Keeps the lists of a mesh consistent with each other. The setters check their input against the
 * current vertices before they store it, and then raise the version. Bounds are not updated there:
 * LocalBounds and BoneBounds call MeasureBounds, which measures again only if the version has
 * changed since the last time.
 */
#include "host/picture/meshes/Mesh.h"

#include "host/base/Errors.h"

#include <fmt/format.h>
#include <algorithm>

namespace Host {

// An empty list passes, which is how a caller removes optional data.
void Mesh::CheckLength(std::size_t length, std::string_view what) const {
    const std::size_t vertices = Vertices().size();
    if (length != 0 && length != vertices) {
        throw ArgumentException(fmt::format("{} {} do not fit {} vertices.", length, what, vertices));
    }
}

void Mesh::SetVertices(std::vector<glm::vec3> positions) {
    // Checked before anything changes, so a failed call leaves the mesh as it was. A triangle that
    // uses vertex 7 needs at least 8 positions.
    const auto& triangles = m_geometry.triangles.Get();
    if (!triangles.empty() && std::ranges::max(triangles) >= positions.size()) {
        throw ArgumentException("Triangles of the mesh need more vertices. Clear the mesh first.");
    }
    // These lists hold one entry per vertex and would no longer match. With an equal count they
    // stay, so vertices can be moved without setting the rest again.
    if (positions.size() != Vertices().size()) {
        m_geometry.normals.Set({});
        m_geometry.texCoords.Set({});
        m_geometry.colors.Set({});
        m_weights.clear();
        m_blendShapes.clear();
    }
    m_geometry.positions.Set(std::move(positions));
    ++m_version;
}

void Mesh::SetNormals(std::vector<glm::vec3> normals) {
    CheckLength(normals.size(), "normals");
    m_geometry.normals.Set(std::move(normals));
    ++m_version;
}

void Mesh::SetTexCoords(std::vector<glm::vec2> texCoords) {
    CheckLength(texCoords.size(), "texture coordinates");
    m_geometry.texCoords.Set(std::move(texCoords));
    ++m_version;
}

void Mesh::SetColors(std::vector<std::uint32_t> colors) {
    CheckLength(colors.size(), "colours");
    m_geometry.colors.Set(std::move(colors));
    ++m_version;
}

void Mesh::SetWeights(std::vector<BoneWeights> weights) {
    CheckLength(weights.size(), "bone weights");
    m_weights = std::move(weights);
    m_weightedBones = 1;
    for (const BoneWeights& vertex : m_weights) {
        // The highest index counts even if its weight is 0: bones {0, 3, 0, 0} give 3 + 1 = 4.
        m_weightedBones = std::max<std::size_t>(m_weightedBones, std::ranges::max(vertex.bones) + 1);
    }
    ++m_version;
}

void Mesh::SetBindPoses(std::vector<glm::mat4> poses) {
    m_bindPoses = std::move(poses);
    ++m_version;
}

// The larger number wins, so that MeasureBounds has an entry for every bone index in the weights,
// even with fewer bind poses.
std::size_t Mesh::BoneCount() const {
    return std::max(m_weightedBones, m_bindPoses.size());
}

void Mesh::AddBlendShape(BlendShape shape) {
    CheckLength(shape.positions.size(), "offsets");
    CheckLength(shape.normals.size(), "normal offsets");
    // A shape without positions gets zero offsets, so code that goes through the vertices can
    // index them unchecked. Normals may stay empty and must be tested.
    shape.positions.resize(Vertices().size());
    m_blendShapes.push_back(std::move(shape));
    ++m_version;
}

std::vector<std::uint32_t> Mesh::Triangles(int part) const {
    if (part < 0 || part >= PartCount()) {
        throw ArgumentOutOfRangeException("part", part);
    }
    const Geometry::Part run = m_geometry.parts[static_cast<std::size_t>(part)];
    const auto begin = m_geometry.triangles.begin() + run.first;
    // Copies the range, so the result stays valid when the mesh changes later.
    return {begin, begin + run.count};
}

void Mesh::SetTriangles(int part, std::vector<std::uint32_t> triangles) {
    if (part < 0 || part > PartCount()) {
        throw ArgumentOutOfRangeException("part", part);
    }
    if (triangles.size() % 3 != 0) {
        throw ArgumentException("Triangles need three vertices each.");
    }
    // `max` needs at least one element. An empty list is allowed and leaves the part with no
    // triangles.
    if (!triangles.empty() && std::ranges::max(triangles) >= Vertices().size()) {
        throw ArgumentOutOfRangeException("triangles", std::ranges::max(triangles));
    }
    auto& parts = m_geometry.parts;
    auto& all = m_geometry.triangles.Edit();
    // A new part starts at the end of the list with no indices, so the replacement below works for
    // it too. It must be added before `run` is taken, because push_back can move the parts.
    if (part == PartCount()) {
        parts.push_back({static_cast<std::uint32_t>(all.size()), 0});
    }
    Geometry::Part& run = parts[static_cast<std::size_t>(part)];
    const auto begin = all.erase(all.begin() + run.first, all.begin() + run.first + run.count);
    all.insert(begin, triangles.begin(), triangles.end());
    run.count = static_cast<std::uint32_t>(triangles.size());
    // Parts lie one after another without gaps, so a new length moves all later ones. With counts
    // 6, 3 and 9, setting part 0 to 12 indices moves the others from 6 and 9 to 12 and 15.
    for (std::size_t next = static_cast<std::size_t>(part) + 1; next < parts.size(); ++next) {
        parts[next].first = parts[next - 1].first + parts[next - 1].count;
    }
    ++m_version;
}

void Mesh::Clear() {
    m_geometry.Clear();
    m_weights.clear();
    m_blendShapes.clear();
    ++m_version;
}

const Bounds& Mesh::LocalBounds() const {
    MeasureBounds();
    return m_bounds;
}

const std::vector<Bounds>& Mesh::BoneBounds() const {
    MeasureBounds();
    return m_boneBounds;
}

void Mesh::MeasureBounds() const {
    if (m_boundsVersion == m_version) {
        return;
    }
    m_boundsVersion = m_version;
    m_bounds = {};
    m_boneBounds.assign(BoneCount(), Bounds());
    for (std::size_t i = 0; i < Vertices().size(); ++i) {
        Bounds reach;
        reach.Include(Vertices()[i]);
        // Included before the blend shapes widen `reach`, since these bounds are for the
        // undeformed vertices.
        m_bounds.Include(reach);
        for (const BlendShape& shape : m_blendShapes) {
            // Adds the place of the vertex with each shape alone at 100 percent.
            reach.Include(Vertices()[i] + shape.positions[i]);
        }
        // Without weights, the default entry assigns the vertex to bone 0 with weight 1.
        const BoneWeights weights = m_weights.empty() ? BoneWeights() : m_weights[i];
        for (std::size_t k = 0; k < weights.bones.size(); ++k) {
            // Unused entries name bone 0 by default; without this test its bounds would take in
            // vertices that do not follow it.
            if (weights.weights[k] > 0) {
                m_boneBounds[weights.bones[k]].Include(reach);
            }
        }
    }
}

// If several shapes share a name, the first one added is found.
int Mesh::ShapeIndex(std::string_view name) const {
    const auto found = std::ranges::find(m_blendShapes, name, &BlendShape::name);
    return found == m_blendShapes.end() ? -1 : static_cast<int>(found - m_blendShapes.begin());
}

}  // namespace Host
