// Places one townsperson at its own position: a copy of a list's template, with the data of one row.
//
//     {"$name": "Ferryman", "$components": [{"$type": "NPCSpawner", "List": "Street/People", "ID": 1}]}
//
// It must be active when its scene loads, or nobody loads the props. A bad row is logged, and the scene goes on
// loading.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Fennic::Solvane::NPC {

class BaseNPCList;

class NPCSpawner : public Host::Component {
    HOST_TYPE(NPCSpawner, Host::Component, HOST_FIELD(List), HOST_FIELD(ID))

public:
    Host::Ref<BaseNPCList> List;
    int ID = 0;

protected:
    void OnCreated() override { Spawn(); }

    virtual void Spawn();
};

}  // namespace Fennic::Solvane::NPC
