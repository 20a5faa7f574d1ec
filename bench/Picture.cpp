// Rooms with a thousand things, and characters that bend.
#include "Bench.h"
#include "TestWorld.h"
#include "host/jobs/Jobs.h"
#include "host/picture/PictureFixtures.h"
#include "host/picture/meshes/BendVertices.h"

#include <epoxy/gl.h>

#include <vector>

namespace {

using namespace Host;

// Together 100,000 vertices to bend in each round.
constexpr std::size_t Characters = 20;
constexpr std::size_t Vertices = 5000;
constexpr std::size_t Bones = 60;

/// A mesh whose every vertex hangs on four bones, and room for the bent ones.
struct Crowd {
    Crowd() {
        std::vector<BoneWeights> weights(Vertices);
        for (std::size_t i = 0; i < Vertices; ++i) {
            for (std::size_t k = 0; k < 4; ++k) {
                // Steps of seven give each vertex four different bones: vertex 0 has 0, 7, 14 and
                // 21, vertex 59 has 59, 6, 13 and 20. The four weights add up to 1.
                weights[i].bones[k] = static_cast<std::uint16_t>((i + k * 7) % Bones);
                weights[i].weights[k] = 0.25f;
            }
        }
        mesh.SetVertices(std::vector(Vertices, glm::vec3(0.5f)));
        mesh.SetNormals(std::vector(Vertices, glm::vec3(0, 1, 0)));
        mesh.SetWeights(std::move(weights));
    }

    // Mesh and bones are shared, but each character has its own arrays to write to, so the work of
    // several can run at once. The index must be below Characters.
    BendVertices WorkOf(std::size_t character) { return {mesh, bones, {}, positions[character], normals[character]}; }

    Mesh mesh;
    std::vector<glm::mat4> bones{Bones, glm::mat4(1)};
    std::vector<std::vector<glm::vec3>> positions{Characters, std::vector<glm::vec3>(Vertices)};
    // Copies the sizes of positions and therefore has to be declared after it.
    std::vector<std::vector<glm::vec3>> normals = positions;
};

/// A thousand boxes in view, of so many kinds. Each kind has a shape and a colour of its own.
class FullRoom {
public:
    // Needs at least one kind, since things are dealt out by a remainder of the number of kinds.
    explicit FullRoom(int kinds) : m_world({.picture = {.device = PictureDevice::Memory, .size = {64, 64}}}) {
        AddCamera();
        for (int kind = 0; kind < kinds; ++kind) {
            m_materials.push_back(std::make_shared<Material>());
            m_materials.back()->SetColor("_Color", {static_cast<float>(kind) / static_cast<float>(kinds), 0, 0});
            // The text is the same for each kind, but every call makes a separate mesh, so kinds
            // share neither mesh nor material.
            m_meshes.push_back(MakeMesh(ReadMesh(R"({"shapes": [{"shape": "box"}]})")));
        }
        for (int i = 0; i < Things; ++i) {
            const std::size_t kind = static_cast<std::size_t>(i) % m_materials.size();
            // Fills 40 columns and 25 rows: thing 999 stands at x 19, y 12, z 45.
            AddBox({i % 40 - 20, i / 40 - 12, 40 + i % 7}, m_materials[kind], 0.5f)->SetMesh(m_meshes[kind]);
        }
        m_world.Run(3);
    }

    /// The time that both eyes of a headset need, as a share of a frame at 90 pictures a second.
    double ShareOfAFrame() {
        constexpr double Frame = 1.0 / 90;
        // One picture is measured and counted twice, for two eyes. If it takes 0.5 ms, the share
        // is 1 / 11.1, or 0.09.
        return 2 * Bench::BestSeconds([this] { m_world.Run(); }) / Frame;
    }

    void Run() { m_world.Run(); }

