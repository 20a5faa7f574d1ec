#include "host/device/WindowDevice.h"

#include "host/base/Errors.h"
#include "host/device/GlDevice.h"
#include "host/device/WindowEvents.h"
#include "host/device/WindowSystems.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/headset/openxr/OpenXrHeadset.h"
#include "host/input/Cursor.h"
#include "host/input/InputDevices.h"
#include "host/panel/TextImage.h"
#include "host/picture/PictureModule.h"
#include "host/services/Application.h"
#include "host/services/Localisation.h"

#include <SDL.h>
#include <fmt/format.h>

namespace Host {
namespace {

/// The window and its place for OpenGL to work.
class Window {
public:
    Window(const std::string& title, glm::ivec2 size, const std::string& systems) {
        if (systems.empty()) {
            Fail("there is no display");
        }
        SDL_SetHint(SDL_HINT_VIDEODRIVER, systems.c_str());
        Check(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 4);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 5);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        if (SDL_Rect screen; SDL_GetDisplayUsableBounds(0, &screen) == 0) {
            size = glm::min(size, glm::ivec2(screen.w, screen.h));
        }
        constexpr auto Anywhere = SDL_WINDOWPOS_CENTERED;
        m_window = SDL_CreateWindow(title.c_str(), Anywhere, Anywhere, size.x, size.y,
                                    SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        m_context = m_window ? SDL_GL_CreateContext(m_window) : nullptr;
        if (!m_context) {
            const std::string error = SDL_GetError();
            Fail(fmt::format("the graphics driver has to offer OpenGL 4.5, and offers {}: {}", OfferedOpenGl(), error));
        }
        SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);  // nobody needs a gamepad: without them it goes on
    }
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    ~Window() { Close(); }

    SDL_Window* Handle() const { return m_window; }

    glm::ivec2 Size() const {
        glm::ivec2 size(0);
        SDL_GL_GetDrawableSize(m_window, &size.x, &size.y);
        return glm::max(size, 1);
    }

    /// The number of pixels in one unit of the window system, which tells mouse positions in its own.
    glm::vec2 Density() const {
        glm::ivec2 size(0);
        SDL_GetWindowSize(m_window, &size.x, &size.y);
        return glm::vec2(Size()) / glm::vec2(glm::max(size, 1));
    }

private:
    /// Returns the version that the driver has instead, such as "3.1 Mesa 22.3.6".
    std::string OfferedOpenGl() {
        SDL_GL_ResetAttributes();
        m_context = m_window ? SDL_GL_CreateContext(m_window) : nullptr;
        return m_context ? reinterpret_cast<const char*>(glGetString(GL_VERSION)) : "none";
    }

    void Check(bool isDone) {
        if (!isDone) {
            Fail(SDL_GetError());
        }
    }

    [[noreturn]] void Fail(std::string cause) {
        Close();
        throw InvalidOperationException(
            fmt::format("No window can be opened ({}); --headless runs the game without one.", cause));
    }

    void Close() {
        SDL_GL_DeleteContext(m_context);
        if (m_window) {
            SDL_DestroyWindow(m_window);
        }
        SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    SDL_Window* m_window = nullptr;
    SDL_GLContext m_context = nullptr;
};

/// Lasts two seconds, whatever the time scale. The device draws it instead of the cameras' picture.
class WindowSplash : public SplashScreen {
public:
    void Begin() override { m_begun = Clock::UnscaledTime(); }
    void Draw() override { m_wantedInFrame = Clock::FrameCount(); }
    bool IsFinished() const override { return Progress() >= 1; }

    /// From 0 to 1.
    float Progress() const { return std::min(static_cast<float>(Clock::UnscaledTime() - m_begun) / 2, 1.0f); }

    /// Whether it is to be drawn in this frame.
    bool IsWanted() const { return m_wantedInFrame == Clock::FrameCount(); }

private:
    double m_begun = 0;
    std::int64_t m_wantedInFrame = -1;
};

class WindowDevice : private Window, public GlDevice {
public:
    WindowDevice(const PictureOptions& options, std::unique_ptr<OpenXrHeadset> headset)
        : Window(options.title, options.size, WindowSystems(headset != nullptr)),
          m_headset(headset && headset->Start() ? std::move(headset) : nullptr),
          m_textWhileNotWorn(options.textWhileNotWorn),
          m_reading(FrameLoop::Running().Add(FrameSlot::Window, [this] { Update(); })),
          m_showing(FrameLoop::Running().AddAfter(FrameSlot::Render, [this] { FillWindow(); })) {
        Application::SetSplash(std::make_unique<WindowSplash>());
        TellKeyLabels();
        if (!m_headset) {
            FollowMonitor();
            ShowFirstPicture();
        }
    }
    ~WindowDevice() override { Application::SetSplash(std::make_unique<SplashScreen>()); }

