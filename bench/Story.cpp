// What the whole story costs: the frames of each chapter, and the waiting between them.
#include "Bench.h"
#include "CountAllocations.h"
#include "engine/text/loading/LoadingScreenManager.h"
#include "game/story/StoryRig.h"
#include "host/frame/FrameBudget.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Stopwatch.h"
#include "host/picture/Picture.h"
#include "host/picture/materials/Material.h"
#include "host/sound/SoundSystem.h"
#include "host/sound/mixer/SoundMixer.h"

namespace Fennic::Solvane {
namespace {

constexpr double HeadsetFrame = 13.9;  // milliseconds

/// How much a loading screen or a black fade hides of the picture, from 0 to 1.
float Darkness() {
    using Velin::Velface::LoadingScreenManager;
    if (LoadingScreenManager::HasInstance() && LoadingScreenManager::Instance()->IsVisible()) {
        return 1;
    }
    const Host::Material& final = *Host::Picture::FinalMaterial();
    const auto darknessOf = [&](const char* keyword, const char* color) {
        const Host::Color over = final.GetColor(color);
        return final.IsKeywordOn(keyword) && over.r + over.g + over.b == 0 ? over.a : 0;
    };
    return std::max(darknessOf("_COLOR_FADE", "_ColorFadeColor"),
                    darknessOf("_COLOR_FADE_BLINK", "_ColorFadeBlinkColor"));
}

int CurrentNode() {
    return Velin::VelinManager::IsExistAndInitialized() ? Velin::VelinManager::Storyline()->CurrentSequenceIndex() : -1;
}

/// Loads and sounds as for players: a little is built in each frame, and the sound is not mixed by the frame. All times
/// are in milliseconds.
class TimedStory : public StoryRig {
public:
    TimedStory() : StoryRig("", Host::PictureDevice::Memory) {}
    explicit TimedStory(const Chapter& chapter) : StoryRig(chapter, false, "", Host::PictureDevice::Memory) {
        BeginToMeasure();
    }

    void Open(const GameStart& start) override {
        const Host::Stopwatch watch;
        StoryRig::Open(start);
        BeginToMeasure();
        elapsed = watch.Milliseconds();
    }

    void RunFrame() override {
        constexpr float Black = 0.95f;
        const float darkness = Darkness();
        const int programsBefore = Host::Picture::UnpreparedCount();
        const Host::Stopwatch watch;
        StoryRig::RunFrame();
        PullSound();
        const double shown = std::max(watch.Milliseconds(), 1000 * ExactFrame);
        elapsed += shown;
        m_waited += shown;
        if (darkness < Black) {
            NoteSight(CurrentNode());
        }
        if (darkness == 0) {  // behind a fade, a long frame hardly shows
            frames[CurrentNode()].push_back(m_frameTime);
            programs[CurrentNode()] += Host::Picture::UnpreparedCount() - programsBefore;
        }
    }

    std::map<int, std::vector<double>> frames;  // by node, without those that are covered
    std::map<int, int> programs;                // shader programs that were compiled in those frames, by node
    int allocations = 0;                        // of the last frame
    double elapsed = 0;                         // since the start
    double longestChange = 0;                   // from the last sight of one node to the first of another

private:
    void BeginToMeasure() {
        Host::Picture::SetDrawing(true);
        Host::Assets::SetLoadBudget(6);
        Host::FrameBudget::SetFactor(1);
        Host::SoundSystem::Running().SetPulled(true);
        m_begin = Host::FrameLoop::Running().AddBefore(Host::FrameSlot::Clocks, [this] {
            m_allocationsBefore = allocationCount;
            m_timeBefore = Bench::OwnMilliseconds();
        });
        m_end = Host::FrameLoop::Running().AddAfter(Host::FrameSlot::Destruction, [this] {
            m_frameTime = Bench::OwnMilliseconds() - m_timeBefore;
            allocations = allocationCount - m_allocationsBefore;
        });
    }

    /// In place of the sound device's thread. The story runs some 40 times faster than the thread that reads long
    /// recordings expects, and voices would wait for their samples. It reads at once when it is started anew.
    void PullSound() {
        constexpr int FramesBetweenReads = 15;  // a quarter of what it reads ahead
        if (++m_framesHeard % FramesBetweenReads == 0) {
            Host::SoundSystem::Running().SetPulled(false);
            Host::SoundSystem::Running().SetPulled(true);
        }
        std::array<float, 2 * Host::BlockFrames> pairs;
        for (int left = std::lround(ExactFrame * Host::MixRate); left > 0; left -= Host::BlockFrames) {
            Host::SoundSystem::Running().Mixer().Mix(std::min(left, Host::BlockFrames), pairs.data());
        }
    }

