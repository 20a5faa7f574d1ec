// Shows notices on the visor: two lines that tell the player what he has gained. The panel floats in front of him where
// speech is read, above a line that stands there, or above the open info menu. A short press of the trigger skips a
// notice once its first seconds are over. Other code uses the base class:
//
//     co_await BaseNotificationDisplayer::Instance()->DisplayAsync(NotificationType::ItemGet, heading, name, {}, token);
//
// Notices are not queued. A new one replaces the one on the panel, whose task still takes its time. To show several in
// a row, await each of them.
//
// The panel turns its forward axis to the head, so the texts must be on a child that is rotated by 180 degrees.
#pragma once

#include "engine/text/interface/BaseNotificationDisplayer.h"
#include "host/frame/RunSlot.h"
#include "host/tweens/Sequence.h"

#include <glm/vec3.hpp>

#include <vector>

namespace Host {
class SpriteVisual;
class TextBinder;
class TextVisual;
}  // namespace Host

namespace Fennic::Solvane::Visor {

/// The default look and timing of notices. Times are in seconds.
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

    /// The time from the end of the fade-in to the start of the fade-out, and the part at its beginning in which the
    /// notice cannot be skipped.
    float DisplayTime() const { return m_displayTime; }
    float NonSkippableTime() const { return m_nonSkippableTime; }

    const std::string& OpenSoundCueName() const { return m_openSoundCueName; }
    bool IsAwaitableBeforeOpen() const { return m_isAwaitableBeforeOpen; }
    float AwaitTimeBeforeOpen() const { return m_awaitTimeBeforeOpen; }
    bool IsAwaitableAfterClose() const { return m_isAwaitableAfterClose; }
    float AwaitTimeAfterClose() const { return m_awaitTimeAfterClose; }

    /// Returns the first entry for the type, or null. Without an entry, a notice keeps the colours of the one before
    /// it.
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
              HOST_FIELD(_image), HOST_FIELD(m_targetObject), HOST_FIELD(m_moveSpeedY), HOST_FIELD(m_overInfoMenu),
              HOST_OPERATION(RequestCancel))

    using Token = Host::CancellationToken;
    using Presentation = Velin::NotificationPresentation;

    struct Fade {
        float from;
        float to;
        float delay = 0;  // in seconds
        float seconds;
    };

public:
    /// A press of the trigger that lasts this many seconds is a long one, which does not skip.
    static constexpr float TIME_AUTOPLAY = 2;

    /// Shows a notice. If it is cancelled, it disappears at once, unless a newer one has replaced it.
    Host::Task<> DisplayAsync(Velin::NotificationType notificationType, Host::TextRef firstLineString,
                              Host::TextRef secondLineString, Presentation presentation, Token token) override;

    /// Whether a notice is visible, from the start of its fade-in to the end of its fade-out.
    bool IsVisible() const { return m_isVisible; }

    /// Completes the fade-in, or removes the notice if the time in which it cannot be skipped is over. Otherwise does
    /// nothing.
    void RequestCancel();

protected:
    void OnStarted() override;
    void OnLateFrame() override;

private:
    void ListenToTrigger();
    Presentation Complete(Velin::NotificationType type, Presentation presentation) const;
    void SetLines(const Host::TextRef& first, const Host::TextRef& second, const Presentation& presentation);
    Host::Task<> ShowAsync(Presentation presentation, Host::RunSlot::Run notice, Token token);
    Host::Task<> FadeAsync(Host::RunSlot::Run notice, Fade fade, Token token);
    Host::Task<> FadePanelAsync(const Fade& fade, Token token);
    void SetAlpha(float alpha) const;

    /// Moves the panel to its place in front of the head, but by no more than `longestRise` metres up or down.
    void Follow(float longestRise);
    glm::vec3 AtSpeech(const Host::Transform& head) const;
    glm::vec3 OverInfoMenu(const Host::Transform& head) const;

    Host::Ref<NotificationDisplayerDefaultParamSetter> m_commonParamSetter;
    float _fadeInDuration = 0.1f;  // in seconds
    float _fadeOutDuration = 0.1f;
    glm::vec3 _positionOffset{0, 1, 0.8f};  // in metres from the feet of a player whose eyes are at 1.65 m
    Host::Ref<Host::TextVisual> _notificationFirstLineText;
    Host::Ref<Host::TextVisual> _notificationSecondLineText;
    Host::Ref<Host::TextBinder> _notificationLocalizeFirstLineString;
    Host::Ref<Host::TextBinder> _notificationLocalizeSecondLineString;
    float m_defaultFirstLineYPosition = 0.031f;     // the first line's local height if there is a second line
    float m_secondLineEmptyFirstLineYPosition = 0;  // the first line's local height if it is the only one
    Host::Ref<Host::SpriteVisual> _image;
    Host::Ref<Host::SceneObject> m_targetObject;  // the panel, which must be a child, because it is deactivated
    float m_moveSpeedY = 5;                       // metres per second at which the panel follows the head's height
    Host::Ref<Host::Transform> m_overInfoMenu;    // the panel's place while the info menu is open; may be missing

    Host::Tween _sequence;
    float m_currentWorldYPosition = 0;
    bool m_isVisible = false;
    Host::RunSlot m_notices;  // the newest one has the panel
};

}  // namespace Fennic::Solvane::Visor
