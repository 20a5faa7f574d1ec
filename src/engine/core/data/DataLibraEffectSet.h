// Effects with a name and an icon. Authors may keep such a table; the engine does not read it.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/data/ParamTranslation.h"
#include "engine/core/data/RowDictionary.h"
#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"
#include "host/picture/visuals/Sprite.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

struct ParamLibraEffectSet {
    HOST_TYPE(ParamLibraEffectSet, void, HOST_FIELD(Index), HOST_FIELD(IdendityName), HOST_FIELD(Status),
              HOST_FIELD(IconSprite), HOST_FIELD(DisplayNames))

    int Index = 0;
    std::string IdendityName;
    DataStatusType Status = DataStatusType::FromEditor;
    Host::Ref<Host::Sprite> IconSprite;
    ParamTranslation DisplayNames;
};

class DataLibraEffectSet : public Host::Object {
    HOST_TYPE(DataLibraEffectSet, Host::Object, HOST_FIELD(Params))

public:
    /// The rows by index, built at the first call. If several rows have the same index, the last one is found.
    const RowDictionary<ParamLibraEffectSet>& DictParams();

    std::vector<std::shared_ptr<ParamLibraEffectSet>> Params;

private:
    std::optional<RowDictionary<ParamLibraEffectSet>> _dictParams;
};

}  // namespace Fennic::Velin
