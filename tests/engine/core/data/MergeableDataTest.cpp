/*
 * Runs the same tests on three kinds of table, because their rows name the index and the name
 * differently. They fix a difference that is easy to miss: merging parts keeps the first row of an
 * index, while the dictionary that a single part builds for itself keeps the last. The last test
 * checks the names of merged tables.
 */
#include "engine/core/data/MergeableDataHelper.h"

#include "TestWorld.h"
#include "engine/EngineTypes.h"
#include "engine/core/data/BaseDataGameStates.h"
#include "engine/core/data/DataCharacters.h"
#include "engine/state/DataStoryline.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

/// The index and the name of a row, whatever its table calls them.
struct SwitchRows {
    using Data = DataGameSwitches;
    static constexpr auto Index = &ParamGameStateBoolData::Index;
    static constexpr auto Name = &ParamGameStateBoolData::Name;
};
struct CharacterRows {
    using Data = DataCharacters;
    static constexpr auto Index = &DataCharacters::Param::Index;
    static constexpr auto Name = &DataCharacters::Param::IdentityName;
};
struct StorylineRows {
    using Data = DataStoryline;
    static constexpr auto Index = &ParamStoryline::SequenceIndex;
    static constexpr auto Name = &ParamStoryline::KeyName;
};

// Rows gives the table's type and two pointers to members, through which one test body can fill
// and read any of the tables. Another table needs such a struct and a place in AllRows.
template <class Rows>
class MergeableDataTest : public testing::Test {
protected:
    using Data = Rows::Data;

    // Creates a table with the rows in the order given and a null row at the end, so even an empty
    // list gives a part with one row to skip.
    static Host::Ref<Data> Part(std::initializer_list<std::pair<int, const char*>> rows) {
        const auto part = Host::Assets::Create<Data>("Part");
        for (const auto& [index, name] : rows) {
            auto& row = *part->Params.emplace_back(std::make_shared<typename Data::Row::element_type>());
            row.*Rows::Index = index;
            row.*Rows::Name = name;
        }
        part->Params.push_back(nullptr);  // content may leave rows out
        return part;
    }

    // Joins the names in order, so that one string shows both which rows were kept and where. It
    // dereferences each row, so the rows must not be null.
    static std::string Names(const std::vector<typename Data::Row>& rows) {
        std::string names;
        for (const auto& row : rows) {
            names += (*row).*Rows::Name;
        }
        return names;
    }

    TestWorld m_world{{.types = {RegisterEngineTypes}}};
};

using AllRows = testing::Types<SwitchRows, CharacterRows, StorylineRows>;
TYPED_TEST_SUITE(MergeableDataTest, AllRows);

// The fixture is a dependent base class here, so its members are found only through "this->".
TYPED_TEST(MergeableDataTest, TheFirstRowOfAnIndexWins) {
    // Of 7a, 3b, 7c, 3d and -1e, c and d repeat an index and are dropped, as are the three null
    // rows. That leaves "abe", with -1 as an ordinary index.
    const auto merged = MergeableDataHelper::CreateMergedData<typename TypeParam::Data>(
        {this->Part({{7, "a"}, {3, "b"}, {7, "c"}}), this->Part({}), this->Part({{3, "d"}, {-1, "e"}})});
    const auto& dictionary = merged->DictParams;
    EXPECT_EQ(this->Names(merged->Params), "abe");
    EXPECT_EQ(this->Names({dictionary->At(7), dictionary->At(3), dictionary->Find(-1)}), "abe");
    // For a missing index Find gives an empty row and At throws.
    EXPECT_FALSE(dictionary->Find(0));
    EXPECT_THROW(dictionary->At(0), Host::MissingKeyException);
}

TYPED_TEST(MergeableDataTest, TheDictionaryOfOnePartKeepsTheLast) {
    const auto part = this->Part({{7, "a"}, {3, "b"}, {7, "c"}});
    part->MakeDictionary();
    // The second row with index 7 takes the place of the first, so c comes before b.
    EXPECT_EQ(this->Names(part->DictParams->Rows()), "cb");
    // Params itself is unchanged and still has both rows with index 7.
    EXPECT_EQ(part->DictParams->Find(7), part->Params[2]);
}

TEST(MergedTable, IsNamedAfterItsType) {
    TestWorld world({.types = {RegisterEngineTypes}});
    // Merging no parts gives an empty table and not null. The storyline has its own merge
    // function, with a different name for the result.
    EXPECT_EQ(MergeableDataHelper::CreateMergedData<DataCharacters>({})->ObjectName(), "InternalDataCharacters");
    const auto storyline = DataStoryline::CreateMergedDataStoryline({});
    EXPECT_EQ(storyline->ObjectName(), "Internal Merged DataStoryline");
    EXPECT_EQ(storyline->ToString(), "DataStoryline (0 sequences)");
}

}  // namespace
}  // namespace Fennic::Velin
