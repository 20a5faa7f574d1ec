/*
 * Takes the game's sound settings to the mixer and runs the sound's part of each frame. Setters
 * for categories, controls and buses write to the desk first; what already sounds then gets the
 * change by an order to the mixer or a refresh of the playbacks. `BeginFrame` sends waiting
 * orders, mixes if no device does, and publishes what the mixer reported; `EndFrame` places the
 * sounds and sends orders once more. Unreadable files and unknown names end in `ReportError`.
 */
#include "host/sound/SoundSystem.h"

#include "host/base/Errors.h"
#include "host/base/Guarded.h"
#include "host/base/Scratch.h"
#include "host/content/JsonFile.h"
#include "host/services/Application.h"
#include "host/sound/SoundPlayer.h"
#include "host/sound/banks/CueSheet.h"
#include "host/sound/banks/SoundJson.h"
#include "host/sound/banks/WaveReader.h"
#include "host/sound/mixer/Playbacks.h"
#include "host/sound/mixer/SoundCapture.h"
#include "host/sound/mixer/SoundHearing.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <cstdint>
#include <variant>

namespace Host {
namespace {

/// A listener that fails must not rob the others of what comes after.
template <class T>
void Tell(Subject<T>& listeners, const T& item) {
    Guarded([&] { listeners.Publish(item); });
}

}  // namespace

// The members are made in the order of their declaration in the class, whatever this list says.
// The reader takes the mixer, and the playbacks take desk, mixer and reader, so those must be
// declared earlier.
SoundSystem::SoundSystem()
    : m_desk(std::make_unique<SoundDesk>()),
      m_mixer(std::make_unique<SoundMixer>()),
      m_reader(std::make_unique<WaveReader>(*m_mixer)),
      m_playbacks(std::make_unique<Playbacks>(*m_desk, *m_mixer, *m_reader)),
      m_hearing(std::make_unique<SoundHearing>()) {}

SoundSystem::~SoundSystem() = default;

void SoundSystem::RegisterProject(const std::filesystem::path& settings) {
    try {
        // If reading throws, `SetProject` is not reached, and the earlier project stays with its
        // buses.
        m_desk->SetProject(ReadSoundProject(ReadJson(settings)));
        ChangeBuses();
    } catch (const Exception& failure) {
        ReportError(fmt::format("The sound project '{}' cannot be read: {}", settings.string(), failure.Message()));
    }
}

std::shared_ptr<CueSheet> SoundSystem::RegisterSheet(std::string_view name, const std::filesystem::path& sheet,
                                                     const std::filesystem::path& waves) {
    try {
        const auto registered = std::make_shared<CueSheet>(std::string(name), sheet, waves);
        m_sheets.insert_or_assign(std::string(name), registered);
        return registered;
    } catch (const Exception& failure) {
        ReportError(fmt::format("The cue sheet '{}' cannot be read: {}", name, failure.Message()));
        return nullptr;
    }
}

std::shared_ptr<CueSheet> SoundSystem::FindSheet(std::string_view name) const {
    const auto found = m_sheets.find(name);
    return found == m_sheets.end() ? nullptr : found->second;
}

std::filesystem::path SoundSystem::StreamingFolder() const {
    const std::filesystem::path folder = Application::StreamingFolder();
    return folder.empty() ? std::filesystem::path(Application::ContentFolder()) / "streaming" : folder;
}

void SoundSystem::AttachBusSetting(std::string_view name) {
    const bool isKnown = m_desk->AttachBusSetting(name);
    Require(isKnown, "bus setting", name);
    if (isKnown) {
        ChangeBuses();
    }
}

/// Builds the buses of the attached setting. They and the new shares of all playbacks reach the mixer together.
void SoundSystem::ChangeBuses() {
    const BusSetting* const setting = m_desk->Buses();
    m_buses = setting ? std::make_shared<SoundBuses>(setting->buses) : std::make_shared<SoundBuses>();
    // The order holds its own pointer, so these buses live until it runs, even if `m_buses` is
    // replaced before. The controls are set before the swap, so that the new buses are not heard
    // without them.
    m_mixer->Order([buses = m_buses, changes = m_desk->BusChanges()](SoundMixer& mixer) mutable {
        buses->SetControls(changes);
        mixer.SwapBuses(buses);
    });
    m_playbacks->RefreshAll();
}

void SoundSystem::ApplySnapshot(std::string_view name, int overMs) {
    const std::vector<BusSound>* const snapshot = m_desk->FindSnapshot(name);
    Require(snapshot, "snapshot", name);
    if (snapshot) {
        // The sounds are copied because the snapshot belongs to the desk, whose project can be
        // replaced before the order runs. A negative time counts as 0.
        m_mixer->Order([sounds = *snapshot, frames = FramesOfMs(std::max(overMs, 0))](SoundMixer& mixer) mutable {
            mixer.Buses().MoveTo(sounds, frames);
        });
    }
}

void SoundSystem::SetMixerControl(std::string_view control, float value) {
    const bool isKnown = m_desk->SetMixerControl(control, value);
    Require(isKnown, "control", control);
    if (isKnown) {
        m_mixer->Order(
            [changes = m_desk->BusChanges()](SoundMixer& mixer) mutable { mixer.Buses().SetControls(changes); });
    }
}

void SoundSystem::SetCategoryVolume(std::string_view category, float volume) {
    Require(m_desk->SetCategoryVolume(category, volume), "category", category);
    m_playbacks->RefreshAll();
}

float SoundSystem::CategoryVolume(std::string_view category) const {
    const auto volume = m_desk->CategoryVolume(category);
    Require(volume.has_value(), "category", category);
    return volume.value_or(0);
}

void SoundSystem::PauseCategory(std::string_view category, bool isPaused) {
    Require(m_desk->PauseCategory(category, isPaused), "category", category);
    m_playbacks->RefreshAll();
}

void SoundSystem::SetCategoryControl(std::string_view category, std::string_view control, float value) {
    Require(m_desk->SetCategoryControl(category, control, value), "category with this control", category, control);
    m_playbacks->RefreshAll();
}

void SoundSystem::SetGlobalLabel(std::string_view selector, std::string_view label) {
    if (KnowsLabel(selector, label)) {
        m_desk->SetGlobalLabel(selector, label);
    }
}

bool SoundSystem::KnowsLabel(std::string_view selector, std::string_view label) const {
    const bool isKnown = m_desk->HasLabel(selector, label);
    Require(isKnown, "selector with this label", selector, label);
    return isKnown;
}

void SoundSystem::SetSpeakerAngles(const std::array<float, 6>& degrees) {
    m_hearing->speakerAngles = degrees;
}

SoundLevels SoundSystem::BusLevels(std::string_view bus) const {
    // The index comes from the attached setting but is used on `m_buses`, which `ChangeBuses`
    // builds from that same setting. Without a setting it is -1, and `m_buses`, which may still be
    // null, is not touched.
    const int index = m_desk->Buses() ? m_desk->Buses()->Find(bus) : -1;
    Require(index >= 0, "bus", bus);
    return index < 0 ? SoundLevels() : m_buses->Levels(static_cast<std::size_t>(index));
}

void SoundSystem::ReadBusLevels(std::string_view bus, std::span<std::byte, 100> record) const {
    BusLevels(bus).Write(record);
}

void SoundSystem::Require(bool isKnown, std::string_view kind, std::string_view name, std::string_view part) const {
    if (!isKnown) {
        // For the category 'BGM' and the control 'Depth' this gives: The sound project has no
        // category with this control 'BGM, Depth'.
        ReportError(fmt::format("The sound project has no {} '{}{}{}'.", kind, name, part.empty() ? "" : ", ", part));
    }
}

void SoundSystem::ReportError(const std::string& line) const {
    const auto last = m_errorTimes.find(line);
    // A line published at 10 s is dropped at 10.4 s and published again at 11 s, as dropped
    // repeats do not move the stored time. The time is stored before the listeners are told, so
    // one that causes the same error again does not recurse.
    if (last == m_errorTimes.end() || m_seconds - last->second >= 1) {
        m_errorTimes.insert_or_assign(line, m_seconds);
        Tell(m_errors, line);
    }
}

void SoundSystem::SetPulled(bool isPulled) {
    m_isPulled = isPulled;
    m_secondsUnpulled = 0;
    if (isPulled) {
        m_reader->StartThread();
    } else {
        m_reader->StopThread();
    }
}

void SoundSystem::BeginFrame(double unscaledSeconds, std::int64_t frame) {
    if (std::exchange(m_frame, frame) == frame) {
        return;
    }
    m_seconds += unscaledSeconds;
    m_playbacks->SendOrders();
    if (!IsDeviceMixing(unscaledSeconds)) {
        MixFrame(unscaledSeconds);
        // Without this, the next frame would take the clock's advance by our own mixing for a sign
        // of the device, and the waiting time would start anew.
        m_clockSeen = m_mixer->Clock();
    }
    for (const std::string& error : m_reader->TakeErrors()) {
        ReportError(error);
    }
    TellReports();
}

/// A device can stand still without being lost, for instance while the system's sound server hangs.
bool SoundSystem::IsDeviceMixing(double seconds) {
    constexpr double Patience = 0.5;
    const std::int64_t clock = m_mixer->Clock();
    // With frames of 0.2 s and a clock that stands still, the sum goes 0.2, 0.4, 0.6, and the
    // third frame mixes itself. An advance of the clock sets it back to 0.
    m_secondsUnpulled = std::exchange(m_clockSeen, clock) == clock ? m_secondsUnpulled + seconds : 0;
    return m_isPulled && m_secondsUnpulled < Patience;
}

void SoundSystem::MixFrame(double seconds) {
    constexpr double Tolerance = 1e-6 * MixRate;  // sums of frame times are not exact
    m_unmixedFrames += seconds * MixRate;
    std::array<float, 2 * BlockFrames> block;
    // A sum of 2.99999 frames is mixed as 3 and leaves -0.00001, which the next frame's time makes
    // up for. A rest of less than one sample waits here too.
    while (m_unmixedFrames + Tolerance >= 1) {
        const int count = static_cast<int>(std::min<double>(m_unmixedFrames + Tolerance, BlockFrames));
        m_reader->ReadInPlace();
        m_mixer->Mix(count, block.data());
        m_unmixedFrames -= count;
        for (SoundCapture* const capture : m_captures) {
            capture->m_samples.insert(capture->m_samples.end(), block.begin(), block.begin() + 2 * count);
        }
    }
}

void SoundSystem::TellReports() {
    // What has ended told its tags before, so these are complete. Listeners may start and stop whatever they like.
    const auto ended = m_playbacks->Ended();
    ScratchList<std::variant<SequencerTag, BeatPosition>> news;
    // Taken after `Ended`: a device's thread may mix in between, and a playback that ends then
    // stays known until the next frame. `Known` must still find the ended ones, so `Drop` comes
    // after this loop.
    for (const SoundReport& report : m_mixer->TakeReports()) {
        const SoundCue& cue = *m_playbacks->Known(report.playback)->cue;
        if (report.tag == SoundReport::IsBeat) {
            news.emplace_back(BeatAt(*cue.beat, static_cast<double>(report.beat)));
        } else {
            news.emplace_back(SequencerTag{cue.tags[static_cast<std::size_t>(report.tag)].tag, report.playback});
        }
    }
    m_playbacks->Drop(ended);
    // One list keeps tags and beats in their common order. It is complete before the first
    // listener runs, because listeners can change the playbacks.
    for (const auto& each : news) {
        if (const auto* const tag = std::get_if<SequencerTag>(&each)) {
            Tell(m_tags, *tag);
        } else {
            Tell(m_beats, std::get<BeatPosition>(each));
        }
    }
}

void SoundSystem::EndFrame() {
    // The listener comes first, so that the sounds are placed by where it is now. The orders go
    // last, so that they include these places.
    m_hearing->Listen();
    m_playbacks->PlaceAll();
    m_playbacks->SendOrders();
}

}  // namespace Host
