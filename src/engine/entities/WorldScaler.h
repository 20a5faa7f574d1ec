// Sets how large the player and his avatar are in the world. A larger player reaches further:
//
//     WorldScaler& scaler = VelinManager::Objects()->Scaler();
//     scaler.SetWorldScale(1.7f, false);
//     scaler.SetToDefault();
//
// Putting on an avatar sets the default as well.
#pragma once

namespace Fennic::Velin {

class WorldScaler {
public:
    /// Scales the avatar and the player. With `isDefaultAvatarScale` the player gets the play scale of the avatar's row
    /// in the character table instead of `scale`. His eye height always comes from that row. Does nothing if there is
    /// no such row.
    void SetWorldScale(float scale, bool isDefaultAvatarScale) const;
    void SetToDefault() const { SetWorldScale(1, true); }

    /// Remembers the player's current scale, and calls `SetToDefault`. Does nothing unless the engine is running.
    void SaveAndSetToDefault();
    /// Sets the scale that `SaveAndSetToDefault` has remembered. Does nothing unless the engine is running.
    void RestoreSaved() const;

private:
    float m_previousWorldScale = 1;
};

}  // namespace Fennic::Velin
