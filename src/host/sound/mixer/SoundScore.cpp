/*
 * Converts a cue's times from milliseconds to mixer frames and finds positions on the resulting
 * time line. The constructor fills the tracks and tags first, since the length may depend on them,
 * then links the sections by index. `PlaceAfter` and `IsEndless` follow these links and rely on
 * the checks made during construction.
 */
#include "host/sound/mixer/SoundScore.h"

#include "host/base/Errors.h"
#include "host/sound/banks/SoundCue.h"

#include <fmt/format.h>

#include <algorithm>

namespace Host {
namespace {

double RoundedFrames(double ms) {
    return std::round(FramesOfMs(ms));
}

/// The end of everything that happens on the time line.
double EndOfAll(const std::vector<SoundScore::Track>& tracks, const std::vector<double>& tags) {
    double end = 0;
    for (const auto& track : tracks) {
        // A recording at another rate can end between two frames: 1,000 frames at 44,100 Hz last
        // 1,088.4 mixer frames, which count as 1,089.
        end = std::max(end, std::ceil(track.End()));
    }
    return tags.empty() ? end : std::max(end, tags.back());
}

std::vector<SoundScore::Section> SectionsOf(const SoundCue& cue, double length) {
    const int atEnd = cue.loops ? 0 : -1;
    if (cue.blocks.empty()) {
        return {{0, length, atEnd}};
    }
    std::vector<SoundScore::Section> sections;
    double begin = 0;
    for (const auto& block : cue.blocks) {
        // `next` later serves as an index without another check. A negative one is valid and
        // stands for the end of the cue.
        if (block.next >= std::ssize(cue.blocks)) {
            throw FormatException(fmt::format("The cue '{}' has no block {}.", cue.name, block.next));
        }
        sections.push_back({begin, RoundedFrames(block.endMs), block.next < 0 ? atEnd : block.next});
        begin = sections.back().end;
    }
    return sections;
}

}  // namespace

SoundScore::SoundScore(const SoundCue& cue, const std::vector<std::shared_ptr<SoundWave>>& waves)
    : hasBlocks(!cue.blocks.empty()) {
    for (std::size_t i = 0; i < waves.size(); ++i) {
        tracks.push_back({waves[i], RoundedFrames(cue.tracks[i].atMs)});
    }
    for (const auto& tag : cue.tags) {
        tags.push_back(RoundedFrames(tag.atMs));
    }
    if (cue.beat) {
        // At 120 beats per minute, a beat lasts 24,000 frames.
        beat = Beat{RoundedFrames(cue.beat->atMs), 60.0 * MixRate / cue.beat->perMinute};
    }
    sections = SectionsOf(cue, cue.lengthMs ? RoundedFrames(*cue.lengthMs) : EndOfAll(tracks, tags));
    for (const auto& section : sections) {
        // An empty section may only be the last one played. This way each round of a loop has a
        // length above zero, by which `PlaceAfter` can divide.
        if (section.end <= section.begin && section.next >= 0) {
            throw FormatException(fmt::format("The time line of the cue '{}' never moves on.", cue.name));
        }
    }
}

std::optional<SoundScore::Place> SoundScore::PlaceAfter(int firstSection, double played) const {
    std::vector<double> reachedAt(sections.size(), -1);
    double before = 0;  // played until the section at hand
    for (int index = firstSection; index >= 0;) {
        const auto& section = sections[static_cast<std::size_t>(index)];
        double& reached = reachedAt[static_cast<std::size_t>(index)];
        if (reached >= 0) {  // round and round from here on
            // Drops all complete rounds at once. If a section of 100 frames loops and `played` is
            // 250, the second visit has `before` 100 and `reached` 0, so `played` becomes 150 and
            // the position 50.
            played = before + std::fmod(played - before, before - reached);
            std::ranges::fill(reachedAt, -1);
        }
        reached = before;
        const double length = section.end - section.begin;
        // The second case gives an empty final section a place at the very moment it is reached.
        if (played - before < length || (played == before && length == 0)) {
            return Place{index, section.begin + played - before};
        }
        before += length;
        index = section.next;
    }
    return std::nullopt;
}

bool SoundScore::IsEndless() const {
    std::size_t steps = 0;
    for (int index = 0; index >= 0; index = sections[static_cast<std::size_t>(index)].next) {
        // More steps than sections means that one was visited twice, and the same links then
        // repeat for ever.
        if (++steps > sections.size()) {
            return true;
        }
    }
    return false;
}

}  // namespace Host
