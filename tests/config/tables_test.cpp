/*
 * Writes small scrambled table files and reads them back through a ConfigTable, to fix how loosely
 * written rows are understood and what a broken file leaves behind. A table that has been read
 * stays as it is, while a missing or broken file leaves it open for another try. The tests load
 * one table several times and depend on that order.
 */
#include "config/LocalDataManger.h"
#include "engine/outside.h"
#include "tests/OwnFolder.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace {

struct Row {
    int id = 0;
    bool open = false;
    float rate = 0;
    std::string name;
    // Names each field together with its place in the row, so the table can fill rows without
    // knowing their type.
    template <class Self, class Each> static void each(Self& row, Each each) {
        each("id", row.id);
        each("open", row.open);
        each("rate", row.rate);
        each("name", row.name);
    }
};

class Table : public testing::Test {
protected:
    Table() {
        std::filesystem::create_directories(folder + "xml");
        // The tests of one process share a folder, so the file of an earlier test must go.
        std::filesystem::remove(folder + "xml/tab_test.xml");
        engine::outside().packageFolder = folder;
    }
    void load(std::string text) {
        config::scramble(text);
        std::ofstream(folder + "xml/tab_test.xml", std::ios::binary) << text;
        table.load("test");
    }
    std::string folder = ownFolder();
    config::ConfigTable<Row> table;
};

TEST_F(Table, ReadsRowsAsTheyAreWritten) {
    // A row that is not found has the id -1, unlike the 0 of a new Row. This failed try does not
    // keep the next load from reading the file.
    table.load("test");
    EXPECT_EQ(table.row(1).id, -1) << "there is no file yet";
    // The note is skipped along with its 9. " 12th" counts as 12, the first of two names is taken,
    // .25e1 is 2.5, and an open of 2 is true. The attribute is ignored in favour of the element,
    // and of two rows with the id 5 the later name is found.
    load("\xEF\xBB\xBF<root><note><id>9</id></note>"
         "<id><id> 12th</id><name>a &amp; b</name><name>second</name><rate>.25e1</rate><open>2</open></id>"
         "lost words<row open='1'><id>5</id><open>no</open></row><row><id>5</id><name>later</name></row></root>");
    EXPECT_EQ(table.ids(), (std::vector{5, 12})) << "rows begin at the first \"id\", whatever the next ones are called";
    EXPECT_EQ(table.row(12).name, "a & b");
    EXPECT_EQ(table.row(12).rate, 2.5f);
    EXPECT_TRUE(table.row(12).open);
    EXPECT_EQ(table.row(5).name, "later");
    EXPECT_FALSE(table.row(5).open);

    load("<root><id><id>1</id></id></root>");
    EXPECT_FALSE(table.has(1)) << "a table is read once";
}

TEST_F(Table, ABrokenFileLeavesItEmpty) {
    for (const char* text : {"<root><id><id>1</id>", "no table", "<root/>", ""}) {
        load(text);
        EXPECT_EQ(table.count(), 0) << text;
    }
    // The length is given so that the zero byte and some text behind it reach the file.
    load(std::string("<root><id><id>1</id></id></root>\0<rest", 37));
    EXPECT_EQ(table.count(), 1) << "what follows a zero byte is no text";
}

}  // namespace
