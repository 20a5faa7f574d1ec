/*
 * Plays cues on timers, picked at random or in order, through the sound manager's music, voice and
 * effect channels. Each driver registers its steps at the start through the shared base, which
 * drops a tick while there is no sound data, so the steps use the data without a check. All voices
 * share one emitter, which a step moves before it plays the next one. Effects rotate through three
 * placements by a counter in the base. An empty cue name means that there is nothing to play.
 */
#include "debug/tools/FnSoundVRTest.h"

#include "host/base/Random.h"
#include "host/objects/SceneObject.h"
#include "host/streams/TimeStreams.h"
#include "sound/library/FNSound3D.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/channels/VoiceManager.h"
#include "sound/library/data/FNSoundDataManager.h"

namespace FNSound {
namespace {

constexpr int AnyPlayer = SEManager::PLAYER_ID_DYNAMIC;

bool HasSoundData() {
    return static_cast<bool>(SoundManager::Data());
}

/// The entry whose turn it is, going round the list in either direction.
template <class List>
const auto& InTurn(const List& list, int turn) {
    // A remainder takes the sign of the turn, so the count is added and the remainder taken again:
    // with 8 entries, turn -3 gives -3, then 5. The list must not be empty, or this divides by
    // zero.
    const auto count = std::ssize(list);
    return list[static_cast<std::size_t>((turn % count + count) % count)];
}

/// Empty for an empty list.
std::string AnyOf(const std::vector<std::string>& names) {
    return names.empty() ? "" : InTurn(names, Host::Random::Int(0, std::ssize(names)));
}

struct Fade {
    static Fade Random() {
        // Drawn in whole milliseconds: 1500 becomes a fade of 1.5 s.
        return {.seconds = static_cast<float>(Host::Random::Int(0, 3000)) / 1000,
                .type = static_cast<FadeType>(Host::Random::Int(0, std::to_underlying(FadeType::Tobashi) + 1)),
                .endValue = Host::Random::Float(0.75f, 1)};
    }

