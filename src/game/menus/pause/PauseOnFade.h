// Sets the pause reason `Fade` while one of the screen's own fades has an alpha above 0. So every fade of a sequence
// takes the player's hands, lasers and walking away, and he drops what he holds. A fade-in must end at exactly 0, and a
// tint that lasts needs `CommandSuppressPauseOnFade` before it. A fade behind the system menu counts only once the menu
// has closed. The permanent scene has one.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane::Pause {

class PauseOnFade final : public Host::Component {
    HOST_TYPE(PauseOnFade, Host::Component)

protected:
    void OnStarted() override;

private:
    void FollowFades();
    void OnFadeChanged(bool isFading);
};

}  // namespace Fennic::Solvane::Pause
