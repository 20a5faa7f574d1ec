// How a scene is to start. The scene controller keeps the option of each load, and the scene's descriptor reads it.
#pragma once

namespace Fennic::Velin {

class SceneLoadOption {
public:
    constexpr SceneLoadOption(bool isEnableOnAwake, bool isApplyOverrides, bool isPlayerPlaced = true)
        : m_isEnableOnAwake(isEnableOnAwake), m_isApplyOverrides(isApplyOverrides), m_isPlayerPlaced(isPlayerPlaced) {}

    /// Whether the descriptor starts active. An inactive descriptor keeps its scene's objects inactive.
    constexpr bool IsEnableOnAwake() const { return m_isEnableOnAwake; }

    /// Whether a descriptor that starts active applies its camera and render overrides once it has loaded.
    constexpr bool IsApplyOverrides() const { return m_isApplyOverrides; }

    /// Whether an event scene moves the player to his spawn. If not, he stays as he stands and looks.
    constexpr bool IsPlayerPlaced() const { return m_isPlayerPlaced; }

private:
    bool m_isEnableOnAwake;
    bool m_isApplyOverrides;
    bool m_isPlayerPlaced;
};

}  // namespace Fennic::Velin
