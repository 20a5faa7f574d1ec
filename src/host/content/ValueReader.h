// Reads values of any described type from JSON. Whoever derives from it says what a reference leads to and what becomes
// of a problem; everything that can be read is read.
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

/// Where in a text a value stands: "$objects[2].m_skins[0]".
struct JsonPath {
    const JsonPath* above = nullptr;
    std::string_view name = {};  // of a member
    int index = -1;              // or of an element

    std::string ToText() const;
};

/// A member; an empty list when there is none.
const JsonTree& MemberOf(const JsonTree& json, const char* name);

/// A member that is a text; empty when it is missing or something else.
std::string TextMember(const JsonTree& json, const char* name);

/// For forms of their own: throws `FormatException` unless it is a record whose members are among these, or begin with
/// "$".
void AllowMembers(const JsonTree& json, std::initializer_list<std::string_view> names);

/// For forms of their own: calls `read` for each element of the list or record `member`, if there is one. `name` is the
/// element's name or number. A failure is thrown again as a `FormatException` that begins with "shapes[3]: ".
void ReadEach(const JsonTree& json, const char* member,
              const std::function<void(const std::string& name, const JsonTree& element)>& read);

class ValueReader {
public:
    /// Sets `value`, which is of the given type. What is wrong is reported and left as it is.
    void Read(const JsonTree& json, const ValueType& type, void* value, const JsonPath& path);

    /// Sets the listed fields of an object from the members of the same names, unless its class has a form of its own.
    void ReadFields(const JsonTree& json, const Type& type, void* object, const JsonPath& path);

    /// The same without regard to such a form, which may itself want this.
    void ReadMembers(const JsonTree& json, const Type& type, void* object, const JsonPath& path);

    /// How a class is written whose fields would be a burden to its authors. What `read` throws is reported. It may be
    /// called again for the same object, once the assets are there that were missing.
    template <class T>
    static void SetForm(
        std::function<void(const JsonTree& json, T& object, ValueReader& reader, const JsonPath&)> read) {
        Forms()[&TypeOf<T>()] = [read = std::move(read)](const JsonTree& json, void* object, ValueReader& reader,
                                                         const JsonPath& path) {
            read(json, *static_cast<T*>(object), reader, path);
        };
    }

    /// Null, and reported, when there is none or several share the name.
    const Type* FindType(const std::string& name, const JsonPath& path);

    virtual void Report(const JsonPath& path, std::string_view problem) = 0;

protected:
    virtual ~ValueReader() = default;

    /// A member that is no field, and does not begin with "$".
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

    /// A record of the class that the JSON names, or else of the declared one; empty, and reported, when that fails.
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
