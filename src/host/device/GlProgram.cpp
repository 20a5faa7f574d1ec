#include "host/device/GlProgram.h"

#include "host/base/Errors.h"
#include "host/base/Scratch.h"
#include "host/device/GlGeometry.h"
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

void AttachStage(GLuint program, GLenum stage, std::string_view name, std::string_view text) {
    const std::string whole =
        fmt::format("#version 330 core\n#define {}\n{}", stage == GL_VERTEX_SHADER ? "VERTEX" : "PIXEL", text);
    const GLuint shader = glCreateShader(stage);
    const char* const source = whole.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint isSound = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isSound);
    const std::string log = isSound ? "" : LogOf(shader, false);
    glAttachShader(program, shader);
    glDeleteShader(shader);  // goes together with the program
    if (!isSound) {
        throw InvalidOperationException(fmt::format("The shader \"{}\" does not compile: {}", name, log));
    }
}

float Finite(float number) {
    return std::isfinite(number) ? number : 0;
}

template <class T>
T Finite(T vector) {
    for (int i = 0; i < vector.length(); ++i) {
        vector[i] = Finite(vector[i]);
    }
    return vector;
}

/// Sends what there is of an array; the rest of it becomes 0.
template <class T, class Send>
void SendArray(const ShaderValue* value, GLint count, const Send& send) {
    std::vector<T> items(static_cast<std::size_t>(count), T(0));
    if (const auto* const given = std::get_if<std::vector<T>>(value)) {
        const auto end = given->begin() + std::min(count, static_cast<GLint>(given->size()));
        std::transform(given->begin(), end, items.begin(), [](const T& item) { return Finite(item); });
    }
    send(items.data());
}

/// A "_BaseMap" that is set is drawn in place of "_MainTex", so that code may use either name.
const ShaderValue* ValueOf(int id, const ValueSources& sources) {
    static const int MainTex = PropertyId("_MainTex");
    static const int BaseMap = PropertyId("_BaseMap");
    const ShaderValue* const baseMap = id == MainTex ? ResolveValue(BaseMap, sources) : nullptr;
    const auto* const texture = std::get_if<Ref<Texture>>(baseMap);
    return texture && *texture ? baseMap : ResolveValue(id, sources);
}

const Texture& TextureOf(int id, const ShaderValue* value, const Shader* shader) {
    if (const auto* const texture = std::get_if<Ref<Texture>>(value); texture && *texture) {
        return **texture;
    }
    const ShaderProperty* const property = shader ? shader->FindProperty(id) : nullptr;
    return Texture::Plain(property ? property->defaultTexture : "white");
}

void SendPerInstance(GlBuffer& buffer, const void* items, std::size_t size) {
    if (buffer == 0) {
        buffer = GlBuffer::Make();
    }
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(size), items, GL_STREAM_DRAW);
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
    glUseProgram(m_name);
    for (GLint i = 0; i < count; ++i) {
        Input input;
        std::array<char, 256> name{};
        glGetActiveUniform(m_name, static_cast<GLuint>(i), name.size(), nullptr, &input.count, &input.type,
                           name.data());
        input.location = glGetUniformLocation(m_name, name.data());
        const std::string_view text(name.data());
        input.id = PropertyId(text.substr(0, text.find('[')));  // arrays come as "Name[0]"
        if (input.type == GL_SAMPLER_2D) {
            input.unit = unit++;
            glUniform1i(input.location, input.unit);
        }
        (text.starts_with('_') ? m_inputs : m_sceneInputs).push_back(input);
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
            m_instanceInputs.push_back({PropertyId(name.data()), location, {}});
        }
    }
}

void GlProgram::Use(const DrawCall& call, const ShaderValues& scene, int sceneNumber) {
    glUseProgram(m_name);
    if (m_sceneNumber != sceneNumber) {
        for (const Input& input : m_sceneInputs) {
            Fill(input, scene.Find(input.id), nullptr);
        }
        m_sceneNumber = sceneNumber;
    }
    for (const Input& input : m_inputs) {
        if (input.type == GL_BOOL) {
            glUniform1i(input.location, ResolveKeyword(input.id, call.values));
        } else {
            Fill(input, ValueOf(input.id, call.values), call.shader);
        }
    }
    for (InstanceInput& input : m_instanceInputs) {
        FillInstances(input, call);
    }
    PlaceInstances(call.places);
}

