// Everything that the story remembers: its switches and variables, where it stands, the player's options, and the save
// files that keep them.
//
//     VelinManager::States()->SetFileSwitch(1, true);         // true when that changed it
//     VelinManager::States()->FileSwitchAsObservable().Subscribe([this](SwitchChange change) { ... }).AddTo(this);
//     co_await VelinManager::States()->AutoSaveAsync();
//
// Each scope has switches and variables of its own: global ones belong to the whole game, file ones to one saved game,
// those of a sequence to that sequence within a saved game. Local and event ones are never saved.
//
// Streams tell of a change inside the write, after which everything may be read and written again. Before the engine
// has started there is nothing to ask for, and an `EmptyReferenceException`.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/hub/BaseVelinController.h"
#include "engine/state/LocalStates.h"
#include "engine/state/StateFileSlotContainer.h"
#include "host/base/Bytes.h"
#include "host/base/DateTime.h"
#include "host/frame/Task.h"
#include "host/objects/Identity.h"
#include "platform/files/FileUtilities.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

struct StateConfig;
struct StateFile;
struct StateLocation;
struct StateSequence;
struct StateStoryline;
struct StateVelin;

class VelinStateController final : public BaseVelinPernamentController {
public:
    VelinStateController();

    // ---- The records themselves ----

    LocalStates& LocalState() { return _localState; }
    LocalStates& EvtState() { return _evtState; }

    /// Empty before one is loaded or made.
    const std::shared_ptr<StateConfig>& Config() const { return _configState; }

    bool IsGlobalLoaded() const { return _globalState != nullptr; }
    bool IsFileLoaded() const { return _currentFileState != nullptr; }
    bool IsConfigLoaded() const { return _configState != nullptr; }

    /// What new and saved records are marked with.
    int GameVersion() const { return _gameVersion; }
    void SetGameVersion(int version) { _gameVersion = version; }

    Host::DateTime FileLastSaved() const;

    // ---- Global ----

    bool GetGlobalSwitch(int index) const;
    int GetGlobalVariable(int index) const;
    bool SetGlobalSwitch(int index, bool flag);
    bool SetGlobalVariable(int index, int value);

    /// What the tables declare gets its initial value.
    void SetGlobalSwitchToInitial();
    void SetGlobalVariableToInitial();

    /// The same, after everything was turned off or set to 0.
    void ClearGlobalSwitch();
    void ClearGlobalVariable();

    bool GetGlobalSequenceReaded(int index) const;
    void SetGlobalSequenceReaded(int index, bool flag);
    int GetGlobalCleardSubQuestCount() const;
    bool GetGlobalClearedSubQuestIndices(int index) const;
    void SetGlobalClearedSubQuestIndices(int index, bool flag);

    // ---- The saved game ----

    bool GetFileSwitch(int index) const;
    int GetFileVariable(int index) const;

    /// In memory, like all that is set here: it outlasts the program once the game is saved, as by `AutoSaveAsync`.
    bool SetFileSwitch(int index, bool flag);
    bool SetFileVariable(int index, int value);

    /// Without force, what is declared as permanent stays.
    void SetFileSwitchToInitial(bool isForceReset);
    void SetFileVariableToInitial(bool isForceReset);
    void ClearFileSwitch();
    void ClearFileVariable();

    /// -1 when nothing was chosen yet.
    int GetFileSelectionResult(int selectionIndex) const;
    void SetFileSelectionResult(int selectionIndex, int value);

    /// Which choices the player has read.
    bool GetFileSelectionReadSwitch(int index) const;
    void SetFileSelectionReadSwitch(int index, bool flag);
    void ResetFileSelectionSwitch();

    /// Empty when nothing was stored under the id.
    std::shared_ptr<StateLocation> GetFileSavedLocation(int id) const;
    void SetFileSavedLocation(int id, std::shared_ptr<StateLocation> location);

    const std::shared_ptr<StateStoryline>& GetFileStoryline() const;
    void SetFileStoryline(std::shared_ptr<StateStoryline> state);

    // ---- What one sequence remembers within the saved game. Asking for it makes a record, which is then saved ----

    int GetFileSequenceResult(int index);
    void SetFileSequenceResult(int index, int value);
    int GetFileSequenceLastCalledIndex(int index);
    void SetFileSequenceLastCalledIndex(int index, int value);

    std::shared_ptr<StateValues> GetFileSequenceValues(int sequenceIndex);
    bool GetFileSequenceSwitch(int sequenceIndex, int index);
    bool SetFileSequenceSwitch(int sequenceIndex, int index, bool value);
    int GetFileSequenceVariable(int sequenceIndex, int index);
    bool SetFileSequenceVariable(int sequenceIndex, int index, int value);

