/*
 * Passes orders from the main thread to the mixing side and back, and mixes the voices in blocks.
 * An order goes from `m_added` to `m_sent` in `SendOrders`, runs in `RunOrders` before a block,
 * and returns through `m_done` to be destroyed by a later `SendOrders`. Orders, voices and taps
 * are linked through pointers of their own, so that moving them between lists allocates nothing.
 */
#include "host/sound/mixer/SoundMixer.h"

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <memory_resource>

namespace Host {

namespace {

/// Puts a list in front of another one.
template <class Order>
void Push(std::atomic<Order*>& list, Order* first, Order* last) {
    last->next = list.load(std::memory_order_relaxed);
    // A failed exchange writes the current head into `last->next`, so the next attempt needs no
    // other preparation.
    while (!list.compare_exchange_weak(last->next, first)) {
    }
}

template <class Order>
void DropAll(Order* order) {
    while (order) {
        // Destroys the order at the end of this round, after its `next` has been read.
        const std::unique_ptr<Order> dropped(order);
        order = order->next;
    }
}

/// Only the main thread creates and destroys orders.
std::pmr::memory_resource& OrderMemory() {
    static std::pmr::unsynchronized_pool_resource memory;
    return memory;
}

template <class Item>
void Append(Item*& first, Item& item, Item* Item::* next) {
    // Following the links instead of the items makes an empty list no special case.
    Item** link = &first;
    while (*link) {
        link = &((*link)->*next);
    }
    *link = &item;
}

}  // namespace

SoundMixer::SoundMixer() = default;

SoundMixer::~SoundMixer() {
    // An order can be unsent, sent or already run. The lists are read without being emptied, so no
    // other thread may use the mixer by now.
    DropAll(m_added);
    DropAll(m_sent.load());
    DropAll(m_done.load());
}

void* SoundMixer::AnyOrder::operator new(std::size_t size) {
    return OrderMemory().allocate(size);
}

void SoundMixer::AnyOrder::operator delete(void* memory, std::size_t size) {
    OrderMemory().deallocate(memory, size);
}

void SoundMixer::AddOrder(std::unique_ptr<AnyOrder> order) {
    order->next = m_added;
    m_added = order.release();
}

void SoundMixer::SendOrders() {
    DropAll(m_done.exchange(nullptr));
    if (AnyOrder* oldest = m_added) {
        // `Push` needs the last order of the list, to hang those that still wait in `m_sent`
        // behind it.
        while (oldest->next) {
            oldest = oldest->next;
        }
        Push(m_sent, std::exchange(m_added, nullptr), oldest);
    }
}

void SoundMixer::RunOrders() {
    // Turns the list round, so that 3, 2, 1 runs as 1, 2, 3.
    AnyOrder* oldest = nullptr;
    for (AnyOrder* order = m_sent.exchange(nullptr); order;) {
        AnyOrder* const older = std::exchange(order->next, oldest);
        oldest = std::exchange(order, older);
    }
    while (oldest) {
        // The next order must be read before `Push`, which overwrites `next` and lets the main
        // thread destroy this order.
        AnyOrder* const order = std::exchange(oldest, oldest->next);
        order->Run(*this);
        Push(m_done, order, order);
    }
}

void SoundMixer::Start(MixerVoice& voice) {
    Append(m_voices, voice, &MixerVoice::m_next);
}

void SoundMixer::AddTap(LevelTap& tap) {
    Append(m_taps, tap, &LevelTap::next);
}

void SoundMixer::RemoveTap(LevelTap& tap) {
    for (LevelTap** link = &m_taps; *link; link = &(*link)->next) {
        if (*link == &tap) {
            *link = tap.next;
            return;
        }
    }
}

void SoundMixer::Mix(int count, float* interleaved) {
    if (m_isMixing.test_and_set(std::memory_order_acquire)) {
        std::fill_n(interleaved, 2 * count, 0.0f);
        return;
    }
    // 600 frames become blocks of 256, 256 and 88.
    for (int done = 0; done < count; done += BlockFrames) {
        MixOneBlock(std::min(count - done, BlockFrames), interleaved + 2 * done);
    }
    m_isMixing.clear(std::memory_order_release);
}

void SoundMixer::MixOneBlock(int count, float* interleaved) {
    RunOrders();
    m_buses->Clear(count);
    const std::int64_t clock = m_clock.load(std::memory_order_relaxed);
    if (m_reports.HasRoom()) {  // else nobody listens, and time stands still rather than lose a tag
        MixVoices(count, clock);
    }
    m_buses->Run(count, interleaved);
    m_clock.store(clock + count);
}

void SoundMixer::MixVoices(int count, std::int64_t clock) {
    for (LevelTap* tap = m_taps; tap; tap = tap->next) {
        tap->rows = {};
    }
    for (MixerVoice** link = &m_voices; *link;) {
        MixerVoice& voice = **link;
        const auto state = voice.Mix(count, clock, *m_space, *m_buses, m_reports);
        // After a removal `link` stays, because it already leads to the following voice. An ended
        // voice is unlinked before it enters its state, and the loop does not touch it afterwards.
        if (state >= MixerVoice::State::Ended) {
            *link = voice.m_next;
        } else {
            link = &voice.m_next;
        }
        voice.EnterState(state);
    }
    for (LevelTap* tap = m_taps; tap; tap = tap->next) {
        tap->levels.Add(tap->rows[0].data(), tap->rows[1].data(), count);
    }
}

}  // namespace Host
