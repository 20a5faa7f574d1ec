/*
 * Packs effect parameters into vectors and writes them to the shaders' global values. The setters
 * keep no copy of what they wrote, and the last value remains, so an effect ends only when its
 * switch is written: the search wave's keyword, `TRANSITION_ENABLED` or the hologram's third
 * vector. Divisions are done here once per call, so that shaders receive reciprocals and can
 * multiply.
 */
#include "engine/rendering/ShaderGlobalProperty.h"

#include "host/base/Math.h"

#include <algorithm>

namespace Fennic::ShaderGlobalProperty {
namespace {

using Host::PropertyId;
using Host::ShaderGlobals;

// The ids are set when this file's globals are initialised, so a setter must not run from the
// initialiser of another file's global, where they could still be 0.
const int SEARCHWAVE_POSITION = PropertyId("_SearchWave_PositionWS");
const int SEARCHWAVE_COLOR = PropertyId("_SearchWave_Color");
const int SEARCHWAVE_PARAMS = PropertyId("_SearchWave_Params");
const int SEARCHWAVE_BAND_PARAMS = PropertyId("_SearchWave_Band_Params");
const int SEARCHWAVE_RECV_PARAMS = PropertyId("_SearchWave_Recv_Params");
const int SEARCHWAVE_RECV_COLOR = PropertyId("_SearchWave_Recv_Color");

const int TRANSITION_CENTER = PropertyId("_Transition_Center");
const int TRANSITION_PARAM = PropertyId("_Transition_Param");
const int TRANSITION_COLOR = PropertyId("_Transition_Color");
const int TRANSITION_EDGE_PARAM = PropertyId("_Transition_Edge_Param");
const int TRANSITION_EDGE_COLOR = PropertyId("_Transition_Edge_Color");

const int BG_HOLOGRAM_NOISE_COLOR = PropertyId("_BG_HologramNoiseColor");
const int BG_HOLOGRAM_NOISE_MAP = PropertyId("_BG_HologramNoiseMap");
const int BG_HOLOGRAM_PARAM = PropertyId("_BG_HologramParam");
const int BG_HOLOGRAM_PARAM2 = PropertyId("_BG_HologramParam2");
const int BG_HOLOGRAM_PARAM3 = PropertyId("_BG_HologramParam3");

const int APP_AMBIENT_LIGHT_COLOR = PropertyId("_AppEmbientColor");

constexpr float FaintestSearchWave = 0.0001f;

/// Packs a shell as inner radius, outer radius, 1 / thickness and intensity. For a thickness of 0, shaders get 0.
glm::vec4 Shell(float radius, float width, float intensity) {
    // The inner radius stops at the centre, and the reciprocal uses the thickness that is left.
    // Radius 5 and width 2 give 3, 5 and 0.5; radius 1 and width 2 give 0, 1 and 1.
    const float inner = std::max(radius - width, 0.0f);
    return {inner, radius, 1 / (radius - inner), intensity};
}

}  // namespace

void SetMonochromeValue(float value) {
    ShaderGlobals().SetFloat(GLOBAL_MONOCHROME_ID, value);
}

void SetMonochromeColor(const Host::Color& value) {
    ShaderGlobals().SetColor(GLOBAL_MONOCHROME_COLOR_ID, value);
}

void SetMonochromeWeight(const glm::vec4& value) {
    ShaderGlobals().SetVector(GLOBAL_MONOCHROME_WEIGHT_ID, value);
}

void SetSearchWaveParams(const glm::vec3& centerWS, float radius, float width, float recvWidth, float intensity,
                         const Host::Color& waveColor, const Host::Color& recvColor, float bandWidth,
                         float bandIntensity) {
    Host::ShaderValues& globals = ShaderGlobals();
    const bool isOn = intensity > FaintestSearchWave;
    // Written before the early return, as an earlier wave would otherwise stay switched on.
    globals.SetKeyword(KEYWORD_SEARCH_WAVE, isOn);
    if (!isOn) {
        return;
    }
    globals.SetColor(SEARCHWAVE_COLOR, waveColor);
    globals.SetColor(SEARCHWAVE_RECV_COLOR, recvColor);
    globals.SetVector(SEARCHWAVE_POSITION, {centerWS, 0});
    globals.SetVector(SEARCHWAVE_PARAMS, Shell(radius, width, intensity));
    globals.SetVector(SEARCHWAVE_RECV_PARAMS, Shell(radius, recvWidth, intensity));
    // The band has its own intensity, but `intensity` alone decides above whether the wave is
    // drawn: with 0 there, a band intensity of 1 has no effect.
    globals.SetVector(SEARCHWAVE_BAND_PARAMS, Shell(radius, bandWidth, bandIntensity));
}

void SetTransition(const glm::vec3& centerWS, const Host::Color& color, const Host::Color& edgeColor, float edgeWidth,
                   float t, float maxDistance, float minDistance) {
    Host::ShaderValues& globals = ShaderGlobals();
    if (t >= 1) {
        globals.SetFloat(TRANSITION_ENABLED, 0);
        return;
    }
    // With distances from 0 to 30, `t` = 0.5 and an edge of 0.1, the radius is 15, the inner
    // radius 14.9 and the edge factor 1 / 0.1 = 10.
    const float radius = Host::Lerp(minDistance, maxDistance, t);
    const float inner = std::max(radius - edgeWidth, 0.0f);
    globals.SetFloat(TRANSITION_ENABLED, 1);
    globals.SetVector(TRANSITION_CENTER, {centerWS, 0});
    globals.SetVector(TRANSITION_EDGE_PARAM, {edgeWidth, inner, 1 / (radius - inner), 0});
    globals.SetVector(TRANSITION_PARAM, {radius, 1 / radius, t, 0});
    globals.SetColor(TRANSITION_COLOR, ToLinear(color));
    globals.SetColor(TRANSITION_EDGE_COLOR, ToLinear(edgeColor));
}

// The slot is created at the first call and shared by all callers. `SetTransition` does not look
// at it, so a run has to check for itself that it is still the newest.
Host::RunSlot& TransitionChanging() {
    static Host::RunSlot s_changing;
    return s_changing;
}

void SetReproductionBGHologram(const Host::Color& noiseColor, const Host::Ref<Host::Texture>& noiseTex,
                               float noiseOffset, float noiseProbabilly, float noiseSpeed, float noiseWidth,
                               float flushSpeed, float flushMin, float flushMax, float gritchIntensity,
                               float distanceFadeRate, float distanceFadeRadius) {
    Host::ShaderValues& globals = ShaderGlobals();
    globals.SetColor(BG_HOLOGRAM_NOISE_COLOR, noiseColor);
    globals.SetTexture(BG_HOLOGRAM_NOISE_MAP, noiseTex);
    globals.SetVector(BG_HOLOGRAM_PARAM, {noiseOffset, noiseProbabilly, noiseSpeed, noiseWidth});
    globals.SetVector(BG_HOLOGRAM_PARAM2, {flushSpeed, flushMin, flushMax, gritchIntensity});
    // The tiny addend keeps the reciprocal finite: a radius of 0 gives about 1,000,000, while a
    // radius of 10 still gives about 0.1. The third component is 1 while the hologram is on.
    globals.SetVector(BG_HOLOGRAM_PARAM3, {distanceFadeRate, 1 / (distanceFadeRadius + 0.000001f), 1, 0});
}

void DisableReproductionBGHologram() {
    // Colour, noise map and the other two vectors keep their values; switching on again writes all
    // of them anew.
    ShaderGlobals().SetVector(BG_HOLOGRAM_PARAM3, glm::vec4(0));
}

void SetAmbientColor(const Host::Color& color) {
    ShaderGlobals().SetColor(APP_AMBIENT_LIGHT_COLOR, ToLinear(color));
}

void ResetAmbientColor() {
    ShaderGlobals().SetColor(APP_AMBIENT_LIGHT_COLOR, {});
}

}  // namespace Fennic::ShaderGlobalProperty
