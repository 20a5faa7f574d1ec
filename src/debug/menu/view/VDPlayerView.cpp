/*
 * Connects four buttons and two labels to the player's entity. A click finds the player anew,
 * converts his present value to a level, adds one step and writes the converted result back. The
 * labels are not touched by the click: two watches, begun when the engine reports that it is
 * initialized, follow the entity and so also show changes made elsewhere.
 */
#include "debug/menu/view/VDPlayerView.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "host/base/Math.h"
#include "host/panel/Button.h"
#include "host/panel/TextVisual.h"
#include "host/streams/TimeStreams.h"

#include <fmt/format.h>

namespace Fennic::Velin::VelinDebug {
namespace {

/// Empty unless the engine is ready and has a player.
Host::Ref<EntityPlayer> FindPlayer() {
    return VelinManager::IsExistAndInitialized() ? VelinManager::Objects()->Player() : nullptr;
}

// The check for 0 keeps the division from yielding an infinity or NaN, which has no integer to
// round to.
int NearestLevel(float distance, float step) {
    return step == 0 ? 0 : Host::Round(distance / step);
}

}  // namespace

void VDPlayerView::OnCreated() {
    m_buttonHeightDown->ClickedAsObservable().Subscribe([this] { OnHeightDown(); }).AddTo(this);
    m_buttonHeightUp->ClickedAsObservable().Subscribe([this] { OnHeightUp(); }).AddTo(this);
    m_buttonScaleDown->ClickedAsObservable().Subscribe([this] { OnScaleDown(); }).AddTo(this);
    m_buttonScaleUp->ClickedAsObservable().Subscribe([this] { OnScaleUp(); }).AddTo(this);
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { OnVelinInitialized(); }).AddTo(this);
}

void VDPlayerView::OnVelinInitialized() {
    const auto player = FindPlayer();
    if (!player) {
        return;
    }
    // The watch holds a reference to the player, so it must end with him as well as with this
    // view.
    Host::Watch([player] { return player->EyeOffset(); })
        .TakeUntilDestroyed(player.Get())
        .Subscribe([this](const glm::vec3& offset) { OnPlayerEyeOffsetChanged(offset); })
        .AddTo(this);
    Host::Watch([player] { return player->PlayerScale(); })
        .TakeUntilDestroyed(player.Get())
        .Subscribe([this](float scale) { OnPlayerScaleChanged(scale); })
        .AddTo(this);
}

// ---- Height ----

int VDPlayerView::GetLevelHeight(float height) const {
    return NearestLevel(height, m_adjustUnitHeight);
}

float VDPlayerView::ConvertLevelToHeight(int level) const {
    return m_adjustUnitHeight * static_cast<float>(level);
}

void VDPlayerView::StepHeight(int levels) {
    if (const auto player = FindPlayer(); player && m_adjustUnitHeight != 0) {
        glm::vec3 offset = player->EyeOffset();
        // With a step of 0.05, a height of 0.12 is nearest to level 2, so one step up gives level
        // 3, or 0.15. Sideways and forward offsets are kept.
        offset.y = ConvertLevelToHeight(GetLevelHeight(offset.y) + levels);
        player->SetEyePositionOffset(offset);
    }
}

void VDPlayerView::OnPlayerEyeOffsetChanged(const glm::vec3& offset) {
    m_textHeight->SetText(fmt::format("Height: {:g} m", offset.y));
}

// ---- Scale ----

int VDPlayerView::GetLevelScale(float scale) const {
    if (scale == 0) {
        return 0;
    }
    // Scales below 1 are measured by their inverse, which makes shrinking mirror growing. With a
    // step of 0.01, 1.5 is level 50 and 0.5 is 1 - 2 = -1, thus level -100.
    return NearestLevel(scale >= 1 ? scale - 1 : 1 - 1 / scale, m_adjustUnitScale);
}

float VDPlayerView::ConvertLevelToScale(int level) const {
    // Undoes the conversion above: level -100 has a growth of 2 and becomes 0.5. One step down
    // from level 0 gives 1 / 1.01, about 0.99.
    const float growth = 1 + m_adjustUnitScale * static_cast<float>(std::abs(level));
    return level < 0 ? 1 / growth : growth;
}

void VDPlayerView::StepScale(int levels) {
    if (const auto player = FindPlayer(); player && m_adjustUnitScale != 0) {
        player->SetEyeScale(ConvertLevelToScale(GetLevelScale(player->PlayerScale()) + levels));
    }
}

std::string VDPlayerView::GetScaleString(float scale) {
    if (scale == 1) {
        return "Original Scale";
    }
    // Tested before the last line, which would divide by it.
    if (scale == 0) {
        return "Invalid Scale";
    }
    return scale > 1 ? fmt::format("x{:g}", scale) : fmt::format("1 : {:.2f}", 1 / scale);
}

void VDPlayerView::OnPlayerScaleChanged(float scale) {
    m_textScale->SetText("Scale: " + GetScaleString(scale));
}

}  // namespace Fennic::Velin::VelinDebug
