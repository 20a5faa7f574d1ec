// The engine with the test's own sequences, by index. Fields that a text leaves out have their default values:
//
//     SequenceRig engine({{1, R"("m_commandList": [)" + Steps("a, b") + "]"}}, R"({"SequenceIndex": 1})");
//
// The second text is the list of the story's nodes.
#pragma once

#include "engine/core/Script.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"

namespace Fennic::Velin {

namespace Scripts {

/// A command that names another sequence, for tests of the loading of nested sequences.
class Nest final : public Step, public INestedSequenceCommand {
    HOST_TYPE(Nest, Step, HOST_FIELD(Sequence))
public:
    std::vector<NestedSequence> GetNestedSequences() const override { return {Sequence}; }
    NestedSequence Sequence;
};

}  // namespace Scripts

/// Returns steps as JSON, from a list such as "a, b".
inline std::string Steps(const std::string& names) {
    std::string text;
    std::istringstream list(names);
    for (std::string name; std::getline(list >> std::ws, name, ',');) {
        text += fmt::format(R"({}{{"$type": "Step", "Name": "{}"}})", text.empty() ? "" : ", ", name);
    }
    return text;
}

struct SequenceRig : EngineRig {
    using Texts = std::vector<std::pair<int, std::string>>;

    explicit SequenceRig(const Texts& sequences, const std::string& nodes = "", Platform::RigOptions options = {})
        : EngineRig(WithSequences(sequences, nodes, std::move(options))) {
        Start();
        log.clear();
    }

    static Platform::RigOptions WithSequences(const Texts& sequences, const std::string& nodes,
                                              Platform::RigOptions options) {
        for (const auto& [index, text] : sequences) {
            const std::string file = fmt::format("sequences/{}.json", index);
            options.files.emplace_back(file, "{" + text + "}");
            options.catalogue += fmt::format(
                R"(, {{"address": "Velin/Sequences/{}", "file": "{}", "type": "DataSequence"}})", index, file);
        }
        options.files.emplace_back("nodes.json", R"({"Params": [)" + nodes + "]}");
        options.catalogue +=
            R"(, {"address": "Nodes", "file": "nodes.json", "type": "DataStoryline", "labels": ["VelinStoryline"]})";
        options.types.push_back([](Host::TypeRegistry& types) { types.Add<Scripts::Step, Scripts::Nest>(); });
        return options;
    }
};

}  // namespace Fennic::Velin
