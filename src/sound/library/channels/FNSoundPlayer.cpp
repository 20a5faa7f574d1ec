/*
 * Turns the game's requests for one sound into calls to the sound system's player, which it
 * reaches through the emitter that FNSoundSource adds to its object. Init has to come first,
 * because Player() reads m_source. SetCue then chooses the cue and StartPlayback starts it,
 * keeping the newest playback in m_lastPlayback and the running loops in m_loops. Requests for the
 * next block, the beat and the occlusion work on that newest playback, while volume, filter, pause
 * and stop address the player as a whole.
 */
#include "sound/library/channels/FNSoundPlayer.h"

#include "host/objects/SceneObject.h"
#include "host/sound/SoundEmitter.h"
#include "sound/library/SoundManager.h"
#include "sound/library/data/FNSoundDataManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace FNSound {

constexpr const char* OcclusionControl = "Occlusion";

void FNSoundSource::OnCreated() {
    Self()->Add<Host::SoundEmitter>();
}

void FNSoundPlayer::Init(const Host::Ref<FNSoundSource>& fnSoundSource, int playerId) {
    m_playerId = playerId;
    m_source = fnSoundSource->Self()->Get<Host::SoundEmitter>();
    // Player() goes through m_source, so the control can be attached only once the emitter is
    // known.
    Player().AttachControl(OcclusionControl);
}

Host::SoundPlayer& FNSoundPlayer::Player() const {
    return m_source->Player();
}

// ---- The cue ----

void FNSoundPlayer::SetCue(const FNSoundAcb& acb, const std::string& cueName) {
    const auto data = SoundManager::Data();
    // Without loaded data or a table entry the cue is still handed to the player, but it counts as
    // neither 2D nor a loop.
    const ADXAcbData::CueData* const cue = data ? data->Find(cueName) : nullptr;
    m_cueName = cueName;
    m_is2D = cue && cue->is2D;
    m_isLoop = cue && cue->isLoop;
    m_source->SetCueName(cueName);
    m_source->SetCueSheetName(acb.AcbName);
    Player().SetCue(acb.Acb, cueName);
    // Overrides a start time that was set before the cue: a cue with this flag begins at 0
    // regardless.
    if (cue && cue->isTime0) {
        SetStartTime(0);
    }
}

// ---- Playing ----

void FNSoundPlayer::StartPlayback() {
    // In the error state nothing starts, and m_lastPlayback keeps referring to the earlier
    // playback.
    if (Player().Status() != Host::PlayerStatus::Error) {
        m_lastPlayback = Player().Start();
        // Finished loops are dropped only here, so the list stays short, but readers must still
        // ask each entry whether it plays.
        std::erase_if(m_loops, [](const Host::Playback& loop) { return !loop.IsPlaying(); });
        if (m_isLoop) {
            m_loops.push_back(m_lastPlayback);
        }
    }
}

bool FNSoundPlayer::IsLoopPlaying() const {
    return std::ranges::any_of(m_loops, &Host::Playback::IsPlaying);
}

bool FNSoundPlayer::IsPlaying() const {
    const Host::PlayerStatus status = Player().Status();
    // A cue in preparation counts as playing. Otherwise a player that has just been started would
    // look free to the channels.
    return status == Host::PlayerStatus::Prep || status == Host::PlayerStatus::Playing;
}

void FNSoundPlayer::StopPlayback() {
    Player().Stop();
}

void FNSoundPlayer::StopWithoutReleaseTime() {
    Player().StopNow();
}

void FNSoundPlayer::Pause(bool sw) {
    Player().Pause(sw);
}

bool FNSoundPlayer::IsPaused() const {
    return Player().IsPaused();
}

void FNSoundPlayer::SetStartTime(float startTimeMs) {
    Player().SetStartTime(static_cast<std::int64_t>(startTimeMs));
}

float FNSoundPlayer::GetTime() const {
    return static_cast<float>(Player().TimeMs());
}

std::string FNSoundPlayer::GetStatus() const {
    return Host::EnumText(Player().Status());
}

std::string FNSoundPlayer::GetDebugString() const {
    return fmt::format("\"{}\" playerId:{} {}", m_cueName, m_playerId, GetTime());
}

// ---- How it sounds ----

void FNSoundPlayer::SetVolume(float value) {
    Player().SetVolume(value);
}

void FNSoundPlayer::SetBandpassFilterParameters(float cofLow, float cofHi) {
    Player().SetBandPass(cofLow, cofHi);
}

void FNSoundPlayer::SetPitch(float pitch) {
    constexpr float CentsPerOctave = 1200;
    // Keeps the pitch without the share of the speed, so that SetSpeedMultiplier can combine the
    // two anew. A pitch of 100 at double speed gives 100 + 1200 * log2(2) = 1300 cents, at half
    // speed -1100. The speed must be above 0 for the logarithm to be finite.
    m_centPitch = pitch;
    Player().SetPitch(pitch + CentsPerOctave * std::log2(m_speedMultiplier));
    AdxUpdateAll();
}

void FNSoundPlayer::SetSpeedMultiplier(float speed) {
    m_speedMultiplier = speed;
    SetPitch(m_centPitch);
}

void FNSoundPlayer::SetAisacControl(const std::string& controlName, float value) {
    Player().SetControl(controlName, value);
}

void FNSoundPlayer::AdxUpdateAll() {
    Player().UpdateAll();
}

void FNSoundPlayer::SetOcclusion(float occlusion) {
    m_occlusion = occlusion;
    Player().SetControl(OcclusionControl, occlusion);
    // The control is set on the player first, then this passes it on to the newest playback.
    Player().Update(m_lastPlayback);
}

void FNSoundPlayer::SetSelectorLabel(const std::string& selector, const std::string& label) {
    Player().SetLabel(selector, label);
    Player().Update(m_lastPlayback);
}

void FNSoundPlayer::SetMinMaxDistance(float minDistance, float maxDistance) {
    m_source->SetMinMaxDistance(minDistance, maxDistance);
    Update3D();
}

void FNSoundPlayer::SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance) {
    m_source->SetInteriorField(sourceRadius, interiorDistance);
    Update3D();
}

void FNSoundPlayer::Reset3DParameters() {
    m_source->Reset3D();
    Update3D();
}

void FNSoundPlayer::Update3D() {
    m_source->Update3D();
}

void FNSoundPlayer::AttachToAnalyzer(const Host::LevelMeter& analyzer) {
    m_source->AttachMeter(analyzer);
}

// ---- Interactive music ----

void FNSoundPlayer::SetFirstBlockIndex(int blockIndex) {
    Player().SetFirstBlock(blockIndex);
}

void FNSoundPlayer::SetNextBlockIndex(int blockIndex) {
    // Addresses the running playback, whereas SetFirstBlockIndex prepares the player for its next
    // start.
    m_lastPlayback.SetNextBlock(blockIndex);
}

int FNSoundPlayer::GetCurrentBlockIndex() const {
    return m_lastPlayback.Block();
}

std::int64_t FNSoundPlayer::GetSequencePosition() const {
    return static_cast<std::int64_t>(m_lastPlayback.PositionMs());
}

const BeatSyncInfo& FNSoundPlayer::GetBeatSyncInfo() {
    // The values follow the field order of BeatSyncInfo. With no beat to report, the earlier
    // values stay, at first the defaults of the struct.
    if (const auto beat = m_lastPlayback.Beat()) {
        m_beatSyncInfo = {beat->bar, beat->beat, beat->progress, beat->beatsPerMinute, beat->beatsPerBar};
    }
    return m_beatSyncInfo;
}

}  // namespace FNSound
