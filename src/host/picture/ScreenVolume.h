// Sets the values of screen effects. All enabled volumes are mixed; those of higher priority override the others:
//
//     if (const auto vignette = volume->Find<Host::Vignette>()) { vignette->intensity.Override(0.5f); }
//
// A volume applies everywhere, whatever its position. Each volume has its own copies of the effects.
#pragma once

#include "host/objects/Component.h"
#include "host/picture/ScreenEffects.h"

#include <memory>
#include <vector>

namespace Host {

class ScreenVolume : public Component {
    HOST_TYPE(ScreenVolume, Component, HOST_FIELD(m_weight), HOST_FIELD(m_priority), HOST_FIELD(m_effects))

public:
    /// How strongly the volume's effects apply, from 0 to 1.
    float Weight() const { return m_weight; }
    void SetWeight(float weight) { m_weight = weight; }
    float Priority() const { return m_priority; }
    void SetPriority(float priority) { m_priority = priority; }

    /// Returns the volume's effect of type `T`. Empty if it has none.
    template <class T>
    std::shared_ptr<T> Find() const {
        for (const auto& effect : m_effects) {
            if (auto found = std::dynamic_pointer_cast<T>(effect)) {
                return found;
            }
        }
        return {};
    }

    /// Returns the volume's effect of type `T`. If it has none, adds one that overrides nothing yet.
    template <class T>
    std::shared_ptr<T> Add() {
        auto effect = Find<T>();
        if (!effect) {
            effect = std::make_shared<T>();
            m_effects.push_back(effect);
        }
        return effect;
    }

    const std::vector<std::shared_ptr<ScreenEffect>>& Effects() const { return m_effects; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    float m_weight = 1;
    float m_priority = 0;
    std::vector<std::shared_ptr<ScreenEffect>> m_effects;
};

}  // namespace Host
