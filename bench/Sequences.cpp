// Running long lists of commands, and loading them.
#include "Bench.h"
#include "engine/core/SequenceRig.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/sequences/CommandCopyJob.h"
#include "engine/core/sequences/DataSequence.h"
#include "host/frame/Stopwatch.h"

#include <algorithm>

namespace {

using namespace Fennic::Velin;

/// Shows a picture, which has to be there.
class Show final : public Scripts::Step {
    HOST_TYPE(Show, Step)

    void InternalOnSequenceLoaded(SequenceReader& reader) override {
        // Asks for the picture called Name, so each of these commands also adds a preload while
        // its sequence loads.
        reader.PreloadSet()->AddPreload(PreloadDefine::StringType::Sprite, {Name, ReferenceFlag::Referenced});
    }
};

std::shared_ptr<SequenceProcessor> MakeLabels(EngineRig& engine, int count) {
    Script script("");
    for (int i = 0; i < count; ++i) {
        script.list.push_back(std::make_shared<CommandLogicLabel>());
    }
    return script.Load(engine);
}

void Play(EngineRig& engine, SequenceProcessor& processor) {
    // Starts playing once and runs frames until it is done; if it is done at once, no frame runs.
    for (const auto playing = processor.PlayAsync(); !playing.IsDone();) {
        engine.world.Run();
    }
}

constexpr int Many = 20'000;

/// The engine with one long sequence of the story.
struct LongSequence : SequenceRig {
    // Commands and WithShow are static because they are called for the base's arguments, before
    // this object exists. WithShow registers the type that the commands name in "$type".
    LongSequence() : SequenceRig({{1, R"("m_commandList": [)" + Commands() + "]"}}, "", WithShow()) {
        const auto loading = Host::Assets::LoadAsync<DataSequence>("Velin/Sequences/1");
        data = Finish(loading.Async());
    }

    static std::string Commands() {
        std::string text;
        for (int i = 0; i < Many; ++i) {
            // The comma goes before every entry except the first, as JSON allows none at the end.
            text += fmt::format(R"({}{{"$type": "Show", "Name": "Picture {}"}})", i ? "," : "", i);
        }
        return text;
    }
    static Fennic::Platform::RigOptions WithShow() {
        Fennic::Platform::RigOptions options;
        options.types.push_back([](Host::TypeRegistry& types) { types.Add<Show>(); });
        return options;
    }

    Host::Ref<DataSequence> data;
};

}  // namespace

MEASURE(CommandOfAHundredThousandByOneOfAThousand, "at most 1.5") {
    EngineRig engine;
    const auto large = MakeLabels(engine, 100'000);
    const auto small = MakeLabels(engine, 1000);
    return Bench::Ratio([&] { Play(engine, *large); },
                        [&] {
                            // A hundred times 1,000 commands equals the one list of 100,000, so
                            // the ratio stays near 1 unless a command costs more in a longer list.
                            for (int i = 0; i < 100; ++i) {
                                Play(engine, *small);
                            }
                        });
}

MEASURE(MainThreadByAllOfCopyingTwentyThousandCommands, "at most 0.1") {
    LongSequence engine;
    const auto reader = std::make_shared<SequenceReader>();
    const double begin = Bench::OwnMilliseconds();
    const auto loading = reader->ProcessRawSequenceAsync(1, engine.data);  // until the worker has it
    // Covers only what the call does before it returns; the rest is waited for below and not
    // counted.
    const double main = Bench::OwnMilliseconds() - begin;
    // The loading has to end first, or it would still be running beside the copy measured next.
    engine.Finish(loading);

    CommandCopyJob job{.SequenceName = "", .Commands = engine.data->CommandList().List, .Token = {}};
    const double copying = Bench::OwnMilliseconds();
    // Runs the job directly on this thread, so that its cost can be measured in the same way.
    job.Run();
    // With 1 ms for the call and 19 ms for copying, this gives 1 / 20, or 0.05.
    return main / (main + Bench::OwnMilliseconds() - copying);
}

MEASURE(LongestFrameOfLoadingThemByItsBudget, "no aim") {
    LongSequence engine;
    const auto reader = std::make_shared<SequenceReader>();
    double longest = 0;
    // Takes the longest single frame, not the sum, as one long frame is what a player notices.
    for (const auto loading = reader->ProcessRawSequenceAsync(1, engine.data); !loading.IsDone();) {
        const Host::Stopwatch watch;
        engine.world.Run();
        longest = std::max(longest, watch.Milliseconds());
    }
    // Above 1, some frame took longer than the threshold.
    return longest / VelinDefine::AsyncBusyThresholdMillseconds;
}
