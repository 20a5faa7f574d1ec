// A visitor who does whatever comes to his mind. He stays for two minutes, or for as many as VISIT_MINUTES says.
#include "TestVisit.h"
#include "host/input/InputDevices.h"

#include <array>
#include <fstream>
#include <random>

#include <unistd.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

namespace Fennic::Solvane::Visit {
namespace {

#if __has_feature(address_sanitizer)

/// What is allocated: the sanitizer gives nothing back to the machine for a while.
double Megabytes() {
    return static_cast<double>(__sanitizer_get_current_allocated_bytes()) / (1 << 20);
}

#else

/// What the process takes up of the machine's memory.
double Megabytes() {
    std::ifstream file("/proc/self/statm");
    double all = 0;
    double resident = 0;
    file >> all >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

#endif

class Whims {
public:
    /// Now and then presses or releases one of the keys and buttons that mean something, and looks elsewhere.
    void Follow() {
        constexpr std::array Keys{std::pair{4, 'a'},  std::pair{7, 'd'},  std::pair{22, 's'}, std::pair{26, 'w'},
                                  std::pair{23, 't'}, std::pair{27, 'x'}, std::pair{43, '\t'}};
        const std::size_t one = Number(400);
        if (one < Keys.size()) {
            const auto [key, character] = Keys[one];
            Do(Host::KeyEvent{.key = static_cast<std::uint16_t>(key),
                              .character = static_cast<char32_t>(character),
                              .isDown = Toggle(one)});
        } else if (one < 20) {
            const auto button = one % 2 ? Host::MouseButton::Left : Host::MouseButton::Right;
            Do(Host::MouseButtonEvent{.button = button, .isDown = Toggle(Keys.size() + one % 2)});
        } else if (one < 60) {
            Do(Host::MouseMoveEvent{.delta = {Number(161) - 80.0f, Number(41) - 20.0f}});
        }
    }

private:
    static void Do(const Host::DeviceEvent& event) { Host::InputDevices::Running().Receive(event); }

    std::size_t Number(std::size_t count) { return m_random() % count; }
    bool Toggle(std::size_t which) { return m_areDown[which] = !m_areDown[which]; }

    std::mt19937 m_random{20261226};
    std::array<bool, 9> m_areDown{};
};

void StayRestless(TestVisit& visit, Whims& whims, int minutes) {
    for (int frame = 0; frame < minutes * 3600; ++frame) {
        whims.Follow();
        visit.RunFrame();
    }
}

TEST(Visit, CanGoOnForLong) {
    const TestContent saves{};
    TestVisit visit(saves.Folder());
    Whims whims;
    StayRestless(visit, whims, 1);
    const double afterOneMinute = Megabytes();
    const char* const minutes = std::getenv("VISIT_MINUTES");
    StayRestless(visit, whims, (minutes ? std::atoi(minutes) : 2) - 1);
    EXPECT_LT(Megabytes(), afterOneMinute + 2);
}

TEST(Visit, LeavesNoObjectBehind) {
    const TestContent saves{};
    std::multimap<std::string, std::weak_ptr<Host::Object>> objects;
    {
        TestVisit visit(saves.Folder());
        visit.Play(TestVisit::Shipped("chapters/evening/first_visit.txt", "click: GoodNight"));
        for (const auto& component : Host::SceneObject::FindAll<Host::Component>(Host::Inactive::Include)) {
            objects.emplace(Host::TypeOf(*component).Name(), component->weak_from_this());
            objects.emplace(component->ObjectName(), component->Self()->weak_from_this());
        }
    }
    EXPECT_GT(objects.size(), 100u);
    for (const auto& [name, memory] : objects) {
        EXPECT_TRUE(memory.expired()) << name;
    }
}

}  // namespace
}  // namespace Fennic::Solvane::Visit
