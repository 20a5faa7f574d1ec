/*
 * Turns changes in a guard's target into news and shows them. BaseEnemyWatcher subscribes to the
 * guard when it starts, compares each new level with the last one, and hands the result to the
 * display's InternalOnEnemyTargetChanged. The displays let Pick choose their sprite, trigger or
 * message, and the sprite goes on to StealthEmotionIcon, which animates it.
 */
#include "game/stealth_npc/stealth/guards/EnemyStatusUI.h"

#include "engine/scenes/wiring/ComponentActions.h"
#include "game/stealth_npc/stealth/guards/StealthEnemy.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Errors.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/tweens/Sequence.h"
#include "host/tweens/TransformTweens.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::Stealth {

// ---- Following the guard ----

void BaseEnemyWatcher::OnStarted() {
    // A guard set in the scene takes precedence over the search.
    if (!m_enemy) {
        m_enemy = Self()->GetAbove<StealthEnemy>();
    }
    if (!m_enemy) {
        throw Host::MissingComponentException("StealthEnemy is not found");
    }
    // The handlers capture this component, so AddTo ties both subscriptions to it.
    m_enemy->OnActiveChangedAsObservable()
        .Subscribe([this](bool isActive) { OnEnemyActiveChanged(isActive); })
        .AddTo(this);
    m_enemy->OnTargetChangedAsObservable()
        .Subscribe([this](const auto& change) { OnEnemyTargetChanged(change.first, change.second); })
        .AddTo(this);
}

void BaseEnemyWatcher::OnEnemyTargetChanged(LevelAwarenessType awareness, const glm::vec3& /*target*/) {
    // NewsOf reads the previous level, so the new one may be stored only afterwards.
    InternalOnEnemyTargetChanged(NewsOf(awareness));
    m_lastAwareness = awareness;
}

void BaseEnemyWatcher::OnEnemyActiveChanged(bool isActive) {
    if (isActive) {
        // Without this, a guard who was switched off during an attack would report a miss at his
        // first calm target after his return.
        m_lastAwareness = LevelAwarenessType::Missed;
    }
}

BaseEnemyWatcher::News BaseEnemyWatcher::NewsOf(LevelAwarenessType nowAwareness) const {
    using enum LevelAwarenessType;
    switch (nowAwareness) {
        case Missed:
        case Wander:
            // This depends on the order of the enumerators. Attack followed by Wander gives
            // Missed, and a second Wander gives None. The alarmed levels below are not compared,
            // so a repeated Look is news each time.
            return m_lastAwareness >= Look ? News::Missed : News::None;
        case Look:
        case Distract:
            return News::Noticed;
        case Attack:
            return News::Attack;
        case Forced:
            return News::None;
    }
    // Reached only by a value outside the enumeration. The last level then stays as it was.
    throw Host::ArgumentOutOfRangeException("nowAwareness", std::to_string(std::to_underlying(nowAwareness)),
                                            "NowAwareness is out of range");
}

// ---- The mark ----

void StealthEmotionIcon::OnCreated() {
    // Kept from the start, because a pop-up changes the scale and may be stopped halfway.
    m_startScale = Place()->LocalScale();
}

void StealthEmotionIcon::StartEmotion(const Host::Ref<Host::Sprite>& sprite) {
    // The old pop-up has to stop first, or it would go on writing its scale and colour over the
    // new ones.
    m_popUp.Kill();
    Place()->SetLocalScale(m_startScale * glm::vec3(1, 0, 1));
    UpdateLookAt();
    m_renderer->SetSprite(sprite);
    m_renderer->SetColor({1, 1, 1});
    const auto fade = [this](float alpha) { m_renderer->SetColor({1, 1, 1, alpha}); };
    // The steps run one after the other: with both durations at 1, the mark grows during the first
    // second and fades during the next. The fade starts from 1, whatever the colour was.
    m_popUp = Host::Sequence()
                  .Append(Host::TweenScale(Place(), m_startScale, m_scaleDuration).Ease(m_scaleEaseType))
                  .Append(Host::Tween::To([] { return 1.0f; }, fade, 0, m_fadeOutDuration))
                  .LinkTo(this);
    m_popUp.Play();
}

void StealthEmotionIcon::SetVisible(bool flag) {
    m_renderer->SetEnabled(flag);
}

void StealthEmotionIcon::UpdateLookAt() {
    if (const auto& rig = Platform::VRPlatformManager::Instance()) {
        UpdateLookAt(rig->Place());
    }
}

void StealthEmotionIcon::UpdateLookAt(const Host::Ref<Host::Transform>& targetLookAt) {
    if (targetLookAt) {
        Place()->SetRotation(targetLookAt->Rotation());
    }
}

// ---- The three displays ----

void EnemyStatusUIEmotionIcon::InternalOnEnemyTargetChanged(News news) {
    // Comes before the choice, so even a change without news makes a hidden mark visible again.
    m_emotion->SetVisible(true);
    if (const auto* const sprite = Pick(news, m_spriteMissed, m_spriteNoticed, m_spriteAttack)) {
        m_emotion->StartEmotion(*sprite);
    }
}

void EnemyStatusUIAnimation::InternalOnEnemyTargetChanged(News news) {
    if (const auto* const trigger = Pick(news, m_triggerNameMissed, m_triggerNameNoticed, m_triggerNameAttack)) {
        m_animator->Fire(*trigger);
    }
}

void EnemyStatusUITextMessage::InternalOnEnemyTargetChanged(News news) {
    // Two checks are needed: Pick gives null when there is no news, and the chosen reference may
    // itself be unset.
    if (const auto* const message = Pick(news, m_messageMissed, m_messageNoticed, m_messageAttack);
        message && *message) {
        (*message)->DoAction();
    }
}

}  // namespace Fennic::Solvane::Stealth
