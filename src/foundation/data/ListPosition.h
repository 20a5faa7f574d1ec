// The cursor of a list menu: which row is pointed at, which one was confirmed, and which ones are visible.
//
//     m_cursor.SetCount(items.size());
//     m_cursor.Next(1, true);                         // after the last comes the first
//     for (int row = m_cursor.Top(); row < m_cursor.End(); ++row) { ... }
#pragma once

namespace Fennic {

class ListPosition {
public:
    int Count() const { return m_count; }

    /// Sets the number of rows. The cursor stays inside the list.
    void SetCount(int value);

    /// The number of rows that are visible at once; all of them if it was set to 0.
    int Height() const { return m_height >= 1 ? m_height : m_count; }
    void SetHeight(int value);

    /// The first visible row, the one after the last, and how many rows the cursor is below the first.
    int Top() const { return m_top; }
    int End() const { return m_end; }
    int Offset() const;
    void GetRange(int& start, int& end) const;

    /// Moves the cursor. With `isLoop` one step past an end leads to the other end.
    void Select(int index, bool isLoop);

    /// Move the cursor by some rows. With `isLoop`, they lead to the other end, but only from the last or the first
    /// row.
    void Next(int steps, bool isLoop);
    void Back(int steps, bool isLoop);

    /// Moves the cursor and the visible rows together.
    void Scroll(int step);

    /// Moves the visible rows so that the cursor is among them.
    void Reform();

    void SetSelectedIndex(int index);
    void SetPointedIndex(int index) { PointedIndex = index; }
    void ConfirmIndex() { SelectedIndex = PointedIndex; }
    void SetLastSelectedIndex() { SelectedIndex = LastPointedIndex; }
    void SetLastPointedIndex() { LastPointedIndex = PointedIndex; }

    int SelectedIndex = 0;
    int PointedIndex = 0;
    int LastPointedIndex = 0;

private:
    int m_count = 0;
    int m_height = 0;
    int m_top = 0;
    int m_end = 0;
};

}  // namespace Fennic
