/*
 * Measures how the cost of sound grows: with pitch, filter and placement, with silent tracks, and
 * with the number of cues to search. Two bands or two tables are set up for each measurement and
 * differ only in what is compared. A band takes its settings first, then starts its playbacks, and
 * from then on each round mixes a tenth of a second.
 */
#include "Bench.h"

#include "host/sound/banks/WaveReader.h"
#include "host/sound/mixer/Playbacks.h"
#include "sound/library/data/FNSoundDataManager.h"

#include <fmt/format.h>

#include <array>
#include <cmath>
#include <memory>
#include <string>
#include <vector>

namespace {

/// Some playbacks of one looping cue, mixed by themselves.
class Band {
public:
    Band(int playbacks, int silentTracks) : m_settings(std::make_shared<Host::PlayerSettings>()) {
        auto cue = std::make_shared<Host::SoundCue>();
        // Looping keeps the playbacks going however many rounds are measured.
        cue->loops = true;
        cue->tracks.resize(static_cast<std::size_t>(1 + silentTracks));
        // Starts at 1, so track 0 keeps its volume and is the one that can be heard.
        for (int i = 1; i <= silentTracks; ++i) {
            cue->tracks[static_cast<std::size_t>(i)].volume = 0;
        }
        m_cue = cue;
        m_count = playbacks;
    }

    Host::PlayerSettings& Settings() { return *m_settings; }

    void Place(std::array<float, 2> ears) {
        m_player->isPlaced = true;
        m_player->place = [ears] { return ears; };
    }

    void Start() {
        Host::SoundSamples samples;
        for (int i = 0; i < 48000; ++i) {
            samples.values.push_back(std::sin(static_cast<float>(i) * 0.05f));
        }
        const auto wave = std::make_shared<Host::SoundWave>("tone", samples);
        // All tracks get the same wave, so silent ones have as much sound behind them as the
        // audible one.
        const auto score = std::make_shared<const Host::SoundScore>(*m_cue, std::vector(m_cue->tracks.size(), wave));
        for (int i = 0; i < m_count; ++i) {
            m_playbacks.Start(m_player, m_cue, score, m_settings, score->PlaceAfter(0, 0), 0);
        }
    }

    /// A tenth of a second.
    void Play() {
        // Room for 4,800 moments in two channels; at 48,000 a second that is a tenth of a second.
        static std::array<float, 2 * 4800> heard;
        m_playbacks.SendOrders();
        m_mixer.Mix(4800, heard.data());
        Bench::Keep(heard);
    }

private:
    Host::SoundDesk m_desk;
    Host::SoundMixer m_mixer;
    Host::WaveReader m_reader{m_mixer};
    // Takes references to the members above, so it has to stay below them.
    Host::Playbacks m_playbacks{m_desk, m_mixer, m_reader};
    std::shared_ptr<Host::PlayerState> m_player = std::make_shared<Host::PlayerState>();
    std::shared_ptr<Host::PlayerSettings> m_settings;
    std::shared_ptr<const Host::SoundCue> m_cue;
    int m_count = 0;
};

/// So many cues, of which a hundred are looked up in turn.
class CueTables {
public:
    explicit CueTables(int cues) {
        auto& category = m_sheet->CueCategories.emplace_back();
        for (int i = 0; i < cues; ++i) {
            // Five digits keep all names equally long, so comparing two of them costs the same in
            // a small table and a large one.
            category.Cues.emplace_back().Name = fmt::format("SE_hall_{:05}", i);
        }
        m_data.AttachADXAcbData(FNSound::SoundDataType::SE, m_sheet);
        m_data.CreateData();
        // Spreads the hundred names over the table: every hundredth of 10,000 cues, or each of
        // 100.
        for (int i = 0; i < 100; ++i) {
            m_names.push_back(category.Cues[static_cast<std::size_t>(i * cues / 100)].Name);
        }
    }

    void LookUp() {
        for (const std::string& name : m_names) {
            Bench::Keep(m_data.Find(name));
        }
    }

private:
    std::shared_ptr<FNSound::ADXAcbData> m_sheet = std::make_shared<FNSound::ADXAcbData>();
    FNSound::FNSoundDataManager m_data;
    std::vector<std::string> m_names;
};

}  // namespace

MEASURE(SoundsPlacedPitchedAndFilteredAgainstPlainOnes, "below 6") {
    Band plain(64, 0);
    Band rich(64, 0);
    // Set before Start, so the playbacks have these values from the beginning.
    rich.Settings().speed = 1.1;
    rich.Settings().band = {0.2f, 0.8f};
    rich.Place({0.3f, 0.6f});
    plain.Start();
    rich.Start();
    return Bench::Ratio([&] { rich.Play(); }, [&] { plain.Play(); });
}

MEASURE(SoundsWith500SilentTracksAgainstThoseAlone, "below 1.2") {
    Band alone(8, 0);
    Band accompanied(8, 500);
    alone.Start();
    accompanied.Start();
    return Bench::Ratio([&] { accompanied.Play(); }, [&] { alone.Play(); });
}

// Both sides look up a hundred names. Searching from the front would take about a hundred times as
// long in the large table, far above the limit of 2.
MEASURE(CuesFoundAmong10000AgainstThoseAmong100, "at most 2") {
    CueTables many(10'000);
    CueTables few(100);
    return Bench::Ratio([&] { many.LookUp(); }, [&] { few.LookUp(); });
}
