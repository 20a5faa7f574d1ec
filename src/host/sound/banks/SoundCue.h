// A cue as its author wrote it: the recordings that are heard when the cue is played, and when. Times are in
// milliseconds on the cue's own time line.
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

/// A control that the cue reacts to. `preset` is its value until the game sets one.
struct CueControl {
    std::string name;
    std::string comment;
    float preset = 1;
};

/// A part of the time line. Each block begins where the one before it ends. When the playback reaches a block's end, it
/// continues with block `next`, or ends if that is -1.
struct CueBlock {
    std::string name;
    double endMs = 0;
    int next = -1;
};

struct CueBeat {
    double perMinute = 120;
    int perBar = 4;
    double atMs = 0;  // of the first beat
};

/// Returns the bar, the beat and the progress within it after `beats` beats.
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
    std::map<std::string, float> buses;  // how much is sent to each; if empty, everything goes to the last bus
    bool isPlaced = true;                // false: not a 3D sound, heard the same everywhere
    float volume = 1;
    double releaseMs = 50;
    std::optional<double> lengthMs;  // if absent, the cue ends with its last recording
    bool loops = false;
    std::vector<CueTrack> tracks;
    std::vector<CueControl> controls;
    std::vector<CueBlock> blocks;
    std::optional<CueBeat> beat;
    std::vector<CueTag> tags;            // sorted by time
    std::vector<std::string> stopsCues;  // cues that are stopped when this one starts
    std::vector<std::string> stopsCategories;
};

}  // namespace Host
