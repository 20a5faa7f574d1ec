/*
 * Chooses the game's locale, loads its texts and looks them up by table and key. `Start` and
 * `Select` both set `m_selected` at once and begin a load; only when that is done does `m_shown`
 * follow and the change get published. `Text` goes by `m_shown`, so the old language stays in use
 * until the new one is there. `m_loadCount` numbers the loads, so that one overtaken by a later
 * selection stays silent.
 */
#include "host/services/Localisation.h"

#include "host/base/Errors.h"
#include "host/base/FindFiles.h"
#include "host/base/Log.h"
#include "host/content/AssetStore.h"
#include "host/content/JsonFile.h"
#include "host/content/JsonLines.h"
#include "host/services/Application.h"
#include "host/services/TextRef.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <map>

namespace Host {
namespace {

// "zh-TW" gives "zh"; a code without a hyphen is returned whole.
std::string_view LanguageOf(std::string_view code) {
    return code.substr(0, code.find('-'));
}

Localisation::Tables ReadFile(const std::string& file) {
    try {
        return ReadJson(file).get<Localisation::Tables>();
    } catch (const nlohmann::json::exception& failure) {
        // Wrapped to name the file, which the library's own message does not know.
        throw SerializationException(fmt::format("{} holds no tables of texts: {}", file, failure.what()));
    }
}

}  // namespace

// Merges the files of this name from the content folder. If two of them have the same key in a
// table, the one found first keeps it, and the other is logged with both places.
Localisation::Tables Localisation::ReadTables(const Locale& locale) {
    Tables merged;
    std::map<std::pair<std::string, std::string>, std::string> origins;  // the file of each table and key
    for (const std::string file : FindFiles(Application::ContentFolder(), "strings/" + locale.code + ".json")) {
        for (auto& [table, texts] : ReadFile(file)) {
            for (auto& [key, text] : texts) {
                // Looks up and inserts in one step. If the key was there already, `origin` points
                // to the earlier entry and so to the file that had it first.
                if (const auto [origin, isNew] = origins.try_emplace({table, key}, file); isNew) {
                    merged[table][key] = std::move(text);
                } else {
                    Log::Error(fmt::format("{}: {} has this key already.",
                                           PlaceInJson(file, fmt::format("{}.{}", table, key)), origin->second));
                }
            }
        }
    }
    return merged;
}

void Localisation::Start(LocalisationSettings settings) {
    Localisation& own = Running();
    // Must come before `ChooseStart`, which reads the locales and selectors from the settings.
    own.m_settings = std::move(settings);
    own.m_selected = own.ChooseStart();
    LoadQueue& queue = AssetStore::Running().Queue();
    queue.SetInPlace(true);  // the first scene already shows texts
    own.m_loading = own.StartAsync();
    // Later loads, such as those from `Select`, use the queue in its normal mode again.
    queue.SetInPlace(false);
}

// Asks the selectors first, then looks for the device's exact code, then for its language, and
// last takes the first locale. With "ja" and "zh-TW" available, a device set to "zh-HK" gets
// "zh-TW", and one set to "ko" gets "ja".
Locale Localisation::ChooseStart() const {
    const std::vector<Locale> available = Locales();
    for (const auto& selector : m_settings.selectors) {
        const Locale chosen = selector ? selector->StartLocale(available) : Locale();
        if (!chosen.IsEmpty()) {
            return chosen;
        }
    }
    const std::string& device = Application::Facts().deviceLanguage;
    if (const Locale exact = Find(device); !exact.IsEmpty()) {
        return exact;
    }
    const auto sameLanguage =
        std::ranges::find(available, LanguageOf(device), [](const Locale& locale) { return LanguageOf(locale.code); });
    if (sameLanguage != available.end()) {
        return *sameLanguage;
    }
    return available.empty() ? Locale() : available.front();
}

Task<> Localisation::StartAsync() {
    co_await LoadAsync();
    // Every selector is told, not only the one that made the choice, and only after the texts are
    // loaded.
    for (const auto& selector : m_settings.selectors) {
        if (selector) {
            selector->AfterStart();
        }
    }
}

// Also the first locale is needed, for what the selected one lacks.
Task<> Localisation::LoadAsync() {
    const int load = ++m_loadCount;
    // A copy, because `m_selected` may change while this coroutine waits for a file.
    const Locale selected = m_selected;
    for (const Locale& locale : m_settings.locales) {
        const bool isNeeded = locale == selected || locale == m_settings.locales.front();
        // Loaded texts are kept, so going back to an earlier locale reads no files.
        if (isNeeded && !m_texts.contains(locale.code)) {
            // The right side is evaluated first, so the entry appears only when the tables are
            // complete. If reading fails there is none, and the next load tries again.
            m_texts[locale.code] =
                co_await AssetStore::Running().Queue().ReadAsync([locale] { return ReadTables(locale); });
        }
    }
    if (load == m_loadCount) {  // or another one was selected meanwhile, which tells of itself
        m_shown = selected;
        m_changed.Publish(selected);
    }
}

Task<> Localisation::ReadyAsync() {
    Localisation& own = Running();
    // A selection during the wait starts a new load. If load 1 was awaited and the count is 2
    // afterwards, the loop goes round again; it ends when the count has not moved.
    for (int awaited = -1; awaited != own.m_loadCount;) {
        awaited = own.m_loadCount;
        // Awaits a copy, since `Select` may replace `m_loading` in the meantime.
        co_await Task<>(own.m_loading);
    }
}

std::vector<Locale> Localisation::Locales() {
    return Running().m_settings.locales;
}

Locale Localisation::Find(std::string_view code) {
    for (const Locale& locale : Locales()) {
        if (locale.code == code) {
            return locale;
        }
    }
    return {};
}

const Locale& Localisation::Selected() {
    return Running().m_selected;
}

void Localisation::Select(const Locale& locale) {
    Localisation& own = Running();
    // Checked before anything changes, so an unknown locale leaves the selection as it was.
    if (Find(locale.code).IsEmpty()) {
        throw ArgumentException(fmt::format("The project has no locale '{}'.", locale.code), "locale");
    }
    // Selecting the current locale again starts no load and publishes nothing.
    if (locale != own.m_selected) {
        own.m_selected = locale;
        own.m_loading = own.LoadAsync();
    }
}

Observable<Locale> Localisation::ChangedAsObservable() {
    return Running().m_changed;
}

std::string Localisation::Text(const std::string& table, const std::string& key) {
    Localisation& own = Running();
    // While no locale is shown yet, the result is empty and nothing is reported as missing.
    if (table.empty() || key.empty() || own.m_shown.IsEmpty()) {
        return {};
    }
    // The first locale fills the gaps of the shown one. If it lacks the text too, the key itself
    // is returned, which makes the gap visible on screen.
    for (const Locale& locale : {own.m_shown, own.m_settings.locales.front()}) {
        if (const std::string* const text = own.FindText(locale, table, key)) {
            return *text;
        }
    }
    // The insertion succeeds only the first time, so a text that is asked for in each frame is
    // warned about once.
    if (own.m_missed.insert(table + '/' + key).second) {
        Log::Warning(fmt::format("There is no text '{}' in the table '{}'.", key, table));
    }
    return key;
}

// 3.14159 gives "3.1", or "3,1" for "fr-CA". This goes by the selected locale and so may change
// before the texts do.
std::string Localisation::OneDecimal(float number) {
    std::string written = fmt::format("{:.1f}", number);
    constexpr std::string_view withComma[] = {"de", "fr", "es", "ru"};
    if (std::ranges::find(withComma, LanguageOf(Selected().code)) != std::end(withComma)) {
        std::ranges::replace(written, '.', ',');
    }
    return written;
}

const std::string* Localisation::FindText(const Locale& locale, const std::string& table,
                                          const std::string& key) const {
    // Throws for a locale without loaded texts; `LoadAsync` therefore sets `m_shown` only after
    // its loop. The returned pointer leads into `m_texts`, and null means that the table or the
    // key is missing.
    const Tables& tables = m_texts.at(locale.code);
    const auto foundTable = tables.find(table);
    if (foundTable == tables.end()) {
        return nullptr;
    }
    const auto text = foundTable->second.find(key);
    return text == foundTable->second.end() ? nullptr : &text->second;
}

// Looks the text up anew on each call, so the result follows the shown locale.
std::string TextRef::Text() const {
    return Localisation::Text(table, key);
}

}  // namespace Host
