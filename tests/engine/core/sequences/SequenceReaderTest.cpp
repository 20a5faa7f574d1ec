/*
 * Loads sequences from JSON and from containers made in the tests, and checks the command list the
 * reader hands out. Sequence data goes into the rig as text; the reader then drops what cannot be
 * read, brings older commands up to date, merges in inserted ones and reports which further
 * sequences are needed. Loading is asynchronous, so results are read after engine.Finish has
 * returned. WithKinds makes the command types declared here known to the JSON loader.
 */
#include "engine/core/sequences/SequenceReader.h"

#include "engine/core/SequenceRig.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/sequences/DataSequence.h"
#include "host/frame/Stopwatch.h"

#include <gtest/gtest.h>

#include <ranges>

namespace Fennic::Velin {
namespace {

/// Its parameters have changed since the first version.
class Renewed final : public Scripts::Step {
    HOST_TYPE(Renewed, Step)
public:
    int CommandVersion() const override { return 1; }

private:
    // Called on loading when the stored version differs from CommandVersion. The suffix makes this
    // visible: a, stored without a version, becomes a-0, while b with version 1 stays b.
    void InternalOnVersionChanged(int oldVersion) override { Name += fmt::format("-{}", oldVersion); }
};

// Can be made from JSON by its name, but throws as soon as its version is asked for, so it fails
// in the middle of loading.
class Broken final : public Scripts::Step {
    HOST_TYPE(Broken, Step)
public:
    int CommandVersion() const override { throw Host::NotImplementedException("Nobody made it."); }
};

Platform::RigOptions WithKinds(Platform::RigOptions options = {}) {
    options.types.push_back([](Host::TypeRegistry& types) { types.Add<Renewed, Broken>(); });
    return options;
}

/// "a b c"
std::string NamesOf(const ListOfCommands& commands) {
    const auto toName = [](const auto& command) {
        const auto* const step = dynamic_cast<const Scripts::Step*>(command.get());
        return step ? step->Name : "?";
    };
    return fmt::format("{}", fmt::join(commands | std::views::transform(toName), " "));
}

TEST(SequenceReader, SaysWhichSequenceIsMissing) {
    SequenceRig engine({});
    const auto reader = std::make_shared<SequenceReader>();
    // FAIL returns from the test, so the status below is checked once the expected exception has
    // been caught.
    try {
        engine.Finish(reader->LoadSequenceWithIndexAsync(77));
        FAIL();
    } catch (const FailedToLoadSequenceException& e) {
        EXPECT_EQ(e.Message(), "Sequence '77' loading failed. (Sequence is not found.)");
    }
    EXPECT_EQ(reader->Status(), SequenceReader::StatusType::Failed);
}

TEST(SequenceReader, CopiesWhatCanBeRead) {
    SequenceRig engine({{5, R"("m_commandList": [
                            {"$type": "Renewed", "Name": "a"}, {"$type": "Broken"}, {"$type": "Unheard"},
                            {"$type": "Renewed", "Name": "b", "m_serializeVersion": 1, "m_isEnabled": false}],
                            "GeneralOption": {"DefaultAvatarIndex": 4})"}},
                       "", WithKinds());
    const auto reader = std::make_shared<SequenceReader>();
    engine.Finish(reader->LoadSequenceWithIndexAsync(5));
    EXPECT_EQ(NamesOf(reader->Commands()), "a-0 b");
    EXPECT_EQ(reader->Commands()[0]->SerializeVersion(), 1);
    EXPECT_FALSE(reader->Commands()[1]->IsEnabled());
    EXPECT_EQ(reader->PreloadSet()->GetPreloads(PreloadDefine::IntType::Avatar), std::vector{4});

    engine.world.Run();  // brings what the worker has logged
    const std::string log = fmt::format("{}", fmt::join(engine.log, "\n"));
    EXPECT_NE(log.find("command 1 [Broken] is left out: NotImplementedException: Nobody made it."), std::string::npos)
        << log;
    EXPECT_NE(log.find("command 2 is left out"), std::string::npos) << log;

    // The upgrade was made on the reader's copy: the loaded data still holds a under its old name
    // and with version 0.
    const ListOfCommands& own = reader->SequenceData()->CommandList().List;
    EXPECT_EQ(dynamic_cast<Scripts::Step&>(*own[0]).Name, "a");
    EXPECT_EQ(own[0]->SerializeVersion(), 0);
}

TEST(SequenceReader, PutsOthersInBetween) {
    Platform::RigOptions options = WithKinds();
    options.catalogue = R"(, {"address": "More", "file": "more.json", "type": "DataInsertToSequence"})";
    options.files = {{"more.json", R"({"m_commandList": [{"$type": "Broken"}, )" + Steps("x, y, z, far, late") +
                                       R"(], "m_commandIndexList": [2, 5, 0, 99]})"}};
    SequenceRig engine({{5, R"("m_insertSequence": "More", "m_commandList": [)" + Steps("a, b, c, d") + "]"}}, "",
                       options);
    const auto reader = std::make_shared<SequenceReader>();
    engine.Finish(reader->LoadSequenceWithIndexAsync(5));
    // Broken drops out before commands and indices are paired, so 2, 5, 0 and 99 belong to x, y, z
    // and far. They go one after another into the growing list: x at 2 makes it five long, so 5 is
    // then the end, where y goes, and z at 0 comes in front. 99 lies outside and late has no
    // index, so both are left out.
    EXPECT_EQ(NamesOf(reader->Commands()), "z a b x c d y");
}

TEST(SequenceReader, RunsTheCommandsOfComponentsButNeverThoseOfAssets) {
    SequenceRig engine({});
    const auto asset = Host::Assets::Create<DataSequenceMinimal>("Small");
    struct Component final : Script {
        explicit Component(const Host::Ref<DataSequenceMinimal>& asset) : Script("a"), m_asset(asset) {}
        CommandListSource CommandList() const override {
            return m_asset ? m_asset->CommandList() : Script::CommandList();
        }
        Host::Ref<DataSequenceMinimal> m_asset;
    };
    const auto step = std::make_shared<Scripts::Step>();
    // List refers to the asset's own list, so the push reaches the asset itself.
    const_cast<ListOfCommands&>(asset->CommandList().List).push_back(step);

    SequenceReader reader;
    Component playing(asset);
    for (ICommandContainer* const container : std::initializer_list<ICommandContainer*>{asset.Get(), &playing}) {
        engine.Finish(reader.LoadFromCommandContainerAsync(*container));
        ASSERT_EQ(reader.Commands().size(), 1u);
        // The commands are copied even when a component merely passes the asset's list on. A
        // component's own commands are used as they are, as the last part shows.
        EXPECT_NE(reader.Commands()[0], step);
    }
    Component own(nullptr);
    engine.Finish(reader.LoadFromCommandContainerAsync(own));
    EXPECT_EQ(reader.Commands(), own.list);
    EXPECT_EQ(reader.GetTargetScenarioTextIndex(), 7);
}

TEST(SequenceReader, KnowsWhatFollows) {
    using Required = SequenceReader::ParamRequestAdditionalSequence;
    using enum Required::ReasonType;
    SequenceRig engine({{5, R"("NextIndexOptions": [{"NextPreload": "Reserve"}, {}, {"NextPreload": "Seemless"}],
                               "DefaultNextOptions": {"NextPreload": "GameOver"},
                               "m_commandList": [{"$type": "Nest", "Sequence": {"SourceIndex": 8}},
                                                 {"$type": "Nest", "Sequence": {"SourceIndex": 8}},
                                                 {"$type": "Nest", "Sequence": {"SourceIndex": 6}},
                                                 {"$type": "Nest", "Sequence": {"UseNextList": true, "SourceIndex": 1}},
                                                 {"$type": "Nest", "Sequence": {"UseNextList": true, "SourceIndex": 9}}])"}},
                       R"({"SequenceIndex": 5, "NextTarget": [6, 7, 6, 9]})");
    SequenceReader reader;
    engine.Finish(reader.LoadSequenceWithIndexAsync(5));
    // 6 comes from positions 0 and 2 of NextTarget; 7 has no preload option there, and 9 falls
    // under the default, game over. Of the nested ones, 8 is listed once, 6 adds nothing to its
    // two entries, list position 1 gives 7, and position 9 lies outside the four targets, hence
    // -1.
    EXPECT_EQ(reader.RequiredSequences(),
              (std::vector<Required>{{6, NextPreload}, {6, NextSeemless}, {8, Nested}, {7, Nested}, {-1, Nested}}));
    EXPECT_FALSE(reader.IsEndOfStory(0));
    EXPECT_TRUE(reader.IsEndOfStory(3));   // game over
    EXPECT_TRUE(reader.IsEndOfStory(-1));  // no node
    EXPECT_TRUE(reader.IsNextSeemless(2));
    EXPECT_FALSE(reader.IsNextSeemless(0));
}

TEST(SequenceReader, TakesItsTime) {
    SequenceRig engine({});
    Script script("label a, label a, x, label b");
    int prepared = 0;
    struct Slow final : Scripts::Step {
        explicit Slow(int& prepared) : m_prepared(prepared) {}
        void InternalOnSequenceLoaded(SequenceReader& reader) override {
            // The three commands move the clock to 5, 10 and 15, so the limit is passed after the
            // second, and the third is left for later. Labels can already be looked up here: of
            // two equal ones the first counts, and an unknown one gives -1.
            Host::Stopwatch::SetNow(++m_prepared * 5.0);
            EXPECT_EQ(reader.GetLabelPointer("a").Index, 0);
            EXPECT_EQ(reader.GetLabelPointer("c").Index, -1);
        }
        int& m_prepared;
    };
    for (int i = 0; i < 3; ++i) {
        script.list.push_back(std::make_shared<Slow>(prepared));
    }
    Host::Stopwatch::SetNow(0);
    SequenceReader reader;
    const auto loading = reader.LoadFromCommandContainerAsync(script);
    EXPECT_EQ(prepared, 2);  // more than six milliseconds
    engine.Finish(loading);
    EXPECT_EQ(prepared, 3);
    // The set time is static and would otherwise stay in force for the tests that follow.
    Host::Stopwatch::SetNow(std::nullopt);
}

}  // namespace
}  // namespace Fennic::Velin
