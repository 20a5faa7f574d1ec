// Lets a developer drive the game from the keyboard. No key does anything before the engine is ready.
//
// | key                  | effect                                                                  |
// |----------------------|-------------------------------------------------------------------------|
// | F4                   | opens or closes the debug screen, if there is one                       |
// | Space, V             | cuts short what the sequence waits for, such as a line                  |
// | C, Enter             | fast-forwards while it is held                                          |
// | Q, held for 1 s      | skips until the forward mode changes again, as by a tap on C            |
// | 0 to 9               | ends the waiting interaction with that answer; the keypad does so too   |
// | R, held for 1 s      | recentres                                                               |
// | Escape, held for 3 s | returns to the title                                                    |
//
// Bind no action of the player to these keys. Without a headset, the resolver also puts the hands beside the eyes.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Fennic::Velin::VelinDebug {

class VelinDebugInput;

class DebugInputResolver final : public Host::Component {
    HOST_TYPE(DebugInputResolver, Host::Component)

public:
    DebugInputResolver();
    ~DebugInputResolver() override;

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void RouteKeys();
    Host::Task<> PlaceDesktopHandsAsync();

    std::unique_ptr<VelinDebugInput> m_inputActions;
};

}  // namespace Fennic::Velin::VelinDebug
