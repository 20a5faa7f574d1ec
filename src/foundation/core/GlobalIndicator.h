// Which object shows its indication now, by its id. Whoever has that id shows it.
#pragma once

namespace Fennic::InteractableObject::GlobalIndicator {

/// -1 for none.
void SetId(int id);

/// 0 until somebody sets it.
int GetCurrent();

}  // namespace Fennic::InteractableObject::GlobalIndicator
