// A drop-down list. It shows the chosen option; a click opens the list of all options, where another click chooses one.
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

    /// The index of the chosen option. `SetIndex` throws for an option that does not exist.
    int Index() const { return m_index; }
    void SetIndex(int index);

    /// The same as `SetIndex`, but publishes no change.
    void SetIndexSilently(int index);

    /// Publishes the new index, only if it really changes.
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
    Ref<TextVisual> m_label;  // shows the chosen option
    Ref<SceneObject> m_list;  // active while the list is open
    Ref<Button> m_item;       // inactive template with a text; copied for each option
    AuthoredEvent<int> m_onChanged;
    std::vector<Ref<Button>> m_items;
};

}  // namespace Host
