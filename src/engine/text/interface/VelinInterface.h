// The interface rig: the root of the text windows, the choice UI and the examine UI. It is a child of the player's
// camera pivot, and rotates so that the text stays in front of his view.
//
//     VelinManager::Interface()->TextWindows()->SetTextBodySkinIndex(2);
//     VelinManager::Interface()->ReserveIgnorePitch(this);        // the text stays level until CancelIgnorePitch(this)
//
// The yaw follows the head smoothly, outside a dead zone. The pitch follows in large steps, and is adjusted so that the
// text does not cover the heads of characters. For a player with a mouse, the text stays at the lower edge of the
// picture. Angles are in degrees; a positive pitch looks down.
#pragma once

#include "engine/core/hub/BaseVelinBehaviour.h"
#include "engine/text/interface/ParamUIPreset.h"
#include "foundation/core/ReserveContainer.h"
#include "host/base/Math.h"
#include "host/objects/Layers.h"
#include "host/objects/Ref.h"

#include <optional>
#include <vector>

namespace Fennic::Velin {

class BaseUISelectionController;
class UIExamineController;
class UISequenceIndigator;
class UITextController;

class VelinInterface final : public BaseVelinBehaviour {
    HOST_TYPE(VelinInterface, BaseVelinBehaviour, HOST_FIELD(_sequenceIndigator), HOST_FIELD(_textWindows),
              HOST_FIELD(_selection), HOST_FIELD(_examine), HOST_FIELD(_transformRotator), HOST_FIELD(_yawRotateSpeed),
              HOST_FIELD(_yawAccelSpeed), HOST_FIELD(_pitchBetween), HOST_FIELD(_pitchBase),
              HOST_FIELD(_pitchChangeThreshould), HOST_FIELD(_pitchMaxAbove), HOST_FIELD(_pitchMaxBelow),
              HOST_FIELD(m_maxBelowView), HOST_FIELD(m_characterAdjustFarClip), HOST_FIELD(m_characterAdjustYawRange),
              HOST_FIELD(m_characterAdjustPitchOffset), HOST_FIELD(m_characterAdjustPitchRange),
              HOST_FIELD(m_transformAdjuster), HOST_FIELD(m_layerCollisionAdjustment),
              HOST_FIELD(m_adjustmentRayExtents), HOST_FIELD(m_adjustmentRayExtentsRadiusRate),
              HOST_FIELD(m_adjustmentRayOffset), HOST_FIELD(m_adjustmentDistanceMergin),
              HOST_FIELD(m_adjustmentEnableSides), HOST_FIELD(m_adjustmentSideOffsets),
              HOST_FIELD(_transformHandAttacher), HOST_FIELD(_speedFetch), HOST_FIELD(_interfacePresets))

    using InterfaceType = VelinPreset::InterfaceType;

public:
    /// A position beside the message position. Content may contain these, but the rig does not use them.
    struct AdjustmentParameters {
        HOST_TYPE(AdjustmentParameters, void, HOST_FIELD(OffsetStart), HOST_FIELD(OffsetEnd))

    public:
        glm::vec3 OffsetStart{0};
        glm::vec3 OffsetEnd{0};
    };

    // ---- The controllers below the rig. The choice UI and the examine UI may be missing ----

    const Host::Ref<UITextController>& TextWindows() const { return _textWindows; }
    const Host::Ref<BaseUISelectionController>& Selection() const { return _selection; }
    const Host::Ref<UIExamineController>& Examine() const { return _examine; }
    const Host::Ref<Host::Transform>& TransformRotator() const { return _transformRotator; }

    // ---- Fixed angles, relative to the player. Both are released when the storyline resets temporary changes. The
    // ---- pitch is for headsets: with a mouse, the text stays at the lower edge of the picture ----

    bool IsYawAngleFixed() const { return m_isYawAngleFixed; }
    void SetIsYawAngleFixed(bool isFixed) { m_isYawAngleFixed = isFixed; }
    float YawAngleOnFix() const { return m_yawAngleOnFix; }
    void SetYawAngleOnFix(float degrees) { m_yawAngleOnFix = degrees; }

    bool IsPitchAngleFixed() const { return m_isPitchAngleFixed; }
    void SetIsPitchAngleFixed(bool isFixed) { m_isPitchAngleFixed = isFixed; }
    float PitchAngleOnFix() const { return m_pitchAngleOnFix; }
    void SetPitchAngleOnFix(float degrees) { m_pitchAngleOnFix = degrees; }

    /// Returns the fixed pitch at which the text hangs as far below this head as below one at eye level. It hangs above
    /// a head at which the player looks steeply down, or it would lie at his feet.
    float PitchAngleBeside(const glm::vec3& head) const;

    /// The text does not follow the pitch while any owner has reserved it, as choices do.
    void ReserveIgnorePitch(const Host::Identity& source) { _reserveIngorePitch.AddReserve(source); }
    void CancelIgnorePitch(const Host::Identity& source) { _reserveIngorePitch.RemoveReserve(source); }

    /// While any owner has reserved it, the rig waits for a player with a mouse, who turns his view to aim at an
    /// answer. It follows only when he looks far away.
    void ReserveAiming(const Host::Identity& source) { m_reserveAiming.AddReserve(source); }
    void CancelAiming(const Host::Identity& source) { m_reserveAiming.RemoveReserve(source); }