    glm::ivec2 ShownSize() const override { return m_headset ? m_headset->EyeSize() : Size(); }
    std::span<const EyeView> Eyes() const override { return m_headset ? m_headset->Eyes() : GlDevice::Eyes(); }

    void Show() override {
        GlDevice::Show();
        m_eye = PictureModule::Running().eye;
        m_isPictureNew = true;
        auto* const splash = dynamic_cast<WindowSplash*>(&Application::Splash());  // the game may have its own
        m_hasBegun = m_hasBegun || HasPicture() || (splash && splash->IsWanted());
        if (!m_hasBegun) {
            DrawSplash(0);
        } else if (splash && splash->IsWanted()) {
            DrawSplash(splash->Progress());
        }
        if (m_headset) {
            m_headset->Submit(Picture().Framebuffer());
        }
    }

private:
    /// The first frames may take seconds on a busy machine. Until then, the splash stands at its beginning.
    void ShowFirstPicture() {
        BeginFrame(Size(), 1);
        DrawSplash(0);
        CopyToWindow();
        SDL_PumpEvents();  // some drivers only send the picture together with the next request
    }

    /// Called when the headset has got its pictures: some drivers wait for the monitor here, and would make it late.
    void FillWindow() {
        if (std::exchange(m_isPictureNew, false)) {
            IsWaitingToBeWorn() ? ShowNotice() : CopyToWindow();
        }
    }

    /// An eye's picture has another shape than the window. It fills the window, and loses two of its edges.
    void CopyToWindow() {
        const glm::ivec2 picture = Picture().Size();
        const glm::ivec2 window = Size();
        const float wider = static_cast<float>(window.x) / static_cast<float>(window.y) / Aspect();
        const glm::vec2 shown = glm::min(glm::vec2(wider, 1 / wider), 1.0f);  // the part of either side
        const glm::ivec2 edge(glm::vec2(picture) * (1.0f - shown) / 2.0f);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, Picture().Framebuffer());
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
        glBlitFramebuffer(edge.x, edge.y, picture.x - edge.x, picture.y - edge.y, 0, 0, window.x, window.y,
                          GL_COLOR_BUFFER_BIT, picture == window ? GL_NEAREST : GL_LINEAR);
        SDL_GL_SwapWindow(Handle());
    }

    /// Runtimes let the game wait until its player wears the headset, and the game itself waits until it is tracked. At
    /// first they need a moment.
    bool IsWaitingToBeWorn() {
        constexpr double Patience = 3;  // seconds
        if (!m_headset || (m_headset->isRunning && m_headset->isReady) || m_textWhileNotWorn.IsEmpty()) {
            m_lastWorn = Clock::UnscaledTime();
        }
        return Clock::UnscaledTime() > m_lastWorn + Patience;
    }

    void ShowNotice() {
        constexpr Color Paper(0.08f, 0.09f, 0.12f);
        const std::string text = m_textWhileNotWorn.Text();
        const int width = Size().x;
        if (std::tie(text, width) != std::tie(m_noticeText, m_noticeWidth)) {
            m_noticeText = text;
            m_noticeWidth = width;
            const Image image = DrawTextImage(text, {.fontSize = std::max(width / 40, 16),
                                                     .width = width * 3 / 4,
                                                     .paper = Paper,
                                                     .locale = Localisation::Selected().code});
            m_notice.Resize({image.width, image.height}, 1, GL_RGBA8);
            glTextureSubImage2D(m_notice.Texture(), 0, 0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE,
                                image.pixels.data());
        }
        const glm::ivec2 low = (Size() - m_notice.Size()) / 2;
        const glm::ivec2 high = low + m_notice.Size();
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
        glClearColor(Paper.r, Paper.g, Paper.b, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, m_notice.Framebuffer());
        glBlitFramebuffer(0, 0, m_notice.Size().x, m_notice.Size().y, low.x, low.y, high.x, high.y, GL_COLOR_BUFFER_BIT,
                          GL_NEAREST);
        SDL_GL_SwapWindow(Handle());
    }

