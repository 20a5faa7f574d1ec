/*
 * Fills the database's tables one after another, each from the parts under its label, and looks up
 * extra data by position.
 */
#include "engine/core/data/DataVelin.h"

#include "engine/core/data/MergeableDataHelper.h"
#include "host/base/Errors.h"

namespace Fennic::Velin {
namespace {

template <class TData>
Host::Task<> LoadMergedAsync(std::string label, Host::Ref<TData>& table) {
    // Assigned only after loading and merging succeed, so a failure leaves `table` as it was.
    table = MergeableDataHelper::CreateMergedData(co_await Host::Assets::LoadByLabelAsync<TData>(label).Async());
}

}  // namespace

Host::Task<> DataVelin::LoadAllDataAsync() {
    co_await LoadMergedAsync(LabelRefCharacters, Characters);
    co_await LoadMergedAsync(LabelRefGlobalSwitches, GlobalSwitches);
    co_await LoadMergedAsync(LabelRefFileSwitches, FileSwitches);
    co_await LoadMergedAsync(LabelRefLocalSwitches, LocalSwitches);
    co_await LoadMergedAsync(LabelRefEvtSwitches, EvtSwitches);
    co_await LoadMergedAsync(LabelRefGlobalVariables, GlobalVariables);
    co_await LoadMergedAsync(LabelRefFileVariables, FileVariables);
    co_await LoadMergedAsync(LabelRefLocalVariables, LocalVariables);
    co_await LoadMergedAsync(LabelRefEvtVariables, EvtVariables);
}

Host::Ref<Host::Object> DataVelin::GetExtraData(int index) const {
    if (index < 0) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    // `std::cmp_less` compares signed with unsigned by value. With three entries, 2 gives the last
    // one and 3 an empty reference.
    return std::cmp_less(index, m_extraDataList.size()) ? m_extraDataList[index] : nullptr;
}

}  // namespace Fennic::Velin
