/*
 * Keeps the active pause reasons as bits, maps them through a table to the categories they stop,
 * and brings the applied categories into line one bit at a time. `ChangePauseState` stores the
 * wanted state and then enters `ApplyChanges`, unless that loop is already running further up the
 * stack; then the running loop picks up the new state. Because wanted and applied bits are
 * compared, a category shared by two reasons is neither stopped twice nor resumed early.
 */
#include "game/menus/pause/PauseSystem.h"

#include "foundation/core/EnumExtension.h"
#include "game/menus/pause/PauseImplement.h"
#include "host/base/Guarded.h"
#include "host/frame/Finally.h"

#include <bit>

namespace Fennic::Solvane::Pause {
namespace {

using enum PauseCategory;
using EnumExtension::HasFlagBit;

constexpr PauseCategory operator|(PauseCategory one, PauseCategory other) {
    return static_cast<PauseCategory>(std::to_underlying(one) | std::to_underlying(other));
}

constexpr PauseCategory HandsAndFeet = Interaction | XRTKInteraction | VelinGrabInteraction | Locomotion;

// Rows may overlap. With `Fade` and `ThemeSong` both set, clearing `Fade` resumes only
// `CharaTimerSequence`, because the other row still wants `HandsAndFeet`.
constexpr std::pair<PauseType, PauseCategory> CategoriesOfReasons[] = {
    {PauseType::System, Interaction | TimeScale | Avatar | Video | Sound | VelinGrabInteraction | CharaTimerSequence},
    {PauseType::MainMenu, Interaction | CharaTimerSequence},
    {PauseType::InventoryMenu, Interaction | CharaTimerSequence},
    // The menu itself needs the hands, the clock and the system sounds.
    {PauseType::SystemMenu, Video | SoundExceptSystemSE | Animator | Rigidbody | NavMesh | Tween | Stealth |
                                XRTKInteraction | VelinGrabInteraction | Locomotion | CharaTimerSequence},
    {PauseType::Fade, HandsAndFeet | CharaTimerSequence},
    {PauseType::MemoryDiveEffect, HandsAndFeet | SystemMenu | CharaTimerSequence},
    {PauseType::TitleMenu, Sound | CharaTimerSequence},
    {PauseType::MemoryRoomEffect, HandsAndFeet},
    {PauseType::ThemeSong, HandsAndFeet},
};

}  // namespace

PauseCategory PauseSystem::TypeToCategory(PauseType type) {
    // Zero and combinations give `None`: 16 has a single bit and passes, 16 | 32 = 48 does not.
    return std::has_single_bit(static_cast<unsigned>(type)) ? TypeToCategoryMerged(type) : None;
}

PauseCategory PauseSystem::TypeToCategoryMerged(PauseType type) {
    PauseCategory merged = None;
    for (const auto& [reason, categories] : CategoriesOfReasons) {
        if (HasFlagBit(type, reason)) {
            merged = merged | categories;
        }
    }
    return merged;
}

void PauseSystem::OnCreated() {
    if (!s_instance) {
        s_instance = this;
    }
}

bool PauseSystem::ValidatePauseCategoryEnabled(PauseCategory category) const {
    return HasFlagBit(m_currentPauseCategory, category);
}

void PauseSystem::SetCurrentPauseType(PauseType type) {
    m_currentPauseType = type;
    m_currentPauseCategory = TypeToCategoryMerged(type);
}

void PauseSystem::ChangePauseState(PauseType type, bool isPaused) {
    const int reasons = std::to_underlying(m_currentPauseType);
    const int changed = std::to_underlying(type);
    // Clearing removes just the given bits: reasons 24 (`SystemMenu` and `Fade`) without 16 leave
    // 8.
    SetCurrentPauseType(static_cast<PauseType>(isPaused ? reasons | changed : reasons & ~changed));
    if (!m_isApplying) {
        ApplyChanges();
    }
}

// Each step asks anew what is wanted, because the step before may have changed it.
void PauseSystem::ApplyChanges() {
    const Host::Pin pin = Host::PinOf(*this);
    m_isApplying = true;
    // Resets the flag however the loop is left. If it stayed set, later changes would be stored
    // but not applied.
    const Host::Finally ended([this] { m_isApplying = false; });

    // The XOR yields the bits that differ, in either direction. Applied 0110 and wanted 0011 give
    // 0101: bit 0 is stopped first, then bit 2 is resumed, and the loop ends at 0.
    while (const unsigned pending = m_appliedCategories ^ static_cast<unsigned>(m_currentPauseCategory)) {
        const unsigned lowest = 1u << std::countr_zero(pending);
        // Flipped before the work is tried, so that a failed step counts as done and the loop
        // moves on instead of meeting the same bit again.
        m_appliedCategories ^= lowest;
        const PauseData change{static_cast<PauseCategory>(lowest), (m_appliedCategories & lowest) != 0};
        Host::Guarded(
            [&] {
                m_pauseImpl->ChangePauseState(change.category, change.isPaused);
                m_subjectOnChangePauseCategoryState.Publish(change);
            },
            this);
    }
}

}  // namespace Fennic::Solvane::Pause
