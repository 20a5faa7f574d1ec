/*
 * Brings log messages onto the screen as lines, or keeps them in a queue while it is hidden. Each
 * message waits a frame, is posted as a report if it is an error or an exception, and then goes to
 * the lines or the queue depending on the visibility at that moment. Showing the screen empties
 * the queue through the same path as a live message. Both stores fold a repeat of their latest
 * text into a count and drop their oldest entry beyond the line limit. The text exports read from
 * these stores.
 */
#include "debug/overlay/DebugUILogScreen.h"

#include "debug/overlay/ErrorReport.h"
#include "debug/overlay/LogTexts.h"
#include "host/base/ClampToInt.h"
#include "host/base/DateTime.h"
#include "host/base/Log.h"
#include "host/frame/Waits.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/panel/TextVisual.h"
#include "host/services/Application.h"

#include <fmt/format.h>

#include <filesystem>
#include <fstream>

namespace Fennic::DebugUI {

using Host::LogType;

// ---- A line ----

void DebugUILogComponent::Init(const DebugUILogScreen& parent, std::string text, std::string_view stackTrace,
                               LogType type, int stackCount) {
    constexpr std::size_t LongestHeader = 160;  // bytes; to lay out a whole long message would stall the game
    const Host::Color& color = parent.GetTypeColor(type);

    // Shortens just what is displayed. The full message is kept below, where repeats are compared
    // and exports are made from it.
    m_textHeader->SetText(Abridged(text, LongestHeader));
    m_textHeader->SetColor(color);
    m_textHeader->SetIsBold(parent.GetTypeBold(type));

    m_textMini->SetText(GetFirstStackTrace(stackTrace));
    m_textMini->SetColor(color);
    m_textMini->Self()->SetActive(!stackTrace.empty());

    m_icon->SetSprite(parent.GetTypeSprite(type));
    m_icon->SetColor(color);

    // Moved this late because the header above still reads it.
    m_text = std::move(text);
    m_type = type;
    UpdateBadge(stackCount);
}

void DebugUILogComponent::AddStackCount(int count) {
    // Adds in 64 bits and then clamps, so that a count near the largest `int` stays there instead
    // of overflowing.
    UpdateBadge(Host::ClampToInt(std::int64_t{m_stackCount} + count));
}

void DebugUILogComponent::UpdateBadge(int count) {
    m_stackCount = count;
    // The badge is empty for a single message and reads "99+" from 100 on; the exact count stays
    // in the field for later additions.
    m_textBadge->SetText(count <= 1 ? "" : count > 99 ? "99+" : std::to_string(count));
}

const std::string& DebugUILogComponent::HeaderText() const {
    return m_textHeader->Text();
}

const std::string& DebugUILogComponent::MiniText() const {
    return m_textMini->Text();
}

void DebugUILogComponent::OnSleep() {
    Self()->SetActive(false);
}

// ---- The screen ----

void DebugUILogScreen::OnCreated() {
    // The original and the parent must be set before the first line is created, since creating one
    // passes neither.
    DebugUILogComponent::SetOriginal(m_prefabLogComponent->Self());
    DebugUILogComponent::SetDefaultParent(m_logParent->Place());
    SetVisible(false);
}

void DebugUILogScreen::SetIsLoggingActive(bool isActive) {
    // Ends an earlier subscription first, so that switching on twice does not show each message
    // twice. Switching off leaves the visibility, the lines and the queue as they are.
    m_listening.End();
    if (isActive) {
        m_listening =
            Host::Log::MessagesAsObservable().TakeUntilDestroyed(this).Subscribe([this](const Host::LogMessage& entry) {
                OnLogMessageDelayed({entry.text, entry.source, entry.type}).Forget();
            });
    }
}

void DebugUILogScreen::SetVisible(bool flag) {
    // Hiding is possible at any time, but showing needs active logging.
    if (flag == m_isVisible || (flag && !IsLoggingActive())) {
        return;
    }
    m_isVisible = flag;
    m_canvas->SetEnabled(flag);
    m_logParent->Self()->SetActive(flag);
    if (flag) {
        // The queue is emptied as it is taken, so the next showing does not repeat these messages.
        for (LogStackData& message : std::exchange(m_queuedStackData, {})) {
            OutputLogMessage(std::move(message));
        }
    }
}

// A message can be logged anywhere, also while the panels are drawn: it is no place to make objects.
Host::Task<> DebugUILogScreen::OnLogMessageDelayed(LogStackData message) {
    co_await Host::NextFrame(Lifetime());
    // Reports are posted before the type filter and regardless of visibility. They read the
    // message, so it may be moved away only afterwards.
    if (message.Type == LogType::Error) {
        PostText(message.Condition, "", "Error");
    } else if (message.Type == LogType::Exception) {
        PostText(message.Condition, message.StackTrace, "Exception");
    }
    m_isVisible ? OutputLogMessage(std::move(message)) : AddLogQueue(std::move(message));
}

void DebugUILogScreen::OutputLogMessage(LogStackData message) {
    // Filters on output, not on arrival: queued messages follow the flags in force when the screen
    // is shown.
    if (!m_showFlags.at(IndexOf(message.Type))) {
        return;
    }
    // Compares the text alone, and with the last line alone. A queued message with a count of 5
    // that matches a line with 3 raises that line to 8.
    if (!m_ignoreStack && !m_logObjects.empty() && m_logObjects.back()->DisplayText() == message.Condition) {
        return m_logObjects.back()->AddStackCount(message.StackCount);
    }
    if (message.Type < m_minimumTypeStackTrace) {
        message.StackTrace.clear();
    }
    const auto line = m_logObjects.emplace_back(DebugUILogComponent::Create());
    // A line is switched off when it goes to sleep, so it must be switched on here.
    line->Self()->SetActive(true);
    // Puts the line below the others, wherever a reused one stood before.
    line->Place()->SetSiblingIndex(std::numeric_limits<int>::max());
    line->Init(*this, std::move(message.Condition), message.StackTrace, message.Type, message.StackCount);

    // A call adds at most one line, so removing one is enough. The pool takes the line before the
    // list lets go of it.
    if (std::ssize(m_logObjects) > m_maxLines) {
        DebugUILogComponent::Pool(m_logObjects.front());
        m_logObjects.pop_front();
    }
}

void DebugUILogScreen::AddLogQueue(LogStackData message) {
    if (!m_ignoreStack && !m_queuedStackData.empty() && m_queuedStackData.back().Condition == message.Condition) {
        // A run of equal messages takes one place in the queue, so it does not push out older,
        // different ones.
        ++m_queuedStackData.back().StackCount;
        return;
    }
    m_queuedStackData.push_back(std::move(message));
    if (std::ssize(m_queuedStackData) > m_maxLines) {
        m_queuedStackData.pop_front();
    }
}

void DebugUILogScreen::PostText(const std::string& text, const std::string& stackTrace, const std::string& typeName) {
    // Suppresses immediate repeats: A, A, B, A posts three times. The text is remembered before
    // sending, so a failed post is not tried again by a repeat.
    if (std::exchange(m_lastSendMessageText, text) != text) {
        // A failure is dropped: in the log it would be the next thing to post.
        PostErrorReportAsync(text, stackTrace, typeName).Forget([](const std::exception_ptr&) {});
    }
}

// ---- As text ----

std::vector<std::string> DebugUILogScreen::CreateLogList() const {
    // Holds the displayed lines with their full texts; unlike the text export below, it leaves out
    // queued messages.
    std::vector<std::string> texts;
    for (const auto& line : m_logObjects) {
        texts.push_back(line->DisplayText());
    }
    return texts;
}

std::string DebugUILogScreen::CreateLogText() const {
    std::string text;
    for (const auto& line : m_logObjects) {
        text += fmt::format("{}\n{}\n\n", line->DisplayText(), line->MiniText());
    }
    // Queued messages come after the lines because they arrived later. They have not passed the
    // type filter yet, and their stack traces are still complete.
    for (const LogStackData& message : m_queuedStackData) {
        text += fmt::format("{}\n{}\n\n", message.Condition, message.StackTrace);
    }
    return WithoutMarkup(text);
}

void DebugUILogScreen::DumpLogToFile() const {
    const std::string& folder = Host::Application::UserFolder();
    // The name goes down to the minute, so a second dump within the same minute replaces the
    // first.
    const std::string path = fmt::format("{}/log_{}.txt", folder, Host::DateTime::Now().ToText("yyyy_MM_dd_HHmm"));

    std::error_code shownByTheStream;
    // The error code keeps this from throwing. If the folder is missing, opening the file fails
    // and the check below reports it.
    std::filesystem::create_directories(folder, shownByTheStream);
    std::ofstream file(path, std::ios::binary);
    // Flushing before the test brings out write errors that buffering would otherwise hide until
    // the file closes.
    if (!(file << CreateLogText() << std::flush)) {
        Host::Log::Warning(fmt::format("The log could not be written to {}.", path), this);
    }
}

}  // namespace Fennic::DebugUI
