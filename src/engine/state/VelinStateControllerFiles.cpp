// The part of the state store that deals with save files.
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateConfig.h"
#include "engine/state/StateFile.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/StateFileNotFoundException.h"
#include "engine/state/StateVelin.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/LanguageUtility.h"
#include "foundation/core/GenericListExtention.h"
#include "host/base/Log.h"
#include "host/base/Pack.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

namespace Fennic::Velin {

using FileUtilities::ResultRead;
using FileUtilities::ResultWrite;

namespace {

// Looked up again for each call, so nothing here holds on to the platform object between calls.
Host::Ref<Platform::BaseVRPlatform> Device() {
    return Platform::VRPlatformManager::Platform();
}

/// Packs the state after noting that it is saved now, by this version of the game.
template <class State>
Host::Bytes PackAsSaved(State& state, int gameVersion) {
    // Writes to the live record, not to a copy. All three changes must come before packing, or the
    // bytes would carry the previous version, save date and play time.
    state.GameVersion = gameVersion;
    state.DateLastSaved = Host::DateTime::Now();
    state.RecalculateTimePlayed();
    return Host::PackWriter::ToBytes(state);
}

// ---- Files may leave out nested records ----

template <class Record>
void FillIn(std::shared_ptr<Record>& record) {
    // A record that was read is left alone. Only an empty pointer is replaced, by a default one,
    // so later code can dereference nested records without checking them.
    if (!record) {
        record = std::make_shared<Record>();
    }
}

void FillGaps(StateVelin& state) {
    FillIn(state.Values);
}

void FillGaps(StateConfig& config) {
    FillIn(config.Locomotion);
}

void FillGaps(StateFile& file) {
    // The storyline comes first because the next two lines dereference it.
    FillIn(file.Storyline);
    FillIn(file.Storyline->CurrentLocation);
    // The template argument is spelled out because it cannot be deduced when the function itself
    // is passed as an argument.
    std::ranges::for_each(file.Storyline->StackedLocations, FillIn<StateLocation>);
    FillIn(file.Values);
    FillIn(file.Selections);
    for (auto& [index, sequence] : file.SequenceStates) {
        // Same order as above: the sequence must exist before its values can be filled in.
        FillIn(sequence);
        FillIn(sequence->Values);
    }
}

/// Throws when the bytes cannot be read, and also when they hold no record.
template <class Record>
std::shared_ptr<Record> Unpack(const Host::Bytes& data) {
    // Read as a pointer, so that a file holding an empty record can be told from one holding a
    // record. Both kinds of failure then reach the callers as a `SerializationException`, which
    // they handle in one place.
    auto record = Host::PackReader::Read<std::shared_ptr<Record>>(data);
    if (!record) {
        throw Host::SerializationException("The file holds nothing.");
    }
    // The overload is chosen by the record type, so a new kind of save record needs its own
    // `FillGaps` before this compiles.
    FillGaps(*record);
    return record;
}

template <class T>
bool Contains(const std::vector<T>& list, const T& item) {
    return std::ranges::find(list, item) != list.end();
}

// Turns a failed result back into an exception, for the saves whose callers want to know.
// `WriteAsync` has already logged it by then.
void ThrowFailure(const ResultWrite& result) {
    if (!result.IsSuccess()) {
        std::rethrow_exception(result.InternalException());
    }
}

}  // namespace

VelinStateController::VelinStateController() {
    // A slot that turns out to be corrupted is only marked here. Its file stays untouched until
    // something is written to that slot, and that write sets it aside.
    _slotContainer.CorruptedAsObservable()
        .Subscribe([this](int index) { KeepUnread(StateFileDefine::GetFileName(index)); })
        .AddTo(this);
}

// ---- Reading ----

Host::Task<ResultRead> VelinStateController::ReadAsync(std::string name) {
    // There are three outcomes. Success removes the mark, a file that exists but fails to read
    // gets one, and a missing file changes nothing, since there is nothing to preserve. The name
    // is taken by value because it is still needed after the wait.
    auto result = co_await Device()->ReadSavedataAsync(name);
    if (result.IsSuccess()) {
        m_unreadFiles.erase(name);  // the mark comes back if the bytes cannot be understood
    } else if (!result.IsFailureFileMissing()) {
        ReportUnread(name, result.InternalException());
    }
    co_return result;
}

/// Empty when there is nothing, or nothing that can be understood.
template <class Record>
std::shared_ptr<Record> VelinStateController::TryUnpack(const std::optional<Host::Bytes>& data,
                                                        const std::string& name) {
    try {
        // Missing data gives an empty pointer without a warning, as on a first start. Only data
        // that exists but cannot be decoded is reported.
        return data ? Unpack<Record>(*data) : nullptr;
    } catch (const Host::SerializationException&) {
        ReportUnread(name, std::current_exception());
        return nullptr;
    }
}

void VelinStateController::KeepUnread(const std::string& name) {
    // A name that is already marked keeps its first `Backup`. For a file called "a", the old
    // content is to go to "a.unread".
    m_unreadFiles.try_emplace(name, std::make_shared<FileUtilities::Backup>(name + ".unread"));
}

void VelinStateController::ReportUnread(const std::string& name, const std::exception_ptr& failure) {
    KeepUnread(name);
    Host::Log::Warning(fmt::format("The save file {} cannot be used. {}", name, Host::Describe(failure)));
}

Host::Task<> VelinStateController::CheckAndLoadGlobalAsync() {
    return IsGlobalLoaded() ? Host::Task<>() : LoadGlobalAsync();
}

Host::Task<> VelinStateController::LoadGlobalAsync() {
    const ResultRead result = co_await ReadAsync(StateFileDefine::GetGlobalName());
    // Each kind of failed read ends the same way, with no data and therefore a new record.
    // `ReadAsync` has already marked the file if there was one.
    ImportGlobalState(result.IsSuccess() ? std::optional(result.Data()) : std::nullopt);
}

void VelinStateController::ImportGlobalState(const std::optional<Host::Bytes>& data) {
    if (auto state = TryUnpack<StateVelin>(data, StateFileDefine::GetGlobalName())) {
        _globalState = std::move(state);
        // Restarts the clock at the moment of loading. Otherwise the time since the save would
        // count as played: saved at 20:00 and loaded at 08:00, that would add twelve hours.
        _globalState->DateLastCalculatedPlayTime = Host::DateTime::Now();
    } else {
        InitializeGlobalState();
    }
}

void VelinStateController::InitializeGlobalState() {
    const auto now = Host::DateTime::Now();
    // The new record has to be in place before the two calls at the end, which write the initial
    // values into the record in use.
    _globalState = std::make_shared<StateVelin>();
    _globalState->GameVersion = _gameVersion;
    _globalState->DateFirstBoot = _globalState->DateLastSaved = _globalState->DateLastCalculatedPlayTime = now;
    SetGlobalSwitchToInitial();
    SetGlobalVariableToInitial();
}

Host::Task<> VelinStateController::CheckAndLoadConfigAsync() {
    return IsConfigLoaded() ? Host::Task<>() : LoadConfigAsync();
}

Host::Task<> VelinStateController::LoadConfigAsync() {
    const ResultRead result = co_await ReadAsync(StateFileDefine::GetConfigName());
    ImportConfigState(result.IsSuccess() ? std::optional(result.Data()) : std::nullopt);
}

void VelinStateController::ImportConfigState(const std::optional<Host::Bytes>& data) {
    if (auto config = TryUnpack<StateConfig>(data, StateFileDefine::GetConfigName())) {
        _configState = std::move(config);
        // Set before publishing, because subscribers run inside `Publish` and may ask
        // `IsConfigFromFile`.
        m_isConfigFromFile = true;
        m_subjectOnStateConfigLoaded.Publish(_configState);
    } else {
        InitializeConfigState();
    }
}

void VelinStateController::InitializeConfigState() {
    _configState = std::make_shared<StateConfig>();
    // Both languages are chosen before the record is published, so subscribers never receive
    // options with the languages still unset. Text and voice are looked up in separate lists and
    // can differ.
    _configState->LanguageText = GetInitialTextLanguage();
    _configState->LanguageVoice = GetInitialVoiceLanguage();
    m_subjectOnStateConfigLoaded.Publish(_configState);
}

Language VelinStateController::GetInitialTextLanguage() const {
    const auto& database = VelinManager::Database();
    return GetInitialLanguage(database->TextLanguages(), database->DefaultLanguageOnNoData());
}

Language VelinStateController::GetInitialVoiceLanguage() const {
    const auto& database = VelinManager::Database();
    return GetInitialLanguage(database->VoiceLanguages(), database->DefaultLanguageOnNoData());
}

Language VelinStateController::GetInitialLanguage(const std::vector<Language>& listOfLanguages,
                                                  Language defaultLanguage) {
    const Language own = LanguageUtility::GetDeviceLanguage();
    // With English and Japanese on offer and English as the default, a Japanese device gets
    // Japanese and a French one gets English. The default is returned without checking that the
    // list contains it.
    return Contains(listOfLanguages, own) ? own : defaultLanguage;
}

Host::Task<> VelinStateController::CheckAndLoadFileAutoSaveAsync() {
    if (IsFileLoaded()) {
        co_return;
    }
    try {
        // A missing file throws as well, so a first start also takes the path below. On success,
        // `LoadFileAsync` has set up the unsaved states itself, which is why only the handler does
        // so here.
        co_await LoadFileAsync(StateFileDefine::AutoSaveIndex);
    } catch (...) {  // whatever is wrong with the file, a new game can begin
        InitializeFileState();
        InitializeUnsavedStates();
    }
}

Host::Task<> VelinStateController::LoadFileAsync(int index) {
    const std::string name = StateFileDefine::GetFileName(index);
    const ResultRead result = co_await ReadAsync(name);
    if (!result.IsSuccess()) {
        // Thrown before anything is replaced, so the running game goes on. The original failure
        // travels along as the cause.
        throw StateFileNotFoundException(fmt::format("State File '{}' load failed.", index),
                                         result.InternalException());
    }
    try {
        ImportFileState(result.Data());
    } catch (const Host::SerializationException&) {
        // `ReadAsync` removed the mark when the bytes arrived. It has to be put back now that they
        // prove unusable, or the next save would overwrite the file without keeping it.
        ReportUnread(name, std::current_exception());
        throw;
    }
    if (_slotContainer.IsCorrupted(index)) {  // the scan failed to read it
        _slotContainer.SetInfo(_currentFileState, index);
    }
    InitializeUnsavedStates();
}

void VelinStateController::RevertFile() {
    // A new game that was never saved has no snapshot. Then nothing is reverted and nothing is
    // published.
    if (_currentSaveFileState) {
        ImportFileState(_currentSaveFileState);
        m_subjectFileReverted.Publish();
    }
}

void VelinStateController::ImportFileState(const std::optional<Host::Bytes>& data) {
    if (!data) {
        InitializeFileState();
        return;
    }
    // Unlike the global and config imports, this one lets a decoding failure through instead of
    // starting anew. `Unpack` throws before the assignment, so both the current game and its
    // snapshot survive.
    _currentFileState = Unpack<StateFile>(*data);
    _currentFileState->DateLastCalculatedPlayTime = Host::DateTime::Now();
    // Keeps the raw bytes, not the record, because the record changes during play. When called
    // from `RevertFile`, `data` is this very field.
    _currentSaveFileState = data;
}

void VelinStateController::InitializeFileState() {
    const auto now = Host::DateTime::Now();
    _currentFileState = std::make_shared<StateFile>();
    _currentFileState->GameVersion = _gameVersion;
    _currentFileState->DateCreated = _currentFileState->DateLastSaved = _currentFileState->DateLastCalculatedPlayTime =
        now;
    _currentFileState->CurrentChapter = 1;
    // Forced, so that the values declared as permanent also start from their initial ones in a new
    // game.
    SetFileSwitchToInitial(true);
    SetFileVariableToInitial(true);
    _localState.Clear();
    // The old snapshot belongs to the previous game. If it stayed, `RevertFile` would bring that
    // game back, and a save without the flag would write it.
    _currentSaveFileState.reset();
}

// ---- Writing ----

Host::Bytes VelinStateController::ExportGlobalState() {
    return PackAsSaved(Global(), _gameVersion);
}

Host::Bytes VelinStateController::ExportConfigState() const {
    // Options carry no save date or play time to update, so this export leaves the record
    // unchanged and can be const.
    return Host::PackWriter::ToBytes(Options());
}

Host::Bytes VelinStateController::ExportFileState() {
    return PackAsSaved(File(), _gameVersion);
}

void VelinStateController::KeepFile(int index) {
    KeepUnread(StateFileDefine::GetFileName(index));
}

/// A failure is logged.
Host::Task<ResultWrite> VelinStateController::WriteAsync(std::string name, Host::Bytes data) {
    const auto unread = m_unreadFiles.find(name);
    // Held by its own pointer, since the map may change during the wait and invalidate the
    // iterator. For the same reason the mark is later erased by name.
    const auto backup = unread == m_unreadFiles.end() ? nullptr : unread->second;
    const ResultWrite result = co_await Device()->WriteSavedataAsync(name, std::move(data), backup);
    if (result.IsSuccess()) {
        m_unreadFiles.erase(name);
        m_unwrittenFiles.erase(name);
    } else {
        Host::Log::Error(
            fmt::format("The save file {} was not written. {}", name, Host::Describe(result.InternalException())));
        // `insert` reports true only for a name that was not yet in the set. Two failures in a row
        // publish once; after a successful write erases the name, the next failure publishes
        // again.
        if (m_unwrittenFiles.insert(name).second) {
            m_subjectWriteFailed.Publish();
        }
    }
    co_return result;
}

Host::Task<> VelinStateController::SaveGlobalAsync() {
    ThrowFailure(co_await WriteAsync(StateFileDefine::GetGlobalName(), ExportGlobalState()));
}

Host::Task<> VelinStateController::SaveConfigAsync() {
    ThrowFailure(co_await WriteAsync(StateFileDefine::GetConfigName(), ExportConfigState()));
}

Host::Task<> VelinStateController::SaveFileAsync(int index, bool isUseAsCurrentSaveData) {
    // Without the flag, a game that has no snapshot yet is exported as it is now, but does not
    // become the snapshot. This is no coroutine: the bytes are fixed before the write begins.
    const bool isFresh = isUseAsCurrentSaveData || !_currentSaveFileState;
    return WriteFileAsync(index, isFresh ? ExportFileState() : *_currentSaveFileState, isUseAsCurrentSaveData);
}

Host::Task<> VelinStateController::WriteFileAsync(int index, Host::Bytes data, bool isUseAsCurrentSaveData) {
    // Remembers which game the bytes came from. Loading, reverting or starting a game each puts a
    // new record in place, so comparing pointers is enough to notice it after the wait.
    const auto game = _currentFileState;
    const ResultWrite result = co_await WriteAsync(StateFileDefine::GetFileName(index), data);
    if (!result.IsSuccess()) {
        co_return;
    }
    // The row is built from the written bytes, not from the live record, which may have moved on
    // during the write. After a failed write the row keeps describing the older file.
    _slotContainer.SetInfo(Unpack<StateFile>(data), index);
    if (isUseAsCurrentSaveData && game == _currentFileState) {  // another game may have begun meanwhile
        _currentSaveFileState = std::move(data);
    }
}

Host::Task<> VelinStateController::AutoSaveAsync() {
    if (IsAutoSaveDisabled()) {
        co_return;
    }
    _evtState.SetDataToInitial();
    // Uses `WriteAsync` directly, not `SaveGlobalAsync`, so a failure is logged but not thrown.
    // Both writes are started before either is awaited, so the two files capture the same moment
    // of play.
    const auto global = WriteAsync(StateFileDefine::GetGlobalName(), ExportGlobalState());
    co_await Host::WhenAll(global, AutoSaveFileAsync());
}

Host::Task<> VelinStateController::AutoSaveFileAsync() {
    return IsAutoSaveDisabled() ? Host::Task<>() : SaveFileAsync(StateFileDefine::AutoSaveIndex, true);
}

Host::Task<> VelinStateController::ResetDataAsync(bool isSaveAutoSave) {
    // Started first, so that the deletion is ahead of the writes below and does not remove the new
    // files.
    const auto deletion = DeleteAllAsync();
    InitializeGlobalState();
    // Also drops the snapshot, so the save below can only write the new game.
    InitializeFileState();
    const auto global = WriteAsync(StateFileDefine::GetGlobalName(), ExportGlobalState());
    const auto slot = isSaveAutoSave ? SaveFileAsync(StateFileDefine::AutoSaveIndex, true) : Host::Task<>();
    co_await Host::WhenAll(deletion, global, slot);
    _subjectStateResetCompleted.Publish();
}

/// A failure is logged, and leaves the rows as they are.
Host::Task<> VelinStateController::DeleteAllAsync() {
    const auto result = co_await Device()->DeleteAllSaveataAsync();
    if (!result.IsSuccess()) {
        Host::Log::Exception(result.InternalException());
        co_return;
    }
    // The options in memory stay in use, but no file stands behind them any more.
    m_isConfigFromFile = false;
    for (int index = 0; index < StateFileSlotContainer::MAX_FILE_SLOT; ++index) {
        _slotContainer.DeleteInfo(index);
    }
}

// ---- Locks of the auto-save ----

void VelinStateController::LockAutoSave(const Host::Identity& obj) {
    // Each owner is listed once, so locks are not counted: after two locks by the same owner, a
    // single unlock releases it. Auto-save stays off while another owner remains.
    if (!Contains(m_autoSaveLockList, obj)) {
        m_autoSaveLockList.push_back(obj);
    }
}

void VelinStateController::UnlockAutoSave(const Host::Identity& obj) {
    // An owner that holds no lock is ignored.
    std::erase(m_autoSaveLockList, obj);
}

std::string VelinStateController::DumpAutoSaveLockList() const {
    std::vector<std::string> texts;
    std::ranges::transform(m_autoSaveLockList, std::back_inserter(texts), &Host::Identity::ToText);
    return GenericListExtention::Dump(texts);
}

// ---- Time played, slots ----

Host::Duration VelinStateController::GetGlobalTimePlayed() {
    // Adds the time since the last calculation to the total and restarts that part. With 50
    // minutes counted and 5 since, this returns 55, and `GlobalTimePlayed` then starts again from
    // zero.
    Global().RecalculateTimePlayed();
    return Global().TimeDurationPlayed;
}

Host::Duration VelinStateController::GetFileTimePlayed() {
    File().RecalculateTimePlayed();
    return File().TimeDurationPlayed;
}

Host::Duration VelinStateController::GlobalTimePlayed() const {
    // Reads only the part not yet added to the total, and changes nothing.
    return Global().TimeSinceCalculated();
}

Host::Duration VelinStateController::FileTimePlayed() const {
    return File().TimeSinceCalculated();
}

bool VelinStateController::IsAutoSaveAvailable() const {
    // Answers from the slot's row without touching the file, so the result depends on the slots
    // having been checked.
    return GetSlotInfo(StateFileDefine::AutoSaveIndex).SlotStatus == SlotStatusType::Valid;
}

int VelinStateController::AutoSaveSeuqenceIndex() const {
    // The sequence stored in slot 0, which can lag behind `CurrentSequenceIndex` while the game is
    // being played.
    return GetSlotInfo(StateFileDefine::AutoSaveIndex).CurrentSequenceIndex;
}

}  // namespace Fennic::Velin
