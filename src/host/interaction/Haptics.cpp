/*
 * Finds the flag, intensity and duration that belong to an event. FieldsOf picks the members, and
 * the two methods read them from their own object, so one constant table serves all instances. An
 * event outside the table counts as switched off and gives an impulse of zero.
 */
#include "host/interaction/Haptics.h"

namespace Host {
namespace {

struct EventFields {
    bool HapticsInfo::* isOverridden;
    float HapticsInfo::* intensity;
    float HapticsInfo::* duration;
};

/// Null for an event that does not exist.
const EventFields* FieldsOf(HapticsInfo::HapticsType type, HapticsInfo::HapticsTiming timing) {
    using Info = HapticsInfo;
    // The rows must follow the order of HapticsType and the columns that of HapticsTiming. Select
    // with Cancel is row 1, column 2.
    static constexpr EventFields fields[2][3] = {
        {{&Info::m_HapticOverrideHoverEnter, &Info::m_HapticHoverEnterIntensity, &Info::m_HapticHoverEnterDuration},
         {&Info::m_HapticOverrideHoverExit, &Info::m_HapticHoverExitIntensity, &Info::m_HapticHoverExitDuration},
         {&Info::m_HapticOverrideHoverCancel, &Info::m_HapticHoverCancelIntensity, &Info::m_HapticHoverCancelDuration}},
        {{&Info::m_HapticOverrideSelectEnter, &Info::m_HapticSelectEnterIntensity, &Info::m_HapticSelectEnterDuration},
         {&Info::m_HapticOverrideSelectExit, &Info::m_HapticSelectExitIntensity, &Info::m_HapticSelectExitDuration},
         {&Info::m_HapticOverrideSelectCancel, &Info::m_HapticSelectCancelIntensity,
          &Info::m_HapticSelectCancelDuration}},
    };
    // As unsigned, a negative value becomes a large one, so the upper limits below catch it too.
    const auto row = static_cast<unsigned>(type);
    const auto column = static_cast<unsigned>(timing);
    return row < 2 && column < 3 ? &fields[row][column] : nullptr;
}

}  // namespace

bool HapticsInfo::IsOverride(HapticsType type, HapticsTiming timing) const {
    const EventFields* const fields = FieldsOf(type, timing);
    return fields && this->*fields->isOverridden;
}

HapticImpulse HapticsInfo::OverrideHaptics(HapticsType type, HapticsTiming timing) const {
    const EventFields* const fields = FieldsOf(type, timing);
    // Does not look at the flag, so callers ask IsOverride first.
    return fields ? HapticImpulse{this->*fields->intensity, this->*fields->duration} : HapticImpulse();
}

}  // namespace Host
