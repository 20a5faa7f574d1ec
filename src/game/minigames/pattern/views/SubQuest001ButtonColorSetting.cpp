/*
 * Looks up an emotion's colours in a list: both getters share one linear search and differ only in
 * the member pointer they pass, which selects the field to read.
 */
#include "game/minigames/pattern/views/SubQuest001ButtonColorSetting.h"

namespace Fennic::Solvane::SubQuest {

Host::Color SubQuest001ButtonColorSetting::GetEmotionBaseColor(EmotionType type) const {
    return ColorOf(type, &EmotionColorSetting::EmotionColorBaseColor);
}

Host::Color SubQuest001ButtonColorSetting::GetEmotionEmissionColor(EmotionType type) const {
    return ColorOf(type, &EmotionColorSetting::EmotionColorEmissionColor);
}

Host::Color SubQuest001ButtonColorSetting::ColorOf(EmotionType type, Host::Color EmotionColorSetting::* color) const {
    constexpr Host::Color Magenta(191 / 255.0f, 0, 148 / 255.0f);
    const auto found = std::ranges::find(Emotions, type, &EmotionColorSetting::Type);
    // The alpha stored in an entry has no effect on the result.
    return found != Emotions.end() ? ((*found).*color).WithAlpha(1) : Magenta;
}

}  // namespace Fennic::Solvane::SubQuest
