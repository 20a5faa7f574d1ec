// The button of one floor on a lift's panel. It unfolds to show the floor's name when the player comes near. When he
// holds it down it plays a sequence: the trip to that floor, or a refusal. It does nothing until `ElevatorController`
// initialises it.
//
// Start from the template "Lift/Button". The touch button has to be focusable and long-holdable, and the plate a sliced
// or tiled sprite. Switch `m_waitUntilPlayable` of its sequences off: otherwise a press during another sequence carries
// the player away when that ends, wherever he has gone by then.
#pragma once

#include "game/devices/facility/ElevatorButtonState.h"
#include "host/base/Color.h"
#include "host/frame/RunSlot.h"
#include "host/objects/Component.h"
#include "host/picture/visuals/Sprite.h"
#include "host/services/TextRef.h"
#include "host/streams/Stream.h"

namespace Host {
class SpriteVisual;
class TextBinder;
class TextVisual;
class Tween;
}  // namespace Host

namespace Fennic::Velin {
class BaseSequenceComponent;
}

namespace Fennic::Solvane::Interaction::CustomDirect {
class CustomDirectInteractable;
}

namespace Fennic::Solvane::Elevator {

/// The look that the buttons of one panel share. Floor image colours tint the pictures and the name, and background
/// colours tint the plate.
class ElevatorButtonSkinSet final : public Host::Object {
    HOST_TYPE(ElevatorButtonSkinSet, Host::Object, HOST_FIELD(m_backgroundNormalImage),
              HOST_FIELD(m_backgroundHighlightImage), HOST_FIELD(m_glowImage),
              HOST_FIELD(m_availableNotInteractedFloorImageColor), HOST_FIELD(m_availableNotInteractedBackgroundColor),
              HOST_FIELD(m_availableInteractedFloorImageColor), HOST_FIELD(m_availableInteractedBackgroundColor),
              HOST_FIELD(m_activatedFloorImageColor), HOST_FIELD(m_activatedBackgroundColor),
              HOST_FIELD(m_notAvailableFloorImageColor), HOST_FIELD(m_notAvailableBackgroundColor))

    using Color = Host::Color;
    using Image = Host::Ref<Host::Sprite>;

public:
    const Image& BackgroundNormalImage() const { return m_backgroundNormalImage; }
    const Image& BackgroundHighlightImage() const { return m_backgroundHighlightImage; }
    const Image& GlowImage() const { return m_glowImage; }

    Color AvailableNotInteractedFloorImageColor() const { return m_availableNotInteractedFloorImageColor; }
    Color AvailableNotInteractedBackgroundColor() const { return m_availableNotInteractedBackgroundColor; }
    Color AvailableInteractedFloorImageColor() const { return m_availableInteractedFloorImageColor; }
    Color AvailableInteractedBackgroundColor() const { return m_availableInteractedBackgroundColor; }
    Color ActivatedFloorImageColor() const { return m_activatedFloorImageColor; }
    Color ActivatedBackgroundColor() const { return m_activatedBackgroundColor; }
    Color NotAvailableFloorImageColor() const { return m_notAvailableFloorImageColor; }
    Color NotAvailableBackgroundColor() const { return m_notAvailableBackgroundColor; }

private:
    Image m_backgroundNormalImage;
    Image m_backgroundHighlightImage;  // shown while the button reacts to a press
    Image m_glowImage;
    Color m_availableNotInteractedFloorImageColor;
    Color m_availableNotInteractedBackgroundColor;
    Color m_availableInteractedFloorImageColor;
    Color m_availableInteractedBackgroundColor;
    Color m_activatedFloorImageColor;
    Color m_activatedBackgroundColor;
    Color m_notAvailableFloorImageColor;
    Color m_notAvailableBackgroundColor;
};

class ElevatorButton final : public Host::Component {
    HOST_TYPE(ElevatorButton, Host::Component, HOST_FIELD(m_floorNumber), HOST_FIELD(m_floorImage),
              HOST_FIELD(m_localizedFloorName), HOST_FIELD(m_sequenceWhenMovableList),
              HOST_FIELD(m_sequenceWhenNotMovableList), HOST_FIELD(m_buttonSkinSet), HOST_FIELD(m_largeFloorRenderer),
              HOST_FIELD(m_smallFloorRenderer), HOST_FIELD(m_backgroundRenderer), HOST_FIELD(m_glowRenderer),
              HOST_FIELD(m_floorText), HOST_FIELD(m_localizeFloorTextContainer), HOST_FIELD(m_customDirectInteractable),
              HOST_FIELD(m_largeImageFadeInDuration), HOST_FIELD(m_smallImageFadeInDuration),
              HOST_FIELD(m_textFadeInDuration), HOST_FIELD(m_backgroundLargeRatio),
              HOST_FIELD(m_backgroundLargeDuration), HOST_FIELD(m_largeImageFadeOutDuration),
              HOST_FIELD(m_smallImageFadeOutDuration), HOST_FIELD(m_textFadeOutDuration),
              HOST_FIELD(m_backgroundSmallDuration), HOST_FIELD(m_glowColorDuration),
              HOST_OPERATION(UpdateAvailability), HOST_OPERATION(UpdateInteractability))

public:
    int FloorNumber() const { return m_floorNumber; }
    ElevatorButtonState ButtonState() const { return m_elevatorButtonState; }
    /// Whether the button is reacting to a press. This lasts a little longer than the sequence that it plays.
    bool IsActivated() const { return m_isActivated; }
    bool IsInteracting() const;
    /// Emits the floor's number whenever a trip has begun.
    Host::Observable<int> OnActivatedAsObservable() const { return m_activatedSubject; }

