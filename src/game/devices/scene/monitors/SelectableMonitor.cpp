/*
 * Lets a hand choose a line on a monitor by touch, and marks the touched line with a cursor. An
 * area reacts only to its own target: the entering hand takes the cursor, and leaving, completion
 * or deactivation gives it back. Areas that refer to the same cursor share its list of touches, so
 * each `Take` needs one matching `Leave`.
 */
#include "game/devices/scene/monitors/SelectableMonitor.h"

#include "foundation/math/TransformExtension.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Solvane::MonitorInteraction {

// ---- The cursor ----

void MonitorCursor::SetIndex(int index) {
    const auto locations = m_cursorLocationRoot->Children();
    if (index < 0 || index >= std::ssize(locations)) {
        throw Host::ArgumentOutOfRangeException("index", std::to_string(index),
                                                fmt::format("\"{}\" has no cursor location {}.", ObjectName(), index));
    }
    m_cursor->SetParent(locations[index], false);
    TransformExtension::ResetLocal(*m_cursor);
    m_cursor->Self()->SetActive(true);
}

void MonitorCursor::DisableCursor() {
    if (m_cursor) {
        m_cursor->Self()->SetActive(false);
    }
}

void MonitorCursor::Take(int index) {
    // This comes first because it throws for a bad index, which then never enters the list.
    SetIndex(index);
    m_taken.push_back(index);
}

void MonitorCursor::Leave(int index) {
    // Only one entry is removed, so a line touched by two hands stays marked until both have left.
    // After touches of 1 and 2, leaving 1 keeps the cursor at 2, while leaving 2 moves it back to
    // 1.
    if (const auto found = std::ranges::find(m_taken, index); found != m_taken.end()) {
        m_taken.erase(found);
    }
    m_taken.empty() ? DisableCursor() : SetIndex(m_taken.back());
}

// ---- The areas ----

void SelectableMonitor::OnCreated() {
    if (!m_target) {
        Self()->SetActive(false);
    }
}

bool SelectableMonitor::IsTarget(const Host::Ref<Host::Collider>& other) const {
    return other && m_target == other->Self();
}

void SelectableMonitor::OnEntered(const Host::Ref<Host::Collider>& other) {
    if (!IsTarget(other)) {
        return;
    }
    if (m_vibrationType == VibrationType::Start || m_vibrationType == VibrationType::StartAndComplete) {
        Vibrate();
    }
    // Set before the event is raised, so that a handler which deactivates this area still leads to
    // an exit.
    m_isHolding = true;
    m_cursor->Take(m_cursorIndex);
    m_onEnterEvent.Invoke();
}

void SelectableMonitor::OnFrame() {
    if (m_isHolding && m_vibrationType == VibrationType::Hold) {
        Vibrate();
    }
}

void SelectableMonitor::OnLeft(const Host::Ref<Host::Collider>& other) {
    // After `OnComplete` the hand is still on the area, and its real departure must not exit a
    // second time.
    if (m_isHolding && IsTarget(other)) {
        Exit();
    }
}

// An area that is switched off under the hand never hears that the hand has left.
void SelectableMonitor::OnDisabled() {
    if (m_isHolding && m_cursor) {
        Exit();
    }
}

void SelectableMonitor::OnComplete() {
    Exit();
    if (m_vibrationType == VibrationType::StartAndComplete) {
        Vibrate();
    }
}

void SelectableMonitor::Exit() {
    // Cleared first, so that an exit handler which deactivates this area does not come back here
    // through `OnDisabled`.
    m_isHolding = false;
    m_cursor->Leave(m_cursorIndex);
    m_onExitEvent.Invoke();
}

void SelectableMonitor::Vibrate() {
    Platform::VRPlatformManager::Platform()->Vibrate(m_handToVibrate, m_vibrationDuration, m_vibrationAmplitude,
                                                     m_vibrationFrequency);
}

}  // namespace Fennic::Solvane::MonitorInteraction
