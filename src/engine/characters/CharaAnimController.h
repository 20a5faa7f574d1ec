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
// What the author of a character has to know ("People/Figure" shows it all):
// - The figure faces +z, and so do its body, neck and head bones. The eyes look along their up axes.
// - `LookAtDefault`, `TargetTransform` and `BeforeTransform` are three objects, none of them below a bone.
// - Body, neck and head turn only as far as they are given weights, which are 0 by default.
// - The gaze overwrites the face's blend shapes 6 (lids up), 7 and 9 (lids down), so a blink has to use another.
// - The sway, idle, eyebrow and lip clips add what has changed since their first moment.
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

    /// Seconds that the gaze usually takes to move to a new target.
    static constexpr float DEFAULT_SWITCH_TIME = 0.5f;

    /// The weight with which the sway and idle layers begin.
    static constexpr float DefaultLayerWeight = 0.4f;

    // ==== The graph: CharaAnimController.cpp ====

    /// Builds and plays the graph of a character or an avatar; other kinds get none. The entity calls it when it wakes.
    void InitialiedCharaAnimcontroller();
    void DestroyAnimationGraph() { m_animGraph.Destroy(); }

    int CharaID() const { return CharaId; }

    // ==== Motions, faces, lips and layers: CharaAnimControllerPlayback.cpp ====

    /// Switches the motion or the face two frames from now. `isInstant` leaves out the cross-fade; `isSkipMotion` also
    /// jumps to the clip's end, or holds a looping motion at its beginning. Only a motion can have its own blend time.
    ///
    /// A motion that is unknown or not preloaded is warned of, and animates nothing. An unknown face throws
    /// `MissingKeyException`, and changes nothing.
    void BlendNextMotion(MotionType type, const std::string& clipName, bool isInstant = false,
                         bool isSkipMotion = false, bool isOverrideBlendTime = false, float overrideBlendTime = 0);

    /// The same, handing back the clip that was found and the task of the switch.
    void BlendNextMotion(MotionType type, const std::string& clipName, Clip& clip, Host::Task<>& task, bool isInstant,
                         bool isSkipMotion);

    /// The same, ending when the new clip shows alone.
    Host::Task<> BlendNextMotionAsync(MotionType type, std::string clipName, bool isInstant = false,
                                      bool isSkipMotion = false);

    /// Moves the lips with a line from now on. They keep still if its clip was not preloaded.
    void SetLipSyncAnim(const ScenarioTextKey& key);

    /// Holds the lips at the end of their clip, where the mouth is shut, until the next line.
    void StopLipSyncAnimation() { m_lipsyncLayer.HoldEnd(); }

    /// These fade a layer's weight over the transition time. They do nothing for a layer that was not built.
    void SetSwayMotionWeight(float weight, bool isInstant);
    void SetIdleMotionWeight(float weight, bool isInstant);
    void SetAdditinalMotionWeight(float weight, bool isInstant);

    // ==== The gaze: CharaAnimControllerGaze.cpp ====

    /// Moves the gaze to `target` within `duration` seconds, and follows it from then on. A turn of 60 degrees or more
    /// comes with a blink.
    ///
    /// Without a target, the gaze returns to `LookAtDefault`, which is first moved by the preset's offset. Offsets add
    /// up: preset 0 leaves the point where it is, and only the opposite preset undoes another.
    void SetNextLookAtTarget(const Host::Ref<Host::Transform>& target, int presetId, float duration);

    /// Fades the weights of the four joints, from those that were last asked for, within `transitionTime` seconds.
    void SetNextLookAtWeight(float body, float neck, float head, float eye, float transitionTime);

    /// Lets the look point follow its target without lag for a while, for a character that was turned with a jump.
    void WarpLookAt();

    /// In metres. Throws `ArgumentOutOfRangeException` for an id outside 0 to 8.
    glm::vec3 GetLookAtPresetOffset(int id) const;

    // ==== The eyes: CharaAnimControllerEyes.cpp ====

    /// Blinks now: once for id 1, twice for any other.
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
    Host::Ref<Host::Transform> LeftEye;  // without it, the simple look-at job serves
    Host::Ref<Host::Transform> RightEye;

    bool IsLookAt = true;                        // false leaves the pose to the clips
    Host::Ref<Host::Transform> LookAtTarget;     // what the character wants to look at
    Host::Ref<Host::Transform> LookAtDefault;    // the neutral point in front of the face
    Host::Ref<Host::Transform> TargetTransform;  // the look point, on its way to the target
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

    float m_transitionTime = 0.3f;                    // seconds of every cross-fade and of the layers' fades
    Host::Ref<Host::BoneMask> m_avatarMask;           // limits what the body's motion moves
    Host::Ref<Host::Object> m_defaultAnimController;  // for authors: the graph needs no chart
    bool m_isLoadFacial = true;
    bool m_isLoadSwayMotion = true;
    bool m_isLoadIdleMotion = true;
    bool m_isLoadAdditionalMotion = false;
    bool m_withoutFacialMotionFlag = false;  // no blinks, eye movements or eyelids
    bool m_withoutLookAtMorphFlag = false;   // no eyelids
    float m_offsetWeight = 1;                // scales the offsets of the presets
    Host::Curve m_easeBodyLookAtTransition;  // how the gaze moves to a new target; evenly when it has no keys

    // Copied into the `LookAtJob`, which tells what they mean.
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

    // The weights of the joints as they are, and as they were last asked for.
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
    ClipCrossFade m_facialMixer;
    BlinkLayer m_blinkLayer;
    ClipLayer m_lipsyncLayer;
    ClipLayer m_swayMotionLayer;
    ClipLayer m_idleMotionLayer;
    ClipLayer m_additionalMotionLayer;

    // ---- The gaze ----

    float m_lookAtTime = 0;             // seconds that the move to the target takes
    float m_lookAtTimer = 0;            // seconds since it began
    float LookAtTransitionTime = 0;     // its eased progress, from 0 to 1
    bool m_noneLookAtFlag = false;      // the character looks in a preset direction, not at a target
    bool m_lastNoneLookAtFlag = false;  // the same before the last change
    float m_lookAtNoneOffsetX = 0;      // of the last preset
    float m_lookAtNoneOffsetY = 0;
    float m_lookAtTargetTimerWeight = 0;  // 1 at a target, 0 at a preset
    Host::RunSlot m_lookAtWeightFading;

    // ---- The eyes ----

    bool m_flagStopBlink = false;  // the face that the character wears forbids blinks
    float m_blinkTimer = 0;
    float m_nextBlink = 4;  // seconds between two chances of a blink
    float m_lookAtRandomTimer = 0;
    float m_random = 0;                             // degrees by which the eyes stray from the look point
    glm::quat m_lookAtDefaultRotation{1, 0, 0, 0};  // the left eye at rest
};

}  // namespace Fennic::Velin
