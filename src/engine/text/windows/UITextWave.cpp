/*
 * Turns and flattens a voice wave each frame by the angle between it and the speaker, as seen from
 * the viewer with height differences removed; a second component scrolls a pattern. The scale read
 * at creation is the base of each new scale, so the flattening does not accumulate.
 */
#include "engine/text/windows/UITextWave.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"

namespace Fennic::Velin {

// ---- UITextWave ----

void UITextWave::OnCreated() {
    _originalScale = Place()->LocalScale();
    UpdateAsObservable().Subscribe([this] { PointToSpeaker(); }).AddTo(this);
}

void UITextWave::PointToSpeaker() {
    if (!m_viewTransform) {
        return;
    }
    const bool isRight = _waveMode == WaveWayType::Right;
    const float angle = m_targetTransform ? AngleFromSpeaker() : 0;
    const bool facesLeft = m_targetTransform ? angle <= 0 : isRight;
    Face(facesLeft ? WaveWayType::Left : WaveWayType::Right);

    // The sign flip lets only the side named by the wave mode flatten. With the defaults, 45
    // degrees gives 15 / (15 + 15), half the height, and 75 degrees a quarter.
    const float excess = (isRight ? angle : -angle) - _threshouldAngleToScale;
    const float height = excess > 0 ? _scaleFactor / (_scaleFactor + excess) : 1;
    Place()->SetLocalScale(_originalScale * glm::vec3(1, height, 1));
}

/// Returns how many degrees to the right of the speaker the viewer sees the wave.
float UITextWave::AngleFromSpeaker() const {
    const auto flatDirectionTo = [eye = m_viewTransform->Position()](const Host::Transform& thing) {
        return Host::ProjectOnPlane(thing.Position() - eye, Host::Axis::Up);
    };
    return Host::SignedAngle(flatDirectionTo(*m_targetTransform), flatDirectionTo(*Place()), Host::Axis::Up);
}

void UITextWave::Face(WaveWayType way) {
    if (std::exchange(_curretWay, way) != way) {
        Place()->SetLocalEulerAngles({0, way == WaveWayType::Left ? 180 : 0, 0});
    }
}

// ---- UISpriteScroller ----

void UISpriteScroller::OnCreated() {
    UpdateAsObservable().Subscribe([this] { Scroll(); }).AddTo(this);
}

void UISpriteScroller::Scroll() {
    // The fraction also wraps backwards: with a negative speed, -0.1 becomes 0.9.
    _texPos = glm::fract(_texPos + _scrollSpeed * Host::Clock::FrameTime());
    _targetTransform->SetLocalPosition({_scrollOffset + _texPos * _scrollSize, 0});
}

}  // namespace Fennic::Velin
