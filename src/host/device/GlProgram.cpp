/*
 * Compiles one shader text into an OpenGL program, asks the driver which inputs are active, and
 * fills them from overrides, materials and globals. The constructor sorts the inputs into numbers,
 * images of materials, images of the scene and inputs of instances. Later `Read` turns values into
 * a `GlInputs`, `Use` sends its numbers and images, and `WriteInstances` lays out what goes by
 * instance. Places in a `GlInputs` follow the lists of the program that filled it, so it must be
 * used with that program.
 */
#include "host/device/GlProgram.h"

#include "host/base/Errors.h"
#include "host/device/GlState.h"
#include "host/device/GlTexture.h"

#include <fmt/format.h>

#include <array>
#include <cmath>
#include <string>

namespace Host {
namespace {

std::string LogOf(GLuint name, bool isProgram) {
    std::array<char, 4096> text{};
    isProgram ? glGetProgramInfoLog(name, text.size(), nullptr, text.data())
              : glGetShaderInfoLog(name, text.size(), nullptr, text.data());
    return text.data();
}

// Both stages come from the same text, which tells them apart by the defined VERTEX or PIXEL. GLSL
// wants `#version` ahead of all other code, so the text must not bring such a line itself.
void AttachStage(GLuint program, GLenum stage, std::string_view name, std::string_view text) {
    const std::string whole =
        fmt::format("#version 450 core\n#define {}\n{}", stage == GL_VERTEX_SHADER ? "VERTEX" : "PIXEL", text);
    const GLuint shader = glCreateShader(stage);
    const char* const source = whole.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint isSound = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isSound);
    const std::string log = isSound ? "" : LogOf(shader, false);
    // The order matters: `glDeleteShader` only marks an attached shader, but destroys a loose one
    // at once. Both calls come before the throw, so that a failed shader is not left behind.
    glAttachShader(program, shader);
    glDeleteShader(shader);  // goes together with the program
    if (!isSound) {
        throw InvalidOperationException(fmt::format("The shader \"{}\" does not compile: {}", name, log));
    }
}

// NaN and infinities become 0. `Numbers::Send` relies on this: NaN differs from itself, so it
// would be sent again in every draw.
float Finite(float number) {
    return std::isfinite(number) ? number : 0;
}

glm::vec4 Finite(glm::vec4 vector) {
    return {Finite(vector.x), Finite(vector.y), Finite(vector.z), Finite(vector.w)};
}

/// The number of floats in one input of this type. Whole numbers and truth values are kept as floats, too.
std::size_t WidthOf(GLenum type) {
    switch (type) {
        case GL_FLOAT:
        case GL_INT:
        case GL_BOOL:
            return 1;
        case GL_FLOAT_VEC2:
            return 2;
        case GL_FLOAT_VEC3:
            return 3;
        case GL_FLOAT_VEC4:
            return 4;
        case GL_FLOAT_MAT4:
            return 16;
        default:
            return 0;
    }
}

/// Writes what there is of a value. The floats that it lacks stay as they are.
void Write(const ShaderValue* value, std::span<float> numbers) {
    const auto write = [&](const float* first, std::size_t count) {
        // The shorter side decides: a vec4 for a vec3 input loses w, and three floats for an array
        // of five leave the last two alone.
        std::transform(first, first + std::min(count, numbers.size()), numbers.begin(),
                       [](float number) { return Finite(number); });
    };
    if (const auto* const matrix = std::get_if<glm::mat4>(value)) {
        write(&(*matrix)[0].x, 16);
    } else if (const auto* const items = std::get_if<std::vector<float>>(value); items && !items->empty()) {
        write(items->data(), items->size());
    } else if (const auto* const vectors = std::get_if<std::vector<glm::vec4>>(value); vectors && !vectors->empty()) {
        write(&vectors->front().x, vectors->size() * 4);
    } else {
        // Null, textures and empty lists end up here as well, and `VectorOf` turns them into four
        // zeros.
        const glm::vec4 vector = VectorOf(value);
        write(&vector.x, 4);
    }
}

/// A "_BaseMap" that is set is drawn in place of "_MainTex", so that code may use either name.
const ShaderValue* ValueOf(int id, const ValueSources& sources) {
    static const int MainTex = PropertyId("_MainTex");
    static const int BaseMap = PropertyId("_BaseMap");
    // `_BaseMap` wins even if `_MainTex` is set, too. For other ids this is null, which `get_if`
    // accepts, and the plain lookup follows, as it does when `_BaseMap` holds no texture.
    const ShaderValue* const baseMap = id == MainTex ? ResolveValue(BaseMap, sources) : nullptr;
    const auto* const texture = std::get_if<Ref<Texture>>(baseMap);
    return texture && *texture ? baseMap : ResolveValue(id, sources);
}

}  // namespace

