// The three worker jobs that advance a school by one frame. Each runs after the one before:
//
//     InitializeJob     measures the flock, and sorts the boids that steer into a grid
//     MainProcessJob    steers, moves and view-tests each boid, in parallel
//     CullingJob        packs the visible boids for drawing
//
// They read the previous state and write the next one, so no boid sees a half-updated neighbour. Even and odd boids
// steer in turns, and only by neighbours of their own half. A push that is not finite is dropped, since one such number
// would spoil the whole flock through its centre.
#pragma once

#include "effects/boids/Boid.h"
#include "effects/boids/Feed.h"
#include "effects/boids/NeighbourGrid.h"
#include "effects/instancing/Instances.h"

#include <span>
#include <vector>

namespace Fennic::Solvane::Boids {

/// The data that the jobs of one step share. The school does not touch it while they run.
struct Context {
    // Given by the school.
    Boids::Param Param{};
    std::vector<Feed> FeedList{};
    CullingContext Culling{};
    float DeltaTime = 0;
    float TimeRate = 0;         // the frame's length in frames of the target frame rate
    float Scale = 1;            // the scale of each boid's mesh
    std::size_t NearStart = 0;  // 0 when the even boids steer, 1 when the odd ones do

    // Written by `InitializeJob`.
    glm::vec3 Center{0};
    glm::vec3 AverageVelocity{0};
    NeighbourGrid Grid = NeighbourGrid();
};

namespace BoidsJob {

struct InitializeJob {
    void Run() const;

    std::span<const glm::vec3> positions;
    std::span<const Boid> boids;
    Context* context;
};

struct MainProcessJob {
    static constexpr std::size_t BatchSize = 200;

    void Run(std::size_t index) const;

    std::span<const glm::vec3> previousPositions;
    std::span<const Boid> previousBoids;
    std::span<glm::vec3> nextPositions;
    std::span<Boid> nextBoids;
    std::span<glm::mat4> matrices;  // written only for visible boids
    const Context* context;
};

struct CullingJob {
    void Run() const;

    std::span<const Boid> boids;
    std::span<const glm::mat4> matrices;
    std::span<glm::mat4> packedMatrices;
    std::span<float> packedTimeOffsets;
    std::size_t* packedCount;
};

}  // namespace BoidsJob
}  // namespace Fennic::Solvane::Boids
