/*
 * Registers the types of localised texts, and sets how a locale is read from JSON: a bare string
 * is taken as its code, while other values are read member by member.
 */
#include "host/services/ServiceTypes.h"

#include "host/content/ValueReader.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/services/Localisation.h"
#include "host/services/TextBinder.h"

#include <nlohmann/json.hpp>

namespace Host {

void RegisterServiceTypes(TypeRegistry& types) {
    types.Add<Locale, LocalisationSettings, TextRef, TextBinder>();
    ValueReader::SetForm<Locale>([](const JsonTree& json, Locale& locale, ValueReader& reader, const JsonPath& path) {
        if (json.is_string()) {
            locale.code = json.get<std::string>();  // "m_locale": "ja"
        } else {
            reader.ReadMembers(json, TypeOf<Locale>(), &locale, path);
        }
    });
}

}  // namespace Host
