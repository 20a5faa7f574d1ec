// The data that a container keeps for each binding. Only containers and binders use it.
#pragma once

#include "host/objects/Ref.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <typeindex>
#include <typeinfo>
#include <vector>

namespace Host {

/// Tells apart several bindings of one contract: a member of any enumeration, or nothing.
struct BindingName {
    std::type_index type = typeid(void);
    std::int64_t value = 0;
    friend bool operator==(const BindingName&, const BindingName&) = default;
};

struct BindingRequest {
    const std::type_info* contract;
    const std::type_info* consumer = &typeid(void);  // the class that asks for the contract
    BindingName name = {};
};

struct Binding {
    enum class State : std::uint8_t { Waiting, Making, Made, Failed };

    struct Offer {
        const std::type_info* contract;
        std::shared_ptr<const void> ref;  // a `Ref` of the contract; set once the instance exists
    };

    std::vector<Offer> offers;
    std::function<void(Binding&)> make;  // makes the instance and fills in the offers
    std::shared_ptr<const void> owned;   // the instance, if nobody else keeps it
    const std::type_info* onlyInto = nullptr;
    BindingName name;
    State state = State::Waiting;
};

}  // namespace Host
