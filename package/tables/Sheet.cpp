/*
 * Reads the tables that people edit into rows looked up by column name. sheet cuts the file into
 * words, takes the first line that has any as the columns and checks each later row against them.
 * Each Line remembers its file and line number, so that a missing column or a bad number can be
 * reported with its place through wrong, which ends the program.
 */
#include "Sheet.h"

#include <cstdlib>
#include <fstream>
#include <iostream>
#include <sstream>

void wrong(const std::string& what) {
    std::cerr << "make_tables: " << what << "\n";
    std::exit(1);
}

// An empty text gives no parts, and a separator at the end adds none: "a;" gives only "a", while
// ";a" gives an empty part and "a".
std::vector<std::string> split(const std::string& text, char at) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, at);) parts.push_back(part);
    return parts;
}

std::string Line::text(const std::string& column) const {
    const auto found = m_values.find(column);
    if (found == m_values.end()) wrong(m_where + ": no column \"" + column + "\"");
    return found->second;
}

double Line::real(const std::string& column) const {
    const std::string value = text(column);
    // A "-" in the file arrives here as an empty text and counts as 0.
    if (value.empty()) return 0;
    size_t read = 0;
    try {
        const double number = std::stod(value, &read);
        // stod stops at the first odd character: of "12x" it reads two of three, so the value is
        // refused.
        if (read == value.size()) return number;
    } catch (const std::exception&) {}
    wrong(m_where + ": \"" + value + "\" in column \"" + column + "\" is no number");
}
// Cuts the fraction off: 2.9 becomes 2.
int Line::number(const std::string& column) const { return int(real(column)); }

std::vector<Line> sheet(const std::string& name) {
    std::ifstream file(DATA + name + ".txt");
    if (!file) wrong("data/" + name + ".txt is missing");
    std::vector<std::string> columns;
    std::vector<Line> rows;
    int number = 0;
    for (std::string text; std::getline(file, text);) {
        ++number;
        if (text.empty() || text[0] == '#') continue;
        std::istringstream stream(text);
        std::vector<std::string> words;
        for (std::string word; stream >> word;) words.push_back(word == "-" ? "" : word);
        if (columns.empty()) {
            columns = words;
            continue;
        }
        Line row;
        row.m_where = "data/" + name + ".txt:" + std::to_string(number);
        if (words.size() != columns.size())
            wrong(row.m_where + ": " + std::to_string(words.size()) + " values for " + std::to_string(columns.size()) + " columns");
        for (size_t i = 0; i < columns.size(); ++i) row.m_values[columns[i]] = words[i];
        rows.push_back(row);
    }
    return rows;
}

std::map<std::string, Line> sheetBy(const std::string& name, const std::string& column) {
    std::map<std::string, Line> rows;
    // Of rows with the same key the last one stays.
    for (const Line& row : sheet(name)) rows[row.text(column)] = row;
    return rows;
}
