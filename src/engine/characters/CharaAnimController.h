// Animates a character or a part of the player's avatar. A character also blinks, looks at things and moves its lips:
//
//     const auto& anim = character->CharaAnimController();
//     anim->BlendNextMotion(MotionConst::MotionType::Motion, "Wave");
//     anim->BlendNextMotion(MotionConst::MotionType::Facial, "DefaultSmile");
//     anim->SetNextLookAtTarget(player->Place(), 0, 0.5f);
//
// A character's pose is built from the bottom up: motion, face, blink, lips, gaze, sway, idle and additional clip. An
// avatar has only motion, idle and additional clip. Every operation returns at once, and fades over the next frames.
//
// Rules for authors of a character (the template "People/Figure" is a complete example):
//
// - The figure faces +z, and so do its body, neck and head bones. The eyes look along their up axes.
// - `LookAtDefault`, `TargetTransform` and `BeforeTransform` are three separate objects. None may be a child of a bone.
// - Body, neck and head look at the target only if their weights are set. These are 0 by default.
// - The gaze overwrites the face's blend shapes 6 (lids up), 7 and 9 (lids down), so blink clips must use others.
// - The sway, idle, eyebrow and lip clips are additive: they add the difference to their first frame.
#pragma once

#include "engine/characters/MotionConst.h"
#include "engine/characters/graph/BlinkLayer.h"
#include "engine/characters/graph/ClipCrossFade.h"
#include "engine/characters/graph/ClipLayer.h"
#include "engine/entities/EntityType.h"
#include "host/animation/clips/Curve.h"
#include "host/objects/Component.h"
#include "host/tweens/Ease.h"

#include <optional>
#include <string>

namespace Host {
class SkinVisual;
}

namespace Fennic::Velin {

struct ScenarioTextKey;

class CharaAnimController final : public Host::Component {
    HOST_TYPE(CharaAnimController, Host::Component, HOST_FIELD(m_transitionTime), HOST_FIELD(m_avatarMask),
              HOST_FIELD(CharaId), HOST_FIELD(EntityType), HOST_FIELD(CharaAnimator),
              HOST_FIELD(m_defaultAnimController), HOST_FIELD(m_isLoadFacial), HOST_FIELD(m_isLoadSwayMotion),
              HOST_FIELD(m_isLoadIdleMotion), HOST_FIELD(m_isLoadAdditionalMotion), HOST_FIELD(LookAtTarget),
              HOST_FIELD(LookAtDefault), HOST_FIELD(LeftEye), HOST_FIELD(RightEye), HOST_FIELD(HeadTransform),
              HOST_FIELD(NeckTransform), HOST_FIELD(BodyTransform), HOST_FIELD(BaseTransform),
              HOST_FIELD(RootBoneTransform), HOST_FIELD(TargetTransform), HOST_FIELD(BeforeTransform),
              HOST_FIELD(FaceMesh), HOST_FIELD(IsLookAt), HOST_FIELD(m_offsetWeight), HOST_FIELD(m_upLimit),
              HOST_FIELD(m_downLimit), HOST_FIELD(m_insideLimit), HOST_FIELD(m_outsideLimit),
              HOST_FIELD(m_baseBodyLookAtWeight), HOST_FIELD(m_baseNeckLookAtWeight),
              HOST_FIELD(m_baseHeadLookAtWeight), HOST_FIELD(m_baseEyeLookAtWeight),
              HOST_FIELD(m_frontWeightForwardAngle), HOST_FIELD(m_lookAtFrontWeightEase),
              HOST_FIELD(m_lookAtPitchWeightEase), HOST_FIELD(m_lookAtHeadPitchWeightEase),
              HOST_FIELD(m_easeBodyLookAtTransition), HOST_FIELD(m_eyeBoneOffsetPanWeight),
              HOST_FIELD(m_withoutFacialMotionFlag), HOST_FIELD(m_withoutLookAtMorphFlag),
              HOST_FIELD(m_bodyLookAtWeight), HOST_FIELD(m_neckLookAtWeight), HOST_FIELD(m_headLookAtWeight),
              HOST_FIELD(m_eyeLookAtWeight), HOST_FIELD(m_targetBodyLookAtWeight), HOST_FIELD(m_targetNeckLookAtWeight),
              HOST_FIELD(m_targetHeadLookAtWeight), HOST_FIELD(m_targetEyeLookAtWeight), HOST_OPERATION(PlayBlink),
              HOST_OPERATION(WarpLookAt), HOST_OPERATION(StopLipSyncAnimation))

    using Clip = Host::Ref<Host::MotionClip>;
    using MotionType = MotionConst::MotionType;

public:
    static constexpr int ANIMATION_SWITCH_WAIT_FRAMES = ClipCrossFade::ANIMATION_SWITCH_WAIT_FRAMES;

    /// The usual time for the gaze to move to a new target, in seconds.
    static constexpr float DEFAULT_SWITCH_TIME = 0.5f;

