/*
 * Links the subject rows into trees and groups the descriptions by subject. The Make methods need
 * a filled `Data` and must run again if it changes, since Leafs, GetAncestors and
 * GetInfoBySubjectId read only what they stored.
 */
#include "engine/investigation/DataSubject.h"

#include "engine/core/data/RowDictionary.h"

namespace Fennic::Velin {

// ---- Subjects ----

std::vector<DataSubjectRow::Row> DataSubjectRow::Leafs() const {
    std::vector<Row> leafs;
    for (const auto& link : m_leafs) {
        if (Row leaf = link.lock()) {
            leafs.push_back(std::move(leaf));
        }
    }
    return leafs;
}

DataSubject::Rows DataSubject::GetChilds(std::string_view subjectId, const Rows& subjects) {
    // Roots have an empty parent, so an empty id would otherwise match every root.
    if (subjectId.empty()) {
        return {};
    }
    Rows children = RowsWith(subjects, &Subject::Parent, subjectId);
    std::ranges::stable_sort(children, {}, &Subject::Order);
    return children;
}

DataSubject::Rows DataSubject::GetAncestors(const Subject& subject) {
    Rows ancestors;
    // Ends the walk at the subject itself or at a row already collected. If A and B are each
    // other's parent, the ancestors of A are just B.
    const auto isNew = [&](const Row& row) { return row.get() != &subject && std::ranges::count(ancestors, row) == 0; };
    for (Row above = subject.ParentNode(); above && isNew(above); above = above->ParentNode()) {
        ancestors.push_back(above);
    }
    return ancestors;
}

void DataSubject::MakeLeafs() {
    for (const Row& subject : Data) {
        subject->SetLeafs(GetChilds(subject->Id, Data));
    }
}

void DataSubject::MakeParent() {
    for (const Row& subject : Data) {
        subject->SetParent(subject->IsRoot() ? nullptr : FindFirstRow(Data, &Subject::Id, subject->Parent));
    }
}

// ---- Descriptions ----

const DataSubjectInfo::Rows* DataSubjectInfo::GetInfoBySubjectId(std::string_view subjectId) const {
    const auto found = m_subjectToInfoDic.find(subjectId);
    return found == m_subjectToInfoDic.end() ? nullptr : &found->second;
}

void DataSubjectInfo::MakeSubjectToInfoDictionary() {
    // Without this, a second call would list each description twice.
    m_subjectToInfoDic.clear();
    for (const Row& info : Data) {
        m_subjectToInfoDic[info->SubjectId].push_back(info);
    }
}

}  // namespace Fennic::Velin
