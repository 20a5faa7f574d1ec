/*
 * Turns triangles into a Detour mesh from which holes can be cut later without starting again.
 * `Builder` runs once, in the constructor: it marks the triangles on which one can stand, has
 * Recast voxelise them tile by tile, and puts the layers into a tile cache. From these the cache
 * makes the polygons of the mesh, at first everywhere, later only where a hole touches. `AddHole`
 * and `RemoveHole` queue their changes, which reach the mesh in `Update`, or sooner when the queue
 * is full.
 */
#include "host/navigation/GroundMesh.h"

#include "host/base/Bounds.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"

#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <DetourNavMeshQuery.h>
#include <DetourTileCache.h>
#include <DetourTileCacheBuilder.h>
#include <Recast.h>

#include <bit>
#include <cstring>

namespace Host {
namespace {

constexpr float CellHeight = 0.05f;
constexpr int TileCells = 48;        // along each side
constexpr int LayersPerTile = 8;     // storeys above each other
constexpr int MostPolygons = 65535;  // that one search looks at

template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, decltype([](T* object) { Free(object); })>;

/// Tiles stay in memory, so nothing is won by packing them.
struct NoCompression final : dtTileCacheCompressor {
    int maxCompressedSize(int size) override { return size; }
    dtStatus compress(const unsigned char* from, int size, unsigned char* to, int, int* toSize) override {
        std::memcpy(to, from, static_cast<std::size_t>(size));
        *toSize = size;
        return DT_SUCCESS;
    }
    dtStatus decompress(const unsigned char* from, int size, unsigned char* to, int room, int* toSize) override {
        return compress(from, size, to, room, toSize);
    }
};

/// Area 0 means "no ground" to Recast, so ours are kept one higher until a polygon is made of them.
struct AreaFlags final : dtTileCacheMeshProcess {
    // The cache calls this when it makes the polygons of a tile. Ground of area 3 was stored as 4,
    // so it becomes 3 again and gets the flag 1 << 3 = 8, with which a mask from `FilterFor` is
    // compared.
    void process(dtNavMeshCreateParams* parameters, unsigned char* areas, unsigned short* flags) override {
        for (int i = 0; i < parameters->polyCount; ++i) {
            --areas[i];
            flags[i] = static_cast<unsigned short>(1 << areas[i]);
        }
    }
};

void Check(bool isDone) {
    if (!isDone) {
        throw InvalidOperationException("The ground cannot be turned into a mesh for walkers.");
    }
}

int CellsIn(float length, float cell) {
    return static_cast<int>(std::ceil(length / cell - 1e-3f));
}

}  // namespace

struct GroundMesh::Tiles {
    NoCompression compression;
    AreaFlags flags;
    dtTileCacheAlloc memory;
    Owned<dtTileCache, dtFreeTileCache> cache{dtAllocTileCache()};
    Owned<dtNavMesh, dtFreeNavMesh> mesh{dtAllocNavMesh()};
};

/// Cuts the space into square tiles and finds in each the layers on which one can walk.
class GroundMesh::Builder {
public:
    Builder(std::span<const GroundTriangle> triangles, const WalkerSize& size);

    void Build(Tiles& tiles);

private:
    int CountTiles(int axis) const;
    void BuildTile(Tiles& tiles, int x, int z);
    void AddLayer(Tiles& tiles, const rcHeightfieldLayer& layer, int x, int z, int number);

    rcContext m_context{false};
    std::vector<glm::vec3> m_corners;
    std::vector<unsigned char> m_areas;  // of each triangle; 0 where it is too steep
    Bounds m_bounds;

