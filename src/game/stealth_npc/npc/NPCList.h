// Lists of townspeople: one template, and rows that tell its copies apart. `NPCSpawner` places one of them.
//
//     {"Prefab": "Townspeople/Person", "Instantiatable": true, "m_dataTable": "Street/PeopleTable"}   // a TalkNPCList
//     {"m_table": [{"ID": 1, "Name": "Ferryman", "Data": {"Holder": {...}, "TalkData": [...]}}]}      // its table
//
// A new kind of NPC brings a record derived from `NPCAssignData`, a list and a table for it, and an assigner.
#pragma once

#include "foundation/data/BaseDataTable.h"
#include "game/stealth_npc/npc/NPCPropLookupList.h"
#include "host/objects/SceneObject.h"

#include <algorithm>

namespace Fennic::Velin {
class BaseDataSequence;
}

namespace Fennic::Solvane::NPC {

// ---- What a row says ----

struct NPCAssignData {
    HOST_TYPE(NPCAssignData, void)

    virtual ~NPCAssignData() = default;
};

struct TalkNPCAssignData final : NPCAssignData {
    HOST_TYPE(TalkNPCAssignData, NPCAssignData, HOST_FIELD(Holder), HOST_FIELD(TalkData), HOST_FIELD(TalkDataNotJP),
              HOST_FIELD(IsNotTalkable), HOST_FIELD(IsNotFishable), HOST_FIELD(RotateLock))

    NPCPropLookupList::PropHolder Holder;  // must name an idle prop
    std::vector<Host::Ref<Velin::BaseDataSequence>> TalkData;
    std::vector<Host::Ref<Velin::BaseDataSequence>> TalkDataNotJP;  // read only for an assigner with `IsFunding`
    bool IsNotTalkable = false;
    bool IsNotFishable = false;  // he is never a fish
    float RotateLock = -1;       // see `NPCFormChange`
};

struct DroneNPCAssignData final : NPCAssignData {
    HOST_TYPE(DroneNPCAssignData, NPCAssignData, HOST_FIELD(TalkData), HOST_FIELD(IsNotTalkable),
              HOST_FIELD(RotateLock), HOST_FIELD(Height))

    Host::Ref<Velin::BaseDataSequence> TalkData;
    bool IsNotTalkable = false;
    float RotateLock = -1;  // has no effect
    float Height = 1.4f;    // metres between the ground and the drone
};

template <class T>
struct NPCElement : ExcelDataTable::TableElement {
    HOST_TYPE(NPCElement, ExcelDataTable::TableElement, HOST_FIELD(ID), HOST_FIELD(Name), HOST_FIELD(Comment),
              HOST_FIELD(Data))

    /// Returns the data of the first row with that id, or null when there is none.
    static const T* FindData(std::span<const NPCElement> rows, int id) {
        const auto row = std::ranges::find(rows, id, &NPCElement::ID);
        return row != rows.end() ? &row->Data : nullptr;
    }

    int ID = 0;
    std::string Name;  // read only by editors, like the comment
    std::string Comment;
    T Data;
};

// ---- Lists ----

class BaseNPCList : public Host::Object {
    HOST_TYPE(BaseNPCList, Host::Object, HOST_FIELD(Prefab), HOST_FIELD(Instantiatable))

public:
    /// Returns the data of the first row with that id, or null when there is none. It lives as long as the list.
    virtual const NPCAssignData* FindData(int id) const = 0;

    Host::Ref<Host::SceneObject> Prefab;
    bool Instantiatable = false;  // when false, spawners place nobody from this list
};

/// A list that holds its rows itself.
template <class T>
class DirectNPCList : public BaseNPCList {
    HOST_TYPE(DirectNPCList, BaseNPCList, HOST_FIELD(m_elements))

public:
    using Element = NPCElement<T>;

    const NPCAssignData* FindData(int id) const override { return Element::FindData(m_elements, id); }

private:
    std::vector<Element> m_elements;
};

/// A list whose rows stand in a data table.
template <class T>
class ReferenceNPCList : public BaseNPCList {
    HOST_TYPE(ReferenceNPCList, BaseNPCList, HOST_FIELD(m_dataTable))

public:
    using Element = NPCElement<T>;
    using DataTable = ExcelDataTable::BaseDataTable<Element>;

    const NPCAssignData* FindData(int id) const override {
        return m_dataTable ? Element::FindData(m_dataTable->TypedTable(), id) : nullptr;
    }

private:
    Host::Ref<DataTable> m_dataTable;
};

class TalkNPCList final : public ReferenceNPCList<TalkNPCAssignData> {
    HOST_TYPE(TalkNPCList, ReferenceNPCList<TalkNPCAssignData>)
};

class TalkNPCTable final : public TalkNPCList::DataTable {
    HOST_TYPE(TalkNPCTable, TalkNPCList::DataTable)
};

class DroneNPCList final : public ReferenceNPCList<DroneNPCAssignData> {
    HOST_TYPE(DroneNPCList, ReferenceNPCList<DroneNPCAssignData>)
};

class DroneNPCTable final : public DroneNPCList::DataTable {
    HOST_TYPE(DroneNPCTable, DroneNPCList::DataTable)
};

}  // namespace Fennic::Solvane::NPC
