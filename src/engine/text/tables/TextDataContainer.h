// Containers that load text tables by address, find rows in them, and release them again:
//
//     TextDataContainerMissions m_missions;
//     co_await m_missions.LoadTextAsync(VelinAddress::GetAddressMissionText(language), token);
//     if (const auto row = m_missions.GetText(12)) { m_label->SetText(row->Text()); }
//
// An unknown address is not an error: the container then holds an empty table. A container may be released, disposed or
// destroyed during a load; the loaded table is then released at once. Rows stay valid after their table was released.
#pragma once

#include "engine/text/tables/DataText.h"
#include "host/content/Assets.h"

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace Fennic::Velin {

/// One loaded table with its asset handle. The container that stores it releases it.
template <class TData, class TParam>
class TextDataLoadResult {
public:
    TextDataLoadResult(Host::AnyAssetHandle handle, Host::Ref<TData> data)
        : m_operationHandle(std::move(handle)), m_data(std::move(data)) {}

    const Host::Ref<TData>& Data() const { return m_data; }
    bool IsValid() const { return static_cast<bool>(m_data); }

    /// Returns the row with this index. Empty when there is none, and after `Dispose`.
    std::shared_ptr<TParam> Find(int index) const { return m_data ? m_data->GetData(index) : nullptr; }

    /// Releases the table. A second call does nothing.
    void Dispose() {
        m_data = nullptr;
        if (const auto handle = std::exchange(m_operationHandle, std::nullopt)) {
            handle->Release();
        }
    }

private:
    std::optional<Host::AnyAssetHandle> m_operationHandle;
    Host::Ref<TData> m_data;
};

template <class TData, class TParam>
class BaseTextDataContainer {
public:
    using Row = std::shared_ptr<TParam>;
    using Result = std::shared_ptr<TextDataLoadResult<TData, TParam>>;

    BaseTextDataContainer(const BaseTextDataContainer&) = delete;
    BaseTextDataContainer& operator=(const BaseTextDataContainer&) = delete;

protected:
    BaseTextDataContainer() = default;
    ~BaseTextDataContainer() = default;

    /// Loads one table. The result is invalid if `AbandonLoads` was called meanwhile; the container may have been
    /// destroyed then.
    Host::Task<Result> InternalLoadTextAsync(std::string address, Host::CancellationToken token) const;

    void AbandonLoads() { std::exchange(m_loads, {}).Cancel(); }

private:
    Host::CancellationSource m_loads;
};

/// A container for a single table.
template <class TData, class TParam>
class BaseTextDataContainerSingle final : public BaseTextDataContainer<TData, TParam> {
    using Base = BaseTextDataContainer<TData, TParam>;

public:
    using typename Base::Result;
    using typename Base::Row;

    BaseTextDataContainerSingle() = default;
    ~BaseTextDataContainerSingle() { Dispose(); }

    /// Releases the current table at once, and loads another. If several loads overlap, the one that began last is
    /// kept.
    Host::Task<> LoadTextAsync(std::string address, Host::CancellationToken token = {}) {
        ReleaseData();
        if (Result result = co_await this->InternalLoadTextAsync(std::move(address), token); result->IsValid()) {
            m_result = std::move(result);
        }
    }

    /// Returns the row with this index. Null when there is no such row, or no table is loaded.
    Row GetText(int index) const { return m_result ? m_result->Find(index) : nullptr; }
    bool TryGetText(int index, Row& row) const { return (row = GetText(index)) != nullptr; }

    void ReleaseData() {
        this->AbandonLoads();
        if (const Result result = std::exchange(m_result, nullptr)) {
            result->Dispose();
        }
    }
    void Dispose() { ReleaseData(); }

private:
    Result m_result;
};

template <class TData>
using TextDataContainerDescription = BaseTextDataContainerSingle<TData, ParamTextDescriptions>;
using TextDataContainerWindows = TextDataContainerDescription<DataWindowText>;
using TextDataContainerMissions = BaseTextDataContainerSingle<DataMissionText, ParamTextBasic>;
using TextDataContainerBasic = BaseTextDataContainerSingle<DataBasicText, ParamTextBasic>;

/// A container for any number of tables, each under its index. A derived class provides the address for an index.
template <class TData, class TParam, class TIndex>
class BaseTextDataContainerMultiple : public BaseTextDataContainer<TData, TParam> {
    using Base = BaseTextDataContainer<TData, TParam>;
    using Token = Host::CancellationToken;

public:
    using typename Base::Result;
    using typename Base::Row;

    virtual ~BaseTextDataContainerMultiple() { Dispose(); }

    /// Loads a table, and replaces the one with the same index.
    Host::Task<Result> LoadByIndexAsync(TIndex index, Token token = {});

    /// Loads all listed tables that are not loaded yet, in parallel.
    Host::Task<> LoadUnmatchedIndexesAsync(const std::vector<TIndex>& indexes, const Token& token = {});

    /// Releases all tables except the listed ones. Completes within the call.
    Host::Task<> UnloadUnmatchedIndexesAsync(const std::vector<TIndex>& indexesToKeep, const Token& token = {});

    /// Returns a row of a loaded table. Null when the table is not loaded or has no such row.
    Row GetText(const TIndex& indexData, int indexParam) const {
        const auto held = m_dictResults.find(indexData);
        return held == m_dictResults.end() ? nullptr : held->second->Find(indexParam);
    }
    bool TryGetText(const TIndex& indexData, int indexParam, Row& row) const {
        return (row = GetText(indexData, indexParam)) != nullptr;
    }

    /// Returns a row, and first loads its table if necessary. Null when there is no such row. If `ReleaseData`
    /// interrupts the load, it starts again.
    Host::Task<Row> GetOrLoadTextAsync(TIndex indexData, int indexParam, Token token = {});

    /// Releases all tables, and abandons running loads.
    void ReleaseData();

    /// Releases everything like `ReleaseData`, and lets running `GetOrLoadTextAsync` calls return null.
    void Dispose() {
        std::exchange(m_uses, {}).Cancel();
        ReleaseData();
    }

protected:
    virtual std::string InternalGetAddressByIndex(TIndex index) const = 0;

    /// Returns a token that is cancelled at the next `Dispose`, after which the container may be destroyed.
    Token Disposal() const { return m_uses.Token(); }

    /// Releases the table with this index, if it is loaded.
    void Release(const TIndex& index) {
        if (const auto held = m_dictResults.extract(index)) {
            held.mapped()->Dispose();
        }
    }

private:
    bool IsHeld(const TIndex& index) const {
        const auto held = m_dictResults.find(index);
        return held != m_dictResults.end() && held->second->IsValid();
    }

    std::map<TIndex, Result> m_dictResults;
    Host::CancellationSource m_uses;
};

// ------------------------------------------------------------------------------------------------------------------

template <class TData, class TParam>
auto BaseTextDataContainer<TData, TParam>::InternalLoadTextAsync(std::string address,
                                                                 Host::CancellationToken token) const
    -> Host::Task<Result> {
    const Host::CancellationToken abandoned = m_loads.Token();
    const auto handle = Host::Assets::LoadAsync<TData>(address);
    Host::Ref<TData> table;
    try {
        table = co_await handle.Async(std::move(token));
    } catch (const Host::MissingAssetException&) {
        table = Host::Assets::Create<TData>("Empty" + Host::ShortTypeText(typeid(TData)));
    }
    const auto result = std::make_shared<TextDataLoadResult<TData, TParam>>(handle, table);
    if (abandoned.IsCancelled()) {
        result->Dispose();
    } else {
        table->MakeDictionary();
    }
    co_return result;
}

template <class TData, class TParam, class TIndex>
auto BaseTextDataContainerMultiple<TData, TParam, TIndex>::LoadByIndexAsync(TIndex index, Token token)
    -> Host::Task<Result> {
    const Result result = co_await this->InternalLoadTextAsync(InternalGetAddressByIndex(index), std::move(token));
    if (result->IsValid()) {
        Release(index);
        m_dictResults.emplace(index, result);
    }
    co_return result;
}

template <class TData, class TParam, class TIndex>
Host::Task<> BaseTextDataContainerMultiple<TData, TParam, TIndex>::LoadUnmatchedIndexesAsync(
    const std::vector<TIndex>& indexes, const Token& token) {
    std::vector<Host::AnyTask> loads;
    for (const TIndex& index : indexes) {
        if (!IsHeld(index)) {
            loads.push_back(LoadByIndexAsync(index, token));
        }
    }
    return Host::WhenAll(std::move(loads));
}

template <class TData, class TParam, class TIndex>
Host::Task<> BaseTextDataContainerMultiple<TData, TParam, TIndex>::UnloadUnmatchedIndexesAsync(
    const std::vector<TIndex>& indexesToKeep, const Token& /*token*/) {
    std::erase_if(m_dictResults, [&](const auto& held) {
        const bool isUnmatched = std::ranges::count(indexesToKeep, held.first) == 0;
        if (isUnmatched) {
            held.second->Dispose();
        }
        return isUnmatched;
    });
    return {};
}

template <class TData, class TParam, class TIndex>
auto BaseTextDataContainerMultiple<TData, TParam, TIndex>::GetOrLoadTextAsync(TIndex indexData, int indexParam,
                                                                              Token token) -> Host::Task<Row> {
    const Token disposal = Disposal();
    while (!disposal.IsCancelled() && !IsHeld(indexData)) {
        co_await LoadByIndexAsync(indexData, token);
    }
    co_return disposal.IsCancelled() ? nullptr : GetText(indexData, indexParam);
}

template <class TData, class TParam, class TIndex>
void BaseTextDataContainerMultiple<TData, TParam, TIndex>::ReleaseData() {
    this->AbandonLoads();
    for (const auto& [index, result] : std::exchange(m_dictResults, {})) {
        result->Dispose();
    }
}

}  // namespace Fennic::Velin
