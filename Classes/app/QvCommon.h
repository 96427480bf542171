#pragma once

#include <string>

namespace engine {
class Node;
class Object;
}
using namespace engine;  // the game speaks the engine's words

class BaseUILayer;
enum class LineUpMode : int;
namespace Cmd {
class TalkBroad;
class TalkBroad_List;
}

// The red points of the main city that any screen may refresh.
enum MainCityRedPointKind : int {
    MailRedPoint = 0, SignRedPoint, ActiveRedPoint, GiftRedPoint, TaskRedPoint = 5, ActivityRedPoint, RechargeRedPoint,
    WarehouseRedPoint = 9, CampRedPoint, TowerRedPoint, MarketRedPoint, TavernRedPoint, ArenaRedPoint, PrisonRedPoint,
    WorldBossRedPoint, UnionRedPoint, AllRedPoints = 100, FriendRedPoint = 101
};

enum SceneTag : int { SceneLogin = 2001, SceneMainCity = 2002, SceneWar = 2003 };
enum WarType : int { StageWar, ArenaWar, StoryWar, PrisonWar, RevoltWar };

// The hub of the application: life cycle, scenes, accounts and addresses, texts, and the short ways to the book of open
// screens and to the chat. All may ask it; each part of it is written on the floor of what it moves.
class QvCommon {
public:
    static QvCommon* Instance();
    void setWarSpeed(int speed) { m_warSpeed = speed; }
    int getWarSpeed() const { return m_warSpeed; }

    // --- life cycle and scenes (scenes/QvCommonScenes.cpp)
    static void ApplicationInit();
    static void ApplicationDidEnterBackground();
    static void ApplicationWillEnterForeground();
    static void ShowSceneLogin(const std::string& news = "");  // why the player stands there again
    static void LoadingScene(int tag, const int& mapId, const int& warType, const bool& reopen, LineUpMode team = {});
    static void ShowSceneMaincity(const bool& reopen);   // reopen: the screens that were open before the battle
    static void ShowSceneWar(const int& mapId, const int& warType, LineUpMode team);
    static void ShowMainCityAndHeroSet();
    static void ShowMainCityAndCopyCamp(LineUpMode team);

    // --- the session with the game server (scenes/QvCommonSession.cpp): what is asked for again
    static void SendMsgWhenConnectSuccess();             // after a reconnection: the account and what the open screens show
    static void UpdateDataWhenTimeout();                 // after a pause, and on a new day

    // --- accounts, addresses, channel SDK (state/QvCommonAccount.cpp)
    static std::string getAccountName();
    static void setAccountName(const std::string& name);  // another account empties the settings, but for server and volume
    static std::string getAccountPwd();
    static void setAccountPwd(const std::string& password);
    static void setCurrentServerIp(const std::string& address);  // of the account server, "host:port"
    static std::string getCurrentServerIp();
    static std::string getLoginUrlHead();
    static std::string getRegisterUrlHead();
    static std::string getLoginUrl(const std::string& name);
    static std::string getRegisterUrl(const std::string& name, const std::string& password);
    static std::string getServerListUrl();
    static std::string get_sdk_url_pay_callback();
    static int getVersionInt() { return 10002; }
    static std::string getVersionStr() { return std::to_string(getVersionInt()); }
    static void setSdkChannelName(const std::string& name);
    static std::string getSdkChannelName();
    static void setSdkInitStatus(const bool& done);
    static bool getSdkInitStatus();
    static void setSdkLoginStatus(const bool& loggedIn);
    static bool getSdkLoginStatus();
    static void sdkLogin();
    static void sdkExit() {}
    static void submit_extend_data(int dataType);

    // --- texts (QvCommonTexts.cpp)
    static std::string GetLGStr(int id);                 // of the language table; "" without a row
    static std::string Gbk2Utf8(const std::string& text, bool = false) { return text; }
    static std::string getIconStr(const int& figure);    // the picture of a head
    static std::string getVipBadge(const int& level);    // "": without one
    static std::string getRandomName();                  // for a player; "" when the table has none
    static void LogToFile(const std::string& text);

    // --- open screens and their pictures (ui/QvCommonScreens.cpp)
    static void AddUiNameToOpendMange(const std::string& name, Object* conf);
    static void AddUiPtrToOpendMange(const std::string& name, BaseUILayer* screen);
    static void RemoveUiFromOpendMange(const std::string& name);
    static void RemoveUiPtrFromOpendMange(const std::string& name);
    static BaseUILayer* getUiPtrByName(const std::string& name);
    static void CloseAllOpenedUi(const std::string& name);
    static void CloseUiByName(const std::string& name);
    static void RefreshOpenedUi();
    static void ResetOpenedUiData();
    static void setStaticCallFun(const std::string& name, BaseUILayer* (*creator)(Object* conf));
    static void GotoAssignUi(const std::string& name, Object* conf, Node* parent);

    // Kinds of short names: 0 "uiplist/", 1 "plist/", 2 "ui/tx/", 3 to 6 "skill/skillsjtx/", "skillmiddle/", "skillbullet/",
    // "skillbuff/", 7 "skill/effect/".
    struct ResourceFiles { std::string description, image, plist; };
    static ResourceFiles resourceFiles(const std::string& resource, int kind);  // empty: no such kind
    static void AddSpriteFramesWithFile(const std::string& plist, const bool& isPath);
    static void AddSpriteResNameToOpenUi(const std::string& screen, const std::string& file);
    static void AddArmatureResToOpenUi(const std::string& screen, const std::string& figure);  // below "sprite/"
    static void AddArmatureResToOpenUi(const std::string& screen, const std::string& resource, const int& kind);
    static void RemoveUiDataFromCache(const std::string& image, const std::string& plist);
    static void RemoveArmatureFromCache(const std::string& description, const std::string& image, const std::string& plist);
    static void RemoveFromTextureCacheByKey(const std::string& key);
    static void RetainSpriteFrames(const std::string& plist, const int& count);  // keeps them whatever scene leaves
    static void ReleaseSpriteFrames(const std::string& plist, const int& count);

    // --- chat and red points (scenes/QvCommonChat.cpp)
    static void HandleChatMsg(const Cmd::TalkBroad& message);
    static void HandleChatMsg(const Cmd::TalkBroad_List& list, const int& kind);
    static void CovertChatFileToCache(const int& kind);
    static void RefreshChatView();
    static void SendMsgPullChatList();
    static std::string GetFiendApllyStringFromFile();
    static void SetFiendApllyStringToFile(const std::string& text);
    static void UpdateMainCityRedPoint(const int& kind);  // 100: all

    // --- nothing calls these (spare/UncalledMethods.cpp)
    static bool isGBKCode(const std::string& text);                // begins with a letter of two bytes
    static int isutf8(const char* bytes, unsigned count);          // the length that the first byte names; 0: none that fits
    static void ShowLoadingResUi(Node*);                           // a picture on the running scene
    static void PrintTextureCacheInfo(Node* node);                 // to the log, in the node's next frame

private:
    QvCommon() = default;
    int m_warSpeed = 1;
};
