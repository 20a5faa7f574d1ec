// The texts of one kind in one language, by text id:
//
//     class DataWindowText : public BaseDataText<ParamTextDescriptions> {
//         HOST_TYPE(DataWindowText, BaseDataText<ParamTextDescriptions>)
//     };
//
//     table->MakeDictionary();                        // once, after loading
//     const auto row = table->GetData(textID);        // empty when there is no such text
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/data/RowDictionary.h"
#include "host/base/TypeText.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <fmt/format.h>

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

/// A row has its text id in `Index`.
template <class TParam>
class BaseDataText : public Host::Object {
    HOST_TYPE(BaseDataText, Host::Object, HOST_FIELD(Language), HOST_FIELD(Params))

public:
    /// Indexes the rows by text id. If several rows have the same id, the last one is found.
    void MakeDictionary() { DictParam.emplace(Params, &TParam::Index); }

    std::shared_ptr<TParam> GetData(int textID) const {
        return DictParam ? DictParam->Find(textID) : FindDataFromRawList(textID);
    }

    /// The first row with the id; empty when there is none.
    std::shared_ptr<TParam> FindDataFromRawList(int textID) const {
        return FindFirstRow(Params, &TParam::Index, textID);
    }

    std::string ToString() const {
        return fmt::format("{} {} ({} lines)", Host::ShortTypeText(typeid(*this)), Host::EnumText(Language),
                           Params.size());
    }

    Velin::Language Language = Velin::Language::Japanese;
    std::vector<std::shared_ptr<TParam>> Params;
    std::optional<RowDictionary<TParam>> DictParam;
};

}  // namespace Fennic::Velin