    int GetFileSequenceExamineCount(int sequenceIndex, int examineIndex);
    bool GetFileSequenceExaminedOnce(int sequenceIndex, int examineIndex);
    void SetFileSequenceExamineCount(int sequenceIndex, int examineIndex, int value);
    int GetFileSequenceTotalExamined(int sequenceIndex);

    void ClearAllSequenceStates();

    // ---- The sequence at which the story stands ----

    /// -1 without a saved game.
    int CurrentSequenceIndex() const;
    int CurrentSequenceIndexNonDebug() const { return CurrentSequenceIndex(); }
    void SetCurrentSequenceIndex(int index);

    std::shared_ptr<StateSequence> CurrentSequenceState();
    int GetCurrentSequenceLastResult();
    int GetCurrentSequenceLastCalledIndex();

    bool GetCurrentSequenceSwitch(int index);
    bool SetCurrentSequenceSwitch(int index, bool value);
    int GetCurrentSequenceVariable(int index);
    bool SetCurrentSequenceVariable(int index, int value);
    void ClearCurrentSequenceSwitch();
    void ClearCurrentSequenceVariable();

    std::vector<int> GetCurrentSequenceSavedExamineIndexes();
    int GetCurrentSequenceExamineCount(int examineIndex);
    void SetCurrentSequenceExamineCount(int examineIndex, int value);
    void AddCurrentSequenceExamineCount(int examineIndex, int add);
    bool GetCurrentSequenceExamined(int examineIndex);
    int GetCurrentSequenceTotalExamined();
    void ClearCurrentSequenceExamined();

    // ---- Where the player enters when the story goes on from here ----

    const std::string& GetCurrentSceneName() const;
    void SetCurrentSceneName(std::string sceneName);
    int GetCurrentSpawnIndex() const;
    void SetCurrentSpawnIndex(int spawnIndex);
    const glm::vec3& GetCurrentSpawnLocation() const;
    void SetCurrentSpawnLocation(const glm::vec3& location);
    const glm::quat& GetCurrentSpawnRotation() const;
    void SetCurrentSpawnRotation(const glm::quat& rotation);

    // ---- Streams ----

    /// Before each of the four below.
    Host::Observable<Host::Unit> GeneralStateChangedAsObservable() const { return _subjectGeneralStateChanged; }

    Host::Observable<SwitchChange> GlobalSwitchAsObservable() const { return _subjectGlobalSwitch; }
    Host::Observable<VariableChange> GlobalVariableAsObservable() const { return _subjectGlobalVariable; }
    Host::Observable<SwitchChange> FileSwitchAsObservable() const { return _subjectFileSwitch; }
    Host::Observable<VariableChange> FileVariableAsObservable() const { return _subjectFileVariable; }

    /// All save data was deleted.
    Host::Observable<Host::Unit> StateResetCompletedAsObservable() const { return _subjectStateResetCompleted; }

    /// The options as they are now, if there are any, and each record that takes their place.
    Host::Observable<std::shared_ptr<StateConfig>> OnStateConfigLoadedAsObservable() const;

    // ---- For the debug screen ----

    std::string DumpGlobalSwitches() const;
    std::string DumpGlobalVariables() const;
    std::string DumpFileSwitches() const;
    std::string DumpFileVariables() const;

    // ---- Loading ----

    /// For the start of the engine: load what is not there yet, or begin afresh. A file that cannot be read or
    /// understood keeps its bytes: before the first write it is set aside.
    Host::Task<> CheckAndLoadGlobalAsync();
    Host::Task<> CheckAndLoadConfigAsync();
    Host::Task<> CheckAndLoadFileAutoSaveAsync();

    Host::Task<> LoadGlobalAsync();
    Host::Task<> LoadConfigAsync();

    /// Fails with `StateFileNotFoundException` when the file cannot be read, or a `SerializationException`. Then
    /// everything stays as it was.
    Host::Task<> LoadFileAsync(int index);

    /// Without data these begin afresh.
    void ImportGlobalState(const std::optional<Host::Bytes>& data);
    void ImportConfigState(const std::optional<Host::Bytes>& data);
    void ImportFileState(const std::optional<Host::Bytes>& data);

    /// New records, which are not written yet.
    void InitializeGlobalState();
    void InitializeConfigState();
    void InitializeFileState();

