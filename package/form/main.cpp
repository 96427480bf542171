// make_layouts PACKAGE FORM FILE...: "layouts/Market01.txt" becomes "PACKAGE/ui/Market01.ExportJson"
#include <filesystem>
#include <fstream>
#include <iostream>

#include "compile.h"

namespace {

// Every screen has a sheet of its own; most need nothing beyond the one that stays loaded.
void writeEmptySheet(const std::string& package, const std::string& name) {
    static const unsigned char dot[] = {  // a picture of one clear pixel
        0x89, 'P', 'N', 'G', 13, 10, 26, 10, 0, 0, 0, 13, 'I', 'H', 'D', 'R', 0, 0, 0, 1, 0, 0, 0, 1, 8, 6, 0, 0, 0, 0x1f,
        0x15, 0xc4, 0x89, 0, 0, 0, 10, 'I', 'D', 'A', 'T', 0x78, 0x9c, 0x63, 0, 1, 0, 0, 5, 0, 1, 0x0d, 0x0a, 0x2d, 0xb4,
        0, 0, 0, 0, 'I', 'E', 'N', 'D', 0xae, 0x42, 0x60, 0x82};
    const std::string path = package + "/uiplist/" + name;
    // The existence test comes first because file_size throws on a missing path. A sheet larger
    // than the dot counts as a real picture and stays; one no larger is written again.
    if (std::filesystem::exists(path + ".pvr.ccz") && std::filesystem::file_size(path + ".pvr.ccz") > sizeof dot) return;
    std::ofstream(path + ".plist") << "{\"frames\": {}}\n";
    std::ofstream(path + ".pvr.ccz", std::ios::binary).write(reinterpret_cast<const char*>(dot), sizeof dot);
}

}  // namespace

int main(int argc, char** argv) try {
    const std::vector<std::string> words(argv + 1, argv + argc);
    if (words.size() < 3) return std::cerr << "make_layouts PACKAGE FORM FILE...\n", 2;
    const std::string &package = words[0], &form = words[1];

    Styles styles;
    styles.read(form + "/styles.txt");
    // Texts and layouts lie beside FORM. parent_path turns "a/form" into "a", but "a/form/" into
    // "a/form", so FORM must come without a slash at its end.
    styles.readTexts(std::filesystem::path(form).parent_path() / "tables/data/texts.txt");
    for (const auto& file : std::filesystem::directory_iterator(std::filesystem::path(form).parent_path() / "layouts"))
        if (file.path().extension() == ".texts") styles.readTexts(file.path());

    // A stream does not make folders, and its failure to open would go unnoticed here.
    std::filesystem::create_directories(package + "/ui"), std::filesystem::create_directories(package + "/uiplist");
    int mistakes = 0;
    // A layout that throws is counted and costs only itself; the exit code is then 1. Warnings are
    // printed but leave the code at 0.
    for (size_t i = 2; i < words.size(); ++i) try {
        const Layout layout = compile(words[i], styles);
        for (const std::string& warning : layout.warnings) std::cerr << warning << '\n';
        std::ofstream(package + "/ui/" + layout.name + ".ExportJson") << layout.root.dump(1) << '\n';
        // Market01 gets the sheet "Market010".
        writeEmptySheet(package, layout.name + "0");
    } catch (const std::exception& wrong) {  // the others go on
        std::cerr << wrong.what() << '\n', ++mistakes;
    }
    // Without sheets.txt the loop reads no names and nothing fails.
    std::ifstream sheets(form + "/sheets.txt");
    for (std::string name; sheets >> name;) writeEmptySheet(package, name);
    return mistakes ? 1 : 0;
} catch (const std::exception& wrong) {
    return std::cerr << wrong.what() << '\n', 1;
}
