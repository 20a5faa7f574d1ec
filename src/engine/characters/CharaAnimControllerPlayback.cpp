/*
 * Starts clips on a character's layers and fades the weights of those layers. The ways to blend a
 * motion meet in BlendNextMotionImpl, which gets the clip from the animation container and passes
 * it to the mixer or layer for its type. The task it returns lets a caller wait for the switch.
 * FadeTime supplies the shared m_transitionTime, or nothing for an instant change.
 */
#include "engine/characters/CharaAnimController.h"
#include "engine/characters/CharacterAnimationContainer.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"

#include <fmt/format.h>

namespace Fennic::Velin {

// ---- Motions and faces ----

void CharaAnimController::BlendNextMotion(MotionType type, const std::string& clipName, bool isInstant,
                                          bool isSkipMotion, bool isOverrideBlendTime, float overrideBlendTime) {
    // BlendNextMotionImpl fills the clip before it returns, not when its task ends, so a local is
    // enough here.
    Clip clip;
    const auto blendTime = isOverrideBlendTime ? std::optional(overrideBlendTime) : std::nullopt;
    BlendNextMotionImpl(type, clipName, clip, isInstant, isSkipMotion, blendTime).Forget();
}

void CharaAnimController::BlendNextMotion(MotionType type, const std::string& clipName, Clip& clip, Host::Task<>& task,
                                          bool isInstant, bool isSkipMotion) {
    task = BlendNextMotionImpl(type, clipName, clip, isInstant, isSkipMotion, std::nullopt);
}

// The name is taken by value, so that it lives as long as the coroutine, even if the caller's
// string is gone by then.
Host::Task<> CharaAnimController::BlendNextMotionAsync(MotionType type, std::string clipName, bool isInstant,
                                                       bool isSkipMotion) {
    Clip clip;
    co_await BlendNextMotionImpl(type, clipName, clip, isInstant, isSkipMotion, std::nullopt);
}

// This is no coroutine, so that the exception for an unknown face also reaches a caller who does not await the task.
Host::Task<> CharaAnimController::BlendNextMotionImpl(MotionType type, const std::string& clipName, Clip& clip,
                                                      bool isInstant, bool isSkipMotion,
                                                      std::optional<float> overrideBlendTime) {
    using Skip = ClipCrossFade::Skip;
    const auto& animations = VelinManager::Objects()->CharacterAnimations();
    const AnimationKey key{MotionConst::GetMotionOwnerID(CharaId, clipName), type, clipName};
    if (type == MotionType::Facial) {
        const auto face = animations->GetMotionParameter(key);
        if (!face) {
            throw Host::MissingKeyException(fmt::format("There is no facial expression {}.", key.ToString()));
        }
        // UpdateBlinkTimer and BlinkOnWideTurn read this flag, so such a face holds back random
        // blinks as well as those of a wide turn.
        m_flagStopBlink = face->FlagLimitationBlink;
    }
    // May be null for an unknown or not preloaded motion. That logs a warning, and the switch
    // below still runs.
    clip = animations->GetClipToPlay(key, this);
    switch (type) {
        case MotionType::Motion:
            m_motion = clipName;
            // An instant change beats an override: with an override of 0.5 the fade time is 0.5,
            // but none if isInstant is set. Without either it is m_transitionTime.
            return m_motionMixer.SwitchAsync(
                {clip, overrideBlendTime && !isInstant ? overrideBlendTime : FadeTime(isInstant),
                 isSkipMotion ? Skip::ToEndOrHoldLoop : Skip::No},
                Lifetime());
        case MotionType::Facial:
            return m_facialMixer.SwitchAsync({clip, FadeTime(isInstant), isSkipMotion ? Skip::ToEnd : Skip::No},
                                             Lifetime());
        case MotionType::LipSync:
            m_lipsyncLayer.Play(clip);
            // The lips start without a cross-fade, so the task is empty.
            return {};
        default:
            // Other types play nothing here; the caller gets the clip and a task that waits a
            // fixed number of frames.
            return Host::Frames(ANIMATION_SWITCH_WAIT_FRAMES, Host::FramePoint::LateLast, Lifetime());
    }
}

std::optional<float> CharaAnimController::FadeTime(bool isInstant) const {
    return isInstant ? std::nullopt : std::optional(m_transitionTime);
}

// ---- Lips and layers ----

void CharaAnimController::SetLipSyncAnim(const ScenarioTextKey& key) {
    m_lipsyncLayer.Play(VelinManager::Objects()->CharacterAnimations()->GetLipSyncClip(key));
}

void CharaAnimController::SetSwayMotionWeight(float weight, bool isInstant) {
    m_swayMotionLayer.FadeWeight(weight, FadeTime(isInstant), Lifetime());
}

void CharaAnimController::SetIdleMotionWeight(float weight, bool isInstant) {
    m_idleMotionLayer.FadeWeight(weight, FadeTime(isInstant), Lifetime());
}

void CharaAnimController::SetAdditinalMotionWeight(float weight, bool isInstant) {
    m_additionalMotionLayer.FadeWeight(weight, FadeTime(isInstant), Lifetime());
}

}  // namespace Fennic::Velin