    void NoteSight(int node) {
        if (std::exchange(m_seenNode, node) != node) {
            longestChange = std::max(longestChange, m_waited);
        }
        m_waited = 0;
    }

    int m_allocationsBefore = 0;
    double m_timeBefore = 0;
    double m_frameTime = 0;
    double m_waited = 0;  // since he last saw anything
    int m_framesHeard = 0;
    int m_seenNode = -1;
    Host::Subscription m_begin;
    Host::Subscription m_end;
};

struct StoryTimes {
    std::map<int, std::vector<double>> frames;  // in rising order, by node
    std::map<int, int> programs;
    double longestChange = 0;
};

/// A new player's way to the end, and the morning after the wrong verdict.
const StoryTimes& PlayedStory() {
    static const StoryTimes times = [] {
        StoryTimes played;
        for (const char* const script : {"story/whole_story.txt", "chapters/other_morning/playthrough.txt"}) {
            TimedStory story;
            story.Play(TestGame::Shipped(script));
            played.frames.merge(story.frames);
            played.programs.merge(story.programs);
            played.longestChange = std::max(played.longestChange, story.longestChange);
        }
        std::ranges::for_each(played.frames | std::views::values, std::ranges::sort);
        return played;
    }();
    return times;
}

/// The frame at that place among all of the node, from 0 to 1, as a share of the time that a headset allows for one.
double ShareAt(int node, double place) {
    const std::vector<double>& frames = PlayedStory().frames.at(node);
    return frames[static_cast<std::size_t>(place * static_cast<double>(frames.size() - 1))] / HeadsetFrame;
}

/// Those of the usual frame, after he has stopped halfway through the playthrough and done nothing for a while. That of
/// the other morning begins in the chapter before.
double AllocationsOfAQuietFrame(const Chapter& chapter) {
    TimedStory story(chapter);
    story.PlayUpTo(chapter.name == "other_morning" ? 0 : story.LineCount() / 2);
    story.Play("wait: 15");
    std::array<int, 601> counts;
    for (int& count : counts) {
        story.RunFrame();
        count = story.allocations;
    }
    std::ranges::nth_element(counts, counts.begin() + counts.size() / 2);
    return counts[counts.size() / 2];
}

#define MEASURE_CHAPTER(name, node, folder)                   \
    MEASURE(Story##name##MedianFrame, "aim 0.03") {           \
        return ShareAt(node, 0.5);                            \
    }                                                         \
    MEASURE(Story##name##99thPercentile, "aim 0.1") {         \
        return ShareAt(node, 0.99);                           \
    }                                                         \
    MEASURE(Story##name##LongestFrame, "aim 1") {             \
        return ShareAt(node, 1);                              \
    }                                                         \
    MEASURE(Story##name##ProgramsCompiledInPlay, "aim 0") {   \
        return PlayedStory().programs.at(node);               \
    }                                                         \
    MEASURE(Story##name##AllocationsOfAQuietFrame, "aim 0") { \
        return AllocationsOfAQuietFrame({node, folder});      \
    }

MEASURE_CHAPTER(LightPath, 100, "light_path")
MEASURE_CHAPTER(Prologue, 101, "prologue")
MEASURE_CHAPTER(Evening, 1101, "evening")
MEASURE_CHAPTER(Street, 1102, "street")
MEASURE_CHAPTER(Lighthouse, 1103, "lighthouse")
MEASURE_CHAPTER(Dream, 1201, "dream")
MEASURE_CHAPTER(Yard, 1202, "yard")
MEASURE_CHAPTER(Hearing, 1203, "hearing")
MEASURE_CHAPTER(OtherMorning, 1204, "other_morning")
MEASURE_CHAPTER(Credits, 1300, "credits")

MEASURE(StoryStartToTheTitle, "seconds, without the logo") {
    TimedStory story;
    story.Play("start: scene Title\ntitle:\nnot view is: faded");
    return story.elapsed / 1000;
}

MEASURE(StoryLongestChangeOfChapter, "seconds in which he sees nothing") {
    return PlayedStory().longestChange / 1000;
}

}  // namespace
}  // namespace Fennic::Solvane
