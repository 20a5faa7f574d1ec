/*
 * Fills C++ values from JSON by walking the type descriptions and the JSON together. `Read` picks
 * a method by the kind of the type, and lists, maps, optionals and records come back to `Read` for
 * their parts until plain values are reached. Each step down adds a `JsonPath` on the stack that
 * points to the one above, so a problem can be reported with its full place while the reading goes
 * on. What a reference or event leads to is left to the derived class. The forms of classes are
 * shared by all readers.
 */
#include "host/content/ValueReader.h"

#include "host/base/Color.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/objects/types/ValueType.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace Host {

// Builds the text from the outermost step inwards: "$objects", then index 2, then "m_skins" give
// "$objects[2].m_skins". An index wins over a name, and a root with neither adds nothing, not even
// a dot. The steps above are plain pointers, so they have to be alive during the call.
std::string JsonPath::ToText() const {
    const std::string before = above ? above->ToText() : "";
    if (index >= 0) {
        return fmt::format("{}[{}]", before, index);
    }
    return before.empty() || name.empty() ? before + std::string(name) : fmt::format("{}.{}", before, name);
}

// The empty list is static because a reference to it is returned. Callers can loop over the result
// without asking whether the member exists.
const JsonTree& MemberOf(const JsonTree& json, const char* name) {
    static const JsonTree none = JsonTree::array();
    const auto found = json.is_object() ? json.find(name) : json.end();
    return found == json.end() ? none : *found;
}

std::string TextMember(const JsonTree& json, const char* name) {
    const JsonTree& member = MemberOf(json, name);
    return member.is_string() ? member.get<std::string>() : "";
}

void AllowMembers(const JsonTree& json, std::initializer_list<std::string_view> names) {
    for (const auto& [name, member] : json.items()) {  // those of a list are named by their numbers
        // The members of a non-empty list are named "0", "1" and so on, so a list fails here with
        // its first number as the unknown name.
        if (!name.starts_with('$') && std::ranges::find(names, name) == names.end()) {
            throw FormatException(fmt::format("\"{}\" is none of its members: {}.", name, fmt::join(names, ", ")));
        }
    }
}

// The first failure ends the loop. Nested calls each put their own step in front, so a message can
// grow to "shapes[3]: points[1]: ...".
void ReadEach(const JsonTree& json, const char* member,
              const std::function<void(const std::string& name, const JsonTree& element)>& read) {
    const JsonTree& elements = MemberOf(json, member);
    for (const auto& [name, element] : elements.items()) {
        try {
            read(name, element);
        } catch (const std::exception& failure) {
            const std::string step = elements.is_array() ? "[" + name + "]" : "." + name;
            throw FormatException(fmt::format("{}{}: {}", member, step, failure.what()));
        }
    }
}

void ValueReader::Expect(std::string_view wanted, const JsonTree& json, const JsonPath& path) {
    constexpr std::size_t LongestExample = 40;
    // With `replace`, text that is not valid UTF-8 is still written out. The default would throw,
    // and a simple report would turn into an exception.
    std::string found = json.dump(-1, ' ', false, JsonTree::error_handler_t::replace);
    if (found.size() > LongestExample) {
        found.resize(LongestExample);
        found += "...";
    }
    Report(path, fmt::format("{} is expected instead of {}.", wanted, found));
}

// `value` has to point to storage of exactly the type that `type` describes, since the casts below
// are unchecked. The switch has no default, so a new kind needs its own case here.
void ValueReader::Read(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path) {
    switch (type.Kind()) {
        case ValueKind::Bool:
            if (!json.is_boolean()) {
                return Expect("true or false", json, path);
            }
            *static_cast<bool*>(value) = json.get<bool>();
            return;
        case ValueKind::Text:
            if (!json.is_string()) {
                return Expect("A text", json, path);
            }
            type.As<TextType>().Text(value) = json.get<std::string>();
            return;
        case ValueKind::Float:
            if (!json.is_number()) {
                return Expect("A number", json, path);
            }
            return type.As<FloatType>().Set(value, json.get<double>());
        case ValueKind::Integer:
            return ReadInteger(json, type, value, path);
        case ValueKind::Enumeration:
            return ReadEnumeration(json, type, value, path);
        case ValueKind::Vector:
            return ReadVector(json, type, value, path);
        case ValueKind::Record:
            return ReadFields(json, type.As<RecordType>().Record(), value, path);
        case ValueKind::Optional:
            return ReadOptional(json, type, value, path);
        case ValueKind::Shared:
            return ReadShared(json, type, value, path);
        case ValueKind::List:
            return ReadList(json, type, value, path);
        case ValueKind::Map:
            return ReadMap(json, type, value, path);
        case ValueKind::Reference:
            return ReadNamed(json, type, value, path);
        case ValueKind::Event:
            return ReadEvent(json, type.As<EventType>(), value, path);
    }
}