    float seconds = 0;
    FadeType type = FadeType::Volume;
    float endValue = 1;
};

void PlayMusic(const std::string& cueName, const Fade& fade = {}) {
    if (!cueName.empty()) {
        SoundManager::Music()->StartFade(cueName, {}, {}, fade.seconds, fade.type, fade.endValue, true, 0);
    }
}

void ApplyRandomSnapshot() {
    const auto& project = SoundManager::Data()->AdxAcfData();
    if (project && !project->SnapshotNames.empty()) {
        SoundManager::Instance()->SnapShot(AnyOf(project->SnapshotNames), 0);
    }
}

/// Loops would otherwise take all players in the end.
void StopLongEffects() {
    constexpr float LongestMilliseconds = 12000;
    for (const auto& player : SoundManager::SE()->FNSound3DList()) {
        // Only players above the limit are stopped, so shorter effects end by themselves. The
        // sweep follows each effect that a step plays.
        if (player->GetStatus() == "Playing" && player->GetTime() > LongestMilliseconds) {
            player->StopPlayback();
        }
    }
}

bool HasInComment(const std::string& cueName, std::string_view word) {
    // An unknown cue, the empty name included, never matches. An empty word matches each known
    // cue, since every string contains it.
    const auto* const cue = SoundManager::GetCueData(SoundDataType::Voice, cueName);
    return cue && cue->Comment.contains(word);
}

}  // namespace

// ---- Shared steps ----

void BaseSoundTest::After(double seconds, std::function<void()> step) {
    // The filter asks for data when the timer fires, not when it is set up. A single step that
    // comes too early is therefore lost, not postponed. Tying the subscription to the component
    // keeps a captured `this` valid.
    Host::Timer(seconds).Where(HasSoundData).Subscribe(std::move(step)).AddTo(this);
}

void BaseSoundTest::Every(double firstSeconds, double periodSeconds, std::function<void()> step) {
    Host::Timer(firstSeconds, periodSeconds).Where(HasSoundData).Subscribe(std::move(step)).AddTo(this);
}

void BaseSoundTest::PrepareRoom(double snapshotSeconds) {
    After(0.05, [] { SoundManager::Instance()->SetIsDebugVisualize(true); });
    After(snapshotSeconds, [] { SoundManager::Instance()->SnapShot("Lounge", 0); });
}

std::string BaseSoundTest::RandomCue(SoundDataType type) {
    return AnyOf(SoundManager::Data()->CueNames(type));
}

const Host::Ref<Host::Transform>& BaseSoundTest::Emitter() {
    if (!m_sEObject) {
        m_sEObject = Host::SceneObject::Create("VoiceEmitter", Place())->Place();
    }
    return m_sEObject;
}

// Two voices come from each corner: once round at the level of the object, once below it, and once above.
void BaseSoundTest::MoveEmitter(int turn, const glm::vec3& distance) {
    // Pairs of x and z. Turn 10 with a distance of (3, 1, 3) takes corner 10 % 8 = 2, which is (1,
    // 1), and height 10 / 8 = 1, which is -1, so the emitter goes to (3, -1, 3).
    constexpr std::array<glm::vec2, 8> Corners{
        {{-1, 1}, {-1, 1}, {1, 1}, {1, 1}, {1, -1}, {1, -1}, {-1, -1}, {-1, -1}}};
    constexpr std::array<float, 3> Heights{0, -1, 1};
    const glm::vec2 corner = InTurn(Corners, turn);
    const float height = InTurn(Heights, turn / static_cast<int>(Corners.size()));
    Emitter()->SetLocalPosition(glm::vec3(corner.x, height, corner.y) * distance);
}

void BaseSoundTest::PlayEffectInTurn(const std::string& cueName, const std::function<void()>& playOnHead) {
    constexpr int EffectsInATurn = 4;
    // Counts 0 to 3 give case 0, 4 to 7 case 1, 8 to 11 case 2, and 12 starts over.
    switch (m_sePlaybackCount++ / EffectsInATurn % 3) {
        case 0:
            playOnHead();
            break;
        case 1:
            SoundManager::SE()->PlayUp3DPos(cueName, AnyPlayer, 0, FadeType::Volume, 1, true, 0);
            break;
        default:
            SoundManager::SE()->PlayAmbient3DPos(cueName, AnyPlayer, 0, FadeType::Volume, 1, true, 0);
    }
}

// ---- The driver that can be configured ----

void FnSoundVRTest::OnStarted() {
    // Holds the flag by reference, so a change of the field while the room runs counts from the
    // next tick. The argument must be a member, because the timers outlive this method.
    const auto onlyIf = [](const bool& isWanted, std::function<void()> step) {
        return [&isWanted, step] { isWanted ? step() : void(); };
    };
    ResetStartIndex();
    PrepareRoom(0.01);
    Every(10, 2, onlyIf(AutoPlaybackBgm, [] { PlayMusic(RandomCue(SoundDataType::BGM), Fade::Random()); }));
    Every(2, 20, onlyIf(AutoChangeSnapshot, ApplyRandomSnapshot));
    Every(2, VoiceInterval, onlyIf(AutoPlaybackVoice, [this] { PlayVoiceStep(); }));
    Every(2, 1, onlyIf(AutoPlaybackSe, [this] { PlayEffectStep(); }));
}

void FnSoundVRTest::PlayVoiceIndex() {
    PlayVoice(NextVoiceInOrder());
}

void FnSoundVRTest::PlayVoiceStep() {
    constexpr int MostTries = 100;
    std::string cueName = RndomizeCueRequest ? RandomCue(SoundDataType::Voice) : NextVoiceInOrder();
    // The first pick counts as a try, so at most 99 draws follow, and the last one is played even
    // without the word. A voice taken in order that lacks the word is replaced by a random one
    // too.
    for (int tries = 1; tries < MostTries && !HasInComment(cueName, ContainCommentWord); ++tries) {
        cueName = RandomCue(SoundDataType::Voice);
    }
    // Must come before `PlayVoice`, which advances the counter that chooses the place.
    MoveEmitter(voicePlaybackCount, glm::vec3(VoiceDistance));
    PlayVoice(cueName);
}

std::string FnSoundVRTest::NextVoiceInOrder() {
    // `PlayVoiceIndex` can be called without a timer's check, so the data is tested here. While
    // there is none the list stays empty, and a later call tries again.
    if (VoiceNames.empty() && HasSoundData()) {
        VoiceNames = SoundManager::Data()->CueNames(SoundDataType::Voice);
        std::ranges::sort(VoiceNames);
    }
    return VoiceNames.empty() ? "" : InTurn(VoiceNames, voicePlaybackCount);
}

void FnSoundVRTest::PlayVoice(const std::string& cueName) {
    if (!cueName.empty()) {
        // Advances only when there is a voice to play, so a call without data skips no name in the
        // order.
        ++voicePlaybackCount;
        SoundManager::Voice()->Play3D(cueName, Emitter(), Host::Random::Int(0, 2));
    }
}

void FnSoundVRTest::PlayEffectStep() {
    const std::string cueName = RandomCue(SoundDataType::SE);
    // Leaves before the placement counter moves, so a skipped cue does not use up one of the four
    // effects of a placement.
    if (cueName.empty() || cueName.contains("_Pause")) {
        return;
    }
    PlayEffectInTurn(cueName, [&] {
        const Fade fade = Fade::Random();
        SoundManager::SE()->Start2D(cueName, AnyPlayer, fade.seconds, fade.type, fade.endValue, true, 0, false);
    });
    StopLongEffects();
}

}  // namespace FNSound

// ---- The driver with the fixed plan ----

void FnSoundVRTest::OnStarted() {
    PrepareRoom(0.01);
    After(0.5, [] { FNSound::PlayMusic("Neutral"); });
    Every(10, 2, [] { FNSound::PlayMusic(RandomCue(FNSound::SoundDataType::BGM)); });
    Every(20, 5, [this] { PlayVoiceStep(); });
    Every(2, 1, [this] { PlayEffectStep(); });
}

void FnSoundVRTest::PlayVoiceStep() {
    if (const std::string cueName = RandomCue(FNSound::SoundDataType::Voice); !cueName.empty()) {
        // Voices 0 to 7 come at the object's height, 8 to 15 from 1 m below and 16 to 23 from 1 m
        // above.
        MoveEmitter(m_voicePlaybackCount++, {3, 1, 3});
        FNSound::SoundManager::Voice()->Play3D(cueName, Emitter(), 0);
    }
}

void FnSoundVRTest::PlayEffectStep() {
    if (const std::string cueName = RandomCue(FNSound::SoundDataType::SE); !cueName.empty()) {
        PlayEffectInTurn(cueName, [&] { FNSound::SoundManager::SE()->Play2D(cueName); });
    }
}
