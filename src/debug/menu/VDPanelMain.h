// Two lists of the controls that the debug screen's main tab may have. Both do nothing themselves: a control acts only
// through the calls that the layout gives it.
#pragma once

#include "host/objects/Component.h"

namespace Host {
class Button;
class TextVisual;
class Toggle;
}  // namespace Host

namespace Fennic::Velin::VelinDebug {

class VDPanelMain final : public Host::Component {
    HOST_TYPE(VDPanelMain, Host::Component, HOST_FIELD(_buttonForceReset), HOST_FIELD(_buttonRestart),
              HOST_FIELD(_buttonClearSave), HOST_FIELD(_buttonWriteLog), HOST_FIELD(_buttonAllFlags),
              HOST_FIELD(_toggleShowFPS), HOST_FIELD(_toggleShowInfo), HOST_FIELD(_toggleShowConsole))

    Host::Ref<Host::Button> _buttonForceReset;
    Host::Ref<Host::Button> _buttonRestart;
    Host::Ref<Host::Button> _buttonClearSave;
    Host::Ref<Host::Button> _buttonWriteLog;
    Host::Ref<Host::Button> _buttonAllFlags;
    Host::Ref<Host::Toggle> _toggleShowFPS;
    Host::Ref<Host::Toggle> _toggleShowInfo;
    Host::Ref<Host::Toggle> _toggleShowConsole;
};

class VDIndigator final : public Host::Component {
    HOST_TYPE(VDIndigator, Host::Component, HOST_FIELD(_textVersion), HOST_FIELD(_textScene),
              HOST_FIELD(_textStoryline), HOST_FIELD(_textLastTextID), HOST_FIELD(_textLastSaved),
              HOST_FIELD(m_textSequenceStatus), HOST_FIELD(m_textSequenceDetailed))

    Host::Ref<Host::TextVisual> _textVersion;
    Host::Ref<Host::TextVisual> _textScene;
    Host::Ref<Host::TextVisual> _textStoryline;
    Host::Ref<Host::TextVisual> _textLastTextID;
    Host::Ref<Host::TextVisual> _textLastSaved;
    Host::Ref<Host::TextVisual> m_textSequenceStatus;
    Host::Ref<Host::TextVisual> m_textSequenceDetailed;
};

}  // namespace Fennic::Velin::VelinDebug