// A static inside the function is made on first use, so `SetForm` works even while other globals
// are still being set up.
std::unordered_map<const Type*, ValueReader::Form>& ValueReader::Forms() {
    static std::unordered_map<const Type*, Form> forms;
    return forms;
}

void ValueReader::ReadFields(const JsonTree& json, const Type& type, void* object, const JsonPath& path) {
    // The lookup is by the exact type: a class derived from one with a form does not get that
    // form.
    const auto form = Forms().find(&type);
    if (form == Forms().end()) {
        return ReadMembers(json, type, object, path);
    }
    try {
        // If the form throws, one report is made for the whole object, and whatever it had set
        // before stays set.
        form->second(json, object, *this, path);
    } catch (const std::exception& failure) {
        Report(path, failure.what());
    }
}

void ValueReader::ReadMembers(const JsonTree& json, const Type& type, void* object, const JsonPath& path) {
    if (!json.is_object()) {
        return Expect("A record in braces", json, path);
    }
    for (const auto& [name, member] : json.items()) {
        const JsonPath place{&path, name};
        // Members such as "$type" are meant for other code and are neither fields nor mistakes.
        if (name.starts_with('$')) {
            continue;
        }
        // A name with a dot is not looked up at all. It gets an empty place, and so is reported as
        // unknown like any other name without a field.
        const Type::Place field = name.find('.') == std::string::npos ? type.FindField(object, name) : Type::Place();
        if (field.type) {
            Read(member, *field.type, field.value, place);
        } else {
            ReportUnknown(place, type, object);
        }
    }
}

void ValueReader::ReportUnknown(const JsonPath& path, const Type& type, void* object) {
    std::vector<std::string_view> names;
    type.ForEachField(object, [&](const Field& field, void*) { names.push_back(field.name); });
    Report(path, fmt::format("There is no such field. Those of {} are: {}.", type.Name(),
                             names.empty() ? "none" : fmt::to_string(fmt::join(names, ", "))));
}

void ValueReader::ReadInteger(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path) {
    // A number with a fraction part, even 3.0, is not an integer to the JSON library. Unsigned
    // numbers above the 64-bit signed maximum are refused first, because 18446744073709551615
    // would otherwise be converted to -1.
    const bool fits =
        json.is_number_integer() &&
        !(json.is_number_unsigned() && json.get<std::uint64_t>() > std::numeric_limits<std::int64_t>::max());
    // Enumerations written as numbers come here too, so `As<IntegerType>` has to work for their
    // types as well.
    if (!fits || !type.As<IntegerType>().Set(value, json.get<std::int64_t>())) {
        Expect("A whole number that fits", json, path);
    }
}

// A name, a number, or for masks a list of both.
void ValueReader::ReadEnumeration(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path) {
    const auto& enumeration = type.As<EnumerationType>();
    if (json.is_string()) {
        const auto number = enumeration.Find(json.get<std::string>());
        if (!number) {
            return Expect(fmt::format("One of {}", fmt::join(enumeration.Names(), ", ")), json, path);
        }
        enumeration.Set(value, *number);
        return;
    }
    if (!json.is_array()) {
        return ReadInteger(json, type, value, path);
    }
    // The value itself serves as scratch space for each element, and the bits are gathered apart:
    // [1, 4] gives 1 | 4 = 5, and an empty list gives 0.
    std::int64_t bits = 0;
    int index = 0;
    for (const JsonTree& element : json) {
        // Without this reset, a first element that cannot be read would bring the bits of the old
        // value into the result. Now it is reported and adds nothing.
        enumeration.Set(value, 0);
        ReadEnumeration(element, type, value, {&path, {}, index++});
        bits |= enumeration.Get(value);
    }
    enumeration.Set(value, bits);
}

void ValueReader::ReadVector(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path) {
    const auto& vector = type.As<VectorType>();
    const bool isColor = vector.Means() == VectorType::Meaning::Color;
    if (isColor && json.is_string()) {
        const auto color = Color::FromText(json.get<std::string>());
        if (!color) {
            return Expect("A colour like #F2D0B0", json, path);
        }
        *static_cast<Color*>(value) = *color;
        return;
    }
    const int count = json.is_array() ? static_cast<int>(json.size()) : 0;
    // Three numbers are enough for a colour or a rotation, though both are stored as four. A
    // vector of plain numbers needs its exact size.
    const bool isShort = count == 3 && vector.Means() != VectorType::Meaning::Numbers;
    // The size is compared first, so JSON that is no list has count 0 and fails before its
    // elements are looked at. It also keeps the copy below within four numbers, as long as no
    // vector type is larger than that.
    if ((count != vector.Size() && !isShort) || !std::ranges::all_of(json, &JsonTree::is_number)) {
        return Expect(fmt::format("A list of {} numbers", vector.Size()), json, path);
    }
    std::array<float, 4> numbers{0, 0, 0, 1};  // a colour without alpha is opaque
    std::ranges::transform(json, numbers.begin(), [](const JsonTree& number) { return number.get<float>(); });
    // Three numbers for a rotation are angles, such as [0, 90, 0], and are converted. Four are
    // copied as they stand. The colour [1, 0.5, 0] becomes 1, 0.5, 0, 1.
    if (isShort && !isColor) {
        *static_cast<glm::quat*>(value) = EulerRotation({numbers[0], numbers[1], numbers[2]});
    } else {
        std::copy_n(numbers.begin(), vector.Size(), VectorType::Floats(value));
    }
}

