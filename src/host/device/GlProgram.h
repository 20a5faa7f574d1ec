// A compiled shader. It finds the inputs of the program by itself, and fills each by its name:
//
//     uniform float _Alpha;       the value "_Alpha" of the overrides, the material or the globals
//     uniform bool _GLOW;         the keyword "_GLOW" of the material or the globals
//     uniform mat4 Projection;    without a leading underscore: a value of the scene
//     in vec4 _BaseColor;         like a uniform, but an array in the overrides gives one value to each instance
#pragma once

#include "host/device/GlNames.h"
#include "host/picture/DrawDevice.h"

#include <algorithm>
#include <string_view>
#include <vector>

namespace Host {

/// Returns a value as shaders get it: a number comes first in the vector, and whatever is not finite is 0.
glm::vec4 VectorOf(const ShaderValue* value);

class GlProgram {
public:
    /// Compiles the text of a shader file. Throws `InvalidOperationException` with the driver's message if that fails.
    GlProgram(std::string_view name, std::string_view text);

    /// Whether the program reads this override, material value or global.
    bool Reads(int id) const { return std::ranges::find(m_inputs, id, &Input::id) != m_inputs.end(); }

    /// Selects the program for the next draw, and fills its inputs. `scene` is uploaded only if `sceneNumber` has
    /// changed.
    void Use(const DrawCall& call, const ShaderValues& scene, int sceneNumber);

    /// Sets a texture input to an OpenGL texture. Call it after `Use`. Does nothing if the program has no such input.
    void SetImage(std::string_view name, GLuint texture) const;

private:
    struct Input {
        int id = 0;
        GLint location = 0;
        GLenum type = 0;
        GLint count = 1;  // length, for arrays
        GLint unit = 0;   // texture unit, for textures
    };

    /// An input that can differ between instances.
    struct InstanceInput {
        int id = 0;
        GLuint location = 0;
        GlBuffer values;
    };

    void ListUniforms();
    void ListInstanceInputs();
    static void Fill(const Input& input, const ShaderValue* value, const Shader* shader);
    static void FillInstances(InstanceInput& input, const DrawCall& call);
    void PlaceInstances(std::span<const glm::mat4> places);

    GlProgramName m_name;
    std::vector<Input> m_inputs;  // inputs from overrides, materials and globals
    std::vector<Input> m_sceneInputs;
    std::vector<InstanceInput> m_instanceInputs;
    GlBuffer m_places;
    int m_sceneNumber = 0;
};

}  // namespace Host
