/*
 * Stores the yes-or-no flags of the global record as set membership. A true flag inserts the index
 * and a false one erases it, so repeating a call changes nothing.
 */
#include "engine/state/StateVelin.h"

namespace Fennic::Velin {
namespace {

void SetMember(std::set<int>& set, int index, bool flag) {
    if (flag) {
        set.insert(index);
    } else {
        set.erase(index);
    }
}

}  // namespace

void StateVelin::SetSequenceReaded(int sequenceIndex, bool flag) {
    SetMember(ReadedSequences, sequenceIndex, flag);
}

void StateVelin::SetClearedSubQuestIndices(int subQuestIndex, bool flag) {
    SetMember(ClearedSubQuestIndices, subQuestIndex, flag);
}

}  // namespace Fennic::Velin
