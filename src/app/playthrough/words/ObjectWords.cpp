// What stands in the scene, what can be read there, and what is held.
#include "app/playthrough/Words.h"
#include "engine/entities/events/EntityAddonPickup.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/TextVisual.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane {
namespace {

using Host::SceneObject;

Truths Objects(Arguments name) {
    if (FindNamed(name)) {
        return {name};
    }
    Truths names;
    for (const auto& place : SceneObject::FindAll<Host::Transform>()) {
        names.insert(place->ObjectName());
    }
    return names;
}

Truths Texts(Arguments) {
    Truths texts;
    for (const auto& shown : SceneObject::FindAll<Host::TextVisual>()) {
        if (Host::PanelGroup::Above(*shown).alpha > 0) {
            texts.insert(shown->Text());
        }
    }
    return texts;
}

/// A palm goes by the name of its hand.
const std::string& NameOf(const Host::Interactor& holder) {
    const auto hand = holder.Self()->GetAbove<Platform::HandTracker>();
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
    for (const auto& pickup : SceneObject::FindAll<Velin::EntityAddonPickup>()) {
        if (const auto source = pickup->GrabSource()) {
            pairs.insert(source->Self()->GetAbove<Platform::HandTracker>()->ObjectName() + " " + pickup->ObjectName());
        }
    }
    return pairs;
}

}  // namespace

void AddObjectWords(Words& words) {
    words.AddFinding("finds", Objects);
    words.AddFinding("reads", Texts);
    words.AddFinding("holds", Holds);
}

}  // namespace Fennic::Solvane
