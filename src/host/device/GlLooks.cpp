/*
 * Matches draws with compiled programs and their input values, and caches the result by shader,
 * pass and value sources. Find refreshes a cached look when a version or file differs, going
 * through ProgramFor and ShaderOf, which compile what is not there yet. PrepareNext works through
 * the lines that the constructor has read, so that later draws find their programs ready. Dropping
 * an old look leaves its program in m_shaders.
 */
#include "host/device/GlLooks.h"

#include "host/picture/materials/ShaderFiles.h"
#include "host/services/Application.h"

#include <fmt/ranges.h>

#include <fstream>
#include <ranges>
#include <sstream>

namespace Host {
namespace {

constexpr std::string_view ListName = "/programs.list";

/// Without these shader files there is no picture at all, or one without rooms, things, menus or texts.
constexpr std::array<std::string_view, 5> NeededFiles{"Show", "Surface", "Unlit", "Sprite", "Text"};

void EndWithout(std::string_view file) {
    const auto* const driver = reinterpret_cast<const char*>(glGetString(GL_VERSION));
    Application::Fail(
        fmt::format("The game cannot be shown, because the graphics driver refuses its program \"{}\". "
                    "A newer driver may help. This one offers OpenGL {}.",
                    file, driver));
}

}  // namespace

// Multiplying before each addition makes the order count, so the same source in another slot gives
// another hash. The last step folds the upper half into the lower bits.
std::size_t GlLooks::KeyHash::operator()(const Key& key) const {
    std::size_t hash = std::hash<const void*>()(key.shader) + static_cast<std::size_t>(key.pass);
    for (const ShaderValues* const source : key.values) {
        hash = hash * 0x9E3779B97F4A7C15 + std::hash<const void*>()(source);
    }
    return hash ^ hash >> 32;
}

GlLooks::GlLooks() {
    ReadList(Application::ContentFolder());
    ReadList(Application::UserFolder());
}

/// Each line is the name of a shader file, followed by the optional inputs that the program uses.
void GlLooks::ReadList(const std::string& folder) {
    // If the file cannot be opened, the loop ends at once and nothing is added.
    std::ifstream file(folder + std::string(ListName));
    for (std::string line; std::getline(file, line);) {
        if (std::ranges::find(m_waiting, line) == m_waiting.end()) {
            m_waiting.push_back(line);
        }
    }
}

// ---- The look of a draw ----

const GlLooks::Look* GlLooks::Find(const Shader& shader, int pass, const ValueSources& values) {
    const auto versionOf = [](const ShaderValues* source) { return source ? source->Version() : 0; };
    const std::array versions{versionOf(values[0]), versionOf(values[1]), versionOf(values[2]),
                              ShaderGlobals().Version()};
    const std::string& file = shader.Programs().at(static_cast<std::size_t>(pass));
    Look& look = m_looks[{&shader, pass, values}];
    look.isUsed = true;
    // A new entry has no file name yet, so it gets its program here even if all versions are 0.
    if (look.versions != versions || look.file != file || look.inputs.IsOutdated()) {
        look.program = ProgramFor(file, values);
        if (look.program) {
            look.program->Read(values, &shader, look.inputs);
        }
        // Stored also after a refusal, so that unchanged versions do not cause another try at the
        // next draw.
        look.versions = versions;
        look.file = ShaderOf(file).Name();
    }
    return look.program ? &look : nullptr;
}

GlShader& GlLooks::ShaderOf(std::string_view file) {
    if (const auto found = m_shaders.find(file); found != m_shaders.end()) {
        return found->second;
    }
    // References to entries of a std::map stay valid when others are added, so looks can keep
    // pointers to programs.
    GlShader& shader = m_shaders.emplace(file, GlShader(file)).first->second;
    if (std::ranges::count(NeededFiles, file) > 0 && !shader.ProgramWith({})) {
        EndWithout(file);
    }
    return shader;
}

GlProgram* GlLooks::ProgramFor(std::string_view file, const ValueSources& values) {
    GlShader& shader = ShaderOf(file);
    const GlShader::UsedOptions used = shader.OptionsOf(values);
    if (!shader.Has(used)) {
        ++m_unpreparedCount;
        std::vector<std::string> words = shader.NamesOf(used);
        words.insert(words.begin(), std::string(file));
        const std::string line = fmt::format("{}", fmt::join(words, " "));
        const std::string& folder = Application::UserFolder();
        // A line still waiting is in a list already. Otherwise the file name and its options are
        // appended, as in "Surface A B" for two options A and B. The texts must match exactly,
        // order included.
        if (!folder.empty() && std::ranges::find(m_waiting, line) == m_waiting.end()) {
            std::ofstream(folder + std::string(ListName), std::ios::app) << line << '\n';
        }
    }
    return shader.ProgramWith(used);
}

void GlLooks::ForgetUnused() {
    constexpr int Patience = 300;  // frames
    // Marks are cleared at each sweep, and a look without one goes at the next. It thus stays for
    // about 300 to 600 frames after its last use. The counter starts at 0, so the first call
    // sweeps too.
    if (--m_framesUntilForgetting <= 0) {
        m_framesUntilForgetting = Patience;
        std::erase_if(m_looks, [](const auto& entry) { return !entry.second.isUsed; });
        for (Look& look : m_looks | std::views::values) {
            look.isUsed = false;
        }
    }
}

// ---- Preparation ----

bool GlLooks::PrepareNext(const std::function<void(const Look&)>& draw) {
    if (m_waiting.empty()) {
        return false;
    }
    std::istringstream line(m_waiting.front());
    m_waiting.pop_front();
    std::string file;
    line >> file;
    const std::vector<std::string> names(std::istream_iterator<std::string>(line), {});
    // True means that this line is done, not that a program was compiled. The next call goes on
    // with the rest.
    if (std::ranges::find(ShaderFiles(), file, &ShaderFile::name) == ShaderFiles().end()) {
        return true;  // of another version of the game
    }
    GlShader& shader = ShaderOf(file);
    // Lives only during this call and never enters m_looks, so `draw` must not keep a reference to
    // it. The program itself stays with its GlShader.
    Look look;
    look.program = shader.ProgramWith(shader.OptionsOf(names));
    if (look.program) {
        look.program->Read({}, nullptr, look.inputs);
        draw(look);
    }
    return true;
}

}  // namespace Host
