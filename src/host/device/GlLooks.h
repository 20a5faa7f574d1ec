// Finds the program for each draw and what its inputs get, and remembers both for as long as the draw's values stay the
// same. So a thing that does not change costs one look-up in each frame.
//
// It also knows which programs the story needs, and compiles them one by one before it begins:
//
//     while (looks.PrepareNext(draw)) { ...show one frame of the splash... }
//
// The content folder lists them in programs.list. What a draw needs beyond those is compiled at once, and added to a
// file of the same name in the player's folder, so that it is ready the next time. The tests play the chapters, and
// name the lines that the content's list lacks.
//
// What belongs to a program that the driver refuses is not drawn. If that leaves no game to play, the program ends and
// says why.
#pragma once

#include "host/device/GlShader.h"

#include <array>
#include <deque>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Host {

class GlLooks {
public:
    struct Look {
        GlProgram* program = nullptr;
        GlInputs inputs;

    private:
        friend class GlLooks;
        std::string_view file;
        std::array<std::uint64_t, 4> versions{};  // of the sources and the globals
        bool isUsed = false;                      // since unused ones were forgotten
    };

    GlLooks();

    /// Returns the look of a draw by one pass of a shader. Valid until the next call. Null if the driver refuses its
    /// program.
    const Look* Find(const Shader& shader, int pass, const ValueSources& values);

    /// Compiles the next program that the story needs, and has `draw` use it once, since drivers leave part of the work
    /// to the first draw. Returns false if all are ready.
    bool PrepareNext(const std::function<void(const Look&)>& draw);

    /// The number of programs that were compiled because a draw needed them at once.
    int UnpreparedCount() const { return m_unpreparedCount; }

    /// Call this once per frame.
    void ForgetUnused();

private:
    struct Key {
        const Shader* shader;
        int pass;
        ValueSources values;

        bool operator==(const Key&) const = default;
    };
    struct KeyHash {
        std::size_t operator()(const Key& key) const;
    };

    GlShader& ShaderOf(std::string_view file);
    GlProgram* ProgramFor(std::string_view file, const ValueSources& values);
    void ReadList(const std::string& folder);

    std::map<std::string, GlShader, std::less<>> m_shaders;  // by the names of their files
    std::unordered_map<Key, Look, KeyHash> m_looks;
    std::deque<std::string> m_waiting;  // lines of the lists
    int m_unpreparedCount = 0;
    int m_framesUntilForgetting = 0;
};

}  // namespace Host
