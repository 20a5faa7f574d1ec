/*
 * Collects the description of each class and finds it again by C++ type, full name or short name.
 * The constructor of a `TypeDescription` fills its `Type` through the setters here, base first,
 * and ends with `Finish`, which enters the result in the registry. Entering locks the maps
 * exclusively, while lookups share the lock and hand out plain pointers to the registered `Type`.
 */
#include "host/objects/types/TypeRegistry.h"

#include "host/base/Errors.h"
#include "host/base/TypeText.h"

#include <fmt/format.h>

#include <algorithm>
#include <mutex>

namespace Host {

TypeRegistry& Types() {
    static TypeRegistry registry;
    return registry;
}

void TypeRegistry::Enter(Type& type) {
    // Both names are set first because the name maps hold only views of them. The text has to stay
    // unchanged, and the `Type` in its place, for as long as the registry is used.
    type.m_name = ShortTypeText(type.Info());
    type.m_fullName = FullTypeText(type.Info());
    const std::unique_lock lock(m_mutex);
    // Counts from 0, so the third class gets 2. A described base is entered before its derived
    // class and has the lower index.
    type.m_index = static_cast<int>(m_byInfo.size());
    m_byInfo.emplace(type.Info(), &type);
    m_byName.emplace(type.Name(), &type);
    m_byFullName.emplace(type.FullName(), &type);
}

const Type* TypeRegistry::Find(std::string_view name) const {
    const std::shared_lock lock(m_mutex);
    if (const auto found = m_byFullName.find(name); found != m_byFullName.end()) {
        return found->second;
    }
    // A full name has already won here. With `A::Lamp` and `B::Lamp` registered, "A::Lamp" is
    // found above, but "Lamp" matches two entries and throws.
    const auto [first, last] = m_byName.equal_range(name);
    if (first == last) {
        return nullptr;
    }
    if (std::next(first) == last) {
        return first->second;
    }
    std::vector<std::string_view> candidates;
    std::transform(first, last, std::back_inserter(candidates),
                   [](const auto& entry) -> std::string_view { return entry.second->FullName(); });
    std::ranges::sort(candidates);
    throw ArgumentException(fmt::format("'{}' can be any of {}.", name, fmt::join(candidates, ", ")), "name");
}

const Type* TypeRegistry::Find(const std::type_info& type) const {
    const std::shared_lock lock(m_mutex);
    const auto found = m_byInfo.find(type);
    return found == m_byInfo.end() ? nullptr : found->second;
}

void AnyTypeDescription::SetBase(const std::type_info& info, const Type* base, Address toBase) {
    m_type.m_baseInfo = &info;
    m_type.m_base = base;
    m_type.m_toBase = toBase;
    // A class starts with the order of its described base, or 0. `Order` can replace it, since
    // `TypeAccess::Describe` runs after this.
    m_type.m_order = base ? base->Order() : 0;
}

void AnyTypeDescription::AddField(std::string_view name, const ValueType& type, Address address) {
    m_type.m_fields.push_back({name, &type, address});
}

void AnyTypeDescription::AddOperation(std::string_view name, std::initializer_list<const ValueType*> parameters,
                                      Call call) {
    m_type.m_operations.push_back({name, parameters, call});
}

void AnyTypeDescription::AddInjected(const InjectedField& field) {
    m_type.m_injectedFields.push_back(field);
}

void AnyTypeDescription::SetConstruct(std::initializer_list<const std::type_info*> contracts, Call call) {
    m_type.m_construct = std::make_unique<InjectedCall>(contracts, call);
}

void AnyTypeDescription::Finish() {
    Types().Enter(m_type);
}

const Type* FindType(const std::type_info& type) {
    return Types().Find(type);
}

const Type& TypeOf(const std::type_info& type) {
    if (const Type* const found = FindType(type)) {
        return *found;
    }
    throw ArgumentException(
        fmt::format("{} is unknown. Its module has to list it among its types.", FullTypeText(type)), "type");
}

}  // namespace Host
