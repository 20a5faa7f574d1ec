// A signpost at the way to another area. From far away it shows nothing, at a medium distance a pictogram, and from
// nearby a wide plate with the area's name. The template "Visor/Signpost" has all its parts:
//
//     { "$type": "NextAreaDisplayer", "m_areaDisplayerSkin": "Visor/SignpostSkin",
//       "m_localizedAreaName": { "table": "Street", "key": "TO_THE_LIGHTHOUSE" }, ... }
//
// When the state changes, a running animation is stopped, and the new one starts from the current look.
#pragma once

#include "host/base/Color.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/services/TextRef.h"

namespace Host {
class Sprite;
class SpriteVisual;
class TextBinder;
class TextVisual;
}  // namespace Host

namespace Fennic::Solvane::NextAreaDisplayer {

/// The look of a signpost, which several can share.
class NextAreaDisplayerSkin final : public Host::Object {
    HOST_TYPE(NextAreaDisplayerSkin, Host::Object, HOST_FIELD(m_pictogramImage), HOST_FIELD(m_skinColor))

public:
    const Host::Ref<Host::Sprite>& PictogramImage() const { return m_pictogramImage; }

    /// The colour of the pictogram and the name, and the second tint of the plate.
    const Host::Color& SkinColor() const { return m_skinColor; }

private:
    Host::Ref<Host::Sprite> m_pictogramImage;
    Host::Color m_skinColor;
};

class NextAreaDisplayer final : public Host::Component {
    HOST_TYPE(NextAreaDisplayer, Host::Component, HOST_FIELD(m_localizedAreaName), HOST_FIELD(m_areaDisplayerSkin),
              HOST_FIELD(m_textFadeInDuration), HOST_FIELD(m_textFadeOutDuration),
              HOST_FIELD(m_pictogramFadeInDuration), HOST_FIELD(m_pictogramFadeOutDuration),
              HOST_FIELD(m_backgroundMinWidth), HOST_FIELD(m_backgroundMaxWidth), HOST_FIELD(m_backgroundSmallDuration),
              HOST_FIELD(m_backgroundLargeDuration), HOST_FIELD(m_focusDistance), HOST_FIELD(m_visibleDistance),
              HOST_FIELD(m_backgroundRenderer), HOST_FIELD(m_pictogramRenderer), HOST_FIELD(m_pictogramBaseRenderer),
              HOST_FIELD(m_nextAreaText), HOST_FIELD(m_nextAreaLocalizeStringEvent))

    using Token = Host::CancellationToken;

public:
    /// The state is `NotApplicable` until the first frame, and always if there is no skin.
    HOST_INNER_ENUM(State, NotApplicable, NonVisible, Visible, Focused)

    State CurrentState() const { return m_state; }

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    State CalculateFocus(const glm::vec3& eye) const;
    Host::Task<> ExecuteStateAnimation(State newState);

    Host::Task<> NonVisibleAnimation(Token token);
    Host::Task<> VisibleAnimation(Token token);
    Host::Task<> FocusOnAnimation(Token token);
    Host::Task<> FocusOffAnimation(Token token);

    void ShowPictogram(bool isShown);
    Host::Task<> FadePictogramAsync(float alpha, float duration, Token token);
    Host::Task<> UpdateSpriteWidthAsync(float endValue, float duration, Token token);
    void SetWidth(float width);

    Host::TextRef m_localizedAreaName;
    Host::Ref<NextAreaDisplayerSkin> m_areaDisplayerSkin;  // if empty, the sign keeps the look of its scene file

    float m_textFadeInDuration = 0.15f;  // all durations are in seconds
    float m_textFadeOutDuration = 0.15f;
    float m_pictogramFadeInDuration = 0.15f;
    float m_pictogramFadeOutDuration = 0.15f;
    float m_backgroundMinWidth = 0;  // the width of the plate's sprite, which must be a sliced one
    float m_backgroundMaxWidth = 15;
    float m_backgroundSmallDuration = 0.15f;
    float m_backgroundLargeDuration = 0.15f;
    float m_focusDistance = 3;  // both are horizontal distances from the eye, in metres
    float m_visibleDistance = 20;

    Host::Ref<Host::SpriteVisual> m_backgroundRenderer;
    Host::Ref<Host::SpriteVisual> m_pictogramRenderer;
    Host::Ref<Host::SpriteVisual> m_pictogramBaseRenderer;
    Host::Ref<Host::TextVisual> m_nextAreaText;
    Host::Ref<Host::TextBinder> m_nextAreaLocalizeStringEvent;

    State m_state = State::NotApplicable;
    Host::RunSlot m_stateChanges;
};

}  // namespace Fennic::Solvane::NextAreaDisplayer
