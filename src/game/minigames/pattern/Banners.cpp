/*
 * Keeps one constant row for each event and finds it by the event's value. A row holds no seconds
 * and no hooks, only pointers to members, which the caller applies to his own timing and sound
 * objects. The rows live as long as the program, so callers may keep the pointers they get.
 */
#include "game/minigames/pattern/Banners.h"

namespace Fennic::Solvane::SubQuest {
namespace {

using enum CutInType;
using Times = Banner::Times;
using Hooks = Banner::Hooks;

// clang-format off
constexpr Banner Banners[] = {
    {GameStart, BannerKind::A, &Times::CutInGameStartTime, &Times::CutInGameStartAfterTime,
     &Hooks::OnCutIn_GameStart, &Hooks::OnCutInEnd_GameStart},
    {GameClear, BannerKind::A, &Times::CutInGameClearTime, &Times::CutInGameClearAfterTime,
     &Hooks::OnCutIn_GameClear, &Hooks::OnCutInEnd_GameClear},
    {GameOver, BannerKind::A, &Times::CutInGameOverTime, &Times::CutInGameOverAfterTime,
     &Hooks::OnCutIn_GameOver, &Hooks::OnCutInEnd_GameOver},
    {Memory_Start, BannerKind::B, &Times::CutInMemory_StartTime, &Times::CutInMemory_StartAfterTime,
     &Hooks::OnCutIn_Memory_Start, &Hooks::OnCutInEnd_Memory_Start},
    {TimeUp, BannerKind::B, &Times::CutInTimeUpTime, &Times::CutInTimeUpAfterTime,
     &Hooks::OnCutIn_TimeUp, &Hooks::OnCutInEnd_TimeUp},
    {Miss, BannerKind::B, &Times::CutInMissTime, &Times::CutInMissAfterTime,
     &Hooks::OnCutIn_Miss, &Hooks::OnCutInEnd_Miss},
    {Perfect, BannerKind::A, &Times::CutInPerfectTime, &Times::CutInPerfectAfterTime,
     &Hooks::OnCutIn_Perfect, &Hooks::OnCutInEnd_Perfect},
    {Play_Start, BannerKind::B, &Times::CutInPlay_StartTime, &Times::CutInPlay_StartAfterTime,
     &Hooks::OnCutIn_Play_Start, &Hooks::OnCutInEnd_Play_Start},
    {Play_Clear, BannerKind::B, &Times::CutInPlay_ClearTime, &Times::CutInPlay_ClearAfterTime,
     &Hooks::OnCutIn_Play_Clear, &Hooks::OnCutInEnd_Play_Clear},
};
// clang-format on

}  // namespace

const Banner* Banner::Of(CutInType type) {
    // The search compares the type field of each row, so the order of the rows does not matter.
    // For Miss it stops at index 5 and returns the address of that row. A value without a row runs
    // to the end, which becomes null.
    const Banner* const found = std::ranges::find(Banners, type, &Banner::type);
    return found != std::end(Banners) ? found : nullptr;
}

}  // namespace Fennic::Solvane::SubQuest
