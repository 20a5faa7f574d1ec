// A button on a panel. It publishes the player's clicks:
//
//     m_start->ClickedAsObservable().Subscribe([this] { Begin(); }).AddTo(this);
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/panel/Widget.h"
#include "host/streams/Stream.h"

namespace Host {

class Button : public Widget, public PointerClickReceiver {
    HOST_TYPE(Button, Widget, HOST_FIELD(m_onClick))

public:
    Observable<Unit> ClickedAsObservable() { return m_onClick.AsObservable(); }

protected:
    void OnPointerClick(PointerRecord& record) override;

private:
    AuthoredEvent<> m_onClick;
};

}  // namespace Host
