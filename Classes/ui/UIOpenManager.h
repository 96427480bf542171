#pragma once

#include "ui/BaseUILayer.h"

#include <map>
#include <vector>

struct OpenUIData {  // a screen that is open, or was before the battle
    std::string m_name;
    Hold<Object> m_conf;
    BaseUILayer::Creator m_creator = nullptr;
};

// The book of open screens, and of the pictures that they loaded. It builds the main city again after a battle, with the
// screens that were open before.
class UIOpenManager {
public:
    static UIOpenManager* shareUIOpenManager();

    // Records: one for each name.
    void AddUiData(const std::string& name, Object* conf);
    void RemoveUiData(const std::string& name);
    void setStaticCallFun(const std::string& name, BaseUILayer::Creator creator);
    void ClearUidata() { m_vecUiData.clear(); }
    void ClearUidataBackup() { m_vecUiDataBackup.clear(); }
    void Reset();
    void BackupUiData();

    // The screens on show.
    void AddUiPtr(const std::string& name, BaseUILayer* screen);
    void RemoveUiPtrByName(const std::string& name) { m_mapUiPtr.erase(name); }
    BaseUILayer* getUiPtrByName(const std::string& name) const;
    void CloseUiByName(const std::string& name);
    void CloseAllOpenedUi(const std::string& name);  // all but the main city; a name closes nothing
    void RefreshOpenedUi();
    void loadOpenScreens();

    // The way back into the main city.
    void setOpenedUiParent(Node* parent) { m_openedUiParent = parent; }
    void OpenBackupUi();
    Scene* LoadingSceneMainCity(const bool& reopen);
    Scene* LoadingSceneMainCityAndShowHeroSet();
    void ShowCopyCamp(LineUpMode team);
    bool m_isOpenWorldMap = false;  // in place of the screens from before

    // What a scene loads is counted, and let go when the scene is left.
    void AddArmatureRes(const std::string& screen, const std::string& image, const std::string& plist, const std::string& description);
    void AddArmatureRes(const std::string& screen, const std::string& figure);  // below "sprite/"
    void AddSpriteResName(const std::string& screen, const std::string& file);
    void UnloadSceneRes(const int& scene);
    int m_s_currentTypeToLoadRes = 2002;

private:
    OpenUIData* find(const std::string& name);
    BaseUILayer* buildMainCity(Scene& scene);

    struct Set { std::string description, image, plist; };
    std::vector<OpenUIData> m_vecUiData, m_vecUiDataBackup;
    std::map<std::string, Link<BaseUILayer>> m_mapUiPtr;  // the stage holds them
    Link<Node> m_openedUiParent;
    std::map<int, std::vector<Set>> m_s_armatureRes;        // by scene
    std::map<int, std::vector<std::string>> m_s_spriteRes;
    std::map<std::string, int> m_s_resCount;
};
