/*
 * Converts records to JSON and back by walking the descriptions of their types, without code for
 * each type. Writing alternates between `RecordToJson`, which goes through the fields, and
 * `ToJson`, which chooses by the kind of value and returns to the former for nested records.
 * Reading parses the whole text first and then gives the tree to a `ValueReader`, whose hooks here
 * decide what is ignored and what is refused. Nothing is kept between calls.
 */
#include "host/services/Json.h"

#include "host/base/Errors.h"
#include "host/content/ValueReader.h"
#include "host/objects/types/ValueType.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace Host {
namespace {

using JsonValue = nlohmann::ordered_json;

// Declared ahead because the functions below and this one call each other.
JsonValue ToJson(const ValueType& type, const void* value);

JsonValue RecordToJson(const Type& type, const void* record) {
    // Created as an object, so that a record without fields becomes {} and not null.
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
    // The text "0.1" is read back as the double nearest to 0.1, which is then written as 0.1.
    // Widening the float directly would carry its rounding error along. JSON has no infinity or
    // NaN, so these become null.
    return std::isfinite(number) ? JsonValue(std::stod(fmt::to_string(number))) : JsonValue();
}

JsonValue ListToJson(const ListType& type, const void* value) {
    // An empty list is thus written as [] and not as null.
    JsonValue json = JsonValue::array();
    type.ForEach(value, [&](const void* element) { json.push_back(ToJson(type.Element(), element)); });
    return json;
}

JsonValue MapToJson(const MapType& type, const void* value) {
    JsonValue json = JsonValue::object();
    type.ForEach(value, [&](const void* key, const void* element) {
        const JsonValue name = ToJson(type.Key(), key);
        // JSON allows only text as a key. A text key is used as it is, since `dump` would put
        // quotes around it, while the number 3 becomes "3".
        json[name.is_string() ? name.get<std::string>() : name.dump()] = ToJson(type.Element(), element);
    });
    return json;
}

JsonValue SharedToJson(const SharedType& type, const void* value) {
    const void* const record = type.Get(value);
    if (!record) {
        // An empty pointer is written as null.
        return {};
    }
    const Type& own = type.TypeOfRecord(value);
    JsonValue json = RecordToJson(own, record);
    // The type is named only where the record's own type differs from the declared one, which the
    // declaration could not tell a reader. Descriptions are compared by address.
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
            // Enumerations are written as their number and not by name, so renumbering the values
            // changes the meaning of stored texts.
            return type.As<IntegerType>().Get(value);
        case ValueKind::Float:
            // Only a `float` needs the detour through its shortest text; a wider number is passed
            // on directly.
            return type.Info() == typeid(float) ? FloatToJson(*static_cast<const float*>(value))
                                                : JsonValue(type.As<FloatType>().Get(value));
        case ValueKind::Vector: {
            JsonValue json = JsonValue::array();
            const float* const floats = VectorType::Floats(value);
            // A vector of 1 and 0.5 becomes [1.0,0.5], with each number treated like a single
            // float.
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
    // Reached by the kinds that have no JSON form; the result is null.
    return {};
}

/// Takes what the record knows, and nothing that is wrong.
class RecordReader final : public ValueReader {
public:
    explicit RecordReader(const Type& type) : m_type(type) {}

    // Throwing ends the reading at the first problem, when some fields may already be filled. The
    // public `Read` fills a local record, so its caller does not get to see a half-read one.
    void Report(const JsonPath& path, std::string_view problem) override {
        throw SerializationException(fmt::format("{}: {}", path.ToText(), problem), m_type.Name());
    }

protected:
    void ReportUnknown(const JsonPath&, const Type&, void*) override {}
    void ReadReference(const std::string&, const ReferenceType&, void*, const JsonPath& path) override {
        Report(path, "Only content can refer to objects.");
    }
    void ReadEvent(const JsonTree&, const EventType&, void*, const JsonPath& path) override {
        Report(path, "Only content has authored events.");
    }

private:
    // Only referred to, so the description must outlive the reader, which exists just for one call
    // of `Json::Read`.
    const Type& m_type;
};

}  // namespace

std::string Json::Write(const Type& type, const void* record) {
    // -1 means no line breaks or indentation, and false leaves letters beyond ASCII unescaped.
    // Bytes that are not valid UTF-8 are replaced, where the default would throw.
    return RecordToJson(type, record).dump(-1, ' ', false, JsonValue::error_handler_t::replace);
}

void Json::Read(std::string_view text, const Type& type, void* record) {
    // With exceptions off, a malformed text yields a discarded value, which is then reported as
    // this module's own exception.
    const JsonTree json = JsonTree::parse(text, nullptr, false);
    if (json.is_discarded()) {
        throw SerializationException("The text is no JSON.", type.Name());
    }
    // The empty path stands for the root, from which the paths in error messages start.
    RecordReader(type).ReadFields(json, type, record, {});
}

}  // namespace Host
