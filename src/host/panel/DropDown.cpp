/*
 * Opening copies the item template once per option, and a click on a copy closes the list and then
 * chooses its index. Closing hides the list and destroys the copies. Show writes the chosen option
 * to the label; the setters leave that to it.
 */
#include "host/panel/DropDown.h"

#include "host/base/Errors.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/panel/Button.h"
#include "host/panel/TextVisual.h"

namespace Host {

void DropDown::SetOptions(std::vector<std::string> options) {
    Close();
    m_options = std::move(options);
    // The index may move without publishing a change: 5 becomes 2 when three options remain. The
    // inner max keeps the bounds valid for an empty list, where the index is 0.
    m_index = std::clamp(m_index, 0, std::max(static_cast<int>(m_options.size()) - 1, 0));
}

void DropDown::SetIndex(int index) {
    if (const int before = m_index; SetIndexSilently(index), m_index != before) {
        m_onChanged.Invoke(m_index);
    }
}

void DropDown::SetIndexSilently(int index) {
    if (index < 0 || index >= static_cast<int>(m_options.size())) {
        throw ArgumentOutOfRangeException("index", index);
    }
    m_index = index;
}

bool DropDown::IsOpen() const {
    return m_list && m_list->IsActiveSelf();
}

void DropDown::Open() {
    if (!m_list || !m_item || IsOpen()) {
        return;
    }
    for (int i = 0; i < static_cast<int>(m_options.size()); ++i) {
        const auto item = Clone(m_item, m_list->Place());
        // The copy is still inactive like its template, so the search must include inactive
        // objects.
        if (const auto label = item->Self()->GetBelow<TextVisual>(Inactive::Include)) {
            label->SetText(m_options[static_cast<std::size_t>(i)]);
        }
        item->ClickedAsObservable().Subscribe([this, i] { Close(), SetIndex(i); }).AddTo(item.Get());
        item->Self()->SetActive(true);
        m_items.push_back(item);
    }
    m_list->SetActive(true);
}

void DropDown::Close() {
    if (m_list) {
        m_list->SetActive(false);
    }
    // Empties m_items before the first Destroy, so a nested call finds nothing to destroy twice.
    for (const auto& item : std::exchange(m_items, {})) {
        if (item) {
            Destroy(item->Self());
        }
    }
}

void DropDown::Show() {
    Widget::Show();
    if (m_label) {
        const auto index = static_cast<std::size_t>(m_index);
        m_label->SetText(index < m_options.size() ? m_options[index] : "");
    }
}

void DropDown::OnDisabled() {
    Widget::OnDisabled();
    Close();
}

void DropDown::OnPointerClick(PointerRecord&) {
    if (IsInteractable()) {
        IsOpen() ? Close() : Open();
    }
}

}  // namespace Host