    /// The width of the picture divided by its height, as the player sees it.
    float Aspect() const {
        const glm::vec2 size(Picture().Size());
        return m_eye ? m_eye->Aspect() : size.x / size.y;
    }

    /// The drop falls straight ahead of the eye, or in the middle of a flat picture.
    void DrawSplash(float progress) {
        ShaderValues values;
        values.SetFloat("_SplashTime", progress);
        values.SetFloat("_SplashAspect", Aspect());
        values.SetVector("_SplashCentre", {m_eye ? m_eye->Centre() : glm::vec2(0.5f), 0, 0});
        DrawOver(Picture(), "Splash", &values);
    }

    void Update() {
        SDL_Event event;
        while (SDL_PollEvent(&event)) {
            Take(event);
        }
        FollowCursor();
        // The headset paces the frames, and must not wait for the monitor as well. A window alone always follows the
        // monitor: whatever the game asks for, its pictures would stutter otherwise.
        if (const int wanted = m_headset ? 0 : std::max(Application::VerticalSync(), 1); m_verticalSync != wanted) {
            m_verticalSync = wanted;
            SDL_GL_SetSwapInterval(m_verticalSync);
        }
    }

    void Take(const SDL_Event& event) {
        if (event.type == SDL_QUIT) {
            Application::Quit();
        } else if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
            FollowFocus(true);
        } else if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
            FollowFocus(false);
        } else if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_DISPLAY_CHANGED) {
            FollowMonitor();
        } else if (event.type == SDL_KEYMAPCHANGED) {
            TellKeyLabels();
        } else if (event.type == SDL_CONTROLLERDEVICEADDED) {
            SDL_GameControllerOpen(event.cdevice.which);  // from now on it sends events
        } else if (event.type == SDL_CONTROLLERDEVICEREMOVED) {
            SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
        }
        if (const auto told = ToDeviceEvent(event, Size().y, Density())) {
            InputDevices::Running().Receive(*told);
        }
    }

    static void TellKeyLabels() {
        for (const KeyLabelEvent& label : ReadKeyLabels()) {
            InputDevices::Running().Receive(label);
        }
    }

    /// A player with a headset does not see which window has the focus.
    void FollowFocus(bool hasFocus) const {
        if (!m_headset) {
            Application::SetHasFocus(hasFocus);
        }
    }

    /// Each frame waits for the monitor by itself. The usual rate only holds back a driver that does not wait, so it is
    /// a little higher: a lower one would skip a picture of the monitor now and then.
    void FollowMonitor() const {
        constexpr int Margin = 5;
        SDL_DisplayMode mode{};
        if (!m_headset && SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(Handle()), &mode) == 0 &&
            mode.refresh_rate > 0) {
            Application::SetUsualFrameRate(mode.refresh_rate + Margin);
        }
    }

    void FollowCursor() {
        if (const SDL_bool isLocked = Cursor::IsLocked() ? SDL_TRUE : SDL_FALSE;
            SDL_GetRelativeMouseMode() != isLocked) {
            SDL_SetRelativeMouseMode(isLocked);
        }
        if (const int shown = Cursor::IsVisible() ? SDL_ENABLE : SDL_DISABLE; SDL_ShowCursor(SDL_QUERY) != shown) {
            SDL_ShowCursor(shown);
        }
    }

    std::unique_ptr<OpenXrHeadset> m_headset;  // null for mouse and keyboard
    std::optional<EyeView> m_eye;              // whose picture was drawn last; none for a flat picture
    bool m_isPictureNew = false;               // whether the window has yet to show it
    bool m_hasBegun = false;                   // whether the game has shown anything
    int m_verticalSync = -1;

    // What the window says while nobody wears the headset, as it was drawn last.
    TextRef m_textWhileNotWorn;
    std::string m_noticeText;
    int m_noticeWidth = 0;
    GlCanvas m_notice;
    double m_lastWorn = 0;  // in real seconds since the start

    Subscription m_reading;
    Subscription m_showing;  // in its slot, it comes after the headset's end of the frame
};

}  // namespace

std::unique_ptr<DrawDevice> OpenWindowDevice(const PictureOptions& options) {
    return std::make_unique<WindowDevice>(options, options.wantsHeadset ? OpenXrHeadset::Find(options.title) : nullptr);
}

}  // namespace Host
