// How the sound manager loads: the tables that name all cues, then the banks with the recordings.
#include "host/base/Log.h"
#include "host/content/Assets.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/services/Setting.h"
#include "host/sound/SoundSystem.h"
#include "host/sound/banks/CueSheet.h"
#include "host/sound/banks/ExpansionFiles.h"
#include "host/sound/banks/SoundKeys.h"
#include "sound/library/ADXEventHandler.h"
#include "sound/library/SoundManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>
#include <set>

namespace FNSound {
namespace {

using Path = std::filesystem::path;

/// An asset of the sound data, which stays for as long as somebody refers to it.
template <class T>
Host::Task<Host::Ref<T>> LoadData(std::string name) {
    // The guard gives the handle back however the coroutine ends, by its result or by an
    // exception. The result is handed over before the locals are destroyed, so the reference
    // exists before the handle goes.
    const auto handle = Host::Assets::LoadAsync<T>("Assets/Fennic/Sound/Data/" + name);
    const Host::Finally release([&] { handle.Release(); });
    co_return co_await handle.Async();
}

// Goes by the beginning of the name, in lower case: "bgm_a" is BGM, while "BGM_a" has no type. A
// sheet without a type is still loaded and registered, but its cues are not attached to the data.
std::optional<SoundDataType> TypeOfSheet(std::string_view cueSheetName) {
    return cueSheetName.starts_with("bgm")     ? std::optional(SoundDataType::BGM)
           : cueSheetName.starts_with("se")    ? std::optional(SoundDataType::SE)
           : cueSheetName.starts_with("voice") ? std::optional(SoundDataType::Voice)
                                               : std::nullopt;
}

/// Recordings may be enciphered. The keys lie in the file that this setting names; without them the other sheets can
/// still be heard.
Host::SoundKeys ReadKeys() {
    const auto file = Host::Setting("sound.keys");
    try {
        return file ? Host::SoundKeys::Read(*file) : Host::SoundKeys();
    } catch (const Host::Exception& failure) {
        // A failed read counts as having no keys, so loading goes on. Exceptions of other types
        // pass through and make the load fail.
        Host::Log::Error(failure.Message());
        return {};
    }
}

// A bank file by its name without an extension. The register functions add ".acf", ".acb" or
// ".awb" to it.
struct BankFile {
    std::string name;
    Path folder;
};

void RegisterSettings(const BankFile& settings) {
    Host::SoundSystem& system = Host::SoundSystem::Running();
    system.RegisterProject(settings.folder / (settings.name + ".acf"));
    system.AttachBusSetting("DspBusSetting_0");
}

void RegisterSheet(const BankFile& sheet, const Host::SoundKeys& keys) {
    const auto registered = Host::SoundSystem::Running().RegisterSheet(sheet.name, sheet.folder / (sheet.name + ".acb"),
                                                                       sheet.folder / (sheet.name + ".awb"));
    // A sheet that could not be registered is passed over here, and the sheets after it still get
    // their turn.
    if (registered) {
        registered->Decipher(keys.For(sheet.name), 0);
    }
}

}  // namespace

// May be called again: what an earlier call loaded is kept where the steps below test for it. The
// state ends as Initialized or Failed, and a failure is also thrown on to whoever awaits the task.
Host::Task<> SoundManager::LoadAndInit() {
    m_state = State::Loading;
    try {
        if (!m_data) {
            InitManager();
        }
        if (LoadFNSound) {
            co_await LoadFNSoundAsync();
        }
        // Runs while the state is still Loading, so code in OnStart must not count on the manager
        // being initialized.
        OnStart();
        m_state = State::Initialized;
    } catch (...) {
        m_state = State::Failed;
        Host::Log::Exception(std::current_exception(), this);
        throw;
    }
}

Host::Task<> SoundManager::LoadFNSoundAsync() {
    if (!AdxFileData) {
        AdxFileData = co_await LoadData<ADXFileData>("ADXFileData");
    }
    if (!m_data->AdxAcfData()) {
        m_data->SetAdxAcfData(co_await LoadData<ADXAcfData>("ADXAcfData"));
    }
    // The order matters: both steps need the file list from above, CreateData comes after the cue
    // tables are attached, and the callback reads the callback names from the ADXAcfData set
    // above.
    co_await LoadCueTablesAsync(AdxFileData->ObbCategories);
    co_await RegisterBanksAsync(AdxFileData->ObbCategories);
    m_data->CreateData();
    AttachSoundCallback();
}

/// The rest of a folder is left out after a sheet that cannot be read.
Host::Task<> SoundManager::LoadCueTablesAsync(Categories categories) {
    // Tables of an earlier load are dropped first, so that loading again does not attach them
    // twice.
    m_data->ClearADXAcbData();
    std::set<std::string> attached;  // speech is listed once for each language
    for (const auto& category : categories) {
        for (const std::string& name : category.CueSheetNames) {
            const auto type = TypeOfSheet(name);
            try {
                const auto sheet = co_await LoadData<ADXAcbData>(name);
                // The name is noted after its sheet has loaded. A sheet that failed in one
                // category can therefore still be attached from a later one that lists it too.
                if (type && attached.insert(name).second) {
                    m_data->AttachADXAcbData(*type, sheet);
                }
            } catch (const Host::Exception& failure) {
                Host::Log::Warning(fmt::format("The cues of '{}' are missing: {}", name, failure.Message()), this);
                // Leaves the loop over this category's sheets; the next category is still tried.
                break;
            }
        }
    }
}

Host::Task<> SoundManager::RegisterBanksAsync(Categories categories) {
    std::vector<BankFile> settings;
    std::vector<BankFile> sheets;
    for (const auto& category : categories) {
        const Path folder = co_await FindBankFolderAsync(category.ObbName);
        if (folder.empty()) {
            continue;
        }
        // Categories may share one settings file. It is kept once, at its first place in the list,
        // with the folder of the last category that names it.
        if (const auto known = std::ranges::find(settings, category.AcfName, &BankFile::name);
            known != settings.end()) {
            known->folder = folder;
        } else if (!category.AcfName.empty()) {
            settings.push_back({category.AcfName, folder});
        }
        // Any folder name without "_en" at its end counts as Japanese. The sheet "voice_a" becomes
        // "voice_a_en" in a folder "x_en" and "voice_a_ja" in "x", and that longer name also
        // serves to find its files and its key.
        const std::string_view language = category.ObbName.ends_with("_en") ? "_en" : "_ja";
        for (const std::string& name : category.CueSheetNames) {
            sheets.push_back({TypeOfSheet(name) == SoundDataType::Voice ? name + std::string(language) : name, folder});
        }
    }
    // All settings are registered before the first sheet. The keys are read once and shared by all
    // sheets.
    std::ranges::for_each(settings, RegisterSettings);
    std::ranges::for_each(sheets, [keys = ReadKeys()](const BankFile& sheet) { RegisterSheet(sheet, keys); });
}

// An empty path means that the category has no banks to offer, and the caller skips it. The name
// is taken by value because the coroutine may be suspended while it waits for a mount.
Host::Task<Path> SoundManager::FindBankFolderAsync(std::string name) {
    if (!UseAndroidJobb) {
        // This folder is not checked for existence, so here a missing one does not lead to an
        // empty path.
        co_return Host::SoundSystem::Running().StreamingFolder() / name;
    }
    const Path file =
        Host::ExpansionFiles::Folder() / (name.empty() ? Host::ExpansionFiles::MainName() : name + ".obb");
    if (!std::filesystem::exists(file)) {
        co_return Path();
    }
    if (!Host::ExpansionFiles::IsMounted(file)) {
        if (!Host::ExpansionFiles::RequestMount(file)) {
            co_return Path();
        }
        // The root is asked for after the mount has finished, as an accepted request does not mean
        // that the file is mounted yet.
        co_await Host::WaitUntil([&] { return Host::ExpansionFiles::IsMounted(file); });
    }
    co_return Host::ExpansionFiles::RootOf(file);
}

/// Once, however often everything is loaded: others listen to the events.
void SoundManager::AttachSoundCallback() {
    if (m_eventHandler) {
        return;
    }
    // The handler also marks that the subscription below exists. AddTo ties that subscription to
    // the manager, which the lambda refers to by a plain pointer.
    m_eventHandler = std::make_shared<ADXEventHandler>(eventCallbackData, m_data->AdxAcfData()->SeqCallbackNames);
    Host::SoundSystem::Running()
        .TagsAsObservable()
        .Subscribe([this](const Host::SequencerTag& tag) { SequencerEventCallback(tag); })
        .AddTo(this);
}

}  // namespace FNSound
