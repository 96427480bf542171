// Packs pictures into one page. Add pictures under their frame names, then write.
#pragma once
#include <map>

#include "brush.h"

// Writes the list of frames ("x0.plist") and the page. Each frame gets one more pixel on every side, a copy of its edge.
class Sheet {
public:
    void add(const std::string& name, Art picture);          // a name that stands already is a mistake
    // The same picture under one more name, or from another sheet.
    void again(const std::string& name, const std::string& picture) { again(name, *this, picture); }
    void again(const std::string& name, const Sheet& from, const std::string& picture);
    template <class Use> void each(Use use) const {
        for (const auto& [name, art] : pictures_) use(name, art);
    }
    const Art& operator[](const std::string& name) const;
    bool has(const std::string& name) const;
    bool empty() const { return pictures_.empty(); }
    void write(const std::string& plist, const std::string& page) const;

private:
    std::map<std::string, Art> pictures_;
};
std::string frameName(const std::string& picture);  // with ".png"
void makeRoom(const std::string& file);             // the folders above it
