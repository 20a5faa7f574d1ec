// A page of the archive's catalogue, and the marks that count the pages. The window makes them from templates.
#pragma once

#include "foundation/core/PoolableComponent.h"
#include "game/inventory/archive/ArchiveDto.h"
#include "host/tweens/Tween.h"

#include <span>

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {

class ArchiveElement;

class ArchivePage final : public PoolableComponent {
    HOST_TYPE(ArchivePage, PoolableComponent, HOST_FIELD(m_archiveElements), HOST_FIELD(m_oneElementFadeDuration))

public:
    using Elements = std::vector<Host::Ref<ArchiveElement>>;

    /// Assigns the papers to the first places, in order, and returns all places. There must be a place for each paper.
    const Elements& Initialize(int pageNumber, std::span<const ArchiveDtoPtr> archiveDtos);
    const Elements& ArchiveElements() const { return m_archiveElements; }

    /// Fades the places that have a paper in, one after the other.
    Host::Task<> ShowAsync(Host::CancellationToken cancellationToken);
    void Hide();

private:
    Elements m_archiveElements;
    float m_oneElementFadeDuration = 0.05f;  // seconds
};

/// Stands for one page in the row of marks.
class PaginationMark final : public PoolableComponent {
    HOST_TYPE(PaginationMark, PoolableComponent)

public:
    /// Sets the mark's local x.
    void Initialize(float firstPosition);
};

/// Slides along that row to the page that is shown.
class CurrentPageMark final : public Host::Component {
    HOST_TYPE(CurrentPageMark, Host::Component)

public:
    /// Begins the slide to a local x. Cancelling the token puts the mark there at once.
    void UpdateXPositionSync(float newPosition, float moveDuration, Host::CancellationToken cancellationToken);

private:
    Host::Tween m_slide;
};

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
