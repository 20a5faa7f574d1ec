// What stands in the scene, what can be read there, and what is held.
#include "app/playthrough/Words.h"
#include "engine/entities/events/EntityAddonPickup.h"
#include "host/base/FindFiles.h"
#include "host/base/ReadText.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/TextVisual.h"
#include "host/services/Application.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane {
namespace {

using Host::SceneObject;

/// The names that objects have anywhere in the content.
std::set<std::string> ReadNames() {
    // The files are searched as plain text and not parsed as JSON. The set drops names that occur
    // more than once.
    std::set<std::string> names;
    for (const auto& file : Host::FindFiles(Host::Application::ContentFolder(), "*.json")) {
        const std::string text = Host::ReadText(file);
        for (const std::string_view key : {"\"$name\"", "\"$part\""}) {
            // The search goes on from where the last key ended, and stops when find returns npos.
            for (std::size_t at = 0; (at = text.find(key, at)) != text.npos;) {
                at += key.size();
                // After the key in "$name": "Door", the next quote opens the value, so `first` is
                // the D, and the text up to the following quote is Door.
                const std::size_t first = text.find('"', at) + 1;
                names.insert(text.substr(first, text.find('"', first) - first));
            }
        }
    }
    return names;
}

/// Some objects get a number or a state to their name while the game runs: "Chapter1101", "Baker (Idle)".
class KnownNames {
public:
    bool Contains(Arguments path) {
        // The content is read at the first question and not when the words are added, as it means
        // opening every JSON file there. Later questions use the kept set.
        if (m_names.empty()) {
            m_names = ReadNames();
        }
        // Only the last part of a path is compared: "Room/Door" becomes "Door". Without a slash
        // rfind gives npos, and npos + 1 wraps to 0, which keeps the whole text.
        const std::string name = path.substr(path.rfind('/') + 1);
        // "Baker (Idle)" is cut to "Baker". Without " (" the name stays whole.
        const std::string written = name.substr(0, name.find(" ("));
        // An object that stands in the scene now is known even if no file names it. Next the name
        // is tried as written, so that one which has digits in the content is found before they
        // are cut off.
        return FindNamed(path) || m_names.contains(written) ||
               m_names.contains(written.substr(0, written.find_last_not_of("0123456789") + 1));
    }

private:
    std::set<std::string> m_names;
};

Truths Texts(Arguments) {
    Truths texts;
    for (const auto& shown : SceneObject::FindAll<Host::TextVisual>()) {
        // A text counts only if neither its panel group nor its own colour is fully transparent; a
        // trace of alpha is enough.
        if (Host::PanelGroup::Above(*shown).alpha > 0 && shown->GetColor().a > 0) {
            texts.insert(shown->Text());
        }
    }
    return texts;
}

/// A palm goes by the name of its hand.
const std::string& NameOf(const Host::Interactor& holder) {
    const auto hand = holder.Self()->GetAbove<Platform::HandTracker>();
    // Only the interactor on the same object as the hand's collider takes the hand's name. Others
    // below the same hand keep their own.
    return hand && hand->Collider() && hand->Collider()->Self() == holder.Self() ? hand->ObjectName()
                                                                                 : holder.ObjectName();
}

Truths Holds(Arguments) {
    Truths pairs;
    for (const auto& holder : SceneObject::FindAll<Host::Interactor>()) {
        for (const auto& thing : holder->Selected()) {
            pairs.insert(NameOf(*holder) + " " + thing->ObjectName());
        }
    }
    // Pickups keep their own grab source, apart from what the interactors have selected, so both
    // are asked. A pair that both report is in the set once.
    for (const auto& pickup : SceneObject::FindAll<Velin::EntityAddonPickup>()) {
        if (const auto source = pickup->GrabSource()) {
            pairs.insert(source->Self()->GetAbove<Platform::HandTracker>()->ObjectName() + " " + pickup->ObjectName());
        }
    }
    return pairs;
}

}  // namespace

void AddObjectWords(Words& words) {
    words.AddFinding("finds", [](Arguments path) { return FindNamed(path) ? Truths{path} : Truths{}; });
    words.AddOthers("finds", ObjectsNamed);
    // The lambda is copied for each word below. The shared pointer makes all copies use one
    // KnownNames, so the files are not read again for each word.
    const auto isKnown = [names = std::make_shared<KnownNames>()](Arguments path) { return names->Contains(path); };
    for (const char* const word : {"finds", "sees", "fades", "glows", "sparkles", "stands at"}) {
        words.AddKnown(word, isKnown);
    }
    // These words take two names, and both have to be known.
    for (const char* const word : {"holds", "shown at", "lies at", "faces"}) {
        words.AddKnown(word, [isKnown](Arguments both) {
            const auto [first, second] = SplitFirst(both);
            return isKnown(first) && isKnown(second);
        });
    }
    words.AddFinding("reads", Texts);
    words.AddFinding("holds", Holds);
}

}  // namespace Fennic::Solvane
