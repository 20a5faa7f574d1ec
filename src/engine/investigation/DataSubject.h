// The subjects of the diagrams, at "Velin/Data/Subject", and their descriptions, at "Velin/Data/SubjectInfo". The
// subjects of a diagram form a tree, whose root stands for the diagram itself.
#pragma once

#include "engine/investigation/BaseDataInvestigation.h"
#include "engine/investigation/SubjectLook.h"

#include <map>

namespace Fennic::Velin {

/// One subject. Other code calls this type `DataSubject::Subject`. Links to other rows do not keep these alive.
class DataSubjectRow {
    HOST_TYPE(DataSubjectRow, void, HOST_FIELD(Id), HOST_FIELD(Parent), HOST_FIELD(DiagramId), HOST_FIELD(Order),
              HOST_FIELD(ObtainSaveIndex), HOST_FIELD(ReadSaveIndex), HOST_FIELD(TextId), HOST_FIELD(ImageAddress),
              HOST_FIELD(ImageType), HOST_FIELD(DisplaySize), HOST_FIELD(Chapter))

    using Row = std::shared_ptr<DataSubjectRow>;

public:
    bool IsRoot() const { return Parent.empty(); }

    /// The children, sorted by `Order`. Empty before `DataSubject::MakeLeafs`.
    std::vector<Row> Leafs() const;
    void SetLeafs(const std::vector<Row>& leafs) { m_leafs.assign(leafs.begin(), leafs.end()); }

    /// The row of the parent. Null for a root, if `Parent` is an unknown id, and before `DataSubject::MakeParent`.
    Row ParentNode() const { return m_parentNode.lock(); }
    void SetParent(const Row& parentNode) { m_parentNode = parentNode; }

    std::string Id;
    std::string Parent;  // id of the parent subject; empty for a root
    std::string DiagramId;
    int Order = 0;             // position among its siblings, ascending
    int ObtainSaveIndex = 0;   // the switch that is on once it is obtained
    int ReadSaveIndex = 0;     // the switch that is on once it is read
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

    /// Returns the subjects of the list whose parent is `subjectId`, sorted by `Order`. None for an empty id.
    static Rows GetChilds(std::string_view subjectId, const Rows& subjects);

    /// Returns the ancestors of a subject, beginning with its parent. Stops at a missing parent, and if the links form
    /// a loop.
    static Rows GetAncestors(const Subject& subject);

    /// Link each row to its children (of any diagram), and to its parent. If several rows have the parent's id, the
    /// first one is used.
    void MakeLeafs();
    void MakeParent();
};

/// One description of a subject. Other code calls this type `DataSubjectInfo::SubjectInfo`.
struct DataSubjectInfoRow {
    HOST_TYPE(DataSubjectInfoRow, void, HOST_FIELD(Id), HOST_FIELD(SubjectId), HOST_FIELD(Order),
              HOST_FIELD(ObtainSaveIndex), HOST_FIELD(ReadSaveIndex), HOST_FIELD(TextId), HOST_FIELD(Chapter))

    std::string Id;
    std::string SubjectId;
    int Order = 0;            // only for authors; descriptions keep the order of the table
    int ObtainSaveIndex = 0;  // the switch that is on once it is obtained
    int ReadSaveIndex = 0;    // the switch that is on once it is read
    int TextId = 0;
    int Chapter = 0;
};

class DataSubjectInfo final : public BaseDataInvestigation<DataSubjectInfoRow> {
    HOST_TYPE(DataSubjectInfo, BaseDataInvestigation<DataSubjectInfoRow>)

public:
    using SubjectInfo = DataSubjectInfoRow;

    /// The descriptions of a subject, in the order of the table.
    Rows GetList(std::string_view subjectId) const { return RowsWith(Data, &SubjectInfo::SubjectId, subjectId); }

    /// Returns the same list from the dictionary that `MakeSubjectToInfoDictionary` has built. Null when the subject
    /// has no description.
    const Rows* GetInfoBySubjectId(std::string_view subjectId) const;
    void MakeSubjectToInfoDictionary();

private:
    std::map<std::string, Rows, std::less<>> m_subjectToInfoDic;
};

}  // namespace Fennic::Velin
