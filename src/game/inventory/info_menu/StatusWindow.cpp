/*
 * Shows the day, the time of day and a status light inside a menu window. Day and time are pushed
 * in by watches on the storyline, which start once the engine has been initialised. The light is
 * pulled from a file variable at each opening, so a change made while the window is open shows at
 * the next opening.
 */
#include "game/inventory/info_menu/StatusWindow.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/services/TextBinder.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Solvane::UI::InfoMenu {
namespace {

using Velin::VelinManager;

/// The choice for a member of an enumeration that counts from 1. Empty for `Invalid` and beyond the last.
template <class T, class Enum>
T ChoiceFor(Enum member, std::initializer_list<T> choices) {
    // For a member of value 0 the subtraction wraps to the largest `size_t`, so the single
    // comparison below rejects both ends. Value 3 gives position 2, the third choice.
    const auto position = static_cast<std::size_t>(member) - 1;
    return position < choices.size() ? std::data(choices)[position] : T();
}

}  // namespace

void StatusWindow::OnCreated() {
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { FollowStoryline(); }).AddTo(this);
}

void StatusWindow::FollowStoryline() {
    Host::Watch([] {
        return VelinManager::Storyline()->CurrentDayType();
    }).Subscribe([this](Velin::DayType day) {
          UpdateDayServiceDisplay(day);
      }).AddTo(this);
    Host::Watch([] {
        return VelinManager::Storyline()->CurrentTimeZone();
    }).Subscribe([this](Velin::TimeZone timeZone) {
          UpdateTimeZone(timeZone);
      }).AddTo(this);
}

Host::Task<> StatusWindow::OpenAsync(bool isForce, Host::CancellationToken token) {
    // The light is set before the window starts to open, so it doesn't change in view. A variable
    // of 0 means green.
    UpdateVital(static_cast<VitalState>(VelinManager::States()->GetFileVariable(m_vitalStateSaveIndex)));
    co_await BaseMainMenuWindow::OpenAsync(isForce, token);
    // The wait state starts only after the base class has finished opening, so it can't cut that
    // short.
    m_openCloseAnimator->Play(m_waitStateName);
}

void StatusWindow::UpdateDayServiceDisplay(Velin::DayType day) {
    const Host::TextRef text =
        ChoiceFor(day, {m_firstDayLocalizedString, m_secondDayLocalizedString, m_thirdDayLocalizedString,
                        m_forthDayLocalizedString, m_fifthDayLocalizedString, m_sixthDayLocalizedString,
                        m_seventhDayLocalizedString});
    // A day without a text switches the display off, so the text of the day before can't stay
    // visible.
    m_dayText->SetEnabled(!text.IsEmpty());
    m_dayServiceLocalizedStringEvent->SetReference(text);
}

void StatusWindow::UpdateTimeZone(Velin::TimeZone timeZone) {
    const Host::Ref<Host::Texture> picture =
        ChoiceFor(timeZone, {m_morningTexture, m_noonTexture, m_afternoonTexture, m_nightTexture, m_midnightTexture});
    m_timeZoneRenderer->OwnMaterial()->SetMainTexture(picture);
    // Without a picture the renderer is switched off, or it would draw a bare material.
    m_timeZoneRenderer->SetEnabled(picture != nullptr);
}

void StatusWindow::UpdateVital(VitalState state) {
    // Each light is compared on its own, so a value such as 3 turns all three off.
    m_greenVital->SetActive(state == VitalState::Green);
    m_yellowVital->SetActive(state == VitalState::Yellow);
    m_redVital->SetActive(state == VitalState::Red);
}

}  // namespace Fennic::Solvane::UI::InfoMenu
