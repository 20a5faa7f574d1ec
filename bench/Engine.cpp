// Reading switches, and encoding a saved game.
#include "Bench.h"
#include "engine/state/StateFile.h"
#include "host/base/Pack.h"
#include "host/base/Random.h"

#include <vector>

namespace {

using namespace Fennic::Velin;

/// Every other switch is on.
StateValues MakeValues(int switchesOn) {
    StateValues values;
    for (int i = 0; i < switchesOn; ++i) {
        // Three switches give the indexes 0, 2 and 4, so the range in use is twice as long as the
        // number of switches.
        values.SetSwitch(2 * i, true);
    }
    return values;
}

/// Reads a thousand switches here and there, half of them on.
void ReadSwitches(const StateValues& values, const std::vector<int>& indexes) {
    // The sum gives every read a use; otherwise the compiler could leave the reads out.
    int count = 0;
    for (const int index : indexes) {
        count += values.GetSwitch(index);
    }
    Bench::Keep(count);
}

// The number of indexes does not depend on the range, so both sides read equally often and only
// the size of the values differs.
std::vector<int> SomeIndexes(int end) {
    std::vector<int> indexes(1000);
    for (int& index : indexes) {
        index = Host::Random::Int(0, end);
    }
    return indexes;
}

StateFile MakeFile(int sequences) {
    StateFile file;
    for (int i = 0; i < sequences; ++i) {
        // The sequences are numbered 0, 7, 14 and so on, with gaps between them.
        const auto state = file.GetSequenceState(i * 7);
        state->Values->SetSwitch(i, true);
        state->Values->SetVariable(i, i);
        state->SetExamineCount(i, 3);
    }
    return file;
}

}  // namespace

MEASURE(SwitchOfTenThousandByOneOfTen, "at most 5") {
    const StateValues many = MakeValues(10'000);
    const StateValues few = MakeValues(10);
    // The end is twice the number of switches that are on, here and for the few, so about half of
    // the reads find one.
    const std::vector<int> ofMany = SomeIndexes(20'000);
    const std::vector<int> ofFew = SomeIndexes(20);
    return Bench::Ratio([&] { ReadSwitches(many, ofMany); }, [&] { ReadSwitches(few, ofFew); });
}

MEASURE(SequenceStateOfTwoThousandEncodedByOneOfTwoHundred, "at most 1.5") {
    const StateFile large = MakeFile(2000);
    const StateFile small = MakeFile(200);
    return Bench::Ratio([&] { Bench::Keep(Host::PackWriter::ToBytes(large)); },
                        [&] {
                            // Ten small files hold as many sequences as the large one, so a cost
                            // that grows evenly gives a ratio of 1.
                            for (int i = 0; i < 10; ++i) {
                                Bench::Keep(Host::PackWriter::ToBytes(small));
                            }
                        });
}
