// The info menu's window of papers: a catalogue in pages, and the detail in which one paper is read. It only shows the
// records that it is given. It publishes what the player has read, and `ArchivePresenter` has that stored.
#pragma once

#include "foundation/core/PoolObjectContainer.h"
#include "game/inventory/archive/window/ArchivePage.h"
#include "game/inventory/info_menu/BaseMainMenuWindow.h"
#include "host/frame/RunSlot.h"

#include <optional>

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {

class ArchiveButton;
class ArchiveDetail;

class ArchiveWindow final : public UI::InfoMenu::BaseMainMenuWindow {
    HOST_TYPE(ArchiveWindow, BaseMainMenuWindow, HOST_FIELD(m_maxElementCount), HOST_FIELD(m_archiveDetail),
              HOST_FIELD(m_archivePage), HOST_FIELD(m_pageParent), HOST_FIELD(m_prevButton), HOST_FIELD(m_nextButton),
              HOST_FIELD(m_backButton), HOST_FIELD(m_paginationOtherMarkTemplate), HOST_FIELD(m_currentPageMark),
              HOST_FIELD(m_paginationMarkParent), HOST_FIELD(m_markSpaceDistance), HOST_FIELD(m_markMoveDuration),
              HOST_FIELD(m_frameAnimator), HOST_FIELD(m_switchStateName), HOST_FIELD(m_hoverSoundCueName),
              HOST_FIELD(m_touchOkSoundCueName), HOST_FIELD(m_touchNgSoundCueName))

    using Element = Host::Ref<ArchiveElement>;

public:
    /// Rebuilds the pages, and stays on the current page if it still exists. Does nothing for an empty list. Fails when
    /// the page's template has no room for `m_maxElementCount` papers, and for a paper with an unknown rank.
    Host::Task<> InitializeAsync(ArchiveDtos archiveDtos);

    /// The window has no animation of its own. Opening ends when the current page has faded in.
    Host::Task<> OpenAsync(bool isForce, Host::CancellationToken token) override;
    Host::Task<> CloseAsync(bool isForce, Host::CancellationToken token) override;

    /// Publishes each paper that the player reads for the first time, already set to `Opened`. That happens after one
    /// cycle of the reading animation, or when he leaves the paper earlier.
    Host::Observable<ArchiveDtoPtr> OnArchiveStateUpdatedAsObservable() const { return m_archiveStateUpdatedSubject; }

    /// Shows the state and the flags of this record on the element of its paper, if there is one.
    void UpdateElement(const ArchiveDto& newArchiveDto);

    /// The local x of a page's mark. The marks are centred on 0.
    float CalculateInitialPageMarkPosition(int pageNumber) const;

    /// Counted from 0.
    int CurrentPageNumber() const { return m_currentPageNumber; }
    int PageCount() const { return static_cast<int>(m_pages.size()); }

protected:
    void OnCreated() override;

private:
    // ---- Building ----

    void CheckPageSize() const;
    void Demolish();
    void Setup(ArchiveDtos papers);
    void ListenTo(const Element& element);

    // ---- Pages ----

    void TurnPage(int step);
    Host::Task<> DisplayPageAsync(Host::CancellationToken token);

    /// Cancels a display that is in progress, and hides the pages and their two buttons.
    void HideAllPage();

    /// Lets the elements of the current page be touched: only `touched`, or all when that is empty.
    void UpdateCurrentPageInteractability(const Element& touched);

    // ---- The detail ----

    void OnElementHeld(const Element& element);
    Host::Task<> OpenDetailAsync(Element element);
    Host::Task<> CloseDetailAsync();
    void DropDetail();
    void MarkAsRead();

    int m_maxElementCount = 4;  // papers on a page
    Host::Ref<ArchiveDetail> m_archiveDetail;
    Host::Ref<ArchivePage> m_archivePage;  // the template
    Host::Ref<Host::SceneObject> m_pageParent;
    Host::Ref<ArchiveButton> m_prevButton;
    Host::Ref<ArchiveButton> m_nextButton;
    Host::Ref<ArchiveButton> m_backButton;  // leaves the detail
    Host::Ref<PaginationMark> m_paginationOtherMarkTemplate;
    Host::Ref<CurrentPageMark> m_currentPageMark;
    Host::Ref<Host::SceneObject> m_paginationMarkParent;
    float m_markSpaceDistance = 1;     // between two marks, in the units of their parent
    float m_markMoveDuration = 0.15f;  // seconds
    Host::Ref<Host::StateAnimator> m_frameAnimator;
    std::string m_switchStateName = "MMN_Frame_Switching";  // plays at each page and when the detail closes
    std::string m_hoverSoundCueName = "SE_cmn_infomenu_hover";
    std::string m_touchOkSoundCueName = "SE_cmn_infomenu_ok";
    std::string m_touchNgSoundCueName = "SE_cmn_infomenu_cancel";

    std::optional<PoolObjectContainer<ArchivePage>> m_pagePool;
    std::optional<PoolObjectContainer<PaginationMark>> m_markPool;
    std::vector<Host::Ref<ArchivePage>> m_pages;
    int m_currentPageNumber = 0;
    bool m_isPageChanging = false;
    Host::RunSlot m_pageDisplay;
    Host::RunSlot m_detailChange;
    Host::SubscriptionGroup m_elementDisposable;
    Host::Subject<ArchiveDtoPtr> m_archiveStateUpdatedSubject;
};

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
