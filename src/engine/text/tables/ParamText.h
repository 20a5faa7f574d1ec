// The rows of the text tables. Every row has an index and a text; window and choice rows add a description, and
// scenario lines add their speaker and voice:
//
//     { "m_index": 110101, "m_targetCharacter": 1, "m_text": "Good evening." }
//
// The index of a scenario line is also the name of its voice cue and its lip-sync clip, so it must be unique across all
// tables.
#pragma once

#include "host/objects/types/Type.h"

#include <string>
#include <utility>

namespace Fennic::Velin {

class BaseParamText {
    HOST_TYPE(BaseParamText, void, HOST_FIELD(m_index), HOST_FIELD(m_text))

public:
    virtual ~BaseParamText() = default;

    /// The index under which the row is looked up in its table.
    int Index() const { return m_index; }
    void SetIndex(int index) { m_index = index; }

    /// The main text. It may contain the markup of `Host::TextVisual`.
    const std::string& Text() const { return m_text; }
    void SetText(std::string text) { m_text = std::move(text); }

    /// Calculates the fields that depend on others.
    virtual void Setup() {}

    virtual std::string ToString() const;

private:
    int m_index = 0;
    std::string m_text;
};

/// A system text or a mission text.
class ParamTextBasic final : public BaseParamText {
    HOST_TYPE(ParamTextBasic, BaseParamText)
};

/// A text with a key, which is a name instead of a number.
class ParamTextKey final : public BaseParamText {
    HOST_TYPE(ParamTextKey, BaseParamText, HOST_FIELD(m_key))

public:
    const std::string& Key() const { return m_key; }
    void SetKey(std::string key) { m_key = std::move(key); }

private:
    std::string m_key;
};

/// A text with a key and a description.
class BaseParamTextDescriptions : public BaseParamText {
    HOST_TYPE(BaseParamTextDescriptions, BaseParamText, HOST_FIELD(m_textSub), HOST_FIELD(m_key))

public:
    /// The description below the main text.
    const std::string& TextSub() const { return m_textSub; }
    void SetTextSub(std::string text) { m_textSub = std::move(text); }

    const std::string& Key() const { return m_key; }
    void SetKey(std::string key) { m_key = std::move(key); }

    std::string ToString() const override;

private:
    std::string m_textSub;
    std::string m_key;
};

/// A window text or a choice text.
class ParamTextDescriptions final : public BaseParamTextDescriptions {
    HOST_TYPE(ParamTextDescriptions, BaseParamTextDescriptions)
};

/// A text with a description and a third, detailed text.
class ParamTextDetailed final : public BaseParamTextDescriptions {
    HOST_TYPE(ParamTextDetailed, BaseParamTextDescriptions, HOST_FIELD(m_textMisc))

public:
    const std::string& TextMisc() const { return m_textMisc; }
    void SetTextMisc(std::string text) { m_textMisc = std::move(text); }

    std::string ToString() const override;

private:
    std::string m_textMisc;
};

/// A line of the story.
class ParamTextScenario final : public BaseParamText {
    HOST_TYPE(ParamTextScenario, BaseParamText, HOST_FIELD(m_targetCharacter), HOST_FIELD(m_overrideVoiceID),
              HOST_FIELD(m_isIgnoreVoice), HOST_FIELD(m_overrideVoiceIDString))

public:
    /// The speaker's character index. 0, the default, is the narrator; a line with -1 has no name and no voice.
    int TargetCharacter() const { return m_targetCharacter; }
    void SetTargetCharacter(int index) { m_targetCharacter = index; }
    bool HasAnyChara() const { return m_targetCharacter != -1; }

    /// The number of the voice cue that replaces the line's own cue; -1 for none.
    int OverrideVoiceID() const { return m_overrideVoiceID; }
    void SetOverrideVoiceID(int id) { m_overrideVoiceID = id; }
    bool HasOverrideVoice() const { return m_overrideVoiceID != -1; }

    /// `OverrideVoiceID` as text, as of the last `Setup`.
    const std::string& OverrideVoiceIDString() const { return m_overrideVoiceIDString; }

    /// Whether the line is shown without its voice.
    bool IsIgnoreVoice() const { return m_isIgnoreVoice; }
    void SetIsIgnoreVoice(bool isIgnored) { m_isIgnoreVoice = isIgnored; }

    /// Whether the line is shown even when subtitles are hidden, because the replaced voice says something else.
    bool IsForceSubtitle() const { return HasOverrideVoice(); }

    /// Whether this is a bonus line, which never waits for the player's input.
    bool IsCloudFindingBonus() const { return Index() >= 320'000'000 && Index() < 330'000'000; }

    void Setup() override { m_overrideVoiceIDString = std::to_string(m_overrideVoiceID); }
    std::string ToString() const override;

private:
    int m_targetCharacter = 0;
    int m_overrideVoiceID = -1;
    bool m_isIgnoreVoice = false;
    std::string m_overrideVoiceIDString;
};

// ---- Names for rows that a caller may change, and for rows that it may only read ----

using IParamText = BaseParamText;
using IParamTextKey = ParamTextKey;
using IParamTextDescriptions = BaseParamTextDescriptions;
using IParamTextScenario = ParamTextScenario;

using IReadOnlyParamText = const IParamText;
using IReadOnlyParamTextKey = const IParamTextKey;
using IReadOnlyParamTextDescriptions = const IParamTextDescriptions;
using IReadOnlyParamTextScenario = const IParamTextScenario;

}  // namespace Fennic::Velin
