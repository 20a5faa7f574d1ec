// A panel of the debug screen that steps the player's eye height and his scale, and shows both as they change. It
// stores nothing: the values live in the player's entity.
//
// Both move on a grid of whole levels, to which the first step snaps. A step size of 0 changes nothing.
#pragma once

#include "host/objects/Component.h"

#include <glm/vec3.hpp>

namespace Host {
class Button;
class TextVisual;
}  // namespace Host

namespace Fennic::Velin::VelinDebug {

class VDPlayerView final : public Host::Component {
    HOST_TYPE(VDPlayerView, Host::Component, HOST_FIELD(m_adjustUnitHeight), HOST_FIELD(m_adjustUnitScale),
              HOST_FIELD(m_textHeight), HOST_FIELD(m_buttonHeightDown), HOST_FIELD(m_buttonHeightUp),
              HOST_FIELD(m_textScale), HOST_FIELD(m_buttonScaleDown), HOST_FIELD(m_buttonScaleUp),
              HOST_OPERATION(OnHeightDown), HOST_OPERATION(OnHeightUp), HOST_OPERATION(OnScaleDown),
              HOST_OPERATION(OnScaleUp))

public:
    // ---- The steps. They do nothing while there is no player ----

    void OnHeightDown() { StepHeight(-1); }
    void OnHeightUp() { StepHeight(1); }
    void OnScaleDown() { StepScale(-1); }
    void OnScaleUp() { StepScale(1); }

    // ---- The grids ----

    /// Convert a height in metres to the nearest level, and a level to its height.
    int GetLevelHeight(float height) const;
    float ConvertLevelToHeight(int level) const;

    /// Convert a scale to the nearest level, and a level to its scale. Level 0 is the scale 1, and the scale of level
    /// -n is the inverse of that of level n.
    int GetLevelScale(float scale) const;
    float ConvertLevelToScale(int level) const;

    /// Returns "x1.5" for a scale above 1, "1 : 2.00" for one below, "Original Scale" for 1 and "Invalid Scale" for 0.
    static std::string GetScaleString(float scale);

protected:
    void OnCreated() override;

private:
    void OnVelinInitialized();
    void OnPlayerEyeOffsetChanged(const glm::vec3& offset);
    void OnPlayerScaleChanged(float scale);
    void StepHeight(int levels);
    void StepScale(int levels);

    float m_adjustUnitHeight = 0.05f;  // metres from one level to the next
    float m_adjustUnitScale = 0.01f;   // what one level above 0 adds to the scale
    Host::Ref<Host::TextVisual> m_textHeight;
    Host::Ref<Host::Button> m_buttonHeightDown;
    Host::Ref<Host::Button> m_buttonHeightUp;
    Host::Ref<Host::TextVisual> m_textScale;
    Host::Ref<Host::Button> m_buttonScaleDown;
    Host::Ref<Host::Button> m_buttonScaleUp;
};

}  // namespace Fennic::Velin::VelinDebug
