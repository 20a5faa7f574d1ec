// Mixes the screen effects of all enabled volumes, and sets up the material that applies them to a camera's image. Only
// the picture module's sources use it.
#pragma once

#include "host/picture/ScreenEffects.h"

#include <glm/vec2.hpp>

#include <map>
#include <memory>
#include <span>
#include <typeindex>

namespace Host {

class Camera;
class Material;
class ScreenVolume;

/// The result of mixing all volumes: one effect of each type.
class MixedEffects {
public:
    /// Mixes the volumes by rising priority, so higher ones override lower ones. Equal priorities keep the given order.
    void Mix(std::span<ScreenVolume* const> volumes);

    /// Returns the mixed effect of type `T`, with its default values if no volume has one.
    template <class T>
    const T& Get() const {
        static const T none;
        const auto found = m_effects.find(typeid(T));
        return found == m_effects.end() ? none : static_cast<const T&>(*found->second);
    }

private:
    void Mix(const ScreenVolume& volume);

    std::map<std::type_index, std::unique_ptr<ScreenEffect>> m_effects;
};

/// Writes the effects into the material for one camera. Returns false if no effect changes the image.
bool SetUpFinalPass(Material& final, const MixedEffects& effects, const Camera& camera);

}  // namespace Host
