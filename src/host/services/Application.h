// Facts about the running program and its machine, and the control over its end, focus and frame rate:
//
//     m_version->SetText("version " + Host::Application::Facts().version);
//     if (Host::Application::IsOn(Host::Platform::Android)) ...
//
// The host fills the facts when it starts; tests set them as they need them.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/types/Enum.h"

#include <memory>
#include <string>
#include <string_view>

namespace Host {

template <class T>
class ReadOnlyValue;

HOST_ENUM(Platform, Linux, Windows, Android)

struct ApplicationFacts {
    std::string version = "1.0.0";
    int buildNumber = 1;
    Platform platform = Platform::Linux;
    std::string deviceLanguage = "en";  // such as "ja" or "zh-TW"
    bool keepsFocus = false;            // for runs that nobody watches: the program never loses the focus

    // Folders, without a separator at the end.
    std::string userFolder = {};       // saves, settings and logs of this player
    std::string contentFolder = {};    // the story
    std::string streamingFolder = {};  // large files that are read piece by piece, such as sound banks
};

/// The picture that is shown before the first scene. This base class is for programs without a window: it finishes at
/// once.
class SplashScreen {
public:
    virtual ~SplashScreen() = default;
    virtual void Begin() {}
    virtual void Draw() {}
    virtual bool IsFinished() const { return true; }
};

namespace Application {

/// Returns the platform, the device's language and a folder for this player, as the system reports them.
ApplicationFacts FactsOfThisMachine();

/// Starts over with these facts: running, in focus and not paused.
void Start(ApplicationFacts facts);
const ApplicationFacts& Facts();

bool IsOn(Platform platform);
std::string PlatformName();

const std::string& UserFolder();
const std::string& ContentFolder();
const std::string& StreamingFolder();

/// Ends the program after this frame.
void Quit();

/// Ends the program after this frame because it cannot go on. Logs the reason, which is for the player to read.
void Fail(std::string reason);

/// Returns the first reason that was given to `Fail`. Empty if the program has not failed.
const std::string& Failure();

/// Whether the program has not been told to end yet. After that, nothing should be created on demand any more.
bool IsRunning();

/// Whether the program has the player's attention. The window or headset sets this.
ReadOnlyValue<bool> HasFocus();
void SetHasFocus(bool hasFocus);

/// Whether the system has paused the program.
ReadOnlyValue<bool> IsPaused();
void SetIsPaused(bool isPaused);

/// The frames per second to aim for. -1 means the usual rate.
int TargetFrameRate();
void SetTargetFrameRate(int framesPerSecond);

/// The usual rate: that of a headset, 72, unless a window knows its monitor's.
int UsualFrameRate();
void SetUsualFrameRate(int framesPerSecond);

/// The number of screen refreshes that each frame waits for. At 0 it does not wait, unless there is only a window to
/// look at.
int VerticalSync();
void SetVerticalSync(int refreshes);

SplashScreen& Splash();
void SetSplash(std::unique_ptr<SplashScreen> splash);

/// Shows a web page in the player's browser, and returns whether one took it. Anything but an http or https address is
/// refused with a warning.
Task<bool> OpenLink(std::string address, CancellationToken token = {});

}  // namespace Application
}  // namespace Host
