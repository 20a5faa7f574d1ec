// A table of papers. All tables with the label "DataArchive" together are the archive's catalogue:
//
//     {"m_titleTableName": "Papers", "m_bodyTableName": "Papers", "m_releaseConditionTableName": "Papers",
//      "m_paramArchives": [{"m_index": 110390, "m_archiveRank": "One", "m_releaseConditionIndices": [110395, 110396]}]}
//
// A row gives only numbers and kinds. Its texts and images follow from them: see ArchiveDefine.h.
#pragma once

#include "game/inventory/archive/ArchiveDefine.h"
#include "host/objects/LoadedAsset.h"
#include "host/objects/Object.h"
#include "host/services/TextRef.h"

#include <array>
#include <string>
#include <vector>

namespace Fennic::Solvane::Archive::Domain::Object {

class ReleaseConditionElement {
public:
    ReleaseConditionElement() = default;
    ReleaseConditionElement(int index, const std::string& tableName);

    /// The condition's file switch. 0 stands for an empty slot, which counts as met.
    int Index() const { return m_index; }

    /// Empty for an empty slot.
    const Host::TextRef& ReleaseConditionText() const { return m_releaseConditionText; }

private:
    int m_index = 0;
    Host::TextRef m_releaseConditionText;
};

/// The string tables from which the rows of one table take their texts.
struct ArchiveTableNames {
    std::string title;
    std::string body;
    std::string releaseCondition;
    std::string probeLog;
};

class ParamArchive {
    HOST_TYPE(ParamArchive, void, HOST_FIELD(m_index), HOST_FIELD(m_priority), HOST_FIELD(m_archiveType),
              HOST_FIELD(m_releaseConditionIndices), HOST_FIELD(m_archiveRank),
              HOST_FIELD(m_materialClassificationType), HOST_FIELD(m_secondLineTextId),
              HOST_FIELD(m_subjectSaveIndices), HOST_FIELD(m_subjectInfoSaveIndices))

public:
    using Conditions = std::array<ReleaseConditionElement, ConditionSlots>;

    /// The paper's number, and that of the file variable with its state.
    int Index() const { return m_index; }
    ArchiveType GetArchiveType() const { return m_archiveType; }

    // ---- The catalogue is sorted by class, then by falling rank, then by rising priority ----

    MaterialClassificationType GetMaterialClassificationType() const { return m_materialClassificationType; }
    ArchiveRank GetArchiveRank() const { return m_archiveRank; }
    int Priority() const { return m_priority; }

    // ---- Texts, and the addresses of images. An image need not exist ----

    const Host::TextRef& TitleText() const { return m_titleText; }
    const Host::TextRef& BodyText() const { return m_bodyText; }
    std::string DetailImageName() const;
    std::string NormalElementImageName() const;
    std::string GrayOutElementImageName() const;

    // ---- What releases a normal paper. Several papers may share a condition ----

    const Conditions& ReleaseConditionElements() const { return m_releaseConditionElements; }
    const ReleaseConditionElement& FirstReleaseConditionElement() const { return m_releaseConditionElements[0]; }
    const ReleaseConditionElement& SecondReleaseConditionElement() const { return m_releaseConditionElements[1]; }
    const ReleaseConditionElement& ThirdReleaseConditionElement() const { return m_releaseConditionElements[2]; }

    // ---- What its first reading adds to the probe log ----

    /// The key of the notice's second line in `ProbeLogTableName`. While it is empty or "0", nothing is added.
    const std::string& SecondLineTextId() const { return m_secondLineTextId; }
    const std::string& ProbeLogTableName() const { return m_probeLogTableName; }
    bool ReleasesProbeLog() const;

    /// The obtain switches of subjects, and of subject infos.
    const std::vector<int>& SubjectSaveIndices() const { return m_subjectSaveIndices; }
    const std::vector<int>& SubjectInfoSaveIndices() const { return m_subjectInfoSaveIndices; }

private:
    friend class DataArchive;

    /// Throws `FormatException` when the row lists more conditions than there are slots.
    void DeriveTexts(const ArchiveTableNames& tables);

    int m_index = 0;
    int m_priority = 0;
    ArchiveType m_archiveType = ArchiveType::NormalArchive;
    std::vector<int> m_releaseConditionIndices;
    ArchiveRank m_archiveRank = ArchiveRank::Zero;
    MaterialClassificationType m_materialClassificationType = MaterialClassificationType::Important;
    std::string m_secondLineTextId;
    std::vector<int> m_subjectSaveIndices;
    std::vector<int> m_subjectInfoSaveIndices;

    Host::TextRef m_titleText;
    Host::TextRef m_bodyText;
    Conditions m_releaseConditionElements;
    std::string m_probeLogTableName;
};

class DataArchive final : public Host::Object, public Host::LoadedAsset {
    HOST_TYPE(DataArchive, Host::Object, HOST_FIELD(m_titleTableName), HOST_FIELD(m_bodyTableName),
              HOST_FIELD(m_releaseConditionTableName), HOST_FIELD(m_probeLogTableName), HOST_FIELD(m_paramArchives))

public:
    /// A row as a spreadsheet has it: kinds as numbers, which are not checked, and 0 for an empty cell.
    struct SheetRow {
        int index = 0;
        int priority = 0;
        int archiveTypeNumber = 0;
        int archiveRankNumber = 0;
        int materialClassificationTypeNumber = 0;
        std::array<int, ConditionSlots> releaseConditionIndices{};
        std::string secondLineTextId{};
        int subjectSaveIndex = 0;
        std::array<int, 5> subjectInfoSaveIndices{};  // all are ignored when the first is 0
    };

    const std::vector<ParamArchive>& Params() const { return m_paramArchives; }

    /// The first row with this index. Null when there is none.
    const ParamArchive* GetArchiveSet(int index) const;

    // ---- For importers ----

    /// Appends the row, unless the table has one with its index.
    void AddParam(const SheetRow& row);

    /// Sorts the rows by priority. Equal ones keep their order.
    void SortData();

    /// Leaves the rows as they are, so that an import only ever adds to a table.
    void ClearData() {}

private:
    void OnLoaded() override;
    ArchiveTableNames TableNames() const;

    std::string m_titleTableName;
    std::string m_bodyTableName;
    std::string m_releaseConditionTableName;
    std::string m_probeLogTableName;
    std::vector<ParamArchive> m_paramArchives;
};

}  // namespace Fennic::Solvane::Archive::Domain::Object
