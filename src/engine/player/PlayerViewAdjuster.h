// Darkens the view when the player's head is where he must not see anything: in a wall, in a volume that is marked by a
// `BlackOutCollider`, or too far from his body.
//
//     { "$type": "PlayerViewAdjuster", "m_player": "#body", "m_wallHideFadeTime": 0.2,
//       "m_wallHideLayerMask": ["Environment"], "m_triggerHideLayerMask": ["Default"] }
//
// Once one of the two fades is fully black, the view is in blackout: the cameras show only the layers of
// `LayerMode::Minimum`, and a guide object tells him why, and to step back, unless he plays with the mouse and may not
// move. All of this pauses while the engine shows its loading screen.
//
// A player who stays in the dark far from his body has probably put his headset on again elsewhere in his room. The
// game then brings his view back to his body. While the system menu is open, it waits with that, and hides the guide
// object. At the title and in the first menus, it recentres at once instead:
//
//     const Host::Subscription keeping = PlayerViewAdjuster::KeepPlaceAtPlayer();
//     co_await WaitAnyButtonPressedAsync(token);
#pragma once

#include "host/frame/Subscription.h"
#include "host/objects/Component.h"
#include "host/objects/Layers.h"
#include "host/objects/Ref.h"

#include <array>
#include <memory>

namespace Host {
class Collider;
}

namespace Fennic {
class ColorBlendElement;
}

namespace Fennic::Velin {

class BaseFetcherWithOffset;
class EntityPlayer;

/// Marks a trigger collider on its object as a volume in which the view goes black.
class BlackOutCollider final : public Host::Component {
    HOST_TYPE(BlackOutCollider, Host::Component)
};

class PlayerViewAdjuster final : public Host::Component {
    HOST_TYPE(PlayerViewAdjuster, Host::Component, HOST_FIELD(m_player), HOST_FIELD(m_wallHideRadius),
              HOST_FIELD(m_wallHideLayerMask), HOST_FIELD(m_triggerHideLayerMask), HOST_FIELD(m_wallHideFadeTime),
              HOST_FIELD(m_outPlayFadeStartRadius), HOST_FIELD(m_outPlayFadeEndRadius),
              HOST_FIELD(m_outPlayRecenterRadius), HOST_FIELD(m_outPlayRecenterTime), HOST_FIELD(m_objectOnBlackout),
              HOST_FIELD(m_fetcherOnBlackout), HOST_FIELD(m_signInWall), HOST_FIELD(m_signOutOfPlay))

public:
    /// Whether one of the two fades is fully black.
    bool IsNeedsBlackOut() const { return m_wallHide.value >= 1 || m_outOfPlay.value >= 1; }

    /// Recentres as soon as the view begins to darken far from the player's body, for as long as the subscription
    /// exists. The headset may have lain on a table until then, some metres from where he puts it on.
    [[nodiscard]] static Host::Subscription KeepPlaceAtPlayer();

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    /// One layer of the screen fade.
    struct Fade {
        void Set(float darkness);

        float value = 0;  // 0 is clear, 1 is black
        std::shared_ptr<ColorBlendElement> element;
    };

    void OnVelinReady();
    static bool CanStepBack();
    void UpdateFades(const glm::vec3& head);
    bool IsHeadHidden(const glm::vec3& head);
    void CheckOutOfPlay(const glm::vec3& head);
    void SetBlackout(bool isInBlackout);

    Host::Ref<EntityPlayer> m_player;
    float m_wallHideRadius = 0.05f;          // radius of the sphere that is tested at the head, in metres
    Host::LayerMask m_wallHideLayerMask;     // layers of the solid colliders that count as walls
    Host::LayerMask m_triggerHideLayerMask;  // layers of the volumes with a `BlackOutCollider`
    float m_wallHideFadeTime = 10;           // seconds from clear to black, and back

    // The horizontal distances between head and body at which the view begins to darken and is fully black, in metres.
    float m_outPlayFadeStartRadius = 1;
    float m_outPlayFadeEndRadius = 1.2f;

    // When his view is brought back to his body.
    float m_outPlayRecenterRadius = 1.25f;  // the least horizontal distance between head and body, in metres
    float m_outPlayRecenterTime = 1;        // how long he has to be in the dark there, in seconds of real time

    Host::Ref<Host::SceneObject> m_objectOnBlackout;       // the guide object; may be empty
    Host::Ref<BaseFetcherWithOffset> m_fetcherOnBlackout;  // places the guide object when a blackout begins

    // Parts of the guide object, of which only the one with the present reason is active. Both may be empty.
    Host::Ref<Host::SceneObject> m_signInWall;
    Host::Ref<Host::SceneObject> m_signOutOfPlay;

    bool m_isReady = false;
    bool m_isInBlackout = false;
    Fade m_wallHide;
    Fade m_outOfPlay;
    float m_timeOutOfPlay = 0;  // seconds in the dark beyond `m_outPlayRecenterRadius`
    std::array<Host::Ref<Host::Collider>, 32> m_colliderHits;
};

}  // namespace Fennic::Velin
