// Cues are named by plain texts, and one that no sheet has stays silent.
#include "content/Content.h"
#include "host/services/TextRef.h"
#include "sound/library/data/ADXAcbData.h"

#include <regex>

namespace ContentCheck {
namespace {

/// A text counts as the name of a cue when it begins like one, or when the name of its field ends in "Cue" or
/// "CueName". The key of a string table may begin as it likes.
bool NamesCue(const Text& text) {
    static const std::regex likeCue("(SE|BGM|AMB|SAS|VO)_.*");
    static const std::regex cueField(".*cue(name)?s?", std::regex::icase);
    return !text.isAddress && !(text.owner && text.owner->Is<Host::TextRef>()) &&
           (std::regex_match(text.value, likeCue) || std::regex_match(text.name, cueField));
}

CONTENT_RULE(CuesExist) {
    std::set<std::string> cues;
    for (const auto& [cue, place] : content.All<FNSound::ADXAcbData::CueData>()) {
        cues.insert(cue.Name);
    }
    for (const Text& text : content.Texts()) {
        if (!cues.contains(text.value) && NamesCue(text)) {
            content.Report(text.place, fmt::format("No sheet has a cue \"{}\".", text.value));
        }
    }
}

}  // namespace
}  // namespace ContentCheck
