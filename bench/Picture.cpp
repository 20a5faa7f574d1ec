// Characters that bend.
#include "Bench.h"
#include "host/jobs/Jobs.h"
#include "host/picture/meshes/BendVertices.h"

#include <vector>

namespace {

using namespace Host;

constexpr std::size_t Characters = 20;
constexpr std::size_t Vertices = 5000;
constexpr std::size_t Bones = 60;

/// A mesh whose every vertex hangs on four bones, and room for the bent ones.
struct Crowd {
    Crowd() {
        std::vector<BoneWeights> weights(Vertices);
        for (std::size_t i = 0; i < Vertices; ++i) {
            for (std::size_t k = 0; k < 4; ++k) {
                weights[i].bones[k] = static_cast<std::uint16_t>((i + k * 7) % Bones);
                weights[i].weights[k] = 0.25f;
            }
        }
        mesh.SetVertices(std::vector(Vertices, glm::vec3(0.5f)));
        mesh.SetNormals(std::vector(Vertices, glm::vec3(0, 1, 0)));
        mesh.SetWeights(std::move(weights));
    }

    BendVertices WorkOf(std::size_t character) { return {mesh, bones, {}, positions[character], normals[character]}; }

    Mesh mesh;
    std::vector<glm::mat4> bones{Bones, glm::mat4(1)};
    std::vector<std::vector<glm::vec3>> positions{Characters, std::vector<glm::vec3>(Vertices)};
    std::vector<std::vector<glm::vec3>> normals = positions;
};

}  // namespace

MEASURE(CharactersBentByAllWorkersAgainstOneThread, "the fewer, the more cores") {
    Crowd crowd;
    const auto together = [&] {
        std::vector<JobHandle> jobs;
        for (std::size_t i = 0; i < Characters; ++i) {
            jobs.push_back(Jobs::ForEach(Vertices, BendVertices::Batch, crowd.WorkOf(i)));
        }
        for (const JobHandle& job : jobs) {
            job.Complete();
        }
    };
    const auto alone = [&] {
        for (std::size_t i = 0; i < Characters; ++i) {
            const BendVertices work = crowd.WorkOf(i);
            for (std::size_t vertex = 0; vertex < Vertices; ++vertex) {
                work.Run(vertex);
            }
        }
    };
    return Bench::Ratio(together, alone);
}
