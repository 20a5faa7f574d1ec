// Reads what a shader file says about itself, in marks behind its lines:
//
//     //# queue 2000                                  how early it is drawn; 3000 when not given
//     //# two-sided
//     uniform vec4 _Color;          //# Color #FFFFFF
//     uniform vec4 _Params;         //# Vector 0 0 1 1
//     uniform float _Outline;       //# Float 0
//     uniform float _Alpha;         //# Range 0 1 1   lowest, highest, default
//     uniform sampler2D _MainTex;   //# Texture white   brings along _MainTex_ST, its scale and offset; "Texture white
//                                                       Cube" takes only textures that this house does not have
//     uniform vec4 _FogColor;                         no mark: not the material's affair, a global value
//
// In content a shader names the files that draw it, and may have a list of its own:
//
//     { "programs": ["Surface"], "queue": 3000, "mainColor": "_BaseColor",
//       "properties": { "_BaseColor": "Color #FFFFFF", "_DitherAlpha": "Range 0 1 1" } }
#pragma once

#include "host/picture/materials/Shader.h"

namespace Host {

class ShaderReader {
public:
    /// `text` is a shader file's; throws `FormatException` for a mark that it does not know.
    static std::shared_ptr<Shader> Read(std::string_view name, std::string_view text);

    /// The same for one of content.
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
