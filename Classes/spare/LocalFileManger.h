#pragma once

#include "engine/object.h"

#include <string>

// Files of the player in the writable folder; names are relative to it.
class LocalFileManger : public engine::Object {
public:
    static LocalFileManger* sharedLocalFileManger();
    static void destroyInstance();

    std::string getUserDataWritePath() const { return m_userDataPath; }
    std::string getFileByName(const std::string& name) const;           // "" when it is missing
    std::string getFileNameFromFilePath(const std::string& path) const; // the last piece, whatever slashes it has
    bool mkDirWithFilePath(const std::string& path) const;              // the folders above the file
    int saveDataToFile(const std::string& text, const std::string& path) const;  // appends
    void LogToFile(const std::string& text) const;                      // to the log

private:
    std::string m_userDataPath;
};