void ValueReader::ReadOptional(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path) {
    const auto& optional = type.As<OptionalType>();
    if (json.is_null()) {
        optional.Reset(value);
    } else {
        // `Emplace` comes first because `Read` needs an existing element to write into.
        Read(json, optional.Element(), optional.Emplace(value), path);
    }
}

const Type* ValueReader::FindType(const std::string& name, const JsonPath& path) {
    try {
        const Type* const type = Types().Find(name);
        if (!type) {
            Report(path, name.empty() ? "A $type is needed."
                                      : fmt::format("No type {} is known. A new class has to be added to its "
                                                    "folder's Register...Types function.",
                                                    name));
        }
        // Null here has already been reported, as it has in the handler below, so callers need not
        // report it again.
        return type;
    } catch (const ArgumentException& failure) {
        Report(path, failure.Message());
        return nullptr;
    }
}

ValueReader::Record ValueReader::ReadRecord(const JsonTree& json, const Type* declared, const JsonPath& path) {
    const std::string named = TextMember(json, "$type");
    // A "$type" in the JSON goes before the declared type, which lets a field hold a derived
    // class. With neither, `FindType` gets an empty name and asks for a "$type".
    const Type* const type = named.empty() && declared ? declared : FindType(named, path);
    if (!type) {
        return {};
    }
    try {
        Record record{type, type->Create()};
        // Problems with single fields are reported inside and do not throw, so the record is
        // returned with the fields that could be read.
        ReadFields(json, *type, record.object.get(), path);
        return record;
    } catch (const std::exception& failure) {
        Report(path, failure.what());
        return {};
    }
}

void ValueReader::ReadShared(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path) {
    const auto& shared = type.As<SharedType>();
    if (!json.is_object() && !json.is_null()) {
        return Expect("A record in braces", json, path);
    }
    // Null in the JSON and a record that could not be made both give an empty record. `Set` has to
    // accept that, because the message below uses `record.type`.
    const Record record = json.is_null() ? Record() : ReadRecord(json, shared.Declared(), path);
    if (!shared.Set(value, record.object, record.type)) {
        Report(path, fmt::format("A {} does not belong here.", record.type->Name()));
    }
}

void ValueReader::ReadList(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path) {
    if (!json.is_array()) {
        return Expect("A list", json, path);
    }
    const auto& list = type.As<ListType>();
    // Fields may be read again once missing assets are loaded. Clearing first keeps the elements
    // from being added twice.
    list.Clear(value);
    int index = 0;
    for (const JsonTree& element : json) {
        list.Add(value, [&](void* added) { Read(element, list.Element(), added, {&path, {}, index}); });
        ++index;
    }
}

void ValueReader::ReadMap(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path) {
    if (!json.is_object()) {
        return Expect("A record in braces", json, path);
    }
    const auto& map = type.As<MapType>();
    map.Clear(value);
    for (const auto& [name, element] : json.items()) {
        const JsonPath place{&path, name};
        map.Add(value, [&](void* key, void* added) {
            // Names in JSON are texts; numbers are written in them.
            const bool isNumber = map.Key().Kind() == ValueKind::Integer;
            // For integer keys the name "3" is parsed into the number 3. A name that is no JSON,
            // such as "abc", gives a discarded value instead of an exception, which `ReadInteger`
            // then reports. Other keys, such as enumerations, are read from the name as text.
            Read(isNumber ? JsonTree::parse(name, nullptr, false) : JsonTree(name), map.Key(), key, place);
            Read(element, map.Element(), added, place);
        });
    }
}

// The name of an object or asset, or a record that stands right here.
void ValueReader::ReadNamed(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path) {
    const auto& reference = type.As<ReferenceType>();
    if (json.is_null()) {
        reference.Set(value, nullptr);
    } else if (json.is_string()) {
        ReadReference(json.get<std::string>(), reference, value, path);
    } else if (json.is_object()) {
        // No declared type is passed, so a record written in place of a name has to state its
        // "$type".
        const Record record = ReadRecord(json, nullptr, path);
        // If no record could be made, that is already reported and the reference keeps its value.
        if (record.object && !reference.SetRecord(value, record.object, *record.type)) {
            Report(path, fmt::format("A {} does not belong here.", record.type->Name()));
        }
    } else {
        Expect("The name of an object or asset", json, path);
    }
}

}  // namespace Host