    /// The device's language if the story offers it.
    Language GetInitialTextLanguage() const;
    Language GetInitialVoiceLanguage() const;
    static Language GetInitialLanguage(const std::vector<Language>& listOfLanguages, Language defaultLanguage);

    // ---- Saving. Each save encodes its records and queues its writes inside the call, so nothing that happens
    // afterwards changes what is saved. What cannot be written is logged ----

    Host::Bytes ExportGlobalState();
    Host::Bytes ExportConfigState() const;
    Host::Bytes ExportFileState();

    /// These two fail when the file cannot be written.
    Host::Task<> SaveGlobalAsync();
    Host::Task<> SaveConfigAsync();

    /// Otherwise it writes the game as it was loaded, or last saved with `isUseAsCurrentSaveData`.
    Host::Task<> SaveFileAsync(int index, bool isUseAsCurrentSaveData);

    /// Saves the global record and slot 0, unless somebody holds a lock.
    Host::Task<> AutoSaveAsync();

    /// Deletes all save data. The records are fresh from the call on, so that no later save brings the old game back.
    Host::Task<> ResetDataAsync(bool isSaveAutoSave);

    // ---- Auto-save is off while anybody holds a lock, nobody included ----

    void LockAutoSave(const Host::Identity& obj);
    void UnlockAutoSave(const Host::Identity& obj);
    void ClearAutoSaveLocks() { m_autoSaveLockList.clear(); }
    bool IsAutoSaveDisabled() const { return !m_autoSaveLockList.empty(); }
    std::string DumpAutoSaveLockList() const;

    // ---- Time played: all of it, and the part since somebody last asked for all of it, saved or loaded ----

    Host::Duration GetGlobalTimePlayed();
    Host::Duration GetFileTimePlayed();
    Host::Duration GlobalTimePlayed() const;
    Host::Duration FileTimePlayed() const;

    // ---- Save slots ----

    const SlotInfo& GetSlotInfo(int index) const { return _slotContainer.GetInfo(index); }
    bool IsAllSlotEmpty() const { return _slotContainer.IsAllEmpty(); }
    bool IsAutoSaveAvailable() const;
    int AutoSaveSeuqenceIndex() const;
    void InitializeSlots() { _slotContainer.Clear(); }

    /// All slots have been looked at.
    bool IsBootReady() const { return _slotContainer.IsReady(); }

    void OnVelinStart() override;
    void OnVelinClose() override { ClearAutoSaveLocks(); }

private:
    StateVelin& Global() const;
    StateFile& File() const;
    StateConfig& Options() const;
    StateLocation& CurrentLocation() const;

    /// Tells of a write that has changed something.
    template <class Change>
    bool Announce(bool hasChanged, Host::Subject<Change>& subject, Change change);

    void InitializeUnsavedStates();

    // ---- Files ----

    Host::Task<FileUtilities::ResultRead> ReadAsync(std::string name);
    template <class Record>
    std::shared_ptr<Record> TryUnpack(const std::optional<Host::Bytes>& data, const std::string& name);
    void KeepUnread(const std::string& name);
    void ReportUnread(const std::string& name, const std::exception_ptr& failure);

    Host::Task<FileUtilities::ResultWrite> WriteAsync(std::string name, Host::Bytes data);
    Host::Task<> WriteFileAsync(int index, Host::Bytes data, bool isUseAsCurrentSaveData);
    Host::Task<> DeleteAllAsync();

    int _gameVersion = 0;
    std::shared_ptr<StateVelin> _globalState;
    std::shared_ptr<StateFile> _currentFileState;
    std::shared_ptr<StateConfig> _configState;
    LocalStates _localState;
    LocalStates _evtState;
    StateFileSlotContainer _slotContainer;
    std::vector<Host::Identity> m_autoSaveLockList;
    std::optional<Host::Bytes> _currentSaveFileState;  // as it was loaded, or last saved as the current one

    /// The files that exist but could not be used, by name. The next write sets each aside.
    std::map<std::string, std::shared_ptr<FileUtilities::Backup>> m_unreadFiles;

    Host::Subject<Host::Unit> _subjectStateResetCompleted;
    Host::Subject<Host::Unit> _subjectGeneralStateChanged;
    Host::Subject<SwitchChange> _subjectGlobalSwitch;
    Host::Subject<VariableChange> _subjectGlobalVariable;
    Host::Subject<SwitchChange> _subjectFileSwitch;
    Host::Subject<VariableChange> _subjectFileVariable;
    Host::Subject<std::shared_ptr<StateConfig>> m_subjectOnStateConfigLoaded;
};

}  // namespace Fennic::Velin