    static constexpr int Things = 1000;

private:
    TestWorld m_world;
    std::vector<std::shared_ptr<Material>> m_materials;
    std::vector<std::shared_ptr<Mesh>> m_meshes;
};

// Shared by all Counted types and not reset by them; whoever measures sets it to 0 first.
int s_glCalls = 0;

/// Counts the calls of an OpenGL function while it exists. The function must have been called before.
template <auto& Function>
class Counted;
// Matches pointers to functions that return nothing and takes the argument types from them. For
// others the template has no definition, so they do not compile.
template <class... Arguments, void (*&Function)(Arguments...)>
class Counted<Function> {
public:
    Counted() {
        // A plain function pointer can't carry captures, so the replacement finds the real
        // function in a static member, one for each counted function. Only one object per function
        // may live at a time: a second would store the replacement as the real one, which would
        // then call itself without end.
        s_real = std::exchange(Function, [](Arguments... arguments) {
            ++s_glCalls;
            s_real(arguments...);
        });
    }
    ~Counted() { Function = s_real; }

private:
    static inline void (*s_real)(Arguments...) = nullptr;
};

/// Counts all calls that a draw consists of.
struct CountedDraws {
    // The tuple puts all replacements in place when it is built and takes them back when it ends.
    std::tuple<Counted<epoxy_glUseProgram>, Counted<epoxy_glBindVertexArray>, Counted<epoxy_glActiveTexture>,
               Counted<epoxy_glBindTexture>, Counted<epoxy_glTexParameteri>, Counted<epoxy_glCopyNamedBufferSubData>,
               Counted<epoxy_glBindBufferRange>, Counted<epoxy_glUniform1i>, Counted<epoxy_glUniform1fv>,
               Counted<epoxy_glUniform2fv>, Counted<epoxy_glUniform3fv>, Counted<epoxy_glUniform4fv>,
               Counted<epoxy_glUniformMatrix4fv>, Counted<epoxy_glEnable>, Counted<epoxy_glDisable>,
               Counted<epoxy_glFrontFace>, Counted<epoxy_glCullFace>, Counted<epoxy_glDepthMask>,
               Counted<epoxy_glColorMask>, Counted<epoxy_glStencilFunc>, Counted<epoxy_glStencilOp>,
               Counted<epoxy_glDrawElementsInstancedBaseVertexBaseInstance>>
        functions;
};

}  // namespace

MEASURE(ThousandDifferentVisualsInAHeadsetsFrame, "aim 0.1") {
    return FullRoom(FullRoom::Things).ShareOfAFrame();
}

MEASURE(ThousandVisualsOf20KindsInAHeadsetsFrame, "aim 0.03") {
    return FullRoom(20).ShareOfAFrame();
}

MEASURE(GlCallsPerVisual, "aim below 10") {
    FullRoom room(FullRoom::Things);
    // Comes after the room, which has drawn by then. Epoxy's pointers first lead to a resolver
    // that overwrites them when called, which would throw out a replacement installed too early.
    const CountedDraws counted;
    s_glCalls = 0;
    room.Run();
    return static_cast<double>(s_glCalls) / FullRoom::Things;
}

MEASURE(CharactersBentByAllWorkersAgainstOneThread, "the fewer, the more cores") {
    Crowd crowd;
    const auto together = [&] {
        std::vector<JobHandle> jobs;
        for (std::size_t i = 0; i < Characters; ++i) {
            // Starts the jobs of all characters before waiting for any, so that they can overlap.
            jobs.push_back(Jobs::ForEach(Vertices, BendVertices::Batch, crowd.WorkOf(i)));
        }
        for (const JobHandle& job : jobs) {
            // Every job has to end before the round does, as the next round writes to the same
            // arrays.
            job.Complete();
        }
    };
    const auto alone = [&] {
        for (std::size_t i = 0; i < Characters; ++i) {
            const BendVertices work = crowd.WorkOf(i);
            // The same 5,000 vertices one by one, on the calling thread.
            for (std::size_t vertex = 0; vertex < Vertices; ++vertex) {
                work.Run(vertex);
            }
        }
    };
    return Bench::Ratio(together, alone);
}
