// The visor's banner: two lines that tell the player what he has gained. It floats before him, below his eyes, and a
// short press of the trigger skips it once its first seconds are over. Callers know only its base:
//
//     co_await BaseNotificationDisplayer::Instance()->DisplayAsync(NotificationType::ItemGet, heading, name, {}, token);
//
// Notices are not queued: a new one takes the panel over, and the older one's steps still run. Await each of a series.
// The panel turns its forward axis to the head, so the texts have to sit on a child that is turned by 180 degrees.
#pragma once

#include "engine/text/interface/BaseNotificationDisplayer.h"
#include "host/tweens/Sequence.h"

#include <glm/vec3.hpp>

#include <vector>

namespace Host {
class SpriteVisual;
class TextBinder;
class TextVisual;
}  // namespace Host

namespace Fennic::Solvane::Visor {

/// How the notices look that bring no presentation of their own. Times are in seconds.
class NotificationDisplayerDefaultParamSetter final : public Host::Object {
    HOST_TYPE(NotificationDisplayerDefaultParamSetter, Host::Object, HOST_FIELD(m_displayTime),
              HOST_FIELD(m_nonSkippableTime), HOST_FIELD(m_openSoundCueName), HOST_FIELD(m_isAwaitableBeforeOpen),
              HOST_FIELD(m_awaitTimeBeforeOpen), HOST_FIELD(m_isAwaitableAfterClose), HOST_FIELD(m_awaitTimeAfterClose),
              HOST_FIELD(m_typeSpecificParamList))

public:
    struct TypeSpecificParam {
        HOST_TYPE(TypeSpecificParam, void, HOST_FIELD(NotificationType), HOST_FIELD(FirstLineColor),
                  HOST_FIELD(SecondLineColor))

    public:
        Velin::NotificationType NotificationType = Velin::NotificationType::ItemGet;
        Host::Color FirstLineColor;
        Host::Color SecondLineColor;
    };

    /// From the end of the fade-in to the start of the fade-out, and the first part of that which cannot be skipped.
    float DisplayTime() const { return m_displayTime; }
    float NonSkippableTime() const { return m_nonSkippableTime; }

    const std::string& OpenSoundCueName() const { return m_openSoundCueName; }
    bool IsAwaitableBeforeOpen() const { return m_isAwaitableBeforeOpen; }
    float AwaitTimeBeforeOpen() const { return m_awaitTimeBeforeOpen; }
    bool IsAwaitableAfterClose() const { return m_isAwaitableAfterClose; }
    float AwaitTimeAfterClose() const { return m_awaitTimeAfterClose; }

    /// Returns the first entry for the type, or null. A type without one keeps the colours of the notice before it.
    const TypeSpecificParam* GetTypeSpecificParam(Velin::NotificationType notificationType) const;

private:
    float m_displayTime = 5;
    float m_nonSkippableTime = 2;
    std::string m_openSoundCueName = "SE_cmn_infomenu_ok";
    bool m_isAwaitableBeforeOpen = true;
    float m_awaitTimeBeforeOpen = 0.25f;
    bool m_isAwaitableAfterClose = true;
    float m_awaitTimeAfterClose = 0.25f;
    std::vector<TypeSpecificParam> m_typeSpecificParamList;
};

class NotificationDisplayer final : public Velin::BaseNotificationDisplayer {
    HOST_TYPE(NotificationDisplayer, BaseNotificationDisplayer, HOST_FIELD(m_commonParamSetter),
              HOST_FIELD(_fadeInDuration), HOST_FIELD(_fadeOutDuration), HOST_FIELD(_positionOffset),
              HOST_FIELD(_notificationFirstLineText), HOST_FIELD(_notificationSecondLineText),
              HOST_FIELD(_notificationLocalizeFirstLineString), HOST_FIELD(_notificationLocalizeSecondLineString),
              HOST_FIELD(m_defaultFirstLineYPosition), HOST_FIELD(m_secondLineEmptyFirstLineYPosition),
              HOST_FIELD(_image), HOST_FIELD(m_targetObject), HOST_FIELD(m_moveSpeedY), HOST_OPERATION(RequestCancel))

    using Token = Host::CancellationToken;
    using Presentation = Velin::NotificationPresentation;

public:
    /// A press of the trigger that lasts so many seconds is a long one, and does not skip.
    static constexpr float TIME_AUTOPLAY = 2;

    /// A notice that is cancelled leaves the view at once, unless a newer one has taken over.
    Host::Task<> DisplayAsync(Velin::NotificationType notificationType, Host::TextRef firstLineString,
                              Host::TextRef secondLineString, Presentation presentation, Token token) override;

    /// True from the start of the fade-in to the end of the fade-out.
    bool IsVisible() const { return m_isVisible; }

    /// Skips: completes the fade-in, or removes a notice whose non-skippable time is over. Otherwise it does nothing.
    void RequestCancel();

protected:
    void OnStarted() override;
    void OnLateFrame() override;

private:
    void ListenToTrigger();
    Presentation Complete(Velin::NotificationType type, Presentation presentation) const;
    void SetLines(const Host::TextRef& first, const Host::TextRef& second, const Presentation& presentation);
    Host::Task<> ShowAsync(Presentation presentation, Token token);
    Host::Task<> FadeAsync(float from, float to, float delay, float seconds, Token token);
    void SetAlpha(float alpha) const;

    /// Moves the panel to its place before the head, but by no more than `longestRise` metres up or down.
    void Follow(float longestRise);

    Host::Ref<NotificationDisplayerDefaultParamSetter> m_commonParamSetter;
    float _fadeInDuration = 0.1f;  // in seconds
    float _fadeOutDuration = 0.1f;
    glm::vec3 _positionOffset{0, 1, 0.8f};  // in metres from the feet of a player whose eyes are at 1.65 m
    Host::Ref<Host::TextVisual> _notificationFirstLineText;
    Host::Ref<Host::TextVisual> _notificationSecondLineText;
    Host::Ref<Host::TextBinder> _notificationLocalizeFirstLineString;
    Host::Ref<Host::TextBinder> _notificationLocalizeSecondLineString;
    float m_defaultFirstLineYPosition = 0.031f;     // the first line's local height above a second line
    float m_secondLineEmptyFirstLineYPosition = 0;  // and when it stands alone
    Host::Ref<Host::SpriteVisual> _image;
    Host::Ref<Host::SceneObject> m_targetObject;  // the panel; a child, because it is switched off
    float m_moveSpeedY = 5;                       // metres per second at which the panel follows the head's height

    Host::Tween _sequence;
    float m_currentWorldYPosition = 0;
    bool m_isVisible = false;
    int m_noticeCount = 0;  // of all that were started; the last one owns the panel
};

}  // namespace Fennic::Solvane::Visor
