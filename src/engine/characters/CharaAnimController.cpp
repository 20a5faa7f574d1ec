/*
 * Builds the animation graph of a character or an avatar, and runs a character's work for each
 * frame. A build step takes the graph's present source as its input, so the order of the calls in
 * `CreateAnimationGraph` decides which layer lies above which. The gaze job is bound to fields of
 * this component, through which the frame updates and the gaze methods steer the running graph.
 * Avatars get a shorter graph and no frame updates.
 */
#include "engine/characters/CharaAnimController.h"

#include "engine/characters/CharacterAnimationContainer.h"
#include "engine/characters/graph/AnimatorPause.h"
#include "engine/characters/graph/LookAtJob.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "foundation/core/GameUpdateManager.h"
#include "host/animation/graphs/BoneMask.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

const CharacterAnimationContainer& Animations() {
    return *VelinManager::Objects()->CharacterAnimations();
}

}  // namespace

// ---- Building the graph: each step lays its nodes over the graph's source, and becomes the new source ----

void CharaAnimController::InitialiedCharaAnimcontroller() {
    // Destroying the old graph first allows a rebuild. The resets precede the build, so a new
    // graph does not start from the gaze and eye state of the last one.
    DestroyAnimationGraph();
    if (IsCharacter()) {
        ResetLookAt();
        ResetEyes();
        CreateAnimationGraph();
    } else if (EntityType == Velin::EntityType::Avatar) {
        CreateAvatarAnimGraph();
    }
}

void CharaAnimController::CreateAnimationGraph() {
    // Motion and face are two inputs of this one node, which is why `AddFace` receives it, while
    // the later steps work on the graph's source.
    Host::LayerNode base = BeginGraph("Animation");
    AddFace(base);
    AddLookAt();
    const Clip sway = m_isLoadSwayMotion ? Animations().GetSwayMotionClip(CharaId) : nullptr;
    if (sway) {
        m_swayMotionLayer = ClipLayer::OnTopOf(m_animGraph, sway, ClipLayer::Mode::Add, DefaultLayerWeight);
    }
    // A character without a sway clip gets no additional layer, even if it has an idle clip. An
    // avatar has no sway, and passes true.
    AddIdleLayers(static_cast<bool>(sway));
    m_animGraph.Play();
    // The hold is tied to this component's lifetime.
    AnimatorPause::Hold(m_animGraph).AddTo(this);
}

// This graph is not held by `AnimatorPause`, so the player's hands go on moving during a pause.
void CharaAnimController::CreateAvatarAnimGraph() {
    // The returned node is not needed, since an avatar has no face to append.
    BeginGraph("Avatar");
    AddIdleLayers(true);
    m_animGraph.Play();
}

// Returns the lowest layer, which plays the body's motion.
Host::LayerNode CharaAnimController::BeginGraph(std::string_view suffix) {
    // For id 100 and the suffix "Animation", the name is "100Animation".
    m_animGraph = Host::AnimationGraph(fmt::format("{}{}", CharaId, suffix));
    m_animGraph.SetOutput(CharaAnimator);
    m_motionMixer = ClipCrossFade(m_animGraph, Animations().GetAnimationClip(CharaId, MotionType::Motion));
    Host::LayerNode base(m_animGraph, 0);
    // The mask applies to the motion's input alone, so the face that is appended later is not
    // limited by it.
    base.SetMask(base.Append(m_motionMixer.Node(), 1), m_avatarMask);
    m_animGraph.SetSource(base);
    return base;
}

void CharaAnimController::AddFace(Host::LayerNode& base) {
    const auto& animations = Animations();
    // The initial face is looked up under the default character id, not under `CharaId`.
    const auto face =
        m_isLoadFacial ? animations.GetMotionParameter(MotionConst::DEFAULT_CHARA_ID, MotionType::Facial) : nullptr;
    m_flagStopBlink = face && face->FlagLimitationBlink;
    // The cross-fade is created even without a clip, so that a later change of face has a node to
    // work on.
    m_facialMixer = ClipCrossFade(m_animGraph, face ? face->AnimClip : nullptr);
    base.Append(m_facialMixer.Node(), 1);
    m_blinkLayer = BlinkLayer::OnTopOf(m_animGraph, animations.GetCommonAnimationClip(MotionType::BlinkEye),
                                       animations.GetCommonAnimationClip(MotionType::BlinkEyeBrows));
    // Starts without a clip but at full weight, so a lip clip that is set later shows without a
    // change of weight.
    m_lipsyncLayer = ClipLayer::OnTopOf(m_animGraph, nullptr, ClipLayer::Mode::Add, 1);
}

