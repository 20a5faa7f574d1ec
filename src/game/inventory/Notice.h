// How the inventory, the archive and the probe log tell the player what he has gained:
//
//     co_await ShowNoticeAsync(NotificationType::Archive, m_heading, paper->Title(), token);
#pragma once

#include "engine/text/interface/BaseNotificationDisplayer.h"

namespace Fennic::Solvane {

/// Shows two lines in the displayer's own presentation, and ends when they have gone. Ends at once in a game without a
/// displayer.
Host::Task<> ShowNoticeAsync(Velin::NotificationType type, Host::TextRef firstLine, Host::TextRef secondLine,
                             Host::CancellationToken token = {});

}  // namespace Fennic::Solvane
