// Converts records to JSON text and back, by the description of their type:
//
//     const std::string text = Host::Json::Write(m_store);            // {"RawArray":[{"Id":3,"Unlocked":true}]}
//     m_store = Host::Json::Read<Store>(text);
//
// Members are written in the order in which the record lists its fields, without white space.
#pragma once

#include "host/objects/types/Type.h"

#include <string>
#include <string_view>

namespace Host {

class Json {
public:
    /// Writes a record. References to objects are written as null, and authored events are left out.
    template <class T>
    static std::string Write(const T& record) {
        return Write(TypeOf<T>(), &record);
    }

    /// Reads a record. Unknown members are ignored, and missing ones keep their default. A text of any other shape
    /// throws a `SerializationException`.
    template <class T>
    static T Read(std::string_view text) {
        T record;
        Read(text, TypeOf<T>(), &record);
        return record;
    }

private:
    static std::string Write(const Type& type, const void* record);
    static void Read(std::string_view text, const Type& type, void* record);
};

}  // namespace Host
