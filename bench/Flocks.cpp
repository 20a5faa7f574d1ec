// Flocks and ambient particles, from their scheduling to the last draw call.
#include "Bench.h"
#include "CountAllocations.h"
#include "TestWorld.h"
#include "effects/EffectTypes.h"
#include "effects/boids/BoidsJob.h"
#include "host/base/Random.h"
#include "host/content/Scenes.h"
#include "host/picture/PictureFixtures.h"

#include <fmt/ranges.h>

namespace {

using namespace Fennic::Solvane::Boids;

// The schools, the density of their cube and the cells of the grid all use this one distance.
constexpr float Reach = 0.6f;

/// Half the edge of the cube in which each of `count` boids has 50 neighbours of its own half within reach.
float SpawnRadiusOf(int count) {
    const float ball = 4.0f / 3 * glm::pi<float>() * Reach * Reach * Reach;
    // Half of the boids share a cube in which each ball of this radius holds 50 of them. For
    // 10,000 boids that is 5000 * 0.905 / 50 = 90.5 in volume, an edge of about 4.49 and a result
    // of about 2.24. Four times as many boids get a larger cube, not a denser one.
    return std::cbrt(static_cast<float>(count) / 2 * ball / 50) / 2;
}

/// Without stamina the boids steer but do not move, so their density stays as it is.
std::string Schools(int schools, int count) {
    // Doubled braces stand for single ones in the result. The finished text is only an argument of
    // the next call, so its braces are not read as placeholders again.
    const std::string school = fmt::format(
        R"({{"$components": [{{"$type": "BoidSchool", "UpdateTiming": "PreUpdate", "m_spawnRadius": {},
            "m_param": {{"Count": {}, "CullingDistance": 99, "MinSpeed": 0.4, "MaxSpeed": 1,
                         "LeaveDistance": 0.15, "LeavePower": 0.03, "LeaveRatePow": 1, "UnionDistance": {},
                         "UnionPower": 0.05, "UnionRatePow": 1, "SyncDistance": 0.4, "SyncPower": 0.03}}}}]}})",
        SpawnRadiusOf(count), count, Reach);
    // The result is a list without its outer brackets: one manager, then the same school several
    // times. Sea adds the brackets, so callers can join further objects with a comma.
    return fmt::format(
        R"({{"$components": [{{"$type": "BoidsManager", "m_Mesh": "Mesh", "m_Material": "Skin"}}]}}, {})",
        fmt::join(std::vector(static_cast<std::size_t>(schools), school), ", "));
}

std::string Particles(std::size_t count) {
    // One object is both the emittor and its manager, which finds it through the id. All particles
    // start from the same point.
    return fmt::format(R"({{"$id": "motes", "$components": [
        {{"$type": "ParticleEmittor", "m_Bounds": {{"m_size": [2, 2, 2]}}, "m_Velocity": [0, 0.15, 0], "m_UseWave": true,
          "m_Positions": [{}]}},
        {{"$type": "ParticleEmittorManager", "m_Mesh": "Mesh", "m_Material": "Skin", "m_Emittors": ["#motes"]}}]}})",
                       fmt::join(std::vector<std::string>(count, "[0, 0, 0]"), ", "));
}

/// A camera that sees all of these objects.
class Sea {
public:
    explicit Sea(const std::string& objects) {
        Host::AddCamera()->Place()->SetPosition({0, 0, -20});
        // The file must be written before the scene is loaded, and its name must match the one in
        // project.json. The loading is not awaited; the twenty frames after it give it time to
        // finish.
        m_content.Write("scenes/Sea.json", R"({"$objects": [)" + objects + "]}");
        Host::Scenes::LoadAsync("Sea").Forget();
        Run(20);
    }

    void Run(int frames) { m_world.Run(frames, 1.0 / 72); }

