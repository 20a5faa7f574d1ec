/*
 * Makes the instances of bindings on demand and hands references to them to services, components
 * and new scene objects. Build calls Make for each binding, and the `make` function of one can
 * come back through Find or Require, so what an instance needs is made on the way. Two variables
 * shared by all containers carry state through such nested calls: `chain` holds the bindings in
 * progress, `arrival` the container that is creating something. Initialize and Dispose make
 * nothing and reach only instances that exist, so Build has to come first.
 */
#include "host/injection/Container.h"

#include "host/base/Errors.h"
#include "host/base/Guarded.h"
#include "host/base/Log.h"
#include "host/base/TypeText.h"
#include "host/frame/Finally.h"
#include "host/injection/Installer.h"
#include "host/objects/Clone.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"
#include "host/objects/types/TypeRegistry.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <ranges>
#include <unordered_set>

namespace Host {
namespace {

/// A container that is bringing something into a scene.
struct Arrival {
    Container* container;
    std::function<void(SceneObject&)> onArrival;
};

Arrival* arrival = nullptr;

/// The bindings that are being made, each for the one before.
std::vector<const Binding*> chain;

std::string ContractsOf(const Binding& binding) {
    return fmt::format("{}", fmt::join(binding.offers | std::views::transform([](const Binding::Offer& offer) {
                                           return ShortTypeText(*offer.contract);
                                       }),
                                       " and "));
}

// If A needs B and B needs A, this gives "A -> B -> A", since Make adds a binding before it checks
// for a circle.
std::string ChainText() {
    return fmt::format(
        "{}",
        fmt::join(chain | std::views::transform([](const Binding* binding) { return ContractsOf(*binding); }), " -> "));
}

/// The `Ref` that a binding has for a contract; null when there is none yet.
const void* RefOf(const Binding& binding, const std::type_info& contract) {
    for (const Binding::Offer& offer : binding.offers) {
        if (*offer.contract == contract) {
            return offer.ref.get();
        }
    }
    return nullptr;
}

bool Offers(const Binding& binding, const std::type_info& contract) {
    return std::ranges::any_of(binding.offers, [&](const auto& offer) { return *offer.contract == contract; });
}

bool IsOrDerivesFrom(const std::type_info& consumer, const std::type_info& wanted) {
    const Type* const type = Types().Find(consumer);
    return consumer == wanted || (type && type->DerivesFrom(wanted));
}

// The recursion ends at the null base above the topmost class, so one injected ancestor is enough.
bool IsInjected(const Type* type) {
    return type && (!type->OwnInjectedFields().empty() || type->OwnConstruct() || IsInjected(type->Base()));
}

}  // namespace

Container::Container(const Ref<Container>& parent, std::shared_ptr<SceneRecord> scene)
    : m_parent(parent), m_scene(std::move(scene)) {
    // The container offers itself, already made. As the first in the list, this wins over later
    // general bindings of Container.
    Binding& own = *m_bindings.emplace_back(std::make_unique<Binding>());
    own.offers = {{&typeid(Container), std::make_shared<const Ref<Container>>(this)}};
    own.state = Binding::State::Made;
}

Container::~Container() = default;

Container& Container::AddChild() {
    return *m_children.emplace_back(std::make_shared<Container>(this, m_scene));
}

void Container::Install(const std::vector<Ref<Installer>>& listed) {
    // Listed installers run before those of the scene. As FindBinding takes the first general
    // binding, theirs hold when both bind the same contract.
    std::vector<Ref<Installer>> installers = listed;
    for (const Ref<SceneObject>& root : Scene(m_scene).Roots()) {
        std::ranges::copy(root->GetAllBelow<Installer>(Inactive::Include), std::back_inserter(installers));
    }
    for (const Ref<Installer>& installer : installers) {
        Guarded([&] { installer->Install(*this); }, installer.HostObject());
    }
    // Waits for all installers, so that a binding can need one that a later installer writes.
    Build();
}

// ---- Finding and making ----

const void* Container::Find(const BindingRequest& request) {
    // A binding found here hides those of the parent even if its making failed earlier: the ref is
    // then missing, and the parent is not asked.
    if (Binding* const binding = FindBinding(request)) {
        Make(*binding);
        return RefOf(*binding, *request.contract);
    }
    return m_parent ? m_parent->Find(request) : nullptr;
}

const void* Container::Require(const BindingRequest& request) {
    if (const void* const ref = Find(request)) {
        return ref;
    }
    const std::string consumer = *request.consumer == typeid(void) ? "A binding" : ShortTypeText(*request.consumer);
    const std::string wanted = chain.size() > 1 ? fmt::format(" ({})", ChainText()) : std::string();
    throw InvalidOperationException(
        fmt::format("{} needs {}, and there is none{}.", consumer, ShortTypeText(*request.contract), wanted));
}

// A binding limited to the consumer wins over a general one wherever it stands; within each kind,
// the first wins. With a general binding at position 1 and one only into Menu at position 4, Menu
// gets 4 and unrelated classes get 1.
Binding* Container::FindBinding(const BindingRequest& request) {
    Binding* general = nullptr;
    for (const auto& binding : m_bindings) {
        if (!Offers(*binding, *request.contract) || binding->name != request.name) {
            continue;
        }
        if (!binding->onlyInto) {
            general = general ? general : binding.get();
        } else if (IsOrDerivesFrom(*request.consumer, *binding->onlyInto)) {
            return binding.get();
        }
    }
    return general;
}

// Looks for the same contract, name and limit here and then up the parents, without making
// anything. `newest` would match itself, so it is left out.
bool Container::IsBoundBefore(const std::type_info& contract, const Binding& newest) const {
    const bool isBoundHere = std::ranges::any_of(m_bindings, [&](const auto& binding) {
        return binding.get() != &newest && Offers(*binding, contract) && binding->name == newest.name &&
               binding->onlyInto == newest.onlyInto;
    });
    return isBoundHere || (m_parent && m_parent->IsBoundBefore(contract, newest));
}

void Container::Make(Binding& binding) {
    // Looks at the refs and not only at the state: once `make` has filled in all offers, a request
    // that comes back while it still runs is no circle. A failed binding is not tried again.
    const bool hasInstance =
        std::ranges::all_of(binding.offers, [](const auto& offer) { return offer.ref != nullptr; });
    if (hasInstance || binding.state == Binding::State::Failed) {
        return;
    }
    chain.push_back(&binding);
    const Finally leave([] { chain.pop_back(); });
    if (binding.state == Binding::State::Making) {
        throw InvalidOperationException(fmt::format("These need each other: {}.", ChainText()));
    }
    // Whatever comes into being meanwhile belongs to the container's scene, or survives.
    Stage& stage = Stage::Running();
    // The exchange in the capture already switches the scene here. The old one returns even if
    // `make` throws.
    const Finally restore([&, active = std::exchange(stage.active, m_scene)] { stage.active = active; });

    binding.state = Binding::State::Making;
    try {
        if (!binding.make) {
            throw InvalidOperationException("The binding names no source.");
        }
        binding.make(binding);
        binding.state = Binding::State::Made;
    } catch (...) {
        binding.state = Binding::State::Failed;
        throw;
    }
}

void Container::Build() {
    ReportDoubleBindings();
    // Counts by index, because a `make` that adds bindings may move the vector's contents; the
    // added ones are then made too.
    for (std::size_t i = 0; i < m_bindings.size(); ++i) {
        try {
            Make(*m_bindings[i]);
        } catch (...) {
            // If B requires A and comes first, A's error passes through B and is logged for B. At
            // A's own turn Make returns at once and logs nothing more.
            Log::Error(fmt::format("{} could not be made: {}", ContractsOf(*m_bindings[i]),
                                   Describe(std::current_exception())));
        }
    }
    for (const auto& child : m_children) {
        child->Build();
    }
}

void Container::ReportDoubleBindings() const {
    std::unordered_set<std::type_index> seen;
    for (const auto& binding : m_bindings) {
        // Named and limited bindings may repeat a contract unreported. Entry points and
        // disposables may too, since Initialize and Dispose visit each binding instead of looking
        // one up.
        const bool isGeneral = !binding->onlyInto && binding->name == BindingName();
        for (const Binding::Offer& offer : binding->offers) {
            const bool canBeSeveral = *offer.contract == typeid(EntryPoint) || *offer.contract == typeid(Disposable);
            if (isGeneral && !canBeSeveral && !seen.insert(*offer.contract).second) {
                Log::Error(fmt::format("{} is bound twice. The first binding holds.", ShortTypeText(*offer.contract)));
            }
        }
    }
}

// ---- Entry points ----

template <class Role>
void Container::Tell(const Binding& binding, void (Role::*method)()) {
    const auto* const ref = static_cast<const Ref<Role>*>(RefOf(binding, typeid(Role)));
    // Passes over bindings that do not offer this role, and those whose making failed before the
    // ref was set.
    if (!ref || !*ref) {
        return;
    }
    Guarded([&] { ((**ref).*method)(); });
}

void Container::Initialize() {
    for (const auto& binding : m_bindings) {
        Tell(*binding, &EntryPoint::Initialize);
    }
    for (const auto& child : m_children) {
        child->Initialize();
    }
}

void Container::Dispose() {
    // Mirrors Initialize: with bindings 1 and 2 and a child C, that runs 1, 2, C and this runs C,
    // 2, 1. A child thus ends before the services of its parent do.
    for (const auto& child : m_children | std::views::reverse) {
        child->Dispose();
    }
    for (const auto& binding : m_bindings | std::views::reverse) {
        Tell(*binding, &Disposable::Dispose);
    }
}

// ---- Injecting ----

void Container::Arrive(Component& component) {
    // During an arrival even a component without injection goes on, because Receive may still have
    // to report its object.
    if (!arrival && !IsInjected(component.m_type)) {
        return;
    }
    if (Container* const services = Receive(*component.Self())) {
        services->InjectInto(component);
    }
}

void Container::Arrive(SceneObject& object) {
    if (Container* const services = Receive(object)) {
        services->Inject(&object);
    }
}

Container* Container::Receive(SceneObject& object) {
    if (!arrival) {
        return object.InScene().Services();
    }
    // Emptied before the call, so only the first object of a creation is reported, even if the
    // callback causes further arrivals.
    if (const auto tell = std::exchange(arrival->onArrival, nullptr)) {
        tell(object);
    }
    return arrival->container;
}

void Container::Bring(const std::function<void()>& create, std::function<void(SceneObject&)> onArrival) {
    // `arrival` points to this local only while `create` runs. A nested Bring replaces it for a
    // while, and the outer one returns even after an exception.
    Arrival own{this, std::move(onArrival)};
    const Finally restore([outer = std::exchange(arrival, &own)] { arrival = outer; });
    create();
}

Ref<SceneObject> Container::BringCopy(const RefBase& original, std::function<void(SceneObject&)> onArrival) {
    Ref<SceneObject> copy;
    Bring([&] { CloneObject(original, {}, {}); },
          [&](SceneObject& object) {
              // The first object to arrive counts as the copy. If none arrives, the result stays
              // empty.
              copy = &object;
              if (onArrival) {
                  onArrival(object);
              }
          });
    return copy;
}

void Container::Inject(const Ref<SceneObject>& object) {
    for (const Ref<Component>& component : object->GetAllBelow<Component>(Inactive::Include)) {
        InjectInto(*component);
    }
}

void Container::InjectInstance(const RefBase& instance) {
    if (auto* const component = dynamic_cast<Component*>(instance.HostObject())) {
        InjectInto(*component);
    }
}

void Container::InjectInto(Component& component) {
    const Type& type = *component.m_type;
    if (!IsInjected(&type)) {
        return;
    }
    // The address of the whole object, which can differ from that of its Component part; ToBase
    // steps on from here.
    void* const object = dynamic_cast<void*>(&component);
    FillFields(type, object);
    if (component.m_isConstructed) {
        return;
    }
    const auto construct = [&] {
        std::vector<ConstructCall> calls;
        FindParameters(type, object, calls);  // all of them, before anything is called
        // Set after the search and before the calls: a missing parameter lets a later injection
        // try again, while a Construct that throws or causes another injection is not run twice.
        component.m_isConstructed = true;
        for (const ConstructCall& call : calls) {
            call.method->call(call.object, call.refs.data());
        }
    };
    Guarded(construct, &component);
}

void Container::FillFields(const Type& type, void* object) {
    if (type.Base()) {
        FillFields(*type.Base(), type.ToBase(object));
    }
    for (const InjectedField& field : type.OwnInjectedFields()) {
        if (!field.isEmpty(object)) {
            continue;
        }
        try {
            // The consumer is the class that lists the field, not that of the object. A binding
            // only into Derived thus does not reach a field listed by its base class.
            if (const void* const ref = Find({.contract = field.contract, .consumer = &type.Info()})) {
                field.fill(object, ref);
            }
        } catch (...) {
            Log::Error(
                fmt::format("{}.{} stays empty: {}", type.Name(), field.name, Describe(std::current_exception())));
        }
    }
}

void Container::FindParameters(const Type& type, void* object, std::vector<ConstructCall>& calls) {
    if (type.Base()) {
        FindParameters(*type.Base(), type.ToBase(object), calls);
    }
    if (const InjectedCall* const method = type.OwnConstruct()) {
        ConstructCall& call = calls.emplace_back(method, object);
        for (const std::type_info* const contract : method->contracts) {
            call.refs.push_back(Require({.contract = contract, .consumer = &type.Info()}));
        }
    }
}

}  // namespace Host
