// Passes messages between classes that do not know each other. Each type of message has its own channel:
//
//     Host::GlobalMessages<TrialTopicArgs>().Publish(TrialTopicArgs::CreateEnable());
//     Host::GlobalMessages<TrialTopicArgs>().Subscribe([this](const auto& topic) { Show(topic); }).AddTo(this);
//
// A container can bind a channel of its own and inject only the publishing or only the subscribing side.
#pragma once

#include "host/streams/Stream.h"

namespace Host {

template <class T>
class MessagePublisher {
public:
    virtual ~MessagePublisher() = default;
    virtual void Publish(T message) = 0;
};

template <class T>
class MessageSubscriber {
public:
    virtual ~MessageSubscriber() = default;
    virtual Observable<T> AsObservable() const = 0;

    template <class OnMessage>
    Subscription Subscribe(OnMessage onMessage) const {
        return AsObservable().Subscribe(std::move(onMessage));
    }
};

template <class T>
class MessageChannel final : public MessagePublisher<T>, public MessageSubscriber<T> {
public:
    void Publish(T message) override { m_messages.Publish(std::move(message)); }
    Observable<T> AsObservable() const override { return m_messages; }

private:
    Subject<T> m_messages;
};

/// Returns the channel that the whole process shares for this type of message.
template <class T>
MessageChannel<T>& GlobalMessages() {
    static MessageChannel<T> channel;
    return channel;
}

}  // namespace Host
