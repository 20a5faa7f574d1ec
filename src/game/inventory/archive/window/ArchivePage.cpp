/*
 * Hands a page's records to its elements and shows or hides them in order, and places the marks of
 * the pagination. Showing is sequential and can be cancelled between elements, while hiding is
 * immediate.
 */
#include "game/inventory/archive/window/ArchivePage.h"

#include "game/inventory/archive/window/ArchiveElement.h"
#include "host/base/Math.h"
#include "host/objects/Transform.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {

auto ArchivePage::Initialize(int pageNumber, std::span<const ArchiveDtoPtr> archiveDtos) -> const Elements& {
    // Fewer records than places leave the remaining elements untouched. With more records than
    // places, `at` throws.
    for (std::size_t place = 0; place < archiveDtos.size(); ++place) {
        m_archiveElements.at(place)->Initialize(pageNumber, archiveDtos[place]);
    }
    return m_archiveElements;
}

Host::Task<> ArchivePage::ShowAsync(Host::CancellationToken cancellationToken) {
    for (const Host::Ref<ArchiveElement>& element : m_archiveElements) {
        // An empty place returns from `ShowAsync` without looking at the token, so it is checked
        // here for each element.
        cancellationToken.ThrowIfCancelled();
        co_await element->ShowAsync(m_oneElementFadeDuration, cancellationToken);
    }
}

void ArchivePage::Hide() {
    for (const Host::Ref<ArchiveElement>& element : m_archiveElements) {
        element->Hide();
    }
}

void PaginationMark::Initialize(float firstPosition) {
    const glm::vec3 position = Place()->LocalPosition();
    Place()->SetLocalPosition({firstPosition, position.y, position.z});
}

void CurrentPageMark::UpdateXPositionSync(float newPosition, float moveDuration,
                                          Host::CancellationToken cancellationToken) {
    // The previous slide must end first, or two tweens would pull the mark to different positions.
    m_slide.Kill();
    m_slide =
        Host::TweenLocalPositionAlong(Place(), Host::Axis::Right, newPosition, moveDuration).Ease(Host::Ease::OutCubic);
    // Not awaited, so the caller goes on while the mark is still moving.
    m_slide.Async(std::move(cancellationToken), Host::OnCancel::JumpAndGoOn).Forget();
}

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