void GlProgram::Fill(const Input& input, const ShaderValue* value, const Shader* shader) {
    const glm::vec4 vector = VectorOf(value);
    switch (input.type) {
        case GL_FLOAT:
            input.count == 1 ? glUniform1f(input.location, vector.x)
                             : SendArray<float>(value, input.count, [&](const float* items) {
                                   glUniform1fv(input.location, input.count, items);
                               });
            break;
        case GL_FLOAT_VEC2:
            glUniform2f(input.location, vector.x, vector.y);
            break;
        case GL_FLOAT_VEC3:
            glUniform3f(input.location, vector.x, vector.y, vector.z);
            break;
        case GL_FLOAT_VEC4:
            input.count == 1 ? glUniform4fv(input.location, 1, &vector.x)
                             : SendArray<glm::vec4>(value, input.count, [&](const glm::vec4* items) {
                                   glUniform4fv(input.location, input.count, &items->x);
                               });
            break;
        case GL_INT:
        case GL_BOOL:
            glUniform1i(input.location, static_cast<GLint>(vector.x));
            break;
        case GL_FLOAT_MAT4: {
            const auto* const given = std::get_if<glm::mat4>(value);
            const glm::mat4 matrix = given ? Finite(*given) : glm::mat4(0);
            glUniformMatrix4fv(input.location, 1, GL_FALSE, &matrix[0][0]);
            break;
        }
        case GL_SAMPLER_2D: {
            glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(input.unit));
            BindTexture(TextureOf(input.id, value, shader));
            break;
        }
        default:
            throw InvalidOperationException(
                fmt::format("The shader input \"{}\" is of a kind that nobody fills.", PropertyName(input.id)));
    }
}

void GlProgram::FillInstances(InstanceInput& input, const DrawCall& call) {
    const ShaderValue* const value = ResolveValue(input.id, call.values);
    const auto* const vectors = std::get_if<std::vector<glm::vec4>>(value);
    const auto* const numbers = std::get_if<std::vector<float>>(value);
    const std::size_t count = vectors ? vectors->size() : numbers ? numbers->size() : 0;
    if (count < call.places.size() || count == 0) {
        const glm::vec4 same = VectorOf(value);
        glDisableVertexAttribArray(input.location);
        glVertexAttrib4fv(input.location, &same.x);
        return;
    }
    const int width = vectors ? 4 : 1;
    const float* const first = vectors ? &vectors->front().x : numbers->data();
    ScratchList<float> items;
    items.assign(first, first + call.places.size() * static_cast<std::size_t>(width));
    std::ranges::transform(items, items.begin(), [](float item) { return Finite(item); });
    SendPerInstance(input.values, items.data(), items.size() * sizeof(float));
    glVertexAttribPointer(input.location, width, GL_FLOAT, GL_FALSE, 0, nullptr);
    glVertexAttribDivisor(input.location, 1);
    glEnableVertexAttribArray(input.location);
}

void GlProgram::PlaceInstances(std::span<const glm::mat4> places) {
    if (places.size() > 1) {
        SendPerInstance(m_places, places.data(), places.size_bytes());
    }
    for (GLuint column = 0; column < 4; ++column) {
        const GLuint location = PlaceInput + column;
        if (places.size() == 1) {
            glDisableVertexAttribArray(location);
            glVertexAttrib4fv(location, &places[0][static_cast<int>(column)][0]);
            continue;
        }
        const auto* const offset = reinterpret_cast<const void*>(column * sizeof(glm::vec4));
        glVertexAttribPointer(location, 4, GL_FLOAT, GL_FALSE, sizeof(glm::mat4), offset);
        glVertexAttribDivisor(location, 1);
        glEnableVertexAttribArray(location);
    }
}

void GlProgram::SetImage(std::string_view name, GLuint texture) const {
    const auto input = std::ranges::find(m_sceneInputs, PropertyId(name), &Input::id);
    if (input != m_sceneInputs.end()) {
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(input->unit));
        glBindTexture(GL_TEXTURE_2D, texture);
    }
}

}  // namespace Host
