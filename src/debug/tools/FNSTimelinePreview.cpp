#include "debug/tools/FNSTimelinePreview.h"

#include "host/base/Errors.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/picture/materials/Texture.h"
#include "host/services/Application.h"
#include "host/sound/SoundClip.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/data/FNSoundDataManager.h"

#include <fmt/format.h>

#include <filesystem>

namespace FNSound {
namespace {

void RequirePlainName(std::string_view name) {
    if (name.find_first_of("/\\") != name.npos || name.contains("..")) {
        throw Host::ArgumentException(fmt::format("\"{}\" cannot be part of a preview file's name.", name));
    }
}

/// Empty for a cue that is unknown, and while there is no sound.
std::string SheetOf(std::string_view cueName) {
    const auto data = SoundManager::Data();
    return data ? data->GetCueSheetName(cueName, EnumLanguage::_ja) : "";
}

std::string FileOf(std::string_view resourceName, std::string_view ending) {
    return fmt::format("{}/Resources/{}{}", Host::Application::UserFolder(), resourceName, ending);
}

/// The pixel of one channel in a window of interleaved samples.
glm::vec4 PeaksOf(std::span<const float> window, std::size_t channel, std::size_t channels) {
    float highest = 0;
    float lowest = 0;
    for (std::size_t sample = channel; sample < window.size(); sample += channels) {
        highest = std::max(highest, window[sample]);
        lowest = std::min(lowest, window[sample]);
    }
    return {highest, -lowest, 0, 1};
}

}  // namespace

std::string PreviewSound::GetAudioClipFileName(std::string_view acbName, std::string_view cueName) {
    RequirePlainName(acbName);
    RequirePlainName(cueName);
    const std::string language =
        acbName.starts_with("voice") ? Host::EnumText(SoundManager::Instance()->Language()) : "";
    return fmt::format("FNSAudio/{}{}/{}", acbName, language, cueName);
}

// ---- Clips ----

Host::Task<> FNSTimelinePreview::CreateAudioClipAsync(std::string cueName, bool replace) {
    co_await Host::WaitWhile([] { return m_creatingAudioClip; });
    m_creatingAudioClip = true;
    const Host::Finally ended([] { m_creatingAudioClip = false; });

    const std::string sheet = SheetOf(cueName);
    const std::filesystem::path file = FileOf(PreviewSound::GetAudioClipFileName(sheet, cueName), ".wav");
    if (sheet.empty()) {
        throw Host::MissingKeyException(fmt::format("There is no cue \"{}\".", cueName));
    }
    SoundManager::Instance()->StopAllWithoutReleaseTime();
    if (replace || !std::filesystem::exists(file)) {
        std::filesystem::create_directories(file.parent_path());
        SoundManager::SE()->Play2D(cueName);
        SoundManager::SE()->StopWithoutReleaseTime();
    }
}

// ---- Waveforms ----

std::string FNSTimelinePreview::GetTexturePath(std::string_view cueName, bool resourceLoad) {
    const std::string sheet = SheetOf(cueName);
    if (sheet.empty()) {
        return {};
    }
    const std::string resourceName = "FNSTemp/" + PreviewSound::GetAudioClipFileName(sheet, cueName);
    return resourceLoad ? resourceName : FileOf(resourceName, ".png");
}

void FNSTimelinePreview::CreateWaveformTexture(std::span<const std::string> cueNames, bool replace) {
    for (const std::string& cueName : cueNames) {
        CreateWaveformTextureAsync(cueName, replace).Forget();
    }
}

Host::Task<> FNSTimelinePreview::CreateWaveformTextureAsync(std::string cueName, bool /*replace*/) {
    co_await Host::WaitWhile([] { return m_creatingWaveformTexture; });
    m_creatingWaveformTexture = true;
    const Host::Finally ended([] { m_creatingWaveformTexture = false; });
    LoadWaveform(SheetOf(cueName), cueName, {});
}

Host::Ref<Host::Texture> FNSTimelinePreview::CreateSimpleTexture(const Host::SoundClip& clip) {
    const std::int64_t step = std::max<std::int64_t>(clip.Frames() / m_simpleTextureWidth, 1);
    const int columns = std::max(static_cast<int>(clip.Frames() / step), 1);
    const int rows = std::max(clip.Channels(), 1);

    const auto texture = Host::Texture::Create(clip.Name(), Host::Image(columns, rows), Host::TextureFormat::Data);
    texture->SetWrap(Host::TextureWrap::Clamp);
    texture->SetFilter(Host::TextureFilter::Bilinear);

    std::vector<float> window(static_cast<std::size_t>(step * rows));
    for (int column = 0; column < columns; ++column) {
        clip.ReadSamples(column * step, window);
        for (int row = 0; row < rows; ++row) {
            texture->SetPixel(column, row,
                              PeaksOf(window, static_cast<std::size_t>(row), static_cast<std::size_t>(rows)));
        }
    }
    return texture;
}

}  // namespace FNSound
