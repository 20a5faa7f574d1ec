// A compiled shader. It finds the inputs of the program by itself, and fills each by its name:
//
//     uniform float _Alpha;       the value "_Alpha" of the overrides, the material or the globals
//     uniform bool _GLOW;         the keyword "_GLOW" of the material or the globals
//     in vec4 _BaseColor;         like a uniform, but an array in the overrides gives one value to each instance
//
// The values are looked up once, by `Read`, and then kept for as long as they stay the same (see GlLooks.h). A draw
// sends only those that differ from the program's last draw. Inputs of the second kind cost the least, since they go
// together with the place of each instance.
#pragma once

#include "host/device/GlVertices.h"
#include "host/picture/DrawDevice.h"

#include <algorithm>
#include <string_view>
#include <vector>

namespace Host {

class GlState;

/// Returns a value as shaders get it: a number comes first in the vector, and whatever is not finite is 0.
glm::vec4 VectorOf(const ShaderValue* value);

/// What the inputs of a program get in a draw, in the order in which the program lists them.
struct GlInputs {
    /// Only remembers its texture: a reference would keep it in memory after its scene.
    class Image {
    public:
        /// `usual` takes the place of `chosen` if that is null.
        Image(const Texture* chosen, const Texture& usual)
            : m_texture(chosen ? chosen : &usual), m_life(chosen ? PinOf(*chosen) : nullptr), m_isChosen(chosen) {}

        const Texture& Get() const { return *m_texture; }
        bool IsGone() const { return m_isChosen && m_life.expired(); }

    private:
        const Texture* m_texture;
        std::weak_ptr<const Object> m_life;
        bool m_isChosen;
    };

    /// Whether a texture was destroyed since these were read.
    bool IsOutdated() const { return std::ranges::any_of(images, &Image::IsGone); }

    std::vector<float> numbers;
    std::vector<Image> images;
    std::array<glm::vec4, 4> own{};  // for each instance, see GlInstance
};

class GlProgram {
public:
    /// Compiles the text of a shader file. Throws `InvalidOperationException` with the driver's message if that fails.
    GlProgram(std::string_view name, std::string_view text);

    /// Whether the program reads this override, material value or global.
    bool Reads(int id) const {
        return m_values.Has(id) || std::ranges::find(m_images, id, &Image::id) != m_images.end();
    }

    /// Looks up what the program's inputs get from these values. `shader` gives the default textures; it may be null.
    void Read(const ValueSources& values, const Shader* shader, GlInputs& inputs) const;

    /// Selects the program for the next draw.
    void Use(GlState& state, const GlInputs& inputs);

    /// Writes the places and own values of a draw's instances, from the one at `first`.
    void WriteInstances(const DrawCall& call, const GlInputs& inputs, std::size_t first,
                        std::span<GlInstance> instances) const;

    /// Sets an image of the scene, such as "CameraImage". Does nothing if the program does not show it.
    void SetImage(GlState& state, int id, GLuint texture) const;

private:
    struct Number {
        int id = 0;
        GLint location = 0;
        GLenum type = 0;
        GLint count = 1;        // length, for arrays
        std::size_t first = 0;  // the place of its first float in the list

        std::size_t Length() const;
    };

    /// Inputs that consist of numbers, with what the program has got last.
    class Numbers {
    public:
        void Add(Number input);
        bool Has(int id) const { return std::ranges::find(m_inputs, id, &Number::id) != m_inputs.end(); }

        void Read(const ValueSources& values, std::vector<float>& numbers) const;
        void Send(const std::vector<float>& numbers);

    private:
        std::vector<Number> m_inputs;
        std::vector<float> m_sent;  // OpenGL begins with zeros, too
    };

    struct Image {
        int id = 0;
        GLint unit = 0;
    };

    /// An input that can differ between instances.
    struct InstanceInput {
        int id = 0;
        std::size_t index = 0;  // in `GlInstance::own`
    };

    void ListUniforms();
    void ListInstanceInputs();

    GlProgramName m_name;
    Numbers m_values;  // from overrides, materials and globals
    std::vector<Image> m_images;
    std::vector<Image> m_sceneImages;
    std::vector<InstanceInput> m_instanceInputs;
};

}  // namespace Host
