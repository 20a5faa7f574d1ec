// The base of the component that tells the player what he has found or learned. The game supplies one:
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
    bool isCustom = false;  // off, the displayer ignores the rest and uses its own presentation
    float displayTime = 0;
    float nonSkippableTime = 0;  // the first part of `displayTime`, which the player cannot skip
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

    /// Shows one notification, and ends after it has closed. An empty text reference leaves its line empty.
    virtual Host::Task<> DisplayAsync(NotificationType notificationType, Host::TextRef firstLineString,
                                      Host::TextRef secondLineString, NotificationPresentation presentation,
                                      Host::CancellationToken token) = 0;

protected:
    /// Registers the displayer, or destroys it when there is one already. An override has to call it.
    void OnCreated() override;

private:
    static inline Host::Ref<BaseNotificationDisplayer> m_instance;
};

}  // namespace Fennic::Velin
