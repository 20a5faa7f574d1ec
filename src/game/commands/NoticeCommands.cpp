/*
 * Turns the fields of a notice command into one call to the displayer. The command builds its text
 * references with `Line` and gives them to `NotifyAsync`, which adds the presentation fields and
 * returns the displayer's task, so the sequence waits as long as that task runs.
 */
#include "game/commands/NoticeCommands.h"

namespace Fennic::Velin {

// The enum member's own name becomes the table's name: `SystemText` with "Notice_Wick" gives the
// pair "SystemText", "Notice_Wick". Renaming a member therefore changes which table is read.
Host::TextRef BaseCommandNotice::Line(LocalizeTableType table, std::string key) {
    return {std::string(Host::EnumText(table)), std::move(key)};
}

Host::Task<> BaseCommandNotice::NotifyAsync(NotificationType type, Host::TextRef firstLine, Host::TextRef secondLine,
                                            Host::CancellationToken token) const {
    const auto& displayer = BaseNotificationDisplayer::Instance();
    if (!displayer) {
        return {};
    }
    // The fields are handed over even when `IsCustom` is false, as the choice between them and the
    // defaults is the displayer's.
    return displayer->DisplayAsync(type, std::move(firstLine), std::move(secondLine),
                                   {.isCustom = IsCustom,
                                    .displayTime = DisplayTime,
                                    .nonSkippableTime = NonSkippableTime,
                                    .isAwaitableBeforeOpen = IsAwaitableBeforeOpen,
                                    .awaitTimeBeforeOpen = AwaitTimeBeforeOpen,
                                    .isAwaitableAfterClose = IsAwaitableAfterClose,
                                    .awaitTimeAfterClose = AwaitTimeAfterClose,
                                    .displaySoundCueName = OpenSoundCueName,
                                    .firstLineColor = FirstLineColor,
                                    .secondLineColor = SecondLineColor},
                                   std::move(token));
}

// With the second message off, an empty reference takes its place, and the second table and key
// are ignored.
Host::Task<> CommandHUDMessage::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    return NotifyAsync(
        NotificationType, Line(FirstMessageLocalizedTableType, FirstMessageLocalizedKeyName),
        IsSecondMessageEnable ? Line(SecondMessageLocalizedTableType, SecondMessageLocalizedKeyName) : Host::TextRef(),
        std::move(token));
}

}  // namespace Fennic::Velin
