// What the guards of a stealth run have noticed, and where they are.
#include "app/playthrough/Words.h"
#include "foundation/math/Flat.h"
#include "game/stealth_npc/stealth/guards/StealthEnemy.h"
#include "host/base/Text.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane {
namespace {

/// How alarmed each of them is, and which of them are beside the object that the script asks about.
Truths Guards(Arguments arguments) {
    constexpr float Beside = 1.5f;  // metres along the floor
    constexpr std::string_view Word = " beside ";
    const std::size_t word = arguments.find(Word);
    const std::string name = word != std::string::npos ? arguments.substr(word + Word.size()) : "";
    const auto thing = name.empty() ? nullptr : FindNamed(name);
    Truths truths;
    for (const auto& guard : Host::SceneObject::FindAll<Stealth::StealthEnemy>()) {
        truths.insert(Host::Format("{0} {1}", guard->ObjectName(), guard->CurrentAwareness()));
        if (thing && glm::length(Flat(thing->Position() - guard->Position())) <= Beside) {
            truths.insert(fmt::format("{}{}{}", guard->ObjectName(), Word, name));
        }
    }
    return truths;
}

}  // namespace

void AddStealthWords(Words& words) {
    words.AddFinding("guard", Guards);
}

}  // namespace Fennic::Solvane
