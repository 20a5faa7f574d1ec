#include "app/playthrough/Playthrough.h"

#include "app/playthrough/Script.h"
#include "app/playthrough/Visitor.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"

#include <fmt/format.h>

#include <map>
#include <set>
#include <sstream>

namespace Fennic::Solvane {
namespace {

using FNSound::SoundManager;
using Host::SceneObject;
using Velin::VelinManager;

using Arguments = const std::string&;

constexpr double Patience = 10;  // seconds

// ---- Arguments ----

/// As many values as there are types, and nothing behind them.
template <class... Values>
std::tuple<Values...> Read(Arguments arguments) {
    std::istringstream stream(arguments);
    std::tuple<Values...> values;
    std::apply([&](auto&... each) { (stream >> ... >> each); }, values);
    if (std::string more; !stream || stream >> more) {
        throw Host::FormatException("That is not what the word needs.");
    }
    return values;
}

float Seconds(Arguments arguments) {
    return std::get<0>(Read<float>(arguments));
}

Host::MouseButton Button(Arguments name) {
    if (name != "left" && name != "right") {
        throw Host::FormatException("The buttons are \"left\" and \"right\".");
    }
    return name == "left" ? Host::MouseButton::Left : Host::MouseButton::Right;
}

glm::vec3 PlaceOf(Arguments name) {
    for (const auto& place : SceneObject::FindAll<Host::Transform>()) {
        if (place->ObjectName() == name) {
            return place->Position();
        }
    }
    throw Host::MissingKeyException("No active object has that name.");
}

// ---- The words ----

const std::map<std::string, Host::Task<> (*)(Arguments)> Deeds{
    {"look at", [](Arguments name) { return Visitor::LookAtAsync(PlaceOf(name)); }},
    {"point at", [](Arguments name) { return Visitor::PointAtAsync(PlaceOf(name)); }},
    {"turn", [](Arguments both) { return std::apply(Visitor::TurnAsync, Read<float, float>(both)); }},
    {"walk", [](Arguments time) { return Visitor::WalkAsync(Seconds(time)); }},
    {"wait", [](Arguments time) { return Host::Delay(Seconds(time)); }},
    {"press", [](Arguments name) { return Visitor::PressAsync(Button(name)); }},
    {"release", [](Arguments name) { return Visitor::ReleaseAsync(Button(name)); }},
};

/// All that a word can say truly at the moment, each as its arguments would be written.
using Truths = std::set<std::string>;

Truths Objects(Arguments) {
    Truths names;
    for (const auto& place : SceneObject::FindAll<Host::Transform>()) {
        names.insert(place->ObjectName());
    }
    return names;
}

Truths Texts(Arguments) {
    Truths texts;
    for (const auto& shown : SceneObject::FindAll<Host::TextVisual>()) {
        texts.insert(shown->Text());
    }
    return texts;
}

Truths Cues(Arguments) {
    Truths cues;
    for (const auto* players : {&SoundManager::Music()->FNSound3DList(), &SoundManager::SE()->FNSound3DList()}) {
        for (const auto& player : *players) {
            if (player->IsPlaying()) {
                cues.insert(player->GetCueName());
            }
        }
    }
    return cues;
}

Truths Floor(Arguments) {
    return {SoundManager::Instance()->CurrentGlobalLabel("FootStepsFloor")};
}

Truths Holds(Arguments) {
    Truths pairs;
    for (const auto& holder : SceneObject::FindAll<Host::Interactor>()) {
        for (const auto& thing : holder->Selected()) {
            pairs.insert(holder->ObjectName() + " " + thing->ObjectName());
        }
    }
    return pairs;
}

Truths Variable(Arguments arguments) {
    const auto [index, sign, value] = Read<int, char, int>(arguments);
    if (arguments != fmt::format("{} = {}", index, value)) {  // written otherwise, it could never be true
        throw Host::FormatException("A variable is written as in \"1 = 2\".");
    }
    return {fmt::format("{} = {}", index, VelinManager::States()->GetFileVariable(index))};
}

const std::map<std::string, Truths (*)(Arguments)> Findings{
    {"finds", Objects},   {"reads", Texts}, {"hears", Cues},
    {"stands on", Floor}, {"holds", Holds}, {"variable", Variable},
};

// ---- Playing ----

/// False when his patience has run out before.
Host::Task<bool> ComesTrueAsync(std::function<bool()> isTrue) {
    const double end = Host::Clock::Time() + Patience;
    while (!isTrue()) {
        if (Host::Clock::Time() > end) {
            co_return false;
        }
        co_await Host::NextFrame();
    }
    co_return true;
}

Host::Task<> ExpectAsync(Truths (*truths)(Arguments), std::string arguments, bool isWanted) {
    if (!co_await ComesTrueAsync([&] { return truths(arguments).contains(arguments) == isWanted; })) {
        const Truths found = truths(arguments);
        throw Host::TimeoutException(isWanted ? fmt::format("All that there is: [{}]", fmt::join(found, "; "))
                                              : "It is still so.");
    }
}

Host::Task<> PlayAsync(const ScriptLine& line) {
    if (const auto deed = Deeds.find(line.word); deed != Deeds.end()) {
        return deed->second(line.arguments);
    }
    constexpr std::string_view Not = "not ";
    const bool isDenied = line.word.starts_with(Not);
    const auto finding = Findings.find(line.word.substr(isDenied ? Not.size() : 0));
    if (finding == Findings.end()) {
        throw Host::FormatException("There is no such word.");
    }
    return ExpectAsync(finding->second, line.arguments, !isDenied);
}

}  // namespace

Host::Task<> PlayThroughAsync(std::string script) {
    const std::vector<ScriptLine> lines = ReadScript(script);
    if (!co_await ComesTrueAsync(VelinManager::IsExistAndInitialized)) {
        throw PlaythroughException("The engine did not start.");
    }
    for (const ScriptLine& line : lines) {
        try {
            co_await PlayAsync(line);
        } catch (const Host::Exception& failure) {
            throw PlaythroughException(fmt::format("{}: {}", line.ToText(), failure.Message()));
        }
    }
}

}  // namespace Fennic::Solvane
