// Reads the properties of a shader from the `//#` marks in its file:
//
//     //# queue 2000                                  the drawing order, see `DrawQueue`; 3000 by default
//     //# two-sided
//     uniform vec4 _Color;          //# Color #FFFFFF
//     uniform vec4 _Params;         //# Vector 0 0 1 1
//     uniform float _Outline;       //# Float 0
//     uniform float _Alpha;         //# Range 0 1 1   lowest, highest, default
//     uniform sampler2D _MainTex;   //# Texture white   also declares _MainTex_ST, its scale and offset; "Texture white
//                                                       Cube" asks for a cube map, which `Texture` does not support
//     uniform vec4 _FogColor;                         no mark: a global value, not a property of materials
//
// A shader of content names the files that draw it, and can have its own list of properties:
//
//     { "programs": ["Surface"], "queue": 3000, "mainColor": "_BaseColor",
//       "properties": { "_BaseColor": "Color #FFFFFF", "_DitherAlpha": "Range 0 1 1" } }
#pragma once

#include "host/picture/materials/Shader.h"

namespace Host {

class ShaderReader {
public:
    /// Reads the text of a shader file. Throws `FormatException` for an unknown mark.
    static std::shared_ptr<Shader> Read(std::string_view name, std::string_view text);

    /// Reads a shader of content from JSON.
    static std::shared_ptr<Shader> ReadJson(std::string_view json);

private:
    explicit ShaderReader(Shader& shader) : m_shader(shader) {}

    void ReadLine(std::string_view line);
    void ReadSetting(std::string_view setting, std::span<const std::string_view> words);
    void AddScaleAndOffset(std::string_view textureName);
    void AddProperty(std::string_view name, std::span<const std::string_view> words);

    Shader& m_shader;
};

}  // namespace Host
