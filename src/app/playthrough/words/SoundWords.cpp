// What the player hears.
#include "app/playthrough/Words.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"

#include <fmt/format.h>

namespace Fennic::Solvane {
namespace {

using FNSound::SoundManager;

/// What plays, and what has played in the last few frames: if they are long, a short sound is over before the script's
/// next line looks for it.
class Ear {
public:
    Ear() : m_listening(Host::FrameLoop::Running().AddAfter(Host::FrameSlot::LateStream, [this] { Listen(); })) {}

    Truths Cues() const {
        Truths all = NowPlaying();
        for (const auto& cues : m_heard) {
            all.insert(cues.begin(), cues.end());
        }
        return all;
    }

private:
    static constexpr int Frames = 12;
    static constexpr float LongFrame = 0.04f;  // seconds

    static Truths NowPlaying() {
        if (!SoundManager::HasInstance()) {
            return {};
        }
        const auto cues = SoundManager::Instance()->PlayingCues();
        return {cues.begin(), cues.end()};
    }

    void Listen() {
        std::ranges::rotate(m_heard, m_heard.end() - 1);
        m_heard.front().clear();
        m_unevenFrames = Host::Clock::UnscaledFrameTime() > LongFrame ? Frames : std::max(m_unevenFrames - 1, 0);
        if (m_unevenFrames > 0) {
            m_heard.front() = NowPlaying();
        }
    }

    std::array<Truths, Frames> m_heard;
    int m_unevenFrames = 0;  // for so many more frames, a long one may come and swallow a short sound
    Host::Subscription m_listening;
};

/// The block that each piece is in, and its layers that are more than half up.
Truths MusicParts(Arguments) {
    Truths parts;
    for (const auto& player : SoundManager::Music()->FNSound3DList()) {
        const auto* const cue = SoundManager::GetCueData(FNSound::SoundDataType::BGM, player->GetCueName());
        if (!cue || !player->IsPlaying()) {
            continue;
        }
        parts.insert(fmt::format("{} block {}", cue->Name, player->GetCurrentBlockIndex()));
        const auto& controls = player->FNSoundFadeAisac().FadeValueDict();
        for (std::size_t layer = 0; layer < cue->Aisacs.size(); ++layer) {
            const auto control = controls.find(cue->Aisacs[layer].Name);
            if (control != controls.end() && control->second.CurrentFadeValue > 0.5f) {
                parts.insert(fmt::format("{} layer {}", cue->Name, layer));
            }
        }
    }
    return parts;
}

/// The name of a cue stands before its block or layer.
bool IsCue(Arguments arguments) {
    const std::string cue = arguments.substr(0, arguments.find(' '));
    return std::ranges::any_of(
        std::array{FNSound::SoundDataType::BGM, FNSound::SoundDataType::SE, FNSound::SoundDataType::Voice},
        [&](auto type) { return SoundManager::GetCueData(type, cue) != nullptr; });
}

Truths Floor(Arguments) {
    return {SoundManager::Instance()->CurrentGlobalLabel("FootStepsFloor")};
}

}  // namespace

void AddSoundWords(Words& words) {
    words.AddFinding("hears", [ear = std::make_shared<Ear>()](Arguments) { return ear->Cues(); });
    words.AddFinding("hears", MusicParts);
    words.AddKnown("hears", IsCue);
    words.AddFinding("stands on", Floor);
}

}  // namespace Fennic::Solvane
