// Notices what spoils the game for any player, so that a playthrough fails whatever its script asks for: he falls, or
// for too long he sees a single colour, the dark edges of a vignette, or the loading sign.
#pragma once

#include "app/playthrough/IPlayedGame.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane {

class PlayerWatch {
public:
    explicit PlayerWatch(IPlayedGame& game) : m_game(game) {}

    /// Looks at the frame that has just run. Throws `TimeoutException` if something has lasted too long.
    void Check();

private:
    /// Adds up how long something has lasted without a break.
    static void Note(double& seconds, bool isSo, double longest, const char* what);

    /// `step` is the way of his feet in this frame.
    void NoteFall(const glm::vec3& step);

    bool SeesOneColour();
    glm::vec3 StepOfFeet();

    IPlayedGame& m_game;

    // How long each of them has lasted, in seconds.
    double m_oneColour = 0;
    double m_narrowed = 0;
    double m_loading = 0;
    double m_falling = 0;

    double m_sinceLook = 0;  // seconds since he last looked at the picture
    bool m_hasSeenOneColour = false;
    glm::vec3 m_feet{0};  // where they were in the last frame
    glm::vec3 m_edge{0};  // where they were when the fall began
};

}  // namespace Fennic::Solvane
