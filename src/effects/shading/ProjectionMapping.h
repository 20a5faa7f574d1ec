// What is projected onto the scene in this frame. The projectors of ProjectionMapper.h fill it, and the pass of
// ProjectionMappingFeature.h draws from it:
//
//     ProjectionMapping::Current().Enabled = false;
//
// A scene is meant to have one projector: the last one to write wins.
#pragma once

#include "effects/shading/Caustics.h"

#include <glm/mat4x4.hpp>

namespace Fennic {

/// The inherited fields are the caustics' look, with the colour multiplied by the projector's intensity. The galaxy
/// uses only `Texture` and `ScrollSpeed` of them.
struct ProjectionMapping : CausticsData {
    enum class Modes { Caustics, Galaxy };

    /// The one state of the program. It outlives scenes.
    static ProjectionMapping& Current() {
        static ProjectionMapping current{{.ChromaAmount = 0.00001f}};
        return current;
    }

    Modes Mode = Modes::Caustics;
    bool Enabled = false;
    glm::mat4 Matrix{1};    // from the world to the projector's clip space
    int Resolution = 512;   // the edge of the texture that the pattern is drawn into, in pixels
    glm::vec4 Position{0};  // the projector's position with w = 1, or its direction with w = 0 when it is orthographic

    Host::Ref<Host::Texture> BlendTex{};  // the galaxy's pattern is seen through this one
    Host::Ref<Host::Texture> BlinkTex{};  // its lights that come and go
    glm::vec4 BlinkParam{0};              // their speed, 0, and their least and greatest brightness
};

}  // namespace Fennic
