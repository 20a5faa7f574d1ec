// The facts that the player can combine into subjects, at "Velin/Data/FactCombination", and the list of fact items, at
// "Velin/Data/Fact".
#pragma once

#include "engine/investigation/BaseDataInvestigation.h"

namespace Fennic::Velin {

/// One fact that can be combined with a subject. Other code calls this type `DataFactCombination::FactCombination`.
struct DataFactCombinationRow {
    HOST_TYPE(DataFactCombinationRow, void, HOST_FIELD(Id), HOST_FIELD(SubjectId), HOST_FIELD(Priority),
              HOST_FIELD(SaveIndex), HOST_FIELD(TextId), HOST_FIELD(ImageAddress), HOST_FIELD(Chapter))

    std::string Id;  // id of the inventory item that the player uses
    std::string SubjectId;
    int Priority = 0;          // order in which the facts of a subject are combined: 0, 1, 2, ...
    int SaveIndex = 0;         // the switch that is on once the fact is combined
    int TextId = 0;            // replaces the subject's title once combined
    std::string ImageAddress;  // replaces the subject's thumbnail once combined
    int Chapter = 0;
};

class DataFactCombination final : public BaseDataInvestigation<DataFactCombinationRow> {
    HOST_TYPE(DataFactCombination, BaseDataInvestigation<DataFactCombinationRow>)

public:
    using FactCombination = DataFactCombinationRow;

    /// Returns the facts of a subject, sorted by `Priority`. Facts with the same priority keep the order of the table.
    Rows GetList(std::string_view subjectId) const {
        Rows facts = RowsWith(Data, &FactCombination::SubjectId, subjectId);
        std::ranges::stable_sort(facts, {}, &FactCombination::Priority);
        return facts;
    }
};

/// One fact item. Other code calls this type `DataFact::FactParam`. The engine loads these rows, but does not use them.
struct DataFactRow {
    HOST_TYPE(DataFactRow, void, HOST_FIELD(Id), HOST_FIELD(TextID), HOST_FIELD(ImageId), HOST_FIELD(ModelId),
              HOST_FIELD(SubjectId1), HOST_FIELD(SubjectSequenceId1), HOST_FIELD(SubjectId2),
              HOST_FIELD(SubjectSequenceId2), HOST_FIELD(SubjectId3), HOST_FIELD(SubjectSequenceId3))

    std::string Id;
    std::string TextID;
    std::string ImageId;
    std::string ModelId;
    std::string SubjectId1;
    std::string SubjectSequenceId1;
    std::string SubjectId2;
    std::string SubjectSequenceId2;
    std::string SubjectId3;
    std::string SubjectSequenceId3;
};

class DataFact final : public BaseDataInvestigation<DataFactRow> {
    HOST_TYPE(DataFact, BaseDataInvestigation<DataFactRow>)

public:
    using FactParam = DataFactRow;
};

}  // namespace Fennic::Velin
