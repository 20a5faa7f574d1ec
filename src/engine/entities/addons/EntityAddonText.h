// Lists the window texts of an entity, so that commands can change them by their place in the list:
//
//     { "$type": "EntityAddonText", "m_textComponents": ["#title", "#body"] }
//
// A reset brings the default texts back. An index outside the list throws `ArgumentOutOfRangeException`.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"

#include <vector>

namespace Fennic::Velin {

class BaseParamText;
class VelinTextLocalizerWindowText;

class EntityAddonText final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonText, BaseEntityAddon, HOST_FIELD(m_textComponents), HOST_OPERATION(ResetTexts))

public:
    /// `SetTextByIndex` shows a row of the window table, `SetTextByData` a row of any table.
    void SetTextByIndex(int componentIndex, int textIndex);
    void SetTextByData(int componentIndex, const BaseParamText* data);

    void ResetTexts();

private:
    void OnAwake() override {}
    void OnEntityReset() override { ResetTexts(); }
    void OnEntityDestroyed() override {}

    std::vector<Host::Ref<VelinTextLocalizerWindowText>> m_textComponents;
};

}  // namespace Fennic::Velin
