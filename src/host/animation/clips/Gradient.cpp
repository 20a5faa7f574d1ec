/*
 * Keeps colour keys and alpha keys in two separate lists and evaluates each on its own, then joins
 * the results into one colour. Between searches by halving, so both ways of setting keys must
 * leave the lists sorted by time.
 */
#include "host/animation/clips/Gradient.h"

#include "host/base/SortByInsertion.h"

#include <algorithm>
#include <utility>

namespace Host {
namespace {

template <class Key, class Value>
Value Between(const std::vector<Key>& keys, Value Key::* value, float time, Value whenEmpty) {
    if (keys.empty()) {
        return whenEmpty;
    }
    // Finds the first key later than the time, so the divisor below is above 0 even where keys
    // share a time. With keys at 0 and 2, time 0.5 gives t = 0.25.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) {
        return keys.front().*value;
    }
    if (next == keys.end()) {
        return keys.back().*value;
    }
    const Key& from = *std::prev(next);
    const float t = (time - from.time) / (next->time - from.time);
    return from.*value * (1 - t) + (*next).*value * t;
}

}  // namespace

Color Gradient::Evaluate(float time) const {
    return Between(m_colors, &ColorKey::color, time, Color(1, 1, 1))
        .WithAlpha(Between(m_alphas, &AlphaKey::alpha, time, 1.0f));
}

void Gradient::SetKeys(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas) {
    std::ranges::stable_sort(colors, {}, &ColorKey::time);
    std::ranges::stable_sort(alphas, {}, &AlphaKey::time);
    m_colors = std::move(colors);
    m_alphas = std::move(alphas);
}

void Gradient::RewriteKeys(std::span<const ColorKey> colors, std::span<const AlphaKey> alphas) {
    // Assigning into the old vectors allocates only when there are more keys than they have room
    // for.
    m_colors.assign(colors.begin(), colors.end());
    m_alphas.assign(alphas.begin(), alphas.end());
    SortByInsertion(m_colors, &ColorKey::time);
    SortByInsertion(m_alphas, &AlphaKey::time);
}

}  // namespace Host
