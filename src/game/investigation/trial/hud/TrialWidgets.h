// Three small parts for the displays of a trial, which a scene's events drive. An event passes one value, so content
// calls `ChangeValue` and `ChangeIntValue` with the target alone, and the change takes half a second.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/tweens/Tween.h"

#include <vector>

namespace Host {
class PanelImage;
class Sprite;
class TextVisual;
}  // namespace Host

namespace Fennic::Solvane::UI::Trial {

/// A gauge whose colour and pictures depend on how full it is. Values run from 0 to 1.
class UIGauge final : public Host::Component {
    HOST_TYPE(UIGauge, Host::Component, HOST_FIELD(m_fillImage), HOST_FIELD(m_panelBoard), HOST_FIELD(m_panelIcon),
              HOST_FIELD(m_easeType), HOST_FIELD(m_colorList), HOST_OPERATION_AS(ChangeValue, float),
              HOST_OPERATION(SetValue))

public:
    /// The look of all values up to `TargetValue` that no earlier entry covers.
    struct ColorData {
        HOST_TYPE(ColorData, void, HOST_FIELD(Color), HOST_FIELD(TargetValue), HOST_FIELD(Board), HOST_FIELD(Icon))

    public:
        Host::Color Color{1, 1, 1};
        float TargetValue = 0;
        Host::Ref<Host::Sprite> Board;
        Host::Ref<Host::Sprite> Icon;
    };

    /// Each call replaces a change that is in progress. Times are in seconds.
    void ChangeValue(float target, float duration, float startDelay);
    void ChangeValue(float target);
    void SetValue(float target);

private:
    void Show(float amount);

    Host::Ref<Host::PanelImage> m_fillImage;
    Host::Ref<Host::PanelImage> m_panelBoard;
    Host::Ref<Host::PanelImage> m_panelIcon;
    Host::Ease m_easeType = Host::Ease::OutSine;
    std::vector<ColorData> m_colorList;  // by rising `TargetValue`

    Host::Tween m_change;
};

/// A whole number that counts evenly to each new value.
class UIIncrementalText final : public Host::Component {
    HOST_TYPE(UIIncrementalText, Host::Component, HOST_FIELD(m_sympathyText), HOST_FIELD(m_currentValue),
              HOST_OPERATION_AS(ChangeIntValue, int), HOST_OPERATION(SetIntValue))

public:
    /// Each call replaces a count that is in progress. A count starts from the last target. Times are in seconds.
    void ChangeIntValue(int target, float duration, float startDelay);
    void ChangeIntValue(int target);
    void SetIntValue(int target);

private:
    void Show(int value);

    Host::Ref<Host::TextVisual> m_sympathyText;
    int m_currentValue = 0;

    Host::Tween m_count;
};

/// Turns its forward axis to the player's eyes. Texts and sprites below it need a half turn to be read.
class BillboardFacePlayer final : public Host::Component {
    HOST_TYPE(BillboardFacePlayer, Host::Component, HOST_FIELD(m_up))

protected:
    void OnLateFrame() override;

private:
    glm::vec3 m_up{0, 1, 0};
};

}  // namespace Fennic::Solvane::UI::Trial
