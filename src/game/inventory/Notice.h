// The notice with which the inventory, the archive and the probe log tell the player what he has gained:
//
//     co_await ShowNoticeAsync(NotificationType::Archive, m_heading, paper->Title(), token);
#pragma once

#include "engine/text/interface/BaseNotificationDisplayer.h"

namespace Fennic::Solvane {

/// Shows a notice with two lines, and completes when it has closed. The type decides how it looks. Completes at once in
/// a game without a displayer for notices.
Host::Task<> ShowNoticeAsync(Velin::NotificationType type, Host::TextRef firstLine, Host::TextRef secondLine,
                             Host::CancellationToken token = {});

}  // namespace Fennic::Solvane