    /// The best time of a frame, as a share of a headset's.
    double ShareOfAFrame() {
        // Two frames are timed together, so the time is halved. A frame lasts 1/72 of a second on
        // the headset, so 4 milliseconds for both give 0.002 * 72 = 0.144.
        return Bench::BestSeconds([this] { Run(2); }) / 2 * 72;
    }

private:
    // Declared before the world, which takes its folder from here, and destroyed after it.
    const TestContent m_content{{"project.json", R"({"scenes": ["Sea"]})"},
                                {"catalogue.json", R"([{"address": "Mesh", "file": "mesh.json", "type": "Mesh"},
                                    {"address": "Skin", "file": "skin.json", "type": "Material"}])"},
                                {"mesh.json", R"({"shapes": [{"shape": "box"}]})"},
                                {"skin.json", R"({"m_look": "Fish"})"}};
    TestWorld m_world{{.application = {.contentFolder = m_content.Folder()}, .types = {Fennic::RegisterEffectTypes}}};
};

double ShareOfAFrame(const std::string& objects) {
    // The sea is a temporary that ends with this statement, so two calls never have two worlds at
    // the same time.
    return Sea(objects).ShareOfAFrame();
}

}  // namespace

MEASURE(FlockOfTenThousandOfAHeadsetFrame, "at most 0.15") {
    return ShareOfAFrame(Schools(1, 10'000));
}

MEASURE(FiftyFlocksOfTwoHundredOfAHeadsetFrame, "at most 0.15") {
    // Ten thousand boids in all, as in the single flock above, but spread over fifty schools.
    return ShareOfAFrame(Schools(50, 200));
}

MEASURE(FlockOfFortyThousandByOneOfTenThousand, "at most 5") {
    // Four times the boids would give 4 if the cost grew evenly, and 16 if each boid looked at all
    // the others.
    const double large = ShareOfAFrame(Schools(1, 40'000));
    return large / ShareOfAFrame(Schools(1, 10'000));
}

MEASURE(FlockSteeredWithTheGridByAPlainScan, "at most 0.3") {
    constexpr int Count = 10'000;
    const float radius = SpawnRadiusOf(Count);
    // A fixed seed gives the same positions in every run.
    Host::RandomSource random(1);
    std::vector<glm::vec3> positions(Count);
    std::ranges::generate(positions, [&] {
        return glm::vec3{random.Float(-radius, radius), random.Float(-radius, radius), random.Float(-radius, radius)};
    });
    const std::vector<Boid> boids(Count);
    std::vector<glm::vec3> nextPositions(Count);
    std::vector<Boid> nextBoids(Count);
    Context context{.Param = {.LeaveDistance = 0.15f, .UnionDistance = Reach, .SyncDistance = 0.4f},
                    .Grid = NeighbourGrid(Count)};
    // The results go to separate lists and the positions stay as they are, so every step repeats
    // the same work. The grid is built anew each time, because both sides share the context but
    // not the cell size.
    const auto step = [&](float cellSize) {
        context.Grid.Build(positions, boids, 0, cellSize);
        for (std::size_t i = 0; i < boids.size(); ++i) {
            BoidsJob::MainProcessJob{positions, boids, nextPositions, nextBoids, {}, &context}.Run(i);
        }
    };
    // With cells of endless width the grid no longer narrows the search, which leaves the plain
    // scan. The time for building the grid counts on both sides.
    return Bench::Ratio([&] { step(Reach); }, [&] { step(std::numeric_limits<float>::infinity()); });
}

MEASURE(TenThousandParticlesOfAHeadsetFrame, "no aim") {
    return ShareOfAFrame(Particles(10'000));
}

MEASURE(AllocationsOfAFrameWithFlocksAndParticles, "aim 0") {
    constexpr int Frames = 100;
    // The comma joins the two lists of objects into one.
    Sea sea(Schools(10, 200) + ", " + Particles(2000));
    return static_cast<double>(AllocationsOf([&] { sea.Run(Frames); })) / Frames;
}
