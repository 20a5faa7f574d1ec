/*
 * Moves a cursor through a list, along with a window of visible rows that runs from m_top up to,
 * but not including, m_end. Select limits or wraps the index and then lets Reform fit the window.
 * SetCount, Next and Back go through Select, while Scroll shifts the cursor and the window by
 * itself.
 */
#include "foundation/data/ListPosition.h"

#include <algorithm>

namespace Fennic {
namespace {

/// `min` wins when the two are crossed.
int Clamp(int value, int min, int max) {
    return std::max(min, std::min(value, max));
}

}  // namespace

void ListPosition::SetCount(int value) {
    m_count = std::max(0, value);
    Select(PointedIndex, false);
}

void ListPosition::SetHeight(int value) {
    m_height = std::max(0, value);
    Reform();
}

int ListPosition::Offset() const {
    return std::max(0, PointedIndex - m_top);
}

void ListPosition::GetRange(int& start, int& end) const {
    start = m_top;
    end = m_end;
}

void ListPosition::Select(int index, bool isLoop) {
    if (m_count <= 0) {
        PointedIndex = m_top = m_end = 0;
        return;
    }
    // The index is first cut to -1 or m_count, so a longer overshoot wraps like a single step.
    // With 5 rows, -1 gives 4, and both 5 and 7 give 0.
    PointedIndex = isLoop ? (Clamp(index, -1, m_count) + m_count) % m_count : Clamp(index, 0, m_count - 1);
    Reform();
}

void ListPosition::Next(int steps, bool isLoop) {
    Select(PointedIndex + steps, isLoop && PointedIndex >= m_count - 1);
    SetLastPointedIndex();
}

void ListPosition::Back(int steps, bool isLoop) {
    Select(PointedIndex - steps, isLoop && PointedIndex == 0);
    SetLastPointedIndex();
}

void ListPosition::Scroll(int step) {
    if (m_count < 1) {
        return;
    }
    PointedIndex = Clamp(PointedIndex + step, 0, m_count - 1);
    const int shift = step < 0 ? std::max(m_top + step, 0) - m_top : std::min(m_end + step, m_count) - m_end;
    m_top = std::max(std::min(m_top + shift, m_count), PointedIndex);
    m_end = std::max(std::min(m_end + shift, m_count), m_top);
}

void ListPosition::Reform() {
    if (PointedIndex < m_top) {
        m_top = std::max(0, PointedIndex);
    }
    m_end = std::min(Height() + m_top, m_count);
    // With 10 rows, a height of 4 and m_top at 0, pointing at row 6 sets m_end to 7, and m_top
    // then becomes 3.
    if (PointedIndex + 1 >= m_end) {
        m_end = std::min(m_count, PointedIndex + 1);
    }
    m_top = std::max(0, m_end - Height());
}

void ListPosition::SetSelectedIndex(int index) {
    SelectedIndex = LastPointedIndex = index;
}

}  // namespace Fennic
