/*
 * Fills the drop-down once the locales are loaded, then keeps both sides in step: a choice selects
 * a locale, and a change of locale moves the drop-down.
 */
#include "debug/menu/VDLocalizeView.h"

#include "host/panel/DropDown.h"
#include "host/services/Localisation.h"

namespace Fennic::Velin::VelinDebug {

using Host::Localisation;

Host::Task<> VDLocalizeView::OfferLocalesAsync() {
    co_await Localisation::ReadyAsync();
    // The wait above takes no token, so a view destroyed meanwhile has to stop here, before it
    // touches its members.
    Lifetime().ThrowIfCancelled();

    const std::vector<Host::Locale> locales = Localisation::Locales();
    std::vector<std::string> codes;
    std::ranges::transform(locales, std::back_inserter(codes), &Host::Locale::code);
    m_dropdown->SetOptions(std::move(codes));
    ShowSelectedLocale();

    Localisation::ChangedAsObservable().Subscribe([this] { ShowSelectedLocale(); }).AddTo(this);
    m_dropdown->ChangedAsObservable()
        .Subscribe([locales](int index) { Localisation::Select(locales.at(static_cast<std::size_t>(index))); })
        .AddTo(this);
}

void VDLocalizeView::ShowSelectedLocale() {
    const std::vector<std::string>& codes = m_dropdown->Options();
    if (const auto found = std::ranges::find(codes, Localisation::Selected().code); found != codes.end()) {
        // Set silently, so that showing a locale does not count as choosing it. A locale that is
        // not listed leaves the drop-down as it was.
        m_dropdown->SetIndexSilently(static_cast<int>(found - codes.begin()));
    }
}

}  // namespace Fennic::Velin::VelinDebug
