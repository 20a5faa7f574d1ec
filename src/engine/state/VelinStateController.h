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
// Streams emit inside the write that changes a value, and subscribers may read and write everything there. Before the
// engine has started there are no records yet, and access throws an `EmptyReferenceException`.
//
// Begin here to read this folder. The `State...` records are what the save files contain; the `StorylineController`
// beside them plays the story from node to node.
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
#include <set>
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

    /// The player's options; empty until they are loaded or created.
    const std::shared_ptr<StateConfig>& Config() const { return _configState; }

    bool IsGlobalLoaded() const { return _globalState != nullptr; }
    bool IsFileLoaded() const { return _currentFileState != nullptr; }
    bool IsConfigLoaded() const { return _configState != nullptr; }

    /// Whether the player's options come from his file, so that he has made his choices before.
    bool IsConfigFromFile() const { return m_isConfigFromFile; }

    /// The version number that is stored in new and saved records.
    int GameVersion() const { return _gameVersion; }
    void SetGameVersion(int version) { _gameVersion = version; }

    Host::DateTime FileLastSaved() const;

    // ---- Global ----

    bool GetGlobalSwitch(int index) const;
    int GetGlobalVariable(int index) const;
    bool SetGlobalSwitch(int index, bool flag);
    bool SetGlobalVariable(int index, int value);

    /// Set everything that the tables declare to its initial value.
    void SetGlobalSwitchToInitial();
    void SetGlobalVariableToInitial();

    /// Turn everything off or set it to 0, and then do the same.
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

    /// These change the value in memory, like all setters here. It is written to a file when the game is saved, for
    /// example by `AutoSaveAsync`.
    bool SetFileSwitch(int index, bool flag);
    bool SetFileVariable(int index, int value);

    /// Set the declared values to their initial ones. Those declared as permanent only change with `isForceReset`.
    void SetFileSwitchToInitial(bool isForceReset);
    void SetFileVariableToInitial(bool isForceReset);
    void ClearFileSwitch();
    void ClearFileVariable();

    /// Returns what the player has chosen; -1 if nothing was chosen yet.
    int GetFileSelectionResult(int selectionIndex) const;
    void SetFileSelectionResult(int selectionIndex, int value);

    /// Which choices the player has read.
    bool GetFileSelectionReadSwitch(int index) const;
    void SetFileSelectionReadSwitch(int index, bool flag);
    void ResetFileSelectionSwitch();

    /// Returns the location stored under the id; empty if there is none.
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

    /// Emits before each of the four streams below does.
    Host::Observable<Host::Unit> GeneralStateChangedAsObservable() const { return _subjectGeneralStateChanged; }

    Host::Observable<SwitchChange> GlobalSwitchAsObservable() const { return _subjectGlobalSwitch; }
    Host::Observable<VariableChange> GlobalVariableAsObservable() const { return _subjectGlobalVariable; }
    Host::Observable<SwitchChange> FileSwitchAsObservable() const { return _subjectFileSwitch; }
    Host::Observable<VariableChange> FileVariableAsObservable() const { return _subjectFileVariable; }

    /// Emits when all save data was deleted.
    Host::Observable<Host::Unit> StateResetCompletedAsObservable() const { return _subjectStateResetCompleted; }

    /// Emits the current options at once, if there are any, and then each record that replaces them.
    Host::Observable<std::shared_ptr<StateConfig>> OnStateConfigLoadedAsObservable() const;

    // ---- For the debug screen ----

    std::string DumpGlobalSwitches() const;
    std::string DumpGlobalVariables() const;
    std::string DumpFileSwitches() const;
    std::string DumpFileVariables() const;

    // ---- Loading ----

    /// Called while the engine starts. They load the records that are not loaded yet, or create new ones. A file that
    /// cannot be used is not lost: the first write sets it aside.
    Host::Task<> CheckAndLoadGlobalAsync();
    Host::Task<> CheckAndLoadConfigAsync();
    Host::Task<> CheckAndLoadFileAutoSaveAsync();

    Host::Task<> LoadGlobalAsync();
    Host::Task<> LoadConfigAsync();

    /// Fails with `StateFileNotFoundException` when the file cannot be read, or a `SerializationException`. Then
    /// everything stays as it was.
    Host::Task<> LoadFileAsync(int index);

    /// Takes back all that has happened in the game since it was last loaded or saved.
    void RevertFile();

    /// Emits after `RevertFile`, for what keeps its own view of the switches and variables.
    Host::Observable<Host::Unit> FileRevertedAsObservable() const { return m_subjectFileReverted; }

    /// Replace a record by one that was exported. Without data, they create a new record.
    void ImportGlobalState(const std::optional<Host::Bytes>& data);
    void ImportConfigState(const std::optional<Host::Bytes>& data);
    void ImportFileState(const std::optional<Host::Bytes>& data);

    /// Create new records, which are not written to files yet.
    void InitializeGlobalState();
    void InitializeConfigState();
    void InitializeFileState();

    /// Return the device's language if the story offers it, and a default language otherwise.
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

    /// With `isUseAsCurrentSaveData`, saves the game as it is now. Without it, writes the game as it was loaded, or
    /// last saved with this flag.
    Host::Task<> SaveFileAsync(int index, bool isUseAsCurrentSaveData);

    /// Saves the global record and slot 0, unless auto-save is locked. Resets the event states.
    Host::Task<> AutoSaveAsync();

    /// Saves slot 0 alone, unless auto-save is locked. For what the player has achieved in the middle of a node.
    Host::Task<> AutoSaveFileAsync();

    /// Has the next save to this slot set the old file aside, as it does with a file that cannot be read.
    void KeepFile(int index);

    /// Emits when a save file cannot be written. Further failures count only after the file has been written again.
    Host::Observable<Host::Unit> WriteFailedAsObservable() const { return m_subjectWriteFailed; }

    /// Deletes all save data. New records are in use from the call on, so that no later save brings the old game back.
    Host::Task<> ResetDataAsync(bool isSaveAutoSave);

    // ---- Auto-save is off while there is a lock. An empty owner can hold one, too ----

    void LockAutoSave(const Host::Identity& obj);
    void UnlockAutoSave(const Host::Identity& obj);
    void ClearAutoSaveLocks() { m_autoSaveLockList.clear(); }
    bool IsAutoSaveDisabled() const { return !m_autoSaveLockList.empty(); }
    std::string DumpAutoSaveLockList() const;

    // ---- Time played: the total, and the part since the total was last requested, saved or loaded ----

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

    /// Whether all slot files have been checked.
    bool IsBootReady() const { return _slotContainer.IsReady(); }

    void OnVelinStart() override;
    void OnVelinClose() override { ClearAutoSaveLocks(); }

