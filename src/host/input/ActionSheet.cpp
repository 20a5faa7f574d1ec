/*
 * Reads an input sheet from JSON into maps of actions, and finds, enables and filters these
 * actions. Parse reads each map with ReadMap, which gives every action the bindings that name it.
 * The sheet and its actions share one BindingFilter object, so SetFilter changes its contents in
 * place and restarts the enabled actions around that. Lookups by name return null for an unknown
 * name, or throw if it is required.
 */
#include "host/input/ActionSheet.h"

#include "host/base/Errors.h"
#include "host/content/ValueReader.h"

#include <nlohmann/json.hpp>

#include <charconv>

namespace Host {
namespace {

using Json = nlohmann::json;

template <class T>
void Require(const T& found, bool isRequired, std::string_view what, std::string_view name) {
    if (!found && isRequired) {
        throw ArgumentException(fmt::format("The sheet has no {} \"{}\".", what, name), "name");
    }
}

template <class E>
E ReadEnum(const Json& json, const char* member, std::string defaultName) {
    std::string name = json.value(member, std::move(defaultName));
    // Sheets may write a name with a small first letter: "button" becomes "Button" before the
    // lookup. The default passes through here too. std::toupper needs the cast, since it does not
    // take negative characters.
    name[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(name[0])));
    const std::optional<E> value = EnumFrom<E>(name);
    if (!value) {
        throw FormatException(fmt::format("\"{}\" is no {} of an input sheet.", name, member));
    }
    return *value;
}

/// "Hold(duration=3)" is 3, nothing is 0.
float ReadHoldSeconds(const std::string& interaction) {
    constexpr std::string_view Start = "Hold(duration=";
    float seconds = 0.0f;
    if (interaction.empty()) {
        return seconds;
    }
    const char* const end = interaction.data() + interaction.size();
    // What follows the number has to be exactly ")". "Hold(duration=0.5)" gives 0.5, while
    // "Hold(duration=3)x" leaves ")x" and is refused.
    if (interaction.starts_with(Start) &&
        std::string_view(std::from_chars(interaction.data() + Start.size(), end, seconds).ptr, end) == ")") {
        return seconds;
    }
    throw FormatException(fmt::format("\"{}\" is no interaction of an input sheet.", interaction));
}

InputBinding ReadBinding(const Json& json) {
    AllowMembers(json, {"action", "name", "path", "groups", "interaction", "kind"});
    // `at` throws if the member is absent, so an action and a path are required; the others have
    // defaults.
    return {.action = json.at("action"),
            .name = json.value("name", ""),
            .path = json.at("path"),
            .groups = json.value("groups", ""),
            .holdSeconds = ReadHoldSeconds(json.value("interaction", "")),
            .kind = ReadEnum<BindingKind>(json, "kind", "binding")};
}

std::shared_ptr<ActionMap> ReadMap(const Json& json, const std::shared_ptr<const BindingFilter>& filter) {
    AllowMembers(json, {"name", "id", "actions", "bindings"});
    std::vector<InputBinding> bindings;
    std::ranges::transform(json.at("bindings"), std::back_inserter(bindings), ReadBinding);

    std::vector<InputActionPtr> actions;
    std::size_t usedCount = 0;
    for (const Json& each : json.at("actions")) {
        AllowMembers(each, {"name", "id", "type", "control", "initialCheck"});
        const std::string name = each.at("name");
        std::vector<InputBinding> own;
        std::ranges::copy_if(bindings, std::back_inserter(own),
                             [&](const auto& binding) { return binding.action == name; });
        usedCount += own.size();
        // All actions get the same filter pointer, so a later change reaches them without a new
        // sheet.
        actions.push_back(
            std::make_shared<InputAction>(InputAction::Settings{.name = name,
                                                                .id = each.value("id", ""),
                                                                .type = ReadEnum<ActionType>(each, "type", "Button"),
                                                                .hasInitialCheck = each.value("initialCheck", false)},
                                          std::move(own), filter));
    }
    // Each action has counted the bindings that it took. If 5 were read and the actions took 3 and
    // 1, one names no action of this map.
    if (usedCount != bindings.size()) {
        throw FormatException("A binding of an input sheet names an unknown action.");
    }
    return std::make_shared<ActionMap>(json.at("name"), std::move(actions));
}

}  // namespace

InputActionPtr ActionMap::FindAction(std::string_view name, bool isRequired) const {
    const auto found = std::ranges::find(m_actions, name, [](const auto& action) -> auto& { return action->Name(); });
    const InputActionPtr action = found == m_actions.end() ? nullptr : *found;
    Require(action, isRequired, "action", name);
    return action;
}

void ActionMap::Enable() {
    std::ranges::for_each(m_actions, [](const auto& action) { action->Enable(); });
}

void ActionMap::Disable() {
    std::ranges::for_each(m_actions, [](const auto& action) { action->Disable(); });
}

// One enabled action is enough; a map without actions is not enabled.
bool ActionMap::IsEnabled() const {
    return std::ranges::any_of(m_actions, [](const auto& action) { return action->IsEnabled(); });
}

