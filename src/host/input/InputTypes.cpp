/*
 * Registers action sheets with the type registry and with `Assets`.
 */
#include "host/input/InputTypes.h"

#include "host/content/Assets.h"
#include "host/content/JsonFile.h"
#include "host/input/ActionSheetSwitch.h"
#include "host/objects/types/TypeRegistry.h"

#include <nlohmann/json.hpp>

namespace Host {

void RegisterInputTypes(TypeRegistry& types) {
    types.Add<ActionSheet, ActionSheetSwitch>();
}

void RegisterInputLoaders() {
    // The file is read once; the returned function parses the kept text anew at each call.
    Assets::RegisterLoader<ActionSheet>(
        [](const std::string& file) { return [sheet = ReadJson(file).dump()] { return ActionSheet::Parse(sheet); }; });
}

}  // namespace Host
