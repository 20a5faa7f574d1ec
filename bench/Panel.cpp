// Texts that appear character by character, and full panels.
#include "host/panel/Panel.h"
#include "Bench.h"
#include "host/World.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/panel/TextVisual.h"

using namespace Host;

// A frame lasts 11.1 ms at 90 pictures a second, so the limit of 0.01 leaves the elements about
// 0.11 ms.
MEASURE(StillPanelOf400ElementsByAHeadsetsFrame, "at most 0.01") {
    constexpr double HeadsetFrame = 1.0 / 90;
    World world;
    const auto panel = SceneObject::Create("Panel")->Add<Panel>();
    const auto frame = [&] { world.Run(0.01); };
    // Measured while the panel is still empty, to be subtracted below; moved after the loops, it
    // would cancel out the very cost in question.
    const double alone = Bench::BestSeconds(frame);
    for (int row = 0; row < 20; ++row) {
        const auto line = SceneObject::Create("Row", panel->Place());
        line->Add<PanelRect>();
        for (int column = 0; column < 20; ++column) {
            const auto cell = SceneObject::Create("Cell", line->Place());
            cell->Add<PanelRect>();
            cell->Add<PanelImage>();
        }
    }
    return (Bench::BestSeconds(frame) - alone) / HeadsetFrame;
}

MEASURE(ColouringOneOf200CharactersAgainstLayingThemOut, "below 0.05") {
    const World world;
    std::string text;
    for (int i = 0; i < 20; ++i) {
        // Five Japanese characters, a space and four letters. In UTF-8 they take 20 bytes, so the
        // text has 200 characters but 400 bytes.
        text += "記憶の部屋 word";  // ten characters
    }
    const auto visual = SceneObject::Create("Text")->Add<TextVisual>();
    visual->SetText(text);
    visual->SetWidth(2);
    // Asks for the layout once beforehand, so that colouring starts from a finished one.
    visual->Characters();
    const std::array<std::uint32_t, 4> colors{};
    float width = 2;
    return Bench::Ratio([&] { visual->SetCharacterColors(100, colors); },
                        [&] {
                            // Goes from 2 to 2.1 and back, so no call repeats the width before it.
                            width = 4.1f - width;  // another layout each time
                            visual->SetWidth(width);
                            visual->Characters();
                        });
}
