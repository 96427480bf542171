/*
 * Keeps records of open screens, links to those on show, and counts of loaded pictures.
 * BackupUiData() copies the records; LoadingSceneMainCity() later builds the city, makes it the
 * parent and creates the screens again from that copy. Pictures are booked under the scene type
 * set at the time, and UnloadSceneRes() gives back what that scene took.
 */
#include "ui/UIOpenManager.h"

#include "app/QvCommon.h"
#include "engine/figure.h"
#include "engine/pictures.h"
#include "engine/stage.h"
#include "state/LineUpData.h"
#include "ui/Scenes.h"

#include <algorithm>
#include <utility>

UIOpenManager* UIOpenManager::shareUIOpenManager() {
    static UIOpenManager& one = *new UIOpenManager;
    return &one;
}

// --- records

OpenUIData* UIOpenManager::find(const std::string& name) {
    const auto found = std::ranges::find(m_vecUiData, name, &OpenUIData::m_name);
    return found == m_vecUiData.end() ? nullptr : &*found;
}

// A known name keeps its place and its creator. A null configuration does not wipe out the one
// recorded before.
void UIOpenManager::AddUiData(const std::string& name, Object* conf) {
    OpenUIData* const known = find(name);
    if (!known) m_vecUiData.push_back({name, conf});
    else if (conf) known->m_conf = conf;
}
void UIOpenManager::RemoveUiData(const std::string& name) {
    std::erase_if(m_vecUiData, [&](const OpenUIData& one) { return one.m_name == name; });
}
void UIOpenManager::setStaticCallFun(const std::string& name, BaseUILayer::Creator creator) {
    // Without a record the creator is dropped, so AddUiData() has to come first.
    if (OpenUIData* known = find(name)) known->m_creator = creator;
}
void UIOpenManager::Reset() {
    ClearUidata();
    ClearUidataBackup();
}
void UIOpenManager::BackupUiData() {
    // Replaces the earlier backup. The copy holds the configurations too, so they outlive
    // ClearUidata().
    m_vecUiDataBackup = m_vecUiData;
    for (const OpenUIData& one : m_vecUiDataBackup) log("[UIOpenManager::BackupUiData]:%s", one.m_name);
}

// --- screens on show

void UIOpenManager::AddUiPtr(const std::string& name, BaseUILayer* screen) { m_mapUiPtr[name] = screen; }
BaseUILayer* UIOpenManager::getUiPtrByName(const std::string& name) const {
    const auto found = m_mapUiPtr.find(name);
    // Null means either that the name is unknown or that its screen has gone and left an empty
    // link.
    return found == m_mapUiPtr.end() ? nullptr : found->second.get();
}
void UIOpenManager::CloseUiByName(const std::string& name) {
    if (BaseUILayer* const screen = getUiPtrByName(name)) screen->close();
}
void UIOpenManager::CloseAllOpenedUi(const std::string& name) {
    if (!name.empty()) return;
    const auto isCity = [](const auto& one) { return !one.second || one.second->m_uiName == "MainCityScence"; };
    // The search starts anew each time, because close() may change the map and spoil an iterator.
    // Erasing before closing makes the map shrink in every round, so the loop ends whatever
    // close() does. The city and empty links are passed over.
    for (auto next = m_mapUiPtr.begin(); (next = std::find_if_not(m_mapUiPtr.begin(), m_mapUiPtr.end(), isCity)) != m_mapUiPtr.end();) {
        BaseUILayer* const screen = next->second;
        m_mapUiPtr.erase(next);
        screen->close();
    }
}
void UIOpenManager::RefreshOpenedUi() {
    // Goes through a copy, since a refresh may open or close screens and so change the map. A
    // screen that goes meanwhile leaves an empty link, hence the test.
    for (const auto open = m_mapUiPtr; const auto& [name, screen] : open)
        if (screen) screen->refreshUI();
}
void UIOpenManager::loadOpenScreens() {
    for (const auto open = m_mapUiPtr; const auto& [name, screen] : open)
        if (screen) screen->load();
}

// --- back into the main city

BaseUILayer* UIOpenManager::buildMainCity(Scene& scene) {
    BaseUILayer* const city = Scenes::mainCity();
    scene.tag = SceneMainCity;
    scene.add(city);
    // Has to happen before OpenBackupUi(), which adds its screens to this parent.
    setOpenedUiParent(city);
    return city;
}

