// Tells the player that a thing can be used: its materials and its icon pulse in a highlight colour. They do so while a
// hand touches it, while the story points at it, and while its memory asks for it:
//
//     "m_Indication": {"m_CanGlobalIndicate": true, "m_GlobalIndicateId": 3, "m_ShowIndicateIcon": true,
//                      "m_IconRoot": "#front"}
//
// A thing that is held does not pulse, unless it did so as the story's target. That target also keeps its colours when
// the picture is monochrome. Use ids from 1 upwards: the current id is 0 until a command sets one.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <glm/vec2.hpp>

namespace Host {
class Transform;
}

namespace Fennic::Velin {
class BaseEntityAddonRenderer;
}

namespace Fennic::Solvane::Interaction::Guide {
class HandGuideProcessor;
}

namespace Fennic::InteractableObject {

class IndicateIcon;
struct IconParams;

class IndicationModule {
    HOST_TYPE(IndicationModule, void, HOST_FIELD(m_CanGlobalIndicate), HOST_FIELD(m_GlobalIndicateId),
              HOST_FIELD(m_IndicateColor), HOST_FIELD(m_ShowIndicateIcon), HOST_FIELD(m_IconRoot),
              HOST_FIELD(m_IconOffset), HOST_FIELD(m_IconMinMaxDistance), HOST_FIELD(m_IconMinMaxAngle),
              HOST_FIELD(m_IconScale), HOST_FIELD(m_DisableModelIndicate))

public:
    /// Creates the icon, if one is asked for. Both arguments may be empty.
    void Initialize(const Host::Ref<Velin::BaseEntityAddonRenderer>& addon,
                    const Host::Ref<Solvane::Interaction::Guide::HandGuideProcessor>& handGuide);
    void Update();

    /// Hides the icon until the next update.
    void OnDisable() const;

    bool IsValidIcon() const { return m_ShowIndicateIcon && m_IconRoot; }
    const Host::Ref<IndicateIcon>& Icon() const { return m_Icon; }

    /// Whether the icon may show. False while the thing is held. With a hand guide, also false while a hand hovers the
    /// guide, a normal sequence or the theme song plays, or the player may not move.
    bool CanVisible() const;

    // ---- The reasons to pulse ----

    void OnTouchEnter();
    void OnTouchExit();
    void OnSelectEntering();
    void OnSelectExiting();

    /// Whether the thing's memory asks for a pulse. Takes effect at the next update.
    void SetIndicateByMemoryDive(bool isOn) { m_IsForceIndicateRequestedByMD = isOn; }

    // ---- The pulse ----

    bool IsPlaying() const { return m_IsPlaying; }

    /// Starts the pulse, unless it runs. Without a reason it stops again in the next update.
    void Play() { m_IsPlaying = true; }

    /// Stops the pulse and returns the colour to white, unless a reason remains. For a grabbed thing, being the story's
    /// target is the only reason that counts.
    void TryStop(bool isGrabbed);

    /// Multiplies the look of the icon and of the thing by `color`.
    void SetColor(const Host::Color& color) const;

private:
    bool IsGlobalTarget() const;
    bool HasReason() const { return m_IsEntered || m_IsForceIndicateRequestedByMD || IsGlobalTarget(); }
    void DecidePulse();
    void AdvancePulse();
    void KeepTargetInColor();
    IconParams ParamsOfIcon() const;

    bool m_CanGlobalIndicate = false;  // `CommandPropGlobalIndicate` can point at the thing by its id
    std::uint32_t m_GlobalIndicateId = 0;
    Host::Color m_IndicateColor{4, 2, 0};  // the factor at the top of the pulse
    bool m_ShowIndicateIcon = false;
    Host::Ref<Host::Transform> m_IconRoot;    // its forward axis points to where the icon is to be seen from
    float m_IconOffset = 0;                   // metres from the root towards the viewer
    glm::vec2 m_IconMinMaxDistance{1, 2.5f};  // metres over which the icon fades out
    glm::vec2 m_IconMinMaxAngle{0, 45};       // degrees off the root's forward axis over which it fades out
    float m_IconScale = 1;
    bool m_DisableModelIndicate = false;  // only the icon pulses

    Host::Ref<Velin::BaseEntityAddonRenderer> m_AddonRenderer;
    Host::Ref<Solvane::Interaction::Guide::HandGuideProcessor> m_HandGuide;
    Host::Ref<IndicateIcon> m_Icon;
    bool m_IsEntered = false;
    bool m_IsSelectEntered = false;
    bool m_IsForceIndicateRequestedByMD = false;
    bool m_IsPlaying = false;
    bool m_isKeptInColor = false;
    float m_Elapsed = 0;  // the pulse's phase, in radians
};

}  // namespace Fennic::InteractableObject
