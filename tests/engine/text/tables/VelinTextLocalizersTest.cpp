/*
 * Checks how the localizers on one sign fill its texts and its sprite, and what they keep when the
 * language changes. SignRig describes the sign and its tables, Speak() switches the language and
 * lets frames pass, and Texts() and Sprite() read the outcome back. The tables have gaps on
 * purpose, so that the behaviour for a missing language or field shows too. Texts() is compared as
 * one string, which makes the order of the objects part of the expectation.
 */
#include "engine/text/tables/VelinTextLocalizers.h"

#include "engine/text/TextTables.h"
#include "engine/text/tables/ParamText.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {
namespace {

/// A sign with all three localizers. It has a sprite for Japanese and English, system texts in English, and window
/// texts in English and French.
struct SignRig : EngineRig {
    SignRig() : EngineRig(WithSign()) {}

    void Speak(Language language) {
        PlayerOptions().LanguageText = language;
        Finish(Host::Frames(6));
    }

    /// Main text, description, detail and system text.
    std::string Texts() const {
        std::string texts;
        for (const auto& visual : sign->Self()->GetAllBelow<Host::TextVisual>()) {
            texts += visual->Text() + "|";
        }
        return texts;
    }

    std::string Sprite() const { return sign->Self()->GetBelow<Host::SpriteVisual>()->GetSprite()->ObjectName(); }

    // The base class is constructed before this member, so the sign already exists when it is
    // looked up.
    Host::Ref<VelinTextLocalizerWindowText> sign = Host::SceneObject::FindFirst<VelinTextLocalizerWindowText>();

private:
    static Platform::RigOptions WithSign() {
        Platform::RigOptions options;
        AddTable(options, "System", "DataBasicText", R"({"m_index": 30010, "m_text": "Yes"})");
        // Row 2 has no m_textSub, which shows that choosing it clears the description left by row
        // 1.
        AddTable(options, "Window/English", "DataWindowText",
                 R"({"m_index": 1, "m_text": "Fish", "m_textSub": "Wet"}, {"m_index": 2, "m_text": "Moon"})");
        AddTable(options, "Window/French", "DataWindowText",
                 R"({"m_index": 1, "m_text": "Poisson", "m_textSub": "Humide"}, {"m_index": 2, "m_text": "Lune"})");
        for (const std::string name : {"Ring", "Tick"}) {
            options.files.emplace_back(name + ".json", R"({"recipe": "disc", "size": 4})");
            // Each entry begins with a comma because it continues a list. The name is used twice,
            // hence the numbered {0}.
            options.catalogue += fmt::format(R"(, {{"address": "{0}", "file": "{0}.json", "type": "Sprite"}})", name);
        }
        // The detail text starts as "-" because a window row has no such field; a "-" that is
        // still there proves that nothing wrote to it. Ring is the sprite for Japanese, Tick the
        // one for English.
        options.objects = R"(, {"$components": [{"$type": "SystemTextController", "m_textDataList": [
                {"Language": "English", "TextData": "Velin/Text/System"}]}]},
            {"$components": [{"$type": "TextVisual"}, {"$type": "VelinTextLocalizerWindowText", "m_defaultIndex": 1,
                "m_textComponentDescription": "#sub", "m_textComponentDetailed": "#detail"}], "$children": [
                {"$id": "sub", "$components": [{"$type": "TextVisual"}]},
                {"$id": "detail", "$components": [{"$type": "TextVisual", "m_text": "-"}]},
                {"$id": "yes", "$components": [{"$type": "TextVisual"},
                    {"$type": "VelinTextLocalizerSystemString", "_textComponent": "#yes", "_textIndex": "Yes"}]},
                {"$id": "mark", "$components": [{"$type": "SpriteVisual"},
                    {"$type": "VelinTextLocalizerSprite", "_renderer": "#mark", "_sprites": ["Ring", "Tick"]}]}]})";
        return options;
    }
};

TEST(VelinTextLocalizers, FollowTheTextLanguageOnceTheEngineIsReady) {
    SignRig rig;
    // Nothing is localized before Start(): three empty texts and the "-", each followed by a bar.
    EXPECT_EQ(rig.Texts(), "||-||");
    rig.Start();
    const struct {
        Language language;
        const char* texts;
        const char* sprite;
    } cases[] = {{Language::English, "Fish|Wet|-|Yes|", "Tick"},
                 {Language::French, "Poisson|Humide|-|TextYes[French]|", "Tick"},
                 {Language::Japanese, "Poisson|Humide|-|TextYes[Japanese]|", "Ring"},
                 {Language::English, "Fish|Wet|-|Yes|", "Tick"}};
    for (const auto& [language, texts, sprite] : cases) {
        rig.Speak(language);
        EXPECT_EQ(rig.Texts(), texts);
        EXPECT_EQ(rig.Sprite(), sprite) << texts;
    }
}

TEST(VelinTextLocalizers, ShowAChosenRowInEachLanguageAndAGivenRowAsItIs) {
    SignRig rig;
    rig.Start();
    rig.Speak(Language::French);
    // The sign remembers the index and not the text: row 2 is chosen in French and reads "Moon" in
    // English.
    rig.sign->SetTextByIndex(2);
    rig.Speak(Language::English);
    EXPECT_EQ(rig.Texts(), "Moon||-|Yes|");

    ParamTextDetailed detailed;
    detailed.SetTextSub("Sub");
    detailed.SetTextMisc("Misc");
    ParamTextBasic basic;
    basic.SetText("Basic");
    // Rows given directly fill just the parts their type has, so Basic replaces the main text and
    // leaves Sub and Misc. Null changes nothing, and a later change of language does not overwrite
    // them.
    rig.sign->SetTextByData(&detailed);
    rig.sign->SetTextByData(&basic);
    rig.sign->SetTextByData(nullptr);
    rig.Speak(Language::French);
    EXPECT_EQ(rig.Texts(), "Basic|Sub|Misc|TextYes[French]|");

    // Back to default row 1 in the current language, without a frame in between. Misc stays, as
    // window rows have no detail.
    rig.sign->ResetText();
    EXPECT_EQ(rig.Texts(), "Poisson|Humide|Misc|TextYes[French]|");
}

}  // namespace
}  // namespace Fennic::Velin
