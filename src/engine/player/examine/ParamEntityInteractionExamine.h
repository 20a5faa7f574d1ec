// The parameters with which a thing is registered for examination: what its reticle shows, and how much examine power
// each examination costs.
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

/// The option for one examination of a thing. The engine uses only `PowerConsumes`.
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
    /// The index of the row in the window texts with the thing's name and description; -1 for none.
    int ExamineTextIndex() const { return m_examineTextIndex; }
    void SetTextIndex(int index) { m_examineTextIndex = index; }
    bool HasText() const { return m_examineTextIndex != -1; }

    // ---- Options by the number of the examination, from 1. Smaller numbers throw `ArgumentOutOfRangeException` ----

    /// Returns the option that is stored for this number, or else the default option.
    const ParamExamineOption& GetOption(int index) const;

    /// Stores an option for this number, and replaces an earlier one.
    void AddOption(int index, const ParamExamineOption& option);

    /// The option that `SetrDefaultOption` has set, or else `DefaultOptionParameter`.
    const ParamExamineOption& GetDefaultOption() const;
    void SetrDefaultOption(std::optional<ParamExamineOption> option) { m_defaultOption = option; }

    // ---- In the current sequence ----

    int ExamineCountOnCurrentSequence() const;

    /// Always true. So no examination runs the text step of `EntityTempExamine`; the sequence's block shows the texts
    /// instead.
    bool IsExaminedOnceOnCurrentSequence() const { return true; }

    const ParamExamineOption& GetNextExamineOption() const;

    /// Returns the total cost of all examinations so far, clamped to the range of an int.
    int GetPowerConsumed() const;

    /// Whether the thing has been examined, none of its options by number is left, and another examination is free. It
    /// then looks completed, but can still be examined.
    bool IsUsedUp() const;

    ParamExamineOption DefaultOptionParameter;
    bool Selectable = false;  // whether the thing can be examined, which the popups show
    bool Completed = false;   // whether it is shown as completed and cannot be clicked
    SubjectImageType ImageType = SubjectImageType::Type1;
    SubjectDisplaySize displaySize = SubjectDisplaySize::Small;
    Host::Ref<Host::Sprite> ThumbnailSprite;

private:
    std::optional<ParamExamineOption> m_defaultOption;
    int m_examineTextIndex = -1;
    std::map<int, ParamExamineOption> m_examineOptions;
};

}  // namespace Fennic::Velin
