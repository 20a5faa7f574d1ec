// Sets the global shader properties, which apply to the whole scene. Only this file knows their names, packing and
// colour spaces:
//
//     ShaderGlobalProperty::SetTransition(player->Position(), black, black, 0.1f, progress, 30, 0);
//     ShaderGlobalProperty::SetAmbientColor({0.2f, 0.1f, 0});
//
// A value stays until it is set again, also across scene changes. Colours are given as sRGB, lengths in metres.
#pragma once

#include "host/base/Color.h"
#include "host/frame/RunSlot.h"
#include "host/picture/materials/ShaderValues.h"

#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <string_view>

namespace Fennic::ShaderGlobalProperty {

inline constexpr std::string_view GLOBAL_MONOCHROME = "_GlobalMonochrome";
inline constexpr std::string_view GLOBAL_MONOCHROME_COLOR = "_GlobalMonochromeColor";
inline constexpr std::string_view GLOBAL_MONOCHROME_WEIGHT = "_GlobalMonochromeWeight";
inline constexpr std::string_view KEYWORD_SEARCH_WAVE = "_ENABLE_SEARCH_WAVE";
inline constexpr std::string_view KEYWORD_PARTICLE_FADE = "_PARTICLE_FADE_ENABLED";

/// The ids of the properties that the three monochrome setters write.
inline int GLOBAL_MONOCHROME_ID = Host::PropertyId(GLOBAL_MONOCHROME);
inline int GLOBAL_MONOCHROME_COLOR_ID = Host::PropertyId(GLOBAL_MONOCHROME_COLOR);
inline int GLOBAL_MONOCHROME_WEIGHT_ID = Host::PropertyId(GLOBAL_MONOCHROME_WEIGHT);

/// The id of the global that is 1 while an area transition is in progress, and 0 otherwise.
inline const int TRANSITION_ENABLED = Host::PropertyId("_TransitionEnabled");

// ---- Monochrome. Features that may overlap go through `MonochromeController` instead ----

/// Sets the strength of the filter, from 0 (off) to 1.
void SetMonochromeValue(float value);

/// Sets the tint of the monochrome picture.
void SetMonochromeColor(const Host::Color& value);

/// Sets the weights of red, green and blue in a pixel's brightness.
void SetMonochromeWeight(const glm::vec4& value);

// ---- Effects that spread from a point ----

/// Draws the search wave: three shells that end at `radius` and reach inwards by their widths. They are the front
/// (`width`), the band that trails it (`bandWidth`), and the shell in which receiving objects light up (`recvWidth`).
/// An intensity of at most 0.0001 switches the wave off.
void SetSearchWaveParams(const glm::vec3& centerWS, float radius, float width, float recvWidth, float intensity,
                         const Host::Color& waveColor, const Host::Color& recvColor, float bandWidth,
                         float bandIntensity);

/// Covers every surface outside a sphere with `color`, and hides texts, sprites and particles there; a band of
/// `edgeColor` lies just inside it. The radius runs from `minDistance` at `t` = 0 towards `maxDistance`, and from
/// `t` = 1 on the transition is off. Materials with the keyword "_DISABLE_RADIUS_TRANSITION" are never covered.
void SetTransition(const glm::vec3& centerWS, const Host::Color& color, const Host::Color& edgeColor, float edgeWidth,
                   float t, float maxDistance, float minDistance);

/// There is one such sphere for the whole world, and the last to change it over time counts. Start a run here, and
/// write only while it is the newest.
Host::RunSlot& TransitionChanging();

// ---- The background as a hologram, for materials with the keyword "_BG_HOLOGRAM" ----

/// Switches the hologram on. `ReproductionHologramParam` explains the values.
void SetReproductionBGHologram(const Host::Color& noiseColor, const Host::Ref<Host::Texture>& noiseTex,
                               float noiseOffset, float noiseProbabilly, float noiseSpeed, float noiseWidth,
                               float flushSpeed, float flushMin, float flushMax, float gritchIntensity,
                               float distanceFadeRate, float distanceFadeRadius);
void DisableReproductionBGHologram();

// ---- Ambient light on top of the scene's own ----

void SetAmbientColor(const Host::Color& color);
void ResetAmbientColor();

}  // namespace Fennic::ShaderGlobalProperty
