// Small components that correct the body of a guard after animation. A bone that they turn has to be written by every
// clip, or the turns of all frames add up.
#pragma once

#include "game/stealth_npc/stealth/run/IStealthGameManager.h"
#include "host/objects/Component.h"

namespace Host {
class PathWalker;
class SkinVisual;
}  // namespace Host

namespace Fennic {

/// An aid for authors that has no effect in the game.
class MoveSecondCalculator final : public Host::Component {
    HOST_TYPE(MoveSecondCalculator, Host::Component, HOST_FIELD(m_startTransform), HOST_FIELD(m_endTransform),
              HOST_FIELD(m_speedPerSec), HOST_OPERATION(Calculate))

public:
    /// Returns the distance between its two transforms, in metres.
    float Calculate() const;

private:
    Host::Ref<Host::Transform> m_startTransform;
    Host::Ref<Host::Transform> m_endTransform;
    float m_speedPerSec = 0;  // unused
};

}  // namespace Fennic

namespace Fennic::Solvane::Stealth {

class StealthEnemy;

/// Makes a walker move at its full speed at once, without accelerating or braking. `SetSlow`, which a clip can call,
/// slows it down.
class EnemyWalkSpeedAdjuster final : public Host::Component {
    HOST_TYPE(EnemyWalkSpeedAdjuster, Host::Component, HOST_FIELD(m_nmAgent), HOST_FIELD(m_normalSpeed),
              HOST_FIELD(m_slowSpeed), HOST_FIELD(m_isSlow), HOST_OPERATION(SetNormal), HOST_OPERATION(SetSlow))

public:
    void SetNormal() { m_isSlow = false; }
    void SetSlow() { m_isSlow = true; }

private:
    void OnLateFrame() override;

    Host::Ref<Host::PathWalker> m_nmAgent;
    float m_normalSpeed = 0;  // unused
    float m_slowSpeed = 0;    // a factor on the speed
    bool m_isSlow = false;
};

/// During a run, turns the legs to where the guard walks while his chest faces ahead, and bends him towards his target.
class EnemyDirectionAdjuster final : public Host::Component {
    HOST_TYPE(EnemyDirectionAdjuster, Host::Component, HOST_FIELD(m_enemy), HOST_FIELD(m_spineLimit),
              HOST_FIELD(m_spineSpeed), HOST_FIELD(m_pitchLimit), HOST_FIELD(m_pitchLimitPlayerInSight),
              HOST_FIELD(m_pitchSpeed), HOST_FIELD(m_rootTransform), HOST_FIELD(m_navMeshAgent), HOST_FIELD(m_rootBone),
              HOST_FIELD(m_spineBone), HOST_FIELD(m_pitchBone), HOST_FIELD(m_pitchVecRoot), HOST_INJECT(m_gameManager))

private:
    void OnLateFrame() override;
    void Twist();
    void Pitch();

    Host::Ref<StealthEnemy> m_enemy;
    Host::Ref<Host::PathWalker> m_navMeshAgent;
    Host::Ref<Host::Transform> m_rootTransform;  // faces where the body does
    Host::Ref<IStealthGameManager> m_gameManager;

    // Limits are in degrees. A speed is the share of the remaining angle that a second would cover.
    Host::Ref<Host::Transform> m_rootBone;   // turns with the legs
    Host::Ref<Host::Transform> m_spineBone;  // turns back by as much
    float m_spineLimit = 0;
    float m_spineSpeed = 0;
    Host::Ref<Host::Transform> m_pitchBone;
    Host::Ref<Host::Transform> m_pitchVecRoot;  // the point from which he looks at his target
    float m_pitchLimit = 0;
    float m_pitchLimitPlayerInSight = 0;
    float m_pitchSpeed = 0;

    float m_currentSpineAngle = 0;
    float m_currentPitchAngle = 0;
};

/// Holds one blend shape at a weight, whatever the clips write.
class StealthMotionBlendChanger final : public Host::Component {
    HOST_TYPE(StealthMotionBlendChanger, Host::Component, HOST_FIELD(m_skinnedMeshRenderer), HOST_FIELD(m_index),
              HOST_FIELD(m_value), HOST_OPERATION(SetIndex))

public:
    const Host::Ref<Host::SkinVisual>& SkinnedMeshRenderer() const { return m_skinnedMeshRenderer; }
    int Index() const { return m_index; }
    void SetIndex(int index) { m_index = index; }

private:
    void OnLateFrame() override;

    Host::Ref<Host::SkinVisual> m_skinnedMeshRenderer;
    int m_index = 0;
    int m_value = 0;  // in percent
};

/// Copies a pose on request: each child of its object goes to where the source's child of the same name is.
class PositionSync final : public Host::Component {
    HOST_TYPE(PositionSync, Host::Component, HOST_FIELD(m_source), HOST_OPERATION(SyncPosition))

public:
    const Host::Ref<Host::Transform>& Source() const { return m_source; }
    void SyncPosition();

private:
    Host::Ref<Host::Transform> m_source;
};

}  // namespace Fennic::Solvane::Stealth
