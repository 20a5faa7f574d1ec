/*
 * Gives the engine one place to read and change its state: the global record, the saved game with
 * its sequences and its current location, and the values that are not saved. The accessors forward
 * to the records behind `Global()` and `File()`, which throw while there is no such record.
 * Changes to global and file switches and variables pass through `Announce`, which tells
 * subscribers about real changes; the other setters publish nothing. Start values come from the
 * database tables and go through the same setters. The methods for the current sequence follow the
 * index in the current location, so moving that index points them at another state.
 */
#include "engine/state/VelinStateController.h"

#include "engine/state/StateConfig.h"
#include "engine/state/StateFile.h"
#include "engine/state/StateVelin.h"
#include "engine/state/TableOf.h"
#include "host/base/Errors.h"
#include "host/base/TypeText.h"

#include <fmt/format.h>

#include <utility>

namespace Fennic::Velin {
namespace {

// Returns its own copy of the list of rows, and an empty one while the table is not loaded. The
// resets below then change nothing instead of failing.
template <class Table>
auto RowsOf(Host::Ref<Table> DataVelin::* member) {
    const auto table = TableOf(member);
    return table ? table->Params : decltype(table->Params)();
}

// Turns a missing record into an exception that names its type. The reference does not keep the
// record alive, so callers should use it at once and not store it.
template <class Record>
Record& Loaded(const std::shared_ptr<Record>& record) {
    if (!record) {
        throw Host::EmptyReferenceException(
            fmt::format("There is no {} before the engine is initialised.", Host::ShortTypeText(typeid(Record))));
    }
    return *record;
}

}  // namespace

void VelinStateController::OnVelinStart() {
    InitializeUnsavedStates();
}

// Needs the loaded database: before that, `TableOf` yields empty references for all four tables.
void VelinStateController::InitializeUnsavedStates() {
    _localState.Initialize(TableOf(&DataVelin::LocalSwitches), TableOf(&DataVelin::LocalVariables));
    _evtState.Initialize(TableOf(&DataVelin::EvtSwitches), TableOf(&DataVelin::EvtVariables));
}

StateVelin& VelinStateController::Global() const {
    return Loaded(_globalState);
}

StateFile& VelinStateController::File() const {
    return Loaded(_currentFileState);
}

StateConfig& VelinStateController::Options() const {
    return Loaded(_configState);
}

// Checks just the file record. Its storyline and the location in it must be set, so a file must
// not be given an empty storyline.
StateLocation& VelinStateController::CurrentLocation() const {
    return *File().Storyline->CurrentLocation;
}

// The setter has already run when this is called, so subscribers read the new value. The general
// event goes out before the specific one. Setting a variable to 10 twice publishes once: the
// second call finds no change and returns false.
template <class Change>
bool VelinStateController::Announce(bool hasChanged, Host::Subject<Change>& subject, Change change) {
    if (hasChanged) {
        _subjectGeneralStateChanged.Publish();
        subject.Publish(change);
    }
    return hasChanged;
}

// ---- Global ----

bool VelinStateController::GetGlobalSwitch(int index) const {
    return Global().Values->GetSwitch(index);
}

int VelinStateController::GetGlobalVariable(int index) const {
    return Global().Values->GetVariable(index);
}

bool VelinStateController::SetGlobalSwitch(int index, bool flag) {
    return Announce(Global().Values->SetSwitch(index, flag), _subjectGlobalSwitch, {index, flag});
}

bool VelinStateController::SetGlobalVariable(int index, int value) {
    return Announce(Global().Values->SetVariable(index, value), _subjectGlobalVariable, {index, value});
}

// Touches the switches that have a row in the table. Others keep their value, which is why
// `ClearGlobalSwitch` turns everything off first.
void VelinStateController::SetGlobalSwitchToInitial() {
    for (const auto& row : RowsOf(&DataVelin::GlobalSwitches)) {
        SetGlobalSwitch(row->Index, row->InitialValue);
    }
}

void VelinStateController::SetGlobalVariableToInitial() {
    for (const auto& row : RowsOf(&DataVelin::GlobalVariables)) {
        SetGlobalVariable(row->Index, row->InitialValue);
    }
}

void VelinStateController::ClearGlobalSwitch() {
    for (const int index : Global().Values->SwitchesOn()) {
        SetGlobalSwitch(index, false);
    }
    SetGlobalSwitchToInitial();
}

// Goes through zero to the start values, with an event for each real change. A variable at 8 with
// the start value 5 is announced as 0 and then as 5.
void VelinStateController::ClearGlobalVariable() {
    for (const int index : Global().Values->VariablesInUse()) {
        SetGlobalVariable(index, 0);
    }
    // Runs between the two loops, once the variables in use are at 0 and before the start values
    // fill them again.
    Global().Values->CleanVariables();
    SetGlobalVariableToInitial();
}

bool VelinStateController::GetGlobalSequenceReaded(int index) const {
    return Global().GetSequenceReaded(index);
}

// Bypasses `Announce`, so nobody is told about it. The same holds for the cleared sub quests
// below.
void VelinStateController::SetGlobalSequenceReaded(int index, bool flag) {
    Global().SetSequenceReaded(index, flag);
}

int VelinStateController::GetGlobalCleardSubQuestCount() const {
    return Global().GetClearedSubQuestCount();
}

bool VelinStateController::GetGlobalClearedSubQuestIndices(int index) const {
    return Global().GetClearedSubQuestIndices(index);
}

void VelinStateController::SetGlobalClearedSubQuestIndices(int index, bool flag) {
    Global().SetClearedSubQuestIndices(index, flag);
}

// ---- The saved game ----

bool VelinStateController::GetFileSwitch(int index) const {
    return File().Values->GetSwitch(index);
}

int VelinStateController::GetFileVariable(int index) const {
    return File().Values->GetVariable(index);
}

bool VelinStateController::SetFileSwitch(int index, bool flag) {
    return Announce(File().Values->SetSwitch(index, flag), _subjectFileSwitch, {index, flag});
}

bool VelinStateController::SetFileVariable(int index, int value) {
    return Announce(File().Values->SetVariable(index, value), _subjectFileVariable, {index, value});
}

// Without `isForceReset`, rows whose save type is not `Normal` keep their present value. With it,
// each row of the table goes back to its start value.
void VelinStateController::SetFileSwitchToInitial(bool isForceReset) {
    for (const auto& row : RowsOf(&DataVelin::FileSwitches)) {
        if (isForceReset || row->SaveType == StateSaveType::Normal) {
            SetFileSwitch(row->Index, row->InitialValue);
        }
    }
}

// Follows the same rule as the switches: the save type decides, unless the reset is forced.
void VelinStateController::SetFileVariableToInitial(bool isForceReset) {
    for (const auto& row : RowsOf(&DataVelin::FileVariables)) {
        if (isForceReset || row->SaveType == StateSaveType::Normal) {
            SetFileVariable(row->Index, row->InitialValue);
        }
    }
}

void VelinStateController::ClearFileSwitch() {
    for (const int index : File().Values->SwitchesOn()) {
        SetFileSwitch(index, false);
    }
    // Forced, because the loop above has turned off switches of every save type. Unforced, a
    // switch that is not `Normal` but starts as on would be left off.
    SetFileSwitchToInitial(true);
}

// Zeroes, cleans and refills in the same order as `ClearGlobalVariable`, and forces the reset for
// the same reason as `ClearFileSwitch`.
void VelinStateController::ClearFileVariable() {
    for (const int index : File().Values->VariablesInUse()) {
        SetFileVariable(index, 0);
    }
    File().Values->CleanVariables();
    SetFileVariableToInitial(true);
}

int VelinStateController::GetFileSelectionResult(int selectionIndex) const {
    return File().GetSelectionResult(selectionIndex);
}

void VelinStateController::SetFileSelectionResult(int selectionIndex, int value) {
    File().SetSelectionResult(selectionIndex, value);
}

bool VelinStateController::GetFileSelectionReadSwitch(int index) const {
    return File().Selections->GetSwitch(index);
}

// Drops the answer whether the switch has changed and publishes nothing. These switches are kept
// apart from the file switches, so the same index can be used in both.
void VelinStateController::SetFileSelectionReadSwitch(int index, bool flag) {
    File().Selections->SetSwitch(index, flag);
}

// Turns off the read switches and leaves the selection results alone.
void VelinStateController::ResetFileSelectionSwitch() {
    for (const int index : File().Selections->SwitchesOn()) {
        SetFileSelectionReadSwitch(index, false);
    }
}

std::shared_ptr<StateLocation> VelinStateController::GetFileSavedLocation(int id) const {
    return File().GetLocation(id);
}

void VelinStateController::SetFileSavedLocation(int id, std::shared_ptr<StateLocation> location) {
    File().SetLocation(id, std::move(location));
}

// Refers to the pointer inside the file, which `SetFileStoryline` replaces. Copy the pointer to
// hold on to the storyline beyond that.
const std::shared_ptr<StateStoryline>& VelinStateController::GetFileStoryline() const {
    return File().Storyline;
}

// Stores the pointer, not a copy of the state. The storyline controller hands in the object it
// goes on using, so its later moves show up in `CurrentLocation` without another call.
void VelinStateController::SetFileStoryline(std::shared_ptr<StateStoryline> state) {
    File().Storyline = std::move(state);
}

Host::DateTime VelinStateController::FileLastSaved() const {
    return File().DateLastSaved;
}

// ---- Sequences within the saved game ----

int VelinStateController::GetFileSequenceResult(int index) {
    return File().GetSequenceState(index)->LastResult;
}

void VelinStateController::SetFileSequenceResult(int index, int value) {
    File().GetSequenceState(index)->LastResult = value;
}

int VelinStateController::GetFileSequenceLastCalledIndex(int index) {
    return File().GetSequenceState(index)->LastCalledFrom;
}

// `index` is the sequence being entered and `value` the one it is entered from: going from 7 to 9
// stores 7 under 9.
void VelinStateController::SetFileSequenceLastCalledIndex(int index, int value) {
    File().GetSequenceState(index)->LastCalledFrom = value;
}

// Shares the values themselves, so a change made through the pointer lands in the saved game
// without an event.
std::shared_ptr<StateValues> VelinStateController::GetFileSequenceValues(int sequenceIndex) {
    return File().GetSequenceState(sequenceIndex)->Values;
}

bool VelinStateController::GetFileSequenceSwitch(int sequenceIndex, int index) {
    return GetFileSequenceValues(sequenceIndex)->GetSwitch(index);
}

// Returns whether the value has changed, like the file switches, but publishes nothing. Who needs
// to react has to use the return value.
bool VelinStateController::SetFileSequenceSwitch(int sequenceIndex, int index, bool value) {
    return GetFileSequenceValues(sequenceIndex)->SetSwitch(index, value);
}

int VelinStateController::GetFileSequenceVariable(int sequenceIndex, int index) {
    return GetFileSequenceValues(sequenceIndex)->GetVariable(index);
}

bool VelinStateController::SetFileSequenceVariable(int sequenceIndex, int index, int value) {
    return GetFileSequenceValues(sequenceIndex)->SetVariable(index, value);
}

int VelinStateController::GetFileSequenceExamineCount(int sequenceIndex, int examineIndex) {
    return File().GetSequenceState(sequenceIndex)->GetExamineCount(examineIndex);
}

bool VelinStateController::GetFileSequenceExaminedOnce(int sequenceIndex, int examineIndex) {
    return File().GetSequenceState(sequenceIndex)->GetIsExaminedOnce(examineIndex);
}

void VelinStateController::SetFileSequenceExamineCount(int sequenceIndex, int examineIndex, int value) {
    File().GetSequenceState(sequenceIndex)->SetExamineCount(examineIndex, value);
}

int VelinStateController::GetFileSequenceTotalExamined(int sequenceIndex) {
    return File().GetSequenceState(sequenceIndex)->GetTotalExamined();
}

// Affects the saved game alone; which sequences have been read is kept in the global record and
// survives.
void VelinStateController::ClearAllSequenceStates() {
    File().ClearAllSequenceState();
}

// ---- The current sequence ----

int VelinStateController::CurrentSequenceIndex() const {
    // Can be asked before a game exists and then returns the invalid index, where
    // `CurrentLocation` would throw.
    return _currentFileState ? CurrentLocation().SequenceIndex : VelinDefine::InvalidIndex;
}

// Changes the index and nothing else: scene name and spawn place stay those of the old location
// until they are set too.
void VelinStateController::SetCurrentSequenceIndex(int index) {
    CurrentLocation().SequenceIndex = index;
}

// Looked up anew at each call. A pointer kept over a change of the index goes on showing the
// sequence before. Without a game, `File()` throws, although the index alone could be asked for.
std::shared_ptr<StateSequence> VelinStateController::CurrentSequenceState() {
    return File().GetSequenceState(CurrentSequenceIndex());
}

int VelinStateController::GetCurrentSequenceLastResult() {
    return CurrentSequenceState()->LastResult;
}

int VelinStateController::GetCurrentSequenceLastCalledIndex() {
    return CurrentSequenceState()->LastCalledFrom;
}

bool VelinStateController::GetCurrentSequenceSwitch(int index) {
    return CurrentSequenceState()->Values->GetSwitch(index);
}

bool VelinStateController::SetCurrentSequenceSwitch(int index, bool value) {
    return CurrentSequenceState()->Values->SetSwitch(index, value);
}

int VelinStateController::GetCurrentSequenceVariable(int index) {
    return CurrentSequenceState()->Values->GetVariable(index);
}

bool VelinStateController::SetCurrentSequenceVariable(int index, int value) {
    return CurrentSequenceState()->Values->SetVariable(index, value);
}

// The container may be absent, and then there is nothing to clear. Unlike `ClearFileSwitch`, this
// restores no start values and sends no events.
void VelinStateController::ClearCurrentSequenceSwitch() {
    if (auto& switches = CurrentSequenceState()->Values->Switches) {
        switches->clear();
    }
}

void VelinStateController::ClearCurrentSequenceVariable() {
    if (auto& variables = CurrentSequenceState()->Values->Variables) {
        variables->clear();
    }
}

std::vector<int> VelinStateController::GetCurrentSequenceSavedExamineIndexes() {
    return CurrentSequenceState()->GetSavedExamineIndexes();
}

int VelinStateController::GetCurrentSequenceExamineCount(int examineIndex) {
    return CurrentSequenceState()->GetExamineCount(examineIndex);
}

void VelinStateController::SetCurrentSequenceExamineCount(int examineIndex, int value) {
    CurrentSequenceState()->SetExamineCount(examineIndex, value);
}

void VelinStateController::AddCurrentSequenceExamineCount(int examineIndex, int add) {
    CurrentSequenceState()->AddExamineCount(examineIndex, add);
}

bool VelinStateController::GetCurrentSequenceExamined(int examineIndex) {
    return CurrentSequenceState()->GetIsExaminedOnce(examineIndex);
}

int VelinStateController::GetCurrentSequenceTotalExamined() {
    return CurrentSequenceState()->GetTotalExamined();
}

void VelinStateController::ClearCurrentSequenceExamined() {
    CurrentSequenceState()->ClearExamines();
}

// ---- The current location ----

const std::string& VelinStateController::GetCurrentSceneName() const {
    // Refers into the current location. Copy the name if it has to outlast a move to another node
    // or a new storyline.
    return CurrentLocation().VelinSceneName;
}

// An empty name has a meaning: for a node with a scene, the storyline controller then takes the
// target scene and the spawn index of the node.
void VelinStateController::SetCurrentSceneName(std::string sceneName) {
    CurrentLocation().VelinSceneName = std::move(sceneName);
}

int VelinStateController::GetCurrentSpawnIndex() const {
    return CurrentLocation().SpawnIndex;
}

// Counts for nodes with a scene, together with a scene name. Nodes with a sequence place the
// player by the spawn index of their own parameter.
void VelinStateController::SetCurrentSpawnIndex(int spawnIndex) {
    CurrentLocation().SpawnIndex = spawnIndex;
}

const glm::vec3& VelinStateController::GetCurrentSpawnLocation() const {
    return CurrentLocation().SpawnPosition;
}

// Position and rotation are stored separately and neither changes the spawn index, so a caller who
// moves the spawn place has to set each part that differs.
void VelinStateController::SetCurrentSpawnLocation(const glm::vec3& location) {
    CurrentLocation().SpawnPosition = location;
}

const glm::quat& VelinStateController::GetCurrentSpawnRotation() const {
    return CurrentLocation().SpawnRotation;
}

void VelinStateController::SetCurrentSpawnRotation(const glm::quat& rotation) {
    CurrentLocation().SpawnRotation = rotation;
}

// ---- Streams and dumps ----

Host::Observable<std::shared_ptr<StateConfig>> VelinStateController::OnStateConfigLoadedAsObservable() const {
    // Starts with the configuration held when this method is called, so a late subscriber need not
    // wait for the next load. If there is none yet, the filter drops the empty start and the first
    // value is the first one loaded.
    return m_subjectOnStateConfigLoaded.StartWith(_configState).Where([](const auto& config) {
        return config != nullptr;
    });
}

// Throws without a global record, while the dumps of the file below return the text "null" and so
// also work before a game exists.
std::string VelinStateController::DumpGlobalSwitches() const {
    return Global().Values->DumpSwitches();
}

std::string VelinStateController::DumpGlobalVariables() const {
    return Global().Values->DumpVariables();
}

std::string VelinStateController::DumpFileSwitches() const {
    return _currentFileState ? _currentFileState->Values->DumpSwitches() : "null";
}

std::string VelinStateController::DumpFileVariables() const {
    return _currentFileState ? _currentFileState->Values->DumpVariables() : "null";
}

}  // namespace Fennic::Velin
