// A panel of the debug screen that starts the game at any node of the story. It lists the storyline's nodes under
// numbered tabs, describes the chosen one, and starts a game there with the presets of that chapter. The list is built
// once, shortly after the engine is ready.
//
// Obsolete and deleted nodes are not listed, but can be reached by the button of a node that leads to them.
#pragma once

#include "debug/menu/VDLists.h"
#include "host/objects/AuthoredEvent.h"

namespace Fennic::Velin {
class DataStoryline;
class ParamStoryline;
}  // namespace Fennic::Velin

namespace Fennic::Velin::VelinDebug {

/// The entry of one node.
class VDSequenceNumberElement final : public BaseVDToggleButton {
    HOST_TYPE(VDSequenceNumberElement, BaseVDToggleButton)

public:
    const std::shared_ptr<ParamStoryline>& StorylineParam() const { return m_storylineParam; }
    void SetStorylineParam(std::shared_ptr<ParamStoryline> node) { m_storylineParam = std::move(node); }

private:
    std::shared_ptr<ParamStoryline> m_storylineParam;
};

/// Stands for one result of the chosen node, and chooses the node that follows that result.
class VDSequenceNextButton final : public BaseVDButton {
    HOST_TYPE(VDSequenceNextButton, BaseVDButton)

public:
    int ButtonIndex() const { return m_buttonIndex; }
    int NextIndex() const { return m_nextIndex; }

    /// Shows both numbers. With a negative `nextIndex` the button says "(none)" and cannot be clicked.
    void SetIndex(int buttonIndex, int nextIndex);

    /// Publishes `NextIndex()` at each click.
    Host::Observable<int> OnClickIndexedAsObservable() const;

private:
    int m_buttonIndex = 0;
    int m_nextIndex = -1;
};

class VDSequenceList final : public Host::Component {
    HOST_TYPE(VDSequenceList, Host::Component, HOST_FIELD(_prefabNumberTab), HOST_FIELD(_prefabList),
              HOST_FIELD(_prefabNumberElement), HOST_FIELD(_rectTabs), HOST_FIELD(_rectListPanel),
              HOST_FIELD(_toggleGroupTab), HOST_FIELD(_toggleGroupElement), HOST_FIELD(_textDespHeader),
              HOST_FIELD(_textDespBody), HOST_FIELD(_buttonsNext), HOST_FIELD(_buttonToStart),
              HOST_FIELD(_groupDivision), HOST_FIELD(_onLoadSequenceEvent))

    using Node = std::shared_ptr<ParamStoryline>;

protected:
    void OnCreated() override;

private:
    Host::Task<> MakeInstancesAsync();
    void CreateElementInstance(const Host::Ref<Host::PanelRect>& parent, const Node& node);
    void OnSelectIndex(int index);
    void MarkEntry(int index);
    Host::Task<> LoadSequenceAsync();

    Host::Ref<VDSequenceNumberTab> _prefabNumberTab;
    Host::Ref<Host::PanelRect> _prefabList;  // holds the entries of one group
    Host::Ref<VDSequenceNumberElement> _prefabNumberElement;
    Host::Ref<Host::PanelRect> _rectTabs;       // the parent of the tabs
    Host::Ref<Host::PanelRect> _rectListPanel;  // the parent of the groups' lists
    Host::Ref<Host::ToggleGroup> _toggleGroupTab;
    Host::Ref<Host::ToggleGroup> _toggleGroupElement;
    Host::Ref<Host::TextVisual> _textDespHeader;
    Host::Ref<Host::TextVisual> _textDespBody;
    std::vector<Host::Ref<VDSequenceNextButton>> _buttonsNext;  // by result
    Host::Ref<Host::Button> _buttonToStart;      // does nothing without a chosen node, or during another start
    int _groupDivision = 100000;                 // sequence indexes under one tab
    Host::AuthoredEvent<> _onLoadSequenceEvent;  // the first step of a start; the place to close the screen

    Host::Ref<DataStoryline> _dataStoryline;
    Node m_chosenNode;  // empty before the first choice, and for a next target that is no node
    bool m_isStarting = false;
};

}  // namespace Fennic::Velin::VelinDebug
