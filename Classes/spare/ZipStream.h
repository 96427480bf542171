#pragma once

#include <string>
#include <string_view>

// Unpacks ZIP archives. An entry whose name is absolute, climbs with ".." or is longer than 259 bytes is left out, and so is
// one that is damaged or that the password does not open.
struct ZipStream {
    enum Result { EndOfList = -100, NoFile = -3, NoDirectory = -2, Failed = -1, NoArchive = 0 };

    // Into a directory of the writable folder. Files that are there already grow.
    static Result saveAllFile(const std::string& directory, std::string_view archive);
    // Every name with the prefix before it, as it stands. Files are replaced; one whose folder is missing is left out.
    static Result unzipFiles(const std::string& path, const std::string& prefix, const std::string& password = {});
};
