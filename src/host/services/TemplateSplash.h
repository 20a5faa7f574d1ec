// A splash screen that content makes: a template with a camera of its own, shown for a while.
#pragma once

#include "host/objects/SceneObject.h"
#include "host/services/Application.h"

#include <string>

namespace Host {

class TemplateSplash final : public SplashScreen {
public:
    /// `key` names the template. Without one, the splash screen has finished at once.
    explicit TemplateSplash(std::string key, double seconds = 2) : m_key(std::move(key)), m_seconds(seconds) {}

    void Begin() override;
    bool IsFinished() const override { return !m_shown; }

private:
    std::string m_key;
    double m_seconds;
    Ref<SceneObject> m_shown;
};

}  // namespace Host
