// Commands that show a notice on the player's visor, such as a new item. Without a displayer they show nothing:
//
//     { "$type": "CommandHUDMessage", "NotificationType": "ItemGet", "FirstMessageLocalizedKeyName": "Notice_Found",
//       "SecondMessageLocalizedTableType": "SystemText", "SecondMessageLocalizedKeyName": "Notice_Wick" }
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/text/interface/BaseNotificationDisplayer.h"

namespace Fennic::Velin {

/// The string tables from which a notice takes its lines. Each member is the name of its table.
HOST_ENUM(LocalizeTableType, SystemText, Ch01_ProbeLog, Ch01_InformationTag_Name)

/// The base of all commands that show a notice. Its fields say how the notice is presented. Times are in seconds.
class BaseCommandNotice : public BaseCommand {
    HOST_TYPE(BaseCommandNotice, BaseCommand, HOST_FIELD(OpenSoundCueName), HOST_FIELD(IsCustom),
              HOST_FIELD(IsAwaitableBeforeOpen), HOST_FIELD(AwaitTimeBeforeOpen), HOST_FIELD(DisplayTime),
              HOST_FIELD(NonSkippableTime), HOST_FIELD(IsAwaitableAfterClose), HOST_FIELD(AwaitTimeAfterClose),
              HOST_FIELD(FirstLineColor), HOST_FIELD(SecondLineColor))

public:
    int CommandVersion() const override { return 0; }

    std::string OpenSoundCueName = "SE_cmn_infomenu_ok";
    bool IsCustom = false;  // when false, the displayer's defaults for the notice's type replace all the other fields
    bool IsAwaitableBeforeOpen = true;
    float AwaitTimeBeforeOpen = 0.25f;
    float DisplayTime = 4.5f;
    float NonSkippableTime = 1;
    bool IsAwaitableAfterClose = true;
    float AwaitTimeAfterClose = 0.25f;
    Host::Color FirstLineColor;
    Host::Color SecondLineColor;

protected:
    static Host::TextRef Line(LocalizeTableType table, std::string key);

    /// Shows a notice, and waits until it has closed. Without a displayer it ends at once.
    Host::Task<> NotifyAsync(NotificationType type, Host::TextRef firstLine, Host::TextRef secondLine,
                             Host::CancellationToken token) const;
};

/// Shows a notice of one or two lines, and waits for it.
class CommandHUDMessage final : public BaseCommandNotice {
    HOST_TYPE(CommandHUDMessage, BaseCommandNotice, HOST_FIELD(NotificationType),
              HOST_FIELD(FirstMessageLocalizedTableType), HOST_FIELD(FirstMessageLocalizedKeyName),
              HOST_FIELD(IsSecondMessageEnable), HOST_FIELD(SecondMessageLocalizedTableType),
              HOST_FIELD(SecondMessageLocalizedKeyName))

public:
    using LocalizeTableType = Velin::LocalizeTableType;

    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    Velin::NotificationType NotificationType = Velin::NotificationType::ItemGet;
    LocalizeTableType FirstMessageLocalizedTableType = LocalizeTableType::SystemText;
    std::string FirstMessageLocalizedKeyName;
    bool IsSecondMessageEnable = true;
    LocalizeTableType SecondMessageLocalizedTableType = LocalizeTableType::Ch01_ProbeLog;
    std::string SecondMessageLocalizedKeyName;
};

}  // namespace Fennic::Velin
