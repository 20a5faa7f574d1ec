// The voice waves of a text window, and the component that scrolls their pattern.
#pragma once

#include "foundation/core/UpdateableComponent.h"
#include "host/objects/Ref.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace Fennic::Velin {

/// A voice wave that shows the direction of the speaker: it flips to the speaker's side, and becomes flatter the
/// farther the speaker is to the side. Without a view transform it does not change.
class UITextWave final : public UpdateableComponent {
    HOST_TYPE(UITextWave, UpdateableComponent, HOST_FIELD(_waveMode), HOST_FIELD(_threshouldAngleToScale),
              HOST_FIELD(_scaleFactor), HOST_FIELD(_scaleBase))

public:
    HOST_INNER_ENUM(WaveWayType, Right, Left)

    /// The player's head.
    const Host::Ref<Host::Transform>& ViewTransform() const { return m_viewTransform; }
    void SetViewTransform(Host::Ref<Host::Transform> view) { m_viewTransform = std::move(view); }

    /// The speaker's voice pivot. May be empty.
    const Host::Ref<Host::Transform>& TargetTransform() const { return m_targetTransform; }
    void SetTargetTransform(Host::Ref<Host::Transform> target) { m_targetTransform = std::move(target); }

    Host::SceneObject* MyGamaeObject() const { return Self(); }

private:
    void OnCreated() override;
    void PointToSpeaker();
    float AngleFromSpeaker() const;
    void Face(WaveWayType way);

    WaveWayType _waveMode = WaveWayType::Right;  // the side of the speaker on which the wave becomes flatter
    float _threshouldAngleToScale = 30;          // angle from the speaker beyond which it becomes flatter
    float _scaleFactor = 15;                     // degrees beyond that angle at which it has half its height
    float _scaleBase = 1;                        // unused

    Host::Ref<Host::Transform> m_viewTransform;
    Host::Ref<Host::Transform> m_targetTransform;
    WaveWayType _curretWay = WaveWayType::Right;
    glm::vec3 _originalScale{1};
};

/// Moves a transform across a rectangle, and wraps around at the edges.
class UISpriteScroller final : public UpdateableComponent {
    HOST_TYPE(UISpriteScroller, UpdateableComponent, HOST_FIELD(_targetTransform), HOST_FIELD(_scrollSpeed),
              HOST_FIELD(_scrollSize), HOST_FIELD(_scrollOffset))

private:
    void OnCreated() override;
    void Scroll();

    Host::Ref<Host::Transform> _targetTransform;
    glm::vec2 _scrollSpeed{1, 0};   // speed in rectangle sizes per second
    glm::vec2 _scrollSize{1, 1};    // size of the rectangle, in the space of the target's parent
    glm::vec2 _scrollOffset{0, 0};  // the corner at which the movement begins

    glm::vec2 _texPos{0, 0};  // position in the rectangle, from 0 to 1
};

}  // namespace Fennic::Velin
