// From the volumes that are on to the material that puts the screen effects over an image. Only the picture module's
// sources use it.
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

/// All volumes mixed: one effect of each kind.
class MixedEffects {
public:
    /// Those of higher priority count later; equal ones in the given order.
    void Mix(std::span<ScreenVolume* const> volumes);

    /// With its defaults when no volume has one.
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

/// Writes the effects into the material as one camera's image needs them. `size` is that of the image. False when none
/// of them changes anything.
bool SetUpFinalPass(Material& final, const MixedEffects& effects, const Camera& camera, glm::vec2 size);

}  // namespace Host
