// The effects of the answers in a trial on its retry rate and its mental value, at "Velin/Data/Replay".
#pragma once

#include "engine/investigation/BaseDataInvestigation.h"

namespace Fennic::Velin {

/// Whether `MentalValue` is added to the current mental value, or replaces it.
HOST_ENUM(MentalType, Relative, Absolute)

/// The effect of one answer. Other code calls this type `DataReplay::ReplayParam`.
struct DataReplayRow {
    HOST_TYPE(DataReplayRow, void, HOST_FIELD(Id), HOST_FIELD(DependentId), HOST_FIELD(TrialId), HOST_FIELD(Sympathy),
              HOST_FIELD(MentalType), HOST_FIELD(MentalValue), HOST_FIELD(EditorLabel))

    /// Whether both rows have the same key.
    bool IsSame(const DataReplayRow& other) const;

    // The key of the row consists of these three ids.
    std::string Id;
    std::string DependentId;
    std::string TrialId;

    int Sympathy = 0;  // added to the retry rate, in tenths of a percent
    Velin::MentalType MentalType = Velin::MentalType::Relative;
    int MentalValue = 0;
    std::string EditorLabel;  // for authors only
};

class DataReplay final : public BaseDataInvestigation<DataReplayRow> {
    HOST_TYPE(DataReplay, BaseDataInvestigation<DataReplayRow>)

    using Key = std::string_view;

public:
    using ReplayParam = DataReplayRow;

    /// Gets the first row with this key. Returns false and a null row when there is none.
    bool TryGetParam(Key trialId, Key id, Key dependentId, Row& replayParam) const;

    /// Whether the row has this key.
    static bool IsSame(const ReplayParam& param, Key trialId, Key id, Key dependentId);
};

}  // namespace Fennic::Velin
