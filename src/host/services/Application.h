// What the running program knows of itself and of the machine:
//
//     m_version->SetText("version " + Host::Application::Facts().version);
//     if (Host::Application::IsOn(Host::Platform::Android)) ...
//
// The host fills the facts when it starts; tests set them as they need them.
#pragma once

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
    bool keepsFocus = false;            // for a run that nobody watches: it never loses the focus

    // Folders, without a separator at the end.
    std::string userFolder = {};       // saves, settings and logs of this player
    std::string contentFolder = {};    // the story
    std::string streamingFolder = {};  // large files that are read piece by piece, such as sound banks
};

/// The picture before the first scene. This one is of a program without a window: it has finished at once.
class SplashScreen {
public:
    virtual ~SplashScreen() = default;
    virtual void Begin() {}
    virtual void Draw() {}
    virtual bool IsFinished() const { return true; }
};

namespace Application {

/// The platform, the device's language and a folder for this player, as the system has them.
ApplicationFacts FactsOfThisMachine();

/// Begins anew with these facts: running, in focus and not paused.
void Start(ApplicationFacts facts);
const ApplicationFacts& Facts();

bool IsOn(Platform platform);
std::string PlatformName();

const std::string& UserFolder();
const std::string& ContentFolder();
const std::string& StreamingFolder();

/// How the program has ended. The value is its exit code.
enum class Outcome { Succeeded = 0, Failed = 1 };

/// Ends the program after this frame. Once it has failed, a later call does not change that.
void Quit(Outcome outcome = Outcome::Succeeded);
Outcome GetOutcome();

/// False from `Quit()` on, so that nothing is made on demand while everything closes.
bool IsRunning();

/// Does the player look at the program? The window or headset sets it.
ReadOnlyValue<bool> HasFocus();
void SetHasFocus(bool hasFocus);

/// Does the system hold the program back?
ReadOnlyValue<bool> IsPaused();
void SetIsPaused(bool isPaused);

/// Frames per second to aim for; -1 is the usual rate of a headset, 72.
int TargetFrameRate();
void SetTargetFrameRate(int framesPerSecond);

/// How many refreshes of the screen a frame waits for; 0 does not wait.
int VerticalSync();
void SetVerticalSync(int refreshes);

SplashScreen& Splash();
void SetSplash(std::unique_ptr<SplashScreen> splash);

/// Shows a web page in the player's browser. Anything but an http or https address is refused with a warning.
void OpenLink(const std::string& address);

}  // namespace Application
}  // namespace Host
