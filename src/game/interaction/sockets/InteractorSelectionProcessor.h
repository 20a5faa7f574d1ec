// Decides by its tag whether an interactor accepts a thing. The tag is what the thing's object holds as an
// `IHolder<Host::Ref<TTag>>`:
//
//     m_filter = InteractionSelectorGeneration::Create<IItem>([this] { return m_isLimited; }, std::equal_to(), items);
//     return SocketInteractor::CanSelect(thing) && m_filter.CanSelect(thing);
#pragma once

#include "game/interaction/sockets/HolderValueFinder.h"
#include "host/interaction/Interactable.h"

#include <algorithm>
#include <functional>

namespace Fennic::Solvane::Interaction {

template <class TTag>
class InteractorSelectionProcessor {
public:
    using Tag = Host::Ref<TTag>;
    using Comparer = std::function<bool(const Tag&, const Tag&)>;
    using Picker = std::function<Tag(const Host::Ref<Host::Interactable>&)>;

    /// Creates a processor that accepts everything.
    InteractorSelectionProcessor() = default;

    InteractorSelectionProcessor(std::function<bool()> tagLimitedValidator, Comparer tagEqualityComparer,
                                 std::vector<Tag> tagList, Picker tagPicker)
        : m_tagLimitedValidator(std::move(tagLimitedValidator)),
          m_tagEqualityComparer(std::move(tagEqualityComparer)),
          m_tagList(std::move(tagList)),
          m_tagPicker(std::move(tagPicker)) {}

    /// While `tagLimitedValidator` returns true, only things with a tag from the list are accepted.
    bool CanHover(const Host::Ref<Host::Interactable>& interactable) const { return Validate(interactable); }
    bool CanSelect(const Host::Ref<Host::Interactable>& interactable) const { return Validate(interactable); }

private:
    bool Validate(const Host::Ref<Host::Interactable>& interactable) const {
        if (!m_tagLimitedValidator || !m_tagLimitedValidator()) {
            return true;
        }
        const Tag tag = m_tagPicker(interactable);
        return tag && std::ranges::any_of(m_tagList, [&](const Tag& each) { return m_tagEqualityComparer(each, tag); });
    }

    std::function<bool()> m_tagLimitedValidator;
    Comparer m_tagEqualityComparer;
    std::vector<Tag> m_tagList;
    Picker m_tagPicker;
};

namespace InteractionSelectorGeneration {

template <class TTag>
InteractorSelectionProcessor<TTag>::Picker CreateTagPicker() {
    return [](const Host::Ref<Host::Interactable>& interactable) {
        return Module::Component::HolderValueFinder<Host::Interactable, Host::Ref<TTag>>().Convert(interactable);
    };
}

template <class TTag>
InteractorSelectionProcessor<TTag> Create(std::function<bool()> tagLimitedValidator,
                                          typename InteractorSelectionProcessor<TTag>::Comparer tagEqualityComparer,
                                          std::vector<Host::Ref<TTag>> tagList) {
    return {std::move(tagLimitedValidator), std::move(tagEqualityComparer), std::move(tagList),
            CreateTagPicker<TTag>()};
}

}  // namespace InteractionSelectorGeneration
}  // namespace Fennic::Solvane::Interaction
