// Turns the picture monochrome on request. Several features may ask for it at the same time: each holds a handle, and
// the one with the highest mode is shown.
//
//     m_sepia = MonochromeController::Instance()->CreateHandle(MonochromeMode::SystemMenu);
//     m_sepia->Intensity = 0.8f;                      // shows after this frame's updates
//     m_sepia->Dispose();
//
// The permanent scene has the one controller of the game.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec4.hpp>

#include <memory>
#include <optional>
#include <vector>

namespace Fennic {

/// The feature that asks for the filter. Later modes take precedence over earlier ones.
HOST_ENUM(MonochromeMode, None, MemoryDive, Reproduction, SystemMenu)

class MonochromeController final : public Host::Component {
    HOST_TYPE(MonochromeController, Host::Component)

public:
    /// One request. The controller holds it too, so dropping the pointer releases nothing.
    class Handle {
    public:
        Handle(Host::Ref<MonochromeController> controller, MonochromeMode mode, const Host::Color& color,
               float intensity)
            : Mode(mode), Color(color), Intensity(intensity), m_controller(std::move(controller)) {}

        /// Withdraws the request. With the last one the picture is at once as the scene wants it: without the filter,
        /// unless something else has set it. It is harmless to call this twice, or after the controller is gone.
        void Dispose();

        const MonochromeMode Mode;
        Host::Color Color;  // the tint of the drained picture
        float Intensity;    // from 0 (all colours) to 1; a handle at 0 still hides those of lower modes

    private:
        Host::Ref<MonochromeController> m_controller;
    };

    /// How much red, green and blue count towards a pixel's brightness.
    static constexpr glm::vec4 GlayScale{0.299f, 0.587f, 0.114f, 0};

    /// The controller that was created last; empty when there is none.
    static const Host::Ref<MonochromeController>& Instance() { return s_Instance; }

    /// Adds a request. Of two with the same mode, the older one is shown.
    std::shared_ptr<Handle> CreateHandle(MonochromeMode mode, const Host::Color& color = {1, 1, 1},
                                         float intensity = 0);

    /// Returns the oldest handle of this mode, or null.
    std::shared_ptr<Handle> Find(MonochromeMode mode) const;

    /// Writes the strength that the picture has without a handle. Written to the shaders alone, it would not be noticed
    /// while a handle shows the same strength.
    static void SetStrengthOfScene(float strength);

private:
    void OnCreated() override { s_Instance = this; }
    void OnLateFrame() override;
    void OnDestroyed() override { GiveBack(); }  // nobody could do it afterwards

    /// What the shaders draw with.
    struct Filter {
        static Filter Current();
        void Show() const;

        Host::Color color;
        float intensity;
        glm::vec4 weight;
    };

    void Release(const Handle& handle);
    void NoteFilterOfScene();
    void GiveBack();

    static inline Host::Ref<MonochromeController> s_Instance;

    std::vector<std::shared_ptr<Handle>> m_SortedList;  // the highest mode first
    std::optional<Filter> m_shown;                      // what the handles have shown last; empty without them
    Filter m_filterOfScene{};                           // what somebody else has written before, or meanwhile
};

}  // namespace Fennic