    /// The initial weight of the sway and idle layers.
    static constexpr float DefaultLayerWeight = 0.4f;

    // ==== The graph: CharaAnimController.cpp ====

    /// Builds and plays the animation graph of a character or an avatar. Other entity types get none. The entity calls
    /// this when it wakes.
    void InitialiedCharaAnimcontroller();
    void DestroyAnimationGraph() { m_animGraph.Destroy(); }

    int CharaID() const { return CharaId; }

    // ==== Motions, faces, lips and layers: CharaAnimControllerPlayback.cpp ====

    /// Switches the motion or the face after two frames. `isInstant` switches without a cross-fade. `isSkipMotion` also
    /// jumps to the clip's end, or holds a looping motion at its beginning. `overrideBlendTime`, in seconds, applies to
    /// motions only.
    ///
    /// A motion that is unknown or not preloaded logs a warning, and the body is then not animated. An unknown face
    /// throws `MissingKeyException` and changes nothing.
    void BlendNextMotion(MotionType type, const std::string& clipName, bool isInstant = false,
                         bool isSkipMotion = false, bool isOverrideBlendTime = false, float overrideBlendTime = 0);

    /// Like above. Also returns the clip that was found, and the task of the switch.
    void BlendNextMotion(MotionType type, const std::string& clipName, Clip& clip, Host::Task<>& task, bool isInstant,
                         bool isSkipMotion);

    /// Like above. Completes at the end of the cross-fade.
    Host::Task<> BlendNextMotionAsync(MotionType type, std::string clipName, bool isInstant = false,
                                      bool isSkipMotion = false);

    /// The name of the last motion that was asked for.
    const std::string& Motion() const { return m_motion; }

    /// Starts the lip movements for a spoken line. The lips do not move if the line's clip was not preloaded.
    void SetLipSyncAnim(const ScenarioTextKey& key);

    /// Jumps to the end of the lip movements, where the mouth is closed.
    void StopLipSyncAnimation() { m_lipsyncLayer.HoldEnd(); }

    /// Fade the weight of a layer over the transition time, or set it at once with `isInstant`. They do nothing for a
    /// layer that the character does not have.
    void SetSwayMotionWeight(float weight, bool isInstant);
    void SetIdleMotionWeight(float weight, bool isInstant);
    void SetAdditinalMotionWeight(float weight, bool isInstant);

    // ==== The gaze: CharaAnimControllerGaze.cpp ====

    /// Moves the gaze to `target` within `duration` seconds, and follows it from then on. The character blinks if the
    /// direction changes by 60 degrees or more.
    ///
    /// Without a target, `LookAtDefault` is moved by the offset of the preset, and the gaze moves there. Offsets add
    /// up: preset 0 does not move the point, and to undo a preset use the opposite one.
    void SetNextLookAtTarget(const Host::Ref<Host::Transform>& target, int presetId, float duration);

    /// Fades the look-at weights of the joints within `transitionTime` seconds. The fade starts at the weights that
    /// were set last.
    void SetNextLookAtWeight(float body, float neck, float head, float eye, float transitionTime);

    /// Lets the gaze follow its target without delay for a while. Call this after a character was turned abruptly.
    void WarpLookAt();

    /// Returns the offset of a preset in metres. Throws `ArgumentOutOfRangeException` for an id outside 0 to 8.
    glm::vec3 GetLookAtPresetOffset(int id) const;

    // ==== The eyes: CharaAnimControllerEyes.cpp ====

    /// Blinks at once: a single blink for id 1, a double blink for any other id.
    void PlayBlink(int id);

    // ==== Authored ====

    int CharaId = 100;  // the animation id under which clips are looked up
    Velin::EntityType EntityType = Velin::EntityType::Character;
    Host::Ref<Host::StateAnimator> CharaAnimator;
    Host::Ref<Host::SkinVisual> FaceMesh;

    Host::Ref<Host::Transform> BaseTransform;      // the character's root
    Host::Ref<Host::Transform> RootBoneTransform;  // the root of the skeleton
    Host::Ref<Host::Transform> BodyTransform;
    Host::Ref<Host::Transform> NeckTransform;
    Host::Ref<Host::Transform> HeadTransform;
    Host::Ref<Host::Transform> LeftEye;  // without it, `SimpleLookAtJob` is used
    Host::Ref<Host::Transform> RightEye;

    bool IsLookAt = true;                        // if false, the gaze does not change the pose
    Host::Ref<Host::Transform> LookAtTarget;     // what the character looks at
    Host::Ref<Host::Transform> LookAtDefault;    // the neutral point in front of the face
    Host::Ref<Host::Transform> TargetTransform;  // the current look point, which moves to the target
    Host::Ref<Host::Transform> BeforeTransform;  // where the look point was when the target changed

protected:
    void OnStarted() override;
    void OnDestroyed() override { DestroyAnimationGraph(); }

private:
    static constexpr int SingleBlink = 1;
    static constexpr int DoubleBlink = 2;

