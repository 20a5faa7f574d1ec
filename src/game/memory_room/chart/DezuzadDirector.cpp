/*
 * Runs the step as two awaited stages, first the change of the current day's state and then the
 * carousel's turn, while IsDirecting reports true.
 */
#include "game/memory_room/chart/DezuzadDirector.h"

#include "engine/player/locomotion/HoldPlayer.h"
#include "host/frame/Finally.h"

namespace Fennic::Solvane::MemoryRoom {

Host::Task<> DezuzadDirector::PlayStepOverSecondDayAsync(Host::CancellationToken token) {
    const auto standing = Velin::HoldPlayer(Velin::LocomotionController::ModeReserveType::NoMoveBySequence);
    m_isDirecting = true;
    // Clears the flag on every way out, exceptions included. Being declared after the hold, it
    // runs before the hold is destroyed.
    const Host::Finally ended([this] { m_isDirecting = false; });

    co_await m_chapterNodeBrowser->UpdateCurrentDayStateAsync(DezuzadOpenState::OpenedAndUnsatisfied,
                                                              m_oneChapterChangeDuration, token);
    co_await m_carouselRotator->RotateAsync(m_rotateTargetAngle, m_rotateDuration, token);
}

}  // namespace Fennic::Solvane::MemoryRoom
