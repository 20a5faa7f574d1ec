// The base of the animation tests: a world, and functions that create clips and state charts from JSON.
#pragma once

#include "TestWorld.h"
#include "host/animation/clips/ClipJson.h"
#include "host/animation/states/ChartJson.h"
#include "host/objects/SceneObject.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include <map>

namespace Host {

class AnimationTest : public testing::Test {
protected:
    /// Creates a clip that charts can use by its name.
    Ref<MotionClip> Clip(const std::string& name, const std::string& json) {
        const auto clip = std::make_shared<MotionClip>();
        clip->SetObjectName(name);
        clip->Fill(ReadClip(nlohmann::json::parse(json)));
        m_assets[name] = clip;
        return clip;
    }

    Ref<StateChart> Chart(const std::string& json) {
        const auto chart = std::make_shared<StateChart>();
        ReadChart(
            nlohmann::json::parse(json),
            [&](std::string_view name) { return Ref<Object>(m_assets.at(std::string(name))); }, *chart);
        m_assets["chart " + std::to_string(m_assets.size())] = chart;
        return chart;
    }

    TestWorld m_world;
    std::map<std::string, std::shared_ptr<Object>> m_assets;
};

/// "(0.383 0 0.924)"
inline std::string ToText(const glm::vec3& vector) {
    const auto round = [](float number) { return std::round(number * 1000) / 1000 + 0.0f; };
    return fmt::format("({:g} {:g} {:g})", round(vector.x), round(vector.y), round(vector.z));
}

}  // namespace Host