glm::vec4 VectorOf(const ShaderValue* value) {
    if (const auto* const vector = std::get_if<glm::vec4>(value)) {
        return Finite(*vector);
    }
    if (const auto* const number = std::get_if<float>(value)) {
        return {Finite(*number), 0, 0, 0};
    }
    const auto* const number = std::get_if<int>(value);
    return {number ? static_cast<float>(*number) : 0, 0, 0, 0};
}

// ---- Inputs that consist of numbers ----

std::size_t GlProgram::Number::Length() const {
    return WidthOf(type) * static_cast<std::size_t>(count);
}

void GlProgram::Numbers::Add(Number input) {
    if (input.Length() == 0) {
        throw InvalidOperationException(
            fmt::format("The shader input \"{}\" is of a kind that nobody fills.", PropertyName(input.id)));
    }
    // Inputs lie one after another: a float, a mat4 and a vec4 start at 0, 1 and 17, and the list
    // then has 21 floats.
    input.first = m_sent.size();
    m_sent.resize(m_sent.size() + input.Length());
    m_inputs.push_back(input);
}

void GlProgram::Numbers::Read(const ValueSources& values, std::vector<float>& numbers) const {
    // The vector may hold an earlier result, and `Write` leaves alone what a value lacks, so it
    // has to start from zeros.
    numbers.assign(m_sent.size(), 0);
    for (const Number& input : m_inputs) {
        if (input.type == GL_BOOL) {
            numbers[input.first] = ResolveKeyword(input.id, values) ? 1 : 0;
        } else {
            Write(ResolveValue(input.id, values), std::span(numbers).subspan(input.first, input.Length()));
        }
    }
}

// `glUniform` calls act on the program in use, so this one must be selected before. Nothing else
// may set these inputs, or `m_sent` no longer tells what the program holds.
void GlProgram::Numbers::Send(const std::vector<float>& numbers) {
    if (numbers == m_sent) {
        return;
    }
    for (const Number& input : m_inputs) {
        const float* const first = &numbers[input.first];
        if (std::equal(first, first + input.Length(), &m_sent[input.first])) {
            continue;
        }
        switch (input.type) {
            case GL_FLOAT:
                glUniform1fv(input.location, input.count, first);
                break;
            case GL_FLOAT_VEC2:
                glUniform2fv(input.location, input.count, first);
                break;
            case GL_FLOAT_VEC3:
                glUniform3fv(input.location, input.count, first);
                break;
            case GL_FLOAT_VEC4:
                glUniform4fv(input.location, input.count, first);
                break;
            case GL_FLOAT_MAT4:
                glUniformMatrix4fv(input.location, input.count, GL_FALSE, first);
                break;
            default:
                // Only GL_INT and GL_BOOL get here, since `Add` refuses kinds without a width.
                glUniform1i(input.location, static_cast<GLint>(*first));
        }
    }
    m_sent = numbers;
}

// ---- The program ----

GlProgram::GlProgram(std::string_view name, std::string_view text) : m_name(GlProgramName::Make()) {
    AttachStage(m_name, GL_VERTEX_SHADER, name, text);
    AttachStage(m_name, GL_FRAGMENT_SHADER, name, text);
    glLinkProgram(m_name);
    GLint isSound = 0;
    glGetProgramiv(m_name, GL_LINK_STATUS, &isSound);
    if (!isSound) {
        throw InvalidOperationException(fmt::format("The shader \"{}\" does not link: {}", name, LogOf(m_name, true)));
    }
    ListUniforms();
    ListInstanceInputs();
}