    WalkerSize m_size;
    float m_cell;
    int m_radius;
    int m_height;
    int m_step;
};

// The default walker gets cells of 0.15 m, tiles of 48 * 0.15 = 7.2 m, a radius of 2 cells, a
// height of 36 and a step of 6. Radius and height are rounded up but the step down, so rounding
// makes the walker larger and less able, not the reverse.
GroundMesh::Builder::Builder(std::span<const GroundTriangle> triangles, const WalkerSize& size)
    : m_size(size),
      m_cell(size.radius / 2),
      m_radius(CellsIn(size.radius, m_cell)),
      m_height(CellsIn(size.height, CellHeight)),
      m_step(static_cast<int>(size.step / CellHeight + 1e-3f)) {
    const float flattest = std::cos(glm::radians(size.slope));
    for (const GroundTriangle& triangle : triangles) {
        const auto& [a, b, c] = triangle.corners;
        const glm::vec3 normal = glm::cross(b - a, c - a);
        m_corners.insert(m_corners.end(), {a, b, c});
        // `normal.y` divided by the length is the cosine of the slope. Multiplying instead also
        // rules out triangles without a surface, as 0 > 0 is false. `NoGround` becomes -1 + 1 = 0
        // as well. Triangles of area 0 are still rasterised, so they stand in the way.
        m_areas.push_back(normal.y > flattest * glm::length(normal) ? static_cast<unsigned char>(triangle.area + 1)
                                                                    : 0);
        for (const glm::vec3& corner : triangle.corners) {
            m_bounds.Include(corner);
        }
    }
}

// Rounds down and adds one, so that the rest is covered and flat bounds still get a tile: 15 m in
// tiles of 7.2 m is 2.08, which gives 3.
int GroundMesh::Builder::CountTiles(int axis) const {
    return static_cast<int>(m_bounds.Size()[axis] / (m_cell * TileCells)) + 1;
}

void GroundMesh::Builder::Build(Tiles& tiles) {
    if (m_areas.empty()) {
        m_bounds.Include(glm::vec3(0));
    }
    const int width = CountTiles(0);
    const int depth = CountTiles(2);
    const int count = width * depth * LayersPerTile;

    dtTileCacheParams cache{};
    std::memcpy(cache.orig, &m_bounds.low, sizeof(cache.orig));
    cache.cs = m_cell;
    cache.ch = CellHeight;
    cache.width = cache.height = TileCells;
    cache.walkableHeight = m_size.height;
    cache.walkableRadius = m_size.radius;
    cache.walkableClimb = m_size.step;
    cache.maxSimplificationError = 1;
    cache.maxTiles = count;
    cache.maxObstacles = 1024;
    Check(dtStatusSucceed(tiles.cache->init(&cache, &tiles.memory, &tiles.compression, &tiles.flags)));

    dtNavMeshParams mesh{};
    std::memcpy(mesh.orig, &m_bounds.low, sizeof(mesh.orig));
    mesh.tileWidth = mesh.tileHeight = TileCells * m_cell;
    // A Detour reference has 32 bits, and the 10 left over tell a tile made anew from its
    // predecessor. With 3 by 3 tiles, `count` is 72, which takes 7 bits: room for 128 tiles of
    // 32768 polygons each. At the limit of 14 bits, a tile keeps 256.
    constexpr int BitsOfReference = 22;  // for tile and polygon together
    const int tileBits = std::min(static_cast<int>(std::bit_width(static_cast<unsigned>(count))), 14);
    mesh.maxTiles = 1 << tileBits;
    mesh.maxPolys = 1 << (BitsOfReference - tileBits);
    Check(dtStatusSucceed(tiles.mesh->init(&mesh)));

    for (int z = 0; z < depth; ++z) {
        for (int x = 0; x < width; ++x) {
            if (!m_areas.empty()) {
                BuildTile(tiles, x, z);
            }
            tiles.cache->buildNavMeshTilesAt(x, z, tiles.mesh.get());
        }
    }
}

void GroundMesh::Builder::BuildTile(Tiles& tiles, int x, int z) {
    // Erosion takes `m_radius` cells from the edge of the ground, and the edge of the field counts
    // as one. The border moves that loss outside the tile, where the layers are trimmed again.
    // Without it, gaps would part neighbouring tiles. By default it is 5 cells, so `side` is 58.
    const int border = m_radius + 3;
    const int side = TileCells + 2 * border;
    const glm::vec3 low = m_bounds.low + m_cell * glm::vec3(x * TileCells - border, 0, z * TileCells - border);
    const glm::vec3 high(low.x + m_cell * static_cast<float>(side), m_bounds.high.y,
                         low.z + m_cell * static_cast<float>(side));

    const Owned<rcHeightfield, rcFreeHeightField> solid(rcAllocHeightfield());
    Check(rcCreateHeightfield(&m_context, *solid, side, side, &low.x, &high.x, m_cell, CellHeight));
    Check(rcRasterizeTriangles(&m_context, &m_corners.data()->x, m_areas.data(), static_cast<int>(m_areas.size()),
                               *solid, m_step));
    // Has to come before the ledge filter, since it makes spans walkable again that lie a low step
    // above the ground, and could bring back ledges already ruled out.
    rcFilterLowHangingWalkableObstacles(&m_context, m_step, *solid);
    rcFilterLedgeSpans(&m_context, m_height, m_step, *solid);
    rcFilterWalkableLowHeightSpans(&m_context, m_height, *solid);

    const Owned<rcCompactHeightfield, rcFreeCompactHeightfield> open(rcAllocCompactHeightfield());
    Check(rcBuildCompactHeightfield(&m_context, m_height, m_step, *solid, *open));
    // What remains is where the middle of a walker can be. `AddPart` widens holes by the same
    // radius to match.
    Check(rcErodeWalkableArea(&m_context, m_radius, *open));

    const Owned<rcHeightfieldLayerSet, rcFreeHeightfieldLayerSet> layers(rcAllocHeightfieldLayerSet());
    Check(rcBuildHeightfieldLayers(&m_context, *open, border, m_height, *layers));
    for (int i = 0; i < std::min(layers->nlayers, LayersPerTile); ++i) {
        AddLayer(tiles, layers->layers[i], x, z, i);
    }
}

void GroundMesh::Builder::AddLayer(Tiles& tiles, const rcHeightfieldLayer& layer, int x, int z, int number) {
    dtTileCacheLayerHeader header{};
    header.magic = DT_TILECACHE_MAGIC;
    header.version = DT_TILECACHE_VERSION;
    header.tx = x;
    header.ty = z;
    header.tlayer = number;
    std::memcpy(header.bmin, layer.bmin, sizeof(header.bmin));
    std::memcpy(header.bmax, layer.bmax, sizeof(header.bmax));
    header.width = static_cast<unsigned char>(layer.width);
    header.height = static_cast<unsigned char>(layer.height);
    header.minx = static_cast<unsigned char>(layer.minx);
    header.maxx = static_cast<unsigned char>(layer.maxx);
    header.miny = static_cast<unsigned char>(layer.miny);
    header.maxy = static_cast<unsigned char>(layer.maxy);
    header.hmin = static_cast<unsigned short>(layer.hmin);
    header.hmax = static_cast<unsigned short>(layer.hmax);

    unsigned char* data = nullptr;
    int size = 0;
    Check(dtStatusSucceed(
        dtBuildTileCacheLayer(&tiles.compression, &header, layer.heights, layer.areas, layer.cons, &data, &size)));
    // With this flag, the cache owns `data` once it has taken the tile, and frees it.
    Check(dtStatusSucceed(tiles.cache->addTile(data, size, DT_COMPRESSEDTILE_FREE_DATA, nullptr)));
}

GroundMesh::GroundMesh(std::span<const GroundTriangle> triangles, const WalkerSize& size)
    : m_size(size), m_tiles(std::make_unique<Tiles>()), m_query(dtAllocNavMeshQuery(), dtFreeNavMeshQuery) {
    Builder(triangles, size).Build(*m_tiles);
    Check(dtStatusSucceed(m_query->init(m_tiles->mesh.get(), MostPolygons)));
}

GroundMesh::~GroundMesh() = default;

// A hole changes only the first few tiles into which it reaches. So a long box is cut out in parts, each of which, with
// a walker's width around it, is no longer than a tile, however it is turned.
GroundMesh::HoleId GroundMesh::AddHole(const GroundHole& hole) {
    constexpr int MostParts = 32;  // along each side
    const float longest = 15 * m_size.radius;
    // With the default radius, `longest` is 4.5 m, so a side of 10 m is 2.2 of them and gives 3
    // parts. Beyond 32 parts, the parts get longer instead. A cylinder stays whole.
    const auto countAlong = [&](float side) {
        return hole.angle ? std::clamp(CellsIn(side, longest), 1, MostParts) : 1;
    };
    const glm::ivec3 counts(countAlong(hole.size.x), 1, countAlong(hole.size.z));
    const glm::quat turn = EulerRotation({0, hole.angle.value_or(0), 0});
    HoleId parts;
    for (int x = 0; x < counts.x; ++x) {
        for (int z = 0; z < counts.z; ++z) {
            // With 3 parts, the offsets are -1/3, 0 and 1/3 of the side, along the box's own axes
            // until `turn` is applied.
            const glm::vec3 fromCentre = hole.size * ((glm::vec3(x, 0, z) + 0.5f) / glm::vec3(counts) - 0.5f);
            parts.push_back(AddPart({hole.centre + turn * fromCentre, hole.size / glm::vec3(counts), hole.angle}));
        }
    }
    return parts;
}

// What is cut out is where the middle of a walker cannot be: the hole, and as much around it as a walker is wide.
std::uint32_t GroundMesh::AddPart(const GroundHole& part) {
    MakeRoomForChange();
    // The mesh lies at the feet, and a walker just below the hole would have its head in it. So
    // the cut begins a walker's height lower: a cylinder from 0 to 2 m removes ground from -1.8 to
    // 2 m.
    const glm::vec3 low = part.centre - glm::vec3(0, part.size.y / 2 + m_size.height, 0);
    const float height = part.size.y + m_size.height;
    dtObstacleRef id = 0;
    if (part.angle) {
        const glm::vec3 centre = low + glm::vec3(0, height / 2, 0);
        const glm::vec3 half = glm::vec3(part.size.x / 2, height / 2, part.size.z / 2) + m_size.radius;
        m_tiles->cache->addBoxObstacle(&centre.x, &half.x, glm::radians(*part.angle), &id);
    } else {
        m_tiles->cache->addObstacle(&low.x, part.size.x / 2 + m_size.radius, height, &id);
    }
    return id;
}

void GroundMesh::RemoveHole(const HoleId& id) {
    for (const std::uint32_t part : id) {
        MakeRoomForChange();
        m_tiles->cache->removeObstacle(part);
    }
}

// Detour notes at most 8 touched tiles for an obstacle, so 64 / 8 = 8 changes fit into one update.
// The ninth applies the others first and then counts as the first of a new round.
void GroundMesh::MakeRoomForChange() {
    constexpr int MostTiles = 64;  // that one update makes anew
    constexpr int MostChanges = MostTiles / DT_MAX_TOUCHED_TILES;
    if (m_openChanges == MostChanges) {
        Update();
    }
    ++m_openChanges;
}

void GroundMesh::Update() {
    m_openChanges = 0;
    bool isDone = false;
    // One call makes at most one tile anew, so it is repeated until the cache reports that nothing
    // is left.
    while (!isDone) {
        Check(dtStatusSucceed(m_tiles->cache->update(0, m_tiles->mesh.get(), &isDone)));
    }
}

std::optional<GroundMesh::Spot> GroundMesh::Nearest(const glm::vec3& point, const glm::vec3& reach,
                                                    const dtQueryFilter& filter) const {
    Spot spot{0, point};
    m_query->findNearestPoly(&point.x, &reach.x, &filter, &spot.polygon, &spot.point.x);
    return spot.polygon ? std::optional(spot) : std::nullopt;
}

// A polygon passes if the flag that `AreaFlags` gave it is in the mask: 5 allows the areas 0 and
// 2. The cast drops bits above 15.
dtQueryFilter GroundMesh::FilterFor(std::uint32_t areaMask) {
    dtQueryFilter filter;
    filter.setIncludeFlags(static_cast<unsigned short>(areaMask));
    return filter;
}

}  // namespace Host
