/*
 * Finds out whether the player's configuration is out of date, and fetches or copies another. The
 * version in the writable folder is asked about first; if that is old or missing, the one in the
 * package. If that is old too, an archive is downloaded, otherwise the package's files are copied
 * out. Each way ends in finish(), which calls what updateConfigXML() was given.
 */
#include "spare/OnlineUpdate.h"

#include "app/QvCommon.h"
#include "config/StrSplit.h"
#include "engine/files.h"
#include "net/HttpManager.h"

#include <filesystem>

OnlineUpdate* OnlineUpdate::shareOnlineUpdate() {
    static auto& one = *new Hold<OnlineUpdate>(make<OnlineUpdate>());
    return one;
}

// "name=version"
static std::string versionIn(const std::string& file) {
    // "config=12" with a line end gives "12"; a missing file or one without "=" gives an empty
    // version.
    const auto parts = StrSplit::split(Files::read(file).value_or(""), "=");
    std::string version = parts.size() > 1 ? parts[1] : "";
    std::erase_if(version, [](unsigned char c) { return std::isspace(c); });
    return version;
}
std::string OnlineUpdate::getLocalXMLVer() const { return versionIn(Files::writableFolder() + "xml/version.txt"); }
std::string OnlineUpdate::getApkXMLVer() const { return versionIn("xml/version.txt"); }

std::string OnlineUpdate::address(const char* request, const std::string& version) const {
    return "http://" + (m_server.empty() ? QvCommon::getCurrentServerIp() : m_server) + request + forUrl(version);
}

void OnlineUpdate::updateConfigXML(engine::Call<void()> done) {
    m_done = done;
    const std::string local = getLocalXMLVer();
    ask(local.empty() ? getApkXMLVer() : local, !local.empty());
}

// Repeated until the server says "yes" or "no".
void OnlineUpdate::ask(const std::string& version, bool isLocal) {
    m_isLocal = isLocal;
    m_version = version;
    const auto send = [this] {
        HttpManager::shareHttpManager()->sendGetRequest(address("/hotversion?version=", m_version), "getVer", {this, &OnlineUpdate::answered});
    };
    // Asks again every 4 seconds, with the first request sent at once below; after 60 seconds
    // without an end it gives up.
    every(4, {"again", send});
    after(60, {"late", [this] { finish(); }});
    send();
}

void OnlineUpdate::answered(const std::string& answer) {
    log("compareVersion : %d, %s", answer.size(), answer);
    // Any other answer, such as an error page, is passed over, and the timer asks again.
    if (answer != "yes" && answer != "no") return;
    cancel("again");
    const bool isOld = answer == "yes";
    // "yes" means old. For the local version that leads to a second question, about the package,
    // with m_isLocal now false.
    if (m_isLocal) return isOld ? ask(getApkXMLVer(), false) : finish();
    if (isOld) return dowloadConfigXML();
    moveLocalToNetXML();
    finish();
}

void OnlineUpdate::dowloadConfigXML() {
    after(60, {"late", [this] { finish(); }});
    const auto arrived = [this](const std::string& archive) {
        // A failed write is logged, and the caller still gets his call.
        if (!Files::write("xml.zip", archive)) log("the update could not be written");
        finish();
    };
    HttpManager::shareHttpManager()->sendGetRequest(address("/hotupdate?version=", getLocalXMLVer()), "getDowloadVer", {this, arrived});
}

void OnlineUpdate::moveLocalToNetXML() {
    std::error_code none;
    // With the error code a missing folder gives an empty loop instead of an exception.
    for (const auto& file : std::filesystem::directory_iterator(Files::packagePath("xml"), none)) {
        const std::string name = "xml/" + file.path().filename().string();
        log("assFilename : %s", name);
        if (const auto bytes = Files::read(name); !bytes || !Files::write(name, *bytes)) log("%s could not be copied", name);
    }
}

void OnlineUpdate::finish() {
    cancelTimers();
    // The tags must be those of the two requests; once they are removed, a late answer cannot end
    // the update twice.
    for (const char* tag : {"getVer", "getDowloadVer"}) HttpManager::shareHttpManager()->removeTagCallBack(tag);
    // m_done is emptied before the call, so that a callback may start another update and set it
    // anew.
    const auto done = std::exchange(m_done, nullptr);
    done();
}
