// A panel in view of the developer that shows the latest log messages, and can write them to a file:
//
//     screen->SetIsLoggingActive(true);               // messages are queued from here on
//     screen->SetVisible(true);                       // the queue becomes lines
//     screen->DumpLogToFile();
//
// A message is taken in the frame after it was logged. Equal messages in a row share one line, which counts them.
// Errors and exceptions are also posted to the developers' chat, if the installation names one; see ErrorReport.h.
#pragma once

#include "foundation/core/PoolObject.h"
#include "host/base/Color.h"
#include "host/base/LogMessage.h"
#include "host/frame/Task.h"

#include <deque>

namespace Host {
class Panel;
class PanelImage;
class PanelRect;
class Sprite;
class TextVisual;
}  // namespace Host

namespace Fennic::DebugUI {

class DebugUILogScreen;

/// One line of the log screen. All lines come from one pool, so there can be only one screen at a time.
class DebugUILogComponent final : public PoolObject<DebugUILogComponent> {
    HOST_TYPE(DebugUILogComponent, PoolObject, HOST_FIELD(m_icon), HOST_FIELD(m_textHeader), HOST_FIELD(m_textMini),
              HOST_FIELD(m_textBadge))

public:
    /// Shows a message in the look that `parent` gives its type. An empty stack trace hides the small text.
    void Init(const DebugUILogScreen& parent, std::string text, std::string_view stackTrace, Host::LogType type,
              int stackCount);

    /// Adds `count` to the number of times that the message was logged. The badge shows that number from 2 on, and
    /// "99+" above 99.
    void AddStackCount(int count);

    /// The whole message, and its type.
    const std::string& DisplayText() const { return m_text; }
    Host::LogType DisplayType() const { return m_type; }

    /// The two texts as they are shown: the beginning of the message on one line, and where the message came from.
    const std::string& HeaderText() const;
    const std::string& MiniText() const;

protected:
    void OnCreate() override {}
    void OnSleep() override;

private:
    void UpdateBadge(int count);

    Host::Ref<Host::PanelImage> m_icon;
    Host::Ref<Host::TextVisual> m_textHeader;
    Host::Ref<Host::TextVisual> m_textMini;  // needs an object of its own
    Host::Ref<Host::TextVisual> m_textBadge;

    std::string m_text;
    Host::LogType m_type = Host::LogType::Log;
    int m_stackCount = 1;
};

class DebugUILogScreen final : public Host::Component {
    HOST_TYPE(DebugUILogScreen, Host::Component, HOST_FIELD(m_prefabLogComponent), HOST_FIELD(m_canvas),
              HOST_FIELD(m_logParent), HOST_FIELD(m_maxLines), HOST_FIELD(m_showFlags), HOST_FIELD(m_typeColor),
              HOST_FIELD(m_typeIsBold), HOST_FIELD(m_typeSprite), HOST_OPERATION(SetVisible),
              HOST_OPERATION(SetIsLoggingActive), HOST_OPERATION(SetLoggingActive), HOST_OPERATION(DumpLogToFile),
              HOST_OPERATION(ClearQueue))

public:
    // ---- Settings ----

    /// Whether the screen listens to the log. It does not at first.
    bool IsLoggingActive() const { return !m_listening.IsOver(); }
    void SetIsLoggingActive(bool isActive);

    /// Has no effect; see `SetIsLoggingActive`.
    void SetLoggingActive(bool /*flag*/) {}

    /// The screen hides itself when it is created, and can be shown only while it listens.
    bool IsVisible() const { return m_isVisible; }
    void SetVisible(bool flag);

    /// While this is on, equal messages in a row are not merged.
    bool IgnoreStack() const { return m_ignoreStack; }
    void SetIgnoreStack(bool isIgnored) { m_ignoreStack = isIgnored; }

    /// Only messages of this type, or of types with a higher number, show where they came from.
    Host::LogType MinimumTypeStackTrace() const { return m_minimumTypeStackTrace; }
    void SetMinimumTypeStackTrace(Host::LogType type) { m_minimumTypeStackTrace = type; }

    const Host::Color& GetTypeColor(Host::LogType type) const { return m_typeColor.at(IndexOf(type)); }
    bool GetTypeBold(Host::LogType type) const { return m_typeIsBold.at(IndexOf(type)); }
    const Host::Ref<Host::Sprite>& GetTypeSprite(Host::LogType type) const { return m_typeSprite.at(IndexOf(type)); }

    // ---- Messages ----

    /// Forgets the messages that wait for the screen to be shown.
    void ClearQueue() { m_queuedStackData.clear(); }

    /// Posts a message to the chat, unless it is the one that was posted last.
    void PostText(const std::string& text, const std::string& stackTrace, const std::string& typeName);

    /// Returns the messages of the lines, the oldest first.
    std::vector<std::string> CreateLogList() const;

    /// Returns the lines and then the queue, each message with its source and without markup.
    std::string CreateLogText() const;

    /// Writes that text to a file such as "log_2024_05_01_1330.txt" in the user folder. A failure is only a warning.
    void DumpLogToFile() const;

protected:
    void OnCreated() override;

private:
    /// A message, and how often it came in a row.
    struct LogStackData {
        std::string Condition;
        std::string StackTrace;
        Host::LogType Type = Host::LogType::Log;
        int StackCount = 1;
    };

    static std::size_t IndexOf(Host::LogType type) { return static_cast<std::size_t>(type); }

    Host::Task<> OnLogMessageDelayed(LogStackData message);
    void OutputLogMessage(LogStackData message);
    void AddLogQueue(LogStackData message);

    Host::Ref<DebugUILogComponent> m_prefabLogComponent;
    Host::Ref<Host::Panel> m_canvas;         // enabled while the screen is visible
    Host::Ref<Host::PanelRect> m_logParent;  // holds the lines; active while the screen is visible
    int m_maxLines = 10;                     // the most lines that are shown, and the most messages that are queued

    // Five entries each, in the order error, assertion, warning, information, exception.
    std::vector<bool> m_showFlags;  // whether the type gets lines at all
    std::vector<Host::Color> m_typeColor;
    std::vector<bool> m_typeIsBold;
    std::vector<Host::Ref<Host::Sprite>> m_typeSprite;

    std::deque<Host::Ref<DebugUILogComponent>> m_logObjects;  // the oldest first
    std::deque<LogStackData> m_queuedStackData;
    std::optional<std::string> m_lastSendMessageText;
    Host::Subscription m_listening;
    bool m_isVisible = true;
    bool m_ignoreStack = false;
    Host::LogType m_minimumTypeStackTrace = Host::LogType::Exception;
};

}  // namespace Fennic::DebugUI
