// Commands that give the player a diagram, a subject or a subject's description for his probe log, or take it away:
//
//     {"$type": "CommandSetDiagramItem", "DiagramId": "moon"},
//     {"$type": "CommandSetSubjectItem", "SubjectId": "window", "ShowHUDMessage": false},
//     {"$type": "CommandSetSubjectInfoItem", "DiagramId": "moon", "SubjectId": "window", "SubjectInfoId": "sill"}
//
// He owns a clue while its file switch is on. A change is announced, in either direction, and the notice holds the
// sequence until it has closed: of several clues in a row, show only the last. An id that the tables lack is logged.
#pragma once

#include "game/commands/NoticeCommands.h"

namespace Fennic::Velin {

class DataSubjectRow;

/// What a notice announces: one new clue, or news of its subject, or news of its whole diagram.
HOST_ENUM(ProbeLogNotificationUnit, Single, SubjectSet, DiagramSet)

namespace ProbeLogNotificationUnitExteinsion {

/// The key of a notice's second line in "Ch01_ProbeLog": the subject's title, or for `DiagramSet` the current title of
/// its diagram, if that exists.
std::string GetProbeLogKey(ProbeLogNotificationUnit unit, const DataSubjectRow& subject);

}  // namespace ProbeLogNotificationUnitExteinsion

/// Gives the player a diagram, or takes it away. A hard skip leaves this command out.
class CommandSetDiagramItem final : public BaseCommandNotice {
    HOST_TYPE(CommandSetDiagramItem, BaseCommandNotice, HOST_FIELD(DiagramId), HOST_FIELD(UseExtraIcon),
              HOST_FIELD(ShouldAdd), HOST_FIELD(ShowHUDMessage))

public:
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string DiagramId;
    bool UseExtraIcon = false;  // switches the diagram's second title and picture, not the diagram itself
    bool ShouldAdd = true;
    bool ShowHUDMessage = true;
};

/// Gives the player a subject, or takes it away. Granting a subject also grants those above it, and its diagram.
/// Withdrawing it leaves them.
class CommandSetSubjectItem final : public BaseCommandNotice {
    HOST_TYPE(CommandSetSubjectItem, BaseCommandNotice, HOST_FIELD(DiagramId), HOST_FIELD(SubjectId),
              HOST_FIELD(ShouldAdd), HOST_FIELD(ShowHUDMessage), HOST_FIELD(Unit))

public:
    bool ProcessInHardSkip() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string DiagramId;  // read only by editors: the subject's row names its diagram
    std::string SubjectId;
    bool ShouldAdd = true;
    bool ShowHUDMessage = true;
    ProbeLogNotificationUnit Unit = ProbeLogNotificationUnit::Single;
};

/// Gives the player a subject's description, or takes it away. Granting it also grants the subject, as
/// `CommandSetSubjectItem` does.
class CommandSetSubjectInfoItem final : public BaseCommandNotice {
    HOST_TYPE(CommandSetSubjectInfoItem, BaseCommandNotice, HOST_FIELD(DiagramId), HOST_FIELD(SubjectId),
              HOST_FIELD(SubjectInfoId), HOST_FIELD(ShouldAdd), HOST_FIELD(ShowHUDMessage), HOST_FIELD(Unit))

public:
    bool ProcessInHardSkip() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string DiagramId;  // must be the subject's diagram, or no notice is shown
    std::string SubjectId;
    std::string SubjectInfoId;
    bool ShouldAdd = true;
    bool ShowHUDMessage = true;
    ProbeLogNotificationUnit Unit = ProbeLogNotificationUnit::Single;
};

/// Does nothing: facts are inventory items. It exists so that old sequences still load.
class CommandSetFactItem final : public BaseCommand {
    HOST_TYPE(CommandSetFactItem, BaseCommand, HOST_FIELD(FactId), HOST_FIELD(ShouldAdd))

public:
    int CommandVersion() const override { return 0; }
    bool ProcessInHardSkip() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor&, Host::CancellationToken) override { return {}; }

    std::string FactId;
    bool ShouldAdd = true;
};

}  // namespace Fennic::Velin
