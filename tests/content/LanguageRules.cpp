// Things that have a variant for each language.
#include "content/Content.h"
#include "game/boot/localization/LocaleBehaviourSynchronizer.h"

namespace ContentCheck {
namespace {

CONTENT_RULE(VariantsCoverAllLanguages) {
    for (const auto& [variants, place] : content.All<Fennic::Solvane::Localization::LocaleBehaviourSynchronizer>()) {
        try {
            variants.ValidateProperties();
        } catch (const Host::ArgumentException&) {
            content.Report(place / "m_syncInfoList", "It needs an entry for all nine languages, and no empty object.");
        }
    }
}

}  // namespace
}  // namespace ContentCheck
