// One button of the pattern game. It turns to the player, shows a coloured icon, and flashes when it is part of the
// pattern. When it is pressed, it adds itself to the answer of its owner's game. Copy the template "PatternGame/Button"
// to make one.
//
// Its brightness follows one emission level: 0 is dark, 1 lit, and 2 the full glow of a press or a flash.
//
// The button does not detect touches itself: its `PushInteractable` must call `OnButtonTrigger` and
// `OnButtonUnTrigger`. A locked button can still be pushed, but less deep by `m_lockedOffset`. With a depth of 0.05 m,
// a trigger depth of 0.03 m and an untrigger depth of 0.01 m, a locked button never triggers.
#pragma once

#include "foundation/math/MoveHelper.h"
#include "game/interaction/controls/PushInteractable.h"
#include "game/minigames/pattern/EmotionType.h"
#include "game/minigames/pattern/IconCell.h"
#include "game/minigames/pattern/InteractableState.h"
#include "host/base/Color.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/tweens/Tween.h"

namespace Host {
class Visual;
}

namespace Fennic::Solvane::SubQuest {

class SubQuest001Behaviour;
class SubQuest001ButtonColorSetting;
class SubQuest001ButtonSound;

class SubQuest001Button final : public Host::Component {
    HOST_TYPE(SubQuest001Button, Host::Component, HOST_FIELD(Interaction), HOST_FIELD(ButtonOffsetParent),
              HOST_FIELD(ButtonFrameRendererB), HOST_FIELD(ButtonSurfaceRender), HOST_FIELD(ButtonIndex),
              HOST_FIELD(m_enabledLayerMask), HOST_FIELD(m_hapticAmplitude), HOST_FIELD(m_hapticDuration),
              HOST_FIELD(m_lockedOffset), HOST_FIELD(m_lookAtTime), HOST_FIELD(m_lookAtXRate), HOST_FIELD(m_glowTime),
              HOST_FIELD(m_glowingTime), HOST_FIELD(m_buttonSound), HOST_FIELD(m_buttonColorSetting),
              HOST_FIELD(m_isDebugMode), HOST_FIELD(m_debugEmotionType), HOST_FIELD(m_debugDefaultState),
              HOST_FIELD(m_debugColorIndex), HOST_FIELD(m_debugDefaultColor), HOST_FIELD(m_debugInsideColor),
              HOST_FIELD(m_debugDefaultUV), HOST_OPERATION(OnButtonTrigger), HOST_OPERATION(OnButtonUnTrigger),
              HOST_OPERATION(ChangeInteractableState), HOST_OPERATION(FlashGlow), HOST_OPERATION(StartGlow),
              HOST_OPERATION(EndGlow))

    using PushInteractable = Solvane::Interaction::PushInteractable;

public:
    // ---- What a game sets as it starts ----

    const Host::Ref<SubQuest001Behaviour>& Owner() const { return m_owner; }
    void SetOwner(const Host::Ref<SubQuest001Behaviour>& owner) { m_owner = owner; }

    /// Whether the button takes part in the current game.
    bool EnableButton() const { return m_enableButton; }
    void SetEnableButton(bool isEnabled) { m_enableButton = isEnabled; }
    void SetEnable() { m_enableButton = true; }

    /// After this call, a change of state also slides the button's face.
    void Initialize() { m_offsetInitialized = true; }

    /// The face's material needs a texture scale of `IconCell::Size`, and must show cell (0, 0) without an offset.
    void SetMaterialInfo(EmotionType emotionType, const Host::Color& color, const IconCell& uvOffset);

    // ---- State ----

    InteractableState State() const { return m_state; }

    /// Sets the state without showing it. Call `ChangeInteractableState` to show it as well.
    void SetState(InteractableState state) { m_state = state; }
    void ChangeInteractableState(InteractableState state);

    /// A press makes the button glow, vibrate and sound in every state, but only counts as an answer while it is
    /// `Touchable`.
    void OnButtonTrigger(const PushInteractable::InteractionArgs& args);
    void OnButtonUnTrigger(const PushInteractable::InteractionArgs& args);

