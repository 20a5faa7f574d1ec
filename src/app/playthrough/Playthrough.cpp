#include "app/playthrough/Playthrough.h"

#include "app/playthrough/Script.h"
#include "app/playthrough/Visitor.h"
#include "engine/core/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "sound/library/MusicManager.h"
#include "sound/library/SEManager.h"
#include "sound/library/SoundManager.h"

#include <fmt/format.h>

#include <map>
#include <sstream>

namespace Fennic::Solvane {
namespace {

using FNSound::SoundManager;
using Host::Ref;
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

template <class T>
Ref<T> Named(Arguments name) {
    const auto all = SceneObject::FindAll<T>();
    const auto found = std::ranges::find(all, name, [](const Ref<T>& each) { return each->ObjectName(); });
    return found == all.end() ? nullptr : *found;
}

glm::vec3 PlaceOf(Arguments name) {
    const auto place = Named<Host::Transform>(name);
    if (!place) {
        throw Host::MissingKeyException("No active object has that name.");
    }
    return place->Position();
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

bool Finds(Arguments name) {
    return Named<Host::Transform>(name) != nullptr;
}

bool Reads(Arguments text) {
    return std::ranges::any_of(SceneObject::FindAll<Host::TextVisual>(),
                               [&](const auto& shown) { return shown->Text() == text; });
}

bool Hears(Arguments cue) {
    return SoundManager::Music()->IsPlaying(cue) || SoundManager::SE()->FindPlaying(cue);
}

bool StandsOn(Arguments floor) {
    return SoundManager::Instance()->CurrentGlobalLabel("FootStepsFloor") == floor;
}

bool Holds(Arguments arguments) {
    const auto [holderName, thingName] = Read<std::string, std::string>(arguments);
    const auto holder = Named<Host::Interactor>(holderName);
    const auto thing = Named<Host::Interactable>(thingName);
    return holder && thing && holder->IsSelecting(thing);
}

bool HasVariable(Arguments arguments) {
    const auto [index, sign, value] = Read<int, char, int>(arguments);
    if (sign != '=') {
        throw Host::FormatException("A variable is compared by \"=\".");
    }
    return VelinManager::States()->GetFileVariable(index) == value;
}

const std::map<std::string, bool (*)(Arguments)> Findings{
    {"finds", Finds},        {"reads", Reads}, {"hears", Hears},
    {"stands on", StandsOn}, {"holds", Holds}, {"variable", HasVariable},
};

// ---- Playing ----

Host::Task<> ExpectAsync(std::function<bool()> isTrue, std::string complaint) {
    const double end = Host::Clock::Time() + Patience;
    while (!isTrue()) {
        if (Host::Clock::Time() > end) {
            throw Host::TimeoutException(complaint);
        }
        co_await Host::NextFrame();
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
    return ExpectAsync([=] { return finding->second(line.arguments) != isDenied; }, "It did not come true.");
}

}  // namespace

Host::Task<> PlayThroughAsync(std::string script) {
    const std::vector<ScriptLine> lines = ReadScript(script);
    co_await ExpectAsync(VelinManager::IsExistAndInitialized, "The engine did not start.");
    for (const ScriptLine& line : lines) {
        try {
            co_await PlayAsync(line);
        } catch (const Host::Exception& failure) {
            throw PlaythroughException(fmt::format("{}: {}", line.ToText(), failure.Message()));
        }
    }
}

}  // namespace Fennic::Solvane
