// The choice tables, the commands that name their sets, and the panels that show them.
#include "content/Content.h"
#include "content/Numbers.h"
#include "engine/commands/flow/BaseCommandSelection.h"
#include "engine/commands/flow/SelectionCommands.h"
#include "game/investigation/choice/GraphInteractionController.h"
#include "game/investigation/choice/UISelectionView.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/Localisation.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane;
using namespace Fennic::Solvane::UI::Selection;

// Gathers the sets before it looks at a command, so their order in the content does not matter. A
// jump on an empty selection needs just an existing set; a choice has its labels counted, too.
CONTENT_RULE(ChoicesHaveTheirSets) {
    std::map<int, const ParamSelection*> sets;
    Numbers numbers;
    for (const auto& [set, place] : content.All<ParamSelection>()) {
        // Of two sets with one ID, emplace keeps the first, and labels are counted against that
        // one.
        sets.emplace(set.ID(), &set);
        numbers.Add(set.ID());
    }
    const auto find = [&](int id, const Place& place) {
        if (numbers.Lack(id)) {
            content.Report(place / "SelectionSetIndex", fmt::format("There is no selection set {}.", id));
        }
        // For an unknown ID, operator[] adds a null pointer and returns it, so a caller that uses
        // the set has to test it.
        return sets[id];
    };
    for (const auto& [jump, place] : content.All<Fennic::Velin::CommandJumpEmptySelection>()) {
        find(jump.SelectionSetIndex, place);
    }
    for (const auto& [choice, place] : content.All<Fennic::Velin::BaseCommandSelection>()) {
        const ParamSelection* const set = find(choice.SelectionSetIndex, place);
        // A set of three answers needs four labels, with the one for no answer at index 0.
        if (set && choice.IsUseJump && std::ssize(choice.TargetJumpLabels) != set->AnswerCount() + 1) {
            content.Report(place / "TargetJumpLabels", "It needs a label for no answer, and then one for each answer.");
        }
    }
}

CONTENT_RULE(AnswersHaveTheirOwnNumberAndALabel) {
    const auto& locales = Host::Localisation::Locales();
    // The first locale stands for all of them here; a text that another language lacks is not
    // looked for.
    auto texts = locales.empty() ? Host::Localisation::Tables() : Host::Localisation::ReadTables(locales.front());
    std::set<int> numbers;
    for (const auto& [answer, place] : content.All<ParamSelection::AnswerData>()) {
        if (!texts["Selection"].contains(std::to_string(answer.TextID()))) {
            content.Report(place, fmt::format("The string table Selection has no text {}.", answer.TextID()));
        }
        // The end answer may recur in many sets, so it skips the test for duplicates. As they
        // share its read mark, hiding it once read would hide it in the other sets as well.
        if (answer.TextID() == ParamSelection::_ID_END_SELECTION) {
            if (answer.IsHideOnReadFlag()) {
                content.Report(place, "All sets share the end answer, so it needs \"m_isHideOnRead\": false.");
            }
        } else if (!numbers.insert(answer.TextID()).second) {
            content.Report(place, "Another answer has this number, and would share its read mark.");
        }
    }
}

CONTENT_RULE(AnswersFitOntoTheirPanel) {
    const auto panel = content.Asset<Host::SceneObject>("Choices/Answer");
    const auto label = panel ? panel->GetBelow<Host::TextVisual>(Host::Inactive::Include) : nullptr;
    const auto plate = label ? label->Self()->GetAbove<Host::SpriteVisual>(Host::Inactive::Include) : nullptr;
    std::map<std::string, std::vector<std::string>> tooLong;  // by the answer's key: the languages
    // Without a plate the list is empty, so nothing is measured. A plate implies a label, which
    // makes the calls on it valid.
    for (const Host::Locale& locale : plate ? Host::Localisation::Locales() : std::vector<Host::Locale>()) {
        const auto answers = Host::Localisation::ReadTables(locale)["Selection"];
        for (const auto& [key, text] : answers) {
            label->SetText(text);
            if (label->LocalBounds().Size().y > plate->Size().y) {
                tooLong[key].push_back(locale.code);
            }
        }
    }
    // Each answer gets one report that lists all languages in which its text is too high for the
    // plate.
    for (const auto& [answer, place] : content.All<ParamSelection::AnswerData>()) {
        if (const auto found = tooLong.find(std::to_string(answer.TextID())); found != tooLong.end()) {
            content.Report(place, fmt::format("The answer {} is too long for its panel in \"{}\".", answer.TextID(),
                                              fmt::join(found->second, "\", \"")));
        }
    }
}

CONTENT_RULE(ChoicesHaveALayoutForEachCount) {
    for (const auto& [view, place] : content.All<UISelectionView>()) {
        const auto& layouts = FieldOf<std::vector<UISelectionView::PanelList>>(view, "m_animationTargetPanels");
        for (std::size_t count = 0; count <= GraphInteractionController::MAX_SELECTION; ++count) {
            // The index is the number of answers shown: with a maximum of 3, entries 0 to 3 must
            // hold 0, 1, 2 and 3 panels. Testing the size first keeps a short list from being read
            // beyond its end.
            if (count >= layouts.size() || layouts[count].Panels.size() != count) {
                content.Report(place / "m_animationTargetPanels", fmt::format("Entry {0} needs {0} panels.", count));
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
