// Texts that appear character by character, and full panels.
#include "Bench.h"
#include "host/World.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"

using namespace Host;

MEASURE(ColouringOneOf200CharactersAgainstLayingThemOut, "below 0.05") {
    const World world;
    std::string text;
    for (int i = 0; i < 20; ++i) {
        text += "記憶の部屋 word";  // ten characters
    }
    const auto visual = SceneObject::Create("Text")->Add<TextVisual>();
    visual->SetText(text);
    visual->SetWidth(2);
    visual->Characters();
    const std::array<std::uint32_t, 4> colors{};
    float width = 2;
    return Bench::Ratio([&] { visual->SetCharacterColors(100, colors); },
                        [&] {
                            width = 4.1f - width;  // another layout each time
                            visual->SetWidth(width);
                            visual->Characters();
                        });
}
