#include "host/frame/Subscription.h"

#include "host/frame/CancellationState.h"
#include "host/objects/Object.h"

namespace Host {
namespace {

class FunctionLink final : public Subscription::Link {
public:
    explicit FunctionLink(std::move_only_function<void()> end) : m_end(std::move(end)) {}

    void End() override {
        if (auto end = std::exchange(m_end, nullptr)) {
            end();
        }
    }
    bool IsOver() const override { return !m_end; }

private:
    std::move_only_function<void()> m_end;
};

}  // namespace

Subscription::Subscription(std::move_only_function<void()> end)
    : m_link(std::make_shared<FunctionLink>(std::move(end))) {}

Subscription& Subscription::operator=(Subscription&& other) noexcept {
    // The new one is in place before the old one ends, whose end may look at this.
    const Subscription previous(std::exchange(m_link, std::move(other.m_link)));
    return *this;
}

void Subscription::End() {
    if (const auto link = std::exchange(m_link, nullptr)) {
        link->End();
    }
}

void Subscription::AddTo(Object* owner) && {
    if (m_link) {
        m_link->SetOwner(owner);
        owner->Lifetime().m_state->Keep(std::move(*this));
    }
}

void Subscription::AddTo(SubscriptionGroup& group) && {
    group.Add(std::move(*this));
}

void SubscriptionGroup::Add(Subscription subscription) {
    if (m_subscriptions.size() >= m_sweepAt) {
        std::erase_if(m_subscriptions, [](const Subscription& each) { return each.IsOver(); });
        m_sweepAt = std::max<std::size_t>(16, 2 * m_subscriptions.size());
    }
    m_subscriptions.push_back(std::move(subscription));
}

void SubscriptionGroup::Clear() {
    // In the order in which they were added; what is added meanwhile stays.
    for (auto& subscription : std::exchange(m_subscriptions, {})) {
        subscription.End();
    }
}

}  // namespace Host