    /// Sets the button up. Call it only once. The indices choose its trip and its refusal from its two lists.
    /// Throws `ArgumentOutOfRangeException` for an index outside a list that is not empty; the button then never
    /// reacts.
    void Initialize(ElevatorButtonState buttonState, int movableIndex, int notMovableIndex);

    /// A button that is not available neither unfolds nor reacts.
    void UpdateAvailability(bool isAvailable);
    /// Allows or forbids touching the button. False also ends a touch that is under way.
    void UpdateInteractability(bool isInteractable);

private:
    using Sequence = Host::Ref<Velin::BaseSequenceComponent>;

    void ShowAtRest();
    void Bind();
    Host::Task<> FocusAsync(bool isFocused, Host::CancellationToken token);
    Host::Tween FadeLargeImage(bool isFocused);
    Host::Tween ResizePlate(bool isFocused);
    Host::Tween FadeName(bool isFocused);
    Host::Task<> ProcessActivateAsync(Host::CancellationToken token);
    Host::Task<> PlaySequenceAsync(Host::CancellationToken token);

    void Paint(const Host::Color& floor, const Host::Color& plate) const;
    void PaintByTouch() const;

    int m_floorNumber = 0;
    Host::Ref<Host::Sprite> m_floorImage;
    Host::TextRef m_localizedFloorName;
    std::vector<Sequence> m_sequenceWhenMovableList;
    std::vector<Sequence> m_sequenceWhenNotMovableList;
    Host::Ref<ElevatorButtonSkinSet> m_buttonSkinSet;

    Host::Ref<Host::SpriteVisual> m_largeFloorRenderer;  // shown at rest
    Host::Ref<Host::SpriteVisual> m_smallFloorRenderer;  // shown beside the name while the player is near
    Host::Ref<Host::SpriteVisual> m_backgroundRenderer;  // the plate
    Host::Ref<Host::SpriteVisual> m_glowRenderer;
    Host::Ref<Host::TextVisual> m_floorText;
    Host::Ref<Host::TextBinder> m_localizeFloorTextContainer;
    Host::Ref<Interaction::CustomDirect::CustomDirectInteractable> m_customDirectInteractable;

    // Durations are in seconds.
    float m_largeImageFadeInDuration = 0.15f;
    float m_smallImageFadeInDuration = 0.15f;
    float m_textFadeInDuration = 0.15f;
    float m_backgroundLargeRatio = 2;  // the factor by which the plate widens
    float m_backgroundLargeDuration = 0.15f;
    float m_largeImageFadeOutDuration = 0.15f;
    float m_smallImageFadeOutDuration = 0.15f;
    float m_textFadeOutDuration = 0.15f;
    float m_backgroundSmallDuration = 0.15f;
    float m_glowColorDuration = 0.5f;

    bool m_isAvailable = true;
    bool m_isActivated = false;
    ElevatorButtonState m_elevatorButtonState = ElevatorButtonState::AvailableAndMovable;
    glm::vec2 m_backgroundBaseSize{0};
    Sequence m_currentMovableSequence;
    Sequence m_currentNotMovableSequence;
    Host::RunSlot m_focusing;
    Host::Subject<int> m_activatedSubject;
};

}  // namespace Fennic::Solvane::Elevator
