// Hands out state ids in turn, for animators that alternate between states to restart a motion.
#pragma once

namespace Fennic::Velin {

class CharaAnimMotionParamsHolder {
public:
    /// How many ids there are. With 0 they count on without end, and with -1 every id is 0.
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
