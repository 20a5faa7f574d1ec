// Marks a point of the hologram that the player can open for a closer look. Its button appears while he faces the
// point's front:
//
//     {"$type": "InteractionTrigger"},
//     {"$type": "TouchablePoint", "m_checkableAngle": 60, "Sprite": "Lighthouse/Notes/Wick",
//      "OnOpen": [{"to": "#aboutTheWick", "call": "Play"}]}
//
// Its forward axis points out of the model. Without an `InteractionTrigger` beside it, it is never touchable.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/picture/visuals/Sprite.h"

namespace Fennic::Velin {
class InteractionTrigger;
}

namespace Fennic::Solvane::SphereHoloViewer {

class HoloViewerPanel;

class TouchablePoint final : public Host::Component {
    HOST_TYPE(TouchablePoint, Host::Component, HOST_FIELD(Sprite), HOST_FIELD(AdditionalPrefabs),
              HOST_FIELD(m_checkableAngle), HOST_FIELD(OnOpen), HOST_FIELD(DelayOpenSubWindow),
              HOST_FIELD(DelayOpenCondition))

public:
    /// Whether the player saw the point from its front in the point's last update.
    bool Touchable() const { return m_isTouchable; }

    Host::Ref<Host::Sprite> Sprite;                               // the window's picture; without one nothing is shown
    std::vector<Host::Ref<Host::SceneObject>> AdditionalPrefabs;  // templates of objects that appear on the window
    Host::AuthoredEvent<> OnOpen;
    bool DelayOpenSubWindow = false;  // the open window stays invisible until the condition holds
    Velin::ParamConditions DelayOpenCondition;

    Host::Ref<HoloViewerPanel> TargetPanel;  // the button that was created for this point

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    bool IsFacingViewer() const;

    float m_checkableAngle = 0;  // degrees from the forward axis within which the player has to be

    bool m_isTouchable = false;
    Host::Ref<Velin::InteractionTrigger> m_trigger;
};

/// A marker for authors, which does nothing.
class SphereHoloViewerDetectPoint final : public Host::Component {
    HOST_TYPE(SphereHoloViewerDetectPoint, Host::Component)
};

}  // namespace Fennic::Solvane::SphereHoloViewer
