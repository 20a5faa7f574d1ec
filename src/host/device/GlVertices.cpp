/*
 * Packs the vertices and triangles of all geometries into shared buffers and keeps account of
 * which items are taken. Send() gets a geometry its place from a Room, has Grow() enlarge the
 * buffers up to the end of what is taken, and then writes only the lists whose version differs
 * from the one sent last. That order matters, since Write() does not check whether the buffer is
 * large enough. The four vertex lists share one GlRooms, so a vertex has the same index in each of
 * their buffers; triangles have a GlRooms of their own.
 */
#include "host/device/GlVertices.h"

#include "host/base/Scratch.h"

#include <algorithm>
#include <cstring>
#include <iterator>
#include <optional>

namespace Host {
namespace {

/// One geometry's part of a buffer.
class Room {
public:
    Room() = default;
    Room(const Room&) = delete;
    Room& operator=(const Room&) = delete;
    ~Room() { Leave(); }

    std::size_t First() const { return m_first; }

    /// Makes room for so many items. Returns whether it lies elsewhere from now on.
    bool Fit(const std::shared_ptr<GlRooms>& rooms, std::size_t count) {
        // A smaller count keeps its place and the spare items. A room that has to grow takes half
        // as much again: 100 items take 100, 120 then take 180, and 170 later stay where they are.
        if (count <= m_size) {
            return false;
        }
        const bool isGrowing = m_size > 0;  // then it will do so again
        // The old items go back first, so the new place may overlap them. Their contents do not
        // move along: the caller has to write them again.
        Leave();
        m_rooms = rooms;
        m_size = isGrowing ? count + count / 2 : count;
        m_first = m_rooms->Take(m_size);
        return true;
    }

private:
    void Leave() {
        if (m_size > 0) {
            m_rooms->GiveBack(m_first, m_size);
        }
    }

