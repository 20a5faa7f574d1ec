// The correlation diagrams of the probe log, at "Velin/Data/Diagram". Each is about a character, a sub quest or a case.
#pragma once

#include "engine/investigation/BaseDataInvestigation.h"

#include <map>

namespace Fennic::Velin {

HOST_ENUM(DiagramType, Character, SubQuest, Case)

/// One diagram. Other code calls this type `DataDiagram::Diagram`.
struct DataDiagramRow {
    HOST_TYPE(DataDiagramRow, void, HOST_FIELD(Id), HOST_FIELD(TextId), HOST_FIELD(ImageAddress), HOST_FIELD(SaveIndex),
              HOST_FIELD(TextId2), HOST_FIELD(ImageAddress2), HOST_FIELD(SaveIndex2), HOST_FIELD(Type),
              HOST_FIELD(Chapter))

    std::string Id;
    int TextId = 0;            // the title
    std::string ImageAddress;  // the thumbnail of its root subject
    int SaveIndex = 0;         // the switch that is on once the player has the diagram

    // The second title and image, which replace the first ones while the switch `SaveIndex2` is on. 0 for none.
    int TextId2 = 0;
    std::string ImageAddress2;
    int SaveIndex2 = 0;

    DiagramType Type = DiagramType::Character;
    int Chapter = 0;
};

class DataDiagram final : public BaseDataInvestigation<DataDiagramRow> {
    HOST_TYPE(DataDiagram, BaseDataInvestigation<DataDiagramRow>)

public:
    using Diagram = DataDiagramRow;
    using DiagramType = Velin::DiagramType;

    /// Rebuilds `DiagramDic`, the rows by their id. If several rows have the same id, the last one is used.
    void MakeDictionary();

    std::map<std::string, Row, std::less<>> DiagramDic;
};

}  // namespace Fennic::Velin
