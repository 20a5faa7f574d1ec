// Reads values of any described type from JSON. Derived classes decide what a reference leads to and how a problem is
// reported. A problem never stops the reading of the rest.
#pragma once

#include "host/objects/types/Type.h"

#include <nlohmann/json_fwd.hpp>

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Host {

class EventType;
class ReferenceType;
class ValueType;

using JsonTree = nlohmann::json;

/// The place of a value in a JSON text: "$objects[2].m_skins[0]".
struct JsonPath {
    const JsonPath* above = nullptr;
    std::string_view name = {};  // if the value is a member
    int index = -1;              // if the value is an element of a list

    std::string ToText() const;
};

/// Returns a member, or an empty list if there is none.
const JsonTree& MemberOf(const JsonTree& json, const char* name);

/// Returns the text of a member. Empty if it is missing or no text.
std::string TextMember(const JsonTree& json, const char* name);

/// For classes with a JSON form of their own: throws `FormatException` if `json` is not a record, or has a member that
/// is not among `names` and does not begin with "$".
void AllowMembers(const JsonTree& json, std::initializer_list<std::string_view> names);

/// For classes with a JSON form of their own: calls `read` for each element of the list or record `member`, if there is
/// one. `name` is the element's name or number. An exception is rethrown as a `FormatException` that begins with
/// "shapes[3]: ".
void ReadEach(const JsonTree& json, const char* member,
              const std::function<void(const std::string& name, const JsonTree& element)>& read);

class ValueReader {
public:
    virtual ~ValueReader() = default;

    /// Sets `value`, which is of the given type. A part that cannot be read is reported and keeps its value.
    void Read(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path);

    /// Sets the fields of an object from the members of the same names. If the class has a JSON form of its own, that
    /// is used.
    void ReadFields(const JsonTree& json, const Type& type, void* object, const JsonPath& path);

    /// The same, but never uses the class's own JSON form. The function behind such a form can call this.
    void ReadMembers(const JsonTree& json, const Type& type, void* object, const JsonPath& path);

    /// Gives a class a JSON form of its own, because its plain fields would be hard to write by hand. An exception from
    /// `read` is reported. `read` may be called again for the same object, once missing assets are loaded.
    template <class T>
    static void SetForm(
        std::function<void(const JsonTree& json, T& object, ValueReader& reader, const JsonPath&)> read) {
        Forms()[&TypeOf<T>()] = [read = std::move(read)](const JsonTree& json, void* object, ValueReader& reader,
                                                         const JsonPath& path) {
            read(json, *static_cast<T*>(object), reader, path);
        };
    }

    /// Returns the type of this name. Null, and reported, if there is none or several types share the name.
    const Type* FindType(const std::string& name, const JsonPath& path);

    virtual void Report(const JsonPath& path, std::string_view problem) = 0;

protected:
    /// Called for a member that matches no field and does not begin with "$".
    virtual void ReportUnknown(const JsonPath& path, const Type& type, void* object);

    virtual void ReadReference(const std::string& name, const ReferenceType& type, void* value,
                               const JsonPath& path) = 0;
    virtual void ReadEvent(const JsonTree& json, const EventType& type, void* value, const JsonPath& path) = 0;

private:
    using Form = std::function<void(const JsonTree& json, void* object, ValueReader& reader, const JsonPath& path)>;

    static std::unordered_map<const Type*, Form>& Forms();

    struct Record {
        const Type* type = nullptr;
        std::shared_ptr<void> object;
    };

    /// Makes a record of the class that the JSON names, or else of the declared one. Empty, and reported, if that
    /// fails.
    Record ReadRecord(const JsonTree& json, const Type* declared, const JsonPath& path);

    void ReadInteger(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path);
    void ReadEnumeration(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path);
    void ReadVector(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path);
    void ReadOptional(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path);
    void ReadShared(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path);
    void ReadList(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path);
    void ReadMap(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path);
    void ReadNamed(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path);
    void Expect(std::string_view wanted, const JsonTree& json, const JsonPath& path);
};

}  // namespace Host
