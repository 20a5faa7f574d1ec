// The game's texts in the player's language:
//
//     Host::Localisation::Select(Host::Localisation::Find("fr"));
//     co_await Host::Localisation::ReadyAsync();      // from here on all texts are French
//
// Any folder of the content can bring string tables, in a file "strings/<locale>.json". Tables of one name are merged:
//
//     { "SystemText": { "SYS_QUIT": "Quit the game?" } }
//
// A text that is missing in the selected locale comes from the first one. Missing there too, its key is shown, and
// logged once.
#pragma once

#include "host/base/HostPart.h"
#include "host/frame/Task.h"
#include "host/services/Locale.h"
#include "host/streams/Stream.h"

#include <memory>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace Host {

/// What the project says of its languages.
struct LocalisationSettings {
    HOST_TYPE(LocalisationSettings, void, HOST_FIELD(locales), HOST_FIELD(selectors))
    std::vector<Locale> locales;
    std::vector<std::shared_ptr<LocaleSelector>> selectors;
};

class Localisation : public HostPart<Localisation> {
public:
    /// Texts by table and key.
    using Tables = std::unordered_map<std::string, std::unordered_map<std::string, std::string>>;

    /// Chooses a locale and loads its texts within the call.
    static void Start(LocalisationSettings settings);

    /// Ends once the texts of the selected locale are there. Fails when they cannot be read.
    static Task<> ReadyAsync();

    /// In the order of the project.
    static std::vector<Locale> Locales();

    /// Empty when the project has none with this code.
    static Locale Find(std::string_view code);

    static const Locale& Selected();

    /// `Selected()` answers at once, the texts follow when they are loaded.
    static void Select(const Locale& locale);

    /// The locale whose texts have just taken over.
    static Observable<Locale> ChangedAsObservable();

    /// Empty when the table or the key is.
    static std::string Text(const std::string& table, const std::string& key);

    /// Reads and merges all files of a locale. A key that two of them give is logged. Any thread may read.
    static Tables ReadTables(const Locale& locale);

private:
    Locale ChooseStart() const;
    Task<> StartAsync();
    Task<> LoadAsync();
    const std::string* FindText(const Locale& locale, const std::string& table, const std::string& key) const;

    LocalisationSettings m_settings;
    std::unordered_map<std::string, Tables> m_texts;  // by the code of the locale
    Locale m_selected;
    Locale m_shown;    // the last selected one whose texts are there
    Task<> m_loading;  // of the selected one
    int m_loadCount = 0;
    Subject<Locale> m_changed;
    std::unordered_set<std::string> m_missed;
};

}  // namespace Host