    /// Fires when the pitch changes abruptly: to another step, to a fixed angle, or to make room for the open box.
    Host::Observable<Host::Unit> RotatorWarpedAsObservable() const { return _subjectRotatorWarped; }

    // ---- Presets. Set back to `Normal` when the storyline resets temporary changes ----

    InterfaceType CurrentPresetType() const { return m_currentPresetType; }

    /// Changes the preset. Does nothing if `type` is the current one.
    void SetPreset(InterfaceType type);
    Host::Observable<InterfaceType> InterfacePresetChangedAsObservable() const {
        return _subjectInterfacePresetChanged;
    }

private:
    Host::Task<> InitializeAsync() override;
    Host::Task<> DisposeAsync() override { return {}; }
    void KeepAtLowerEdge();
    Host::Task<> StartMovingAsync();
    void ResetTemporaryChanges();
    void RecenterYaw();
    void FollowSteps();

    ParamUIPresetMain CurrentPreset() { return m_presetLookup.Find(_interfacePresets, m_currentPresetType); }

    void MoveMainPivot();
    float MovePitch();
    float FollowPitch(float headPitch);
    void WarpPitch(float pitch);
    std::optional<float> TryAdjustPitchByCharacters(const Host::Transform& camera, float anglePitch) const;
    bool IsYawFollowing() { return CurrentPreset().MainPivotYawRotatable && !m_isYawAngleFixed; }
    float YawOfView() const;
    float YawOfAnswers() const;
    bool IsWaitingForAim(float lag);
    void FollowYaw();

    void AdjustInterfaceMain();
    bool IsMessageBehindWall() const;
    void MoveInterfaceHand();

    Host::Ref<UISequenceIndigator> _sequenceIndigator;
    Host::Ref<UITextController> _textWindows;
    Host::Ref<BaseUISelectionController> _selection;
    Host::Ref<UIExamineController> _examine;
    std::vector<ParamUIPresetMain> _interfacePresets;

    Host::Ref<Host::Transform> _transformRotator;  // the pivot that the rig rotates
    float _yawRotateSpeed = 3;                     // speed of turning to the target yaw, per second
    float _yawAccelSpeed = 0.5f;                   // how fast the following speeds up and slows down, per second
    float _pitchBetween = 45;                      // size of one pitch step; 0 for no steps
    float _pitchBase = 5;                          // subtracted from the head's pitch before the step is selected
    float _pitchChangeThreshould = 5;              // hysteresis of the pitch steps, and dead zone of the yaw
    float _pitchMaxAbove = 100;
    float _pitchMaxBelow = 100;
    float m_maxBelowView = 180;  // the text never hangs farther below the middle of his view

    float m_characterAdjustFarClip = 10;     // characters at this distance or farther are ignored, in metres
    float m_characterAdjustYawRange = 6;     // and those farther to the side of the view, in degrees
    float m_characterAdjustPitchOffset = 0;  // pitch from the message position to the middle of the text
    float m_characterAdjustPitchRange = 8;   // pitch range that is kept free above and below a head

    Host::Ref<Host::Transform> m_transformAdjuster;  // holds the message position
    Host::LayerMask m_layerCollisionAdjustment{0};   // the layers of walls
    glm::vec3 m_adjustmentRayExtents{0};             // its length times the rate below is the radius of the wall test
    float m_adjustmentRayExtentsRadiusRate = 0.5f;
    glm::vec3 m_adjustmentRayOffset{0};  // from the message position to the target of the wall test
    float m_adjustmentDistanceMergin = 0;
    bool m_adjustmentEnableSides = false;
    std::vector<AdjustmentParameters> m_adjustmentSideOffsets;

    Host::Ref<Host::Transform> _transformHandAttacher;  // follows the primary hand; may be missing
    float _speedFetch = 1;                              // how fast it follows: factor of the distance per second

    bool m_isYawAngleFixed = false;
    float m_yawAngleOnFix = 0;
    bool m_isAtLowerEdge = false;  // of the window of a player with a mouse
    bool m_isPitchAngleFixed = false;
    float m_pitchAngleOnFix = 0;
    InterfaceType m_currentPresetType = InterfaceType::Normal;
    PresetLookup m_presetLookup{"VelinInterface._interfacePresets"};
    ReserveContainer _reserveIngorePitch;
    ReserveContainer m_reserveAiming;

    bool m_isOverBox = false;
    bool _isOldPitchFixed = false;  // the pitch was fixed in the last frame, so the next step ignores the hysteresis
    float _targetPitch = 0;
    float _targetYaw = 0;
    bool m_isFollowingSteps = false;
    bool m_isFollowingHeight = false;
    bool m_isCatchingUp = true;  // with a player who aims
    float _multFetch = 0;        // factor with which the target yaw follows the head, from 0 to 1
    glm::quat _quatYaw = Host::NoRotation;
    glm::vec3 m_positionAdjusterDefault{0};
    float m_pitchMessageOffset = 0;  // pitch of the message position, as seen from the rotator

    Host::Subject<Host::Unit> _subjectRotatorWarped;
    Host::Subject<InterfaceType> _subjectInterfacePresetChanged;
};

}  // namespace Fennic::Velin
