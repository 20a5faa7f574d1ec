// The base of the component that notifies the player of things that he has found or learned. The game provides one:
//
//     co_await BaseNotificationDisplayer::Instance()->DisplayAsync(NotificationType::Archive, heading, title, {}, token);
#pragma once

#include "host/base/Color.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/services/TextRef.h"

#include <string>

namespace Fennic::Velin {

HOST_ENUM(NotificationType, ItemGet, ItemUse, Diagram, Subject, SubjectInfo, FactItem, Coin, Archive)

/// How one notification is presented. All times are in seconds.
struct NotificationPresentation {
    bool isCustom = false;  // if false, the displayer ignores the other fields and uses its defaults
    float displayTime = 0;
    float nonSkippableTime = 0;  // the time at the beginning of `displayTime` in which the player cannot skip
    bool isAwaitableBeforeOpen = false;
    float awaitTimeBeforeOpen = 0;
    bool isAwaitableAfterClose = false;
    float awaitTimeAfterClose = 0;
    std::string displaySoundCueName{};  // plays when the notification opens
    Host::Color firstLineColor{1, 1, 1};
    Host::Color secondLineColor{1, 1, 1};
};

class BaseNotificationDisplayer : public Host::Component {
    HOST_TYPE(BaseNotificationDisplayer, Host::Component)

public:
    /// The first displayer that was created and still exists. Empty when there is none.
    static const Host::Ref<BaseNotificationDisplayer>& Instance() { return m_instance; }

    /// Shows one notification, and completes after it has closed. For an empty text reference the line is empty.
    virtual Host::Task<> DisplayAsync(NotificationType notificationType, Host::TextRef firstLineString,
                                      Host::TextRef secondLineString, NotificationPresentation presentation,
                                      Host::CancellationToken token) = 0;

protected:
    /// Registers the displayer, or destroys it if another one exists already. Overrides must call this.
    void OnCreated() override;

private:
    static inline Host::Ref<BaseNotificationDisplayer> m_instance;
};

}  // namespace Fennic::Velin
