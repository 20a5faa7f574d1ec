/*
 * Derives the pace of loads and file operations and the length of each frame from one seed.
 * `Begin` sets paces that are shared by the whole program, and the destructor sets them back to 0.
 */
#include "app/program/SlowMachine.h"

#include "host/content/LoadQueue.h"
#include "platform/files/FileUtilities.h"

namespace Fennic::Solvane {

SlowMachine::~SlowMachine() {
    Host::LoadQueue::SetPace(0);
    FileUtilities::SetFramesPerOperation(0);
}

void SlowMachine::Begin() {
    constexpr int LoadsPerFrame = 2;  // on average: the first scene then takes some twenty seconds
    // A source of its own leaves `m_random` untouched, so the pace is the same at each call.
    const int frames = Host::RandomSource(m_seed).Int(1, 5);
    Host::Random::Seed(m_seed);
    // With 3 frames, for example, the pace is 3 frames and 6 loads.
    Host::LoadQueue::SetPace(frames, frames * LoadsPerFrame);
    FileUtilities::SetFramesPerOperation(frames);
}

double SlowMachine::NextFrame() {
    constexpr float Shortest = 1.0f / 72;  // seconds
    constexpr float Usual = 0.05f;
    constexpr float Longest = 1.0f / 3;
    constexpr float LongFrames = 0.02f;  // their share of all frames
    constexpr float LongFramesAfterLoad = 0.1f;

    const std::int64_t turns = Host::LoadQueue::TurnCount();
    // The exchange also remembers the count, so a load raises the chance of a long frame for one
    // frame only.
    const bool hasLoaded = std::exchange(m_seenTurns, turns) != turns;
    const bool isLong = m_random.Next() < (hasLoaded ? LongFramesAfterLoad : LongFrames);
    return isLong ? m_random.Float(Usual, Longest) : m_random.Float(Shortest, Usual);
}

}  // namespace Fennic::Solvane
