// Lists the psychometry hands that touch an interactable, or the psychometry objects that an interactor touches:
//
//     InteractionProcessor<IPsychometryHand> m_processor{m_onHoverEntered, m_onHoverExited};
//     m_processor.Process(m_interactable->Hovering());        // at each hover event
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/SceneObject.h"

#include <algorithm>
#include <vector>

namespace Fennic::Solvane::Psychometry::Impl {

/// Returns the `T` on the same object as an interactor or interactable, or an empty reference if there is none.
template <class T, class TInteraction>
Host::Ref<T> FindBeside(const Host::Ref<TInteraction>& interaction) {
    return interaction ? interaction->Self()->template Get<T>() : nullptr;
}

template <class T>
class InteractionProcessor {
public:
    /// `onHoverEntered` is invoked when the list grows from empty to exactly one entry, and `onHoverExited` when it
    /// becomes empty.
    InteractionProcessor(Host::AuthoredEvent<>& onHoverEntered, Host::AuthoredEvent<>& onHoverExited)
        : m_onHoverEntered(onHoverEntered), m_onHoverExited(onHoverExited) {
        m_hovers.reserve(UsualCount);
    }

    const std::vector<Host::Ref<T>>& Hovers() const { return m_hovers; }

    /// Updates the list. It has the same order as `interactions`.
    template <class TInteraction>
    void Process(const std::vector<Host::Ref<TInteraction>>& interactions) {
        const std::size_t oldCount = m_hovers.size();
        m_hovers.clear();
        for (const auto& interaction : interactions) {
            if (const Host::Ref<T> found = FindBeside<T>(interaction)) {
                m_hovers.push_back(found);
            }
        }
        Announce(oldCount);
    }

    /// Removes entries that were destroyed while their interactor or interactable remains, because no event reports
    /// that.
    void DropDestroyed() {
        const std::size_t oldCount = m_hovers.size();
        std::erase_if(m_hovers, [](const Host::Ref<T>& each) { return !each; });
        Announce(oldCount);
    }

private:
    static constexpr std::size_t UsualCount = 4;

    void Announce(std::size_t oldCount) {
        if (oldCount > 0 && m_hovers.empty()) {
            m_onHoverExited.Invoke();
        } else if (oldCount == 0 && m_hovers.size() == 1) {
            m_onHoverEntered.Invoke();
        }
    }

    Host::AuthoredEvent<>& m_onHoverEntered;
    Host::AuthoredEvent<>& m_onHoverExited;
    std::vector<Host::Ref<T>> m_hovers;
};

}  // namespace Fennic::Solvane::Psychometry::Impl