    // Shared, so that the account lives until the last room has given its items back, even if
    // GlVertices is gone by then.
    std::shared_ptr<GlRooms> m_rooms;
    std::size_t m_first = 0;
    std::size_t m_size = 0;
};

}  // namespace

// ---- Which parts of a buffer are taken ----

std::size_t GlRooms::Take(std::size_t count) {
    // The first gap that is large enough serves, in the order of the buffer. A gap of 30 items at
    // 10 and a count of 20 give item 10, and leave 10 items at 30. Without such a gap, the end
    // moves on.
    const auto gap = std::ranges::find_if(m_gaps, [&](const auto& each) { return each.second >= count; });
    if (gap == m_gaps.end()) {
        return std::exchange(m_end, m_end + count);
    }
    const auto [first, size] = *gap;
    m_gaps.erase(gap);
    if (size > count) {
        m_gaps.emplace(first + count, size - count);
    }
    return first;
}

// Joins the items with the gaps that touch them, so that no two gaps lie side by side. With gaps
// of 10 items at 0 and of 5 at 30, giving back 20 at 10 makes 25 at 10, then 35 at 0. The end
// never moves back.
void GlRooms::GiveBack(std::size_t first, std::size_t count) {
    auto gap = m_gaps.emplace(first, count).first;
    if (const auto next = std::next(gap); next != m_gaps.end() && first + count == next->first) {
        gap->second += next->second;
        m_gaps.erase(next);
    }
    if (gap != m_gaps.begin()) {
        if (const auto before = std::prev(gap); before->first + before->second == first) {
            before->second += gap->second;
            m_gaps.erase(gap);
        }
    }
}

// ---- The buffers ----

/// What a geometry has in them.
class GlVertices::Shape : public DeviceCopy {
public:
    Room vertices;
    Room triangles;
    std::size_t vertexCount = 0;
    std::array<std::optional<std::uint32_t>, 4> sent;  // the versions of its lists, by their inputs
    std::optional<std::uint32_t> sentTriangles;
};

namespace {

/// The locations of the vertex inputs in all programs. Common.glsl has the same numbers.
enum VertexInput : GLuint { PositionInput, NormalInput, TexCoordInput, ColorInput };

}  // namespace

GlVertices::GlVertices(GLuint instances)
    : m_lists{List{sizeof(glm::vec3)}, List{sizeof(glm::vec3)}, List{sizeof(glm::vec2)}, List{sizeof(std::uint32_t)}} {
    const auto add = [this](GLuint input, GLuint buffer, GLint width, GLenum type, std::size_t first) {
        glEnableVertexArrayAttrib(m_array, input);
        // Only bytes are normalised: 255 in a colour reaches the shader as 1.
        glVertexArrayAttribFormat(m_array, input, width, type, type == GL_UNSIGNED_BYTE, static_cast<GLuint>(first));
        glVertexArrayAttribBinding(m_array, input, buffer);
    };
    add(PositionInput, PositionInput, 3, GL_FLOAT, 0);
    add(NormalInput, NormalInput, 3, GL_FLOAT, 0);
    add(TexCoordInput, TexCoordInput, 2, GL_FLOAT, 0);
    add(ColorInput, ColorInput, 4, GL_UNSIGNED_BYTE, 0);
    constexpr GLuint First = GlInstance::FirstInput;
    // An instance has 128 bytes, or eight vectors. They fill the locations 4 to 11, and all come
    // from binding 4, at offsets from 0 to 112.
    for (GLuint i = 0; i < sizeof(GlInstance) / sizeof(glm::vec4); ++i) {
        add(First + i, First, 4, GL_FLOAT, i * sizeof(glm::vec4));
    }
    glVertexArrayVertexBuffer(m_array, First, instances, 0, sizeof(GlInstance));
    glVertexArrayBindingDivisor(m_array, First, 1);
}

/// Returns whether the list has got another buffer, with the same contents.
bool GlVertices::Grow(List& list, std::size_t size) const {
    if (size <= list.size) {
        return false;
    }
    constexpr std::size_t Least = 1 << 16;
    GlBuffer larger = GlBuffer::Make();
    // Doubling keeps such copies rare: a list of 65536 items that needs 70000 gets 131072.
    const std::size_t newSize = std::max({Least, 2 * list.size, size});
    glNamedBufferData(larger, static_cast<GLsizeiptr>(newSize) * list.itemSize, nullptr, GL_DYNAMIC_DRAW);
    if (list.size > 0) {
        // Geometries that have not changed are not sent again, so their items must come along.
        glCopyNamedBufferSubData(list.buffer, larger, 0, 0, static_cast<GLsizeiptr>(list.size) * list.itemSize);
    }
    list.buffer = std::move(larger);
    list.size = newSize;
    return true;
}

/// Has the graphics card copy the items to their place, in the order of its other work.
template <class T>
void GlVertices::Write(const List& list, std::size_t first, std::span<const T> items) {
    constexpr std::size_t MostAtOnce = GlStream::Most / sizeof(T);
    while (!items.empty()) {
        const auto next = items.first(std::min(items.size(), MostAtOnce));
        const GlStream::Piece piece = m_uploads.Take(next.size_bytes(), sizeof(float));
        std::memcpy(piece.memory, next.data(), next.size_bytes());
        glCopyNamedBufferSubData(m_uploads.Name(), list.buffer, piece.offset, static_cast<GLintptr>(first * sizeof(T)),
                                 static_cast<GLsizeiptr>(next.size_bytes()));
        first += next.size();
        items = items.subspan(next.size());
    }
}

template <class T>
void GlVertices::Update(GLuint input, const VertexList<T>& list, const T& usual, Shape& shape) {
    // An empty entry equals no version, so each list is sent at least once.
    if (shape.sent[input] == list.Version()) {
        return;
    }
    shape.sent[input] = list.Version();
    if (list.Size() == shape.vertexCount) {
        Write(m_lists[input], shape.vertices.First(), std::span(list.Get()));
    } else {
        // A list of another length, such as a missing one, counts as the usual value for every
        // vertex. It has to be written too, as another geometry may have left its items here.
        ScratchList<T> same;
        same.resize(shape.vertexCount, usual);
        Write(m_lists[input], shape.vertices.First(), std::span<const T>(same));
    }
}

GlVertices::Place GlVertices::Send(const Geometry& geometry) {
    const std::size_t count = geometry.positions.Size();
    if (count == 0 || geometry.triangles.Size() == 0) {
        return {};
    }
    auto& shape = CopyOnDevice<Shape>(geometry.deviceCopy);
    // After a move or with another count, nothing sent earlier holds, not even the usual values of
    // a list whose version has stayed the same.
    if (shape.vertices.Fit(m_vertexRooms, count) || shape.vertexCount != count) {
        shape.vertexCount = count;
        shape.sent = {};
        for (GLuint input = 0; input < m_lists.size(); ++input) {
            if (Grow(m_lists[input], m_vertexRooms->End())) {
                // The vertex array still refers to the old buffer until it is told of the new one.
                glVertexArrayVertexBuffer(m_array, input, m_lists[input].buffer, 0, m_lists[input].itemSize);
            }
        }
    }
    Update(PositionInput, geometry.positions, {}, shape);
    Update(NormalInput, geometry.normals, {0, 0, -1}, shape);
    Update(TexCoordInput, geometry.texCoords, {}, shape);
    Update(ColorInput, geometry.colors, 0xFFFFFFFF, shape);
    if (shape.sentTriangles != geometry.triangles.Version()) {
        shape.sentTriangles = geometry.triangles.Version();
        // Whether the place has changed does not matter here, as the whole list is written anyway.
        shape.triangles.Fit(m_indexRooms, geometry.triangles.Size());
        if (Grow(m_triangles, m_indexRooms->End())) {
            glVertexArrayElementBuffer(m_array, m_triangles.buffer);
        }
        Write(m_triangles, shape.triangles.First(), std::span(geometry.triangles.Get()));
    }
    // The indices count from the geometry's own first vertex, which the draw adds. Vertices can
    // therefore move without the triangles being sent again.
    return {static_cast<GLint>(shape.vertices.First()), shape.triangles.First()};
}

}  // namespace Host
