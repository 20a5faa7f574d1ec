// Holds the system texts of all languages. It is a component in the permanent scene, so its texts are always loaded:
//
//     m_label->SetText(SystemTextController::FindText(EnumSystemText::Yes).value_or(""));
#pragma once

#include "engine/core/VelinDefine.h"
#include "foundation/core/SingletonComponent.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

class DataBasicText;

/// The row indexes of the system texts. Names with the same value refer to the same row.
HOST_ENUM(EnumSystemText, OutOfAreaTitle = 10000, OutOfAreaDesp = 10010, OutOfAreaQuest = 10020, ReturnToTitle = 11000,
          PSVR_CancelSetup = 20000, PSVR_RetrySetup = 20010, PSVR_VRDeviceNotFound = 20020,
          PSVR_RequireVRDevice = 20030, PSVR_TrackingDeviceNotFound = 20040, PSVR_ConnectTrackingDevice = 20050,
          PlayArea_Initialization = 20010, PSVR_SetupPosition = 20020, Exit_Progress = 20110,
          File_DeleteProgress = 20120, File_DeleteProgress_Remind = 20130, PlayTime = 30000, Yes = 30010, No = 30020,
          Back = 30030, Save = 40000, Load = 40010, Menu_LifeLog = 40020, Menu_Slot = 40030, Menu_Chapter = 40040,
          Menu_NewGame = 40050, Menu_Continue = 40060, Libra = 40100, Skip = 40110, Menu_ConversationLog = 40120,
          Menu_SkipCheck = 40130, Menu_Settings = 40200, Menu_Config = 40210, Menu_Help = 40220, Menu_Language = 40230,
          Menu_Theater = 40240, Menu_Dezuzad = 40250, Menu_Exit = 40260, Config_PlayerHeight = 40300,
          Config_WindowHeight = 40310, Config_TextSpeed = 40320, Config_PrefferredHand = 40330,
          Config_VerticalFollow = 40340, Config_WindowFollow = 40350, Language_Text = 40400, Language_Voice = 40410,
          Language_Jp = 40500, Language_Eg = 40510, Language_Ch = 40520, Language_Gr = 40530, Language_Fr = 40540,
          Libra_Feedback = 40600, Libra_Reject = 40610)

class SystemTextController final : public SingletonComponent<SystemTextController> {
    HOST_TYPE(SystemTextController, SingletonComponent, HOST_FIELD(m_textDataList))

public:
    /// The table of one language.
    struct Data {
        HOST_TYPE(Data, void, HOST_FIELD(Language), HOST_FIELD(TextData))

    public:
        Velin::Language Language = Velin::Language::Japanese;
        Host::Ref<DataBasicText> TextData;
    };

    /// Returns the text language from the player's options.
    Language CurrentLanguage() const;

    /// Returns the text in the current language. Empty when there is no table or row for it.
    static std::optional<std::string> FindText(int id);
    static std::optional<std::string> FindText(EnumSystemText id) { return FindText(static_cast<int>(id)); }

    /// Return the text in the given language.
    std::optional<std::string> FindText(int id, Language language) const;
    bool TryFindText(int id, Language language, std::string& text) const;

    /// Returns the first entry for the language. Null when there is none.
    const Data* FindData(Language language) const;

private:
    void OnAwakeSingleton() override;

    std::vector<Data> m_textDataList;
};

}  // namespace Fennic::Velin
