// Simulates a computer with a display and an OpenXR runtime while this object exists. It has a virtual X server, the
// test runtime, and the validation layer between the runtime and the game.
//
//     TestComputer computer;
//     TestWorld world({.picture = TestComputer::Window()});
//     computer.runtime.head.position.z = -1;
#pragma once

#include "host/base/Errors.h"
#include "host/base/ScratchFolder.h"
#include "host/device/Devices.h"
#include "host/headset/openxr/runtime/TestRuntime.h"

#include <dlfcn.h>
#include <fcntl.h>
#include <fmt/format.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>

class TestComputer {
public:
    explicit TestComputer(bool isValidated = true) {
        runtime = {};  // the loader keeps the library, and the library its state
        StartDisplay();
        Dl_info library{};
        dladdr(reinterpret_cast<void*>(&TestRuntime::Current), &library);
        std::ofstream(Manifest()) << fmt::format(
            R"({{"file_format_version": "1.0.0", "runtime": {{"library_path": "{}"}}}})", library.dli_fname);
        setenv("XR_RUNTIME_JSON", Manifest().c_str(), 1);
        setenv("XR_ENABLE_API_LAYERS", isValidated ? "XR_APILAYER_LUNARG_core_validation" : "", 1);
        setenv("XR_CORE_VALIDATION_EXPORT_TYPE", "text", 1);
        setenv("XR_CORE_VALIDATION_FILE_NAME", Report().c_str(), 1);
    }
    TestComputer(const TestComputer&) = delete;
    TestComputer& operator=(const TestComputer&) = delete;

    ~TestComputer() {
        kill(m_display, SIGTERM);
        waitpid(m_display, nullptr, 0);
    }

    static Host::PictureOptions Window(int size = 64) {
        return {.device = Host::PictureDevice::Window, .size = {size, size}, .wantsHeadset = true};
    }

    /// Returns the path of the file by which the OpenXR loader finds the runtime.
    std::string Manifest() const { return m_files.Path() / "runtime.json"; }

    /// Returns all calls that the runtime has refused, and all complaints of the validation layer.
    std::string Complaints() const {
        std::string complaints = fmt::format("{}", fmt::join(runtime.refusals, "; "));
        std::ifstream report(Report());
        for (std::string line; std::getline(report, line);) {
            if (!line.contains("[VALID_DEBUG")) {  // so some versions of the layer tell when they start and end
                complaints += "\n" + line;
            }
        }
        return complaints;
    }

    TestRuntime& runtime = TestRuntime::Current();

private:
    std::string Report() const { return m_files.Path() / "validation.txt"; }

    /// Starts the X server. It chooses a free display number, and writes it into the pipe once it is ready.
    void StartDisplay() {
        int ends[2] = {};
        if (pipe(ends) != 0) {
            throw Host::InvalidOperationException("There is no pipe for the virtual display.");
        }
        const std::string writingEnd = std::to_string(ends[1]);
        m_display = fork();
        if (m_display == 0) {
            prctl(PR_SET_PDEATHSIG, SIGTERM);
            dup2(open("/dev/null", O_WRONLY), STDERR_FILENO);  // it prints an error for each number that is in use
            execlp("Xvfb", "Xvfb", "-displayfd", writingEnd.c_str(), "-screen", "0", "320x240x24", "-noreset", nullptr);
            _exit(1);
        }
        close(ends[1]);
        std::string name = ":";
        for (char digit = 0; read(ends[0], &digit, 1) == 1 && digit != '\n';) {
            name += digit;
        }
        close(ends[0]);
        setenv("DISPLAY", name.c_str(), 1);
        unsetenv("SDL_VIDEODRIVER");
    }

    Host::ScratchFolder m_files;
    pid_t m_display = 0;
};
