// Sets how large the player and his avatar are in the world. A larger player reaches further:
//
//     WorldScaler& scaler = VelinManager::Objects()->Scaler();
//     scaler.SetWorldScale(1.7f, false);
//     scaler.SetToDefault();
#pragma once

namespace Fennic::Velin {

class WorldScaler {
public:
    /// Gives the avatar this scale. The player takes it too or, with `isDefaultAvatarScale`, the play scale of the
    /// avatar's row; his eye takes the row's height. Does nothing while the avatar's index has no row.
    void SetWorldScale(float scale, bool isDefaultAvatarScale) const;
    void SetToDefault() const { SetWorldScale(1, true); }

    /// These put the player's present scale aside, and bring it back. They do nothing unless the engine is running.
    void SaveAndSetToDefault();
    void RestoreSaved() const;

private:
    float m_previousWorldScale = 1;
};

}  // namespace Fennic::Velin
