// The subjects of the diagrams, at "Velin/Data/Subject", and their descriptions, at "Velin/Data/SubjectInfo". The
// subjects of a diagram form a tree, whose root stands for the diagram itself.
#pragma once

#include "engine/investigation/BaseDataInvestigation.h"
#include "engine/investigation/SubjectLook.h"

#include <map>

namespace Fennic::Velin {

/// Everywhere called `DataSubject::Subject`. Its links to other rows do not own them.
class DataSubjectRow {
    HOST_TYPE(DataSubjectRow, void, HOST_FIELD(Id), HOST_FIELD(Parent), HOST_FIELD(DiagramId), HOST_FIELD(Order),
              HOST_FIELD(ObtainSaveIndex), HOST_FIELD(ReadSaveIndex), HOST_FIELD(TextId), HOST_FIELD(ImageAddress),
              HOST_FIELD(ImageType), HOST_FIELD(DisplaySize), HOST_FIELD(Chapter))

    using Row = std::shared_ptr<DataSubjectRow>;

public:
    bool IsRoot() const { return Parent.empty(); }

    /// The children by their `Order`. There are none before `DataSubject::MakeLeafs`.
    std::vector<Row> Leafs() const;
    void SetLeafs(const std::vector<Row>& leafs) { m_leafs.assign(leafs.begin(), leafs.end()); }

    /// Empty for a root, when `Parent` names no row, and before `DataSubject::MakeParent`.
    Row ParentNode() const { return m_parentNode.lock(); }
    void SetParent(const Row& parentNode) { m_parentNode = parentNode; }

    std::string Id;
    std::string Parent;  // the id of the subject above; empty for a root
    std::string DiagramId;
    int Order = 0;             // among its siblings, ascending
    int ObtainSaveIndex = 0;   // the switch that marks it obtained
    int ReadSaveIndex = 0;     // the switch that marks it read
    int TextId = 0;            // the title
    std::string ImageAddress;  // the thumbnail
    SubjectImageType ImageType = SubjectImageType::Type1;
    SubjectDisplaySize DisplaySize = SubjectDisplaySize::Small;
    int Chapter = 0;

private:
    std::vector<std::weak_ptr<DataSubjectRow>> m_leafs;
    std::weak_ptr<DataSubjectRow> m_parentNode;
};

class DataSubject final : public BaseDataInvestigation<DataSubjectRow> {
    HOST_TYPE(DataSubject, BaseDataInvestigation<DataSubjectRow>)

public:
    using Subject = DataSubjectRow;
    using ImageType = SubjectImageType;
    using DisplaySize = SubjectDisplaySize;

    /// The subjects of a diagram, in the order of the table.
    Rows GetList(std::string_view diagramId) const { return RowsWith(Data, &Subject::DiagramId, diagramId); }

    /// Those of `subjects` that lie directly below `subjectId`, by their `Order`. An empty id has none.
    static Rows GetChilds(std::string_view subjectId, const Rows& subjects);

    /// The subjects above one, the nearest first. Stops at a missing parent, and where the links form a circle.
    static Rows GetAncestors(const Subject& subject);

    /// Link each row to its children, of whatever diagram, and to the first row that has the id of its parent.
    void MakeLeafs();
    void MakeParent();
};

/// One line that describes a subject. Everywhere called `DataSubjectInfo::SubjectInfo`.
struct DataSubjectInfoRow {
    HOST_TYPE(DataSubjectInfoRow, void, HOST_FIELD(Id), HOST_FIELD(SubjectId), HOST_FIELD(Order),
              HOST_FIELD(ObtainSaveIndex), HOST_FIELD(ReadSaveIndex), HOST_FIELD(TextId), HOST_FIELD(Chapter))

    std::string Id;
    std::string SubjectId;
    int Order = 0;            // for authors only: descriptions keep the order of the table
    int ObtainSaveIndex = 0;  // the switch that marks it obtained
    int ReadSaveIndex = 0;    // the switch that marks it read
    int TextId = 0;
    int Chapter = 0;
};

class DataSubjectInfo final : public BaseDataInvestigation<DataSubjectInfoRow> {
    HOST_TYPE(DataSubjectInfo, BaseDataInvestigation<DataSubjectInfoRow>)

public:
    using SubjectInfo = DataSubjectInfoRow;

    /// The descriptions of a subject, in the order of the table.
    Rows GetList(std::string_view subjectId) const { return RowsWith(Data, &SubjectInfo::SubjectId, subjectId); }

    /// The same list, as of the last `MakeSubjectToInfoDictionary`. Null when the subject has no description.
    const Rows* GetInfoBySubjectId(std::string_view subjectId) const;
    void MakeSubjectToInfoDictionary();

private:
    std::map<std::string, Rows, std::less<>> m_subjectToInfoDic;
};

}  // namespace Fennic::Velin
