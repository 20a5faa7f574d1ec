// The five kinds of text tables. Each asset holds the texts of one language:
//
//     { "Language": "English", "Params": [ { "m_index": 110101, "m_targetCharacter": 1, "m_text": "Hello." } ] }
#pragma once

#include "engine/core/data/BaseDataText.h"
#include "engine/text/tables/ParamText.h"

namespace Fennic::Velin {

/// The spoken lines of one part of the story, at "Velin/Text/Scenario/INDEX/LANGUAGE".
class DataScenarioText final : public BaseDataText<ParamTextScenario> {
    HOST_TYPE(DataScenarioText, BaseDataText<ParamTextScenario>)
};

/// The questions and answers of choices, at "Velin/Text/Selection/LANGUAGE".
class DataSelectionText final : public BaseDataText<ParamTextDescriptions> {
    HOST_TYPE(DataSelectionText, BaseDataText<ParamTextDescriptions>)
};

/// The names and descriptions of things in scenes, at "Velin/Text/Window/LANGUAGE".
class DataWindowText final : public BaseDataText<ParamTextDescriptions> {
    HOST_TYPE(DataWindowText, BaseDataText<ParamTextDescriptions>)
};

/// The missions of a trial, at "Velin/Text/Mission/LANGUAGE".
class DataMissionText final : public BaseDataText<ParamTextBasic> {
    HOST_TYPE(DataMissionText, BaseDataText<ParamTextBasic>)
};

/// System texts. `SystemTextController` refers to these tables directly.
class DataBasicText final : public BaseDataText<ParamTextBasic> {
    HOST_TYPE(DataBasicText, BaseDataText<ParamTextBasic>)
};

}  // namespace Fennic::Velin
