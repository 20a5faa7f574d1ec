/*
 * Turns a list of paper records into sorted pages and switches between that catalogue and the
 * detail of one paper. `InitializeAsync` removes the old pages, fills fresh pools and lets `Setup`
 * deal out the papers. Page display runs in the slot `m_pageDisplay` and detail changes in
 * `m_detailChange`, so that hiding either can cancel work in progress. Holding an element leads
 * through `OnElementHeld` to the detail, and `MarkAsRead` has to run while the detail still has
 * its element.
 */
#include "game/inventory/archive/window/ArchiveWindow.h"

#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/inventory/archive/window/ArchiveButton.h"
#include "game/inventory/archive/window/ArchiveDetail.h"
#include "game/menus/MenuFeedback.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Finally.h"

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {
namespace {

/// By class, then by falling rank, then by priority.
bool ComesBefore(const ArchiveDtoPtr& one, const ArchiveDtoPtr& other) {
    // The ranks are swapped between the two tuples, which reverses their order alone: within one
    // class, rank 3 comes before rank 1, while a lower priority value comes first.
    const ParamArchive& x = one->Entity;
    const ParamArchive& y = other->Entity;
    return std::tuple(x.GetMaterialClassificationType(), y.GetArchiveRank(), x.Priority()) <
           std::tuple(y.GetMaterialClassificationType(), x.GetArchiveRank(), y.Priority());
}

/// Destroys the pool's instances, and begins a new pool of this template.
template <class T>
void Renew(std::optional<PoolObjectContainer<T>>& pool, const Host::Ref<T>& original, const Host::SceneObject& parent) {
    if (pool) {
        pool->Dispose();
    }
    pool.emplace();
    pool->SetPrefab(original);
    pool->SetDefaultParentTransform(parent.Place());
}

}  // namespace

void ArchiveWindow::OnCreated() {
    BaseMainMenuWindow::OnCreated();
    const auto onHold = [this](const Host::Ref<ArchiveButton>& button, auto act) {
        button->CustomDirectInteractable()->OnHoldEnteredAsObservable().Subscribe(act).AddTo(this);
    };
    onHold(m_prevButton, [this] { TurnPage(-1); });
    onHold(m_nextButton, [this] { TurnPage(1); });
    onHold(m_backButton, [this] { CloseDetailAsync().Forget(); });
}

// ---- Building ----

Host::Task<> ArchiveWindow::InitializeAsync(ArchiveDtos archiveDtos) {
    if (archiveDtos.empty()) {
        co_return;
    }
    // Checked before anything is torn down, so a template that is too small throws and leaves the
    // old pages in place.
    CheckPageSize();
    Demolish();

    // A later build disposes of these pools, which cancels their waits.
    const int pageCount = (static_cast<int>(archiveDtos.size()) + m_maxElementCount - 1) / m_maxElementCount;
    // Subscribed before the reserve, so that pages are hidden as they are instantiated and don't
    // appear while the rest are being made.
    m_pagePool->ObjectInstantiatedAsObservable()
        .Subscribe([](const Host::Ref<ArchivePage>& page) { page->Hide(); })
        .AddTo(m_elementDisposable);
    co_await m_pagePool->ReserveAsync(pageCount);
    // The window can end during either wait. Nothing below may touch the pools or the pages after
    // that.
    Lifetime().ThrowIfCancelled();
    co_await m_markPool->ReserveAsync(pageCount);
    Lifetime().ThrowIfCancelled();

    Setup(std::move(archiveDtos));
    // `Demolish` has hidden everything, so an open window has to display its page again. A closed
    // one does so in `OpenAsync`.
    if (IsOpen()) {
        DisplayPageAsync(Lifetime()).Forget();
    }
}

void ArchiveWindow::CheckPageSize() const {
    const auto places = std::ssize(m_archivePage->ArchiveElements());
    if (m_maxElementCount < 1 || m_maxElementCount > places) {
        throw Host::InvalidOperationException(
            fmt::format("A page is to hold {} papers, but its template \"{}\" can hold from 1 to {}.",
                        m_maxElementCount, m_archivePage->ObjectName(), places));
    }
}

void ArchiveWindow::Demolish() {
    // The detail and the pages are put away first, because both still refer to objects from the
    // pools. The subscriptions and page references go next, and only then are the pools disposed
    // of.
    DropDetail();
    HideAllPage();
    m_elementDisposable.Clear();
    m_pages.clear();
    Renew(m_pagePool, m_archivePage, *m_pageParent);
    Renew(m_markPool, m_paginationOtherMarkTemplate, *m_paginationMarkParent);
}

void ArchiveWindow::Setup(ArchiveDtos papers) {
    // Stable, so papers that tie on class, rank and priority keep the order in which they were
    // given.
    std::ranges::stable_sort(papers, ComesBefore);
    // Each pass takes one page from the front. Nine papers at four a page give pages of 4, 4 and
    // 1.
    for (std::span<const ArchiveDtoPtr> rest = papers; !rest.empty();) {
        const std::size_t count = std::min<std::size_t>(rest.size(), m_maxElementCount);
        const Host::Ref<ArchivePage> page = m_pagePool->Create();
        // The page is added to `m_pages` after this loop, so `PageCount()` is still this page's
        // own number, counted from 0.
        for (const Element& element : page->Initialize(PageCount(), rest.first(count))) {
            ListenTo(element);
        }
        m_pages.push_back(page);
        rest = rest.subspan(count);
    }
    for (int page = 0; page < PageCount(); ++page) {
        m_markPool->Create()->Initialize(CalculateInitialPageMarkPosition(page));
    }
    // If the player was on page 4 and three pages remain, he lands on page 2, the last one. The
    // list is never empty here, so the result can't become -1.
    m_currentPageNumber = std::min(m_currentPageNumber, PageCount() - 1);
    m_currentPageMark->UpdateXPositionSync(CalculateInitialPageMarkPosition(m_currentPageNumber), m_markMoveDuration,
                                           {});
}

float ArchiveWindow::CalculateInitialPageMarkPosition(int pageNumber) const {
    // The sum stays in integers until the last step, which keeps the half steps exact. With a
    // distance of 1, three pages give -1, 0 and 1, and two pages give -0.5 and 0.5.
    return m_markSpaceDistance * static_cast<float>(2 * pageNumber + 1 - PageCount()) / 2;
}

void ArchiveWindow::ListenTo(const Element& element) {
    element->OnHoverEnteredAsObservable()
        .Subscribe([this](const Element& touched) {
            PlayMenuCue(m_hoverSoundCueName);
            // While one element is hovered the others can't be touched. The exit handler below
            // passes null to release them.
            UpdateCurrentPageInteractability(touched);
        })
        .AddTo(m_elementDisposable);
    element->OnHoverExitedAsObservable()
        .Subscribe([this] { UpdateCurrentPageInteractability(nullptr); })
        .AddTo(m_elementDisposable);
    element->OnHoldEnteredAsObservable()
        .Subscribe([this](const Element& held) { OnElementHeld(held); })
        .AddTo(m_elementDisposable);
}

void ArchiveWindow::UpdateElement(const ArchiveDto& newArchiveDto) {
    for (const Host::Ref<ArchivePage>& page : m_pages) {
        for (const Element& element : page->ArchiveElements()) {
            // Places beyond the last paper of a page have no record, hence the null test.
            const ArchiveDtoPtr paper = element->GetArchiveDto();
            if (paper && paper->Entity.Index() == newArchiveDto.Entity.Index()) {
                // The element's own record is changed in place rather than replaced. The search
                // ends at the first paper with this index.
                paper->ArchiveState = newArchiveDto.ArchiveState;
                paper->ReleaseConditionFlags = newArchiveDto.ReleaseConditionFlags;
                return element->UpdateElementState(paper);
            }
        }
    }
}

// ---- Opening and closing ----

Host::Task<> ArchiveWindow::OpenAsync(bool /*isForce*/, Host::CancellationToken token) {
    // Forced, because the window has no opening animation. `IsOpen` is therefore already true
    // while the page is still fading in.
    co_await BaseMainMenuWindow::OpenAsync(true, token);
    try {
        co_await DisplayPageAsync(token);
    } catch (const Host::CancelledException&) {
        token.ThrowIfCancelled();  // else the player has opened a paper before the page was complete
    }
}

Host::Task<> ArchiveWindow::CloseAsync(bool /*isForce*/, Host::CancellationToken token) {
    // Has to come before `DropDetail`: it needs the detail to be still open in order to know which
    // paper was read.
    MarkAsRead();
    DropDetail();
    HideAllPage();
    m_paginationMarkParent->SetActive(false);
    return BaseMainMenuWindow::CloseAsync(true, std::move(token));
}

// ---- Pages ----

void ArchiveWindow::TurnPage(int step) {
    // Also refused while a paper is in the detail, so that the page to which the player returns
    // stays the same.
    if (m_isPageChanging || m_archiveDetail->CurrentElement()) {
        return;
    }
    const int next = m_currentPageNumber + step;
    if (next < 0 || next >= PageCount()) {
        return PlayMenuCue(m_touchNgSoundCueName);
    }
    PlayMenuCue(m_touchOkSoundCueName);
    m_currentPageNumber = next;
    DisplayPageAsync(Lifetime()).Forget();
}

Host::Task<> ArchiveWindow::DisplayPageAsync(Host::CancellationToken token) {
    const auto run = m_pageDisplay.Start(token);
    m_isPageChanging = true;
    // A run that has been replaced leaves the flag alone, since the newer display is still
    // changing the page. Only the newest run clears it, also when it fails.
    const Host::Finally endChange([&] { m_isPageChanging = m_isPageChanging && !run.IsNewest(); });

    m_frameAnimator->Play(m_switchStateName, 0, 0);
    // The page shown before isn't remembered, so every page is hidden.
    for (const Host::Ref<ArchivePage>& page : m_pages) {
        page->Hide();
    }
    m_prevButton->SetIsShown(m_currentPageNumber > 0);
    m_nextButton->SetIsShown(m_currentPageNumber + 1 < PageCount());
    m_paginationMarkParent->SetActive(!m_pages.empty());
    // False when no pages have been built yet: 0 is not below 0, and the window opens without
    // papers.
    if (m_currentPageNumber < PageCount()) {
        co_await m_pages[m_currentPageNumber]->ShowAsync(run.Token());
        m_currentPageMark->UpdateXPositionSync(CalculateInitialPageMarkPosition(m_currentPageNumber),
                                               m_markMoveDuration, run.Token());
    }
}

void ArchiveWindow::HideAllPage() {
    // Cancelled before the pages are hidden, so that a fade in progress can't bring places back
    // afterwards.
    m_pageDisplay.Cancel();
    m_isPageChanging = false;
    m_prevButton->Hide();
    m_nextButton->Hide();
    for (const Host::Ref<ArchivePage>& page : m_pages) {
        page->Hide();
    }
}

void ArchiveWindow::UpdateCurrentPageInteractability(const Element& touched) {
    for (const Element& element : m_pages.at(m_currentPageNumber)->ArchiveElements()) {
        // A place that isn't shown stays untouchable, even when `touched` is empty.
        element->SetInteractable(element->IsShowed() && (!touched || element == touched));
    }
}

// ---- The detail ----

void ArchiveWindow::OnElementHeld(const Element& element) {
    // Tested first because the record is dereferenced below, and a place without a paper has none.
    if (!element->IsShowed() || m_archiveDetail->CurrentElement()) {
        return;
    }
    if (IsReleased(element->GetArchiveDto()->ArchiveState)) {
        OpenDetailAsync(element).Forget();
    } else {
        PlayMenuCue(m_touchNgSoundCueName);
    }
}

// The element is taken by value, since the coroutine outlives the reference that the event handler
// passed.
Host::Task<> ArchiveWindow::OpenDetailAsync(Element element) {
    // Closing uses the same slot, so an opening and a closing replace each other.
    const auto run = m_detailChange.Start(Lifetime());
    PlayMenuCue(m_touchOkSoundCueName);
    HideAllPage();
    m_paginationMarkParent->SetActive(false);
    m_backButton->Show();
    co_await m_archiveDetail->OpenAsync(element, run.Token());
    // Reached when the opening has run to its end. A player who leaves earlier is covered by the
    // calls in `CloseDetailAsync` and `CloseAsync`.
    MarkAsRead();
}

Host::Task<> ArchiveWindow::CloseDetailAsync() {
    if (!m_archiveDetail->IsOpened()) {
        co_return;
    }
    MarkAsRead();
    const auto run = m_detailChange.Start(Lifetime());
    m_backButton->Hide();
    m_frameAnimator->Play(m_switchStateName, 0, 0);
    PlayMenuCue(m_touchNgSoundCueName);
    co_await m_archiveDetail->CloseAsync(false, run.Token());
    // Brings back the pages, their buttons and the row of marks that `OpenDetailAsync` hid.
    co_await DisplayPageAsync(Lifetime());
}

// Hides the detail at once, whether it is opening, open or closing.
void ArchiveWindow::DropDetail() {
    m_detailChange.Cancel();
    m_backButton->Hide();
    // The test is for an element rather than for `IsOpened`, so that a detail that is still
    // opening is closed too.
    if (m_archiveDetail->CurrentElement()) {
        m_archiveDetail->CloseAsync(true, Lifetime()).Forget();
    }
}

// Does nothing unless the detail has opened on an unread paper.
void ArchiveWindow::MarkAsRead() {
    const ArchiveDtoPtr paper =
        m_archiveDetail->IsOpened() ? m_archiveDetail->CurrentElement()->GetArchiveDto() : nullptr;
    if (paper && paper->ArchiveState == ArchiveState::CanOpen) {
        // Set before publishing. When the paper is closed later, this method finds `Opened` and
        // doesn't publish it a second time.
        paper->ArchiveState = ArchiveState::Opened;
        UpdateElement(*paper);
        m_archiveStateUpdatedSubject.Publish(paper);
    }
}

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
