// What the game remembers beyond single saved games: one record for each installation, the file "Global.vln".
#pragma once

#include "engine/state/PlayTime.h"
#include "engine/state/StateValues.h"

#include <memory>
#include <set>
#include <tuple>

namespace Fennic::Velin {

// Both sets hold just the indexes whose flag is on. An index that was never set therefore reads as
// false, and the count of cleared sub-quests is simply the size of its set.
struct StateVelin : PlayTime {
    bool GetSequenceReaded(int sequenceIndex) const { return ReadedSequences.contains(sequenceIndex); }
    void SetSequenceReaded(int sequenceIndex, bool flag);

    int GetClearedSubQuestCount() const { return static_cast<int>(ClearedSubQuestIndices.size()); }
    bool GetClearedSubQuestIndices(int subQuestIndex) const { return ClearedSubQuestIndices.contains(subQuestIndex); }
    void SetClearedSubQuestIndices(int subQuestIndex, bool flag);

    int GameVersion = 0;
    Host::DateTime DateFirstBoot;
    Host::DateTime DateLastSaved;
    // Created together with the record, so a new one already has an empty object to read and
    // write.
    std::shared_ptr<StateValues> Values = std::make_shared<StateValues>();
    std::set<int> ReadedSequences;
    std::set<int> ClearedSubQuestIndices;

    // The played time is inherited from PlayTime, and is listed here next to the record's own
    // members.
    static constexpr auto PackedFields =
        std::tuple(&StateVelin::GameVersion, &StateVelin::DateFirstBoot, &StateVelin::DateLastSaved,
                   &StateVelin::TimeDurationPlayed, &StateVelin::Values, &StateVelin::ReadedSequences,
                   &StateVelin::ClearedSubQuestIndices);
};

}  // namespace Fennic::Velin
