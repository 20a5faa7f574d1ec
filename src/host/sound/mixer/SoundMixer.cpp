#include "host/sound/mixer/SoundMixer.h"

#include <algorithm>
#include <atomic>
#include <cstdint>

namespace Host {

/// Orders on their way to the driving thread and back.
struct SoundMixer::Letter {
    std::vector<Order> orders;
    Letter* next = nullptr;
};

namespace {

template <class Letter>
void Push(std::atomic<Letter*>& pile, Letter* letter) {
    letter->next = pile.load(std::memory_order_relaxed);
    while (!pile.compare_exchange_weak(letter->next, letter)) {
    }
}

template <class Letter>
void DropAll(std::atomic<Letter*>& pile) {
    for (Letter* letter = pile.exchange(nullptr); letter;) {
        const std::unique_ptr<Letter> dropped(letter);
        letter = letter->next;
    }
}

template <class Item>
void Append(Item*& first, Item& item, Item* Item::* next) {
    Item** link = &first;
    while (*link) {
        link = &((*link)->*next);
    }
    *link = &item;
}

}  // namespace

SoundMixer::SoundMixer() = default;

SoundMixer::~SoundMixer() {
    DropAll(m_sent);
    DropAll(m_done);
}

void SoundMixer::Send(std::vector<Order> orders) {
    DropAll(m_done);
    if (!orders.empty()) {
        Push(m_sent, std::make_unique<Letter>(std::move(orders)).release());
    }
}

void SoundMixer::RunOrders() {
    Letter* oldest = nullptr;
    for (Letter* letter = m_sent.exchange(nullptr); letter;) {
        Letter* const later = std::exchange(letter->next, oldest);
        oldest = std::exchange(letter, later);
    }
    while (oldest) {
        for (auto& order : oldest->orders) {
            order(*this);
        }
        Push(m_done, std::exchange(oldest, oldest->next));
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
    for (int done = 0; done < count; done += BlockFrames) {
        MixOneBlock(std::min(count - done, BlockFrames), interleaved + 2 * done);
    }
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
