#include "TestWorld.h"
#include "debug/DebugTypes.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "game/GameTypes.h"
#include "game/interaction/ControlRig.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/base/FindFiles.h"
#include "host/base/Guarded.h"
#include "host/base/ReadText.h"

#include <gtest/gtest.h>

#include <regex>

namespace ContentCheck {
namespace {

/// The classes of a source that have a `HOST_TYPE` and that content could name by "$type". Templates and bases become
/// known with the classes that are derived from them, and a record without a base with the field that holds it.
std::vector<std::string> ConcreteTypesOf(const std::string& source) {
    static const std::regex derived(R"( *(?:class|struct) (?!Base[A-Z])(\w+)(?: final)? :.*)");
    std::vector<std::string> names;
    std::istringstream lines(source);
    std::string before;
    for (std::string line; std::getline(lines, line); before = line) {
        std::smatch match;
        if (line.contains(" :") && !before.contains("template <") && std::regex_match(line, match, derived)) {
            const auto body = std::string_view(source).substr(source.find(line));
            const auto own = body.substr(0, body.find("\n};"));
            if (own.contains("HOST_TYPE(" + match.str(1) + ",") && !own.contains(") = 0;") &&
                !own.contains("const = 0;")) {
                names.push_back(match[1]);
            }
        }
    }
    return names;
}

/// Is it a header whose source is still to be written? Its classes cannot be listed yet.
bool LacksItsSource(std::filesystem::path file, const std::string& text) {
    return !std::filesystem::exists(file.replace_extension(".cpp")) &&
           (text.contains("override;") || Host::FindFiles(file.parent_path(), "*.cpp").empty());
}

/// The registry learns of the record in a field only when somebody asks for it.
void AskForRecords(const Host::Type* type, std::set<const Host::Type*>& asked);

void AskForRecords(const Host::ValueType& type, std::set<const Host::Type*>& asked) {
    switch (type.Kind()) {
        case Host::ValueKind::Record:
            return AskForRecords(&type.As<Host::RecordType>().Record(), asked);
        case Host::ValueKind::Shared:
            return AskForRecords(type.As<Host::SharedType>().Declared(), asked);
        case Host::ValueKind::Optional:
            return AskForRecords(type.As<Host::OptionalType>().Element(), asked);
        case Host::ValueKind::List:
            return AskForRecords(type.As<Host::ListType>().Element(), asked);
        case Host::ValueKind::Map:
            return AskForRecords(type.As<Host::MapType>().Element(), asked);
        default:
            return;
    }
}

void AskForRecords(const Host::Type* type, std::set<const Host::Type*>& asked) {
    if (type && asked.insert(type).second) {
        type->ForEachField(nullptr, [&](const Host::Field& field, void*) { AskForRecords(*field.type, asked); });
    }
}

/// The file of each such class below src/, by the name of the class.
std::map<std::string, std::filesystem::path> ConcreteTypes() {
    std::map<std::string, std::filesystem::path> types;
    for (const char* const pattern : {"*.h", "*.cpp"}) {
        for (const auto& file : Host::FindFiles("src", pattern)) {
            const std::string text = Host::ReadText(file);
            if (!LacksItsSource(file, text)) {
                std::ranges::for_each(ConcreteTypesOf(text), [&](const auto& name) { types.emplace(name, file); });
            }
        }
    }
    return types;
}

TEST(TypeLists, ForgetNoClass) {
    const TestWorld world({.types = {Fennic::Solvane::RegisterGameTypes, Fennic::Solvane::RegisterDebugTypes}});
    auto unknown = ConcreteTypes();
    EXPECT_GT(unknown.size(), 100u);
    std::set<const Host::Type*> asked;
    const auto isKnown = [&](const auto& entry) {
        try {
            const Host::Type* const type = Host::Types().Find(entry.first);
            AskForRecords(type, asked);
            return type != nullptr;
        } catch (const Host::ArgumentException&) {  // several known classes have that name
            return true;
        }
    };
    while (std::erase_if(unknown, isKnown) > 0) {  // each round may make more records known
    }
    for (const auto& [name, file] : unknown) {
        ADD_FAILURE() << name << " of " << file << " is in no list that RegisterGameTypes or RegisterDebugTypes calls.";
    }
}

/// The components of the game that have a name of their own.
std::vector<const Host::Type*> Components() {
    std::vector<const Host::Type*> components;
    for (const auto& [name, file] : ConcreteTypes()) {
        try {
            const Host::Type* const type = Host::Types().Find(name);
            if (type && type->DerivesFrom<Host::Component>()) {
                components.push_back(type);
            }
        } catch (const Host::ArgumentException&) {  // several classes have that name
        }
    }
    return components;
}

/// Calls each operation of the component's own class with default arguments. They may throw.
void CallOperations(const Host::Ref<Host::Component>& component, const Host::Type& type) {
    for (const Host::Operation& operation : type.OwnOperations()) {
        std::vector<std::shared_ptr<void>> values;
        std::vector<const void*> arguments;
        for (const Host::ValueType* const parameter : operation.parameters) {
            arguments.push_back(values.emplace_back(parameter->Create()).get());
        }
        if (component) {
            Host::Guarded([&] { operation.call(dynamic_cast<void*>(component.operator->()), arguments.data()); });
        }
    }
}

/// A scene in the making has components whose references are still empty. They may complain, which is not logged here,
/// but neither end the program nor leave it busy or paused.
TEST(Components, MayStandAloneInTheRunningGame) {
    const std::set<std::string> leavers{"PreBootSequence", "PreTitleEntryPoint", "TitleLanguageMenuController",
                                        "TitleReturnProcessor"};  // for another scene
    Fennic::Solvane::Interaction::ControlRig rig(R"({"$name": "Bell"})");
    const auto components = Components();
    EXPECT_GT(components.size(), 700u);
    Host::Log::SetEnabled(false);
    for (const Host::Type* const type : components) {
        const std::string name(type->Name());
        if (leavers.contains(name)) {
            continue;
        }
        const auto object = Host::SceneObject::Create(name);
        Host::Guarded([&] {
            const auto component = object->Add(*type);
            rig.Frames(2);
            CallOperations(component, *type);
            rig.Frames(2);
        });
        if (object) {
            Host::DestroyNow(object);
        }
        rig.Frames(1);
        ASSERT_FALSE(Fennic::Velin::VelinManager::Busy()->IsAnyBusy()) << name;
        using namespace Fennic::Solvane::Pause;
        ASSERT_EQ(PauseSystem::Instance()->CurrentPauseType(), PauseType::None) << name;
    }
    Host::Log::SetEnabled(true);
}

}  // namespace
}  // namespace ContentCheck
