/*
 * Writes the referenced text into the object's text target on creation, on a new reference and
 * after a change of locale. An object without a target is left alone.
 */
#include "host/services/TextBinder.h"

#include "host/objects/SceneObject.h"
#include "host/services/ITextTarget.h"
#include "host/services/Localisation.h"

namespace Host {

void TextBinder::OnCreated() {
    const auto refresh = [this] {
        if (!m_reference.IsEmpty()) {  // else the text is somebody else's
            Show();
        }
    };
    Localisation::ChangedAsObservable().Subscribe(refresh).AddTo(this);
    refresh();
}

void TextBinder::SetReference(TextRef reference) {
    m_reference = std::move(reference);
    Show();
}

// An empty reference set by Clear gets here too, and blanks the target.
void TextBinder::Show() {
    if (const Ref<ITextTarget> target = Self()->Get<ITextTarget>()) {
        target->SetText(m_reference.Text());
    }
}

}  // namespace Host
