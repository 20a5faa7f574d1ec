// The table of the game's areas: the name and status of each, and the scenes of its dream version. The table is
// searched for only once, so it must be in the permanent scene:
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

/// The status of an area: which kind of twin it has, and whether the player is in the twin, in the area's zone, outside
/// that zone, or in a memory dive.
HOST_ENUM(AreaStatus, PossibleToExtendedDream, PossibleToExtendedDreamOutsideZone, ExtendedDream, PossibleToAROffice,
          PossibleToAROfficeOutsideZone, AROffice, Private, MemoryDiveWithinPossibleToExtendedDream,
          MemoryDiveWithinPossibleToExtendedDreamOutsideZone, MemoryDiveWithinPossibleToAROffice,
          MemoryDiveWithinPossibleToAROfficeOutsideZone, MemoryDiveWithinPrivate)

/// The panel of the area-name display that shows a status.
enum class AreaPanel { Real, ExtendedDream, AROffice, MemoryDive };

/// The properties of one status: what it changes to on each event, and how it is shown.
struct AreaStatusRow {
    /// Returns the row of this status. Throws `ArgumentOutOfRangeException` for an invalid value.
    static const AreaStatusRow& Of(AreaStatus areaStatus);

    AreaStatus afterSwap;
    AreaStatus afterLeaving;
    AreaStatus afterEntering;
    AreaStatus afterDiveOn;
    AreaStatus afterDiveOff;
    bool isPinActive;  // whether the pin device looks active
    AreaPanel panel;
    std::string_view text;
};

/// One area. Its status changes while the game runs, and is not saved.
class ExtendedDreamModel {
    HOST_TYPE(ExtendedDreamModel, void, HOST_FIELD(_canExtendedDream), HOST_FIELD(_areaName), HOST_FIELD(_areaStatus),
              HOST_FIELD(_baseEvtSceneName), HOST_FIELD(_extendedDreamEvtSceneName), HOST_FIELD(_baseAdvSceneName),
              HOST_FIELD(_extendedDreamAdvSceneName), HOST_FIELD(m_forceCancelDistance))

public:
    /// Whether the player can switch to the dream here by the pin device. Scenario commands always can.
    bool CanExtendedDream() const { return _canExtendedDream; }

    const std::string& AreaName() const { return _areaName; }
    const std::string& BaseEvtSceneName() const { return _baseEvtSceneName; }
    const std::string& BaseAdvSceneName() const { return _baseAdvSceneName; }

    /// The scenes of the dream version. Both event scenes need an area trigger, and the descriptor of the dream version
    /// must add its own background.
    const std::string& ExtendedDreamEvtSceneName() const { return _extendedDreamEvtSceneName; }
    const std::string& ExtendedDreamAdvSceneName() const { return _extendedDreamAdvSceneName; }

    /// In the dream, a warning appears on the area's border when the player looks at it from closer than this distance,
    /// in metres.
    float ForceCancelDistance() const { return m_forceCancelDistance; }

    // ---- The status. The changes leave a number that is no status as it is ----

    AreaStatus GetAreaStatus() const { return _areaStatus; }

    /// The text of the status, which is Japanese in every language. Throws `ArgumentOutOfRangeException` for an invalid
    /// status.
    std::string_view GetAreaStatusText() const { return AreaStatusRow::Of(_areaStatus).text; }

    /// Changes the status from that of the normal area to that of its twin, or the other way round.
    void ChangeAreaStatus();

    /// Changes the status to that of the twin, or of the normal area, unless it is that already.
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

    /// Returns the first entry with this base event scene. If there is none, logs a warning and returns null.
    std::shared_ptr<ExtendedDreamModel> GetFromBaseEvtSceneName(const std::string& baseEvtSceneName) const;

    /// Returns the entry for the current managed scene, which is still the base event scene during a dream. Null if
    /// there is no such entry, and while the blank scene is current between two scenes.
    std::shared_ptr<ExtendedDreamModel> GetCurrent() const;

private:
    std::vector<std::shared_ptr<ExtendedDreamModel>> _table;
};

}  // namespace Fennic::Solvane::Visor
