// Plays an entity's sequence components by index:
//
//     {"$type": "EntityAddonSequence", "m_sequences": ["#greeting", "#farewell"]}
//
//     const int answer = co_await sequences->PlayAsync(0, token);
//
// An index outside the list throws `ArgumentOutOfRangeException`.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"

#include <vector>

namespace Fennic::Velin {

class BaseSequenceComponent;

class EntityAddonSequence final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonSequence, BaseEntityAddon, HOST_FIELD(m_sequences), HOST_OPERATION(Play))

public:
    struct End {
        int index = 0;
        int result = 0;

        friend bool operator==(const End&, const End&) = default;
    };

    /// Starts the sequence. Its end is not published.
    void Play(int index);

    /// Plays the sequence, publishes its end, and returns its result.
    Host::Task<int> PlayAsync(int index, Host::CancellationToken token = {});

    Host::Observable<End> OnEndAsObservable() const { return m_subjectOnEnd; }

protected:
    void OnAwake() override {}
    void OnEntityReset() override {}
    void OnEntityDestroyed() override {}

private:
    BaseSequenceComponent& SequenceAt(int index) const;

    std::vector<Host::Ref<BaseSequenceComponent>> m_sequences;
    Host::Subject<End> m_subjectOnEnd;
};

}  // namespace Fennic::Velin