    // ---- Light ----

    /// Shows the button as a step of the pattern: a short glow and a sound. While it is pressed it only sounds; while
    /// it is invisible nothing happens.
    void FlashGlow();
    Host::Task<> ButtonFlashGlow(Host::CancellationToken token);
    bool IsFlashing() const { return m_flashGlowing; }

    /// Fade to the full glow, and back to the brightness of the current state.
    void StartGlow();
    void EndGlow();

    // ---- Moves. For a time of 0, nothing moves ----

    /// Slides the face to this local z position. With `instant` it gets there in the next frame.
    void ButtonToLocalZ(float offset, float time, bool instant);

    /// Moves the whole button to a point in world space.
    void TransformMoveTo(const glm::vec3& pos, float time);
    Host::Task<> UpdateTransformMoveTo(Host::CancellationToken token, const glm::vec3& basePos, const glm::vec3& pos,
                                       float maxtTime);

    Host::Ref<Host::Interactable> Interaction;  // one that is no `PushInteractable` is enabled only while touchable
    Host::Ref<Host::SceneObject> ButtonOffsetParent;  // the button's face, which slides along its local z axis
    Host::Ref<Host::Visual> ButtonFrameRendererB;     // shows the colour of the NPC's emotion; may be empty
    Host::Ref<Host::Visual> ButtonSurfaceRender;      // shows the icon and the button's colour; may be empty
    int ButtonIndex = 0;                              // the button's index in the owner's `Buttons`

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void SetIntaractionActive(bool value, float lockedDepth);
    void LookAtToPlayer();
    void ApplyDebugColors();

    float GetTargetIntensity() const;
    void SetButtonEmission(float intensity, float time = 0);
    float EmissionFactor(float dark, float lit, float glowLocked, float glow) const;
    void PaintFace() const;
    void PaintFrame() const;

    Host::InteractionLayers m_enabledLayerMask{"Default"};
    float m_hapticAmplitude = 1;    // from 0 to 1
    float m_hapticDuration = 0.1f;  // seconds
    float m_lockedOffset = 0.04f;   // metres by which a locked face is set back and can be pushed less deep
    float m_lookAtTime = 0.15f;     // seconds that a turn to the player takes
    float m_lookAtXRate = 0.4f;     // how far it tilts towards the player's eyes: 0 not at all, 1 fully
    float m_glowTime = 0.075f;      // seconds in which a flash rises, and in which it falls
    float m_glowingTime = 0.04f;    // seconds for which a flash stays at its brightest
    Host::Ref<SubQuest001ButtonSound> m_buttonSound;
    Host::Ref<SubQuest001ButtonColorSetting> m_buttonColorSetting;

    // For authors: a button in debug mode shows these values without a game.
    bool m_isDebugMode = false;
    EmotionType m_debugEmotionType = EmotionType::Angry;
    InteractableState m_debugDefaultState = InteractableState::Invisible;
    int m_debugColorIndex = -1;  // an index into `ButtonSufaceColors`, used in place of the two colours below
    Host::Color m_debugDefaultColor;
    Host::Color m_debugInsideColor;
    IconCell m_debugDefaultUV;

    Host::Ref<SubQuest001Behaviour> m_owner;
    InteractableState m_state = InteractableState::Invisible;
    bool m_enableButton = false;
    bool m_offsetInitialized = false;
    bool m_buttonPushed = false;
    bool m_flashGlowing = false;
    Host::RunSlot m_flashing;

    EmotionType m_emotionType = EmotionType::Angry;
    IconCell m_uvOffset;
    Host::Color m_buttonBaseColor;    // the emission colour of the face
    Host::Color m_buttonInsideColor;  // the base colour of the face
    float m_currentEmission = 0;
    Host::Tween m_emissionRamp;
    Host::Tween m_slide;
    LookAtBlender m_lookAt;
};

}  // namespace Fennic::Solvane::SubQuest
