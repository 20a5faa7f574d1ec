// A target for any authored event, with or without an argument. It does nothing: it is a place for a breakpoint.
//
//     "m_event": [ { "to": "#dumper", "call": "Run", "pass": true } ]
#pragma once

#include "foundation/core/IRunner.h"
#include "host/objects/Component.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace Fennic::Solvane::Event {

class EventDebugDumper final : public Host::Component,
                               public Module::Generic::IRunner<>,
                               public Module::Generic::IRunner<bool>,
                               public Module::Generic::IRunner<int>,
                               public Module::Generic::IRunner<float>,
                               public Module::Generic::IRunner<glm::vec2>,
                               public Module::Generic::IRunner<glm::vec3>,
                               public Module::Generic::IRunner<Host::Ref<Host::Object>> {
    HOST_TYPE(EventDebugDumper, Host::Component, HOST_OPERATION_AS(Run), HOST_OPERATION_AS(Run, bool),
              HOST_OPERATION_AS(Run, int), HOST_OPERATION_AS(Run, float), HOST_OPERATION_AS(Run, glm::vec2),
              HOST_OPERATION_AS(Run, glm::vec3), HOST_OPERATION_AS(Run, Host::Ref<Host::Object>))

public:
    void Run() override {}
    void Run(bool /*value*/) override {}
    void Run(int /*value*/) override {}
    void Run(float /*value*/) override {}
    void Run(glm::vec2 /*value*/) override {}
    void Run(glm::vec3 /*value*/) override {}
    void Run(Host::Ref<Host::Object> /*value*/) override {}
};

}  // namespace Fennic::Solvane::Event
