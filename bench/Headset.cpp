// What the second eye costs.
#include "Bench.h"
#include "TestWorld.h"
#include "host/headset/openxr/TestComputer.h"
#include "host/picture/PictureFixtures.h"

MEASURE(FrameOfTwoEyesAgainstOnePictureOfTheirSize, "at most 2") {
    using namespace Host;
    // Declared before the world, so the computer is there when the world starts and until it has
    // ended.
    TestComputer computer(/*isValidated=*/false);
    TestWorld world({.picture = TestComputer::Window()});
    AddCamera();
    const auto material = std::make_shared<Material>(Shader::Find("Unlit"));
    for (int box = 0; box < 400; ++box) {
        // The boxes form a wall of 20 by 20, with x and y from -10 to 9. Box 45, for example,
        // stands at x = -5 and y = -8.
        AddBox({box % 20 - 10, box / 20 - 10, 30}, material, 0.5f);
    }
    const auto runFrame = [&](bool isWorn) {
        computer.runtime.shouldRender = isWorn;  // otherwise the window alone gets a picture
        world.Run();
    };
    return Bench::Ratio([&] { runFrame(true); }, [&] { runFrame(false); });
}
