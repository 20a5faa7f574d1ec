// Displays that show what a guard has noticed: a mark over his head, a trigger of an animator, or a spoken line. They
// belong on the guard's object or below it:
//
//     { "$type": "EnemyStatusUIEmotionIcon", "m_emotion": "#mark", "m_spriteNoticed": "Effects/Emotions/Question", ... }
//
// "Noticed" stands for `Look` and `Distract`, "attack" for `Attack`, and "missed" for a fall from any alarm to calm.
#pragma once

#include "game/stealth_npc/stealth/guards/IStealthEnemy.h"
#include "host/objects/Component.h"
#include "host/tweens/Tween.h"

namespace Host {
class Sprite;
class SpriteVisual;
class StateAnimator;
}  // namespace Host

namespace Fennic::Velin {
class ComponentActionTextMessage;
}

namespace Fennic::Solvane::Stealth {

class StealthEnemy;

/// Follows a guard, and remembers his level before the last change.
class BaseEnemyWatcher : public Host::Component {
    HOST_TYPE(BaseEnemyWatcher, Host::Component, HOST_FIELD(m_enemy))

public:
    /// Throws `ArgumentOutOfRangeException` for a level without a name.
    void OnEnemyTargetChanged(LevelAwarenessType awareness, const glm::vec3& target);

    /// A guard who becomes active counts as calm.
    void OnEnemyActiveChanged(bool isActive);

protected:
    enum class News { None, Missed, Noticed, Attack };

    /// Throws `MissingComponentException` when there is no guard.
    void OnStarted() override;

    /// Called for every change of his target, also for those that are no news.
    virtual void InternalOnEnemyTargetChanged(News news) = 0;

    Host::Ref<StealthEnemy> m_enemy;  // the nearest one on its object or above when none is set
    LevelAwarenessType m_lastAwareness = LevelAwarenessType::Missed;

private:
    News NewsOf(LevelAwarenessType nowAwareness) const;
};

class BaseEnemyStatusUI : public BaseEnemyWatcher {
    HOST_TYPE(BaseEnemyStatusUI, BaseEnemyWatcher)

protected:
    /// Returns the one of three that shows the news, or null for none.
    template <class T>
    static const T* Pick(News news, const T& missed, const T& noticed, const T& attack) {
        const T* const byNews[] = {nullptr, &missed, &noticed, &attack};
        return byNews[std::to_underlying(news)];
    }
};

/// A mark that springs up and fades. It turns like the player's rig, once for each pop-up. The mouse does not turn the
/// rig, so give the mark a `HorizontalBillboard` as well.
class StealthEmotionIcon final : public Host::Component {
    HOST_TYPE(StealthEmotionIcon, Host::Component, HOST_FIELD(m_renderer), HOST_FIELD(m_scaleEaseType),
              HOST_FIELD(m_scaleDuration), HOST_FIELD(m_fadeOutDuration), HOST_OPERATION(StartEmotion),
              HOST_OPERATION(SetVisible), HOST_OPERATION(ForceDisappear))

public:
    /// Shows the sprite, which springs up from a flat line and then fades. Replaces a pop-up that still runs.
    void StartEmotion(const Host::Ref<Host::Sprite>& sprite);

    void SetVisible(bool flag);

    /// Only stops the pop-up: the mark stays as large and as faint as it is.
    void ForceDisappear() { m_popUp.Kill(); }

    /// Faces the same way as the rig, or as the target.
    void UpdateLookAt();
    void UpdateLookAt(const Host::Ref<Host::Transform>& targetLookAt);

private:
    void OnCreated() override;

    Host::Ref<Host::SpriteVisual> m_renderer;
    Host::Ease m_scaleEaseType = Host::Ease::OutBounce;
    float m_scaleDuration = 1;    // in seconds
    float m_fadeOutDuration = 1;  // in seconds, after that
    glm::vec3 m_startScale{1};
    Host::Tween m_popUp;
};

class EnemyStatusUIEmotionIcon final : public BaseEnemyStatusUI {
    HOST_TYPE(EnemyStatusUIEmotionIcon, BaseEnemyStatusUI, HOST_FIELD(m_emotion), HOST_FIELD(m_spriteMissed),
              HOST_FIELD(m_spriteNoticed), HOST_FIELD(m_spriteAttack))

private:
    void InternalOnEnemyTargetChanged(News news) override;

    Host::Ref<StealthEmotionIcon> m_emotion;
    Host::Ref<Host::Sprite> m_spriteMissed;
    Host::Ref<Host::Sprite> m_spriteNoticed;
    Host::Ref<Host::Sprite> m_spriteAttack;
};

class EnemyStatusUIAnimation final : public BaseEnemyStatusUI {
    HOST_TYPE(EnemyStatusUIAnimation, BaseEnemyStatusUI, HOST_FIELD(m_animator), HOST_FIELD(m_triggerNameMissed),
              HOST_FIELD(m_triggerNameNoticed), HOST_FIELD(m_triggerNameAttack))

private:
    void InternalOnEnemyTargetChanged(News news) override;

    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_triggerNameMissed;
    std::string m_triggerNameNoticed;
    std::string m_triggerNameAttack;
};

/// A message that is not set is skipped.
class EnemyStatusUITextMessage final : public BaseEnemyStatusUI {
    HOST_TYPE(EnemyStatusUITextMessage, BaseEnemyStatusUI, HOST_FIELD(m_messageMissed), HOST_FIELD(m_messageNoticed),
              HOST_FIELD(m_messageAttack))

private:
    void InternalOnEnemyTargetChanged(News news) override;

    Host::Ref<Velin::ComponentActionTextMessage> m_messageMissed;
    Host::Ref<Velin::ComponentActionTextMessage> m_messageNoticed;
    Host::Ref<Velin::ComponentActionTextMessage> m_messageAttack;
};

}  // namespace Fennic::Solvane::Stealth
