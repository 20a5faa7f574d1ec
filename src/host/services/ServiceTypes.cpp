#include "host/services/ServiceTypes.h"

#include "host/objects/TypeRegistry.h"
#include "host/services/Localisation.h"
#include "host/services/TextBinder.h"

namespace Host {

void RegisterServiceTypes(TypeRegistry& types) {
    types.Add<LocalisationSettings, TextRef, TextBinder>();
}

}  // namespace Host