void CharaAnimController::AddLookAt() {
    Host::AnimationGraph& graph = m_animGraph;
    // Takes either kind of job by value and fills in the joints and values that both share. The
    // bound values follow the fields while the graph runs.
    const auto bindShared = [&](auto job) {
        job.HeadJoint = graph.Bone(HeadTransform);
        job.NeckJoint = graph.Bone(NeckTransform);
        job.BodyJoint = graph.Bone(BodyTransform);
        job.Target = graph.Place(TargetTransform);
        job.IsLookAt = graph.Value(this, &CharaAnimController::IsLookAt);
        job.LookAtTargetTimerWeight = graph.Value(this, &CharaAnimController::m_lookAtTargetTimerWeight);
        job.BodyLookAtWeightHandle = graph.Value(this, &CharaAnimController::m_bodyLookAtWeight);
        job.NeckLookAtWeightHandle = graph.Value(this, &CharaAnimController::m_neckLookAtWeight);
        job.HeadLookAtWeightHandle = graph.Value(this, &CharaAnimController::m_headLookAtWeight);
        return Host::JobNode(graph, job, 0);
    };
    Host::JobNode lookAt;
    // The left eye alone decides, and the right one is bound along with it, so a character needs
    // both or neither. The limits, base weights and eases are copied at this point; changing those
    // fields later has no effect until the graph is rebuilt.
    if (LeftEye) {
        lookAt = bindShared(LookAtJob{
            .BaseTransform = graph.Place(BaseTransform),
            .LeftEyeJoint = graph.Bone(LeftEye),
            .RightEyeJoint = graph.Bone(RightEye),
            .UpLimit = m_upLimit,
            .DownLimit = m_downLimit,
            .InsideLimit = m_insideLimit,
            .OutsideLimit = m_outsideLimit,
            .Random = graph.Value(this, &CharaAnimController::m_random),
            .EyeLookAtWeightHandle = graph.Value(this, &CharaAnimController::m_eyeLookAtWeight),
            .BaseBodyWeight = m_baseBodyLookAtWeight,
            .BaseNeckWeight = m_baseNeckLookAtWeight,
            .BaseHeadWeight = m_baseHeadLookAtWeight,
            .BaseEyeWeight = m_baseEyeLookAtWeight,
            .FrontWeightForwardAngle = m_frontWeightForwardAngle,
            .FrontWeightEase = m_lookAtFrontWeightEase,
            .PitchWeightEase = m_lookAtPitchWeightEase,
            .HeadPitchWeightEase = m_lookAtHeadPitchWeightEase,
            .EyeBoneOffsetPanWeight = m_eyeBoneOffsetPanWeight,
        });
    } else {
        lookAt = bindShared(SimpleLookAtJob{
            .LookAtNoneOffsetX = graph.Value(this, &CharaAnimController::m_lookAtNoneOffsetX),
            .LookAtNoneOffsetY = graph.Value(this, &CharaAnimController::m_lookAtNoneOffsetY),
        });
    }
    // The job first takes the graph so far as its input and then becomes the source, so the gaze
    // corrects the finished pose of motion, face, blink and lips. In the reverse order it would be
    // its own input.
    lookAt.Append(graph.Source(), 1);
    graph.SetSource(lookAt);
}

// The additional layer exists only on top of an idle layer.
void CharaAnimController::AddIdleLayers(bool allowsAdditional) {
    const Clip idle = m_isLoadIdleMotion ? Animations().GetIdleMotionClip(CharaId) : nullptr;
    if (!idle) {
        return;
    }
    // Added at a weight of 0.4, so it tints the pose below.
    m_idleMotionLayer = ClipLayer::OnTopOf(m_animGraph, idle, ClipLayer::Mode::Add, DefaultLayerWeight);
    const Clip additional = m_isLoadAdditionalMotion ? Animations().GetAdditionalMotionClip(CharaId) : nullptr;
    if (additional && allowsAdditional) {
        // This layer replaces the pose instead of adding to it. At weight 0 it is invisible until
        // `SetAdditinalMotionWeight` raises it.
        m_additionalMotionLayer = ClipLayer::OnTopOf(m_animGraph, additional, ClipLayer::Mode::Replace, 0);
    }
}

// ---- Frames ----

void CharaAnimController::OnStarted() {
    // An avatar neither blinks nor looks at things, so it needs no updates.
    if (!IsCharacter()) {
        return;
    }
    GameUpdateManager::BehaviorUpdateAsObservable(this).Subscribe([this] { UpdateCharacter(); }).AddTo(this);
    // Either flag is enough to turn the eyelids off. They are updated in the late update, after
    // `UpdateCharacter` has moved the gaze in the same frame.
    if (!m_withoutFacialMotionFlag && !m_withoutLookAtMorphFlag) {
        GameUpdateManager::BehaviorLateUpdateAsObservable(this).Subscribe([this] { UpdateEyelids(); }).AddTo(this);
    }
}

void CharaAnimController::UpdateCharacter() {
    // The timers stand still during a pause, so no new blink falls due. Without facial motion, the
    // gaze still follows its target.
    if (!AnimatorPause::IsPaused()) {
        const float seconds = Host::Clock::FrameTime();
        UpdateLookAt(seconds);
        if (!m_withoutFacialMotionFlag) {
            UpdateSaccades(seconds);
            UpdateBlinkTimer(seconds);
        }
    }
    m_blinkLayer.Update();  // a blink that is under way is finished, so that nobody waits out a pause with shut eyes
}

}  // namespace Fennic::Velin
