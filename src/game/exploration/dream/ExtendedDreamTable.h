// The areas that the visor knows: for each its name, its status, and the scenes of its dream twin. The table is looked
// for once, so it stands in the permanent scene:
//
//     { "$type": "ExtendedDreamTable", "_table": [
//       { "_areaName": "Harbour", "_canExtendedDream": true,
//         "_baseEvtSceneName": "EvtStreetNight", "_baseAdvSceneName": "AdvPortArea",
//         "_extendedDreamEvtSceneName": "EvtStreetDream", "_extendedDreamAdvSceneName": "AdvPortAreaDream" } ] }
#pragma once

#include "host/objects/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Fennic::Solvane::Visor {

/// What kind of twin an area has, and whether the player is in it, before it, outside its zone, or in a memory dive.
HOST_ENUM(AreaStatus, PossibleToExtendedDream, PossibleToExtendedDreamOutsideZone, ExtendedDream, PossibleToAROffice,
          PossibleToAROfficeOutsideZone, AROffice, Private, MemoryDiveWithinPossibleToExtendedDream,
          MemoryDiveWithinPossibleToExtendedDreamOutsideZone, MemoryDiveWithinPossibleToAROffice,
          MemoryDiveWithinPossibleToAROfficeOutsideZone, MemoryDiveWithinPrivate)

/// Which of the area-name display's panels shows a status.
enum class AreaPanel { Real, ExtendedDream, AROffice, MemoryDive };

/// All that depends on one status.
struct AreaStatusRow {
    /// Throws `ArgumentOutOfRangeException` for a number that is no status.
    static const AreaStatusRow& Of(AreaStatus areaStatus);

    AreaStatus afterSwap;
    AreaStatus afterLeaving;
    AreaStatus afterEntering;
    AreaStatus afterDiveOn;
    AreaStatus afterDiveOff;
    bool isPinActive;  // the pin device shows its active look
    AreaPanel panel;
    std::string_view text;
};

/// One area. Its status changes while the game runs, and is not saved.
class ExtendedDreamModel {
    HOST_TYPE(ExtendedDreamModel, void, HOST_FIELD(_canExtendedDream), HOST_FIELD(_areaName), HOST_FIELD(_areaStatus),
              HOST_FIELD(_baseEvtSceneName), HOST_FIELD(_extendedDreamEvtSceneName), HOST_FIELD(_baseAdvSceneName),
              HOST_FIELD(_extendedDreamAdvSceneName), HOST_FIELD(m_forceCancelDistance))

public:
    /// Whether the pin device swaps the area. A scenario command does so in any case.
    bool CanExtendedDream() const { return _canExtendedDream; }

    const std::string& AreaName() const { return _areaName; }
    const std::string& BaseEvtSceneName() const { return _baseEvtSceneName; }
    const std::string& BaseAdvSceneName() const { return _baseAdvSceneName; }

    /// The twin. Both event scenes need an area trigger, and the twin's descriptor has to add its own background.
    const std::string& ExtendedDreamEvtSceneName() const { return _extendedDreamEvtSceneName; }
    const std::string& ExtendedDreamAdvSceneName() const { return _extendedDreamAdvSceneName; }

    /// In metres. In the dream, a warning shows on the area's border when the player looks at it from so near.
    float ForceCancelDistance() const { return m_forceCancelDistance; }

    // ---- The status. The changes leave a number that is no status as it is ----

    AreaStatus GetAreaStatus() const { return _areaStatus; }

    /// The status line, which is Japanese in every language. Throws for a number that is no status.
    std::string_view GetAreaStatusText() const { return AreaStatusRow::Of(_areaStatus).text; }

    /// Exchanges the status of the waking area for that of its twin, or the other way round.
    void ChangeAreaStatus();

    /// Makes that exchange unless the status is on the given side already.
    void MatchAreaStatus(bool isInTwin);

    void ChangeAreaStatusByOutsideZone(bool isOutsideZone);
    void ChangeAreaStatusByMemoryDive(bool isMemoryDive);

private:
    void Follow(AreaStatus AreaStatusRow::* change);

    bool _canExtendedDream = false;
    std::string _areaName;
    AreaStatus _areaStatus = AreaStatus::PossibleToExtendedDream;
    std::string _baseEvtSceneName;
    std::string _extendedDreamEvtSceneName;
    std::string _baseAdvSceneName;
    std::string _extendedDreamAdvSceneName;
    float m_forceCancelDistance = 6;
};

class ExtendedDreamTable final : public Host::Component {
    HOST_TYPE(ExtendedDreamTable, Host::Component, HOST_FIELD(_table))

public:
    using AreaStatus = Visor::AreaStatus;
    using ExtendedDreamModel = Visor::ExtendedDreamModel;

    /// Returns the first entry with this base event scene. Without one it logs a warning and returns null.
    std::shared_ptr<ExtendedDreamModel> GetFromBaseEvtSceneName(const std::string& baseEvtSceneName) const;

    /// The same for the current managed scene, which stays the base event scene throughout a dream. Null without one,
    /// and between two scenes, when the blank one is current.
    std::shared_ptr<ExtendedDreamModel> GetCurrent() const;

private:
    std::vector<std::shared_ptr<ExtendedDreamModel>> _table;
};

}  // namespace Fennic::Solvane::Visor