void UIOpenManager::OpenBackupUi() {
    for (const auto before = m_vecUiDataBackup; const OpenUIData& one : before) {
        // A record comes back only with both a creator and a configuration; one that was opened
        // with null is passed over. The others return in the order in which they were recorded.
        if (!m_openedUiParent || !one.m_creator || !one.m_conf) continue;
        log("[UIOpenManager::OpenBackupUi] uiname:%s", one.m_name);
        m_openedUiParent->add(one.m_creator(one.m_conf));
    }
}

Scene* UIOpenManager::LoadingSceneMainCity(const bool& reopen) {
    if (!Stage::scene()) return nullptr;
    auto& scene = make<Scene>();
    BaseUILayer* const city = buildMainCity(scene);
    // The wish for the world map is used up by one return and takes the place of the backup.
    // Without reopen it is not looked at and stays set.
    if (!reopen) QvCommon::ResetOpenedUiData();
    else if (std::exchange(m_isOpenWorldMap, false)) QvCommon::GotoAssignUi("UIshijieditu1", dataOf(-1), city);
    else OpenBackupUi();
    Stage::show(scene);
    return &scene;
}

Scene* UIOpenManager::LoadingSceneMainCityAndShowHeroSet() {
    if (!Stage::scene()) return nullptr;
    auto& scene = make<Scene>();
    BaseUILayer* const city = buildMainCity(scene);
    QvCommon::ResetOpenedUiData();
    QvCommon::GotoAssignUi("UiHeroSet", nullptr, city);
    Stage::show(scene);
    return &scene;
}

void UIOpenManager::ShowCopyCamp(LineUpMode team) {
    // The stage screen is preferred as parent, then the one set last; with neither, nothing opens.
    Node* parent = getUiPtrByName("UICopyMain");
    if (!parent) parent = m_openedUiParent;
    if (parent) QvCommon::GotoAssignUi("UiCamp", dataOf(keyOf(team)), parent);
}

// --- pictures of a scene

namespace {
bool isSheet(const std::string& file) { return file.size() >= 6 && file.find(".plist") != file.npos; }
// A sheet's texture is expected beside it under the same name: "ui/a.plist" gives "ui/a.pvr.ccz".
std::string textureOf(const std::string& plist) { return plist.substr(0, plist.rfind(".plist")) + ".pvr.ccz"; }
}  // namespace

void UIOpenManager::AddArmatureRes(const std::string&, const std::string& image, const std::string& plist,
                                   const std::string& description) {
    // Booked at every call, even when loaded already, so that the scene gives back as often as it
    // took. The screen's name plays no part: m_s_currentTypeToLoadRes must be right before this
    // call.
    m_s_armatureRes[m_s_currentTypeToLoadRes].push_back({description, image, plist});
    if (++m_s_resCount[description] != 1) return;
    log("[UIOpenManager::AddArmature] pvrccz:%s  plist:%s  exportJson:%s ", image, plist, description);
    Figure::load(image, plist, description);
}
void UIOpenManager::AddArmatureRes(const std::string& screen, const std::string& figure) {
    // "1022" becomes "sprite/1022/10220.pvr.ccz", "sprite/1022/10220.plist" and
    // "sprite/1022/1022.ExportJson".
    const std::string path = "sprite/" + figure + "/" + figure;
    AddArmatureRes(screen, path + "0.pvr.ccz", path + "0.plist", path + ".ExportJson");
}

void UIOpenManager::AddSpriteResName(const std::string&, const std::string& file) {
    m_s_spriteRes[m_s_currentTypeToLoadRes].push_back(file);
    if (++m_s_resCount[file] != 1) return;
    if (isSheet(file)) Pictures::addSheet(file);
    else Pictures::addTexture(file);
}

void UIOpenManager::UnloadSceneRes(const int& scene) {
    log("[UIOpenManager::UnloadSceneRes]:%d", scene);
    // True when nobody is left. If one scene took a picture twice and another once, the count is
    // 3; leaving the first brings it to 1 and the picture stays. The count does not fall below 0.
    const auto runsOut = [this](const std::string& key) {
        int& count = m_s_resCount[key];
        const bool last = count < 2;
        count = last ? 0 : count - 1;
        return last;
    };
    // The list is emptied as it is taken, so unloading the same scene twice does not give back
    // what others still use.
    for (const Set& set : std::exchange(m_s_armatureRes[scene], {}))
        if (runsOut(set.description)) QvCommon::RemoveArmatureFromCache(set.description, set.image, set.plist);
    for (const std::string& file : std::exchange(m_s_spriteRes[scene], {})) {
        if (!runsOut(file)) continue;
        if (isSheet(file)) QvCommon::RemoveUiDataFromCache(textureOf(file), file);
        else QvCommon::RemoveFromTextureCacheByKey(file);
    }
}
