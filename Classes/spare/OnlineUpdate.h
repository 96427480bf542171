#pragma once

#include "engine/call.h"

#include <string>

// Asks the update server whether the tables are current, and fetches what it has: the archive is kept, and the package's own
// tables are copied into the writable folder when they are the newest. Nothing that comes is ever run or unpacked.
class OnlineUpdate : public engine::Object {
public:
    static OnlineUpdate* shareOnlineUpdate();
    void updateConfigXML(engine::Call<void()> done);  // also called when a minute passes without progress
    std::string getLocalXMLVer() const;
    std::string getApkXMLVer() const;
    std::string m_server;                             // "host:port"; empty: the account server

private:
    void ask(const std::string& version, bool isLocal);
    void answered(const std::string& answer);
    void dowloadConfigXML();
    void moveLocalToNetXML();
    void finish();
    std::string address(const char* request, const std::string& version) const;

    engine::Call<void()> m_done;
    std::string m_version;
    bool m_isLocal = false;
};
