#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// The rows of one table file. Rows are plain records; each() names their fields (see Tables.h).
namespace config {

// The fields of one row as the file writes them; what is missing reads as the empty text.
class RowText {
public:
    explicit RowText(const void* element) : m_element(element) {}
    std::string_view operator[](const char* field) const;
    void read(const char* field, int& value) const;
    void read(const char* field, bool& value) const;
    void read(const char* field, float& value) const;
    void read(const char* field, std::string& value) const { value = (*this)[field]; }

private:
    const void* m_element;
};

// Calls `row` for every row of the text. False, with a line in the log, when the text is no XML.
bool eachRow(const std::string& name, std::string text, const std::function<void(const RowText&)>& row);

// "xml/tab_vip_sys.xml" as XML. Empty when the file is missing.
std::string tableText(const std::string& path);
void scramble(std::string& bytes);  // and back: it is its own inverse

// Rows lie masked in memory, so that nobody finds a price there by searching for it.
class Mask {
public:
    void turn(int& value) const { value = int(unsigned(value) ^ m_key); }
    void turn(bool&) const {}
    void turn(float& value) const;
    void turn(std::string& value) const;
    static const Mask& ofThisRun();

private:
    Mask();
    unsigned m_key;
};

template <class Row> class ConfigTable {
public:
    // Reads the file unless the table has rows already.
    void load(const std::string& name) {
        if (!m_rows.empty()) return;
        eachRow(name, tableText("xml/tab_" + name + ".xml"), [this](const RowText& text) {
            Row row;
            Row::each(row, [&](const char* field, auto& value) { text.read(field, value); });
            store(std::move(row));
        });
    }
    void store(Row row) {  // in place of one with the same id
        const int id = row.id;
        mask(row);
        m_rows[id] = std::move(row);
    }
    void clear() { m_rows.clear(); }

    Row row(int id) const {  // a copy; of an absent row only the id is set, to -1
        const auto found = m_rows.find(id);
        Row row;
        if (found == m_rows.end()) {
            row.id = -1;
            return row;
        }
        row = found->second;
        mask(row);
        return row;
    }
    bool has(int id) const { return m_rows.contains(id); }
    int count() const { return int(m_rows.size()); }
    std::vector<int> ids() const {  // ascending
        std::vector<int> all;
        for (const auto& [id, row] : m_rows) all.push_back(id);
        return all;
    }

private:
    static void mask(Row& row) {
        Row::each(row, [](const char*, auto& value) { Mask::ofThisRun().turn(value); });
    }
    std::map<int, Row> m_rows;
};

}  // namespace config
