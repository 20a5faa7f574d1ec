// A cue as its author wrote it: what is heard when somebody plays its name. Times are in milliseconds on the cue's
// own time line.
#pragma once

#include "host/sound/banks/SoundRecords.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Host {

struct CueTrack {
    std::string wave;
    double atMs = 0;
    float volume = 1;
    std::string volumeBy;                     // a control whose value multiplies the volume; empty for none
    std::map<std::string, std::string> when;  // heard only while each of these selectors has this label
};

/// A control that the cue answers to, with the value that it has until somebody sets it.
struct CueControl {
    std::string name;
    std::string comment;
    float preset = 1;
};

/// Blocks lie end to end on the time line. At a block's end the playback goes on in `next`, or ends with -1.
struct CueBlock {
    std::string name;
    double endMs = 0;
    int next = -1;
};

struct CueBeat {
    double perMinute = 120;
    int perBar = 4;
    double atMs = 0;  // of the first one
};

/// Bar, beat and progress after so many beats.
BeatPosition BeatAt(const CueBeat& beat, double beats);

struct CueTag {
    double atMs = 0;
    std::string tag;
};

struct SoundCue {
    std::string name;
    std::string comment;
    std::string userData;
    bool fromZero = false;
    std::vector<std::string> categories;
    std::map<std::string, float> buses;  // with the share that each gets; none: all to the last bus
    bool isPlaced = true;                // false: heard the same wherever its emitter stands
    float volume = 1;
    double releaseMs = 50;
    std::optional<double> lengthMs;  // left out: until everything on the time line is over
    bool loops = false;
    std::vector<CueTrack> tracks;
    std::vector<CueControl> controls;
    std::vector<CueBlock> blocks;
    std::optional<CueBeat> beat;
    std::vector<CueTag> tags;            // by time
    std::vector<std::string> stopsCues;  // whose playbacks end when this one starts
    std::vector<std::string> stopsCategories;
};

}  // namespace Host
