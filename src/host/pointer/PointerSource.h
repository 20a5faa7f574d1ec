// Publishes all pointer events of its object as streams, for code that is not a receiver on that object:
//
//     m_button->Get<Host::PointerSource>()->AsObservable(Host::PointerKind::Click).Subscribe([this] { Ring(); })
//         .AddTo(this);
//
// In content it lists the operations to call for each kind of event:
//
//     "m_calls": [ { "m_kind": "Click", "m_onEvent": [ { "to": "#bell", "call": "Ring" } ] } ]
//
// It receives only the kinds of events that have listeners. Otherwise an object that merely lights up under the pointer
// would take the clicks that are meant for the object around it.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/pointer/PointerRecord.h"
#include "host/pointer/Receivers.h"
#include "host/streams/Stream.h"

#include <array>
#include <vector>

namespace Host {

/// The operations that content calls for one kind of event.
struct PointerCalls {
    HOST_TYPE(PointerCalls, void, HOST_FIELD(m_kind), HOST_FIELD(m_onEvent))

    PointerKind m_kind = PointerKind::Click;
    AuthoredEvent<> m_onEvent;
};

class PointerSource final : public Component,
                            public PointerEnterReceiver,
                            public PointerExitReceiver,
                            public PointerDownReceiver,
                            public PointerUpReceiver,
                            public PointerClickReceiver,
                            public PotentialDragReceiver,
                            public DragBeginReceiver,
                            public DragReceiver,
                            public DragEndReceiver,
                            public DropReceiver,
                            public SelectedReceiver,
                            public DeselectedReceiver {
    HOST_TYPE(PointerSource, Component, HOST_FIELD(m_calls))

public:
    Observable<Ref<PointerRecord>> AsObservable(PointerKind kind) const { return SubjectOf(kind); }

    /// Whether events of this kind have listeners, in code or in content.
    bool IsHeard(PointerKind kind) const;

private:
    using Subject = Host::Subject<Ref<PointerRecord>>;
    static constexpr std::size_t KindCount = static_cast<std::size_t>(PointerKind::Deselected) + 1;

    const Subject& SubjectOf(PointerKind kind) const { return m_subjects[static_cast<std::size_t>(kind)]; }
    void Publish(PointerKind kind, PointerRecord& record);

    void OnPointerEnter(PointerRecord& record) override { Publish(PointerKind::Enter, record); }
    void OnPointerExit(PointerRecord& record) override { Publish(PointerKind::Exit, record); }
    void OnPointerDown(PointerRecord& record) override { Publish(PointerKind::Down, record); }
    void OnPointerUp(PointerRecord& record) override { Publish(PointerKind::Up, record); }
    void OnPointerClick(PointerRecord& record) override { Publish(PointerKind::Click, record); }
    void OnPotentialDrag(PointerRecord& record) override { Publish(PointerKind::PotentialDrag, record); }
    void OnDragBegin(PointerRecord& record) override { Publish(PointerKind::DragBegin, record); }
    void OnDrag(PointerRecord& record) override { Publish(PointerKind::Drag, record); }
    void OnDragEnd(PointerRecord& record) override { Publish(PointerKind::DragEnd, record); }
    void OnDrop(PointerRecord& record) override { Publish(PointerKind::Drop, record); }
    void OnSelected(PointerRecord& record) override { Publish(PointerKind::Selected, record); }
    void OnDeselected(PointerRecord& record) override { Publish(PointerKind::Deselected, record); }

    std::vector<PointerCalls> m_calls;
    std::array<Subject, KindCount> m_subjects;
};

}  // namespace Host