void GlProgram::ListUniforms() {
    GLint count = 0;
    GLint unit = 0;
    glGetProgramiv(m_name, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        Number input;
        std::array<char, 256> name{};
        glGetActiveUniform(m_name, static_cast<GLuint>(i), name.size(), nullptr, &input.count, &input.type,
                           name.data());
        // This is -1 for members of uniform blocks, which are passed over below.
        input.location = glGetUniformLocation(m_name, name.data());
        const std::string_view text(name.data());
        input.id = PropertyId(text.substr(0, text.find('[')));  // arrays come as "Name[0]"
        if (input.type == GL_SAMPLER_2D) {
            // Units are counted over both lists, so that images of materials and of the scene do
            // not share one: `_MainTex`, `CameraImage` and `_Mask`, in this order, get 0, 1 and 2.
            glProgramUniform1i(m_name, input.location, unit);
            (text.starts_with('_') ? m_images : m_sceneImages).push_back({input.id, unit++});
        } else if (input.location >= 0) {  // the others are the scene's
            m_values.Add(input);
        }
    }
}

void GlProgram::ListInstanceInputs() {
    GLint count = 0;
    glGetProgramiv(m_name, GL_ACTIVE_ATTRIBUTES, &count);
    for (GLint i = 0; i < count; ++i) {
        std::array<char, 256> name{};
        GLint size = 0;
        GLenum type = 0;
        glGetActiveAttrib(m_name, static_cast<GLuint>(i), name.size(), nullptr, &size, &type, name.data());
        if (name[0] == '_') {
            const auto location = static_cast<GLuint>(glGetAttribLocation(m_name, name.data()));
            // Slots count from the first location for own values: `FirstOwnInput + 2` becomes
            // index 2. `Read` throws if the index lies beyond the four slots.
            m_instanceInputs.push_back({PropertyId(name.data()), location - GlInstance::FirstOwnInput});
        }
    }
}

void GlProgram::Read(const ValueSources& values, const Shader* shader, GlInputs& inputs) const {
    m_values.Read(values, inputs.numbers);
    inputs.images.clear();
    for (const Image& image : m_images) {
        const auto* const texture = std::get_if<Ref<Texture>>(ValueOf(image.id, values));
        const ShaderProperty* const property = shader ? shader->FindProperty(image.id) : nullptr;
        const Texture& usual = Texture::Plain(property ? property->defaultTexture : "white");
        inputs.images.emplace_back(texture ? texture->Get() : nullptr, usual);
    }
    // Without this, a list of two floats would leave z and w as an earlier call had set them.
    inputs.own = {};
    for (const InstanceInput& input : m_instanceInputs) {
        Write(ResolveValue(input.id, values), {&inputs.own.at(input.index).x, 4});
    }
}

void GlProgram::Use(GlState& state, const GlInputs& inputs) {
    state.UseProgram(m_name);
    m_values.Send(inputs.numbers);
    for (std::size_t i = 0; i < m_images.size(); ++i) {
        // Images are matched by place, and `Get` follows a plain pointer, so the inputs must not
        // be outdated.
        BindTexture(state, m_images[i].unit, inputs.images[i].Get());
    }
}

void GlProgram::SetImage(GlState& state, int id, GLuint texture) const {
    const auto image = std::ranges::find(m_sceneImages, id, &Image::id);
    if (image != m_sceneImages.end()) {
        state.UseTexture(image->unit, texture);
    }
}

void GlProgram::WriteInstances(const DrawCall& call, const GlInputs& inputs, std::size_t first,
                               std::span<GlInstance> instances) const {
    for (std::size_t i = 0; i < instances.size(); ++i) {
        // Every instance starts with the values from `Read`. They stay for inputs without a list
        // that is long enough.
        instances[i] = {call.places[first + i], inputs.own};
    }
    if (call.places.size() == 1) {
        return;
    }
    for (const InstanceInput& input : m_instanceInputs) {
        const ShaderValue* const value = ResolveValue(input.id, call.values);
        const auto* const vectors = std::get_if<std::vector<glm::vec4>>(value);
        const auto* const numbers = std::get_if<std::vector<float>>(value);
        // A list has to cover the whole draw, not just this slice of it. With 100 places, `first`
        // at 64 and 36 instances, a list of 100 gives its items 64 to 99, while one of 99 is
        // ignored.
        if ((vectors ? vectors->size() : numbers ? numbers->size() : 0) >= call.places.size()) {
            for (std::size_t i = 0; i < instances.size(); ++i) {
                instances[i].own[input.index] =
                    vectors ? Finite((*vectors)[first + i]) : glm::vec4(Finite((*numbers)[first + i]), 0, 0, 0);
            }
        }
    }
}

}  // namespace Host
