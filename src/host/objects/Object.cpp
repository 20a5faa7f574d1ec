#include "host/objects/Object.h"

#include "host/frame/CancellationState.h"
#include "host/frame/TaskState.h"

namespace Host {
namespace {

std::uint32_t NextInstanceId() {
    static std::uint32_t last = 0;
    return ++last;
}

}  // namespace

Object::Object() : m_life(std::make_shared<Life>()), m_instanceId(NextInstanceId()) {
    m_life->key = m_life.get();
    m_life->object = this;
}

// Objects that nobody destroyed before their memory goes, such as assets, end here. Others may still hold the token.
Object::~Object() {
    EmptyRefs();
    m_lifetime.Token().m_state->EndKept();
}

void Object::WhenDestroyed(std::move_only_function<void()> callback) {
    Subscription(std::move(callback)).AddTo(this);
}

void Object::EndLifetime() {
    Tasks::PinTasksOf(*this);
    m_lifetime.Cancel();
}

}  // namespace Host
