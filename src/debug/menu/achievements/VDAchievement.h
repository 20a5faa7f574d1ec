// A panel of the debug screen that lists the story's achievements, each with a locked or an unlocked icon. Its button
// unlocks the chosen one through the achievement service, as the game would, and that cannot be taken back.
//
// The list is built once, shortly after the engine is ready. It stays empty when the service gives no answer.
#pragma once

#include "debug/menu/VDLists.h"
#include "game/menus/achievements/IAchievementUnlocker.h"

#include <set>

namespace Host {
class PanelImage;
}

namespace Fennic::Solvane::Achievement {
class DataAchievementElementList;
}

namespace Fennic::Velin::VelinDebug {

/// The entry of one achievement.
class VDAchievementElementButton final : public BaseVDToggleButton, public Solvane::Achievement::IAchievementElement {
    HOST_TYPE(VDAchievementElementButton, BaseVDToggleButton, HOST_FIELD(m_imageLocked), HOST_FIELD(m_imageUnlocked),
              HOST_OPERATION(SetUnlockedFlag))

public:
    int Id() const override { return AchievementElement->Id(); }

    /// Shows one of the two icons.
    void SetUnlockedFlag(bool flag);

    Solvane::Achievement::Element AchievementElement;

private:
    Host::Ref<Host::PanelImage> m_imageLocked;
    Host::Ref<Host::PanelImage> m_imageUnlocked;
};

class VDAchievement final : public Host::Component {
    HOST_TYPE(VDAchievement, Host::Component, HOST_FIELD(m_prefabAchievementElement),
              HOST_FIELD(m_dataAchievementElementList), HOST_FIELD(m_rectListPanel), HOST_FIELD(m_toggleGroupElement),
              HOST_FIELD(m_textDespHeader), HOST_FIELD(m_textDespBody), HOST_FIELD(m_groupDivision),
              HOST_FIELD(m_buttonUnlock))

    using Element = Solvane::Achievement::Element;

protected:
    void OnCreated() override;

private:
    Host::Task<> MakeInstancesAsync();
    void CreateElementInstance(const Element& element, bool isUnlocked);
    void MarkUnlocked(int id);
    void OnSelectIndex(int index);
    void UnlockChosen() const;

    Host::Ref<VDAchievementElementButton> m_prefabAchievementElement;
    Host::Ref<Solvane::Achievement::DataAchievementElementList> m_dataAchievementElementList;  // without duplicate ids
    Host::Ref<Host::PanelRect> m_rectListPanel;  // the parent of the entries
    Host::Ref<Host::ToggleGroup> m_toggleGroupElement;
    Host::Ref<Host::TextVisual> m_textDespHeader;
    Host::Ref<Host::TextVisual> m_textDespBody;
    int m_groupDivision = 100000;  // only for the colours of the labels; see `GetColorByIndex`
    Host::Ref<Host::Button> m_buttonUnlock;

    std::map<int, Element> m_dictElements;  // by id
    std::map<int, Host::Ref<VDAchievementElementButton>> m_entries;
    std::set<int> m_unlockedSinceAsking;
    int m_currentSelectIndex = 0;  // the chosen id
};

}  // namespace Fennic::Velin::VelinDebug
