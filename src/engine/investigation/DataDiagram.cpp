/*
 * Indexes the diagram rows by id; the entries share them with `Data`.
 */
#include "engine/investigation/DataDiagram.h"

namespace Fennic::Velin {

void DataDiagram::MakeDictionary() {
    DiagramDic.clear();
    for (const Row& diagram : Data) {
        DiagramDic[diagram->Id] = diagram;
    }
}

}  // namespace Fennic::Velin
