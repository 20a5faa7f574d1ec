#include "host/services/Json.h"

#include "host/objects/ValueType.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace Host {
namespace {

using JsonValue = nlohmann::ordered_json;

JsonValue ToJson(const ValueType& type, const void* value);

JsonValue RecordToJson(const Type& type, const void* record) {
    JsonValue json = JsonValue::object();
    type.ForEachField(const_cast<void*>(record), [&](const Field& field, const void* object) {
        if (field.type->Kind() != ValueKind::Event) {
            json[std::string(field.name)] = ToJson(*field.type, field.In(object));
        }
    });
    return json;
}

/// The shortest number that reads back as the same float: 0.1 and not 0.10000000149011612.
JsonValue FloatToJson(float number) {
    return std::isfinite(number) ? JsonValue(std::stod(fmt::to_string(number))) : JsonValue();
}

JsonValue ListToJson(const ListType& type, const void* value) {
    JsonValue json = JsonValue::array();
    type.ForEach(value, [&](const void* element) { json.push_back(ToJson(type.Element(), element)); });
    return json;
}

JsonValue MapToJson(const MapType& type, const void* value) {
    JsonValue json = JsonValue::object();
    type.ForEach(value, [&](const void* key, const void* element) {
        const JsonValue name = ToJson(type.Key(), key);
        json[name.is_string() ? name.get<std::string>() : name.dump()] = ToJson(type.Element(), element);
    });
    return json;
}

JsonValue SharedToJson(const SharedType& type, const void* value) {
    const void* const record = type.Get(value);
    if (!record) {
        return {};
    }
    const Type& own = type.TypeOfRecord(value);
    JsonValue json = RecordToJson(own, record);
    if (&own != type.Declared()) {
        json["$type"] = own.FullName();
    }
    return json;
}

JsonValue ToJson(const ValueType& type, const void* value) {
    switch (type.Kind()) {
        case ValueKind::Bool:
            return *static_cast<const bool*>(value);
        case ValueKind::Text:
            return type.As<TextType>().Text(value);
        case ValueKind::Integer:
        case ValueKind::Enumeration:
            return type.As<IntegerType>().Get(value);
        case ValueKind::Float:
            return type.Info() == typeid(float) ? FloatToJson(*static_cast<const float*>(value))
                                                : JsonValue(type.As<FloatType>().Get(value));
        case ValueKind::Vector: {
            JsonValue json = JsonValue::array();
            const float* const floats = VectorType::Floats(value);
            std::transform(floats, floats + type.As<VectorType>().Size(), std::back_inserter(json), FloatToJson);
            return json;
        }
        case ValueKind::Record:
            return RecordToJson(type.As<RecordType>().Record(), value);
        case ValueKind::Optional: {
            const void* const content = type.As<OptionalType>().Get(value);
            return content ? ToJson(type.As<OptionalType>().Element(), content) : JsonValue();
        }
        case ValueKind::Shared:
            return SharedToJson(type.As<SharedType>(), value);
        case ValueKind::List:
            return ListToJson(type.As<ListType>(), value);
        case ValueKind::Map:
            return MapToJson(type.As<MapType>(), value);
        case ValueKind::Reference:
        case ValueKind::Event:
            break;
    }
    return {};
}

}  // namespace

std::string Json::Write(const Type& type, const void* record) {
    return RecordToJson(type, record).dump(-1, ' ', false, JsonValue::error_handler_t::replace);
}

}  // namespace Host
