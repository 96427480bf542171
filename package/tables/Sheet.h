#pragma once

#include <map>
#include <string>
#include <vector>

// A table that people edit, data/NAME.txt: the first line names the columns, every other one is a row. Blanks part the
// columns, "-" is nothing, a line with "#" at its beginning is a remark.
class Line {
public:
    std::string text(const std::string& column) const;
    int number(const std::string& column) const;
    double real(const std::string& column) const;
    bool has(const std::string& column) const { return !text(column).empty(); }

private:
    friend std::vector<Line> sheet(const std::string& name);
    std::string m_where;
    std::map<std::string, std::string> m_values;
};

std::vector<Line> sheet(const std::string& name);
std::map<std::string, Line> sheetBy(const std::string& name, const std::string& column);

// A fault in the data ends the program with its place.
[[noreturn]] void wrong(const std::string& what);

std::vector<std::string> split(const std::string& text, char at);
