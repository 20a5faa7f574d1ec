// The id of the object that shows its indication now. Every object with this id shows it.
#pragma once

namespace Fennic::InteractableObject::GlobalIndicator {

/// Sets the id; -1 for no object.
void SetId(int id);

/// Returns the id; 0 until it is set.
int GetCurrent();

}  // namespace Fennic::InteractableObject::GlobalIndicator
