// Tables that content can define, but that the game does not read itself: those of the judge, names of file switches,
// the objects of psychometry, and a table of names. Each is empty until content adds rows:
//
//     { "Data": [ { "Name": "MoonFound", "ID": 120101 } ] }
#pragma once

#include "engine/core/data/BaseDataText.h"
#include "engine/text/tables/ParamText.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace Fennic::Solvane {

/// A list of rows, in the order of the file.
template <class Row>
class BaseDataRows : public Host::Object {
    HOST_TYPE(BaseDataRows, Host::Object, HOST_FIELD(Data))

public:
    using Param = Row;

    std::vector<Row> Data;
};

struct ParamFileSwitch {
    HOST_TYPE(ParamFileSwitch, void, HOST_FIELD(Name), HOST_FIELD(ID), HOST_FIELD(InitialValue), HOST_FIELD(NameJp))

public:
    std::string Name;
    int ID = 0;
    bool InitialValue = false;
    std::string NameJp;
};

class FileSwitches final : public BaseDataRows<ParamFileSwitch> {
    HOST_TYPE(FileSwitches, BaseDataRows<ParamFileSwitch>)
};

struct ParamPsychometryItem {
    HOST_TYPE(ParamPsychometryItem, void, HOST_FIELD(ID), HOST_FIELD(EditorName), HOST_FIELD(EventType),
              HOST_FIELD(Flag))

public:
    int ID = 0;
    std::string EditorName;
    int EventType = 0;
    int Flag = 0;
};

class PsychometryItems final : public BaseDataRows<ParamPsychometryItem> {
    HOST_TYPE(PsychometryItems, BaseDataRows<ParamPsychometryItem>)
};

class TextNameData final : public Velin::BaseDataText<Velin::ParamTextDescriptions> {
    HOST_TYPE(TextNameData, Velin::BaseDataText<Velin::ParamTextDescriptions>)
};

}  // namespace Fennic::Solvane

namespace Fennic::Solvane::Judge {

/// The subjects of the reports. The hundreds digit is the report, and the tens digit its section.
HOST_ENUM(EnumJudgeSubject, SbjCh00_ReportAlbert_Title = 100, SbjCh00_ReportAlbert_Purpose_Title = 110,
          SbjCh00_ReportAlbert_Process_Title = 120, SbjCh00_ReportAlbert_Process_Testee_Title = 121,
          SbjCh00_ReportAlbert_Process_Medicine_Title = 122, SbjCh00_ReportAlbert_Result_Title = 130,
          SbjCh00_ReportElaine01_Title = 200, SbjCh00_ReportElaine01_Detail_Title = 210,
          SbjCh00_ReportElaine01_Result_Title = 220, SbjCh00_ReportElaine02_Title = 300,
          SbjCh00_ReportElaine02_Pod_Title = 310, SbjCh00_ReportElaine02_Pod_BrainWave_Title = 311,
          SbjCh00_ReportElaine02_Pod_Dosing_Title = 312, SbjCh00_ReportElaine02_MedicineBottle_Title = 320,
          SbjCh00_ReportEnvironment_Title = 400)

struct ParamJudgeSequence {
    HOST_TYPE(ParamJudgeSequence, void, HOST_FIELD(Index), HOST_FIELD(SequenceID), HOST_FIELD(SubjectID),
              HOST_FIELD(Lock), HOST_FIELD(Sympathy), HOST_FIELD(BackgroundType1), HOST_FIELD(BackgroundChange1),
              HOST_FIELD(BackgroundType2), HOST_FIELD(BackgroundChange2), HOST_FIELD(BackgroundType3),
              HOST_FIELD(BackgroundChange3), HOST_FIELD(KeySubject), HOST_FIELD(ChangeUp), HOST_FIELD(ChangeDown))

public:
    int Index = 0;
    std::string SequenceID;
    std::string SubjectID;
    std::string Lock;
    std::vector<int> Sympathy;
    std::string BackgroundType1;
    int BackgroundChange1 = 0;
    std::string BackgroundType2;
    int BackgroundChange2 = 0;
    std::string BackgroundType3;
    int BackgroundChange3 = 0;
    std::string KeySubject;
    std::vector<std::string> ChangeUp;
    std::vector<std::string> ChangeDown;
};

class DataJudgeSequence final : public BaseDataRows<ParamJudgeSequence> {
    HOST_TYPE(DataJudgeSequence, BaseDataRows<ParamJudgeSequence>)
};

struct ParamJudgeSubject {
    HOST_TYPE(ParamJudgeSubject, void, HOST_FIELD(Index), HOST_FIELD(ID), HOST_FIELD(TitleID), HOST_FIELD(CaptionID),
              HOST_FIELD(Parent), HOST_FIELD(Size))

public:
    int Index = 0;
    std::string ID;
    std::string TitleID;
    std::string CaptionID;
    std::string Parent;
    std::string Size;
};

/// The judge's subjects. They have nothing to do with those of the investigation log.
class Subject final : public BaseDataRows<ParamJudgeSubject> {
    HOST_TYPE(Subject, BaseDataRows<ParamJudgeSubject>)
};

}  // namespace Fennic::Solvane::Judge
