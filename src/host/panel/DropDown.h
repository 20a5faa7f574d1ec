// Shows one of several options. A click opens the list of all, and a click there chooses.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/panel/Widget.h"
#include "host/streams/Stream.h"

#include <string>
#include <vector>

namespace Host {

class Button;
class SceneObject;
class TextVisual;

class DropDown : public Widget, public PointerClickReceiver {
    HOST_TYPE(DropDown, Widget, HOST_FIELD(m_options), HOST_FIELD(m_index), HOST_FIELD(m_label), HOST_FIELD(m_list),
              HOST_FIELD(m_item), HOST_FIELD(m_onChanged), HOST_OPERATION(SetIndex))

public:
    const std::vector<std::string>& Options() const { return m_options; }
    void SetOptions(std::vector<std::string> options);

    /// Of the chosen option. Others than those that exist are an error.
    int Index() const { return m_index; }
    void SetIndex(int index);

    /// Nobody hears of it.
    void SetIndexSilently(int index);

    /// The new index, when it has really changed.
    Observable<int> ChangedAsObservable() { return m_onChanged.AsObservable(); }

    void Open();
    void Close();
    bool IsOpen() const;

    void Show() override;

protected:
    void OnDisabled() override;
    void OnPointerClick(PointerRecord& record) override;

private:
    std::vector<std::string> m_options;
    int m_index = 0;
    Ref<TextVisual> m_label;  // of the chosen option
    Ref<SceneObject> m_list;  // active while it is open
    Ref<Button> m_item;       // copied for each option; inactive itself, with a text of its own
    AuthoredEvent<int> m_onChanged;
    std::vector<Ref<Button>> m_items;
};

}  // namespace Host
