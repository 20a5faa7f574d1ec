/*
 * Turns the two pose names of a townsperson into a holder of props. Each name is first read as a
 * figure plus a clip number, and when both name the same skinned figure, one prop serves both
 * poses. Otherwise the whole names are looked up among the static props, where a missing one
 * throws.
 */
#include "game/stealth_npc/npc/NPCPropLookupList.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <optional>

namespace Fennic::Solvane::NPC {
namespace {

using NPCProp = NPCPropLookupList::NPCProp;

/// The only skinned figure that is named without the number of a clip.
constexpr std::string_view FigureWithoutClips = "マーサ";

struct PosedName {
    std::string_view name;
    int clip = 0;
};

/// Reads a name with the number of a clip, such as "Baker_2". Returns nothing for a text of another form.
std::optional<PosedName> ReadPosedName(std::string_view text) {
    // Splits at the first underscore, and the rest must be a number to its last character.
    // "Baker_2" gives "Baker" and 2, while "Old_Baker_2", "Baker_2b" and "Baker_" give nothing.
    const std::size_t underscore = text.find('_');
    if (underscore == std::string_view::npos) {
        return {};
    }
    PosedName posed{text.substr(0, underscore)};
    const char* const end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data() + underscore + 1, end, posed.clip);
    return error == std::errc() && rest == end ? std::optional(posed) : std::nullopt;
}

const NPCProp* Find(const std::vector<NPCProp>& props, std::string_view name) {
    const auto found = std::ranges::find(props, name, &NPCProp::Name);
    return found != props.end() ? &*found : nullptr;
}

}  // namespace

NPCPropLookupList::PropHolder NPCPropLookupList::CreatePropHolder(std::string_view idle,
                                                                  std::string_view talking) const {
    const bool hasNoClips = idle == FigureWithoutClips && talking == FigureWithoutClips;
    const auto idlePose = hasNoClips ? PosedName{idle} : ReadPosedName(idle);
    const auto talkingPose = hasNoClips ? PosedName{talking} : ReadPosedName(talking);
    // Two different figures, as in "Baker_0" and "Cook_1", or a figure that the skinned list
    // lacks, go on to the static props. There the full text is the key, number included.
    if (idlePose && talkingPose && idlePose->name == talkingPose->name) {
        if (const NPCProp* const skinned = Find(SkinningNPCPropList, idlePose->name)) {
            return {PropType::Skinned, skinned->Prop, skinned->Prop, idlePose->clip, talkingPose->clip};
        }
    }
    const auto staticProp = [this](std::string_view name) {
        const NPCProp* const found = Find(PropList, name);
        if (!found) {
            throw Host::MissingKeyException(fmt::format("{} lists no prop \"{}\".", ObjectName(), name));
        }
        return found->Prop;
    };
    return {PropType::Static, staticProp(idle), staticProp(talking)};
}

}  // namespace Fennic::Solvane::NPC
