/*
 * Keeps one container per priority and publishes the highest priority in use. The first holder of
 * a level can raise the value, and the last one to leave causes a new search over all levels. On
 * top of this, the list maps each owner to a single token, while the dictionary adds levels on
 * demand. Listeners run in the middle of changes and may destroy the object, so methods that go on
 * afterwards check `Life()` first.
 */
#include "foundation/core/ReservePriorityList.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic {
namespace {

template <class Level, class Text>
std::string Describe(const std::vector<Level>& levels, Text text) {
    std::vector<std::string> texts;
    std::ranges::transform(levels, std::back_inserter(texts), text);
    return fmt::format("Reserves[{}]", fmt::join(texts, ", "));
}

}  // namespace

// ---- BaseReservePriority ----

std::shared_ptr<ReserveContainer::ScopeToken> BaseReservePriority::CreateReserveToken(int priority,
                                                                                      const Host::Identity& context) {
    // Tested before the level is looked up, so after disposal even a priority out of range gives
    // an idle token, not an exception.
    if (m_isDisposed) {
        return std::make_shared<ReserveContainer::ScopeToken>(context);
    }
    return GetOrInstantiateReserveContainer(priority).CreateReserveToken(context);
}

ReserveContainer& BaseReservePriority::GetOrInstantiateReserveContainer(int priority) {
    auto& container = LevelOf(priority).container;
    if (!container) {
        container = InstantiateReserveContainer(priority);
    }
    // The container lives behind a pointer, so this reference survives if a listener reserves a
    // new priority and `m_levels` grows.
    return *container;
}

std::unique_ptr<ReserveContainer> BaseReservePriority::InstantiateReserveContainer(int priority) {
    auto container = std::make_unique<ReserveContainer>();
    container->OnFirstReservedAsObservable()
        .Subscribe([this, priority] { SetMaxPriority(priority); })
        .AddTo(m_listening);
    container->OnLastRemovedAsObservable().Subscribe([this] { RecalculateMaxPriority(); }).AddTo(m_listening);
    return container;
}

void BaseReservePriority::SetMaxPriority(int priority) {
    // A lower level that gains its first holder changes nothing: with 2 current, reserving 1
    // leaves 2.
    m_reactiveCurrentPriority.Set(std::max(CurrentPriority(), priority));
}

// Searches all levels, because those below may be empty and need not be sorted. With 0 and 2 held,
// releasing 2 gives 0, and releasing 0 then gives -1. The value is set after the loop, since its
// listeners may change `m_levels`.
void BaseReservePriority::RecalculateMaxPriority() {
    int highest = DEFAULT_PRIORITY_VALUE;
    for (const auto& [priority, container] : m_levels) {
        if (container && !container->IsEmpty()) {
            highest = std::max(highest, priority);
        }
    }
    m_reactiveCurrentPriority.Set(highest);
}

void BaseReservePriority::Dispose() {
    if (std::exchange(m_isDisposed, true)) {
        return;
    }
    m_listening.Clear();  // listeners hear of it once, when no container is in use any more
    for (const auto& level : m_levels) {
        if (level.container) {
            level.container->Dispose();
        }
    }
    const auto life = Life();
    RecalculateMaxPriority();
    // Setting the value may have run a listener that destroyed this object, and the member with
    // it.
    if (!life.expired()) {
        m_reactiveCurrentPriority.Dispose();
    }
}

std::string BaseReservePriority::ToString() const {
    return Describe(m_levels,
                    [](const Level& each) { return std::to_string(each.container ? each.container->Count() : 0); });
}

std::string BaseReservePriority::DumpReserve() const {
    return Describe(m_levels,
                    [](const Level& each) { return each.container ? each.container->DumpReserve() : "NULL"; });
}

// ---- ReservePriorityList ----

ReservePriorityList::ReservePriorityList(int maxCnt) {
    // Each index equals its priority, which `LevelOf` relies on. A count of 3 gives priorities 0
    // to 2.
    for (int priority = 0; priority < maxCnt; ++priority) {
        m_levels.push_back({priority, nullptr});
    }
}

ReservePriorityList::Level& ReservePriorityList::LevelOf(int priority) {
    const int count = static_cast<int>(m_levels.size());
    if (priority < 0 || priority >= count) {
        throw Host::IndexOutOfRangeException(
            fmt::format("Reserve priority is Out of Range (priority = '{}', max = '{}')", priority, count));
    }
    return m_levels[static_cast<std::size_t>(priority)];
}

void ReservePriorityList::AddReserve(int priority, const Host::Identity& o) {
    if (o.IsEmpty()) {
        return;
    }
    const auto life = Life();
    // The old reservation goes first, so listeners can see a gap: a sole owner moving from 2 to 1
    // takes the value from 2 to -1 and then to 1.
    RemoveReserve(o);
    const auto token = life.expired() ? nullptr : CreateReserveToken(priority, o);
    if (life.expired()) {
        return;
    }
    if (!m_owners.Add(o, {token, {}})) {
        token->Dispose();  // whoever heard of the change has reserved for `o` meanwhile, which is newer
        return;
    }
    // Registered once the entry exists, so that the callback has something to remove. It is stored
    // only if the entry is still there.
    Host::Subscription ending = o.Lifetime().Register([this, o] { RemoveReserve(o); });
    if (Reservation* const reservation = m_owners.Find(o)) {
        reservation->ownerEnding = std::move(ending);
    }
}

void ReservePriorityList::RemoveReserve(const Host::Identity& o) {
    // The entry leaves the table before its token is disposed, so a listener can already reserve
    // for `o` again.
    if (const auto reservation = m_owners.Remove(o)) {
        reservation->token->Dispose();
    }
}

void ReservePriorityList::ForceRemoveFromIndex(int startIndex) {
    const auto life = Life();
    // Works on a copy of the keys, because removals and listeners change the table. With owners A,
    // B and C, a start of 1 removes B and C. Tokens taken directly have no entry here and stay.
    const auto owners = m_owners.Keys();
    for (auto i = static_cast<std::size_t>(std::max(startIndex, 0)); i < owners.size() && !life.expired(); ++i) {
        RemoveReserve(owners[i]);
    }
}

// ---- ReservePriorityDictionary ----

ReservePriorityDictionary::ReservePriorityDictionary(int capacity) {
    m_levels.reserve(static_cast<std::size_t>(capacity));
}

ReservePriorityDictionary::Level& ReservePriorityDictionary::LevelOf(int priority) {
    if (priority < 0) {
        throw Host::IndexOutOfRangeException(
            fmt::format("Reserve priority is Out of Range (priority = '{}')", priority));
    }
    // Entries are in order of first use, so the index says nothing about the priority. A new entry
    // may move the others, so the returned reference holds only until then.
    const auto found = std::ranges::find(m_levels, priority, &Level::priority);
    return found != m_levels.end() ? *found : m_levels.emplace_back(priority, nullptr);
}

}  // namespace Fennic
