// The info menu's window that shows the story's day, the time of day as a picture, and one of three lights for how the
// player fares. Day and time follow the storyline. The light is read from a file variable when the window opens.
#pragma once

#include "engine/state/ParamStoryline.h"
#include "game/inventory/info_menu/BaseMainMenuWindow.h"
#include "host/services/TextRef.h"

namespace Host {
class TextBinder;
class TextVisual;
class Texture;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::UI::InfoMenu {

class StatusWindow final : public BaseMainMenuWindow {
    HOST_TYPE(StatusWindow, BaseMainMenuWindow, HOST_FIELD(m_dayText), HOST_FIELD(m_dayServiceLocalizedStringEvent),
              HOST_FIELD(m_firstDayLocalizedString), HOST_FIELD(m_secondDayLocalizedString),
              HOST_FIELD(m_thirdDayLocalizedString), HOST_FIELD(m_forthDayLocalizedString),
              HOST_FIELD(m_fifthDayLocalizedString), HOST_FIELD(m_sixthDayLocalizedString),
              HOST_FIELD(m_seventhDayLocalizedString), HOST_FIELD(m_greenVital), HOST_FIELD(m_yellowVital),
              HOST_FIELD(m_redVital), HOST_FIELD(m_vitalStateSaveIndex), HOST_FIELD(m_timeZoneRenderer),
              HOST_FIELD(m_morningTexture), HOST_FIELD(m_noonTexture), HOST_FIELD(m_afternoonTexture),
              HOST_FIELD(m_nightTexture), HOST_FIELD(m_midnightTexture), HOST_FIELD(m_waitStateName))

public:
    /// The values of the file variable. Any other shows no light.
    enum class VitalState { Green, Yellow, Red };

    Host::Task<> OpenAsync(bool isForce, Host::CancellationToken token) override;

protected:
    void OnCreated() override;

private:
    void FollowStoryline();
    void UpdateDayServiceDisplay(Velin::DayType day);
    void UpdateTimeZone(Velin::TimeZone timeZone);
    void UpdateVital(VitalState state);

    Host::Ref<Host::TextVisual> m_dayText;  // off while the story has no day
    Host::Ref<Host::TextBinder> m_dayServiceLocalizedStringEvent;
    Host::TextRef m_firstDayLocalizedString;
    Host::TextRef m_secondDayLocalizedString;
    Host::TextRef m_thirdDayLocalizedString;
    Host::TextRef m_forthDayLocalizedString;
    Host::TextRef m_fifthDayLocalizedString;
    Host::TextRef m_sixthDayLocalizedString;
    Host::TextRef m_seventhDayLocalizedString;

    Host::Ref<Host::SceneObject> m_greenVital;
    Host::Ref<Host::SceneObject> m_yellowVital;
    Host::Ref<Host::SceneObject> m_redVital;
    int m_vitalStateSaveIndex = 9000;

    Host::Ref<Host::Visual> m_timeZoneRenderer;  // takes the picture as the main texture of its own material
    Host::Ref<Host::Texture> m_morningTexture;
    Host::Ref<Host::Texture> m_noonTexture;
    Host::Ref<Host::Texture> m_afternoonTexture;
    Host::Ref<Host::Texture> m_nightTexture;
    Host::Ref<Host::Texture> m_midnightTexture;

    std::string m_waitStateName = "MMN_STA_Wait";  // plays once the window is open
};

}  // namespace Fennic::Solvane::UI::InfoMenu
