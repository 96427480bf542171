/*
 * Gives the program static calls for open screens and for the pictures and figures these need.
 * Calls about screens go on to the one UIOpenManager, which also files resources under a screen's
 * name. resourceFiles turns a name and a kind into paths, from which a figure's files can be filed
 * for a screen. Apart from that, the Remove calls drop things from the engine's caches, while
 * RetainSpriteFrames holds frames until ReleaseSpriteFrames.
 */
#include "app/QvCommon.h"

#include "engine/figure.h"
#include "engine/pictures.h"
#include "ui/UIObjectManger.h"
#include "ui/UIOpenManager.h"

#include <map>

static UIOpenManager& book() { return *UIOpenManager::shareUIOpenManager(); }

void QvCommon::AddUiNameToOpendMange(const std::string& name, Object* conf) {
    log("[QvCommon::AddUiNameToOpendMange] uiname:%s", name);
    book().AddUiData(name, conf);
}
void QvCommon::AddUiPtrToOpendMange(const std::string& name, BaseUILayer* screen) { book().AddUiPtr(name, screen); }
void QvCommon::RemoveUiFromOpendMange(const std::string& name) {
    log("[QvCommon::RemoveUiFromOpendMange] uiname:%s", name);
    book().RemoveUiData(name);
}
void QvCommon::RemoveUiPtrFromOpendMange(const std::string& name) { book().RemoveUiPtrByName(name); }
BaseUILayer* QvCommon::getUiPtrByName(const std::string& name) { return book().getUiPtrByName(name); }
void QvCommon::CloseAllOpenedUi(const std::string& name) { book().CloseAllOpenedUi(name); }
void QvCommon::CloseUiByName(const std::string& name) { book().CloseUiByName(name); }
void QvCommon::RefreshOpenedUi() { book().RefreshOpenedUi(); }
void QvCommon::ResetOpenedUiData() {
    log("[QvCommon::ResetOpenedUiData]");
    book().Reset();
}
void QvCommon::setStaticCallFun(const std::string& name, BaseUILayer::Creator creator) {
    log("[QvCommon::setStaticCallFun] key:%s", name);
    book().setStaticCallFun(name, creator);
}
void QvCommon::GotoAssignUi(const std::string& name, Object* conf, Node* parent) { UIObjectManger::GotoAssignUi(name, conf, parent); }

QvCommon::ResourceFiles QvCommon::resourceFiles(const std::string& resource, int kind) {
    static const char* const folders[] = {"ui/tx/", "skill/skillsjtx/", "skill/skillmiddle/", "skill/skillbullet/",
                                          "skill/skillbuff/", "skill/effect/"};
    if (kind == 0) return {"", "uiplist/" + resource + "0.pvr.ccz", "uiplist/" + resource + "0.plist"};
    if (kind == 1) return {"", "plist/" + resource + ".pvr.ccz", "plist/" + resource + ".plist"};
    // Kinds 2 to 7 pick a folder, so this check also guards the index below. Other kinds get empty
    // paths, which a caller can tell by the empty plist.
    if (kind < 2 || kind > 7) return {};
    // For fire with kind 2 this gives ui/tx/fire/fire.ExportJson, ui/tx/fire/fire0.png and
    // ui/tx/fire/fire0.plist. Kind 5 takes skill/skillbullet/ and a pvr.ccz image.
    const std::string path = folders[kind - 2] + resource + "/" + resource;
    return {path + ".ExportJson", path + (kind == 2 ? "0.png" : "0.pvr.ccz"), path + "0.plist"};
}

void QvCommon::AddSpriteFramesWithFile(const std::string& plist, const bool& isPath) {
    log("[QvCommon::AddSpriteFramesWithFile] plist:%s", plist);
    // A bare name is completed: Shop0 becomes uiplist/Shop0.plist. The path then serves as the
    // screen name too, so the sheet is filed under itself and not under a screen.
    const std::string path = isPath ? plist : "uiplist/" + plist + ".plist";
    book().AddSpriteResName(path, path);
}
void QvCommon::AddSpriteResNameToOpenUi(const std::string& screen, const std::string& file) { book().AddSpriteResName(screen, file); }
void QvCommon::AddArmatureResToOpenUi(const std::string& screen, const std::string& figure) { book().AddArmatureRes(screen, figure); }
void QvCommon::AddArmatureResToOpenUi(const std::string& screen, const std::string& resource, const int& kind) {
    const ResourceFiles files = resourceFiles(resource, kind);
    if (!files.plist.empty()) book().AddArmatureRes(screen, files.image, files.plist, files.description);
}

void QvCommon::RemoveUiDataFromCache(const std::string& image, const std::string& plist) {
    Pictures::removeSheet(plist);
    Pictures::removeTexture(image);
}
void QvCommon::RemoveArmatureFromCache(const std::string& description, const std::string& image, const std::string& plist) {
    Figure::unload(description);
    RemoveUiDataFromCache(image, plist);
}
void QvCommon::RemoveFromTextureCacheByKey(const std::string& key) { Pictures::removeTexture(key); }

static std::map<std::string, std::vector<Hold<Frame>>>& pinned() {
    // Never destroyed, so static destruction at exit releases none of the frames held here.
    static auto& sheets = *new std::map<std::string, std::vector<Hold<Frame>>>;
    return sheets;
}
void QvCommon::RetainSpriteFrames(const std::string& plist, const int&) {
    Pictures::addSheet(plist);
    // Holds are not counted: a second call adds nothing, and one ReleaseSpriteFrames lets go of
    // the whole sheet.
    if (pinned().contains(plist)) return;
    auto& frames = pinned()[plist];
    for (const std::string& name : Pictures::framesOf(plist)) frames.push_back(Pictures::frame(name));
}
void QvCommon::ReleaseSpriteFrames(const std::string& plist, const int&) { pinned().erase(plist); }
