// A drop-down of the project's locales, by their codes. Choosing one switches the string tables at once. The player's
// options stay as they are, and with them the language of the story's lines and voices.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Host {
class DropDown;
}

namespace Fennic::Velin::VelinDebug {

class VDLocalizeView final : public Host::Component {
    HOST_TYPE(VDLocalizeView, Host::Component, HOST_FIELD(m_dropdown))

protected:
    void OnStarted() override { OfferLocalesAsync().Forget(); }

private:
    Host::Task<> OfferLocalesAsync();
    void ShowSelectedLocale();

    Host::Ref<Host::DropDown> m_dropdown;
};

}  // namespace Fennic::Velin::VelinDebug
