// The game's texts in the player's language:
//
//     Host::Localisation::Select(Host::Localisation::Find("fr"));
//     co_await Host::Localisation::ReadyAsync();      // from here on all texts are French
//
// Any folder of the content can bring string tables, in a file "strings/<locale>.json". Tables of one name are merged:
//
//     { "SystemText": { "SYS_QUIT": "Quit the game?" } }
//
// A text that is missing in the selected locale is taken from the project's first locale. If it is missing there too,
// its key is shown, and logged once.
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

/// The project's settings for its languages.
struct LocalisationSettings {
    HOST_TYPE(LocalisationSettings, void, HOST_FIELD(locales), HOST_FIELD(selectors))
    std::vector<Locale> locales;
    std::vector<std::shared_ptr<LocaleSelector>> selectors;
};

class Localisation : public HostPart<Localisation> {
public:
    /// Texts by table and key.
    using Tables = std::unordered_map<std::string, std::unordered_map<std::string, std::string>>;

    /// Chooses the locale to start with, and loads its texts inside the call.
    static void Start(LocalisationSettings settings);

    /// Ends once the texts of the selected locale are loaded. Fails if they cannot be read.
    static Task<> ReadyAsync();

    /// Returns the locales in the order in which the project lists them.
    static std::vector<Locale> Locales();

    /// Returns the locale with this code, or an empty one if the project has none.
    static Locale Find(std::string_view code);

    static const Locale& Selected();

    /// Selects a locale. `Selected()` returns it at once; the texts follow when they are loaded.
    static void Select(const Locale& locale);

    /// Publishes the new locale as soon as its texts are in use.
    static Observable<Locale> ChangedAsObservable();

    /// Returns the text in the selected locale. Empty if `table` or `key` is empty.
    static std::string Text(const std::string& table, const std::string& key);

    /// Writes a number with one decimal, as readers of the selected locale do: "85.0" or "85,0".
    static std::string OneDecimal(float number);

    /// Reads and merges all string tables of a locale. A key that two files contain is logged. Can be called on any
    /// thread.
    static Tables ReadTables(const Locale& locale);

private:
    Locale ChooseStart() const;
    Task<> StartAsync();
    Task<> LoadAsync();
    const std::string* FindText(const Locale& locale, const std::string& table, const std::string& key) const;

    LocalisationSettings m_settings;
    std::unordered_map<std::string, Tables> m_texts;  // by the code of the locale
    Locale m_selected;
    Locale m_shown;    // the last selected locale whose texts were loaded
    Task<> m_loading;  // loads the texts of the selected locale
    int m_loadCount = 0;
    Subject<Locale> m_changed;
    std::unordered_set<std::string> m_missed;
};

}  // namespace Host