std::shared_ptr<ActionSheet> ActionSheet::Parse(std::string_view text) {
    const auto sheet = std::make_shared<ActionSheet>();
    try {
        const Json json = Json::parse(text);
        AllowMembers(json, {"name", "maps", "schemes"});
        sheet->SetObjectName(json.value("name", ""));
        for (const Json& map : json.at("maps")) {
            sheet->m_maps.push_back(ReadMap(map, sheet->m_filter));
        }
        // Schemes may be missing, unlike maps.
        for (const Json& scheme : json.value("schemes", Json::array())) {
            AllowMembers(scheme, {"name", "devices", "optional"});
            sheet->m_schemes.push_back({.name = scheme.at("name"),
                                        .devices = scheme.at("devices"),
                                        .optionalDevices = scheme.value("optional", std::vector<std::string>())});
        }
    } catch (const Json::exception& failure) {
        // Covers broken JSON, missing members and wrong types alike. A FormatException from the
        // readers above passes through unchanged.
        throw FormatException(fmt::format("An input sheet cannot be read: {}", failure.what()));
    }
    return sheet;
}

// Others may still hold the actions through shared pointers, so these are switched off here and do
// not run on without their sheet.
ActionSheet::~ActionSheet() {
    Disable();
}

void ActionSheet::Enable() {
    std::ranges::for_each(m_maps, [](const auto& map) { map->Enable(); });
}

void ActionSheet::Disable() {
    std::ranges::for_each(m_maps, [](const auto& map) { map->Disable(); });
}

std::shared_ptr<ActionMap> ActionSheet::FindMap(std::string_view name, bool isRequired) const {
    const auto found = std::ranges::find(m_maps, name, [](const auto& map) -> auto& { return map->Name(); });
    const std::shared_ptr<ActionMap> map = found == m_maps.end() ? nullptr : *found;
    Require(map, isRequired, "map", name);
    return map;
}

// Keeps the order of the maps and of their actions, which decides what FindBinding meets first.
std::vector<InputActionPtr> ActionSheet::Actions() const {
    std::vector<InputActionPtr> all;
    for (const auto& map : m_maps) {
        all.insert(all.end(), map->Actions().begin(), map->Actions().end());
    }
    return all;
}

// Compares pointers: an action of the same name from another sheet is not contained.
bool ActionSheet::Contains(const InputActionPtr& action) const {
    return std::ranges::any_of(
        m_maps, [&](const auto& map) { return std::ranges::find(map->Actions(), action) != map->Actions().end(); });
}

InputActionPtr ActionSheet::FindAction(std::string_view nameOrId, bool isRequired) const {
    InputActionPtr found;
    for (const auto& map : m_maps) {
        for (const auto& action : map->Actions()) {
            // A search for an empty text must not match actions by a missing id, hence the check.
            // If the maps Player and Menu, in that order, both have Jump, "Jump" finds the first
            // and "Menu/Jump" the second.
            const bool isMeant = action->Name() == nameOrId || (!action->Id().empty() && action->Id() == nameOrId) ||
                                 fmt::format("{}/{}", map->Name(), action->Name()) == nameOrId;
            if (isMeant && !found) {
                found = action;
            }
        }
    }
    Require(found, isRequired, "action", nameOrId);
    return found;
}

// Grouped by action, so the order can differ from the sheet's own list of bindings.
std::vector<InputBinding> ActionSheet::Bindings() const {
    std::vector<InputBinding> all;
    for (const auto& action : Actions()) {
        all.insert(all.end(), action->Bindings().begin(), action->Bindings().end());
    }
    return all;
}

ActionSheet::FoundBinding ActionSheet::FindBinding(std::string_view group) const {
    for (const auto& action : Actions()) {
        const auto& bindings = action->Bindings();
        const auto found = std::ranges::find_if(bindings, [group](const auto& each) { return each.IsIn(group); });
        if (found != bindings.end()) {
            // The index counts within this action's own bindings, not within those of the sheet.
            return {action, static_cast<std::size_t>(found - bindings.begin())};
        }
    }
    return {};
}

void ActionSheet::SetBindingMask(std::optional<std::string> group) {
    // This setter and the next each copy the other half of the filter, which stays in force.
    SetFilter({std::move(group), m_filter->devices});
}

void ActionSheet::SetDevices(std::optional<std::vector<std::string>> devices) {
    SetFilter({m_filter->group, std::move(devices)});
}

/// Enabled actions begin anew with it.
void ActionSheet::SetFilter(BindingFilter filter) {
    // Remembers single actions rather than maps, so those that were disabled stay so.
    std::vector<InputActionPtr> enabled = Actions();
    std::erase_if(enabled, [](const auto& action) { return !action->IsEnabled(); });
    // Stopped before the change, so that each action ends under the filter with which it ran.
    std::ranges::for_each(enabled, [](const auto& action) { action->Disable(); });
    *m_filter = std::move(filter);
    std::ranges::for_each(enabled, [](const auto& action) { action->Enable(); });
}

}  // namespace Host