private:
    StateVelin& Global() const;
    StateFile& File() const;
    StateConfig& Options() const;
    StateLocation& CurrentLocation() const;

    /// Emits `change` if the write has changed something, and returns `hasChanged`.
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
    bool m_isConfigFromFile = false;
    LocalStates _localState;
    LocalStates _evtState;
    StateFileSlotContainer _slotContainer;
    std::vector<Host::Identity> m_autoSaveLockList;
    std::optional<Host::Bytes> _currentSaveFileState;  // as it was loaded, or last saved as the current one

    /// The files that exist but could not be used, by name. The next write sets each aside.
    std::map<std::string, std::shared_ptr<FileUtilities::Backup>> m_unreadFiles;

    std::set<std::string> m_unwrittenFiles;  // those whose last write failed
    Host::Subject<Host::Unit> m_subjectWriteFailed;
    Host::Subject<Host::Unit> _subjectStateResetCompleted;
    Host::Subject<Host::Unit> _subjectGeneralStateChanged;
    Host::Subject<SwitchChange> _subjectGlobalSwitch;
    Host::Subject<VariableChange> _subjectGlobalVariable;
    Host::Subject<SwitchChange> _subjectFileSwitch;
    Host::Subject<VariableChange> _subjectFileVariable;
    Host::Subject<std::shared_ptr<StateConfig>> m_subjectOnStateConfigLoaded;
    Host::Subject<Host::Unit> m_subjectFileReverted;
};

}  // namespace Fennic::Velin
