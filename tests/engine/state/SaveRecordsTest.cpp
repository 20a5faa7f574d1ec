/*
 * Checks that save records are written to exact bytes and read back from whole, shorter, longer
 * and damaged data. Decode and Encode turn hex text into records and back, so expectations can be
 * written as bytes. The remaining tests work on the records in memory: time played, counters, the
 * stack of locations and the states of sequences.
 */
#include "HexText.h"
#include "engine/state/StateConfig.h"
#include "engine/state/StateFile.h"
#include "engine/state/StateVelin.h"
#include "host/base/Errors.h"
#include "host/base/Pack.h"

#include <gtest/gtest.h>

#include <sys/resource.h>

namespace Fennic::Velin {
namespace {

// The offset is 540 minutes, nine hours ahead. The ticks count local time, which the clock test
// below has to allow for.
const Host::DateTime Tokyo =
    Host::DateTime::Of({.year = 2024, .month = 1, .day = 2, .hour = 3, .minute = 4, .second = 5}, 540);
const std::string TokyoBytes = "92 d6 ff 65 93 7d 25 cd 02 1c";

const std::string Zero = "ca 00 00 00 00";
// The packed form of a location nobody has set, as a new storyline holds it.
const std::string NoLocation = "95 ff a0 00 93 " + Zero + " " + Zero + " " + Zero +  //
                               " 94 " + Zero + " " + Zero + " " + Zero + " " + Zero;

template <class T>
std::shared_ptr<T> Decode(const std::string& hex) {
    return Host::PackReader::Read<std::shared_ptr<T>>(FromHex(hex));
}

template <class T>
std::string Encode(const T& record) {
    return Hex(Host::PackWriter::ToBytes(record));
}

// The peak never falls, so a difference between two calls shows how far the work between them
// pushed it up. On Linux the unit is kilobytes.
long PeakKilobytes() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return usage.ru_maxrss;
}

TEST(SaveRecords, HaveTheirExactBytes) {
    // Comparing bytes in both directions needs no equality operator on the records, and it catches
    // a member that is written but not read.
    const auto expectBothWays = []<class T>(const std::shared_ptr<T>& record, const std::string& hex) {
        EXPECT_EQ(Encode(record), hex);
        EXPECT_EQ(Encode(Decode<T>(hex)), hex);
    };
    expectBothWays(std::make_shared<StateConfig>(),
                   "96 00 00 00 c3 c2 96 00 ca 3f 40 00 00 00 c3 ca 41 f0 00 00 ca 43 34 00 00");
    expectBothWays(std::make_shared<StateValues>(), "92 c0 c0");
    expectBothWays(StateStoryline().CurrentLocation, NoLocation);
    // A null pointer has a form of its own and comes back as null.
    expectBothWays(std::shared_ptr<StateSequence>(), "c0");

    const auto file = std::make_shared<StateFile>();
    file->GameVersion = 1;
    file->DateCreated = file->DateLastSaved = Tokyo;
    file->CurrentChapter = 1;
    expectBothWays(file, "9c 01 " + TokyoBytes + " " + TokyoBytes + " 00 01 00 92 " + NoLocation +
                             " 90 92 c0 c0 80 80 92 c0 c0 80");

    // Called for its effect: asking for a state that does not exist creates it, so an untouched
    // one is saved as well.
    file->GetSequenceState(300);
    file->GetSequenceState(-1)->Values->SetSwitch(5, true);
    file->GetSequenceState(-1)->SetExamineCount(7, 2);
    expectBothWays(file, "9c 01 " + TokyoBytes + " " + TokyoBytes + " 00 01 00 92 " + NoLocation +
                             " 90 92 c0 c0 80 82 ff 95 ff ff 92 91 05 c0 90 81 07 02 cd 01 2c 95 ff ff 92 c0 c0 90 80"
                             " 92 c0 c0 80");
}

TEST(SaveRecords, OfOtherBuildsAreUnderstood) {
    // The data ends before the storyline. Members it does not reach keep the values of a new
    // record, such as sequence -1.
    const auto older = Decode<StateFile>("96 01 " + TokyoBytes + " " + TokyoBytes + " 05 01 00");
    EXPECT_EQ(older->DateCreated, Tokyo);
    EXPECT_EQ(older->TimeDurationPlayed, Host::Duration{5});
    EXPECT_EQ(older->Storyline->CurrentLocation->SequenceIndex, -1);
    EXPECT_FALSE(older->Values->Switches);
    EXPECT_TRUE(older->SequenceStates.empty());

    const std::string known = "01 " + TokyoBytes + " " + TokyoBytes + " 05 92 91 07 c0 91 64 90";
    // Both records share the known part. The additional members at the end are skipped, and
    // writing the record again leaves them out.
    const auto newer = Decode<StateVelin>("99 " + known + " 81 01 81 02 c3 a1 78");
    EXPECT_TRUE(newer->GetSequenceReaded(100));
    EXPECT_EQ(Encode(newer), "97 " + known);

    // A location read from an empty record has sequence 0, unlike the -1 of a location in a new
    // storyline.
    EXPECT_EQ(Decode<StateLocation>("90")->SequenceIndex, 0);
    // A rotation that is absent reads as four zeros and not as the identity. With three components
    // given, the fourth, w, is 0.
    EXPECT_EQ(Decode<StateLocation>("93 05 a1 61 02")->SpawnRotation, glm::quat(0, 0, 0, 0));
    EXPECT_EQ(Decode<StateLocation>("95 05 a1 61 02 93 01 02 03 93 01 02 03")->SpawnRotation, glm::quat(0, 1, 2, 3));
    // The number is taken over as it is, here 12.
    EXPECT_EQ(Decode<StateConfig>("91 0c")->LanguageText, static_cast<Language>(12));
    EXPECT_EQ(Decode<StateStoryline>("92 c0 c0")->CurrentLocation, nullptr);
    EXPECT_TRUE(Decode<StateSequence>("95 00 00 c0 c0 c0")->ExamineCounts.empty());
}

TEST(SaveRecords, DamagedOnesAreRefusedByName) {
    // Measured before the cases, so that a reader which reserves room for the length a record
    // claims would show up at the end.
    const long memory = PeakKilobytes();
    const struct {
        const char* damage;
        std::string hex;
    } cases[] = {
        {"cut off in the middle", "9c 01 " + TokyoBytes},
        {"a huge array", "dd ff ff ff ff"},
        {"a huge array inside", "9c 01 " + TokyoBytes + " " + TokyoBytes + " 00 01 00 92 c0 dd ff ff ff ff"},
        {"nested without end", Hex(Host::Bytes(100'000, 0x91))},
        {"a nil rotation", "97 01 " + TokyoBytes + " " + TokyoBytes + " 00 01 00 92 95 01 a0 00 93 00 00 00 c0 90"},
        {"a date of three elements", "92 01 93 d6 ff 65 93 7d 25 cd 02 1c 00"},
        {"text for a number", "91 a1 61"},
        {"a number beyond 32 bits", "91 cf 00 00 00 01 00 00 00 00"},
    };
    for (const auto& [damage, hex] : cases) {
        try {
            Decode<StateFile>(hex);
            ADD_FAILURE() << damage;
        } catch (const Host::SerializationException& failure) {
            // The error names the outermost record, even when the damage is in a record inside it.
            // An exception of another kind is not caught here and fails the test.
            EXPECT_EQ(failure.Type(), "StateFile") << damage;
        }
    }
    EXPECT_LT(PeakKilobytes() - memory, 50'000);
}

TEST(SaveRecords, CountTheTimePlayedByAnyClock) {
    StateFile file;
    file.DateLastCalculatedPlayTime = Tokyo;
    const auto played = [&](std::int64_t seconds, std::int16_t offsetMinutes) {
        // Sets the clock to a moment given in seconds after Tokyo, seen from another offset. At
        // offset 0 the local ticks are 540 * 60 = 32,400 seconds lower for the same moment.
        Host::DateTime::SetNow(Host::DateTime{
            .ticks = Tokyo.ticks + (seconds + (offsetMinutes - 540) * 60) * Host::Duration::TicksPerSecond,
            .offsetMinutes = offsetMinutes});
        file.RecalculateTimePlayed();
        return file.TimeDurationPlayed.WholeSeconds();
    };
    EXPECT_EQ(played(100, 540), 100);
    // The change of offset adds nothing by itself: 60 seconds have passed since the last call, and
    // 100 + 60 = 160.
    EXPECT_EQ(played(160, 0), 160);    // the player has flown to London
    EXPECT_EQ(played(-3600, 0), 160);  // and set the clock back
    // A clock set back adds nothing, but counting goes on from the new time, so the next ten
    // seconds make 170.
    EXPECT_EQ(played(-3590, 0), 170);
}

TEST(SaveRecords, StopCountingAtTheGreatestNumber) {
    constexpr int Most = std::numeric_limits<int>::max();
    constexpr Host::Duration Longest{std::numeric_limits<std::int64_t>::max()};
    StateFile file;
    // Five ticks below the limit, so the elapsed time cannot fit. The sum must stop there and not
    // wrap round to a negative one.
    file.TimeDurationPlayed = Longest - Host::Duration{5};
    file.RecalculateTimePlayed();
    EXPECT_EQ(file.TimeDurationPlayed, Longest);

    StateSequence sequence;
    sequence.ExamineCounts = {{1, Most}, {2, Most}};
    sequence.AddExamineCount(1, 1);
    EXPECT_EQ(sequence.GetExamineCount(1), Most);
    // Adding up the two full counters is limited in the same way as counting in one of them.
    EXPECT_EQ(sequence.GetTotalExamined(), Most);
}

TEST(SaveRecords, StorylineReturnsToWhereItWas) {
    StateStoryline storyline(100);
    const auto first = storyline.CurrentLocation;
    // The present location goes onto the stack and the new one takes its place.
    storyline.StackLocation(std::make_shared<StateLocation>(200));
    EXPECT_EQ(storyline.ToString(),
              "Loc:Loc[SqID:200, Scene:, Spawn:(0, (0.00, 0.00, 0.00))],Stacks:1,"
              "[Loc[SqID:100, Scene:, Spawn:(0, (0.00, 0.00, 0.00))]]");
    std::shared_ptr<StateLocation> location;
    EXPECT_TRUE(storyline.TryPopLocation(location));
    // The very same object comes back, not a copy.
    EXPECT_EQ(location, first);
    EXPECT_FALSE(storyline.TryPopLocation(location));
    // On an empty stack the argument is cleared, and the current location is left alone.
    EXPECT_EQ(location, nullptr);
    EXPECT_EQ(storyline.CurrentLocation, first);
}

TEST(SaveRecords, SequencesCountExaminations) {
    StateFile file;
    const auto sequence = file.GetSequenceState(100);
    EXPECT_EQ(file.GetSequenceState(100), sequence);
    sequence->SetExamineCount(1, 0);
    sequence->AddExamineCount(2, 3);
    sequence->AddExamineCount(2, 1);
    sequence->AddExamineCount(5, 2);
    sequence->SetExamineCount(5, 0);
    // Setting 0 for an index not yet counted adds no entry, so 1 is absent. Index 5 had a count
    // before and keeps its entry at 0.
    EXPECT_EQ(sequence->GetSavedExamineIndexes(), (std::vector{2, 5}));
    EXPECT_TRUE(sequence->GetIsExaminedOnce(2) && !sequence->GetIsExaminedOnce(5));
    // 3 + 1 for index 2, and nothing from index 5.
    EXPECT_EQ(sequence->GetTotalExamined(), 4);
}

}  // namespace
}  // namespace Fennic::Velin
