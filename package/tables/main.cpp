// make_tables PACKAGE LAYOUTS: writes PACKAGE/xml. LAYOUTS has the texts that single screens bring along.
#include "Output.h"
#include "Sheet.h"

#include <cmath>
#include <filesystem>
#include <fstream>

// Holds what all the makers share, and turns their rows into files. main sets the paths and
// creates the folder before the first maker runs; the makers then hand over rows as text, which
// writeTable wraps and encodes.
Content content;

void addField(std::string& to, const char* name, const std::string& value) {
    (to += '<') += name;
    to += '>';
    // Inside an element only these two characters would break the XML.
    for (const char c : value) {
        if (c == '<') to += "&lt;";
        else if (c == '&') to += "&amp;";
        else to += c;
    }
    ((to += "</") += name) += '>';
}

void addField(std::string& to, const char* name, double value) {
    char text[40];
    // Rounding to four places hides the noise of floats: 0.1f comes out as 0.1.
    std::snprintf(text, sizeof text, "%.10g", std::round(value * 1e4) / 1e4);
    addField(to, name, std::string(text));
}

void writeTable(const std::string& name, const std::string& rows) {
    constexpr unsigned char key[] = {TABLE_KEY};
    std::string text = "<table>\n" + rows + "</table>";
    // The key repeats over the whole text, tags included, and the same step decodes it.
    for (size_t i = 0; i < text.size(); ++i) text[i] = char(text[i] ^ key[i % sizeof key]);
    std::ofstream(content.package + "/xml/tab_" + name + ".xml", std::ios::binary) << text;
}

int main(int count, char** arguments) {
    if (count != 3) wrong("make_tables PACKAGE LAYOUTS");
    content.package = arguments[1];
    content.layouts = arguments[2];
    std::filesystem::create_directories(content.package + "/xml");
    makeHeroes();
    makeSkills();
    makeStages();
    makeItems();
    makeLevels();
    makeShops();
    makeGoals();
    makeArena();
    makeGuide();
    makeTexts();
}
