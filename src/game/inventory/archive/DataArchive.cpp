/*
 * Turns rows of bare numbers into text references, image names and conditions. Rows come in two
 * ways, with a loaded asset or one by one through `AddParam`, and both end in `DeriveTexts`,
 * because the derived members are not among the stored fields. The names of the string tables
 * therefore have to be set before rows are derived.
 */
#include "game/inventory/archive/DataArchive.h"

#include "host/base/Errors.h"

namespace Fennic::Solvane::Archive::Domain::Object {
namespace {

// The number follows the prefix without padding, so paper 110390 gets keys that end in "110390".
std::string KeyOf(std::string_view prefix, int index) {
    return fmt::format("{}{}", prefix, index);
}

}  // namespace

ReleaseConditionElement::ReleaseConditionElement(int index, const std::string& tableName) : m_index(index) {
    // An empty slot gets no key, since there is no condition for a text to describe.
    if (index != 0) {
        m_releaseConditionText = {tableName, KeyOf(ArchiveConst::RELEASE_CONDITION_PREFIX, index)};
    }
}

// ---- A row ----

void ParamArchive::DeriveTexts(const ArchiveTableNames& tables) {
    // The loop below writes into an array of fixed size without a check of its own, so this test
    // has to come before it.
    if (m_releaseConditionIndices.size() > ConditionSlots) {
        throw Host::FormatException(fmt::format("The paper {} has more than {} conditions.", m_index, ConditionSlots));
    }
    m_titleText = {tables.title, KeyOf(ArchiveConst::TITLE_PREFIX, m_index)};
    m_bodyText = {tables.body, KeyOf(ArchiveConst::BODY_PREFIX, m_index)};
    m_probeLogTableName = tables.probeLog;
    // Slots beyond the row's list keep their default index 0. The list [110395, 110396] fills the
    // first two slots and leaves the third empty.
    for (std::size_t slot = 0; slot < m_releaseConditionIndices.size(); ++slot) {
        m_releaseConditionElements[slot] = {m_releaseConditionIndices[slot], tables.releaseCondition};
    }
}

std::string ParamArchive::DetailImageName() const {
    return KeyOf(ArchiveConst::DETAIL_IMAGE_PREFIX, m_index);
}

std::string ParamArchive::NormalElementImageName() const {
    return KeyOf(ArchiveConst::NORMAL_ELEMENT_IMAGE_PREFIX, m_index);
}

std::string ParamArchive::GrayOutElementImageName() const {
    return KeyOf(ArchiveConst::GRAY_OUT_ELEMENT_IMAGE_PREFIX, m_index);
}

bool ParamArchive::ReleasesProbeLog() const {
    // An id made up of zeros counts as none whatever its length: "0" and "000" give false, "010"
    // gives true.
    return m_secondLineTextId.find_first_not_of('0') != std::string::npos;
}

// ---- The table ----

ArchiveTableNames DataArchive::TableNames() const {
    return {m_titleTableName, m_bodyTableName, m_releaseConditionTableName, m_probeLogTableName};
}

void DataArchive::OnLoaded() {
    for (ParamArchive& row : m_paramArchives) {
        row.DeriveTexts(TableNames());
    }
}

const ParamArchive* DataArchive::GetArchiveSet(int index) const {
    // The result points into the vector. Do not keep it across `AddParam` or `SortData`, which may
    // move the rows.
    const auto found = std::ranges::find(m_paramArchives, index, &ParamArchive::Index);
    return found != m_paramArchives.end() ? &*found : nullptr;
}

void DataArchive::AddParam(const SheetRow& row) {
    // The existing row wins, even if the sheet now has other values for it.
    if (GetArchiveSet(row.index)) {
        return;
    }
    ParamArchive& param = m_paramArchives.emplace_back();
    param.m_index = row.index;
    param.m_priority = row.priority;
    param.m_archiveType = static_cast<ArchiveType>(row.archiveTypeNumber);
    param.m_archiveRank = static_cast<ArchiveRank>(row.archiveRankNumber);
    param.m_materialClassificationType = static_cast<MaterialClassificationType>(row.materialClassificationTypeNumber);
    // Zeros are copied too, so the list is exactly as long as there are slots and passes the check
    // in `DeriveTexts`.
    param.m_releaseConditionIndices.assign(row.releaseConditionIndices.begin(), row.releaseConditionIndices.end());
    param.m_secondLineTextId = row.secondLineTextId;
    if (row.subjectSaveIndex != 0) {
        param.m_subjectSaveIndices = {row.subjectSaveIndex};
    }
    // Gaps after the first cell are dropped: 7, 0, 9, 0, 0 becomes [7, 9], while 0, 7, 9, 0, 0
    // leaves the list empty.
    if (row.subjectInfoSaveIndices.front() != 0) {
        std::ranges::remove_copy(row.subjectInfoSaveIndices, std::back_inserter(param.m_subjectInfoSaveIndices), 0);
    }
    // `OnLoaded` derives only the rows that the table had when it was loaded, so a row added later
    // needs its own call, after its index and conditions are set.
    param.DeriveTexts(TableNames());
}

void DataArchive::SortData() {
    std::ranges::stable_sort(m_paramArchives, {}, &ParamArchive::Priority);
}

}  // namespace Fennic::Solvane::Archive::Domain::Object
