/*
 * Copies and creates field values through untyped pointers, using the virtual methods that the
 * classes in ValueTypeOf.h implement for each C++ type. Containers pass each element to the `Copy`
 * of its own value type, so a copy descends through nested values and takes `links` along.
 * References use those links to choose the object that the copy refers to. In the containers,
 * `from` and `to` must be different values, because the target is emptied first.
 */
#include "host/objects/types/ValueType.h"

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Ref.h"

#include <cstring>

namespace Host {

std::shared_ptr<void> ValueType::Create() const {
    // The array owns the bytes until the value is constructed, so a throwing constructor leaks
    // nothing. Afterwards the deleter destroys the value first and then frees the bytes as the
    // array they were allocated as.
    auto place = std::make_unique<std::byte[]>(m_class.size);
    m_class.construct(place.get());
    return {place.release(), [destroy = m_class.destroy](void* value) {
                destroy(value);
                const std::unique_ptr<std::byte[]> memory(static_cast<std::byte*>(value));
            }};
}

// Every HOST_ENUM is an int.
std::int64_t NamedEnumType::Get(const void* value) const {
    int number = 0;
    std::memcpy(&number, value, sizeof number);
    return number;
}

bool NamedEnumType::Set(void* value, std::int64_t number) const {
    // With a 32-bit int, 3000000000 is refused and the old value stays.
    if (!std::in_range<int>(number)) {
        return false;
    }
    const int small = static_cast<int>(number);
    std::memcpy(value, &small, sizeof small);
    return true;
}

std::vector<std::string_view> NamedEnumType::Names() const {
    const auto names = m_names.Entries() | std::views::transform(&EnumNames::Entry::name);
    return {names.begin(), names.end()};
}

void NamedEnumType::Copy(const void* from, void* to, const CopyLinks*) const {
    std::memcpy(to, from, sizeof(int));
}

void RecordType::Copy(const void* from, void* to, const CopyLinks* links) const {
    Record().CopyFields(from, to, links);
}

void OptionalType::Copy(const void* from, void* to, const CopyLinks* links) const {
    Reset(to);
    if (const void* const content = Get(from)) {
        Element().Copy(content, Emplace(to), links);
    }
}

void SharedType::Copy(const void* from, void* to, const CopyLinks* links) const {
    const void* const record = Get(from);
    // The class of the record itself is used, not the declared one, so a derived record keeps its
    // additional fields.
    const Type* const type = record ? &TypeOfRecord(from) : nullptr;
    Set(to, record ? type->Copy(record, links) : nullptr, type);
}

void ListType::Copy(const void* from, void* to, const CopyLinks* links) const {
    Clear(to);
    ForEach(from, [&](const void* element) { Add(to, [&](void* copy) { Element().Copy(element, copy, links); }); });
}

void MapType::Copy(const void* from, void* to, const CopyLinks* links) const {
    Clear(to);
    ForEach(from, [&](const void* key, const void* element) {
        Add(to, [&](void* keyCopy, void* copy) {
            Key().Copy(key, keyCopy, links);
            Element().Copy(element, copy, links);
        });
    });
}

// A record that stands in the field itself is copied. One without a description is a service, and shared.
void ReferenceType::Copy(const void* from, void* to, const CopyLinks* links) const {
    const RefBase& reference = Reference(from);
    const RecordLife* const record = reference.Record();
    // `FindType` returns null for a class without a description, where `TypeOf` would throw.
    const Type* const type = record ? FindType(*record->type) : nullptr;
    // Without links the object is not even looked up, and `Assign` below keeps the reference as it
    // is.
    Object* const object = links ? reference.HostObject() : nullptr;
    if (type) {
        SetRecord(to, type->Copy(record->key, links), *type);
    } else if (object) {
        Set(to, links->Follow(object));
    } else {
        Assign(from, to);
    }
}

void EventType::Copy(const void* from, void* to, const CopyLinks* links) const {
    Event(to).CopyCalls(Event(const_cast<void*>(from)), links);
}

}  // namespace Host
