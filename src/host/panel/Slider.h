// A slider: the player sets a number by dragging a handle between the left and the right end of its rectangle.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/panel/Widget.h"
#include "host/streams/Stream.h"

namespace Host {

class PanelImage;
class PanelRect;

class Slider : public Widget, public PotentialDragReceiver, public DragReceiver {
    HOST_TYPE(Slider, Widget, HOST_FIELD(m_value), HOST_FIELD(m_lowest), HOST_FIELD(m_highest), HOST_FIELD(m_isWhole),
              HOST_FIELD(m_handle), HOST_FIELD(m_fill), HOST_FIELD(m_onChanged), HOST_OPERATION(SetValue))

public:
    float Value() const { return m_value; }

    /// Sets the value. It is limited to the range, and rounded if `IsWhole`.
    void SetValue(float value);

    /// The same as `SetValue`, but publishes no change.
    void SetValueSilently(float value) { m_value = Allowed(value); }

    /// Publishes the new value, only if it really changes.
    Observable<float> ChangedAsObservable() { return m_onChanged.AsObservable(); }

    void SetRange(float lowest, float highest);
    bool IsWhole() const { return m_isWhole; }
    void SetIsWhole(bool isWhole);

    void Show() override;

protected:
    void OnPointerDown(PointerRecord& record) override;
    void OnPotentialDrag(PointerRecord& record) override;
    void OnDrag(PointerRecord& record) override;

private:
    float Allowed(float value) const;
    void Follow(const PointerRecord& record);

    float m_value = 0;
    float m_lowest = 0;
    float m_highest = 1;
    bool m_isWhole = false;
    Ref<PanelRect> m_handle;  // a child of the slider's object
    Ref<PanelImage> m_fill;
    AuthoredEvent<float> m_onChanged;
};

}  // namespace Host
