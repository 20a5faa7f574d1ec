// What a thing to examine is registered with: what its reticle shows, and what each look at it costs.
//
//     "InteractionParameter": { "Index": 1, "ColliderType": "Laser", "Selectable": true, "m_examineTextIndex": 110101,
//                               "m_examineOptions": { "1": { "PowerConsumes": 1 } } }
//
// The examinations are counted by `Index` in the saved state of the current sequence.
#pragma once

#include "engine/investigation/SubjectLook.h"
#include "engine/player/interaction/ParamEntityInteraction.h"
#include "host/objects/Ref.h"

#include <map>
#include <optional>

namespace Host {
class Sprite;
}

namespace Fennic::Velin {

/// One examination of a thing. The engine reads only its cost.
struct ParamExamineOption {
    HOST_TYPE(ParamExamineOption, void, HOST_FIELD(PowerConsumes), HOST_FIELD(TextIndexName),
              HOST_FIELD(IconIndexPrimary), HOST_FIELD(IconIndexSecondary))

    int PowerConsumes = 0;
    int TextIndexName = -1;
    int IconIndexPrimary = 0;
    int IconIndexSecondary = 0;
};

class ParamEntityInteractionExamine final : public BaseParamEntityInteraction {
    HOST_TYPE(ParamEntityInteractionExamine, BaseParamEntityInteraction, HOST_FIELD(DefaultOptionParameter),
              HOST_FIELD(Selectable), HOST_FIELD(Completed), HOST_FIELD(ImageType), HOST_FIELD(displaySize),
              HOST_FIELD(ThumbnailSprite), HOST_FIELD(m_defaultOption), HOST_FIELD(m_examineTextIndex),
              HOST_FIELD(m_examineOptions))

public:
    /// The row of the window texts with the thing's name and description; -1 for none.
    int ExamineTextIndex() const { return m_examineTextIndex; }
    void SetTextIndex(int index) { m_examineTextIndex = index; }
    bool HasText() const { return m_examineTextIndex != -1; }

    // ---- Options, by the number of the examination. A number below 1 throws `ArgumentOutOfRangeException` ----

    /// The option that is stored for this number, else the default one.
    const ParamExamineOption& GetOption(int index) const;

    /// Stores an option, in place of the one that had this number.
    void AddOption(int index, const ParamExamineOption& option);

    /// The overriding default if there is one, else `DefaultOptionParameter`.
    const ParamExamineOption& GetDefaultOption() const;
    void SetrDefaultOption(std::optional<ParamExamineOption> option) { m_defaultOption = option; }

    // ---- In the current sequence ----

    int ExamineCountOnCurrentSequence() const;

    /// Always true, so that no examination runs the text step of `EntityTempExamine`: the thing's block speaks instead.
    bool IsExaminedOnceOnCurrentSequence() const { return true; }

    const ParamExamineOption& GetNextExamineOption() const;

    /// What all examinations so far have cost, held within the range of an int.
    int GetPowerConsumed() const;

    ParamExamineOption DefaultOptionParameter;
    bool Selectable = false;  // shows it as a thing that can be examined
    bool Completed = false;   // shows it as done, and keeps it from being clicked
    SubjectImageType ImageType = SubjectImageType::Type1;
    SubjectDisplaySize displaySize = SubjectDisplaySize::Small;
    Host::Ref<Host::Sprite> ThumbnailSprite;

private:
    std::optional<ParamExamineOption> m_defaultOption;
    int m_examineTextIndex = -1;
    std::map<int, ParamExamineOption> m_examineOptions;
};

}  // namespace Fennic::Velin
