// Returns state ids in a cycle, for animators that switch between states to restart a motion.
#pragma once

namespace Fennic::Velin {

class CharaAnimMotionParamsHolder {
public:
    /// Sets the number of ids in the cycle. With 0 the ids keep counting up; with -1 every id is 0.
    void SetMaxState(int max) { m_maxState = max; }
    void SetLastStateId(int id) { m_lastStateId = id; }

    int GetNextId() {
        const int next = m_lastStateId + 1;
        m_lastStateId = m_maxState == 0 ? next : m_maxState == -1 ? 0 : next % m_maxState;
        return m_lastStateId;
    }

private:
    int m_lastStateId = 0;
    int m_maxState = 2;
};

}  // namespace Fennic::Velin
