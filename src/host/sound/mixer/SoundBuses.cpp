/*
 * Mixes the buses in index order, so that a bus has received everything from earlier ones before
 * it is processed. For each block, Clear empties the rows, sounds are added through Row, and Run
 * filters, scales and passes them on. Volumes and sends ramp from the values at the end of the
 * last block to the present ones, so neither a fade nor a control makes them jump.
 */
#include "host/sound/mixer/SoundBuses.h"

#include "host/sound/mixer/VolumeRamp.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Host {
namespace {

BusSound Between(const BusSound& start, const BusSound& target, float share) {
    BusSound sound;
    sound.volume = std::lerp(start.volume, target.volume, share);
    sound.band = {std::lerp(start.band.low, target.band.low, share),
                  std::lerp(start.band.high, target.band.high, share)};
    for (std::size_t i = 0; i < sound.to.size(); ++i) {
        sound.to[i] = std::lerp(start.to[i], target.to[i], share);
    }
    return sound;
}

// Volume and sends are factors here, so a neutral change needs ones in `to`, whose default is 0.
BusSound Changed(BusSound sound, const BusSound& change) {
    sound.volume *= change.volume;
    sound.band = sound.band.Within(change.band);
    for (std::size_t i = 0; i < sound.to.size(); ++i) {
        sound.to[i] *= change.to[i];
    }
    return sound;
}

}  // namespace

SoundBuses::SoundBuses(const std::vector<BusPlan>& plans) : m_buses(plans.size()) {
    for (std::size_t i = 0; i < plans.size(); ++i) {
        m_target.push_back(plans[i].sound);
        // The first block then ramps from the planned volume instead of the default one.
        m_buses[i].before = plans[i].sound;
        if (plans[i].reverb) {
            m_buses[i].reverb.emplace(*plans[i].reverb);
        }
    }
    m_start = m_target;
}

void SoundBuses::Clear(int count) {
    for (auto& bus : m_buses) {
        std::fill_n(bus.rows[0].data(), count, 0.0f);
        std::fill_n(bus.rows[1].data(), count, 0.0f);
    }
}

void SoundBuses::Run(int count, float* interleaved) {
    // Advanced before the buses run, so that SoundOf gives the sound at the block's end. In a move
    // over 960 frames, blocks of 480 reach share 0.5 and then the exact target.
    m_moved = std::min(m_moved + count, m_moveFrames);
    for (std::size_t i = 0; i < m_buses.size(); ++i) {
        RunBus(i, count);
    }
    const auto& heard = m_buses.back().rows;
    for (std::size_t i = 0; i < static_cast<std::size_t>(count); ++i) {
        interleaved[2 * i] = std::clamp(heard[0][i], -1.0f, 1.0f);
        interleaved[2 * i + 1] = std::clamp(heard[1][i], -1.0f, 1.0f);
    }
}

void SoundBuses::RunBus(std::size_t index, int count) {
    Bus& bus = m_buses[index];
    const BusSound now = SoundOf(index);
    const std::array<float*, 2> rows{bus.rows[0].data(), bus.rows[1].data()};
    bus.filter.Run(rows.data(), 2, count, now.band);
    if (bus.reverb) {
        bus.reverb->Run(rows[0], rows[1], count);
    }
    // Scaled before the sends below, so a bus's volume also applies to what it passes on.
    ScaleRamped(rows[0], count, {bus.before.volume, now.volume});
    ScaleRamped(rows[1], count, {bus.before.volume, now.volume});
    bus.levels.Add(rows[0], rows[1], count);
    for (std::size_t later = index + 1; later < m_buses.size(); ++later) {
        const VolumeRamp share{bus.before.to[later], now.to[later]};
        if (!share.IsSilent()) {
            AddRamped(m_buses[later].rows[0].data(), rows[0], count, share);
            AddRamped(m_buses[later].rows[1].data(), rows[1], count, share);
        }
    }
    bus.before = now;
}

BusSound SoundBuses::SoundOf(std::size_t bus) const {
    // Also false for a move over 0 frames, which keeps the division below from dividing by zero.
    const bool isMoving = m_moved < m_moveFrames;
    const BusSound sound =
        isMoving ? Between(m_start[bus], m_target[bus], static_cast<float>(m_moved / m_moveFrames)) : m_target[bus];
    // The list of controls starts empty; a bus beyond its end keeps its sound unchanged.
    return bus < m_controls.size() ? Changed(sound, m_controls[bus]) : sound;
}

// `sounds` needs an entry for each bus, since SoundOf indexes the list by bus.
void SoundBuses::MoveTo(std::vector<BusSound>& sounds, double frames) {
    if (m_moved < m_moveFrames) {
        const auto share = static_cast<float>(m_moved / m_moveFrames);
        // A move that is interrupted starts again from the present mixture. A volume a quarter of
        // the way from 0 to 1 starts at 0.25.
        std::ranges::transform(m_start, m_target, m_start.begin(),
                               [&](const auto& start, const auto& target) { return Between(start, target, share); });
        m_target.swap(sounds);
    } else {
        m_start.swap(m_target);
        m_target.swap(sounds);
    }
    m_moveFrames = frames;
    m_moved = 0;
}

}  // namespace Host