    bool IsCharacter() const { return EntityType == Velin::EntityType::Character; }

    void CreateAnimationGraph();
    void CreateAvatarAnimGraph();
    Host::LayerNode BeginGraph(std::string_view suffix);
    void AddFace(Host::LayerNode& base);
    void AddLookAt();
    void AddIdleLayers(bool allowsAdditional);
    void UpdateCharacter();

    Host::Task<> BlendNextMotionImpl(MotionType type, const std::string& clipName, Clip& clip, bool isInstant,
                                     bool isSkipMotion, std::optional<float> overrideBlendTime);
    std::optional<float> FadeTime(bool isInstant) const;

    bool HasLookPoints() const { return LookAtDefault && TargetTransform && BeforeTransform; }
    void ResetLookAt();
    void UpdateLookAt(float seconds);
    float LookAtTargetWeight(float progress) const;
    void StartLookAtTransition(float duration);
    void BlinkOnWideTurn();

    void ResetEyes();
    void UpdateSaccades(float seconds);
    void UpdateBlinkTimer(float seconds);
    void BlinkAndWaitAnew(int id);
    void UpdateEyelids();

    // ---- Authored ----

    float m_transitionTime = 0.3f;                    // seconds for each cross-fade and each fade of a layer
    Host::Ref<Host::BoneMask> m_avatarMask;           // limits the bones that the motion moves
    Host::Ref<Host::Object> m_defaultAnimController;  // only for authors; not used at run time
    bool m_isLoadFacial = true;
    bool m_isLoadSwayMotion = true;
    bool m_isLoadIdleMotion = true;
    bool m_isLoadAdditionalMotion = false;
    bool m_withoutFacialMotionFlag = false;  // no blinks, eye movements or eyelids
    bool m_withoutLookAtMorphFlag = false;   // no eyelids
    float m_offsetWeight = 1;                // scales the offsets of the presets
    Host::Curve m_easeBodyLookAtTransition;  // easing of the gaze to a new target; linear without keys

    // Settings of the `LookAtJob`; see there.
    float m_upLimit = 3;
    float m_downLimit = -15;
    float m_insideLimit = 13;
    float m_outsideLimit = -13;
    float m_baseBodyLookAtWeight = 0.2f;
    float m_baseNeckLookAtWeight = 0.25f;
    float m_baseHeadLookAtWeight = 0.6f;
    float m_baseEyeLookAtWeight = 1;
    float m_frontWeightForwardAngle = 45;
    Host::Ease m_lookAtFrontWeightEase = Host::Ease::InQuint;
    Host::Ease m_lookAtPitchWeightEase = Host::Ease::InQuint;
    Host::Ease m_lookAtHeadPitchWeightEase = Host::Ease::Linear;
    float m_eyeBoneOffsetPanWeight = 0.25f;

    // The current look-at weights of the joints, and the ones that were set last.
    float m_bodyLookAtWeight = 0;
    float m_neckLookAtWeight = 0;
    float m_headLookAtWeight = 0;
    float m_eyeLookAtWeight = 1;
    float m_targetBodyLookAtWeight = 0;
    float m_targetNeckLookAtWeight = 0;
    float m_targetHeadLookAtWeight = 0;
    float m_targetEyeLookAtWeight = 1;

    // ---- The graph ----

    Host::AnimationGraph m_animGraph;
    ClipCrossFade m_motionMixer;
    std::string m_motion;
    ClipCrossFade m_facialMixer;
    BlinkLayer m_blinkLayer;
    ClipLayer m_lipsyncLayer;
    ClipLayer m_swayMotionLayer;
    ClipLayer m_idleMotionLayer;
    ClipLayer m_additionalMotionLayer;

    // ---- The gaze ----

    float m_lookAtTime = 0;             // duration of the move to the target, in seconds
    float m_lookAtTimer = 0;            // seconds since that move began
    float LookAtTransitionTime = 0;     // eased progress of that move, from 0 to 1
    bool m_noneLookAtFlag = false;      // looks in a preset direction, not at a target
    bool m_lastNoneLookAtFlag = false;  // `m_noneLookAtFlag` before the last change
    float m_lookAtNoneOffsetX = 0;      // of the last preset
    float m_lookAtNoneOffsetY = 0;
    float m_lookAtTargetTimerWeight = 0;  // 1 at a target, 0 at a preset
    Host::RunSlot m_lookAtMoving;
    Host::RunSlot m_lookAtWeightFading;

    // ---- The eyes ----

    bool m_flagStopBlink = false;  // the current face does not allow blinking
    float m_blinkTimer = 0;
    float m_nextBlink = 4;  // seconds until the next possible blink
    float m_lookAtRandomTimer = 0;
    float m_random = 0;                             // random offset of the eyes, in degrees
    glm::quat m_lookAtDefaultRotation{1, 0, 0, 0};  // rest rotation of the left eye
};

}  // namespace Fennic::Velin
