// Tables of short texts by number. A row holds no text itself: it names an entry of the string tables.
//
//     { "Params": [ { "m_index": 5, "m_localizedText": { "table": "Places", "key": "HARBOUR" } } ] }
//
//     m_label->SetText(m_places->GetData(5)->LocalizedText().Text());
#pragma once

#include "host/base/Errors.h"
#include "host/base/TypeText.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"
#include "host/services/TextRef.h"

#include <fmt/format.h>

#include <optional>
#include <unordered_map>
#include <vector>

namespace Fennic::Solvane::Localization {

// ---- Rows ----

class IReadOnlyLocalizedParamText {
public:
    virtual ~IReadOnlyLocalizedParamText() = default;
    virtual int Index() const = 0;
    virtual const Host::TextRef& LocalizedText() const = 0;
};

class ILocalizedParamText : public IReadOnlyLocalizedParamText {
public:
    virtual void SetIndex(int index) = 0;
    virtual void SetLocalizedText(Host::TextRef text) = 0;
};

class BaseLocalizedParamText : public ILocalizedParamText {
    HOST_TYPE(BaseLocalizedParamText, void, HOST_FIELD(m_index), HOST_FIELD(m_localizedText))

public:
    int Index() const final { return m_index; }
    void SetIndex(int index) final { m_index = index; }
    const Host::TextRef& LocalizedText() const final { return m_localizedText; }
    void SetLocalizedText(Host::TextRef text) final { m_localizedText = std::move(text); }

    /// "[5] Harbour"
    virtual std::string ToString() const { return fmt::format("[{}] {}", m_index, m_localizedText.Text()); }

private:
    int m_index = 0;
    Host::TextRef m_localizedText;
};

/// A row with a second text, such as a description.
class BaseLocalizedParamTextDescriptions : public BaseLocalizedParamText {
    HOST_TYPE(BaseLocalizedParamTextDescriptions, BaseLocalizedParamText, HOST_FIELD(m_localizedTextSub))

public:
    const Host::TextRef& LocalizedTextSub() const { return m_localizedTextSub; }

    /// "Index[5] Harbour (At dusk)"
    std::string ToString() const override {
        return fmt::format("Index[{}] {} ({})", Index(), LocalizedText().Text(), m_localizedTextSub.Text());
    }

private:
    Host::TextRef m_localizedTextSub;
};

class LocalizedParamTextBasic final : public BaseLocalizedParamText {
    HOST_TYPE(LocalizedParamTextBasic, BaseLocalizedParamText)
};

class LocalizedParamTextDescriptions final : public BaseLocalizedParamTextDescriptions {
    HOST_TYPE(LocalizedParamTextDescriptions, BaseLocalizedParamTextDescriptions)
};

// ---- Tables ----

template <class TParam>
class BaseLocalizedDataText : public Host::Object {
    HOST_TYPE(BaseLocalizedDataText<TParam>, Host::Object, HOST_FIELD(Params))

public:
    /// Returns the first row with this id, and throws `MissingKeyException` if there is none. After `MakeDictionary` it
    /// returns the last row with this id instead, or null if there is none.
    const TParam* GetData(int textID) const {
        if (m_dictParam) {
            const auto found = m_dictParam->find(textID);
            return found == m_dictParam->end() ? nullptr : &found->second;
        }
        const auto found = std::ranges::find(Params, textID, &TParam::Index);
        if (found == Params.end()) {
            throw Host::MissingKeyException(
                fmt::format("指定したキーのテキストが見つかりません。{0} (there is no text {0})", textID));
        }
        return &*found;
    }

    /// Copies the current rows into a map by id, which `GetData` uses from then on.
    void MakeDictionary() {
        m_dictParam.emplace();
        for (const TParam& row : Params) {
            m_dictParam->insert_or_assign(row.Index(), row);
        }
    }

    /// The rows by id. Absent until `MakeDictionary` is called.
    const std::optional<std::unordered_map<int, TParam>>& DictParam() const { return m_dictParam; }

    /// "LocalizedTextBasicData (3 lines)"
    std::string ToString() const {
        return fmt::format("{} ({} lines)", Host::ShortTypeText(typeid(*this)), Params.size());
    }

    std::vector<TParam> Params;

private:
    std::optional<std::unordered_map<int, TParam>> m_dictParam;
};

class LocalizedTextBasicData final : public BaseLocalizedDataText<LocalizedParamTextBasic> {
    HOST_TYPE(LocalizedTextBasicData, BaseLocalizedDataText<LocalizedParamTextBasic>)
};

class LocalizedTextNameData final : public BaseLocalizedDataText<LocalizedParamTextDescriptions> {
    HOST_TYPE(LocalizedTextNameData, BaseLocalizedDataText<LocalizedParamTextDescriptions>)
};

}  // namespace Fennic::Solvane::Localization
