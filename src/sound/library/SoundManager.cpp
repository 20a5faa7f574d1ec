/*
 * Sets up the channels, cue tables and mix fades of the sound manager and hands them out through
 * static getters. Loading is started by OnStarted or by InitializeAsync, depending on
 * LoadAndInitOnStart, and other code can wait for it with UntilInitializedAsync. InitManager
 * creates the parts together, so Channels and OnFrame test one member on behalf of several. The
 * cue tables stay hidden until loading has finished, while the channels can be reached as soon as
 * they exist.
 */
#include "sound/library/SoundManager.h"

#include "host/base/Log.h"
#include "host/frame/Waits.h"
#include "host/sound/SoundSystem.h"
#include "sound/library/ADXEventHandler.h"
#include "sound/library/SoundDisplays.h"
#include "sound/library/SoundMasterVisualizer.h"
#include "sound/library/SoundTracking.h"
#include "sound/library/channels/FNSoundFadeAisac.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/channels/VoiceManager.h"

#include <fmt/format.h>

namespace FNSound {

SoundManager::SoundManager() = default;
SoundManager::~SoundManager() = default;

// ---- What it owns ----

Host::Ref<FNSoundDataManager> SoundManager::Data() {
    // InitManager creates the tables before they are filled, so the state is tested as well as the
    // manager.
    return HasInstance() && Instance()->IsInitialized() ? Instance()->m_data : nullptr;
}

const ADXAcbData::CueData* SoundManager::GetCueData(SoundDataType soundDataType, std::string_view cueName) {
    const auto data = Data();
    return data ? data->Find(soundDataType, cueName) : nullptr;
}

std::string SoundManager::CueInLanguage(const std::string& cueName) {
    const auto data = Data();
    return data ? data->GetCueNameLanguageFromSuffix(cueName, Instance()->Language()) : cueName;
}

Host::Ref<MusicManager> SoundManager::Music() {
    // Also empty when the manager exists but InitManager has not created the channel yet, so
    // callers must check the result.
    return Part(&SoundManager::m_music);
}

Host::Ref<SEManager> SoundManager::SE() {
    return Part(&SoundManager::m_se);
}

Host::Ref<VoiceManager> SoundManager::Voice() {
    return Part(&SoundManager::m_voice);
}

Host::Ref<SoundTracking> SoundManager::Tracking() {
    return Part(&SoundManager::m_tracking);
}

/// Empty before the first loading.
Host::ScratchList<Host::Ref<BaseSoundChannel>> SoundManager::Channels() const {
    Host::ScratchList<Host::Ref<BaseSoundChannel>> channels;
    // InitManager sets m_music last of the three, so if it is there, the other two are as well.
    if (m_music) {
        channels.insert(channels.end(), {m_se, m_voice, m_music});
    }
    return channels;
}

std::multiset<std::string> SoundManager::PlayingCues() const {
    std::multiset<std::string> cues;
    for (const auto& channel : Channels()) {
        for (const auto& player : channel->FNSound3DList()) {
            const auto own = player->PlayingCues();
            cues.insert(own.begin(), own.end());
        }
    }
    return cues;
}

Host::Ref<MixerAisacManager> SoundManager::MixerAisac() {
    return Part(&SoundManager::m_mixerAisac);
}

Host::Ref<CategoryAisacManager> SoundManager::MusicCategoryAisac() {
    return Part(&SoundManager::m_musicCategoryAisac);
}

Host::Ref<CategoryAisacManager> SoundManager::SeCategoryAisac() {
    return Part(&SoundManager::m_seCategoryAisac);
}

Host::Ref<CategoryAisacManager> SoundManager::VoiceCategoryAisac() {
    return Part(&SoundManager::m_voiceCategoryAisac);
}

Host::Ref<CategoryAisacManager> SoundManager::AmbientCategoryAisac() {
    return Part(&SoundManager::m_ambientCategoryAisac);
}

Host::Ref<ADXEventHandler> SoundManager::Events() {
    return Part(&SoundManager::m_eventHandler);
}

// ---- Start ----

void SoundManager::OnStarted() {
    // A surplus manager destroys itself only at the end of the frame and may still get here; the
    // comparison keeps it from loading everything again.
    if (LoadAndInitOnStart && Instance() == this) {
        LoadAndInit().Forget([](const std::exception_ptr&) {});  // it is in the log
    }
}

Host::Task<> SoundManager::InitializeAsync() {
    // If OnStarted does the loading, this returns without waiting for it; UntilInitializedAsync
    // waits.
    if (!LoadAndInitOnStart) {
        co_await LoadAndInit();
    }
}

Host::Task<bool> SoundManager::UntilInitializedAsync() {
    // The manager is looked up again in each round, because it may disappear during the wait. The
    // state Created also keeps the loop going, so somebody must start the loading.
    while (HasInstance() && Instance()->m_state != State::Failed) {
        if (Instance()->IsInitialized()) {
            co_return true;
        }
        co_await Host::NextFrame();
    }
    co_return false;
}

void SoundManager::InitManager() {
    StartAudioOutChange();
    Host::SoundSystem::Running().SetSpeakerAngles({-85, 85, 0, 0, -95, 95});
    m_data = std::make_shared<FNSoundDataManager>();
    // The list for effects decides for all three: if it is authored, no search is made, and the
    // voice and music lists must be authored too.
    if (m_seFNSoundSources.empty()) {
        FindSources();
    }
    m_se = AddChannel<SEManager>(m_seFNSoundSources, SEManager::ReservedPlayers + 1);
    m_voice = AddChannel<VoiceManager>(m_voiceFNSoundSources, 1);
    m_music = AddChannel<MusicManager>(m_musicFNSoundSources, 1);
    // The speed may have been set before there were channels, so it is applied again now that they
    // exist.
    SetSpeedMultiplier(m_speedMultiplier);
    m_tracking = Self()->Add<SoundTracking>();
    m_tracking->Init({trackingSpaceTransform, centerEyeTransform, handLTrackerTransform, handRTrackerTransform}, *this);
    Host::SoundSystem::Running().BeatsAsObservable().Subscribe([this] { BeatOn(); }).AddTo(this);
    m_mixerAisac = std::make_shared<MixerAisacManager>();
    m_seCategoryAisac = std::make_shared<CategoryAisacManager>("SEVolume");
    m_voiceCategoryAisac = std::make_shared<CategoryAisacManager>("VOICEVolume");
    m_musicCategoryAisac = std::make_shared<CategoryAisacManager>("BGMVolume");
    m_ambientCategoryAisac = std::make_shared<CategoryAisacManager>("AMBIENTVolume");
}

/// Which channel one belongs to is in the name of its object.
void SoundManager::FindSources() {
    for (const auto& source : Self()->GetAllBelow<FNSoundSource>()) {
        const std::string& name = source->ObjectName();
        // The prefixes are case-sensitive: "Se1" is taken, "SE1" is not. Sources with other names
        // are left out.
        if (name.starts_with("Se")) {
            m_seFNSoundSources.push_back(source);
        } else if (name.starts_with("Voice")) {
            m_voiceFNSoundSources.push_back(source);
        } else if (name.starts_with("Music")) {
            m_musicFNSoundSources.push_back(source);
        }
    }
}

template <class T>
Host::Ref<T> SoundManager::AddChannel(const Sources& sources, int leastPlayers) {
    // Too few players only cause a warning. The channel is still created, so its getter does not
    // stay empty.
    if (std::ssize(sources) < leastPlayers) {
        Host::Log::Warning(fmt::format("{} stays silent: it has {} players and needs {}.",
                                       Host::ShortTypeText(typeid(T)), sources.size(), leastPlayers),
                           this);
    }
    const auto channel = Self()->Add<T>();
    channel->Init(sources);
    return channel;
}

void SoundManager::SetIsDebugVisualize(bool isDebugVisualize) {
    m_isDebugVisualize = isDebugVisualize;
    // The labels are built from the channels' players, so they have to wait for loading. The
    // action reads the member and not the parameter: after true and then false during loading,
    // both waiting actions see false and no labels are created.
    WhenInitialized([this] {
        const auto displays = Self()->Get<SoundDisplays>();
        if (displays) {
            displays->SetEnabled(m_isDebugVisualize);
        } else if (m_isDebugVisualize) {
            Self()->Add<SoundDisplays>();
            StartDebugVisualizer();
        }
    });
}

void SoundManager::StartDebugVisualizer() {
    if (!Self()->Get<SoundMasterVisualizer>()) {
        Self()->Add<SoundMasterVisualizer>();
    }
}

// ---- Each frame ----

void SoundManager::OnFrame() {
    // The four category fades are created in the same call as the mixer's, so this one test covers
    // them.
    if (m_mixerAisac) {
        m_mixerAisac->UpdateAisacFade();
        for (const auto& category :
             {m_seCategoryAisac, m_voiceCategoryAisac, m_musicCategoryAisac, m_ambientCategoryAisac}) {
            category->UpdateAisacFade();
        }
    }
}

}  // namespace FNSound
